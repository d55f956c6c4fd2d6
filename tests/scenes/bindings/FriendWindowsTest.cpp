#include "data/user/PlayerGetters.h"
#include "platform/container/Factory.h"
#include "platform/device/Device.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/social/InviteRemoteLogic.h"
#include "screens/account/InviteFriend.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "tests/scenes/bindings/MenuStage.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/login/InviteUseCases.h"

namespace game::scenes {
namespace {

struct Invitations final
    : Object,
      Implements<usecases::IDeepLinkReceiver, services::IInviteAnalyzer, data::IAccountGetter,
                 usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    std::optional<std::string> GetInviteCode() const override { return std::nullopt; }
    Task<std::string> CreateInviteCodeUrl(std::string inviteCode, CancellationToken) override {
        co_return "https://invite.example/" + inviteCode;
    }
    void RequestInviteAccept(const std::string&, const std::string&, const std::string&) override {}
    void RequestCreateInviteCode(const std::string& code, const std::string& userId) override {
        Notes::told += code + " by " + userId;
    }
    void RequestInvitationTutorial(const std::string&, const std::string&, const std::string&) override {}
    const data::UserAccount& GetUserAccount() const override { return account; }
    data::HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
    data::UserAccount account{.UserId = "u1"};
};

struct InvitationServer final : remote::InviteFriendRemoteLogic {
    Task<remote::InviteCreateInviteUrlPostDefaultModel> CreateInviteCode(CancellationToken) override {
        co_return {"c0de"};
    }
};

// Knows Ada by her code.
struct FriendServer final : remote::FriendRemoteLogic {
    Task<remote::FriendSearchPostDefaultModel> FriendSearchPost(std::string code,
                                                                CancellationToken) override {
        Notes::told += code + " ";
        if (code != "ADA4820173") co_return {};
        data::UserFriendRequest ada;
        ada.Name = "Ada";
        ada.ExplorerPower = 4200;
        ada.ReachedArea = "MD_002_003";
        co_return {ada};
    }
};

class FriendWindows : public MenuStage {
protected:
    FriendWindows() {
        auto& bindings = *container;
        bindings.BindWithInterfaces<Invitations>().Cached();
        bindings.Bind<remote::InviteFriendRemoteLogic, InvitationServer>().Cached();
        bindings
            .BindWithInterfaces<ui::TapInterrupter, data::NotifyInviteFriend, data::UserCharacters,
                                data::UserOrnaments, data::UserItems, usecases::ItemNumGetter,
                                usecases::ItemIconNameGetter, usecases::DetailEntryModelCreator>()
            .Cached();
        bindings.Bind<remote::FriendRemoteLogic, FriendServer>().Cached();
        bindings.Install<FriendWindowInstaller>();
        const auto reward = [](const char* id, const char* campaign, const char* category, int friends,
                               bool isShown) {
            data::InviteReward row;
            row.ItemType = data::EnumItemType::Coin;
            row.Id = id;
            row.InviteId = campaign;
            row.Category = category;
            row.Progress = friends;
            row.DisplayFlag = isShown;
            row.PickupFlag = friends == 5;
            row.ItemId = "coin";
            row.ItemNum = 100 * friends;
            return row;
        };
        data::Master<data::InviteRewardMasterData>().SetAll(
            {reward("c", "spring", "inviter", 5, true), reward("a", "spring", "inviter", 1, true),
             reward("b", "spring", "inviter", 3, true), reward("d", "spring", "invitee", 1, true),
             reward("e", "autumn", "inviter", 1, true), reward("f", "spring", "inviter", 9, false)});
        data::Item coin;
        coin.Id = "coin";
        coin.IconId = "Item_02_000000";
        data::Master<data::ItemMasterData>().SetAll({coin});
        data::MainDungeon island;
        island.Id = "MD_002_003";
        island.AreaId = "harbour";
        island.MainDungeonNo = 3;
        data::Master<data::MainDungeonMasterData>().SetAll({island});
        data::WorldMapArea area;
        area.WorldMapAreaId = "harbour";
        area.AreaNo = 2;
        data::Master<data::WorldMapAreaMasterData>().SetAll({area});
        const auto state = container->Resolve<data::NotifyInviteFriend>();
        state->InviteId = "spring";
        state->Progress = 3;
        state->Limit = 5;
    }
};

TEST_F(FriendWindows, TheInviterSeesHisRewardsAndGetsALinkToPassOn) {
    Open(container->Resolve<IFactory<screens::InviteFriendViewController>>()->Create(
             {.IsFromHistoryRecord = true}),
         "3/5");
    Picture("invite");
    std::string seen;
    for (const char* reward : {"Reward0", "Reward1", "Reward2", "Reward3"}) {
        if (player.Sees(reward))
            seen += player.Sees(std::string(reward) + "/getMark") ? "received " : "open ";
    }
    EXPECT_EQ(seen, "received received open ");
    Tap("Send an invitation");
    EXPECT_EQ(Notes::Take(), "c0de by u1");
    EXPECT_TRUE(Device::Clipboard().ends_with("https://invite.example/c0de"));
    Tap("OK");
}

TEST_F(FriendWindows, APlayerIsFoundByHisCodeAndAskedForHisFriendship) {
    const auto routes = container->Resolve<screens::IHistoryFriendRecordDialogWireFrame>();
    auto asked = routes->ToFriendApply(home);
    player.Wait(0.7f);
    player.Type("inputField", "ada");
    Tap("Search");
    EXPECT_EQ(Notes::Take(), "");  // too short to be one
    Tap("OK");
    player.Type("inputField", "4820999");
    Tap("Search");
    EXPECT_EQ(Notes::Take(), "ADA4820999 ");
    Tap("OK");
    player.Type("inputField", "ada4820173");
    Picture("friend_search");
    Tap("Search");
    EXPECT_TRUE(player.Sees("4,200"));
    EXPECT_TRUE(player.Sees("2-3")) << "how far she has come";
    Picture("friend_found");
    Tap("Send");
    EXPECT_EQ(asked.GetResult(), "ADA4820173");

    asked = routes->ToFriendApply(home);
    player.Wait(0.7f);
    Back();
    EXPECT_EQ(asked.GetResult(), "");
}

}  // namespace
}  // namespace game::scenes
