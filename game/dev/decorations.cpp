/*
 * Runs small acts for show, each a component of its own that shares no state with the others. The
 * scene places one template and loads itself again after a fixed time. Routines, frame calls or
 * clip events drive the acts, with values that Describe exposes as fields.
 */
#include "game/dev/decorations.h"

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/ui/image.h"
#include "game/effects/effect_anim_obj.h"

using engine::Seconds;

static void PlayDecorations() {
    static constexpr float k_wholeShow = 19; // seconds
    engine::World& world = engine::World::Current();
    engine::Instantiate(engine::Catalogue::Get().LoadTemplate("Dev/Decorations"));
    // Loading the same scene runs PlayDecorations again, which sets the next wait; so the show
    // repeats.
    engine::Tween::Free().Wait(k_wholeShow).Then([&world] { world.LoadScene(world.SceneIndex()); });
}

engine::SceneSource DecorationsScene() { return {"Decorations", PlayDecorations}; }

// ---- The bottle

void RollBottle::Describe(engine::Fields<RollBottle>& fields) {
    using R = RollBottle;
    fields.Add<&R::Bottle, &R::StartPosition, &R::TimeDelay, &R::StartSpeed, &R::SpdReduParam,
               &R::RotateSpeed, &R::RotateSpdReduParam>();
}

engine::Routine RollBottle::Juggle() {
    static constexpr double k_inTheHand = 0.2;

    const engine::Input& input = engine::World::Current().Get<engine::Input>();
    // The bottle needs at least one child, since front() of an empty list is undefined.
    engine::SceneObject& glass = *Bottle->Children().front();
    co_await Seconds(TimeDelay);
    while (true) {
        // Copies are used up in flight, so the fields stay as they are and each throw is like the
        // last.
        float speed = StartSpeed, spin = RotateSpeed;
        do {
            co_await engine::NextStep();
            // Leaves the routine for good, before this step moves anything. It is asked only in
            // flight, not during the rest in the hand.
            if (input.IsHeld("Mouse 0") || !input.Touches().empty()) co_return;

            glass.SetPlace(RotatedAround(glass.Position().XY(), Bottle->Position().XY(), spin));
            glass.SetAngle(glass.Angle() + spin);
            Bottle->SetPosition(Bottle->Position() + engine::Vec3(0, speed * engine::k_stepLength));
            spin -= RotateSpdReduParam * engine::k_stepLength;
            // Speed runs from StartSpeed down to its negative, so the flight takes twice
            // StartSpeed divided by SpdReduParam: 10 and 20 give one second. SpdReduParam must be
            // above 0, or the bottle never comes down.
            speed -= SpdReduParam * engine::k_stepLength;
        } while (speed > -StartSpeed);

        glass.SetAngle(0);
        // The steps need not add up to exactly zero; putting the bottle back keeps the error from
        // growing with each throw.
        Bottle->SetPosition(StartPosition->Position());
        co_await Seconds(k_inTheHand);
    }
}

// ---- The walker

void StableWalkerSmoke::Describe(engine::Fields<StableWalkerSmoke>& fields) {
    fields.Add<&StableWalkerSmoke::FootStepSomke, &StableWalkerSmoke::SmokePosList>();
    fields.Event<&StableWalkerSmoke::SpawnSomke>();
}

void StableWalkerSmoke::SpawnSomke(int index) {
    // An index outside the list throws, a negative one too, since it turns into a huge size_t.
    engine::SceneObject& foot = *SmokePosList.at(size_t(index));
    EffectPool().Spawn(*FootStepSomke, foot.Position(), 0, &foot);
    engine::LogInfo("pause");
}

// ---- The carrier

void EngineCarry::Describe(engine::Fields<EngineCarry>& fields) {
    using E = EngineCarry;
    fields.Add<&E::RobotTran, &E::ArmorAnim, &E::EngineAnim, &E::WeightScroll, &E::WarningColor,
               &E::StopColor, &E::State1, &E::State2, &E::MaxWeightCarry, &E::WeightIncreaseSpeed,
               &E::DefSpeed, &E::m_CurWeight, &E::m_StartWork>();
}

void EngineCarry::OnFirstFrame() {
    m_CurSpeed = DefSpeed;
    WeightScroll->SetFillAmount(Load());
}

void EngineCarry::OnFrame() {
    static constexpr float k_slowing = 1.5f; // in each second
    if (!m_StartWork) return;

    RobotTran->SetPosition(RobotTran->Position() + RobotTran->Right() * m_CurSpeed * FrameTime());
    m_CurSpeed -= k_slowing * FrameTime();
    m_CurWeight += WeightIncreaseSpeed * FrameTime();

    WeightScroll->SetFillAmount(Load());
    if (Load() > State1) EnterState("State1", WarningColor);
    // Comes second so that its colour wins: with limits 0.5 and 0.8, a load of 0.9 sets both flags
    // and shows StopColor.
    if (Load() > State2) EnterState("State2", StopColor);
    if (Load() > 1) {
        // Repeated in every frame after the limit: the slowing above has just taken the speed
        // below 0, and this undoes it before the next move.
        m_CurSpeed = 0;
        EngineAnim->SetBool("stopMoving", true);
    }
}

void EngineCarry::EnterState(const char* state, engine::Color color) {
    ArmorAnim->SetBool(state, true);
    WeightScroll->SetColor(color);
}

// ---- The particle

void OneTimeRecycleParticle::Describe(engine::Fields<OneTimeRecycleParticle>& fields) {
    fields.Add<&OneTimeRecycleParticle::ExistTime>();
}

engine::Routine OneTimeRecycleParticle::LiveOnce() {
    engine::LogInfo("Sapwn : {} | {:g}", Object().Name(), Now());
    co_await Seconds(ExistTime);
    engine::LogInfo("Recycle {} | {:g}", Object().Name(), Now());
    engine::Despawn(Object());
}
