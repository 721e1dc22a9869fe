/*
 * Shows the end of a run and pays its reward. RewardWindow takes the reward from the round's
 * record, hands it to its panels and only then pays it, so that the mecha's panel can work out the
 * level it leads to. The panels get their data in two ways: the reward arrives as view data
 * through RefreshView, while the run's figures and the mecha's equipment are read in EnterImpl.
 */
#include "ui/screens/reward_window.h"

#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "game/audio/audio_manager.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/framework/gauge.h"
#include "ui/screens/equipment_views.h"
#include "ui/text/localized_text.h"

#include <fmt/format.h>

using ZoDirovu::Data::MechaData;

// Null when there is no level or the level has no round, so callers have to test it.
static const ZoDirovu::GameRoundInfomationRecorder* LastRound() {
    const MainLevelScene* level = MainLevelScene::Instance();
    return level ? level->CurrentRoundInformation() : nullptr;
}

void RewardWindow::Describe(engine::Fields<RewardWindow>& fields) {
    fields.Base<Window>();
    fields.Add<&RewardWindow::m_rewardInfoPanels, &RewardWindow::m_outcome>();
}

void RewardWindow::OnFirstFrame() {
    Window::OnFirstFrame();
    SceneCurtainCtrl::OnFinishedPlayerDeathShow.Connect(this, &RewardWindow::Enter);
}

void RewardWindow::EnterImpl() {
    // A missing round and a round without a reward both fall back to a default reward, so the
    // panels have something to show.
    const RoundReward reward =
        LastRound() ? LastRound()->RoundReward().value_or(RoundReward()) : RoundReward();
    // Before it is paid: the panels add it to what the mecha has.
    for (const auto& panel : m_rewardInfoPanels)
        panel->As<IRewardDataView>()->UpdateViewData(reward);
    ProvideReward(reward);
    // Without a round the outcome is "Defeat".
    m_outcome->Play(LastRound() && LastRound()->IsClearedGame() ? "Victory" : "Defeat");
}

void RewardWindow::ProvideReward(RoundReward reward) {
    using enum ZoDirovu::CurrencyType;
    CurrencyManager::AddCurrency(DizedevEmblem, reward.dizedevEmbleReward);
    // No sound for an empty reward. The player is needed only when there are emblems, for the
    // place of the sound.
    if (reward.dizedevEmbleReward > 0)
        AudioManager::Instance()->PlayGetCurrencySE(DizedevEmblem, Player::Current()->Position());
    MechaData::Instance().AddExp(reward.mechaExpReward);
    // Comes last, so that the emblems and the experience are both in place when the writing
    // starts.
    MainLevelScene::Instance()->WriteAllAsync();
}

// ---- The mecha

void PlayerStatePanel::Describe(engine::Fields<PlayerStatePanel>& fields) {
    using P = PlayerStatePanel;
    fields.Base<Panel>();
    fields.Add<&P::m_expRewardGroup, &P::m_curLvlabel, &P::m_mechaExpReward, &P::m_mechaName,
               &P::m_expGauge, &P::m_mechaImg, &P::m_armorThumbnail, &P::m_coreThumbnail,
               &P::m_engineThumbnail, &P::m_Weapon01Thumbnail, &P::m_Weapon02Thumbnail>();
}

void PlayerStatePanel::EnterImpl() {
    const MechaData& mechas = MechaData::Instance();
    m_mechaName->SetText(mechas.Localized().At(mechas.CurrentMechaId)->name);
    m_mechaImg->SetPicture(mechas.Fixed().At(mechas.CurrentMechaId)->itemIcon.Get());
    // Name and picture come from the tables and need no player. Without one the thumbnails are
    // left as they were.
    if (!Player::Current()) return;

    using enum EquipmentInstallSlot;
    auto installed = Player::Current()->InstallSlotToId();
    m_armorThumbnail->UpdateViewData(installed[Armor]);
    m_coreThumbnail->UpdateViewData(installed[Core]);
    m_engineThumbnail->UpdateViewData(installed[Engine]);
    m_Weapon01Thumbnail->UpdateViewData(installed[Weapon01]);
    m_Weapon02Thumbnail->UpdateViewData(installed[Weapon02]);
}

void PlayerStatePanel::RefreshView() {
    const MechaData& mechas = MechaData::Instance();
    // The origin mecha has no levels: its experience group is hidden and nothing in it is filled
    // in.
    const bool hasLevels = mechas.CurrentMechaId != MechaData::kOriginMechaId;
    m_expRewardGroup->SetActive(hasLevels);
    if (!hasLevels) return;

    const auto word = [](const char* entry) {
        return LocalizedText::Of("CommonUIVocabularyTable", entry);
    };
    const float experience = ViewData().mechaExpReward;
    // Only works out what the experience would do. It counts from the mecha's present state, so a
    // reward already paid would be counted twice.
    const auto gain = mechas.CurrentLevelInfo().AddExpWhatIf(experience);
    m_mechaExpReward->SetText(engine::FillText("+{0}{1}", {experience, word("经验值")}));
    m_curLvlabel->SetText(
        fmt::format("{}{}", word("等级"), mechas.CurrentLevel() + gain.levels + 1));
    m_expGauge->UpdateViewData({gain.exp, 0, ZoDirovu::Data::MechaLevelInfo::ExpPerLevel});
}

// ---- The figures

void GameplayDataPanel::Describe(engine::Fields<GameplayDataPanel>& fields) {
    using P = GameplayDataPanel;
    fields.Base<Panel>();
    fields.Add<&P::m_difficultyText, &P::m_progressRateText, &P::m_BossKiilledText,
               &P::m_causeDamageText, &P::m_tookDamageText, &P::m_pickEquipmentCountText,
               &P::m_curRououndTimeText, &P::m_currencyReward>();
}

// A little is more than nothing: it gets a second decimal.
std::string GameplayDataPanel::ProgressText(float rate, int discovered, std::optional<int> rooms) {
    const float percent = rate * 100;
    std::string text = fmt::format("{:.1f}", percent);
    // Cuts the longer text instead of rounding it: a rate of 0.0004 is 0.04 percent, which first
    // gives "0.0", then "0.040000", and is cut to "0.04". Anything below 0.01 percent still ends
    // as "0.00".
    if (percent > 0 && text == "0.0") text = fmt::format("{:.6f}", percent).substr(0, 4);
    // An unknown number of rooms leaves its place empty: a rate of 0.5 with 6 rooms found reads
    // "50.0%(6/)", or "50.0%(6/12)" if there are 12.
    return fmt::format("{}%({}/{})", text, discovered, rooms ? std::to_string(*rooms) : "");
}

std::string GameplayDataPanel::DurationText(int64_t seconds) {
    seconds = std::max<int64_t>(seconds, 0); // the clock was set back on the way
    // 3725 seconds give "01:02:05". The hours start over after a full day, so 90000 seconds give
    // "01:00:00".
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

void GameplayDataPanel::RefreshView() {
    m_currencyReward->SetText(std::to_string(ViewData().dizedevEmbleReward));
}

void GameplayDataPanel::EnterImpl() {
    using Round = ZoDirovu::GameRoundInfomationRecorder;
    const Round* round = LastRound();
    // Each label is paired with the getter that fills it. The first pair fixes the type for the
    // whole list, so a getter with another signature doesn't fit in here. Without a round every
    // count is 0.
    for (const auto& [label, count] : {std::pair(m_difficultyText, &Round::Difficulty),
                                       {m_BossKiilledText, &Round::BossKilledNum},
                                       {m_causeDamageText, &Round::CausedDamage},
                                       {m_tookDamageText, &Round::TookDamage},
                                       {m_pickEquipmentCountText, &Round::PickedEquipmentNum}})
        label->SetText(std::to_string(round ? (round->*count)() : 0));
    // Without a round this reads "0.0%(0/0)".
    m_progressRateText->SetText(
        round ? ProgressText(round->ProgressRate(), round->DiscoveredRoomNum(), round->RoomNum())
              : ProgressText(0, 0, 0));
    // A round that has no final duration yet is measured from its start until now.
    m_curRououndTimeText->SetText(DurationText(
        round ? round->RoundDuration().value_or(engine::LocalTime() - round->StartTime()) : 0));
}
