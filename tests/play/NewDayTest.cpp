#include "app/services/ServerTimeProvider.h"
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

    // As if the game had run on.
    void Sleep(int days) {
        ShiftClock(TimeSpan::FromDays(days));
        dynamic_cast<net::TimeProvider&>(*net::TimeProvider::DefaultProvider())
            .SetAuthorizedTime(DateTime::UtcNow());
        Resolve<app::IDebugServerTimeProvider>()->Debug_GetServerTime();  // as when he comes back to it
        player.Wait(2);
    }
};

TEST_F(OpenOvernight, ANewDayBringsItsMealWithoutAnybodyClosingTheGame) {
    EnterMap({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    const auto isMealDue = [] { return data::UserManager::GetInstance()->Parameter->FreeStaminaRecoverable; };
    data::UserManager::GetInstance()->Parameter =
        test::Await(Resolve<remote::UserRemoteLogic>()->UserRecoveryStaminaPost(
                        data::EnumRecoveryType::Free, GlobalTask::GetCancellationToken()))
            .UserParameter;
    EXPECT_FALSE(isMealDue());
    Sleep(1);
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

TEST_F(OpenOvernight, AWheelThatIsStillOpenWhenItsWeekEndsLeadsToTheNewDay) {
    SailBeyondTheFirstWaters();
    player.Tap("Wheel");
    ASSERT_TRUE(player.WaitToSee("The compass wheel", c_patience));
    player.Wait(1);
    player.Tap("exchangeButton");
    ASSERT_TRUE(player.WaitToSee("The medal stall", c_patience));
    player.Wait(1);
    player.Tap("Close");
    player.Wait(2);
    Sleep(7);
    player.PressBack();
    EXPECT_TRUE(player.WaitToSee("A new day has begun"));
}

TEST_F(OpenOvernight, NobodyFindsYesterdaysShop) {
    EnterMap({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
    Sleep(1);
    player.Tap("Shop");
    EXPECT_TRUE(player.WaitToSee("A new day has begun")) << "what was sold out is there again";
}

TEST_F(OpenOvernight, NobodyFindsYesterdaysWheel) {
    SailBeyondTheFirstWaters();
    Sleep(1);
    player.Tap("Wheel");
    EXPECT_TRUE(player.WaitToSee("A new day has begun")) << "with its tickets and its gift";
}

}  // namespace
}  // namespace game::play
