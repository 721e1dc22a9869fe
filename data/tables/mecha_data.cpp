/*
 * Keeps the experience, unlocking and installing of mechas and carries them through the save.
 * Changes go through Unlock, Install and Uninstall, which update the fields and then write the
 * save. Restore needs the tables loaded, because it drops ids it can't find there from the running
 * state, and it keeps the whole save in m_restored so that Persist can write those ids again. A
 * saved mecha is installed at once or, if there is no player yet, when one is created.
 */
#include "data/tables/mecha_data.h"

#include "engine/fields.h"
#include "foundation/persistence/archive.h"

#include <algorithm>

namespace ZoDirovu::Data {

// Changes nothing, so it can serve as a preview; AddExp stores exactly what it returns.
MechaLevelInfo::Gain MechaLevelInfo::AddExpWhatIf(float exp) const {
    if (exp <= 0) return {0, m_exp};
    const float total = m_exp + exp;
    if (IsMaxLevel()) return {0, std::min(total, ExpPerLevel)};
    const int levelsLeft = MaxLevel - m_currentLevel;
    // So much at once is kept as it is; screens show a full bar.
    if (total >= MaxLevel * ExpPerLevel) return {levelsLeft, MaxLevel * ExpPerLevel};
    // With 30 gathered and 250 added, the total of 280 gives 2 levels and leaves 80, if that many
    // levels are left. The cast drops fractions of a point.
    const int whole = int(total);
    const int perLevel = int(ExpPerLevel);
    return {std::min(whole / perLevel, levelsLeft), float(whole % perLevel)};
}

bool MechaLevelInfo::AddExp(float exp) {
    if (exp <= 0) return false;
    // The levels in the gain are an increase, while its exp replaces the old value.
    const Gain gain = AddExpWhatIf(exp);
    m_exp = gain.exp;
    m_currentLevel += gain.levels;
    return gain.levels > 0;
}

// No gain: what was gathered at the last level comes back as it was.
void MechaLevelInfo::SetTotalExp(float exp) {
    static constexpr float k_mostAtTheLast = MaxLevel * ExpPerLevel;
    // The comparison is written so that NaN also ends as 0. The upper bound is 2800, twice what
    // the 14 levels take.
    exp = exp > 0 ? std::min(exp, 2 * k_mostAtTheLast) : 0; // a save may hold anything
    m_currentLevel = std::min(int(exp / ExpPerLevel), MaxLevel);
    // A total of 350 gives level 3 and 50 left. At the last level the remainder may exceed 100: a
    // total of 1600 gives level 14 and 200.
    m_exp = exp - float(m_currentLevel) * ExpPerLevel;
}

void MechaData::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::idToExp, &SaveData::idToRemainingFreeTrialCount,
               &SaveData::currentUnlockedIds, &SaveData::currentMechaId,
               &SaveData::isCurrentFreeTry>();
}

// Called last by those who change something, so that the save is taken from the finished state.
static void Save() { SaveManager::Instance().PersistentSave().WriteAllAsync(); }

engine::Task<> MechaData::InitializeAsyncImpl() {
    Report(0);
    auto localized = BindLocalized(m_localizedTableLoader, ResourceKey::MechaGroup::LocalizedData,
                                   m_idToLocalized);
    m_idToFixed = co_await LoadFixed<MechaFixedDataRecord>(ResourceKey::MechaGroup::FixedData);
    co_await localized;
    // Every mecha gets an entry at level 0. Restore only fills entries that exist, and AddExp
    // looks its entry up without making one.
    for (uint32_t id : m_idToFixed.Keys()) m_idToLevelInfo.Add(id, {});
    Report(1);
}

void MechaData::OnFirstFrame() { SaveManager::Instance().PersistentSave().RegisterService(*this); }

void MechaData::SetSurroundings(std::unique_ptr<MechaSurroundings> surroundings) {
    m_surroundings = std::move(surroundings);
}

MechaSurroundings& MechaData::Surroundings() const {
    // Reached by whatever touches emblems, enhancements or the player, so SetSurroundings has to
    // come before those.
    if (!m_surroundings) throw std::logic_error("the mechas have no game around them yet");
    return *m_surroundings;
}

bool MechaData::IfCanUnlock(uint32_t id) const {
    const MechaFixedDataRecord& mecha = *m_idToFixed.At(id);
    switch (mecha.howToUnlock) {
    case MechaUnlockCriterial::Achivement:
        // Such a mecha can't be had through Unlock, which gives up whenever this is false.
        return false;
    case MechaUnlockCriterial::InGameMoney:
        return Surroundings().HasEnoughEmblems(mecha.moneyCost);
    case MechaUnlockCriterial::Null:
        return true;
    }
    return true;
}

void MechaData::Unlock(uint32_t id) {
    // An unlocked mecha returns here, so a second call doesn't charge the emblems again.
    if (IsUnlocked(id) || !IfCanUnlock(id)) return;
    m_unlockedIds.insert(id);
    Surroundings().AddEmblems(-m_idToFixed.At(id)->moneyCost);
    Save();
}

bool MechaData::Install(IMechaOwner& player, uint32_t id, bool isFreeTry) {
    m_isFreeTrying = isFreeTry; // a refused one ends a free try all the same
    if (!IsUnlocked(id) && !isFreeTry) return false;
    const uint32_t enhancement = m_idToFixed.At(id)->levelEnhancementId;
    // Takes off the old enhancement before the new one is applied, or both would be in force. It
    // must run while CurrentMechaId still names the old mecha.
    if (CurrentMechaId != kOriginMechaId) Uninstall(player);
    CurrentMechaId.SetValue(id);
    Surroundings().ApplyEnhancement(enhancement);
    player.ReplaceArmorAndEngine();
    player.RecoverToBestState(true);
    Save();
    return true;
}

void MechaData::Uninstall(IMechaOwner& player) {
    // Uses CurrentMechaId to find what to take off, so it comes before the id is set back.
    Surroundings().UnapplyEnhancement(m_idToFixed.At(CurrentMechaId)->levelEnhancementId);
    CurrentMechaId.SetValue(kOriginMechaId);
    player.ReplaceArmorAndEngine();
    Save();
}

void MechaData::ChangeEnterDungeonFlag(bool flag) {
    m_enterDungeon = flag;
    if (!m_isFreeTrying) return;
    MechaLevelInfo& info = m_idToLevelInfo.At(CurrentMechaId);
    info.SetRemainingFreeTrialCount(info.RemainingFreeTrialCount() - 1);
    Save(); // or it would cost nothing to end the game in the middle of the run
}

Kelvane::PersistentData MechaData::Persist() const {
    // Starts from the restored save, so entries for mechas that are not in the table survive; the
    // loop overwrites those that are.
    SaveData save = m_restored;
    for (const auto& [id, info] : m_idToLevelInfo) {
        save.idToExp[id] = info.TotalExp();
        save.idToRemainingFreeTrialCount[id] = info.RemainingFreeTrialCount();
    }
    std::set unlocked = m_unlockedIds;
    unlocked.insert(save.currentUnlockedIds.begin(), save.currentUnlockedIds.end());
    save.currentUnlockedIds.assign(unlocked.begin(), unlocked.end());
    // While an installation still waits for a player, CurrentMechaId is not yet the saved mecha.
    // Writing it then would lose the player's choice.
    save.currentMechaId = m_installing.IsConnected() ? m_mechaToInstall : CurrentMechaId;
    save.isCurrentFreeTry = m_isFreeTrying;
    return Kelvane::PersistentData(save);
}

// A save may know mechas that the game lacks at present. They are saved again as they were.
void MechaData::Restore(const Kelvane::PersistentData& data) {
    m_restored = data.Unbox<SaveData>();
    const SaveData& saved = m_restored;
    // Unlocking comes before the installation below, because Install refuses a locked mecha.
    for (uint32_t id : saved.currentUnlockedIds)
        if (m_idToFixed.ContainsKey(id)) m_unlockedIds.insert(id);
    for (const auto& [id, total] : saved.idToExp)
        if (auto* info = m_idToLevelInfo.TryGetValue(id)) info->SetTotalExp(total);
    for (const auto& [id, count] : saved.idToRemainingFreeTrialCount)
        if (auto* info = m_idToLevelInfo.TryGetValue(id)) info->SetRemainingFreeTrialCount(count);

    const uint32_t mecha = saved.currentMechaId;
    // A mecha that was only on a free try is not installed again after loading.
    if (mecha != kOriginMechaId && !saved.isCurrentFreeTry && m_idToFixed.ContainsKey(mecha))
        InstallWhenThereIsAPlayer(mecha);
}

void MechaData::InstallWhenThereIsAPlayer(uint32_t id) {
    if (IMechaOwner* player = Surroundings().Player()) {
        Install(*player, id, false);
        return;
    }
    // Kept in a field because Persist needs it as long as the connection lasts.
    m_mechaToInstall = id;
    m_installing = Surroundings().OnCreatedNewPlayer.Connect([this](IMechaOwner& player) {
        m_installing = {};
        Install(player, m_mechaToInstall, false);
    });
}

} // namespace ZoDirovu::Data
