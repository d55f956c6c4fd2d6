/*
 * Checks how a message with tags is cut into chunks, and how spoken chunks become entries of a
 * log. Brief writes the looks of the chunks as a short text, so that a whole message can be
 * compared at once, and Read does so with a fresh parser. A parser remembers looks that are still
 * open, so only the test about that uses one parser several times.
 */
#include <gmock/gmock.h>

#include "platform/text/Format.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "script/story/MessageLog.h"

namespace game::script {
namespace {

// "b:x" is a bold x, "30:x" one of that size, "^yomi:x" one with ruby, "." over it a mark, "|" a break.
std::string Brief(const MessageChunks& chunks) {
    std::vector<std::string> all;
    for (const auto& [type, text, font, sub] : chunks) {
        std::string looks;
        if (font.isBold) looks += "b";
        if (font.isItalic) looks += "i";
        if (font.isSizeOverride) looks += ToText(font.size);
        if (font.isColorOverride) looks += font.color == Color::Red ? "red" : "other";
        if (sub.type == MessageChunkSubDataType::Ruby) looks += "^" + sub.value;
        if (sub.type == MessageChunkSubDataType::Emphasize) looks += "." + sub.value;
        // A break is shown as a bar whatever its looks, and a plain chunk as its bare text.
        all.push_back(type == MessageChunkType::Break ? "|" : looks.empty() ? text : looks + ":" + text);
    }
    return Join(all, "/");
}
std::string Read(std::string_view text) { return Brief(MessageMarkupParser().Parse(text)); }

TEST(MessageMarkup, TagsChangeTheLooksOfWhatFollows) {
    // An end tag goes back to the looks before it, so sizes 30 and 40 return to 30. An unknown
    // colour gives none, but its end tag still leads back to red. "< b >" is a tag because a
    // bracket closes it, while "<2, 3 <= 4" stays text. An emphasis inside ruby replaces the ruby.
    const std::pair<const char*, const char*> cases[] = {
        {"<b>Hello</b> world", "b:Hello/ world"},
        {"<size=30>a<size=40>b</size>c</size>d", "30:a/40:b/30:c/d"},
        {"<b><b>x</b>y", "b:x/y"},
        {"</color>text", "text"},
        {"<color=red>x<color=no colour>y</color>z</color>", "red:x/y/red:z"},
        {"a < b > c", "a /b: c"},
        {"1 <2, 3 <= 4", "1 <2, 3 <= 4"},
        {"a<sparkle=1>b", "a/b"},
        {"<em=dot>x</em>y<em=star>z", ".•:x/y/.s:z"},
        {"<ruby=yomi>A<b>B</b></ruby>C", "^yomi:A/b^yomi:B/C"},
        {"<ruby=a><em=dot>X", ".•:X"},
        {"one\ntwo\n", "one/|/two/|"},
        {"\n", "|"},
        {"", ""},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Read(text), expected) << text;
    EXPECT_THROW(Read("<size=large>x"), FormatException);
    EXPECT_THROW(Read("<em>x"), FormatException);
}

TEST(MessageMarkup, LooksLastUntilTheyAreEnded) {
    MessageMarkupParser parser;
    parser.Parse("<i>a");
    // The italic opened by the previous Parse call still holds for b.
    EXPECT_EQ(Brief(parser.Parse("b</i>c")), "i:b/c");
    parser.SetDefaultOverride({.isBold = true, .isSizeOverride = true, .size = 30});
    // The end of size 20 leads back to the default 30, and bold holds throughout.
    EXPECT_EQ(Brief(parser.Parse("<size=20>x</size>y")), "b20:x/b30:y");
    parser.ResetDefaultOverride();
    EXPECT_EQ(Brief(parser.Parse("z")), "z");
}

TEST(MessageLog, KeepsWhatWasSaidUntilTheWindowWasEmptied) {
    MessageLogRepository log;
    const auto say = [&](const char* text) { log.AppendMessageChunks(MessageMarkupParser().Parse(text)); };
    log.SetSpeakerName("Ann");
    say("Hello");
    log.AppendVoiceId("hello", "");
    EXPECT_TRUE(log.GetLogs().empty());
    log.FlushBuffer();
    log.FlushBuffer();  // silence
    say("Goodbye");
    log.FlushBuffer(true);
    say("?");
    log.FlushBuffer();
    std::vector<std::string> all;
    for (const auto& entry : log.GetLogs())
        all.push_back(Format("{0} {1}: {2} {3}", entry.id, entry.speaker, TextOf(entry.messageChunks),
                             static_cast<int>(entry.voiceInfos.size())));
    // Flushing an empty buffer adds no entry but uses up an id, hence 0, 2, 3. Flushing with true
    // also forgets the speaker, so "?" has none.
    EXPECT_THAT(all, testing::ElementsAre("0 Ann: Hello 1", "2 Ann: Goodbye 0", "3 : ? 0"));
}

}  // namespace
}  // namespace game::script
