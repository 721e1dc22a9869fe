/*
 * Runs the saw's flight as a small state machine. An Init call throws it; then each step moves it,
 * and the distance to its goal and the time spent in the state decide on the next one. The goal is
 * a fixed point on the way out and the thrower afterwards. While it hovers, a radar may fill a
 * list of enemies, and these are pulled at every step. Spawning sets the state to Null, so the
 * throw has to come after it.
 */
#include "projectiles/kinds/wood_chopper_saw.h"

#include "abilities/skills/attack_skills.h"
#include "actions/launch/gear_launch.h"
#include "actors/player/player.h"
#include "actors/radar_detecter.h"
#include "data/definitions/definitions.h"
#include "engine/animation/animator.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "projectiles/actions/damage_actions.h"
#include "projectiles/actions/moving_actions.h"

using namespace engine;

static constexpr float k_sawArrivesWithin = 0.5f;
static constexpr float k_longestWayHome = 6; // seconds

static void ShowIfAny(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}

void WoodChopperSaw::Describe(Fields<WoodChopperSaw>& fields) {
    using S = WoodChopperSaw;
    fields.Base<BasicProjectile>();
    fields.Add<&S::CaptureProAct, &S::SmokeEffect, &S::SuckEffect, &S::SearchRadarPre,
               &S::TriggerReturnDis, &S::SuckRadius, &S::SuckVelocity,
               &S::MaxMoveDisWhenLaunchByAbAct>();
}

void WoodChopperSaw::OnSpawned(Pool& pool) {
    BasicProjectile::OnSpawned(pool);
    // In Null the saw doesn't move, so it waits where it was spawned until Throw gives it a
    // target.
    Enter(StateOfSaw::Null);
    m_myWCAb = nullptr;
    m_searchedEnerList.clear();
    ShowIfAny(SuckEffect, false);
}

void WoodChopperSaw::OnDespawned() {
    DespawnMyRadar();
    BasicProjectile::OnDespawned();
}

void WoodChopperSaw::InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act) {
    BasicProjectile::InitDataByBodyEquip(e, act);
    // Launched by equipment, the action must belong to an AAb_WoodChopper, or the cast throws. The
    // skill is kept as the place to return to and is told when the saw is back.
    auto& skill = dynamic_cast<AAb_WoodChopper&>(*act.RelativeBEAAb);
    m_myWCAb = &skill;
    Throw(skill.SkillOrderedTargetPos, skill.SawStayTime, skill.IfOpenSawSuckFunc());
}

void WoodChopperSaw::InitDataByAbAction(AbActLaunchProjectile& abAct) {
    static constexpr float k_stayTime = 5;
    BasicProjectile::InitDataByAbAction(abAct);
    const Player* player = RelativeAvatar() ? RelativeAvatar()->As<Player>() : nullptr;
    // No skill orders a point here, so the target lies straight ahead: from (1, 0), with the right
    // axis turned to (0, 1) and a distance of 6, it is (1, 6). m_myWCAb stays null, and the saw
    // flies home to the avatar.
    Throw(Object().Position() + Object().Right() * MaxMoveDisWhenLaunchByAbAct, k_stayTime,
          player && player->CurAAbLevel() == LevelOfAAb::Lv2);
}

void WoodChopperSaw::Throw(Vec3 target, float stayTime, bool sucks) {
    static constexpr float k_shrinkTime = 0.2f;
    m_targetPos = target;
    m_stayTime = stayTime;
    m_sucks = sucks;
    // The distance covered in the last 0.2 s before home: at a speed of 15 the shrinking starts 3
    // units away.
    m_shrinksAt = CurProSpd() * k_shrinkTime;
    Enter(StateOfSaw::FlyingToTargetPos);
    ShowIfAny(SmokeEffect, true);
}

// ---- There and back

void WoodChopperSaw::Step() {
    BasicProjectile::Step();
    if (MySpriteRenderer) MySpriteRenderer->Object().SetAngle(90); // whichever way it flies
    // The radar is a separate object and would go on searching around the place where it was
    // spawned.
    if (m_radar) m_radar->Object().SetPosition(Object().Position());
    Suck();
}

void WoodChopperSaw::ProjectileMovement() {
    if (m_state == StateOfSaw::Null) return;
    // Once it has arrived, the goal is the thrower's present position, also while it hovers, since
    // the distance to him can call it back. With neither skill nor avatar left, the last goal
    // stands.
    if (m_state != StateOfSaw::FlyingToTargetPos) {
        const Component* home = m_myWCAb.Get();
        if (!home) home = RelativeAvatar();
        if (home) m_targetPos = home->Object().Position();
    }
    if (m_state != StateOfSaw::Staying) {
        // Aimed anew at each step, so that it follows a thrower who moves.
        SetTowardVec((m_targetPos - Object().Position()).XY());
        BasicProjectile::ProjectileMovement();
    }
    m_timeInState += k_stepLength;
    CheckAndChangeState(Distance(m_targetPos.XY(), Object().Position().XY()));
}

void WoodChopperSaw::CheckAndChangeState(float distance) {
    switch (m_state) {
    case StateOfSaw::FlyingToTargetPos:
        if (distance < k_sawArrivesWithin) Hover();
        break;
    case StateOfSaw::Staying:
        if (m_timeInState >= m_stayTime || distance >= TriggerReturnDis) TurnHome();
        break;
    case StateOfSaw::Returning:
        if (distance < m_shrinksAt && ProjectileAnim) {
            // No distance is below 0, so the trigger fires once in a flight.
            m_shrinksAt = 0;
            ProjectileAnim->SetTrigger("NagScale");
        }
        // The time limit brings the saw in even if the thrower keeps out of its reach.
        if (distance <= k_sawArrivesWithin || m_timeInState >= k_longestWayHome) ComeHome();
        break;
    case StateOfSaw::Null:
        break;
    }
}

void WoodChopperSaw::Enter(StateOfSaw state) {
    m_state = state;
    m_timeInState = 0;
}

void WoodChopperSaw::Hover() {
    Enter(StateOfSaw::Staying);
    if (CaptureProAct) CaptureProAct->ToggleWorkFlag(false);
    Grinding().SetIfInBreakDmgState(true);
    if (m_sucks) SpawnMyRadar();
}

void WoodChopperSaw::TurnHome() {
    Enter(StateOfSaw::Returning);
    Grinding().SetIfInBreakDmgState(false);
    // The pulses may have stopped in a closed phase, so the judgement is switched on by hand for
    // the way home.
    Grinding().ToggleBreakDmgJudgement(true);
    DespawnMyRadar();
}

void WoodChopperSaw::ComeHome() {
    Enter(StateOfSaw::Null);
    // Null if the saw was launched by an action without the skill.
    if (m_myWCAb) m_myWCAb->OnSawBack();
    ShowIfAny(SmokeEffect, false);
    EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

ProActBreakDmg& WoodChopperSaw::Grinding() const {
    // Relies on the first update action being the grinding one: at throws if the list is empty,
    // the cast if the action is of another type.
    return dynamic_cast<ProActBreakDmg&>(*TriggerOnUpdateBegin.at(0));
}

// ---- Sucking

void WoodChopperSaw::SpawnMyRadar() {
    ShowIfAny(SuckEffect, true);
    RadarDetecter& radar = SearchRadarPre->SpawnInstanceAtPos(Object().Position());
    m_radar = &radar;
    // Clears old listeners before connecting its own, so that the radar reports to this saw alone.
    radar.ClearMyEvent();
    radar.UpdateTargetEvent.Connect(ListenerOwner::ForThisLife(this), [this](auto targets, auto) {
        // Each report replaces the one before it, so enemies who have left the radius are let go.
        m_searchedEnerList.clear();
        for (const SpawnRef<SceneObject>& target : targets)
            if (target) m_searchedEnerList.emplace_back(target->Find<BasicAvatar>());
    });
    radar.AssignSearchData({.layers = LayerBits(Defination::LayerNTagDef::IEnemy),
                            .radius = SuckRadius,
                            .breakTime = 0.2f});
    radar.StartSearchingTarget();
}

void WoodChopperSaw::DespawnMyRadar() {
    ShowIfAny(SuckEffect, false);
    // The exchange empties m_radar first, so a second call, as when the saw despawns after turning
    // home, finds nothing to do.
    if (const auto radar = std::exchange(m_radar, {})) radar->DespawnSelf();
}

// Those whom it has found last are drawn along on its way home, too.
void WoodChopperSaw::Suck() {
    // Needs no look at m_sucks: without a radar the list stays empty. The pull points from the
    // enemy to the saw, so with the saw at (4, 0) and an enemy at (1, 0) it is (1, 0).
    for (const auto& enemy : m_searchedEnerList)
        if (enemy && enemy->IsAlive())
            enemy->BeForcedKeepMoving(Normalized((Object().Position() - enemy->Position()).XY()),
                                      SuckVelocity);
}
