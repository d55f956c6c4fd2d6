#include "platform/look/PlainLook.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "platform/camera/ScenePicture.h"
#include "platform/content/SpriteAtlas.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/look/LayoutFile.h"
#include "platform/look/PlainWidgets.h"
#include "platform/look/TextPictures.h"
#include "platform/object/Implements.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "platform/widget/Slider.h"
#include "platform/widget/Toggle.h"
#include "platform/window/Screen.h"
#include "tests/support/HeardLog.h"
#include "tests/support/Player.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {

// In the game it sounds when the button beside it is tapped.
class UIButtonSePlayer final : public Component {
public:
    Serialized<std::string> cueName{"cueName"};
};
static const ComponentType<UIButtonSePlayer> s_buttonSound;

namespace {

class Cabin final : public Component {
public:
    Serialized<Button> doorButton{"doorButton"};
    Serialized<SceneObject> lamp{"lamp"};
    Serialized<std::vector<Label>> bunks{"bunks"};
    Serialized<float> width{"width", 2.0f};
    Serialized<Color> paint{"paint", Color::White};
};
const Template<Cabin> s_cabin{"Test/UI_Layout_Cabin"};

class LookTest : public testing::Test {
protected:
    LookTest() : canvas(Canvas::Create("Canvas")) {
        PlainLook::Install();
        const auto events = SceneObject::Create("EventSystem");
        events->AddComponent<EventSystem>();
        events->AddComponent<PointerInput>();
    }
    ~LookTest() override {
        EngineScene::EndAll();
        SetTemplateDresser(nullptr);
    }
    Ptr<Canvas> canvas;
};

}  // namespace

TEST(PlainWidgets, FieldNamesBecomeReadable) {
    const std::pair<const char*, const char*> cases[] = {
        {"tapButton", "Tap"},
        {"_titleText", "Title"},
        {"UI_Layout_GachaTop", "Gacha top"},
        {"SRImage", "SR"},
        {"tabButtons 2", "Tab 2"},
        {"button", "Button"},
        {"HPGauge", "HP gauge"},
        {"", ""},
    };
    for (const auto& [name, readable] : cases) EXPECT_EQ(ReadableName(name), readable);
}

TEST_F(LookTest, EveryFieldOfAPlainTemplateIsThereAndCanBeUsed) {
    test::Player player;
    const auto cabin = Instantiate<Cabin>("Test/UI_Layout_Cabin", canvas->GetSceneObject());
    int opened = 0;
    cabin->doorButton->Clicked().Subscribe([&] { ++opened; });
    ASSERT_TRUE(cabin->lamp);
    ASSERT_EQ(cabin->bunks.size(), 3u);
    player.Tap("Door");
    EXPECT_EQ(opened, 1);
    EXPECT_TRUE(player.Sees("Bunk 2"));
}

// The sample has one of every widget, text feature, animation and layout.
TEST_F(LookTest, TheSampleScreenPlays) {
    test::Player player;
    std::filesystem::create_directories("build/pictures");
    for (const std::string address : {"Samples/UI_Layout_Harbour", "Samples/UI_Layout_HarbourPlain"}) {
        const auto screen = Instantiate(address, canvas->GetSceneObject());
        player.Wait(0.5f);
        const auto volume = screen->GetComponentInChildren<Slider>();
        player.Drag("volumeSlider/Track", {30, 0});
        EXPECT_GT(volume->Value(), 0.5f);
        player.Type("nameInput", "Ann 船");
        EXPECT_TRUE(player.Sees("Ann 船"));
        EXPECT_FALSE(player.Sees("salutes"));
        player.Drag("crewList", {0, 60});
        EXPECT_FALSE(player.Sees("salutes")) << "the finger moved the list";
        player.Tap("ハル");
        EXPECT_TRUE(player.Sees("ハル salutes."));
        player.TakePicture("build/pictures/" + address.substr(8) + ".png");
        DestroyNow(screen);
    }
}

TEST_F(LookTest, ALayoutFileSetsWhatItNames) {
    const char* layout = R"({"values": {"width": 3.5, "paint": "#ff8800"}, "children": [
        {"field": "doorButton", "place": {"anchor": "top right", "size": [120, 40], "position": [-10, -20]}, "text": "Open"},
        {"field": "bunks", "text": "Upper"}, {"field": "bunks", "text": "Lower"},
        {"widget": "ParticleSystem", "place": {"anchors": [0.25, 0, 0.5, 1]}, "values": {"bursts": [{"time": 2, "count": 7}]}}]})";
    const auto root = SceneObject::Create("Cabin", canvas->GetSceneObject());
    const auto cabin = root->AddComponent<Cabin>();
    ASSERT_TRUE(ApplyLayout(layout, "cabin.json", *root));
    EXPECT_EQ(cabin->width, 3.5f);
    EXPECT_EQ(cabin->paint.Get(), Color(1, 0x88 / 255.0f, 0));
    ASSERT_EQ(cabin->bunks.size(), 2u);
    EXPECT_EQ(cabin->bunks[1]->Text(), "Lower");
    EXPECT_EQ(cabin->bunks[1]->Name(), "bunks 2") << "as in the plain look";
    const auto door = RectangleOf(*cabin->doorButton);
    EXPECT_EQ(door->Size(), (Vector2{120, 40}));
    EXPECT_EQ(door->AnchorMin(), Vector2::One);
    EXPECT_EQ(door->AnchoredPosition(), (Vector2{-10, -20}));
    const auto smoke = root->GetComponentInChildren<ParticleSystem>();
    EXPECT_EQ(RectangleOf(*smoke)->AnchorMax(), (Vector2{0.5f, 1}));
    ASSERT_EQ(smoke->Bursts().size(), 1u);
    EXPECT_EQ(smoke->Bursts()[0].count, 7);
}

// Parts and their users may write their keys in any order, and leave out what stays as it was.
TEST_F(LookTest, APartIsWrittenOnceAndVaried) {
    const test::TemporaryFolder folder;
    const test::Environment content("GAME_CONTENT_FOLDER", folder / "");
    const auto write = [&](const std::string& name, const char* text) {
        File::WriteAllBytes(folder / (name + ".json"), BytesOf(text));
    };
    write("plate",
          R"({"with": {"paint": "#00ff00", "sign": "!"}, "color": "$paint", "plate": {"radius": 9, "lip": 4},
        "place": {"anchor": "top", "position": [0, -20], "size": [100, 50]},
        "change": {"Caption": {"text": "$sign"}}, "children": [{"name": "Lamp", "children": [{"name": "Wick", "widget": "Label"}]}]})");
    write("large", R"({"place": {"size": [300, 50]}, "plate": {"lip": 8}, "like": "plate"})");
    write("circle", R"({"like": "circle"})");
    std::string heard;
    const auto listener = New<::test::HeardLog>(heard);
    Log::SetHandler(listener);
    const auto root = SceneObject::Create("Cabin", canvas->GetSceneObject());
    const auto cabin = root->AddComponent<Cabin>();
    ApplyLayout(R"({"children": [
        {"field": "doorButton", "change": {"Wick": {"text": "lit", "field": "bunks"}}, "like": "large", "with": {"paint": "#ff0000"}}]})",
                "cabin.json", *root);
    const auto door = cabin->doorButton->GetSceneObject();
    const auto image = door->GetComponent<Image>();
    EXPECT_EQ(image->GetColor(), Color(1, 0, 0));
    EXPECT_EQ(image->Plate().cornerRadius, 9);
    EXPECT_EQ(image->Plate().lip, 8);
    EXPECT_EQ(RectangleOf(*door)->Size(), (Vector2{300, 50}));
    EXPECT_EQ(RectangleOf(*door)->AnchoredPosition(), (Vector2{0, -20}));
    EXPECT_EQ(door->GetComponentInChildren<Label>()->Text(), "!");
    ASSERT_EQ(cabin->bunks.size(), 1u);
    EXPECT_EQ(cabin->bunks[0]->Text(), "lit");
    EXPECT_EQ(heard, "");

    ApplyLayout(R"({"like": "circle", "children": [{"like": "nowhere"}, {"change": {"Wick": "?"}}]})",
                "x.json", *root);
    Log::SetHandler(nullptr);
    for (const char* mistake : {"like itself", "no part \"nowhere\"", "called \"Wick\""})
        EXPECT_NE(heard.find(mistake), std::string::npos) << heard;
}

TEST_F(LookTest, WhatAFileDoesNotNameStaysAsThePartHasIt) {
    const test::TemporaryFolder folder;
    const test::Environment content("GAME_CONTENT_FOLDER", folder / "");
    File::WriteAllBytes(folder / "row.json", BytesOf(R"({"with": {"rim": "#00ff00", "paint": "$rim"},
        "color": "$paint", "fill": {"radial": true, "amount": 0.5, "fromEnd": true},
        "layout": {"kind": "Horizontal", "spacing": 9, "padding": [1, 2, 3, 4], "expandHeight": true}})"));
    const auto root = SceneObject::Create("Root", canvas->GetSceneObject());
    ApplyLayout(R"({"children": [
        {"like": "row", "layout": {"spacing": 20}, "fill": {"amount": 0.25}},
        {"like": "row", "layout": {"kind": "Grid", "columns": 3}, "fill": {"vertical": true}, "with": {"rim": "#ff0000"}}]})",
                "rows.json", *root);
    const auto first = root->Child(0), second = root->Child(1);
    const auto row = first->GetComponent<HorizontalLayout>();
    ASSERT_TRUE(row);
    EXPECT_EQ(row->Spacing(), 20);
    EXPECT_EQ(row->GetPadding(), (Padding{1, 2, 3, 4}));
    EXPECT_TRUE(row->IsExpanded(LayoutAxis::Vertical));
    const auto& fill = first->GetComponent<Image>()->Fill();
    EXPECT_EQ(fill.method, FillMethod::Radial);
    EXPECT_EQ(fill.amount, 0.25f);
    EXPECT_TRUE(fill.fromEnd);
    EXPECT_EQ(first->GetComponent<Image>()->GetColor(), Color::Green);
    EXPECT_EQ(second->GetComponents<LayoutGroup>().size(), 1u);
    EXPECT_EQ(second->GetComponent<GridLayout>()->ConstraintCount(), 3);
    EXPECT_EQ(second->GetComponent<Image>()->Fill().method, FillMethod::Vertical);
    EXPECT_EQ(second->GetComponent<Image>()->GetColor(), Color::Red);
}

TEST_F(LookTest, SharedPartsAreWithoutMistakesAndWork) {
    std::string heard;
    const auto listener = New<::test::HeardLog>(heard);
    for (const std::string folder : {"content/Parts", "content/Samples/Screens"}) {
        for (const auto& file : Directory::GetFiles(folder, "*.json")) {
            Log::SetHandler(listener);
            const std::string address(Path::WithoutExtension(file.substr(8)));
            const auto part = Instantiate(address, canvas->GetSceneObject());
            Log::SetHandler(nullptr);
            EXPECT_EQ(std::exchange(heard, ""), "") << file;
            DestroyNow(part);
        }
    }
    test::Player player;
    const auto screen = Instantiate("Samples/Screens/parts_more", canvas->GetSceneObject());
    RectangleOf(*screen)->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    RectangleOf(*screen)->SetSizeDelta({1080, 1920});
    screen->GetTransform()->SetLocalScale(Vector3::One * (720 / 1920.0f));
    player.Drag("slider/Bar/Knob", {60, 0});
    EXPECT_GT(screen->GetComponentInChildren<Slider>()->Value(), 0.1f);
    player.Tap("switch");
    EXPECT_TRUE(screen->GetComponentInChildren<Toggle>()->IsOn());
    player.Type("input", "Mira");
    EXPECT_TRUE(player.Sees("Mira"));
}

TEST_F(LookTest, TogglesBelowAGroupAreOnOneAtATime) {
    const auto root = SceneObject::Create("Tabs", canvas->GetSceneObject());
    ApplyLayout(R"({"children": [{"widget": "ToggleGroup", "children": [
        {"widget": "Toggle", "values": {"isOn": true}}, {"widget": "Toggle"}]}]})",
                "tabs.json", *root);
    const auto toggles = root->GetComponentsInChildren<Toggle>();
    ASSERT_EQ(toggles.size(), 2u);
    toggles[1]->SetOn(true);
    EXPECT_FALSE(toggles[0]->IsOn());
}

TEST_F(LookTest, APlayerSeesOnlyWhatTheListShows) {
    test::Player player;
    const auto root = SceneObject::Create("Crew", canvas->GetSceneObject());
    ApplyLayout(R"({"place": {"size": [200, 100]}, "mask": true, "children": [
        {"name": "Mira", "widget": "Button", "place": {"size": [200, 50]}},
        {"name": "Tomas", "widget": "Button", "place": {"size": [200, 50], "position": [0, -100]}},
        {"name": "Anne", "widget": "Button", "place": {"size": [200, 50]}, "active": false}]})",
                "crew.json", *root);
    EXPECT_TRUE(player.Sees("Mira"));
    EXPECT_FALSE(player.Sees("Tomas"));
    EXPECT_NONFATAL_FAILURE(player.Tap("Tomas"), "outside what 'Crew' shows");
    EXPECT_NONFATAL_FAILURE(player.Tap("Anne"), "'Anne' is not active");
    EXPECT_NONFATAL_FAILURE(player.Tap("Nobody"), "on the screen: 'Mira'");
}

TEST(TextPicture, IsBuiltInOrABadge) {
    const auto coin = TextPicture("UI_CmnIcon01"), badge = TextPicture("UI_Mark_Green");
    ASSERT_TRUE(coin);
    ASSERT_TRUE(badge);
    const auto file = Bitmap::Decode(File::ReadAllBytes("content/builtin/TextIcon/UI_CmnIcon01.png"));
    ASSERT_TRUE(file);
    EXPECT_EQ(coin->GetTexture()->Picture().At(32, 10), file->At(32, 10));
    const Color edge = badge->GetTexture()->Picture().At(32, 8);
    EXPECT_GT(edge.g, edge.r);
    EXPECT_EQ(TextPicture("UI_Mark_Green"), badge);
}

TEST_F(LookTest, APictureMayHaveEdgesAndParts) {
    const test::TemporaryFolder folder;
    const test::Environment content("GAME_CONTENT_FOLDER", folder / "");
    Bitmap(40, 20, Color::Red).Save(folder / "frame.png");
    File::WriteAllBytes(
        folder / "frame.sprites.json",
        BytesOf(R"({"border": [1, 2, 3, 4], "sprites": {"Left": {"part": [0, 0, 10, 20]}}})"));
    std::string heard;
    const auto listener = New<::test::HeardLog>(heard);
    Log::SetHandler(listener);
    const auto root = SceneObject::Create("Root", canvas->GetSceneObject());
    ApplyLayout(R"({"children": [{"image": "frame"}, {"image": "frame[Left]"}, {"image": "frame[Right]"}]})",
                "x.json", *root);
    Log::SetHandler(nullptr);
    const auto images = root->GetComponentsInChildren<Image>();
    ASSERT_EQ(images.size(), 3u);
    EXPECT_EQ(images[0]->GetSprite()->Border().top, 3);
    EXPECT_EQ(images[1]->GetSprite()->Size(), (Vector2{10, 20}));
    EXPECT_EQ(images[2]->GetSprite()->Size(), (Vector2{40, 20}));
    EXPECT_NE(heard.find("no part \"Right\""), std::string::npos) << heard;
}

TEST_F(LookTest, AnAtlasMayComeLaterThanItsImage) {
    SpriteAtlas::Receiver waiting;
    const auto listening = SpriteAtlas::Requested().Subscribe(
        [&](const std::string& name, const SpriteAtlas::Receiver& receiver) {
            EXPECT_EQ(name, "Treasures");
            waiting = receiver;
        });
    const auto image = SceneObject::Create("Coin", canvas->GetSceneObject())->AddComponent<Image>();
    ApplyLayout(R"({"image": "Treasures[Gold]"})", "coin.json", *image->GetSceneObject());
    ASSERT_TRUE(waiting);
    const auto atlas = New<SpriteAtlas>();
    const auto gold = atlas->Sprites["Gold"] = New<Sprite>(New<Texture>(Bitmap(2, 2), "Gold"), "Gold");
    waiting(atlas);
    EXPECT_EQ(image->GetSprite(), gold);
    DestroyNow(image->GetSceneObject());
    waiting(atlas);
}

TEST_F(LookTest, ALayoutWithoutMeasureStaysWithinBounds) {
    std::string many = R"({"children": [{})", deep = "{\"" + std::string(100000, 'a') + "\": [0";
    for (int i = 0; i < 20000; ++i) many += ",{}", deep += ",0";
    const auto root = SceneObject::Create("Root", canvas->GetSceneObject());
    EXPECT_TRUE(ApplyLayout(many + "]}", "many.json", *root));
    EXPECT_EQ(root->ChildCount(), 10000u);
    EXPECT_FALSE(ApplyLayout(deep + "]}", "deep.json", *root));
}

TEST_F(LookTest, AMistakeInALayoutFileIsNamedWithItsLine) {
    struct Case {
        const char *text, *line, *mention;
    };
    const Case cases[] = {
        {"{\n\"colour\": \"red\"}", ":2: ", "colour"},
        {"{\"place\": {\n\n\"ancor\": \"top\"}}", ":3: ", "ancor"},
        {"{\"place\": {\"anchor\": \"upstairs\"}}", ":1: ", "upstairs"},
        {"{\"children\": [\n{},\n{\"field\": \"window\"}]}", ":3: ", "window"},
        {"{\"children\": [\n{\"widget\": \"Parrot\"}]}", ":2: ", "Parrot"},
        {"{\"children\": [\n{\"widget\": \"Graphic\"}]}", ":2: ", "Graphic"},
        {"{\"children\": [\n{\"widget\": \"Texture\"}]}", ":2: ", "Texture"},
        {"{\"values\": {\n\"width\": \"broad\"}}", ":2: ", "width"},
        {"{\"values\": {\n\"height\": 2}}", ":2: ", "height"},
        {"{\n\"color\": \"red\"\n\"text\": 1}", ":3: ", "comma"},
        {"{\"children\": [\n", ":2: ", "early"},
        {"{\"children\": [{\"field\": \"lamp\"}]}", ":1: ", "\"doorButton\" is left out"},
        {"{\"alpha\":\n1.2.3}", ":2: ", "number"},
        {"{\"alpha\":\n\"thin\"}", ":2: ", "number"},
        {"\n[]", ":2: ", "{}"},
        {"{\"children\": [\n{\"field\": \"doorButton\"},\n{\"field\": \"doorButton\"}]}", ":3: ", "second"},
        {"{\"animator\": {\"layers\": [{\"transitions\": [\n{\"to\": \"open\"}]}]}}", ":2: ", "open"},
        {"{\n\"text\": \"\\q\"}", ":2: ", "string"},
    };
    for (const auto& [text, line, mention] : cases) {
        std::string heard;
        const auto listener = New<::test::HeardLog>(heard);
        Log::SetHandler(listener);
        const auto root = SceneObject::Create("Cabin", canvas->GetSceneObject());
        root->AddComponent<Cabin>();
        ApplyLayout(text, "cabin.json", *root);
        Log::SetHandler(nullptr);
        EXPECT_NE(heard.find(std::string("cabin.json") + line), std::string::npos) << text << "\n" << heard;
        EXPECT_NE(heard.find(mention), std::string::npos) << text << "\n" << heard;
    }
    const auto root = SceneObject::Create("Cabin", canvas->GetSceneObject());
    EXPECT_FALSE(ApplyLayout({"{}\0", 3}, "cabin.json", *root)) << "a zero is no end";
}

}  // namespace platform
