#include "screens/battle/InGameRetireViewController.h"

#include "data/master/ProgressionAccessors.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/Widget.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::screens {

static const Template<UILayoutInGameRetireDialog> s_retire{"Prefabs/UI/InGame/Battle/UI_Layout_Retire"};

const char* InGameRetireViewModel::QuestionText() const {
    const bool isRare = CubeR > 0 || CubeSR > 0;
    if (WillRemove) return isRare ? "ui_retire_remove_quest_and_rare" : "ui_retire_remove_quest";
    return isRare ? "ui_retire_lost_rare" : "ui_retire_lost_cube";
}

void UILayoutInGameRetireDialog::Bind(const Ptr<InGameRetirePresenter>& presenter) {
    _retireButton->SetButtonEvent({presenter, [presenter] { presenter->OnRetire(); }});
    _continueButton->SetButtonEvent({presenter, [presenter] { presenter->OnContinue(); }});
}

void UILayoutInGameRetireDialog::SetupDisplayContents(const InGameRetireViewModel& viewModel) {
    const auto show = [](const Ptr<Label>& label, int64_t number) {
        label->SetText(data::UIUtility::NumToString(number));
    };
    _questionText->SetText(Localization::Get(viewModel.QuestionText()));
    show(_rewardCoin, viewModel.Coin);
    show(_rewardPoint, viewModel.Point);
    show(_rewardCubeC, viewModel.CubeC);
    show(_rewardCubeUC, viewModel.CubeUC);
    show(_rewardCubeR, viewModel.CubeR);
    show(_rewardCubeSR, viewModel.CubeSR);
    _coninueButtonText->UpdateText(viewModel.RequiredDiamond, viewModel.LimitDiamond);
    if (!viewModel.ItemName.empty())
        _itemName->SetText(Localization::Get("dlg_ingame_menu_item_name", viewModel.ItemName));
    if (!viewModel.ItemIconName.empty()) _itemIcon->SetIcon(UIIconType::Item, viewModel.ItemIconName);
}

Task<> InGameRetireViewController::ViewDidLoad() {
    _viewDelegate->OnGameScenePause();
    co_await RZUIViewController::ViewDidLoad();
    _layout =
        co_await ui::CreateWidget<UILayoutInGameRetireDialog>(s_retire.Address(), View()->GetSceneObject());
    _layout->Bind(_viewDelegate);
    _viewDelegate->OnInitialize();
}

InGameRetireViewModel InGameRetirePresenter::CreateViewModel() const {
    const auto& log = _args->InGameLogger->Log();
    InGameRetireViewModel model{.WillRemove = _args->UserDungeon->WillRemove,
                                .Coin = log.Coin,
                                .Point = log.SurveyPoint,
                                .CubeC = log.CubeC,
                                .CubeUC = log.CubeUC,
                                .CubeR = log.CubeR,
                                .CubeSR = log.CubeSR,
                                .RequiredDiamond = RequiredDiamond(),
                                .LimitDiamond = LimitDiamond()};
    const auto* item = _mstItems->Get(_args->UserDungeon->GetPopItemId());
    if (item && !item->IsEmpty() && item->Id != data::Item::MoneyCoinItemId) {
        model.ItemName = item->LocalizeName();
        model.ItemIconName = item->IconId;
    }
    return model;
}

void InGameRetirePresenter::SetAnswer(bool isContinued) {
    _viewController->ResultInfo.IsRetire = !isContinued;
    if (!isContinued && _worldMapCaptureController)
        _worldMapCaptureController->DisposeWorldMapCaptureTexture();
}

}  // namespace game::screens
