#include "ui/register.h"

#include "ui/book/windows_page.h"
#include "ui/controls/register.h"
#include "ui/framework/register.h"
#include "ui/hud/register.h"
#include "ui/manager/register.h"
#include "ui/map/register.h"
#include "ui/screens/register.h"
#include "ui/text/custom_text.h"
#include "ui/text/hyperlink_ui.h"
#include "ui/text/image_text_box.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/register.h"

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
