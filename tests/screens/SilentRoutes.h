/*
 * Gives tests four ready implementations of the routing interfaces for the home, common, map and
 * menu screens. Each method ends at once without touching its arguments, and where a result is due
 * it is an empty or zero one. The structs add no fields, so nothing shows afterwards that a route
 * was called; a derived struct has to note that itself. Since every method is marked override, a
 * changed signature in an interface stops the build here, and a new pure virtual method needs a
 * body here before the struct can be created again.
 */
#pragma once

#include "data/master/MapBgmPath.h"
#include "data/records/OtherShip.h"
#include "data/records/Shop.h"
#include "data/records/UserFormation.h"
#include "data/view/DialogModels.h"
#include "data/view/MarketplaceModels.h"
#include "data/view/SessionRecords.h"
#include "data/view/StatusDetailModels.h"
#include "framework/scenes/SceneTransition.h"
#include "platform/object/Implements.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "usecases/map/WorldMapUseCase.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/map/QuestDiscovererController.h"

// Routes that lead nowhere. A test overrides those that it looks at.
namespace game::screens {

// Actions and functions passed to these routes are dropped and never called. Code that goes on
// only from such a callback stops there, so a test of what follows has to override the route and
// call it.
struct SilentHomeRoutes : Object, Implements<IHomeWireFrame> {
    Task<> ToSurveyPlan(Parent, Dungeon, Action, Action) override { return {}; }
    Task<> ToRaidSurveyPlan(Parent, Dungeon, Action, Action) override { return {}; }
    Task<> ToPlayerInfo(Parent) override { return {}; }
    Task<> ToFriendInfo(Parent, data::OtherShip, Action) override { return {}; }
    Task<> ToWorldMapAreaList(Parent) override { return {}; }
    // The function holds work to be done along the way; since it is not run, that work is left out
    // altogether.
    Task<> ToWarpPoint(std::function<Task<>()>) override { return {}; }
    Task<> ToRaidDiscoveryDialog(Parent, std::string) override { return {}; }
    Task<> ToRaidResult(Parent) override { return {}; }
    // The route has a result, so it is a coroutine: co_return {} ends it with a value-initialized
    // CloudGuideParam. Writing return {} would initialize the task object itself instead of its
    // result.
    Task<CloudGuideParam> ToCloudGuide(Parent, CheckBoxWindowModel, CancellationToken) override {
        co_return {};
    }
    Task<> ToPlayDiscovery(std::shared_ptr<data::UserDungeon>, Action) override { return {}; }
    Task<> ToFriendRecord(Parent, bool) override { return {}; }
    Task<> ToInviteFriend(Parent) override { return {}; }
    Task<> ToFriendRequestSuggest(Parent, std::string, std::string) override { return {}; }
    Task<> ToInformation(Parent) override { return {}; }
    Task<> ToPresent(Parent) override { return {}; }
    Task<> ToSetting(Parent) override { return {}; }
    Task<> ToDigMileage(Parent) override { return {}; }
    Task<> ToEventRewardDialog(Parent) override { return {}; }
    Task<> ToLoginBonus(Parent, std::function<void(int)>) override { return {}; }
    Task<> ToStaminaRecover(Parent, CancellationToken, bool) override { return {}; }
    Task<> ToStoreReview(Parent, CancellationToken) override { return {}; }
    Task<> ToPictureBookCharacterList(Parent) override { return {}; }
    // ToShop, ToLimitedShop and ToTrade each have two overloads. Overriding one of them in a
    // derived struct hides the other for calls made on that struct by name, while calls through
    // the interface still reach both. A test has to override the overload its code really calls.
    Task<> ToShop(std::optional<data::MarketplaceModel>) override { return {}; }
    Task<> ToShop(Parent, data::UserMarketplaceItemModel, bool) override { return {}; }
    Task<> ToLimitedShop() override { return {}; }
    Task<> ToLimitedShop(Parent, bool) override { return {}; }
    Task<> ToTrade(CancellationToken) override { return {}; }
    Task<> ToTrade(Parent, std::string, bool) override { return {}; }
    Task<> GetAndUpdateWorldView() override { return {}; }
    Task<> GetAndUpdateOtherShips() override { return {}; }
    void SetUpWorldMapIndicatorUI() override {}
    Task<> PlayDiscoveryIfInGameResultExists(Parent) override { return {}; }
    void CloseAllModal() override {}
    Task<> ToTitle() override { return {}; }
    // There is no transition to give up, so the result is a null pointer. EndCurrentTransition
    // ignores its argument, so that null can be handed straight back to it.
    Ptr<ISceneTransition> AbandonCurrentTransition() override { return {}; }
    Task<> EndCurrentTransition(Ptr<ISceneTransition>) override { return {}; }
};

// Windows that would ask the player something give their empty result at once, so a test built on
// this struct sees the case where nothing was chosen unless it overrides the window.
struct SilentCommonRoutes : Object, Implements<ICommonWireFrame> {
    Task<> ToPresentReceive(int, Parent) override { return {}; }
    Task<StatusDetailResult> ToStatusDetail(Parent, DetailEntry, bool, bool) override { co_return {}; }
    Task<StatusDetailResult> ToStatusDetail(Parent, DetailEntry, data::StatusDetailEffectOption) override {
        co_return {};
    }
    Task<StatusDetailResult> ToGachaPickUpStatusDetail(Parent, DetailEntry, DetailEntry) override {
        co_return {};
    }
    Task<> ToRankList(Parent, std::shared_ptr<data::CharacterDetailEntryModel>) override { return {}; }
    Task<> ToItemDetail(Parent, DetailEntry, bool) override { return {}; }
    Task<> ToCommonItemObtain(Parent, std::vector<data::ObtainItemEntryModel>, ObtainOptions) override {
        return {};
    }
    Task<> ShowFriendshipRankUp(Parent, Ptr<ui::IUILayerRoot>, std::string, int, int) override { return {}; }
    Task<> ShowLeagueRankUp(Parent, Ptr<ui::IUILayerRoot>, data::EnumEventSummaryType, std::string,
                            std::string) override {
        return {};
    }
    Task<> ToCompletionWindow(Parent, int64_t, int64_t) override { return {}; }
    Task<> ToCommonWebViewWindow(Parent, std::string, std::string, WebViewOptions) override { return {}; }
    Task<> ToShop(Parent) override { return {}; }
    Task<> ToShopFocusInventoryExtension(Parent) override { return {}; }
    Task<> ToTutorialTipsLLSizeDialog(std::vector<data::TutorialTipsData>) override { return {}; }
    Task<> ToTutorialTipsLSizeDialog(std::vector<data::TutorialTipsData>) override { return {}; }
    void ToStore() override {}
    Task<> ShowRules(Parent) override { return {}; }
    // An empty result is false for a bool, which reads as the player not agreeing to spend
    // diamonds. To test the path after a yes, override this and return true.
    Task<bool> ToDiamondUseWindow(Parent, int64_t, std::string) override { co_return {}; }
    // Neither of the two functions is called, so the dialog counts as closed without a choice.
    Task<> ToInventoryLimitDialog(Parent, std::function<void()>, std::function<void()>, bool) override {
        return {};
    }
    Task<bool> ToAdSkipGuide(Parent, CancellationToken, Ref<ui::RZSystemModalPresentationDelegate>) override {
        co_return {};
    }
};

// No battle, raid or result screen is started by these routes; a caller gets control back as if
// the visit were already over.
struct SilentMapRoutes : Object, Implements<IWorldMapWireFrame> {
    Task<> ToInGameForAdventure(data::UserDungeon, SurveyPointComboRates, int, CancellationToken) override {
        return {};
    }
    // The caller gets a default StartDungeonModel, not one describing the dungeon it passed in, so
    // its fields must not be compared with that dungeon.
    Task<usecases::StartDungeonModel> ToInGameLogic(data::UserDungeon, world::DungeonCluePrepareInfo, int,
                                                    CancellationToken) override {
        co_return {};
    }
    Task<> ToTutorialInGame(data::UserDungeon, SurveyPointComboRates, CancellationToken) override {
        return {};
    }
    Task<> ToIntroductionTutorial() override { return {}; }
    Task<> ToRaid(data::UserDungeon, SurveyPointComboRates, data::MapBgmPath, RaidBattle) override {
        return {};
    }
    Task<> ToFriendBattle(data::UserDungeon, data::UserFriendFormation, FriendBattle) override { return {}; }
    Task<> ToDuelBattle(data::UserDungeon, data::UserFriendFormation, DuelBattle) override { return {}; }
    Task<> ToResult(Ptr<WorldMapViewController>, CancellationToken) override { return {}; }
    Task<> ToWorldMapInGameResult(Parent, std::shared_ptr<WorldMapInGameResultParam>) override { return {}; }
    Task<> ToDuelBattleResult(Parent, data::SessionDuelBattleResult, CancellationToken) override {
        return {};
    }
    // The one route here that returns its value directly and not through a task. The value is a
    // null pointer, which ToWorldMapInGameResult above accepts because it ignores its argument;
    // code that reads the parameters itself needs an override that fills them. The function passed
    // in is dropped as well.
    std::shared_ptr<WorldMapInGameResultParam> CreateWorldMapInGameResultParam(
        const usecases::SurveyResult&, std::function<Task<>()>) override {
        return {};
    }
    Task<> ToTitle() override { return {}; }
    Task<> ToEnemyEvent(Ptr<world::QuestDiscovererController>, std::function<void()>) override { return {}; }
    Task<> ToGlobalUI() override { return {}; }
    Task<> ToResultResumeGlobalUI() override { return {}; }
    Task<> ToIntroductionTutorialWorldMapStart() override { return {}; }
    Task<> ToMembershipForm() override { return {}; }
    void CloseAllModal() override {}
    Task<> ToDataLink(Parent) override { return {}; }
    // Ends with false and does not call the function it is given, so both ways of learning that
    // the visit went through stay silent.
    Task<bool> ToLandmark(Parent, std::string, std::string, bool, std::function<void()>) override {
        co_return {};
    }
    Task<bool> ShowReDrawClueWindow(Parent, bool) override { co_return {}; }
    Task<bool> ShowAdSkipGuideWindow(Parent, CancellationToken) override { co_return {}; }
};

// Menu moves that leave the player in place. The transition handed to ToHome is neither played nor
// ended here, and the optional shop arguments are accepted whether filled or empty.
struct SilentMenuRoutes : Object, Implements<IGlobalMenuWireFrame> {
    Task<> ToHome(Ptr<ISceneTransition>) override { return {}; }
    Task<> ToGacha(std::string) override { return {}; }
    Task<> ToTraining() override { return {}; }
    Task<> ToFormation() override { return {}; }
    Task<> ToExplorerTraining() override { return {}; }
    Task<> ToShop(std::optional<data::MarketplaceModel>) override { return {}; }
    Task<> ToShopItem(std::optional<data::UserMarketplaceItemModel>) override { return {}; }
    Task<> ToLimitedShop() override { return {}; }
    Task<> ToPictureBook() override { return {}; }
    Task<> ToPictureBookAreaList() override { return {}; }
    Task<> ToHistory() override { return {}; }
};

}  // namespace game::screens
