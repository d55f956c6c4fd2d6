#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "platform/log/Log.h"
#include "platform/text/ShiftedClock.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class OpenOvernight : public Visit {
protected:
    OpenOvernight() {
        Log::SetHandler(nullptr);  // errors are the game's business
        program.reset();
        program.emplace();
    }
    ~OpenOvernight() override { ShiftClock({}); }
};

TEST_F(OpenOvernight, ANewDayBringsItsMealWithoutAnybodyClosingTheGame) {
    EnterMap({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    const auto isMealDue = [] { return data::UserManager::GetInstance()->Parameter->FreeStaminaRecoverable; };
    data::UserManager::GetInstance()->Parameter =
        test::Await(Resolve<remote::UserRemoteLogic>()->UserRecoveryStaminaPost(
                        data::EnumRecoveryType::Free, GlobalTask::GetCancellationToken()))
            .UserParameter;
    EXPECT_FALSE(isMealDue());
    ShiftClock(TimeSpan::FromDays(1));
    dynamic_cast<net::TimeProvider&>(*net::TimeProvider::DefaultProvider())
        .SetAuthorizedTime(DateTime::UtcNow());  // as if it had run on
    player.Wait(5);
    player.Tap("Shells");
    player.Wait(8);
    ASSERT_TRUE(player.Sees("A new day has begun"));
    player.Tap(player.CanTap("OK") ? "OK" : "Yes");
    WaitForTitle();
    player.Tap("Tap");
    WaitForMap();
    EXPECT_TRUE(isMealDue());
}

}  // namespace
}  // namespace game::play
