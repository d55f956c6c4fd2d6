#include "data/records/OtherShip.h"
#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "platform/device/Device.h"
#include "remote/social/FriendRemoteLogic.h"
#include "scenes/bindings/FriendInstallers.h"
#include "screens/account/InviteFriend.h"
#include "screens/friends/HistoryFriendRecord.h"
#include "screens/history/HistoryPortal.h"
#include "screens/routing/IHistoryWireFrame.h"
#include "tests/scenes/bindings/MenuStage.h"
#include "tests/screens/SilentRoutes.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/social/FriendModels.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::scenes {
namespace {

using namespace data;

// Ada and Otto are friends, Juno wants to be one, Mira hasn't answered the player yet.
struct Friendships final : remote::FriendRemoteLogic {
    std::vector<UserFriend> friends;
    std::vector<UserFriendRequest> asked, asking;
    int limit = 30;
    bool isRefused = false;

    Friendships() {
        friends = {Somebody<UserFriend>("Otto", 2), Somebody<UserFriend>("Ada", 1)};
        for (auto& one : friends) one.FriendId = one.Name;
        friends[0].FriendshipRank = friends[0].BeforeFriendshipRank = 1;
        friends[1].FriendshipRank = friends[1].BeforeFriendshipRank = 4;
        asked = {Somebody<UserFriendRequest>("Mira", 3)};
        asking = {Somebody<UserFriendRequest>("Juno", 50)};
    }
    template <class Entry>
    static Entry Somebody(const std::string& name, int hoursAgo) {
        Entry entry;
        entry.UserId = entry.Name = name;
        entry.PlayerCode = "CODE" + name;
        if constexpr (requires { entry.RequestId; }) entry.RequestId = name;
        entry.ElementType = EnumElementType::Green;
        entry.LeaderCharacterId = "hare";
        entry.LeaderCharacterRank = 2;
        entry.ExplorerPower = 1000 * hoursAgo;
        entry.DifficultyLevel = 1;
        entry.LoginAt = DateTime(2026, 6, 15, 12, 0, 0, DateKind::Utc) - TimeSpan::FromHours(hoursAgo);
        return entry;
    }
    template <class Answer>
    Answer List(const std::string& request) {
        Notes::told += request + " ";
        if (isRefused) throw net::FriendReleaseFailedTargetNotFriendException("gone");
        Answer list;
        list.UserFriends = friends;
        list.UserFriendRequests = asked;
        list.UserFriendPendings = asking;
        list.UserFriendParameter = {.FriendCount = static_cast<int>(friends.size()),
                                    .FriendLimitCount = limit};
        return list;
    }
    Task<remote::FriendListGetDefaultModel> FriendListGet(CancellationToken) override {
        co_return List<remote::FriendListGetDefaultModel>("list");
    }
    Task<remote::FriendReleasePostDefaultModel> FriendReleasePost(std::string id,
                                                                  CancellationToken) override {
        std::erase_if(friends, [&](const auto& one) { return one.FriendId == id && !isRefused; });
        co_return List<remote::FriendReleasePostDefaultModel>("release:" + id);
    }
    Task<remote::FriendApprovePostDefaultModel> FriendApprovePost(std::string id,
                                                                  CancellationToken) override {
        asking.clear();
        friends.push_back(Somebody<UserFriend>(id, 50));
        co_return List<remote::FriendApprovePostDefaultModel>("approve:" + id);
    }
    Task<remote::FriendCancelPostDefaultModel> FriendCancelPost(std::string id, CancellationToken) override {
        asked.clear();
        co_return List<remote::FriendCancelPostDefaultModel>("cancel:" + id);
    }
    Task<remote::FriendRankUpBonusReceivePostDefaultModel> FriendRankUpBonusReceivePost(
        std::vector<std::string> ids, CancellationToken) override {
        for (const auto& id : ids) Notes::told += "bonus:" + id + " ";
        co_return {};
    }
    Task<remote::FriendInfoPostDefaultModel> FriendInfoPost(std::string id, std::string,
                                                            CancellationToken) override {
        UserFriendDetail detail;
        detail.UserId = detail.FriendId = detail.Name = id;
        co_return {detail};
    }
};

struct RecordWays final : screens::SilentHomeRoutes {
    std::function<void()> leave;
    Task<> ToFriendInfo(Parent, OtherShip ship, Action onBack) override {
        Notes::told += "visit:" + ship.Name + " ";
        leave = onBack;
        return {};
    }
    Task<> GetAndUpdateOtherShips() override {
        Notes::told += "ships ";
        return {};
    }
};

class FriendRecords : public MenuStage {
protected:
    FriendRecords() {
        Character hare;
        hare.CharacterId = "hare";
        hare.ModelName = "character_MossHare";
        Master<CharacterMasterData>().SetAll({hare});
        auto& bindings = *container;
        bindings.Bind<remote::FriendRemoteLogic, Friendships>().Cached();
        bindings.BindInterfaces<RecordWays>().Cached();
        bindings
            .BindWithInterfaces<UserFriendParameters, NotifyInviteFriend, world::WorldMapBadgeCollection,
                                ui::TapInterrupter>()
            .Cached();
        // The map has them.
        bindings.Bind<world::OtherShipsGetter>().Instance(Ptr<world::OtherShipsGetter>());
        bindings.Install<FriendRecordInstaller>();
        bindings.Install<FriendWindowInstaller>();
    }
    Friendships& Server() { return *Cast<Friendships>(container->Resolve<remote::FriendRemoteLogic>()); }
    void OpenRecord() {
        Open(container->Resolve<IFactory<screens::HistoryFriendRecordViewController>>()->Create(
                 {.PlayerCode = "CREW0815"}),
             "CREW0815");
    }
};

TEST_F(FriendRecords, ChangeWithWhatThePlayerAgreesTo) {
    OpenRecord();
    Picture("friend_record");
    EXPECT_EQ(Notes::Take(), "list ");
    player.TapBeside("Ada", "Remove");
    player.Wait(0.7f);
    Tap("No");
    EXPECT_EQ(Notes::Take(), "");
    player.TapBeside("Ada", "Remove");
    player.Wait(0.7f);
    Tap("Yes");
    EXPECT_EQ(Notes::Take(), "release:Ada ships ");
    EXPECT_FALSE(player.Sees("Ada"));
    Tap("Accept");
    Tap("Yes");
    EXPECT_EQ(Notes::Take(), "approve:Juno ships ");
    Tap("Withdraw");
    Tap("Yes");
    EXPECT_EQ(Notes::Take(), "cancel:Mira ");

    Server().isRefused = true;
    player.TapBeside("Otto", "Remove");
    player.Wait(0.7f);
    Tap("Yes");
    EXPECT_TRUE(player.Sees("You are no longer friends."));
    Tap("OK");
    EXPECT_TRUE(player.Sees("Otto"));
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

TEST_F(FriendRecords, SayThatTheServerDoesntListThem) {
    Server().isRefused = true;
    shown = screens::PresentAndWait(
        home, container->Resolve<IFactory<screens::HistoryFriendRecordViewController>>()->Create({}));
    EXPECT_TRUE(player.WaitToSee("Your friends can't be listed"));
    player.Wait(0.7f);
    Tap("OK");
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

TEST_F(FriendRecords, LeadToFriendsAndBack) {
    OpenRecord();
    Notes::Take();
    player.TapBeside("Otto", "Visit");
    player.Wait(0.7f);
    EXPECT_EQ(Notes::Take(), "visit:Otto ");
    EXPECT_FALSE(player.CanTap("Copy"));
    Cast<RecordWays>(container->Resolve<screens::IHomeWireFrame>())->leave();
    player.Wait(0.7f);
    Tap("Copy");
    EXPECT_EQ(Device::Clipboard(), "CREW0815");
}

TEST_F(FriendRecords, CelebrateEveryFriendshipThatHasRisen) {
    Server().friends[0].FriendshipRank = 3;
    Server().friends[1].BeforeFriendshipRank = 2;
    shown = screens::PresentAndWait(
        home, container->Resolve<IFactory<screens::HistoryFriendRecordViewController>>()->Create({}));
    player.WaitToSee("Your friendship with Ada");
    player.Wait(1);
    EXPECT_EQ(Notes::Take(), "list bonus:Ada bonus:Otto ships ");
    Picture("friend_rank_up");
    player.WaitToSee("Your friendship with Otto");
    player.Wait(4);
    EXPECT_TRUE(player.CanTap("Copy"));
}

struct LogbookWays final : Object, Implements<screens::IHistoryWireFrame> {
    std::function<void()> comeBack;
    void ToFriendView(std::function<void()> onShow) override { comeBack = onShow; }
};

TEST_F(FriendRecords, AreASectionOfTheLogbookThatWaitsForThePlayer) {
    const auto ways = New<LogbookWays>();
    Open(New<screens::HistoryViewController>(Ptr<screens::IHistoryWireFrame>(ways)), "Picture book");
    Picture("logbook");
    Tap("Picture book");
    player.Wait(0.7f);
    EXPECT_FALSE(ways->comeBack);
    EXPECT_TRUE(player.Sees("Tap \"Book\" on the map")) << "what doesn't open here says where it does";
    EXPECT_TRUE(player.Sees("Tap your own ship"));
    player.Tap("Friends");
    player.WaitFor("the choice", [&] { return static_cast<bool>(ways->comeBack); });
    Picture("logbook_friends");
    EXPECT_FALSE(player.CanTap("Adventure"));
    ways->comeBack();
    player.Wait(0.7f);
    EXPECT_TRUE(player.CanTap("Adventure"));
}

TEST(FriendRecordOrder, WhoWaitsForAnAnswerComesFirstAndOfEachKindTheLatestGuest) {
    using enum usecases::UserFriendType;
    std::vector<usecases::UserFriendModel> models;
    const std::tuple<const char*, usecases::UserFriendType, int> people[] = {
        {"f1", Friend, 1},  {"r1", Request, 1}, {"f3", Friend, 3},
        {"p1", Pending, 1}, {"r2", Request, 2}, {"p2", Pending, 2}};
    for (const auto& [name, type, day] : people) {
        auto& model = models.emplace_back();
        model.Name = name;
        model.UserFriendType = type;
        model.LoginAt = Utc(DateTime(2026, 6, day));
    }
    std::string order;
    for (const auto& model : screens::HistoryFriendRecordViewController::SortList(models))
        order += model.Name + " ";
    EXPECT_EQ(order, "p2 p1 f3 f1 r2 r1 ");
}

}  // namespace
}  // namespace game::scenes
