#include "ui/register.h"

#include "ui/framework/panel.h"
#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/ui_effect_obj.h"

void RegisterUi() {
    engine::RegisterClasses<CustomText, HyperlinkUI, ImageTextBox, LocalizedText>();
    engine::RegisterClasses<Kelvane::Panel, UIEffectObj>();
}
