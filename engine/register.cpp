/*
 * Makes what the engine itself can read known in one call: first two kinds of asset go into the
 * catalogue under their names, then seven component classes are registered together, and after
 * them each subsystem runs its own registration. The calls hand nothing to one another.
 */
#include "engine/register.h"

#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/collision/body.h"
#include "engine/collision/collider.h"
#include "engine/content/catalogue.h"
#include "engine/content/layers.h"
#include "engine/content/text_asset.h"
#include "engine/drawing/drawing.h"
#include "engine/gliding.h"
#include "engine/input/input.h"
#include "engine/localization/localization.h"
#include "engine/navigation/navigation.h"
#include "engine/text/font.h"
#include "engine/ui/interface.h"

namespace engine {

void RegisterEngine() {
    Catalogue::Get().AddKind<Layers>("layers");
    Catalogue::Get().AddKind<Controls>("controls");
    RegisterClasses<Body, BoxCollider, SphereCollider, CapsuleCollider, NavRoom, NavAgent,
                    Gliding>();
    RegisterTextAssets();
    RegisterDrawing();
    RegisterLocalization();
    RegisterAnimation();
    RegisterBehaviour();
    RegisterSound();
    RegisterTexts();
    RegisterInterface();
}

} // namespace engine
