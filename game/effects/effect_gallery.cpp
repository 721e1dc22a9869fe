/*
 * Lays the effects labelled EffectGroup out in a grid over a tiled floor and replays each of them
 * without end. BuildEffectGallery makes a place for each effect, with a name and a child called
 * End, and then starts an EffectShow on it. Its routine spawns the effect, prepares it, waits for
 * its end and begins again. End has to exist before the show begins, since Prepare gives it to
 * wires as their target.
 */
#include "game/effects/effect_gallery.h"

#include "engine/base/random.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/grading.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "engine/text/world_text.h"
#include "game/effects/skill_area_effect.h"
#include "game/effects/special_effects.h"

using namespace engine;

namespace {

// Plays one effect at its place, whenever the last one has ended.
class EffectShow : public Component {
public:
    void Begin(const SceneObject& effect, double delay) { Start(PlayAll(&effect, delay)); }

private:
    Routine PlayAll(const SceneObject* effect, double delay) {
        static constexpr double k_pause = 0.3, k_longest = 2.5;
        co_await Seconds(delay);
        while (true) {
            const SpawnRef<EffectAnimObj> shown =
                EffectPool().Spawn(*effect, Object().Position()).Find<EffectAnimObj>();
            Prepare(*shown);
            // An effect that doesn't end by itself is told to after 2.5 seconds, so that it can't
            // hold up the loop.
            const double end = Now() + k_longest;
            co_await Until([&] { return !shown || Now() >= end; });
            if (shown) shown->TriggerRecycleOutside();
            co_await Seconds(k_pause);
        }
    }

    void Prepare(EffectAnimObj& effect) {
        // These kinds do nothing to look at until they get a size, a start or a target, which a
        // level would otherwise give them.
        if (auto* area = effect.As<SkillAreaEffect>()) {
            area->RectTargetWidth = 1.6f;
            area->RectTargetHeight = 0.8f;
            area->CircleTargetRadius = 0.8f;
            area->RefreshAreaData();
            area->StartToFillArea();
        }
        if (auto* laser = effect.As<Effect_AimLaser>()) {
            laser->SetMySpriteSize(1.6f, 0.2f);
            if (Draws().Chance(0.5f))
                laser->PlayTargetStateAnim(Effect_AimLaser::StateOfAimLaer::Warning);
        }
        if (auto* wire = effect.As<WireScaleEffect>()) wire->GetWireData(*Object().Child("End"));
    }
};

} // namespace

void BuildEffectGallery() {
    static constexpr int k_columns = 8;
    static constexpr Vec2 k_step{2.4f, 2.15f}, k_first{-8.4f, 4.15f};

    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.SetBackColor(Rgb(0x171222));
    camera.SetGrading(&Catalogue::Get().Load<Grading>("art/Regions/Desert"));
    for (int x = -5; x <= 5; x++)
        for (int y = -3; y <= 3; y++) {
            auto& floor = SceneObject::Create("Floor").Add<SpriteRenderer>();
            floor.SetPicture(&Catalogue::Get().Load<Picture>("art/floor_yard"));
            floor.SetOrder(-100);
            floor.Object().SetPosition(Vec2{float(x), float(y)} * 2.0f);
        }

    int shown = 0;
    for (const Template* effect : Catalogue::Get().WithLabels<Template>({"EffectGroup"})) {
        const auto* sample = effect->Root().Find<EffectAnimObj>();
        // Skipped templates don't raise the counter, so they leave no gap in the grid.
        const bool isBase = !sample || effect->Key().ends_with("Effect");
        if (isBase) continue;

        SceneObject& place = SceneObject::Create("Place");
        // The tenth effect has shown = 9, so its cell is (1, -1) and its place (-8.4 + 2.4, 4.15 -
        // 2.15) = (-6, 2).
        const Vec2 cell{float(shown % k_columns), -float(shown / k_columns)};
        place.SetPosition(k_first + cell * k_step);
        SceneObject::Create("End", &place).SetLocalPosition({1.4f, 0.4f});
        auto& name = SceneObject::Create("Name", &place).Add<WorldText>();
        // A key without a slash stays whole, because npos + 1 wraps to 0.
        name.SetText(effect->Key().substr(effect->Key().find('/') + 1));
        name.SetFontSize(0.2f);
        name.SetOrder(-50);
        name.Object().SetLocalPosition({0, -0.75f});
        // Starts are spread from 0 to 0.42 seconds, so the effects don't all play in step.
        place.Add<EffectShow>().Begin(effect->Root(), 0.07 * (shown % 7));
        shown++;
    }
}
