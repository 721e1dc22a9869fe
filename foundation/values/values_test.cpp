/*
 * Tests the small value types: those that announce a change, those that modifiers alter, those
 * kept between bounds, and those that may be left open. Listeners are checked through a recorder
 * that keeps each announced pair in the order of the calls. Several tests carry one value through
 * a chain of steps, so a step moved or left out changes what the later ones expect.
 */
#include "engine/headless_scene.h"
#include "foundation/values/limited.h"
#include "foundation/values/modifiable.h"
#include "foundation/values/notifiable.h"

#include <climits>
#include <cmath>
#include <gmock/gmock.h>

using namespace Kelvane;
using testing::ElementsAre;
using testing::Pair;

// The listener holds this, so a recorder must stay where it is for as long as its value may still
// announce a change.
template <class T> struct Heard {
    std::vector<std::pair<T, T>> changes;
    explicit Heard(NotifiableValue<T>& value) {
        value.OnValueChanged.Connect(
            [this](T before, T now) { changes.emplace_back(before, now); });
    }
};

TEST(NotifiableValue, TellsOfChangesOnly) {
    IntNotifiableValue shield(30);
    Heard heard(shield);
    shield.SetValue(30);
    shield.SetValue(20);
    // Stores 5 silently, so the next write finds an equal value and is silent too; 30 to 20
    // remains the only pair.
    shield.SetValueWithoutNotify(5);
    shield.SetValue(5);
    EXPECT_THAT(heard.changes, ElementsAre(Pair(30, 20)));
    shield.ClearAllListener();
    shield.SetValue(1);
    EXPECT_EQ(heard.changes.size(), 1u);
    EXPECT_EQ(shield, 1);
}

// SetValue() compares with ==: -0.0 equals the initial 0 and returns early, while NAN differs even
// from itself, so both writes of it are announced.
TEST(NotifiableValue, TreatsSignsOfZeroAsEqualAndNotANumberAsNew) {
    FloatNotifiableValue electricity;
    Heard heard(electricity);
    electricity.SetValue(-0.0f);
    EXPECT_TRUE(heard.changes.empty());
    electricity.SetValue(NAN);
    electricity.SetValue(NAN);
    EXPECT_EQ(heard.changes.size(), 2u);
}

TEST(NotifiableValue, ListenersMayWriteAndLeaveWhileTheyAreCalled) {
    IntNotifiableValue value;
    engine::Connection once;
    once = value.OnValueChanged.Connect([&](int, int now) {
        once.Disconnect();
        if (now == 1) value.SetValue(2);
    });
    Heard heard(value);
    // The first listener writes 2 before this call has reached the recorder, so the inner change
    // (1, 2) is heard ahead of the outer (0, 1).
    value.SetValue(1);
    EXPECT_THAT(heard.changes, ElementsAre(Pair(1, 2), Pair(0, 1)));
}

struct Thing : engine::Identified {};

TEST(NotifiableValue, HoldsObjectsWeakly) {
    auto first = std::make_unique<Thing>();
    Thing second;
    ReferenceNotifiableValue<Thing> weapon;
    Heard heard(weapon);
    weapon.SetValue(nullptr);
    weapon.SetValue(first.get());
    weapon.SetValue(first.get());
    EXPECT_THAT(heard.changes, ElementsAre(Pair(nullptr, first.get())));
    // Destroying the object empties the weak reference without a call to the listeners, so the
    // next change gives nullptr as the previous value.
    first.reset();
    EXPECT_EQ(weapon.Value(), nullptr);
    weapon.SetValue(&second);
    EXPECT_THAT(heard.changes.back(), Pair(nullptr, &second));
}

TEST(ModifiableValue, AddsBeforeItMultipliesInWhateverOrderModifiersCame) {
    FloatAdditionModifier five(5), one(1);
    FloatMultiplicationModifier twice(2);
    std::vector<const IValueModifier<float>*> order{&five, &one, &twice};
    // next_permutation() ends at the last order, so only a sorted start goes through all six. Each
    // gives (10 + 5 + 1) * 2 = 32.
    std::ranges::sort(order);
    do {
        ModifiableValue<float> value(10);
        for (const auto* modifier : order) value.AddModifier(*modifier);
        EXPECT_EQ(value.Value(), 32);
    } while (std::ranges::next_permutation(order).found);
}

TEST(ModifiableValue, CutsWholeNumbersAfterEachMultiplicationAndNeverOverflows) {
    IntMultiplicationModifier half(1.5f);
    IntAdditionModifier huge(INT_MAX);
    ModifiableValue<int> value(5);
    // Cut at each step: 5 * 1.5 = 7.5 becomes 7, and 7 * 1.5 = 10.5 becomes 10. Cutting only at
    // the end would give 11.
    value.AddModifier(half);
    value.AddModifier(half);
    EXPECT_EQ(value.Value(), 10);
    EXPECT_TRUE(value.RemoveModifier(half));
    // A new initial value leaves the cached result alone until the next read, which cuts -10.5
    // towards zero.
    value.SetInitial(-7);
    EXPECT_EQ(value.Cached(), 10);
    EXPECT_EQ(value.Value(), -10);
    value.SetInitial(7);
    // The addition runs before the multiplication attached earlier: 7 + INT_MAX is held at
    // INT_MAX, and the product, too large for an int, has to come out as INT_MAX as well.
    value.AddModifier(huge);
    EXPECT_EQ(value.Value(), INT_MAX);
    EXPECT_TRUE(value.RemoveModifier(half));
    EXPECT_FALSE(value.RemoveModifier(half));
}

TEST(ModifiableValue, ForgetsAModifierThatIsDestroyed) {
    ModifiableValue<float> value(1);
    {
        FloatAdditionModifier bonus(2);
        value.AddModifier(bonus);
        EXPECT_EQ(value.Value(), 3);
        bonus.Addend = 4; // what is attached may change
        EXPECT_EQ(value.Value(), 5);
    }
    EXPECT_EQ(value.Value(), 1);
}

TEST(LimitedNumber, TellsWhetherAChangeChangedIt) {
    // Starts at 100, since the constructor clamps 150. The steps below run in order on this one
    // number, each from what the last one left.
    LimitedInt number(150, 0, 100);
    const struct {
        const char* what;
        std::function<bool()> change;
        bool hasChanged;
        int held;
    } steps[] = {
        {"past its end", [&] { return number.Add(5); }, false, 100},
        {"down", [&] { return number.Add(-30); }, true, 70},
        {"by nothing", [&] { return number.Add(0); }, false, 70},
        {"a lower end, later", [&] { return number.SetMax(50, false); }, false, 70},
        {"a lower end, at once", [&] { return number.SetMax(50, true); }, true, 50},
        {"divided by 0", [&] { return number.Div(0); }, true, 0},
        {"past its start", [&] { return number.Sub(1); }, false, 0},
        {"set", [&] { return number.Set(7); }, true, 7},
        {"divided", [&] { return number.Div(2); }, true, 3},
        {"multiplied by the most", [&] { return number.Mul(INT_MAX); }, true, 50},
        {"the most added", [&] { return number.Add(INT_MAX); }, false, 50},
    };
    for (const auto& [what, change, hasChanged, held] : steps) {
        EXPECT_EQ(change(), hasChanged) << what;
        EXPECT_EQ(number, held) << what;
    }
}

TEST(LimitedNumber, ArithmeticGivesACopyWithTheSameBounds) {
    const LimitedFloat half(0.5f, 0, 1);
    // 1.5 is clamped to 1. Below, a float divided by 0 is infinite and clamped likewise, whereas a
    // whole number divided by 0 gives 0.
    EXPECT_EQ(half * 3, 1.0f);
    EXPECT_EQ(half / 0, 1.0f);
    EXPECT_EQ(half, 0.5f);
    EXPECT_EQ(LimitedInt(5, 0, 5) * 1.5f, 7.5f) << "a plain float";
    LimitedInt full(5, 0, 5);
    EXPECT_TRUE((++full).IsMax());
    // 3 lies below the lower bound and becomes 10; 12 does not, but exceeds the upper one and
    // becomes 0.
    EXPECT_EQ(LimitedInt(3, 10, 0), 10); // crossed bounds
    EXPECT_EQ(LimitedInt(12, 10, 0), 0);
}

TEST(OptionalValue, IsPresentOnceItWasGiven) {
    Optional<int> size;
    EXPECT_EQ(size.GetValueOrDefault(5), 5);
    // A given 0 counts as present, so the fallback 5 is no longer used.
    size.SetValue(0);
    EXPECT_EQ(size.GetValueOrDefault(5), 0);
    size.Reset();
    EXPECT_FALSE(size);
    EXPECT_TRUE(Optional<int>(3).HasValue());
}
