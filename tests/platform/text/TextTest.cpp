/*
 * Checks the helpers for UTF-8 text and the written forms of Guid. Strings are held as bytes, yet
 * trimming and changing case must treat whole characters, and the Utf16 functions count in 16-bit
 * units, so many cases mix letters of one, three and four bytes. Broken bytes are given on
 * purpose: RepairUtf8 replaces them, and Trim must leave them as they are.
 */
#include "platform/text/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/object/Exception.h"
#include "platform/text/Guid.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Text, SplitsAndJoins) {
    // Each separator ends a piece, so three commas give four pieces, and an empty text gives one
    // empty piece unless those are dropped.
    EXPECT_THAT(Split("a,,b,", ","), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(Split("a,,b,", ",", Pieces::NotEmpty), ElementsAre("a", "b"));
    EXPECT_THAT(Split("", ","), ElementsAre(""));
    EXPECT_THAT(Split("", ",", Pieces::NotEmpty), IsEmpty());
    EXPECT_THAT(Split("a::b", "::"), ElementsAre("a", "b"));
    // Every character of the second text separates by itself; the empty piece between the comma
    // and the blank is dropped.
    EXPECT_THAT(SplitAny("a|b, c", "|, ", Pieces::NotEmpty), ElementsAre("a", "b", "c"));
    EXPECT_EQ(Join(Split("a.b.c", "."), "/"), "a/b/c");
    // Matches are taken from the left and do not overlap: the first two letters become b and the
    // third stays.
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Replace("abc", "", "x"), "abc");
}

TEST(Text, TrimsBlanksOfAnyLanguage) {
    EXPECT_EQ(Trim("\u3000 \tあ い\u00A0\n"), "あ い");
    EXPECT_EQ(Trim("\u3000 "), "");
    EXPECT_TRUE(IsBlank("\u3000 "));
    EXPECT_EQ(Trim("\"\"{}\"", "\""), "{}");
    EXPECT_EQ(TrimEnd("///", "/"), "");
    // Both bytes can only continue a character, so a search backwards for its first byte must stop
    // at the start of the text.
    EXPECT_EQ(Trim("\x80\x80"), "\x80\x80") << "no valid text, but no crash either";
}

TEST(Text, ComparesLettersOfAnyLanguageWithoutCase) {
    // ß stays as it is, since its usual capital form would be two letters.
    EXPECT_EQ(ToUpper("straße Éa я ｂ"), "STRAßE ÉA Я Ｂ");
    EXPECT_EQ(ToLower("ABC ÀЯ"), "abc àя");
    EXPECT_TRUE(EqualsIgnoringCase("École", "éCOLE"));
    EXPECT_FALSE(EqualsIgnoringCase("ab", "abc"));
}

TEST(Text, UndoesEscapes) {
    EXPECT_EQ(Unescape(R"(\"a\"\\\n\t\x41\u3042\ud83d\ude00\101\-\cJ)"), "\"a\"\\\n\tAあ😀A-\n");
    for (const char* text : {"a\\", "\\q", "\\x4", "\\u12", "\\_", "\\8"}) {
        EXPECT_THROW(Unescape(text), ArgumentException) << text;
    }
}

TEST(Unicode, RepairsWhatIsNoValidText) {
    // A sequence that starts well but is cut off gives one replacement for all its bytes. Where
    // the second byte cannot follow the first, each byte gets its own.
    const struct {
        const char* bytes;
        const char* repaired;
    } cases[] = {
        {"a\xC0\xAF", "a\uFFFD\uFFFD"},                    // a long form of "/"
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},            // a lone surrogate
        {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last character
        {"\xE3\x81", "\uFFFD"},                            // cut off
        {"\xE3\x81"
         "b",
         "\uFFFD"
         "b"},
        {"\xFF", "\uFFFD"},
    };
    for (const auto& [bytes, repaired] : cases) {
        EXPECT_FALSE(IsValidUtf8(bytes));
        EXPECT_EQ(RepairUtf8(bytes), repaired);
    }
    EXPECT_TRUE(IsValidUtf8("aあ😀\uFFFD"));
}

TEST(Unicode, CountsAndCutsInSixteenBitUnits) {
    // The emoji takes two units and the other characters one each.
    EXPECT_EQ(Utf16Length("aあ😀"), 4);
    EXPECT_EQ(ToUtf16("あ😀"), u"あ😀");
    EXPECT_EQ(ToUtf8(u"あ😀"), "あ😀");
    EXPECT_EQ(Utf16Substring("aあ😀b", 1, 3), "あ😀");
    // The cut falls inside the emoji, and the half that is left becomes the replacement character.
    EXPECT_EQ(Utf16Substring("a😀b", 0, 2), "a\uFFFD");
    EXPECT_EQ(Utf16Substring("ab", 1, 9), "b");
}

TEST(Unicode, RemovesEmoji) {
    // A digit goes together with the keycap mark that follows it, and joined emoji go with their
    // joiner. A keycap mark without a digit stays.
    const std::pair<const char*, const char*> cases[] = {
        {"Ann😀", "Ann"},    {"a1\uFE0F\u20E3b", "ab"}, {"❤\uFE0Fあ", "あ"},
        {"👨\u200D👩x", "x"}, {"→⇒☀★㈱", "→★"},          {"\uFE0F\u20E3", "\u20E3"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(RemoveEmoji(text), expected);
}

TEST(Guid, ReadsEveryFormAndWritesItBack) {
    const auto guid = Parse<Guid>("00112233-4455-6677-8899-AABBCCDDEEFF");
    for (const char* format : {"D", "N", "B", "P"}) EXPECT_EQ(TryParse<Guid>(ToText(guid, format)), guid);
    EXPECT_EQ(ToText(guid), "00112233-4455-6677-8899-aabbccddeeff");
    // The first three groups are numbers with their lowest byte first, so 00112233 begins with
    // 0x33. The last eight bytes keep their order.
    EXPECT_THAT(guid.ToLittleEndian(), ElementsAre(0x33, 0x22, 0x11, 0, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99,
                                                   0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff));
    for (const char* text :
         {"", "0011", "00112233-4455-6677-8899-aabbccddeefg", "{00112233-4455-6677-8899-aabbccddeeff)",
          "00112233445566778899aabbccddee-f-f-f"}) {
        EXPECT_EQ(TryParse<Guid>(text), std::nullopt) << text;
    }
    const auto text = ToText(Guid::New());
    // The third group begins at index 14, and its first digit is the version, 4 for random ones.
    EXPECT_EQ(text[14], '4');
    EXPECT_NE(text, ToText(Guid::New()));
}

}  // namespace
}  // namespace platform
