/*
 * An interface through which screens open shared windows without knowing who builds them. A caller
 * passes the parent to open over, awaits the task and, where there is an answer, reads it from the
 * task's value. Rarer settings are gathered in option structs with defaults. It inherits virtually
 * from the interface of the same name in ui, so a class that reaches that base along several
 * virtual paths holds it once.
 */
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/task/Cancellation.h"
#include "ui/common/CommonPresentReceiver.h"

namespace game::data {
class ExplorerGetEffectModel;
struct CharacterDetailEntryModel;
struct IDetailEntryModel;
// Incomplete here, which is enough to declare a function that takes a vector of it. Whoever calls
// or implements that function needs the full definition.
struct ObtainItemEntryModel;
struct StatusDetailEffectOption;
struct TutorialTipsData;
// The fixed underlying type lets the enum be passed by value without its enumerators; the
// definition must name the same type.
enum class EnumEventSummaryType : int32_t;
}  // namespace game::data
namespace game::ui {
class RZSystemModalPresentationDelegate;
struct IUILayerRoot;
}  // namespace game::ui
namespace game::usecases {
struct StatusDetailSceneResultParam;
}

namespace game::screens {

// Opens the windows that many screens share. Unless said otherwise a move ends when its window has gone.
struct ICommonWireFrame : virtual ui::ICommonWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;
    using DetailEntry = std::shared_ptr<data::IDetailEntryModel>;
    // None: the scene has ended.
    using StatusDetailResult = std::optional<usecases::StatusDetailSceneResultParam>;

    // No argument has a default, so the two flags or the effect option decide which overload is
    // called. The result may be empty and must be checked before it is read.
    virtual Task<StatusDetailResult> ToStatusDetail(Parent parent, DetailEntry entryModel, bool isDiscovery,
                                                    bool isDisableFavorite) = 0;
    virtual Task<StatusDetailResult> ToStatusDetail(Parent parent, DetailEntry entryModel,
                                                    data::StatusDetailEffectOption effectOption) = 0;
    virtual Task<StatusDetailResult> ToGachaPickUpStatusDetail(Parent parent, DetailEntry beginEntryModel,
                                                               DetailEntry secondEntryModel) = 0;
    virtual Task<> ToRankList(Parent parent, std::shared_ptr<data::CharacterDetailEntryModel> character) = 0;
    // Shows items only.
    virtual Task<> ToItemDetail(Parent parent, DetailEntry entryModel, bool isSwitchWindow) = 0;

    // The defaults describe the plain case, so a caller sets only what differs: {.isOutOfTime =
    // true} leaves the other flags false, the title empty and the effect model null.
    struct ObtainOptions {
        bool isOverCapacity = false;
        bool isSwitchWindow = false;
        bool isOutOfTime = false;
        std::string titleName;  // empty: the usual one
        std::shared_ptr<data::ExplorerGetEffectModel> effectModel;
    };
    virtual Task<> ToCommonItemObtain(Parent parent, std::vector<data::ObtainItemEntryModel> viewModels,
                                      ObtainOptions options) = 0;
    virtual Task<> ShowFriendshipRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                        std::string userName, int beforeFriendshipRank,
                                        int afterFriendshipRank) = 0;
    virtual Task<> ShowLeagueRankUp(Parent parent, Ptr<ui::IUILayerRoot> uiLayerRoot,
                                    data::EnumEventSummaryType type, std::string beforeEventLeagueId,
                                    std::string afterEventLeagueId) = 0;
    virtual Task<> ToCompletionWindow(Parent parent, int64_t resultObtainCoin, int64_t resultAfterCoin) = 0;

    // By default the page neither switches windows nor warns on the way back, and the message is
    // empty.
    struct WebViewOptions {
        bool isSwitchWindow = false;
        bool isWarningOnBack = false;
        std::string warningMessage;
    };
    virtual Task<> ToCommonWebViewWindow(Parent parent, std::string title, std::string url,
                                         WebViewOptions options) = 0;
    virtual Task<> ToShop(Parent parent) = 0;
    virtual Task<> ToShopFocusInventoryExtension(Parent parent) = 0;
    virtual Task<> ToTutorialTipsLLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) = 0;
    virtual Task<> ToTutorialTipsLSizeDialog(std::vector<data::TutorialTipsData> tutorialTipsList) = 0;
    // Returns no task, so a caller can't wait for it or learn how it ended.
    virtual void ToStore() = 0;  // the game's page there; the game then starts anew
    virtual Task<> ShowRules(Parent parent) = 0;
    virtual Task<bool> ToDiamondUseWindow(Parent parent, int64_t cost, std::string text) = 0;
    // The task carries no value; the ways on to training and to the shop are handed in as
    // callbacks.
    virtual Task<> ToInventoryLimitDialog(Parent parent, std::function<void()> trainingCallback,
                                          std::function<void()> shopCallback, bool isSurveyPlan) = 0;
    // True when the player has ticked it.
    virtual Task<bool> ToAdSkipGuide(
        Parent parent, CancellationToken token,
        Ref<ui::RZSystemModalPresentationDelegate> presentationDelegate = {}) = 0;
};

}  // namespace game::screens
