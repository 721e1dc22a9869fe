/*
 * Hands copies of buff and passive templates to the player and to enemies, remembers each copy
 * under the template it came from, and takes them back. Apply connects to the signals of the
 * level, whose handlers call ApplyBuff and ApplyAbility for the entries whose filter fits; Unapply
 * cuts those connections and then ends the copies. Subclasses look up living copies by template to
 * alter them, and pass KeepWhileApplied the handlers that must stop with the rest. The two gift
 * classes add occasions for Unapply: the end of a run and a count of battles.
 */
#include "equipment/progression/level_enhancement.h"

#include "abilities/buffs/property_buff.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"

using Receiver = AvatarFilter::BasicAvatarType;

void AvatarFilter::Describe(engine::Fields<AvatarFilter>& fields) {
    using F = AvatarFilter;
    fields.Add<&F::BasicType, &F::IfUseTotalClassOfEnemy, &F::TotalClassOfEnemy,
               &F::IfUseStrengthOfEnemy, &F::StrengthOfEnemy, &F::IfUseImageClassOfEnemy,
               &F::ImageClassOfEnemy>();
}

bool AvatarFilter::IsTarget(const BasicAvatar& avatar) const {
    // A test counts only when its flag is set: with IfUseStrengthOfEnemy alone, total and image
    // class don't matter, and with no flag set every enemy fits. An avatar that isn't of BasicType
    // falls through to the error.
    if (const auto* enemy = dynamic_cast<const Enemy*>(&avatar);
        enemy && BasicType == Receiver::Enemy)
        return (!IfUseTotalClassOfEnemy || enemy->EnemyTotalClass == TotalClassOfEnemy) &&
               (!IfUseStrengthOfEnemy || enemy->EnemyStrengthClass == StrengthOfEnemy) &&
               (!IfUseImageClassOfEnemy || enemy->EnemyImageClass == ImageClassOfEnemy);
    if (BasicType == Receiver::Automata && dynamic_cast<const Automata*>(&avatar)) return true;
    if (BasicType == Receiver::Player && dynamic_cast<const Player*>(&avatar)) return true;
    engine::LogError("IsTarget -- 进入到错误的分支 --");
    return false;
}

void LevelEnhancement::Describe(engine::Fields<LevelEnhancement>& fields) {
    using E = LevelEnhancement;
    fields.Add<&E::m_id, &E::m_buffToFilter, &E::m_pabToFilter>();
}

void LevelEnhancement::Apply() {
    MainLevelScene& level = *MainLevelScene::Instance();
    // Within a run OnEnterDungeon has passed already, so the player gets its share here; later
    // runs go through the handler below.
    if (level.GamePart() == PartOfGame::InDungeon) {
        ApplyBuffsToPlayer();
        ApplyAbilitiesToPlayer();
    }
    KeepWhileApplied(MainLevelScene::OnEnterDungeon.Connect([this] {
        ApplyAbilitiesToPlayer();
        ApplyBuffsToPlayer();
    }));
    KeepWhileApplied(level.OnEnemyAdded.Connect([this](Enemy& enemy) { ApplyToEnemy(enemy); }));
}

void LevelEnhancement::Unapply() {
    // Without a level scene it stops here, but an override that calls it still does its own part
    // afterwards.
    const MainLevelScene* level = MainLevelScene::Instance();
    if (!level) return;
    // Cut first, so that no signal hands out new copies while the old ones are being ended.
    m_connections.clear();
    // The map is emptied before the walk, so a second call finds nothing to end.
    for (auto& [buffPre, buffs] : std::exchange(m_buffTemplateToInstances, {}))
        for (auto& buff : buffs) EndBuff(buff);
    // A passive may have died or been uninstalled in the meantime, hence both tests.
    for (const auto& [pabPre, passives] : std::exchange(m_pabTemplateToInstances, {}))
        for (const auto& passive : passives)
            if (passive && passive->InstallState == StateOfInstall::Installed) passive->Uninstall();

    // Or the copies of its templates would wait there for good.
    level->BuffPool().Clear();
    level->AbilityPool().Clear();
}

void LevelEnhancement::KeepWhileApplied(engine::Connection connection) {
    // Each new enemy adds a connection, so the dead ones are swept here or the list would keep
    // growing.
    std::erase_if(m_connections, [](const auto& kept) { return !kept.IsConnected(); });
    m_connections.emplace_back(std::move(connection));
}

// ---- Handing out

void LevelEnhancement::ApplyBuffsToPlayer() {
    for (const auto& [buff, filter] : m_buffToFilter)
        if (filter.BasicType == Receiver::Player) ApplyBuff(*buff, *Player::Current());
}

void LevelEnhancement::ApplyAbilitiesToPlayer() {
    for (const auto& [passive, filter] : m_pabToFilter)
        if (filter.BasicType == Receiver::Player) ApplyAbility(*passive, *Player::Current());
}

void LevelEnhancement::ApplyToEnemy(Enemy& enemy) {
    // BasicType is tested first because IsTarget logs an error when a filter for the player meets
    // an enemy.
    const auto suits = [&enemy](const AvatarFilter& filter) {
        return filter.BasicType == Receiver::Enemy && filter.IsTarget(enemy);
    };
    // Buffs wait for OnReady, while passives go on at once. As the connection is kept, Unapply
    // before that moment cancels the buffs too.
    KeepWhileApplied(enemy.OnReady.Connect([this, suits, &enemy] {
        for (const auto& [buff, filter] : m_buffToFilter)
            if (suits(filter)) ApplyBuff(*buff, enemy);
    }));
    for (const auto& [passive, filter] : m_pabToFilter)
        if (suits(filter)) ApplyAbility(*passive, enemy);
}

template <class T> static void Remember(std::vector<engine::SpawnRef<T>>& instances, T& instance) {
    std::erase_if(instances, [](const auto& known) { return !known; });
    instances.emplace_back(&instance);
}

void LevelEnhancement::ApplyBuff(const Buff& buffPre, BasicAvatar& target) {
    Buff* buff = target.PlaceBuff(buffPre.Object(), target, {});
    // The target may end up with no buff, and then there is nothing to remember.
    if (!buff) return;
    Remember(m_buffTemplateToInstances[&buffPre], *buff);

    // A buff on the maximum of shield or structure would leave an enemy short of its new maximum,
    // so its points are brought up to it. The player's are left alone.
    const auto* stat = buff->As<PropertyBuff>();
    const bool changesPoints = stat && (stat->PropertyType == TypeOfProperty::MaxShieldV ||
                                        stat->PropertyType == TypeOfProperty::MaxStructV);
    if (auto* enemy = target.As<Enemy>(); enemy && changesPoints) enemy->UpdateHPToMax();
}

void LevelEnhancement::ApplyAbility(const BasicPassiveAbility& pabPre, BasicAvatar& target) {
    Remember(m_pabTemplateToInstances[&pabPre], pabPre.InstallOn(target));
}

template <class T> static std::vector<T*> LivingOf(const auto& instances, const T& prefab) {
    std::vector<T*> living;
    // A template that was never handed out has no entry; the caller then gets an empty list.
    if (const auto made = instances.find(&prefab); made != instances.end())
        for (const auto& instance : made->second)
            if (instance) living.push_back(instance.Get());
    return living;
}

std::vector<Buff*> LevelEnhancement::GetBuffInstnaces(const Buff& buffPre) const {
    return LivingOf(m_buffTemplateToInstances, buffPre);
}

std::vector<BasicPassiveAbility*>
LevelEnhancement::GetAbilityInstances(const BasicPassiveAbility& pabPre) const {
    return LivingOf(m_pabTemplateToInstances, pabPre);
}

// ---- Gifts

void ItemLikeEnhancement::Apply() {
    LevelEnhancement::Apply();
    KeepWhileApplied(
        MainLevelScene::OnLeaveDungeon.Connect([this](LeaveDungeonReason) { Unapply(); }));
}

void BattleRoundLimitedEnhancement::Describe(
    engine::Fields<BattleRoundLimitedEnhancement>& fields) {
    fields.Base<LevelEnhancement>();
    fields.Add<&BattleRoundLimitedEnhancement::m_roundNum>();
}

void BattleRoundLimitedEnhancement::Apply() {
    ItemLikeEnhancement::Apply();
    // The count is taken down in the field itself: with 3, the third battle that ends calls
    // Unapply; with 1 or 0, the first does. The player must exist when this is called.
    KeepWhileApplied(Player::Current()->OnPlayerOutOfCombat.Connect([this] {
        if (--m_roundNum <= 0) Unapply();
    }));
}
