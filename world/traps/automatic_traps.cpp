/*
 * Two traps that run on a coroutine for as long as BasicTrap keeps them at work. One fires its
 * ability 0 at intervals; the other hurts and buffs an avatar whose base point enters it, and can
 * blink by moving its colliders in and out of play. StartWorkingFunc starts the coroutine and
 * StopWorkingFunc stops it.
 */
#include "world/traps/automatic_traps.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "world/traps/trap_ability.h"

void AutoActiveTrap::Describe(engine::Fields<AutoActiveTrap>& fields) {
    fields.Base<BasicTrap>();
    fields.Add<&AutoActiveTrap::TriggerBreak, &AutoActiveTrap::WorkAtOnce>();
}

void AutoActiveTrap::StartWorkingFunc() {
    if (!m_WorkCoro.IsRunning()) m_WorkCoro = Start(Loop());
}

engine::Routine AutoActiveTrap::Loop() {
    // With TriggerBreak at 2, the ability fires at 0, 2 and 4 seconds if WorkAtOnce is set, and
    // otherwise at 2, 4 and 6.
    if (WorkAtOnce) Ability(0).ReadyToExeTrapAb();
    for (;;) {
        co_await engine::Seconds(double(TriggerBreak));
        Ability(0).ReadyToExeTrapAb();
    }
}

// ---- Ground that hurts

void Trap_DmgArea::Describe(engine::Fields<Trap_DmgArea>& fields) {
    using T = Trap_DmgArea;
    fields.Base<BasicTrap>();
    fields.Add<&T::m_CauseDmg, &T::m_AreaDmg, &T::m_AddBuff, &T::m_EffectBuff, &T::AddedBuffType,
               &T::m_BuffEffectTime, &T::m_BuffEffectValue, &T::m_DmgBreak, &T::m_TriggerGroup>();
}

void Trap_DmgArea::StartWorkingFunc() {
    if (m_DmgBreak != 0 && !m_TriggerGroup.empty() && !m_CoroBreakToggle.IsRunning())
        m_CoroBreakToggle = Start(Blink());
}

// It goes on as it was left, and its picture with it.
engine::Routine Trap_DmgArea::Blink() {
    static constexpr float k_outOfPlay = -20;

    // MoveToDepth writes exactly 0 or -20, so the depth of the first trigger still tells the phase
    // after a stop. StartWorkingFunc has made sure that there is a first one.
    for (bool isOn = m_TriggerGroup[0]->Object().LocalPosition().z == 0;; isOn = !isOn) {
        for (const auto& trigger : m_TriggerGroup)
            MoveToDepth(trigger->Object(), isOn ? 0 : k_outOfPlay);
        if (MyAnimator) MyAnimator->Play(isOn ? "On" : "Off");
        co_await engine::Seconds(double(m_DmgBreak));
    }
}

void Trap_DmgArea::OnTriggerEnter(engine::Collider& other) {
    const engine::SpawnRef<BasicAvatar> avatar = AvatarStandingOn(other);
    if (!avatar || !CheckTartgetCanBeEffect(*avatar)) return;

    // Hurt may leave the avatar gone, so the reference is tested again before the buff.
    if (m_CauseDmg)
        avatar->Hurt(engine::SpawnRef<BasicTrap>(this),
                     {.damage = m_AreaDmg, .position = avatar->Position()});
    if (m_AddBuff && m_EffectBuff && avatar) AddBuffTo(*avatar);
}

void Trap_DmgArea::AddBuffTo(BasicAvatar& avatar) {
    if (AddedBuffType != AbActAddOneBuff::TypeOfAddedBuff::PropertyNoSup)
        return engine::LogError("into uncomplete part !");

    avatar.PlaceBuff(*m_EffectBuff, engine::SpawnRef<BasicTrap>(this),
                     {.effectValue = m_BuffEffectValue, .duration = m_BuffEffectTime});
}
