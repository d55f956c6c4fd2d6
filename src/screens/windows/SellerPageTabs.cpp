/*
 * Switches a selling window between its own contents and a web page. Setup stores the address,
 * Select closes the old page and opens a new one for the Disclaimer tab, and OnLoaded makes it
 * visible and starts FollowDialogs, which hides it while dialogs are open.
 */
#include "screens/windows/SellerPageTabs.h"

#include "net/api/ExternalHost.h"
#include "platform/template/Template.h"
#include "ui/viewkit/UIManager.h"
#include "ui/widgets/UIGroupTab.h"

namespace game::screens {

static const ComponentType<SellerPageTabs> s_sellerPageTabs;

void SellerPageTabs::Setup(const std::string& page) {
    const bool hasPage = !page.empty();
    if (hasPage) _address = net::WebPageAddress(page);
    _tab->Setup();
    _tab->Init(Detail);
    _tab->OnSelected = [this](int tab) { Select(tab); };
    _tab->GetSceneObject()->SetActive(hasPage);
    _heading->SetActive(!hasPage);
    _webView->GetSceneObject()->SetActive(false);
}

void SellerPageTabs::Select(int tab) {
    _tab->Change(tab, true);
    _detailTabContents->SetActive(tab == Detail);
    // Closed first, so choosing Disclaimer again replaces the page instead of adding a second one.
    ClosePage();
    if (tab == Disclaimer) OpenPage();
}

void SellerPageTabs::OpenPage() {
    const auto view = Clone(*_webView->GetSceneObject(), _webViewParent);
    view->SetActive(true);
    _page = view->GetComponent<ui::WebViewComponent>();
    _page->Setup();
    _page->WebViewDelegate = this;
    _page->Load({.Data = _address});
    _page->SetVisibility(false);
}

void SellerPageTabs::OnLoaded(const std::string&) {
    if (!_page) return;
    _page->SetVisibility(true);
    // A further load keeps the loop that is already running.
    if (_dialogs.IsRunning()) return;
    AsyncFlow::CancellableTaskRun(
        _dialogs, [this](CancellationToken token) { return FollowDialogs(token); }, GetCancellationToken());
}

Task<> SellerPageTabs::FollowDialogs(CancellationToken token) {
    bool isCovered = false;
    while (true) {
        co_await wait::Yield(LoopTiming::Update, token);
        const bool isCoveredNow = ui::UIManager::GetInstance()->GetDialogCount() > 0;
        // Stores the new state and compares it with the old, so visibility is set just on a
        // change. Starting from false, a dialog already open hides the page on the first pass.
        if (std::exchange(isCovered, isCoveredNow) != isCoveredNow && _page)
            _page->SetVisibility(!isCoveredNow);
    }
}

void SellerPageTabs::ClosePage() {
    _dialogs.Cancel();
    if (!_page) return;
    _page->SetVisibility(false);
    Destroy(_page->GetSceneObject());
    _page = nullptr;
}

void SellerPageTabs::OnDestroyed() {
    ClosePage();
    CancellationComponent::OnDestroyed();
}

}  // namespace game::screens
