/*
 * Pins down the results of the numeric helpers, edge cases above all, in independent tests that
 * share only a matcher and three axes. The larger tests keep pairs of a computed result and its
 * expected value in a table. Those results are computed while the table is built, so a call that
 * throws there ends the test before the loop compares anything. The EXPECT checks carry on after a
 * failure, so one run can report several wrong entries.
 */
#include "foundation/conversion/value.h"
#include "foundation/numeric/discrete_float.h"
#include "foundation/numeric/game_version.h"
#include "foundation/numeric/quaternion_util.h"
#include "foundation/numeric/vector_util.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using namespace Kelvane;
using testing::ElementsAre;

// The expected components serve as the matcher's description and the listener gets the actual
// ones, so a failure shows both vectors.
MATCHER_P(IsNear, expected, VectorUtil::ToDetailedString(expected)) {
    *result_listener << VectorUtil::ToDetailedString(arg);
    // The tolerance applies to the squared distance: 1e-5 lets the two lie about 0.003 apart.
    return VectorUtil::FuzzyEquals(arg, expected, 1e-5f);
}

TEST(DiscreteFloat, RoundsToEvenWhenMadeAndDownInArithmetic) {
    // Making one takes a half to the even neighbour, 2.5 to 2. Division goes down instead: 3.5
    // becomes 3 and -3.5 becomes -4, where merely dropping the fraction would give -3.
    const std::pair<DiscreteFloat, float> cases[] = {
        {0.5, 0},
        {1.5, 2},
        {2.5f, 2},
        {-2.5, -2},
        {DiscreteFloat(7) / 2, 3},
        {DiscreteFloat(-7) / 2, -4},
        {DiscreteFloat(7) - 9, -2},
        {DiscreteFloat(1) / 0, INFINITY},
    };
    for (const auto& [made, held] : cases) EXPECT_EQ(float(made), held);

    EXPECT_EQ(DiscreteFloat(-7).ToStandardMetricInt(), 7);
    EXPECT_EQ(DiscreteFloat::NegativeInfinity.ToStandardMetricInt(), -1);
    EXPECT_EQ(uint8_t(DiscreteFloat(255)), 255);
    // 256 is one past the largest uint8_t and has to throw, not wrap round to 0.
    EXPECT_THROW(void(uint8_t(DiscreteFloat(256))), std::overflow_error);
}

TEST(DiscreteFloat, NoNumberEqualsItselfOnlyWhenAskedByName) {
    const DiscreteFloat none = NAN;
    EXPECT_FALSE(none == none);
    EXPECT_TRUE(none.Equals(none));
    // Ordering needs a place for it, which is below even negative infinity.
    EXPECT_LT(none.CompareTo(DiscreteFloat::NegativeInfinity), 0);
    EXPECT_TRUE(DiscreteFloat(3).Equals("3"));
    // The other side is compared unrounded; 3.2 made into a DiscreteFloat would be 3 and equal.
    EXPECT_FALSE(DiscreteFloat(3).Equals(3.2f));
    EXPECT_FALSE(DiscreteFloat::Zero.Equals("nothing"));
}

TEST(Numerics, WriteTheMostSignificantByteFirst) {
    using namespace Numerics;
    EXPECT_THAT(GetBytes(1), ElementsAre(0, 0, 0, 1));
    EXPECT_THAT(GetBytes(1.0f), ElementsAre(0x3F, 0x80, 0, 0));
    // Of the bytes 1, 2, 3, 4 the last two are taken, the low half of the number.
    EXPECT_EQ(ToInt16(GetBytes(0x01020304)), 0x0304);
    EXPECT_THROW(ToInt64(GetBytes(1)), std::out_of_range);

    // These bytes hold the float 2.5, which is still rounded to even on its way in.
    EXPECT_EQ(CreateNumeric<DiscreteFloat>(GetBytes(2.5f)), 2);
    EXPECT_EQ(CreateNumeric(&engine::ClassOf<DiscreteFloat>(), 3.5)->ToByteArray(), GetBytes(4.0f));
    EXPECT_THROW(CreateNumeric(nullptr, 1), std::invalid_argument);
    EXPECT_THROW(CreateNumeric(&engine::ClassOf<INumeric>(), 1), std::invalid_argument);
    EXPECT_THROW(CreateNumeric(&engine::ClassOf<GameVersion>(), 1), std::invalid_argument);
}

TEST(GameVersion, IsFoundInATextAndReadsBack) {
    // Each row holds the text, the version written back, the flags and the branch mark. What
    // follows a dot is flags, underscore included, while an underscore right after the last number
    // starts a branch. In the last text v7.1 has too few numbers to match, 02 loses its zero and
    // the closing dot is left out.
    const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
        {"1.4.2.17", "1.4.2.17", "", ""},
        {"2.0.1.3_dev", "2.0.1.3_dev", "", "dev"},
        {"1.2.3.4.beta", "1.2.3.4.beta", "beta", ""},
        {"1.2.3.4.beta_main", "1.2.3.4.beta_main", "beta_main", ""},
        {"v7.1 is 10.02.3.4. (new)", "10.2.3.4", "", ""},
    };
    for (const auto& [text, written, flags, branch] : cases) {
        const GameVersion version(text);
        EXPECT_EQ(version.ToString(), written);
        EXPECT_EQ(version.OptionalFlags, flags);
        EXPECT_EQ(version.OptionalBranchMark, branch);
    }
    EXPECT_THROW(GameVersion("1.2.3"), std::invalid_argument);
    // The last number has the right form but exceeds 2147483647, hence another exception than for
    // a missing number.
    EXPECT_THROW(GameVersion("1.2.3.4444444444"), std::out_of_range);
}

TEST(GameVersion, LastNumberBeginsAnewWithEachOfTheOthers) {
    using enum GameVersion::Element;
    GameVersion version("1.4.0.17");
    version.SetModuleIdx(5);
    // Setting the module put the last number back to 0, so adding one gives 1 and not 18.
    version.Add(FuncIdx);
    EXPECT_THROW(version.Add(OptionalFlags), std::logic_error);
    EXPECT_EQ(version.ToString(), "1.5.0.1");
    version.Substract(SaveIdx);
    EXPECT_EQ(version.ToString(), "1.5.0.0");
    EXPECT_THROW(GameVersion("1.2.3.2147483647").Add(FuncIdx), std::overflow_error);
}

TEST(MathUtil, WrapsRoundsAndCounts) {
    using namespace MathUtil;
    // The range of NormalizeAngle excludes 180, so 540 gives -180. Three quarters of the 20
    // degrees from 170 to -170 lead to 185, which is -175. As a float, 360 - 1e-6 rounds to 360,
    // which must come out as 0. 1250 is 12.5 hundreds, and the half goes to the even 12. Steps of
    // 5 counted from 2 reach 7 next after 6.
    const std::pair<float, float> floats[] = {
        {NormalizeAngle(180), -180},
        {NormalizeAngle(540), -180},
        {NormalizeAngle(190), -170},
        {NearestAngleBetween(0, -180), 180},
        {ShortenAngleToAnother(350, 10), -10},
        {NormalizeAngleToRange(-10, 270, 400), 350},
        {InterpolateAngle(170, -170, 0.75f), -175},
        {Clamp(5.0f, 1, 3), 3},
        {Wrap(5.0f, 2, 2), 2},
        {ClampIn360(-1e-6f), 0},
        {RoundTo(1250, 2), 1200},
        {FloorTo(1.259f, -2), 1.25f},
        {CeilToInterval(6, 5, 2), 7},
        {SpeedLerp(1, 0, 4, 0.5f), 0},
    };
    for (const auto& [result, expected] : floats) EXPECT_EQ(result, expected);

    EXPECT_EQ(Wrap(-1, 12), 11);
    EXPECT_EQ(ArithWrap(24, 12, 1), 12);
    // The sign is ignored: these are the divisors of 18, the greatest common one.
    EXPECT_THAT(CommonFactorsOf(36, -54), ElementsAre(1, 2, 3, 6, 9, 18));
    EXPECT_TRUE(IsPrime(2147483647));
    EXPECT_FALSE(IsPrime(49));
    // The result fits into 64 bits, but a product formed in full before dividing would not.
    EXPECT_EQ(BinCoef(66, 33), 7219428434016265740);
    EXPECT_EQ(RisingFactorial(3, 3), 60);
    // 20! is the last factorial that fits into a signed 64-bit integer.
    EXPECT_THROW(Factorial(21), std::overflow_error);
}

TEST(VectorUtil, TurnsAndMeasuresInThePlane) {
    using namespace VectorUtil;
    const Vector2 right{1, 0}, up{0, 1};
    // The clamped turn stops at up after 90 of its 120 degrees, while the free one goes on
    // clockwise to -120. Slerp goes from 90 to -90 degrees by way of 0, with length 3 halfway
    // between 2 and 4. An axis without length leaves the vector unclamped.
    const std::pair<Vector2, Vector2> cases[] = {
        {RotateBy(right, MathUtil::PI_2, true), up},
        {RotateTowardClamped(right, up, 120), up},
        {RotateToward(right, -up, 120), {-0.5f, -0.866f}},
        {Slerp(2 * up, -4 * up, 0.5f), 3 * right},
        {Mirror({2, 1}, {3, 3}), {1, 2}},
        {ClampToAxis({2, 5}, 3 * up), {0, 5}},
        {ClampToAxis({2, 5}, {}), {2, 5}},
        {AngleToVector2(90, false, true), right},
        {Average(right, up, -right, up), {0, 0.5f}},
    };
    for (const auto& [result, expected] : cases) EXPECT_THAT(result, IsNear(expected));

    EXPECT_FLOAT_EQ(AngleOff(-up, right), -90);
    EXPECT_TRUE(std::isnan(AngleOff(up, {})));
    EXPECT_TRUE(std::isnan(VectorUtil::AngleBetween(Vector2(), up)));
    // The squared lengths are 9e-8 and 1.6e-7, so the limit lies between them.
    EXPECT_TRUE(NearZeroVector(Vector2{0.0003f, 0}));
    EXPECT_FALSE(NearZeroVector(Vector2{0.0004f, 0}));
    EXPECT_EQ(GetMaxScalar(Vector4{1, 2, 3, 4}), 4);
    EXPECT_EQ(ToDetailedString(Vector3(1, 0.5f, -2)), "<1, 0.5, -2>");
}

constexpr Vector3 k_right{1, 0, 0}, k_up{0, 1, 0}, k_forward{0, 0, 1};

TEST(QuaternionUtil, TurnsInSpace) {
    using namespace QuaternionUtil;
    // At 180 degrees a second, half a second covers 90 of the 170 degrees; nine seconds would
    // cover 1620 but stop at the end. FaceRotation drops the 5 along up and keeps the direction of
    // x.
    const std::pair<Vector3, Vector3> cases[] = {
        {Euler({0, 90, 0}) * k_forward, k_right},
        {Euler({90, 90, 90}) * k_right, k_right}, // by way of up and forward
        {LookRotation(-k_right) * k_forward, -k_right},
        {LookRotation(-k_right) * k_up, k_up},
        {LookRotation(k_up) * k_forward, k_up},
        {FaceRotation({1, 5, 0}, k_up) * k_forward, k_right},
        {AltForwardLookRotation(-k_forward, k_right) * k_right, -k_forward},
        {FromToRotation(k_right, 3 * k_up) * k_right, k_up},
        {SpeedSlerp({}, Euler({0, 170, 0}), 180, 0.5f) * k_forward, k_right},
        {SpeedSlerp({}, Euler({0, 90, 0}), 180, 9) * k_forward, k_right},
        {VectorUtil::RotateAroundAxis(k_forward, 90, k_up), -k_right},
    };
    for (const auto& [result, expected] : cases) EXPECT_THAT(result, IsNear(expected));

    EXPECT_EQ(FromToRotation(k_right, -k_right), (Quaternion{0, 1, 0, 0}));
    EXPECT_EQ(FromToRotation(k_right, -k_right, Vector3()), Quaternion());
    // From x to z is a negative turn about y. The next call measures x off z, the opposite way,
    // hence the other sign.
    EXPECT_FLOAT_EQ(VectorUtil::SignedAngle(k_right, k_forward, k_up), -90);
    EXPECT_FLOAT_EQ(VectorUtil::AngleOffAroundAxis(k_right, k_forward, k_up), 90);

    // The 270 degrees from 20 to 290 stay as they are, not folded into 90 about the opposite axis.
    const auto [angle, axis] = GetShortestAngleAxisBetween(Euler({0, 20, 0}), Euler({0, 290, 0}));
    EXPECT_NEAR(angle, 270, 0.01);
    EXPECT_THAT(axis, IsNear(k_up));
}

TEST(QuaternionUtil, EulerAnglesReadBack) {
    using namespace QuaternionUtil;
    // Angles about x beyond 90 either way would read back as another triple, so 300, which is -60,
    // is still fine. With 90 about x, z has to be 0, since the whole remaining turn is read as y.
    for (const Vector3 angles : {Vector3(10, 200, 300), Vector3(300, 0, 45), Vector3(90, 30, 0)})
        EXPECT_THAT(MassageAsEuler(MassageAsQuaternion(angles)), IsNear(angles));
    EXPECT_THAT(MassageAsEuler(MassageAsQuaternion(-30)), IsNear(Vector3(330, 0, 0)));
    EXPECT_EQ(MassageAsQuaternion({}), Quaternion());
}

} // namespace
