#pragma once

#include "game/flow/level/round_recorder.h"
#include "ui/framework/window.h"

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
    void LeaveImpl() override;

    std::vector<engine::Ref<Kelvane::Panel>> m_rewardInfoPanels; // each is an IRewardDataView
};
