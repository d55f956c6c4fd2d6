#pragma once

#include "screens/windows/CommonWindow.h"
#include "ui/common/WebViewComponent.h"

namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui

namespace game::screens {

class UILayoutCmnWebView;

// A page lies over everything that the game draws, so it has to give way to each dialog.
Task<> GiveWayToDialogs(std::function<void(bool visible)> showPage, CancellationToken token);

// A web page under a title. It gives way to every dialog.
class CommonWebViewViewController final : public CommonWindow, public Implements<ui::IWebViewDelegate> {
public:
    struct Args {
        std::string Title;  // may be empty
        std::string Url;
        bool IsWarningOnBack = false;
        std::string WarningMessage;
    };
    explicit CommonWebViewViewController(Args args) : _args(std::move(args)) {}

    // Links to other servers open in the player's browser.
    void OnJs(const std::string& message) override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> Open(CancellationToken token);
    Task<> Back();

    const Args _args;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IUILoading> _uiLoading;
    Ptr<UILayoutCmnWebView> _layout;
    bool _isFinishAppear = false;
};

}  // namespace game::screens
