// What a shot may hit, and what becomes of the contacts of its colliders.

#include "actors/avatar/basic_avatar.h"
#include "actors/avatar/self_coll_detecter.h"
#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"
#include "projectiles/actions/pro_action.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/pro_shell.h"
#include "world/breakable_obj.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;

// ---- The filter

bool BasicProjectile::IsTerrain(const Collider& collider) {
    // Layer and tag are both needed, because bunkers lie on the same obstacle layer and differ by
    // tag alone.
    return collider.Object().Layer() == Layer::IObstacle &&
           collider.Object().Tag() == Layer::Tag_TerrainObs;
}

bool BasicProjectile::IsBunker(const Collider& collider) {
    return collider.Object().Layer() == Layer::IObstacle &&
           collider.Object().Tag() == Layer::Tag_Bunker;
}

// Overlapping something on these layers is not enough; StopsShots has the last word on each
// collider. The list is shared by all shots and holds good only until the next call.
bool BasicProjectile::IsStoppedAt(const Shape& place, uint32_t layers) {
    static std::vector<Collider*> touched; // reused, to allocate nothing
    Overlaps(place, layers, touched);
    return std::ranges::any_of(touched, [](const Collider* it) { return StopsShots(*it); });
}

// Looks at the collider's own layer only and takes no account of IfJudgeByBasePoint, unlike
// WhoIsTouched.
BasicAvatar* BasicProjectile::TargetBehind(const Collider& hitBox) const {
    const bool isOnTargetLayer = TargetLayer & LayerBits(hitBox.Object().Layer());
    return isOnTargetLayer ? AvaSelfCollDetecter::AvatarOf(hitBox) : nullptr;
}

// Usually the collider's layer must be a target. When judging by base point, only base point
// colliders count, and the avatar's own layer is then used in place of the collider's.
BasicProjectile::Touched BasicProjectile::WhoIsTouched(const Collider& collider) const {
    int layer = collider.Object().Layer();
    if (IfJudgeByBasePoint ? layer != Layer::IBasePointDetect : !(TargetLayer & LayerBits(layer)))
        return {};
    BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(collider);
    if (avatar && IfJudgeByBasePoint) layer = avatar->Object().Layer();
    // Not a repetition: in base point mode the first test did not look at TargetLayer. An enemy's
    // base point, for instance, passes as IBasePointDetect and is judged here as IEnemy.
    if (!(TargetLayer & LayerBits(layer))) return {};
    return {avatar, layer == OwnerLayer()};
}

// The owner is spared only with IgnoreAvaOwner; without it, a shot that has the owner's layer
// among its targets may hit its own avatar.
bool BasicProjectile::MayHit(const BasicAvatar& avatar) const {
    if (IgnoreAvaOwner && &avatar == RelativeAvatar()) return false;
    return avatar.IsAlive() && !avatar.IgnoreAllPro && &avatar != IgnoredAva();
}

IBreakableObj* BasicProjectile::BreakableBehind(const Collider& collider) const {
    auto* breakable = collider.Object().Find<IBreakableObj>();
    return breakable && MayDamage(*breakable) ? breakable : nullptr;
}

// Any limit other than Unlim and OnlyPlayer admits the enemy camp alone. An unallied shot can
// therefore damage only what has no limit.
bool BasicProjectile::MayDamage(const IBreakableObj& breakable) const {
    const TypeOfDmgSourceLim limit = breakable.CurDmgSourceLim();
    const auto admitted = limit == TypeOfDmgSourceLim::OnlyPlayer ? CampOfProjectile::PlayerPro
                                                                  : CampOfProjectile::EnemyPro;
    return limit == TypeOfDmgSourceLim::Unlim || ProjectileCamp == admitted;
}

// Hostile means of another camp, so two unallied shots leave each other alone. Lasting shots that
// are no bullets are not returned either.
BasicProjectile* BasicProjectile::HostileBulletBehind(const Collider& collider) const {
    if (collider.Object().Layer() != Layer::IProjectile) return nullptr;
    BasicProjectile* shot = ProCollider::ShotOf(collider);
    return shot && shot->IsBullet() && shot->ProjectileCamp != ProjectileCamp ? shot : nullptr;
}

// A collider that is switched off sends no exit, so those who keep lists have to ask.
bool BasicProjectile::StillTouches(const BasicAvatar& avatar) const {
    static std::vector<Collider*> touched;
    return avatar.IsAlive() && std::ranges::any_of(ProjCollList, [&](const Ref<Collider>& own) {
               // A collider that is switched off is passed over, so an avatar it still overlaps
               // does not count as touched by it.
               if (!own->ActiveAndEnabled()) return false;
               // Base points are added to the search because WhoIsTouched accepts nothing else
               // when judging by them; in the usual mode it turns them down again.
               Overlaps(own->InWorld(), TargetLayer | LayerBits(Layer::IBasePointDetect), touched);
               return std::ranges::any_of(
                   touched, [&](Collider* it) { return WhoIsTouched(*it).avatar == &avatar; });
           });
}

void BasicProjectile::SetIgnoreCollider(Collider* collider) { m_life.ignoredCollider = collider; }

// While CanJudgeTrigger is false this holds for every collider, not just for the ignored one.
bool BasicProjectile::Ignores(const Collider& collider) const {
    return !CanJudgeTrigger() || m_life.ignoredCollider == Identity(&collider);
}

// ---- Contacts

// A contact costs in every step, also one that the filter turns down.
void BasicProjectile::ChooseWhatToMeet() {
    using namespace Layer;
    const uint32_t actors = LayerBits(IPlayer, IEnemy, IAutomata, IBasePointDetect);
    const uint32_t wanted = TargetLayer | (IfJudgeByBasePoint ? LayerBits(IBasePointDetect) : 0);
    for (const auto& collider : ProjCollList) {
        // For a player's shot that targets only enemies and does not judge by base point, this
        // masks out players, automata and base points. Bits are added and not taken back, so a
        // TargetLayer widened later does not reopen them here.
        collider->SetMeetsNever(collider->MeetsNever() | (actors & ~wanted));
        if (LooksForShots()) collider->SetMeetsAlso(collider->MeetsAlso() | LayerBits(IProjectile));
    }
}

void BasicProjectile::OnTriggerEnter(Collider& other) {
    if (!IsWorking()) return;
    const Busy busy(*this);
    Touch(other);
}

// The first kind that fits decides, so bunkers and terrain are sorted out by tag before the actor
// filter is asked. Shots come last, after the avatar test has failed. Shots that use ray detection
// ignore these contacts altogether.
void BasicProjectile::Touch(Collider& other) {
    if (UseRayDetect) return;

    if (IsBunker(other))
        TouchBunker(other);
    else if (IsTerrain(other))
        TouchTerrain(other);
    else if (other.Object().Layer() == Layer::IGizmos) {
        IBreakableObj* gizmo = BreakableBehind(other);
        // BreakableBehind has already checked the camp; among gizmos, only those of the virtual
        // breakable kind take damage on this path.
        if (gizmo && gizmo->CurGizmosTotalType() == TotalTypeOfGiz::BreakableVirtual)
            gizmo->TakeDamage(CurProDmg());
    } else if (const Touched touched = WhoIsTouched(other))
        TouchAvatar(touched, other);
    else if (HurtHostileProLv != LvOfHurtToHostilePro::Null && CanJudgeTrigger())
        TouchShot(other);
}

// A bullet flies through a bunker that it may not damage.
void BasicProjectile::TouchBunker(const Collider& collider) {
    // The object is remembered and not the collider, so a bunker made of several colliders counts
    // once for a lasting shot. Bullets are not entered in the list.
    const Identity id = &collider.Object();
    if (std::ranges::count(m_impactBunkerList, id)) return;
    if (!IsBullet()) m_impactBunkerList.push_back(id);

    IBreakableObj* bunker = BreakableBehind(collider);
    if (!bunker || bunker->CurGizmosTotalType() != TotalTypeOfGiz::BreakableObstacle) return;
    TriggerActionByHitBunker(*bunker, collider.ClosestPoint(Object().Position()), SortOrder());
    // A bullet that started inside an obstacle is not ended, although its hit actions have run.
    if (IsBullet() && !SpawnInObsFlag()) EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

// The obstacle passives run whether or not the shot bounces. A bouncing shot only sets a flag
// here; ObsReflect finds the wall's normal and does the turning.
void BasicProjectile::TouchTerrain(const Collider& terrain) {
    if (!IsBullet()) return;
    TriggerObstaclePAb(terrain.ClosestPoint(Object().Position()));
    if (Bounces())
        m_life.touchesWall = true;
    else if (!SpawnInObsFlag())
        EndWithHitEffect();
}

// In a corner, the wall that it bounces towards may be one that it touches already.
void BasicProjectile::OnTriggerStay(Collider& other) {
    if (Bounces() && IsBullet() && !UseRayDetect && IsTerrain(other)) m_life.touchesWall = true;
}

void BasicProjectile::TouchAvatar(Touched touched, const Collider& collider) {
    BasicAvatar& avatar = *touched.avatar;
    // The contact is counted before MayHit is asked. An avatar that cannot be hit at first is
    // therefore not hit later in the same contact, but only after all its counted colliders have
    // left and one comes in again. Contacts on the owner's side skip both tests.
    if (!touched.isOnOwnersSide && (Ignores(collider) || !CountContact(avatar))) return;
    if (!MayHit(avatar)) return;

    // A bullet may hit the same foe again after leaving it. Other shots, and hits on the owner's
    // side, are held to one hit per avatar until m_impactChar is cleared.
    const bool isHitOnlyOnce = touched.isOnOwnersSide || !IsBullet();
    // Remember also writes the avatar down, so the order matters: for a bullet on a foe it must
    // not be called at all.
    if (isHitOnlyOnce && !Remember(avatar)) return;
    HitOnSide(touched, collider.ClosestPoint(Object().Position()));
}

// Shots that use ray detection cannot be eliminated this way. The striking shot is used up as well
// if it is a bullet that does not pierce; others stay.
void BasicProjectile::TouchShot(const Collider& collider) {
    BasicProjectile* bullet = HostileBulletBehind(collider);
    if (!bullet || bullet->UseRayDetect) return;
    bullet->BeEliminated();
    if (IsBullet() && !Pierces()) EndWithHitEffect();
}

void BasicProjectile::EndWithHitEffect() {
    SpawnEffectOnHitTarget(Object().Position(), SortOrder());
    EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

void BasicProjectile::OnTriggerExit(Collider& other) {
    if (IsBunker(other)) std::erase(m_impactBunkerList, Identity(&other.Object()));
    const BasicAvatar* avatar = WhoIsTouched(other).avatar;
    const auto contacts = std::ranges::find_if(
        m_impactState, [&](const Contacts& it) { return it.avatar == avatar; });
    // An avatar may have several colliders. With two of them inside, the count goes from 2 to 1 on
    // the first exit and the entry stays; the second exit removes it, and the next contact counts
    // as new.
    if (contacts != m_impactState.end() && --contacts->count == 0) m_impactState.erase(contacts);
}

// ---- Whom it has met

bool BasicProjectile::CountContact(BasicAvatar& avatar) {
    // True only for the first collider of an avatar. Further ones still raise the count, so that
    // each exit has an entry to set it against.
    for (Contacts& contacts : m_impactState)
        if (contacts.avatar == &avatar) return contacts.count++ == 0;
    m_impactState.push_back({&avatar, 1});
    return true;
}

bool BasicProjectile::Remember(BasicAvatar& avatar) {
    if (std::count(m_impactChar.begin(), m_impactChar.end(), &avatar)) return false;
    m_impactChar.emplace_back(&avatar);
    return true;
}

// Forgets avatars, bunkers and open contacts together, so the next time the collider is switched
// on everything may be hit afresh.
void BasicProjectile::CleanImpactInfo() {
    m_impactChar.clear();
    m_impactBunkerList.clear();
    m_impactState.clear();
}

// ---- Hits

static void RunHitActions(const BasicProjectile::Actions& actions, BasicAvatar& avatar, Vec3 at) {
    // The flag is asked for right before each action, so an action can still switch off one that
    // comes after it in the list.
    for (const auto& action : actions)
        if (action->WorkFlag()) action->HitAvatarFunction(avatar, at);
}

void BasicProjectile::TriggerActionByHitTargetLayer(BasicAvatar& avatar, Vec3 hitPos) {
    RunHitActions(TriggerByHitTargetLayerList, avatar, hitPos);
    // It flies on, instead of turning round to hit the same one again and again.
    if (IsBullet() && Pierces() && CurTrackObj() == &avatar.Object()) m_homing.LetGo();
}

void BasicProjectile::TriggerActionByHitOwnerLayer(BasicAvatar& avatar, Vec3 hitPos) {
    RunHitActions(TriggerByHitSelfLayerList, avatar, hitPos);
}

void BasicProjectile::TriggerActionByHitTargetAndOwnerLayer(BasicAvatar& avatar, Vec3 hitPos) {
    RunHitActions(TriggerByHitTargetAndSelfLayerList, avatar, hitPos);
}

// Needs a touched avatar that is not null. The actions for one side run before those that serve
// both sides.
void BasicProjectile::HitOnSide(Touched touched, Vec3 hitPos) {
    if (touched.isOnOwnersSide)
        TriggerActionByHitOwnerLayer(*touched.avatar, hitPos);
    else
        TriggerActionByHitTargetLayer(*touched.avatar, hitPos);
    TriggerActionByHitTargetAndOwnerLayer(*touched.avatar, hitPos);
}

void BasicProjectile::TriggerActionByHitBunker(IBreakableObj& bunker, Vec3 hitPos, int sortOrder) {
    for (const auto& action : TriggerByHitBunkerList)
        if (action->WorkFlag()) action->HitBunkerFunction(bunker, hitPos, sortOrder);
}

void BasicProjectile::Break(const Collider& collider) {
    if (IBreakableObj* breakable = BreakableBehind(collider)) breakable->TakeDamage(CurProDmg());
}

// For a target at (3, -2), HVVec pushes along the longer axis to (1, 0), VerVec to (0, -1), and
// SuckVec back towards the shot. An offset of exactly 0 counts as left or down, and equal lengths
// go to the vertical.
static Vec2 HitBackDirection(BasicProjectile::TypeOfHitBackVec type, Vec2 ahead, Vec2 toTarget) {
    using enum BasicProjectile::TypeOfHitBackVec;
    const Vec2 sideways(toTarget.x > 0 ? 1 : -1, 0), upOrDown(0, toTarget.y > 0 ? 1 : -1);
    switch (type) {
    case ProTowardVec:
        break;
    case BloomVec:
        return Normalized(toTarget);
    case SuckVec:
        return -Normalized(toTarget);
    case HVVec:
        return std::abs(toTarget.x) > std::abs(toTarget.y) ? sideways : upOrDown;
    case VerVec:
        return upOrDown;
    case HorVec:
        return sideways;
    }
    return ahead;
}

void BasicProjectile::ExecuteOnceForceMove(BasicAvatar& targetAva) {
    // At level None the push is skipped, except for avatars that feel every shot; those are moved
    // with the Lv1 limit chosen below.
    if (HitBehavLimLevel == LevelOfHitBehavLim::None && !targetAva.FeelsEveryShot()) return;

    const Vec2 toTarget = (targetAva.Position() - Object().Position()).XY();
    const auto limit =
        HitBehavLimLevel == LevelOfHitBehavLim::Lv2 ? TypeOfBehavLimit::Lv2 : TypeOfBehavLimit::Lv1;
    targetAva.StartHitBackForceMove(OwnerAsSource(),
                                    HitBackDirection(HitBackVecType, Object().Right(), toTarget),
                                    m_cur.hitForce, m_cur.hitTime, limit);
}

// A trap goes before an avatar. With neither, the source is empty.
SourceRef BasicProjectile::OwnerAsSource() const {
    if (RelativeTrap()) return RelativeTrap();
    return RelativeAvatar() ? SourceRef(*RelativeAvatar()) : SourceRef();
}

// ---- Its colliders

Collider* BasicProjectile::MyNormalCollider() const {
    // By convention the last collider in the list is the normal one. Switching collision, resizing
    // and bouncing all work on it, so the order of the list matters.
    return ProjCollList.empty() ? nullptr : ProjCollList.back().Get();
}

void BasicProjectile::ToggleProCollision(bool toggle) {
    Collider* collider = MyNormalCollider();
    // A shot that has reached its end cannot be switched on again, but switching off still works.
    if (!collider || (toggle && HasEnterTheEndOfPro())) return;
    collider->SetEnabled(toggle);
    if (toggle) return OnOpenCollisionEvent.Raise();
    // Needed because a disabled collider sends no exits: the contact counts would stay up, and the
    // same avatars could not be hit by a bullet after reopening. It is done before the event, so
    // listeners find the lists empty.
    CleanImpactInfo();
    OnCloseCollisionEvent.Raise();
}

// An index outside the list, such as -1, switches all colliders off. Unlike ToggleProCollision,
// this neither clears the contact lists nor raises an event.
void BasicProjectile::SwitchCollider(int index) {
    for (int i = 0; i < int(ProjCollList.size()); i++) ProjCollList[i]->SetEnabled(i == index);
}

// Does nothing when the list is empty or the normal collider is no box, as the cast then gives
// null.
void BasicProjectile::ChangeNormalColliderSize(Vec3 size) {
    if (auto* box = dynamic_cast<BoxCollider*>(MyNormalCollider())) box->SetSize(size);
}

// At most one of the two casts succeeds for these shapes; a box or an empty list is left as it is.
void BasicProjectile::AssignColliderRadius(float radius) {
    Collider* collider = MyNormalCollider();
    if (auto* sphere = dynamic_cast<SphereCollider*>(collider)) sphere->SetRadius(radius);
    if (auto* capsule = dynamic_cast<CapsuleCollider*>(collider)) capsule->SetRadius(radius);
}
