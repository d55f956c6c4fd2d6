/*
 * Declares sample records and enums through macros and checks that reading, writing, comparing and
 * printing follow those declarations. JSON and MessagePack work on the same records, partly in
 * round trips of one richly filled record and partly against exact text or bytes. Other tests feed
 * broken input and expect the format's own exception, look up records and fields by name, or cover
 * enum parsing and the ordered property map. The tests share no state, only the declarations at
 * the top, so changing a default or the order of fields there changes several expected texts.
 */
#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <unordered_map>

#include "platform/collection/HashMap.h"
#include "platform/collection/HashSet.h"
#include "platform/collection/List.h"
#include "platform/object/Object.h"
#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Nullable.h"
#include "platform/record/Records.h"
#include "platform/record/Value.h"

namespace sample {

// Only Number is described; the forty strings merely take up room. An empty object in the text
// thus costs two characters but a large value in memory.
struct Wide {
    int Number = 0;
    std::array<std::string, 40> _texts;
    FIELDS(Wide, Number)
};
RECORDS(Wide)

struct Day {
    int number = 0;
    bool operator==(const Day&) const = default;
};

}  // namespace sample

// Stores a type without described fields as text: Day{3} is written as "day 3". The specialization
// must stand before the first record that holds a Day, or the general template would already be in
// use there.
template <>
struct platform::StoredAs<sample::Day> {
    using Form = std::string;
    static sample::Day Read(const std::string& text) {
        // The reader passes this message on together with the path of the field, which a test
        // below checks.
        if (!text.starts_with("day ")) throw FormatException("not a day: " + text);
        return {std::stoi(text.substr(4))};
    }
    static std::string Write(sample::Day day) { return "day " + std::to_string(day.number); }
};

namespace sample {

// Counting goes on from the given value as in a plain enum: Unknown 0, Green 1, Blue 5, Red 6.
ENUM(Element, Unknown, Green, Blue = 5, Red);
// Boss is 1 and Escape 2, so Both is 3 and the flags can be combined without overlap.
ENUM_OF(Mark, uint8_t, None, Boss = 1, Escape = 1 << 1, Both = Boss | Escape);

struct Skill {
    std::string Id;
    float Power = 0;
    FIELDS(Skill, Id, Power)
};

struct Row {
    std::string Id;
    int64_t ReleaseKey = 0;
    FIELDS(Row, Id, ReleaseKey)
};

// Its defaults matter, since a key missing from the input leaves them standing; Rank and Rates are
// therefore not empty.
struct Character : Row {
    int Rank = 1;
    // The field has the name of its type, so the type is written with its namespace to keep the
    // name from changing its meaning within the struct.
    sample::Element Element = Element::Green;
    std::vector<sample::Skill> Skills;
    std::optional<int> Limit;
    std::map<sample::Element, int> Rates{{Element::Green, 1}, {Element::Red, 2}};
    // Holds a record of the type being declared, which std::optional could not do while that type
    // is incomplete.
    platform::Nullable<Character> Leader;
    bool IsHidden = false;
    std::string _cache;
    // Puts the fields of Row first in everything written. _cache is left out, so it is neither
    // written nor compared.
    FIELDS_AFTER(Row, Character, Rank, Element, Skills, Limit, Rates, Leader, IsHidden)
};

// Gathers the kinds of field that the formats must carry: containers, owned and shared pointers,
// optionals, enums, a type stored as text, numbers at their limits and free values.
struct Everything {
    std::vector<bool> Flags;
    std::set<std::string> Names;
    std::unordered_map<int, std::vector<std::string>> ByNumber;
    std::unique_ptr<Skill> Owned;
    std::shared_ptr<Skill> Shared;
    std::optional<std::string> Comment;
    sample::Mark Mark = Mark::None;
    Day Start;
    std::optional<Day> End;
    platform::HashMap<sample::Element, int> Counts;
    platform::HashSet<std::string> Seen;
    platform::List<Skill> Known;
    uint64_t Large = 0;
    int8_t Small = 0;
    double Exact = 0;
    platform::Value Extra;
    platform::PropertyMap Options;
    FIELDS(Everything, Flags, Names, ByNumber, Owned, Shared, Comment, Mark, Start, End, Counts, Seen, Known,
           Large, Small, Exact, Extra, Options)
};

struct Message {
    // C++ lets a member bear the name of its struct only as long as the struct declares no
    // constructor.
    std::string Message;
    FIELDS(Message, Message)
};

// Derives from Object so that it can be created from its type alone, without naming the class.
class ShowCommand : public platform::Object {
public:
    INNER_ENUM(Place, Left, Right);

    std::string Name = "nobody";
    float Time = 1;
    std::optional<float> Delay = 1.0f;
    bool IsQuick = false;
    ShowCommand::Place Place = Place::Left;
    FIELDS(ShowCommand, Name, Time, Delay, IsQuick, Place)
};

struct Request {
    FIELDS(Request)
};

RECORDS(Skill, Row, Character, Everything, Message, Request, ShowCommand)

Everything Full() {
    // The values sit at edges: a comment that is present but empty, the largest 64-bit and
    // smallest 8-bit number, a float and a double that both stand for 0.1, and a text with an
    // umlaut, a line break and a quote.
    Everything full;
    full.Flags = {true, false};
    full.Names = {"b", "a"};
    full.ByNumber = {{-3, {"x", "y"}}};
    full.Owned = std::make_unique<Skill>(Skill{"o", 0.1f});
    full.Shared = std::make_shared<Skill>(Skill{"s", 1e30f});
    full.Comment = "";
    full.Mark = Mark::Escape;
    full.Start = {3};
    full.End = Day{9};
    full.Counts[Element::Red] = 2;
    full.Seen.Add("x");
    full.Known.Add({"k", 2});
    full.Large = UINT64_MAX;
    full.Small = -128;
    full.Exact = 0.1;
    full.Options["n"] = 5;
    full.Extra = platform::PropertyMap{{"list", platform::Value::List{1.5, "ü\n\"", nullptr, true}}};
    return full;
}

TEST(Record, KeepsDefaultsOfMissingKeysWhenRead) {
    // Keys differ in case from the fields, and "other" belongs to none, so it is skipped. Rates
    // names only Red: a map is filled on top of its default, so Green keeps its 1.
    const auto character = platform::ReadJson<Character>(
        R"({"id":"a","SKILLS":[{"Id":"s","Power":2}],"element":"Blue","Rates":{"Red":7},"other":[{}],"leader":{"rank":3}})");
    EXPECT_EQ(character.Id, "a");
    EXPECT_EQ(character.Rank, 1);
    EXPECT_EQ(character.Element, Element::Blue);
    EXPECT_EQ(character.Skills, (std::vector<Skill>{{"s", 2.0f}}));
    EXPECT_EQ(character.Rates, (std::map<sample::Element, int>{{Element::Green, 1}, {Element::Red, 7}}));
    EXPECT_EQ(character.Leader->Rank, 3);
    // The inner leader was never given, and reaching through an empty Nullable throws instead of
    // reading nothing.
    EXPECT_THROW((void)character.Leader->Leader->Rank, platform::NullReferenceException);
}

TEST(Record, IsWrittenInTheOrderOfItsFields) {
    Character character;
    character.Id = "a";
    // The key style reaches map keys as well, so Green becomes "green". An enum as a value is
    // written as its number, but as a key by its name.
    EXPECT_EQ(
        platform::WriteJson(character, {.keys = platform::KeyStyle::LowerFirst}),
        R"({"id":"a","releaseKey":0,"rank":1,"element":1,"skills":[],"limit":null,"rates":{"green":1,"red":2},)"
        R"("leader":null,"isHidden":false})");
    EXPECT_EQ(platform::WriteJson(Request()), "{}");
    EXPECT_EQ(platform::WriteJson(std::vector{2.0f, 0.1f, 1e30f}), "[2.0,0.1,1e+30]");
    // With ASCII only, a character beyond 16 bits becomes two escapes, a surrogate pair; the slash
    // stays as it is.
    EXPECT_EQ(platform::WriteJson(Message{"~\x7fé😀\x01/"}, {.asciiOnly = true}),
              R"({"Message":"~\u007F\u00E9\uD83D\uDE00\u0001/"})");
    // The option replaces only the text for NaN; infinity keeps its own word.
    EXPECT_EQ(platform::WriteJson(std::vector{NAN, INFINITY}, {.notANumber = "$.NaN"}),
              R"(["$.NaN","Infinity"])");
    EXPECT_EQ(platform::WriteJson(Message{}, {.emptyTextIsNull = true}), R"({"Message":null})");
    // In an optional, an empty text differs from none at all, so here it is not turned into null.
    EXPECT_EQ(platform::WriteJson(std::vector<std::optional<std::string>>{"", std::nullopt},
                                  {.emptyTextIsNull = true}),
              R"(["",null])");
}

TEST(Record, SurvivesEveryFormat) {
    const auto full = Full();
    EXPECT_EQ(platform::ReadJson<Everything>(platform::WriteJson(full)), full) << platform::WriteJson(full);
    EXPECT_EQ(platform::ReadMsgPack<Everything>(platform::WriteMsgPack(full)), full);
    const Row row{"a", -5};
    EXPECT_EQ(platform::ReadMsgPack<Row>(platform::WriteMsgPack(row, platform::KeyStyle::LowerFirst)), row);

    // A Value knows nothing of the record, so numbers must keep their full precision on the way:
    // UINT64_MAX would not survive as a double.
    const auto value = platform::ReadJson<platform::Value>(platform::WriteJson(full));
    EXPECT_EQ(platform::ReadJson<Everything>(platform::WriteJson(value)), full);
    EXPECT_EQ(platform::ReadMsgPack<Everything>(platform::WriteMsgPack(value)), full);
}

TEST(Record, CanBeReadAgainAfterATextWasCut) {
    // "né" takes three bytes, so the cut leaves half a character. The writers must replace it,
    // since the readers refuse text that is not UTF-8.
    const Message cut{std::string("né").substr(0, 2)};
    EXPECT_EQ(platform::ReadJson<Message>(platform::WriteJson(cut)).Message, "n\uFFFD");
    EXPECT_EQ(platform::ReadMsgPack<Message>(platform::WriteMsgPack(cut)).Message, "n\uFFFD");
}

TEST(Record, ComparesOnlyWhatItDescribes) {
    Character a, b;
    a._cache = "looked up";
    EXPECT_EQ(a, b);
    b.Leader.Emplace().Id = "x";
    EXPECT_NE(a, b);
    // Copies the leader too and does not share it, so the change below must not show in b.
    auto copy = b;
    EXPECT_EQ(copy, b);
    copy.Leader->Id = "y";
    EXPECT_EQ(b.Leader->Id, "x");
}

TEST(Record, HasATextForm) {
    std::ostringstream text;
    Character character;
    character.Skills = {{"s", 1.5f}};
    text << character;
    // Here enums appear by name and booleans with a capital, and an unset value leaves nothing
    // after the equals sign.
    EXPECT_EQ(text.str(),
              "Character { Id = , ReleaseKey = 0, Rank = 1, Element = Green, Skills = [Skill { Id = s, Power "
              "= 1.5 }], "
              "Limit = , Rates = { Green = 1, Red = 2 }, Leader = , IsHidden = False }");
}

TEST(Record, MatchesKeysAsAsked) {
    using platform::Keys;
    const struct {
        Keys keys;
        const char* key;
        bool isFound;
    } cases[] = {
        {Keys::Exact, "ReleaseKey", true},          {Keys::Exact, "releaseKey", false},
        {Keys::AnyFirstLetter, "releaseKey", true}, {Keys::AnyFirstLetter, "RELEASEKEY", false},
        {Keys::AnyCase, "RELEASEKEY", true},        {Keys::AnyCase, "release_key", false},
        {Keys::Snake, "release_key", true},         {Keys::Snake, "release_keys", false},
        {Keys::AnyCase, "Release\\u004bey", true},
    };
    for (const auto& c : cases) {
        const auto row = platform::ReadJson<Row>("{\"" + std::string(c.key) + "\":7}", {.keys = c.keys});
        EXPECT_EQ(row.ReleaseKey, c.isFound ? 7 : 0) << c.key;
    }
}

TEST(Record, AcceptsValuesOfAnotherForm) {
    // A number may fill a text, and a text with blanks around it a number.
    EXPECT_EQ(platform::ReadJson<Row>(R"({"Id":12,"ReleaseKey":" 12 "})"), (Row{"12", 12}));
    // 3.0 is whole and fits an integer; 1.5 is refused further below.
    EXPECT_EQ(platform::ReadJson<Row>(R"({"Id":null,"ReleaseKey":3.0})"), (Row{"", 3}));
    // A list may arrive packed in a text of its own, which is then read as JSON.
    EXPECT_EQ(platform::ReadJson<Character>(R"({"Skills":"[{\"Id\":\"s\"}]"})").Skills[0].Id, "s");
    // The comma before the closing brace is ignored, while the same characters inside the quotes
    // stay part of the text.
    EXPECT_EQ(platform::ReadJson<Row>("{\"Id\":\"a,}\" , }"), (Row{"a,}", 0}));
    EXPECT_EQ(platform::ReadJson<std::vector<int>>(" [1,2 ,] "), (std::vector{1, 2}));
    // The three leading bytes are the UTF-8 byte order mark, which is skipped.
    EXPECT_EQ(platform::ReadJson<std::vector<int>>("\xEF\xBB\xBF[1]"), (std::vector{1}));
}

TEST(Record, ReadsNumbersOfAnyLength) {
    const std::pair<const char*, double> cases[] = {
        {"3.14159265358979323846264338327950288", 3.141592653589793},
        {"0.00000012345678901234567890123", 1.2345678901234568e-07},
        {"123456789012345678901234567890", 1.2345678901234568e29},
        {"-98765432109876543210.5", -9.876543210987655e19},
    };
    // Compared exactly: however many digits are given, the result must be the nearest double. The
    // integer of 30 digits fits no 64-bit type, so a Value holds it as a double too.
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(platform::ReadJson<double>(text), number) << text;
        EXPECT_EQ(platform::ReadJson<platform::Value>(text), platform::Value(number)) << text;
    }
}

TEST(Record, RefusesBrokenJson) {
    // Deep enough to use up the stack of a reader that follows the nesting without a limit.
    const std::string deep(5000, '[');
    const std::string cases[] = {
        "",
        "{\"Id\":\"a\"",
        "{\"Id\":\"a",
        "{\"Id\" \"a\"}",
        "{\"Id\":\"a\"} {}",
        "{\"Id\":\"a\"},{}",
        "{\"Id\":\"a\"}]",
        "[]",
        "{\"Id\":\"\xff\"}",
        "{\"Id\":[]}",
        "{\"Id\":nul}",
        "{\"ReleaseKey\":1.5}",
        "{\"ReleaseKey\":92233720368547758070}",
        "{\"Skills\":" + deep + "}",
        "{\"Leader\":{\"Leader\":{\"Rank\":3000000000}}}",
        "{\"Element\":\"Pink\"}",
        deep,
    };
    for (const auto& text : cases) {
        EXPECT_THROW(platform::ReadJson<Character>(text), platform::JsonException) << text.substr(0, 60);
    }
    // Here all brackets are closed, so the depth alone is the reason to refuse.
    EXPECT_THROW(platform::ReadJson<platform::Value>(deep + std::string(5000, ']')), platform::JsonException);
    // Three ints need 12 bytes where 8 are allowed.
    EXPECT_THROW(platform::ReadJson<std::vector<int>>("[1,2,3]", {.maxMemory = 8}), platform::JsonException);

    try {
        platform::ReadJson<Everything>(R"({"Start":"someday"})");
        FAIL();
    } catch (const platform::JsonException& e) {
        // The message leads from the record to the field and ends with what the conversion said.
        EXPECT_EQ(e.Message(), "JSON: Everything.Start: not a day: someday");
    }
}

TEST(Json, FloatsCanBeWrittenWithTheDigitsOfADouble) {
    EXPECT_EQ(platform::WriteJson(0.1f), "0.1");
    // The float nearest to 0.1 is slightly larger; taken as a double, it needs these digits to be
    // told apart from 0.1.
    EXPECT_EQ(platform::WriteJson(0.1f, {.widensFloats = true}), "0.10000000149011612");
}

// Rows without fields are hundreds of times as large as their text.
TEST(Record, AShortTextDoesNotFillTheMemory) {
    std::string rows = "[{}";
    for (int i = 0; i < 100'000; ++i) rows += ",{}";
    // About 300 KB of text. No limit is passed here, so one must hold by default.
    EXPECT_THROW(platform::ReadJson<std::vector<sample::Wide>>(rows + "]"), platform::JsonException);
}

TEST(Record, AMistakeInSeveralLinesOfJsonIsNamedWithItsLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"{\n\"Rank\": 1,\n\"Id\": [],\n\"Leader\": null}", "line 3: Character.Id"},
        {"{\n\"Id\": \"a\",\n\"Rank\": \"high\"\n\n}", "line 3: Character.Rank"},
        {"{\n\"Id\": \"a\",\n\"Rank\": 3000000000\n\n}", "line 3: Character.Rank"},
        {"{\n\"Id\": \"a\"\n\"Rank\": 1,\n\"Leader\": null\n}", "line 3: "},
        {"{\n\"Id\": \"a,\n\"Rank\": 1,\n\"Element\": \"Green\"}", "line 2: "},
        {"{\n\"Id\": \"\xff\",\n\"Rank\": 1}", "line 2: "},
        {"{\n\"Id\": \"a\",\n", "line 3: "},
        {"{\n\"Id\": \"a\tb\",\n\"Rank\": 1}", "line 2: "},
        {"{}\n\n{}", "line 3: "},
    };
    for (const auto& [text, mention] : cases) {
        try {
            platform::ReadJson<Character>(text);
            ADD_FAILURE() << text;
        } catch (const platform::JsonException& e) {
            EXPECT_NE(e.Message().find(mention), std::string::npos) << text << "\n" << e.Message();
        }
    }
}

TEST(Record, RefusesBrokenMsgPack) {
    using Bytes = std::vector<uint8_t>;
    const auto whole = platform::WriteMsgPack(Full());
    // Every shortened piece must throw, whether the cut falls within a number, a text or a
    // container, and nothing may be read past the end.
    for (size_t length = 0; length < whole.size(); ++length) {
        EXPECT_THROW(platform::ReadMsgPack<Everything>(Bytes(whole.begin(), whole.begin() + length)),
                     platform::MsgPackException);
    }
    const Bytes cases[] = {
        {0xdd, 0xff, 0xff, 0xff, 0xff, 0xc0},  // a count larger than the data
        {0xdb, 0xff, 0xff, 0xff, 0xff, 'a'},   // a text longer than the data
        {0x91, 0xa1, 0xff},                    // not UTF-8
        {0x82, 0xc0, 0x02},                    // a key that is none
        {0x91, 0xd4, 0x01, 0x02},              // an extension
        Bytes(5000, 0x91),
    };
    for (const auto& bytes : cases) {
        EXPECT_THROW(platform::ReadMsgPack<platform::Value>(bytes), platform::MsgPackException);
    }
    // A binary block of two bytes. It may fill a list of bytes, but not a list of booleans,
    // although 0xc2 on its own would be false.
    const Bytes block{0xc4, 0x02, 0x00, 0xc2};
    EXPECT_EQ(platform::ReadMsgPack<std::vector<uint8_t>>(block), (Bytes{0x00, 0xc2}));
    EXPECT_THROW(platform::ReadMsgPack<std::vector<bool>>(block), platform::MsgPackException);
    // Unknown keys may hold anything.
    Bytes unknown{0x82, 0xa1, 'x'};
    // The value of "x" is 5000 nested lists around an extension. Both are refused when read as a
    // Value, but skipping an unknown key must pass over them and still find "id" behind.
    unknown.insert(unknown.end(), 5000, 0x91);
    unknown.insert(unknown.end(), {0xd4, 0x01, 0x02, 0xa2, 'i', 'd', 0xa1, 'a'});
    EXPECT_EQ(platform::ReadMsgPack<Row>(unknown).Id, "a");
}

TEST(Record, IsFoundAndFilledByNames) {
    const auto* record = platform::FindRecord("ShowCommand");
    ASSERT_TRUE(record);
    // Short and qualified names lead to the same record, not to equal copies.
    EXPECT_EQ(record, platform::FindRecord("sample::ShowCommand"));
    EXPECT_EQ(platform::FindRecord("HideCommand"), nullptr);
    // Find looks for the exact name; the tolerance for case belongs to reading.
    EXPECT_EQ(record->Find("name"), nullptr);

    const auto object = record->GetType().Create();
    auto& command = dynamic_cast<ShowCommand&>(*object);
    const std::pair<const char*, const char*> options[] = {
        {"Name", "12"}, {"Time", "2.5"}, {"Delay", ""}, {"IsQuick", "TRUE"}, {"Place", "Right"}};
    for (const auto& [name, text] : options) {
        const auto* field = record->Find(name);
        // The field supplies its type and its address within this object, so the text is converted
        // without knowing the C++ type here. An empty text clears Delay, whose default is 1.
        platform::ReadText(*field->type, field->In(&command), text);
    }
    EXPECT_EQ(platform::WriteJson(command),
              R"({"Name":"12","Time":2.5,"Delay":null,"IsQuick":true,"Place":1})");
    const auto* time = record->Find("Time");
    EXPECT_THROW(platform::ReadText(*time->type, time->In(&command), "soon"), platform::FormatException);

    *platform::FindField<float>(command, "Time") = 3;
    EXPECT_EQ(command.Time, 3);
    // The name exists but the type differs, so the result is null and not a pointer to misread
    // memory.
    EXPECT_EQ(platform::FindField<int>(command, "Time"), nullptr);
}

TEST(MsgPack, WritesTheShortestForm) {
    using Bytes = std::vector<uint8_t>;
    // The numbers lie where the width changes: 127 fits in one byte, 128 needs a marker and one
    // byte, 256 a marker and two. Larger numbers have their highest byte first.
    const std::pair<int64_t, Bytes> numbers[] = {
        {-32, {0xd0, 0xe0}},
        {-31, {0xe1}},
        {-129, {0xd1, 0xff, 0x7f}},
        {-32769, {0xd2, 0xff, 0xff, 0x7f, 0xff}},
        {-2147483649, {0xd3, 0xff, 0xff, 0xff, 0xff, 0x7f, 0xff, 0xff, 0xff}},
        {127, {0x7f}},
        {128, {0xcc, 0x80}},
        {256, {0xcd, 1, 0}},
        {65536, {0xce, 0, 1, 0, 0}},
        {4294967296, {0xcf, 0, 0, 0, 1, 0, 0, 0, 0}},
    };
    for (const auto& [number, bytes] : numbers) {
        EXPECT_EQ(platform::WriteMsgPack(number), bytes) << number;
        EXPECT_EQ(platform::ReadMsgPack<int64_t>(bytes), number);
    }
    EXPECT_EQ(platform::WriteMsgPack(1.5f), (Bytes{0xca, 0x3f, 0xc0, 0, 0}));
    // 40 letters after a header of three bytes, a marker and a 16-bit length.
    EXPECT_EQ(platform::WriteMsgPack(std::string(40, 'a')).size(), 43u);
    EXPECT_EQ(*platform::ReadMsgPack<platform::Value>(Bytes{0xd1, 0xff, 0xff}).As<int16_t>(), -1);
}

TEST(Enum, ReadsNamesNumbersAndLists) {
    EXPECT_EQ(platform::ParseEnum<Element>(" Red "), Element::Red);
    // A number is accepted even when no name belongs to it.
    EXPECT_EQ(static_cast<int>(platform::ParseEnum<Element>("12")), 12);
    // These fall back to the given value: nothing, the wrong case, two names, digits followed by a
    // letter, and a number beyond the range of int.
    for (const auto* text : {"", "red", "Red Blue", "12x", "3000000000"}) {
        EXPECT_EQ(platform::ParseEnum<Element>(text, Element::Blue), Element::Blue) << text;
    }
    // Unknown names are dropped and the others are still combined.
    EXPECT_EQ(platform::ParseFlags<Mark>("Boss|Nope, Escape"), Mark::Both);
    // With "+" as the only separator the whole text is a single unknown name, so no flag is set.
    EXPECT_EQ(platform::ParseFlags<Mark>("Boss|Escape", "+"), Mark::None);
    // Keeps order and repetition, unlike flags, where a second Red would add nothing.
    EXPECT_EQ(platform::ParseEnums<Element>("Red Nope,Green|Red"),
              (std::vector{Element::Red, Element::Green, Element::Red}));
    EXPECT_EQ(platform::EnumText(Element::Blue), "Blue");
    EXPECT_EQ(platform::EnumText(static_cast<Element>(9)), "9");
    // 0x83 is 1 + 2 + 128. The bit without a name is added as a number, so no part of the value is
    // lost.
    EXPECT_EQ(platform::FlagText(static_cast<Mark>(0x83)), "Boss|Escape|128");
}

TEST(PropertyMap, KeepsTheOrderOfItsKeys) {
    platform::PropertyMap map;
    for (int i = 99; i >= 0; --i) map["k" + std::to_string(i)] = i;
    // Assigning to a key that exists changes its value but neither its place nor the count: 100
    // keys less the removed one are 99.
    map["k50"] = "again";
    EXPECT_TRUE(map.Remove("k99"));
    EXPECT_EQ(map.Count(), 99u);
    EXPECT_EQ(map.begin()->key, "k98");
    EXPECT_EQ(map.At("k50"), platform::Value("again"));
    // At only looks and never adds, in contrast to the square brackets used above.
    EXPECT_THROW(map.At("k99"), platform::KeyNotFoundException);
    EXPECT_EQ(platform::Value(platform::PropertyMap{{"b", 1}, {"a", Element::Red}, {"c", 2.5}}).ToText(),
              R"({"b":1,"a":6,"c":2.5})");
}

}  // namespace sample
