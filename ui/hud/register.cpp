#include "ui/hud/register.h"

#include "ui/hud/info_widgets.h"

void RegisterHud() {
    engine::RegisterClasses<CurrencyInfoWidget, DiamondInfoWidget, DizedevEmblemInfoWidget,
                            PasueFunctionWidget, PassportWidget>();
}
