#pragma once

#include "net/api/NetworkManager.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "tests/play/Program.h"

namespace game::play {

// A player who knows the game, on a new machine.
class Visit : public Program {
protected:
    // Who has had a free lesson finds open what it explains.
    void EnterMap(std::initializer_list<const char*> freeLessons = {}) {
        PrepareVisit(freeLessons);
        SetSail();
        WaitForMap();
    }
    void PrepareVisit(std::initializer_list<const char*> freeLessons = {}) {
        WaitForTitle();
        const auto token = GlobalTask::GetCancellationToken();
        test::Await(net::NetworkManager::GetInstance()->SigninPost(token));
        const auto tutorial = Resolve<remote::TutorialRemoteLogic>();
        test::Await(tutorial->TutorialSetProgressPost("MAIN03_END_TUTORIAL_VERSION_2", token));
        // The lesson after the third island would lie over the map.
        test::Await(tutorial->TutorialSetProgressFreePost("ExplorerPowerEnd", false, token));
        for (const char* lesson : freeLessons)
            test::Await(tutorial->TutorialSetProgressFreePost(lesson, false, token));
    }
    // Elsewhere, and before this visit.
    static void Clear(std::initializer_list<const char*> mainDungeons) {
        const auto logic = New<remote::DungeonRemoteLogic>();
        for (const char* dungeon : mainDungeons) {
            const auto play = test::Await(
                logic->DungeonStartPost(dungeon, data::EnumDungeonType::Main, "1", {}, false, 0, {}, ""));
            test::Await(logic->DungeonMainEndPost(play.PlayToken, 0, {}, {}, {}, {}, {}, {}, {}));
        }
    }
    // Beyond the first waters there are events, and news of them.
    void SailBeyondTheFirstWaters(const std::function<void(server::Player&)>& change = {}) {
        PrepareVisit({"OpenRotationPvp"});
        Remember([&](server::Player& player) {
            for (const char* dungeon : {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"})
                player.ClearedDungeons.push_back({dungeon, 1});
            player.PlacedDungeons = {"MD_001_001", "MD_001_002", "MD_001_003",
                                     "MD_001_004", "MD_001_005", "MD_002_001"};
            if (change) change(player);
        });
        SetSail();
        WaitForMap();
        player.Tap("backButton");  // the news
        player.Wait(3);
    }
    void SetSail() {
        player.Tap("Tap");
        ASSERT_TRUE(player.WaitToSee("The game has to load", c_patience));
        player.Tap("OK");
    }
    void WaitForMap() {
        ASSERT_TRUE(player.WaitToSee("Shells", c_patience));
        player.Wait(3);
    }
};

}  // namespace game::play
