/*
 * Declares the screen with the results of a draw, which works on the parameter handed on by the
 * performance, read marks included. ViewDidLoad has to come first, as it creates the layout that
 * the other methods work with.
 */
#pragma once

#include "screens/windows/AdSkipGuide.h"
#include "usecases/gacha/GachaDrawParams.h"

namespace game::net {
class LocalFileManager;
}
namespace game::ui {
struct IBgmPlayer;
struct ICommonConfirmDialogPlayer;
struct IGetStartStampIconEffectProvider;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class GachaDrawChecker;
class PaymentDisableChecker;
}  // namespace game::usecases

namespace game::screens {

class GachaDrawSequence;
class GachaDrawWarningDialogPlayer;
class GachaPlayResultPresenter_TutorialFreeGacha;
class UILayoutGachaPlayResult;
struct ICommonWireFrame;
struct IGachaWireFrame;

// All that a draw has brought, one after the other, and the way to the next draw.
class GachaPlayResultViewController final : public CommonWindow {
public:
    struct Args {
        usecases::GachaPlayParam GachaPlayParam;
    };
    explicit GachaPlayResultViewController(Args args) : _param(std::move(args.GachaPlayParam)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    void ShowDrawButton();
    Task<> PlayResult();
    // Takes a position among the icons and does nothing if there is no result for it or its stars
    // have been shown.
    Task<> PlayGetStarEffect(size_t index);

    Task<> OnDraw();
    Task<> OnMileageClicked();
    // Takes the id by value, so that the coroutine keeps it across its wait.
    Task<> OnIconClicked(DioramaPlacementType type, std::string uniqueId);

    // Can't be const, because PlayGetStarEffect marks effects as read in it.
    usecases::GachaPlayParam _param;
    Inject<GachaDrawSequence> _drawSequence;
    Inject<GachaDrawWarningDialogPlayer> _gachaDrawWarningDialogPlayer;
    Inject<usecases::GachaDrawChecker> _gachaDrawChecker;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<IGachaWireFrame> _gachaWireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IGetStartStampIconEffectProvider> _starEffects;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    AdSkipGuide _adSkipGuide;
    Inject<data::MstConst> _mstConst;
    // May be empty. If it is there, it replaces the guide about skipping and hides the draw
    // button.
    Inject<GachaPlayResultPresenter_TutorialFreeGacha> _tutorial{Optional};
    // ViewDidLoad throws if it can't be created, so the later steps can count on it.
    Ptr<UILayoutGachaPlayResult> _layout;
};

}  // namespace game::screens
