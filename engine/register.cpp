#include "engine/register.h"

#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "engine/content/catalogue.h"
#include "engine/content/layers.h"
#include "engine/drawing/drawing.h"
#include "engine/text/font.h"

namespace engine {

void RegisterEngine() {
    Catalogue::Get().AddKind<Layers>("layers");
    RegisterDrawing();
    RegisterAnimation();
    RegisterSound();
    RegisterTexts();
}

} // namespace engine
