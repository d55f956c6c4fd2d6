/*
 * Shows one window in two roles: the question before a bulk rank-up, with those who will be used
 * up, and the result after it, with the risen. AllRankUpConfirmOpener creates the controller with
 * user ids, item type and role, and waits until it closes. ViewDidLoad picks the layout, fills
 * texts and icons and connects the buttons. The answer travels back through IsOk, which the opener
 * reads after the window has gone.
 */
#include "screens/training/AllRankUpConfirm.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using usecases::AllRankUpItemType;

// Both prefabs share this component, so the names in quotes must match the objects in each of
// them.
struct UILayoutAllRankUpConfirm final : CancellationComponent {
    Serialized<Label> titleText{"titleText"}, warningText{"warningText"}, explanationText{"explanationText"},
        owakareTargetText{"owakareTargetText"};
    Serialized<ui::UIPlacementIconList> itemList{"itemList"};
    Serialized<ui::UIButton> confirmButton{"confirmButton"}, cancelButton{"cancelButton"};
    // Optional: a layout may lack this button, hence the test before it is connected.
    Serialized<ui::UIButton> infoButton{"infoButton", Optional};
    Serialized<SceneObject> warningRoot{"warningRoot"};
};
static const Template<UILayoutAllRankUpConfirm> s_allRankUpConfirm{
    "Prefabs/UI/OutGame/Training/UI_Layout_AllRankUpConfirm"};
static const Template<UILayoutAllRankUpConfirm> s_allRankUpResult{
    "Prefabs/UI/OutGame/Training/UI_Layout_AllRankUpResult"};

Task<> AllRankUpConfirmViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutAllRankUpConfirm>(
        (_args.IsResult ? s_allRankUpResult : s_allRankUpConfirm).Address(), View()->GetSceneObject());
    // Without a layout there is nothing to fill, and the lines below would use a null pointer.
    if (!layout) co_return;
    auto icons = _useCase->GetPlacementIconModelsFromUserIds(_args.UserIds, _args.ItemType);
    const auto kind = Localization::Get(_args.ItemType == AllRankUpItemType::Character ? "cmn_mes_character"
                                                                                       : "cmn_mes_item");
    // Has to come before SetData, which takes the icons away by move.
    const auto warning = _args.IsResult ? std::string() : Warning(icons, kind);
    layout->titleText->SetText(Localization::Get(_args.IsResult ? "txt_all_rankup_done" : "txt_all_rankup"));
    layout->explanationText->SetText(Localization::Get(
        _args.IsResult ? "txt_all_rankup_done_explanation" : "txt_all_rankup_explanation", kind));
    layout->owakareTargetText->SetText(
        Localization::Get(_args.IsResult ? "txt_all_rankup_risen" : "txt_all_rankup_owakare", kind));
    layout->warningText->SetText(warning);
    // The whole block is hidden when there is nothing to warn of, as in the result, where the text
    // is empty.
    layout->warningRoot->SetActive(!warning.empty());

    if (_args.IsResult) {
        ui::PlaySystemSe("training_levelup");
        for (const auto& icon : icons) {
            icon->IsShowRank = true;
            icon->IsUsed = false;  // nobody is pale today
        }
    }
    const auto list = Ptr<ui::UIPlacementIconList>(layout->itemList);
    list->Setup(true);
    list->SetUIPlacementIconViewModel({.IsCheckedFade = false});
    list->SetData(std::move(icons));
    list->OnSelected = [this, list](int index) {
        // Looks the icon up in the list at the time of the tap, since the local icons have been
        // moved into it.
        RunBlocking(OpenDetail(list->ListData()[index]->UniqueId));
    };

    const ui::UIButton::Action confirm{this, [this] {
                                           // Set before Close, because the opener reads it once
                                           // the window has closed. The cancel button only closes
                                           // and leaves it untouched.
                                           IsOk = true;
                                           Close();
                                       }};
    // The result asks nothing, so its single connected button also takes the cancel event. In the
    // question that event belongs to the cancel button and can't be mistaken for consent.
    if (_args.IsResult) {
        layout->confirmButton->SetButtonEventWithCancel(confirm, "onAllRankUpResultOk");
    } else {
        layout->confirmButton->SetButtonEvent(confirm);
        layout->cancelButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                       "onAllRankUpConfirmCancel");
    }
    if (layout->infoButton) layout->infoButton->SetButtonEvent({this, Tapped([this] { return OpenInfo(); })});
}

// Whom the player would miss.
std::string AllRankUpConfirmViewController::Warning(const ui::PlacementIcons& leaving,
                                                    const std::string& kind) const {
    const bool hasHighRank = _args.ItemType == AllRankUpItemType::Character
                                 ? _useCase->HasCharacterWithRankFourOrMore(_args.UserIds)
                                 : _useCase->HasOrnamentWithRankFourOrMore(_args.UserIds);
    // Starts at 1, so an empty list or one with only level 1 gives no warning about training.
    // Levels 1, 12 and 7 give 12, the number put into the text.
    int level = 1;
    for (const auto& icon : leaving) level = std::max(level, icon->Level);
    std::string warning;
    if (hasHighRank) warning = Localization::Get("txt_high_rank_character_warning", kind);
    if (level > 1) {
        // The line break is added only between two warnings, so a single one has no blank line
        // above it.
        if (hasHighRank) warning += "\n";
        warning += Localization::Get("txt_trained_character_warning", level);
    }
    return warning;
}

Task<> AllRankUpConfirmViewController::OpenDetail(std::string uniqueId) {
    const auto entry = _args.ItemType == AllRankUpItemType::Character
                           ? _useCase->GetCharacterDetailByUserId(uniqueId)
                           : _useCase->GetOrnamentDetailByUserId(uniqueId);
    // When no detail is found for the id, the tap does nothing.
    if (entry) co_await _commonWireFrame->ToStatusDetail(this, entry, false, true);
}
Task<> AllRankUpConfirmViewController::OpenInfo() {
    return _dialogs->PlayConfirmDialogAsync(this, Localization::Get("txt_all_rankup"),
                                            Localization::Get("dlg_auto_rank_up_info_msg"),
                                            Localization::Get("cmn_mes_close"));
}

Task<bool> AllRankUpConfirmOpener::OpenAllRankUpConfirm(Parent parent, std::vector<std::string> userIds,
                                                        AllRankUpItemType itemType) {
    const auto window = _factory->Create({std::move(userIds), itemType});
    // The pointer to the window is kept across the wait, as the answer is read from it afterwards.
    co_await _windows.ShowAndWait(parent, window);
    co_return window->IsOk;
}
Task<> AllRankUpConfirmOpener::ShowRisen(Parent parent, std::vector<std::string> userIds,
                                         AllRankUpItemType itemType) {
    // The third argument selects the result role. IsOk is not read, since closing is all that is
    // expected here.
    return _windows.ShowAndWait(parent, _factory->Create({std::move(userIds), itemType, true}));
}

}  // namespace game::screens
