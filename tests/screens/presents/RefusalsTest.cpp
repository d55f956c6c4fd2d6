#include "net/api/ServerErrors.h"
#include "screens/presents/PresentViewController.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/home/PresentUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {
namespace {

using namespace data;

struct NoLoading final : Object, Implements<ui::IUILoading> {
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }
};

struct NotedRoutes final : SilentCommonRoutes {
    std::string told;
    Task<> ToInventoryLimitDialog(Parent, std::function<void()>, std::function<void()>, bool) override {
        told += "no room ";
        return {};
    }
    Task<> ToCommonItemObtain(Parent, std::vector<ObtainItemEntryModel> items, ObtainOptions) override {
        told += "obtained:" + std::to_string(items.size()) + " ";
        return {};
    }
};
struct NoHabits final : Object, Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

class PresentBoxScreen : public BattleScreenStage {
protected:
    PresentBoxScreen() {
        container
            ->BindWithInterfaces<NotedRoutes, SilentMenuRoutes, NoLoading, NoHabits, usecases::ItemNumGetter,
                                 world::WorldMapBadgeCollection>()
            .Cached();
        Bind<UserItems, UserCharacters, UserOrnaments, UserPictureBookCharacters, UserPictureBookOrnaments,
             UserPictureBooks, SeasonFundPassManager, UserFundPasses, UserPresentGroups,
             remote::PresentRemoteLogic, usecases::ItemIconNameGetter, usecases::DetailEntryModelCreator,
             usecases::DisplayObtainInfoTranslator, usecases::ExplorerGetEffectModelCreator,
             usecases::GrantReceiver, usecases::PresentUseCase, PresentDrawWarningDialogPlayer>();
        container->Bind<ui::ICommonPresentReceiver>().Instance(Ptr<ui::ICommonPresentReceiver>());
        routes = container->Resolve<NotedRoutes>();
        Master<ConstMasterData>().SetAll({{.Key = "CHARACTER_INVENTORY_LIMIT", .Value = "9"},
                                          {.Key = "ORNAMENT_INVENTORY_LIMIT", .Value = "9"},
                                          {.Key = "PRESENT_RECEIVE_LIMIT_COUNT", .Value = "9"}});
        UserManager::GetInstance()->Parameter = UserParameter();
        server->answers["/api/present/list"] =
            R"({"userPresents": [{"presentType": 2, "id": "late", "expireAt": "2025-07-01T00:00:00Z"},
                                 {"presentType": 3, "id": "food", "expireAt": "2025-06-30T00:00:00Z"},
                                 {"presentType": 2, "id": "soon", "expireAt": "2025-06-20T00:00:00Z"}],
                "isLast": true, "lastPresentId": "soon"})";
        page->Bind<PresentViewController::Args>().Instance(
            PresentViewController::Args{remote::PresentListHandler::CreateAndStartPost({}, {})});
        page->BindWithInterfaces<PresentViewController, PresentPresenter>().Single();
        test::Await(screens->RootViewController()->PresentModally(page->Resolve<PresentViewController>()));
        box = page->Resolve<PresentPresenter>();
        FrameLoop::RunFrames(5, 0.1f);
        server->TakeRequests();
    }
    std::string Told() {
        FrameLoop::RunFrames(10, 0.1f);
        return std::exchange(routes->told, {}) + witness->Take();
    }

    Ref<Container> page = New<Container>("Page", Ptr<Container>(container));
    Ptr<NotedRoutes> routes;
    Ptr<PresentPresenter> box;
};

TEST_F(PresentBoxScreen, TellsWhyAPresentCantBeTaken) {
    const struct {
        std::exception_ptr refusal;
        std::string one, all;
    } cases[] = {
        {std::make_exception_ptr(net::ItemNotReceiveByOverLimitException()), "no room ",
         "'Some things stayed, since there was no room for them.' "},
        {std::make_exception_ptr(net::StaminaNotRecoveryByStaminaMaxException()), "'Your stamina is full.' "},
        {std::make_exception_ptr(net::TicketNotReceivedByOverLimitException()),
         "'You have all the tickets that you can have.' "},
        {std::make_exception_ptr(net::PresentReceiveOutOfTermException()),
         "'What has expired can't be claimed.' "}};
    for (const auto& expected : cases) {
        server->failures["/api/present/receive"] = expected.refusal;
        box->OnCollect("soon");
        EXPECT_EQ(Told(), expected.one);
        box->OnCollectAll(false);
        EXPECT_EQ(Told(), expected.all.empty() ? expected.one : expected.all);
    }
}

TEST_F(PresentBoxScreen, TakesWhatExpiresFirstAndLeavesStaminaWhenAsked) {
    server->answers["/api/present/receive"] =
        R"({"userPresentIds": ["soon"], "userParameter": {"money": 5},
            "displayObtainInfos": [{"itemType": 2, "masterId": "coin", "itemNum": 5}]})";
    box->OnCollectAll(true);
    FrameLoop::RunFrames(1, 0.1f);
    EXPECT_NE(server->TakeRequests().find(R"(["soon","late"])"), std::string::npos);
    EXPECT_EQ(Told(), "obtained:1 ");

    Master<ConstMasterData>().SetAll({});  // no place for anybody
    box->OnCollectAll(false);
    EXPECT_EQ(Told(), "no room ");
    EXPECT_EQ(server->TakeRequests().find("receive"), std::string::npos);
}

}  // namespace
}  // namespace game::screens
