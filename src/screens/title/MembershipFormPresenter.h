/*
 * Declares the presenter behind MembershipFormViewController and the wire frame by which it leaves
 * for the world map. The public methods are the view's events: OnInitialize starts the private
 * coroutines, and the later ones turn pages, register the name or complete what those coroutines
 * wait for.
 */
#pragma once

#include "platform/task/CompletionSource.h"
#include "screens/title/MembershipForm.h"

namespace game::data {
class MstTexts;
}
namespace game::remote {
class AccountManager;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITutorialSetter;
struct ITutorialTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class AdvertisingCore;
class MembershipFormUseCase;
}  // namespace game::usecases

namespace game::screens {

class UserDataLoadSequence;
struct IAssetDownloader;
struct ICommonWireFrame;
struct IDownloadSequenceNotifier;
struct IMasterDataDownloader;

struct IIntroductionTutorial_MembershipFormWireFrame {
    virtual ~IIntroductionTutorial_MembershipFormWireFrame() = default;
    virtual Task<> ToWorldMap() = 0;
};

// The player leafs through the book while the game is downloaded. Who has seen the last page, and has all
// that he needs, goes on to the form.
class MembershipFormPresenter final : public Object, public Implements<IMembershipFormViewDelegate> {
public:
    void OnInitialize() override;
    void OnNextButtonAction() override;
    void OnPrevButtonAction() override;
    void OnFinishDownloadAction() override { _downloaded.TrySetResult(); }
    void OnFinishMembershipAction() override;

private:
    // Both between 0 and 1; what isn't needed doesn't count.
    struct Progress {
        // Set at the start of the sequence, before the first report of progress, since Combined
        // picks its formula by them.
        bool isAssetNeeded = false, isMasterNeeded = false;
        float assets = 0, master = 0;
        float Combined() const;
    };

    Task<> DoSequence(CancellationToken token);
    Task<> Download(CancellationToken token);
    Task<> WaitForAssets(CancellationToken token);
    Task<> AfterMasterDownloadSequence(CancellationToken token);
    Task<> FinishBook(CancellationToken token);
    Task<> RegisterUserName(CancellationToken token);
    Task<> ChangeUserName(CancellationToken token);
    void UpdateCombinedProgress();
    void TellNameError(const char* message);
    CancellationToken ViewToken() const;

    Progress _progress;
    // The highest rate so far; a report that isn't above it is dropped.
    float _currentCombinedProgress = 0;  // as the gauge shows it
    bool _isFlipEnable = false;
    // Set from the flip action and not reset, so leafing back doesn't take it away.
    bool _isShowLastPage = false;  // the player has seen it
    // The first is the way on from the book, the second the registered name. Events of the view
    // lead to their completion, while FinishBook and DoSequence wait for them.
    CompletionSource<> _downloaded, _named;

    Inject<MembershipFormViewController> _viewController;
    Inject<usecases::MembershipFormUseCase> _useCase;
    // This and the notifier below have to be the same object, or the action would be subscribed
    // where no timeline calls it.
    Inject<IMembershipTimelinePlayer> _timelinePlayer;
    Inject<IMembershipFormPageFlipNotifier> _pageFlipNotifier;
    Inject<IAssetDownloader> _assetDownloader;
    Inject<IMasterDataDownloader> _masterDataDownloader;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<IDownloadSequenceNotifier> _notifier;
    Inject<ui::ITutorialSetter> _tutorialSetter;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<IIntroductionTutorial_MembershipFormWireFrame> _wireFrame;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::MstTexts> _mstTexts;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<remote::AccountManager> _accountManager;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<UserDataLoadSequence> _userDataLoadSequence;
};

}  // namespace game::screens
