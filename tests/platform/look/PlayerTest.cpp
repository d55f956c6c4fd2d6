#include "tests/support/Player.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include "platform/event/EventSystem.h"
#include "platform/look/LayoutFile.h"
#include "platform/object/Exception.h"
#include "platform/scene/EngineScene.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/MeshGraphic.h"
#include "platform/widget/Button.h"

namespace platform {

namespace {

// Closes from the left.
class Curtain final : public MeshGraphic {
public:
    float share = 1;

protected:
    void BuildMesh(MeshBuilder& mesh) override {
        const Rect area = GetRectangle()->Area();
        const Vector2 end{area.x + area.width * share, area.Max().y};
        const MeshVertex corners[] = {{area.Min()}, {{area.x, end.y}}, {end}, {{end.x, area.y}}};
        mesh.AddQuad(corners);
    }
};

class PlayerTest : public testing::Test {
protected:
    PlayerTest() : canvas(Canvas::Create("Canvas")->GetSceneObject()) {
        const auto events = SceneObject::Create("EventSystem");
        events->AddComponent<EventSystem>();
        events->AddComponent<PointerInput>();
    }
    ~PlayerTest() override { EngineScene::EndAll(); }

    void Show(const char* layout) {
        ApplyLayout(layout, "screen.json", *canvas);
        for (const auto& button : canvas->GetComponentsInChildren<Button>(true)) {
            button->Clicked().Subscribe([this, button = button.Get()] { tapped = button->Name(); });
        }
    }

    test::Player player;
    Ptr<SceneObject> canvas;
    std::string tapped;
};

}  // namespace

TEST_F(PlayerTest, FindsWhatAPersonWouldMean) {
    Show(R"({"children": [
        {"name": "Refuse", "widget": "Button", "text": "No", "place": {"position": [0, -200]}},
        {"name": "Message", "widget": "Label", "text": "<b>No</b> room is left", "place": {"position": [0, 200], "size": [300, 40]}},
        {"name": "Row", "children": [
            {"name": "First", "widget": "Label", "text": "Bread", "place": {"position": [-200, 0]}},
            {"name": "TakeFirst", "widget": "Button", "text": "Take", "place": {"position": [-90, 0]}}]},
        {"name": "Row", "children": [
            {"name": "Second", "widget": "Label", "text": "Soup", "place": {"position": [200, 0]}},
            {"name": "TakeSecond", "widget": "Button", "text": "Take", "place": {"position": [310, 0]}}]}]})");
    player.Tap("No");
    EXPECT_EQ(tapped, "Refuse");
    player.TapBeside("Bread", "Take");
    EXPECT_EQ(tapped, "TakeFirst");
    player.TapBeside("Soup", "Take");
    EXPECT_EQ(tapped, "TakeSecond");
    EXPECT_TRUE(player.Sees("No room"));
}

TEST_F(PlayerTest, SaysWhyAThingTakesNoTouch) {
    Show(R"({"children": [
        {"name": "Back", "children": [{"name": "Old", "widget": "Button", "text": "Old news"}]},
        {"name": "Page", "color": "white", "place": {"anchor": "fill"}, "children": [
            {"name": "Off", "widget": "Button", "values": {"interactable": false}, "place": {"position": [0, 200]}},
            {"name": "Words", "widget": "Label", "text": "Only words", "place": {"position": [0, -200], "size": [300, 40]}}]},
        {"name": "Veil", "color": "#ffffff80", "place": {"position": [300, 0]}},
        {"name": "Veiled", "widget": "Button", "place": {"position": [300, 0], "size": [50, 50]}}]})");
    canvas->Find("Veil")->SetAsLastSibling();
    EXPECT_FALSE(player.Sees("Old news"));
    EXPECT_TRUE(player.Sees("Veiled"));
    EXPECT_FALSE(player.CanTap("Veiled"));
    EXPECT_NONFATAL_FAILURE(player.Tap("Old news"), "'Page' hides it");
    EXPECT_NONFATAL_FAILURE(player.Tap("Off"), "'Off' is disabled");
    EXPECT_NONFATAL_FAILURE(player.Tap("Only words"), "Nothing there answers");
    EXPECT_NONFATAL_FAILURE(player.Tap("Veiled"), "'Veil' lies over it");
    EXPECT_EQ(tapped, "");
}

TEST_F(PlayerTest, ACurtainHidesWhatItCovers) {
    Show(R"({"children": [{"name": "Stage", "widget": "Button", "text": "Bow"}]})");
    const auto curtain = SceneObject::Create("Curtain", canvas)->AddComponent<Curtain>();
    curtain->GetRectangle()->Stretch();
    EXPECT_FALSE(player.Sees("Bow"));
    curtain->share = 0.4f;
    curtain->MarkMeshDirty();
    EXPECT_TRUE(player.Sees("Bow"));
}

TEST_F(PlayerTest, AFailingListenerFailsTheTestWithItsPlace) {
    Show(R"({"children": [{"name": "Leak", "widget": "Button"}]})");
    canvas->GetComponentInChildren<Button>()->Clicked().Subscribe(
        [] { throw InvalidOperationException("The ship sinks"); });
    EXPECT_NONFATAL_FAILURE(player.Tap("Leak"), "The ship sinks\n    tests/platform/look/PlayerTest.cpp:");
    player.ExpectError("ship sinks");
    player.Tap("Leak");
    EXPECT_NONFATAL_FAILURE(
        {
            test::ErrorWatch watch;
            watch.Expect("fire");
        },
        "No error mentions \"fire\"");
}

}  // namespace platform
