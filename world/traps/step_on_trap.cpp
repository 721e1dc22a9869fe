/*
 * Turns contacts with a floor plate into reactions. Guests are listed by kind of avatar, and each
 * kind has its own delay and repeat routines; subclasses decide what a step on or off does. Guests
 * leave the list by a trigger exit or, if they died or vanished, at the next physics step. The
 * resting plate at the end adds a lock that holds from one use until its rest is over.
 */
#include "world/traps/step_on_trap.h"

#include "actors/avatar/basic_avatar.h"
#include "actors/avatar/self_coll_detecter.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "world/traps/trap_ability.h"

void StepOnTrap::Describe(engine::Fields<StepOnTrap>& fields) {
    using T = StepOnTrap;
    fields.Base<BasicTrap>();
    fields.Add<&T::TriggerByBasePoint, &T::TriggerDely, &T::BreakType, &T::TriggerBreak,
               &T::KeepOnWhenAvaLeave>();
}

bool StepOnTrap::IsEmpty() const {
    return std::ranges::all_of(m_kinds, [](const Kind& kind) { return kind.caught.empty(); });
}

void StepOnTrap::OnTriggerEnter(engine::Collider& other) {
    if (!IsWorking()) return;
    BasicAvatar* avatar =
        TriggerByBasePoint ? AvatarStandingOn(other) : AvaSelfCollDetecter::AvatarOf(other);
    if (!avatar || avatar->IsDead()) return;

    Kind& kind = m_kinds[size_t(avatar->ClassType)];
    kind.caught.push_back({avatar, &other});
    // Arrivals of the same kind during a running delay share its reaction: with TriggerDely at 1,
    // enemies entering at 0 and 0.4 seconds cause one at 1. A repeating plate takes this path even
    // without a delay, because ReactLater starts the repetition.
    if (TriggerDely == 0 && !BreakType)
        WhenTargetStepOn();
    else if (!kind.delay.IsRunning())
        kind.delay = Start(ReactLater(kind));
}

engine::Routine StepOnTrap::ReactLater(Kind& kind) {
    co_await engine::Seconds(double(TriggerDely));
    WhenTargetStepOn();
    if (BreakType && (KeepOnWhenAvaLeave || !kind.caught.empty()) && !kind.repeat.IsRunning())
        kind.repeat = Start(Repeat());
}

engine::Routine StepOnTrap::Repeat() {
    for (;;) {
        co_await engine::Seconds(double(TriggerBreak));
        WhenTargetStepOn();
    }
}

template <class Test> void StepOnTrap::StepOff(Test isLeaving) {
    for (Kind& kind : m_kinds) {
        // Goes on only for a kind that has just lost its last guest, so an already empty kind does
        // not report a step out again.
        if (std::erase_if(kind.caught, isLeaving) == 0 || !kind.caught.empty()) continue;
        if (!KeepOnWhenAvaLeave) kind.repeat.Stop();
        WhenTargetStepOut();
    }
}

void StepOnTrap::OnTriggerExit(engine::Collider& other) {
    StepOff([&](const Guest& guest) { return guest.contact == &other; });
}

void StepOnTrap::OnPhysicsStep() {
    // HasVanished() is asked first, so the avatar of a vanished guest is not touched.
    if (IsWorking())
        StepOff([](const Guest& guest) { return guest.HasVanished() || guest.avatar->IsDead(); });
}

void StepOnTrap::StopWorkingFunc() {
    StopRoutines();
    for (Kind& kind : m_kinds) kind.caught.clear();
}

void StepOnHammer::WhenTargetStepOn() { Ability(0).ReadyToExeTrapAb(); }

// ---- The plate that rests

void StepOnTriggerAbilityIndexOne::Describe(engine::Fields<StepOnTriggerAbilityIndexOne>& fields) {
    using T = StepOnTriggerAbilityIndexOne;
    fields.Base<StepOnTrap>();
    fields.Add<&T::m_TriggerCD, &T::m_CDTriggerType, &T::m_TrapTriggerColliderGroup>();
}

void StepOnTriggerAbilityIndexOne::WhenTargetStepOn() {
    // The lock closes at the first step, not when the rest begins. Without a positive m_TriggerCD
    // it stays closed until StopWorkingFunc().
    if (std::exchange(m_InCD, true)) return;

    Ability(0).ReadyToExeTrapAb();
    if (m_TriggerCD > 0 && m_CDTriggerType == CD_TRIGGER_TYPE::ONCE_TIRGGER_TRAP)
        m_CoroTriggerCD = Start(CoolDown());
}

void StepOnTriggerAbilityIndexOne::WhenTargetStepOut() {
    if (m_TriggerCD <= 0 || m_CoroTriggerCD.IsRunning()) return;
    // If the player leaves while an enemy remains, ON_ALL_TARGET_LEAVE waits, whereas
    // ANY_TARGET_LEAVE ends the ability and begins the rest.
    if (m_CDTriggerType == CD_TRIGGER_TYPE::ON_ALL_TARGET_LEAVE && !IsEmpty()) return;

    Ability(0).EndTrapAb();
    if (m_CDTriggerType != CD_TRIGGER_TYPE::ONCE_TIRGGER_TRAP) m_CoroTriggerCD = Start(CoolDown());
}

engine::Routine StepOnTriggerAbilityIndexOne::CoolDown() {
    static constexpr float k_outOfPlay = 20;

    m_InCD = true;
    MoveTriggersTo(k_outOfPlay);
    co_await engine::Seconds(double(m_TriggerCD));
    DataReset();
}

void StepOnTriggerAbilityIndexOne::StopWorkingFunc() {
    StepOnTrap::StopWorkingFunc();
    // The base has stopped the cooldown routine, which can no longer open the lock or bring the
    // triggers back itself.
    DataReset();
}

void StepOnTriggerAbilityIndexOne::DataReset() {
    m_InCD = false;
    MoveTriggersTo(0);
}

void StepOnTriggerAbilityIndexOne::MoveTriggersTo(float z) {
    for (const auto& trigger : m_TrapTriggerColliderGroup)
        trigger->SetCenter({trigger->Center().XY(), z});
}
