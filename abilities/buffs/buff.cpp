/*
 * Carries one buff through its life on a target, from its source and values to its return to the
 * pool. ChangeBuffProperty comes before InitBuff, which computes the finish from the duration set
 * there; StartTheBuff then shows it and starts its sound. StartTime, DurationTime and FinishTime
 * belong together and are kept in step by FinishAfter. EndTheBuffWork has to precede
 * RecycleTheBuff, because IsFinished decides whether the end is shown before the object is
 * despawned.
 */
#include "abilities/buffs/buff.h"

#include "abilities/midway_record.h"
#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

void Buff::Describe(engine::Fields<Buff>& fields) {
    using B = Buff;
    fields.Add<&B::BuffID, &B::BuffTotalType, &B::SubTypeBuff, &B::TargetAvaLimitType,
               &B::IfGetPropertyFromOwner, &B::IfNeedCheckSuperpos, &B::CanSuperposition,
               &B::SuperpositionMaxTimes, &B::CanBeEliminated, &B::DurationType, &B::DurationTime,
               &B::EndingType>();
    fields.Add<&B::VisionEffectWay, &B::MySpriteRenderer, &B::MyAnimator, &B::IfHasSizeVE,
               &B::DelyRecycleTimeForVFX, &B::EndTriggerName, &B::SelfIcon, &B::LoopSFXPre>();
    // State of a running buff rather than authored values, under the names that BuffSaveData uses.
    fields
        .Add<&B::CurSuperposTimes, &B::HasStarted, &B::IsFinished, &B::StartTime, &B::FinishTime>();
}

template <class T> static T* AvatarAs(const engine::SpawnRef<BasicAvatar>& avatar) {
    return avatar ? avatar->As<T>() : nullptr;
}
Player* Buff::MyPlayerOwner() const { return AvatarAs<Player>(MyAvatarOwner); }
Enemy* Buff::MyEnemyOwner() const { return AvatarAs<Enemy>(MyAvatarOwner); }
Player* Buff::TargetPlayer() const { return AvatarAs<Player>(TargetAvatar); }
Enemy* Buff::TargetEnemy() const { return AvatarAs<Enemy>(TargetAvatar); }

// ---- Placing it

void Buff::GetSourceBuffPrefab(const engine::SceneObject& buffPre) { SourceBuffPrefab = &buffPre; }

void Buff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    GetBuffSourceOwner(source);
    // The type follows the values even where the template keeps its own time: with
    // IfGetPropertyFromOwner off, a template of 5 s given 8 s runs by time, for 5 s.
    DurationType = values.duration ? TypeOfDuration::ByTime : TypeOfDuration::Forever;
    if (values.duration && IfGetPropertyFromOwner) DurationTime = *values.duration;
    if (values.maxLayers) {
        CanSuperposition = true;
        if (IfGetPropertyFromOwner) SuperpositionMaxTimes = *values.maxLayers;
    } else if (values.effectValue)
        CanSuperposition = false; // the other kinds stack as their template says
}

void Buff::GetBuffSourceOwner(const SourceRef& source) {
    MyTrapOwner = source.TrapBehind();
    // A trap goes first, and no avatar is then kept beside it, so at most one of the two owners is
    // set.
    MyAvatarOwner = MyTrapOwner ? nullptr : source.AvatarBehind();
    OwnerClass = MyTrapOwner     ? ClassOfOwner::Trap
                 : MyAvatarOwner ? ClassOfOwner::Avatar
                                 : ClassOfOwner::Null;

    if (source.action) IfNeedCheckSuperpos = false; // an action says itself what shall stack
}

// Call it after ChangeBuffProperty, which switches the check off for a source with an action.
void Buff::StackAs(BuffStacking stacking) {
    IfNeedCheckSuperpos = true;
    PlacedAs = stacking;
}

// A target that is neither player nor enemy passes only with NoLim.
bool Buff::CheckTargetAvaIfRightType(const BasicAvatar& target) const {
    using enum LimitTypeOfTargetAva;
    return TargetAvaLimitType == NoLim ||
           target.ClassType ==
               (TargetAvaLimitType == OnlyPlayer ? TypeOfClass::Player : TypeOfClass::Enemy);
}

// ---- Its work

void Buff::InitBuff(BasicAvatar& target) {
    TargetAvatar = &target;
    Object().SetParent(target.MyBuffGroupParent.Get(), engine::Keep::LocalPose);
    // Set after the parent, since keeping the local pose moves the buff along with its new parent.
    Object().SetPosition(target.VEffectTrans_Center ? target.VEffectTrans_Center->Position()
                                                    : target.Position());
    StartTime = FirstStartTime = Now();
    FinishAfter(DurationTime);
}

void Buff::StartTheBuff() {
    HasStarted = true;
    CurSuperposTimes = 1;
    if (VisionEffectWay == WayOfVisionEffect::ControlBySelf) ToggleMyVisionEffect(true);
    m_loopSFX = PlaySoundOn(LoopSFXPre, Object());
}

void Buff::RefreshBuff() {
    StartTime = Now();
    FinishAfter(DurationTime);
}

// Counts from StartTime, not from now, and overwrites DurationTime. 10 s at 0.5 end 5 s after the
// start, a second call makes it 2.5 s, and a later refresh uses the shortened time.
void Buff::ReassignBuffEffectTimeByRate(float rate) { FinishAfter(DurationTime * rate); }

void Buff::FinishAfter(float duration) {
    DurationTime = duration;
    FinishTime = StartTime + double(duration);
    if (TargetAvatar && DurationType == TypeOfDuration::ByTime)
        TargetAvatar->ExpectBuffToFinishAt(FinishTime);
}

// Turns negative once the finish has passed.
float Buff::RemainTime() const { return HasStarted ? float(FinishTime - Now()) : DurationTime; }

void Buff::SuperpositionByLayers(int oriLayers, int, int maxLayers) {
    // With 0 added the count stays at oriLayers; only the maximum changes.
    AddLayers(oriLayers, 0, maxLayers);
}

// A lower maximum takes no layers away.
void Buff::AddLayers(int oriLayers, int addLayers, int maxLayers) {
    SuperpositionMaxTimes = maxLayers;
    // 3 layers and 4 more with a maximum of 5 give 5; 5 and 1 more with a maximum of 3 stay 5.
    CurSuperposTimes = std::max(oriLayers, std::min(oriLayers + addLayers, maxLayers));
}

// ---- Its end

void Buff::RemoveSelfFromTargetAva() {
    if (TargetAvatar) TargetAvatar->RemoveBuffByIns(this, TypeOfEnding::NaturalEnding);
}

void EndBuff(engine::SpawnRef<Buff>& held) {
    // The holder is emptied first, so code that runs during the removal finds nothing left to end.
    if (const auto buff = std::exchange(held, {})) buff->RemoveSelfFromTargetAva();
}

void Buff::EndTheBuffWork(TypeOfEnding) {
    HasStarted = false;
    // Must be set before the effect is switched off, which plays the ending only for a finished
    // buff.
    IsFinished = true;
    CurSuperposTimes = 0;
    ToggleMyVisionEffect(false);
}

void Buff::RecycleTheBuff() {
    // The listeners are taken out before they are called, so a second call during the delay
    // doesn't tell them again.
    std::exchange(OnBuffRecycle, {}).Raise(TargetAvatar.Get());
    // While the delay runs, another call neither restarts it nor cuts it short, unless the object
    // has become inactive.
    const bool showsItsEnd = IsFinished && DelyRecycleTimeForVFX > 0 && Object().Active();
    if (!showsItsEnd)
        ReturnToPool();
    else if (!m_CoroDelyRecycleCheck.IsRunning())
        m_CoroDelyRecycleCheck = Start(ReturnAfterItsEnd());
}

engine::Routine Buff::ReturnAfterItsEnd() {
    co_await engine::Seconds(double(DelyRecycleTimeForVFX));
    ReturnToPool();
}

void Buff::ReturnToPool() { engine::Despawn(Object()); }

void Buff::OnDespawned() {
    // Needs TargetAvatar, so it stands before the references are cleared. After a regular end
    // HasStarted is already false.
    if (HasStarted) RemoveSelfFromTargetAva(); // its pool is being emptied
    StopSound(m_loopSFX);
    OnBuffRecycle.Clear();
    TargetAvatar = MyAvatarOwner = nullptr;
    PlacedAs = {};
}

// ---- What is seen and heard

void Buff::OnCreate() { m_visibles = Object().FindAllBelow<engine::Visible>(); }
void Buff::OnSpawned(engine::Pool&) { ToggleMyVisionEffect(false); }

void Buff::ToggleMyVisionEffect(bool show) {
    if (VisionEffectWay == WayOfVisionEffect::NoVisionEffect) return;
    // Returns with sprite and animator still on, or the ending could not be seen.
    if (!show && IsFinished && DelyRecycleTimeForVFX > 0 && MyAnimator)
        return MyAnimator->SetTrigger(EndTriggerName);

    if (MySpriteRenderer) MySpriteRenderer->Object().SetActive(show);
    if (show) FollowTargetsOrder();
    if (!MyAnimator) return;
    MyAnimator->SetEnabled(show);
    // The animator's parameters must bear the names of the avatar sizes.
    if (show && IfHasSizeVE && TargetAvatar)
        MyAnimator->SetBool(engine::NameOf(TargetAvatar->AvatarSize), true);
}

void Buff::OnLateFrame() { FollowTargetsOrder(); }

// With a base order of 200 and 10 layers per unit the buff is drawn at 209. Repeated in each late
// frame, as the target's order may change.
void Buff::FollowTargetsOrder() {
    if (m_visibles.empty() || !TargetAvatar || !TargetAvatar->BaseSprite()) return;
    // In front of all its parts, and behind whoever stands before it.
    ChangeRenderSort(TargetAvatar->BaseSprite()->Order() +
                     MainLevelScene::Instance()->LayersNumPerUnit - 1);
}

// All visibles get the same order, so differences among them are lost.
void Buff::ChangeRenderSort(int order) {
    for (engine::Visible* visible : m_visibles) visible->SetOrder(order);
}

// ---- In the middle of a run

struct Buff::BuffSaveData {
    int BuffID = 0;
    bool CanSuperposition = false;
    int SuperpositionMaxTimes = 0, CurSuperposTimes = 0;
    LimitTypeOfTargetAva TargetAvaLimitType{};
    bool HasStarted = false;
    TypeOfDuration DurationType{};
    bool IsFinished = false;
    float DurationTime = 0;
    double StartTime = 0, FinishTime = 0;
    // A span of time, while StartTime and FinishTime are points on the clock of Now().
    float RemainTime = 0;
    TotalTypeOfBuff BuffTotalType{};
    TypeOfEnding EndingType{};
    WayOfVisionEffect VisionEffectWay{};

    static void Describe(engine::Fields<BuffSaveData>& fields) {
        using D = BuffSaveData;
        fields.Add<&D::BuffID, &D::CanSuperposition, &D::SuperpositionMaxTimes,
                   &D::CurSuperposTimes, &D::TargetAvaLimitType, &D::HasStarted, &D::DurationType,
                   &D::IsFinished, &D::DurationTime, &D::StartTime, &D::FinishTime, &D::RemainTime,
                   &D::BuffTotalType, &D::EndingType, &D::VisionEffectWay>();
    }
};

ZoDirovu::SaveDataContainer Buff::ExtractMidway() {
    auto record = RecordOf<BuffSaveData>(*this);
    // Filled by hand, because in Buff it is a method and no field that could be copied by name.
    record.RemainTime = RemainTime();
    return ZoDirovu::SaveDataContainer(record);
}

void Buff::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    RestoreFromRecord<BuffSaveData>(*this, container);
}
