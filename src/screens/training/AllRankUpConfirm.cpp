#include "screens/training/AllRankUpConfirm.h"

#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using usecases::AllRankUpItemType;

struct UILayoutAllRankUpConfirm final : CancellationComponent {
    Serialized<Label> titleText{"titleText"}, warningText{"warningText"}, explanationText{"explanationText"},
        owakareTargetText{"owakareTargetText"};
    Serialized<ui::UIPlacementIconList> itemList{"itemList"};
    Serialized<ui::UIButton> confirmButton{"confirmButton"}, cancelButton{"cancelButton"};
    Serialized<ui::UIButton> infoButton{"infoButton", Optional};
    Serialized<SceneObject> warningRoot{"warningRoot"};
};
static const Template<UILayoutAllRankUpConfirm> s_allRankUpConfirm{
    "Prefabs/UI/OutGame/Training/UI_Layout_AllRankUpConfirm"};

Task<> AllRankUpConfirmViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutAllRankUpConfirm>(s_allRankUpConfirm.Address(),
                                                                            View()->GetSceneObject());
    if (!layout) co_return;
    const bool isCharacter = _args.ItemType == AllRankUpItemType::Character;
    const auto kind = Localization::Get(isCharacter ? "cmn_mes_character" : "cmn_mes_item");
    layout->titleText->SetText(Localization::Get("txt_all_rankup"));
    layout->explanationText->SetText(Localization::Get("txt_all_rankup_explanation", kind));
    layout->owakareTargetText->SetText(Localization::Get("txt_all_rankup_owakare", kind));
    layout->warningText->SetText(Localization::Get("txt_high_rank_character_warning", kind));
    layout->warningRoot->SetActive(isCharacter ? _useCase->HasCharacterWithRankFourOrMore(_args.UserIds)
                                               : _useCase->HasOrnamentWithRankFourOrMore(_args.UserIds));

    const auto list = Ptr<ui::UIPlacementIconList>(layout->itemList);
    list->Setup(true);
    list->SetUIPlacementIconViewModel({.IsCheckedFade = false});
    list->SetData(_useCase->GetPlacementIconModelsFromUserIds(_args.UserIds, _args.ItemType));
    list->OnSelected = [this, list](int index) {
        RunBlocking(OpenDetail(list->ListData()[index]->UniqueId));
    };

    layout->confirmButton->SetButtonEvent({this, [this] {
                                               IsOk = true;
                                               Close();
                                           }});
    layout->cancelButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onAllRankUpConfirmCancel");
    if (layout->infoButton) layout->infoButton->SetButtonEvent({this, Tapped([this] { return OpenInfo(); })});
}

Task<> AllRankUpConfirmViewController::OpenDetail(std::string uniqueId) {
    const auto entry = _args.ItemType == AllRankUpItemType::Character
                           ? _useCase->GetCharacterDetailByUserId(uniqueId)
                           : _useCase->GetOrnamentDetailByUserId(uniqueId);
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
    co_await _windows.ShowAndWait(parent, window);
    co_return window->IsOk;
}

}  // namespace game::screens
