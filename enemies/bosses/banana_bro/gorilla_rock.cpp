/*
 * Carries a rock from its throw to its end. It glides to a random spot, or stops early at an
 * obstacle, then turns Static and reports to the gorilla as ready. From then on a melee blow of
 * the gorilla bursts it into stones, whose number and directions depend on the kind of blow.
 * InitGizOnGetRelatedObj has to name the gorilla before the rock lands, or it crumbles there.
 */
#include "enemies/bosses/banana_bro/gorilla_rock.h"

#include "actions/enemies/enemy_launch.h"
#include "actions/movement/dash_action.h"
#include "data/definitions/definitions.h"
#include "enemies/abilities/attacks.h"
#include "enemies/bosses/banana_bro/rob_gorilla.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "projectiles/kinds/melee_ranges.h"
#include "projectiles/pro_shell.h"

using engine::Draws;
using engine::Vec2;

void RobGorillaMRock::Describe(engine::Fields<RobGorillaMRock>& fields) {
    using R = RobGorillaMRock;
    fields.Base<BreakAbleGizmos>();
    fields.Add<&R::MinFlyRadius, &R::MaxFlyRadius, &R::SwoopTriggerNum, &R::SwingTriggerNum,
               &R::RotateTriggerNum, &R::MaxAngleForSwingTrigger, &R::ParticleObj>();
}

// ---- Its flight

void RobGorillaMRock::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    BreakAbleGizmos::InitGizOnGetRelatedObj(owner);
    m_gorilla = owner.As<RobGorilla>();
    MRockState = StateOfMRock::Flying;
}

void RobGorillaMRock::FirstFuncAfterSpawned() {
    if (ParticleObj) ParticleObj->SetActive(true);
    const float reach = Draws().Float(MinFlyRadius, MaxFlyRadius);
    const Vec2 way = Draws().Scatter() * reach;
    // The flight time grows with the reach: by the default radii, 5 takes 1 second and 8 takes
    // 1.6.
    FlyTw = engine::Tween(this)
                .To(PositionOf(Object()), Object().Position() + way, reach / MinFlyRadius)
                .Then([this] { StopAndGetReady(); });
}

void RobGorillaMRock::StopAndGetReady() {
    // When an obstacle ends the flight, the tween is still running and would drag the rock
    // onwards.
    FlyTw.Kill();
    MRockState = StateOfMRock::Static;
    if (GizAnimator) GizAnimator->SetBool("Static", true);
    if (ParticleObj) ParticleObj->SetActive(false);
    // A rock that lands after the gorilla's death never enters its list.
    if (!m_gorilla || m_gorilla->IsDead()) return Crumble();

    ToggleRenderSort(true);
    m_gorilla->OnGetNewReadyMRock(*this);
}

// ---- What it meets

void RobGorillaMRock::OnTriggerEnter(engine::Collider& other) {
    using namespace Defination::LayerNTagDef;
    if (BreakState() == StateOfBreak::Destroyed) return;

    const int layer = other.Object().Layer();
    // The rock may be found on the collider's own object or further up. Rocks do not stop each
    // other in flight.
    const bool isOfRock =
        other.Object().Find<RobGorillaMRock>() || other.Object().FindAbove<RobGorillaMRock>();
    if (layer == IObstacle && !IsStatic() && !isOfRock) StopAndGetReady();

    // Only a resting rock can burst, and only by a RobGorillaMeleePro; other projectiles change
    // nothing here.
    BasicProjectile* shot =
        layer == IProjectile && IsStatic() ? ProCollider::ShotOf(other) : nullptr;
    if (const auto* blow = shot ? shot->As<RobGorillaMeleePro>() : nullptr) BurstBy(*blow);
}

void RobGorillaMRock::BurstBy(const RobGorillaMeleePro& blow) {
    using enum RobGorillaMeleePro::TypeOfGorillaMelee;
    const auto kind = blow.GorillaMeleeType;
    // Both swings send a fan of stones along their dash; other blows scatter them all round, by
    // default 5 for a swoop and 4 for the rest.
    const std::vector<Vec2> directions =
        kind == Swing01 || kind == Swing02
            ? DecideSwingStoneVec(kind == Swing01 ? 1 : 2)
            : DecideSmashStoneVec(kind == Swoop ? SwoopTriggerNum : RotateTriggerNum);

    Object().Find<engine::Collider>()->SetEnabled(false); // or it would stop its own stones
    auto& launch = *GeneralActionList.at(0)->As<AbActEnemyLaunchPro>();
    launch.AssignedLaunchPos = &Object();
    for (Vec2 direction : directions) {
        launch.AssignedOriVec = direction;
        launch.ReadyToExeAction();
    }
    BrokenOnce();
}

std::vector<Vec2> RobGorillaMRock::DecideSmashStoneVec(int stoneNum) const {
    std::vector<Vec2> directions;
    while (std::ssize(directions) < stoneNum)
        directions.push_back(engine::Rotated({1, 0}, Draws().Float(0, 360)));
    return directions;
}

std::vector<Vec2> RobGorillaMRock::DecideSwingStoneVec(int swingIndex) const {
    // Stones fan out to the right if the gorilla or its relay cannot be found.
    Vec2 swing{1, 0};
    const auto* relay = m_gorilla ? m_gorilla->BodySprite().Find<RobGorillaAnimEvent>() : nullptr;
    if (const DoubleSwingDash* swings = relay ? relay->DoubleSwingDashAb.Get() : nullptr)
        swing = (swingIndex == 1 ? swings->DashAct01 : swings->DashAct02)->TheDashVec.XY();

    std::vector<Vec2> directions;
    while (std::ssize(directions) < SwingTriggerNum)
        directions.push_back(Rotated(swing, MaxAngleForSwingTrigger / 2 * Draws().Float(-1, 1)));
    return directions;
}

// ---- Its end

void RobGorillaMRock::Crumble() {
    BrokenOnce();
    EndLife();
}

void RobGorillaMRock::EndLife() {
    // A rock that never came to rest is not in the list, and taking it off then changes nothing.
    if (m_gorilla) m_gorilla->OnConsumeMRock(*this);
    BreakAbleGizmos::EndLife();
}
