/*
 * Fires real launchers in a small level and checks what flies, where it points and whom it hits.
 * The fixture hangs each launcher on a passive ability of one owner, and the tests call
 * ReadyToExeAction themselves instead of waiting for a trigger. Run lets game time pass, so the
 * tests of delays and rhythms choose their times to fall between two events and not on one.
 */
#include "abilities/passive_ability.h"
#include "actions/launch/fallout_launch.h"
#include "actions/launch/gun_action.h"
#include "actions/launch/single_launch.h"
#include "actors/testing/actor_test.h"
#include "engine/animation/animator.h"
#include "game/testing/walls.h"
#include "projectiles/kinds/laser_ray_pro.h"

#include <gmock/gmock.h>

using engine::Authored;
using Camp = AbstractProjectile::CampOfProjectile;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

// Fires to the right, on the player's side.
class PlainGun : public GunAction {
public:
    using GunAction::CanBounce, GunAction::MaxBounceTimes, GunAction::m_endsShotsWithIt;
    using GunAction::ProJudgeOpenTime, GunAction::ProJudgeCloseTime;
    using GunAction::ProSpreadStyle, GunAction::ScatterProNum, GunAction::ScatterAngle;
    using GunAction::ScatterAngleRandomIntensity, GunAction::IfBreakToggleProAtkDuringWork;

private:
    // The order matters: Fire makes the list of shots that KeepHoldOfShots then watches and
    // pulses.
    void ExecuteAction() override {
        Fire(Object().Position(), {1, 0});
        KeepHoldOfShots();
    }
    void BindPro(BasicProjectile& pro) override { pro.InitDataByTrap(Camp::PlayerPro, {}, this); }
};

struct Launches : ActorTest {
    TestActor& owner = AddActor({.place = {0, -20}, .side = TypeOfClass::Player});

    // Template and main action are in place before the passive is given to its owner. The launcher
    // sits on the passive's own object, and that is where PlainGun fires from.
    template <class Launcher> Launcher& AddLauncher(const engine::SceneObject& shot) {
        auto& passive = Add<BasicPassiveAbility>();
        auto& launcher = passive.Object().Add<Launcher>();
        launcher.TheProPre = const_cast<engine::SceneObject*>(&shot);
        passive.MainAction = &launcher;
        passive.InitAsBehavAvaOriginPAb(owner);
        return launcher;
    }
    PlainGun& AddGun(const std::string& shot) { return AddLauncher<PlainGun>(Template(shot)); }

    // Gives the angles in the order of launch and leaves out shots that have ended. An angle past
    // 180 comes out negative, as in -150 for 210.
    static std::vector<float> AnglesOf(const LaunchKit& kit) {
        std::vector<float> angles;
        kit.ForEachShot([&](auto& shot) { angles.push_back(AngleOf(shot.Object().Right())); });
        return angles;
    }
    static auto Near(float value) { return FloatNear(value, 0.02f); }
};

// The first shot is half of 40 to the right, at -20. The others follow 15 apart, so the last one
// stands at 25 and not at 20, which is the lean. Without the random part the angles can be
// compared one by one.
TEST_F(Launches, AFanBeginsAtItsRightEdgeAndLeansToTheLeft) {
    PlainGun& gun = AddGun("Projectiles/Base/PlayerBullet");
    gun.ProSpreadStyle = GunAction::StyleOfProSpread::Scatter;
    gun.ScatterProNum = 4;
    gun.ScatterAngle = 40;
    gun.ScatterAngleRandomIntensity = 0;
    gun.ReadyToExeAction();
    EXPECT_THAT(AnglesOf(gun), ElementsAre(Near(-20), Near(-5), Near(10), Near(25)));
}

// Two bounces make three lengths. The head runs from the gun to the right wall, and the other two
// cross the whole gap between the walls, which stand 14 apart from centre to centre.
TEST_F(Launches, ABeamBouncesAsOftenAsItMay) {
    AddWall({10.5f, 0});
    AddWall({-3.5f, 0});
    PlainGun& gun = AddGun("Projectiles/Base/EnemyBeam");
    gun.CanBounce = true;
    gun.MaxBounceTimes = 2;
    gun.ReadyToExeAction();

    std::vector<float> lengths;
    gun.ForEachShot(
        [&](BasicProjectile& ray) { lengths.push_back(ray.As<LaserRayPro>()->Length()); });
    EXPECT_THAT(lengths, ElementsAre(Near(10.1f), FloatNear(13.1f, 0.2f), FloatNear(13.1f, 0.2f)));
}

// MaxBounceTimes keeps its default of 1, so a free path gives one derived ray. The passer-by
// arrives after the launch, so each change of the count comes from laying the same head again with
// SetTowardVec.
TEST_F(Launches, ABeamBouncesAgainOnceNobodyStandsInItsWay) {
    AddWall({10.5f, 0});
    PlainGun& gun = AddGun("Projectiles/Base/EnemyBeam");
    gun.CanBounce = true;
    gun.ReadyToExeAction();
    LaserRayPro& head = *gun.SpawnedProList().front()->As<LaserRayPro>();

    TestActor& passerBy = AddActor({.place = {5, -0.5f}});
    // Each pair is the passer-by's height and the number of derived rays expected with it: at -0.5
    // the beam is blocked, at 5 it passes.
    for (const auto& [y, rays] : {std::pair{-0.5f, 0u}, {5.0f, 1u}}) {
        passerBy.AssignNewPosition({5, y});
        head.SetTowardVec({1, 0});
        EXPECT_EQ(head.DerivedBounceRayList().size(), rays);
    }
}

// Opening for 0.3 and closing for 0.2 makes a cycle of 0.5 seconds. Up to 1.9 seconds the blade
// opens at 0, 0.5, 1 and 1.5, which is four hits of 20. The second after the failure would have
// held the openings at 2 and 2.5, so unchanged structure shows that the pulse has stopped.
TEST_F(Launches, AHeldBladeHitsOnceInEachOpeningUntilTheActionFails) {
    TestActor& victim = AddActor({.structure = 1000});
    // The copy goes among the templates, so the changes to its animator and radius don't reach the
    // shared ring.
    auto& blade = engine::Instantiate(Template("Projectiles/Base/PlayerRing"),
                                      &engine::SceneObject::Templates());
    blade.Find<engine::Animator>()->SetEnabled(false);
    blade.Find<engine::SphereCollider>()->SetRadius(2);
    PlainGun& gun = AddLauncher<PlainGun>(blade);
    gun.IfBreakToggleProAtkDuringWork = true;
    gun.ProJudgeOpenTime = 0.3f;
    gun.ProJudgeCloseTime = 0.2f;

    gun.ReadyToExeAction();
    Run(1.9);
    EXPECT_EQ(victim.StructValue(), 1000 - 4 * 20);

    gun.FailureAction();
    Run(1);
    EXPECT_EQ(victim.StructValue(), 1000 - 4 * 20);
    EXPECT_FALSE(gun.SpawnedPro());
    EXPECT_FALSE(gun.IsRunning());
}

// In 1.5 seconds the first bullet ends and returns to the pool, and the second gun receives the
// same object. The first gun's reference must no longer count as that shot, or its failure would
// end a bullet of the second.
TEST_F(Launches, NobodyEndsAShotThatNowFliesForAnother) {
    PlainGun& first = AddGun("Projectiles/Base/PlayerBullet");
    PlainGun& second = AddGun("Projectiles/Base/PlayerBullet");
    first.m_endsShotsWithIt = true;
    first.ReadyToExeAction();
    const BasicProjectile* copy = first.SpawnedPro();
    Run(1.5);
    second.ReadyToExeAction();
    // Without this reuse the rest of the test would prove nothing, so it stops here.
    ASSERT_EQ(second.SpawnedPro(), copy);

    first.FailureAction();
    Run(0.2);
    EXPECT_EQ(second.SpawnedPro(), copy);
}

// Three directions are 120 degrees apart, beginning straight up: 90, 210 and 330, read as 90, -150
// and -30. Equal shortest and longest breaks fix the pause at 0.2 seconds. Four volleys of three
// are in the air after 0.9 seconds, and an empty pool one second later shows that no more have
// followed.
TEST_F(Launches, VolleysMakeRingsAndEndWhenTheirTimeIsUp) {
    auto& ring = AddLauncher<AbActLaunchProByFallout>(Template("Projectiles/Base/PlayerBullet"));
    Authored<int>(ring, "FalloutDirNum") = 3;
    Authored<bool>(ring, "m_ContinueSpawnForAWhile") = true;
    Authored<float>(ring, "m_ContinueTime") = 0.5f;
    Authored<float>(ring, "m_MinBreak") = Authored<float>(ring, "m_MaxBreak") = 0.2f;

    ring.ReadyToExeAction();
    EXPECT_THAT(AnglesOf(ring), ElementsAre(Near(90), Near(-150), Near(-30)));
    Run(0.9);
    EXPECT_EQ(level->EnemyProjectilePool().Spawned().size(), 4u * 3);
    Run(1);
    EXPECT_TRUE(level->EnemyProjectilePool().Spawned().empty());
}

// The first half fails the action while its launch still waits, and nothing may come. In the
// second half a repeated call 0.05 seconds later meets a launch that is already waiting and is
// dropped, so one shot comes and not two.
TEST_F(Launches, ADelayedLaunchComesOnceUnlessItFailsFirst) {
    auto& single = AddLauncher<AbActLaunchSinglePro>(Template("Projectiles/Base/PlayerBullet"));
    Authored<bool>(single, "DelyActive") = true;
    const engine::Pool& shots = level->EnemyProjectilePool();

    single.ReadyToExeAction();
    single.FailureAction();
    Run(0.3);
    EXPECT_TRUE(shots.Spawned().empty());

    single.ReadyToExeAction();
    Run(0.05);
    single.ReadyToExeAction();
    EXPECT_TRUE(shots.Spawned().empty());
    Run(0.3);
    EXPECT_EQ(shots.Spawned().size(), 1u);
}

// A kill is an accepted trigger for this rule, but the event here names no shot, no killed enemy
// and nobody hit. FindOrigin goes through all of these and ends at the owner.
TEST_F(Launches, WithoutTheShotThatItShouldStartFromItStartsAtItsOwner) {
    auto& single = AddLauncher<AbActLaunchSinglePro>(Template("Projectiles/Base/PlayerBullet"));
    single.PAbProLaunchVecType = AbActLaunchSinglePro::TypeOfProLaunchVec::DefaultAtProHitPos;
    single.RelativePAb->TriggerActionType = TypeOfTriggerAction::OnPlayerKillEnermy;
    single.ReadyToExeAction();
    ASSERT_TRUE(single.SpawnedPro());
    EXPECT_EQ(single.SpawnedPro()->Object().Position(), owner.Position());
}

// The muzzle is destroyed while the launch waits. The direction is stored as a value and survives,
// so the shot still goes up, at 90 degrees.
TEST_F(Launches, AShotWhosePlaceHasGoneMeanwhileStillComesWithAWarning) {
    auto& single = AddLauncher<AbActLaunchSinglePro>(Template("Projectiles/Base/PlayerBullet"));
    auto& place = engine::SceneObject::Create("Muzzle");
    single.LaunchPosAndVecType = AbActLaunchSinglePro::TypeOfLaunchPosAndVec::ByCustom;
    single.AssignedLaunchPos = &place;
    single.AssignedLaunchVec = {0, 1};
    Authored<bool>(single, "DelyActive") = true;
    single.ReadyToExeAction();
    place.Destroy();
    // Cleared after the muzzle is gone, so that the count below covers the launch alone.
    engine::Log::Clear();
    Run(0.2);
    EXPECT_THAT(AnglesOf(single), ElementsAre(Near(90)));
    ASSERT_EQ(engine::Log::Recent().size(), 1u);
    EXPECT_THAT(engine::Log::Recent()[0].text, testing::HasSubstr("出现了空引用"));
}

} // namespace
