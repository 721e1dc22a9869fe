/*
 * Installs and removes the player's abilities, keeping separate books for two ways of obtaining
 * them. A request goes from AbilityComponent to the installer that the ability's record calls for.
 * That installer checks the conditions, creates or removes the passives and then settles money and
 * mass; the component raises its signal only after success. The map from id to instances is both
 * the list of what is installed and the count of used slots. The weight check reads prefabs, so it
 * can also be asked about an ability that isn't installed.
 */
#include "actors/player/ability_component.h"

#include "abilities/buffs/property_buff.h"
#include "abilities/pab_container.h"
#include "abilities/passives/long_term.h"
#include "actors/player/player.h"
#include "data/tables/ability_data.h"
#include "game/flow/currency/currency_manager.h"
#include "ui/manager/ui_manager.h"

using ZoDirovu::AbilityObtainWay;
using ZoDirovu::Data::AbilityData;

// The id must be one from the ability table, since the lookup's result is dereferenced as it is.
static const AbilityInstaller::Record& RecordOf(uint32_t abilityId) {
    return *AbilityData::Instance().Fixed().At(abilityId);
}

// Throws when the record names no container, and also when it names something of another type,
// because the cast gives null in both cases.
static const PAbContainer& ContainerOf(uint32_t abilityId) {
    const auto* container = dynamic_cast<const PAbContainer*>(RecordOf(abilityId).container.Get());
    if (!container) throw std::runtime_error(fmt::format("ability {} has no container", abilityId));
    return *container;
}

// ---- What is installed

std::vector<uint32_t> AbilityInstaller::InstalledIds() const {
    std::vector<uint32_t> ids;
    for (const auto& [id, passives] : m_idToInstances) ids.push_back(id);
    return ids;
}

std::vector<uint32_t> AbilityInstaller::UnusedIds() const {
    std::vector<uint32_t> ids;
    for (uint32_t id : AbilityData::Instance().ObtainWayLookup()[m_way])
        if (!IsInstalled(id)) ids.push_back(id);
    return ids;
}

// Empty means that there is no limit, which is different from 0. With a limit of 7 and 5 abilities
// installed it gives 2.
std::optional<int> AbilityInstaller::RemainingSlotNum() const {
    if (!m_installNumLimit) return {};
    return *m_installNumLimit - int(m_idToInstances.size());
}

AbilityInstaller::Instances AbilityInstaller::GetInstance(uint32_t abilityId) const {
    return IsInstalled(abilityId) ? m_idToInstances.at(abilityId) : Instances();
}

// ---- Installing

const char* AbilityInstaller::ReasonAgainst(const Record& record) const {
    // The order matters, as only the first reason that applies is shown: money, then slots, then
    // weight. Money is checked only for the abilities of the Nature way.
    if (record.obtainWay == AbilityObtainWay::Nature &&
        !CurrencyManager::CheckHasEnoughCurrency(ZoDirovu::CurrencyType::SecrectData, record.price,
                                                 true))
        return "资金不足";
    // An installer without a limit has no number here; the 1 that stands in for it lets the check
    // pass.
    if (RemainingSlotNum().value_or(1) <= 0) return "剩余槽位不足";
    if (record.mass != 0 && WillOverWeight(true, record)) return "安装后将超重，无法安装";
    return nullptr;
}

// Or an ability would be ready again whenever it is taken off and put back.
static void GoOnResting(BasicPassiveAbility& passive, double until) {
    const float seconds = float(until - engine::Now());
    if (seconds <= 0) return;
    passive.EnterCoolDown();
    // With a cooldown of 10 seconds and 4 left to wait, 6 count as passed. If more is left than
    // the present cooldown lasts, the passive starts at 0 passed seconds.
    passive.PassedCDTime = std::max(passive.CurCDTime - seconds, 0.0f);
}

bool AbilityInstaller::TryInstall(uint32_t abilityId) {
    const Record& record = RecordOf(abilityId);
    if (IsInstalled(abilityId)) return false;
    if (const char* reason = ReasonAgainst(record)) {
        UIManager::Instance()->ShowToast(reason);
        return false;
    }

    // Up to here nothing has changed, so a refusal needs no undoing.
    Instances passives;
    for (const auto& pabPre : ContainerOf(abilityId).RelativePAbPreList) {
        passives.emplace_back(&pabPre->Find<BasicPassiveAbility>()->InstallOn(m_owner));
        passives.back()->UpdatePAbToLvEffect(1);
        // For an ability that was never taken off in its cooldown, the lookup adds a ready time of
        // 0. That lies in the past, so the passive is left as it is.
        GoOnResting(*passives.back(), m_idToReadyAt[abilityId]);
    }
    m_idToInstances[abilityId] = std::move(passives);
    CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::SecrectData, -record.price);
    m_owner.AddMassFromTalentPool(record.mass);
    return true;
}

bool AbilityInstaller::TryUninstall(uint32_t abilityId) {
    const Record& record = RecordOf(abilityId);
    if (!IsInstalled(abilityId)) return false;
    if (WillOverWeight(false, record)) {
        UIManager::Instance()->ShowToast("卸载后将超重，无法卸载");
        return false;
    }

    // This walks over a copy of the list, and instances that no longer exist are skipped.
    for (const auto& passive : GetInstance(abilityId)) {
        if (!passive) continue;
        // The remaining time has to be read before the passive is uninstalled. At time 100, with 6
        // of 10 seconds passed, the ability is ready at 104. One time is kept for each ability,
        // whichever of its passives it came from.
        if (passive->IsInCD)
            m_idToReadyAt[abilityId] =
                engine::Now() + double(passive->CurCDTime - passive->PassedCDTime);
        passive->Uninstall();
    }
    m_idToInstances.erase(abilityId);
    m_owner.RemoveMassFromAbility(record.mass);
    CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::SecrectData, record.price);
    return true;
}

// ---- The load

static auto Changes(TypeOfProperty property) {
    return [property](const engine::Ref<engine::SceneObject>& buffPre) {
        const auto* buff = buffPre->Find<PropertyBuff>();
        return buff && buff->PropertyType == property;
    };
}

// Null means that the ability has no usable effect on the carry weight. The counts must match
// because a buff and its value at the first level are paired by index, and WillOverWeight relies
// on that.
const engine::SceneObject* AbilityInstaller::TryGetEffectMaxCWBuffPrefab(uint32_t abilityId) {
    const LTWPropertyPAb* passive = ContainerOf(abilityId).LTWWhichEffectMaxCW.Get();
    if (!passive || passive->LvEffectList.empty()) return nullptr;
    const auto& buffs = passive->RelativeBuffPreList;
    if (buffs.size() != passive->LvEffectList[0]->LTWBuffValueThisLv.size()) return nullptr;
    const auto first = std::ranges::find_if(buffs, Changes(TypeOfProperty::MaxCarryWeight));
    return first == buffs.end() ? nullptr : first->Get();
}

// Searches from the back, so the last matching buff wins, whereas the carry weight search takes
// the first.
const engine::SceneObject*
AbilityInstaller::TryGetEffectMaxSheildValueBuffPrefab(uint32_t abilityId) {
    const LTWPropertyPAb* passive = ContainerOf(abilityId).LTWWhichEffectMaxShield.Get();
    if (!passive) return nullptr;
    const auto& buffs = passive->RelativeBuffPreList;
    const auto last =
        std::find_if(buffs.rbegin(), buffs.rend(), Changes(TypeOfProperty::MaxShieldV));
    return last == buffs.rend() ? nullptr : last->Get();
}

// What an ability adds to the carry weight doesn't count in advance.
bool AbilityInstaller::WillOverWeight(bool isInstall, const Record& record) const {
    const engine::SceneObject* buff = TryGetEffectMaxCWBuffPrefab(record.id);
    if (!buff) return false;
    // Reaching the limit exactly is allowed: at a limit of 100 and a load of 90, a mass of 10 fits
    // and one of 11 doesn't.
    if (isInstall) return m_owner.TotalMass() + record.mass > m_owner.CurMaxCarryWeight;

    // The sum below only works for a bonus that is lost on removal, so a debuff is treated as an
    // error in the data.
    if (buff->Find<PropertyBuff>()->BuffTotalType == TotalTypeOfBuff::PropertyDebuff)
        throw std::runtime_error(fmt::format("ability {} lowers the carry weight", record.id));
    // No checks are needed here: a buff was found, so the passive exists, has a first level, and
    // has a value for each buff.
    const LTWPropertyPAb& passive = *ContainerOf(record.id).LTWWhichEffectMaxCW;
    const auto& buffs = passive.RelativeBuffPreList;
    const size_t index = std::find(buffs.begin(), buffs.end(), buff) - buffs.begin();
    const float bonus = passive.LvEffectList[0]->LTWBuffValueThisLv[index];
    // Both sides shrink, as the mass goes together with its bonus. With a load of 90, a mass of 10
    // and a bonus of 0.2, a load of 80 is compared with CarryWeightTimes(0.8).
    return m_owner.TotalMass() - record.mass > m_owner.CarryWeightTimes(1 - bonus);
}

// ---- AbilityComponent

AbilityComponent::AbilityComponent(Player& owner)
    : m_natrureAbilityInstaller(owner, AbilityObtainWay::Nature, NatureAbilityMaxNum),
      m_acquireAbilityInstaller(owner, AbilityObtainWay::Acquire, AcquiredAbilityMaxNum) {}

AbilityInstaller& AbilityComponent::Installer(AbilityObtainWay way) {
    if (way == AbilityObtainWay::Null) throw std::invalid_argument("no way to obtain the ability");
    return way == AbilityObtainWay::Nature ? m_natrureAbilityInstaller : m_acquireAbilityInstaller;
}

AbilityInstaller& AbilityComponent::InstallerOf(uint32_t abilityId) {
    return Installer(RecordOf(abilityId).obtainWay);
}

// The signal comes last, so listeners already find the ability installed, paid for and weighed.
bool AbilityComponent::TryInstall(uint32_t abilityId) {
    if (!InstallerOf(abilityId).TryInstall(abilityId)) return false;
    OnAbilityInstalled.Raise(abilityId);
    return true;
}

// When listeners hear of it, the ability is gone and its price has been paid back.
bool AbilityComponent::TryUninstall(uint32_t abilityId) {
    if (!InstallerOf(abilityId).TryUninstall(abilityId)) return false;
    OnAbilityUninstalled.Raise(abilityId);
    return true;
}
