/*
 * Puts the numbers of a continue offer on screen and keeps the player's answer for whoever opened
 * it. The presenter builds an InGameContinueViewModel, the view controller passes it on to its
 * dialog, and the answer comes back through SetAnswer into ResultInfo. Presenter and view
 * controller are tied together by injection, and the steps of the offer reach this presenter
 * through the hooks it overrides from ContinueOfferPresenter.
 */
#pragma once

#include "data/records/User.h"
#include "screens/battle/ContinueOffer.h"
#include "screens/battle/DiamondDialog.h"

namespace game::battle {
struct IInGameTimeLimitTimer;
}
namespace game::ui {
class UIButton;
}

namespace game::screens {

class InGameContinuePresenter;
struct ICommonWireFrame;

// A snapshot: the dialog gets it by const reference and can't write back, so a changed balance
// needs a new one.
struct InGameContinueViewModel {
    int ContinueCost = 0;
    int ContinueCount = 0;  // so far
    int MaxContinueCount = 0;
    int64_t LimitDiamond = 0;
    data::UserParameter::DiamondDiff DiamondDiff;
    int64_t RequiredDiamond = 0;                // below 0: what is missing
    bool IsTimeUp = false;                      // or everybody has fallen
    bool IsShowScommercialTransaction = false;  // the law wants it where the game is in Japanese
};

class UILayoutInGameContinueDialog final : public CancellationComponent {
public:
    void Bind(const Ptr<InGameContinuePresenter>& presenter);
    void SetupDisplayContents(const InGameContinueViewModel& viewModel);

private:
    Serialized<ui::UIButton> _retireButton{"retireButton"}, _continueButton{"continueButton"};
    Serialized<ui::UIButton> _scommercialTransactionButton{"scommercialTransactionButton"};
    Serialized<Label> _questionText{"questionText"};
    Serialized<Label> _paidPriceBefore{"paidPriceBefore"}, _paidPriceAfter{"paidPriceAfter"};
    Serialized<Label> _freePriceBefore{"freePriceBefore"}, _freePriceAfter{"freePriceAfter"};
    Serialized<Label> _alertText{"alertText"};
    Serialized<DiamondButtonText> _coninueButtonText{"coninueButtonText"};
    Serialized<Label> _continueCountText{"continueCountText"};
};

// Offers the player to go on after a defeat.
class InGameContinueViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        std::shared_ptr<data::UserDungeon> UserDungeon;
    };
    // Starts as false, so a screen that closes before SetAnswer was called reads as not continued.
    struct {
        bool IsContinued = false;
    } ResultInfo;  // once the screen has gone

    // Goes straight to _layout, so the dialog must exist by the time the offer is shown.
    void Setup(const InGameContinueViewModel& viewModel) { _layout->SetupDisplayContents(viewModel); }

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<InGameContinuePresenter> _viewDelegate;
    Ptr<UILayoutInGameContinueDialog> _layout;
};

class InGameContinuePresenter final : public ContinueOfferPresenter {
public:
    void OnScommercialTransaction();
    InGameContinueViewModel CreateViewModel() const;

protected:
    Ptr<ui::RZUIViewController> Screen() const override { return _viewController; }
    // Hands out a reference and not a copy; don't keep it longer than the args live.
    const Dungeon& PlayedDungeon() const override { return _args->UserDungeon; }
    // Builds the model anew at each call, so showing the offer again displays the values of that
    // moment.
    void ShowOffer() override { _viewController->Setup(CreateViewModel()); }
    void SetAnswer(bool isContinued) override { _viewController->ResultInfo.IsContinued = isContinued; }

private:
    Inject<InGameContinueViewController> _viewController;
    Inject<InGameContinueViewController::Args> _args;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<battle::IInGameTimeLimitTimer> _timeLimitTimer;
};

}  // namespace game::screens
