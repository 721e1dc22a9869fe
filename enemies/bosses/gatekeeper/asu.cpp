/*
 * Holds the rules for a host, its traps and its dogs. Traps and dogs keep a small state that
 * behaviour trees read and set by an index equal to the enum value. The host's death ends whoever
 * is alive in its room and leaves its remains standing. State is reset at spawn or death, since
 * the objects are used again.
 */
#include "enemies/bosses/gatekeeper/asu.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "ui/hud/battle/hp_bars.h"

// ---- The host

void ASU_Host::Describe(engine::Fields<ASU_Host>& fields) {
    fields.Base<BasicBoss>();
    fields.Add<&ASU_Host::SortPart>();
}

void ASU_Host::Death() {
    // Without this a host that may not die yet would still lose its pack and show its remains.
    if (!CanDie()) return;

    BasicBoss::Death();
    if (!RelativeBossRoom) return;

    RelativeBossRoom->KillAllAliveEnemy();
    if (!SortPart) return;

    RelativeBossRoom->UpdateNeedRenderSortObjList(*SortPart, true);
    SortPart->Object().SetActive(true);
}

void ASU_Host::OnDespawned() {
    // Takes back the entry made at death, so that the room does not go on sorting remains that
    // have gone.
    if (SortPart && RelativeBossRoom)
        RelativeBossRoom->UpdateNeedRenderSortObjList(*SortPart, false);
    BasicBoss::OnDespawned();
}

// ---- Its traps

void ASU_Trap::Describe(engine::Fields<ASU_Trap>& fields) {
    fields.Base<BossBodyPartEnemy>();
    fields.Add<&ASU_Trap::LaunchShockPro, &ASU_Trap::AlterRange>();
}

void ASU_Trap::InitEnemyData() {
    BossBodyPartEnemy::InitEnemyData();
    TrapState = TRAP_STATE::EXPAND;
    AlterRange->SetEnabled(false);
}

void ASU_Trap::InitMyHpBar() {
    BossBodyPartEnemy::InitMyHpBar();
    // The bar stays hidden while the trap unfolds, and GetReady shows it.
    if (MyHPBar && TrapState == TRAP_STATE::EXPAND) MyHPBar->SetHPBarInvisible();
}

void ASU_Trap::GetReady() {
    TrapState = TRAP_STATE::STAND_BY;
    AlterRange->SetEnabled(true);
    if (MyHPBar) MyHPBar->SetHPBarVisible();
}

void ASU_Trap::ChangeCurSpecStateByIndex(int index) {
    // Other numbers are ignored, so the cast gives a named state.
    if (index >= 1 && index <= 4) TrapState = TRAP_STATE(index);
}

void ASU_Trap::EmitShockWave() {
    // The clip's event does nothing while the trap has structure left.
    if (StructValue() == 0) LaunchShockPro->ExecuteAssignedMyAct(*LaunchShockPro->Actions().at(0));
}

void ASU_Trap::Death() {
    BossBodyPartEnemy::Death();
    // Left true, they would tell the tree of the next life that somebody is near. A tree without
    // such a variable gives null.
    for (std::string_view name : {"FindPlayer", "CheckEnemy"})
        if (bool* hasFound = MyBT->Variable<bool>(name)) *hasFound = false;
}

// ---- Its dogs

void ASU_Dog::OnSpawned(engine::Pool& pool) {
    Enemy::OnSpawned(pool);
    DogState = DOG_STATE::NORMAL;
}

void ASU_Dog::ChangeCurSpecStateByIndex(int index) {
    if (index == 1 || index == 2) DogState = DOG_STATE(index);
}

void ASU_Dog::RecoverAllBehavByB(Buff& buff) {
    Enemy::RecoverAllBehavByB(buff);
    // A dog shut down during its lunge may no longer set off traps afterwards.
    DogState = DOG_STATE::NORMAL;
}

void ASU_Dog::Death() {
    Enemy::Death();
    DogState = DOG_STATE::NORMAL;
}
