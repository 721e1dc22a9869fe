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
    shield.SetValueWithoutNotify(5);
    shield.SetValue(5);
    EXPECT_THAT(heard.changes, ElementsAre(Pair(30, 20)));
    shield.ClearAllListener();
    shield.SetValue(1);
    EXPECT_EQ(heard.changes.size(), 1u);
    EXPECT_EQ(shield, 1);
}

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
    first.reset();
    EXPECT_EQ(weapon.Value(), nullptr);
    weapon.SetValue(&second);
    EXPECT_THAT(heard.changes.back(), Pair(nullptr, &second));
}

TEST(ModifiableValue, AddsBeforeItMultipliesInWhateverOrderModifiersCame) {
    FloatAdditionModifier five(5), one(1);
    FloatMultiplicationModifier twice(2);
    std::vector<const IValueModifier<float>*> order{&five, &one, &twice};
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
    value.AddModifier(half);
    value.AddModifier(half);
    EXPECT_EQ(value.Value(), 10);
    EXPECT_TRUE(value.RemoveModifier(half));
    value.SetInitial(-7);
    EXPECT_EQ(value.Cached(), 10);
    EXPECT_EQ(value.Value(), -10);
    value.SetInitial(7);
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
    LimitedInt number(150, 0, 100);
    const std::pair<bool, int> changedAndHeld[] = {
        {number.Add(5), number},           {number.Add(-30), number},
        {number.Add(0), number},           {number.SetMax(50, false), number},
        {number.SetMax(50, true), number}, {number.Div(0), number},
        {number.Sub(1), number},           {number.Set(7), number},
        {number.Div(2), number},           {number.Mul(INT_MAX), number},
        {number.Add(INT_MAX), number},
    };
    EXPECT_THAT(changedAndHeld,
                ElementsAre(Pair(false, 100), Pair(true, 70), Pair(false, 70), Pair(false, 70),
                            Pair(true, 50), Pair(true, 0), Pair(false, 0), Pair(true, 7),
                            Pair(true, 3), Pair(true, 50), Pair(false, 50)));
}

TEST(LimitedNumber, ArithmeticGivesACopyWithTheSameBounds) {
    const LimitedFloat half(0.5f, 0, 1);
    EXPECT_EQ(half * 3, 1.0f);
    EXPECT_EQ(half / 0, 1.0f);
    EXPECT_EQ(half, 0.5f);
    LimitedInt full(5, 0, 5);
    EXPECT_TRUE((++full).IsMax());
    EXPECT_EQ(LimitedInt(3, 10, 0), 10); // crossed bounds
    EXPECT_EQ(LimitedInt(12, 10, 0), 0);
}

TEST(OptionalValue, IsPresentOnceItWasGiven) {
    Optional<int> size;
    EXPECT_EQ(size.GetValueOrDefault(5), 5);
    size.SetValue(0);
    EXPECT_EQ(size.GetValueOrDefault(5), 0);
    size.Reset();
    EXPECT_FALSE(size);
    EXPECT_TRUE(Optional<int>(3).HasValue());
}
