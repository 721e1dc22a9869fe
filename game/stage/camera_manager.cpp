/*
 * Lends out the size of the view and switches the main camera's drawing off and on. What it gives
 * back is read from the main camera in OnCreate, and a change of the game part later replaces the
 * usual size. From then on sizes go through SetCameraSize, which keeps the main camera and the 3D
 * UI camera alike.
 */
#include "game/stage/camera_manager.h"

#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"

void CameraManager::Describe(engine::Fields<CameraManager>& fields) {
    fields.AddAs<&CameraManager::m_mainCamera>("MainCamera");
    fields.AddAs<&CameraManager::m_ui2dCamera>("UI2dCamera");
    fields.AddAs<&CameraManager::m_ui3dCamera>("UI3dCamera");
    fields.Add<&CameraManager::m_dungeonCamSize>();
}

void CameraManager::OnCreate() {
    SingletonMonoClass::OnCreate();
    m_mainCameraController = m_mainCamera->Object().Find<CameraController>();
    m_originCamSize = m_mainCamera->Size();
    m_ui3dCamera->SetSize(m_originCamSize);
    m_mainCamOriginCullingMask = m_mainCamera->LayerMask();
    m_mainCamOriginClearFlags = m_mainCamera->ClearMode();
}

void CameraManager::OnFirstFrame() {
    MainLevelScene* level = MainLevelScene::Instance();
    if (!level) return;
    // The hall's size is captured by value, because m_originCamSize itself is overwritten on the
    // way into the dungeon.
    level->ListenableGamePart.OnValueChanged.Connect(
        this, [this, hallSize = m_originCamSize](PartOfGame, PartOfGame part) {
            m_originCamSize = part == PartOfGame::InDungeon ? m_dungeonCamSize : hallSize;
            // Sizes noted in the place just left are dropped, so a late restore gets the usual
            // size of the new one.
            m_cameraSizeChangeRequesterToSizeCache.clear();
            SetCameraSize(m_originCamSize);
        });
}

void CameraManager::ChangeCameraSize(float size, const engine::Identified& requester) {
    // Noted before the change, or a restore would give back the borrowed size.
    m_cameraSizeChangeRequesterToSizeCache[&requester] = m_mainCamera->Size();
    SetCameraSize(size);
}

void CameraManager::RestoreCameraSize(const engine::Identified& requester) {
    // Extracting also forgets the entry, so a second restore falls back to the usual size.
    const auto found = m_cameraSizeChangeRequesterToSizeCache.extract(&requester);
    SetCameraSize(found ? found.mapped() : m_originCamSize);
}

void CameraManager::SetCameraSize(float size) {
    m_mainCamera->SetSize(size);
    m_ui3dCamera->SetSize(size);
}

void CameraManager::DisableMainCameraRrender() {
    m_mainCamera->SetLayerMask(0);
    m_mainCamera->SetClearMode(engine::ClearMode::Color);
}

void CameraManager::EnableMainCameraRender() {
    m_mainCamera->SetLayerMask(m_mainCamOriginCullingMask);
    m_mainCamera->SetClearMode(m_mainCamOriginClearFlags);
}
