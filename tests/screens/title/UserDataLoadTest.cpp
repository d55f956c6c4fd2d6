/*
 * Takes the title screen's loading sequence through its three jobs: fetching the user's data,
 * starting the shop with purchases still owed, and restoring shop rewards from ads. The sequence
 * runs against prepared server answers, while the store, the windows and the app are replaced by
 * recorders. These are cached in the screens' container, so a test can set up or read the same
 * object that the sequence uses. What the player would notice is gathered into one line of
 * dialogs, rewards and restarts.
 */
#include "data/user/InGameNoticeDataCache.h"
#include "data/user/UserQuickDigs.h"
#include "data/view/StatusDetailModels.h"
#include "framework/core/CodeBlockObserver.h"
#include "net/api/ServerErrors.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "screens/title/UserDataLoadSequence.h"
#include "services/billing/Purchases.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/screens/resume/AnsweredDialogs.h"
#include "tests/services/support/RecordedServices.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/Items.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {
namespace {

// Counts the restarts asked for and carries none out.
struct RebootingApp final : test::RunningServices {
    int reboots = 0;
    void Reboot(std::string, std::string) override { ++reboots; }
};

// Finds purchases that were paid before the game was closed, or fails.
struct Store final : Object,
                     Implements<usecases::IMarketplaceSetter, usecases::IShopStatusGetter,
                                usecases::IMarketplaceObtainExecutor, usecases::ICharacterHabitGetter,
                                usecases::IOrnamentHabitGetter> {
    std::vector<int> restoredPresents;  // of each purchase
    // The first is thrown when the store starts, the second when a product paid for by an ad is
    // obtained.
    std::exception_ptr failure, adFailure;

    Task<> Initialize(std::vector<data::Shop>, std::vector<data::Trade>,
                      Ptr<usecases::IShopRestoreDelegate> restore, CancellationToken) override {
        // Purchases are handed over before the failure is thrown, so one start can have both. That
        // is the case the sequence has to get right: what was paid must arrive even if the store
        // then fails.
        for (const int presents : restoredPresents) {
            restore->OnRestore(
                {.UserParameter = data::UserParameter{.Money = 70}, .AddPresentNum = presents});
        }
        if (failure) std::rethrow_exception(failure);
        // Nothing is awaited here, but without this line the function would be no coroutine and
        // would have to return a task itself.
        co_return;
    }
    void RegisterShopItem(const std::vector<data::Shop>&) override {}
    void RegisterTradeItem(const std::vector<data::Trade>&) override {}
    void UpdateInventoryExtensionItem() override {}
    void UpdateAdSkipCanObtain() override {}
    bool HasPurchasedProductDeferred() const override { return true; }
    Task<usecases::MarketplaceObtainResult> Obtain(usecases::MarketplaceObtainOption,
                                                   CancellationToken) override {
        throw NotSupportedException();
    }
    Task<usecases::MarketplaceObtainResult> ObtainIAAProduct(usecases::MarketplaceObtainOption,
                                                             CancellationToken) override {
        // Not a coroutine, so the exception leaves at the call itself, before there is a task to
        // await. adFailure must be set beforehand, as a null pointer may not be rethrown.
        std::rethrow_exception(adFailure);
    }
    data::HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

// Only rewards lead anywhere here.
struct Windows final : SilentCommonRoutes {
    std::string told;

    Task<> ToPresentReceive(int count, Parent) override {
        // The space at the end lets several rewards follow one another in the text that OpenShop
        // puts together.
        told += std::to_string(count) + " presents ";
        return {};
    }
    Task<> ToCommonItemObtain(Parent, std::vector<data::ObtainItemEntryModel>, ObtainOptions) override {
        told += "items ";
        return {};
    }
};

class UserDataLoad : public usecases::UseCaseStage {
protected:
    UserDataLoad() {
        using namespace usecases;
        _screens->BindWithInterfaces<Store, Windows, AnsweredDialogs, RebootingApp>().Cached();
        _screens->Bind<UserDataLoadSequence>().Cached();
        Bind<remote::UserRemoteLogic, remote::FriendRemoteLogic, remote::ShopRemoteLogic,
             remote::FormationRemoteLogic, data::UserFriendParameters, data::InGameNoticeDataCache,
             FormationLocalStorage, UnreceivedRewardsStorage,
             net::LocalDataSaveAndLoader<IAAUnreceivedRewardsData>>();
        _screens
            ->BindWithInterfaces<ItemNumGetter, ItemIconNameGetter, DetailEntryModelCreator,
                                 DisplayObtainInfoTranslator, IAARestoreShopRewards>()
            .Cached();
        data::UserDataManager::GetInstance()->SetInterface(
            New<net::UserDataRepository<data::UserItemData, data::UserItem>>());
        // The player starts without items, in the repository set just above.
        data::UserItems().InitializeData({});
        _files->Register<IAAUnreceivedRewardsDataList>("list");
        _files->Register<IAAUnreceivedRewardsData>("old");
        _files->Register<FormationLocalStoreInfo>("formation");
        // The teams arrive as c, a, b with the numbers 3, 1, 2, so their order has to come from
        // FormationNo. Team c is the active one, and a has no members; the tests below rely on
        // both.
        _server->answers["/api/user/data-all"] =
            R"({"UserParameter":{"Money":60},"UserFormations":[{"Id":"c","FormationNo":3,"IsActive":true,"UserCharacterIds":["w"]},
                {"Id":"a","FormationNo":1},{"Id":"b","FormationNo":2,"UserCharacterIds":["w"]}],"UserCharacters":[{"Id":"w","CharacterId":"wolf","Rank":1}]})";
    }
    void Load() {
        CodeBlockObserver observer("Test");
        test::Await(_screens->Resolve<UserDataLoadSequence>()->RequestUserData(observer, {}));
    }
    // What the player sees of the shop's start.
    std::string OpenShop() {
        const auto dialogs = _screens->Resolve<AnsweredDialogs>();
        // The messages are cleared before the start, and the rewards and restarts are reset as
        // they are read, so each call tells only of its own start.
        dialogs->messages.clear();
        test::Await(_screens->Resolve<UserDataLoadSequence>()->InitializeMarketplace(
            nullptr, Ptr<ICommonWireFrame>(_screens->Resolve<Windows>()),
            Ptr<ui::ICommonConfirmDialogPlayer>(dialogs), {}));
        return std::to_string(dialogs->messages.size()) + " dialogs " +
               std::exchange(_screens->Resolve<Windows>()->told, {}) +
               std::to_string(std::exchange(_screens->Resolve<RebootingApp>()->reboots, 0)) + " restarts";
    }

    Ref<Container> _screens = New<Container>("Screens", _container);
};

TEST_F(UserDataLoad, TheTeamsStandInTheirOrderAndTheLastOneIsOnTheScreen) {
    // The friend list fails on purpose: the teams, characters and money must be loaded all the
    // same.
    _server->failures["/api/friend/list"] =
        std::make_exception_ptr(net::DefaultApplicationErrorException(1, ""));
    // The saved index counts from 0 in the sorted order, so 1 means b. It takes precedence over c,
    // which the server marks as active.
    Get<usecases::FormationLocalStorage>()->Save({.CurrentIndex = 1});
    Load();
    std::string teams;
    for (const auto& team : data::UserFormations().GetAll()) teams += team->Id;
    EXPECT_EQ(teams, "abc");
    EXPECT_EQ(data::UserFormations().GetCurrentFormation()->Id, "b");
    EXPECT_TRUE(data::UserCharacters().Get("w"));
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 60);

    // Index 0 is team a, which has no members, so it can't be shown and the active team c takes
    // its place.
    Get<usecases::FormationLocalStorage>()->Save({.CurrentIndex = 0});
    Load();
    EXPECT_EQ(data::UserFormations().GetCurrentFormation()->Id, "c") << "nobody is in the other";
}

TEST_F(UserDataLoad, WhatWasPaidComesWhateverElseTheStoreSays) {
    using namespace services;
    // Loading sets the money to 60, so the 70 checked below can only have come with a restored
    // purchase.
    Load();
    const auto store = _screens->Resolve<Store>();
    // Each purchase with presents opens a window of its own; the one with 0 opens none.
    store->restoredPresents = {2, 0, 3};
    EXPECT_EQ(OpenShop(), "0 dialogs 2 presents 3 presents 0 restarts");
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 70);

    store->restoredPresents = {1};
    using Reason = IAPStoreInitializeExceptionReason;
    // Having no products to sell is passed over in silence, while the other failures show one
    // dialog each. In every case the present still arrives and the app isn't restarted.
    const std::pair<std::exception_ptr, const char*> cases[] = {
        {std::make_exception_ptr(IAPStoreInitializeException(Reason::NoProductsAvailable, "")),
         "0 dialogs 1 presents 0 restarts"},
        {std::make_exception_ptr(IAPStoreDeferredPurchaseException("")), "1 dialogs 1 presents 0 restarts"},
        {std::make_exception_ptr(net::ShopInvalidAllowanceException()), "1 dialogs 1 presents 0 restarts"},
        {std::make_exception_ptr(net::ShopInvalidReceiptException()), "1 dialogs 1 presents 0 restarts"},
        {std::make_exception_ptr(IAPRestoreException({"gems"})), "1 dialogs 1 presents 0 restarts"}};
    for (const auto& [failure, seen] : cases) {
        store->failure = failure;
        EXPECT_EQ(OpenShop(), seen) << MessageOf(failure);
    }
    // A failure that doesn't belong to the shop isn't turned into a dialog but reaches the caller.
    store->failure = std::make_exception_ptr(InvalidOperationException("not the shop's"));
    EXPECT_THROW(OpenShop(), InvalidOperationException);
}

// Each start would ask for it again.
TEST_F(UserDataLoad, AnAdOfTheShopThatTheServerRefusesIsForgottenUnlessNobodyIsServed) {
    using usecases::EnumAdRewardType;
    const auto store = _screens->Resolve<Store>();
    const auto unreceived = Get<usecases::UnreceivedRewardsStorage>();
    // Two kinds of reward are waiting. Only the one of the shop is being restored, so the clue
    // must still be there at the end.
    unreceived->Edit([](auto& list) {
        list.SetUnreceivedRewardsData(EnumAdRewardType::Shop, {.OptionalData = {{"ShopProductId", "gems"}}});
        list.SetUnreceivedRewardsData(EnumAdRewardType::Clue, {});
    });
    // Each call starts a new restoration, which reads what is stored at that moment.
    const auto restore = [this] {
        return _screens->Resolve<UserDataLoadSequence>()->RestoreShopIAARewards(
            nullptr, Ptr<ICommonWireFrame>(_screens->Resolve<Windows>()), {});
    };
    // During maintenance the server has refused nothing yet, so the error is passed on and the
    // reward stays stored for another try.
    store->adFailure = std::make_exception_ptr(net::MaintenanceAllErrorException());
    EXPECT_THROW(test::Await(restore()), net::MaintenanceAllErrorException);
    EXPECT_TRUE(unreceived->Load().HasUnreceivedRewardsData(EnumAdRewardType::Shop));
    // An invalid receipt would be refused again each time, so the error is swallowed and the entry
    // removed. No window opens, as nothing was obtained.
    store->adFailure = std::make_exception_ptr(net::ShopInvalidReceiptException());
    test::Await(restore());
    EXPECT_EQ(_screens->Resolve<Windows>()->told, "");
    EXPECT_FALSE(unreceived->Load().HasUnreceivedRewardsData(EnumAdRewardType::Shop));
    EXPECT_TRUE(unreceived->Load().HasUnreceivedRewardsData(EnumAdRewardType::Clue));
}

}  // namespace
}  // namespace game::screens
