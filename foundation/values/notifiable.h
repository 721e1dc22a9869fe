#pragma once

#include "engine/signal.h"

#include <type_traits>

namespace Kelvane::NotifiableValues {

// A value that the interface and other objects follow: a write that changes it tells the listeners
// (previous, new), after the new value is stored. Objects, given as pointers, are held weakly.
template <class T> class NotifiableValue {
public:
    engine::Signal<T, T> OnValueChanged;

    NotifiableValue() = default;
    explicit NotifiableValue(T value) : m_value(value) {}

    T Value() const {
        if constexpr (std::is_pointer_v<T>)
            return m_value.Get();
        else
            return m_value;
    }
    operator T() const { return Value(); }

    void SetValue(T value) {
        if (m_value == Held(value)) return;
        const T previous = Value();
        m_value = value;
        OnValueChanged.Raise(previous, value);
    }
    void SetValueWithoutNotify(T value) { m_value = value; }
    void ClearAllListener() { OnValueChanged.Clear(); }

private:
    template <class U> struct HeldAs {
        using type = U;
    };
    template <class U> struct HeldAs<U*> {
        using type = engine::Ref<U>;
    };
    using Held = typename HeldAs<T>::type;

    Held m_value{};
};

template <class T> using INotifyValueChanged = NotifiableValue<T>;

using IntNotifiableValue = NotifiableValue<int>;
using UIntNotifiableValue = NotifiableValue<uint32_t>;
using FloatNotifiableValue = NotifiableValue<float>;
using BoolNotifiableValue = NotifiableValue<bool>;
template <class T> using EnumNotifiValue = NotifiableValue<T>;
template <class T> using ReferenceNotifiableValue = NotifiableValue<T*>;

} // namespace Kelvane::NotifiableValues

namespace Kelvane {
using namespace NotifiableValues;
}
