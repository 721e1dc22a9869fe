#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <vector>

namespace engine {

// Whatever can be remembered weakly: objects, components, assets. Its address never changes.
class Identified {
public:
    Identified();
    virtual ~Identified();
    Identified(const Identified&) = delete;
    Identified& operator=(const Identified&) = delete;

private:
    friend class Identity;
    friend class Pool;
    friend class TreeCopy;

    // Ends the present life of a pooled thing: every SpawnRef to it reads as absent from now on.
    void EndLife() const;
    void BeginLife() const;

    uint32_t m_slot = 0;
    uint32_t m_partOfTree = 0; // place among the parts of the tree it was last copied with
};

// The number of one Identified, never given again, and of one of its lives.
class Identity {
public:
    Identity() = default;
    Identity(const Identified* thing) {
        if (!thing) return;
        m_slot = thing->m_slot;
        m_generation = s_slots[m_slot].generation;
    }

    Identified* Find() const {
        return s_slots[m_slot].generation == m_generation ? s_slots[m_slot].thing : nullptr;
    }
    // Lives have even numbers, the sleep after each the next odd one.
    uint32_t Life() const { return s_slots[m_slot].life; }
    bool IsAsleep() const { return Life() & 1; }
    uint32_t LastLife() const { return Life() & ~1u; } // the present one, or the one that is over

    bool operator==(const Identity&) const = default;
    size_t Hash() const { return size_t(m_generation) << 32 | m_slot; }

private:
    friend class Identified;

    struct Slot {
        Identified* thing = nullptr;
        uint32_t generation = 0;
        uint32_t life = 0;
    };
    static std::vector<Slot> s_slots; // the first one stays empty: it is what absent things have

    uint32_t m_slot = 0;
    uint32_t m_generation = 0;
};

struct IdentityHash {
    size_t operator()(const Identity& id) const { return id.Hash(); }
};

template <class T> Identity IdentityOf(T* thing) {
    if constexpr (std::derived_from<T, Identified>)
        return thing;
    else
        return dynamic_cast<const Identified*>(thing); // an interface of some component
}

// What the field list knows of every Ref: where it points, and to whom.
struct UntypedRef {
    void* pointer = nullptr; // as the T* of the Ref
    Identity identity;
};

// A weak reference: absent from the moment its object is destroyed, wherever it is stored.
// Two references are equal when they were made for the same object, also after its end.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* thing) : m_ref{const_cast<std::remove_const_t<T>*>(thing), IdentityOf(thing)} {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}

    T* Get() const { return m_ref.identity.Find() ? static_cast<T*>(m_ref.pointer) : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get(); }

    const Identity& Id() const { return m_ref.identity; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Id() == b.Id(); }
    friend bool operator==(const Ref& ref, const T* thing) { return ref.Id() == IdentityOf(thing); }
    friend bool operator==(const Ref& ref, std::nullptr_t) { return !ref.Get(); }

private:
    UntypedRef m_ref;
};

// A weak reference to one life of a pooled thing: also absent once that life has ended, even when
// the thing has been spawned again. Whoever remembers something pooled holds this one.
// One that is made for a sleeping copy is absent from the start.
template <class T> class SpawnRef {
public:
    SpawnRef() = default;
    SpawnRef(std::nullptr_t) {}
    SpawnRef(T* thing) : m_ref(thing), m_life(m_ref.Id().LastLife()) {}

    T* Get() const { return m_ref.Id().Life() == m_life ? m_ref.Get() : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get(); }

    const Identity& Id() const { return m_ref.Id(); }
    friend bool operator==(const SpawnRef&, const SpawnRef&) = default;
    friend bool operator==(const SpawnRef& ref, const T* thing) {
        return thing && ref.Get() == thing;
    }
    friend bool operator==(const SpawnRef& ref, std::nullptr_t) { return !ref.Get(); }

private:
    Ref<T> m_ref;
    uint32_t m_life = 0;
};

} // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return ref.Id().Hash(); }
};
