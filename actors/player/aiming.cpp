/*
 * Works out where the weapons and the armor's skill aim: along a stick, at the mouse or at an
 * enemy. A caller asks an aim component for its current strategy, and then that strategy for a
 * direction. The component decides anew at each request, so the start or end of a fight changes
 * the aim without any event. Strategies reach the world through their owner, which must be set
 * before they are asked. The target test and the drawn outline share one computation of the lock
 * area.
 */
#include "actors/player/aiming.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/collision/queries.h"
#include "engine/drawing/ribbons.h"
#include "engine/drawing/sprite_renderer.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/player_sticks.h"

using engine::Vec2;

// Not those that no shot can hit, like the puppies that a boss leaves behind.
static bool HasEnemiesAround(const Player& player) {
    // A player who is in no room has no enemies around, and so aims as between fights.
    if (const DungeonRoom* room = player.RelativeDungRoom())
        for (const Enemy& enemy : room->CurRoomAliveEnemyList)
            if (!enemy.IgnoreAllPro) return true;
    return false;
}

// ---- By hand

static bool IsAimedByHand(const Joystick& stick) { return stick.IsDraging() || stick.WayOfMouse(); }

// A dragged stick goes before the mouse, and only its direction passes through AimAlong. With
// neither, the answer is a zero vector, which still counts as an answer, unlike an empty one.
std::optional<Vec2> StickAimStrategy::GetAimDirection() {
    const Joystick& stick = Stick();
    return stick.IsDraging() ? AimAlong(stick.Direction()) : stick.WayOfMouse().value_or(Vec2());
}

// The ray starts at the mecha, but the new direction starts at the weapon's origin for that
// target. The length of the input is kept: a stick pushed to 0.5 still gives a vector of length
// 0.5.
Vec2 PeaceModeStickAimStrategy::AimAlong(Vec2 way) const {
    static constexpr float k_reach = 6;
    const auto ahead = engine::Raycast(Owner().Position(), Normalized(way), k_reach,
                                       engine::LayerBits(Defination::LayerNTagDef::IObstacle));
    // Only the first obstacle within reach counts, so a wall in front of a crate leaves the
    // direction unchanged.
    if (!ahead || ahead->Tag() != Defination::LayerNTagDef::Tag_Bunker) return way;
    const Vec2 crate = ahead->collider->InWorld().center;
    return Normalized(crate - Owner().AimOriginFor(crate)) * Length(way);
}

const Joystick& FiringStickAimStrategy::Stick() const { return Joystick::Get<FiringJoystick>(); }

const Joystick& MovementStickAimStrategy::Stick() const {
    return Joystick::Get<MovementJoystick>();
}

const Joystick& ArmorSkillStickAimStrategy::Stick() const {
    return Joystick::Get<ArmorSkillStick>();
}

const Joystick& PeaceModeAimManuallyStrategy::Stick() const {
    const Joystick& firing = Joystick::Get<FiringJoystick>();
    return IsAimedByHand(firing) ? firing : Joystick::Get<MovementJoystick>();
}

// ---- By itself

void AimAutomaticallyStrategy::SetLockedEnemy(Enemy* enemy) { m_lockedEnemy = enemy; }

// The vector isn't normalized, so its length is the distance to the enemy. Without a locked enemy
// there is no answer.
std::optional<Vec2> AimAutomaticallyStrategy::WayToLockedEnemy() const {
    if (!m_lockedEnemy) return {};
    const Vec2 target = m_lockedEnemy->VEffectTrans_Center->Position().XY();
    return target - Owner().AimOriginFor(target);
}

Enemy* AimNearestEnemyStrategy::SearchLockableEnemy() {
    SetLockedEnemy(Owner().FindNearestEnemy());
    return LockedEnemy();
}

// Searches at each request, so this strategy never holds on to an enemy once another is nearer.
std::optional<Vec2> AimNearestEnemyStrategy::GetAimDirection() {
    SearchLockableEnemy();
    return WayToLockedEnemy();
}

// Around the camera's place, which no shake moves.
struct LockArea {
    Vec2 centre;
    Vec2 half;
};

static LockArea CurrentLockArea() {
    const engine::Camera& camera = CameraManager::Instance()->MainCamera();
    const float edge = MainLevelScene::Instance()->AutoAimScreenEdgeOffset;
    // A positive offset widens the area beyond the view and a negative one narrows it: a reach of
    // 16 by 9 with an offset of -1 gives 15 by 8.
    return {camera.Object().Position().XY(), camera.Reach() + Vec2{edge, edge}};
}

// Accepts null, so the locked enemy can be passed in without asking first whether there is one.
bool ScreenViewAimLockStrategy::ValidTarget(const Enemy* enemy) {
    if (!enemy || !enemy->BaseSprite() || !enemy->DrawsAim()) return false;

    const LockArea area = CurrentLockArea();
    const Vec2 apart = enemy->VEffectTrans_Center->Position().XY() - area.centre;
    // Half the sprite's size is added, so an enemy counts as soon as part of its bounds is inside.
    // With a half width of 15 and a sprite 2 wide, its centre may be up to 16 away.
    const Vec2 reach = area.half + enemy->BaseSprite()->Bounds().Size() / 2;
    return std::abs(apart.x) < reach.x && std::abs(apart.y) < reach.y;
}

Enemy* ScreenViewAimLockStrategy::SearchLockableEnemy() {
    Enemy* nearest = nullptr;
    float least = std::numeric_limits<float>::infinity();
    if (const DungeonRoom* room = Owner().RelativeDungRoom())
        for (Enemy& enemy : room->CurRoomAliveEnemyList) {
            const float distance = SquaredLength((enemy.Position() - Owner().Position()).XY());
            // The distance is compared first, which spares the view test for enemies that couldn't
            // win anyway. Of two at the same distance the earlier one stays.
            if (distance >= least || !ValidTarget(&enemy)) continue;
            nearest = &enemy;
            least = distance;
        }
    // Finding nobody also clears the old lock.
    SetLockedEnemy(nearest);
    return nearest;
}

std::optional<Vec2> ScreenViewAimLockStrategy::GetAimDirection() {
    if (!Owner().CurrentWeapon()) return {};
    // A lock that is still valid is kept even if another enemy has come nearer.
    if (!ValidTarget(LockedEnemy())) SearchLockableEnemy();
    return WayToLockedEnemy();
}

// ---- Which strategy is asked

WeaponAimComponent::WeaponAimComponent(Player& owner) : AimControlComponent(owner) {
    // The initial pair, automatic in fights and by hand between them, is one that neither branch
    // of SetAutoAim sets up.
    SetFightModeAimStrategy<ScreenViewAimLockStrategy>();
    SetPeaceModeAimStrategy<PeaceModeAimManuallyStrategy>();
}

AimStrategy& WeaponAimComponent::CurrentStrategy() {
    return HasEnemiesAround(m_owner) ? *m_fightModeAimStrategy : *m_peaceModeAimStrategy;
}

// The strategies are created anew, so a locked enemy is forgotten even if the mode stays the same.
void WeaponAimComponent::SetAutoAim(bool isAuto) {
    if (isAuto) {
        SetFightModeAimStrategy<ScreenViewAimLockStrategy>();
        SetPeaceModeAimStrategy<MovementStickAimStrategy>();
    } else {
        SetFightModeAimStrategy<FiringStickAimStrategy>();
        SetPeaceModeAimStrategy<PeaceModeAimManuallyStrategy>();
    }
}

ArmorSkillAimComponent::ArmorSkillAimComponent(Player& owner) : AimControlComponent(owner) {
    m_manuallyAimStrategy.SetOwner(owner);
    m_autoAimStrategy.SetOwner(owner);
}

AimStrategy& ArmorSkillAimComponent::CurrentStrategy() {
    if (IsAimedByHand(Joystick::Get<ArmorSkillStick>())) return m_manuallyAimStrategy;
    return m_autoAimStrategy;
}

// ---- The outline

AutoAimAreaDrawer::AutoAimAreaDrawer(engine::SceneObject& rendererParent)
    : m_renderer(
          &engine::SceneObject::Create("AutoAimAreaDrawer", &rendererParent).Add<engine::Line>()) {
    m_renderer->SetWidth(0.1f);
    m_renderer->SetOrder(600);
    SetEnable(false);
}

bool AutoAimAreaDrawer::Enable() const { return m_renderer->Enabled(); }
void AutoAimAreaDrawer::SetEnable(bool isShown) { m_renderer->SetEnabled(isShown); }

void AutoAimAreaDrawer::Refresh() {
    if (!Enable()) return;
    const auto [centre, half] = CurrentLockArea();
    // With a half size of 8 by 5 this is (8, -5). The points then run through (-8, -5), (8, -5),
    // (8, 5) and (-8, 5), and the first is repeated to close the outline.
    const Vec2 across{half.x, -half.y};
    m_renderer->Object().SetPlace(centre);
    m_renderer->SetPoints({-half, across, half, -across, -half});
}
