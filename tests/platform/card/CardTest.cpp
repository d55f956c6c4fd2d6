#include "platform/card/Card.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <link.h>

#include "platform/camera/Camera.h"
#include "platform/camera/Material.h"
#include "platform/camera/RenderTarget.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/card/CardPass.h"
#include "platform/card/Gl.h"
#include "platform/draw/Font.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"
#include "platform/effect/PictureEffect.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/math/Mesh.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/MeshGraphic.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tests/support/TemporaryFolder.h"

// What the driver never gives back is no fault of the game's.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so\nleak:mesa\nleak:libLLVM\n"; }

namespace platform {

namespace {

// Otherwise it is gone before its leaks are looked at, and they have no name.
void KeepDriverLoaded() {
    const auto keep = [](dl_phdr_info* library, size_t, void*) {
        const std::string name = library->dlpi_name;
        if (name.find("_dri.so") != std::string::npos || name.find("mesa") != std::string::npos)
            dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
        return 0;
    };
    dl_iterate_phdr(keep, nullptr);
}

// A window that nobody sees, drawn by a card that the processor plays.
class CardTest : public testing::Test {
protected:
    CardTest() {
        File::WriteAllBytes(_folder / "settings.json", BytesOf(R"({"display": {"renderer": "card"}})"));
        if (!Window::Open({"Test", 540, 960}) || !Card::Current()) ADD_FAILURE() << "OpenGL ES 3 is missing";
        KeepDriverLoaded();
        Texture::SetWaiting(true);
        Screen::SetSize(540, 960);
    }
    ~CardTest() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        SetTemplateDresser(nullptr);
        Window::Close();
        Screen::SetSize(1280, 720);
    }

    // Eyes see small areas, not pixels: the largest difference of their mean colours, from 0 to 255.
    static int Difference(const Bitmap& a, const Bitmap& b) {
        constexpr int c_block = 8;
        int largest = 0;
        for (int top = 0; top + c_block <= a.Height(); top += c_block) {
            for (int left = 0; left + c_block <= a.Width(); left += c_block) {
                int sums[4] = {};
                for (int i = 0; i < c_block * c_block; ++i) {
                    const int x = left + i % c_block, y = top + i / c_block;
                    for (int part = 0; part < 4; ++part)
                        sums[part] += int(a.Row(y)[x] >> 8 * part & 255) - int(b.Row(y)[x] >> 8 * part & 255);
                }
                for (const int sum : sums) largest = std::max(largest, std::abs(sum) / (c_block * c_block));
            }
        }
        return largest;
    }

    // What there is now, drawn in memory and on the card.
    static int DifferenceOfScene() {
        Bitmap inMemory(Screen::Width(), Screen::Height());
        const auto onCard = New<RenderTexture>(Screen::Width(), Screen::Height());
        ScenePicture::Draw(inMemory);
        Card* card = Card::Current();
        if (card) card->drawCount = 0;
        ScenePicture::Draw(*onCard);
        if (card) card->Finish();
        EXPECT_LE(card ? card->drawCount : 0, c_mostDraws);
        return Difference(inMemory, onCard->Picture());
    }

    static int DifferenceOfThing(const char* address) {
        PlainLook::Install();
        const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetFieldOfView(40);
        camera->GetTransform()->SetPosition({0, 52, -13});
        camera->GetTransform()->SetEulerAngles({57, 0, 0});
        Instantiate(address);
        FrameLoop::RunFrames(3);
        return DifferenceOfScene();
    }

private:
    static constexpr int c_mostDraws = 100;
    test::TemporaryFolder _folder;
    test::Environment _display{"SDL_VIDEODRIVER", "offscreen"};
    test::Environment _settings{"GAME_SETTINGS", _folder / "settings.json"};
};

// A picture in which each place has a colour of its own.
Ref<Texture> ColorField() {
    Bitmap picture(64, 64);
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 64; ++x) picture.Row(y)[x] = 0xff000000u | Pixel(4 * x) << 16 | Pixel(4 * y) << 8;
    }
    return New<Texture>(std::move(picture));
}

constexpr int c_unseen = 3;
constexpr int c_unseenAtEdges = 12;  // a line one pixel beside another

}  // namespace

TEST_F(CardTest, ScreensLookAsInMemory) {
    PlainLook::Install();
    const auto canvas = Canvas::Create("Canvas");
    canvas->GetSceneObject()->AddComponent<CanvasScaler>()->SetReferenceResolution({1080, 1920});
    int count = 0;
    for (const auto& file : Directory::GetFiles("content/Samples/Screens", "*.json", false)) {
        const std::string name(Path::NameOnly(file));
        const auto screen = Instantiate("Samples/Screens/" + name, canvas->GetSceneObject());
        FrameLoop::RunFrames(3);
        EXPECT_LE(DifferenceOfScene(), c_unseen) << name;
        DestroyNow(screen);
        ++count;
    }
    EXPECT_GT(count, 20);
}

TEST_F(CardTest, AFightLooksAsInMemory) {
    EXPECT_LE(DifferenceOfThing("Samples/Things/fight"), c_unseenAtEdges);
}
TEST_F(CardTest, TheSeaLooksAsInMemory) {
    EXPECT_LE(DifferenceOfThing("Samples/Things/sea_map"), c_unseenAtEdges);
}

TEST_F(CardTest, WhatLiesFlatOnTheGroundIsSeen) {
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform()->SetPosition({0, 40, -12});
    camera->GetTransform()->SetEulerAngles({70, 0, 0});
    const auto ground = SceneObject::Create("Ground")->AddComponent<Renderer>();
    ground->SetShape(PlainShape::Ground);
    ground->SetColor(Color::Green);
    ground->GetTransform()->SetLocalScale({21, 1, 21});
    const auto tile = SceneObject::Create("Tile")->AddComponent<Renderer>();
    tile->SetShape(std::make_shared<SolidShape>(SolidShape::Turned({{0, 0}, {5, 0}, {5.3f, -0.2f}}, 24)));
    tile->SetColor(Color::Red);
    EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges);
}

TEST_F(CardTest, MaterialsDoTheSameToPictures) {
    const struct {
        const char* name;
        std::vector<std::pair<const char*, float>> values;
    } c_effects[] = {
        {"plain", {{"_Gauge", 1}}},
        {"scroll",
         {{"_SpeedX", 0}, {"_OffsetX", 0.3f}, {"_OffsetY", 0.6f}, {"_TilingX", 2}, {"_TilingY", 3}}},
        {"wave", {{"_WaveSize", 0.5f}, {"_WaveIntensity", 0.1f}, {"_WaveLine", 0.3f}}},
        {"wipe", {{"_Value", 0.4f}}},
        {"stripe", {{"_Size", 0.2f}, {"_Center", 0.1f}, {"_Rotation", 30}, {"_Smooth", 0.2f}}},
        {"focus",
         {{"_BlurStrength", 2}, {"_ForcusSize", 0.3f}, {"_ShadowSize", 0.4f}, {"_Saturation", 0.5f}}},
    };
    const auto canvas = Canvas::Create("Canvas")->GetSceneObject();
    const auto texture = ColorField();
    for (const float angle : {0.0f, 20.0f}) {
        for (const auto& effect : c_effects) {
            const auto image = SceneObject::Create(effect.name, canvas)->AddComponent<RawImage>();
            image->GetRectangle()->SetSizeDelta({320, 480});
            image->GetTransform()->SetEulerAngles({0, 0, angle});
            image->SetTexture(texture);
            const auto material = New<Material>();
            for (const auto& [property, value] : effect.values) material->SetFloat(property, value);
            image->SetMaterial(material);
            EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges) << effect.name << " turned by " << angle;
            DestroyNow(image->GetSceneObject());
        }
    }
}

// With all that belongs to a plate: its shadow, its edge and its gleam turn with it.
TEST_F(CardTest, PanelsThatTurnLookAsInMemory) {
    const auto panel =
        SceneObject::Create("Panel", Canvas::Create("Canvas")->GetSceneObject())->AddComponent<Image>();
    panel->GetRectangle()->SetSizeDelta({200, 420});
    const PlateStyle framed{.cornerRadius = 40,
                            .borderWidth = 12,
                            .borderColor = Color::Blue,
                            .shadow = 60,
                            .bottom = Color::Red,
                            .shadowColor = Color::Yellow,
                            .shine = 0.6f};
    PlateStyle raised = framed;
    raised.borderBottom = Color::Green;
    raised.edge = 8;
    raised.lip = 16;
    for (const auto& plate : {framed, raised}) {
        panel->SetPlate(plate);
        for (const Vector3 turn : {Vector3{0, 0, 35}, {0, 0, -80}, {0, 60, 20}, {0, 180, 0}, {0, 89, 5}}) {
            panel->GetTransform()->SetEulerAngles(turn);
            EXPECT_LE(DifferenceOfScene(), c_unseen) << turn.y << ", " << turn.z;
        }
    }
}

TEST_F(CardTest, ASheenWandersOverWhatItsMaskMarks) {
    Time::UseVirtualTime(true);
    const auto image =
        SceneObject::Create("Image", Canvas::Create("Canvas")->GetSceneObject())->AddComponent<Image>();
    image->GetRectangle()->SetSizeDelta({400, 400});
    image->SetSprite(New<Sprite>(ColorField()));
    Bitmap leftHalf(64, 64);
    for (int y = 0; y < 64; ++y) std::fill_n(leftHalf.Row(y), 32, 0xffffffffu);
    const auto mask = New<Texture>(std::move(leftHalf));
    const auto material = New<Material>();
    material->SetTexture("_MaskMap", mask);
    const auto partsOf = [] {
        Bitmap all(Screen::Width(), Screen::Height());
        ScenePicture::Draw(all);
        return std::pair(all.Part(80, 290, 180, 380), all.Part(280, 290, 180, 380));
    };
    const auto plain = partsOf();
    image->SetMaterial(material);
    material->SetFloat("_MaskReflectionIntensity", 1);
    int lit = 0, resting = 0;
    for (int i = 0; i < 20; ++i) {
        FrameLoop::RunFrame(0.5f);
        const auto seen = partsOf();
        const int difference = Difference(seen.first, plain.first);
        lit += difference > 40;
        resting += difference == 0;
        EXPECT_EQ(Difference(seen.second, plain.second), 0);
        EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges);
    }
    EXPECT_GE(lit, 8);
    EXPECT_GE(resting, 2);
    Time::UseVirtualTime(false);
}

// Letters that a graphic places itself come from the font's page, which grows while others are written.
TEST_F(CardTest, LettersOfMeshesAreSeen) {
    struct Letters final : MeshGraphic {
        Ptr<Texture> MainTexture() const override { return Font::Default()->GetTexture(); }
        void BuildMesh(MeshBuilder& mesh) override {
            Font::Default()->RequestCharacters(text, 60);
            float x = 0;
            for (const char character : text) {
                const auto info = *Font::Default()->GetCharacter(character, 60);
                const auto at = [&](float right, float up, Vector2 uv) {
                    return MeshVertex{{x + right, up}, uv, Color32(Color::Red)};
                };
                mesh.AddQuad(std::array{
                    at(info.minX, info.minY, info.uvBottomLeft), at(info.maxX, info.minY, info.uvBottomRight),
                    at(info.maxX, info.maxY, info.uvTopRight), at(info.minX, info.maxY, info.uvTopLeft)});
                x += info.advance;
            }
        }
        std::string text = "Ahoy";
    };
    const auto letters =
        SceneObject::Create("Letters", Canvas::Create("Canvas")->GetSceneObject())->AddComponent<Letters>();
    const auto isRed = [] {
        const auto picture = New<RenderTexture>(Screen::Width(), Screen::Height());
        ScenePicture::Draw(*picture);
        int count = 0;
        for (int y = 0; y < Screen::Height(); ++y) {
            for (int x = 0; x < Screen::Width(); ++x)
                count += picture->Picture().At(x, y).r > .9f && picture->Picture().At(x, y).g < .1f;
        }
        return count > 500;
    };
    EXPECT_TRUE(isRed());
    EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges);
    letters->text = "Quick";
    letters->MarkMeshDirty();
    EXPECT_TRUE(isRed());
    EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges);
}

TEST_F(CardTest, WhatIsDrawnThereGetsSoftAndSmallAsInMemory) {
    const auto onCard = New<RenderTexture>(256, 256), shown = New<RenderTexture>(300, 300);
    const auto middle = [&](const auto& draw) {
        Painter painter(*shown);
        painter.Clear(Color::Clear);
        draw(painter);
        return shown->Picture().At(16, 128);
    };
    Painter painter(*onCard);
    painter.Clear(Color::White);
    for (float x = 8; x < 256; x += 16) painter.FillRect({x, 0, 8, 256}, Color::Black);
    const Color soft = middle([&](Painter& to) {
        const PictureEffect effect{.softness = 5, .focusSize = -1};
        to.DrawTexture(*onCard, {0, 0, 256, 256}, {0, 0, 1, 1}, Color::White, effect);
    });
    EXPECT_NEAR(soft.r, 0.5f, 0.05f);

    // Much smaller along one side only.
    Painter(*onCard).Clear(Color::Red);
    EXPECT_EQ(middle([&](Painter& to) { to.DrawTexture(*onCard, {0, 0, 32, 2000}); }), Color::Red);
    Painter(*onCard).Clear(Color::Green);
    EXPECT_EQ(
        middle([&](Painter& to) {
            to.DrawSprite(*New<Sprite>(onCard), {0, 0, 32, 300}, Color::White, 1, {FillMethod::Radial, 0.9f});
        }),
        Color::Green);
}

TEST_F(CardTest, BlurAndCopiesAreTheSame) {
    const auto texture = ColorField();
    const Rect place{40, 60, 130, 90};
    const auto small = New<RenderTexture>(50, 40), smallOnCard = New<RenderTexture>(50, 40);
    for (const float radius : {0.0f, 1.0f, 6.0f, 40.0f}) {
        Bitmap picture(200, 160, Color::White);
        const auto onCard = New<RenderTexture>(200, 160);
        Painter(*onCard).Clear(Color::White);
        RenderTarget target(picture), targetOnCard(*onCard);
        for (auto* each : {&target, &targetOnCard}) {
            each->Paint().DrawTexture(*texture, place);
            each->Blur(radius);
        }
        EXPECT_LE(Difference(picture, onCard->Picture()), c_unseen) << "radius " << radius;

        target.CopyTo(*small);
        targetOnCard.CopyTo(*smallOnCard);
        EXPECT_LE(Difference(small->Picture(), smallOnCard->Picture()), c_unseenAtEdges)
            << "radius " << radius;
        targetOnCard.Replace(*smallOnCard);
        target.Replace(*small);
        EXPECT_LE(Difference(picture, onCard->Picture()), c_unseenAtEdges) << "radius " << radius;
    }
}

TEST_F(CardTest, WhatCanBeTappedHasTheSameOutline) {
    SceneObject::Create("Camera")->AddComponent<Camera>()->GetTransform()->SetPosition({0, 0, -5});
    const auto ball = SceneObject::Create("Ball")->AddComponent<Renderer>();
    ball->SetShape(PlainShape::Sphere);
    ball->SetColor(Color::Blue);
    ball->GetSceneObject()->SetLayer(Layers::Outline);
    EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges);
}

// The light on the ground, and a fan that gets another mesh with each skill.
TEST_F(CardTest, AimingLooksAsInMemory) {
    PlainLook::Install();
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform()->SetPosition({0, 14, -5});
    camera->GetTransform()->SetEulerAngles({70, 0, 0});
    Instantiate("Things/Effects/reach")->GetTransform()->SetLocalScale({3, 1, 3});
    const auto fan = SceneObject::Create("Fan");
    fan->GetTransform()->SetPosition({0, 0.2f, 0});
    fan->AddComponent<Renderer>()->SetColor(Color::Yellow.WithAlpha(0.5f));
    const auto mesh = fan->AddComponent<MeshHolder>();
    const auto sector = [](float width) {
        return New<Mesh>("Fan", std::vector<Vector3>{{}, {-width, 0, 4}, {width, 0, 4}},
                         std::vector{0, 1, 2});
    };
    for (const float width : {1.0f, 3.0f}) {
        mesh->SetMesh(sector(width));
        EXPECT_LE(DifferenceOfScene(), c_unseenAtEdges) << width;
    }
}

TEST_F(CardTest, AShapeIsSeenWhoseOwnerHasGone) {
    const auto target = New<RenderTexture>(64, 64);
    Painter(*target).Clear(Color::Black);
    SolidPainter painter;
    painter.Begin(*target, {0, 0, 64, 64}, OrthographicProjection(1, 1, 0.1f, 10), {});
    auto shape = std::make_unique<SolidShape>(SolidShape::Quad());
    Matrix4x4 ahead = Matrix4x4::Identity;
    ahead.m[2][3] = 5;
    painter.Draw(*shape, ahead, Color::White.WithAlpha(0.5f), 1);
    shape = nullptr;
    EXPECT_GT(target->Picture().At(32, 32).r, 0.4f);
}

TEST_F(CardTest, ALostContextIsBuiltAnewAndACardThatKeepsFailingIsLeftAlone) {
    const auto image =
        SceneObject::Create("Image", Canvas::Create("Canvas")->GetSceneObject())->AddComponent<RawImage>();
    image->GetRectangle()->SetSizeDelta({400, 400});
    const auto texture = ColorField();
    image->SetTexture(texture);
    Screen::SetSize(200, 200);
    for (int i = 0; i < 100; ++i) ScenePicture::ShowInWindow();

    const auto lose = [] { gl.GetError = [] { return 0x0507u; }; };  // GL_CONTEXT_LOST
    const auto before = Card::Current()->Context();
    lose();
    ScenePicture::ShowInWindow();
    ASSERT_TRUE(Card::Current());
    EXPECT_NE(Card::Current()->Context(), before);
    EXPECT_LE(DifferenceOfScene(), c_unseen);

    lose();
    ScenePicture::ShowInWindow();
    EXPECT_FALSE(Card::Current());
    EXPECT_TRUE(Window::IsOpen());
    ScenePicture::ShowInWindow();
    EXPECT_EQ(DifferenceOfScene(), 0);
}

TEST_F(CardTest, WhatWasDrawnOnceOutlivesTheContext) {
    const auto drawn = New<RenderTexture>(32, 32);
    Painter(*drawn).Clear(Color::Red);
    Screen::SetSize(100, 100);
    for (int i = 0; i < 100; ++i) ScenePicture::ShowInWindow();
    const auto before = Card::Current()->Context();
    gl.GetError = [] { return 0x0507u; };
    gl.ReadPixels = [](int, int, int, int, GLenum, GLenum, void*) {};
    ScenePicture::ShowInWindow();
    ASSERT_TRUE(Card::Current());
    EXPECT_NE(Card::Current()->Context(), before);
    EXPECT_EQ(drawn->Picture().At(5, 5), Color::Red);
    const auto shown = New<RenderTexture>(32, 32);
    Painter(*shown).DrawTexture(*drawn, {0, 0, 32, 32});
    EXPECT_EQ(shown->Picture().At(5, 5), Color::Red);
}

TEST_F(CardTest, ACardThatRefusesAShaderIsLeftAfterTheFrame) {
    const auto image =
        SceneObject::Create("Image", Canvas::Create("Canvas")->GetSceneObject())->AddComponent<RawImage>();
    image->GetRectangle()->SetSizeDelta({400, 400});
    const auto texture = ColorField();
    image->SetTexture(texture);
    const auto material = New<Material>();
    material->SetFloat("_Value", 0.5f);
    image->SetMaterial(material);
    Screen::SetSize(200, 200);
    const auto drawn = New<RenderTexture>(32, 32);
    Painter(*drawn).Clear(Color::Red);

    gl.GetShaderiv = [](unsigned, GLenum, int* isFine) { *isFine = 0; };
    ScenePicture::ShowInWindow();
    EXPECT_FALSE(Card::Current());
    EXPECT_TRUE(Window::IsOpen());
    EXPECT_EQ(drawn->Picture().At(5, 5), Color::Red);
    ScenePicture::ShowInWindow();
    EXPECT_EQ(DifferenceOfScene(), 0);
}

TEST_F(CardTest, AWiderWindowShowsThePictureInItsMiddle) {
    const auto picture = New<RenderTexture>(20, 20);
    Painter(*picture).Clear(Color::Red);
    Card::Current()->ShowInWindow(*picture, 60, 20, {20, 0, 20, 20}, Color::Blue);
    std::vector<Color32> row(60), expected(60, Color::Blue);
    std::fill_n(expected.begin() + 20, 20, Color::Red);
    gl.ReadPixels(0, 10, 60, 1, GL_RGBA, GL_UNSIGNED_BYTE, row.data());
    EXPECT_TRUE(row == expected);
}

TEST_F(CardTest, WithoutACardTheWindowIsDrawnInMemory) {
    const test::Environment display("SDL_VIDEODRIVER", "dummy");
    EXPECT_TRUE(Window::Open({"Test", 320, 200}));
    EXPECT_FALSE(Card::Current());
    ScenePicture::ShowInWindow();
}

TEST_F(CardTest, WhatIsDrawnOnTheCardCanBeReadChangedAndDrawnOn) {
    const auto picture = New<RenderTexture>(32, 32);
    Painter(*picture).Clear(Color::Red);
    EXPECT_EQ(picture->Picture().At(5, 5), Color::Red);
    picture->Canvas().Fill(Color::Green);
    Painter(*picture).FillRect({0, 0, 16, 32}, Color::Blue);
    EXPECT_EQ(picture->Picture().At(5, 5), Color::Blue);
    EXPECT_EQ(picture->Picture().At(20, 5), Color::Green);

    Bitmap inMemory(64, 64);  // shows it as well
    Painter(inMemory).DrawTexture(*picture, {0, 0, 64, 64});
    EXPECT_EQ(inMemory.At(10, 10), Color::Blue);
    picture->Resize(8, 8);
    EXPECT_EQ(picture->Picture().At(5, 5), Color::Clear);
}

TEST_F(CardTest, TheAtlasGrowsAndIsCleaned) {
    const auto target = New<RenderTexture>(256, 256);
    const auto& pictures = CardPictures::Instance();
    const int size = pictures.AtlasSize();
    std::vector<Ref<Texture>> all;
    // Far more than fit at first; in the end only some are shown.
    for (int i = 0; i < 60; ++i) all.push_back(New<Texture>(Bitmap(300, 300, {float(i) / 60, 1, 0})));
    const auto show = [&](size_t i) {
        Painter(*target).DrawTexture(*all[i], {0, 0, 256, 256});
        return target->Picture().At(100, 100).r * 60;
    };
    for (size_t i = 0; i < all.size(); ++i) EXPECT_NEAR(show(i), i, 0.2);
    EXPECT_GT(pictures.AtlasSize(), size);
    EXPECT_NEAR(show(0), 0, 0.2);
}

}  // namespace platform
