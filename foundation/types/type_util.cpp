/*
 * Searches the engine's class registry and reads described fields by their offset. The searches by
 * name and by base all filter the list from GetTypes and keep its order. Reading a member by name
 * goes through FieldCalled to find the field, then through GetMemberValue to check its type and
 * get its address.
 */
#include "foundation/types/type_util.h"

#include "engine/content/asset.h"
#include "engine/fields.h"
#include "engine/register.h"
#include "foundation/text/string_util.h"

#include <fmt/format.h>

namespace Kelvane::Utility {
namespace TypeUtil {

bool IsType(const Type& tp, const Types& assignableTypes) {
    // An empty list matches nothing.
    return std::ranges::any_of(assignableTypes, [&](const Type* base) { return tp.IsA(*base); });
}

Types GetTypes(const std::function<bool(const Type&)>& predicate) {
    Types types = engine::RegisteredClasses();
    // The list belongs to this call, so erasing from it leaves the registry as it was.
    if (predicate) std::erase_if(types, [&](const Type* tp) { return !predicate(*tp); });
    return types;
}

Types GetTypesAssignableFrom(const Type& rootType) {
    return GetTypes([&](const Type& tp) { return tp.IsA(rootType); });
}

Types GetTypesAssignableFrom(std::string_view assemb, const Type& rootType) {
    if (assemb != k_assembly) return {};
    // The root is told apart by its address, as there is one description for each class.
    return GetTypes([&](const Type& tp) { return tp.IsA(rootType) && &tp != &rootType; });
}

const Type* ParseType(std::string_view assembName, std::string_view typeName) {
    return assembName == k_assembly ? engine::FindClass(typeName) : nullptr;
}

static const Type* FirstCalled(const Types& types, std::string_view name, bool ignoreCase) {
    // The first match wins. Ignoring case, two names may match, and the order of the list decides.
    for (const Type* tp : types)
        if (StringUtil::Equals(tp->name, name, ignoreCase)) return tp;
    return nullptr;
}

const Type* FindType(std::string_view typeName, bool ignoreCase) {
    return FirstCalled(GetTypes(), typeName, ignoreCase);
}

const Type* FindType(std::string_view typeName, const Type* baseType, bool ignoreCase) {
    // Checked before the base, so an empty name is absent even when the base is null.
    if (typeName.empty()) return nullptr;
    if (!baseType) throw std::invalid_argument("baseType");
    return FirstCalled(GetTypesAssignableFrom(*baseType), typeName, ignoreCase);
}

std::shared_ptr<void> GetDefaultValue(const Type* tp) {
    if (!tp) throw std::invalid_argument("tp");
    if (!tp->construct || tp->asComponent || tp->IsA(engine::ClassOf<engine::Asset>())) return {};
    // The class's own destroy has to go along, because a void pointer doesn't know how to delete
    // its record.
    return {tp->construct(), tp->destroy};
}

const engine::FieldType* GetElementTypeOfListType(const engine::FieldType* tp) {
    return tp && tp->kind == engine::FieldKind::List ? &tp->element() : nullptr;
}

} // namespace TypeUtil

const void* TypeExtension::GetMemberValue(const engine::Field& member, const void* obj,
                                          const engine::FieldType& type) {
    // Types are compared by address and nothing is converted: an int can't be read as a float. The
    // template in the header casts the result on the strength of this check.
    if (member.type != &type)
        throw std::invalid_argument(fmt::format("{} is of another type", member.name));
    // Offsets count bytes, hence the char pointer.
    return static_cast<const char*>(obj) + member.offset;
}

const engine::Field& TypeExtension::FieldCalled(const engine::ClassInfo& type,
                                                std::string_view member) {
    if (const engine::Field* field = type.FindField(member)) return *field;
    // Methods are looked up only to give a clearer message.
    if (type.FindMethod(member)) throw std::invalid_argument("Can't get the value of a Method");
    throw std::invalid_argument(fmt::format("{} has no member {}", type.name, member));
}

} // namespace Kelvane::Utility
