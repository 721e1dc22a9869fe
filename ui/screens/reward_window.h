#pragma once

#include "game/flow/level/round_recorder.h"
#include "ui/framework/window.h"

class EquipmentDataThumbnail;
namespace engine {
class Animator;
class Image;
class Label;
} // namespace engine
namespace Kelvane::UI {
class Gauge;
}

using RoundReward = ZoDirovu::GameRoundInfomationRecorder::Reward;
using IRewardDataView = Kelvane::IDataView<RoundReward>;

// The end of a run: shows what it has earned, and pays that as it opens. After a death it opens by
// itself.
class RewardWindow final : public Kelvane::Window {
public:
    static void Describe(engine::Fields<RewardWindow>& fields);

    static void ProvideReward(RoundReward reward);

    void OnFirstFrame() override;

private:
    void EnterImpl() override;

    std::vector<engine::Ref<Kelvane::Panel>> m_rewardInfoPanels; // each is an IRewardDataView
    engine::Ref<engine::Animator> m_outcome; // dresses the window for "Victory" or "Defeat"
};

// The mecha as it has come back, and the level that the run's experience leads to.
class PlayerStatePanel final : public Kelvane::DataView<RoundReward, Kelvane::Panel> {
public:
    static void Describe(engine::Fields<PlayerStatePanel>& fields);
    void RefreshView() override;

private:
    void EnterImpl() override;

    engine::Ref<engine::SceneObject> m_expRewardGroup;
    engine::Ref<engine::Label> m_curLvlabel, m_mechaExpReward, m_mechaName;
    engine::Ref<Kelvane::Gauge> m_expGauge;
    engine::Ref<engine::Image> m_mechaImg;
    engine::Ref<EquipmentDataThumbnail> m_armorThumbnail, m_coreThumbnail, m_engineThumbnail,
        m_Weapon01Thumbnail, m_Weapon02Thumbnail;
};

// The run in figures, and its emblems.
class GameplayDataPanel final : public Kelvane::DataView<RoundReward, Kelvane::Panel> {
public:
    static void Describe(engine::Fields<GameplayDataPanel>& fields);

    static std::string ProgressText(float rate, int discovered, std::optional<int> rooms);
    static std::string DurationText(int64_t seconds);

    void RefreshView() override;

private:
    void EnterImpl() override;

    engine::Ref<engine::Label> m_difficultyText, m_progressRateText, m_BossKiilledText,
        m_causeDamageText, m_tookDamageText, m_pickEquipmentCountText, m_curRououndTimeText,
        m_currencyReward;
};
