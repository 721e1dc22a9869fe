/*
 * Fits a light to the beam of its parent in every late frame: size, alpha and place are worked out
 * anew from the beam's current values.
 */
#include "game/effects/beam_light.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"

void BeamLight::Describe(engine::Fields<BeamLight>& fields) {
    fields.Add<&BeamLight::m_width, &BeamLight::m_alpha, &BeamLight::m_fall>();
}

void BeamLight::OnCreate() {
    m_beam = Object().Parent()->Find<engine::SpriteRenderer>();
    m_light = Object().Find<engine::SpriteRenderer>();
}

void BeamLight::OnLateFrame() {
    const engine::Vec2 beam = m_beam->Size();
    const float width = beam.y * m_width;
    // A beam 10 long and 0.5 wide gets, at a factor of 3, a light of 11.5 by 1.5, which juts out
    // by 0.75 at each end.
    m_light->SetSize({beam.x + width, width}); // beyond both ends
    m_light->SetColor(m_light->Color().WithAlpha(m_alpha * m_beam->Color().a));
    if (m_fall == 0) m_light->SetOrder(m_beam->Order() - 1);
    const engine::Vec2 middle = m_beam->Object().ToWorld({beam.x / 2, 0});
    Object().SetPlace(middle - engine::Vec2{0, m_fall});
}
