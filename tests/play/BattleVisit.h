#pragma once

#include "battle/ai/TargetSearch.h"
#include "battle/enemies/EnemyController.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/flow/InGameManager.h"
#include "battle/mapgen/MapManager.h"
#include "data/user/UserDataManager.h"
#include "net/api/NetworkManager.h"
#include "platform/window/Input.h"
#include "scenes/ingame/InGame.h"
#include "scenes/worldmap/WorldMap.h"
#include "tests/play/GameStart.h"
#include "tests/play/Program.h"
#include "tests/play/WayToBattle.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::play {

using battle::InGameManager;

// A player whose crew is strong enough for the first islands, and goes straight into a battle.
class Battle : public Program {
protected:
    void LogIn() {
        WaitForTitle();
        test::Await(net::NetworkManager::GetInstance()->SigninPost(GlobalTask::GetCancellationToken()));
        test::Await(ComeAboard());
        for (const auto& character : data::UserCharacters().GetAll()) character->Level = 40;
    }
    static void LoadBattleResources() {
        test::Await(play::LoadBattleResources(Resolve<ui::IBattleResourceSource>()));
    }
    static Ptr<InGameManager> Manager() { return CurrentBattle(); }

    void Enter(const char* dungeonId) {
        LoadBattleResources();
        scenes::WorldMap::ToInGame(test::Await(StartSurvey(dungeonId)));
        WaitForBattle();
    }
    void WaitForBattle() { player.WaitFor("the battle", HasBattleBegun, c_patience); }
    // The crew finds it by itself.
    Ptr<battle::EnemyController> WaitForTheKeeper() {
        Ptr<battle::EnemyController> keeper;
        const auto hasAppeared = [&] {
            for (const auto& enemy : FindAll<battle::EnemyController>()) {
                if (enemy->IsBoss() && !enemy->IsBossHidden()) keeper = enemy;
            }
            return keeper != nullptr;
        };
        Manager()->UserCharacterManager()->SetAutoMode(true);
        player.WaitFor("the keeper", hasAppeared, 290);
        Manager()->UserCharacterManager()->SetAutoMode(false);
        return keeper;
    }
    void WaitForTheMap() { player.WaitFor("the map", IsOnMap, c_patience); }
    static void ExpectNoBattle() {
        EXPECT_FALSE(Root()->GetSubScene<scenes::InGame>());
        EXPECT_FALSE(battle::MapManager::Instance());
        EXPECT_FALSE(battle::FieldObjectManager::Instance());
        EXPECT_FALSE(battle::TargetSearchService::Instance());
        EXPECT_FALSE(FindAll<InGameManager>(true).size());
        EXPECT_FALSE(FindAll<battle::BaseBattleObjectController>(true).size());
    }
    void SlideFinger(Vector2 way, float seconds) {
        const Vector2 start{540, 500};
        Input::TouchDown(0, start);
        player.Wait(0.1f);
        Input::TouchMove(0, start + way);
        player.Wait(seconds);
        Input::TouchUp(0, start + way);
    }
    // Holds the finger there until the party has done what was expected.
    void SlideFinger(Vector2 way, std::function<bool()> hasHappened) {
        const Vector2 start{540, 500};
        Input::TouchDown(0, start);
        player.Wait(0.1f);
        Input::TouchMove(0, start + way);
        EXPECT_TRUE(player.WaitFor("the way of the finger", std::move(hasHappened), 20));
        Input::TouchUp(0, start + way);
    }
    static float Distance(const std::vector<Ptr<battle::UserCharacterController>>& party,
                          const Vector3& start) {
        return Vector3::Distance(party.front()->GetPosition(), start);
    }
};

}  // namespace game::play
