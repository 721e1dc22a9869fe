/*
 * Lists for the engine which fields and events each relay has, and holds the few events that need
 * more than a plain forward. Those play a sound at the relay's own position, set off an explosion
 * at a numbered place, or reach the Inquisitor by way of a fist.
 */
#include "enemies/bosses/inquisitor/relays.h"

#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"

using namespace engine;

void InquisitorAnimEvent::Describe(Fields<InquisitorAnimEvent>& fields) {
    using R = InquisitorAnimEvent;
    fields.Base<BossAnimEvent>();
    fields.Add<&R::RelBoss, &R::SmallExplosion, &R::PosGroup, &R::EnterSE>();
    // A method a clip is to call must be named here as well as declared in the class.
    fields.Event<&R::OnStageMainBuildComplete, &R::TriggerFakeDeathEffect, &R::TriggerScreenMask,
                 &R::TriggerSmallExplosion, &R::TriggerCameraShake, &R::TriggerSmallCameraShake,
                 &R::OffCameraShake, &R::PlayEnterSE>();
}

void InquisitorAnimEvent::TriggerSmallExplosion(int posIndex) {
    // The cast turns a negative number into a huge one, so one comparison covers both ends: with
    // three places, 2 is the last one used, while 3 and -1 do nothing.
    if (size_t(posIndex) < PosGroup.size())
        CoverOwnerWith(SmallExplosion.Get(), PosGroup[size_t(posIndex)]->Position());
}

void InquisitorAnimEvent::PlayEnterSE() { PlaySound(EnterSE, Object().Position()); }

void InquisitorHandAnimEvent::Describe(Fields<InquisitorHandAnimEvent>& fields) {
    using R = InquisitorHandAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&R::RelHand, &R::HandInstallSE>();
    fields.Event<&R::PlayInstallSE, &R::OnBuildComplete, &R::AbleToGainDmg>();
}

void InquisitorHandAnimEvent::PlayInstallSE() { PlaySound(HandInstallSE, Object().Position()); }

void InquisitorPunchHandAnimEvent::Describe(Fields<InquisitorPunchHandAnimEvent>& fields) {
    using R = InquisitorPunchHandAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&R::Punch, &R::HitDownSE>();
    fields.Event<&R::StartTrack, &R::EndTrack, &R::ShowToCenterParticle, &R::CloseToCenterParticle,
                 &R::AbleDestoryDrill, &R::UnableDestoryDrill, &R::LaunchCenterAtk,
                 &R::PlayHitDownSE>();
}

void InquisitorPunchHandAnimEvent::LaunchCenterAtk() {
    // The fist's link to its boss can be empty, and then the event has no effect.
    if (Punch->RelInquisitor) Punch->RelInquisitor->LaunchCenterAtk();
}

void InquisitorPunchHandAnimEvent::PlayHitDownSE() { PlaySound(HitDownSE, Object().Position()); }

void InquisitorDrillAnimEvent::Describe(Fields<InquisitorDrillAnimEvent>& fields) {
    using R = InquisitorDrillAnimEvent;
    fields.Base<EnemyAnimEvent>();
    fields.Add<&R::RelDrill>();
    fields.Event<&R::SpawnInviBuff, &R::RemoveInviBuff>();
}
