#pragma once

#include "engine/class_info.h"
#include "engine/ref.h"

#include <vector>

namespace engine {

class SceneObject;

// A named value of a behaviour tree, which its tasks and the game's code share. A task names one in
// a field: Ref<SharedInt> m_rounds.
class SharedVariable : public Identified {
public:
    static void Describe(Fields<SharedVariable>&) {}

    virtual void StartFrom(const SharedVariable& authored) = 0; // one of the same class
};

namespace detail {

// Content names objects for good; a variable remembers their present lives.
template <class T> struct Authored {
    using type = T;
    static T Begin(const T& value) { return value; }
};
template <class T> struct Authored<SpawnRef<T>> {
    using type = Ref<T>;
    static SpawnRef<T> Begin(const Ref<T>& thing) { return thing.Get(); }
};
template <class T> struct Authored<std::vector<SpawnRef<T>>> {
    using type = std::vector<Ref<T>>;
    static std::vector<SpawnRef<T>> Begin(const type& things) {
        std::vector<SpawnRef<T>> lives;
        for (const Ref<T>& thing : things) lives.push_back(thing.Get());
        return lives;
    }
};

} // namespace detail

// A further type is one line, and registered like any class:
//     struct SharedEnemyList : engine::Shared<std::vector<engine::SpawnRef<Enemy>>> {};
template <class T> class Shared : public SharedVariable {
public:
    static void Describe(Fields<Shared>& fields) {
        fields.template Base<SharedVariable>();
        fields.template AddAs<&Shared::m_start>("value");
    }

    T Value{}; // a list is changed in place; an entry whose life has ended reads as absent

    void StartFrom(const SharedVariable& authored) final {
        Value = detail::Authored<T>::Begin(static_cast<const Shared&>(authored).m_start);
    }

private:
    typename detail::Authored<T>::type m_start{};
};

struct SharedBool : Shared<bool> {};
struct SharedInt : Shared<int> {};
struct SharedFloat : Shared<float> {};
struct SharedObject : Shared<SpawnRef<SceneObject>> {};
struct SharedObjectList : Shared<std::vector<SpawnRef<SceneObject>>> {};

} // namespace engine
