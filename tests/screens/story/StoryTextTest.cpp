#include <gmock/gmock.h>

#include "platform/locale/Locales.h"
#include "platform/text/Unicode.h"
#include "screens/story/StoryTextGenerator.h"
#include "tests/support/TemporaryFolder.h"

namespace game::screens {
namespace {

using testing::ElementsAre;

struct StoryTextTest : testing::Test {
    // The number of each letter, and where its pen stood.
    struct Placed {
        int index;
        Vector2 pen;
    };
    std::vector<Placed> Place(std::string_view text) {
        const auto chunks = script::MessageMarkupParser().Parse(text);
        const auto verts = generator.Populate(chunks, setting);
        std::vector<Placed> placed;
        size_t corner = 0;
        const auto add = [&](std::string_view letters, int size) {
            while (!letters.empty()) {
                const auto info = setting.Font->GetCharacter(NextCharacter(letters), size);
                placed.push_back({static_cast<int>(verts.at(corner).extra.x),
                                  verts[corner].position - Vector2{info->minX, info->minY}});
                corner += 4;
            }
        };
        for (const auto& chunk : chunks) {
            add(chunk.text, setting.FontSize);
            const bool isMark = chunk.subData.type == script::MessageChunkSubDataType::Emphasize;
            for (size_t i = 0; i < (isMark ? chunk.text.size() : 1); ++i)
                add(chunk.subData.value, setting.FontSize / 2);
        }
        EXPECT_EQ(corner, verts.size());
        return placed;
    }
    std::vector<int> Numbers(std::string_view text) {
        std::vector<int> numbers;
        for (const auto& letter : Place(text)) numbers.push_back(letter.index);
        return numbers;
    }
    std::string Wrapped(std::string_view text) const {
        return script::TextOf(StoryTextGenerator::Wrap(script::MessageMarkupParser().Parse(text), setting));
    }

    StoryTextSetting setting{
        .Extents = {400, 100}, .Pivot = {.5f, .5f}, .Font = Font::Default(), .FontSize = 20};
    StoryTextGenerator generator;
};

TEST_F(StoryTextTest, LinesStandBelowEachOther) {
    const auto lines = Place("ab\ncd\n\ne");
    EXPECT_EQ(lines[0].pen, Vector2(-200, 30));
    EXPECT_EQ(lines[2].pen.x, -200);
    EXPECT_NEAR(lines[0].pen.y - lines[2].pen.y, 29.6f, 1e-3f);
    EXPECT_NEAR(lines[2].pen.y - lines[4].pen.y, 29.6f, 1e-3f);  // an empty line has no height
    setting.Alignment = TextAnchor::LowerRight;
    const auto word = Place("ab");
    EXPECT_EQ(word[0].pen.y, -50);
    EXPECT_NEAR(word[1].pen.x + setting.Font->GetCharacter('b', 20)->advance, 200, 1e-3f);
}

TEST_F(StoryTextTest, WhatStandsAboveComesWithItsLetters) {
    EXPECT_THAT(Numbers("x<ruby=ab>1234</ruby>y"), ElementsAre(0, 1, 2, 3, 4, 1, 4, 5));
    EXPECT_THAT(Numbers("<ruby=abc>12"), ElementsAre(0, 1, 0, 0, 1));
    EXPECT_THAT(Numbers("<em=x>123"), ElementsAre(0, 1, 2, 0, 1, 2));

    const auto narrow = Place("<ruby=i>WWWW");
    EXPECT_EQ(narrow[4].pen.y, narrow[0].pen.y + 20);
    const float middle = narrow[4].pen.x + setting.Font->GetCharacter('i', 10)->advance / 2;
    EXPECT_NEAR(middle, narrow[2].pen.x, 1e-3f);
    const auto wide = Place("<ruby=WWWWWWWW>ii");  // the letters make room
    EXPECT_GT(wide[0].pen.x, wide[2].pen.x);
    EXPECT_GT(wide[1].pen.x - wide[0].pen.x, 20);
}

TEST_F(StoryTextTest, AccentsComeWithTheirLetter) {
    const auto chunks = script::MessageMarkupParser().Parse("เพื่อน");
    std::vector<int> numbers;
    const auto verts = generator.Populate(chunks, setting);
    for (size_t i = 0; i < verts.size(); i += 4) numbers.push_back(static_cast<int>(verts[i].extra.x));
    EXPECT_THAT(numbers, ElementsAre(0, 1, 1, 1, 4, 5));
    EXPECT_GT(verts[3 * 4].position.y, verts[2 * 4 + 2].position.y - 1) << "the tone stands over the vowel";
}

TEST_F(StoryTextTest, AFullStopStandsWhereItsReadersExpectIt) {
    ::test::TemporaryFolder folder;
    ::test::Environment data("GAME_DATA_FOLDER", folder.Path());
    const auto left = [&](const char* language) {
        Locales::Select(language);
        const auto verts = generator.Populate(script::MessageMarkupParser().Parse("。"), setting);
        return verts.at(0).position.x;
    };
    EXPECT_GT(left("zh-hant"), left("ja") + 4);
    Locales::Select("en");
}

TEST_F(StoryTextTest, NamesOfAnyLengthStayInTheWindow) {
    setting.Extents.x = 150;
    EXPECT_EQ(Wrapped("Tell me, <b>Bartholomew</b>, who?"), "Tell me, \nBartholomew, \nwho?");
    EXPECT_EQ(Wrapped("a\n\nb"), "a\n\nb");
    EXPECT_EQ(Wrapped("Look! <ruby=b>the old mill</ruby>"), "Look! \nthe old mill");
    EXPECT_EQ(Wrapped("海図にない場所を見つけた"), "海図にない場所\nを見つけた");
}

}  // namespace
}  // namespace game::screens
