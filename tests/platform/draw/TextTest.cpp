#include <gtest/gtest.h>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/TextBlock.h"
#include "platform/draw/Texture.h"
#include "platform/locale/Locales.h"
#include "platform/text/TextBreaks.h"

namespace platform {

namespace {

std::string Shown(const std::vector<Letter>& letters) {
    std::string text;
    for (const Letter& letter : letters) text += letter.isPicture ? '@' : char(letter.character);
    return text;
}

// The area that the drawings on a white picture take.
Rect InkOf(const Bitmap& picture) {
    Vector2 min{1e9f, 1e9f}, max;
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            if (picture.Row(y)[x] == 0xFFFFFFFF) continue;
            min = Vector2::Min(min, Vector2Int{x, y});
            max = Vector2::Max(max, Vector2Int{x + 1, y + 1});
        }
    }
    return max.x == 0 ? Rect{} : Rect::FromMinMax(min, max);
}

}  // namespace

TEST(RichText, TagsGiveLooksAndTheRestStaysText) {
    struct Case {
        std::string_view text, shown;
    };
    const Case cases[] = {
        {"1,200(<color=#54D460>+35</color>)", "1,200(+35)"},
        {"<sprite name=UI_A><sprite name=\"UI_A\"> Ann <sprite name=UI_B>", "@@ Ann @"},
        {"a < b > c <color=notacolor>d <unknown> <", "a < b > c <color=notacolor>d <unknown> <"},
        {"</color></size></b>x", "x"},
        {"<size=0>a<size=99999>", "<size=0>a<size=99999>"},
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(Shown(ReadRichText(text, 20, FontStyle::Normal)), shown);

    const auto nested =
        ReadRichText("a<size=30>b<color=red>c<b>d</size>e</color></b>f", 20, FontStyle::Italic);
    ASSERT_EQ(nested.size(), 6u);
    const float sizes[] = {20, 30, 30, 30, 20, 20};
    for (size_t i = 0; i < 6; ++i) EXPECT_EQ(nested[i].size, sizes[i]) << i;
    EXPECT_EQ(nested[3].style, FontStyle::BoldAndItalic);
    EXPECT_EQ(nested[5].style, FontStyle::Italic);
    EXPECT_TRUE(nested[4].hasColor);
    EXPECT_FALSE(nested[5].hasColor);
}

TEST(RichText, BrokenUtf8IsShownAndEndsNowhereElse) {
    EXPECT_EQ(Characters("aé宝😀"), U"aé宝😀");
    EXPECT_EQ(Characters("a\xE5\xAE"), U"a\xFFFD");
    EXPECT_EQ(Characters("\xC0\x80\xFFz"), U"\xFFFD\xFFFD\xFFFDz");
}

TEST(TextBlock, LinesBreakWhereALanguageAllows) {
    TextFormat format;
    format.size = 20;
    const auto linesOf = [&](std::string_view text, float width) {
        TextBlock block;
        block.Set(text, format, {width, 0});
        if (width > 0) {
            EXPECT_LE(block.Size().x, width);
        }
        return block.LineCount();
    };
    EXPECT_EQ(linesOf("one two three", 1000), 1);
    EXPECT_EQ(linesOf("one two three", 85), 2);
    EXPECT_EQ(linesOf("宝の地図を手に", 61), 3);
    EXPECT_EQ(linesOf("宝の地、図", 61), 2)
        << "a comma does not begin a line, so its letter goes down with it";
    EXPECT_EQ(linesOf("Incomprehensibilities", 60), 4) << "a word without room is cut";
    format.isSizeAutomatic = true;
    EXPECT_EQ(linesOf("Incomprehensibilities", 120), 1) << "it is rather written smaller";
    format.isSizeAutomatic = false;
    EXPECT_EQ(linesOf("a\n\nb\n", 0), 4);
    EXPECT_EQ(linesOf("", 50), 1);
}

TEST(TextBlock, AccentsStandOnTheirLettersAndThaiBreaksBetweenWords) {
    TextFormat format;
    format.size = 40;
    const auto pictureOf = [&](std::string_view text) {
        TextBlock block;
        block.Set(text, format, {});
        Bitmap picture(120, 60, Color::White);
        Painter(picture).DrawText(block, {10, 0}, Color::Black);
        return std::pair(block.Size().x, InkOf(picture));
    };
    EXPECT_NEAR(pictureOf("e\u0301").first, pictureOf("e").first, 0.5f);
    EXPECT_GT(pictureOf("e\u0301").second.height, pictureOf("e").second.height + 5);
    EXPECT_GT(pictureOf("ที่").second.height, pictureOf("ท").second.height + 8) << "two signs above a letter";
    EXPECT_NEAR(pictureOf("ที่").first, pictureOf("ท").first, 0.5f);

    TextBlock block;
    const std::string first = "ยินดีต้อนรับ", second = "กลับบ้าน";  // "welcome", "back home"
    block.Set(first + second, format, {TextBlock::Measure(first, format).x + 20, 0});
    EXPECT_EQ(block.LineCount(), 2);
    const auto end = Characters(first).size();
    EXPECT_EQ(block.CharacterArea(end).width, 0) << "the first line ends between the words";
    EXPECT_GT(block.CharacterArea(end + 1).y, 10);
}

TEST(TextBlock, SharedCharactersLookAsTheLanguageWritesThem) {
    TextFormat format;
    format.size = 40;
    const auto pictureOf = [&](std::string_view text, std::string_view language) {
        const std::string before = Locales::Selected().Code;
        Locales::Select(language);
        TextBlock block;
        block.Set(text, format, {});
        Locales::Select(before);
        Bitmap picture(60, 60, Color::White);
        Painter(picture).DrawText(block, {0, 0}, Color::Black);
        return picture;
    };
    const auto japanese = pictureOf("骨", "ja"), taiwanese = pictureOf("骨", "zh-hant");
    EXPECT_FALSE(std::equal(japanese.Row(0), japanese.Row(0) + 60 * 60, taiwanese.Row(0)));
    EXPECT_LT(InkOf(pictureOf("。", "ja")).Center().x, 14);
    EXPECT_NEAR(InkOf(pictureOf("。", "zh-hant")).Center().x, 20, 2);
}

TEST(TextBreaks, LinesEndWhereTheirReadersPause) {
    const struct {
        const char* language;
        std::u16string text, lines;
    } c_cases[] = {{"ko", u"바다로 간다", u"바다로 |간다"},  // "goes to sea"
                   {"ja", u"ページを食べてください。", u"ページを|食べてください。"},
                   {"ja", u"カードをタップするとスキルが出る", u"カードを|タップすると|スキルが|出る"},
                   {"ja", u"どの「島」がこの絵に", u"どの「島」が|この絵に"},
                   {"zh-hant", u"畫面上的船搖晃了，請等一下", u"畫面|上的|船|搖晃了，|請|等|一下"},
                   {"fr", u"Touche « Livre » : 20 % !", u"Touche |« Livre » : |20 % !"}};
    const std::string before = Locales::Selected().Code;
    for (const auto& each : c_cases) {
        Locales::Select(each.language);
        const auto breaks = LineBreaks(each.text);
        std::u16string lines;
        for (size_t i = 0; i < each.text.size(); ++i) {
            if (breaks[i]) lines += u'|';
            lines += each.text[i];
        }
        EXPECT_EQ(lines, each.lines) << each.language;
    }
    Locales::Select(before);
}

TEST(TextBreaks, ALetterIsWhatAReaderCounts) {
    const std::string text = "ne\u0301🇯🇵";
    EXPECT_EQ(LetterBehind(text, 0), 1u);
    EXPECT_EQ(LetterBehind(text, 1), 4u);
    EXPECT_EQ(LetterBehind(text, 4), text.size());
    EXPECT_EQ(LetterBefore(text, text.size()), 4u);
    EXPECT_EQ(LetterBefore(text, 4), 1u);
    EXPECT_EQ(LetterBefore(text, 0), 0u);
    EXPECT_EQ(LetterBehind(text, text.size()), text.size());
}

TEST(TextBlock, IsAsLargeAsItsBoxAllows) {
    TextFormat format;
    format.size = 40;
    format.isSizeAutomatic = true;
    TextBlock block;
    block.Set("A long headline", format, {400, 60});
    EXPECT_EQ(block.UsedSize(), 40);
    block.Set("A long headline", format, {150, 30});
    EXPECT_LT(block.UsedSize(), 24);
    EXPECT_LE(block.Size().x, 150.1f);
    EXPECT_LE(block.Size().y, 30.1f);
    block.Set("A long headline", format, {10, 10});
    EXPECT_NEAR(block.UsedSize(), format.minSize, 0.01f);

    format.isSizeAutomatic = false;
    format.isShortened = true;
    block.Set("A long headline", format, {200, 60});
    EXPECT_EQ(block.LineCount(), 1);
    EXPECT_LE(block.Size().x, 200.1f);
    EXPECT_EQ(TextBlock::Measure("abc", format).x, TextBlock::Measure("abc", format, 500).x);
}

TEST(TextBlock, CentredLinesAreAboutEquallyLong) {
    TextFormat format;
    format.size = 30;
    const auto shapeOf = [&](std::string_view text, float width) {
        TextBlock block;
        block.Set(text, format, {width, 0});
        return std::pair(block.LineCount(), block.Size().x);
    };
    const std::string first = "Drag toward the", second = "enemies, then let go", text = first + " " + second;
    const float whole = TextBlock::Measure(text, format).x, longer = TextBlock::Measure(second, format).x;
    EXPECT_GT(shapeOf(text, whole - 10).second, longer + 10);
    format.horizontal = HorizontalAlignment::Center;
    EXPECT_EQ(shapeOf(text, whole - 10).first, 2);
    EXPECT_NEAR(shapeOf(text, whole - 10).second, longer, 2) << "no word stands alone below the others";
    EXPECT_EQ(shapeOf("Incomprehensibilities", 100).first, 4) << "a word without room is cut as ever";
}

TEST(TextBlock, CentredLinesEndWithTheirPhrases) {
    TextFormat format;
    format.size = 30;
    format.horizontal = HorizontalAlignment::Center;
    // "The harbour has new rules.", "Read them, and agree if you like them"
    const struct {
        const char* language;
        std::string first, second;
    } c_cases[] = {{"th", "ท่าเรือมีกติกาใหม่ อ่านดูก่อน", " ถ้าชอบก็กดยอมรับ"},
                   {"zh-hant", "港口的新規矩請大家先讀一讀。", "可以就同意吧"}};
    const std::string before = Locales::Selected().Code;
    for (const auto& each : c_cases) {
        Locales::Select(each.language);
        const float phrases = TextBlock::Measure(each.first, format).x;
        for (const float room : {10, -10}) {
            TextBlock block;
            block.Set(each.first + each.second, format, {phrases + room, 0});
            EXPECT_EQ(block.LineCount(), 2) << "no further line for a phrase";
            EXPECT_EQ(std::abs(block.Size().x - phrases) < 2, room > 0) << each.language;
        }
    }
    Locales::Select(before);
}

TEST(TextBlock, StandsWhereItsAlignmentSays) {
    TextFormat format;
    format.size = 20;
    struct Case {
        HorizontalAlignment horizontal;
        VerticalAlignment vertical;
        Vector2 middle;
    };
    const Case cases[] = {
        {HorizontalAlignment::Left, VerticalAlignment::Top, {10, 12}},
        {HorizontalAlignment::Center, VerticalAlignment::Middle, {100, 50}},
        {HorizontalAlignment::Right, VerticalAlignment::Bottom, {190, 88}},
    };
    for (const auto& [horizontal, vertical, middle] : cases) {
        format.horizontal = horizontal;
        format.vertical = vertical;
        TextBlock block;
        block.Set("国", format, {200, 100});
        for (const float scale : {1.0f, 2.0f}) {
            Bitmap picture(int(200 * scale), int(100 * scale), Color::White);
            Painter painter(picture);
            painter.SetTransform(Transform2D::At({}, scale));
            painter.DrawText(block, {0, 0}, Color::Black);
            const Rect ink = InkOf(picture);
            EXPECT_NEAR(ink.Center().x, middle.x * scale, 1.5f * scale);
            EXPECT_NEAR(ink.Center().y, middle.y * scale, 1.5f * scale);
            EXPECT_NEAR(ink.height, 18.5f * scale, 2 * scale);
        }
    }
}

TEST(TextBlock, ShowsPicturesBetweenTheLetters) {
    const auto coin = New<Sprite>(New<Texture>(Bitmap(8, 8, Color::Red)), "coin");
    SetTextSpriteFinder([&](std::string_view name) { return name == "coin" ? coin : nullptr; });
    TextBlock block;
    TextFormat format;
    block.Set("<sprite name=coin><sprite name=gem>", format, {0, 0});
    Bitmap picture(60, 40, Color::White);
    Painter(picture).DrawText(block, {0, 0}, Color::Blue);
    EXPECT_EQ(picture.At(12, 15), Color::Red);
    EXPECT_GT(InkOf(picture).width, 40) << "an unknown picture shows as a frame";
    SetTextSpriteFinder(nullptr);
}

TEST(Font, CharactersCanBeReadOnceTheyWereRequested) {
    auto font = New<Font>("Test");
    EXPECT_FALSE(font->GetCharacter(U'A', 20));
    font->RequestCharacters("A宝", 20);
    const auto letter = font->GetCharacter(U'A', 20);
    ASSERT_TRUE(letter);
    EXPECT_NEAR(letter->advance, 12, 2);
    EXPECT_NEAR(letter->maxY - letter->minY, 15, 2);
    EXPECT_NEAR(letter->minY, 0, 1);
    EXPECT_GT(letter->uvTopRight.x, letter->uvBottomLeft.x);
    EXPECT_LT(letter->uvTopRight.y, letter->uvBottomLeft.y);
    EXPECT_NEAR(font->GetCharacter(U'宝', 20)->advance, 20, 0.01f);
    EXPECT_FALSE(font->GetCharacter(U'A', 20, FontStyle::Bold));

    int rebuilt = 0;
    auto subscription =
        Font::TextureRebuilt().Subscribe([&](Font& changed) { rebuilt += &changed == font.Get(); });
    const int height = font->GetTexture()->Height();
    font->ClearCharacters();
    font->AddCharacters("abc");
    EXPECT_EQ(rebuilt, 1);
    EXPECT_EQ(font->GetTexture()->Height(), height);
    EXPECT_FALSE(font->GetCharacter(U'A', 20));
    subscription.Dispose();
}

TEST(Font, TextsStayWholeWhenTheTextureIsFull) {
    auto font = New<Font>("Test");
    TextFormat format;
    format.font = font;
    format.size = 40;
    TextBlock block;
    block.Set("AB", format, {0, 0});
    Bitmap before(80, 60, Color::White), after(80, 60, Color::White);
    Painter(before).DrawText(block, {0, 0}, Color::Black);
    const auto version = font->Version();
    for (char32_t c = 0x4E00; font->Version() == version; ++c)
        font->Draw({font->Find(c, FontStyle::Normal).glyph, 250, FontStyle::Normal});
    Painter(after).DrawText(block, {0, 0}, Color::Black);
    for (int y = 0; y < 60; ++y) ASSERT_TRUE(std::equal(before.Row(y), before.Row(y) + 80, after.Row(y)));
}

TEST(Font, EveryNeededScriptIsThere) {
    const auto font = Font::Default();
    for (const char32_t character : U"Aé宝あア汉漢한ไ★…") {
        if (character) {
            EXPECT_TRUE(font->HasCharacter(character)) << uint32_t(character);
        }
    }
    EXPECT_FALSE(font->HasCharacter(0xE123));
    EXPECT_GT(font->Draw({{}, 20, FontStyle::Normal}).width, 5) << "a box stands for it";
}

}  // namespace platform
