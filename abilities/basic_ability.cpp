/*
 * Binds an ability to its owner, counts its cooldown and extracts its record in the middle of a
 * run. Creation and each spawn reset the cooldown, and AssignRelativeObj then sets HasBeenInit,
 * without which no frame is counted. EnterCoolDown starts the count, FuncOnUpdate carries it on
 * while the level is ongoing, and FinishCoolDown ends it.
 */
#include "abilities/basic_ability.h"

#include "abilities/midway_record.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"

#include <algorithm>

void BasicAbility::Describe(engine::Fields<BasicAbility>& fields) {
    fields.Add<&BasicAbility::ID, &BasicAbility::OriCDTime, &BasicAbility::m_MinCDParam,
               &BasicAbility::m_MaxCDParam>();
}

// Equipment comes before the avatar and stands for the player who carries it. A trap has no actor,
// so the result is null.
static BasicAvatar* ActorBehind(const AbilityOwner& owner) {
    if (owner.weapon) return owner.weapon->RelativePlayer();
    if (owner.bodyEquipment) return owner.bodyEquipment->RelativePlayer();
    return owner.avatar;
}

void BasicAbility::AssignRelativeObj(const AbilityOwner& owner) {
    BasicAvatar* actor = ActorBehind(owner);
    MyAvaOwner = actor;
    MyPlayerOwner = actor ? actor->As<Player>() : nullptr;
    MyEnemyOwner = actor ? actor->As<Enemy>() : nullptr;
    MyAutomataOwner = actor ? actor->As<Automata>() : nullptr;
    MyWeaponOwner = owner.weapon;
    MyBodyEqOwner = owner.bodyEquipment;
    MyTrapOwner = owner.trap;
    HasBeenInit = true;
}

// Whatever has no player behind it, a trap included, shoots from the enemies' pool. A level must
// exist.
engine::Pool& BasicAbility::ProPool() const {
    const MainLevelScene& level = *MainLevelScene::Instance();
    return MyPlayerOwner ? level.PlayerProjectilePool() : level.EnemyProjectilePool();
}

// ---- Cooldown

void BasicAbility::InitOriginProp() {
    OriCDTime = CurCDTime = std::clamp(OriCDTime, 0.0f, k_longestCooldown);
    IsInCD = false;
    PassedCDTime = 0;
    m_CurCalcCD = 1;
}

void BasicAbility::EnterCoolDown() {
    if (CurCDTime > 0) IsInCD = true;
}

void BasicAbility::FinishCoolDown() { IsInCD = false; }

void BasicAbility::UpdateValueOfCDTime() {
    if (!MyAvaOwner)
        throw std::logic_error(Object().Name() + " has no owner whose rate it could take");

    // Computed from OriCDTime each time, so repeated calls don't compound: 10 s at a rate of 0.8
    // stay 8 s.
    CurCDTime = std::clamp(OriCDTime * MyAvaOwner->GlobalPassiveAbCDRate, 0.0f, k_longestCooldown);
}

void BasicAbility::ReCalcCD(float rate) {
    // Rates add up from 1 until the next reset: -0.2 and then -0.3 turn 10 s into 5 s. A sum below
    // the minimum gives no cooldown at all, not the minimum.
    m_CurCalcCD += rate;
    CurCDTime = OriCDTime * (m_CurCalcCD < m_MinCDParam ? 0 : std::min(m_CurCalcCD, m_MaxCDParam));
}

// ---- Frames

void BasicAbility::OnFrame() {
    if (CheckUpdateFuncCondition()) FuncOnUpdate();
}

bool BasicAbility::CheckUpdateFuncCondition() const {
    const MainLevelScene* level = MainLevelScene::Instance();
    return HasBeenInit && level && level->IsOngoing();
}

void BasicAbility::FuncOnUpdate() {
    if (!IsInCD) return;

    if (PassedCDTime < CurCDTime) {
        PassedCDTime += FrameTime();
    } else {
        // Cleared before the call, so that an override which starts the next cooldown there counts
        // from 0.
        PassedCDTime = 0;
        FinishCoolDown();
    }
}

// ---- In the middle of a run

void BasicAbility::BasicAbilitySaveData::Describe(engine::Fields<BasicAbilitySaveData>& fields) {
    fields.Add<&BasicAbilitySaveData::ID>();
}

ZoDirovu::SaveDataContainer BasicAbility::ExtractMidway() {
    return BoxedRecordOf<BasicAbilitySaveData>(*this);
}

void midway_detail::CopyFieldsOfSameName(const engine::ClassInfo& toClass, void* to,
                                         const engine::ClassInfo& fromClass, const void* from) {
    for (const engine::Field& source : fromClass.fields) {
        // A field without a partner of the same name and type is skipped silently, so renaming it
        // on one side only drops it from the copy.
        const engine::Field* target = toClass.FindField(source.name);
        if (target && target->type == source.type)
            target->type->assign(static_cast<char*>(to) + target->offset,
                                 static_cast<const char*>(from) + source.offset);
    }
}
