/*
 * Leads the mission of a slot through its life: created from the table, taken, then given up or
 * completed and paid, and replaced when its period is over. Taking, renewing and paying end in the
 * virtual Refresh, so that labels and button follow the mission's state, and the mission reports
 * its completion by a signal. A hunt is taken as soon as it is refreshed, while a challenge waits
 * for its button. Restoring replays the saved state onto a mission that already exists.
 */
#include "game/missions/mission_slots.h"

#include "data/definitions/asset_keys.h"
#include "engine/fields.h"
#include "engine/localization/text_values.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/persistence/archive.h"
#include "game/missions/mission_center_window.h"
#include "ui/text/localized_text.h"

using Kelvane::PersistentData;

// In seconds, as are BeginDate and the local time that are reckoned with them.
static constexpr int64_t k_minute = 60, k_hour = 60 * k_minute, k_day = 24 * k_hour;
// Stands for a period without end, since IsPeriodOver waits for the local time to reach it.
static constexpr int64_t k_lastDate = std::numeric_limits<int64_t>::max();
static const std::string k_vocabulary(ZoDirovu::ResourceKey::MissionGroup::VocabularyTable);

void MissionSlot::Describe(engine::Fields<MissionSlot>& fields) {
    using S = MissionSlot;
    fields.Add<&S::BeginDate, &S::m_hackMissionId, &S::m_statusIcon, &S::m_rewardGroup,
               &S::m_rewardAmount, &S::m_remainingTime, &S::m_btn, &S::m_refreshPeriod>();
}

void MissionSlot::OnCreate() {
    engine::BindChildren(*this);
    m_btn->OnClicked.Connect(this, &MissionSlot::HandleOnClickBtn);
    Reset();
}

// Missions stand beside their table, which outlives the scene.
void MissionSlot::OnDestroy() {
    if (m_mission) m_mission->Object().Destroy();
}

// ---- The mission

void MissionSlot::Refresh() {
    if (!m_mission) GenerateMission(m_hackMissionId);
}

// An id without a row makes at() throw. What m_mission held before is not destroyed here, so the
// slot has to be empty, as Refresh and Renew see to.
MissionBase& MissionSlot::GenerateMission(uint32_t id) {
    const auto& record = MissionData::IDToMission().at(id);
    auto& object =
        engine::SceneObject::Create("RenameAfterInit", &MissionData::Instance().Object());
    m_mission = object.Add(*record.ClassType).As<MissionBase>();
    // Has to come before the mission is taken, because it sets the state back to Idle and a hunt's
    // kills to 0.
    m_mission->Initialize(record);
    m_mission->OnComplete.Connect(this, &MissionSlot::HandleOnMissionComplete);
    m_rewardAmount->SetText(std::to_string(record.RewardAmount));
    ResetNextRefreshDate();
    Reset();
    return *m_mission;
}

void MissionSlot::Renew() {
    // The field must be empty before Refresh, which would otherwise keep the old mission. Destroy
    // also takes off an enhancement that is still in force.
    std::exchange(m_mission, nullptr)->Destroy();
    Refresh();
}

void MissionSlot::TakeMission() {
    // Keeps an active mission from being started twice, as when Restore takes a hunt that its
    // first refresh has already taken.
    if (m_mission->CurrentState() == MissionState::Active) return;
    m_mission->Active();
    m_btn->Object().SetActive(false); // what it asks next is not for the second of two quick taps
    Refresh();
}

// The aborted mission is gone when this returns. The slot then holds a new one, idle for a
// challenge and already active for a hunt.
void MissionSlot::AbortMission() {
    m_mission->Abort();
    Renew();
}

void MissionSlot::ProvideReward() {
    if (m_mission->IsProvidedReward) return;
    m_btn->Object().SetActive(false);
    m_mission->ProvideReward();
    // Moves the date to the first one after the payment. A daily hunt due for renewal at midnight
    // but paid at ten the next morning comes back at the following midnight; with the old date,
    // OnFrame would renew it in the next frame and it could be paid twice that day.
    ResetNextRefreshDate();
    ToggleMissionStatusIcon(true);
    Refresh();
    SaveManager::Instance().PersistentSave().WriteAllAsync();
}

// Kept at once: whoever has done what he came for may end the game before the run does.
void MissionSlot::HandleOnMissionComplete(uint32_t) {
    // Restore comes through here too when it completes a saved mission, which is how the icon
    // returns after loading.
    ToggleMissionStatusIcon(true);
    Refresh();
    if (auto* board = Object().FindAbove<MissionCenterWindow>())
        SaveManager::Instance().PersistentSave().WriteAsync(*board);
}

void MissionSlot::HandleOnClickBtn() {
    // A tap before completion or after payment does nothing.
    if (m_mission->OwesReward()) ProvideReward();
}

void MissionSlot::Reset() {
    m_btn->Object().SetActive(false);
    ToggleMissionStatusIcon(false);
}

void MissionSlot::ToggleMissionStatusIcon(bool isOn) {
    m_statusIcon->Object().SetActive(isOn);
    m_rewardGroup->SetAlpha(isOn ? 0.5f : 1);
}

// ---- The calendar

void MissionSlot::ResetNextRefreshDate() {
    // The result is the first boundary after now, in whole periods from BeginDate. With BeginDate
    // 0, a period of 86400 and a time of 100000, the quotient is 1 and the date 172800. A time
    // exactly on a boundary gives the next one, not itself.
    const int64_t period = m_refreshPeriod * k_day;
    m_nextRefreshDate = period > 0
                            ? BeginDate + ((engine::LocalTime() - BeginDate) / period + 1) * period
                            : k_lastDate;
}

void MissionSlot::OnFrame() {
    if (!m_mission) return;
    // An unfinished mission is replaced when its time is up, even a challenge in force; only an
    // uncollected reward holds it past the date.
    if (IsPeriodOver() && !m_mission->OwesReward()) Renew();
    ShowCountdown();
}

void MissionSlot::RenewIfPaid() {
    // Stricter than OnFrame: an unfinished mission stays even when its period is over, so a run
    // can still finish it.
    if (m_mission && m_mission->IsProvidedReward && IsPeriodOver()) Renew();
}

bool MissionSlot::IsPeriodOver() const { return engine::LocalTime() >= m_nextRefreshDate; }

void MissionSlot::ShowCountdown() {
    m_remainingTime->Object().SetActive(m_refreshPeriod > 0);
    if (m_refreshPeriod <= 0) return;

    // Goes no lower than 0, as an uncollected reward can keep a mission past its date. Of 178200
    // seconds, 2 days leave 5400, which are 1 hour and 30 minutes; odd seconds are dropped.
    const int64_t left = std::max<int64_t>(m_nextRefreshDate - engine::LocalTime(), 0);
    m_remainingTime->SetText(engine::FillText(
        LocalizedText::Of(k_vocabulary, "{0}天{1}时{2}分"),
        {int(left / k_day), int(left % k_day / k_hour), int(left % k_hour / k_minute)}));
}

// ---- The archive

void MissionSlot::SaveData::Describe(engine::Fields<SaveData>& fields) {
    fields.Add<&SaveData::isProvidedReward, &SaveData::state, &SaveData::killCount,
               &SaveData::nextRefreshDate>();
}

PersistentData MissionSlot::Persist() const {
    // Restore takes empty data to mean that nothing was saved and leaves the slot as it is.
    if (!m_mission) return {};
    SaveData saved{.isProvidedReward = m_mission->IsProvidedReward,
                   .state = m_mission->CurrentState(),
                   .nextRefreshDate = m_nextRefreshDate};
    if (const auto* hunt = m_mission->As<HuntMission>()) saved.killCount = hunt->KillCount();
    return PersistentData(saved);
}

void MissionSlot::Restore(const PersistentData& data) {
    if (!m_mission || data.PersistBinaryData.empty()) return;

    const auto saved = data.Unbox<SaveData>();
    // Kills and payment are set before the state, because completing the mission below refreshes
    // the slot at once; a paid hunt would otherwise get its button back.
    if (auto* hunt = m_mission->As<HuntMission>(); hunt && saved.killCount != SaveData::k_noHunt)
        hunt->SetKillCount(saved.killCount);
    m_nextRefreshDate = saved.nextRefreshDate;
    m_mission->IsProvidedReward = saved.isProvidedReward;
    switch (saved.state) {
    case MissionState::Idle:
        return;
    case MissionState::Active:
        // For a challenge this asks for the enhancement again, which is not itself in the archive.
        return TakeMission();
    case MissionState::Abort:
        return AbortMission();
    case MissionState::Complete:
        return m_mission->Complete();
    }
}

// ---- Hunts

void HuntMissionSlot::Describe(engine::Fields<HuntMissionSlot>& fields) {
    fields.Base<MissionSlot>();
    fields.Add<&HuntMissionSlot::m_killCount>();
}

void HuntMissionSlot::Refresh() {
    MissionSlot::Refresh();
    // The cast throws std::bad_cast if the slot's id belongs to another kind of mission.
    const auto& hunt = dynamic_cast<const HuntMission&>(*Mission());
    // TakeMission calls Refresh again from within; the hunt is active by then, so it goes no
    // deeper.
    if (hunt.CurrentState() == MissionState::Idle) TakeMission();
    m_killCount->SetText(hunt.Tally());
    m_btn->Object().SetActive(hunt.KillCount() >= hunt.TargetNumber() && !hunt.IsProvidedReward);
}

// ---- Challenges

void ChallengeMissionSlot::Describe(engine::Fields<ChallengeMissionSlot>& fields) {
    fields.Base<MissionSlot>();
    fields.Add<&ChallengeMissionSlot::m_activingFrameImg, &ChallengeMissionSlot::m_wayOut>();
}

void ChallengeMissionSlot::OnCreate() {
    MissionSlot::OnCreate();
    LoadVocabulary(this);
}

engine::Task<> ChallengeMissionSlot::LoadVocabulary(engine::Ref<ChallengeMissionSlot> self) {
    co_await self->m_stringTableLoader.BuildAsync(k_vocabulary);
    // The slot may be gone after the wait. If it is not, this refresh sets the button text, which
    // TryGetValue could not supply before the table was loaded.
    if (self && self->Mission()) self->Refresh();
}

// The results are keys of the vocabulary table, and the text shown can differ: for the entry 获取奖励
// the tests expect 领取奖励 on the button.
std::string_view ChallengeMissionSlot::ButtonEntry() const {
    if (Mission()->CurrentState() == MissionState::Active) return "放弃任务";
    if (Mission()->OwesReward()) return "获取奖励";
    return Mission()->IsProvidedReward ? "" : "接受任务";
}

// Every change of its mission ends here.
void ChallengeMissionSlot::Refresh() {
    MissionSlot::Refresh();
    m_btn->Object().SetActive(!ButtonEntry().empty());
    if (const std::string* text = m_stringTableLoader.TryGetValue(ButtonEntry()))
        m_btn->Object().Children()[0]->Find<engine::Label>()->SetText(*text);
    const bool isActive = Mission()->CurrentState() == MissionState::Active;
    m_activingFrameImg->Object().SetActive(isActive || Mission()->OwesReward());
    m_wayOut->SetActive(isActive);
    m_btn->Object().SetTag(isActive ? "" : "MainAnswer");
}

void ChallengeMissionSlot::HandleOnClickBtn() {
    switch (Mission()->CurrentState()) {
    case MissionState::Idle:
    case MissionState::Abort:
        return TakeMission();
    case MissionState::Active:
        return AbortMission();
    case MissionState::Complete:
        return ProvideReward();
    }
}
