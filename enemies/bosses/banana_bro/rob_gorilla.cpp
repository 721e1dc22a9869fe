/*
 * Chooses the gorilla's stages, keeps the list of rocks that lie ready, and lets animation events
 * drive its abilities. Rocks enter and leave the list through OnGetNewReadyMRock and
 * OnConsumeMRock, and DecideWhichStage weighs their number against the time spent or the throws
 * made. Entering stage 1 or 2 draws a new target and passes a number to the behaviour tree. The
 * relay runs actions by index and reports each finished throw, which stage 2 waits for.
 */
#include "enemies/bosses/banana_bro/rob_gorilla.h"

#include "actions/enemies/enemy_launch.h"
#include "actions/movement/dash_action.h"
#include "enemies/abilities/attacks.h"
#include "enemies/bosses/banana_bro/gorilla_rock.h"
#include "enemies/relays/cues.h"
#include "engine/base/random.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/plain_effects.h"
#include "game/flow/level/main_level_scene.h"

void RobGorilla::Describe(engine::Fields<RobGorilla>& fields) {
    using G = RobGorilla;
    fields.Base<BasicBoss>();
    fields.Add<&G::MinStage1Time, &G::MaxStage1Time, &G::MinThrowStoneCount, &G::MaxThrowStoneCount,
               &G::MRockNumForStage03, &G::MaxTimeForStage03>();
}

void RobGorilla::OnSpawned(engine::Pool& pool) {
    BasicBoss::OnSpawned(pool);
    // The object comes from a pool, so throws and rocks of an earlier life must not carry over.
    CurThrowStoneCount = 0;
    CurReadyMRockList.clear();
}

void RobGorilla::Death() {
    if (!CanDie()) return;

    MainLevelScene::Instance()->EnemyProjectilePool().DespawnAll();
    // Crumble leads back to OnConsumeMRock, which erases from the member list. Moving the list out
    // first keeps that from disturbing this loop.
    for (const auto& rock : std::exchange(CurReadyMRockList, {}))
        if (rock) rock->Crumble();
    BasicBoss::Death();
}

// ---- Its rocks

int RobGorilla::ReadyRocks() const {
    // Refs that no longer hold a rock are left out, so the result can be smaller than the list.
    return int(
        std::ranges::count_if(CurReadyMRockList, [](const auto& rock) { return bool(rock); }));
}

void RobGorilla::OnGetNewReadyMRock(RobGorillaMRock& rock) {
    // Erasing first keeps a rock that reports twice from being listed twice.
    OnConsumeMRock(rock);
    CurReadyMRockList.emplace_back(&rock);
}

void RobGorilla::OnConsumeMRock(RobGorillaMRock& rock) { std::erase(CurReadyMRockList, &rock); }

// ---- Its stages

void RobGorilla::DecideWhichStage() {
    constexpr int k_roomFullOfRocks = 25, k_hardlyAnyRocks = 3;

    switch (BossStage) {
    case StageOfBoss::Stage01:
        if (TimeInStage(BossStage) <= TargetTimeOfStage01) return;
        // With 26 rocks the gorilla goes straight to spinning; with 25 it throws more first.
        return ReadyRocks() > k_roomFullOfRocks ? ConvertToStage03() : ConvertToStage02();
    case StageOfBoss::Stage02:
        if (CurThrowStoneCount < TargetThrowStoneCount) return;
        // The count restarts on the way out, or the next stage 2 would begin with these throws
        // already made.
        CurThrowStoneCount = 0;
        // By the default of 9, 8 rocks lead back to stage 1 and 9 lead on to stage 3.
        return ReadyRocks() < MRockNumForStage03 ? ConvertToStage01() : ConvertToStage03();
    case StageOfBoss::Stage03:
        // Time is asked first: once it is up, stage 1 follows even if hardly any rocks are left.
        // Before that, 3 rocks or fewer bring on more throwing.
        if (TimeInStage(BossStage) >= MaxTimeForStage03) return ConvertToStage01();
        if (ReadyRocks() <= k_hardlyAnyRocks) ConvertToStage02();
        return;
    case StageOfBoss::NotReady:
    case StageOfBoss::Stage04:
        return;
    }
}

void RobGorilla::ConvertToStage01() {
    BasicBoss::ConvertToStage01();
    TargetTimeOfStage01 = engine::Draws().Float(MinStage1Time, MaxStage1Time);
    // One time in four the tree is told to swing twice.
    TellTree("Stage01SwingTimes", engine::Draws().Chance(0.25f) ? 2 : 1);
}

void RobGorilla::ConvertToStage02() {
    BasicBoss::ConvertToStage02();
    ResetStageTime();
    TargetThrowStoneCount = engine::Draws().IntThrough(MinThrowStoneCount, MaxThrowStoneCount);
    // The tree gets the same number that DecideWhichStage compares with, so the two must stay
    // equal.
    TellTree("ThrowStoneCount", TargetThrowStoneCount);
}

void RobGorilla::TellTree(std::string_view variable, int value) {
    // A variable the tree does not have is passed over silently, so the names here must match
    // those in the tree.
    if (int* shared = MyBT->Variable<int>(variable)) *shared = value;
}

// ---- Its relay

void RobGorillaAnimEvent::Describe(engine::Fields<RobGorillaAnimEvent>& fields) {
    using E = RobGorillaAnimEvent;
    fields.Base<BossAnimEvent>();
    fields.Add<&E::SwoopAb, &E::DoubleSwingDashAb, &E::RotateDashAb, &E::ThrowStoneAb,
               &E::AngryPerformanceAb, &E::SwoopEffectPre, &E::RotateDashParticle>();
    fields.Event<&E::FirstSwingDash, &E::SecondSwingDash, &E::FirstSwingAtk, &E::EndFirstSwingAtk,
                 &E::SecondSwingAtk, &E::EndSecondSwingAtk, &E::EndDoubleSwing>();
    fields.Event<&E::RotateDash, &E::RotateAtkStart, &E::RotateAtkEnd, &E::EndRotateDash,
                 &E::SwoopAtkStart, &E::SwoopAtkEnd, &E::EndSwoop, &E::ThrowStone,
                 &E::EndThrowStone, &E::EndAngryPerformance>();
}

void RobGorillaAnimEvent::Init(Enemy& enemy) {
    BossAnimEvent::Init(enemy);
    if (RotateDashParticle) RotateDashParticle->Object().SetActive(false);
}

void RobGorillaAnimEvent::FirstSwingDash() { DoubleSwingDashAb->FirstDash(); }
void RobGorillaAnimEvent::SecondSwingDash() { DoubleSwingDashAb->SecondDash(); }
// The list holds both dashes first, so the blows are at 2 and 3.
void RobGorillaAnimEvent::FirstSwingAtk() { Cue::Run(DoubleSwingDashAb.Get(), 2); }
void RobGorillaAnimEvent::EndFirstSwingAtk() { Cue::Fail(DoubleSwingDashAb.Get(), 2); }
void RobGorillaAnimEvent::SecondSwingAtk() { Cue::Run(DoubleSwingDashAb.Get(), 3); }
void RobGorillaAnimEvent::EndSecondSwingAtk() { Cue::Fail(DoubleSwingDashAb.Get(), 3); }

void RobGorillaAnimEvent::EndDoubleSwing() {
    // The second dash is stopped before the ability that owns it ends.
    DoubleSwingDashAb->DashAct02->FailureAction();
    DoubleSwingDashAb->EndAbility();
}

// The dust also settles when the spin is broken off.
void RobGorillaAnimEvent::RotateDash() {
    Cue::Run(RotateDashAb, 0);
    if (!RotateDashParticle) return;

    RotateDashParticle->Object().SetActive(true);
    RotateDashParticle->SyncWithAnObjRenderSort(*Owner);
    RotateDashAb->OnAbEndEvent.Connect(this, [this] { RotateDashParticle->EndTheParticle(); });
}

void RobGorillaAnimEvent::RotateAtkStart() { Cue::Run(RotateDashAb, 1); }
void RobGorillaAnimEvent::RotateAtkEnd() { Cue::Fail(RotateDashAb, 1); }

void RobGorillaAnimEvent::EndRotateDash() {
    Cue::Fail(RotateDashAb, 0);
    Cue::End(RotateDashAb);
}

void RobGorillaAnimEvent::SwoopAtkStart() {
    Cue::Run(SwoopAb, 0);
    const auto* blow = SwoopAb->Actions().at(0)->As<AbActEnemyLaunchPro>();
    // Without a launch position there is no effect, but the blow has already been started above.
    if (blow && blow->AssignedLaunchPos)
        Owner->SpawnEffectAtSpecificPos(SwoopEffectPre.Get(), blow->AssignedLaunchPos->Position(),
                                        BasicAvatar::TypeOfEffectRenderSort::AtBottom);
}

void RobGorillaAnimEvent::SwoopAtkEnd() { Cue::Fail(SwoopAb, 0); }
void RobGorillaAnimEvent::EndSwoop() { Cue::End(SwoopAb); }

void RobGorillaAnimEvent::ThrowStone() { Cue::Run(ThrowStoneAb, 1); }

void RobGorillaAnimEvent::EndThrowStone() {
    Cue::End(ThrowStoneAb);
    // Counted at the end of the animation, so a throw that never reaches this event does not bring
    // stage 2 nearer to its end.
    if (auto* gorilla = Owner->As<RobGorilla>()) gorilla->CheckThrowStoneTimes();
}

void RobGorillaAnimEvent::EndAngryPerformance() { Cue::End(AngryPerformanceAb); }
