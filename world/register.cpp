/*
 * Registers the basic, breakable and flying gizmos itself, then calls the other groups, so that
 * one call covers them all.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/breakable_gizmos.h"
#include "world/pieces_gizmos.h"

void RegisterWorld() {
    engine::RegisterClasses<BasicGizmos, GizmosAnimEvent, BreakAbleGizmos>();
    engine::RegisterClasses<PiecesGizmos, GizmosAct_ShellOnInitFunction>();
    RegisterCombatGizmos();
    RegisterInteractiveObjects();
    RegisterTransport();
    RegisterScenery();
    RegisterTraps();
}
