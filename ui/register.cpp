#include "ui/register.h"

#include "ui/controls/player_sticks.h"
#include "ui/controls/virtual_button.h"
#include "ui/framework/panel.h"
#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/custom_toggle.h"
#include "ui/widgets/tag_button.h"
#include "ui/widgets/ui_effect_obj.h"

void RegisterUi() {
    engine::RegisterClasses<CustomText, HyperlinkUI, ImageTextBox, LocalizedText>();
    engine::RegisterClasses<Kelvane::Panel, UIEffectObj>();
    engine::RegisterClasses<VirtualButton, MovementJoystick, FiringJoystick>();
    engine::RegisterClasses<CustomButton, TMPButton, BasicTagButton, ModuleTagButton,
                            TagButtonManager, CustomToggle>();
}
