/*
 * A shot that flies a set distance, then stops and blooms into a field that draws in enemies and
 * their bullets. Step drives both phases: in flight it measures the way, in bloom it counts the
 * time and moves the captives. Touch may start the bloom early at an obstacle and later fills the
 * two lists of captives, which OnTriggerExit, Step and EndBlackHole empty again. Animation events
 * bring up the horizon, cause the collapse with its damage, and hide the sprites. A device
 * launched by a skill takes radius, duration and damage permission from it; one launched by an
 * action runs passives instead.
 */
#include "projectiles/kinds/gravity_device.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "abilities/skills/attack_skills.h"
#include "actions/launch/gear_launch.h"
#include "data/definitions/definitions.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;

void GravityDevice::Describe(Fields<GravityDevice>& fields) {
    using G = GravityDevice;
    fields.Base<BasicProjectile>();
    fields.Add<&G::HorizonSp, &G::HorizonAnim, &G::SmokeEffectSp, &G::SmokeEffectAnim,
               &G::AvaDrawnSpeed, &G::DeltaRadianForAva, &G::ProDrawnSpeed, &G::DeltaRadianForPro,
               &G::CenternRadius, &G::DmgRateWhenOver, &G::HitBackVelocity, &G::HitBackTime,
               &G::MaxMoveDisWhenLaunchByAbAct, &G::BloomSoundPre, &G::WorkingSEPre,
               &G::EndSoundPre, &G::m_TriggerOnBloom>();
}

// ---- Flight

void GravityDevice::OnSpawned(Pool& pool) {
    RangeEffectPro::OnSpawned(pool);
    // Must follow the base call, which sets MeleeRange. The device counts as a bullet until it
    // blooms.
    ProjectileType = TypeOfProjectile::Bullet;
    // Stays null when an action launches the device; the bloom and the collapse tell the two
    // origins apart by it.
    m_myGBAb = nullptr;
    m_hasBloomedTime = 0;
    HorizonSp->Object().SetActive(false);
    SmokeEffectSp->Object().SetActive(false);
}

void GravityDevice::InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act) {
    RangeEffectPro::InitDataByBodyEquip(e, act);
    // The cast to a reference throws if the equipment's ability is of another kind.
    auto& skill = dynamic_cast<AAb_GravityBreaker&>(*act.RelativeBEAAb);
    m_myGBAb = &skill;
    FlyTo(skill.SkillOrderedTargetPos, skill.CurBlackHoleLastTime());
}

void GravityDevice::InitDataByAbAction(AbActLaunchProjectile& abAct) {
    static constexpr float k_bloomTime = 3;
    RangeEffectPro::InitDataByAbAction(abAct);
    // From x = 2, facing right with a reach of 6, the target is x = 8.
    FlyTo(Object().Position() + Object().Right() * MaxMoveDisWhenLaunchByAbAct, k_bloomTime);
    if (BasicAvatar* owner = RelativeAvatar())
        for (const auto& passive : m_TriggerOnBloom) passive->InitAsLocPAbByPrefab(*owner);
}

void GravityDevice::FlyTo(Vec3 target, float bloomTime) {
    m_start = Object().Position();
    m_flightLength = Distance(m_start.XY(), target.XY());
    m_bloomLastTime = bloomTime;
    m_state = StateOfGD::Flying;
    Object().SetRight((target - m_start).XY());
}

void GravityDevice::Step() {
    RangeEffectPro::Step();
    if (m_state == StateOfGD::Flying && IsWorking()) {
        // Blooms in the first step that finds it beyond the length, so it can end slightly past
        // the target.
        if (Distance(m_start, Object().Position()) > m_flightLength) GravityBloom();
    } else if (m_state == StateOfGD::Blooming) {
        BloomTimer();
        ForceAllObjToMove();
    }
}

// ---- Bloom

void GravityDevice::GravityBloom() {
    static constexpr float k_smokeAtFirstLevel = 0.7f;
    // Both callers ask for Flying, so changing the state first keeps a second touch from starting
    // another bloom.
    m_state = StateOfGD::Blooming;
    ProjectileType = TypeOfProjectile::MeleeRange;
    SetCanMove(false);
    Object().SetAngle(0);
    ChangeRenderSortIndex(0);
    OnAtkJudgeStart();
    // The second collider is the field's. It gets its layer before it is switched on, and a device
    // with fewer than two colliders throws here.
    ProjCollList.at(1)->Object().SetLayer(Layer::IEffectObjArea);
    SwitchCollider(1);

    if (m_myGBAb) {
        AssignColliderRadius(m_myGBAb->CurBlackHoleRadius());
        const float size = m_myGBAb->CurAAbLevel() == LevelOfAAb::Lv1 ? k_smokeAtFirstLevel : 1;
        SmokeEffectSp->Object().SetLocalScale({size, size, size});
    } else if (GetRelPAbLaunchAct())
        for (const auto& passive : m_TriggerOnBloom) passive->PAbReadyToWork();
    PlaySound(BloomSoundPre, Object().Position());
}

void GravityDevice::OnAtkJudgeStart() {
    RangeEffectPro::OnAtkJudgeStart();
    ChangeProjState("Bloom");
    SmokeEffectSp->Object().SetActive(true);
    SmokeEffectSp->SetOrder(SortOrder());
}

void GravityDevice::OnMainBloomFinish() {
    HorizonSp->Object().SetActive(true);
    if (const auto* level = MainLevelScene::Instance())
        HorizonSp->SetOrder(level->TopRenderSortLayer);
    m_workingSE = PlaySound(WorkingSEPre, Object().Position());
}

void GravityDevice::BloomTimer() {
    m_hasBloomedTime += k_stepLength;
    if (m_hasBloomedTime < m_bloomLastTime) return;
    m_hasBloomedTime = 0;
    OnAtkJudgeEnd();
}

// Leaves m_state at Blooming, so Step goes on pulling those still held while the closing
// animations play.
void GravityDevice::OnAtkJudgeEnd() {
    static constexpr int k_aboveItsCaptives = 500;
    RangeEffectPro::OnAtkJudgeEnd();
    HorizonAnim->SetBool("End", true);
    SmokeEffectAnim->SetBool("End", true);
    ProjectileAnim->SetBool("Bloom", false);
    ChangeRenderSortIndex(k_aboveItsCaptives);
}

// ---- Captives

void GravityDevice::Touch(Collider& other) {
    // The collider that stops the flight is not judged as a captive in the same call.
    if (m_state == StateOfGD::Flying && StopsShots(other)) return GravityBloom();
    if (m_state != StateOfGD::Blooming || !CanJudgeTrigger()) return;

    if (BasicAvatar* avatar = TargetBehind(other)) {
        const Enemy* enemy = avatar->As<Enemy>();
        // Enemies of other classes than General are left alone, however close they are.
        if (enemy && enemy->EnemyTotalClass == Enemy::TotalClassOfEnemy::General && MayHit(*enemy))
            Capture(*avatar);
    } else if (BasicProjectile* shot = HostileBulletBehind(other))
        if (shot->GetProCamp() == CampOfProjectile::EnemyPro && shot->IfCanBeForcedToMove())
            Capture(*shot);
}

// The first heading is 75 degrees off the way to the centre, so only about a quarter of the speed
// (cos 75 = 0.26) leads inwards at first. The buff is kept with the avatar so that Release can end
// exactly this one.
void GravityDevice::Capture(BasicAvatar& avatar) {
    static constexpr float k_askew = -75;
    avatar.SuspendAllBehaviour();
    Buff* debuff = avatar.PlaceBuff(avatar.GeneralBehavLimBuffPre(), OwnerAsSource(),
                                    {.limit = TypeOfBehavLimit::Lv2});
    m_targetAddedAvaList.push_back(
        {&avatar, debuff, {Rotated(Normalized(WayFrom(avatar)), k_askew)}});
}

void GravityDevice::Capture(BasicProjectile& shot) {
    static constexpr float k_askew = -60;
    // Stops the shot's own flight, so that just the pull moves it; OnTriggerExit gives it back.
    shot.SetCanMove(false);
    m_targetAddedProList.push_back({&shot, {Rotated(Normalized(WayFrom(shot)), k_askew)}});
}

void GravityDevice::OnTriggerExit(Collider& other) {
    if (m_state != StateOfGD::Blooming || !CanJudgeTrigger()) return;

    if (const BasicAvatar* avatar = TargetBehind(other)) {
        auto& all = m_targetAddedAvaList;
        const auto held = std::ranges::find_if(all, [&](auto& it) { return it.avatar == avatar; });
        if (held == all.end()) return;
        // Release works on the list's own entry, so it has to come before the erasing.
        Release(*held);
        all.erase(held);
    } else if (BasicProjectile* shot = HostileBulletBehind(other))
        if (std::erase_if(m_targetAddedProList, [&](auto& it) { return it.shot == shot; }))
            shot->SetCanMove(true);
}

void GravityDevice::Release(HeldAvatar& held) {
    if (!held.avatar || held.avatar->IsDead()) return;
    held.avatar->StopMoving();
    EndBuff(held.debuff);
}

// Points from the thing to the device, that is inwards, and its length is the distance between
// them.
Vec2 GravityDevice::WayFrom(const Component& thing) const {
    return (Object().Position() - thing.Object().Position()).XY();
}

// The turn rate itself grows, so the path bends ever harder towards the centre. With a growth of 2
// and steps of 0.02 s, the rate is 0.04 after one step and 2 after a second, by when the heading
// may have turned by about 1 in all.
Vec2 GravityDevice::Spiral::Bend(Vec2 inwards, float growth) {
    turnRate += growth * k_stepLength;
    return heading = RotateTowards(heading, inwards, turnRate * k_stepLength);
}

void GravityDevice::ForceAllObjToMove() {
    // Compared with squared lengths: the distances are about 0.45 for avatars and 0.71 for shots.
    static constexpr float k_avatarsRestWithin = 0.2f, k_shotsEndWithin = 0.5f; // squared
    // Outside CenternRadius the captive follows its spiral; inside it goes straight for the
    // centre, which keeps it from circling there.
    const auto heading = [this](Spiral& way, Vec2 inwards, float growth) {
        return Length(inwards) > CenternRadius ? way.Bend(Normalized(inwards), growth)
                                               : Normalized(inwards);
    };

    // Has to come before the loop, which dereferences each avatar unchecked.
    std::erase_if(m_targetAddedAvaList, [](auto& it) { return !it.avatar || it.avatar->IsDead(); });
    for (auto& [avatar, debuff, way] : m_targetAddedAvaList) {
        const Vec2 inwards = WayFrom(*avatar);
        if (SquaredLength(inwards) <= k_avatarsRestWithin)
            avatar->StopMoving();
        else
            avatar->BeForcedKeepMovingByVelocityChange(heading(way, inwards, DeltaRadianForAva),
                                                       AvaDrawnSpeed, true);
    }

    std::erase_if(m_targetAddedProList, [](auto& it) { return !it.shot || !it.shot->IsWorking(); });
    for (auto& [shot, way] : m_targetAddedProList) {
        const Vec2 inwards = WayFrom(*shot);
        if (SquaredLength(inwards) <= k_shotsEndWithin)
            shot->EnterTheEndOfPro(TypeOfProEndLife::BeEliminated);
        else
            shot->BeForcedToMove(heading(way, inwards, DeltaRadianForPro), ProDrawnSpeed);
    }
}

// ---- Collapse

void GravityDevice::OnBlackHoleCollapse() {
    StopWorkingSE();
    PlaySound(EndSoundPre, Object().Position());
    // A device launched by an action ends here, with the sound but without damage.
    if (!m_myGBAb || !m_myGBAb->CauseDmgPermit()) return;

    const Busy busy(*this);
    // Walks over a copy, because a hit may release captives and so change the list during the
    // loop.
    for (const HeldAvatar& held : std::vector(m_targetAddedAvaList)) {
        BasicAvatar* avatar = held.avatar.Get();
        if (!avatar || avatar->IsDead()) continue;
        // Damage is a share of the maximum values, not of what is left: at a rate of 0.3, 40
        // shield and 60 structure give 30, even to a wounded target.
        const float health = float(avatar->MaxShieldValue + avatar->MaxStructValue);
        avatar->GetHittedJudgement(*this, {.damage = RoundToInt(DmgRateWhenOver * health),
                                           .position = avatar->Position()});
        // The minus turns the inward way outwards, so captives are thrown away from the centre.
        avatar->StartHitBackForceMove(*this, -Normalized(WayFrom(*avatar)), HitBackVelocity,
                                      HitBackTime, TypeOfBehavLimit::Lv2);
    }
}

void GravityDevice::StopWorkingSE() { StopSound(m_workingSE); }

void GravityDevice::EndBlackHole() {
    // The lists are emptied before anything is let go, so calls that come back in meanwhile find
    // no captives, and a second EndBlackHole does nothing. Avatars go free, while shots are
    // eliminated.
    for (HeldAvatar& held : std::exchange(m_targetAddedAvaList, {})) Release(held);
    for (const HeldShot& held : std::exchange(m_targetAddedProList, {}))
        if (held.shot) held.shot->EnterTheEndOfPro(TypeOfProEndLife::BeEliminated);
}

void GravityDevice::OnDespawned() {
    // With the state changed first, contacts that end during the clean-up are ignored by
    // OnTriggerExit.
    m_state = StateOfGD::Inactived;
    EndBlackHole();
    StopWorkingSE();
    RangeEffectPro::OnDespawned();
}

void GravityDeviceAnimEvent::Describe(Fields<GravityDeviceAnimEvent>& fields) {
    using R = GravityDeviceAnimEvent;
    fields.Base<ProjectileAnimEvent>();
    fields.Event<&R::OnBloomFinish, &R::OnCollapse, &R::HideHorizonSp, &R::HideSmokeEffect>();
}

void GravityDeviceAnimEvent::OnBloomFinish() {
    dynamic_cast<GravityDevice&>(Shot()).OnMainBloomFinish();
}

void GravityDeviceAnimEvent::OnCollapse() {
    dynamic_cast<GravityDevice&>(Shot()).OnBlackHoleCollapse();
}

void GravityDeviceAnimEvent::HideSelf() {
    // OnAtkJudgeEnd has set this flag. It is cleared while the object is still active, so that the
    // next bloom of a reused device doesn't begin with its closing.
    Object().Find<Animator>()->SetBool("End", false);
    Object().SetActive(false);
}
