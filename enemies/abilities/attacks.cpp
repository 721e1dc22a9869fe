/*
 * Adds to the basic run what these attacks need besides a clip: a weapon to notify, a dash, a shot
 * or a shared target. The overrides start and stop these along with the run, while steps such as
 * OnAtkJudgement, SpawnAtkPro and SecondDash are called from outside at their moment within it.
 * Where an override calls the base matters, because the base stops the owner, raises the end event
 * and may lose the owner on the way.
 */
#include "enemies/abilities/attacks.h"

#include "actions/enemies/enemy_launch.h"
#include "actions/movement/dash_action.h"
#include "dungeon/dungeon_room.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/enemy.h"
#include "enemies/relays/regular_relays.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/effects/effect_anim_obj.h"

// ---- EnemyNormalAtk

void EnemyNormalAtk::Describe(engine::Fields<EnemyNormalAtk>& fields) {
    fields.Base<BasicEnemyAbility>();
    fields.Add<&EnemyNormalAtk::LaunchProAct>();
}

void EnemyNormalAtk::ExeAbilityFunc() {
    BasicEnemyAbility::ExeAbilityFunc();
    if (auto* weapon = Owner().CarriedWeapon()) weapon->OnNormalAtkStart();
}

void EnemyNormalAtk::EndAbility() {
    // Before the base, whose end event may send the owner away; Owner() could not be used after
    // that.
    if (auto* weapon = Owner().CarriedWeapon()) weapon->OnNormalAtkEnd();
    BasicEnemyAbility::EndAbility();
}

void EnemyNormalAtk::SuspendAbility() {
    BasicEnemyAbility::SuspendAbility();
    // Reached even when no run is on, since the base then merely returns.
    if (auto* weapon = Owner().CarriedWeapon()) weapon->OnNormalAtkEnd();
}

void EnemyNormalAtk::OnAtkJudgement() {
    // Without a launch action the attack goes through its run and fires nothing.
    if (LaunchProAct) LaunchProAct->ReadyToExeAction();
}

// ---- DashMeleeAtk

void DashMeleeAtk::Describe(engine::Fields<DashMeleeAtk>& fields) {
    using A = DashMeleeAtk;
    fields.Base<BasicEnemyAbility>();
    fields.Add<&A::DashAbAction, &A::LaunchProAct, &A::AttachedEffectPre>();
}

void DashMeleeAtk::AssignRelativeObj(const AbilityOwner& owner) {
    BasicEnemyAbility::AssignRelativeObj(owner);
    // The base initialises only the actions in EnemyAbActionList, so these two fields get their
    // own calls. Neither is checked for null, so a template must set both.
    DashAbAction->TotalInitAbAction(*this);
    LaunchProAct->TotalInitAbAction(*this);
}

void DashMeleeAtk::ExeAbilityFunc() {
    BasicEnemyAbility::ExeAbilityFunc();
    // After the base, which may stop the owner's movement; the dash must not come before that
    // stop.
    DashAbAction->ReadyToExeAction();
}

void DashMeleeAtk::EndAbility() {
    DashAbAction->FailureAction();
    BasicEnemyAbility::EndAbility();
}

void DashMeleeAtk::SuspendAbility() {
    DashAbAction->SuspendAction();
    BasicEnemyAbility::SuspendAbility();
}

void DashMeleeAtk::SpawnAtkPro() {
    LaunchProAct->ReadyToExeAction();
    EffectAnimObj* effect =
        Owner().SpawnEffectAtSpecificPos(AttachedEffectPre.Get(), Object().Position(),
                                         BasicAvatar::TypeOfEffectRenderSort::CoverOwner, true);
    if (!effect) return;

    effect->AttachToAvatar(Owner()); // who lets go of it when it dies or leaves
    effect->Object().SetParent(&Object());
}

// ---- DoubleSwingDash

void DoubleSwingDash::Describe(engine::Fields<DoubleSwingDash>& fields) {
    fields.Base<BasicEnemyAbility>();
    fields.Add<&DoubleSwingDash::DashAct01, &DoubleSwingDash::DashAct02>();
}

void DoubleSwingDash::FirstDash() {
    DashAct01->ReadyToExeAction();
    // SecondDash turns from this copy. Without a FirstDash it would use the direction of an
    // earlier run, or {1, 0}.
    FirstDashVec = DashAct01->TheDashVec.XY();
}

void DoubleSwingDash::SecondDash() {
    constexpr float k_sharpestTurn = 120;

    const engine::Vec2 toTarget = Owner().DirectionToTarget();
    // An angle of 100 gives a turn between 65 and 100, while one of 170 gives exactly 120. The
    // angle has no sign, so the side is worked out separately.
    const float angle = AngleBetween(FirstDashVec, toTarget);
    const float turn =
        angle < k_sharpestTurn ? angle * engine::Draws().Float(0.65f, 1) : k_sharpestTurn;
    // The sign of the cross product: from (1, 0) to a target at (0, 1) it compares 1 > 0 and turns
    // left. A target straight ahead or straight behind counts as right.
    const bool turnsLeft = FirstDashVec.x * toTarget.y > FirstDashVec.y * toTarget.x;

    DashAct02->AssignTheDashVec(Rotated(FirstDashVec, turnsLeft ? turn : -turn));
    DashAct02->ReadyToExeAction();
}

// ---- EnemyAbility_AlterOther

void EnemyAbility_AlterOther::ExecuteAlter() {
    // An owner outside a room has nobody to alert.
    const DungeonRoom* room = Owner().RelativeDungRoom();
    if (!room) return;

    for (Enemy& other : room->CurRoomAliveEnemyList)
        if (&other != &Owner()) other.ForceToGetAvaAsTarget(Owner().TargetAvatar.Get());
}

void EnemyAbility_AlterOther::SuspendAbility() {
    BasicEnemyAbility::SuspendAbility();
    // Only suspension takes the effects back here; a normal end leaves them to run out.
    if (auto* relay = Owner().BodySprite().Find<Monitor01AnimEvent>()) relay->RecycleAllEffect();
}
