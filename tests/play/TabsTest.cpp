#include "platform/container/Container.h"
#include "scenes/tabs/Shop.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/training/TrainingGround.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class TabsVisit : public Visit {
protected:
    static Ptr<scenes::GlobalMenu> Menu() {
        const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        return map->GetSubScene<scenes::GlobalMenu>();
    }
    static std::vector<Ptr<SceneBase>> OpenTabs() {
        const auto scenes = Menu()->GetSubScenes();
        return {scenes.begin(), scenes.end()};
    }
};

TEST_F(TabsVisit, OneTabAtATimeAndTheShopLeadsBack) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    const auto routes = Menu()->GetContainer()->Resolve<screens::IGlobalMenuWireFrame>();
    // While the first one loads.
    const auto first = routes->ToFormation(), second = routes->ToShop(std::nullopt);
    player.WaitFor(
        "both", [&] { return first.IsCompleted() && second.IsCompleted(); }, c_patience);
    ASSERT_EQ(OpenTabs().size(), 1);
    EXPECT_TRUE(Cast<scenes::Shop>(OpenTabs().front()));

    const auto offers = routes->ToLimitedShop();
    player.WaitFor(
        "the offers of an event", [&] { return offers.IsCompleted(); }, c_patience);
    player.Wait(1);
    player.Tap("Sign");
    player.WaitFor("the map", [&] { return player.CanTap("Missions"); });
}

// Where its islands would hide the training ground, and catch what is dragged there.
TEST_F(TabsVisit, TheMapStaysBelowWhoeverLeavesTheTradeByATab) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha", "InvitationBonus"});
    player.Tap("Menu");
    player.WaitFor("the trade", [this] { return player.CanTap("Trade"); });
    player.Tap("Trade");
    player.WaitFor("what it says of itself", [this] { return player.CanTap("Close"); });
    player.Tap("Close");
    ASSERT_TRUE(player.WaitToSee("Ship Bread"));
    player.WaitFor("the tabs", [this] { return player.CanTap("Training"); });
    player.Tap("Training");
    const auto seesLevels = [this] {
        const bool isGroundThere = !FindAll<screens::TrainingGroundParent>().empty();
        EXPECT_FALSE(isGroundThere && player.Sees("Ship Bread")) << "the old tab lies over the new ground";
        return player.Sees("Levels");
    };
    player.WaitFor("the training", seesLevels, c_patience);
    player.Wait(2);
    player.TakePicture("build/pictures/training_after_trade.png");
    const auto map = Menu()->GetContainer()->Resolve<screens::WorldMapSceneViewController>();
    EXPECT_FALSE(map->IsEnableWorldMap());
}

}  // namespace
}  // namespace game::play
