#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "platform/log/Log.h"
#include "scenes/ingame/InGame.h"
#include "tests/play/WorldMapVisit.h"

namespace game::play {
namespace {

// A survey's requests fail, in three ways each.
class LongTroubledRoad : public WorldMapVisit {
protected:
    LongTroubledRoad() {
        Log::SetHandler(nullptr);  // errors are the game's business
        program.reset();
        program.emplace();
    }

    static Ptr<scenes::InGame> Battle() {
        const auto root = GameSceneManager::GetInstance()->RootScene();
        const auto battle = root ? root->GetSubScene<scenes::InGame>() : nullptr;
        return battle && battle->IsStarted() ? battle : nullptr;
    }
    void Sail() {
        WaitForTitle();
        player.Tap("Tap");
        const auto isThere = [this] { return player.Sees("was interrupted") || player.CanTap("Shop"); };
        ASSERT_TRUE(player.WaitFor("the map", isThere, c_patience));
        player.Wait(2);
    }
    void SetOut() {
        if (player.Sees("was interrupted")) return player.Tap("Go on");
        TapDungeon("MD_001_001");
        ASSERT_TRUE(player.WaitToSee("Set out"));
        player.Wait(1);
        player.Tap("Set out");
    }
    void Fight() {
        SetOut();
        ASSERT_TRUE(player.WaitFor(
            "the battle", [] { return Battle() != nullptr; }, c_patience));
        const auto manager = Battle()->GetContainer()->Resolve<battle::InGameManager>();
        manager->UserCharacterManager()->SetAutoMode(true);
        for (int second = 0;
             second < 200 && !manager->IsStateFlag(battle::InGameManager::StateFlag::GameClear); ++second) {
            player.Wait(1);
            for (const auto& enemy : FindAll<battle::EnemyController>(true))
                enemy->OnDamage(enemy->QueryAttacker(), {battle::DamageType::HP, 100'000'000}, {}, nullptr);
        }
    }
    bool IsTold() const { return player.Sees("returns to the title") || player.Sees("Try again?"); }
    void ExpectWayOut() {
        ASSERT_TRUE(player.WaitFor(
            "a dialog", [this] { return IsTold(); }, 200));
        _server.ForgetFaults();
        player.Wait(1);
        player.Tap("Yes");
        WaitForTitle();
        player.Wait(2);
        EXPECT_TRUE(player.CanTap("Menu"));
        EXPECT_TRUE(ui::UIManager::GetInstance()->BackButtonEnabled());
    }
};

TEST_F(LongTroubledRoad, LeadsBackToTheTitleAndFromThereOn) {
    EnterMap();
    const struct {
        const char* path;
        std::function<void()> walk;
    } steps[] = {
        {"/api/dungeon/start", [this] { SetOut(); }},
        {"/api/dungeon/main-end", [this] { Fight(); }},
    };
    const server::Fault c_faults[] = {
        {.answer = server::ApiAnswer::Error(1)},
        {.answer = server::ApiAnswer::Plain("Late", "text/plain", 504)},
        {.isCutShort = true},  // last, since the server has done what it was asked for
    };
    for (const auto& [path, walk] : steps) {
        for (auto fault : c_faults) {
            SCOPED_TRACE(std::string(path) + (fault.isCutShort              ? ": no network"
                                              : fault.answer->status == 504 ? ": too late"
                                                                            : ": refused"));
            if (player.Sees(c_invitation)) Sail();
            fault.path = path;
            fault.times = 1000;
            _server.Fail(fault);
            walk();
            ExpectWayOut();
            if (HasFailure()) return;
        }
    }
}

}  // namespace
}  // namespace game::play
