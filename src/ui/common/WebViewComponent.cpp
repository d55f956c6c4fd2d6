/*
 * Drives a web view: passes its events to a delegate, loads an address or ready HTML, and decides
 * when the view may be visible. Setup has to come first, since it wires the callback through which
 * a finished load reaches OnPageLoaded. That sets _isPageLoaded, which PreLoad waits for, and
 * takes the first reading of _isSeen. From then on the enable, update and disable hooks compare
 * the surroundings with that reading and change the visibility when it differs.
 */
#include "ui/common/WebViewComponent.h"

#include <ctime>

#include "net/http/HttpUtility.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/web/Uri.h"
#include "platform/widget/WebView.h"

namespace game::ui {

static const ComponentType<WebViewComponent> s_webView;

// Pages lie on the game's own paper, which shows through.
static constexpr Color c_ink{0.29f, 0.165f, 0.086f}, c_onParchment{1, 1, 1, 0.004f};

void WebViewComponent::Setup() {
    SetVisibility(false);
    _isPageLoaded = false;
    auto onLoaded = Forward("ld:", &IWebViewDelegate::OnLoaded);
    _webViewObject->Init({.js = Forward("cb:", &IWebViewDelegate::OnJs),
                          .error = Forward("err:", &IWebViewDelegate::OnError),
                          .httpError = Forward("httpErr:", &IWebViewDelegate::OnHttpError),
                          .started = Forward("started:", &IWebViewDelegate::OnStarted),
                          .loaded =
                              [self = Ptr<WebViewComponent>(this), onLoaded](const std::string& message) {
                                  // Our own state comes first, so the delegate already finds the
                                  // page marked as loaded, and a visibility it sets is the later
                                  // call.
                                  if (self) self->OnPageLoaded();
                                  onLoaded(message);
                              },
                          .hooked = Forward("hooked:", &IWebViewDelegate::OnHooked)},
                         _useCustomUserAgent ? net::UserAgentUtility::Current() : "");
    _webViewObject->SetColors(c_ink, c_onParchment);
}

std::function<void(const std::string&)> WebViewComponent::Forward(std::string prefix, Message message) {
    // The delegate is looked up at each message, not here, so it may be set or replaced after
    // Setup. Without one the text is only logged.
    return [self = Ptr<WebViewComponent>(this), prefix, message](const std::string& text) {
        Log::Info(prefix + text);
        if (self && self->WebViewDelegate) (self->WebViewDelegate.Get()->*message)(text);
    };
}

// So that no cache answers.
static std::string WithTimestamp(const std::string& url) {
    // Fourteen digits and the closing zero take 15 of the 16 bytes.
    char now[16];
    const std::time_t time = std::time(nullptr);
    std::tm parts{};
    std::strftime(now, sizeof now, "%Y%m%d%H%M%S", localtime_r(&time, &parts));
    return url + (url.find('?') == url.npos ? "?timestamp=" : "&timestamp=") + now;
}

void WebViewComponent::Load(const WebPageInfo& info, bool unescaped) {
    // Cleared before the load starts, so that PreLoad waits for this page and isn't satisfied by
    // the one before.
    _isPageLoaded = false;
    auto& headers = _webViewObject->RequestHeaders();
    if (info.DataType == WebDataTypes::Url) {
        for (const auto& [name, value] : info.AdditionalHeaders) headers.Set(name, value);
        _webViewObject->LoadUrl(WithTimestamp(EscapeUriText(info.Data)));
    } else if (info.DataType == WebDataTypes::Html) {
        headers.Clear();
        _webViewObject->LoadHtml(unescaped ? UnescapeHTML(info.Data) : info.Data);
    }
}

Task<> WebViewComponent::PreLoad(WebPageInfo info, bool unescaped, CancellationToken token) {
    // Has to be set before the load, because OnPageLoaded reads it to leave the first showing to
    // the caller.
    _isNotInitialShow = true;
    Load(info, unescaped);
    co_await GetAppTask().WaitUntil([this] { return _isPageLoaded; }, token);
}

void WebViewComponent::OnPageLoaded() {
    _webViewObject->AskUserAgent();
    // _isSeen is an optional and tests true once it holds a value, even false. So only the first
    // page to load gets past this line.
    if (std::exchange(_isPageLoaded, true) || _isSeen) return;
    _isSeen = IsActiveAndEnabled() && IsOpaque();
    if (!_isNotInitialShow) SetVisibility(*_isSeen);
}

bool WebViewComponent::IsOpaque() const {
    // Starts at our own object and climbs to the root; a single group at 0.99 is enough to hide
    // the page.
    for (auto object = GetSceneObject(); object; object = object->Parent()) {
        const auto group = object->GetComponent<CanvasGroup>();
        if (group && group->Alpha() < 1) return false;
    }
    return true;
}

void WebViewComponent::FollowSurroundings() {
    if (!_isSeen) return;
    const bool isSeen = IsActiveAndEnabled() && IsOpaque();
    // Acts only on a change, so a visibility that a caller has set stands until the surroundings
    // change next.
    if (std::exchange(_isSeen, isSeen) != isSeen) SetVisibility(isSeen);
}

void WebViewComponent::LeaveOutHeading(const std::string& heading) {
    _webViewObject->LeaveOutHeading(heading);
}

void WebViewComponent::SetVisibility(bool visible) {
    if (!visible) {
        // A showing may still be in its delay; left running, it would turn the view on again after
        // this call.
        _showing.Cancel();
        if (_webViewObject) _webViewObject->SetVisible(false);
    } else if (!_webViewObject->IsVisible()) {
        AsyncFlow::CancellableTaskRun(
            _showing,
            [self = Ptr<WebViewComponent>(this)](CancellationToken token) { return self->ShowSoon(token); },
            GetCancellationToken());
    }
}

// The page has a moment to take its size.
Task<> WebViewComponent::ShowSoon(CancellationToken token) {
    co_await GetAppTask().DelaySecond(0.1f, token);
    _webViewObject->SetVisible(true);
}

std::string WebViewComponent::UnescapeHTML(std::string value) {
    const std::pair<std::string_view, std::string_view> entities[]{
        {"&quot;", "\""}, {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}};
    for (const auto& [entity, letter] : entities) {
        // The search goes on behind the letter just put in, so one pass doesn't read its own
        // result again: "&amp;amp;" becomes "&amp;".
        for (size_t at = 0; (at = value.find(entity, at)) != value.npos; at += letter.size())
            value.replace(at, entity.size(), letter);
    }
    return value;
}

}  // namespace game::ui
