#include "ui/hud/register.h"

#include "ui/hud/battle/register.h"
#include "ui/hud/info_widgets.h"

void RegisterHud() {
    RegisterBattleHud();
    engine::RegisterClasses<CurrencyInfoWidget, DiamondInfoWidget, DizedevEmblemInfoWidget,
                            PasueFunctionWidget, PassportWidget>();
}
