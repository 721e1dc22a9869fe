/*
 * Hands the Dominator its limits of movement once it has spawned, and runs the ground smoke on
 * delayed routines. A start and an end may wait side by side, each behind its own handle, and both
 * finish in Smoke, which switches the whole group of emitters. The boss's defeat and the player's
 * failure both end in EndEffectGroup, which leaves no routine waiting and the smoke off.
 */
#include "dungeon/boss_rooms/dominator_room.h"

#include "enemies/bosses/dominator/dominator.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"
#include "game/audio/audio_database.h"
#include "game/audio/audio_manager.h"

void BossRoom_Dominator::Describe(engine::Fields<BossRoom_Dominator>& fields) {
    using R = BossRoom_Dominator;
    fields.Base<BasicBossRoom>();
    fields.Add<&R::LeftMaxPos, &R::RightMaxPos, &R::RoomBoundaryLeft, &R::RoomBoundaryRight,
               &R::RoomBoundaryTop, &R::RoomBoundaryBottom, &R::Mode3LeftPos, &R::Mode3RightPos,
               &R::Mode4TargetPos, &R::FlyCheckPos, &R::GroundParticleGroup>();
}

void BossRoom_Dominator::SpawnTheBoss() {
    BasicBossRoom::SpawnTheBoss();
    auto* boss = CurMainBoss->As<Dominator>();
    if (!boss) return;

    boss->SetMaxMovePos(LeftMaxPos, RightMaxPos, BossSpawnTrans);
    boss->SetMode3(Mode3LeftPos, Mode3RightPos, BossSpawnTrans);
    // Only the y of top and bottom and the x of left and right count, so a marker may stand
    // anywhere along its side.
    boss->InitRoomBoundary(RoomBoundaryTop->Position().y, RoomBoundaryBottom->Position().y,
                           RoomBoundaryLeft->Position().x, RoomBoundaryRight->Position().x,
                           Mode4TargetPos, FlyCheckPos, BossSpawnTrans);
}

void BossRoom_Dominator::StartGroundParticle(float startDely) {
    // A waiting end is left alone: a start after 2 s and an end after 5 s give 3 s of smoke.
    m_OnlineStartWaitCoro.Stop();
    m_OnlineStartWaitCoro = Start(SmokeAfter(startDely, true));
}

void BossRoom_Dominator::EndGroundParticle(float endDely) {
    m_OnlineEndWaitCoro.Stop();
    m_OnlineEndWaitCoro = Start(SmokeAfter(endDely, false));
}

engine::Routine BossRoom_Dominator::SmokeAfter(float seconds, bool smokes) {
    co_await engine::Seconds(double(seconds));
    Smoke(smokes);
}

void BossRoom_Dominator::Smoke(bool smokes) {
    AudioManager& audio = *AudioManager::Instance();
    for (const auto& vent : GroundParticleGroup) {
        vent->SetEmits(smokes);
        // Asked for per vent, so an empty group is silent, and so is switching off.
        if (smokes && audio.AudioDatabase())
            audio.PlaySEWithOverride(audio.AudioDatabase()->DominatorGroundSmoke);
    }
}

void BossRoom_Dominator::EndEffectGroup() {
    // The waits go first, or a start still pending would bring the smoke back after the fight.
    m_OnlineStartWaitCoro.Stop();
    m_OnlineEndWaitCoro.Stop();
    Smoke(false);
}

void BossRoom_Dominator::OnBossBeDefeated() {
    BasicBossRoom::OnBossBeDefeated();
    EndEffectGroup();
}

void BossRoom_Dominator::OnPlayFailedInTheRoom() {
    BasicBossRoom::OnPlayFailedInTheRoom();
    EndEffectGroup();
}
