/*
 * Checks how the choice passes between buttons of one family, with taps and clicks on a headless
 * interface. ArmsButton records the last chosen flag it was given, so the tests can compare how a
 * button looks with what CurrentPressed says. MechaButton is a second family, there to show that
 * the two don't share a choice.
 */
#include "engine/pool.h"
#include "engine/ui/headless_interface.h"
#include "ui/framework/choice_buttons.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::ElementsAre;

namespace {

struct ArmsButton : SaleItemChoiceButton<ArmsButton> {
    void ChangeButtonState(TARGET_STATE state, bool flag) override {
        SaleItemChoiceButton::ChangeButtonState(state, flag);
        if (state == TARGET_STATE::ON_CHOOSEN) looksChosen = flag;
    }
    bool looksChosen = false;
};
struct MechaButton : SaleItemChoiceButton<MechaButton> {};

struct Choices : testing::Test {
    engine::HeadlessInterface scene;
};

} // namespace

// The second tap on blade raises the signal again and leaves it chosen, because OnPointerClick
// skips Clear for the button that is already chosen. The handler sees the new choice, as it is
// stored before the signal is raised.
TEST_F(Choices, OneButtonOfAFamilyIsChosen) {
    auto& rifle = scene.AddBox<ArmsButton>({-200, 0}, {100, 100});
    auto& blade = scene.AddBox<ArmsButton>({0, 0}, {100, 100});
    auto& mecha = scene.AddBox<MechaButton>({200, 0}, {100, 100});
    std::vector<ArmsButton*> clicked;
    ArmsButton::OnPointerClicked.Connect(&scene.canvas, [&](ArmsButton& button) {
        EXPECT_EQ(ArmsButton::CurrentPressed(), &button);
        clicked.push_back(&button);
    });
    scene.Tap(rifle);
    scene.Tap(mecha);
    scene.Tap(blade);
    scene.Tap(blade);
    EXPECT_THAT(clicked, ElementsAre(&rifle, &blade, &blade));
    EXPECT_FALSE(rifle.looksChosen);
    EXPECT_TRUE(blade.looksChosen);
    EXPECT_EQ(MechaButton::CurrentPressed(), &mecha);

    ArmsButton::Clear();
    EXPECT_FALSE(blade.looksChosen);
    EXPECT_EQ(ArmsButton::CurrentPressed(), nullptr);
}

TEST_F(Choices, AnyButtonThatReturnsToItsPoolClearsTheChoice) {
    SceneObject& source = SceneObject::CreateTemplate("Arms");
    source.Add<ArmsButton>();
    engine::Pool& pool = engine::Pool::Create("Arms", &scene.canvas.Object());
    auto& rifle = pool.Spawn(*source.Find<ArmsButton>(), {});
    auto& blade = pool.Spawn(*source.Find<ArmsButton>(), {});
    scene.events.Click(rifle.Object());
    EXPECT_EQ(ArmsButton::CurrentPressed(), &rifle);
    // Blade was never clicked, yet its return drops the choice of rifle. Rifle still looks chosen,
    // since OnDespawned resets the reference without calling ChangeButtonState.
    engine::Despawn(blade.Object());
    EXPECT_EQ(ArmsButton::CurrentPressed(), nullptr);
    EXPECT_TRUE(rifle.looksChosen);
}
