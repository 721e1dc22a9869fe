#pragma once

#include "engine/drawing/camera.h"
#include "foundation/objects/singletons.h"

#include <unordered_map>

class CameraController;

// Knows the cameras of the level, and lends the size of the view and the drawing of the world to
// whoever asks.
class CameraManager : public Kelvane::SingletonMonoClass<CameraManager> {
public:
    static void Describe(engine::Fields<CameraManager>& fields);

    engine::Camera& MainCamera() const { return *m_mainCamera; }
    engine::Camera& UI2dCamera() const { return *m_ui2dCamera; }
    engine::Camera& UI3dCamera() const { return *m_ui3dCamera; } // sees as much as the main one
    CameraController* MainCameraController() const { return m_mainCameraController.Get(); }

    bool IsInMainView(engine::Vec3 position) const { return m_mainCamera->Sees(position.XY()); }
    bool IsInMainView(const engine::Rect& area) const { return m_mainCamera->Sees(area); }

    // Restoring gives back the size that the same requester found, or else the usual one of the
    // place: the dungeon is seen from further away than the hall.
    void ChangeCameraSize(float size, const engine::Identified& requester);
    void RestoreCameraSize(const engine::Identified& requester);

    // Behind windows that cover the whole screen.
    void DisableMainCameraRrender();
    void EnableMainCameraRender();

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void SetCameraSize(float size);

    engine::Ref<engine::Camera> m_mainCamera;
    engine::Ref<engine::Camera> m_ui2dCamera;
    engine::Ref<engine::Camera> m_ui3dCamera;
    engine::Ref<CameraController> m_mainCameraController;
    float m_dungeonCamSize = 7.5f;
    float m_originCamSize = 0;
    std::unordered_map<engine::Identity, float, engine::IdentityHash>
        m_cameraSizeChangeRequesterToSizeCache;
    uint32_t m_mainCamOriginCullingMask = 0;
    engine::ClearMode m_mainCamOriginClearFlags = engine::ClearMode::Color;
};
