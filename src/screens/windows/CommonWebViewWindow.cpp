#include "screens/windows/CommonWebViewWindow.h"

#include "net/api/ExternalHost.h"
#include "platform/device/Application.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/UIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UILayoutCmnWebView final : public CancellationComponent {
public:
    void SetTitle(const std::string& title) {
        _ribbon->SetActive(!title.empty());
        _title->SetText(title);
        WebView->LeaveOutHeading(title);
    }

    Serialized<ui::WebViewComponent> WebView{"webView"};
    Serialized<ui::UIButton> BackButton{"backButton"};

private:
    Serialized<SceneObject> _ribbon{"ribbon"};
    Serialized<Label> _title{"title"};
};
static const Template<UILayoutCmnWebView> s_webViewWindow{"Prefabs/UI/Common/UI_Layout_CmnWebView"};

Task<> GiveWayToDialogs(std::function<void(bool visible)> showPage, CancellationToken token) {
    bool isCovered = false;
    while (true) {
        co_await wait::Yield(LoopTiming::Update, token);
        const bool isCoveredNow = ui::UIManager::GetInstance()->GetDialogCount() > 0;
        if (std::exchange(isCovered, isCoveredNow) != isCoveredNow) showPage(!isCoveredNow);
    }
}

Task<> CommonWebViewViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutCmnWebView>(s_webViewWindow.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The window for web pages has no layout");
    _layout->SetTitle(_args.Title);
    _layout->BackButton->SetButtonEventWithCancel({this, [this] { AsyncFlow::Run(Back()); }},
                                                  "onBackWebView");
    _layout->WebView->Setup();
    _layout->WebView->WebViewDelegate = this;
    AsyncFlow::Run(Open(ViewToken()));
}

Task<> CommonWebViewViewController::ViewDidAppear() {
    _isFinishAppear = true;
    return {};
}

// The page is seen when it is whole and the window stands.
Task<> CommonWebViewViewController::Open(CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoading();
    co_await _layout->WebView->PreLoad({.Data = _args.Url}, false, token);
    co_await wait::Until([this] { return _isFinishAppear; }, LoopTiming::Update, token);
    _layout->WebView->SetVisibility(true);
    AsyncFlow::Run(GiveWayToDialogs(
        [layout = _layout](bool visible) { layout->WebView->SetVisibility(visible); }, token));
}

void CommonWebViewViewController::OnJs(const std::string& message) {
    const auto link = Uri::TryParse(message);
    if (!link || !link->IsHttp()) return;
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    if (hosts && link->HasSameServer(hosts->InformationHost->Host())) return;
    Application::OpenUrl(message);
}

Task<> CommonWebViewViewController::Back() {
    if (_args.IsWarningOnBack) {
        _layout->WebView->SetVisibility(false);
        const bool isAgreed =
            co_await _commonConfirmDialogPlayer->PlayConfirmYesNoDialogAsync(this, _args.WarningMessage);
        _layout->WebView->SetVisibility(true);
        if (!isAgreed) co_return;
    }
    _layout->WebView->SetVisibility(false);
    co_await Dismiss();
}

}  // namespace game::screens
