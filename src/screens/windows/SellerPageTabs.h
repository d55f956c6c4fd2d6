#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/object/Implements.h"
#include "ui/common/WebViewComponent.h"

namespace game::ui {
class UIGroupTab;
}

namespace game::screens {

// Two tabs on a window that sells something: what the window says itself, and the page that the seller has
// written. The page lies over everything, so it goes while a dialog is open.
class SellerPageTabs final : public Implements<CancellationComponent, ui::IWebViewDelegate> {
public:
    void Setup(const std::string& page);  // a path on the web host; no tabs without one
    void ShowPages() { _webViewParent->SetActive(true); }
    void ClosePage();

    void OnLoaded(const std::string& message) override;

protected:
    void OnDestroyed() override;

private:
    enum Tab { Detail, Disclaimer };

    void Select(int tab);
    void OpenPage();
    Task<> FollowDialogs(CancellationToken token);

    Serialized<ui::UIGroupTab> _tab{"tab"};
    Serialized<SceneObject> _detailTabContents{"detailTabContents"};
    Serialized<SceneObject> _heading{"heading"};           // stands where the tabs do
    Serialized<ui::WebViewComponent> _webView{"webView"};  // the pattern of each page's
    Serialized<SceneObject> _webViewParent{"webViewParent"};
    std::string _address;
    Ptr<ui::WebViewComponent> _page;
    AsyncFlow::CancellableTaskTokenSource _dialogs;
};

}  // namespace game::screens
