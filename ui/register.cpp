#include "ui/register.h"

#include "ui/controls/register.h"
#include "ui/framework/animated_image.h"
#include "ui/framework/panel.h"
#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/register.h"

void RegisterUi() {
    engine::RegisterClasses<CustomText, HyperlinkUI, ImageTextBox, LocalizedText>();
    engine::RegisterClasses<Kelvane::AnimatedImage, Kelvane::Panel>();
    RegisterControls();
    RegisterWidgets();
}
