#pragma once

#include "framework/async/AsyncFlow.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "screens/title/TitleContracts.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/settings/InformationUseCases.h"

namespace game::ui {
class GameUIManager;
struct ICommonConfirmDialogPlayer;
struct IGlobalResourceSource;
struct IScreenInteractionControl;
struct IUILoading;
}  // namespace game::ui

// The first screen that the player can touch.
namespace game::screens {

class CollaborationTitleController;
class TitleBGMStrategyController;
class UILayoutMenu;

using UIInformationLastUpdateModel = remote::InformationLastUpdateGetDefaultModel;

// What the title tells of the last run.
struct TitleViewModel {
    std::string PlayerCode;
    std::string ApplicationVersion;
    std::string AssetVersion;
    std::string MasterDataVersion;
    bool InformationButtonVisible = false;
    bool MenuButtonVisible = false;
};

struct ITitleViewDelegate {
    virtual ~ITitleViewDelegate() = default;
    virtual Task<> OnStart() = 0;
    virtual void OnTapTitle() = 0;
    virtual void OnTapInformation() = 0;
    virtual void OnTapMenu() = 0;
    virtual void OnBackKey() = 0;
};

class TitleView final : public ui::RZUIView {};

class TitleViewController final : public ui::RZUIViewControllerOf<TitleView>, public Implements<ITitleView> {
public:
    Ptr<ui::RZUIViewController> ViewController() override { return this; }
    Task<> PlayDisappear() override;
    Task<> PlayHideUI() override;
    Task<> PlayToTutorialTimeline() override;

    void SetViewModel(const TitleViewModel& model) const;
    void ShowTitle() const;
    void SetInfoBadge(bool visible) const;
    void SetInformationButtonVisible(bool visible) const;
    void SetMenuButtonVisible(bool visible) const;
    void UpdateSequenceProgress(DownloadSequenceState state, float stateProgress, float progress,
                                const std::string& displayText) const;

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<ITitleViewDelegate> _titleViewDelegate;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<CollaborationTitleController> _collaborationTitleController;
    Ptr<UILayoutMenu> _uiLayoutMenu;
};

class TitlePresenter final : public Object, public Implements<ITitleViewDelegate, ITitleAutoDataLinkChecker> {
public:
    Task<> OnStart() override;  // only begins; nothing can be tapped until all is there
    void OnTapTitle() override;
    void OnTapInformation() override;
    void OnTapMenu() override;
    void OnBackKey() override;
    Task<> CheckAutoDataLink(CancellationToken cancellationToken) override;

    TitleViewModel CreateViewModel() const;
    usecases::TitleInfo GetLocalTitleInfo() const { return _titleInfoStorage->Load(); }
    bool IsInformationBadge() const;  // there is news that the player hasn't read
    Task<bool> IsInformationBadgeAsync(CancellationToken token);
    Task<> SetInformationBadgeAsync(CancellationToken token);

private:
    Task<> Start(CancellationToken token);
    Task<> ShowInformation();
    Task<> AskToQuit();
    Ptr<IAsyncActivityControl> Control() const;

    Inject<TitleViewController> _titleViewController;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<IWorldMapInitializeSequenceDelegate> _worldMapInitializeSequenceDelegate;
    Inject<usecases::TitleInfoStorage> _titleInfoStorage;
    Inject<ui::IUILoading> _uiLoading;
    Inject<usecases::TitleUseCase> _titleUseCase;
    Inject<ITitleSceneWireFrame> _titleSceneWireFrame;
    Inject<IDownloadSequenceNotifier> _downloadSequenceNotifier;
    Inject<usecases::InformationReadDateTimeStorage> _informationReadDateTimeStorage;
    Inject<usecases::InformationWindowUseCase> _informationWindowUseCase;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<TitleBGMStrategyController> _titleBGMStrategyController;
    std::optional<UIInformationLastUpdateModel> _lastUpdateModel;  // none until the server has told
};

}  // namespace game::screens
