#include "engine/drawing/drawing.h"

#include "engine/content/catalogue.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/sprite_renderer.h"

namespace engine {

void RegisterDrawing() {
    RegisterClasses<Camera, SpriteRenderer>();
    Picture::AddTo(Catalogue::Get());
    Catalogue::Get().AddKind<Grading>("grading");
}

} // namespace engine
