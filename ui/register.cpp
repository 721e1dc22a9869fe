/*
 * Registers four text classes itself, then calls one function for each further group, so start-up
 * code needs to know only RegisterUi.
 */
#include "ui/register.h"

#include "ui/book/windows_page.h"
#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"
#include "ui/text/localized_text.h"

void RegisterUi() {
    engine::RegisterClasses<CustomText, HyperlinkUI, ImageTextBox, LocalizedText>();
    RegisterFramework();
    RegisterManager();
    RegisterControls();
    RegisterWidgets();
    RegisterHud();
    RegisterMap();
    RegisterScreens();
    RegisterBook();
}
