/*
 * Registers the classes of the interface by type and the kind of asset that tells which keys hold
 * which controls.
 */
#include "engine/ui/interface.h"

#include "engine/content/catalogue.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/group.h"
#include "engine/ui/key_fingers.h"
#include "engine/ui/layout.h"
#include "engine/ui/look.h"
#include "engine/ui/screen_margin.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"

namespace engine {

void RegisterInterface() {
    RegisterClasses<Rectangle, ScreenMargin, Canvas, Group, Clip, Image, Label, TouchTarget>();
    RegisterClasses<Button, Toggle, ToggleGroup, Slider, ScrollBar, ScrollView, Dropdown>();
    RegisterClasses<RowLayout, ColumnLayout, GridLayout, FitContent>();
    Catalogue::Get().AddKind<Fingers>("fingers");
    // The result is dropped on purpose: the call is here for what it brings about, and one part is
    // enough for all.
    PictureOf(LookPart::Plate); // content finds all of them under keys like "Look/Plate"
}

} // namespace engine
