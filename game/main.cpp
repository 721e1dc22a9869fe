#include "engine/app/app.h"
#include "engine/gallery/gallery.h"
#include "game/effects/effect_gallery.h"
#include "game/register.h"

int main(int argc, char** argv) {
    const engine::Program program{
        .name = "zodirovu",
        .title = "ZoDirovu",
        .version = "0.1.0.0",
        .onReady = RegisterAllFolders,
        .scenes = {engine::GalleryScene(), {"Effects", BuildEffectGallery}},
    };
    return engine::RunApp(program, std::span(argv, size_t(argc)).subspan(1));
}
