#pragma once

#include "platform/container/Inject.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/Windows.h"
#include "usecases/social/WorldMapUseCases.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstConst;
struct StatusDetailEntryModel;
}  // namespace game::data
namespace game::screens {
class AdSkipGuideViewController;
class CommonItemDetailWindowViewController;
class CommonItemObtainWindowViewController;
class CommonWebViewViewController;
class DiamondUseWindowViewController;
class FriendshipRankUpViewController;
class LeagueRankUpViewController;
class MarketplaceListViewController;
class InventoryLimitDialogViewController;
class RankStatusListViewController;
class RulesViewController;
class StatusDetailViewController;
}  // namespace game::screens
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ISystemSePlayer;
}  // namespace game::ui

namespace game::usecases {
struct IMarketplaceGetter;
}

namespace game::scenes {

class CommonWireFrame final
    : public Object,
      public Implements<screens::ICommonWireFrame, ui::ICommonWireFrame, IDisposable> {
public:
    void Dispose() override { _isDisposed = true; }

    Task<StatusDetailResult> ToStatusDetail(Parent parent, DetailEntry entryModel, bool isDiscovery,
                                            bool isDisableFavorite) override;
    Task<StatusDetailResult> ToStatusDetail(Parent parent, DetailEntry entryModel,
                                            data::StatusDetailEffectOption effectOption) override;
    Task<StatusDetailResult> ToGachaPickUpStatusDetail(Parent parent, DetailEntry beginEntryModel,
                                                       DetailEntry secondEntryModel) override;
    Task<> ToRankList(Parent parent, std::shared_ptr<data::CharacterDetailEntryModel> character) override;
    Task<> ToItemDetail(Parent parent, DetailEntry entryModel, bool isSwitchWindow) override;
    Task<> ToCommonItemObtain(Parent parent, std::vector<data::ObtainItemEntryModel> viewModels,
                              ObtainOptions options) override;
    Task<> ShowFriendshipRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot, std::string userName,
                                int beforeFriendshipRank, int afterFriendshipRank) override;
    Task<> ShowLeagueRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot, data::EnumEventSummaryType type,
                            std::string beforeEventLeagueId, std::string afterEventLeagueId) override;
    Task<> ToCompletionWindow(Parent parent, int64_t resultObtainCoin, int64_t resultAfterCoin) override;
    Task<> ToCommonWebViewWindow(Parent parent, std::string title, std::string url,
                                 WebViewOptions options) override;
    Task<> ToShop(Parent parent) override;
    Task<> ToShopFocusInventoryExtension(Parent parent) override;
    Task<> ToPresentReceive(int receivedCount, Parent parent) override;
    Task<> ToTutorialTipsLLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) override;
    Task<> ToTutorialTipsLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) override;
    void ToStore() override;
    Task<> ShowRules(Parent parent) override;
    Task<bool> ToDiamondUseWindow(Parent parent, int64_t cost, std::string text) override;
    Task<> ToInventoryLimitDialog(Parent parent, std::function<void()> trainingCallback,
                                  std::function<void()> shopCallback, bool isSurveyPlan) override;
    Task<bool> ToAdSkipGuide(Parent parent, CancellationToken token,
                             Ref<ui::RZSystemModalPresentationDelegate> presentationDelegate) override;

private:
    Task<StatusDetailResult> ShowStatusDetail(Parent parent,
                                              std::shared_ptr<data::StatusDetailEntryModel> entryModel);
    Task<> ShowWithSounds(Parent parent, screens::Screen screen, screens::WindowPlace place);
    Task<> ShowTips(std::vector<data::TutorialTipsData> tutorialTipsList, bool isLarge);

    template <class T>
    using Factory = Inject<IFactory<T>>;

    screens::Windows _windows;
    Factory<screens::StatusDetailViewController> _statusDetailFactory;
    Factory<screens::RankStatusListViewController> _rankStatusListFactory;
    Factory<screens::CommonItemDetailWindowViewController> _itemDetailFactory;
    Factory<screens::CommonItemObtainWindowViewController> _itemObtainFactory;
    Factory<screens::FriendshipRankUpViewController> _friendshipRankUpFactory;
    Factory<screens::LeagueRankUpViewController> _leagueRankUpFactory;
    Factory<screens::CommonWebViewViewController> _webViewFactory;
    Factory<screens::DiamondUseWindowViewController> _diamondUseFactory;
    Factory<screens::InventoryLimitDialogViewController> _inventoryLimitFactory;
    Factory<screens::AdSkipGuideViewController> _adSkipGuideFactory;
    Factory<screens::RulesViewController> _rulesFactory;
    Factory<screens::MarketplaceListViewController> _marketplaceFactory;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter{Optional};
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<data::MstConst> _mstConst;
    Inject<services::IAppService> _appService;
    Inject<ui::ISystemSePlayer> _sePlayer;
    bool _isDisposed = false;
};

}  // namespace game::scenes
