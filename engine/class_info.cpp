/*
 * Keeps the table of classes that data can name and works on objects through their field lists
 * alone. Copying, comparing and visiting references take an untyped pointer, add a field's offset
 * and let the field's type decide how to go on, down into records, lists, maps and owned objects.
 * Copying and visiting share a plan that is made from the field list at first use, so the list has
 * to be complete by then.
 */
#include "engine/fields.h"
#include "engine/register.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <unordered_map>

namespace engine {

// A static within the function exists from the first call on, so registering does not depend on
// the order in which sources initialise their globals. The keys are views, so the names must
// outlive the table.
static std::unordered_map<std::string_view, const ClassInfo*>& Registered() {
    static std::unordered_map<std::string_view, const ClassInfo*> classes;
    return classes;
}

const ClassInfo* FindClass(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second;
}

void RegisterClass(const ClassInfo& info) {
    // The first entry stays. Registering the same type again is fine, but another type under that
    // name would leave data ambiguous.
    const auto [entry, isNew] = Registered().emplace(info.name, &info);
    if (!isNew && *entry->second->type != *info.type)
        throw std::logic_error("two classes are called " + std::string(info.name));
}

std::vector<const ClassInfo*> RegisteredClasses() {
    std::vector<const ClassInfo*> classes;
    for (const auto& [name, info] : Registered()) classes.push_back(info);
    // The table has no dependable order, so sorting by name gives callers the same list each time.
    std::ranges::sort(classes, {}, &ClassInfo::name);
    return classes;
}

// Replaces the lists that info has, so it must come before fields of its own are added. Offsets
// are taken over unchanged, which relies on the base part lying at the start of the object.
void detail::Inherit(ClassInfo& info, const ClassInfo& base) {
    info.base = &base;
    info.fields = base.fields;
    info.methods = base.methods;
}

// Gives each use of OffsetOf for a pair of types its own index into m_offsets, the same index in
// every ClassInfo.
size_t ClassInfo::NextColumn() {
    static size_t next = 0;
    return next++;
}

bool ClassInfo::IsA(const ClassInfo& other) const {
    // Classes are compared by address, which works because ClassOf keeps a single ClassInfo for
    // each type. A class is also itself.
    for (const auto* info = this; info; info = info->base)
        if (info == &other) return true;
    return false;
}

const Field* ClassInfo::FindField(std::string_view fieldName) const {
    // The search runs from the front, so of two fields with one name the earlier wins, unlike with
    // methods.
    const auto field = std::ranges::find(fields, fieldName, &Field::name);
    return field == fields.end() ? nullptr : &*field;
}

// The latest one, so that a derived class can say anew what an event does.
const Method* ClassInfo::FindMethod(std::string_view methodName) const {
    const auto found = std::find_if(methods.rbegin(), methods.rend(),
                                    [&](const Method& m) { return m.name == methodName; });
    return found == methods.rend() ? nullptr : &*found;
}

static bool MayHoldRefs(const FieldType& type) {
    switch (type.kind) {
    case FieldKind::Ref:
    case FieldKind::Owned: // what it will hold is not known yet
        return true;
    case FieldKind::List:
    case FieldKind::Map:
        // Of a map only the values are asked, not the keys, and VisitRefs does the same.
        return MayHoldRefs(type.element());
    case FieldKind::Record: {
        // Holds the records now being looked into, not a cache. If a record has a list of itself,
        // the inner question answers false and the other fields of the outer one decide.
        static std::vector<const ClassInfo*> asked; // a record may hold a list of itself
        const auto& record = type.record();
        if (std::ranges::find(asked, &record) != asked.end()) return false;
        asked.push_back(&record);
        const bool any = std::ranges::any_of(
            record.fields, [](const Field& field) { return MayHoldRefs(*field.type); });
        asked.pop_back();
        return any;
    }
    default:
        return false;
    }
}

const ClassInfo::CopyPlan& ClassInfo::Plan() const {
    if (m_plan) return *m_plan;

    CopyPlan plan;
    for (const Field& field : fields) {
        if (MayHoldRefs(*field.type)) plan.withRefs.push_back(field);
        // Plain fields of 4 bytes at offsets 8 and 12 become one span of 8 bytes, since 8 + 4 is
        // 12. A next one at 20 begins a new span, as 8 + 8 is only 16.
        if (!field.type->isPlain)
            plan.assigned.push_back(field);
        else if (!plan.bytes.empty() &&
                 plan.bytes.back().offset + plan.bytes.back().size == field.offset)
            plan.bytes.back().size += field.type->size;
        else
            plan.bytes.push_back({field.offset, field.type->size});
    }
    m_plan = std::make_shared<const CopyPlan>(std::move(plan));
    return *m_plan;
}

// Both objects must be of this class, as the offsets are applied unchecked. Members without a
// description keep their values in the target.
void ClassInfo::CopyFields(void* to, const void* from) const {
    auto* target = static_cast<char*>(to);
    const auto* source = static_cast<const char*>(from);
    const CopyPlan& plan = Plan();
    for (const auto& span : plan.bytes)
        std::memcpy(target + span.offset, source + span.offset, span.size);
    for (const Field& field : plan.assigned)
        field.type->assign(target + field.offset, source + field.offset);
}

// The pairs point into the map itself, so they last only as long as its entries stay in place.
static std::vector<std::pair<const void*, void*>> EntriesOf(const FieldType& type,
                                                            const void* map) {
    std::vector<std::pair<const void*, void*>> entries;
    type.forEach(const_cast<void*>(map), &entries, [](void* list, const void* key, void* value) {
        static_cast<decltype(entries)*>(list)->emplace_back(key, value);
    });
    return entries;
}

static bool AreEqual(const FieldType& type, const void* a, const void* b) {
    // The argument only carries the type. Floating-point values are compared by value and not by
    // bytes, so 0 equals -0 and NaN differs from itself.
    const auto as = [&]<class T>(T) {
        return *static_cast<const T*>(a) == *static_cast<const T*>(b);
    };
    switch (type.kind) {
    case FieldKind::Bool:
    case FieldKind::Whole:
    case FieldKind::Enum:
        return std::memcmp(a, b, type.size) == 0;
    case FieldKind::Float:
        return as(float());
    case FieldKind::Double:
        return as(double());
    case FieldKind::Text:
        return as(std::string());
    case FieldKind::Vec2:
        return as(Vec2());
    case FieldKind::Vec3:
        return as(Vec3());
    case FieldKind::Color:
        return as(Color());
    // Two references are equal when they name the same thing, whatever its fields hold.
    case FieldKind::Ref:
        return static_cast<const UntypedRef*>(a)->identity ==
               static_cast<const UntypedRef*>(b)->identity;
    case FieldKind::Record:
        return type.record().HasEqualFields(a, b);
    case FieldKind::Owned: {
        const ClassInfo* info = type.ownedClass(a);
        // Two empty owners are equal, and an empty one differs from a filled one by its class.
        return info == type.ownedClass(b) &&
               (!info || info->HasEqualFields(type.ownedObject(a), type.ownedObject(b)));
    }
    case FieldKind::List: {
        void *listA = const_cast<void*>(a), *listB = const_cast<void*>(b);
        if (type.count(a) != type.count(b)) return false;
        for (size_t i = 0; i < type.count(a); i++)
            if (!AreEqual(type.element(), type.at(listA, i), type.at(listB, i))) return false;
        return true;
    }
    case FieldKind::Map:
        // Entries are compared pairwise in the order in which forEach gives them, so that order
        // matters as well as the contents.
        return std::ranges::equal(EntriesOf(type, a), EntriesOf(type, b),
                                  [&](const auto& entryA, const auto& entryB) {
                                      return AreEqual(type.key(), entryA.first, entryB.first) &&
                                             AreEqual(type.element(), entryA.second, entryB.second);
                                  });
    }
    return false;
}

bool ClassInfo::HasEqualFields(const void* a, const void* b) const {
    return std::ranges::all_of(fields, [&](const Field& field) {
        return AreEqual(*field.type, static_cast<const char*>(a) + field.offset,
                        static_cast<const char*>(b) + field.offset);
    });
}

static void VisitRefs(void* value, const FieldType& type, void* context,
                      ClassInfo::RefVisitor visit) {
    switch (type.kind) {
    case FieldKind::Ref:
        // The visitor gets the reference itself and may change it in place, as a TreeRun does to
        // point at its own copies.
        return visit(context, *static_cast<UntypedRef*>(value));
    case FieldKind::Record:
        return type.record().ForEachRef(value, context, visit);
    case FieldKind::Owned:
        // The class of the object held now decides which fields are visited, and an empty owner is
        // passed over.
        if (const auto* info = type.ownedClass(value))
            info->ForEachRef(type.ownedObject(value), context, visit);
        return;
    case FieldKind::List:
        for (size_t i = 0; i < type.count(value); i++)
            VisitRefs(type.at(value, i), type.element(), context, visit);
        return;
    case FieldKind::Map:
        for (const auto& [key, element] : EntriesOf(type, value))
            VisitRefs(element, type.element(), context, visit);
        return;
    default:
        return;
    }
}

void ClassInfo::ForEachRef(void* object, void* context, RefVisitor visit) const {
    // Fields that cannot hold a reference were left out of the plan, so they cost nothing here.
    for (const Field& field : Plan().withRefs)
        VisitRefs(static_cast<char*>(object) + field.offset, *field.type, context, visit);
}

} // namespace engine
