/*
 * Simulates particles on the CPU and draws each as one quad. OnFrame moves the living ones, emits
 * what is due and measures the bounds; Draw reads the result and changes nothing. A particle is
 * kept in world space, or in that of the object when its kind follows the object, so Emit,
 * MeasureBounds and Draw have to agree on that flag.
 */
#include "engine/drawing/particle_emitter.h"

#include "engine/drawing/stage.h"
#include "engine/fields.h"

namespace engine {

void Particles::Describe(Fields<Particles>& fields) {
    fields.Base<Asset>();
    fields.Add<&Particles::pictures, &Particles::rate, &Particles::burst, &Particles::duration,
               &Particles::life, &Particles::radius, &Particles::spread, &Particles::speed,
               &Particles::pull, &Particles::drag, &Particles::size, &Particles::growth,
               &Particles::startAngle, &Particles::spin, &Particles::pointsAhead,
               &Particles::colors, &Particles::isLight, &Particles::followsObject>();
}

void ParticleEmitter::Describe(Fields<ParticleEmitter>& fields) {
    fields.Base<Visible>();
    fields.Add<&ParticleEmitter::m_kind, &ParticleEmitter::m_playsAtOnce, &ParticleEmitter::m_emits,
               &ParticleEmitter::m_rate, &ParticleEmitter::m_startRotation>();
}

void ParticleEmitter::OnEnable() {
    Visible::OnEnable();
    if (m_playsAtOnce) Play();
}

void ParticleEmitter::OnDisable() {
    Visible::OnDisable();
    Stop();
    // Play leaves living particles alone, so without this the old ones would go on from where they
    // stood when the emitter is enabled again.
    Clear();
}

void ParticleEmitter::Play() {
    m_isPlaying = true;
    m_playedFor = 0;
    m_due = 0;
    m_burstIsDue = true;
}

void ParticleEmitter::Stop() { m_isPlaying = false; }

void ParticleEmitter::OnFrame() {
    const Particles* kind = m_kind.Get();
    if (!kind) return;
    // Comes before emission, so that new particles are drawn at age 0 where they began.
    Move(*kind);
    if (m_isPlaying) {
        // The burst joins the same account as the rate. With a burst of 5, a rate of 10 and a
        // frame of 0.05 s, 5.5 are due: five are emitted and 0.5 waits for the next frame.
        if (std::exchange(m_burstIsDue, false)) m_due += float(kind->burst);
        m_playedFor += FrameTime();
        // A negative rate stands for that of the kind; 0 is a real rate and leaves just the burst.
        m_due += FrameTime() * (m_rate >= 0 ? m_rate : kind->rate);
        // The account runs down even while m_emits is false, or all that was held back would burst
        // out at once later.
        for (; m_due >= 1; m_due--)
            if (m_emits) Emit(*kind);
        if (kind->duration > 0 && m_playedFor >= kind->duration) Stop();
    }
    MeasureBounds(*kind);
}

void ParticleEmitter::Emit(const Particles& kind) {
    if (kind.pictures.empty()) return;
    Rng& chance = World::Current().Get<Stage>().Chance();
    const auto draw = [&](Vec2 leastAndMost) {
        return chance.Float(leastAndMost.x, leastAndMost.y);
    };
    const auto& picture = kind.pictures[size_t(chance.IntBelow(0, int(kind.pictures.size())))];
    // MeasureBounds and Draw use the picture unchecked, so a particle without one must not get
    // into m_alive.
    if (!picture) return;
    // Half to either side: a spread of 90 gives -45 to 45 degrees.
    const float direction = chance.Float(-0.5f, 0.5f) * kind.spread;
    // Angles count counterclockwise in degrees, m_startRotation clockwise in radians, hence the
    // factor and the minus.
    Particle particle{
        .picture = picture.Get(),
        .position = chance.InUnitDisc() * kind.radius,
        .velocity = Rotated({draw(kind.speed), 0}, direction),
        .age = 0,
        .life = draw(kind.life),
        .size = draw(kind.size),
        .angle = draw(kind.startAngle) - m_startRotation * k_degreesPerRadian,
        .spin = draw(kind.spin),
    };
    // Converted once, at birth; later movements of the object leave the particle alone. A mirrored
    // object has a negative scale, which must not make the size negative.
    if (!kind.followsObject) {
        particle.position = Object().ToWorld(particle.position);
        particle.velocity = Object().VectorToWorld(particle.velocity);
        particle.size *= std::abs(Object().Scale().y);
    }
    // After the conversion, so that the angle fits the velocity in its final space.
    if (kind.pointsAhead) particle.angle += AngleOf(particle.velocity);
    m_alive.push_back(particle);
}

void ParticleEmitter::Move(const Particles& kind) {
    const float time = FrameTime();
    for (Particle& particle : m_alive) {
        particle.age += time;
        particle.velocity += kind.pull * time;
        // Without the lower limit a long frame would turn the flight around: drag 8 and 0.2 s give
        // 1 - 1.6 = -0.6.
        particle.velocity *= std::max(0.0f, 1 - kind.drag * time);
        particle.position += particle.velocity * time;
        particle.angle += particle.spin * time;
    }
    std::erase_if(m_alive, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleEmitter::MeasureBounds(const Particles& kind) {
    const auto place = [&](const Particle& particle) {
        return kind.followsObject ? Object().ToWorld(particle.position) : particle.position;
    };
    m_bounds = {};
    if (m_alive.empty()) return;
    float reach = 0;
    m_bounds.min = m_bounds.max = place(m_alive.front());
    for (const Particle& particle : m_alive) {
        m_bounds.Include(place(particle));
        // The whole diagonal reaches the farthest corner from a pivot anywhere in the frame, at
        // any angle.
        reach = std::max(reach, particle.size * Length(particle.picture->Frame().Size()));
    }
    m_bounds =
        m_bounds.Grown(reach * std::max(kind.growth.x, kind.growth.y) / Picture::k_pixelsPerUnit);
}

// Spreads the colours evenly over a life. Of three colours at share 0.75, place is 1.5: halfway
// between the second and the third. At share 1 both indices stop at the last one.
static Color ColorAt(const std::vector<Color>& colors, float share) {
    if (colors.empty()) return k_white;
    const float place = share * float(colors.size() - 1);
    const auto before = std::min(size_t(place), colors.size() - 1);
    const size_t next = std::min(before + 1, colors.size() - 1);
    return Lerp(colors[before], colors[next], place - float(before));
}

void ParticleEmitter::Draw(DrawList& list) const {
    const Particles* kind = m_kind.Get();
    if (!kind) return;
    for (const Particle& particle : m_alive) {
        const float share = particle.age / particle.life;
        const float scale = particle.size * Lerp(kind->growth.x, kind->growth.y, share);
        // The picture's axes, each as long as one of its pixels is in units.
        const Vec2 right = Rotated({scale / Picture::k_pixelsPerUnit, 0}, particle.angle);
        const Vec2 up{-right.y, right.x};
        const auto place = [&](float x, float y) {
            const Vec2 point = particle.position + right * x + up * y;
            return kind->followsObject ? Object().ToWorld(point) : point;
        };
        // The image includes the margin for ink and glow, so the quad takes ImageFrame and not
        // Frame.
        const auto& [min, max] = particle.picture->ImageFrame();
        list.AddQuad(
            particle.picture->Image(),
            {place(min.x, min.y), place(max.x, min.y), place(max.x, max.y), place(min.x, max.y)},
            {.color = ColorAt(kind->colors, share), .isLight = kind->isLight});
    }
}

} // namespace engine
