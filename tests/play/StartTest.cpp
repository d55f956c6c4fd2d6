#include "data/requests/DungeonRequests.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserFormations.h"
#include "net/api/Endpoints.h"
#include "platform/device/Application.h"
#include "platform/log/Log.h"
#include "platform/widget/InputField.h"
#include "platform/window/Input.h"
#include "remote/account/AccountManager.h"
#include "scenes/ingame/InGame.h"
#include "tests/play/Program.h"

namespace game::play {
namespace {

class Start : public Program {
protected:
    void TapTitle() {
        WaitForTitle();
        player.Tap("Tap");
    }
    void BecomeMember() {
        TapTitle();
        player.WaitToSee("While you begin", c_patience);
        player.Tap("OK");
        player.WaitToSee("Nobody finished the chart", c_patience);
        player.Tap("Next");
        player.Tap("Go aboard");
        player.WaitToSee("And what shall the sea call you?", c_patience);
        player.Type("Name", "Tomas");
        player.Tap("That's me!");
        ASSERT_TRUE(player.WaitToSee("Explorer", c_patience));
    }
    void StartAgain() {
        program.reset();
        program.emplace();
        TapTitle();
    }
};

TEST_F(Start, ANewPlayerGivesHisNameAndStandsOnTheMap) {
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("While you begin, the game loads", c_patience));
    player.Wait(1);
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Nobody finished the chart", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/book.png");
    player.Tap("Next");
    ASSERT_TRUE(player.WaitToSee("Go aboard", c_patience));
    player.Tap("Go aboard");
    ASSERT_TRUE(player.WaitToSee("And what shall the sea call you?", c_patience));
    player.Wait(1);
    const auto field = player.Find("Name")->GetComponent<InputField>();
    field->SetText(std::string(5000, 'x'));
    EXPECT_LT(field->Text().size(), 100) << "whoever pastes a letter would wait for seconds";
    field->SetText("");
    player.Type("Name", "  Tomas the Bold");
    player.Tap("That's me!");
    ASSERT_TRUE(player.WaitToSee("A name takes 1 to 10 letters."));
    player.Wait(1);
    player.Tap("OK");
    player.Wait(1);
    player.Tap("Name");
    for (size_t i = 0; i < std::string_view(" the Bold").size(); ++i) {
        Input::KeyDown(Key::Backspace);
        player.Wait(0.05f);
        Input::KeyUp(Key::Backspace);
        player.Wait(0.05f);
    }
    player.TakePicture("build/pictures/name.png");
    player.Tap("That's me!");
    player.WaitFor("the end of the form", [this] { return !player.Sees("That's me!"); });
    EXPECT_EQ(remote::AccountManager::GetInstance()->UserAccount().UserName, "Tomas");
    ASSERT_TRUE(player.WaitToSee("Explorer", c_patience));

    // The next time everything is there.
    _server.ForgetRequests();
    StartAgain();
    ASSERT_TRUE(player.WaitToSee("Explorer", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/map.png");
    for (const auto& request : _server.Requests()) {
        const bool isList =
            request.path.starts_with("/master/manifest/") || request.path.ends_with("/catalog_1.hash");
        EXPECT_TRUE(isList ||
                    (!request.path.starts_with("/master/") && !request.path.starts_with("/assets/")))
            << request.path;
    }
    Restart();
}

// The game's own handling of errors: dialogs, and a new start.
class LongTroubledStart : public Start {
protected:
    LongTroubledStart() {
        Log::SetHandler(nullptr);
        program.reset();
        program.emplace();
    }

    void ExpectNewPlayer() { EXPECT_TRUE(player.WaitToSee("While you begin", c_patience)); }
};

TEST_F(LongTroubledStart, WhoIsUnknownOrBannedIsToldAndMayTryAgain) {
    _server.Fail({.path = "/api/user/login", .answer = server::ApiAnswer::Error(2005, "Banned for piracy.")});
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("Banned for piracy.", c_patience));
    player.Tap("OK");
    player.WaitFor("the new start", [this] { return !player.Sees("Banned"); });

    _server.Fail({.path = "/api/user/login", .answer = server::ApiAnswer::Error(2002)});
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("This player was deleted", c_patience));
    player.Tap("OK");
    player.WaitFor("the new start", [this] { return !player.Sees("This player"); });

    TapTitle();
    ExpectNewPlayer();
}

TEST_F(LongTroubledStart, ADamagedIdentityIsDeletedWhenThePlayerAgrees) {
    TapTitle();
    ExpectNewPlayer();
    for (const auto& file : std::filesystem::recursive_directory_iterator(_data.Path())) {
        if (file.path().string().ends_with("authenticate_id_token.bin")) Write(file.path(), "damaged");
    }
    App()->Reboot();
    for (const auto* answer : {"No", "Yes"}) {
        TapTitle();
        ASSERT_TRUE(player.WaitToSee("Shall it be deleted?", c_patience));
        player.Wait(1);
        player.Tap(answer);
        player.WaitFor("the new start", [this] { return !player.Sees("Shall it be deleted?"); });
    }
    TapTitle();
    ExpectNewPlayer();
}

TEST_F(LongTroubledStart, ARefusedInvitationLeavesTheWayOpen) {
    Application::SetOpenedUrl("https://lantern.example/invite/MINE");
    _server.Handle("POST", "/api/invite/inviter-info",
                   [](const auto&) { return server::ApiAnswer::Error(3016); });
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("This is your own invitation code.", c_patience));
    player.Tap("OK");
    ExpectNewPlayer();
    Application::SetOpenedUrl("");
}

TEST_F(LongTroubledStart, ANewerVersionIsOfferedAndMayWait) {
    _server.Handle("POST", "/api/user/login", [](const auto&) {
        data::UserLoginPostDefaultResponse login;
        login.User = {.UserId = "tomas"};
        login.UserParameter = data::UserParameter();
        login.ServerTime = DateTime::UtcNow();
        login.TutorialStatus = {.TutorialProgress = "INTRO_START_TUTORIAL"};
        login.RecommendAppVersionUpdate = true;
        return server::ApiAnswer::Json(login);
    });
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("Please update the game in the store.", c_patience));
    player.Wait(1);
    player.Tap("No");
    ExpectNewPlayer();
}

class LongStart : public Start {
protected:
    // Until the player is told, at the title or on the way.
    void MeetFault() {
        const auto isTold = [this] {
            return player.Sees("returns to the title") || player.Sees("Try again?");
        };
        player.WaitFor(
            "the title or its failure", [&] { return isTold() || player.Sees(c_invitation); }, c_patience);
        if (!isTold()) player.Tap("Tap");
        ASSERT_TRUE(player.WaitFor("a dialog", isTold, c_patience));
        _server.ForgetFaults();
        player.Wait(1);
        player.Tap("Yes");
    }
    // At each step of the start, which is over after the next tap.
    void MeetFaultsEverywhere(bool isNetworkLost) {
        WaitForTitle();
        Log::SetHandler(nullptr);  // from the next start on, errors are the game's business
        for (const char* path : {"/api/resource/master", "/api/resource/asset", "/master", "/auth/sign",
                                 "/api/user/login", "/api/user/data-all"}) {
            SCOPED_TRACE(path);
            server::Fault fault{.path = path, .times = 1000, .isCutShort = isNetworkLost};
            if (!isNetworkLost) fault.answer = server::ApiAnswer::Plain("Broken", "text/plain", 500);
            _server.Fail(fault);
            App()->Reboot();
            player.WaitFor("the restart", [] { return !App()->IsRebooting(); });
            MeetFault();
            const auto isThrough = [this] {
                return player.Sees("While you begin") || player.Sees("Go aboard") || player.Sees("1/2");
            };
            player.WaitFor(
                "the way on", [&] { return isThrough() || player.Sees(c_invitation); }, c_patience);
            if (!isThrough()) TapTitle();
            ASSERT_TRUE(player.WaitFor("the next tap's success", isThrough, c_patience));
            EXPECT_TRUE(ui::UIManager::GetInstance()->BackButtonEnabled());
        }
    }
};

TEST_F(LongStart, ABrokenOffSurveyGoesOn) {
    BecomeMember();
    test::Await(net::DungeonApi().DungeonStartPost(
        {.Id = "MD_001_001", .UserFormationId = data::UserFormations().GetCurrentFormation()->Id}));
    StartAgain();
    ASSERT_TRUE(player.WaitToSee("was interrupted", c_patience));
    player.Tap("Go on");
    EXPECT_TRUE(player.WaitFor(
        "the battle",
        [] { return GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>() != nullptr; },
        c_patience));
}

TEST_F(LongStart, EachStepMayFailAndTheNextTapGetsThrough) { MeetFaultsEverywhere(false); }
TEST_F(LongStart, TheNetworkMayBreakAtEachStep) { MeetFaultsEverywhere(true); }

}  // namespace
}  // namespace game::play
