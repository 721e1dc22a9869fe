#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "data/definitions/definitions.h"
#include "engine/collision/collider.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/basic_weapon.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/player_sticks.h"

namespace {

constexpr uint32_t k_hauler = 2000210, k_packsaddle = 2000310, k_firebox = 2000410,
                   k_apron = 2000910;
constexpr uint32_t k_strider = 3000210, k_flue = 3000410, k_towHook = 3000510;
constexpr uint32_t k_plainArmor = 2000610, k_plainEngine = 3000710;

bool IsEngine(uint32_t id) { return id >= 3000000; }

struct Skills : testing::Test, PlayedRange {
    using PlayedRange::Run;

    Player& mecha = Mecha();
    uint32_t worn = 0;

    void Wear(uint32_t id, int level = 1) {
        worn = id;
        Order(fmt::format("give {}; go 0 0; heal; strength {}", id, 100 * (level - 1)));
        Run(0.3);
        Skill().FinishCoolDown();
    }

    BasicBEActiveAb& Skill() const {
        return *(IsEngine(worn) ? mecha.EngineMode()->MyActiveAbility()
                                : mecha.ArmorMode()->MyActiveAbility());
    }

    // Pushes its stick to the right, and lets go unless the skill lasts while it is held.
    void Release() {
        const Joystick* stick = &Joystick::Get<ArmorSkillStick>();
        if (IsEngine(worn)) stick = &Joystick::Get<EngineSkillStick>();
        const auto type = Skill().ReleaseSkillActType;
        Hold(1, *stick);
        Slide(1, CenterOf(*stick) + engine::Vec2(300, 0));
        if (type != TypeOfReleaseSkillAct::EndSkillOnKeyUp) Lift(1);
    }

    void AddWall(float face) {
        auto& wall = engine::SceneObject::Create("Wall");
        wall.SetLayer(Defination::LayerNTagDef::IObstacle);
        wall.SetTag("TerrainObs");
        wall.SetPosition({face + 5, 0});
        wall.Add<engine::BoxCollider>().SetSize({10, 10, 1});
    }

    void ExpectFree() {
        const engine::Vec3 place = mecha.Position();
        Run(0.5);
        EXPECT_LT(Distance(mecha.Position(), place), 0.01f);
        EXPECT_TRUE(mecha.CanMove && mecha.CanFire && mecha.CanFlipBody && mecha.CanRotateWeapon());
        EXPECT_FALSE(mecha.IsInvisible() || mecha.Invincible || mecha.UnStoppable);
        EXPECT_EQ(mecha.CurDamageVoidRate, 0);
        EXPECT_TRUE(mecha.ArmorMode()->CanReleaseSkillByGo());
        EXPECT_TRUE(mecha.EngineMode()->CanReleaseSkillByGo());
    }
};

TEST_F(Skills, AWarpStopsShortOfAWallInWhichItWouldLand) {
    Wear(k_flue);
    AddWall(3);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.Position().x, 3 - mecha.RigiCollider->Radius() - 0.1f, 0.01f);
}

TEST_F(Skills, ASuspendedWarpLeavesTheMechaWhereItWas) {
    Wear(k_flue);
    Release();
    Run(0.12);
    ASSERT_TRUE(mecha.IsInvisible());
    Skill().SuspendAbility();
    ExpectFree();
    EXPECT_EQ(mecha.Position().x, 0);
    Run(double(Skill().CurCDTime) - 0.4);
    EXPECT_FALSE(Skill().IsInCD);
}

TEST_F(Skills, TheDashIsFasterFromItsSecondLevel) {
    Order("targets off");
    Wear(k_strider);
    Release();
    Run(1);
    const float plain = Length(mecha.Position());
    Wear(k_strider, 2);
    Release();
    Run(1);
    EXPECT_GT(plain, 4);
    EXPECT_NEAR(Length(mecha.Position()) / plain, 1.2f, 0.03f);
}

TEST_F(Skills, TheHookTakesTheMechaToTheWall) {
    Order("targets off");
    Wear(k_towHook);
    AddWall(6);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.Position().x, 5.2f, 0.4f);
    ExpectFree();
}

TEST_F(Skills, TheBreathEndsWhenTheWeaponIsCold) {
    Wear(k_firebox);
    mecha.CurrentWeapon()->IncreaseHeat(40);
    Release();
    Run(0.4);
    EXPECT_TRUE(Skill().IsReleasing());
    Run(1.2);
    EXPECT_EQ(mecha.CurrentWeapon()->CurHeatValue(), 0);
    EXPECT_FALSE(Skill().IsReleasing());
    EXPECT_TRUE(MainLevelScene::Instance()->PlayerProjectilePool().Spawned().size() < 8);
}

TEST_F(Skills, AKneelingMechaIsGuardedAndStaysUntilItGetsUp) {
    Wear(k_packsaddle, 2);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.CurDamageVoidRate, 0.47f, 0.001f);
    EXPECT_FALSE(mecha.CanMove);
    Release();
    Run(0.5);
    ExpectFree();
}

TEST_F(Skills, TheSawKeepsWhomItHasCarriedOff) {
    Wear(k_apron);
    Enemy& target = Target();
    const int whole = target.StructValue();
    Release();
    Run(2);
    EXPECT_NEAR(target.Position().x, 8, 1.6f);
    EXPECT_GT(whole - target.StructValue(), 50);
}

struct EverySkill : Skills, testing::WithParamInterface<uint32_t> {};

TEST_P(EverySkill, LeavesNothingBehindHoweverItEnds) {
    Order("targets off");
    Run(2);
    const size_t effects = MainLevelScene::EffectPool().Spawned().size();
    for (const int level : {1, 2, 3})
        for (const double moment : {0.02, 0.15, 0.25, 0.5})
            for (const bool suspends : {true, false}) {
                SCOPED_TRACE(fmt::format("level {}, {} after {} s", level,
                                         suspends ? "suspended" : "unloaded", moment));
                Wear(GetParam(), level);
                mecha.CurrentWeapon()->IncreaseHeat(60);
                BasicBEActiveAb& skill = Skill();
                Release();
                ASSERT_LT(mecha.ElectricityValue(), mecha.CurElecMaxLim);
                Run(moment);

                const auto expectItOver = [&] {
                    Run(0.25);
                    ExpectFree();
                    for (auto* action : skill.Object().FindAllBelow<BasicAbAction>())
                        EXPECT_FALSE(action->IsRunning()) << action->Object().Name();
                };
                if (suspends && skill.IsReleasing()) {
                    skill.SuspendAbility();
                    expectItOver();
                }
                Order(fmt::format("give {}", IsEngine(worn) ? k_plainEngine : k_plainArmor));
                expectItOver();
                Lift(1);
            }
    Order("strength 0");
    Run(25);
    EXPECT_EQ(MainLevelScene::EffectPool().Spawned().size(), effects);
    EXPECT_TRUE(MainLevelScene::Instance()->PlayerProjectilePool().Spawned().empty());
    EXPECT_TRUE(MainLevelScene::Instance()->AutomataPool().Spawned().empty());
}

INSTANTIATE_TEST_SUITE_P(Skills, EverySkill,
                         testing::Values(k_hauler, k_packsaddle, k_firebox, 2000510, 2000710,
                                         k_apron, 2001010, 2001110, 2001210, k_strider, k_flue,
                                         k_towHook, 3000910, 3001010),
                         testing::PrintToStringParamName());

} // namespace
