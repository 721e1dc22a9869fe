/*
 * Tests sound at each stage: sources in a scene, the mixer, the synthesizer and written scores.
 * Most tests use sine tones of known length and pitch, so that times, loudness and wave counts can
 * be worked out beforehand. The mixer is driven by hand: asking it for samples is what makes its
 * time pass, so no test waits for a real device.
 */
#include "engine/audio/mastering.h"
#include "engine/audio/score.h"
#include "engine/audio/sound_output.h"
#include "engine/audio/sound_source.h"

#include "engine/content/catalogue.h"
#include "engine/content/json.h"
#include "engine/headless_scene.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// The recipe ignores its argument and gives the same samples each time. Both sides carry the same
// wave with a peak of 0.5, so a difference between left and right can only come from the mixing.
SoundClip::Recipe Tone(float seconds, float hertz, int channels = 1) {
    return {.seconds = seconds, .channels = channels, .render = [=](uint32_t) {
                Waveform sound(size_t(seconds * k_sampleRate));
                for (size_t i = 0; i < sound.size(); i++) {
                    const float level =
                        0.5f * std::sin(6.2831853f * hertz * float(i) / k_sampleRate);
                    sound[i] = {level, level};
                }
                return sound;
            }};
}

std::shared_ptr<const Samples> SamplesOf(const SoundClip::Recipe& recipe) {
    return std::make_shared<Samples>(ToSamples(recipe.render(0), recipe.channels));
}

float LoudnessOf(std::span<const StereoSample> sound) {
    double sum = 0;
    // Root mean square of the left side only; a sine with peak 0.5 gives about 0.354. The sound
    // must not be empty, as the sum is divided by its length.
    for (StereoSample sample : sound) sum += double(sample.left * sample.left);
    return float(std::sqrt(sum / double(sound.size())));
}

// Moves the mixer on by that many seconds. Some tests call it just for that and drop the result.
float Heard(Mixer& mixer, float seconds) {
    Waveform out(size_t(seconds * k_sampleRate));
    mixer.Mix(out);
    return LoudnessOf(out);
}

// The scene must be declared before the source, which is added to it during initialization. The
// clip lasts two seconds, and the times in the tests below are reckoned from that.
struct SoundSourceTest : testing::Test {
    HeadlessScene scene;
    SoundClip clip{Tone(2, 440)};
    SoundSource& source = scene.Add<SoundSource>();

    SoundSourceTest() { source.SetClip(&clip); }
};

} // namespace

TEST_F(SoundSourceTest, KeepsItsTimeWithoutADevice) {
    source.Play();
    scene.Run(0.5);
    EXPECT_NEAR(source.Time(), 0.5f, 0.001f);
    // A quarter of a second at pitch 2 covers half a second of the clip, from 0.5 to 1.
    source.SetPitch(2);
    scene.Run(0.25);
    EXPECT_NEAR(source.Time(), 1, 0.001f);
    // At pitch 0 the sound stands still but still counts as playing, however long it lasts; the
    // odd volume must not change that.
    source.SetPitch(0);
    source.SetVolume(-1);
    scene.Run(5);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Time(), 1, 0.001f);
    source.SetPitch(1);
    // A pause, unlike pitch 0, ends IsPlaying. The clip stays at 1 with one second left, so it
    // still plays after 0.9 and is over after 1.1.
    source.Pause();
    scene.Run(1);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    scene.Run(0.9);
    EXPECT_TRUE(source.IsPlaying());
    scene.Run(0.2);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, LoopsUntilItIsToldToEnd) {
    source.SetLoops(true);
    source.Play();
    // From 1.5, five seconds lead to 6.5, which is 0.5 into the fourth round of two seconds.
    source.SetTime(1.5f);
    scene.Run(5);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Time(), 0.5f, 0.001f);
    // The current round still plays out: 1.5 seconds are left of it, and 1.6 go by.
    source.SetLoops(false);
    scene.Run(1.6);
    EXPECT_FALSE(source.IsPlaying());
}

// The first sound lasts from 0 to 2 and the second from 1 to 3. At 2.5 only the second can keep
// the source playing, since what Play started is paused; at 3.1 nothing is left.
TEST_F(SoundSourceTest, SoundsThatPlayOnceLeaveTheOthersAlone) {
    source.PlayOnce(clip, 0.5f);
    scene.Run(1);
    source.PlayOnce(clip);
    source.Play();
    source.Pause();
    scene.Run(1.5);
    EXPECT_TRUE(source.IsPlaying());
    scene.Run(0.6);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundSourceTest, IsHeardWhereItIs) {
    SoundOutput& output = scene.world.Get<SoundOutput>();
    output.MixByHand();
    source.Object().SetPosition({3, 0});
    source.SetReach(10);
    source.Play();
    scene.Frames(3); // a worker makes the samples
    Waveform out(4410);
    output.Mixer().Mix(out);
    const StereoSample loud = out[4400];
    // The source stands at x 3, to the right, so the right side must be louder.
    EXPECT_GT(std::abs(loud.right), std::abs(loud.left));
    const float near = LoudnessOf(out);
    // Three times as far as the reach of 10, so nothing should be heard.
    source.Object().SetPosition({30, 0});
    scene.Frames(1);
    output.Mixer().Mix(out);
    // The first mix may still hold the way down to silence; only the second is measured.
    output.Mixer().Mix(out);
    EXPECT_GT(near, 0.05f);
    EXPECT_LT(LoudnessOf(out), 0.001f);
}

TEST(Mixer, NeverClipsHoweverManyPlay) {
    Mixer mixer;
    // Forty tones from 100 to 1543 hertz, each with a peak of 0.5, would add up to far more than 1
    // if nothing held them back.
    for (int i = 0; i < 40; i++) mixer.Start(SamplesOf(Tone(1, 100 + 37 * float(i))), 0, {});
    Waveform out(k_sampleRate);
    mixer.Mix(out);
    float peak = 0;
    for (StereoSample sample : out) peak = std::max({peak, sample.left, -sample.left});
    // The lower bound matters as well: without it a mixer that made everything faint would pass.
    EXPECT_GT(peak, 0.8f);
    EXPECT_LE(peak, 0.9f);
}

TEST(Mixer, FiltersTakeAwayWhatLiesBeyondTheirCutOff) {
    // A cut-off of 0 means no filter. Each filter is tried with a tone that it must remove and one
    // that it must let through, and one case has no filter at all for comparison.
    const struct {
        float hertz, lowPass, highPass, least, most;
    } cases[] = {
        {4000, 800, 0, 0, 0.03f}, {200, 800, 0, 0.43f, 0.5f},   {4000, 0, 0, 0.43f, 0.5f},
        {200, 0, 2000, 0, 0.03f}, {4000, 0, 1000, 0.43f, 0.5f},
    };
    for (const auto& c : cases) {
        Mixer mixer;
        mixer.Start(SamplesOf(Tone(1, c.hertz)), 0, {.lowPass = c.lowPass, .highPass = c.highPass});
        // The first tenth of a second is left out, so that the start of the tone and of the filter
        // doesn't count.
        Heard(mixer, 0.1f);
        const float heard = Heard(mixer, 0.5f);
        EXPECT_GE(heard, c.least) << c.hertz;
        EXPECT_LE(heard, c.most) << c.hertz;
    }
}

TEST(Mixer, LoopsFadeInAndBlowsBeginAtOnce) {
    // A constant level stands for a clip cut in the middle of a wave: played from its first
    // sample, it jumps from silence straight to 16000.
    const auto midWave = std::make_shared<Samples>(Samples{1, std::vector<int16_t>(4410, 16000)});
    for (const bool loops : {true, false}) {
        Mixer mixer;
        mixer.Start(midWave, 0, {.loops = loops});
        Waveform out(441); // 10 ms
        mixer.Mix(out);
        // Both expectations in one: a loop must start below 0.02, a sound that plays once must
        // not. After 10 ms both have to be loud.
        EXPECT_EQ(out.front().left < 0.02f, loops);
        EXPECT_GT(out.back().left, 0.5f);
    }
}

TEST(Mixer, SoundAtPitchZeroFallsSilentAndGoesOnLater) {
    Mixer mixer;
    const auto voice = mixer.Start(SamplesOf(Tone(1, 440)), 0, {});
    Heard(mixer, 0.5f);
    // Half of the one-second tone is left here. The pause that follows is longer than the whole
    // tone, so a voice that secretly ran on would be over before its pitch returns.
    mixer.Set(voice, {.pitch = 0});
    Heard(mixer, 0.1f);
    EXPECT_LT(Heard(mixer, 2), 0.001f);
    // Empty settings bring back the default pitch.
    mixer.Set(voice, {});
    Heard(mixer, 0.1f);
    EXPECT_GT(Heard(mixer, 0.3f), 0.3f);
    // By now the tone's second is used up, so what follows must be exactly 0 and not just faint.
    Heard(mixer, 0.2f);
    EXPECT_EQ(Heard(mixer, 0.1f), 0);
}

TEST(Synth, SoundsEndInSilenceEvenWhenTheyNeverFade) {
    const Waveform sound = Render(ReadLayers("sq 102.5 .1 c:0 v:1"), {});
    // The last 10 ms begin at almost full level and end near 0, so the fade has to happen within
    // them.
    const auto last = std::span(sound).last(441);
    EXPECT_GT(last.front().left, 0.9f);
    EXPECT_NEAR(last.back().left, 0, 0.05f);
}

TEST(Score, PlaysWhatIsWritten) {
    const char* text = R"(tempo 120
key a minor
inst lead 0 low:a4 = sin 440 .01 s:1 a:0
chords one = Am | F
pat tune = 1 - . 1'
part verse 2 = chords:one lead:tune
song = verse verse)";
    const Score score({"tune.score", text}, {});
    // At tempo 120 a beat lasts half a second and a bar of four beats two seconds. The song is a
    // verse of two bars, played twice.
    EXPECT_EQ(score.Seconds(), 8); // four bars of two seconds
    const Waveform sound = score.Play();
    const auto loudnessAt = [&](float seconds) {
        return LoudnessOf(std::span(sound).subspan(size_t(seconds * k_sampleRate), 4410));
    };
    const auto turnsAt = [&](float seconds) { // of the wave in a tenth of a second
        int turns = 0;
        // Counts the steps from below zero to zero or above, one for each wave. It reads one
        // sample past the stretch, so that must not reach the end of the sound.
        for (size_t i = size_t(seconds * k_sampleRate), end = i + 4410; i < end; i++)
            turns += sound[i].left < 0 && sound[i + 1].left >= 0;
        return turns;
    };
    // The tune has one sign per beat: a note, its continuation, a rest, and the note an octave
    // higher. The samples are taken 0.2 seconds into the second, third and fourth beats, where 440
    // hertz gives 44 waves in a tenth of a second and 880 gives 88. The bars at 2 and 6 stand on
    // the chord F and must give the same counts, so the tune doesn't shift with the chords.
    for (float bar : {0.0f, 2.0f, 6.0f}) {
        EXPECT_NEAR(turnsAt(bar + 0.7f), 44, 1);
        EXPECT_LT(loudnessAt(bar + 1.2f), 0.001f);
        EXPECT_NEAR(turnsAt(bar + 1.7f), 88, 1);
    }
}

TEST(Score, ErrorsNameFileAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"tempo 0", "tune.score:1: the tempo is at least 1"},
        {"= x", "tune.score:1: a line begins with what it is"},
        {"tempo fast", "tune.score:1: \"fast\" is no number"},
        {"\n# x\npat tune = 1 2 9", "tune.score:3: nobody knows the note \"9\""},
        {"song = verse", "tune.score:1: nobody knows \"verse\""},
        {"inst bass -3 = saw 110 .2\n  + sow 220 .1",
         "tune.score:1: \"sow 220 .1\" should begin with wave, hertz and seconds"},
        {"inst bass -3 = saw 110 .2 + saw 110 0",
         "tune.score:1: \"saw 110 0\" ends before it begins"},
        {"pat rest =", "tune.score:1: there is nothing in this bar"},
        {"chords one = Am | | F", "tune.score:1: there is nothing in this bar"},
        {"chords one = Am\npart verse 0 = chords:one", "tune.score:2: a part has at least one bar"},
        {"inst bass -3 = saw 110 .2\npat tune = 1\nchords one = Am\n"
         "part verse 4 = chords:one bass:tune*0",
         "tune.score:4: nothing is slower than *1"},
    };
    for (const auto& [text, message] : cases) {
        try {
            Score score({"tune.score", text}, {});
            // Reached only when the text was accepted without an error. An exception of another
            // type isn't caught here and fails the test as well.
            ADD_FAILURE() << text;
        } catch (const ContentError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}
