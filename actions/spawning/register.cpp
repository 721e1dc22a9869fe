/*
 * Makes the folder's classes known to the engine. BombSpawningAction is absent because it only
 * serves as a base; its subclasses describe AbActSpawnGizmos as theirs.
 */
#include "actions/register.h"

#include "actions/spawning/cell_panel.h"
#include "actions/spawning/gizmo_variants.h"
#include "actions/spawning/spawn_enemies.h"
#include "actions/spawning/spawn_gizmos.h"
#include "engine/fields.h"

void RegisterSpawningActions() {
    engine::RegisterClasses<AbActSpawnEnemy, AbActDespawnEnemy, AbActCellPanelAndSelectCell>();
    engine::RegisterClasses<AbActSpawnGizmos, AbActDespawnThisGizmos, AbActSpawnGizArroundTarget>();
    engine::RegisterClasses<AbActSpawnAirStrikeGiz, AbActSpawnAttachedBomb, AbActPlunderShieldGiz,
                            AbActSearchAndPlunderShield>();
}
