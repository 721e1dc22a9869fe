/*
 * Plays a range and checks what the battle HUD shows for it: floating texts, bars with their
 * icons, marks at the edge and gauges. The tests act through the fixture's hud, target and range,
 * mostly let game time pass with range.Run, and then look at the pieces below the hud or at those
 * an actor holds. The waits matter, since they are set against the time a piece lives or takes to
 * fade.
 */
#include "enemies/enemy_spawner.h"
#include "engine/ui/image.h"
#include "game/range/testing/played_range.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/hud/battle/boss_bars.h"
#include "ui/hud/battle/hp_bars.h"
#include "ui/hud/battle/pos_tips.h"
#include "ui/manager/ui_manager.h"

#include <gmock/gmock.h>

namespace {

struct BattleHud : testing::Test {
    PlayedRange range;
    BattleInfoShowMng& hud = *BattleInfoShowMng::Instance();
    Enemy& target = range.Target();

    void Hurt(int damage) { target.Hurt(range.Mecha(), {TypeOfDmgOrHeal::Normal, damage}); }
    template <class T> std::vector<T*> Shown() { return hud.Object().FindAllBelow<T>(); }
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        for (const FloatingText* text : Shown<FloatingText>())
            texts.push_back(text->MyText->Text());
        return texts;
    }
};

TEST_F(BattleHud, NumbersRiseAndGo) {
    Hurt(7);
    hud.ShowBattleInfoText(TypeOfDmgInfo::NormalHeal, 35, {}, false);
    // The sign hangs on value > 0, so 12 gives "+12", while 0 falls on the minus side and gives
    // "-0".
    for (const int money : {12, -5, 0})
        hud.SpawnCurrencyChangeInfo(ZoDirovu::CurrencyType::SecrectData, money, {});
    EXPECT_THAT(Texts(), testing::ElementsAre("7", "+35", "+12", "-5", "-0"));
    range.Run(1.1);
    EXPECT_THAT(Texts(), testing::IsEmpty());
}

TEST_F(BattleHud, EachActorSaysOnceThatABurstHasNoEffect) {
    // Five hits on each of two actors leave two texts, not ten: the same words near by are dropped
    // while the first text is at full alpha, and the two actors stand too far apart to silence
    // each other.
    for (size_t i : {0u, 1u}) {
        range.Target(i).Invincible = true;
        for (int shot = 0; shot < 5; shot++) PlayedRange::Hit(range.Target(i), 1);
    }
    EXPECT_THAT(Texts(), testing::ElementsAre("无效", "无效"));
    // By now the words have begun to fade and no longer hold back their like, so the new hit adds
    // a third text while the two old ones are still there.
    range.Run(0.6);
    PlayedRange::Hit(target, 1);
    EXPECT_THAT(Texts(), testing::SizeIs(3));
}

TEST_F(BattleHud, BarsShowAsTheDisplayTypeSays) {
    using enum ENEMY_HP_BAR_DISPLAY_TYPE;
    hud.OnChangeHPBarDisplayType(FAD);
    const BehavAvaHPBar& bar = *target.MyHPBar;
    Hurt(1);
    // The second hit starts the wait anew: 4.9 s after the first hit, but only 2.9 s after the
    // second, the bar is still at full alpha. At 4.1 s after the second it has gone.
    range.Run(2);
    Hurt(1);
    range.Run(2.9);
    EXPECT_EQ(bar.ShownAlpha(), 1);
    range.Run(1.2);
    EXPECT_EQ(bar.ShownAlpha(), 0);

    // Written straight to UIManager, without OnChangeHPBarDisplayType, so the bar has to heed the
    // new type by itself at the next change of health.
    UIManager::Instance()->EnemyHPBarDisplayType = ONLY_NOT_FULL;
    Hurt(1);
    EXPECT_EQ(bar.ShownAlpha(), 1);
    target.BeHealed(range.Mecha(), TypeOfDmgOrHeal::Normal, 99);
    EXPECT_EQ(bar.ShownAlpha(), 0);
}

TEST_F(BattleHud, ABarPalesWhileItLiesOnTheMecha) {
    range.Mecha().AssignNewPosition(target.HPBarPos->Position().XY() - engine::Vec2{0, 1});
    range.Run(0.1);
    EXPECT_LT(target.MyHPBar->ShownAlpha(), 0.5f);
    range.Mecha().AssignNewPosition(target.Position().XY() - engine::Vec2{2, 0});
    range.Run(0.1);
    EXPECT_EQ(target.MyHPBar->ShownAlpha(), 1);
}

TEST_F(BattleHud, AnEnemyHasOneBarAndItsIconsGoWithIt) {
    const size_t bars = Shown<EnemyHPBar>().size();
    // The target has had its bar from the start, so the registry turns this call down.
    hud.SpawnEnemyHPBar(target);
    EXPECT_EQ(Shown<EnemyHPBar>().size(), bars);

    BehavAvaHPBar& bar = *target.MyHPBar;
    const auto count = [&](const char* row) {
        return bar.Object().Child("Signs")->Child(row)->Children().size();
    };
    // The sign picks the row and the later call replaces the earlier: +0.2 and then -0.2 leave no
    // buff and one debuff. Dot layers are a total, so 3 and then 2 leave two pips, not five.
    bar.CheckBuffIcon(BehavAvaHPBar::IconForBehavAva::Spd, 0.2f);
    bar.CheckBuffIcon(BehavAvaHPBar::IconForBehavAva::Spd, -0.2f);
    bar.UpdateDotLayerTips(3);
    bar.UpdateDotLayerTips(2);
    EXPECT_EQ(std::tuple(count("Buffs"), count("Debuffs"), count("Pips")), std::tuple(0, 1, 2));

    hud.DespawnEnemyHpBar(target);
    EXPECT_FALSE(target.MyHPBar);
    EXPECT_EQ(count("Debuffs") + count("Pips"), 0);
}

TEST_F(BattleHud, IconsTellOfBuffsAndNotOfWhatTheSubLevelMakesOfAnEnemy) {
    const engine::SceneObject& signs = *target.MyHPBar->Object().Child("Signs");
    const auto icons = [&] {
        return std::pair(signs.Child("Buffs")->Children().size(),
                         signs.Child("Debuffs")->Children().size());
    };
    EnemyGlobalPropertyModifier harder;
    harder.DmgModifier = harder.MoveSpdModifier = 0.1f;
    harder.Effect(target);
    range.Order("buff Chill");
    range.Run(1);
    EXPECT_EQ(icons(), std::pair(size_t(0), size_t(1)));
    range.Run(9);
    EXPECT_EQ(icons(), std::pair(size_t(0), size_t(0)));
}

TEST_F(BattleHud, AShieldThatBreaksInTheLastBlowDoesNotBurstAboveTheNextBoss) {
    BossIndieHPBar& bar = *Shown<BossIndieHPBar>().at(0);
    const engine::SceneObject& burst = *bar.Object().Child("Break");
    bar.Object().SetActive(true);
    bar.UpdateShieldBar(1);
    // The fall from 1 to 0 sets off the burst. Hiding the bar has to end it, because the same
    // fixed bar is shown again for the next boss.
    bar.UpdateShieldBar(0);
    range.Run(0.2);
    EXPECT_TRUE(burst.Active());

    hud.HideBossHPBar();
    range.Run(1);
    bar.Object().SetActive(true);
    EXPECT_FALSE(burst.Active());
}

TEST_F(BattleHud, AMarkStandsAtTheEdgeAndPointsOut) {
    auto& door = engine::SceneObject::Create("Door");
    door.SetPosition({500, 0});
    const engine::SceneObject& mark = *hud.SpawnGenPosTip(door);
    EXPECT_EQ(hud.SpawnGenPosTip(door), nullptr);
    EXPECT_NEAR(mark.LocalPosition().x, 900, 1);
    EXPECT_NEAR(mark.Child("Pointer")->Angle(), 270, 1);

    door.SetPosition({0, -500});
    range.Frames(1);
    EXPECT_NEAR(mark.LocalPosition().y, -480, 1);
    hud.DespawnAllBattleInfoUI();
    EXPECT_FALSE(IsSpawned(mark));
}

TEST_F(BattleHud, GaugesOfQuestsEndOnceOrWaitForTheirOwner) {
    ProcessBarUI& bar = *hud.ShowProcessBar(ProcessBarUI::ProcessbarType::RightToLeft, 0, 2, true);
    TimerUI& untimed = hud.ShowTimer(engine::Vec3(), k_untimed, true);
    // The bar adds 1 and the timer 10, so a total of 1 after 3 s shows both that the bar ended a
    // single time and that the timer did not end.
    int ends = 0;
    bar.OnProcessOverEvent.Connect([&] { ends++; });
    untimed.OnTimeOverEvent.Connect([&] { ends += 10; });
    range.Run(1);
    EXPECT_NEAR(bar.Object().Child("Fill")->Find<engine::Image>()->FillAmount(), 0.5f, 0.02f);
    range.Run(2);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsSpawned(bar.Object()));
    EXPECT_TRUE(IsSpawned(untimed.Object()));
}

} // namespace
