/*
 * Moves the main camera after the player, glides it to given places, shakes it and draws a
 * coloured curtain over the picture. On each physics step the root is put on the follow target and
 * the camera eases towards the anchor, unless following is banned. A glide bans following for its
 * duration and has to lift that ban however it ends. All curtain calls share one tween, which each
 * of them stops before it begins its own work. The small follower at the end eases another object
 * after a target and heeds the same ban.
 */
#include "game/stage/camera_controller.h"

#include "actors/player/player.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/rectangle.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_manager.h"

void CameraController::Describe(engine::Fields<CameraController>& fields) {
    using Self = CameraController;
    fields.Add<&Self::RootTrans, &Self::FollowMouseAnchor, &Self::PosOffsetParam,
               &Self::RootFollowTime, &Self::m_dungeonFollowTime, &Self::EnvironmentCurtain,
               &Self::EnviCurtainTopRenderSort>();
    fields.AddAs<&Self::m_generalCover>("EnviCurtainColor_GeneralCover");
    fields.AddAs<&Self::m_playerDeath>("EnviCurtainColor_PlayerDeath");
}

void CameraController::OnCreate() {
    m_mainCam = Object().Find<engine::Camera>();
    CloseEnviCurtain();
}

void CameraController::OnFirstFrame() {
    Player::OnDied.Connect(this, [this](Player&) { HandlePlayerDied(); });
}

void CameraController::OnPhysicsStep() {
    const MainLevelScene* level = MainLevelScene::Instance();
    if (!level || !(level->IsOngoing() || level->IsOnPause())) return;
    if (!CanFollowPlayer() || !FollowTarget) return;

    const bool isInDungeon = level->GamePart() == PartOfGame::InDungeon;
    const float followTime = isInDungeon ? m_dungeonFollowTime : RootFollowTime;
    // The root jumps to the target at once; only the camera lags behind.
    RootTrans->SetPosition(FollowTarget->Position() + PosOffsetParam);
    const engine::Vec2 goal = Leaned(FollowMouseAnchor->Position().XY());
    // The speed is kept in m_velocity from step to step, so a jump of the camera has to reset it.
    Object().SetPlace(engine::SmoothDamp(Object().Position().XY(), goal, m_velocity, followTime,
                                         engine::k_stepLength));
}

// Shifts a place by a share of its way to the point leaned towards, limited on each axis so that
// the place itself stays in the picture. From x = 0 towards 10 with a share of 0.5 the shift would
// be 5; with a reach of 4 it is held to 2.4. A share of 0 changes nothing.
engine::Vec2 CameraController::Leaned(engine::Vec2 place) const {
    static constexpr float k_furthest = 0.6f; // of the way to the edge, however narrow the screen
    const engine::Vec2 way = (m_leansTowards - place) * m_leaningShare;
    const engine::Vec2 most = m_mainCam->Reach() * k_furthest;
    return place +
           engine::Vec2{std::clamp(way.x, -most.x, most.x), std::clamp(way.y, -most.y, most.y)};
}

void CameraController::LeanTowards(engine::Vec2 middle, engine::Vec2 share) {
    m_leansTowards = middle;
    m_leaningShare = share;
}

// A ban belongs to the one who asked for it, and the same requester has to allow following again.
void CameraController::ToggleCamFollowPlayer(bool allow, const engine::Identified& requester) {
    m_banCamFollowGoList.Toggle(allow, requester);
}

void CameraController::ToggleAnchorMove(bool allow, const engine::Identified& requester) {
    m_banAnchorMoveGoList.Toggle(allow, requester);
}

void CameraController::CentreAnchor() { FollowMouseAnchor->SetLocalPosition({}); }

void CameraController::AssignFollowTarget(engine::SceneObject& target) {
    FollowTarget = &target;
    RootTrans->SetPosition(target.Position());
    CentreAnchor();
}

void CameraController::ResetCamPos(engine::Vec3 position) {
    // A running glide would pull the camera away from the new place, and the old speed would carry
    // it on in the next step.
    EndGlide();
    m_velocity = {};
    Object().SetPlace(Leaned(position.XY()));
    RootTrans->SetPlace(position.XY());
    CentreAnchor();
}

void CameraController::ReplaceAnchor(float time) {
    ToggleAnchorMove(false, *this);
    engine::Tween(this).To(LocalPositionOf(*FollowMouseAnchor), {}, time).Then([this] {
        ToggleAnchorMove(true, *this);
    });
}

// Goes to the exact place, without the leaning that ReturnToPlayerPos adds.
engine::Tween CameraController::MoveToAssignedPos(engine::Vec3 position, float time) {
    CentreAnchor();
    return GlideTo(position.XY(), time);
}

void CameraController::ReturnToPlayerPos(float time) {
    // Takes at least half a second, so a time of 0.2 becomes 0.5. The goal is where the player
    // stands now; if he walks on, the following makes up for it after the glide. Without a player
    // nothing happens.
    if (const Player* player = Player::Current())
        GlideTo(Leaned((player->Position() + PosOffsetParam).XY()), std::max(time, 0.5f));
}

engine::Tween CameraController::GlideTo(engine::Vec2 place, float time) {
    // A glide still under way has to end first, or two tweens would pull the camera at once and
    // the end of the old one would lift a ban in the middle of the new one.
    EndGlide();
    ToggleCamFollowPlayer(false, *this);
    return m_glide = engine::Tween(this)
                         .To(XOf(Object()), place.x, time)
                         .With(YOf(Object()), place.y, time)
                         .Then([this] { ToggleCamFollowPlayer(true, *this); });
}

void CameraController::EndGlide() {
    // A glide that is killed does not reach the step that lifts its ban, so it is lifted here.
    // This must be asked before Kill, after which nothing is playing.
    if (m_glide.IsPlaying()) ToggleCamFollowPlayer(true, *this);
    m_glide.Kill();
}

static constexpr float k_decay = 0.1f;

void CameraController::DoCameraShake(engine::Vec3 range, float speed, float distance, int count) {
    // This overload asks for shakes under way to be ended first; the others do not.
    Shake(range, speed, distance, count, k_decay, true);
}

void CameraController::DoCameraShake(engine::Vec3 range, float speed, float distance, int count,
                                     float decay) {
    if (decay != 0) Shake(range, speed, distance, count, decay);
}

void CameraController::DoCameraShake(engine::Vec3 range, float speed, float distance, int count,
                                     engine::Vec3 sourcePos, float distanceDecay) {
    DoCameraShake(range, speed, distance, count, k_decay, sourcePos, distanceDecay);
}

void CameraController::DoCameraShake(engine::Vec3 range, float speed, float distance, int count,
                                     float decay, engine::Vec3 sourcePos, float distanceDecay) {
    const float away = engine::Distance(sourcePos.XY(), Object().Position().XY());
    // Weakens with the distance from the source: 10 units away with a distanceDecay of 0.1 the
    // divisor is 10 * 0.1 + 1 = 2, so half is left. At the source the divisor is 1.
    Shake(range, speed, distance / (away * distanceDecay + 1), count, decay);
}

void CameraController::Shake(engine::Vec3 range, float speed, float distance, int count,
                             float decay, bool endsOthers) {
    // Returns before other shakes are ended, so a call without effect leaves them running.
    if (!ZoDirovu::GameManager::IsScreenShake() || speed == 0 || distance == 0 || count == 0)
        return;
    if (endsOthers) CancleShake();
    m_mainCam->Begin({.amount = range.XY(),
                      .distance = distance,
                      .speed = speed,
                      .count = count,
                      .decay = decay});
}

void CameraController::CancleShake() { m_mainCam->CancelShakes(); }

void CameraController::OpenEnviCurtainWithColor(engine::Color color) {
    // An older fade would go on changing the alpha of the new colour.
    BlackCurtainTw.Kill();
    EnvironmentCurtain->SetOrder(EnviCurtainTopRenderSort);
    EnvironmentCurtain->SetColor(color);
    EnvironmentCurtain->Object().SetActive(true);
}

void CameraController::FadeToBlack(float alpha, float time) {
    // Starts from clear black, so a fade begins at alpha 0 even if the curtain was already partly
    // dark.
    OpenEnviCurtainWithColor({0, 0, 0, 0});
    BlackCurtainTw = engine::Tween(this).To(AlphaOf(*EnvironmentCurtain), alpha, time);
}

void CameraController::CloseEnviCurtain() {
    BlackCurtainTw.Kill();
    EnvironmentCurtain->Object().SetActive(false);
    EnvironmentCurtain->SetColor(m_generalCover);
}

void CameraController::CloseEnviCurtainWithFadeBlack(float time) {
    BlackCurtainTw.Kill();
    // The curtain stays active until it is clear. Unlike CloseEnviCurtain this does not put back
    // the general colour.
    BlackCurtainTw = engine::Tween(this).To(AlphaOf(*EnvironmentCurtain), 0, time).Then([this] {
        EnvironmentCurtain->Object().SetActive(false);
    });
}

// The second ban stays until the player stands on a stage again.
void CameraController::HandlePlayerDied() {
    ToggleAnchorMove(false, *this);
    ReplaceAnchor(0.3f);
    FadeToBlack(0.44f, 0.6f);
}

// Finds the place on the edge of the canvas where the line from its middle to the enemy leaves it.
// With half a size of (8, 4.5) and an enemy at (4, 9) the slope is 2.25, and the mark is (4.5 /
// 2.25, 4.5) = (2, 4.5).
engine::Vec2 CameraController::GetPosFromEnemyToward(const engine::Rectangle& canvas,
                                                     engine::Vec3 enemy) {
    const engine::Vec2 half = canvas.Size() * 0.5f, screen = engine::ScreenSize();
    const engine::Vec2 onScreen = m_mainCam->ToScreen(enemy);
    // Turns a place on the screen into one on the canvas, with 0 in the middle and half the size
    // at the edges.
    const float x = (onScreen.x / screen.x * 2 - 1) * half.x;
    const float y = (onScreen.y / screen.y * 2 - 1) * half.y;
    const float slope = y / x; // without end straight above and below, which the division wants

    if (std::abs(y) >= half.y)
        m_edgeMark = {std::copysign(half.y, y) / slope, std::copysign(half.y, y)};
    else if (std::abs(x) >= half.x)
        m_edgeMark = {std::copysign(half.x, x), std::copysign(half.x, x) * slope};
    // For an enemy inside the canvas neither case applies, so the last mark stays, held within the
    // present size.
    m_edgeMark = {std::clamp(m_edgeMark.x, -half.x, half.x),
                  std::clamp(m_edgeMark.y, -half.y, half.y)};
    return m_edgeMark;
}

// Snaps to steps of 1/160 unit: 0.01 is 1.6 pixels, which rounds to 2 and gives 0.0125.
float CameraController::RoundToNearestPixel(float units) {
    static constexpr float k_pixelsPerUnit = 160;
    return float(engine::RoundToInt(units * k_pixelsPerUnit)) / k_pixelsPerUnit;
}

void CameraFollowCtrl::Describe(engine::Fields<CameraFollowCtrl>& fields) {
    fields.Add<&CameraFollowCtrl::MyCamController, &CameraFollowCtrl::SmoothTime>();
}

void CameraFollowCtrl::CameraFollow(const engine::SceneObject* target) {
    const MainLevelScene* level = MainLevelScene::Instance();
    // Stands still on pause, when the controller above still follows, and goes by the time of the
    // frame instead of the physics step.
    if (!target || !level || !level->IsOngoing() || !MyCamController->CanFollowPlayer()) return;
    Object().SetPlace(engine::SmoothDamp(Object().Position().XY(), target->Position().XY(),
                                         m_velocity, SmoothTime, FrameTime()));
}
