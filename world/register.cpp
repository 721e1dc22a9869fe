#include "world/register.h"

#include "engine/fields.h"
#include "world/breakable_gizmos.h"
#include "world/combat/register.h"
#include "world/interactive/register.h"
#include "world/pieces_gizmos.h"
#include "world/transport/register.h"
#include "world/scenery/register.h"
#include "world/traps/register.h"

void RegisterWorld() {
    engine::RegisterClasses<BasicGizmos, GizmosAnimEvent, BreakAbleGizmos>();
    engine::RegisterClasses<PiecesGizmos, GizmosAct_ShellOnInitFunction>();
    RegisterCombatGizmos();
    RegisterInteractiveObjects();
    RegisterTransport();
    RegisterScenery();
    RegisterTraps();
}
