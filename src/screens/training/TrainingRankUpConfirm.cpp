#include "screens/training/TrainingRankUpConfirm.h"

#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UIStatusRank.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/WorldMapUseCases.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"

namespace game::screens {

struct UILayoutRankUp final : CancellationComponent {
    Serialized<ui::UIStatusRank> beforeRank{"beforeRank"}, afterRank{"afterRank"};
    Serialized<Label> beforeMaxLevel{"beforeMaxLevel"}, afterMaxLevel{"afterMaxLevel"};
    Serialized<ui::UIPlacementIconList> materialList{"materialList"};
    Serialized<SceneObject> characterNoticeRoot{"characterNoticeRoot"},
        ornamentNoticeRoot{"ornamentNoticeRoot"};
    Serialized<ui::UIButton> cancelButton{"cancelButton"}, executeButton{"executeButton"};

    void Show(const usecases::TrainingRankUpConfirmViewModel& model) {
        beforeRank->Setup(model.BeforeRank);
        afterRank->Setup(model.NextRank);
        beforeMaxLevel->SetText(std::to_string(model.BeforeMaxLevel));
        afterMaxLevel->SetText(std::to_string(model.NextMaxLevel));
        characterNoticeRoot->SetActive(model.Type == DioramaPlacementType::Character);
        ornamentNoticeRoot->SetActive(model.Type == DioramaPlacementType::Ornament);
        materialList->Setup(true);
        materialList->SetUIPlacementIconViewModel({});
        materialList->SetData(model.Materials);
    }
};
static const Template<UILayoutRankUp> s_rankUp{"Prefabs/UI/OutGame/Training/UI_Layout_RankupDialog"};

Task<> TrainingRankUpConfirmViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutRankUp>(s_rankUp.Address(), View()->GetSceneObject());
    if (!_layout) co_return;
    const auto model = _requester->CreateConfirmViewModel();
    _layout->Show(model);
    _layout->materialList->OnSelected = [this, type = model.Type](int index) {
        const auto uniqueId = _layout->materialList->ListData()[index]->UniqueId;
        AsyncFlow::Run(_statusDetailPlayer->PlayFromUserData(this, type, uniqueId, false, true));
    };
    _layout->cancelButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "UILayoutRankUpOnCancel");
    _layout->executeButton->SetButtonEvent({this, Tapped([this] { return OnExecute(); })});
    if (!_tutorialFreeTrigger->IsActiveRankUp()) co_return;
    _lesson.emplace();
    _layout->cancelButton->SetInteractable(false);
    AsyncFlow::Run(GuideToExecute());
}

void TrainingRankUpConfirmViewController::ViewDidUnload() {
    _lesson.reset();
    _guide = nullptr;
    CommonWindow::ViewDidUnload();
}

Task<> TrainingRankUpConfirmViewController::GuideToExecute() {
    const auto button = RectangleOf(*_layout->executeButton);
    const auto guide = co_await _guideIconProvider->Appear("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
                                                           {.UIParts = button}, ViewToken());
    _guide = OnRelease([guide] {
        if (guide) guide->Dispose();
    });
}

Task<> TrainingRankUpConfirmViewController::OnExecute() {
    const auto warning = _requester->GetWarningText();
    if (!warning.empty() && !_lesson &&
        !co_await _dialogs->PlayConfirmYesNoDialogAsync(this, Localization::Get("dlg_title_warn"), warning,
                                                        Localization::Get("cmn_mes_yes"),
                                                        Localization::Get("cmn_mes_no"))) {
        co_return;
    }
    _guide = nullptr;
    _layout->executeButton->SetEnable(false);
    ui::PlaySystemSe("training_start");
    IsConfirmed = true;
    co_await Dismiss();
}

}  // namespace game::screens
