#pragma once

#include "engine/class_info.h"

#include <functional>

namespace engine {
template <class T> const FieldType& TypeOf(); // engine/fields.h
}

namespace Kelvane::Utility {

// Searches the registered classes, in the order of their names. A class knows its simple name only,
// and of its bases those that have a field list.
namespace TypeUtil {

using Type = engine::ClassInfo;
using Types = std::vector<const Type*>;

inline constexpr std::string_view k_assembly = "Game"; // the one module, which holds them all

inline bool IsType(const Type& tp, const Type& assignableType) { return tp.IsA(assignableType); }
bool IsType(const Type& tp, const Types& assignableTypes); // any of them

Types GetTypes(const std::function<bool(const Type&)>& predicate = {});
Types GetTypesAssignableFrom(const Type& rootType);
Types GetTypesAssignableFrom(std::string_view assemb, const Type& rootType); // without the root

// Absent when there is none.
const Type* ParseType(std::string_view assembName, std::string_view typeName);
const Type* FindType(std::string_view typeName, bool ignoreCase = false);
const Type* FindType(std::string_view typeName, const Type* baseType, bool ignoreCase = false);

// A new record. Components and assets are held by reference, and their default is none.
std::shared_ptr<void> GetDefaultValue(const Type* tp);

// ---- Of described fields

const engine::FieldType* GetElementTypeOfListType(const engine::FieldType* tp); // or absent
inline bool IsListType(const engine::FieldType* tp) { return GetElementTypeOfListType(tp); }

} // namespace TypeUtil

namespace TypeExtension {

// Throws unless the field is of that type.
const void* GetMemberValue(const engine::Field& member, const void* obj,
                           const engine::FieldType& type);
template <class T> const T& GetMemberValue(const engine::Field& member, const void* obj) {
    return *static_cast<const T*>(GetMemberValue(member, obj, engine::TypeOf<T>()));
}

// By the name of the member, which has to be a field.
const engine::Field& FieldCalled(const engine::ClassInfo& type, std::string_view member);
template <class T, class Class> const T& GetMemberValue(std::string_view member, const Class& obj) {
    return GetMemberValue<T>(FieldCalled(engine::ClassOf<Class>(), member), &obj);
}

} // namespace TypeExtension
} // namespace Kelvane::Utility

namespace Kelvane {
using namespace Utility;
}
