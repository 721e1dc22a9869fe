// What is seen and heard of a shot.

#include "actions/launch/ability_launch.h"
#include "actors/avatar/basic_avatar.h"
#include "data/holders/template_holders.h"
#include "engine/animation/animator.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/ribbons.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "projectiles/basic_projectile.h"
#include "world/traps/basic_trap.h"

using namespace engine;

static constexpr int k_aboveOwner = 5;
static constexpr int k_aboveWeapon = 10;
static constexpr int k_orderWithoutSprite = 300;
static constexpr int k_orderAtTop = 500;

// Without a list to allocate.
template <class T, class Call> static void ForEachBelow(SceneObject& tree, Call call) {
    for (Component* component : tree.Components())
        if (T* found = component->As<T>()) call(*found);
    for (SceneObject* child : tree.Children()) ForEachBelow<T>(*child, call);
}

// ---- Drawing order

int BasicProjectile::SortOrder() const {
    return MySpriteRenderer ? MySpriteRenderer->Order() : k_orderWithoutSprite;
}

// A weapon or body equipment wins even over an action that brings its own order; that setting only
// spares shots of avatars and traps. With the weapon's sprite at 40 the shot gets 50, with the
// avatar's at 40 it gets 45. If neither avatar nor trap has a sprite, the shot keeps the order it
// has.
void BasicProjectile::AssignRenderSortIndex() {
    if (!MySpriteRenderer || OverrideTypeSortOrder) return;
    const AbActLaunchProjectile* action = GetRelPAbLaunchAct();
    const bool isSortedByAction = action && action->OverrideDefPAbTypeProRenderLayer();

    if (OwnerType() == TypeOfOwner::Weapon)
        ChangeRenderSortIndex(RelativeWeapon()->MySpriteRender().Order() + k_aboveWeapon);
    else if (OwnerType() == TypeOfOwner::BodyEquipment)
        ChangeRenderSortIndex(RelativeBodyEq()->MySpriteRender().Order() + k_aboveOwner);
    else if (!isSortedByAction) {
        const BasicObj* owner = RelativeAvatar();
        if (!owner) owner = RelativeTrap().Get();
        if (owner && owner->BaseSprite())
            ChangeRenderSortIndex(owner->BaseSprite()->Order() + k_aboveOwner);
    }
}

// Keeps the parts of a shot stacked: at index 50 the trail line goes to 49, behind the sprite, and
// what is visible of the trail object to 51, in front. Only the last trail object follows, since
// LeaveTrailBehind has detached those before it.
void BasicProjectile::ChangeRenderSortIndex(int index) {
    if (!MySpriteRenderer) return;
    MySpriteRenderer->SetOrder(index);
    if (m_trailRenderer) m_trailRenderer->SetOrder(index - 1);
    if (!m_trailObjList.empty() && m_trailObjList.back())
        ForEachBelow<Visible>(*m_trailObjList.back(), [&](Visible& it) { it.SetOrder(index + 1); });
}

void BasicProjectile::UpdateSpriteSortingOrder(int sortingOrder) {
    if (MySpriteRenderer) MySpriteRenderer->SetOrder(sortingOrder);
}

// Only notes whom to be sorted with and the step of 5 above or below; no order is changed here.
void BasicProjectile::SyncRenderSortWithTargetObj(BasicObj& targetObj,
                                                  EffectAnimObj::TypeOfSyncWithObjSort type) {
    const bool covers = type == EffectAnimObj::TypeOfSyncWithObjSort::CoverTarget;
    m_life.sortedWith = &targetObj;
    m_life.sortOffset = covers ? k_aboveOwner : -k_aboveOwner;
}

void BasicProjectile::ChangeSpriteRenderSize(Vec2 size) { MySpriteRenderer->SetSize(size); }

void BasicProjectile::ChangeProjState(std::string_view targetBoolName) {
    if (ProjectileAnim) ProjectileAnim->SetBool(targetBoolName, true);
}

// ---- Effects

static const SceneObject& LookOf(const SceneObject& effect) {
    // Finding no replacement under that name is no failure: the effect is then used as it is.
    const SceneObject* replacement = ZoDirovu::EffectLoader::GetEffectObj(effect.Name());
    return replacement ? *replacement : effect;
}

// Null comes back for an unset effect, and also when what was spawned carries no EffectAnimObj, so
// a caller that uses the result must check it.
EffectAnimObj* BasicProjectile::SpawnEffect(const Effect& effect, Vec3 position) {
    if (!effect) return nullptr;
    return EffectPool().Spawn(LookOf(effect->Object()), position).Find<EffectAnimObj>();
}

EffectAnimObj* BasicProjectile::SpawnHitEffectObj(const Effect& effectObj, Vec3 position, Vec2 dir,
                                                  TypeOfEffectRenderSort renderType,
                                                  int baseSortOrder) const {
    EffectAnimObj* effect = SpawnEffect(effectObj, position);
    if (!effect) return nullptr;
    // Indexed by the value of the enum, whose order must therefore match this one. With a base
    // order of 50 the choices are 500, 0 and 51.
    const int orderByType[] = {k_orderAtTop, 0, baseSortOrder + 1};
    effect->AssignSpriteRenderSort(orderByType[int(renderType)]);
    if (IfAssignEffectToward) effect->SetEffectToward(dir);
    return effect;
}

void BasicProjectile::SpawnEffectOnHitTarget(Vec3 position, int baseSortOrder) const {
    SpawnHitEffectObj(HitTargetObjEffectPre, position, Object().Right(),
                      TypeOfEffectRenderSort::CoverOwner, baseSortOrder);
}

// CheckReflection passes the heading before the shot turns, so an effect that is turned at all
// shows the way the shot came in.
void BasicProjectile::SpawnEffectOnHitObstacle(Vec3 position, Vec2 dir) const {
    SpawnHitEffectObj(HitObsEffectPre, position, dir, TypeOfEffectRenderSort::CoverOwner,
                      SortOrder());
}

void BasicProjectile::SpawnIndieEffectAnim() const {
    const bool isConfigured = VisualData && VisualData->IndieEffectAnimPre;
    SpawnEffect(isConfigured ? VisualData->IndieEffectAnimPre : IndieEffectAnimPre,
                Object().Position());
}

void BasicProjectile::DoProShake() const {
    const MainLevelScene* level = MainLevelScene::Instance();
    if (!level) return;
    CameraController& camera = level->MainCamControl();
    if (ShakeDecay == k_usualShakeDecay)
        camera.DoCameraShake({1, 1, 1}, ShakeSpeed, ShakeRange, ShakeTime);
    else
        camera.DoCameraShake({1, 1, 1}, ShakeSpeed, ShakeRange, ShakeTime, ShakeDecay);
}

// ---- Trails

void BasicProjectile::SetTrail() {
    // A trail in VisualData is used even without HasTrailRender, and its time counts only together
    // with it. Otherwise that flag decides.
    if (VisualData && VisualData->TrailParticleObj) {
        TrailParticleObj = VisualData->TrailParticleObj;
        TrailExistTime = VisualData->TrailExistTime;
    } else if (!HasTrailRender)
        return;

    if (m_trailRenderer) m_trailRenderer->SetTime(TrailExistTime);
    if (TrailParticleObj) AddTrailObj();
}

void BasicProjectile::AddTrailObj() {
    SceneObject* holder = ParticleTrackingPosition ? ParticleTrackingPosition.Get() : &Object();
    m_trailObjList.emplace_back(&EffectPool().Spawn(LookOf(*TrailParticleObj), holder));
    // The new trail is last in the list by now, so giving the shot the order it already has only
    // lines up the trail.
    ChangeRenderSortIndex(SortOrder());
}

static void StopEmitting(SceneObject& tree) {
    ForEachBelow<ParticleEmitter>(tree, [](ParticleEmitter& it) { it.Stop(); });
}

// Hangs the present trail on the pool's node, where it no longer follows the shot, and starts a
// new one. The old one stays in the list for ReturnTrails: after two calls the list holds three,
// of which the last follows.
void BasicProjectile::LeaveTrailBehind() {
    if (m_trailObjList.empty() || !m_trailObjList.back()) return;
    m_trailObjList.back()->SetParent(EffectPool().Node());
    StopEmitting(*m_trailObjList.back());
    AddTrailObj();
}

// Emitters stop in the whole tree of the shot, but only sprites from MySpriteRenderer down are
// switched off, and nothing here switches them on again.
void BasicProjectile::HideAllButTrails() {
    StopEmitting(Object());
    if (!MySpriteRenderer) return;
    ForEachBelow<SpriteRenderer>(MySpriteRenderer->Object(),
                                 [](SpriteRenderer& it) { it.SetEnabled(false); });
}

// An entry may have become null, so each is asked first. The move to the pool's node takes the
// object off the shot, which would otherwise carry it along, and the emptied list makes a second
// call do nothing.
void BasicProjectile::ReturnTrails() {
    for (const auto& trail : m_trailObjList)
        if (SceneObject* object = trail.Get()) {
            Despawn(*object);
            object->SetParent(EffectPool().Node(), Keep::LocalPose);
        }
    m_trailObjList.clear();
}

// ---- Sounds

void BasicProjectile::SpawnHitTargetSE(Vec3 pos) const {
    if (!IfUseGeneralHitSFX)
        PlaySound(SpecificHitSFXPre, pos);
    else if (AudioManager* manager = AudioManager::Find())
        manager->PlayProHitGeneralSE(HitTargetSETexture, pos);
}

Routine BasicProjectile::SpawnLifeLoopSFX() {
    if (LoopSEDely > 0) co_await Seconds(double(LoopSEDely));
    m_life.loopSound = PlaySoundOn(LifeLoopSFXPre, Object());
}

// A shot may end before or after the wait in SpawnLifeLoopSFX is over, so both the wait and the
// sound are stopped.
void BasicProjectile::DespawnLifeLoopSFX() {
    m_life.loopSoundDelay.Stop();
    StopSound(m_life.loopSound);
}
