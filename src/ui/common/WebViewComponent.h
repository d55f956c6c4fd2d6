#pragma once

#include <map>
#include <optional>
#include <string>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/record/Enum.h"
#include "platform/template/Serialized.h"

namespace platform {
class WebView;
}

namespace game::ui {

// Hears of what the page does.
struct IWebViewDelegate {
    virtual ~IWebViewDelegate() = default;
    virtual void OnJs(const std::string& message) {}
    virtual void OnError(const std::string& message) {}
    virtual void OnHttpError(const std::string& message) {}
    virtual void OnStarted(const std::string& message) {}
    virtual void OnLoaded(const std::string& message) {}
    virtual void OnHooked(const std::string& message) {}
};

ENUM(WebDataTypes, Html, Url);

struct WebPageInfo {
    WebDataTypes DataType = WebDataTypes::Url;
    std::string Data;  // the address, or the page itself
    std::map<std::string, std::string> AdditionalHeaders;
};

// Shows web pages in the view beside it, only while everything around is fully opaque: a page can't fade.
class WebViewComponent final : public CancellationComponent {
public:
    void Setup();
    void Load(const WebPageInfo& info, bool unescaped = false);  // a page may have been escaped as a whole
    // Until it is there; the caller shows it.
    Task<> PreLoad(WebPageInfo info, bool unescaped = false, CancellationToken token = {});
    void LeaveOutHeading(const std::string& heading);  // told beside the page
    void SetVisibility(bool visible);                  // the latest call wins

    static std::string UnescapeHTML(std::string value);

    Ptr<IWebViewDelegate> WebViewDelegate;

protected:
    void OnEnabled() override { FollowSurroundings(); }
    void OnUpdate() override { FollowSurroundings(); }
    void OnDisabled() override { FollowSurroundings(); }

private:
    using Message = void (IWebViewDelegate::*)(const std::string&);
    std::function<void(const std::string&)> Forward(std::string prefix, Message message);
    void OnPageLoaded();
    void FollowSurroundings();
    bool IsOpaque() const;
    Task<> ShowSoon(CancellationToken token);

    Serialized<WebView> _webViewObject{"webViewObject"};
    Serialized<bool> _useCustomUserAgent{"useCustomUserAgent"};
    AsyncFlow::CancellableTaskTokenSource _showing;
    std::optional<bool> _isSeen;  // as its surroundings were last; none before the first page
    bool _isPageLoaded = false;
    bool _isNotInitialShow = false;
};

}  // namespace game::ui
