// A row of the table becomes a template: its shell is joined to its logic, its numbers are copied,
// and its effects, buffs and sub-projectiles become actions and passives.

#include "abilities/passive_ability.h"
#include "actions/buffs/add_buff.h"
#include "actions/launch/fallout_launch.h"
#include "actions/launch/single_launch.h"
#include "data/definitions/definitions.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "projectiles/actions/buff_actions.h"
#include "projectiles/actions/damage_actions.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "projectiles/pro_shell.h"
#include "projectiles/table/projectile_data.h"

using namespace engine;

namespace {

// The rows that are being assembled, each for the one before it.
class Lineage {
public:
    // The id stays listed for as long as this object lives. The destructor takes it off again even
    // when the assembly throws, so a failed row doesn't block later ones.
    explicit Lineage(int id) { s_ids.push_back(id); }
    ~Lineage() { s_ids.pop_back(); }
    static bool Contains(int id) { return std::ranges::count(s_ids, id); }

private:
    // Shared by nested assemblies. If row 7 holds 9 and 9 holds 7, the list is 7, 9 when 7 comes
    // up again, and Contains stops the circle there.
    static inline std::vector<int> s_ids;
};

} // namespace

void BasicProjectile::AssembleShellAndLogic(ProShell& visShell, const ProjectileModel& proData,
                                            float weaponHeatIncreas) {
    const Lineage lineage(proData.ID);
    // Colliders, actions and passives are added to these nodes below, so both must be set before
    // anything else is assembled.
    if (!ProActionNode) ProActionNode = &Object();
    if (!PAbNode) PAbNode = &Object();
    ExtraOriHeatIncreaseV = weaponHeatIncreas;

    // The order counts. AssembleKind adds to the CanThrough that AssembleValues sets and asks for
    // the collider that AssembleColliders registers; AssembleActions depends on the kind, both for
    // beams and for bullets.
    AssembleLooks(visShell, *proData.ShellConfigure);
    AssembleColliders(visShell, *proData.ShellConfigure);
    AssembleValues(proData);
    AssembleKind(visShell, *proData.ShellConfigure);
    AssembleActions(proData);

    // The two lists run in parallel: the prefab at an index belongs to the configuration at the
    // same index, so there must be at least as many prefabs.
    for (size_t i = 0; i < proData.BuffConfigures.size(); i++)
        AddBuffPassive(*proData.BuffConfigures[i], *proData.BuffPrefabs[i]);
    // An id already under assembly is reported and skipped, and one without a row is passed over
    // silently. The other sub-projectiles are still added.
    for (const int id : proData.SubProIDs) {
        if (Lineage::Contains(id))
            LogError("projectile {} contains itself through {}; that one is left out", id,
                     proData.ID);
        else if (const ProjectileModel* subRow = ProjectileData::GetData(id))
            AddSubProjectile(*subRow);
    }
}

void BasicProjectile::AssembleLooks(ProShell& shell, const ShellConfigure& configure) {
    shell.AssignRelPro(*this);
    ProjectileAnim = shell.ProAnim;
    MySpriteRenderer = shell.ProSpriteRender;
    DisappearAnim = shell.DisappearAnim;
    // Effects that the shell leaves empty don't overwrite those the logic already has. The trail
    // below is treated the same way.
    if (shell.HitObsEffectPre) HitObsEffectPre = shell.HitObsEffectPre;
    if (shell.HitTargetObjEffectPre) HitTargetObjEffectPre = shell.HitTargetObjEffectPre;
    if (configure.TrailParticleObj) {
        TrailParticleObj = configure.TrailParticleObj;
        TrailExistTime = configure.TrailExistTime;
        HasTrailRender = true;
    }
}

// Size is read differently for each shape. For a box it is the extent; for a capsule x is the
// radius, y the height and z the number of the axis, so (0.5, 2, 1) means radius 0.5, height 2,
// axis 1.
static Collider& AddConfiguredCollider(SceneObject& object, const ShellConfigure& configure) {
    if (configure.ColliderType == ShellConfigure::COLLIDER_TYPE::BOX) {
        auto& box = object.Add<BoxCollider>();
        box.SetSize(configure.Size);
        return box;
    }
    auto& capsule = object.Add<CapsuleCollider>();
    capsule.SetRadius(configure.Size.x);
    capsule.SetHeight(configure.Size.y);
    capsule.SetAxis(TruncateToInt(configure.Size.z));
    return capsule;
}

void BasicProjectile::AssembleColliders(const ProShell& shell, const ShellConfigure& configure) {
    // Drops what the template had registered, so that only the colliders chosen here count.
    ProjCollList.clear();
    if (configure.ProType != ShellConfigure::PRO_TYPE::NONE_VISUAL) {
        for (const auto& link : shell.ProColliderGroup) ProjCollList.push_back(link->RelCollider);
        return;
    }
    // A NONE_VISUAL row takes none of the shell's colliders; one is built from the configured
    // shape on the passive node instead.
    Collider& collider = AddConfiguredCollider(*PAbNode, configure);
    collider.SetCenter(configure.Center);
    collider.SetIsTrigger(true);
    PAbNode->SetLayer(Defination::LayerNTagDef::IProjectile);
    // Without this link on the same object, ProCollider::ShotOf would log an error and find no
    // projectile behind the collider.
    auto& link = PAbNode->Add<ProCollider>();
    link.RelativePro = this;
    link.RelCollider = &collider;
    ProjCollList.emplace_back(&collider);
}

void BasicProjectile::AssembleValues(const ProjectileModel& row) {
    ExtraOriDmg = row.Damage;
    ExtraOriProSpd = row.Speed;
    ExtraOriHitForceV = row.KnockBackStrength;
    ExtraOriHitTime = row.KnockBackEffectTime;
    LifeTimeType = row.IsTimerLife ? TypeOfLifeTime::ByTime : TypeOfLifeTime::ByMechanical;
    // Life is copied for timed rows only; otherwise the value already in the template stays.
    if (row.IsTimerLife) ExtraOriProLifeTime = row.Life;
    HurtHostileProLv = LvOfHurtToHostilePro(row.HurtHostileProLv);
    // An area effect passes through what it hits, even if its row doesn't say so.
    CanThrough = row.CanProThrough || row.IsAOE;
    CanBounce = row.CanProBounce;
    if (CanBounce) OriMaxBounceTimes = row.ProMaxBounceTime;
}

void BasicProjectile::AssembleKind(const ProShell& shell, const ShellConfigure& configure) {
    IsLaserRayPro = configure.ProType == ShellConfigure::PRO_TYPE::LASER;
    if (!IsLaserRayPro) {
        const bool isMelee = configure.ProType == ShellConfigure::PRO_TYPE::MELEE;
        ProjectileType = isMelee ? TypeOfProjectile::MeleeRange : TypeOfProjectile::Bullet;
        // Adds to what the row allows: a melee range passes through its targets in any case.
        CanThrough |= isMelee;
        return;
    }
    auto* laser = As<LaserRayPro>();
    // A laser shell needs the members of LaserRayPro, so any other logic class stops the assembly
    // here.
    if (!laser) throw std::runtime_error(Object().Name() + " has a beam's shell, but is no beam");
    // If the collider isn't a box, the cast gives null and the beam has no CurBoxCollider.
    laser->CurBoxCollider = dynamic_cast<BoxCollider*>(MyNormalCollider());
    laser->RayEndSomkeEffect = shell.RayEndSomkeEffect;
}

// ---- Actions

void BasicProjectile::AssembleActions(const ProjectileModel& row) {
    AddAction(TriggerByHitTargetLayerList, row.EffectToTarget, row);
    AddAction(TriggerByHitSelfLayerList, row.EffectToOwnerLayer, row);

    auto& atBunker = ProActionNode->Add<ProAct_Bunker_DmgNSpanwEffect>();
    atBunker.NeedVFX = IsBullet(); // which ends there
    // Assigned, not appended, so this is the sole reaction to a bunker whatever the template held.
    TriggerByHitBunkerList = {&atBunker};

    // Cleared before the early return, so a row without pulses doesn't inherit any. With them, the
    // pulse is the first entry, which is where WoodChopperSaw looks for its grinding action.
    TriggerOnUpdateBegin.clear();
    if (!row.IsBreakEffectPro) return;
    auto& pulse = ProActionNode->Add<ProActBreakDmg>();
    pulse.CloseContiTime = row.CloseContiTime;
    pulse.OpenContiTime = row.OpenContiTime;
    TriggerOnUpdateBegin.emplace_back(&pulse);
}

void BasicProjectile::AddAction(Actions& list, ProjectileModel::EFFECT_TYPE effect,
                                const ProjectileModel& row) {
    // Emptied for every effect, so Null leaves a list that does nothing.
    list.clear();
    switch (effect) {
    case ProjectileModel::EFFECT_TYPE::DAMAGE:
        // Beams deal their damage through an action of their own, which is why IsLaserRayPro must
        // be settled by now.
        list.emplace_back(IsLaserRayPro ? &ProActionNode->Add<ProActRayGunRay>()
                                        : &ProActionNode->Add<ProActOnHit>());
        break;
    case ProjectileModel::EFFECT_TYPE::HEAL: {
        auto& heal = ProActionNode->Add<ProActHeal>();
        heal.IsHealValuePercent = row.IsHealValuePercent;
        heal.HealValue = row.HealValue;
        heal.HealType = TypeOfDmgOrHeal(row.HealType);
        heal.HealEffectObj = row.ShellConfigure->HealEffectObj;
        list.emplace_back(&heal);
        break;
    }
    case ProjectileModel::EFFECT_TYPE::Null:
        break;
    }
}

// ---- Passives

BasicPassiveAbility& BasicProjectile::AddPassive(BuffConfigure::TRIGGER_TYPE trigger) {
    using enum TypeOfTriggerAction;
    static constexpr float k_cooldown = 0.1f;
    // Indexed by the number of the trigger, so the rows must keep the order of TRIGGER_TYPE, and
    // its values must lie between 0 and 3. Value 2, for instance, picks OnProRecycle and its list.
    const std::pair<TypeOfTriggerAction, Passives*> byTrigger[] = {
        {OnOwnerDmgAva, &OnDmgAvaLocPAbList},
        {OnOwnerProHitAva, &OnHitLocalPAbList},
        {OnProRecycle, &OnProRecyclePAbList},
        {OnOwnerProHitAandO, &OnHitAandOLocalPAbList}};
    const auto [type, list] = byTrigger[int(trigger)];

    // Each passive gets a child object of its own, named after its trigger, on which the caller
    // then puts the main action. Several passives with the same trigger thus stay apart.
    auto& passive = SceneObject::Create(NameOf(type), PAbNode.Get()).Add<BasicPassiveAbility>();
    passive.OriCDTime = k_cooldown;
    passive.TriggerArea = AreaOfTrigger::LocalTrigger;
    passive.TriggerActionType = type;
    list->emplace_back(&passive);
    return passive;
}

void BasicProjectile::AddBuffPassive(const BuffConfigure& configure, SceneObject& buffPre) {
    using enum AbActAddOneBuff::TypeOfAddToAva;
    using enum AbActAddOneBuff::TypeOfAddedBuff;
    // Both tables are indexed by the numbers of the configuration's enums, so a change in the
    // order there has to be made here too.
    static constexpr std::array k_targets{AddToOwner, AddToAtkedTarget, AddToTargetOfEnemy};
    // Types 4 and 5 are both special states; which of the two is meant is told by SsBuffType
    // below.
    static constexpr std::array k_kinds{PropertyNoSup,   PropertyWithSup, DurationNoSup,
                                        DurationWithSup, SpecialState,    SpecialState,
                                        BehavLimit};

    BasicPassiveAbility& passive = AddPassive(configure.TriggerType);
    auto& action = passive.Object().Add<AbActAddOneBuff>();
    passive.MainAction = &action;
    action.m_LoadedBuffPre = &buffPre;
    action.AddToAvaType = k_targets[int(configure.EffectTarget)];
    action.AddedBuffType = k_kinds[int(configure.BuffType)];
    action.SsBuffType = configure.BuffType == BuffConfigure::BUFF_TYPE::UNSTOP
                            ? TypeOfSpecialState::UnStoppable
                            : TypeOfSpecialState::Invincible;
    action.BehavLimLv = TypeOfBehavLimit(configure.BehavLimLv);
    action.EffectTime = configure.EffectTime;
    // The row has a single value, which serves as the property change and as the amount per hop
    // alike.
    action.PropertyEffectValue = action.ValuePerHop = configure.EffectValue;
    action.HopBreakTime = configure.EffectBreak;
    action.SuperposMaxLayers = configure.SuperposMaxLayers;
    action.SuperposLayersPerTime = configure.SuperposLayersPerTime;
}

// Serves both launch actions, which share UpdateParamByLaunchData and TheProPre. The flag is set
// on the projectile template itself, which must carry an AbstractProjectile.
template <class Launcher>
static Launcher& AddLauncher(SceneObject& to, const ProjectileModel& row) {
    auto& launcher = to.Add<Launcher>();
    launcher.UpdateParamByLaunchData(row.LaunchData, row.ID);
    // The action has no values of its own to give: those of the row count.
    if (launcher.TheProPre)
        launcher.TheProPre->template Find<AbstractProjectile>()->IfAcceptOwnerData = false;
    return launcher;
}

void BasicProjectile::AddSubProjectile(const ProjectileModel& subRow) {
    using enum LaunchActData::FIRE_ACTION_TYPE;
    const auto kind = subRow.LaunchData.FireActType;
    // Leaves before AddPassive, so that no passive without a main action is created.
    if (kind == WEAPON_FIRE_ACT) return LogError("catch weapon fire action, is that right ?");

    // Sub-projectiles are launched when their parent is recycled, through the same kind of passive
    // as buffs with that trigger.
    BasicPassiveAbility& passive = AddPassive(BuffConfigure::TRIGGER_TYPE::ON_PRO_RECYCLE);
    // SINGLE_ACT gets the single launcher; whatever else is left at this point goes to the fallout
    // launcher.
    if (kind == SINGLE_ACT)
        passive.MainAction = &AddLauncher<AbActLaunchSinglePro>(passive.Object(), subRow);
    else
        passive.MainAction = &AddLauncher<AbActLaunchProByFallout>(passive.Object(), subRow);
}
