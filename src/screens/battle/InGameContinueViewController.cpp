/*
 * Shows the offer to continue a lost battle, with the cost, the continues left and the diamonds
 * before and after. The controller pauses the scene, loads the layout, binds the buttons to the
 * presenter and then lets it make the offer. The presenter gathers the figures into a view model,
 * and the layout only turns them into texts. The taps on retire and continue go to the shared
 * offer logic.
 */
#include "screens/battle/InGameContinueViewController.h"

#include "battle/units/InGameTimer.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "platform/file/Path.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutInGameContinueDialog> s_continue{"Prefabs/UI/InGame/Battle/UI_Layout_Continue"};

void UILayoutInGameContinueDialog::Bind(const Ptr<InGameContinuePresenter>& presenter) {
    // The presenter is passed along with each action as well as captured in it.
    _retireButton->SetButtonEvent({presenter, [presenter] { presenter->OnRetire(); }});
    _continueButton->SetButtonEvent({presenter, [presenter] { presenter->OnContinue(); }});
    _scommercialTransactionButton->SetButtonEvent(
        {presenter, [presenter] { presenter->OnScommercialTransaction(); }});
}

void UILayoutInGameContinueDialog::SetupDisplayContents(const InGameContinueViewModel& viewModel) {
    // The cost is passed to both wordings of the question.
    _questionText->SetText(Localization::Get(
        viewModel.IsTimeUp ? "ui_continue_question_time" : "ui_continue_question", viewModel.ContinueCost));
    _continueCountText->SetText(Localization::Get("ui_continue_counts",
                                                  viewModel.MaxContinueCount - viewModel.ContinueCount,
                                                  viewModel.MaxContinueCount));
    const auto show = [&](const Ptr<Label>& label, int64_t diamonds) {
        // The same limit formats all four amounts, so before and after stay comparable.
        label->SetText(data::UIUtility::NumToString(diamonds, viewModel.LimitDiamond));
    };
    show(_paidPriceBefore, viewModel.DiamondDiff.BeforePaid);
    show(_paidPriceAfter, viewModel.DiamondDiff.AfterPaid);
    show(_freePriceBefore, viewModel.DiamondDiff.BeforeFree);
    show(_freePriceAfter, viewModel.DiamondDiff.AfterFree);
    // The sign decides, as on the button below: below 0 diamonds are missing, otherwise the notice
    // about their use is shown.
    _alertText->SetText(Localization::Get(viewModel.RequiredDiamond < 0 ? "ui_continue_diamond_not_enough"
                                                                        : "ui_continue_diamond_used_notice"));
    _coninueButtonText->UpdateText(viewModel.RequiredDiamond, viewModel.LimitDiamond);
    _scommercialTransactionButton->GetSceneObject()->SetActive(viewModel.IsShowScommercialTransaction);
}

Task<> InGameContinueViewController::ViewDidLoad() {
    // Comes before the first wait, so the battle already stands still while the view and its
    // layout load.
    _viewDelegate->OnGameScenePause();
    co_await RZUIViewController::ViewDidLoad();
    _layout = co_await ui::CreateWidget<UILayoutInGameContinueDialog>(s_continue.Address(),
                                                                      View()->GetSceneObject());
    _layout->Bind(_viewDelegate);
    // Has to be last, because it calls ShowOffer at once, and by then the layout exists and its
    // buttons are bound.
    _viewDelegate->OnInitialize();
}

InGameContinueViewModel InGameContinuePresenter::CreateViewModel() const {
    const auto& dungeon = *_args->UserDungeon;
    // Everything is read at the time of the call, so a model made after a visit to the shop has
    // the new balance. The fields have to stay in the order of their declaration, as designated
    // initializers require.
    return {.ContinueCost = dungeon.PlayStatus->NextContinueCost,
            .ContinueCount = dungeon.PlayStatus->CurrentContinueCount,
            .MaxContinueCount = dungeon.MaxContinueCount,
            .LimitDiamond = LimitDiamond(),
            .DiamondDiff = _userManager->Parameter->CalcRemainFreeDiamond(Cost()),
            .RequiredDiamond = RequiredDiamond(),
            .IsTimeUp = _timeLimitTimer->HasTimeLimit() && _timeLimitTimer->RemainTime() <= 0,
            .IsShowScommercialTransaction = Localization::GetCurrentLocaleCode() == "ja"};
}

void InGameContinuePresenter::OnScommercialTransaction() {
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    // Without host information the host stays empty, and nothing is read through the missing
    // object.
    const std::string host = hosts ? hosts->WebHost->Host().Text() : "";
    AsyncFlow::Run(_commonWireFrame->ToCommonWebViewWindow(
        _viewController, Localization::Get("gacha_web_title_specific_trade"),
        Path::Combine(host, Localization::Get("transaction_web_url")), {.isSwitchWindow = true}));
}

}  // namespace game::screens
