#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

class SoundEffectObj;

// A guard: while the player knows it, the next shot that hits is voided, and that ends it.
class SuperDefendHelper : public engine::Component {
public:
    enum class TypeOfJudgement { AllHitVec, FixedAngle }; // the second one never passes
    static void Describe(engine::Fields<SuperDefendHelper>& fields);

    // Where the shot came from and where it struck. Loses its listeners when the guard ends.
    engine::Signal<engine::Vec3, engine::Vec3> SuperDefendEvent;

    void StartSuperDefendJudge(Player& player);
    void StopSuperDefendJudge();

    // The player asks its guards, and lets the first that passes take the shot.
    bool CheckIfPassCondition() const { return JudgementType == TypeOfJudgement::AllHitVec; }
    void ExecuteRelativeFunc(const AbstractProjectile& projectile);

    void OnDespawned() override { StopSuperDefendJudge(); }

    TypeOfJudgement JudgementType = TypeOfJudgement::AllHitVec;

private:
    engine::SpawnRef<Player> m_player;
};

// Raises a guard, and lowers it when it is stopped.
class SuperDefendAction : public BasicAbAction {
public:
    static void Describe(engine::Fields<SuperDefendAction>& fields);

    engine::Ref<SuperDefendHelper> SDH;

protected:
    bool CheckSpecificExtraCond() override { return MyPlayer && SDH; }
    void ExecuteAction() override { SDH->StartSuperDefendJudge(*MyPlayer); }
    void StopWork() override { UndoOnce(); }
    void Undo() override { SDH->StopSuperDefendJudge(); }
};

// For some seconds, in which it cannot be run again.
class AbActSuperDefendForSecs : public SuperDefendAction {
public:
    static void Describe(engine::Fields<AbActSuperDefendForSecs>& fields);

    void InitAbActSDForSecs(float exeChance, float lastTime);

    float LastTime = 0;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    engine::Routine FailInTime();

    engine::RoutineHandle m_timer;
};

// Until it has voided a shot. Then time holds its breath, and the answer follows.
class AbActToggleSuperDefend : public SuperDefendAction {
public:
    static void Describe(engine::Fields<AbActToggleSuperDefend>& fields);

    engine::Ref<BasicAbAction> ActOnSDSuccess;
    engine::Ref<engine::SceneObject> DefendEffect;
    engine::Ref<SoundEffectObj> DefendSFXPre;
    engine::Ref<engine::SceneObject> EffectPos; // without it there is neither
    float TimeSlowScaleV = 0.1f;
    float TimeSlowTime = 0.03f;
    float TimeUpScaleV = 1.5f;
    float TimeUpTime = 0.4f;

private:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void OnDefendSuccess(engine::Vec3 hitFromVec, engine::Vec3 hitPos);
};
