#pragma once

#include "screens/routing/IPlatformLoginWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/login/DeviceLinkUseCases.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::services {
struct IAppService;
struct IMenuAnalyzer;
}  // namespace game::services
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui

// What comes of a search for the player's game, and of ties to accounts elsewhere.
namespace game::screens {

// Shows the game that was found and offers to play it on this device from now on.
class SearchResultViewController final : public CommonWindow {
public:
    struct Args {
        usecases::DataLinkSearchParam Param;
    };
    explicit SearchResultViewController(Args args) : _param(std::move(args.Param)) {}

    std::function<void()> OnClickBackButton;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnNo();
    Task<> OnYes();
    Task<> RequestLink(CancellationToken token);

    const usecases::DataLinkSearchParam _param;
    Inject<usecases::SearchResultUseCase> _useCase;
    Inject<IPlatformLoginWireFrame> _wireFrame;
    Inject<ui::IUILoading> _uiLoading;
    Inject<services::IMenuAnalyzer> _menuAnalyzer;
};

// Offers to tie the player's platform account to this device's game instead of the one that was found.
class DataReleaseConfirmViewController final : public CommonWindow {
public:
    struct Args {
        std::string PlayerName;
        int64_t ExplorerPower = 0;
        data::EnumDeviceLinkAuthType AuthType{};
        std::string AuthToken;
        std::string Options;
    };
    explicit DataReleaseConfirmViewController(Args args) : _args(std::move(args)) {}

    std::function<void()> OnPushBackButton;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnYes();

    const Args _args;
    Inject<usecases::DataReleaseConfirmUseCase> _useCase;
    Inject<IPlatformLoginWireFrame> _wireFrame;
};

// Tells why there is no link. The game then starts anew.
class DataLinkFailedViewController final : public CommonWindow {
public:
    struct Args {
        std::string ErrorCode;
    };
    explicit DataLinkFailedViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
    Inject<IPlatformLoginWireFrame> _wireFrame;
};

class PlatformLoginWireFrame final : public Object, public Implements<IPlatformLoginWireFrame> {
public:
    Task<> ToSearchResult(Parent parent, usecases::DataLinkSearchParam param) override;
    Task<> ToLinkFailed(Parent parent, std::string errorCode) override;
    Task<bool> ToAlreadyDataLinkedDialog(Parent parent, data::EnumDeviceLinkAuthType type,
                                         bool isAnotherLinked) override;
    Task<> ToUnlinkedDialog(Parent parent) override;
    Task<> ToLinkCompleteDialog(Parent parent) override;
    Task<> ToDataDeleteConfirm(Ptr<SearchResultViewController> parent, std::string playerName,
                               int64_t playerRank, data::EnumDeviceLinkAuthType authType,
                               std::string authToken, std::string options) override;
    void OnCompleteLink() override;
    void OnUnlinked() override { OnCompleteLink(); }
    void OnFailedLink() override { OnCompleteLink(); }

private:
    Inject<IFactory<SearchResultViewController>> _idSearchResultFactory;
    Inject<IFactory<DataLinkFailedViewController>> _dataLinkFailedFactory;
    Inject<IFactory<DataReleaseConfirmViewController>> _dataReleaseConfirmFactory;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<services::IAppService> _appInterface;
    Windows _windows;
};

}  // namespace game::screens
