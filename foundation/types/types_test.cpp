/*
 * Checks the flag and name helpers on small enumerations, and the class searches on a base and a
 * class derived from it. Pot and Wok describe their fields to the engine, which is what the
 * searches and the reading by name work from.
 */
#include "engine/fields.h"
#include "foundation/types/enum_util.h"
#include "foundation/types/type_util.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// Sign is the highest bit of the byte alone, while Other has seven bits set and so is no single
// flag.
enum class SignedFlags : int8_t { Sign = -128, Other = -2, Low = 1 };
template <> inline constexpr engine::EnumRange engine::k_enumRange<SignedFlags>{-128, 1};

namespace {

using namespace Kelvane;
using engine::ClassOf;
using testing::ElementsAre;

enum class Flags { None, A = 1, B = 2, BothOfThem = 3, C = 4 };

TEST(EnumUtil, KnowsTheSingleFlags) {
    using namespace EnumUtil;
    using enum Flags;
    // None has no bit and BothOfThem has two, so neither is listed.
    EXPECT_THAT(GetUniqueEnumFlags<Flags>(), ElementsAre(A, B, C));
    EXPECT_THAT(EnumerateFlags(BothOfThem), ElementsAre(A, B));
    // 13 is 8 + 4 + 1. No member stands for 8, so that bit is passed over.
    EXPECT_THAT(EnumerateFlags(Flags(13)), ElementsAre(A, C));
    // Asking for no flags at all is met by anything, but there is none of them to find.
    EXPECT_TRUE(HasFlag(A, 0));
    EXPECT_FALSE(HasAnyFlag(A, 0));

    // Sorted as unsigned bits, Sign is 128 and comes after Low, though as a number it is -128.
    EXPECT_THAT(GetUniqueEnumFlags<SignedFlags>(),
                ElementsAre(SignedFlags::Low, SignedFlags::Sign));
    // The negative members of the type are enough to throw, even though Low itself is positive.
    EXPECT_THROW(EnumerateFlags(SignedFlags::Low), std::overflow_error);
    EXPECT_EQ(ToEnumsNumericType(0x1FF, TypeCode::SByte), Value(-1));
}

TEST(EnumUtil, KnowsMembersByNameAndNumber) {
    using namespace EnumUtil;
    for (const Value& value : Value::List{"B", 2, "2"})
        EXPECT_TRUE(EnumValueIsDefined<Flags>(value));
    // Letter case counts, and numbers that no int can hold are answered with false, not an
    // exception.
    for (const Value& value : Value::List{"b", 8, {}, 1e30, NAN, "#zz"})
        EXPECT_FALSE(EnumValueIsDefined<Flags>(value));
    EXPECT_EQ(GetFriendlyName(Flags::BothOfThem), "Both Of Them");
    // 5 is A and C together, which is no member of its own.
    EXPECT_THROW(GetFriendlyName(Flags(5)), std::invalid_argument);
}

struct Pot {
    static void Describe(engine::Fields<Pot>& fields) {
        fields.Add<&Pot::litres, &Pot::spices>();
        fields.Event<&Pot::Stir>();
    }
    void Stir() {}

    int litres = 3;
    std::vector<std::string> spices;
};

struct Wok : Pot {
    static void Describe(engine::Fields<Wok>& fields) { fields.Base<Pot>(); }
};

TEST(TypeUtil, SearchesTheRegisteredClasses) {
    using namespace TypeUtil;
    // Registered in reverse, so that the order expected below can only come from the names.
    engine::RegisterClasses<Wok, Pot>();
    const Type &pot = ClassOf<Pot>(), &wok = ClassOf<Wok>();

    EXPECT_THAT(GetTypesAssignableFrom(pot), ElementsAre(&pot, &wok));
    EXPECT_THAT(GetTypesAssignableFrom(k_assembly, pot), ElementsAre(&wok));
    EXPECT_EQ(FindType("wok", &pot, true), &wok);
    EXPECT_EQ(FindType("wok"), nullptr);
    EXPECT_EQ(FindType("Pot", &wok), nullptr);
    EXPECT_THROW(FindType("Pot", nullptr), std::invalid_argument);
    EXPECT_EQ(GetElementTypeOfListType(pot.FindField("spices")->type),
              &engine::TypeOf<std::string>());
    EXPECT_FALSE(IsListType(pot.FindField("litres")->type));
}

TEST(TypeUtil, ReadsFieldsAsWhatTheyAre) {
    using TypeExtension::GetMemberValue;
    const Wok wok;
    // The field is declared in Pot and found through the base that Wok describes.
    EXPECT_EQ(GetMemberValue<int>("litres", wok), 3);
    EXPECT_THROW(GetMemberValue<float>("litres", wok), std::invalid_argument);
    // Stir is described, but as a method, which has no value to read.
    EXPECT_THROW(GetMemberValue<int>("Stir", wok), std::invalid_argument);
}

} // namespace
