/*
 * Shows and hides the sprites, animators and particles around the player's mecha. Entering shows
 * them at once; leaving hides them after DelyClose seconds, or at once when that is 0. Both ways
 * end in Toggle, which first stops a close that is still waiting, so an effect entered again
 * within the delay is not cut off by the old wait.
 */
#include "actors/player/player_special_state_effect.h"

#include "engine/animation/animator.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"

void PlayerSpecialStateEffect::Describe(engine::Fields<PlayerSpecialStateEffect>& fields) {
    using E = PlayerSpecialStateEffect;
    fields.Add<&E::SpriteGroup, &E::AnimGroup, &E::PartGroup, &E::DelyClose>();
}

void PlayerSpecialStateEffect::Toggle(bool isShown) {
    m_CoroDelyCheck.Stop();
    m_Actived = isShown;
    for (const auto& sprite : SpriteGroup) sprite->Object().SetActive(isShown);
    for (const auto& animator : AnimGroup) animator->Object().SetActive(isShown);
    for (const auto& particles : PartGroup) {
        particles->Object().SetActive(isShown);
        particles->SetEmits(isShown);
    }
}

void PlayerSpecialStateEffect::EnterState() {
    Toggle(true);
    for (const auto& animator : AnimGroup) animator->Rebind();
    for (const auto& particles : PartGroup) particles->Play();
}

void PlayerSpecialStateEffect::ExitState() {
    // A second exit finds the flag already false and does not begin the wait anew.
    if (!std::exchange(m_Actived, false)) return;
    if (DelyClose == 0) return CloseVFX();
    m_CoroDelyCheck = Start(CloseLater());
}

engine::Routine PlayerSpecialStateEffect::CloseLater() {
    co_await engine::Seconds(double(DelyClose));
    CloseVFX();
}

void PlayerSpecialStateEffect::CloseVFX() { Toggle(false); }
