/*
 * Turns a buff prefab into a running buff on this actor and later takes it off again. PlaceBuff
 * spawns the buff, tests whether the actor accepts it, and then refuses it, merges it into one
 * already held, or adds it; AddedBuffThisTime carries the outcome back to the caller. Removal ends
 * a buff's work before unfiling it, since that work may already have sent it back to the pool.
 * Timed buffs share one remembered finish time, so most frames need not walk the lists.
 */
#include "abilities/buffs/buff.h"
#include "actors/avatar/basic_avatar.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/actor/behav_avatar.h"
#include "engine/pool.h"

// How a buff comes to an actor and leaves it again.

using engine::SceneObject;
using ZoDirovu::Data::BuffPrefabBase;

Buff* BasicAvatar::PlaceBuff(const SceneObject& buffPre, const SourceRef& source,
                             const BuffValues& values, std::optional<BuffStacking> stacking) {
    Buff& buff = SpawnAndAssignBuff(buffPre, source, values);
    // Must come before CheckBuffAndAdd, which may already start, merge or recycle the buff.
    if (stacking) buff.StackAs(*stacking);
    CheckBuffAndAdd(buff);
    // Null when the buff was refused or ended during its own start. After a merge it is the older
    // twin, not the buff spawned above.
    return AddedBuffThisTime.Get();
}

Buff& BasicAvatar::SpawnAndAssignBuff(const SceneObject& buffPre, const SourceRef& source,
                                      const BuffValues& values) {
    // Tested before spawning, so a wrong prefab takes nothing out of the pool.
    if (!buffPre.Find<Buff>()) throw std::invalid_argument(buffPre.Name() + " is no buff");
    Buff& buff = *BuffPool().Spawn(buffPre).Find<Buff>();
    buff.GetSourceBuffPrefab(buffPre);
    buff.ChangeBuffProperty(source, values);
    return buff;
}

void BasicAvatar::CheckBuffAndAdd(Buff& buff) {
    // Cleared first, so that a refusal further down leaves null and not the result of an earlier
    // placement.
    AddedBuffThisTime = nullptr;
    if (!Accepts(buff)) return buff.RecycleTheBuff();

    const TotalTypeOfBuff kind = buff.BuffTotalType;
    // Limits and special states skip the search for a twin, so two from the same prefab can be
    // held side by side.
    if (kind == TotalTypeOfBuff::BehavLimit)
        CheckLimitAndAdd(buff);
    else if (kind == TotalTypeOfBuff::SpecialState)
        AddBuff(buff);
    else
        CheckBuffSuperposition(buff, *ListOf(kind));
    if (kind == TotalTypeOfBuff::DotDebuff) CheckDotDeBuffVEWork();
}

bool BasicAvatar::Accepts(Buff& buff) {
    const auto* enemy = ClassType == TypeOfClass::Enemy ? As<BehavAvatar>() : nullptr;
    // Death sets m_isDying before it ends the buffs, so nothing those ends set off can place a new
    // one.
    return IsAlive() && !m_isDying && (!enemy || enemy->IsWorking()) &&
           buff.BuffTotalType != TotalTypeOfBuff::Null && buff.CheckTargetAvaIfRightType(*this);
}

// One that lasts until it is removed is part of some mechanism, and is never refused.
void BasicAvatar::CheckLimitAndAdd(Buff& limit) {
    const bool isTimed = limit.DurationType == TypeOfDuration::ByTime;
    // CheckImmune changes the immunity's count, so it stands last: a limit already stopped by
    // Invincible or UnStoppable leaves the count alone.
    if (isTimed && (Invincible || UnStoppable || CheckImmune(ShutDownImmunity)))
        return limit.RecycleTheBuff();
    AddBuff(limit);
    CheckShutDownDebuffVisionEffectWork();
}

void BasicAvatar::CheckBuffSuperposition(Buff& buff, const BuffList& held) {
    const auto isTwin = [&](const Buff& other) {
        // The source is not compared, so the same prefab placed by two different attackers still
        // merges into one buff.
        return other.HasStarted && other.SourceBuffPrefab == buff.SourceBuffPrefab;
    };
    Buff* twin = buff.IfNeedCheckSuperpos ? held.Find(isTwin) : nullptr;
    if (!twin) return AddBuff(buff);

    // Either way the newcomer is given up without ever being started: its layers go to the twin,
    // or the twin is refreshed.
    if (twin->CanSuperposition) {
        twin->SuperpositionByLayers(twin->CurSuperposTimes, buff.PlacedAs.layers,
                                    buff.MaxLayersWhenMerging());
        buff.RecycleTheBuff();
    } else {
        twin->RefreshBuff();
        buff.ReturnToPool();
    }
    AddedBuffThisTime = twin;
}

void BasicAvatar::AddBuff(Buff& buff) {
    const engine::SpawnRef<Buff> added = &buff; // its start may fire a passive that ends it
    buff.InitBuff(*this);
    // Filed before it starts, so that an end during the start finds it in place to unfile.
    File(buff);
    buff.StartTheBuff();
    if (added && buff.HasStarted && buff.CanSuperposition)
        buff.SuperpositionByLayers(0, buff.PlacedAs.layers, buff.MaxLayersAsPlaced());
    AddedBuffThisTime = added;
}

// ---- The end of a buff

void BasicAvatar::RemoveBuffByIns(Buff* buff, TypeOfEnding endingType) {
    if (!buff || !buff->HasStarted) return;

    // Copied now, because the buff may be back in the pool by the time the effects are checked
    // below.
    const TotalTypeOfBuff kind = buff->BuffTotalType;
    const engine::SpawnRef<Buff> ending = buff;
    buff->EndTheBuffWork(endingType);
    if (ending) {
        Unfile(*buff);
        buff->RecycleTheBuff();
    }
    if (kind == TotalTypeOfBuff::DotDebuff) CheckDotDeBuffVEWork();
    if (kind == TotalTypeOfBuff::BehavLimit) CheckShutDownDebuffVisionEffectWork();
}

void BasicAvatar::BuffTimer() {
    if (Now() < m_nextFinishTime) return;

    // Reset before the walk, which gathers the next time afresh. With Now at 5, a buff due at 4
    // ends and one due at 9 reports its 9.
    m_nextFinishTime = engine::k_never;
    for (const BuffList* held : ListsOfAllKinds())
        for (Buff& buff : *held) {
            if (buff.DurationType != TypeOfDuration::ByTime) continue;
            if (buff.FinishTime <= Now())
                RemoveBuffByIns(&buff, TypeOfEnding::NaturalEnding);
            else
                ExpectBuffToFinishAt(buff.FinishTime);
        }
}

// Like BuffTimer, it removes from the list it is walking, so BuffList has to bear removal during
// iteration.
void BasicAvatar::DespawnAllBuff() {
    for (const BuffList* held : ListsOfAllKinds())
        for (Buff& buff : *held) RemoveBuffByIns(&buff, TypeOfEnding::NaturalEnding);
}

// ---- Buffs that all actors share

const SceneObject& BasicAvatar::GeneralInvincibleBuffPre() {
    return *BuffPrefabBase::Instance().InvincibleBuffPre;
}
const SceneObject& BasicAvatar::GeneralUnstoppableBuffPre() {
    return *BuffPrefabBase::Instance().UnstopableBuff;
}
const SceneObject& BasicAvatar::GeneralIgnoreFMBuffPre() {
    return *BuffPrefabBase::Instance().IgnoreForceMoveBuffPre;
}
const SceneObject& BasicAvatar::GeneralBehavLimBuffPre() {
    return *BuffPrefabBase::Instance().HitBackBehavLimBuffPre;
}

// The actor is its own source here. The usual acceptance test still applies, so the result may be
// null.
Buff* BasicAvatar::PlaceState(const SceneObject& buffPre, TypeOfSpecialState state) {
    return PlaceBuff(buffPre, *this, {.state = state});
}

Buff* BasicAvatar::MakeMeInvincible() {
    return PlaceState(GeneralInvincibleBuffPre(), TypeOfSpecialState::Invincible);
}
Buff* BasicAvatar::MakeMeUnstoppable() {
    return PlaceState(GeneralUnstoppableBuffPre(), TypeOfSpecialState::UnStoppable);
}
Buff* BasicAvatar::MakeMeIgnoreForeceMove() {
    return PlaceState(GeneralIgnoreFMBuffPre(), TypeOfSpecialState::IgnoreForceMove);
}
// Shares its prefab with MakeMeIgnoreForeceMove; the state passed along is what tells the two
// apart.
Buff* BasicAvatar::MakeMeIgnoreExplosion() {
    return PlaceState(GeneralIgnoreFMBuffPre(), TypeOfSpecialState::IgnoreExplosion);
}
