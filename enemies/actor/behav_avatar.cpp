// How it comes and goes, its tree and its targets.
#include "enemies/actor/behav_avatar.h"

#include "abilities/passive_ability.h"
#include "actors/radar_detecter.h"
#include "enemies/actor/indie_weapon.h"
#include "engine/base/log.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/navigation/navigation.h"
#include "game/flow/level/main_level_scene.h"

void BehavAvatar::Describe(engine::Fields<BehavAvatar>& fields) {
    using A = BehavAvatar;
    fields.Base<BasicAvatar>();
    fields.Add<&A::BodyPart, &A::IndieWeaponPart, &A::IndieWeaponObj, &A::BodyRenderSortType,
               &A::MyBT, &A::MyAgent, &A::MyRadar, &A::SubRadarList, &A::MyOriginPAbList,
               &A::IfHasMyHPBar, &A::HPBarPos>();
    fields.Add<&A::ForceToReady, &A::ActiveBtDely, &A::IfFlipBodyOnChangeToward,
               &A::IfHasBehavLimAnim, &A::CanEnterHitBackRigidty, &A::ResistHitBackRate,
               &A::FixedResistHitBackRate, &A::m_delayDespawnTime>();
    fields.Add<&A::IdleAnimStateName, &A::LockedAnimTransName, &A::RigidityAnimStateName,
               &A::ExitRigStateBoolName, &A::ShutDownStateName, &A::ExitShutDownBoolName,
               &A::DeathStateName, &A::DeathAnimTagName, &A::FireAnimBoolName>();
}

engine::SceneObject& BehavAvatar::BodySprite() const { return BaseSprite()->Object(); }

// BodyStruct decides, not the mere presence of a weapon: an actor marked as whole gets null even
// if IndieWeaponObj is set.
BehavAvaIndieWeapon* BehavAvatar::CarriedWeapon() const {
    return BodyStruct == StructOfBody::WithIndieWeapon ? IndieWeaponObj.Get() : nullptr;
}

// ---- A life

void BehavAvatar::OnCreate() {
    BasicAvatar::OnCreate();
    AddParts(BodyPart ? *BodyPart : BodySprite(), *BaseSprite(), false);
    // The places are noted at creation, as authored, before play can move anything.
    if (IndieWeaponPart) OriginAnchorLocalPos = IndieWeaponPart->LocalPosition();
    if (IndieWeaponObj) {
        OriginIWLocalPos = IndieWeaponObj->Object().LocalPosition();
        AddParts(IndieWeaponObj->Object(), *IndieWeaponObj->MainSpriteRender, true);
    }
}

void BehavAvatar::OnSpawned(engine::Pool& pool) {
    BasicAvatar::OnSpawned(pool);
    ToggleSelfLogicCollider(false);
    if (BodyPart) BodyPart->SetActive(true);
    // Agent, radars and tree stay off until the actor is made ready, so it neither walks, searches
    // nor decides while it is still being set up.
    if (MyAgent) MyAgent->SetEnabled(false);
    SetRadarsActive(false);
    if (MyBT) {
        MyBT->SetEnabled(false);
        // These point into the tree's own variables and are null if the tree lacks them. They are
        // fetched at each spawn and dropped at despawn.
        m_SearchedObjList = MyBT->Variable<Objects>("SearchedObjList");
        m_SearchObjDisList = MyBT->Variable<std::vector<float>>("SearchedObjDisList");
    }

    m_hasEnteredDying = m_hasFallen = m_runs = false;
    HasAimedLockedArea = HasWEnterLockedArea = false;
    m_opacity = 1;
    LimitWeaponRotGoList.Clear();
}

void BehavAvatar::OnDespawned() {
    PauseMyBt(); // its tasks end while it is still whole
    BasicAvatar::OnDespawned();

    BehavAvaWorkState = WorkStateOfBehavAva::Inactive;
    IsFallingIntoCliff = false;
    MyHPBar = nullptr;
    IfTarInAtkRange = IfNoneObsBtwTarget = IfTarInStopDis = false;
    NeedToMoveToPoint = IfHasMoveToPoint = false;
    m_SearchedObjList = nullptr;
    m_SearchObjDisList = nullptr;
    CleanMyTargetObj();
    OnReady.Clear();
    OnDeathDelEvent.Clear();
}

void BehavAvatar::OnFrame() {
    // Outside an ongoing level even the base's frame is skipped, so the whole actor stands still.
    if (!CharacterInitCompleted || !MainLevelScene::Instance()->IsOngoing()) return;

    BasicAvatar::OnFrame();
    // Asked after the base's frame, so an actor that dies in it gets no OnLifeTime any more.
    if (IsWorking() && IsAlive()) OnLifeTime();
}

// ---- Setting up

void BehavAvatar::InitAvatar() {
    BasicAvatar::InitAvatar();
    PreInitPropertyData();
    // Without a weapon the body counts as whole whatever the template says, which keeps
    // CarriedWeapon in step with what is there.
    if (!IndieWeaponObj) BodyStruct = StructOfBody::Whole;
    UpdateSpriteRenderSort(BaseSprite()->Order());

    Object().SetLocalScale({1, 1, 1});
    Object().SetLocalAngle(0);
    BodySprite().SetActive(true);
    MyAnim = AvatarAnim;
    InitSpriteObjComponent();
    ToggleMyAnimator(false);
}

void BehavAvatar::InitFromRow(const Row& row) {
    AlarmRange = row.alarmRange;
    StartAttackingRange = row.startAtkRange;
    StopDistance = row.stopDistance;
    // Must follow the ranges above, as it corrects one by another.
    InitDetectData();

    CurMoveSpeed = OriMoveSpeed = row.moveSpd;
    TowardSpeed = row.towardSpd;
    CurAimRotateSpd = OriAimRotateSpd = row.aimRotateSpd;

    // Sets the row's maximum, the current maximum and the current value together, so the actor
    // starts with full points. The rate is worked out only after both shield and structure are
    // set.
    SetShieldValue(CurMaxShieldV = MaxShieldValue = row.maxShieldV);
    SetStructValue(CurMaxStructV = MaxStructValue = row.maxStructV);
    CalculateHPRate();
    ShieldDmgVoidRate = row.dmgVoidRate;
    CurDamageVoidRate = OriDamageVoidRate = 0;
    HitBackImmunity.rule = {.allowedInChain = 5, .window = 1.8f, .immuneTime = 2.2f};
}

void BehavAvatar::InitDetectData() {
    m_MoveVec = {1, 0};
    // It must be able to attack from where it stops. With an attacking range of 3 and a stop
    // distance of 5 it would halt out of reach, so the range becomes 5.
    StartAttackingRange = std::max(StartAttackingRange, StopDistance);
}

void BehavAvatar::InitParts() {
    CheckFinalResistHitBackRate();
    InitMyIndieWeapon();
    AssignAvaToward(CharacterToward::Right);
    InitNavData();
    InitMyBT();
    InitRadarAsDefault();
    InitMyAbilities();
}

void BehavAvatar::InitMyIndieWeapon() {
    // The aim starts to the right, to match the facing that InitParts assigns next.
    TargetAimVec = CurAimVec = {1, 0};
    if (!IndieWeaponObj) return;

    IndieWeaponObj->InitBehavAvaIW(*this);
    MyIndieWAnim = IndieWeaponObj->MyAnimator;
}

void BehavAvatar::InitNavData() {
    if (!MyAgent) return;

    MyAgent->SetEnabled(false);
    MyAgent->SetSpeed(OriMoveSpeed);
    // Speed and stop distance come from the row, so InitFromRow has to run before this.
    MyAgent->SetStoppingDistance(StopDistance);
    OriginAgentRadius = MyAgent->Radius();
}

void BehavAvatar::InitMyBT() {
    if (MyBT) MyBT->SetEnabled(false);
    ClearExeBTMainPartBanList();
}

// ---- Getting ready

void BehavAvatar::ActiveAndGetReady() {
    ActiveComponent();
    GetReadyToWork();
    // The listeners are moved out before they are called. Each hears this once, and one that
    // connects again while it is called waits for the next time.
    std::exchange(OnReady, {}).Raise();
}

void BehavAvatar::ActiveComponent() {
    if (auto* weapon = CarriedWeapon()) weapon->GetPreparation();
    // The agent is switched on before it is asked whether it stands on the mesh.
    if (MyAgent) MyAgent->SetEnabled(true);

    // Off the mesh only the radars are held back, so it finds nobody by itself. An actor without
    // an agent never counts as off the mesh.
    if (IsOffMesh() && !ForceToReady)
        engine::LogWarning("!!---------BehavAva: {} 不在NavMesh表面，准备失败", Object().Name());
    else
        SetRadarsActive(true);
}

bool BehavAvatar::IsOffMesh() const { return MyAgent && !MyAgent->IsOnMesh(); }

void BehavAvatar::SetRadarsActive(bool areActive) {
    if (MyRadar) MyRadar->Object().SetActive(areActive);
    for (const auto& radar : SubRadarList) radar->Object().SetActive(areActive);
}

void BehavAvatar::EquipOriginPassives() {
    for (const auto& passive : MyOriginPAbList) {
        passive->InitAsBehavAvaOriginPAb(*this);
        passive->AttachToOwner(false);
        passive->OnEquipedFunc();
    }
}

void BehavAvatar::StopWorking() {
    SuspendAllBehaviour();
    PauseMyBt();
}

// ---- The tree

void BehavAvatar::StartMyBT() {
    // Bans left from before would keep the main part shut after the delay. The tree is enabled at
    // once but held by a ban of its own: with the default of 0.1, its main part may run a tenth of
    // a second later unless another source bans it.
    ClearExeBTMainPartBanList();
    if (MyBT) MyBT->SetEnabled(true);
    DelayStartBTCoro = Start(BanMainPartFor(double(ActiveBtDely)));
}

bool& BehavAvatar::TreeFlag(std::string_view name) const {
    // Returns a reference into the tree, so writing to it changes the variable. A missing tree and
    // a missing flag both throw, as there is nothing to refer to.
    if (bool* flag = MyBT ? MyBT->Variable<bool>(name) : nullptr) return *flag;
    throw std::logic_error(fmt::format("the tree of {} has no flag {}", Object().Name(), name));
}

void BehavAvatar::PauseMyBt() {
    // A stopped routine never reaches the line that lifts its ban, so the ban is lifted here by
    // hand. Otherwise it would outlast the pause.
    if (DelayStartBTCoro.IsRunning()) {
        DelayStartBTCoro.Stop();
        ToggleExeBTMainPartPermission(true, Object());
    }
    if (MyBT) MyBT->SetEnabled(false);
}

void BehavAvatar::ToggleExeBTMainPartPermission(bool allow, const engine::SceneObject& sourceGo) {
    // Bans are kept by source, and the main part runs only when the list is empty. Lifting one
    // source's ban does not open it while another still holds.
    BanExeBTMainPartGoList.Toggle(allow, sourceGo);
}

engine::Routine BehavAvatar::BanMainPartFor(double seconds) {
    ToggleExeBTMainPartPermission(false, Object());
    co_await engine::Seconds(seconds);
    ToggleExeBTMainPartPermission(true, Object());
}

void BehavAvatar::RestartMyBT() { Start(SuspendBTForOneFrame()); }

engine::Routine BehavAvatar::SuspendBTForOneFrame() {
    // The ban begins a frame after the call and lasts only for a wait of zero seconds. The tree
    // stays enabled throughout.
    co_await engine::NextFrame();
    co_await BanMainPartFor(0);
}

void BehavAvatar::ReActiveBTInSec(float waitTime) {
    // While one wait runs, further calls are ignored and do not extend it: asking for 5 seconds
    // during a wait of 2 still ends after 2.
    if (!m_CoroReactiveBT.IsRunning()) m_CoroReactiveBT = Start(BanMainPartFor(double(waitTime)));
}

void BehavAvatar::PlayPerformanceAnim(std::string_view stateName) {
    // No timer lifts this ban. It holds until OnEndPerformanceAnim is called or the ban list is
    // cleared.
    ToggleExeBTMainPartPermission(false, Object());
    PlayBodyTargetAnimState(stateName);
}

void BehavAvatar::OnEndPerformanceAnim() { ToggleExeBTMainPartPermission(true, Object()); }

void BehavAvatar::BanAllBehaviourByBuff(Buff& buff) {
    BasicAvatar::BanAllBehaviourByBuff(buff);
    if (MyBT) ToggleExeBTMainPartPermission(false, Object());
}

void BehavAvatar::RecoverAllBehavByB(Buff& buff) {
    BasicAvatar::RecoverAllBehavByB(buff);
    if (MyBT) ToggleExeBTMainPartPermission(true, Object());
}

// ---- Targets

void BehavAvatar::OnFoundTargetByRadar(std::span<const Objects::value_type> targets,
                                       std::span<const float> distances) {
    // The spans must not point into these two vectors, since assign may not read from the vector
    // that it overwrites.
    SearchedTargetObjList.assign(targets.begin(), targets.end());
    SearchedTargetDisList.assign(distances.begin(), distances.end());
    // The first entry becomes the target, so the caller's order decides. An empty result clears
    // both target and avatar, and a target without a BasicAvatar leaves only TargetAvatar null.
    CurrentTarget = targets.empty() ? nullptr : targets.front().Get();
    TargetAvatar = CurrentTarget ? CurrentTarget->Find<BasicAvatar>() : nullptr;
}

void BehavAvatar::ForceToGetAvaAsTarget(BasicAvatar* avatar) {
    if (!IsWorking() || !avatar) return;
    // A radar limits whom it can be set upon to the layers that it searches. Without a radar, any
    // layer will do.
    if (MyRadar && !MyRadar->CheckIfContainTheLayer(avatar->Object().Layer())) return;

    CurrentTarget = &avatar->Object();
    TargetAvatar = avatar;
    // The tree's two lists go in pairs, so both are cut down to this one entry and its distance.
    // The radar's last results stay as they are.
    if (m_SearchedObjList) m_SearchedObjList->assign(1, CurrentTarget);
    if (m_SearchObjDisList) m_SearchObjDisList->assign(1, Distance(Position(), avatar->Position()));
}

void BehavAvatar::CleanMyTargetObj() {
    // Empty results clear the actor's own lists and both targets; the tree's lists are separate
    // and need clearing too.
    OnFoundTargetByRadar({}, {});
    if (m_SearchedObjList) m_SearchedObjList->clear();
    if (m_SearchObjDisList) m_SearchObjDisList->clear();
}

BehavAvatar::BtTaskResult BehavAvatar::CheckIfFindMyTarget() const {
    // Any object counts as found, even one without an avatar, and the answer is never Running.
    return CurrentTarget ? BtTaskResult::Success : BtTaskResult::Failure;
}
