#include "engine/ui/interface.h"

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/toggle.h"

namespace engine {

void RegisterInterface() {
    RegisterClasses<Rectangle, Canvas, Group, Clip>();
    RegisterClasses<Image, Label, TouchTarget>();
    RegisterClasses<RowLayout, ColumnLayout, GridLayout, FitContent>();
    RegisterClasses<Button, Toggle, ToggleGroup>();
}

} // namespace engine
