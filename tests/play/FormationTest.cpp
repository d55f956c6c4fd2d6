#include "data/user/UserFormations.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/draw/Sprite.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/window/Input.h"
#include "scenes/tabs/Formation.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/TeamStatus.h"
#include "screens/formation/UILayoutFormation.h"
#include "tests/play/Visit.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIPlacementIconList.h"

namespace game::play {
namespace {

class TeamVisit : public Visit {
protected:
    void OpenTeams() {
        player.Tap("Formation");
        ASSERT_TRUE(player.WaitToSee("Ornaments", 30));
        player.Wait(3);
    }
    static data::UserFormation Team() { return *data::UserFormations().GetCurrentFormation(); }

    static Ptr<scenes::GlobalMenu> Menu() {
        const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        return map->GetSubScene<scenes::GlobalMenu>();
    }
    template <class T>
    static Ref<T> InTeams(Identifier id = {}) {
        return Menu()->GetSubScene<scenes::Formation>()->GetContainer()->Resolve<T>(id);
    }
    // Where the team's member with this number stands, or may stand.
    static Vector2 PlaceOf(int order, float height = 0) {
        const auto place = InTeams<screens::FormationDioramaModule>()->GetAnchorTransform(order)->Position();
        return InTeams<Camera>("FormationBaseCamera")->WorldToScreenPoint(place + Vector3::Up * height).XY();
    }
    static Vector2 MemberAt(int order) { return PlaceOf(order, 1.2f); }
    Vector2 IconOf(int index) const {
        const auto layout = player.Find("UI_Layout_Formation")->GetComponent<screens::UILayoutFormation>();
        const auto icon = layout->InventoryList()->GetCellRt(index);
        const auto corners = icon->WorldCorners();
        const auto point = (corners[0] + corners[2]) * 0.5f;
        const auto camera = icon->GetRootCanvas()->GetCamera();
        return camera ? camera->WorldToScreenPoint(point).XY() : point.XY();
    }
    int FreeIcon() const {
        const auto layout = player.Find("UI_Layout_Formation")->GetComponent<screens::UILayoutFormation>();
        const auto& icons = layout->InventoryList()->ListData();
        return int(std::ranges::find(icons, false, [](const auto& icon) { return icon->IsUsed; }) -
                   icons.begin());
    }
    // To the end of a story.
    void Listen() {
        ASSERT_TRUE(player.WaitToSee("Bell Captain"));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            Input::TouchDown(0, {540, 400});
            player.Wait(0.1f);
            Input::TouchUp(0, {540, 400});
            player.Wait(1);
        }
    }
    // The view gives way to whoever is dragged, so the place moves.
    void Drag(Vector2 from, const std::function<Vector2()>& place, float rest = 2) {
        Input::TouchDown(0, from);
        player.Wait(0.4f);
        Vector2 to;
        for (int i = 1; i <= 40; ++i) {
            to = place();
            Input::TouchMove(0, from + (to - from) * std::min(float(i) / 20, 1.0f));
            player.Wait(0.03f);
        }
        player.Wait(0.5f);
        Input::TouchUp(0, to);
        player.Wait(rest);
    }
};

TEST_F(TeamVisit, AChangedTeamIsStillThereAfterARestart) {
    EnterMap({"FreeFormationEnd"});
    const auto first = Team();
    OpenTeams();
    const auto lessons = Resolve<ui::ITutorialFreeTrigger>();
    EXPECT_TRUE(lessons->IsCompleteFreeTutorial(data::EnumTutorialFree::FormationAfterGacha));
    player.TakePicture("build/pictures/teams.png");
    player.Tap("Ornaments");
    player.Wait(1);
    Drag(IconOf(0), [] { return PlaceOf(4); });
    EXPECT_FALSE(Team().UserOrnamentIds[0].empty());

    player.Tap("Crew");
    player.Wait(1);
    Drag(MemberAt(2), [] { return Vector2{540, 500}; });
    EXPECT_EQ(Team().UserCharacterIds[2], "");
    Drag(IconOf(2), [] { return PlaceOf(3); });
    EXPECT_EQ(Team().UserCharacterIds[3], first.UserCharacterIds[2]);

    // A second finger ends a drag, and the next one begins as usual.
    Input::TouchDown(0, MemberAt(1));
    player.Wait(0.4f);
    Input::TouchMove(0, {300, 700});
    player.Wait(0.3f);
    Input::TouchDown(1, {900, 300});
    player.Wait(0.3f);
    Input::TouchUp(0, {300, 700});
    player.Wait(0.3f);
    Input::TouchUp(1, {900, 300});
    player.Wait(1);
    Drag(MemberAt(1), [] { return PlaceOf(0); });
    player.Tap("Yes");
    player.Wait(4);
    const auto changed = Team();
    EXPECT_EQ(changed.UserCharacterIds[0], first.UserCharacterIds[1]);

    player.Tap("Home");
    WaitForMap();
    program.reset();
    program.emplace();
    WaitForTitle();
    player.Tap("Tap");
    WaitForMap();
    EXPECT_EQ(Team().UserCharacterIds, changed.UserCharacterIds);
    EXPECT_EQ(Team().UserOrnamentIds, changed.UserOrnamentIds);
}

TEST_F(TeamVisit, WhoFindsNoPlaceIsToldWhy) {
    const auto onto = [](int order) { return [order] { return PlaceOf(order); }; };
    constexpr float c_soon = 0.5f;
    EnterMap({"FreeFormationEnd"});
    OpenTeams();
    Drag(MemberAt(2), [] { return Vector2{540, 500}; });
    const auto first = Team();
    Drag(MemberAt(0), onto(3), c_soon);
    EXPECT_TRUE(player.Sees("A leader can only swap"));
    player.Wait(3);
    Drag(IconOf(FreeIcon()), onto(5), c_soon);
    EXPECT_TRUE(player.Sees("That place is for ornaments"));
    player.TakePicture("build/pictures/teams_no_place.png");
    player.Wait(3);
    player.Tap("Ornaments");
    player.Wait(1);
    Drag(IconOf(0), onto(3), c_soon);
    EXPECT_TRUE(player.Sees("That place is for the crew"));
    EXPECT_EQ(Team().UserCharacterIds, first.UserCharacterIds);
    EXPECT_EQ(Team().UserOrnamentIds, first.UserOrnamentIds);
}

TEST_F(TeamVisit, ASecondOrnamentOfAKindSaysThatItAddsNothing) {
    const auto onto = [](int order) { return [order] { return PlaceOf(order); }; };
    constexpr float c_soon = 0.5f;
    constexpr const char* c_words = "Only one of a kind counts";
    PrepareVisit({"FreeFormationEnd"});
    Remember([](server::Player& player) {
        player.Ornaments.resize(1);
        player.Ornaments.push_back(player.Ornaments.front());
        player.Ornaments.back().Id += "again";
    });
    SetSail();
    WaitForMap();
    OpenTeams();
    player.Tap("Ornaments");
    player.Wait(1);
    Drag(IconOf(FreeIcon()), onto(4), c_soon);
    EXPECT_FALSE(player.Sees(c_words));
    player.Wait(3);
    Drag(IconOf(FreeIcon()), onto(5), c_soon);
    player.TakePicture("build/pictures/teams_one_of_a_kind.png");
    EXPECT_TRUE(player.Sees(c_words));
}

TEST_F(TeamVisit, TheTeamHasTheElementOfWhoeverLeadsIt) {
    const auto sign = [this] {
        const auto bar = player.Find("UI_Layout_Formation")->GetComponentInChildren<screens::TeamStatusUI>();
        const auto element = bar->GetSceneObject()->GetComponentInChildren<ui::UIElement>();
        return element->GetComponent<Image>()->GetSprite()->name;
    };
    PrepareVisit({"FreeFormationEnd"});
    Remember([](server::Player& player) {
        player.Characters[0].ElementType = EnumElementType::Green;
        player.Characters[1].ElementType = EnumElementType::Red;
    });
    SetSail();
    WaitForMap();
    OpenTeams();
    const auto green = sign();
    Drag(MemberAt(1), [] { return PlaceOf(0); });
    player.Tap("Yes");
    player.Wait(4);
    player.TakePicture("build/pictures/teams_element.png");
    EXPECT_NE(sign(), green);
}

TEST_F(TeamVisit, TeamsAreCopiedAndRemoved) {
    EnterMap({"FreeFormationEnd"});
    const auto first = Team();
    // As a player's card does.
    Menu()->ChangeSubScene(ui::GlobalUICategory::Formation, {std::string("TeamSelect")}).Forget();
    ASSERT_TRUE(player.WaitToSee("copyButton", 30));
    player.Wait(3);
    player.Tap("copyButton");
    player.Tap("2");
    player.Wait(2);
    player.Tap("pasteButton");
    player.Wait(3);
    EXPECT_EQ(Team().FormationNo, 2);
    EXPECT_EQ(Team().UserCharacterIds, first.UserCharacterIds);

    player.Tap("deleteButton");
    player.Tap("Yes");
    player.Wait(4);
    EXPECT_TRUE(Team().IsEmptyPlacement());
    player.Tap("backButton");
    player.Wait(1);
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("OK")) << "nobody leaves without a leader";
    player.Tap("OK");
    EXPECT_TRUE(player.WaitToSee("Ornaments"));
}

TEST_F(TeamVisit, ALessonLeadsTheNewestCompanionIntoTheTeam) {
    EnterMap({"FreeFormationStart"});
    data::UserFormations().GetCurrentFormation()->Clear(2);
    Listen();
    ASSERT_TRUE(player.WaitToSee("Open from now on!"));
    player.Wait(1);
    player.Tap("tapArea");
    player.Tap("Tap");  // the hand over the menu
    ASSERT_TRUE(player.WaitToSee("Ornaments", 30));
    player.Wait(4);
    Drag(
        IconOf(FreeIcon() == 0 ? 1 : 0), [] { return PlaceOf(3); }, 0);
    player.TakePicture("build/pictures/lesson_wrong_companion.png");
    EXPECT_TRUE(
        player.Sees("Drag " + data::UserCharacters().Get("3")->MasterData().LocalizeName() + " here"));
    player.Wait(1);
    Drag(IconOf(FreeIcon()), [] { return PlaceOf(0); });
    EXPECT_EQ(Team().UserCharacterIds[0], "1");
    Drag(IconOf(FreeIcon()), [] { return PlaceOf(3); });
    EXPECT_EQ(Team().UserCharacterIds, (std::vector<std::string>{"1", "2", "", "3"}));
    player.Wait(2);
    EXPECT_TRUE(Resolve<ui::ITutorialFreeTrigger>()->IsCompleteFreeFormationEnd());
    player.Tap("Home");
    WaitForMap();
}

TEST_F(TeamVisit, ALessonFillsTheSecondTeam) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament"});
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("Ornaments", 30));
    player.Wait(4);
    player.Tap("changeButton");
    Listen();
    player.Tap("2");
    player.Tap("backButton");
    Listen();
    player.Wait(2);
    Drag(IconOf(0), [] { return PlaceOf(0); });
    EXPECT_EQ(Team().UserCharacterIds, (std::vector<std::string>{"3", "", "", ""}));
    Listen();
    player.Wait(1);
    player.Tap("Tap");  // the hand over the tab
    player.Wait(2);
    Drag(IconOf(0), [] { return PlaceOf(4); });
    EXPECT_NE(Team().UserOrnamentIds[0], "");
    Listen();
    player.Tap("Home");
    WaitForMap();
}

}  // namespace
}  // namespace game::play
