#include "battle/ai/AIController.h"
#include "battle/flow/InGameManager.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "platform/camera/Camera.h"
#include "platform/window/Input.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "tests/play/WayToBattle.h"
#include "tests/play/WorldMapVisit.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/EventSymbolController.h"

namespace game::play {
namespace {

// Events open to who has come through the first waters.
class EventVisit : public WorldMapVisit {
protected:
    void TapSight(const Vector3& place) {
        const auto scene = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        const auto map = scene->GetContainer()->Resolve<world::WorldMapManager>();
        map->MoveCameraToPositionImmediate(place);
        player.Wait(1);
        HideOtherShips();
        const auto point = map->WorldMapCameraController()->WorldCamera()->WorldToScreenPoint(place);
        Input::TouchDown(0, {point.x, point.y});
        player.Wait(0.1f);
        Input::TouchUp(0, {point.x, point.y});
    }
};

TEST_F(EventVisit, LeadsFromTheMapIntoEachEvent) {
    warnings.ExpectTimelyEnds();
    SailBeyondTheFirstWaters();
    TapSight({68, 1, -54});
    ASSERT_TRUE(player.WaitToSee("900 to go", c_patience));
    player.Wait(2);
    player.TakePicture("build/pictures/event_whale.png");
    player.Tap("Ranking");
    ASSERT_TRUE(player.WaitToSee("Mira VII"));
    player.Wait(1);
    player.TakePicture("build/pictures/event_ranking.png");
    player.PressBack();
    player.Wait(1);
    player.Tap("UI_Layout_RaidPortal(Clone)/backButton");
    player.Wait(2);

    TapSight({92, 1, -48});
    ASSERT_TRUE(player.WaitToSee("450 to go", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/event_feast.png");
    player.Tap("rankingBonusInfo");
    ASSERT_TRUE(player.WaitToSee("+50%"));
    player.Wait(1);
    player.TakePicture("build/pictures/event_helpers.png");
    player.Tap("Close");
    player.Wait(1);
    player.Tap("Trade");
    ASSERT_TRUE(player.WaitToSee("Cloud Cook", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/event_trade.png");
    player.PressBack();
    player.Wait(1);
    Resolve<data::UserDungeons>()->RemoveAll();  // as a new round does with the islands of those waters
    player.Tap("Go gathering");
    player.WaitFor("the ship there", [] {
        const auto ship = data::UserDataManager::GetInstance()->UserShip.VPosition();
        return Vector3::Distance(ship, {70, 0, -42}) < 5;
    });
    player.Wait(2);

    player.Tap("Duels");
    ASSERT_TRUE(player.WaitToSee("Iron League", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/event_duel.png");
    player.Tap("Missions");
    ASSERT_TRUE(player.WaitToSee("Win three duels", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/event_missions.png");
    Resolve<screens::HomeContentMissionDataCache>()->NeedHideMission = true;  // while the portal closes
    player.TapBeside("Win three duels", "challengeBtn");
    player.WaitFor("the map", [&] { return player.CanTap("Duels"); });
    player.Wait(1);
    player.Tap("Duels");
    ASSERT_TRUE(player.WaitToSee("Iron League", c_patience));
    player.Wait(1);
    player.Tap("Fight");
    ASSERT_TRUE(player.WaitToSee("startDuelBattleButton", c_patience));
}

TEST_F(EventVisit, AMissionOfAnEventLeadsAwayFromTheMapForGood) {
    SailBeyondTheFirstWaters();
    TapSight({68, 1, -54});
    ASSERT_TRUE(player.WaitToSee("900 to go", c_patience));
    player.Wait(2);
    player.Tap("Missions");
    ASSERT_TRUE(player.WaitToSee("Face the giant three times", c_patience));
    player.Wait(1);
    player.Tap("Everyday");
    player.WaitFor("a mission further down", [this] {
        player.DragAt({540, 700}, {540, 1300});
        player.Wait(1);
        return player.CanTapBeside("Train anybody twice", "challengeBtn");
    });
    player.TapBeside("Train anybody twice", "challengeBtn");
    ASSERT_TRUE(player.WaitToSee("This is the training ground.", c_patience));
    player.Wait(1);  // a home screen that comes back is warned of
}

TEST_F(EventVisit, TellsWhatASeasonAndAGiantHaveBrought) {
    SailBeyondTheFirstWaters([](server::Player& player) {
        player.Duels.FinishedSeason = 7;
        player.Duels.FinishedScore = 320;
        player.Contests.IsGiantResultNew = true;
        player.Contests.GiantDamage = 4812;
    });
    ASSERT_TRUE(player.WaitToSee("4,812"));
    player.TakePicture("build/pictures/event_giant_result.png");
    player.Tap("Next");
    ASSERT_TRUE(player.WaitToSee("100 pt"));
    player.Wait(2);
    player.TakePicture("build/pictures/event_giant_reward.png");
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("Silver League"));
    player.Wait(1);
    player.TakePicture("build/pictures/event_season.png");
    player.Tap("Close");
    player.Wait(2);
    EXPECT_TRUE(player.Sees("A giant!")) << "that of today";
    player.Tap("Menu");
    player.Tap("Presents");
    EXPECT_TRUE(player.WaitToSee("Crossed Oars")) << "what the league brings";
}

class LongEventVisit : public EventVisit {
protected:
    static void TrainEverybody() {
        for (const auto& character : data::UserCharacters().GetAll()) character->Level = 60;
    }
};

TEST_F(LongEventVisit, ADuelLeadsBackToItsPortal) {
    SailBeyondTheFirstWaters();
    TrainEverybody();
    player.Tap("Duels");
    ASSERT_TRUE(player.WaitToSee("90 pt", c_patience));
    player.Tap("Fight");
    player.WaitFor("the opponents", [&] { return player.CanTap("startDuelBattleButton"); });
    player.Wait(1);
    player.Tap("startDuelBattleButton");
    ASSERT_TRUE(player.WaitToSee("Back to the duels", c_patience));
    player.Wait(1);
    player.Tap("Back to the duels");
    ASSERT_TRUE(player.WaitToSee("Duel on the Strand", c_patience));
    player.Wait(6);
    player.TakePicture("build/pictures/event_after_duel.png");
    EXPECT_TRUE(player.Sees("106 pt")) << "90, and what the first opponent is worth";
    player.PressBack();
    player.Wait(2);
    EXPECT_TRUE(player.CanTap("Menu"));
}

TEST_F(LongEventVisit, AGiantIsBeatenAndBringsItsReward) {
    SailBeyondTheFirstWaters();
    TrainEverybody();
    TapSight({66, 0, -67});
    ASSERT_TRUE(player.WaitToSee("Set out", c_patience));
    player.Wait(1);
    player.Tap("Set out");
    player.WaitFor(
        "its entrance", [] { return GameSceneManager::GetInstance()->GameSpeed() == 0; }, c_patience);
    for (const auto& member : CurrentBattle()->GetPlayerParty()->GetControllers())
        EXPECT_TRUE(member->BaseAIController()->IsStopDefaultAttack()) << "he would hang in its face";
    ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
    player.Wait(3);
    player.Tap("AUTO");
    SeeWhoIsNew("Back to the map");
    player.Wait(4);
    player.TakePicture("build/pictures/event_giant_end.png");
    player.Tap("Back to the map");
    ASSERT_TRUE(player.WaitToSee("Beaten", c_patience));
    player.Tap("Next");
    player.Wait(2);
    player.PressBack();
    player.WaitFor("the map", [&] { return player.CanTap("Menu"); });
    EXPECT_FALSE(player.Sees("A giant!"));
}

}  // namespace
}  // namespace game::play
