/*
 * Makes the HUD's component classes known to the engine, beginning with those of
 * RegisterBattleHud.
 */
#include "ui/register.h"

#include "ui/hud/heat_views.h"
#include "ui/hud/info_widgets.h"
#include "ui/hud/player_buff_state_node.h"
#include "ui/hud/small_pieces.h"
#include "ui/hud/status_widgets.h"

void RegisterHud() {
    RegisterBattleHud();
    engine::RegisterClasses<CurrencyInfoWidget, DiamondInfoWidget, DizedevEmblemInfoWidget,
                            PasueFunctionWidget, PassportWidget>();
    engine::RegisterClasses<AvatarWidget, PointsBar, PlayerPropertyWidget, BuffStatusWidget,
                            PlayerBuffStateNode, WeightGaugeWidget, MechaHud,
                            WorldSpaceStatusBar>();
    // WorldSpaceHeatStatusMark is not in the list: its IsDue is pure virtual, so only the two
    // marks derived from it can be made. A new mark needs its own entry.
    engine::RegisterClasses<WeaponHeatGauge, WeaponInHandIcon, SpecialKeyIcon, DissHeatIcon,
                            SuperHeatCoolDownText, HeatWarningMark, HeatRecoveringMark>();
    engine::RegisterClasses<BodyEAbBox, CautionMaskAnimEvent, BreathText, AutoLayoutGroupSpace>();
}
