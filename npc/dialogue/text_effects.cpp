/*
 * Moves the single characters of a label while a line is shown. AnimateCharacters repeats one step
 * for as long as the label exists: it restores the corners, then adds the waves and then the
 * jitters. Both go through MoveCorners, which picks the characters and hands their corners to the
 * effect.
 */
#include "npc/dialogue/text_effects.h"

#include "engine/base/random.h"
#include "engine/tween/curve.h"
#include "engine/ui/label.h"
#include "npc/dialogue/line_parser.h"

using engine::Label;
using engine::Vec2;

// The last index is included, and a range that reaches past the text is cut at its end.
static void MoveCorners(Label& label, int first, int last, auto moved) {
    const int count = int(label.Layout().Characters().size());
    for (int i = first; i <= last && i < count; i++) {
        if (!label.Layout().IsVisible(i)) continue;
        label.SetCorners(i, moved(i, label.Layout().CornersOf(i)));
    }
}

static void Wave(Label& label, const WaveEffect& wave, const engine::Curve& shape, int length,
                 int step) {
    MoveCorners(label, wave.StartIndex, wave.EndIndex, [&](int i, auto corners) {
        // The place in the text and the time add up. Character 5 of 20 at step 10 is at 5 / 20 +
        // 10 / 50 = 0.45, and 50 steps move the phase on by 1.
        const float phase = float(i) / float(length) + float(step) / 50;
        for (Vec2& corner : corners) corner.y += shape.At(phase) * wave.CurveScale;
        return corners;
    });
}

static void Jitter(Label& label, const JitterEffect& jitter, engine::Rng& chance) {
    MoveCorners(label, jitter.StartIndex, jitter.EndIndex, [&](int i, auto corners) {
        // The character turns about the middle of its foot on the baseline, so it sways where it
        // stands. Shift and angle are drawn once for all its corners, which keeps its shape.
        const Vec2 foot{(corners[0].x + corners[1].x) / 2, label.Layout().Baseline(i)};
        const Vec2 shift{chance.Float(-0.25f, 0.25f), chance.Float(-0.25f, 0.25f)};
        const float angle = chance.Float(-5, 5) * jitter.AngleMultiplier;
        for (Vec2& corner : corners)
            corner = foot + engine::Rotated(corner - foot, angle) + shift * jitter.CurveScale;
        return corners;
    });
}

// The label and the line are held by value, since the routine outlives the call. The curve is only
// referred to and must live as long as the routine.
engine::Routine AnimateCharacters(engine::Ref<Label> label, ParsedLine line,
                                  const engine::Curve& waveShape) {
    if (!line.EnableVertexEffect || (line.waveEffects.empty() && line.jitterEffects.empty()))
        co_return;
    engine::Rng chance; // of its own: how long the player reads must not change what he finds
    co_await engine::Seconds(0.1);
    for (int step = 0; label; step++) {
        // Each step starts from the corners of the layout, so the movements do not pile up.
        label->RestoreCorners();
        for (const WaveEffect& wave : line.waveEffects)
            Wave(*label, wave, waveShape, line.WordCount, step);
        for (const JitterEffect& jitter : line.jitterEffects) Jitter(*label, jitter, chance);
        co_await engine::Seconds(0.025);
    }
}
