#pragma once

#include "abilities/ability_action.h"
#include "engine/base/color.h"
#include "engine/routine.h"
#include "game/audio/sound_effect_obj.h"

namespace engine {
class Animator;
}

// Actions for the eye and the ear that change no rule.

class AbActSpawnSoundEffect : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActSpawnSoundEffect>& fields);

    void OnDespawned() override;

    engine::Ref<SoundEffectObj> SFXPrefab;
    engine::Ref<engine::SceneObject> SpawnPos; // without one, its owner
    bool IfFollowSpawnPos = false;
    SoundEffectObj::TypeOfPlay AssignedDespawnType = SoundEffectObj::TypeOfPlay::Once;
    bool IfDespawnOnFailure = false; // a loop always ends then

    engine::SpawnRef<SoundEffectObj> SpawnedSFX;

private:
    bool CheckSpecificExtraCond() override { return bool(SFXPrefab); }
    void ExecuteAction() override;
    void StopWork() override;
    bool Loops() const { return AssignedDespawnType == SoundEffectObj::TypeOfPlay::Loop; }
};

class AbActCameraShake : public BasicAbAction {
public:
    enum class SHAKE_DIRECTION_TYPE { RANDOM, FIXED };
    static void Describe(engine::Fields<AbActCameraShake>& fields);

private:
    void ExecuteAction() override;

    SHAKE_DIRECTION_TYPE ShakeDirType = SHAKE_DIRECTION_TYPE::RANDOM;
    engine::Vec3 ShakeValueInEachDir;
    float MinXValue = 0, MaxXValue = 0, MinYValue = 0, MaxYValue = 0;
    float ShakeSpd = 0;
    float ShakeDis = 0;
    int ShakeNum = 0;
};

// Spins an object until it is stopped, the other way round when its owner faces left.
class AbActRotateATrans : public BasicAbAction {
public:
    enum class TowardOfClock { ClockWise, NegClockWise }; // the first one makes the angle grow
    static void Describe(engine::Fields<AbActRotateATrans>& fields);

    engine::Ref<engine::SceneObject> TargetTrans;
    float RotateSpd = 0; // degrees a second
    TowardOfClock ClockToward = TowardOfClock::ClockWise;
    bool IfRecoverOriRotationOnFail = true;

private:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override { return bool(TargetTrans); }
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

    engine::Routine Spin(float degreesPerSecond);

    std::optional<float> m_originAngle;
};

// Afterimages of the mecha in one colour.
class AbActSpawnAvaShadow : public BasicAbAction {
public:
    enum class TypeOfSpawn { Once, OneByOneUntilTimeUp };

    static void Describe(engine::Fields<AbActSpawnAvaShadow>& fields);

    TypeOfSpawn SpawnType = TypeOfSpawn::Once;
    engine::Color FakeImageColor;
    float FakeImageLastTime = 0.2f;
    int FakeImageAlpha = 255;
    float ContinTime = 0.1f; // seconds in all, and between two of them: these are the least
    float BreakTime = 0.05f;

private:
    bool CheckSpecificExtraCond() override { return bool(MyPlayer); }
    void ExecuteAction() override { Start(LeaveImages()); }
    void StopWork() override { StopRoutines(); }

    engine::Routine LeaveImages();
};

class AbActChangeAnimClip : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeAnimClip>& fields);

    engine::Ref<engine::Animator> TargetAnim;
    std::string TargetClipName;

private:
    void ExecuteAction() override;
};

// A gust that throws debris away from the action's place.
class AbActBlowPieceGizFly : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActBlowPieceGizFly>& fields);

    engine::Ref<engine::SceneObject> Pre_PhyCollider;
    float EffectRange = 0;
    float ForceInCenter = 40;
    float RangeParam = 0.2f;

private:
    void ExecuteAction() override;
};

// While they hold, the map shows all rooms, and the edge of the screen where enemies are.
class AbActShowWholeMap : public BasicAbAction {
private:
    void ExecuteAction() override;
    void Undo() override;
};

class AbActTriggerEnemyPosTip : public BasicAbAction {
private:
    void ExecuteAction() override;
    void Undo() override;
};
