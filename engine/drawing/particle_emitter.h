#pragma once

#include "engine/drawing/picture.h"
#include "engine/drawing/visible.h"

namespace engine {

// What kind of particles an emitter emits: a content file "Dust.particle.json". Pairs of numbers
// are the least and the most; every particle draws its own.
struct Particles : Asset {
    static void Describe(Fields<Particles>& fields);

    std::vector<Ref<Picture>> pictures; // each particle takes one
    float rate = 10;                    // in a second
    int burst = 0;                      // at once when it starts to play
    float duration = 0;                 // seconds that it emits; 0: until it is stopped
    Vec2 life{0.5f, 1};                 // seconds
    float radius = 0;                   // of the disc around the object in which they begin
    float spread = 360;                 // degrees around the object's right axis
    Vec2 speed{1, 2};
    Vec2 pull;                 // units in a second, each second
    float drag = 0;            // part of the speed that is lost in a second
    Vec2 size{1, 1};           // of the picture
    Vec2 growth{1, 1};         // factor of the size at the start and at the end of a life
    Vec2 startAngle{0, 0};     // degrees
    Vec2 spin{0, 0};           // degrees in a second
    bool pointsAhead = false;  // turned into the direction in which it flies
    std::vector<Color> colors; // passed through in the course of a life
    bool isLight = false;
    bool followsObject = false; // all its life, not only at the start
};

// Emits particles from the place of its object.
class ParticleEmitter : public Visible {
public:
    static void Describe(Fields<ParticleEmitter>& fields);

    void Play(); // anew when it plays already
    void Stop(); // what lives finishes its life
    bool IsPlaying() const { return m_isPlaying; }
    bool HasParticles() const { return !m_alive.empty(); }
    void Clear() { m_alive.clear(); }

    void SetEmits(bool emits) { m_emits = emits; }
    void SetKind(const Particles* kind) { m_kind = kind; }
    void SetRate(float rate) { m_rate = rate; } // in a second, in place of that of its kind
    void SetStartRotation(float radians) { m_startRotation = radians; } // clockwise

    Rect Bounds() const override { return m_bounds; }
    void Draw(DrawList& list) const override;

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    struct Particle {
        const Picture* picture;
        Vec2 position, velocity; // in the world, or seen from the object
        float age, life;
        float size, angle, spin;
    };
    void Emit(const Particles& kind);
    void Move(const Particles& kind);
    void MeasureBounds(const Particles& kind);

    Ref<const Particles> m_kind;
    bool m_playsAtOnce = true;
    bool m_emits = true;
    float m_rate = -1;
    float m_startRotation = 0; // radians

    bool m_isPlaying = false;
    float m_playedFor = 0;
    bool m_burstIsDue = false;
    float m_due = 0; // parts of a particle that are still to be emitted
    std::vector<Particle> m_alive;
    Rect m_bounds;
};

} // namespace engine
