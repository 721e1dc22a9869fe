/*
 * Checks what a run's record counts and pays. Two tests raise the events by hand, so that the
 * expected sums are exact; the third fires real shots on a range and compares the recorded damage
 * with what the targets have lost.
 */
#include "game/flow/level/round_recorder.h"

#include "enemies/enemy.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/player_sticks.h"
#include "world/testing/sub_level_test.h"

#include <gtest/gtest.h>

namespace {

using ZoDirovu::GameRoundInfomationRecorder;
using Earnings = GameRoundInfomationRecorder::Reward;

struct RoundRecord : SubLevelTest {
    // The room is discovered as well as cleared, so it earns 5 points, and an under room 10 or a
    // boss room 20 on top.
    void Clear(DungeonRoom::ClassOfRoom kind) {
        auto& room = Add<DungeonRoom>();
        room.RoomClass = kind;
        Generator().OnDiscoveredRoom.Raise(room);
        Generator().OnClearedRoom.Raise(room);
    }
};

TEST_F(RoundRecord, PaysEmblemsForTheSubLevelsThatWereFinished) {
    const struct {
        int entered;
        bool isWon;
        int extra, emblems;
    } runs[] = {{1, false, 0, 0}, {1, false, 6, 6}, {3, false, 0, 20}, {7, true, 0, 80}};
    for (auto [entered, isWon, extra, emblems] : runs) {
        GameRoundInfomationRecorder record;
        record.StartRecord();
        record.AddExtraHammonReward(extra);
        for (int i = 0; i < entered; i++) MainLevelScene::OnEnterSubLevel.Raise();
        EXPECT_FALSE(record.RoundReward());
        record.EndRecord(isWon);
        EXPECT_EQ(record.RoundReward(), (Earnings{emblems, 0}));
    }
}

TEST_F(RoundRecord, CountsOnceUntilItsFirstEnd) {
    using enum DungeonRoom::ClassOfRoom;
    GameRoundInfomationRecorder& record = *Level().CurrentRoundInformation();
    // If resuming connected the handlers again, the counts checked below would double.
    record.PauseRecord();
    record.StartRecord();
    record.AddExtraExpRewardFactor(0.5f);
    for (auto kind : {Normal, Normal, UnderRoom, BossRoom}) Clear(kind);
    Player::OnTookDamage.Raise(12);
    Enemy::OnTookDamage.Raise(Mecha(), 30); // by no shot
    Mecha().PickEquipment(LootManager::LootMngIns().GetDropableEquipmentIds().front());
    CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::SecrectData, 44);

    Level().BackToBornPlace(LeaveDungeonReason::Manually);
    // The return home has ended the record, so neither another boss nor a claimed victory may
    // alter it.
    Clear(BossRoom);
    record.EndRecord(true);
    // Four rooms at 5, one under room at 10 and one boss at 20 make 50 points, times 1.5 for the
    // raised factor. The one sub-level entered was not finished, hence no emblems.
    EXPECT_EQ(record.RoundReward(), (Earnings{0, 75}));
    EXPECT_EQ(record.ClearedRoomNum(), 4);
    EXPECT_EQ(record.TookDamage(), 12);
    EXPECT_EQ(record.CausedDamage(), 0);
    EXPECT_EQ(record.PickedEquipmentNum(), 1);
    EXPECT_EQ(record.FinalSectDataNum(), 44);
    EXPECT_EQ(record.CurrentEquipmentIds().size(), 4u) << "it began without a core";
    EXPECT_FALSE(record.IsClearedGame());
}

TEST(RoundDamage, IsWhatThePlayersShotsTakeFromEnemies) {
    PlayedRange range;
    MainLevelScene::Instance()->SetAutoAim(false);
    const auto points = [&] {
        int sum = 0;
        // Both values are summed, since a hit may take from either.
        for (const auto& target : range.Room().Targets())
            sum += target->StructValue() + target->ShieldValue();
        return sum;
    };
    const int before = points();
    const Joystick& stick = Joystick::Get<FiringJoystick>();
    range.Hold(0, stick);
    range.Slide(0, range.CenterOf(stick) + engine::Vec2(300, 0));
    range.Run(1);
    // Without a hit, the comparison below would hold with 0 on both sides.
    ASSERT_LT(points(), before);
    EXPECT_EQ(MainLevelScene::Instance()->CurrentRoundInformation()->CausedDamage(),
              before - points());
}

} // namespace
