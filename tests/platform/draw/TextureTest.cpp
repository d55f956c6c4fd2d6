#include "platform/draw/Texture.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/draw/Painter.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/VectorFile.h"
#include "platform/effect/Blur.h"
#include "platform/file/Bytes.h"

namespace platform {

TEST(Texture, FilesGiveBackWhatWasDrawn) {
    Bitmap picture(20, 10, Color{0.2f, 0.4f, 0.8f});
    Painter(picture).FillRect({0, 0, 10, 10}, Color::Red);
    const auto png = Bitmap::Decode(picture.ToPng());
    ASSERT_TRUE(png);
    EXPECT_EQ(png->Width(), 20);
    EXPECT_EQ(png->Row(5)[3], picture.Row(5)[3]);
    EXPECT_EQ(png->Row(5)[15], picture.Row(5)[15]);
    const auto jpeg = Bitmap::Decode(picture.ToJpeg());
    ASSERT_TRUE(jpeg);
    EXPECT_NEAR(jpeg->At(16, 5).b, 0.8f, 0.05f);

    Bitmap glass(2, 2, Color::Green.WithAlpha(0.4f));
    EXPECT_NEAR(Bitmap::Decode(glass.ToPng())->At(0, 0).a, 0.4f, 0.01f);
    EXPECT_NEAR(Bitmap::Decode(glass.ToPng())->At(0, 0).g, 1, 0.01f);
}

TEST(Texture, BrokenImagesBecomeAVisiblePlaceholder) {
    auto cut = Bitmap(50, 50, Color::Red).ToPng();
    cut.resize(cut.size() / 2);
    auto huge = Bitmap(2, 2, Color::Red).ToPng();
    huge[17] = huge[21] = 0x7F;  // 8 million pixels wide and high, says the header
    auto hugeJpeg = Bitmap(2, 2, Color::Red).ToJpeg();
    for (size_t i = 0; i + 9 < hugeJpeg.size(); ++i) {
        if (hugeJpeg[i] == 0xFF && hugeJpeg[i + 1] == 0xC0) std::fill_n(&hugeJpeg[i + 5], 4, 0xFF);
    }
    // Its first mark has no length. Who takes the next bytes for one finds a small frame
    // in the second comment.
    const auto wide = Bitmap(17000, 8).ToJpeg();
    std::vector<uint8_t> disguised{0xFF, 0xD8, 0xFF, 0x01, 0xFF, 0xFE, 0xFF, 0xF0};
    disguised.resize(65526);
    disguised.insert(disguised.end(), {0xFF, 0xFE, 0, 30});
    disguised.resize(65538);
    disguised.insert(disguised.end(), {0xFF, 0xC0, 0, 17, 8, 0, 2, 0, 2});
    disguised.resize(65558);
    disguised.insert(disguised.end(), wide.begin() + 2, wide.end());
    const std::vector<uint8_t> text{'h', 'e', 'l', 'l', 'o'};
    for (const auto& file : {std::vector<uint8_t>{}, text, cut, huge, hugeJpeg, disguised}) {
        const auto texture = Texture::FromBytes(file, "broken");
        EXPECT_TRUE(texture->IsPlaceholder()) << file.size();
        EXPECT_GT(texture->Width(), 0);
    }
    EXPECT_TRUE(Texture::FromFile("/no/such/file.png")->IsPlaceholder());
}

TEST(RenderTexture, IsMadeResizedCopiedAndReleased) {
    auto texture = New<RenderTexture>(640, 640, "Model");
    Painter(*texture).FillRect({0, 0, 320, 640}, Color::Red);
    const auto copy = texture->Copy(64, 32);
    EXPECT_EQ(copy->Width(), 64);
    EXPECT_EQ(copy->Picture().At(10, 16), Color::Red);
    EXPECT_EQ(copy->Picture().At(50, 16).a, 0);

    texture->Resize(640, 640);
    EXPECT_EQ(texture->Picture().At(10, 10), Color::Red) << "the same size is no reason to lose the picture";
    texture->Release();
    EXPECT_FALSE(texture->IsCreated());
    Bitmap picture(10, 10, Color::White);
    Painter(picture).DrawTexture(*texture, {0, 0, 10, 10});
    EXPECT_EQ(picture.At(5, 5), Color::White);

    const auto path = std::filesystem::temp_directory_path() / "RenderTextureTest.png";
    copy->Picture().Save(path);
    EXPECT_EQ(Texture::FromFile(path)->Width(), 64);
    std::filesystem::remove(path);
    EXPECT_THROW(copy->Picture().Save("/no/such/folder/picture.png"), IOException);
}

// A drawing is drawn anew for the size in which it is shown, so its edge stays sharp.
TEST(Texture, DrawingsAreSharpInAnySize) {
    const std::string_view svg =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><rect width="4" height="8" fill="#f00"/></svg>)";
    const auto texture = Texture::FromContent(BytesOf(svg), "half");
    ASSERT_EQ(texture->Width(), 8);
    Bitmap picture(200, 200, Color::White);
    Painter(picture).DrawTexture(*texture, {20, 20, 160, 160});
    EXPECT_EQ(picture.At(98, 100), Color::Red);
    EXPECT_EQ(picture.At(101, 100), Color::White);
    EXPECT_TRUE(
        Texture::FromContent(BytesOf("<svg width=\"900000\" height=\"9\">"), "wide")->IsPlaceholder());
    EXPECT_TRUE(Texture::FromBytes(BytesOf(svg), "from outside")->IsPlaceholder());
}

// Or each frame would make them all again.
TEST(Texture, KeepsAsManySizesAsAFrameHasPieces) {
    const auto path = std::filesystem::temp_directory_path() / "TextureTest.png";
    Bitmap(100, 100, Color::Red).Save(path);
    const auto texture = Texture::FromFile(path);
    std::filesystem::remove(path);
    for (int frame = 0; frame < 3; ++frame) {
        for (int width = 20; width < 40; ++width) {
            Rect part{0, 0, 100, 100};
            const auto source = texture->Source(part, 1, width, 20);
            if (frame == 2) EXPECT_EQ(source.pitch, width) << "it isn't scaled while it is drawn";
        }
    }
}

TEST(VectorFile, NamesWhatWouldNotBeDrawnWell) {
    const std::pair<const char*, const char*> cases[] = {
        {"<svg><path d=\"M1 1 L2 2\" stroke-dasharray=\"2 2\"/></svg>", ""},
        {"<svg>\n<path d=\"M1 1 L2 2 z\" stroke-dasharray=\"2 2\"/></svg>", "line 2"},
        {"<svg><g stroke-dasharray=\"2\"><g></g><circle r=\"2\"/></g></svg>", "line 1"},
        {"<svg><g stroke-dasharray=\"2\"></g><circle r=\"2\"/></svg>", ""},
        {"<svg><circle r='2' stroke-dasharray = '2'/></svg>", "line 1"},
        {"<svg><rect width=\"9\" style=\"fill:none; stroke-dasharray : 2,2\"/></svg>", "line 1"},
        {"<svg><g stroke-dasharray=\"2\"><circle style=\"stroke-dasharray:none\"/></g></svg>", ""},
        {"<svg><!-- <circle stroke-dasharray=\"2\"/> --></svg>", ""},
        {"<svg><text>Hello</text></svg>", "<text>"},
    };
    for (const auto& [file, mention] : cases) {
        const auto mistake = MistakeInVectorFile(file);
        EXPECT_EQ(mistake.empty(), !*mention) << file;
        EXPECT_NE(mistake.find(mention), std::string::npos) << mistake;
    }
}

TEST(Blur, MixesNeighboursAndKeepsWhatIsEven) {
    for (const float radius : {1.0f, 3.0f, 40.0f}) {
        Bitmap picture(120, 90, Color{0.5f, 0.25f, 1});
        Blur(picture, {0, 0, 120, 90}, radius);
        EXPECT_NEAR(picture.At(60, 45).r, 0.5f, 0.01f);
        for (int y = 0; y < 90; ++y) std::fill_n(picture.Row(y), 60, ToPixel(Color::Black));
        Blur(picture, {0, 0, 120, 45}, radius);
        EXPECT_GT(picture.At(59, 20).b, 0.1f) << radius;
        EXPECT_LT(picture.At(60, 20).b, 0.95f) << radius;
        EXPECT_EQ(picture.At(59, 60), Color::Black) << "outside of the area";
    }
}

TEST(SpriteSheet, GivesSpritesByTheNameInTheirAddress) {
    struct Case {
        std::string_view address, sheet, sprite;
    };
    const Case cases[] = {
        {"Image/Common[UI_CmnIcon02]", "Image/Common", "UI_CmnIcon02"},
        {"Image/a[1][b]", "Image/a[1]", "b"},
        {"Image/Common", "", ""},
        {"[b]", "", ""},
        {"a[]", "", ""},
        {"a]b[", "", ""},
    };
    for (const auto& [address, sheet, sprite] : cases) {
        const auto parsed = SpriteAddress::Parse(address);
        EXPECT_EQ(parsed.has_value(), !sheet.empty()) << address;
        if (!parsed) continue;
        EXPECT_EQ(parsed->sheet, sheet);
        EXPECT_EQ(parsed->sprite, sprite);
    }

    auto sheet = New<SpriteSheet>(New<Texture>(Bitmap(64, 32)));
    sheet->Add("coin", {32, 0, 32, 32});
    EXPECT_EQ(sheet->Find("coin")->Part(), (Rect{32, 0, 32, 32}));
    EXPECT_FALSE(sheet->Find("gem"));
}

}  // namespace platform
