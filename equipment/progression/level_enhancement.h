#pragma once

#include "data/tables/level_enhancement_data.h"
#include "enemies/enemy.h"

#include <map>

class BasicPassiveAbility;
class Buff;

// Who gets one buff or passive of an enhancement. The three tests are for enemies alone.
struct AvatarFilter {
    enum class BasicAvatarType { Player, Enemy, Automata };

    static void Describe(engine::Fields<AvatarFilter>& fields);

    bool IsTarget(const BasicAvatar& avatar) const; // one of another type is an error

    BasicAvatarType BasicType = BasicAvatarType::Player;
    bool IfUseTotalClassOfEnemy = false;
    Enemy::TotalClassOfEnemy TotalClassOfEnemy = Enemy::TotalClassOfEnemy::General;
    bool IfUseStrengthOfEnemy = false;
    Enemy::StrengthOfEnemy StrengthOfEnemy = Enemy::StrengthOfEnemy::Normal;
    bool IfUseImageClassOfEnemy = false;
    Enemy::ImageClassOfEnemy ImageClassOfEnemy = Enemy::ImageClassOfEnemy::Machanical;
};

// Buffs and passives that stay in force while it is applied: the player gets its share whenever a
// run begins, and each new enemy its own. Their templates are inactive children of its object, so
// that it may change them.
class LevelEnhancement : public engine::Component, public ZoDirovu::Data::ILevelEnhancement {
public:
    static void Describe(engine::Fields<LevelEnhancement>& fields);

    uint32_t Id() const { return m_id; }

    void Apply() override;
    void Unapply() override; // does no harm a second time

protected:
    // Those that it has made of a template, as far as they still live.
    std::vector<Buff*> GetBuffInstnaces(const Buff& buffPre) const;
    std::vector<BasicPassiveAbility*> GetAbilityInstances(const BasicPassiveAbility& pabPre) const;

    void ApplyBuff(const Buff& buffPre, BasicAvatar& target);
    void ApplyAbility(const BasicPassiveAbility& pabPre, BasicAvatar& target);

    void KeepWhileApplied(engine::Connection connection);

private:
    template <class T> struct Entry {
        static void Describe(engine::Fields<Entry>& fields) {
            fields.template Add<&Entry::prefab, &Entry::filter>();
        }
        engine::Ref<T> prefab;
        AvatarFilter filter;
    };
    template <class T> using Instances = std::map<const T*, std::vector<engine::SpawnRef<T>>>;

    void ApplyBuffsToPlayer();
    void ApplyAbilitiesToPlayer();
    void ApplyToEnemy(Enemy& enemy);

    uint32_t m_id = 0;
    std::vector<Entry<Buff>> m_buffToFilter;
    std::vector<Entry<BasicPassiveAbility>> m_pabToFilter;

    Instances<Buff> m_buffTemplateToInstances;
    Instances<BasicPassiveAbility> m_pabTemplateToInstances;
    std::vector<engine::ScopedConnection> m_connections;
};

// A gift of the people in a safe room. It ends with the run.
class ItemLikeEnhancement : public LevelEnhancement {
public:
    void Apply() override;
};

// ... or earlier, after so many battles.
class BattleRoundLimitedEnhancement final : public ItemLikeEnhancement {
public:
    static void Describe(engine::Fields<BattleRoundLimitedEnhancement>& fields);
    void Apply() override;

private:
    int m_roundNum = 0;
};
