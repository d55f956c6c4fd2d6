#include "data/user/UserFormations.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Input.h"
#include "scenes/tabs/Formation.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/UILayoutFormation.h"
#include "tests/play/Visit.h"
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

    template <class T>
    static Ref<T> InTeams(Identifier id = {}) {
        const auto home = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        return home->GetSubScene<scenes::GlobalMenu>()
            ->GetSubScene<scenes::Formation>()
            ->GetContainer()
            ->Resolve<T>(id);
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
    // The view gives way to whoever is dragged, so the place moves.
    void Drag(Vector2 from, const std::function<Vector2()>& place) {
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
        player.Wait(2);
    }
};

TEST_F(TeamVisit, AChangedTeamIsStillThereAfterARestart) {
    EnterMap({"FreeFormationEnd"});
    const auto first = Team();
    OpenTeams();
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

}  // namespace
}  // namespace game::play
