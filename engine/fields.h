#pragma once

#include "engine/base/color.h"
#include "engine/base/vec.h"
#include "engine/class_info.h"

#include <cassert>
#include <string>

namespace engine {

class Asset;

enum class FieldKind : uint8_t {
    Bool,
    Whole, // a whole number of any size
    Float,
    Double,
    Text,
    Vec2,
    Vec3,
    Color,
    Enum,
    Record, // a struct with a field list of its own
    List,
    Map,
    Ref,  // to an object or component of the same tree, another template, or an asset
    Owned // a described object of one of several classes
};

// How values of one type are read, written and copied. One for each type, whoever uses it, so
// that two thousand fields cost little more than their names.
struct FieldType {
    FieldKind kind{};
    uint32_t size = 0;
    bool isSigned = false;
    bool isPlain = false; // copied as bytes

    void (*assign)(void* to, const void* from) = nullptr;

    const EnumNames& (*names)() = nullptr;
    const ClassInfo& (*record)() = nullptr;  // also the class that a Ref or Owned asks for
    const FieldType& (*element)() = nullptr; // of a list, or the value of a map
    const FieldType& (*key)() = nullptr;     // of a map

    size_t (*count)(const void* list) = nullptr;
    void (*resize)(void* list, size_t count) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;

    using Visitor = void (*)(void* context, const void* key, void* value);
    void (*forEach)(void* map, void* context, Visitor visit) = nullptr;
    void* (*insert)(void* map, const void* key) = nullptr; // gives the place of the value
    void (*clear)(void* map) = nullptr;

    // The thing as the pointer that the Ref stores, absent when it is of another class.
    void* (*castRef)(Identified* thing) = nullptr;
    bool refersToAsset = false;

    void* (*ownedObject)(const void* owned) = nullptr;
    const ClassInfo* (*ownedClass)(const void* owned) = nullptr;
    bool (*makeOwned)(void* owned, const ClassInfo* type) = nullptr; // no class: empties it
};

template <class T> const FieldType& TypeOf();

// An object of class T or one that derives from it, chosen in the data by its class name. Copying
// it makes a new object with the same described fields.
template <class T> class Owned {
public:
    Owned() = default;
    Owned(const Owned& other) { *this = other; }
    Owned(Owned&& other) noexcept { *this = std::move(other); }
    ~Owned() { Reset(); }

    Owned& operator=(const Owned& other) {
        if (m_class != other.m_class) Make(other.m_class);
        if (m_class && this != &other) m_class->CopyFields(m_object, other.m_object);
        return *this;
    }
    Owned& operator=(Owned&& other) noexcept {
        std::swap(m_object, other.m_object);
        std::swap(m_class, other.m_class);
        std::swap(m_pointer, other.m_pointer);
        return *this;
    }

    template <class C> static Owned Of() {
        Owned owned;
        owned.Make(&ClassOf<C>());
        return owned;
    }

    // False when the class is no T.
    bool Make(const ClassInfo* type) {
        Reset();
        if (!type) return true;
        // The bases that have field lists come first in a class, so the pointers are the same.
        if (!type->construct || !type->IsA(ClassOf<T>())) return false;
        m_object = type->construct();
        m_pointer = static_cast<T*>(m_object);
        m_class = type;
        return true;
    }
    void Reset() {
        if (m_object) m_class->destroy(m_object);
        m_object = m_pointer = nullptr;
        m_class = nullptr;
    }

    T* Get() const { return m_pointer; }
    T* operator->() const { return m_pointer; }
    T& operator*() const { return *m_pointer; }
    explicit operator bool() const { return m_pointer; }
    const ClassInfo* Class() const { return m_class; }

private:
    void* m_object = nullptr;
    T* m_pointer = nullptr;
    const ClassInfo* m_class = nullptr;
};

namespace detail {

template <class T> inline constexpr bool k_isRef = false;
template <class T> inline constexpr bool k_isRef<Ref<T>> = true;
template <class T> inline constexpr bool k_isOwned = false;
template <class T> inline constexpr bool k_isOwned<Owned<T>> = true;
template <class T> struct Pointee;
template <template <class> class Holder, class T> struct Pointee<Holder<T>> {
    using type = T;
};

template <class T>
concept MapLike = requires(T map) {
    typename T::key_type;
    typename T::mapped_type;
    map.clear();
};
template <class T>
concept ListLike = !MapLike<T> && requires(T list) {
    list.resize(size_t{});
    list[size_t{}];
};

template <class T> void FillList(FieldType& type) {
    type.kind = FieldKind::List;
    type.element = &TypeOf<typename T::value_type>;
    type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    type.resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); };
    type.at = [](void* list, size_t i) { return static_cast<void*>(&(*static_cast<T*>(list))[i]); };
}

template <class T> void FillMap(FieldType& type) {
    using Key = typename T::key_type;
    type.kind = FieldKind::Map;
    type.key = &TypeOf<Key>;
    type.element = &TypeOf<typename T::mapped_type>;
    type.forEach = [](void* map, void* context, FieldType::Visitor visit) {
        for (auto&& [key, value] : *static_cast<T*>(map)) visit(context, &key, &value);
    };
    type.insert = [](void* map, const void* key) {
        return static_cast<void*>(&(*static_cast<T*>(map))[*static_cast<const Key*>(key)]);
    };
    type.clear = [](void* map) { static_cast<T*>(map)->clear(); };
}

template <class T> void FillRef(FieldType& type) {
    using Target = typename Pointee<T>::type;
    type.kind = FieldKind::Ref;
    type.record = &ClassOf<std::remove_const_t<Target>>;
    type.refersToAsset = std::derived_from<Target, Asset>;
    type.castRef = [](Identified* thing) {
        return const_cast<void*>(static_cast<const void*>(dynamic_cast<Target*>(thing)));
    };
}

template <class T> void FillOwned(FieldType& type) {
    type.kind = FieldKind::Owned;
    type.record = &ClassOf<typename Pointee<T>::type>;
    type.ownedObject = [](const void* owned) -> void* {
        return static_cast<const T*>(owned)->Get();
    };
    type.ownedClass = [](const void* owned) { return static_cast<const T*>(owned)->Class(); };
    type.makeOwned = [](void* owned, const ClassInfo* info) {
        return static_cast<T*>(owned)->Make(info);
    };
}

template <class T> FieldType MakeFieldType() {
    FieldType type;
    type.size = sizeof(T);
    type.isPlain = std::is_trivially_copyable_v<T>;
    type.assign = [](void* to, const void* from) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
    if constexpr (std::same_as<T, bool>)
        type.kind = FieldKind::Bool;
    else if constexpr (std::integral<T>) {
        type.kind = FieldKind::Whole;
        type.isSigned = std::signed_integral<T>;
    } else if constexpr (std::same_as<T, float>)
        type.kind = FieldKind::Float;
    else if constexpr (std::same_as<T, double>)
        type.kind = FieldKind::Double;
    else if constexpr (std::same_as<T, std::string>)
        type.kind = FieldKind::Text;
    else if constexpr (std::same_as<T, Vec2>)
        type.kind = FieldKind::Vec2;
    else if constexpr (std::same_as<T, Vec3>)
        type.kind = FieldKind::Vec3;
    else if constexpr (std::same_as<T, Color>)
        type.kind = FieldKind::Color;
    else if constexpr (std::is_enum_v<T>) {
        type.kind = FieldKind::Enum;
        type.isSigned = std::signed_integral<std::underlying_type_t<T>>;
        type.names = &NamesOf<T>;
    } else if constexpr (k_isRef<T>)
        FillRef<T>(type);
    else if constexpr (k_isOwned<T>)
        FillOwned<T>(type);
    else if constexpr (MapLike<T>)
        FillMap<T>(type);
    else if constexpr (ListLike<T>)
        FillList<T>(type);
    else {
        static_assert(requires { &T::Describe; }, "a record needs a field list");
        type.kind = FieldKind::Record;
        type.record = &ClassOf<T>;
    }
    return type;
}

} // namespace detail

template <class T> const FieldType& TypeOf() {
    static const FieldType type = detail::MakeFieldType<T>();
    return type;
}

template <class C> template <class B> void Fields<C>::Base() {
    static_assert(std::derived_from<C, B>);
    assert(m_info.fields.empty() && "the base comes first");
    detail::Inherit(m_info, ClassOf<B>());
}

template <class C> template <auto member> void Fields<C>::AddAs(std::string_view name) {
    using Value = std::remove_reference_t<decltype(std::declval<C&>().*member)>;
    alignas(C) static char place[sizeof(C)]; // never a C: only the distance counts
    const auto* value = reinterpret_cast<const char*>(&(reinterpret_cast<C*>(place)->*member));
    m_info.fields.push_back({name, uint32_t(value - place), &TypeOf<Value>()});
}

template <class C> template <auto... methods> void Fields<C>::Event() {
    (m_info.methods.push_back({MemberName<methods>(),
                               [](void* object, int argument) {
                                   auto& self = *static_cast<C*>(object);
                                   if constexpr (requires { (self.*methods)(argument); })
                                       (self.*methods)(argument);
                                   else
                                       (self.*methods)();
                               }}),
     ...);
}

} // namespace engine
