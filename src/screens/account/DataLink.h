#pragma once

#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/login/DeviceLinkUseCases.h"
#include "usecases/login/PlatformLoginUseCase.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::services {
struct IMenuAnalyzer;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class LoginSequencer;
}

// How a player takes his game to another device.
namespace game::screens {

class AboutPlayDataLinkViewController;
class DataLinkListViewController;
class IdInputViewController;
class PasswordSettingCompleteViewController;
class PasswordSettingViewController;
class SearchResultViewController;
class UILayoutIdInputDialog;
struct ICommonWireFrame;
struct IConnectionEnvRetrySetter;
struct IPlatformLoginSequencer;
struct IPlatformLoginWireFrame;

// The ground on which the dialogs of the data link lie: it shows nothing itself, and opens them. A dialog is
// open when its move ends.
class EmptyTopViewController final : public CommonWindow {
public:
    // A game that the title has found under the player's platform account.
    struct DataLinkInfo {
        data::EnumDeviceLinkAuthType AuthType{};
        std::string DataLinkToken;
        usecases::DeviceLinkSocialLinkConfirmModel Result;
    };
    struct Args {
        std::optional<DataLinkInfo> AutoDataLinkInfo;
        bool FromTitle = false;
    };

    Task<> ToDataLinkProcedure();  // ends with the page
    Task<> ToDataLinkList(screens::Parent parent);
    Task<> ToIdInput(screens::Parent parent);
    Task<> ToPasswordSetting(screens::Parent parent);
    // Ends with it.
    Task<> ToPasswordSettingComplete(screens::Parent parent, std::string id, std::string password);
    void End();  // closes all of it

protected:
    Task<> ViewDidAppear() override;

private:
    Task<> Begin(CancellationToken token);
    Task<> LogIn(CancellationToken token);
    Task<> ToFoundGame(const DataLinkInfo& found);
    Task<> Open(screens::Parent parent, Screen screen);

    Inject<Args> _args;
    Inject<IFactory<AboutPlayDataLinkViewController>> _aboutFactory;
    Inject<IFactory<DataLinkListViewController>> _dataLinkListFactory;
    Inject<IFactory<IdInputViewController>> _idInputFactory;
    Inject<IFactory<PasswordSettingViewController>> _passwordSettingFactory;
    Inject<IFactory<PasswordSettingCompleteViewController>> _passwordSettingCompleteFactory;
    Inject<IFactory<SearchResultViewController>> _searchResultFactory;
    Inject<IConnectionEnvRetrySetter> _connectionEnvRetrySetter;
    Inject<usecases::LoginSequencer> _loginSequencer;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::IUILoading> _uiLoading;
    Windows _windows;
    std::vector<Ptr<ui::RZUIViewController>> _opened;
};

// Tells what a data link is.
class AboutPlayDataLinkViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Inject<EmptyTopViewController> _dataLink;
};

// The ways to link: by a password, or by an account at a games service.
class DataLinkListViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Inject<EmptyTopViewController> _dataLink;
    Inject<EmptyTopViewController::Args> _dataLinkArgs;
    Inject<IPlatformLoginSequencer> _platformLoginSequencer;
};

// Looks for the game with the given id and password.
class IdInputViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnLogin();
    void OnChangeIdAndPassword();
    Task<std::optional<usecases::DeviceLinkPasswordLinkConfirmModel>> Search(std::string id,
                                                                             std::string password);

    Inject<usecases::IdInputUseCase> _useCase;
    Inject<IPlatformLoginWireFrame> _wireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<services::IMenuAnalyzer> _menuAnalyzer;
    Ptr<UILayoutIdInputDialog> _layout;
};

// Gives this device's game a password by which another device finds it.
class PasswordSettingViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnOk(std::string password);

    Inject<EmptyTopViewController> _dataLink;
    Inject<usecases::PasswordSettingUseCase> _useCase;
    Inject<IPlatformLoginWireFrame> _wireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

// The id and the password to note down.
class PasswordSettingCompleteViewController final : public CommonWindow {
public:
    struct Args {
        std::string Id;
        std::string Password;
    };
    explicit PasswordSettingCompleteViewController(Args args) : _args(std::move(args)) {}

    static std::string Masked(std::string_view password);  // all but the last two characters

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
