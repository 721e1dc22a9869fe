#pragma once

#include "abilities/ability_action.h"
#include "game/effects/effect_anim_event.h"

class AbActGetHealed;
class Buff;
class RebornBracketAnimEvent;

// Saves the player from a deadly blow: the mecha stands still and untouchable at its last point,
// while a bracket comes down on it, repairs it and lets it go.
class AbActPlayerReborn : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActPlayerReborn>& fields);

    // The clip of the bracket calls them in this order. Each makes up for those that were left out.
    void OnBracketLand() { GoOnTo(Step::Landed); }
    void CompleteHealing() { GoOnTo(Step::Healed); }
    void RecycleBracket() { GoOnTo(Step::Over); }

    engine::Ref<engine::SceneObject> RebornEffectPre; // with the relay on its sprite
    engine::Ref<BasicAbAction> LaunchSingleProAct;    // at the landing
    engine::Ref<AbActGetHealed> HealAction;

private:
    enum class Step { Falling, Landed, Healed, Over };

    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnOwnerGetHeal;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void Undo() override { LetGo(); }

    void CallTheBracket();
    RebornBracketAnimEvent* Relay() const;
    void GoOnTo(Step step);
    void Repair();
    void LetGo();

    Step m_step = Step::Over;
    engine::SpawnRef<Buff> InvBuff;
    engine::SpawnRef<EffectAnimObj> m_bracket;
};

// Hands the events of the bracket's clip on to the action that has called it.
class RebornBracketAnimEvent : public EffectAnimEvent {
public:
    static void Describe(engine::Fields<RebornBracketAnimEvent>& fields);

    void AssignObj(AbActPlayerReborn* act) { PlayerRebornAct = act; }

    void OnBracketLand();
    void OnCompleteHealing();
    void OnRecycleBracket();

    void OnDespawned() override { OnRecycleBracket(); } // whoever ends it, the player goes free

private:
    engine::SpawnRef<AbActPlayerReborn> PlayerRebornAct;
};
