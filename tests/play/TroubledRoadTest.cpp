#include <set>

#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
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
    {"Lives somewhere", "closeButton"},
    {"What you found", "Next"},
    {"The chart has grown!", "Next"},
    {"Who waits there", "Set out"},
};

// Asked for at the title. LongStart lets the first of them fail.
constexpr const char* c_atTheTitle[] = {
    "/api/resource/asset",          "/api/resource/master",        "/api/user/login",  "/api/user/data-all",
    "/api/world/update-quest-info", "/api/world/secret-area-info", "/api/friend/list", "/api/world/get-ships",
};

// From the title through a lost and a won battle to the next island. Whatever the game asks on this way fails
// once, and leads back to the title.
class LongTroubledRoad : public WorldMapVisit {
protected:
    LongTroubledRoad() {
        Log::SetHandler(nullptr);  // errors are the game's business
        program.reset();
        program.emplace();
    }

    void Sail(server::Fault trouble) {
        PrepareVisit({"AutoPopup", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "Gacha",
                      "InvitationBonus", "ExplorerPowerStart"});
        Clear({"MD_001_001"});
        _playerId = _server.PlayerId(_server.Requests().back());
        _trouble = std::move(trouble);
        Trouble();
        float idle = 0;
        while (!IsThere() && !HasFailure()) {
            NoteFailure();
            if (IsTold()) {
                ReturnToTitle();
            } else if (!GoOn()) {
                player.Wait(0.5f);
                std::this_thread::sleep_for(std::chrono::milliseconds(2));  // servers take real time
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
        for (const auto& path : _known) _server.Fail({.path = path, .times = 1'000'000});  // gets its answer
        _server.Fail(_trouble);
    }
    void NoteFailure() {
        if (!_failed.empty()) return;
        for (const auto& request : _server.Requests()) {
            if (!request.path.starts_with(_trouble.path) || !_known.insert(request.path).second) continue;
            _failed = request.path;
            return;
        }
    }
    bool IsTold() const { return player.Sees("returns to the title") || player.Sees("Try again?"); }
    void ReturnToTitle() {
        SCOPED_TRACE(_failed);
        _server.ForgetFaults();
        player.Wait(1);
        player.Tap("Yes");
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
    bool IsThere() const {
        return _hasWon && !Battle() && player.CanTap("Missions") && Remembered().ClearedDungeons.size() == 2;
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
        const bool isOnMap = player.CanTap("Missions");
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
        if (battle.IsStateFlag(InGameManager::StateFlag::GameClear)) return _hasWon = true, false;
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
    std::set<std::string> _known{std::begin(c_atTheTitle), std::end(c_atTheTitle)};
    std::string _failed, _playerId;
    bool _hasLost = false, _hasWon = false;
};

TEST_F(LongTroubledRoad, LeadsOnWhenTheServerRefuses) {
    Sail({.path = "/api/", .times = 1'000'000, .answer = server::ApiAnswer::Error(1)});
    EXPECT_EQ(Remembered().Surveys, 2);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 100) << "there was no second defeat";
}

// The server has done what it was asked for.
TEST_F(LongTroubledRoad, LeadsOnWhenAnswersAreLostAndBooksNothingTwice) {
    Sail({.path = "/api/", .times = 1'000'000, .isCutShort = true});
    EXPECT_EQ(Remembered().Surveys, 2);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 90);
}

}  // namespace
}  // namespace game::play
