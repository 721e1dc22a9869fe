/*
 * Takes a summoned helper from its pool through work to its death. InitAutomata links it to
 * whoever called it and fills its values from a data row; GetReadyToWork then announces it to the
 * player and starts its behaviour tree. OnLifeTime ages it, and death or clearing away leads to
 * TakeLeave, which tells player and summoner. The work state keeps a death from being reported
 * again at the despawn, and the kind of automaton decides about agent, colliders and health bar.
 */
#include "enemies/automata/automata.h"

#include "abilities/buffs/buff.h"
#include "abilities/gear_skill.h"
#include "actions/automata/summon_actions.h"
#include "actors/player/player.h"
#include "actors/radar_detecter.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "enemies/actor/indie_weapon.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/automata/automata_anim_event.h"
#include "enemies/automata/automata_manager.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "equipment/equipment.h"
#include "ui/hud/battle/battle_info_show_mng.h"

using namespace engine;
using Motion = AmAb_VirtualTypeMotion::TypeOfMotion;

static constexpr int k_satelliteOrder = 500; // above all who stand on the ground

void Automata::Describe(Fields<Automata>& fields) {
    using A = Automata;
    fields.Base<BehavAvatar>();
    // The lifetime and the links to the summoner are left out, since InitAutomata fills them at
    // each summoning.
    fields.Add<&A::AutomataID, &A::AmTotalClass, &A::CallBackType, &A::AmLastTimeLowerLim,
               &A::AmLastTimeUpperLim, &A::IfPlayCallOutAnimOnReady, &A::CallOutAnimSName,
               &A::IfRecycleOnOwnerEnterNewRoom, &A::IfKeepAimToPlayerCursor,
               &A::CanBeSearchedAsEnemyTarget, &A::m_TriggerOnSummonPAb, &A::MyAbilityList,
               &A::VirtualAmMotionAb, &A::AbExeByPlayerAction>();
}

bool Automata::FollowsPlayer() const {
    return VirtualAmMotionAb && VirtualAmMotionAb->MotionType == Motion::Follow &&
           VirtualAmMotionAb->IfFlipWithPlayerToward;
}

// Null for an index outside the list: with two abilities, both -1 and 2. std::ssize is signed, so
// the comparison holds for negative numbers too.
BehavAbility* Automata::AbilityAt(int index) const {
    return index >= 0 && index < std::ssize(MyAbilityList) ? MyAbilityList[index].Get() : nullptr;
}

template <class Call> void Automata::ForEachAbility(Call call) const {
    for (const auto& ability : MyAbilityList)
        if (ability) call(*ability);
}

// ---- Coming

void Automata::OnSpawned(Pool& pool) {
    ClassType = TypeOfClass::Automata;
    BehavAvatar::OnSpawned(pool);
    Object().SetLayer(Defination::LayerNTagDef::IAutomata);
    m_delayDespawnTime = 0; // in the frame after its death clip
    // A body from the pool may have lived before. With the old time left in, one that had reached
    // its limit would die in its first frame at work.
    m_AmPassedTime = 0;
    m_isInCallOut = false;

    if (!Floats()) return;
    MyAgent = nullptr;
    // Both toggles also ask HasBody, so this switches the colliders on for a VirtualEntity and off
    // for a Virtual one.
    ToggleSelfRigiCollider(true);
    ToggleSelfLogicCollider(true);
}

void Automata::InitAutomata(Component& summoner) {
    InitAvatar();
    LinkWithSummoner(summoner);
    if (SummonerType == TypeOfSummoner::None)
        throw std::invalid_argument(summoner.Object().Name() + " cannot summon automata");

    if (RelativePlayer) AssignRelativeRoom(RelativePlayer->RelativeDungRoom());
    // An ability behind a summoning action hears of it as well, since the link was taken from the
    // action. The row's values are not filled in yet at this point.
    if (RelativeBEAAb) RelativeBEAAb->OnSummonedMyAm(*this);

    const AutomataManager::Model& row = AutomataManager::Instance().GetData(AutomataID);
    InitFromRow({row.alarmRange, row.startAtkRange, row.stopDistance, row.oriMoveSpd, row.towardSpd,
                 row.aimRotateSpd, row.maxShieldV, row.maxStructV, row.dmgVoidRate});
    AutomataLastTime = row.lastTime;
    CorrectPropertyValue();
    IfHasMyHPBar = HasBody();
    CanEnterHitBackRigidty = IfHasBehavLimAnim = CanBeSearchedAsEnemyTarget = false;
    InitParts();
    CharacterInitCompleted = true;
}

// Tries the summoner as an action, then as an ability, then as an avatar. When none fits, the type
// stays None and InitAutomata throws.
void Automata::LinkWithSummoner(Component& summoner) {
    SummonerType = TypeOfSummoner::None;
    Summoner = &summoner.Object();
    RelativeAbAct = summoner.As<AbActSummonAm>();
    RelativeBEAAb = summoner.As<BasicBEActiveAb>();
    RelativeAvatar = summoner.As<BasicAvatar>();
    // Equipment stands for the player who carries it: it ends in the avatar branch below, where
    // Summoner becomes the player's object.
    if (const auto* equipment = summoner.As<Equipment>())
        RelativeAvatar = equipment->RelativePlayer();

    if (RelativeAbAct) {
        SummonerType = TypeOfSummoner::AbAction;
        RelativeBEAAb = RelativeAbAct->RelativeBEAAb.Get();
        RelativeAvatar = RelativeAbAct->MyAvaOwner;
        RelativePlayer = RelativeAbAct->MyPlayer;
    } else if (RelativeBEAAb) {
        SummonerType = TypeOfSummoner::BEAAb;
        RelativePlayer = RelativeBEAAb->MyPlayerOwner;
        RelativeAvatar = RelativePlayer.Get();
    } else if (RelativeAvatar) {
        SummonerType = TypeOfSummoner::Avatar;
        Summoner = &RelativeAvatar->Object();
        RelativePlayer = RelativeAvatar->As<Player>();
    }
}

void Automata::CorrectPropertyValue() {
    // With the default limits of 3 and 300 seconds, a row's 500 becomes 300 and a 1 becomes 3.
    AutomataLastTime = WithinLimits(AutomataLastTime, AmLastTimeLowerLim, AmLastTimeUpperLim);
}

void Automata::InitSpriteObjComponent() {
    // The relay uses its automaton unchecked, so it must have one before a clip sends its first
    // event.
    if (auto* relay = BodySprite().Find<AutomataAnimEvent>()) relay->AssignAutomata(*this);
}

void Automata::InitRadarAsDefault() {
    if (MyRadar)
        MyRadar->AssignSearchData({.layers = LayerBits(Defination::LayerNTagDef::IEnemy),
                                   .radius = AlarmRange,
                                   .maxTargets = 1});
}

void Automata::InitMyAbilities() {
    ForEachAbility([this](BasicAmAbility& ability) { ability.AssignRelativeObj(*this); });
}

void Automata::InitMyHpBar() {
    // The check for an existing bar keeps a repeated call from spawning a second one.
    if (auto* hud = BattleInfoShowMng::Find(); hud && IfHasMyHPBar && !MyHPBar && HPBarPos)
        hud->SpawnAmHpBar(*this);
}

void Automata::ActiveComponent() {
    BehavAvatar::ActiveComponent();
    ToggleSelfLogicCollider(true);
    if (!Floats() && GetBasePoint()) GetBasePoint()->SetActive(true);
}

void Automata::GetReadyToWork() {
    if (IsOffMesh()) {
        LogWarning("!!---------无人机: {} 不在NavMesh表面，准备失败", Object().Name());
        // Returning here leaves it out of the Working state and unannounced, so the player does
        // not count it among the helpers.
        Start(DelyDead());
        return;
    }

    ToggleMyAnimator(true);
    const bool circles = VirtualAmMotionAb && VirtualAmMotionAb->MotionType == Motion::Surround;
    ToggleRenderSort(!circles);
    if (circles) UpdateSpriteRenderSort(k_satelliteOrder);
    if (IndieWeaponObj) IndieWeaponObj->EnterWork();

    // Must be set before the player is told, as a passive may kill it in that very call. TakeLeave
    // then sets Inactive; setting Working afterwards would revive the state, and OnDespawned would
    // take leave a second time.
    BehavAvaWorkState = WorkStateOfBehavAva::Working;
    if (RelativePlayer) RelativePlayer->OnSummonMyAutomata(*this);
    if (IsDying()) return; // a passive that heard of it has given its life

    SuspendAllBehaviour();
    StartMyBT();
    if (Floats() && VirtualAmMotionAb) StartFloating();
    EquipOriginPassives();
    StartOnKeepAlivePAb();
    if (IfPlayCallOutAnimOnReady) PlayCallOutAnim();
}

Routine Automata::DelyDead() {
    co_await NextFrame();
    // GetReadyToWork gave up before it switched the animator on, and the death clip needs it.
    ToggleMyAnimator(true);
    Death();
}

void Automata::StartFloating() {
    VirtualAmMotionAb->ReadyToExeAbility();
    if (VirtualAmMotionAb->MotionType == Motion::Follow) FlipWithPlayerToward();
}

// The invincibility, the ban on the tree's main part and the hidden weapon last until
// OnCallOutAnimEnd, so the clip has to send its end event.
void Automata::PlayCallOutAnim() {
    m_isInCallOut = true;
    InviBuffOnCallOut = MakeMeInvincible();
    ToggleExeBTMainPartPermission(false, Object());
    PlayBodyTargetAnimState(CallOutAnimSName);
    if (IndieWeaponObj) IndieWeaponObj->HideIndieWeapon();
}

void Automata::OnCallOutAnimEnd() {
    // The exchange lets a second end event pass without effect. One that is dying must not go back
    // to idle, which would cut off its death clip.
    if (!std::exchange(m_isInCallOut, false) || IsDying()) return;

    EndBuff(InviBuffOnCallOut);
    RecoverBodyAnimToIdleState();
    ToggleExeBTMainPartPermission(true, Object());
    if (IndieWeaponObj) IndieWeaponObj->ShowIndieWeapon();
    OnCallOutAnimEndFunc();
}

// ---- At work

void Automata::OnLifeTime() {
    if (CallBackType == TypeOfCallBack::ByTime) {
        // A Mechanical one does not age here. One that dies of age returns at once and no longer
        // turns to the aim.
        m_AmPassedTime += FrameTime();
        if (m_AmPassedTime >= AutomataLastTime) return Death();
    }
    // CheckDirection gets a point, not a direction: from (2, 1) with an aim of (0, 1) it is (2,
    // 2).
    if (IfKeepAimToPlayerCursor && RelativePlayer)
        CheckDirection(Position().XY() + RelativePlayer->WeaponAimDir);
}

void Automata::TriggerTheAbExecutionByPlayerAct() {
    // An action of the player's during the call-out is dropped, not kept for later.
    if (AbExeByPlayerAction && IsWorking() && !m_isInCallOut)
        AbExeByPlayerAction->ReadyToExeAbility();
}

void Automata::SetPlaceNearToPlayer() {
    if (!RelativePlayer) return;

    if (!Floats()) {
        // The player's collider radius scales the random offset, so a walker starts within about
        // one radius of the player's centre.
        const float radius = RelativePlayer->RigiCollider->Radius();
        PlaceMeAtAPos(RelativePlayer->Position().XY() + Draws().InUnitDisc() * radius);
    } else if (VirtualAmMotionAb) {
        VirtualAmMotionAb->SetPosToFollowAnchor();
    }
}

void Automata::FlipWithPlayerToward() {
    if (RelativePlayer) AssignAvaToward(RelativePlayer->CharaToward);
}

void Automata::ChangeVirtualAmTowardVec(Vec3 towardV) {
    // A zero vector has no direction, so the last one is kept.
    if (Floats() && towardV.XY() != Vec2{}) Object().SetRight(towardV.XY());
}

// One that is not recycled moves over to the new room. One that is dies only if it had a room and
// the player's is another, so entering the same room again does no harm.
void Automata::OnOwnerEnterNewRoom() {
    if (!RelativePlayer) return;

    DungeonRoom* room = RelativePlayer->RelativeDungRoom();
    if (!IfRecycleOnOwnerEnterNewRoom)
        AssignRelativeRoom(room);
    else if (RelativeDungRoom() && RelativeDungRoom() != room)
        Death();
}

void Automata::EffectOnPerHitDamage() {
    float damage = GlobalDamageRate * float(OriPerHitDamage);
    if (RelativePlayer)
        damage = damage * RelativePlayer->GlobalDamageRate * RelativePlayer->CurAmDmgRate;
    // Rounded once, after the rates, and limited last: 7 with rates of 1.5, 1 and 1.5 is 15.75,
    // which gives 16.
    CurPerHitDamage = WithinLimits(RoundToInt(damage), DamageValueLowerLim, DamageValueUpperLim);
}

void Automata::BeUpdatedByOutsideAtkProp(int dmg, float proSpd, float proLifeTime, float critChance,
                                         float hitF, float hitT) {
    // The call below has no place for the critical chance, so it is set here; the automaton's own
    // accuracy is handed back unchanged.
    OriCritChance = critChance;
    UpdateAtkPropByPro(dmg, proSpd, proLifeTime, OriAtkAccuracy, hitF, hitT);
}

void Automata::TakeCreditFor(BasicAvatar& victim) {
    if (RelativePlayer) RelativePlayer->TriggerOnKillPAb(victim);
}

// ---- Being hit

void Automata::GetHittedJudgement(const SourceRef& source, const HitInfo& hit) {
    if (HasBody()) BehavAvatar::GetHittedJudgement(source, hit);
}

void Automata::ShowInvalidAtkTip() {
    if (!m_isInCallOut) BehavAvatar::ShowInvalidAtkTip();
}

// Whoever asks, a Virtual one cannot get its collider switched on; switching off passes through.
void Automata::ToggleSelfRigiCollider(bool isOn) {
    BehavAvatar::ToggleSelfRigiCollider(isOn && HasBody());
}

void Automata::ToggleSelfLogicCollider(bool isOn) {
    BehavAvatar::ToggleSelfLogicCollider(isOn && HasBody());
}

// ---- Going

void Automata::EnterDyingInLogic() {
    // A second call would tell the abilities, the player and the summoner of the same death again.
    if (HasEnteredDying()) return;

    BehavAvatar::EnterDyingInLogic();
    PauseMyBt();
    // A death during the call-out leaves the ban in place, because OnCallOutAnimEnd turns back for
    // the dying. Uncleared, it could follow the body into its next life.
    ClearExeBTMainPartBanList();
    if (MyAgent) MyAgent->SetEnabled(false);
    ForEachAbility([](BasicAmAbility& ability) { ability.OnMyAmOwnerDie(); });
    TakeLeave();
}

// Goes Inactive first, which keeps OnDespawned from repeating the farewell after a death. With an
// action that belongs to an ability, both are told.
void Automata::TakeLeave() {
    BehavAvaWorkState = WorkStateOfBehavAva::Inactive;
    if (auto* hud = BattleInfoShowMng::Find(); hud && MyHPBar) hud->DespawnAmHpBar(*this);

    if (RelativePlayer) RelativePlayer->OnRecycleMyAutomata(*this);
    if (RelativeAbAct) RelativeAbAct->OnSpawnedAmDespawn(*this);
    if (RelativeBEAAb) RelativeBEAAb->OnMyAmCalledBack(*this);
}

// One that is cleared away alive says goodbye all the same.
void Automata::OnDespawned() {
    if (IsWorking()) TakeLeave();
    BehavAvatar::OnDespawned();
}

void Am_SpiderMine::GetReadyToWork() {
    Automata::GetReadyToWork();
    // A mine that ended its last life dug in would otherwise start the next one as InGround.
    SpiderMineState = StateOfSpiderMine::Spider;
}

void Am_SpiderMine::ChangeCurSpecStateByIndex(int index) {
    // Numbers other than 1 and 2 leave the state as it is; a bare cast would store a value that
    // names no state.
    if (index == int(StateOfSpiderMine::Spider) || index == int(StateOfSpiderMine::InGround))
        SpiderMineState = StateOfSpiderMine(index);
}
