/*
 * Tests the views in a headless scene: a list that pads itself with empty elements, a gauge that
 * maps a value to a fill, toasts from their pool, and images that play frames. Time is moved on by
 * Run and Frames, so an expectation belongs to a known moment. Authored sets private fields by
 * name.
 */
#include "engine/testing/authored.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/label.h"
#include "engine/ui/look.h"
#include "ui/framework/animated_image.h"
#include "ui/framework/gauge.h"
#include "ui/framework/list_view.h"
#include "ui/framework/toast.h"

#include <gmock/gmock.h>

using engine::Authored;
using engine::LookPart;
using engine::SceneObject;
using Kelvane::AnimatedImage;
using Kelvane::Gauge;
using Kelvane::LimitedFloat;
using Kelvane::ListView;
using Kelvane::Toast;
using Kelvane::ToastFactory;
using testing::ElementsAre;

namespace {

// The value is optional so that a padded element, which holds nothing, can be told from one that
// shows a number.
struct Slot : Kelvane::DataView<std::optional<int>> {
    void RefreshView() override {}
};

struct Views : testing::Test {
    engine::HeadlessInterface scene;
};

using Numbers = std::vector<std::optional<int>>;

Numbers ShownBy(const ListView<std::optional<int>>& list) {
    Numbers shown;
    for (const auto& view : list) shown.push_back(view->ViewData());
    return shown;
}

} // namespace

TEST_F(Views, AListKeepsItsElementsFromOneRefreshToTheNext) {
    SceneObject& prefab = SceneObject::CreateTemplate("Slot");
    prefab.Add<Slot>();
    for (const bool usePool : {true, false}) {
        SceneObject& parent = SceneObject::Create("Slots", &scene.canvas.Object());
        int spawned = 0, despawned = 0;
        auto list = std::make_unique<ListView<std::optional<int>>>(
            parent, prefab, usePool, 5, [&](auto&) { spawned++; }, [&](auto&) { despawned++; });

        // The list was made for 5 elements, so three values leave two empty ones at the end.
        list->UpdateViewData({1, 2, 3});
        EXPECT_EQ(ShownBy(*list), (Numbers{1, 2, 3, {}, {}}));
        const std::vector first(list->begin(), list->end());
        // Two more than the 5 there are get spawned, 7 in all; going down to two values removes
        // those two again but keeps the first five.
        list->UpdateViewData({1, 2, 3, 4, 5, 6, 7});
        EXPECT_EQ(spawned, 7);
        list->UpdateViewData({8, 9});
        EXPECT_EQ(ShownBy(*list), (Numbers{8, 9, {}, {}, {}}));
        EXPECT_THAT(std::vector(list->begin(), list->end()), testing::ElementsAreArray(first));
        EXPECT_EQ(despawned, 2);
        scene.Frames(1);
        list->UpdateViewData({1, 2, 3, 4, 5, 6, 7});
        // Looks at the last seven children, so it doesn't matter what else the parent still holds
        // before them.
        for (int i = 0; i < 7; i++) // in their order, old ones and new ones
            EXPECT_EQ(parent.Children()[size_t(parent.Children().size() - 7 + i)]
                          ->Find<Slot>()
                          ->ViewData(),
                      i + 1);

        list->Clear();
        EXPECT_EQ(list->Count(), 0);
        // The 2 from before and the 7 that Clear takes away.
        EXPECT_EQ(despawned, 9);
        list->RefreshView();
        // RefreshView has brought elements back after Clear; the reference turns empty once the
        // list is gone and a frame has passed.
        const engine::Ref element = &(*list)[0];
        list.reset();
        scene.Frames(1);
        EXPECT_FALSE(element);
    }
}

TEST_F(Views, AGaugeShowsItsValueWithinItsRange) {
    auto& gauge = scene.Add<Gauge>();
    Authored<float>(gauge, "m_fillAmountMin") = 0.1f;
    Authored<float>(gauge, "m_fillAmountMax") = 0.9f;
    // The fill is min + share * (max - min): 5 in 0 to 10 gives 0.1 + 0.5 * 0.8 = 0.5, and -5 in
    // -10 to 10 is a quarter of the way, 0.3. A range without width gives the minimum.
    const std::pair<LimitedFloat, float> cases[] = {
        {{5, 0, 10}, 0.5f}, {{-5, -10, 10}, 0.3f}, {{10, 0, 10}, 0.9f}, {{0, 0, 0}, 0.1f}};
    for (const auto& [value, fill] : cases) {
        gauge.UpdateViewData(value);
        EXPECT_FLOAT_EQ(gauge.GaugeImage().FillAmount(), fill);
    }
    // Above its range, the value is cut off at the maximum fill.
    gauge.UpdateViewData(2.0f); // of 1
    EXPECT_FLOAT_EQ(gauge.GaugeImage().FillAmount(), 0.9f);
}

TEST_F(Views, AGaugeFillsOverTime) {
    auto& gauge = scene.Add<Gauge>();
    const auto filled = gauge.PlayWithRate(0, 10, 0, 10, 2);
    scene.Run(0.25);
    EXPECT_NEAR(gauge.GaugeImage().FillAmount(), 0.5f, 0.04f);
    // A value set directly ends the running fill, so it stays at 0.2; the result of that fill
    // remains open until a later one finishes.
    gauge.UpdateViewData(0.2f);
    scene.Run(1);
    EXPECT_FLOAT_EQ(gauge.GaugeImage().FillAmount(), 0.2f);
    EXPECT_FALSE(filled.IsDone());
    gauge.PlayWithDuration(0, 5, 0, 10, 1);
    scene.Run(1.1);
    EXPECT_FLOAT_EQ(gauge.GaugeImage().FillAmount(), 0.5f);
    EXPECT_TRUE(filled.IsDone());
}

TEST_F(Views, AToastRisesStaysAndIsUsedAgain) {
    SceneObject& prefab = SceneObject::CreateTemplate("Toast");
    prefab.Add<Toast>();
    SceneObject::Create("Content", &prefab).Add<engine::Label>();
    SceneObject& object = SceneObject::Create("Toasts", &scene.canvas.Object());
    object.SetActive(false);
    Authored<engine::Ref<Toast>>(object.Add<ToastFactory>(), "m_toastPrefab") =
        prefab.Find<Toast>();
    object.SetActive(true);

    ToastFactory::Create("资金不足");
    SceneObject& toast = *ToastFactory::Pool().Spawned()[0];
    auto& text = *toast.FindBelow<engine::Label>();
    EXPECT_EQ(text.Text(), "资金不足");
    for (int life = 0; life < 2; life++) {
        EXPECT_EQ(text.Color().a, 1);
        EXPECT_EQ(toast.LocalPosition().y, 0);
        // Past the rise of 1 second; the 1.4 that follow end at 2.45, just before the hold is over
        // at 2.5. After 0.7 more the fade has run for 0.65, and the last 0.5 go beyond the end at
        // 3.5.
        scene.Run(1.05);
        EXPECT_FLOAT_EQ(toast.LocalPosition().y, 15);
        engine::SetTimeScale(0); // a pause doesn't keep it
        scene.Run(1.4);
        EXPECT_FLOAT_EQ(toast.LocalPosition().y, 15);
        EXPECT_EQ(text.Color().a, 1);
        scene.Run(0.7);
        EXPECT_LT(text.Color().a, 0.6f);
        EXPECT_TRUE(engine::IsSpawned(toast));
        scene.Run(0.5);
        EXPECT_FALSE(engine::IsSpawned(toast));
        engine::SetTimeScale(1);
        // The second life gets the same object from the pool, so the checks at the top of the loop
        // prove that height and opacity are reset.
        if (life == 0) ToastFactory::Create("货币不足");
    }
    EXPECT_EQ(&toast, text.Object().Parent());
}

namespace {

struct Images : Views {
    using Behaviour = Kelvane::VisibleBehavioaur;
    using Frames = std::vector<engine::Ref<const engine::Picture>>;
    const Frames frames{&PictureOf(LookPart::Plate), &PictureOf(LookPart::Bar),
                        &PictureOf(LookPart::Ring), &PictureOf(LookPart::Knob)};

    AnimatedImage& AddImage(Behaviour behaviour, bool isLoop = false, float frameRate = 24,
                            size_t frameCount = 4) {
        SceneObject& object = SceneObject::Create("Image", &scene.canvas.Object());
        object.SetActive(false);
        auto& image = object.Add<AnimatedImage>();
        Authored<Frames>(image, "m_sprites") =
            Frames(frames.begin(), frames.begin() + long(frameCount));
        Authored<Behaviour>(image, "m_visibleBehavioaur") = behaviour;
        Authored<bool>(image, "m_isLoop") = isLoop;
        Authored<float>(image, "m_frameRate") = frameRate;
        Authored<float>(image, "m_fadeOutPercent") = 0.5f;
        object.SetActive(true);
        return image;
    }
};

} // namespace

TEST_F(Images, PlayOnceAndAreSeenByTheirRule) {
    struct Case {
        Behaviour behaviour;
        bool before, after;
    };
    for (const auto [behaviour, before, after] : {Case{Behaviour::HideWhenPlayed, true, false},
                                                  Case{Behaviour::OnlyWhenPlaying, false, false},
                                                  Case{Behaviour::HideWhenNotPlay, false, true}}) {
        auto& image = AddImage(behaviour);
        EXPECT_EQ(image.Object().Active(), before);
        image.Play();
        EXPECT_TRUE(image.Object().Active());
        scene.Run(0.05);
        EXPECT_EQ(image.Picture(), frames[1]); // 41 ms each
        // The paused second adds nothing, and Play goes on with the next picture at once.
        image.Pause();
        scene.Run(1);
        EXPECT_EQ(image.Picture(), frames[1]);
        image.Play();
        EXPECT_EQ(image.Picture(), frames[2]);
        EXPECT_EQ(image.Color().a, 1); // half of the way is half of the fade
        scene.Run(0.05);
        // Fading starts at 0.5 of the way. The last of four pictures stands at 0.75, halfway
        // through the rest, so alpha is 0.5.
        EXPECT_EQ(image.Color().a, 0.5f);
        EXPECT_EQ(image.PlaybackProgress(), 0.75f);
        scene.Run(0.05);
        EXPECT_FALSE(image.IsPlaying());
        EXPECT_EQ(image.Object().Active(), after);
        EXPECT_EQ(image.Picture(), frames[3]);
    }
}

TEST_F(Images, WithoutFramesOrRateNeitherHangNorRun) {
    // With no pictures Play ends at once, though the image is set to loop.
    auto& empty = AddImage(Behaviour::OnlyWhenPlaying, true, 24, 0);
    empty.Play();
    EXPECT_FALSE(empty.IsPlaying());
    EXPECT_FALSE(empty.Object().Active());

    auto& still = AddImage(Behaviour::OnlyWhenPlaying, true, 0);
    still.Play();
    scene.Run(1);
    EXPECT_TRUE(still.IsPlaying());
    EXPECT_EQ(still.Picture(), frames[0]);

    auto& fast = AddImage(Behaviour::OnlyWhenPlaying, true, 5000);
    fast.Play();
    scene.Frames(5);
    // Five scene frames move it by five pictures, one for each however high the rate, and 5 mod 4
    // is 1.
    EXPECT_EQ(fast.Picture(), frames[1]);
}
