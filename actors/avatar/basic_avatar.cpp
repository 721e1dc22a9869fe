/*
 * Takes an actor through its pooled life and looks after what is shown on it or attached to it.
 * OnCreate finds the parts once, OnSpawned starts a life, and OnFrame runs the buff timer, the
 * immunities and a running knock-back once CharacterInitCompleted is set. OnDespawned undoes all
 * this in a fixed order, because the same object may be spawned again. The rest picks which held
 * buff shows its effect, tracks attached objects and related actions, and spawns effects and
 * pieces in the right drawing order.
 */
#include "actors/avatar/basic_avatar.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/state_buffs.h"
#include "actors/avatar/self_coll_detecter.h"
#include "actors/sprite_custom_render.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/collision/body.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "world/pieces_gizmos.h"

using engine::SceneObject;
using engine::Vec3;

void BasicAvatar::Describe(engine::Fields<BasicAvatar>& fields) {
    using A = BasicAvatar;
    fields.Base<BasicObj>();
    fields.Add<&A::ClassType, &A::AvatarSize, &A::BodyStruct, &A::IfCheckBehavLimImmune,
               &A::IgnoreAllPro, &A::ShieldDmgVoidRate, &A::RigidVelocityUpperLim>();
    fields.Add<&A::RigiCollider, &A::LogicCollider, &A::VEffectTrans_Top, &A::VEffectTrans_Center,
               &A::VEffectTrans_Bottom, &A::AttachedStuffTrans>();
    DescribeStats(fields);
}

// The pools belong to the level, and its instance is used unchecked, so these four may be called
// only while a level exists.
engine::Pool& BasicAvatar::BuffPool() { return MainLevelScene::Instance()->BuffPool(); }
engine::Pool& BasicAvatar::ProPool() { return MainLevelScene::Instance()->PlayerProjectilePool(); }
engine::Pool& BasicAvatar::GizmosPool() { return MainLevelScene::Instance()->GizmosPool(); }
engine::Pool& BasicAvatar::GpCompPool() { return MainLevelScene::Instance()->GPComponentPool(); }

// ---- Its life

void BasicAvatar::OnCreate() {
    m_rigid = Object().Find<engine::Body>();
    // Stays null without a logic collider, and IsBlastFromAfar then takes every hit for a direct
    // one.
    MyLogicColl = LogicCollider ? LogicCollider->Find<engine::Collider>() : nullptr;
    MyBuffGroupParent = Object().Child("BuffGroup");
    GlobalPAbInstGroup = Object().Child("AbilityInstGroup");
    PreInitPropertyData();
}

void BasicAvatar::OnSpawned(engine::Pool& pool) {
    BasicObj::OnSpawned(pool);
    SpawnState = StateOfSpawn::Spawned;
    ComeToLife();
}

void BasicAvatar::ComeToLife() {
    m_avatarTotalState = TotalStateOfAvatar::Alive;
    // Undoes what OnDespawned or Death left set; otherwise a reused actor would refuse hits and
    // buffs.
    m_isDying = false;
    // Without this, a kill in the new life could be credited to an attacker from the last one.
    ForgetSources();
}

void BasicAvatar::OriginalInitAvatar() {
    // The animator and the custom renderer are looked up on the base sprite, so that has to be set
    // before this runs.
    if (m_baseSprite) {
        AvatarAnim = m_baseSprite->Object().Find<engine::Animator>();
        BaseSpriteCR = m_baseSprite->Object().Find<SpriteCustomRender>();
    }
    CharaToward = CharacterToward::Right;
    InitSelfCollDetecter();
    InitAvatarData();
}

void BasicAvatar::InitSelfCollDetecter() {
    // A part that is missing or has no detecter is passed over.
    for (SceneObject* part : {LogicCollider.Get(), m_basePoint.Get()})
        if (auto* detecter = part ? part->Find<AvaSelfCollDetecter>() : nullptr)
            detecter->InitData(*this);
}

void BasicAvatar::InitAvatarData() { IsFallingIntoCliff = m_isInvisible = false; }

void BasicAvatar::OnFrame() {
    // OnDespawned clears this flag, so a reused actor does not tick until it has been set up
    // again.
    if (!CharacterInitCompleted) return;
    BuffTimer();
    HitBackImmunity.Pass(FrameTime());
    ShutDownImmunity.Pass(FrameTime());
    // The coroutine only shapes the curve; this call is what moves the body while the knock-back
    // lasts.
    if (BeingForcedMoveFlag) ForcedToMoveByCurveRigSpd();
}

// It may be taken off the stage alive. Nothing of this life reaches the next.
void BasicAvatar::OnDespawned() {
    BasicObj::OnDespawned();
    SpawnState = StateOfSpawn::Despawned;
    m_isDying = true; // what the end of its buffs sets off cannot kill it any more

    // Passives go before the buffs, so that the ends of the buffs no longer set them off.
    DespawnAllMyPAb();
    LetGoOfEverything();
    DealAttachedStuffOnDeath(); // once more, for what that has hung on it
    // Catches buffs that have left their lists but still hang below the group, and returns them
    // without waiting for them to fade.
    if (MyBuffGroupParent)
        for (Buff* fading : MyBuffGroupParent->FindAllBelow<Buff>()) fading->ReturnToPool();
    // The event is emptied before it is raised, so its listeners hear of this despawn once and do
    // not carry over into the next life.
    std::exchange(OnDespawnRR, {}).Raise(*this);

    // Only now that the buffs have ended: their ends still lift bans and would otherwise work on
    // values already reset.
    ResetMovement();
    // The qualified call resets the stats by the base class's own version, not by an override.
    AvatarStats::PreInitPropertyData();
    CharacterInitCompleted = m_avaDeathLock = false;
    Invincible = UnStoppable = IgnoreForceMovement = IgnoreExplosion = false;
    ToggleSelfRigiCollider(false);
    ToggleSelfLogicCollider(false);
}

void BasicAvatar::EffectOnAtkSpeed() {
    // Runs first, so that the animator is given the rate as it stands after the update.
    AvatarStats::EffectOnAtkSpeed();
    if (AvatarAnim) AvatarAnim->SetFloat("AtkStateSpeed", ActualAtkSpeedRate);
}

void BasicAvatar::BasicAvatarSaveData::Describe(engine::Fields<BasicAvatarSaveData>& fields) {
    fields.Add<&BasicAvatarSaveData::BuffSaveDataContainers>();
}

ZoDirovu::SaveDataContainer BasicAvatar::ExtractMidway() {
    BasicAvatarSaveData record;
    for (const BuffList* held : ListsOfAllKinds())
        if (held != &AdditShieldBuffList)
            for (Buff& buff : *held) record.BuffSaveDataContainers.push_back(buff.ExtractMidway());
    return ZoDirovu::SaveDataContainer(record);
}

void BasicAvatar::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    // The base restores its own part before the actor is initialised on top of it.
    BasicObj::ResetMidway(container);
    InitAvatar();
}

// ---- Looks

void BasicAvatar::HideCharacter() {
    m_isInvisible = true;
    ToggleAvatarShadow(false);
}

void BasicAvatar::ShowCharacter() {
    m_isInvisible = false;
    ToggleAvatarShadow(true);
}

void BasicAvatar::ToggleAvatarShadow(bool isShown) {
    if (IfHasShadow && ShadowSprite) ShadowSprite->Object().SetActive(isShown);
}

static bool IsShownByAvatar(const Buff& buff) {
    return buff.HasStarted && buff.VisionEffectWay == Buff::WayOfVisionEffect::ControlByAvatar;
}

// Turns on the first fitting debuff. It runs after each adding and removal, so when the one that
// showed its flames ends, another that is held takes over.
void BasicAvatar::CheckDotDeBuffVEWork() {
    if (Buff* flames = DotDebuffList.Find(IsShownByAvatar)) flames->ToggleMyVisionEffect(true);
}

void BasicAvatar::CheckShutDownDebuffVisionEffectWork() {
    Buff* shutDown = ShutDownBuffList.Find([](const Buff& buff) {
        // A shutdown that lasts until it is removed shows no effect; if no timed one is held, the
        // actor's own effect is switched off too.
        return IsShownByAvatar(buff) && buff.DurationType == TypeOfDuration::ByTime;
    });
    if (!shutDown) return DisableShutDownVisionEffect();
    shutDown->ToggleMyVisionEffect(true);
    EnableShutDownVisionEffect();
}

// Unlike the two above, it takes the first buff held without asking who controls its effect.
void BasicAvatar::CheckUnstoppableVisionEffectWork() {
    Buff* first = MyUnstoppableBuffList.First();
    if (!first) return DisableUnstoppableVisionEffect();
    first->ToggleMyVisionEffect(true);
    EnableUnstoppableVisionEffect();
}

// ---- What hangs on it

void BasicAvatar::GetGizmosAttachToSelf(BasicGizmos& giz) {
    // The parent makes the piece follow the actor, and the list lets DealAttachedStuffOnDeath find
    // it again. Both have to be undone together.
    giz.Object().SetParent(AttachedStuffTrans.Get());
    AttachedGizmosList.Add(giz);
}

void BasicAvatar::RemoveAttachedGiz(BasicGizmos& giz) {
    giz.Object().SetParent(nullptr);
    AttachedGizmosList.Remove(giz);
}

void BasicAvatar::GetEffectObjAttachToSelf(EffectAnimObj& effect) {
    effect.Object().SetParent(AttachedStuffTrans.Get());
    AttachedEffecObjList.Add(effect);
}

void BasicAvatar::RemoveAttachedEffectObj(EffectAnimObj& effect) {
    effect.Object().SetParent(nullptr);
    AttachedEffecObjList.Remove(effect);
}

// Tells each attachment to let go and then empties the lists, so a second call finds only what was
// attached in between.
void BasicAvatar::DealAttachedStuffOnDeath() {
    for (BasicGizmos& giz : AttachedGizmosList) giz.DetachFromTargetAva();
    for (EffectAnimObj& effect : AttachedEffecObjList) effect.DetachFromTargetAva();
    AttachedGizmosList.Clear();
    AttachedEffecObjList.Clear();
}

void BasicAvatar::AddAKeepRelateActToMe(BasicAbAction& act) { ActListKeepRelateWithMe.Add(act); }
void BasicAvatar::RemoveAKeepRelateActFromMe(BasicAbAction& act) {
    ActListKeepRelateWithMe.Remove(act);
}

// The actions are failed first and forgotten afterwards, so none goes on relying on an actor that
// is gone.
void BasicAvatar::FailAllActKeepRelateWithMe() {
    for (BasicAbAction& act : ActListKeepRelateWithMe) act.FailureAction();
    ActListKeepRelateWithMe.Clear();
}

// ---- Around it

int BasicAvatar::OrderFor(TypeOfEffectRenderSort sortType) const {
    const MainLevelScene& level = *MainLevelScene::Instance();
    // The two orders around the owner are one unit away from its own: with an order of 100 and 10
    // layers to a unit, covering gives 110 and being covered 90. Top and bottom ignore the owner.
    const int own = m_baseSprite ? m_baseSprite->Order() : 0;
    switch (sortType) {
    case TypeOfEffectRenderSort::AtTop:
        return level.TopRenderSortLayer;
    case TypeOfEffectRenderSort::AtBottom:
        return level.GroundGizmosRenderSort;
    case TypeOfEffectRenderSort::CoverOwner:
        return own + level.LayersNumPerUnit;
    case TypeOfEffectRenderSort::BeCovered:
        return own - level.LayersNumPerUnit;
    }
    return own;
}

EffectAnimObj* BasicAvatar::SpawnEffectAtSpecificPos(const SceneObject* effectPrefab,
                                                     Vec3 targetPos,
                                                     TypeOfEffectRenderSort sortType,
                                                     bool ifFlipByToward) {
    // No prefab means no effect and a null result. A prefab that is given must carry an
    // EffectAnimObj, as the result of Find is used unchecked.
    if (!effectPrefab) return nullptr;
    auto* effect = EffectPool().Spawn(*effectPrefab, targetPos).Find<EffectAnimObj>();
    effect->AssignSpriteRenderSort(OrderFor(sortType));
    // Sprites and particles get the same order, so that the parts of one effect are not torn apart
    // by something drawn between them.
    effect->AssignParticleRenderSort(OrderFor(sortType));
    if (ifFlipByToward) effect->FlipOnXAxis(FacesLeft() ? 2 : 1);
    return effect;
}

BasicGizmos& BasicAvatar::SpawnGizmosAtSpecifiPos(const SceneObject& piecePrefab, Vec3 targetPos,
                                                  TypeOfEffectRenderSort sortType) {
    // The prefab must carry a BasicGizmos; the result of Find is dereferenced at once.
    BasicGizmos& piece = *GizmosPool().Spawn(piecePrefab, targetPos).Find<BasicGizmos>();
    piece.ChangeSortOrder(OrderFor(sortType));
    // Pieces that would hop give it up, so that they stay at the place asked for.
    if (auto* hopping = piece.As<PiecesGizmos>()) hopping->ForgoHop();
    return piece;
}

Vec3 BasicAvatar::GetPointOnSelfByRandom(Vec3 vec, float disRate) const {
    // Gives an offset from the centre, not a place in the world. With a radius of 2 and a rate of
    // 0.5, (3, 4) becomes (0.6, 0.8). Without a rigid collider the radius counts as 0.5.
    return Normalized(vec) * (RigiCollider ? RigiCollider->Radius() : 0.5f) * disRate;
}

// Draws points within the radius until one lies on the room's ground. Without a room, or when the
// attempts run out, it returns the actor's own position, so the caller cannot tell a failure from
// the result.
Vec3 BasicAvatar::SearchWalkableGroundAround(int maxIteratorNum, float radius) const {
    const DungeonRoom* room = RelativeDungRoom();
    for (int attempt = 0; room && attempt < maxIteratorNum; attempt++) {
        const Vec3 candidate = Position() + Vec3(engine::Draws().InUnitDisc() * radius);
        if (room->IsOnRoomGround(candidate)) return candidate;
    }
    return Position();
}
