#include "ui/register.h"

#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"

void RegisterUi() { engine::RegisterClasses<CustomText, HyperlinkUI, ImageTextBox>(); }
