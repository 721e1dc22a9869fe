/*
 * Drives a walking player figure. Move turns a direction into body velocity, and each physics step
 * measures how far the figure really went; the run animation, the sight point and the swing of the
 * weapons all follow from that. Bans hold it still until they are lifted or the stage completes.
 * HallWorkshop spawns and places it, then points the camera at its sight.
 */
#include "actors/hall_walker.h"

#include "engine/animation/animator.h"
#include "engine/collision/body.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"

using engine::k_stepLength;
using engine::Vec2;
using engine::Vec3;

void HallWalker::Describe(engine::Fields<HallWalker>& fields) {
    using W = HallWalker;
    fields.Base<BasicObj>();
    fields.Add<&W::m_speed, &W::m_figure, &W::m_hull, &W::m_weapons, &W::m_sight, &W::m_leastSight,
               &W::m_mostSight, &W::m_parts, &W::m_dust, &W::m_stepSound>();
    fields.Event<&W::Step>();
}

void HallWalker::OnCreate() { BecomeCurrent(); }

// ---- On foot

// It is slower on slanting ways: the larger part of the direction tells how fast it goes.
void HallWalker::Move(Vec2 direction) {
    if (!MainLevelScene::Instance()->IsOngoing() || !m_bans.IsEmpty()) direction = {};
    // A direction of (0.7, 0.7) has a share of 0.7 and reaches about 0.69 of m_speed, while (1, 0)
    // reaches all of it.
    const float share = std::max(std::abs(direction.x), std::abs(direction.y));
    Object().Find<engine::Body>()->SetVelocity(direction * (m_speed * share));

    static constexpr float k_straightUp = 0.1f; // a thumb trembles
    if (std::abs(direction.x) > k_straightUp) Face(direction.x);
}

void HallWalker::Face(float side) { m_hull->SetLocalScale({std::copysign(1.0f, side), 1, 1}); }

// Its legs show how it really moves: they stand when a wall is in the way.
void HallWalker::OnPhysicsStep() {
    const Vec2 place = Object().Position().XY();
    // The exchange returns the old place while storing the new one, so LookAhead already works
    // from the current place.
    const Vec2 velocity = (place - std::exchange(m_place, place)) / k_stepLength;
    SwingWeapons(velocity - std::exchange(m_velocity, velocity));

    LookAhead();

    static constexpr float k_standing = 0.1f;
    const float rate = Length(velocity) / m_speed;
    auto& animator = *Object().Find<engine::Animator>();
    animator.SetBool("Run", rate > k_standing);
    animator.SetFloat("MoveSpeedRate", rate);
}

void HallWalker::LookAhead() {
    // Any more, and the camera would swing back at each halt.
    static constexpr float k_seconds = 0.15f;
    const Vec2 ahead = m_place + m_velocity * k_seconds;
    // std::clamp needs each least value to be no greater than its most value.
    m_sight->SetPlace({std::clamp(ahead.x, m_leastSight.x, m_mostSight.x),
                       std::clamp(ahead.y, m_leastSight.y, m_mostSight.y)});
}

// They hang on springs: back at a start, forward at a halt.
void HallWalker::SwingWeapons(Vec2 push) {
    static constexpr float k_weight = 0.5f, k_stiffness = 300, k_damping = 16;
    m_swingVelocity -= push * k_weight;
    m_swingVelocity -= (m_swing * k_stiffness + m_swingVelocity * k_damping) * k_stepLength;
    // Uses the velocity just updated, which keeps a stiff spring steadier than the old one would.
    m_swing += m_swingVelocity * k_stepLength;
    m_weapons->SetLocalPosition({m_swing.x * m_hull->LocalScale().x, m_swing.y});
}

void HallWalker::Step() {
    EffectPool().Spawn(*m_dust, Position());
    AudioManager::Instance()->PlaySEWithOverride(m_stepSound->Find<SoundEffectObj>(), Position());
}

// ---- Carried by the level

void HallWalker::TogglePlayerActionPermit(bool allow, engine::SceneObject& requester) {
    m_bans.Toggle(allow, requester);
    // Halts at once; otherwise the velocity already set on the body would last until the next
    // Move.
    if (!allow) Move({});
}

void HallWalker::AssignNewPosition(Vec3 position) {
    // Without this the next physics step would take the jump for movement and fling the weapons.
    m_place = position.XY();
    Object().SetPlace(m_place);
}

void HallWalker::OnStageComplete(PartOfGame, bool) {
    // Drops the bans of all requesters together.
    m_bans.Clear();
    MainLevelScene::Instance()->RecoverCamAllPermission();
    m_figure->SetActive(true);
}

void HallWalker::UpdateSpriteRenderSort(int order) {
    BasicObj::UpdateSpriteRenderSort(order);
    // The first part shares the base order: 10 gives 10, 11, 12 and so on.
    for (const auto& part : m_parts) part->SetOrder(order++);
}

void HallWorkshop::CreatePlayer(const engine::SceneObject* robotFrame, Vec3 position) {
    auto& level = *MainLevelScene::Instance();
    auto& mecha = *level.PlayerPool().Spawn(*robotFrame, position).Find<HallWalker>();
    mecha.AssignNewPosition(position);
    level.MainCamControl().AssignFollowTarget(mecha.Sight());
    LevelPlayer::OnCreatedNew.Raise(mecha);
}
