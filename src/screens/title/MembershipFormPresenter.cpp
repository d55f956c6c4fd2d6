/*
 * Leads a new player from the book to the world map in one coroutine, DoSequence, which picks one
 * of three openings by what has to be downloaded and how far the tutorial is, and then waits until
 * the name is registered. The button handlers run beside it and speak to it through shared state:
 * _isShowLastPage, _downloaded and _named are what it waits for. _isFlipEnable lets pages turn
 * only between the opening animation and the move to the form.
 */
#include "screens/title/MembershipFormPresenter.h"

#include "data/master/ConstAccessors.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "remote/account/AccountManager.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "screens/title/Downloaders.h"
#include "screens/title/UserDataLoadSequence.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/TutorialProgress.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/login/MembershipFormUseCase.h"

namespace game::screens {

using Phases = DownloadSequenceDefinition;
using ui::TutorialEvent;

CancellationToken MembershipFormPresenter::ViewToken() const { return _viewController->ViewToken(); }

void MembershipFormPresenter::OnInitialize() { AsyncFlow::Run(DoSequence(ViewToken())); }

Task<> MembershipFormPresenter::DoSequence(CancellationToken token) {
    _progress.isAssetNeeded = _assetDownloader->IsNeedDownload();
    _progress.isMasterNeeded = _masterDataDownloader->IsNeedDownload();
    if (_progress.isAssetNeeded || _progress.isMasterNeeded) {
        AsyncFlow::Run(_tutorialSetter->SetCurrentTutorialId(TutorialEvent::INTRO_START_DOWNLOAD, token));
        // Outcome holds a failure back so that the gauge is hidden in either case; only then is it
        // thrown on, and FinishBook isn't reached.
        const auto failure = co_await wait::Outcome(Download(token));
        co_await _timelinePlayer->HideDownloadGauge(token);
        if (failure) std::rethrow_exception(failure);
        co_await FinishBook(token);
    } else if (_tutorialTrigger->IsIntroduction() || _tutorialTrigger->IsDownload()) {
        AsyncFlow::Run(_tutorialSetter->SetCurrentTutorialId(TutorialEvent::INTRO_START_DOWNLOAD, token));
        // Nothing has to be downloaded here, yet the tutorial still stands at the book. The
        // marketplace is set up before the book opens and not while the player reads.
        co_await AfterMasterDownloadSequence(token);
        co_await wait::All(_timelinePlayer->HideDownloadGauge(token), _timelinePlayer->StartEffect(token));
        _isFlipEnable = true;
        co_await FinishBook(token);
    } else {
        co_await _timelinePlayer->StartWithoutDownload(token);
    }
    co_await wait::WithToken(_named.Task(), token);
    Localization::SetTextMaster(_mstTexts.Get());
    AsyncFlow::Run(_tutorialSetter->SetCurrentTutorialId(TutorialEvent::MAIN_START_WORLD));
    co_await _timelinePlayer->Finish(token);
    co_await _wireFrame->ToWorldMap();
}

// The book

Task<> MembershipFormPresenter::Download(CancellationToken token) {
    const auto awake = AutoReleaseScreenNeverSleep();
    if (_progress.isAssetNeeded) {
        // Started but not awaited, so that the book opens while the assets come in; WaitForAssets
        // later polls for the end.
        AsyncFlow::Run(_assetDownloader->DoBackgroundAssetDownloadSequence(_viewController, false, _dialogs,
                                                                           _notifier, token));
    }
    _viewController->SetGaugeActive(false);
    co_await _timelinePlayer->StartEffect(token);
    _isFlipEnable = true;
    if (_progress.isAssetNeeded) co_await WaitForAssets(token);
    // The last report may have been less than 1. Without this, assets left at 0.98 would hold the
    // combined gauge at 0.99 when the master data is done.
    _progress.assets = 1;
    if (_progress.isMasterNeeded) {
        co_await _masterDataDownloader->DownloadAndLoad(
            [self = Ptr<MembershipFormPresenter>(this)](int current, int total) {
                // The cast comes before the division: 3 of 4 gives 0.75, where whole numbers would
                // give 0.
                self->_progress.master = static_cast<float>(current) / total;
                self->UpdateCombinedProgress();
            },
            token);
    }
    _progress.master = 1;
    co_await AfterMasterDownloadSequence(token);
}

Task<> MembershipFormPresenter::WaitForAssets(CancellationToken token) {
    const auto phase = _notifier->StartSequence(Phases::AssetCheckSequence());
    const auto step = _notifier->StartSubStep("asset_download");
    // The listener only moves the gauge. The end is told by IsFinishDownloadAndLoad, not by a
    // progress of 1.
    const auto listener = _notifier->SetListener(
        [self = Ptr<MembershipFormPresenter>(this)](auto, float, float progress, const std::string&) {
            self->_progress.assets = progress;
            self->UpdateCombinedProgress();
        });
    co_await wait::Until([this] { return _assetDownloader->IsFinishDownloadAndLoad(); }, LoopTiming::Update,
                         token);
}

Task<> MembershipFormPresenter::AfterMasterDownloadSequence(CancellationToken token) {
    _viewController->SetGaugeActive(true);
    const auto phase = _notifier->StartSequence(Phases::LoadingSequence());
    {
        const auto step = _notifier->StartSubStep("marketplace");
        co_await _userDataLoadSequence->InitializeMarketplace(_viewController, _commonWireFrame, _dialogs,
                                                              token);
    }
    // Nobody needs an ad yet, so a failure can wait.
    AsyncFlow::Run(wait::WithoutResult(
        wait::Outcome(_advertisingCore->InitializeAndLoadAd(_accountManager->UserAccount().UserId))));
}

// With both needed each counts half, whatever its size: assets 0.6 and master 0 give 0.3. With the
// assets alone 0.6 stays 0.6, and with nothing needed the result is 1.
float MembershipFormPresenter::Progress::Combined() const {
    if (isAssetNeeded && isMasterNeeded) return assets * 0.5f + master * 0.5f;
    return isAssetNeeded ? assets : isMasterNeeded ? master : 1;
}

// The gauge never goes back.
void MembershipFormPresenter::UpdateCombinedProgress() {
    _viewController->SetGaugeActive(true);
    const float rate = _progress.Combined();
    // Written as a negation so that a NaN, as from 0 of 0, is turned away too; rate <=
    // _currentCombinedProgress would let it through. An equal rate changes nothing either.
    if (!(rate > _currentCombinedProgress)) return;
    _currentCombinedProgress = rate;
    _viewController->SetSliderAndLabel(rate, Format("{0:F1}%", rate * 100));
}

void MembershipFormPresenter::OnNextButtonAction() {
    if (!_isFlipEnable || !_viewController->CanChangeNextPage()) return;
    // Set before the animation starts, as the timeline calls it on the way. The page changes first
    // and is asked about afterwards: in a book of three, counted from 0, going from 1 to 2 reaches
    // the last and sets _isShowLastPage.
    _pageFlipNotifier->Subscribe([self = Ptr<MembershipFormPresenter>(this)] {
        self->_viewController->ChangeNextPage();
        if (self->_viewController->IsLastPage()) self->_isShowLastPage = true;
    });
    AsyncFlow::Run(_timelinePlayer->NextPage(ViewToken()));
}

void MembershipFormPresenter::OnPrevButtonAction() {
    if (!_isFlipEnable || !_viewController->CanChangePrevPage()) return;
    // Leaves _isShowLastPage alone, so a player who leafs back from the last page is still let on
    // to the form.
    _pageFlipNotifier->Subscribe([viewController = Ptr<MembershipFormViewController>(_viewController)] {
        viewController->ChangePrevPage();
    });
    AsyncFlow::Run(_timelinePlayer->PrevPage(ViewToken()));
}

Task<> MembershipFormPresenter::FinishBook(CancellationToken token) {
    co_await wait::Until([this] { return _isShowLastPage; }, LoopTiming::Update, token);
    co_await _timelinePlayer->ShowMembershipFormButton(token);
    // Completed by OnFinishDownloadAction and not by the download, which is already over when
    // FinishBook is called.
    co_await wait::WithToken(_downloaded.Task(), token);
    _isFlipEnable = false;
    AsyncFlow::Run(_tutorialSetter->SetCurrentTutorialId(TutorialEvent::INTRO_ENTER_NAME, token));
    co_await _timelinePlayer->MoveToMembershipForm(token);
}

// The form

void MembershipFormPresenter::OnFinishMembershipAction() {
    if (_viewController->IsInputFieldTextEmpty()) return TellNameError("tutorial_name_error_space_only");
    AsyncFlow::Run(RegisterUserName(ViewToken()));
}

// Doesn't wait for the dialog. So it can be called from a catch handler, where co_await isn't
// allowed, and the caller goes on without waiting for the player.
void MembershipFormPresenter::TellNameError(const char* message) {
    AsyncFlow::Run(_dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get(message)));
}

Task<> MembershipFormPresenter::RegisterUserName(CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    _viewController->SetMembershipButtonInteractive(false);
    // Held back so that the loading display goes and the button comes back whatever went wrong.
    // Refusals of the name are dealt with inside ChangeUserName; what is left is thrown on at the
    // end.
    const auto failure = co_await wait::Outcome(ChangeUserName(token));
    loading->Dispose();
    // After a success the button stays off, since the sequence is leaving the form. After a cancel
    // the view may be going, so it isn't touched.
    if (!_named.IsCompleted() && !token.IsCancellationRequested())
        _viewController->SetMembershipButtonInteractive(true);
    if (failure) std::rethrow_exception(failure);
}

// The rules for names are the server's.
Task<> MembershipFormPresenter::ChangeUserName(CancellationToken token) {
    try {
        // Only the end is trimmed: "  Ann " is sent as "  Ann". The std::string is a copy of its
        // own, as the text of the field may change while the request runs.
        co_await _useCase->ChangeUserName(std::string(TrimEnd(_viewController->GetInputFieldText())), token);
        // Reached only when nothing was thrown. After a refusal _named stays open, DoSequence
        // keeps waiting, and the player can try again.
        _named.TrySetResult();
    } catch (const net::TutorialUserNameLengthException&) {
        TellNameError("tutorial_name_error_length");
    } catch (const net::TutorialUserNameSpaceOnlyException&) {
        TellNameError("tutorial_name_error_space_only");
    } catch (const net::TutorialUserNameSpecialCharacterException&) {
        TellNameError("tutorial_name_error_special_character");
    } catch (const net::TutorialUserNameNgWordException& error) {
        TellNameError("tutorial_name_error_ng_words");
        _viewController->SetInputFieldText(error.Message());  // the name without what was forbidden
        _viewController->SelectInputField();
    } catch (const net::TutorialUserNameSystemWordException&) {
        TellNameError("tutorial_name_error_system_words");
    }
}

}  // namespace game::screens
