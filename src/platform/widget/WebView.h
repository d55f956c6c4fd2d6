#pragma once

#include <functional>
#include <string>

#include "platform/math/Color.h"
#include "platform/scene/Component.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/web/Headers.h"

namespace platform {

class Button;
class Label;
class RawImage;

// Shows a page in its rectangle, as plain text below its first picture: other tags are left out and scripts
// don't run. Both come over HTTP or HTTPS only, the picture from the page's own server. A link to a mail
// address is a button that copies the address.
class WebView final : public Component {
public:
    using Callback = std::function<void(const std::string& message)>;
    struct Callbacks {
        Callback js;         // a message of the page
        Callback error;      // no answer
        Callback httpError;  // the status
        Callback started, loaded, hooked;
    };
    void Init(Callbacks callbacks, std::string userAgent = {});  // unseen from now on

    void LeaveOutHeading(std::string heading) { _knownHeading = std::move(heading); }  // told beside it
    void SetColors(const Color& text, const Color& page);
    void SetVisible(bool visible);
    bool IsVisible() const { return _isVisible; }
    void LoadUrl(std::string url);
    void LoadHtml(const std::string& html);
    Headers& RequestHeaders() { return _headers; }  // of pages that are loaded from now on
    void AskUserAgent();                            // answered by the message "ua=..."

protected:
    void OnCreated() override;
    void OnDestroyed() override { _loading.Cancel(); }

private:
    Task<> Load(std::string url, CancellationToken token);
    void Show(const std::string& html, const std::string& address);
    void MakeMailButton(Ptr<SceneObject> content);
    void ShowMail(std::string& html);  // and takes it from the page
    Task<> ShowPicture(std::string url, CancellationToken token);

    Callbacks _callbacks;
    Headers _headers;
    std::string _userAgent;
    Ptr<Label> _text;
    Ptr<RawImage> _picture;
    Ptr<Button> _mail;
    std::string _mailAddress, _knownHeading;
    CancellationTokenSource _loading;
    bool _isVisible = true;
};

// What a person reads of a page.
std::string TextOfHtml(std::string_view html);

}  // namespace platform
