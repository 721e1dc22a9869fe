#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"
#include "engine/signal.h"

#include <vector>

class AbActAmLaunchPro;
class AbActBodyEqLaunchPro;
class AbActEnemyLaunchPro;
class AbActLaunchProjectile;
class AbActWeaponLaunchPro;
class Automata;
class BasicAbAction;
class BasicAvatar;
class BasicPassiveAbility;
class BasicTrap;
class BasicWeapon;
class BehavAvatar;
class BodyEquipment;
class Enemy;
class LaunchAction;

// A shot as everybody knows it who fires one or is hit by one: whose it is, on which side it
// stands, and what it is worth. How it flies, hits and ends is BasicProjectile's business.
//
// A launcher spawns it, places it, and binds it with one InitData... operation. That passes the
// shot's own values (ExtraOri...) through the stats of its owner; what comes back (Cur...) counts.
class AbstractProjectile : public engine::Component {
public:
    enum class TypeOfOwner { Weapon, Avatar, BodyEquipment, PAbAct, Trap };
    enum class CampOfProjectile { Null, PlayerPro, EnemyPro, Unallied };
    enum class TypeOfProjectile { Bullet, MeleeRange };
    enum class TypeOfLifeTime { ByTime, ByMechanical };
    enum class STATE_OF_PRO_SPAWN { DESPAWNED, SPAWNED };
    enum class TypeOfDamage { Normal, ToStruct, ToShield };
    enum class LevelOfHitBehavLim { None, Lv1, Lv2 };
    enum class TypeOfProExtraRate { Increase, Reduce };
    enum class TypeOfProEndLife { Naturally, BeEliminated };
    enum class TypeOfEffectRenderSort { AtTop, AtBottom, CoverOwner };

    using Passives = std::vector<engine::Ref<BasicPassiveAbility>>;

    static void Describe(engine::Fields<AbstractProjectile>& fields);

    // As it returns to its pool. Loses its listeners with every life.
    engine::Signal<AbstractProjectile&> OnDespawnRR;

    // ---- What it is

    STATE_OF_PRO_SPAWN ProSpawnState() const { return m_proSpawnState; }
    bool IsSpawned() const { return m_proSpawnState == STATE_OF_PRO_SPAWN::SPAWNED; }
    TypeOfProjectile GetProjectileType() const { return ProjectileType; }
    bool IsBullet() const { return ProjectileType == TypeOfProjectile::Bullet; }
    bool IfIsLaserType() const { return IsLaserRayPro; }
    CampOfProjectile GetProCamp() const { return ProjectileCamp; }
    TypeOfDamage GetDmgType() const { return DamageType; }
    bool IfNeedToCorrectToward() const { return NeedToCorrectToward; } // by the owner's accuracy
    bool IsChargePro() const { return m_bond.isCharged; }

    // ---- Whose it is. What has been despawned since the launch is absent.

    TypeOfOwner OwnerType() const { return m_bond.ownerType; }
    BasicAvatar* RelativeAvatar() const { return m_bond.avatar.Get(); }
    BasicWeapon* RelativeWeapon() const { return m_bond.weapon.Get(); }
    BodyEquipment* RelativeBodyEq() const { return m_bond.bodyEq.Get(); }
    const engine::SpawnRef<BasicTrap>& RelativeTrap() const { return m_bond.trap; }
    AbActLaunchProjectile* GetRelPAbLaunchAct() const { return m_bond.passiveAct.Get(); }
    AbActWeaponLaunchPro* GetRelWeaponLaunchAct() const;
    AbActBodyEqLaunchPro* GetBodyELaunchAct() const;
    AbActEnemyLaunchPro* GetRelEnemyLacunAct() const;
    AbActAmLaunchPro* GetRelAmLaunchAct() const;
    LaunchAction* Launcher() const; // whichever of them it was

    bool IfSpawnWithOverHeatOrSuperHeat() const { return m_bond.wasOverheated; }
    bool SpawnWithSuperCool() const { return m_bond.wasSuperCool; }
    // Whether its hits may fire the owner's passives.
    bool IfTriggerProHitPAb() const { return m_bond.triggersHitPassives; }
    void SetIfTriggerProHitPAb(bool triggers) { m_bond.triggersHitPassives = triggers; }
    BasicAvatar* IgnoredAva() const { return m_bond.ignoredAva.Get(); } // is never hit
    void SetIgnoredAva(BasicAvatar* avatar);

    // ---- What it is worth

    int CurProDmg() const { return m_cur.damage; } // with the critical factor
    float CurProSpd() const { return m_cur.speed; }
    float CurCritChance() const { return m_cur.critChance; }
    float CurProLifeTime() const { return m_cur.lifeTime; }
    float CurHitForceV() const { return m_cur.hitForce; }
    float CurHitBackTime() const { return m_cur.hitTime; }
    float CurPropRate_Dmg() const { return m_bond.propRateDmg; }
    bool IsCritThisTime() const { return m_bond.isCritical; }

    // Rates add up, and each call applies their sum once more: 100, 120, 168.
    void UpdateProDmgByRate(TypeOfProExtraRate extraRateType, float rate);
    void UpdateProSpdByRate(TypeOfProExtraRate extraRateType, float rate);

    // ---- What it may do: by itself, or because its owner permits it

    bool IfCanThrough() const { return CanThrough; }
    bool IfCanBounce() const { return CanBounce; }
    bool IfCanTrack() const { return CanTrack; }
    void SetIfCanThrough(bool can) { CanThrough = can; }
    void SetIfCanBounce(bool can) { CanBounce = can; }
    void SetIfCanTrack(bool can) { CanTrack = can; }
    void ToggleProThroughByOutside(bool on) { m_bond.mayPierce = on && CanBeChangedThrough; }
    void ToggleProBounceByOutside(bool on) { m_bond.mayBounce = on && CanBeChangedBounce; }
    void ToggleProTrackByOutside(bool on) { m_bond.mayTrack = on && CanBeChangedTrack; }
    void GeneralProCheck(); // asks the owner for its permits again

    bool Pierces() const { return CanThrough || m_bond.mayPierce; }
    bool Bounces() const { return CanBounce || m_bond.mayBounce; }
    bool Tracks() const { return CanTrack || m_bond.mayTrack; }

    // ---- Binding: one of these, once in a life

    void InitDataByWeapon(BasicWeapon& w, AbActWeaponLaunchPro& wLaunchAct);
    virtual void InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act);
    virtual void InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act);
    void InitDataByAutomata(Automata& am, AbActAmLaunchPro& act);
    void InitWProDataByAutomata(BasicWeapon& w, Automata& am, AbActAmLaunchPro& act);
    virtual void InitDataByAbAction(AbActLaunchProjectile& abAct);
    void InitWProByAbAction(BasicWeapon& w, AbActLaunchProjectile& abAct);
    void InitDataAsProExplosionPro(const AbstractProjectile& motherPro, AbActLaunchProjectile& act);
    void InitDataByTrap(CampOfProjectile projectileCamp,
                        const engine::SpawnRef<BasicTrap>& relativeTrap, BasicAbAction* act);
    // Afterwards, for a shot that another one has set off.
    void InheritOwnerFromTriggeredPro(const AbstractProjectile* thePro);

    // ---- Passives: those of the owner and its equipment, and the shot's own (local) ones.

    void TriggerOwnerProHitAvaPAb(BasicAvatar& targetAva, engine::Vec3 hitPos);
    void TriggerOwnerProHitAandOPAb(BasicAvatar* targetAva, engine::Vec3 hitPos);
    void TriggerOnHitLocalProPAb(BasicAvatar& targetAva, engine::Vec3 hitPos);
    void TriggerOnHitAandOLocalPab(BasicAvatar* targetAva, engine::Vec3 hitPos);
    void TriggerObstaclePAb(engine::Vec3 hitPos); // those two, without a target
    void TriggerOnDmgAvaLocPab(BasicAvatar& hittedAva, int causedDmgV, engine::Vec3 hitPos);

    // ---- What whoever holds a shot may do with it

    virtual void SetTowardVec(engine::Vec2 assignVec); // it flies along its right axis
    void FlipProByYAxis(int index);                    // -1 mirrors, anything else doesn't
    virtual void ChangeRenderSortIndex(int index) = 0;
    virtual void ToggleProCollision(bool toggle) = 0;
    virtual void StartFollowTargetTrans(engine::SceneObject& targetTrans) = 0; // melee ranges only
    virtual void StartSyncTowardWithATrans(engine::SceneObject& targetTrans) = 0;
    virtual void EnterTheEndOfPro(TypeOfProEndLife endLifeType) = 0;
    virtual void BeEliminated() = 0; // cut down: it leaves no sub-projectiles

    void OnSpawned(engine::Pool& pool) override;
    void OnDespawned() override;

    // ---- From the template, or from a row of the table

    TypeOfProjectile ProjectileType = TypeOfProjectile::Bullet;
    bool IsLaserRayPro = false;
    CampOfProjectile ProjectileCamp = CampOfProjectile::Null; // most bindings set it
    bool ForceToSetUnallied = false;
    uint32_t TargetLayer = 0;     // bits; follows from the camp
    bool CheckOwnerLayer = false; // it also touches those on the owner's layer...
    bool IgnoreAvaOwner = false;  // ...except the owner
    TypeOfDamage DamageType = TypeOfDamage::Normal;
    bool NeedToCorrectToward = true;
    bool IfAcceptOwnerData = true; // a passive's launch action gives its own values instead

    int ExtraOriDmg = 0;
    float ExtraOriProSpd = 0;
    float ExtraOriProLifeTime = 0; // seconds
    float ExtraOriHeatIncreaseV = 0;
    float ExtraOriCritChance = 0;
    float ExtraOriCritDmgRate = 0;
    float ExtraOriAccuracy = 0;
    float ExtraOriHitForceV = 0;
    float ExtraOriHitTime = 0;
    float HitBackParamMu = 0.5f; // hit force for each point of damage
    float HitBackParamPlus = 0;
    float m_MaxHitForce = 40;

    bool CanThrough = false;
    bool CanBounce = false;
    bool CanTrack = false;
    bool CanBeChangedThrough = false;
    bool CanBeChangedBounce = true;
    bool CanBeChangedTrack = false;

    Passives OnHitLocalPAbList;
    Passives OnHitAandOLocalPAbList;
    Passives OnProRecyclePAbList;
    Passives OnDmgAvaLocPAbList;

protected:
    struct Values {
        int damage = 0;
        float speed = 0;
        float critChance = 0;
        float lifeTime = 0;
        float hitForce = 0;
        float hitTime = 0;
    };

    virtual void OnBound() = 0;
    virtual void IgniteIfRocket() = 0; // weapons and passives do, the others don't
    virtual void AssignRenderSortIndex() = 0;

    int OwnerLayer() const { return m_bond.ownerLayer; } // -1 unless it checks that layer
    void TriggerOnProRecyclePAb();
    void TriggerOwnerOnProRecycle();
    void TellEquipmentOfEnd();

    Values m_cur;

private:
    enum class Roll { ForCritical, Never };

    // All that a binding sets, and that the next life must not know.
    struct Bond {
        TypeOfOwner ownerType = TypeOfOwner::Weapon;
        engine::SpawnRef<BasicAvatar> avatar;
        engine::SpawnRef<BasicWeapon> weapon;
        engine::SpawnRef<BodyEquipment> bodyEq;
        engine::SpawnRef<BasicTrap> trap;
        engine::SpawnRef<AbActLaunchProjectile> passiveAct;
        engine::SpawnRef<BasicAbAction> ownersAct; // of a weapon, skill, enemy, automaton or trap
        engine::SpawnRef<BasicAvatar> ignoredAva;
        int ownerLayer = -1;
        float dmgExtraChangeRate = 1;
        float spdExtraChangeRate = 1;
        float propRateDmg = 1;
        bool isCritical = false;
        bool isCharged = false;
        bool wasOverheated = false;
        bool wasSuperCool = false;
        bool triggersHitPassives = true;
        bool mayPierce = false;
        bool mayBounce = false;
        bool mayTrack = false;
    };

    void Bind(TypeOfOwner ownerType, BasicAvatar* avatar, CampOfProjectile camp);
    void AssignProjectileCamp(CampOfProjectile camp);
    CampOfProjectile UnlessUnallied(CampOfProjectile camp) const;
    void AfterAssignedCurProp(const Values& values, Roll roll);
    void CheckIfCritical();
    void NoteHeatOfLaunch();
    Values ExchangeWith(BasicWeapon& weapon) const;
    Values ExchangeWith(BehavAvatar& avatar) const;
    float HitForceOf(float strength) const;
    int CheckCurDmgInLimit(int damage) const;
    float CheckCurSpdInLimit(float speed) const;
    void FireLocal(const Passives& passives, BasicAvatar* target, engine::Vec3 position);
    template <class OfAvatar, class OfEquipment> void TellOwners(OfAvatar, OfEquipment);

    STATE_OF_PRO_SPAWN m_proSpawnState = STATE_OF_PRO_SPAWN::DESPAWNED;
    Bond m_bond;
};
