/*
 * Shows two pages about a gacha under tabs, one loaded from an address and one from HTML that the
 * use case fetches. Each choice of a page runs through OpenTab, which brings the tab bar in line
 * and has the layout load the page into a fresh copy of its web view. The controller is that
 * view's delegate, and OnLoaded makes the copy visible. The first load also starts the watch that
 * hides and shows the page around dialogs.
 */
#include "screens/gacha/GachaDetailWeb.h"

#include "net/api/ExternalHost.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/windows/CommonWebViewWindow.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/Widget.h"
#include "usecases/gacha/GachaUseCases.h"

namespace game::screens {

class UILayoutGachaDetailWeb final : public CancellationComponent {
public:
    // In a view of its own, which shows itself when the page is there.
    void PreLoad(ui::WebPageInfo page, Ptr<ui::IWebViewDelegate> webViewDelegate) {
        // The earlier copy goes first: the layout keeps one pointer, and a copy left behind could
        // no longer be closed through it.
        CloseWebView();
        const auto copy = Clone(*_webView->GetSceneObject(), _webViewParent);
        copy->SetActive(true);
        _webViewComponent = copy->GetComponent<ui::WebViewComponent>();
        _webViewComponent->Setup();
        // The delegate is in place before Load, so even a quick load finds somebody to report to.
        _webViewComponent->WebViewDelegate = std::move(webViewDelegate);
        _webViewComponent->Load(page);
    }
    void CloseWebView() {
        if (!_webViewComponent) return;
        SetVisibility(false);
        // Emptying the pointer first makes a second call end at the check above, and SetVisibility
        // then does nothing.
        Destroy(std::exchange(_webViewComponent, nullptr)->GetSceneObject());
    }
    void SetVisibility(bool visible) {
        if (_webViewComponent) _webViewComponent->SetVisibility(visible);
    }
    void UpdateTab(int index) {
        // OnSelected leads here again through OpenTab, so a tab that is already current is left
        // alone.
        if (index != ListTab->CurrentIndex()) ListTab->Change(index, true);
    }

    Serialized<ui::UIButton> BackButton{"backButton"};
    Serialized<ui::UIGroupTab> ListTab{"listTab"};
    Serialized<Label> GachaTitle{"gachaTitle"};

private:
    Serialized<ui::WebViewComponent> _webView{"webView"};  // the original of all
    Serialized<SceneObject> _webViewParent{"webViewParent"};
    Ptr<ui::WebViewComponent> _webViewComponent;
};
static const Template<UILayoutGachaDetailWeb> s_detailWeb{
    "Prefabs/UI/OutGame/Gacha/UI_Layout_GachaDetailWeb"};

Task<> GachaDetailWebViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutGachaDetailWeb>(s_detailWeb.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The pages about a gacha have no layout");
    _layout->GachaTitle->SetText(_args.GachaTitle);
    _layout->BackButton->SetButtonEventWithCancel({this,
                                                   [this] {
                                                       _layout->CloseWebView();
                                                       AsyncFlow::Run(Dismiss());
                                                   }},
                                                  "onBackGachaDetailWeb");
    _layout->ListTab->Setup();
    _layout->ListTab->Init(0);
    _layout->ListTab->OnSelected = [self = Ptr<GachaDetailWebViewController>(this)](int index) {
        if (self) self->OpenTab(index);
    };
    OpenTab(0);
}

void GachaDetailWebViewController::OpenTab(int index) {
    _layout->UpdateTab(index);
    if (index == 0) {
        _layout->PreLoad({.Data = net::WebPageAddress(_args.GachaInfoUrl)}, this);
    } else {
        AsyncFlow::Run(OpenGachaRate());
    }
}

Task<> GachaDetailWebViewController::OpenGachaRate() {
    // The answer is kept, so a later visit to this tab loads it without another request. An empty
    // one is asked for again.
    if (_gachaRateHtml.empty())
        _gachaRateHtml = co_await _useCase->FetchGachaRateHtml(_args.GachaId, ViewToken());
    // The player may be back at the first page.
    if (_layout->ListTab->CurrentIndex() == 0) co_return;
    _layout->PreLoad({.DataType = ui::WebDataTypes::Html, .Data = _gachaRateHtml}, this);
}

void GachaDetailWebViewController::OnLoaded(const std::string&) {
    _layout->SetVisibility(true);
    // Only the first load gets past this line; later ones find the flag set. The one watch serves
    // them too, since it goes through the layout, which acts on whichever copy is current.
    if (std::exchange(_followsDialogs, true)) return;
    AsyncFlow::Run(
        GiveWayToDialogs([layout = _layout](bool visible) { layout->SetVisibility(visible); }, ViewToken()));
}

}  // namespace game::screens
