#pragma once

#include "engine/enum_names.h"
#include "engine/ref.h"

#include <climits>
#include <cstddef>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Component;
struct ClassInfo;
struct FieldType;
template <class T> const ClassInfo& ClassOf();

struct Field {
    std::string_view name;
    uint32_t offset = 0;
    const FieldType* type = nullptr;
};

struct Method {
    std::string_view name;
    void (*call)(void* object, int argument) = nullptr;
};

// The one list of authored fields of a class. It serves everything: reading content, copying
// templates, restoring pooled objects, writing saved records, checking. The source that has it
// includes engine/fields.h.
//     void Shot::Describe(engine::Fields<Shot>& fields) {
//         fields.Base<Projectile>();
//         fields.Add<&Shot::m_speed, &Shot::m_muzzle>();
//         fields.Event<&Shot::OnAnimEnd>(); // what clips may call
//     }
template <class C> class Fields {
public:
    explicit Fields(ClassInfo& info) : m_info(info) {}

    template <class B> void Base();
    template <auto... members> void Add() { (AddAs<members>(MemberName<members>()), ...); }
    template <auto member> void AddAs(std::string_view name);
    template <auto... methods> void Event();

private:
    template <auto member> static constexpr std::string_view MemberName() {
        std::string_view text = __PRETTY_FUNCTION__; // "... [C = Shot, member = &Shot::m_speed]"
        text.remove_suffix(1);
        return text.substr(text.rfind(':') + 1);
    }

    ClassInfo& m_info;
};

// What the engine knows of a class: its simple name, its field list, how to make one.
struct ClassInfo {
    std::string_view name;
    const std::type_info* type = nullptr;
    const ClassInfo* base = nullptr; // the nearest one with a field list
    uint32_t size = 0;
    std::vector<Field> fields; // of the bases first
    std::vector<Method> methods;

    void* (*construct)() = nullptr; // absent for abstract classes
    void (*destroy)(void*) = nullptr;

    // Of components only.
    Component* (*asComponent)(void*) = nullptr;
    uint32_t hooks = 0; // which ones the class overrides
    int order = 0;      // of its frame and step hooks among those of other classes

    bool IsA(const ClassInfo& other) const;
    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;

    // Copies all described fields between two objects of this class.
    void CopyFields(void* to, const void* from) const;
    bool HasEqualFields(const void* a, const void* b) const;

    // Runs over every reference in the described fields, those in lists and records too.
    using RefVisitor = void (*)(void* context, UntypedRef& ref);
    void ForEachRef(void* object, void* context, RefVisitor visit) const;
    bool HoldsRefs() const { return !Plan().withRefs.empty(); }

    // Where the part T lies within an object of this class, or k_notPart. Looked up once for each
    // pair of classes.
    static constexpr ptrdiff_t k_notPart = PTRDIFF_MIN;
    template <class T, class Whole> ptrdiff_t OffsetOf(Whole* object) const {
        static const size_t column = NextColumn();
        if (column >= m_offsets.size()) m_offsets.resize(column + 1, k_unknown);
        ptrdiff_t& offset = m_offsets[column];
        if (offset == k_unknown) {
            auto* part = dynamic_cast<T*>(object);
            offset =
                part ? reinterpret_cast<char*>(part) - reinterpret_cast<char*>(object) : k_notPart;
        }
        return offset;
    }

private:
    static constexpr ptrdiff_t k_unknown = PTRDIFF_MIN + 1;
    static size_t NextColumn();

    struct CopyPlan {
        struct Span {
            uint32_t offset, size;
        };
        std::vector<Span> bytes; // neighbouring plain fields are copied in one go
        std::vector<Field> assigned;
        std::vector<Field> withRefs;
    };
    const CopyPlan& Plan() const;

    mutable std::shared_ptr<const CopyPlan> m_plan;
    mutable std::vector<ptrdiff_t> m_offsets;
};

// Classes that data can name. Each folder registers its own in one list:
//     engine::RegisterClasses<Shot, Muzzle, Saw>();
const ClassInfo* FindClass(std::string_view name);
void RegisterClass(const ClassInfo& info);
template <class... T> void RegisterClasses() { (RegisterClass(ClassOf<T>()), ...); }

namespace detail {

template <class B> std::type_identity<B> ClassThatDescribes(void (*)(Fields<B>&));
template <class T> void FillComponentPart(ClassInfo& info); // engine/component.h

void Inherit(ClassInfo& info, const ClassInfo& base);

template <class T> ClassInfo MakeClass() {
    ClassInfo info;
    info.name = TypeName<T>();
    info.type = &typeid(T);
    info.size = sizeof(T);
    if constexpr (std::is_default_constructible_v<T>) {
        info.construct = [] { return static_cast<void*>(new T); };
        info.destroy = [](void* object) { delete static_cast<T*>(object); };
    }
    if constexpr (requires { ClassThatDescribes(&T::Describe); }) {
        using Describing = typename decltype(ClassThatDescribes(&T::Describe))::type;
        if constexpr (std::same_as<Describing, T>) {
            Fields<T> fields(info);
            T::Describe(fields);
        } else
            Inherit(info, ClassOf<Describing>());
    }
    if constexpr (std::derived_from<T, Component>) FillComponentPart<T>(info);
    return info;
}

} // namespace detail

template <class T> const ClassInfo& ClassOf() {
    static const ClassInfo info = detail::MakeClass<T>();
    return info;
}

} // namespace engine
