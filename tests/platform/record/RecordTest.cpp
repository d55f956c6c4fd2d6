#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <sstream>

#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/record/Value.h"

namespace sample {

ENUM(Element, Unknown, Green, Blue = 5, Red);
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

struct Character : Row {
    int Rank = 1;
    sample::Element Element = Element::Green;
    std::vector<sample::Skill> Skills;
    std::optional<int> Limit;
    std::map<sample::Element, int> Rates{{Element::Green, 1}, {Element::Red, 2}};
    std::unique_ptr<sample::Skill> Leader;
    bool IsHidden = false;
    std::string _cache;
    FIELDS_AFTER(Row, Character, Rank, Element, Skills, Limit, Rates, Leader, IsHidden)
};

RECORDS(Skill, Row, Character)

TEST(Record, KeepsDefaultsOfMissingKeys) {
    const auto character = platform::ReadJson<Character>(
        R"({"id":"a","SKILLS":[{"Id":"s","Power":2}],"element":"Blue","Rates":{"Red":7},"other":[{}],})");
    EXPECT_EQ(character.Id, "a");
    EXPECT_EQ(character.Rank, 1);
    EXPECT_EQ(character.Element, Element::Blue);
    EXPECT_EQ(character.Skills, (std::vector<Skill>{{"s", 2.0f}}));
    EXPECT_EQ(character.Rates, (std::map<sample::Element, int>{{Element::Green, 1}, {Element::Red, 7}}));
    EXPECT_EQ(
        platform::WriteJson(character, {.keys = platform::KeyStyle::LowerFirst}),
        R"({"id":"a","releaseKey":0,"rank":1,"element":5,"skills":[{"id":"s","power":2.0}],"limit":null,)"
        R"("rates":{"green":1,"red":7},"leader":null,"isHidden":false})");
}

TEST(Enum, ReadsNamesNumbersAndLists) {
    EXPECT_EQ(platform::ParseEnum<Element>("Red"), Element::Red);
    EXPECT_EQ(platform::ParseEnum<Element>("red", Element::Blue), Element::Blue);
    EXPECT_EQ(static_cast<int>(platform::ParseEnum<Element>("12")), 12);
    EXPECT_EQ(platform::ParseFlags<Mark>("Boss|Nope, Escape"), Mark::Both);
    EXPECT_EQ(platform::EnumText(Mark::Both), "Both");
}

}  // namespace sample
