/*
 * Checks how records become JSON text, value trees and MsgPack bytes and come back, and with them
 * a lookup of types by name and a singleton component. Records list their fields with FIELDS and
 * are announced with RECORDS, and the fixture then marks two fields of Thing and ties a label to
 * Circle. Those marks and labels belong to the types rather than to a test object, so the tests of
 * the fixture share them. Texts are compared whole, so the order of the fields in FIELDS counts.
 */
#include "net/serialize/ObjSerializer.h"

#include <gtest/gtest.h>

#include "net/serialize/Helpers.h"
#include "net/serialize/MsgPack.h"
#include "platform/math/Stored.h"
#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Records.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/DateTime.h"
#include "platform/text/Text.h"

namespace game::net {
namespace {

// Square is 7 and not 2, so a number read from JSON is told apart from a position in the list.
ENUM(Kind, Round = 1, Square = 7);

struct Part {
    Kind Form = Kind::Round;
    FIELDS(Part, Form)
};
struct Thing {
    int Count = 1;
    std::optional<int> Limit;
    DateTime Since;
    TimeSpan Time;
    Vector2 Place;
    std::vector<Part> Parts;
    // Not empty, so that its absence from the plain JSON comes from the mark and not from an empty
    // value.
    std::string Secret = "s";
    std::optional<int> Rare;
    FIELDS(Thing, Count, Limit, Since, Time, Place, Parts, Secret, Rare)
};

struct Figure {
    virtual ~Figure() = default;
    int Id = 0;
    FIELDS(Figure, Id)
};
struct Circle : Figure {
    float Radius = 0;
    FIELDS_AFTER(Figure, Circle, Radius)
};

// Has a tree of its own: a text such as "3/4".
struct Fraction {
    int Upper = 0, Lower = 1;
    bool operator==(const Fraction&) const = default;
};

}  // namespace
}  // namespace game::net

// This and the next specialisation stand before Drawing, because C++ wants a specialisation
// declared before the first use that would instantiate the general template.
template <>
struct platform::StoredAs<std::shared_ptr<game::net::Figure>> : game::net::StoredByLabel<game::net::Figure> {
};
template <>
struct platform::StoredAs<game::net::Fraction> {
    using Form = Value;
    // "3/4" becomes "3,4", which is parsed as a pair of numbers; the casts then cut off any
    // decimals.
    static game::net::Fraction Read(const Value& tree) {
        const auto [upper, lower] = ParseFloatPair(Replace(tree.ToText(), "/", ","));
        return {static_cast<int>(upper), static_cast<int>(lower)};
    }
    static Value Write(const game::net::Fraction& fraction) {
        return std::to_string(fraction.Upper) + "/" + std::to_string(fraction.Lower);
    }
};

namespace game::net {
namespace {

struct Drawing {
    std::vector<std::shared_ptr<Figure>> Figures;
    // Starts filled, so a test can see that reading null or a misfit empties it.
    std::optional<Part> Frame = Part();
    Fraction Scale;
    int64_t Serial = 0;
    Kind Form = Kind::Square;
    FIELDS(Drawing, Figures, Frame, Scale, Serial, Form)
};
RECORDS(Part, Thing, Figure, Circle, Drawing)

class ObjSerializerTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // Secret goes by the key "k" and is left out on writing unless isFull is set, yet it is
        // still read when the key is there.
        ObjSerializer::Mark<Thing>("Secret", {.fieldName = "k", .dontSerialize = true});
        ObjSerializer::Mark<Thing>("Rare", {.dontSerializeNull = true});
        SubClassTable<Figure>::SetLabels<Kind>();
        SubClassTable<Figure>::Add<Circle>(Kind::Round);
    }
};

TEST_F(ObjSerializerTest, WritesPlainValuesUnderTheirKeys) {
    const Thing thing{
        .Since = DateTime(1970, 1, 2), .Time = TimeSpan(0, 1, 1), .Place = {1, 2}, .Parts = {{Kind::Square}}};
    // The second of January 1970 is one day after the epoch, hence 86400, and one minute and one
    // second make 61. Rare is empty and marked, so it is missing, while Limit is empty without a
    // mark and shows as null.
    const std::string common =
        R"({"Count":1,"Limit":null,"Since":86400,"Time":61,"Place":[1.0,2.0],"Parts":[{"Form":"Square"}])";
    EXPECT_EQ(Serializer::Serialize(thing), common + "}");
    EXPECT_EQ(WriteJson(ObjSerializer::Serialize(thing, {.isFull = true})), common + R"(,"k":"s"})");
    // Secret holds its default here, so the two are equal whether or not the packed bytes carry
    // it.
    EXPECT_EQ(Serializer::Unpack<Thing>(Serializer::Pack(thing)), thing);
    EXPECT_EQ(ObjSerializer::Serialize(Thing())["Since"].ToInteger(5), 0);  // never set
}

TEST_F(ObjSerializerTest, ReadsWhatFitsAndTellsOfTheRest) {
    // Reading is lenient: "12" becomes a number, 2.5 is cut to 2, the third part of Place is
    // dropped and the key "other" is passed over. An unknown name leaves Form at its default
    // Round, while the number 7 gives Square.
    const auto thing = Serializer::Deserialize<Thing>(
        R"({"Count":"12","Limit":2.5,"Since":86400,"Place":[1,2,3],"Parts":[{"Form":"Unknown"},{"Form":7}],"k":"x","other":1})");
    EXPECT_EQ(thing.Count, 12);
    EXPECT_EQ(thing.Limit, 2);
    EXPECT_EQ(thing.Since, DateTime(1970, 1, 2));
    EXPECT_EQ(thing.Place, Vector2(1, 2));
    EXPECT_EQ(thing.Parts, (std::vector<Part>{{Kind::Round}, {Kind::Square}}));
    EXPECT_EQ(thing.Secret, "x");

    EXPECT_EQ(Serializer::Deserialize<Thing>(R"({"count":5})").Count, 1);
    EXPECT_EQ(Serializer::Deserialize<Thing>(R"({"count":5})", {.IsCaseInsensitive = true}).Count, 5);
    // 3000000000 is above 2147483647, the largest int. With a Place of one number beside it the
    // cast error is the one that comes out; alone, the overflow does.
    EXPECT_THROW(Serializer::Deserialize<Thing>(R"({"Count":3000000000,"Place":[1]})"), InvalidCastException);
    EXPECT_THROW(Serializer::Deserialize<Thing>(R"({"Count":3000000000})"), OverflowException);
}

TEST_F(ObjSerializerTest, ALabelTellsTheClass) {
    Circle circle;
    circle.Id = 3;
    circle.Radius = 2;
    const auto tree = SubClassTable<Figure>::Serialize(circle);
    EXPECT_EQ(WriteJson(tree), R"({"Id":3,"Radius":2.0,"type":"Round"})");
    // The label may be a name, its number, or missing; without one the result is still Circle, the
    // one class added here.
    for (const char* json :
         {R"({"Radius":2,"type":"Round"})", R"({"Radius":2})", R"({"Radius":2,"type":1})"}) {
        const auto figure = SubClassTable<Figure>::Deserialize(ReadJson<Value>(json));
        ASSERT_TRUE(dynamic_cast<Circle*>(figure.get())) << json;
        EXPECT_EQ(static_cast<Circle*>(figure.get())->Radius, 2);
    }
    // Square is a valid Kind, but no class was added for it.
    EXPECT_THROW(SubClassTable<Figure>::Deserialize(ReadJson<Value>(R"({"type":"Square"})")),
                 InvalidOperationException);
}

TEST_F(ObjSerializerTest, FieldsHoldLabelledRecordsAndTypesWithTreesOfTheirOwn) {
    // The Serial is 2^53 + 1, which a double cannot hold, so a detour through floating point would
    // change the text.
    const std::string json =
        R"({"Figures":[{"Id":0,"Radius":2.0,"type":"Round"},null],"Frame":null,"Scale":"3/4","Serial":9007199254740993,"Form":"Round"})";
    const auto drawing = Serializer::Deserialize<Drawing>(json);
    ASSERT_EQ(drawing.Figures.size(), 2u);
    EXPECT_TRUE(dynamic_cast<Circle*>(drawing.Figures[0].get()));
    EXPECT_EQ(drawing.Scale, (Fraction{3, 4}));
    EXPECT_EQ(Serializer::Serialize(drawing), json);

    const auto odd = Serializer::Deserialize<Drawing>(
        R"({"Figures":[5],"Frame":"no record","Serial":"9007199254740993","Form":1.0})");
    // The 5 and the text are no records, so the pointer is null and Frame loses the Part it starts
    // with.
    EXPECT_FALSE(odd.Figures[0] || odd.Frame);
    EXPECT_EQ(odd.Serial, 9007199254740993);
    EXPECT_EQ(odd.Form, Kind::Round);
}

TEST(MsgPack, PicksTheSmallestFormByValue) {
    // Integers go by value and not by C++ type: an int64_t of 5 takes one byte. The borders are
    // that -31 still fits in one byte where -32 takes two, and that 128 needs a prefix because 127
    // is the last single byte.
    const std::pair<Value, Bytes> cases[] = {
        {-32, {0xD0, 0xE0}},
        {-31, {0xE1}},
        {-129, {0xD1, 0xFF, 0x7F}},
        {int64_t{5}, {5}},
        {128, {0xCC, 0x80}},
        {int64_t{1} << 32, {0xCF, 0, 0, 0, 1, 0, 0, 0, 0}},
        {1.5f, {0xCA, 0x3F, 0xC0, 0, 0}},
        {"abc", {0xA3, 'a', 'b', 'c'}},
        {Bytes(), {0xC4, 0}},
        {PropertyMap{{"a", nullptr}}, {0x81, 0xA1, 'a', 0xC0}},
    };
    for (const auto& [value, bytes] : cases) {
        EXPECT_EQ(MsgPack::Serialize(value), bytes);
        EXPECT_EQ(MsgPack::Serialize(MsgPack::Deserialize(bytes)), bytes);
    }
    // One value is read, and the bytes after it are ignored.
    EXPECT_EQ(MsgPack::Deserialize(Bytes{1, 2, 3}).ToInteger(), 1);
    EXPECT_EQ(*MsgPack::Deserialize(Bytes{0xD1, 0xFF, 0xFF}).As<int16_t>(), -1);
    // 0xE3 opens a three-byte UTF-8 character that is cut off, so it turns into the replacement
    // character instead of an error.
    EXPECT_EQ(MsgPack::Deserialize(Bytes{0xA2, 'a', 0xE3}).ToText(), "a\uFFFD");
    // In order: an extension, a code the format leaves unused, a text cut short, an array that
    // announces 2^32 - 1 items and has none, a map whose key is a number, and no bytes at all.
    for (const Bytes& bytes : {Bytes{0xD4, 1, 1}, Bytes{0xC1}, Bytes{0xA3, 'a'},
                               Bytes{0xDD, 0xFF, 0xFF, 0xFF, 0xFF}, Bytes{0x81, 1, 2}, Bytes()}) {
        EXPECT_THROW(MsgPack::Deserialize(bytes), MsgPackException);
    }
    MemoryStream stream;
    MsgPack::Serialize(stream, 5);
    EXPECT_EQ(stream.Content(), Bytes{5});
}

class Lamp final : public SingletonBehaviour<Lamp> {};

TEST(TypeHelper, KnowsTypesByTheirFullNames) {
    const auto& lamp = TypeOf<MemoryStream>();
    RememberType(lamp);
    EXPECT_EQ(TypeHelper::GetType("platform::MemoryStream", true), &lamp);
    EXPECT_EQ(std::ranges::count(TypeHelper::GetAllTypes(), &lamp), 1);
    // The name must include the namespace; with false, a failed lookup gives null instead of an
    // exception.
    EXPECT_EQ(TypeHelper::GetType("MemoryStream", false), nullptr);
    EXPECT_THROW(TypeHelper::GetType("", true), ArgumentException);
    EXPECT_THROW(TypeHelper::GetType("Unknown", true), InvalidOperationException);
}

TEST(SingletonBehaviour, LooksAgainWhenItsComponentIsGone) {
    EXPECT_FALSE(Lamp::Instance());
    const auto first = SceneObject::Create("first")->AddComponent<Lamp>();
    EXPECT_EQ(Lamp::Instance(), first);
    // Made while the first still lives, so that Instance has something to find once the first is
    // destroyed.
    const auto second = SceneObject::Create("second")->AddComponent<Lamp>();
    DestroyNow(first->GetSceneObject());
    EXPECT_EQ(Lamp::Instance(), second);
    // The scene outlasts the test, so what was created here has to be cleared for the tests that
    // follow.
    EngineScene::EndAll();
}

}  // namespace
}  // namespace game::net
