#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/web/Reachability.h"
#include "scenes/ingame/InGame.h"
#include "server/game/Player.h"
#include "tests/play/WorldMapVisit.h"

namespace game::play {
namespace {

using battle::InGameManager;

// What leads on when it is seen.
constexpr std::pair<const char*, const char*> c_way[] = {
    {c_invitation, "Tap"},
    {"The game has to load", "OK"},
    {"was interrupted", "Go on"},
    {"Defeated!", "Go on"},
    {"characterHabit", "closeButton"},
    {"What you found", "Next"},
    {"The chart has grown!", "Next"},
    {"Some of what waits there", "Set out"},
};

// From the title through a lost and a won battle to the next island. What the game asks on this way fails
// once, and leads back to the title.
class LongTroubledRoad : public WorldMapVisit {
protected:
    LongTroubledRoad() {
        Log::SetHandler(nullptr);  // errors are the game's business
        warnings.Expect("");
        program.reset();
        program.emplace();
    }
    ~LongTroubledRoad() override { ForceNetworkReachability({}); }

    void Sail(server::Fault trouble, std::vector<std::string> untroubled = {}) {
        PrepareVisit({"AutoPopup", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha",
                      "InvitationBonus", "ExplorerPowerStart"});
        Clear({"MD_001_001"});
        _playerId = _server.PlayerId(_server.Requests().back());
        _trouble = std::move(trouble);
        _untroubled = std::move(untroubled);
        Trouble();
        float idle = 0;
        while (!IsThere() && !HasFailure()) {
            NoteFailure();
            if (IsTold()) {
                ReturnToTitle();
            } else if (!GoOn()) {
                player.Wait(0.5f);
                std::this_thread::sleep_for(std::chrono::milliseconds(50));  // servers take real time
                ASSERT_LT(idle += 0.5f, c_patience) << "nothing leads on after " << _failed;
                continue;
            }
            idle = 0;
        }
    }
    server::Player Remembered() const { return ReadJson<server::Player>(_server.Memory(_playerId)); }

private:
    // Until the player is told, all requests fail but those that have led to this before.
    void Trouble() {
        _server.ForgetFaults();
        _server.ForgetRequests();
        _failed.clear();
        // Gets its answer.
        for (const auto& path : _untroubled) _server.Fail({.path = path, .times = 1'000'000});
        _server.Fail(_trouble);
    }
    void NoteFailure() {
        if (!_failed.empty()) return;
        for (const auto& request : _server.Requests()) {
            const auto& path = request.path;
            const auto isPart = [&](const std::string& known) { return path.starts_with(known); };
            if (!isPart(_trouble.path) || std::ranges::any_of(_untroubled, isPart)) continue;
            _untroubled.push_back(_failed = path);
            if (_trouble.isCutShort) ForceNetworkReachability(NetworkReachability::NotReachable);
            return;
        }
    }
    // Another dialog may lie over the one that tells it.
    bool IsTold() const {
        return (player.Sees("returns to the title") || player.Sees("Try again?")) && player.CanTap("Yes");
    }
    void ReturnToTitle() {
        SCOPED_TRACE(_failed);
        _server.ForgetFaults();
        ForceNetworkReachability({});
        const bool leadsOn = player.Sees("What you have won waits here");
        player.Tap("Yes");
        player.Wait(1);
        if (IsTold()) return;  // it was still coming
        if (leadsOn) return Trouble();
        WaitForTitle();
        player.Wait(2);
        EXPECT_TRUE(player.CanTap("Menu"));
        EXPECT_TRUE(ui::UIManager::GetInstance()->BackButtonEnabled());
        Trouble();
    }

    static Ref<InGameManager> Battle() {
        const auto root = GameSceneManager::GetInstance()->RootScene();
        const auto battle = root ? root->GetSubScene<scenes::InGame>() : nullptr;
        if (!battle || !battle->IsStarted()) return nullptr;
        const auto manager = battle->GetContainer()->Resolve<InGameManager>();
        return manager->IsStateFlag(InGameManager::StateFlag::BattleStarting) ? nullptr : manager;
    }
    // The map has shown the next island.
    bool IsThere() const {
        return player.CanTap("Missions") && std::ranges::count(Remembered().PlacedDungeons, "MD_001_003") > 0;
    }
    // False when there is nothing to do but wait.
    bool GoOn() {
        for (const auto& [seen, button] : c_way) {
            if (!player.Sees(seen) || !player.CanTap(button)) continue;
            player.Tap(button);
            player.Wait(1);
            return true;
        }
        if (const auto battle = Battle()) return Fight(*battle);
        const bool isOnMap = player.CanTap("Missions") && Remembered().ClearedDungeons.size() < 2;
        if (isOnMap) {
            LookAt(PlaceOf("MD_001_002"));
            TapDungeon("MD_001_002");
        }
        if (player.Sees("Discovered!")) player.TapAt({540, 960});
        player.Wait(1);
        return isOnMap;
    }
    // The first time they all fall.
    bool Fight(InGameManager& battle) {
        if (battle.IsStateFlag(InGameManager::StateFlag::GameClear)) return false;
        const auto strike = [](auto& target) {
            target.OnDamage(target.QueryAttacker(), {battle::DamageType::HP, 100'000'000}, {}, nullptr);
        };
        battle.UserCharacterManager()->SetAutoMode(true);
        if (!std::exchange(_hasLost, true)) {
            for (const auto& member : battle.GetPlayerParty()->GetControllers()) strike(*member);
        } else if (!battle.IsStateFlag(InGameManager::StateFlag::GameOver)) {
            for (const auto& enemy : FindAll<battle::EnemyController>(true)) strike(*enemy);
        }
        player.Wait(1);
        return true;
    }

    server::Fault _trouble;
    std::vector<std::string> _untroubled;  // what their paths begin with
    std::string _failed, _playerId;
    bool _hasLost = false;
};

TEST_F(LongTroubledRoad, LeadsOnWithoutANetworkAndBooksNothingTwice) {
    Sail({.path = "/api/dungeon/", .times = 1'000'000, .isCutShort = true});
    EXPECT_EQ(Remembered().ClearedDungeons.back().Count, 1);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 100) << "the survey began anew, which gives the continue back";
}

// LongStart sees to what is asked at the title.
TEST_F(LongTroubledRoad, LeadsOnWhenTheServerRefuses) {
    Sail({.path = "/api/", .times = 1'000'000, .answer = server::ApiAnswer::Error(1)},
         {"/api/dungeon/", "/api/resource/", "/api/user/", "/api/friend/", "/api/world/update-quest-info",
          "/api/world/secret-area-info", "/api/world/get-ships"});
    EXPECT_EQ(Remembered().ClearedDungeons.back().Count, 1);
}

}  // namespace
}  // namespace game::play
