#pragma once

#include "equipment/equipment.h"
#include "equipment/weapon/weapon_heat.h"
#include "world/basic_gizmos.h"

class BasicWeaponFireAb;
class Effect_AimLaser;
class FirePositionDetect;

enum class StateOfWeaponWork { Idle, Firing, Transforming, Stored };

// How a weapon throws out spent shells; each of them draws its flight from these ranges.
struct ShellParam {
    engine::Ref<engine::SceneObject> BulletShellObj;
    engine::Ref<engine::SceneObject> ShellThrower;
    float MinHeightParam = 0, MaxHeightParam = 0;
    float MinRotateSpd = 0, MaxRotateSpd = 0;
    float MinOriginAngle = 0, MaxOriginAngle = 0;
    float ShellMinSpeed = 0, ShellMaxSpeed = 0;
    engine::Vec3 ShellSize{1, 1, 1};
    BasicGizmos::TypeOfExist ExistType{};
    float GizmosLifeTime = 0;

    static void Describe(engine::Fields<ShellParam>& fields);
};

// Every weapon of the mecha; its template makes it what it is. The firing stick presses its keys,
// its fire ability plays a clip, and the clip's event launches the shots, which heat it.
class BasicWeapon : public Equipment {
public:
    using StateOfWeaponWork = ::StateOfWeaponWork;
    using StateOfHeat = ::StateOfHeat;
    using FIRE_ACTION_TYPE = ZoDirovu::FIRE_ACTION_TYPE;
    using TypeOfWeapon = ZoDirovu::TypeOfWeapon;
    // With the next heat, the shot that would fill the weapon is overheated already.
    enum class HEAT_EFFECT_TIME { EFFECT_WITH_CUR_HEAT, EFFECT_WITH_NEXT_HEAT };

    static void Describe(engine::Fields<BasicWeapon>& fields);

    engine::Signal<> EventOnWeaponOpen; // at the next opening only

    EquipmentType TypeOfEquipment() const override { return EquipmentType::Weapon; }
    TypeOfWeapon WeaponType() const { return m_weaponType; }
    FIRE_ACTION_TYPE FireActionType() const { return m_fireActionType; }
    StateOfWeaponWork WeaponWorkState() const { return m_weaponWorkState; }
    bool IsInHand() const;
    bool WantsNewPress() const; // holding the key on does nothing more
    bool CanRotateNaturally() const { return m_canRotateNaturally; }
    BasicWeaponFireAb* MyFireAb() const { return m_myFireAb.Get(); }
    engine::SceneObject& DefFirePosition() const { return *m_defFirePosition; } // the muzzle
    const auto& OHEffectPointList() const { return m_OHEffectPointList; }

    // ---- Stats: each projectile brings its own values, and reads them back with the owner's
    // rates and limits.

    int CurDamage() const { return m_cur.damage; }
    void SetCurDamage(int damage) { m_cur.damage = damage; }
    float CurProSpeed() const { return m_cur.speed; }
    float CurProLifeTime() const { return m_ori.lifeTime; }
    float CurHeatIncrease() const { return m_cur.heat; }
    float CurCritChance() const { return m_cur.critChance; }
    float CurAccuracy() const { return m_cur.accuracy; } // degrees to either side
    float CurHitForceV() const { return m_cur.hitForce; }
    float CurHitBackTime() const { return m_cur.hitTime; }
    float CurAtkSpeed() const { return m_curAtkSpeed; } // seconds between two shots
    float ActualAtkSpeedRate() const { return m_actualAtkSpeedRate; }
    float CurOverHeatTime() const { return m_curOverHeatTime; }
    float CurrentHeatRecoveringTime() const { return m_curHeatRecoveringTime; }
    float OriRotateSpeed() const { return m_oriRotateSpeed; }
    float table_HeatInc() const { return m_table.heat; }
    float CalculateDPS() const { return float(m_ori.damage) / OriginAtkSpeed; }
    int BulletDamageCalc() const; // with a roll for a critical hit

    void BeUpdatedByPro(int dmg, float spd, float lifeTime, float heatIncreaseV, float critChance,
                        float accuracy, float hitForce, float hitTime);
    void GetDataFromOriTable();
    void UpdateWeaponAllProperty();
    void UpdatePerHitDamage();
    void UpdateProSpeed();
    void UpdateAtkSpeed();
    void UpdateCritChance();
    void UpdateAccuracy();
    void UpdateHitForce();
    void UpdateHitTime();
    void UpdateChargeTime();
    void UpdateHeatIncrease();
    void UpdateOverHeatTime();
    void UpdateRecoveringTime();

    void CorrectProToward(engine::SceneObject& trans) const;
    void CheckProTowardByAccuracy(AbstractProjectile& pro) const;

    // ---- Firing

    bool AbleToFire() const;
    void NormalKeyAction();
    void HoldNormalKeyAction();    // in every frame
    void ReleaseNormalKeyAction(); // interrupts the fire when the player takes no orders
    void InterruptFire();
    void StartFireAnimation(); // for a controller that fires by a parameter; ClearAnimator ends it
    void ClearAnimator();
    void BanFireByGo(engine::SceneObject& go);
    void RecoverCanFireByGo(engine::SceneObject& go);

    // It counts as firing from the event of a fire clip until a while after the last one's end.
    void EnterFireWorkState();
    void ExitFireWorkState();
    void EndKeepFiringPassives();
    void StartNonFireAnimTimer() { m_TimeAfterLastFireAnim = 0; }
    void ThrowShell(int shellNum);
    const ShellParam& CurShellParam() const { return ShellParamList.at(CurShellWorkIndex); }

    // ---- Heat

    StateOfHeat HeatState() const { return m_heat.State(); }
    float CurHeatValue() const { return m_heat.Value(); }
    float MaxHeat() const { return m_maxHeat; }
    float CurHeatRate() const { return CurHeatValue() / m_maxHeat; }
    float CurLostHeat() const { return m_maxHeat - CurHeatValue(); }
    float OverHeatCountDownTimer() const { return m_heat.SecondsLeftOf(StateOfHeat::OverHeat); }
    float RecovingFromOverHeatCountDownTimer() const {
        return m_heat.SecondsLeftOf(StateOfHeat::Recovering);
    }
    bool CanGetExtraHeatByOutside() const { return HeatState() != StateOfHeat::Recovering; }
    StateOfHeat ProCheckHeatState() const; // in which a projectile is fired now

    void IncreaseHeat() { m_heat.AddShot(); }
    void IncreaseHeat(float exHeatValue) { m_heat.AddFromOutside(exHeatValue, false); }
    // Cooling follows all heat from outside by itself.
    void GetExtraHeat(float extraHeatValue, bool clearOriHeatValue, bool triggerAutoCooling = true);
    void GetExtraHeatToOH(bool triggerAtoColling = true);
    void CheckIfIntoOverheat();
    void DissHeatOnce(float dissHeatV, bool willTriggerAbAct, bool isActiveCool);
    void ExitOHStateImmediately() { m_heat.Reset(); }
    void ClearHeatBeforeRespawn() { m_heat.Reset(); }

    // ---- Switching. The clips pace it: one weapon closes, then the other one opens.

    void SwitchToCloseState();
    void PlayWeaponOpenAnim(); // draws a stored weapon
    void PureOpenWeapon();
    void EnterCloseAnimation();
    void ExitCloseAnimation();
    void EnterOpenAnimation();
    void ExitOpenAnimation();

    // Without any clip; a running fire or switch ends.
    void BeStored();
    void OpenAtOnce();         // shown, idle and active; the player has it in hand already
    void ForceToResetWeapon(); // stays in hand or stored, as the player has it

    // ---- Looks

    void WeaponPartSPriteCorrect(int towardIndex); // 1 right, 0 left
    void UpdateERenderSort(int baseSpriteSort) override;
    void SetCanLaserAimPassive(bool can) { CanLaserAimPassive = can; }
    Effect_AimLaser* AimLaserEffect() const { return m_aimLaserEffect.Get(); }

    void SetAnimBName(std::string_view bName, bool toggle);
    void PlayAnimByStateName(std::string_view stateName, float rate);
    void RecoverAnimToIdleState() { PlayAnimByStateName("Idle", 0); }
    bool CheckWAnimInTargetState(std::string_view sName) const;
    bool CheckWAnimInTargetTag(std::string_view tagName) const;

    void SpecialInitAction() override;

    void OnSpawned(engine::Pool& pool) override;
    void OnFrame() override;
    void OnLateFrame() override;

protected:
    void InitData(uint32_t eid) override;
    void OnBeEquiped() override;
    void OnBeUnloaded() override;

private:
    friend class WeaponHeat;

    struct ShotValues {
        int damage = 0;
        float speed = 0;
        float lifeTime = 0;
        float heat = 0;
        float critChance = 0;
        float accuracy = 0;
        float hitForce = 0;
        float hitTime = 0;
    };

    void UpdateShotValues();
    void PullTrigger();
    void CancelNormalCooling();
    void SetWorkState(StateOfWeaponWork state);
    void BeOpenedIntoUsing();
    void SettleInHand();
    void TotalFailureAllLocPAb();
    bool ShowsAimLaser() const;
    void UpdateAimLaserEnd();
    void DespawnAimLaser();

    // From the template
    engine::Ref<BasicWeaponFireAb> m_myFireAb;
    engine::Ref<engine::SceneObject> m_defFirePosition;
    std::vector<engine::Ref<engine::SceneObject>> m_OHEffectPointList;
    bool m_canRotateNaturally = true;
    bool IfFlipByYAxisOnBodyFlip = true;
    engine::Ref<engine::SpriteRenderer> WeaponBlend; // a second sprite, just above the first
    float m_TimeForExitFireState = 1.5f;
    float m_maxHeat = 140;
    float HeatCoolDownPerSec = 24;
    HEAT_EFFECT_TIME HeatEffectTime = HEAT_EFFECT_TIME::EFFECT_WITH_CUR_HEAT;
    bool HasDefaultLaser = false;
    bool CanLaserAimPassive = true; // a passive may give it one
    engine::Ref<engine::SceneObject> LaserEmissionCenter;
    engine::Ref<Effect_AimLaser> AimLaserPre;
    float AimLaserWidth = 0.5f;
    bool CanDropBulletShell = false;
    int CurShellWorkIndex = 0;
    std::vector<ShellParam> ShellParamList;

    // From its row
    TypeOfWeapon m_weaponType{};
    FIRE_ACTION_TYPE m_fireActionType{};
    ShotValues m_table;
    float OriginAtkSpeed = 1;
    float OriOverHeatTime = 0;
    float m_oriHeatRecoveringTIme = 0;
    float m_oriRotateSpeed = 0;
    float m_WeaponAtkSpdParam = 1; // fits the fire clip to the row

    ShotValues m_ori; // those of the last projectile
    ShotValues m_cur;
    float m_curAtkSpeed = 1;
    float m_actualAtkSpeedRate = 1;
    float m_curOverHeatTime = 0;
    float m_curHeatRecoveringTime = 0;

    WeaponHeat m_heat{*this};
    StateOfWeaponWork m_weaponWorkState = StateOfWeaponWork::Idle;
    bool m_lastFire = false; // the key is down, as far as this weapon knows
    bool IsFireCD = false;
    bool m_BeStored = true;
    std::optional<float> m_TimeAfterLastFireAnim;
    engine::Ref<FirePositionDetect> CanFireDetectArea;
    engine::SpawnRef<Effect_AimLaser> m_aimLaserEffect;
};
