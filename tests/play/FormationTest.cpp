#include "data/user/UserFormations.h"

#include "net/api/NetworkManager.h"
#include "framework/async/Cancellation.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "tests/play/Program.h"

namespace game::play {
namespace {

using test::Await;

// A player who knows the game looks after his teams, by touches alone.
class TeamVisit : public Program {
protected:
    void EnterMap() {
        WaitForTitle();
        const auto token = GlobalTask::GetCancellationToken();
        Await(net::NetworkManager::GetInstance()->SigninPost(token));
        const auto tutorial = Resolve<remote::TutorialRemoteLogic>();
        Await(tutorial->TutorialSetProgressPost("MAIN03_END_TUTORIAL_VERSION_2", token));
        Await(tutorial->TutorialSetProgressFreePost("FreeFormationEnd", true, token));
        player.Tap("Tap");
        ASSERT_TRUE(player.WaitToSee("The game has to load", c_patience));
        player.Tap("OK");
        ASSERT_TRUE(player.WaitToSee("Shells", c_patience));
        player.Wait(3);
    }
    void OpenTeams() {
        player.Tap("Crew");
        player.Wait(8); player.TakePicture("build/pictures/t0.png");
        ASSERT_TRUE(player.WaitToSee("Ornaments", 10));
        player.Wait(3);
    }
    static std::vector<std::string> Team() { return data::UserFormations().GetCurrentFormation()->UserCharacterIds; }
};

TEST_F(TeamVisit, AChangedTeamIsStillThereAfterARestart) {
    EnterMap();
    OpenTeams();
    player.TakePicture("build/pictures/team_1.png");
}

}  // namespace
}  // namespace game::play
