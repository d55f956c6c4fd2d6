/*
 * Checks the small value types one by one: number helpers, colors, random draws, curves and
 * meshes, and finally how a struct made of such values goes to JSON and back. The expected numbers
 * are mostly worked out by hand, so a changed tolerance or rounding shows up here. The random
 * draws come from one generator behind static calls, so seeding it decides what the calls after it
 * return.
 */
#include <gtest/gtest.h>

#include <set>

#include "platform/math/Color.h"
#include "platform/math/Curve.h"
#include "platform/math/Mesh.h"
#include "platform/math/Random.h"
#include "platform/math/Stored.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace platform {
namespace {

TEST(Maths, TellsEqualFloatsFromDifferentOnes) {
    // The tolerance grows with the numbers: floats near one million lie 0.0625 apart, so 0.5 is
    // eight steps and still equal, while 2 is not. Near zero a few multiples of Epsilon take over.
    EXPECT_TRUE(Maths::Approximately(1000000, 1000000.5f));
    EXPECT_FALSE(Maths::Approximately(1000000, 1000002));
    EXPECT_TRUE(Maths::Approximately(0, Maths::Epsilon * 7));
    EXPECT_FALSE(Maths::Approximately(0, 1e-30f));
}

TEST(Maths, TurnsAnglesTheShortWay) {
    EXPECT_FLOAT_EQ(Maths::DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(Maths::DeltaAngle(10, 350), -20);
    // 540 is one and a half turns. After the full turn 180 is left, and a half turn keeps its
    // positive sign.
    EXPECT_FLOAT_EQ(Maths::DeltaAngle(0, 540), 180);
    EXPECT_FLOAT_EQ(Maths::MoveTowardsAngle(350, 10, 5), 355);
    EXPECT_FLOAT_EQ(Maths::Repeat(-1, 3), 2);
    // Up to 3 and then 2 back down leaves 1.
    EXPECT_FLOAT_EQ(Maths::PingPong(5, 3), 1);
}

TEST(Maths, MakesIntsOfAnyNumber) {
    EXPECT_EQ(Maths::RoundToInt(2.5f), 2);
    EXPECT_EQ(Maths::RoundToInt(3.5f), 4);
    EXPECT_EQ(Maths::FloorToInt(-0.5f), -1);
    EXPECT_EQ(Maths::ToInt(-2.9), -2);
}

TEST(Color, ReadsHtmlTexts) {
    // A short form counts its digits twice: f80 becomes ff, 88, 00, which is 255, 136, 0. An empty
    // color marks a text that must be refused.
    const struct {
        const char* text;
        std::optional<Color32> color;
    } cases[] = {
        {"#f80", Color32(255, 136, 0)},
        {"#F808", Color32(255, 136, 0, 136)},
        {"#102030", Color32(16, 32, 48)},
        {"#10203040", Color32(16, 32, 48, 64)},
        {"Red", Color32(255, 0, 0)},
        {"navy", Color32(0, 0, 128)},
        {"#12345", {}},
        {"#12345g", {}},
        {"102030", {}},
        {"#-12", {}},
        {"", {}},
        {"#", {}},
        {"reddish", {}},
        {"#1234567890", {}},
    };
    for (const auto& [text, expected] : cases) {
        const auto color = Color::FromHtml(text);
        // Must end the test on a mismatch, because the next line reads the expected color whenever
        // one was parsed.
        ASSERT_EQ(color.has_value(), expected.has_value()) << text;
        if (color) EXPECT_EQ(Color32(*color), *expected) << text;
    }
}

TEST(Random, RepeatsAfterASeedAndKeepsItsRanges) {
    // Seeds anew on each call, so two calls must return the same twenty values.
    const auto draw = [] {
        Random::Seed(7);
        std::vector<float> values;
        for (int i = 0; i < 20; ++i) values.push_back(Random::Range(-2.0f, 3.0f));
        return values;
    };
    EXPECT_EQ(draw(), draw());

    std::set<int> ints;
    for (int i = 0; i < 500; ++i) {
        ints.insert(Random::Range(-1, 3));
        // The bounds are the wrong way round here and must still give a value between them.
        const float value = Random::Range(3.0f, -2.0f);
        EXPECT_TRUE(value >= -2 && value <= 3);
        EXPECT_EQ(Random::Range(0.7f, 0.7f), 0.7f);
        EXPECT_LE(Random::InsideUnitCircle().Magnitude(), 1.00001f);
        EXPECT_LE(Random::InsideUnitSphere().Magnitude(), 1.00001f);
        EXPECT_NEAR(Random::OnUnitSphere().Magnitude(), 1, 1e-5f);
        const Quaternion turn = Random::Rotation();
        EXPECT_NEAR(Quaternion::Dot(turn, turn), 1, 1e-5f);
    }
    // For ints the upper bound is left out: 3 must not turn up, while the four values below it
    // must.
    EXPECT_EQ(ints, (std::set<int>{-1, 0, 1, 2}));
    EXPECT_EQ(Random::Range(5, 5), 5);
    // The width of this range does not fit into an int, so it must not be computed as one.
    EXPECT_LT(Random::Range(INT32_MIN, INT32_MAX), INT32_MAX);
}

TEST(Curve, FollowsTangents) {
    // A key is time, value, and the slopes before and after it. At 0.8461538 the last segment is
    // 0.658 done: 0.271 * 0.35 + 0.729 * 0.55 + 0.077 * 0.45 * 0.444 gives 0.511.
    const Curve weight({{0, 0.35f}, {0.55f, 0.35f, 0, 0.4444445f}, {1, 0.55f}});
    EXPECT_FLOAT_EQ(weight.Evaluate(-1), 0.35f);
    EXPECT_FLOAT_EQ(weight.Evaluate(0.3f), 0.35f);
    EXPECT_NEAR(weight.Evaluate(0.8461538f), 0.511f, 0.001f);
    EXPECT_FLOAT_EQ(weight.Evaluate(2), 0.55f);
    EXPECT_FLOAT_EQ(Curve::Linear(0, 1, 4, 3).Evaluate(1), 1.5f);
    EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Curve, FollowsWeights) {
    // The last two numbers of a key are the weights before and after it. The key at 0.7 is listed
    // ahead of the one at 0, so the order of the list must not matter.
    const Curve jump({{0.7f, 1, 0.01f, 0.01f, 0.2599088f, 0.41f},
                      {0, 0, 0, 0, 0, 0.3169825f},
                      {0.06393372f, 0.5428559f, 2.43977f, 2.43977f, 0.3444211f, 0.4918696f},
                      {0.1542008f, 0.7414935f, 1.40074f, 1.40074f, 0.3263756f, 0.2565881f},
                      {0.9f, 1, 0, 0, 0, 0},
                      {1, 0, -4.3f, -4.3f, 0.07f, 0}});
    for (const auto& key : jump.Keys()) EXPECT_NEAR(jump.Evaluate(key.time), key.value, 1e-5f);
    EXPECT_NEAR(jump.Evaluate(0.8f), 1, 0.001f);
    // The middle of the last segment, worked out from its four control points.
    const float time = 0.9f + 0.1f * (3 * 0.125f * 0.93f + 0.125f);
    // Halfway, the four points weigh 1/8, 3/8, 3/8 and 1/8. The first two have the value 1, the
    // third 4.3 * 0.07 * 0.1 = 0.0301 and the last 0, which makes about 0.511.
    const float value = 0.125f + 3 * 0.125f + 3 * 0.125f * (4.3f * 0.07f * 0.1f);
    EXPECT_NEAR(jump.Evaluate(time), value, 1e-4f);
}

TEST(Mesh, KeepsTheTrianglesOfEachPart) {
    const std::vector<Vector3> corners{{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}};
    const auto mesh =
        New<Mesh>("square", corners, std::vector<std::vector<int32_t>>{{0, 1, 2}, {}, {0, 2, 3}});
    EXPECT_EQ(mesh->Indices().size(), 6u);
    ASSERT_EQ(mesh->SubmeshCount(), 3u);
    // An empty part keeps its number, so the part after it is still number 2.
    EXPECT_TRUE(mesh->Submesh(1).empty());
    EXPECT_EQ(mesh->Submesh(2).back(), 3);
    // Four corners allow the indices 0 to 3, so 4 must be refused when the mesh is made.
    EXPECT_THROW((void)New<Mesh>("broken", corners, std::vector<int32_t>{0, 1, 4}),
                 ArgumentOutOfRangeException);
}

// One field of each kind that is stored. FIELDS names what is written, and the expected text below
// follows its order.
struct Placed {
    Vector3 At;
    Quaternion Turn;
    Color Tint = Color::White;
    RectInt Cells;
    Curve Speed;
    FIELDS(Placed, At, Turn, Tint, Cells, Speed)
};
RECORDS(Placed)

TEST(Stored, ValuesKeepTheirNumbers) {
    const Placed placed{{1, 2.5f, -3}, {}, {1, 0.5f, 0, 0.2f}, {1, 2, 3, 4}, Curve::Linear(0, 1, 2, 3)};
    const auto text = WriteJson(placed);
    // The turn left at its default is written as 0, 0, 0, 1. In the tint 0.5 * 255 = 127.5 becomes
    // 128, which is 80, and 0.2 * 255 = 51 is 33. The curve is checked by reading it back.
    EXPECT_NE(
        text.find(R"("At":[1.0,2.5,-3.0],"Turn":[0.0,0.0,0.0,1.0],"Tint":"#ff800033","Cells":[1,2,3,4])"),
        text.npos)
        << text;
    const auto copy = ReadJson<Placed>(text);
    EXPECT_EQ(copy.At, placed.At);
    EXPECT_EQ(copy.Cells, placed.Cells);
    EXPECT_EQ(copy.Speed.Evaluate(1), 2);
    // Too few numbers or an unknown color name must fail loudly instead of leaving a default
    // behind.
    EXPECT_THROW(ReadJson<Placed>(R"({"At":[1,2]})"), FormatException);
    EXPECT_THROW(ReadJson<Placed>(R"({"Tint":"reddish"})"), FormatException);
}

}  // namespace
}  // namespace platform
