/*
 * Gathers in one class what the mecha is made of, what it may do and who hears of it. Other code
 * reads parts, mass and electricity through notifiable values, changes them through methods such
 * as AdjustCurElecV, and follows events through signals and lists of passives. Whether it is free
 * to act hangs on one shared list of bans. A player is made through Create and reached through
 * Current; its helper components exist once it is assembled and must not be used before.
 */
#pragma once

#include "abilities/trigger_types.h"
#include "actors/ava_with_inde_weapon.h"
#include "actors/player/jam_watch.h"
#include "actors/player/player_stats.h"
#include "actors/player/special_key.h"
#include "data/definitions/enums.h"
#include "data/tables/mecha_surroundings.h"

#include <array>
#include <map>
#include <optional>
#include <set>

// Names alone suffice for references and pointers; code that uses one of these types must include
// its header itself.
class AbilityComponent;
class ArmorSkillAimComponent;
class BasicArmor;
class BasicBEActiveAb;
class BasicCore;
class BasicEngine;
class CameraController;
class FakePlayerImage;
class InteractiveObj;
class PlayerSpecialStateEffect;
class PropertyBuff;
class RadarDetecter;
class SoundEffectObj;
class SuperDefendHelper;
class WeaponAimComponent;
// An enum class has int beneath it by default, so it can be declared here without its values.
enum class LevelOfAAb;
enum class PartOfGame;

// The mecha that the player pilots. There is one in the main level, put together from armor,
// engine, core and two weapons; between runs it is reset, never destroyed.
class Player : public AvaWithIndeWeapon, public PlayerStats, public ZoDirovu::Data::IMechaOwner {
public:
    using EquipmentInstallSlot = ::EquipmentInstallSlot;
    using SPECIAL_KEY_FUNC_TYPE = ::SPECIAL_KEY_FUNC_TYPE;
    using SUPER_COOL_STATE = ::SUPER_COOL_STATE;
    using PlayerTotalActPermit = ::PlayerTotalActPermit;
    using StateOfPlayerMove = ::StateOfPlayerMove;
    using StateOfReleaseAAb = ::StateOfReleaseAAb;
    using OptionalId = std::optional<uint32_t>;
    using Template = engine::Ref<engine::SceneObject>;
    using Passives = Kelvane::LiveList<BasicPassiveAbility>;

    static constexpr float WeaponRotAccMultiplier = 4;
    static constexpr float k_lowStructCautionEffectActiveThreshold = 0.3f;

    // Static, so that listeners can connect before there is a player and go on hearing of later
    // ones.
    static inline engine::Signal<Player&> OnCreatedNew;
    // Carries the damage; MechaCarriage skips values of zero or less, and a new listener should
    // expect them too.
    static inline engine::Signal<int> OnTookDamage;
    static inline engine::Signal<Player&> OnDie;  // death begins
    static inline engine::Signal<Player&> OnDied; // and is complete

    // OnDespawned clears the first four of these, so a listener must connect again to the next
    // player; ForEachPlayer serves for that.
    engine::Signal<BasicWeapon&> OnCurrentWeaponChangedHeatValue;
    engine::Signal<BasicWeapon&> OnCurrentWeaponChangedHeatState;
    engine::Signal<BasicBEActiveAb&> OnReleaseSkill;
    engine::Signal<SPECIAL_KEY_FUNC_TYPE> OnTriggerSpecialKeyFunc;
    engine::Signal<SPECIAL_KEY_FUNC_TYPE> OnChangedSpecialKeyFunc;
    engine::Signal<> OnPlayerOutOfCombat;
    engine::Signal<> OnHideCompleteEvent, OnShowCompleteEvent; // for the next time only

    Player();
    ~Player() override;
    static void Describe(engine::Fields<Player>& fields);

    // Needs the main level, whose pool it spawns from. Listeners of OnCreatedNew have run by the
    // time it returns.
    static Player& Create(engine::Vec3 position);
    // Set early in Create, so the player may still be in the middle of its assembly;
    // CharacterInitCompleted tells when that is over.
    static Player* Current() { return s_current.Get(); } // absent outside of the main level
    // Calls it for the player that there is, and for each new one.
    static void ForEachPlayer(engine::ListenerOwner owner, std::function<void(Player&)> bind);

    // From the template
    engine::Ref<engine::SceneObject> CameraPos, HeatBarTrans, ArmorPos, EnginePos, CorePos;
    engine::Ref<engine::SceneObject> EquipmentLocPAbInsGroup;
    engine::Ref<RadarDetecter> MyRadar; // for enemies nearby; whoever needs them starts it
    // What MyRadar found last; it may be out of date between two updates.
    std::vector<engine::SpawnRef<engine::SceneObject>> SearchedTargetList;
    Template WChargeCompleteEffectPre;

    StateOfPlayerMove PlayerMoveState = StateOfPlayerMove::Idle;
    StateOfReleaseAAb ReleaseAAbState = StateOfReleaseAAb::None;
    bool SpdUpAfterClear = false; // faster between fights
    void HurryBetweenFights();    // if it may
    void StopHurrying();
    // Goes through the instance of the main level, so it may not be called without one.
    CameraController& MyCamera() const;

    // ---- Its parts (player_equipment.cpp)

    Kelvane::ReferenceNotifiableValue<BasicArmor> ListenableArmorMode;
    Kelvane::ReferenceNotifiableValue<BasicEngine> ListenableEngineMode;
    // Null while no armor is installed, so check it before use, as MechaGlimpse does.
    BasicArmor* ArmorMode() const { return ListenableArmorMode; }
    BasicEngine* EngineMode() const { return ListenableEngineMode; }
    // A plain reference without listeners: a change of the core is not announced in the way that
    // those of armor and engine are.
    BasicCore* CoreMode() const { return m_coreMode.Get(); }
    engine::Animator* ArmorAnim() const;
    engine::Animator* EngineAnim() const;

    Equipment* GetInstalledEqupment(EquipmentInstallSlot slot) const;
    std::vector<Equipment*> InstalledEquipments() const;
    std::map<EquipmentInstallSlot, OptionalId> InstallSlotToId() const;
    static EquipmentInstallSlot ConvertEquipmentTypeToInstallSlot(ZoDirovu::EquipmentType type,
                                                                  int weaponSlot = 0);

    void InstallNonWeaponEquipment(const std::vector<uint32_t>& ids);
    // A weapon that stays in the other slot is refused.
    void InstallWeapon(OptionalId slot1WeaponId, OptionalId slot2WeaponId);
    // The short form with the flag set: original equipment is wanted where a slot would be left
    // empty.
    void UninstallEquipment(const std::vector<OptionalId>& ids) { UninstallEquipment(true, ids); }
    void UninstallEquipment(bool provideOriginEquipmentIfNull, const std::vector<OptionalId>& ids);
    void UninstallAllEquipments(); // that were found
    void ReplaceArmorAndEngine() override;
    void ReactiveAllSpeicalInitAction();
    void MakeAnew(uint32_t id); // installed or not: a part keeps the look that it was made with

    std::set<uint32_t> InventoryEquipmentIds() const; // without the parts of other mechas
    // The ids form a set, so picking one twice changes nothing. This fills the inventory and
    // installs nothing.
    void PickEquipment(uint32_t id) { m_inventoryEquipmentIds.insert(id); }
    void DestoryEquipment(uint32_t id);

    ::AbilityComponent& AbilityComponent() const { return *m_abilityComp; }
    // Assemble fills the pointers behind these accessors; on a player that is not assembled yet
    // they would dereference null.
    WeaponAimComponent& WeaponAimControlComp() const { return *m_weaponAimCtrl; }
    ArmorSkillAimComponent& ArmorSkillAimControlComp() const { return *m_armorSkillAimCtrl; }
    Enemy* FindNearestEnemy() const; // of its room; one that draws no aim only when none does

    // ---- Load, shield and stats (player_properties.cpp)

    struct MassEstimate {
        // Belongs to a choice of equipment that is merely looked at: EstimateMass is const and
        // installs nothing.
        int mass, shieldLoss, carryWeight;
    };

    Kelvane::IntNotifiableValue ListenableTotalMass;
    int TotalMass() const { return ListenableTotalMass; }
    // At 0.25, a top speed of 8 would come down to 6.
    float MoveSpeedPunishRate = 0; // the share of the top speed that the load takes away
    void UpdateTotalMass();
    // Has to follow a change of mass: RenewAbilityComponent calls it right after it has taken the
    // mass of the abilities away.
    void CalculateMoveSpeedPunishment();
    // Takes negative values too: RemoveMassFromAbility(5) arrives here as -5. To undo an addition,
    // give the same number back.
    void AddMassFromTalentPool(int massValue);
    void RemoveMassFromAbility(int massValue) { AddMassFromTalentPool(-massValue); }
    MassEstimate EstimateMass(OptionalId w1, OptionalId w2,
                              const std::vector<OptionalId>& equipmentIdsExceptWeapon);
    // The carry weight when that buff works with another value than before.
    int CalculateExpectPayload(const PropertyBuff& payloadBuff, float effectValue,
                               float lastEffectValue) const;
    int CorrectMaxShieldUpperLimit(int maxShield) const;

    void UpdatePropByArmor(const BasicArmor& armor);
    void UpdatePropByEngine(const BasicEngine& engine);

    int AddShieldOnce(int shieldNum); // gives back what was asked, whatever there was room for
    void UnloadShield(int num);
    int CalculateAddToMaxShieldNum(int expectMaxShield = -1) const; // what is missing, at most that
    void AdjustCurShieldV(int targetV);
    void AdjustCurStructV(int targetV);
    void SetArmorFullStruct();
    void CalculateHPRate() override;

    LevelOfAAb CurAAbLevel() const;

    // Call such a method after the rate in question was set, as ForgetGainedRates does, so that
    // the stat follows it.
    void EffectOnMoveSpeed() override;
    void EffectOnDmgVoidRate() override;
    void EffectOnMaxShieldV() override;
    void EffectOnMaxStructV() override;
    void EffectOnHeatIncrease();
    void EffectOnOverHeatTimeTake();
    void EffectOnRecoverFromSuperHeatTime();
    void EffectOnChargeTime();
    void EffectOnElecMaxLim();
    void EffectOnMaxCarryWeight();
    void EffectOnAAbStrength();
    // These add, and take back what is negative.
    void EffectOnAdditShieldCount(int value);
    // Adding 0.2 is undone by -0.2, so the caller must remember what it has added.
    void EffectOnAdditShieldValuePercent(float value);
    void EffectOnArmorPAbCDValueParam(int value);
    void EffectOnArmorPAbCDPercentParam(float value);
    void EffectOnEnginePAbCDValueParam(int value);
    void EffectOnEnginePAbPercentParam(float value);

    // ---- Electricity and heat (player_power.cpp)

    Kelvane::FloatNotifiableValue ListenableElectricityValue{25};
    float ElectricityValue() const { return ListenableElectricityValue; }
    // With a limit of 100 and 30 left it gives 70. It is below zero while the limit lies under the
    // current value.
    float CurLostElecV() const { return CurElecMaxLim - ElectricityValue(); }
    // Takes the value to reach and not a change; RecoverElecOnce and CostElectricity work out that
    // target and both pass through here.
    void AdjustCurElecV(float targetV);
    void RecoverElecOnce(float value) { AdjustCurElecV(ElectricityValue() + value); }
    // With 10 left, a cost of 25 asks AdjustCurElecV for -15, so whether it can be afforded must
    // be settled before the call.
    void CostElectricity(float value) { AdjustCurElecV(ElectricityValue() - value); }
    void CheckCurElecValue();

    Kelvane::BoolNotifiableValue ListenableActDissHeatIsCD;
    bool ActDissHeatIsCD() const { return ListenableActDissHeatIsCD; }
    void ActiveDissCurWeaponHeat();
    void ChangeCurActiveCoolPassedCD(float targetTime);
    void OverheatCurWeapon();

    float KeepNonOverHeatTime = 0; // the weapons count these two
    int CurLostHeatValue = 0;
    bool m_HasTriggerSuperHeatPAb = false;
    void CheckWeaponHeatState(); // tells its passives when both are overheated
    void CheckDebuffWhenOverHeat();
    void CheckAndToggleOHParticle();
    void MakeAllWeaponExitOH();

    // True while the list is empty. With two passives in it, removing one is not enough to bring
    // the damage back.
    bool IfOpenOHSelfDmg() const { return PreventOHDmgPAbList.IsEmpty(); }
    void AddNewElementToPreventOHDmg(BasicPassiveAbility& pab);
    void RemoveElementOfPreventOHDmg(BasicPassiveAbility& pab) { PreventOHDmgPAbList.Remove(pab); }

    SUPER_COOL_STATE SuperCoolState() const { return m_SuperCoolState; }
    void ChangeSuperCoolState(SUPER_COOL_STATE newState);
    // A count and not a flag, so that several sources can switch the effect on at once. Each true
    // needs its own false, or the count does not return to zero.
    void ChangeSuperHeatEffectPer(bool trigger) { m_AbleOverHeatEffectCount += trigger ? 1 : -1; }

    // ---- Orders (player_keys.cpp)

    bool CanProcessKeyFunc() const; // it takes orders to fight
    bool CanSwitchWeapon() const override;
    void ClickNormalKeyFunc();
    // Holding repeats the click, so a held key and a fresh press take the same path.
    void HoldNormalKeyFunc() { ClickNormalKeyFunc(); }
    void TriggerExtraFuncOnWeaponFire(); // automata and parts that fire along
    void ToggleOnTriggerExtraFuncOnWeaponFire();
    void ToggleOffTriggerExtraFuncOnWeaponFire() { m_coroExtraFuncOnWeapon.Stop(); }

    void ClickSpecialKeyFunc();
    void HoldSpecialKeyFunc();
    bool SpecialKeyCond() const;
    SPECIAL_KEY_FUNC_TYPE GetCurrentSpecialFuncType() const { return m_specialKey.Function(); }
    // Hands on the key's Cooldown, whereas SpecialKeyCDPercent hands on its CooldownPassed; mind
    // which of the two is wanted.
    float GetPassedSpecialKeyCDTime() const { return m_specialKey.Cooldown(); }
    float SpecialKeyCDPercent() const { return m_specialKey.CooldownPassed(); }
    float SpecialKeyReadyIn() const; // seconds, whatever its function
    void OverrideSpeKeyFun(SPECIAL_KEY_FUNC_TYPE newType);
    bool RemoveSpeKeyFunc(SPECIAL_KEY_FUNC_TYPE type);

    // Bans count: each requester lifts as many as it has placed.
    const Kelvane::BanList& BanActPermitObjList() const { return m_actBans; }
    // Worked out from the bans at each call and not stored, so it cannot drift away from
    // IsFreeToAct.
    PlayerTotalActPermit PlayerTotalActPermitState() const {
        return IsFreeToAct() ? PlayerTotalActPermit::Free : PlayerTotalActPermit::BanAll;
    }
    // One ban is enough: with two in the list and one of them lifted, it still may not act.
    bool IsFreeToAct() const { return m_actBans.IsEmpty(); }
    // A flag beside the list of bans; whether the mecha may act is answered by IsFreeToAct.
    bool IsBanActByMap() const { return m_isBanActByMap; }
    // The source tells whose ban it is: lift it with the same object that has placed it.
    void TogglePlayerActionPermit(bool allow, const engine::SceneObject& sourceObj);
    void TogglePlayerActionPermitByMap(bool allow, const engine::SceneObject& gameObject);
    // Drops the bans of all requesters at once, also of those that still count on theirs.
    void ClearAllActBan() { m_actBans.Clear(); }

    void SuspendAllBehaviour() override;
    void SuspendAllActiveSkill();
    void BanAllBehaviourByBuff(Buff& buff) override;
    void RecoverAllBehavByB(Buff& buff) override;
    void BanCanMoveByGo(engine::SceneObject& go) override;
    void BanFireByGo(engine::SceneObject& go) override;
    void RecoverCanFireByGo(engine::SceneObject& go) override;
    void JudgeIsShutDown() override;

    // While a machine or a seller works on it.
    void EnterEquipmentActionMode(engine::SceneObject& mlm);
    void ExitEquipmentActionMode(engine::SceneObject& mlm);

    InteractiveObj* CurInteractObj() const { return m_CurInteractObj.Get(); }
    void SetCurInteractObj(InteractiveObj& obj);
    void RemoveInteractObj(InteractiveObj& obj);
    void ForgetInteractObj(InteractiveObj& obj); // if it knows it at all
    // OnFrame comes here for the key after it has ruled out bans, dialogs, windows and stopped
    // time.
    void InteractAction();
    void SwitchLNCInteractObj();

    // ---- Walking and being carried (player_movement.cpp)

    void Move(engine::Vec2 input) override;
    void StopMoving() override;
    void JudgeCanMove() override;
    void BeForcedKeepMoving(engine::Vec2 vec, float velocity) override;
    void AutoMove(engine::Vec3 targetPos, float moveTime, std::optional<CharacterToward> toward);
    void SetWalkAnimator();
    void SetIdelAnimator();
    void SetLockedAnimator();
    void StopMovingSE();

    void AssignNewPosition(engine::Vec3 position) override;
    void SetPlayerAtZeroPos() { AssignNewPosition({}); }
    void TransToRoom(DungeonRoom* room) override;
    void OnPlayerLeaveCurRoom();

    // ---- Hits, death and the way home (player_damage.cpp)

    bool IfSuccessSDThisHit = false; // a super defend has voided the last shot
    int KilledEnemyCount = 0;

    void GetHittedJudgement(const SourceRef& source, const HitInfo& hit) override;
    void Hurt(const SourceRef& source, const HitInfo& hit) override;
    void DirectHurt(int dmgValue); // past all reductions and passives
    void BeHealed(const SourceRef& source, TypeOfDmgOrHeal healType, int value) override;
    void AddNewSuperDefendHelper(SuperDefendHelper& sdh);
    void RemoveSuperDefendHelper(SuperDefendHelper& sdh);
    void TriggerOnShieldHurtPAb(const SourceRef& source, int damage) override;

    void Death() override;
    void EnterDyingInLogic() override;
    void ActionBeforeRespawn();
    void OnStageComplete(PartOfGame gamepart, bool recoverToBest);
    void RecoverToBestState(bool ifMaxShield) override;

    // ---- Its automata (player_movement.cpp)

    Kelvane::LiveList<Automata> MyAutomataList; // a few: those of one kind are picked when needed
    bool IfHasAm() const { return !MyAutomataList.IsEmpty(); }
    void OnSummonMyAutomata(Automata& am);
    void OnRecycleMyAutomata(Automata& am);
    void PlaceAllAmBackToPlayer();
    void AmActionOnOwnerEnterNewRoom();
    void DespawnAllMyAutomata();

    // ---- What its passives hear of (player_hooks.cpp)

    void TakeCreditFor(BasicAvatar& victim) override;
    void TriggerOnKillPAb(BasicAvatar& killed);
    void TriggerOnStoreWeaponPAb(BasicWeapon& weapon);
    void TriggerOnOpenWeaponPAb(BasicWeapon& weapon);
    void TriggerOnEquipOneWeapon();
    void TriggerOnReleaseSkillPAb(BodyEquipment& gear, float elecCost);
    void TriggerOnActiveArmorSkillPAb(BodyEquipment& gear, float elecCost);
    void TriggerOnActiveEngineSkillPAb(BodyEquipment& gear, float elecCost);
    void TriggerOnActiveAnyGearSkill(BodyEquipment& gear, float elecCost);
    void TriggerOnEnterOverHeatPAb(BasicWeapon& weapon);
    void TriggerOnActiveDissHeat();
    void TriggerOnPassiveDissHeat();
    void TriggerOnInAnyDissHeat(); // without chance, cooldown and conditions
    void TriggerOnFlameDotPerHop(Enemy& enemyInDot);
    void TriggerOnFlameDotEnd(Enemy& enemyInDot);
    void TriggerOnAmDealDmgPAb(Automata& am, BasicAvatar& target, int damage,
                               engine::Vec3 position);
    void TriggerOnEnterUnexpRoomPAb();
    void TriggerOnPlayerEnterRoomCombat();
    void TriggerOnPlayerOutOfCombat();

    // From here on the methods come in pairs for states that last, where those above tell of
    // single moments; each Start needs its Stop.
    void StartOnLastOverHeatPAb(BasicWeapon& weapon);
    void StopOnLastOverHeatPAb();
    void StartOnWeaponChargePAb();
    void StopOnWeaponChargePAb();
    void StartOnWeaponKeepFirePAb();
    void StopWeaponKeepFirePAb();
    void StartOnKeepMovingPAb();
    void StopOnKeepMovingPAb();
    void StartOnKeepStaticPAb();
    void StopOnKeepStaticPAb();
    void StartOnRoomInBattlePAb();
    void StopOnRoomInBattlePAb();
    void StartOnPlayerInOutOfCombat();
    void StopOnPlayerInOutOfCombat();

    // Long-term passives that count something on the player, and count anew when it has changed.
    void AddToCountList(TypeOfLTWPropWork counted, BasicPassiveAbility& pab);
    // Needs the same kind of value that the passive was added under, as there is one list for each
    // kind.
    void RemoveFromCountList(TypeOfLTWPropWork counted, BasicPassiveAbility& pab);
    void Recount(TypeOfLTWPropWork counted);
    // This and the next ones each name one value for Recount. Call them after the value has
    // changed, or the passives count the old one.
    void TriggerLTWPAbByShieldNum() { Recount(TypeOfLTWPropWork::LayersByCurShieldV); }
    void TriggerLTWPAbByStructV() { Recount(TypeOfLTWPropWork::LayersByCurStructV); }
    void TriggerLTWPAbByKillEnemy() { Recount(TypeOfLTWPropWork::LayersByKillEnemy); }
    void TriggerLTWPAbByWeaponNum() { Recount(TypeOfLTWPropWork::ToggleByWeaponNum); }
    void TriggerLTWPAbByNonOHTime() { Recount(TypeOfLTWPropWork::LayersByNonOHTime); }
    void TriggerLTWPAbByCurLostHeat() { Recount(TypeOfLTWPropWork::LayersByCurLostHeat); }
    void TriggerLTWPAbByPayloadPercent() { Recount(TypeOfLTWPropWork::LayerByPayloadPercent); }

    // Enters a passive under one trigger. RemovePAb needs the same trigger again to find it.
    void AddPAb(TypeOfTriggerAction trigger, BasicPassiveAbility& pab) override;
    void RemovePAb(TypeOfTriggerAction trigger, BasicPassiveAbility& pab) override;
    // For the passives of one trigger, also those that come later. Rates add up.
    void UpdateTargetPAbCD(TypeOfTriggerAction type, float rate);

    // What is allowed for as long as any passive stands in its list.
    Passives ProBouncePAbList, ProThroughPAbList, WeaponAimLaserList;
    bool AbleWeaponAimLaser() const { return !WeaponAimLaserList.IsEmpty(); }

    // ---- What is seen and heard of it (player_looks.cpp)

    void AssignAvaToward(CharacterToward toward) override;
    void FlipBodyByToward(int typeIndex) override;
    void BodyPartSpriteCorrect(CharacterToward toward) override;
    // A factor that mirrors offsets along x: a reach of 0.3 becomes -0.3 when it faces left.
    // Whatever is not Right counts as left.
    float Side() const { return CharaToward == CharacterToward::Right ? 1 : -1; }
    // Repeats the correction for the facing it already has, so that the parts are put right
    // without a turn.
    void CheckSpriteDisplay() { BodyPartSpriteCorrect(CharaToward); }
    void UpdateSpriteRenderSort(int order) override;
    void MoveOutRenderSort(); // below the floor, while it is carried
    void MoveInRenderSort();
    void ToggleWeaponRotHUD(bool allow); // the mark of its aim; bans count

    void HideCharacter() override;
    void ShowCharacter() override;
    void HideCharacter(float time) override;
    void ShowCharacter(float time) override;
    // The exchange empties the signal before the listeners are called, so one that connects again
    // during the call waits for the next time and is not lost.
    void TriggerOnHideCompleteEvent() { std::exchange(OnHideCompleteEvent, {}).Raise(); }
    void TriggerOnShowCompleteEvent() { std::exchange(OnShowCompleteEvent, {}).Raise(); }

    void ColorFlashOnHited();
    void CancleColorFlashOnHited();
    void EnableShutDownVisionEffect() override;
    void DisableShutDownVisionEffect() override;
    void EnableUnstoppableVisionEffect() override;
    void DisableUnstoppableVisionEffect() override;
    void StartRedFlashOnDeath();
    void StopRedFlashOnDeath();

    void SpawnNormalFakeImageOnce(int originAlpha, float lastTime, bool ifFade); // alpha to 255
    void SpawnColorFakeImageOnce(engine::Color imageColor, int originAlpha, float lastTime,
                                 bool ifFade);
    // Several requesters may want the trail at once, so each must switch it off under the same
    // object that it switched it on with.
    void ToggleSpawnFakeImageFlag(const engine::SceneObject& requester, bool on); // a trail of them

    void PlayWeaponTransformSound();
    void StopWeaponTransformSound();
    void PlayOverHeatSound();
    void PlayDissHeatSound();
    void PlayDissHeatEffect();

    std::vector<std::string> UpdatePropertytoPass() const; // its stats as texts

    // ---- Its life (player.cpp)

    void PreInitPropertyData() override;
    void InitAvatar() override;
    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    enum class Parts { BodyAndHand, BodyAndWeapons, All };

    // Those that are there: armor and engine first.
    void ForEachPart(Parts parts, const std::function<void(Equipment&)>& call) const;
    void ForEachBodyPart(const std::function<void(BodyEquipment&)>& call) const;
    void ForEachWeapon(const std::function<void(BasicWeapon&)>& call) const;

    // Create calls it for each life. Its order matters: base values, aim components, equipment,
    // and then InitAvatar, which reads the weapon in hand.
    void Assemble();
    // Replaces the component together with its passives, sets the mass gained from abilities to
    // zero and works out the loss of speed again. It runs at assembly and whenever the born place
    // has been entered.
    void RenewAbilityComponent();
    void PutInto(EquipmentInstallSlot slot, Equipment* part);
    void Replace(EquipmentInstallSlot slot, uint32_t id);
    void Vacate(EquipmentInstallSlot slot);
    void AfterInstall();
    void CountWeapons();
    void ProvideOriginWeapons();
    void RefillInventory();

    void UpdateExtraShields();
    // At least and not equal, so that it also counts as full when the limit has dropped below the
    // value.
    bool IsFullyCharged() const { return ElectricityValue() >= CurElecMaxLim; }
    void AutoRecoverElectricity();
    void RecountElectricity();
    void CheckAndSpawnCommonElecSkillEffect();
    void CheckRobSysDissHeatCD();
    void RaiseSkillLevel();
    engine::Routine FireExtrasInEachFrame();

    engine::Routine EnterAndStand();
    void SetBodyAnimBool(std::string_view name, bool value);
    void FlipEngine(CharacterToward toward);

    SuperDefendHelper* ReadyGuard() const;
    bool CheckAndExeSuperDefend(const SourceRef& source);
    // A guard that stands ready forbids the hit back, so the condition holds when there is none.
    bool CheckSecCondtOfHitBack() override { return !ReadyGuard(); }
    void OnShieldTotallyBroken();
    void EndWhateverRuns();
    void LiftBansOfTheRun();

    void TellOfWeapon(TypeOfTriggerAction trigger, BasicWeapon& weapon);
    void TellOfSkill(TypeOfTriggerAction trigger, BodyEquipment& gear, float elecCost);
    void TellOfAutomata(TypeOfTriggerAction trigger, Automata& am);

    void PlaceWeaponRotHUD() const;
    // The pointer to a member chooses the kind of flash: a method of Equipment that takes one bool
    // and returns nothing fits.
    void ToggleFlash(void (Equipment::*toggle)(bool), bool flashes);
    EffectAnimObj& AttachEffect(const engine::SceneObject& effectPre, TypeOfEffectRenderSort sort);
    // OnFrame calls it while the mecha is free to act, so a ban interrupts the trail as well.
    void LeaveAfterimages();
    FakePlayerImage& SpawnFakeImage() const;

    // One for the whole class and not for each object: the next Create overwrites it.
    static inline engine::Ref<Player> s_current;

    // From the template
    engine::Ref<PlayerSpecialStateEffect> SuperCoolEffect, SuperHeatEffect;
    Template FullElecEffectPre, DissHeatEffectPre;
    std::vector<engine::Ref<engine::SceneObject>> OHSmokeParticleList;
    engine::Ref<engine::SceneObject> OHParticleOriginTrans;
    std::vector<engine::Ref<SoundEffectObj>> WeaponTransSoundPreList;
    engine::Ref<SoundEffectObj> OverHeatSoundPre, DissHeatSoundPre;
    Template m_ActiveSkillLvBuff;
    float m_ActiveSkillLvEffectTime = 3;
    engine::Ref<FakePlayerImage> FakePlayerImagePre;
    float ContinueFakeImageBreakTime = 0.07f;

    engine::Ref<BasicCore> m_coreMode;
    std::set<uint32_t> m_inventoryEquipmentIds;
    // RenewAbilityComponent sets it to zero, so this mass lasts no longer than the component that
    // it came with.
    int m_extraMassFromAbility = 0;
    // Replaced while the player lives on: a reference taken from AbilityComponent() must not be
    // kept beyond the next arrival at the born place.
    std::unique_ptr<::AbilityComponent> m_abilityComp;
    // Assemble builds this and the next one anew in each life, before the equipment goes in.
    std::unique_ptr<WeaponAimComponent> m_weaponAimCtrl;
    std::unique_ptr<ArmorSkillAimComponent> m_armorSkillAimCtrl;

    float m_AutoRecoverEPAbPassedTime = 0;
    engine::SpawnRef<EffectAnimObj> m_fullElecEffect;
    float m_passTimeOfActDissHeatCD = 0;
    engine::SpawnRef<Buff> m_WRotSpdDebuffInOH, m_SpawnedOutBattleSpdBuff;
    Passives PreventOHDmgPAbList;
    SUPER_COOL_STATE m_SuperCoolState = SUPER_COOL_STATE::NORMAL_HEATING;
    int m_AbleOverHeatEffectCount = 0;

    SpecialKey m_specialKey;
    engine::RoutineHandle m_coroExtraFuncOnWeapon;
    Kelvane::BanList m_actBans;
    bool m_isBanActByMap = false;
    engine::Ref<InteractiveObj> m_CurInteractObj, m_LastInteractObj;

    engine::Tween m_autoMove;
    JamWatch m_jamWatch;
    Kelvane::LiveList<SuperDefendHelper> SuperDefendHelperList;

    // One list for each kind of counted value; a new kind needs k_countedValueCount to grow with
    // it.
    std::array<Passives, k_countedValueCount> m_countLists;
    // The braces start each sum at zero. It is kept in double while the rates are float, so that
    // adding and taking back leaves next to no remainder.
    std::array<double, k_triggerCount> m_PAbCDRateDic{};

    // Holds identities and not references: the requesters have to be told apart here, not called.
    std::vector<engine::Identity> CallForFakeImageObjList;
    float m_fakeImagePassedTime = 0;
    engine::SpawnRef<SoundEffectObj> m_TransSoundEffect;
};
