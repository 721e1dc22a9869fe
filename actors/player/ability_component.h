#pragma once

#include "data/definitions/enums.h"
#include "engine/signal.h"

#include <map>
#include <optional>

namespace engine {
class SceneObject;
}
namespace ZoDirovu::Data {
struct AbilityFixedDataRecord;
}

class BasicPassiveAbility;
class Player;

// Installs the abilities of one way of getting them, as far as slots, money and load allow. A
// refusal tells the player why.
class AbilityInstaller {
public:
    using Record = ZoDirovu::Data::AbilityFixedDataRecord;
    using Instances = std::vector<engine::SpawnRef<BasicPassiveAbility>>;

    AbilityInstaller(Player& owner, ZoDirovu::AbilityObtainWay way, std::optional<int> limit)
        : m_owner(owner), m_way(way), m_installNumLimit(limit) {}

    bool IsInstalled(uint32_t abilityId) const { return m_idToInstances.contains(abilityId); }
    std::vector<uint32_t> InstalledIds() const;
    std::vector<uint32_t> UnusedIds() const;
    std::optional<int> InstallNumLimit() const { return m_installNumLimit; }
    std::optional<int> RemainingSlotNum() const;
    Instances GetInstance(uint32_t abilityId) const;

    // Only abilities that change the carry weight are ever too heavy.
    bool WillOverWeight(bool isInstall, const Record& record) const;
    static const engine::SceneObject* TryGetEffectMaxCWBuffPrefab(uint32_t abilityId);
    static const engine::SceneObject* TryGetEffectMaxSheildValueBuffPrefab(uint32_t abilityId);

    bool TryInstall(uint32_t abilityId);
    bool TryUninstall(uint32_t abilityId);

private:
    const char* ReasonAgainst(const Record& record) const;

    Player& m_owner;
    ZoDirovu::AbilityObtainWay m_way;
    std::optional<int> m_installNumLimit;
    std::map<uint32_t, Instances> m_idToInstances;
    std::map<uint32_t, double> m_idToReadyAt; // of those that were taken off in their cooldown
};

// The abilities that the player has installed in this run.
class AbilityComponent {
public:
    using AbilityObtainWay = ZoDirovu::AbilityObtainWay;

    static constexpr int NatureAbilityMaxNum = 7;
    static constexpr int AcquiredAbilityMaxNum = 7;

    engine::Signal<uint32_t> OnAbilityInstalled;
    engine::Signal<uint32_t> OnAbilityUninstalled;

    explicit AbilityComponent(Player& owner);

    AbilityInstaller& Installer(AbilityObtainWay way);
    bool IsInstalled(uint32_t abilityId) { return InstallerOf(abilityId).IsInstalled(abilityId); }
    std::vector<uint32_t> GetUnusedIds(AbilityObtainWay way) { return Installer(way).UnusedIds(); }
    std::vector<uint32_t> GetInstalledIds(AbilityObtainWay way) {
        return Installer(way).InstalledIds();
    }

    bool TryInstall(uint32_t abilityId);
    bool TryUninstall(uint32_t abilityId);

private:
    AbilityInstaller& InstallerOf(uint32_t abilityId);

    AbilityInstaller m_natrureAbilityInstaller;
    AbilityInstaller m_acquireAbilityInstaller;
};
