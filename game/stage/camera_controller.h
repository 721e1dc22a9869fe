#pragma once

#include "engine/base/color.h"
#include "engine/component.h"
#include "engine/tween/tween.h"
#include "foundation/objects/ban_list.h"

namespace engine {
class Camera;
class Rectangle;
class SpriteRenderer;
} // namespace engine

// Decides where the main camera looks. It follows the player: the root of its rig stands where the
// player stands, and the camera glides after the anchor that hangs on the root. Whoever wants the
// camera for a while bans following, moves it, and lifts the ban.
class CameraController : public engine::Component {
public:
    static void Describe(engine::Fields<CameraController>& fields);

    engine::Camera& MainCam() const { return *m_mainCam; }

    bool CanFollowPlayer() const { return m_banCamFollowGoList.IsEmpty(); }
    std::span<const engine::Identity> RestrictedCameraObjects() const {
        return m_banCamFollowGoList.Requesters();
    }
    void ToggleCamFollowPlayer(bool allow, const engine::Identified& requester);
    void RecoverFollowPermission() { m_banCamFollowGoList.Clear(); }

    bool CanAnchorMove() const { return m_banAnchorMoveGoList.IsEmpty(); }
    void ToggleAnchorMove(bool allow, const engine::Identified& requester);
    void RecoverAnchorMovePermission() { m_banAnchorMoveGoList.Clear(); }

    void AssignFollowTarget(engine::SceneObject& target);
    // In a room hardly larger than the view, it stays that share of the way nearer to the middle
    // than the player, so that the walls don't come far into the picture. Zero ends it.
    void LeanTowards(engine::Vec2 middle, engine::Vec2 share);
    void SetPosOffset(engine::Vec3 offset) { PosOffsetParam = offset; } // from the player
    engine::Vec3 PosOffset() const { return PosOffsetParam; }
    void ResetCamPos(engine::Vec3 position); // at once
    void ReplaceAnchor(float time);          // back to the root
    engine::Tween MoveToAssignedPos(engine::Vec3 position, float time);
    void ReturnToPlayerPos(float time); // half a second at least

    // The settings may forbid all shakes. Each swing loses a part of the distance, the decay; far
    // from its source the whole shake is weaker.
    void DoCameraShake(engine::Vec3 range, float speed, float distance, int count); // ends others
    void DoCameraShake(engine::Vec3 range, float speed, float distance, int count, float decay);
    void DoCameraShake(engine::Vec3 range, float speed, float distance, int count,
                       engine::Vec3 sourcePos, float distanceDecay = 0.5f);
    void DoCameraShake(engine::Vec3 range, float speed, float distance, int count, float decay,
                       engine::Vec3 sourcePos, float distanceDecay = 0.5f);
    void CancleShake();

    // A curtain in the world, behind which the level lies in the dark. Effects that go on above it
    // take its order and some more.
    int EnviCurtainTopRenderSort = 600;
    void OpenEnviCurtainWithColor(engine::Color color);
    void OpenEnviCurtainAsPlayerDeath() { OpenEnviCurtainWithColor(m_playerDeath); }
    void OpenEnviCurtainWithFadeBlack(float time) { FadeToBlack(1, time); }
    void CloseEnviCurtain();
    void CloseEnviCurtainWithFadeBlack(float time);

    // Where on the edge of the canvas, seen from its middle, a mark for someone out of sight
    // stands.
    engine::Vec2 GetPosFromEnemyToward(const engine::Rectangle& canvas, engine::Vec3 enemy);

    static float RoundToNearestPixel(float units); // 160 of them to the unit

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    engine::Tween GlideTo(engine::Vec2 place, float time);
    engine::Vec2 Leaned(engine::Vec2 place) const;
    void EndGlide();
    void CentreAnchor();
    void Shake(engine::Vec3 range, float speed, float distance, int count, float decay,
               bool endsOthers = false);
    void FadeToBlack(float alpha, float time);
    void HandlePlayerDied();

    engine::Ref<engine::Camera> m_mainCam;
    engine::Ref<engine::SceneObject> RootTrans;
    engine::Ref<engine::SceneObject> FollowMouseAnchor;
    engine::Ref<engine::SceneObject> FollowTarget;
    engine::Vec3 PosOffsetParam;
    float RootFollowTime = 0.3f;
    float m_dungeonFollowTime = 0.15f; // a fight leaves no time to trail behind
    engine::Vec2 m_leansTowards, m_leaningShare;
    engine::Vec2 m_velocity;
    engine::Tween m_glide;
    Kelvane::BanList m_banCamFollowGoList;
    Kelvane::BanList m_banAnchorMoveGoList;

    engine::Ref<engine::SpriteRenderer> EnvironmentCurtain;
    engine::Color m_generalCover;
    engine::Color m_playerDeath;
    engine::Tween BlackCurtainTw;

    engine::Vec2 m_edgeMark; // the last one, for a foe straight in the middle
};

// Lets another object glide after a target wherever the camera may follow the player.
class CameraFollowCtrl : public engine::Component {
public:
    static void Describe(engine::Fields<CameraFollowCtrl>& fields);

    void CameraFollow(const engine::SceneObject* target);

private:
    engine::Ref<CameraController> MyCamController;
    float SmoothTime = 0.2f;
    engine::Vec2 m_velocity;
};
