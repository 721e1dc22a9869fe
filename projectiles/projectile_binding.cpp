// Whose a shot is. Each binding names its owner, asks what the shot is worth in these hands, and
// ends in AfterAssignedCurProp.

#include "abilities/passive_ability.h"
#include "actions/automata/am_attacks.h"
#include "actions/enemies/enemy_launch.h"
#include "actions/launch/ability_launch.h"
#include "actions/launch/gear_launch.h"
#include "actions/launch/weapon_launch.h"
#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/abstract_projectile.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;
using Camp = AbstractProjectile::CampOfProjectile;

// Fills the bond before Bind, and binds before the values come in, because the critical roll and
// the passives both read the avatar that Bind stores. The heat check needs the weapon set on the
// line above. Ignition comes last: the rocket routine takes m_cur.speed as the full speed to climb
// back to, so the final speed must already be there.
void AbstractProjectile::InitDataByWeapon(BasicWeapon& w, AbActWeaponLaunchPro& wLaunchAct) {
    m_bond.ownersAct = &wLaunchAct;
    m_bond.weapon = &w;
    Bind(TypeOfOwner::Weapon, w.RelativePlayer(), Camp::PlayerPro);
    AfterAssignedCurProp(ExchangeWith(w), Roll::ForCritical);
    NoteHeatOfLaunch();
    IgniteIfRocket();
}

// The weapon lends its numbers here but does not go into m_bond.weapon, so the shot counts as the
// passive action's own. ownersAct is not set either, which leaves Launcher() to answer with
// passiveAct.
void AbstractProjectile::InitWProByAbAction(BasicWeapon& w, AbActLaunchProjectile& abAct) {
    m_bond.passiveAct = &abAct;
    Bind(TypeOfOwner::PAbAct, abAct.MyAvaOwner.Get(), Camp::PlayerPro);
    AfterAssignedCurProp(ExchangeWith(w), Roll::ForCritical);
}

// Takes its numbers from the enemy through the BehavAvatar overload of ExchangeWith, so the hit
// force is the enemy's own figure and not one derived from damage.
void AbstractProjectile::InitDataByEnemy(Enemy& ea, AbActEnemyLaunchPro& act) {
    m_bond.ownersAct = &act;
    Bind(TypeOfOwner::Avatar, &ea, UnlessUnallied(Camp::EnemyPro));
    AfterAssignedCurProp(ExchangeWith(ea), Roll::ForCritical);
}

// The automaton is the owner, but the shot fights on the player's side, so TargetLayer becomes the
// enemy layer unless the shot is forced to be unallied.
void AbstractProjectile::InitDataByAutomata(Automata& am, AbActAmLaunchPro& act) {
    m_bond.ownersAct = &act;
    Bind(TypeOfOwner::Avatar, &am, UnlessUnallied(Camp::PlayerPro));
    AfterAssignedCurProp(ExchangeWith(am), Roll::ForCritical);
}

// The owner is the avatar behind the automaton, not the automaton itself. The critical chance
// therefore comes from the automaton's values, while the critical factor is read from that avatar.
// If RelativeAvatar is empty, no critical is rolled.
void AbstractProjectile::InitWProDataByAutomata(BasicWeapon& w, Automata& am,
                                                AbActAmLaunchPro& act) {
    m_bond.ownersAct = &act;
    Bind(TypeOfOwner::Avatar, am.RelativeAvatar.Get(), Camp::PlayerPro);
    ExchangeWith(w); // the weapon learns of the shot, but the automaton's values count
    AfterAssignedCurProp(ExchangeWith(am), Roll::ForCritical);
}

void AbstractProjectile::InitDataByBodyEquip(BodyEquipment& e, AbActBodyEqLaunchPro& act) {
    m_bond.ownersAct = &act;
    m_bond.bodyEq = &e;
    Bind(TypeOfOwner::BodyEquipment, e.RelativePlayer(), UnlessUnallied(Camp::PlayerPro));

    // The equipment gets the action's rates and then this shot's extras before its Cur values are
    // read below. Keep that order, since those values are taken once and copied into m_cur.
    e.GetPropRateFromAAbAct(act);
    // Life time goes in third and critical chance fourth here, whereas Values lists critical
    // chance third and life time fourth. Mind the difference when touching either list, because
    // both are matched by position alone.
    e.UpdateProPropByOutside(ExtraOriDmg, ExtraOriProSpd, ExtraOriProLifeTime, ExtraOriCritChance,
                             ExtraOriHitForceV, ExtraOriHitTime);
    AfterAssignedCurProp({e.CurProDmg(), e.CurProSpd(), e.CurProCritChance(), e.CurProLifeTime(),
                          HitForceOf(e.CurProHitForceV()), e.CurProHitTime()},
                         Roll::ForCritical);
}

// Works out the owner from the action: its avatar if there is one, otherwise its trap. A player's
// shot joins the player's camp and an enemy's the enemy camp; with another kind of avatar, or
// none, the shot keeps the camp it already has.
void AbstractProjectile::InitDataByAbAction(AbActLaunchProjectile& abAct) {
    BasicAvatar* avatar = abAct.MyAvaOwner.Get();
    const bool isPlayers = avatar && avatar->ClassType == TypeOfClass::Player;
    const bool isEnemys = avatar && avatar->ClassType == TypeOfClass::Enemy;
    m_bond.passiveAct = &abAct;
    if (!avatar) m_bond.trap = abAct.RelativeTrap;
    // A trap outranks the rest. An automaton's action, for example, has an avatar that is no
    // player, so the shot is typed Avatar; a player's action gives PAbAct, as does one with
    // neither avatar nor trap.
    Bind(m_bond.trap            ? TypeOfOwner::Trap
         : avatar && !isPlayers ? TypeOfOwner::Avatar
                                : TypeOfOwner::PAbAct,
         avatar,
         UnlessUnallied(isPlayers  ? Camp::PlayerPro
                        : isEnemys ? Camp::EnemyPro
                                   : ProjectileCamp));

    // With IfAcceptOwnerData set, the shot's extras are not handed over and the action's Cur
    // values are read as they stand.
    if (!IfAcceptOwnerData)
        abAct.BeUpdatedProDataByProInspector(ExtraOriDmg, ExtraOriProSpd, ExtraOriProLifeTime,
                                             ExtraOriCritChance, ExtraOriHitForceV,
                                             ExtraOriHitTime);
    // The hit force is worked out from the damage through HitForceOf, since the action is not
    // asked for a force of its own.
    AfterAssignedCurProp({abAct.CurProDmg(), abAct.CurProSpd(), abAct.CurProCritChance(),
                          abAct.CurProLifeTime(), HitForceOf(float(abAct.CurProDmg())),
                          abAct.CurProHitTime()},
                         Roll::ForCritical);
    IgniteIfRocket();
}

// The explosion carries on the mother shot's bond, camp and values. Its own action goes into
// passiveAct, which Launcher() prefers, while the typed getters still look at the launch action
// inherited from the mother.
void AbstractProjectile::InitDataAsProExplosionPro(const AbstractProjectile& motherPro,
                                                   AbActLaunchProjectile& act) {
    const Bond& mother = motherPro.m_bond;
    m_bond.passiveAct = &act;
    m_bond.ownersAct = mother.ownersAct;
    m_bond.trap = mother.trap;
    // Weapon and body equipment pass on only from a player's shot; otherwise the owner type below
    // is settled by the trap or falls to Avatar.
    if (mother.avatar && mother.avatar->ClassType == TypeOfClass::Player) {
        m_bond.weapon = mother.weapon;
        m_bond.bodyEq = mother.bodyEq;
    }
    // The first one present wins. A mother that holds both a weapon and body equipment, as
    // InheritOwnerFromTriggeredPro can bring about, gives an explosion typed BodyEquipment.
    Bind(m_bond.bodyEq   ? TypeOfOwner::BodyEquipment
         : m_bond.weapon ? TypeOfOwner::Weapon
         : m_bond.trap   ? TypeOfOwner::Trap
                         : TypeOfOwner::Avatar,
         mother.avatar.Get(), motherPro.ProjectileCamp);

    // The mother's damage already includes her critical factor. Had 10 become 20 with a factor of
    // 2, a second roll could make it 40, hence Roll::Never below. The hit force is worked out anew
    // from that final damage.
    Values values = motherPro.m_cur;
    values.hitForce = HitForceOf(float(values.damage));
    // Copied by hand because Roll::Never skips CheckIfCritical, the other place that sets this
    // flag.
    m_bond.isCritical = mother.isCritical;
    AfterAssignedCurProp(values, Roll::Never);
    // Reads the heat of player and weapon at the moment of the explosion; the mother's two flags
    // are not copied.
    NoteHeatOfLaunch();
}

// There is no avatar behind a trap's shot, so it gets no bounce or pierce from a player and no
// owner layer, and it cannot be critical. The extras, elsewhere handed to an owner, are here the
// values themselves; the hit force is capped but not put through HitForceOf.
void AbstractProjectile::InitDataByTrap(CampOfProjectile projectileCamp,
                                        const SpawnRef<BasicTrap>& relativeTrap,
                                        BasicAbAction* act) {
    m_bond.ownersAct = act;
    m_bond.trap = relativeTrap;
    Bind(TypeOfOwner::Trap, nullptr, projectileCamp);
    AfterAssignedCurProp({ExtraOriDmg, ExtraOriProSpd, ExtraOriCritChance, ExtraOriProLifeTime,
                          std::min(ExtraOriHitForceV, m_MaxHitForce), ExtraOriHitTime},
                         Roll::Never);
}

// Takes over only what the other shot really has, so an empty field there does not wipe one that
// is filled here. Owner type, avatar and camp stay as they were.
void AbstractProjectile::InheritOwnerFromTriggeredPro(const AbstractProjectile* thePro) {
    if (!thePro) return;
    if (thePro->m_bond.weapon) m_bond.weapon = thePro->m_bond.weapon;
    if (thePro->m_bond.bodyEq) m_bond.bodyEq = thePro->m_bond.bodyEq;
}

// ---- Owner and side

void AbstractProjectile::Bind(TypeOfOwner ownerType, BasicAvatar* avatar, CampOfProjectile camp) {
    // Type and avatar are stored first because the calls below read the avatar from m_bond. A null
    // avatar is allowed: the camp is then set without an owner layer, and the player check returns
    // at once.
    m_bond.ownerType = ownerType;
    m_bond.avatar = avatar;
    AssignRenderSortIndex();
    AssignProjectileCamp(camp);
    GeneralProCheck();
}

// Works only for the callers that pass their camp through it. Shots of a weapon, of a trap and of
// an explosion hand their camp to Bind directly and are not changed by the flag.
Camp AbstractProjectile::UnlessUnallied(CampOfProjectile camp) const {
    return ForceToSetUnallied ? Camp::Unallied : camp;
}

void AbstractProjectile::AssignProjectileCamp(CampOfProjectile camp) {
    // The camp's numeric value picks the row, so table and enum must keep the same order. Row 0
    // gives back the TargetLayer that is already set, which leaves it unchanged.
    const uint32_t foesByCamp[] = {TargetLayer, LayerBits(Layer::IEnemy),
                                   LayerBits(Layer::IPlayer, Layer::IAutomata),
                                   LayerBits(Layer::IPlayer, Layer::IEnemy, Layer::IAutomata)};
    ProjectileCamp = camp;
    TargetLayer = foesByCamp[int(camp)];
    // Adding the owner's layer lets contacts with the owner's side through the filter.
    // WhoIsTouched then compares with ownerLayer to tell those apart from hits on foes.
    if (CheckOwnerLayer && m_bond.avatar) {
        m_bond.ownerLayer = m_bond.avatar->Object().Layer();
        TargetLayer |= LayerBits(m_bond.ownerLayer);
    }
}

// Applies to players only. Both toggles are called whatever the answer, so an empty list is passed
// on as false.
void AbstractProjectile::GeneralProCheck() {
    const Player* player = m_bond.avatar ? m_bond.avatar->As<Player>() : nullptr;
    if (!player) return;
    ToggleProBounceByOutside(!player->ProBouncePAbList.IsEmpty());
    ToggleProThroughByOutside(!player->ProThroughPAbList.IsEmpty());
}

// Both flags are a snapshot, so a weapon that cools down while the shot is in the air does not
// change them. Without a player or a weapon the matching flag is false.
void AbstractProjectile::NoteHeatOfLaunch() {
    const Player* player = m_bond.avatar ? m_bond.avatar->As<Player>() : nullptr;
    m_bond.wasSuperCool = player && player->SuperCoolState() == SUPER_COOL_STATE::IN_SUPER_COOL;
    m_bond.wasOverheated =
        m_bond.weapon && m_bond.weapon->ProCheckHeatState() == StateOfHeat::OverHeat;
}

// Gives null for an empty reference as well as for an action of another type, so callers of the
// getters below must expect null.
template <class Action> static Action* LauncherAs(const SpawnRef<BasicAbAction>& action) {
    return action ? action->As<Action>() : nullptr;
}
AbActWeaponLaunchPro* AbstractProjectile::GetRelWeaponLaunchAct() const {
    return LauncherAs<AbActWeaponLaunchPro>(m_bond.ownersAct);
}
AbActBodyEqLaunchPro* AbstractProjectile::GetBodyELaunchAct() const {
    return LauncherAs<AbActBodyEqLaunchPro>(m_bond.ownersAct);
}
AbActEnemyLaunchPro* AbstractProjectile::GetRelEnemyLacunAct() const {
    return LauncherAs<AbActEnemyLaunchPro>(m_bond.ownersAct);
}
AbActAmLaunchPro* AbstractProjectile::GetRelAmLaunchAct() const {
    return LauncherAs<AbActAmLaunchPro>(m_bond.ownersAct);
}
LaunchAction* AbstractProjectile::Launcher() const {
    return m_bond.passiveAct ? m_bond.passiveAct.Get() : LauncherAs<LaunchAction>(m_bond.ownersAct);
}

// ---- Values

AbstractProjectile::Values AbstractProjectile::ExchangeWith(BasicWeapon& weapon) const {
    // The weapon must learn of the extras before its values are read back. This changes the
    // weapon, although the method is const for the shot.
    weapon.BeUpdatedByPro(ExtraOriDmg, ExtraOriProSpd, ExtraOriProLifeTime, ExtraOriHeatIncreaseV,
                          ExtraOriCritChance, ExtraOriAccuracy, ExtraOriHitForceV, ExtraOriHitTime);
    return {weapon.CurDamage(),
            weapon.CurProSpeed(),
            weapon.CurCritChance(),
            weapon.CurProLifeTime(),
            HitForceOf(float(weapon.CurDamage())),
            weapon.CurHitBackTime()};
}

// Unlike the weapon, an avatar supplies its hit force as it is, without HitForceOf and its upper
// limit. The shot's extra critical chance is not handed over here.
AbstractProjectile::Values AbstractProjectile::ExchangeWith(BehavAvatar& avatar) const {
    avatar.UpdateAtkPropByPro(ExtraOriDmg, ExtraOriProSpd, ExtraOriProLifeTime, ExtraOriAccuracy,
                              ExtraOriHitForceV, ExtraOriHitTime);
    return {avatar.CurPerHitDamage, avatar.CurProSpd,        avatar.CurCritChance,
            avatar.CurProLifeTime,  avatar.CurHitBackForceV, avatar.CurHitBackTime};
}

// A straight line with a ceiling. With a factor of 0.5, an addend of 2 and a limit of 10, a
// strength of 10 gives 7, and 30 would give 17 but ends at 10. There is no lower limit.
float AbstractProjectile::HitForceOf(float strength) const {
    return std::min(HitBackParamMu * strength + HitBackParamPlus, m_MaxHitForce);
}

// The values go in first because the critical roll multiplies m_cur.damage in place. The passives
// then get their owner, the avatar before the trap, and OnBound runs last, when damage and owner
// are settled.
void AbstractProjectile::AfterAssignedCurProp(const Values& values, Roll roll) {
    m_cur = values;
    if (roll == Roll::ForCritical) CheckIfCritical();

    const AbilityOwner owner = m_bond.avatar ? AbilityOwner(*m_bond.avatar) : m_bond.trap;
    for (const Passives* passives :
         {&OnHitLocalPAbList, &OnHitAandOLocalPAbList, &OnProRecyclePAbList, &OnDmgAvaLocPAbList})
        for (const auto& passive : *passives) passive->InitAsLocPAbByPrefab(owner);
    OnBound();
}

// Without an avatar there is no draw and the flag is false. With a CurCritDmg of 1.5 and an extra
// of 0.5, a damage of 7 becomes 14. The result overwrites the damage, so a second call could
// multiply it again.
void AbstractProjectile::CheckIfCritical() {
    m_bond.isCritical = m_bond.avatar && Draws().Chance(m_cur.critChance);
    if (!m_bond.isCritical) return;
    const float factor = m_bond.avatar->CurCritDmg + ExtraOriCritDmgRate;
    m_cur.damage = RoundToInt(factor * float(m_cur.damage));
}
