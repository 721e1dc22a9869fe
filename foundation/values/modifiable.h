#pragma once

#include "engine/base/vec.h"
#include "engine/class_info.h"
#include "engine/signal.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Kelvane {

// Whatever has one current value to be read.
template <class T> class IValueSource {
public:
    virtual ~IValueSource() = default;
    virtual T Value() const = 0;
};

// One change to a value. Whoever attaches it keeps it: it no longer counts once it is destroyed.
template <class T> class IValueModifier : public engine::Identified {
public:
    static void Describe(engine::Fields<IValueModifier>&) {}

    virtual int Priority() const = 0; // lower ones come first
    virtual void Modify(T& value) const = 0;
};

// An initial value that any number of modifiers turn into the current one: by ascending priority,
// then in the order in which they were attached. Modifiers read what is true at the moment, so
// every read of the value asks them again.
template <class T> class ModifiableValue : public IValueSource<T> {
public:
    engine::Signal<> OnAddedModifier;
    engine::Signal<> OnRemovedModifier;

    static void Describe(engine::Fields<ModifiableValue>& fields) {
        fields.template Add<&ModifiableValue::m_initialValue>();
    }

    explicit ModifiableValue(T presetVal = {}) : m_initialValue(presetVal), m_cached(presetVal) {}
    // A copy starts from the same initial value; modifiers and listeners stay where they are.
    ModifiableValue(const ModifiableValue& other) : ModifiableValue(other.m_initialValue) {}
    ModifiableValue& operator=(const ModifiableValue& other) {
        SetInitial(other.m_initialValue);
        return *this;
    }

    T Value() const override { return ApplyModifier(); }
    T Initial() const { return m_initialValue; }
    T Cached() const { return m_cached; } // the result of the last read

    T ApplyModifier() const {
        m_cached = m_initialValue;
        for (const Attached& attached : m_modifiers)
            if (const auto* modifier = attached.modifier.Get()) modifier->Modify(m_cached);
        return m_cached;
    }

    T SetInitial(T newInitialVal) { return m_initialValue = newInitialVal; }

    // Attached twice, it counts twice.
    void AddModifier(const IValueModifier<T>& modifier) {
        std::erase_if(m_modifiers, [](const Attached& attached) { return !attached.modifier; });
        const int priority = modifier.Priority();
        const auto place = std::ranges::upper_bound(m_modifiers, priority, {}, &Attached::priority);
        m_modifiers.insert(place, {priority, &modifier});
        OnAddedModifier.Raise();
    }

    // Takes off one attachment; false when there is none.
    bool RemoveModifier(const IValueModifier<T>& modifier) {
        const auto place = std::ranges::find(m_modifiers, Attached{modifier.Priority(), &modifier});
        if (place == m_modifiers.end()) return false;
        m_modifiers.erase(place);
        OnRemovedModifier.Raise();
        return true;
    }

    void ClearModifiers() { m_modifiers.clear(); }

private:
    struct Attached {
        int priority;
        engine::Ref<const IValueModifier<T>> modifier;
        bool operator==(const Attached&) const = default;
    };

    T m_initialValue;
    mutable T m_cached;
    std::vector<Attached> m_modifiers;
};

template <class T> using IModifiable = ModifiableValue<T>;

// Additions come before multiplications, in whatever order they were attached.
template <class T> class AdditionModifier final : public IValueModifier<T> {
public:
    T Addend;

    static void Describe(engine::Fields<AdditionModifier>& fields) {
        fields.template Add<&AdditionModifier::Addend>();
    }
    explicit AdditionModifier(T addend = 0) : Addend(addend) {}

    int Priority() const override { return 0; }
    void Modify(T& value) const override {
        if constexpr (std::integral<T>) {
            using Limits = std::numeric_limits<T>;
            value = T(std::clamp<int64_t>(int64_t(value) + Addend, Limits::min(), Limits::max()));
        } else
            value += Addend;
    }
};

// A whole number is cut after each multiplication.
template <class T> class MultiplicationModifier final : public IValueModifier<T> {
public:
    float Multiplier;

    static void Describe(engine::Fields<MultiplicationModifier>& fields) {
        fields.template Add<&MultiplicationModifier::Multiplier>();
    }
    explicit MultiplicationModifier(float multiplier = 1) : Multiplier(multiplier) {}

    int Priority() const override { return 1; }
    void Modify(T& value) const override {
        const float product = float(value) * Multiplier;
        if constexpr (std::integral<T>)
            value = engine::TruncateToInt(product);
        else
            value = product;
    }
};

using IntAdditionModifier = AdditionModifier<int>;
using FloatAdditionModifier = AdditionModifier<float>;
using IntMultiplicationModifier = MultiplicationModifier<int>;
using FloatMultiplicationModifier = MultiplicationModifier<float>;

} // namespace Kelvane
