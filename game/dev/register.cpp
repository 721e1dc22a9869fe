/*
 * Registers the classes of the developer tools with the engine, all through the one function
 * RegisterDev. Each class is named as a template argument, so a new one has to be added to a list
 * by hand.
 */
#include "game/register.h"

#include "engine/fields.h"
#include "game/dev/decorations.h"
#include "game/dev/probes.h"
#include "game/dev/quit_script.h"
#include "game/dev/speed_adjusters.h"
#include "game/dev/test_panel.h"

void RegisterDev() {
    engine::RegisterClasses<TestButtonMng, FoldButton, PlayerAtkSpdAdjuster, SpdAdjuster>();
    engine::RegisterClasses<RollBottle, StableWalkerSmoke, EngineCarry, OneTimeRecycleParticle,
                            DragRacing>();
    engine::RegisterClasses<RoomShowCtrl, MobileTester, Test, Test02, TestPool, TestRay,
                            TestWeapon_CanDelet, BtCdtTest01, ShowFps, UIKeyActionChecker,
                            QuitScript>();
}
