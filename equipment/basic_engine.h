#pragma once

#include "engine/routine.h"
#include "equipment/body_equipment.h"
#include "game/audio/audio_manager.h"

class Buff;

enum class TowardOfEngine { Right, Left };
enum class StateOfMovement { Static, Moving };

// The legs of the mecha: they turn the stick into velocity, carry the load, and tell the passives
// when the mecha sets off and when it has stood for a moment.
class BasicEngine : public BodyEquipment {
public:
    using TowardOfEngine = ::TowardOfEngine;
    using StateOfMovement = ::StateOfMovement;

    static constexpr float MinEffectiveInputValue = 0.01f;

    static void Describe(engine::Fields<BasicEngine>& fields);

    EquipmentType TypeOfEquipment() const override { return EquipmentType::Engine; }

    // ---- Load and speed

    int MaxCarryWeight() const { return m_maxCarryWeight; }
    int FreeMassThresold() const; // carried without loss of speed: itself and the mecha's own armor
    float MaxSpeed() const { return m_maxSpeed; }
    float MinSpeed() const { return m_minSpeed; }
    float ChangeableSpeedRate() const { return 1 - m_minSpeed / m_maxSpeed; }
    float PercentPunishRate() const { return ChangeableSpeedRate() / 100; }
    float CurMoveSpeed() const { return m_curMoveSpeed; }
    void UpdateMoveSpeed();

    // ---- Walking

    void CheckMovementInput(float input_x, float input_y);
    void Movement();
    void BeForcedToMove(engine::Vec2 vec, float velocity);
    void PureStopMoving();
    void StopMovingOnBanMove();
    void StartCheckIfStoppedMoving();
    void FlipEngine(TowardOfEngine toward);
    void EndMoveSE();
    void LeadArmor() const; // tells its clips how these legs go

    // Of length 1 or 0. The virtual one follows the stick also while the mecha cannot move.
    engine::Vec2 InputMoveVec() const { return m_inputMoveVec; }
    engine::Vec2 VirtualInputVec() const { return Normalized(m_stick); }
    engine::Vec2 LastNotZeroInputMoveVec() const; // its facing before the first input
    float hvMaxSpeed() const { return m_hvMaxSpeed; }
    float virtual_hvMax() const { return std::max(std::abs(m_stick.x), std::abs(m_stick.y)); }
    float virtual_hvMin() const { return std::min(std::abs(m_stick.x), std::abs(m_stick.y)); }

    TowardOfEngine EngineToward() const { return m_engineToward; }
    engine::Vec2 Front() const { return {m_engineToward == TowardOfEngine::Left ? -1.0f : 1, 0}; }
    StateOfMovement MovementState() const { return m_movementState; }
    float KeepMovingTime() const { return m_keepMovingTime; }
    float KeepStaticTime() const { return m_keepStaticTime; }

    engine::Vec2 AlongObstacle(engine::Vec2 way) const; // without the part that leads into a wall

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnFrame() override;

protected:
    void InitData(uint32_t eid) override;
    void OnBeEquiped() override;
    void OnBeUnloaded() override;

private:
    void SetOff();
    void Halt();
    void ShowRunning(bool runs);
    void Face(TowardOfEngine toward);
    void CheckIfStoppedMoving();
    void OnStartToMove();
    void OnEnterStatic();
    void PlayMoveSE();

    AudioManager::LOOP_MOVE_SE_TYPE LoopMoveSE{};
    bool m_rolls = false; // or hovers: the armor rides on it without the bob of a stride
    float m_timeForStopMovingCheck = 0.75f;
    float m_SpriteAdjustLength = 0.73f; // how high it floats while it is not installed

    int m_maxCarryWeight = 0;
    float m_maxSpeed = 1;
    float m_minSpeed = 1;
    float m_curMoveSpeed = 0;

    engine::Vec2 m_stick;
    engine::Vec2 m_inputMoveVec;
    engine::Vec2 m_LastNotZeroInputMoveVec;
    float m_hvMaxSpeed = 0; // the larger component of the direction
    TowardOfEngine m_engineToward = TowardOfEngine::Right;
    StateOfMovement m_movementState = StateOfMovement::Static;
    std::optional<float> m_passedSMCheckTime; // since the halt, until it counts as standing
    float m_keepMovingTime = 0;
    float m_keepStaticTime = 0;
    engine::SpawnRef<SoundEffectObj> m_SpawnedMoveSE;
};

class SingleWheel final : public BasicEngine {};

// An engine that stalls now and then.
class Dish final : public BasicEngine {
public:
    static void Describe(engine::Fields<Dish>& fields);

    void SpecialInitAction() override;
    void SpecialUnloadAction() override;

private:
    engine::Routine StallNowAndThen();

    engine::Ref<engine::SceneObject> SlowDownBuffPre;
    float EffectLastTime = 0;
    float EffectValue = 0;
    float EffectChance = 0;
    float MinCheckBreak = 0; // seconds
    float MaxCheckBreak = 0;

    engine::SpawnRef<Buff> m_SpawnedBuff;
    engine::RoutineHandle m_CheckCoro;
};
