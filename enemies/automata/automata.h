#pragma once

#include "enemies/actor/behav_avatar.h"

class AbActSummonAm;
class AmAb_VirtualTypeMotion;
class BasicAmAbility;
class BasicBEActiveAb;
class Buff;
class Player;

// A machine that fights on the player's side for a while: a drone, a turret, a mine. It follows the
// player from room to room, and tells player and summoner when it comes and goes.
class Automata : public BehavAvatar {
public:
    enum class TotalClassOfAutomata {
        Virtual,      // floats, and nothing touches it
        Entity,       // walks, and can be hit
        VirtualEntity // floats or stands, and can be hit
    };
    enum class TypeOfSummoner { None, AbAction, BEAAb, Avatar };
    enum class TypeOfCallBack { ByTime, Mechanical };

    static void Describe(engine::Fields<Automata>& fields);

    bool TriggerOnSummonPAb() const { return m_TriggerOnSummonPAb; }
    bool FollowsPlayer() const; // floats at an anchor, and turns when the player does
    BehavAbility* AbilityAt(int index) const override;

    // The summoner is a summoning action, a skill, an avatar or a piece of equipment.
    virtual void InitAutomata(engine::Component& summoner);

    void SetPlaceNearToPlayer();
    void FlipWithPlayerToward();
    void ChangeVirtualAmTowardVec(engine::Vec3 towardV);
    void OnOwnerEnterNewRoom();
    void TriggerTheAbExecutionByPlayerAct();
    void OnCallOutAnimEnd();

    void GetAtkPropFromSelfOriProp() { UpdateAtkPropertyByEffect(); }
    void BeUpdatedByOutsideAtkProp(int dmg, float proSpd, float proLifeTime, float critChance,
                                   float hitF, float hitT);

    void InitMyHpBar() override;
    void EffectOnPerHitDamage() override;
    void GetHittedJudgement(const SourceRef& source, const HitInfo& hit) override;
    void ShowInvalidAtkTip() override;
    void ToggleSelfRigiCollider(bool isOn) override;
    void ToggleSelfLogicCollider(bool isOn) override;
    void EnterDyingInLogic() override;
    void TakeCreditFor(BasicAvatar& victim) override; // its player does

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    uint32_t AutomataID = 0;
    TotalClassOfAutomata AmTotalClass = TotalClassOfAutomata::Virtual;
    TypeOfCallBack CallBackType = TypeOfCallBack::ByTime;
    float AutomataLastTime = 0; // seconds, from its row
    float AmLastTimeLowerLim = 3;
    float AmLastTimeUpperLim = 300;
    bool IfPlayCallOutAnimOnReady = false;
    std::string CallOutAnimSName = "CallOut";
    bool IfRecycleOnOwnerEnterNewRoom = false;
    bool IfKeepAimToPlayerCursor = false;
    bool CanBeSearchedAsEnemyTarget = true;
    std::vector<engine::Ref<BasicAmAbility>> MyAbilityList;
    engine::Ref<AmAb_VirtualTypeMotion> VirtualAmMotionAb;
    engine::Ref<BasicAmAbility> AbExeByPlayerAction;

    TypeOfSummoner SummonerType = TypeOfSummoner::None;
    engine::SpawnRef<engine::SceneObject> Summoner;
    engine::SpawnRef<AbActSummonAm> RelativeAbAct;
    engine::SpawnRef<BasicBEActiveAb> RelativeBEAAb;
    engine::SpawnRef<BasicAvatar> RelativeAvatar;
    engine::SpawnRef<Player> RelativePlayer;

protected:
    void InitSpriteObjComponent() override;
    void InitRadarAsDefault() override;
    void InitMyAbilities() override;
    void ActiveComponent() override;
    void GetReadyToWork() override;
    void OnLifeTime() override;

    virtual void OnCallOutAnimEndFunc() {}

private:
    bool Floats() const { return AmTotalClass != TotalClassOfAutomata::Entity; }
    bool HasBody() const { return AmTotalClass != TotalClassOfAutomata::Virtual; }
    template <class Call> void ForEachAbility(Call call) const;

    void LinkWithSummoner(engine::Component& summoner);
    void CorrectPropertyValue();
    void StartFloating();
    void PlayCallOutAnim();
    void TakeLeave();
    engine::Routine DelyDead();

    bool m_TriggerOnSummonPAb = true;
    bool m_isInCallOut = false;
    engine::SpawnRef<Buff> InviBuffOnCallOut;
    float m_AmPassedTime = 0;
};

// A mine on legs. Its tree digs it in while nobody is near, and lets it run at whoever comes.
class Am_SpiderMine : public Automata {
public:
    enum class StateOfSpiderMine { Spider = 1, InGround };

    bool CheckSpecificStateByIndex(int index) const override {
        return index == int(SpiderMineState);
    }
    void ChangeCurSpecStateByIndex(int index) override;

protected:
    void GetReadyToWork() override;

private:
    StateOfSpiderMine SpiderMineState = StateOfSpiderMine::Spider;
};
