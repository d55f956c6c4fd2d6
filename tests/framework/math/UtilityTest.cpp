/*
 * Checks numeric helpers, text parameters, ranges and storable vectors as pure functions, with no
 * fixture and no shared state. Much of it pins down edge cases that a rewrite could change
 * unnoticed: rounding noise, missing or infinite values, repeated keys and borders that touch.
 */
#include <gtest/gtest.h>

#include "framework/math/EnumFlag.h"
#include "framework/math/MathUtility.h"
#include "framework/math/Ranges.h"
#include "framework/math/SerializableVector.h"
#include "framework/text/TextParameters.h"
#include "platform/collection/Sequence.h"
#include "platform/record/Json.h"

namespace game {
namespace {

TEST(MathUtility, EveryCurveGoesFromZeroToOne) {
    // Walks the enum by number, so the range must grow when a curve is added. The check at a
    // quarter and three quarters of the time shows a rise without demanding that a curve never
    // dips.
    for (int type = 0; type <= 13; ++type) {
        const auto easing = static_cast<EasingType>(type);
        EXPECT_NEAR(MathUtility::Easing(0, 2, easing), 0, 1e-6f) << type;
        EXPECT_NEAR(MathUtility::Easing(2, 2, easing), 1, 1e-6f) << type;
        EXPECT_LT(MathUtility::Easing(0.5f, 2, easing), MathUtility::Easing(1.5f, 2, easing)) << type;
    }
    // A quarter of the time squared is 0.0625; that share of the distance from 10 to 20 gives
    // 10.625.
    EXPECT_FLOAT_EQ(MathUtility::Easing(10, 20, 0.5f, 2, EasingType::EaseInQuad), 10.625f);
}

TEST(MathUtility, WholeNumbersSurviveRoundingNoise) {
    // A value within noise of a whole number snaps to it, where a plain cast would give 2. Others
    // are cut towards zero, so -1.5 becomes -1.
    EXPECT_EQ(MathUtility::SafeFloatToInt(2.9999998f), 3);
    EXPECT_EQ(MathUtility::SafeFloatToInt(-1.5f), -1);
    // The noise is removed before rounding up; otherwise this would give 3.
    EXPECT_EQ(MathUtility::SafeCeilFloat(2.0000002f), 2);
    EXPECT_EQ(MathUtility::SafeCeilDouble(3.0000000000000004), 3);
    EXPECT_EQ(MathUtility::SafeCeilDouble(2.5), 3);
    // 0x50 has bits 4 and 6 set. Each call returns the lowest one and clears it in the variable,
    // until -1 reports that none is left.
    uint64_t bits = 0x50;
    EXPECT_EQ(MathUtility::GetBitIndexDelete(bits), 4);
    EXPECT_EQ(MathUtility::GetBitIndexDelete(bits), 6);
    EXPECT_EQ(MathUtility::GetBitIndexDelete(bits), -1);
}

TEST(MathUtility, WalksAllOrdersFromAscendingToDescending) {
    std::string orders;
    for (const auto& order : MathUtility::EnumeratePermutationIndex(3)) {
        for (const int index : order) orders += std::to_string(index);
        orders += ' ';
    }
    EXPECT_EQ(orders, "012 021 102 120 201 210 ");
    // 4.2 rounds up to 5. The second text is no number, so its fallback 1.5 is used and rounded up
    // as well, giving 5 + 2.
    EXPECT_EQ(MathUtility::SafeCeilString("4.2", 9) + MathUtility::SafeCeilString("?", 1.5), 7);
    // Comparisons with NaN are false, so a search that waits for two values to become equal could
    // run forever.
    const float noNumber = std::numeric_limits<float>::quiet_NaN();
    EXPECT_TRUE(std::isnan(MathUtility::CalcMachineEpsilon(noNumber).Value)) << "the search ends";
    const auto nearOne = MathUtility::CalcMachineEpsilon(1.0f, true);
    EXPECT_EQ(nearOne.Epsilon, MathUtility::MachineEpsilon_FloatM1);
    EXPECT_EQ(nearOne.Value, MathUtility::MachineEpsilon_Float0_9);
}

TEST(MathUtility, ASpringArrivesWithoutPassingItsTarget) {
    Vector3 position{0, 0, 0}, velocity{};
    const Vector3 target{10, 0, 0};
    for (int i = 0; i < 200; ++i) {
        // The velocity is updated by the call and must be carried into the next step. 200 steps of
        // 0.016 make 3.2 seconds, many times the smoothing time of 0.2.
        position = MathUtility::CustomSmoothDamp(position, target, velocity, 0.2f, std::nullopt, 0.016f);
        ASSERT_LE(position.x, 10.0001f);
    }
    EXPECT_NEAR(position.x, 10, 1e-3f);
    const auto centre = MathUtility::ConvertWorldToBaseScreenPos({0, 0, 5}, 720, 1280);
    // The centre is 320, 480 and not 360, 640, so the result is in the units of a base screen and
    // not of the size passed in.
    EXPECT_NEAR(centre.x, 320, 1e-3f);
    EXPECT_NEAR(centre.y, 480, 1e-3f);
}

TEST(TextParameters, ReadsOptionsAndOperatorsOfMasterData) {
    // Spaces around names and values are dropped. The repeated speed keeps its first place but
    // takes the last value, and a name without a value gets an empty text.
    const auto options = DecodeGeneralStrOptionParam(" speed = 3 |flag|speed=4|rate=x");
    EXPECT_EQ(options.At("speed"), "4");
    EXPECT_EQ(options.At("flag"), "");
    // Of "4", "" and "x", just the first is a number; the others are left out.
    EXPECT_EQ(DictionaryValueToInt(options).Count(), 1);
    EXPECT_EQ(EncodeGeneralStrOptionParam(options), "speed=4|flag=|rate=x");
    EXPECT_TRUE(CompareValue(int64_t{3}, "le", int64_t{3}));
    EXPECT_TRUE(CompareValue(1.5, "<>", 2.5));
    EXPECT_FALSE(CompareValue(int64_t{1}, "LT", int64_t{2})) << "operators are exact";
    EXPECT_EQ(String2Bool("TRUE"), true);
    EXPECT_EQ(String2Bool("yes"), std::nullopt);
}

TEST(TextParameters, ShowsSizesAndCutNumbers) {
    // Zero is shown as the minimum of 1.0MB. 900 binary megabytes still read as MB, but 920
    // already switch to GB, as 920 / 1024 rounds to 0.9.
    const std::pair<int64_t, const char*> about[] = {{0, "1.0MB"},
                                                     {5'000'000, "4.8MB"},
                                                     {900ll << 20, "900.0MB"},
                                                     {920ll << 20, "0.9GB"},
                                                     {1280ll << 20, "1.25GB"}};
    for (const auto& [size, text] : about) EXPECT_EQ(GetBytesSizeText(size, true), text);
    EXPECT_EQ(GetBytesSizeText(1023, false), "1023Bytes");
    EXPECT_EQ(GetBytesSizeText(1536, false), "1.5KB");
    // Digits are cut off and not rounded, which would give 2.00 here.
    EXPECT_EQ(TruncateString(1.999, 2), "1.99");
    EXPECT_EQ(TruncateString(2.0f, 1), "2.0");
    EXPECT_EQ(TruncateString(16777.216f, 3), "16777.216");
}

TEST(Ranges, InfinityIsMoreThanEveryNumberAndNothingIsLessThanNone) {
    const WrappedFloat none, infinite = WrappedFloat::NegativeInfinity, one = 1.0f;
    // The constant is named negative, yet it compares as greater than any number.
    EXPECT_TRUE(one < infinite);
    EXPECT_FALSE(infinite < one);
    // Comparing with none is false. Adding a number to none gives that number, while subtracting
    // from none stays none.
    EXPECT_FALSE(none < one);
    EXPECT_EQ(none + one, one);
    EXPECT_EQ(none - one, WrappedFloat::None);
    EXPECT_EQ(one / infinite, WrappedFloat(0.0f));
    // Ranges that merely touch at 3 overlap, because both ends belong to them.
    EXPECT_TRUE((MinMaxInt{1, 3}.Overwrap({3, 5})));
    // The products 1.5 and 4.5 are cut to 1 and 4.
    EXPECT_EQ((MinMaxInt{1, 3} * 1.5f), (MinMaxInt{1, 4}));
    // A minimum above the maximum is rejected, not swapped.
    EXPECT_THROW((MinMax{3, 1}.Clamp(2)), ArgumentException);
}

TEST(SerializableVector, StandsByNameAndReckonsAsAVector) {
    const auto stored = ReadJson<SerializableVector3>(R"({"x": 1, "y": 2, "z": 3})");
    EXPECT_TRUE((stored + Vector3::One).Equals({2, 3, 4}));
    EXPECT_TRUE((Vector3::One - stored).Equals({0, -1, -2}));
    // Converting from three components drops z, and the JSON holds the remaining ones by name.
    EXPECT_EQ(WriteJson(SerializableVector2Int(Vector3Int{3, 4, 5})), R"({"x":3,"y":4})");
    EXPECT_FALSE(SerializableVector3(0.1f, 0, 0) == SerializableVector3(0.1000001f, 0, 0)) << "no tolerance";
    EXPECT_EQ(ReadJson<MinMax>(R"({"Min": 1, "Max": 2})"), (MinMax{1, 2}));
}

}  // namespace
}  // namespace game
