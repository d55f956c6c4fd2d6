#include "platform/widget/WebView.h"

#include <array>

#include "platform/device/Device.h"
#include "platform/draw/Texture.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/text/Unicode.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/web/Uri.h"
#include "platform/web/WebRequest.h"
#include "platform/widget/Button.h"
#include "platform/widget/ScrollArea.h"

namespace platform {

static const ComponentType<WebView> s_webView;

void WebView::OnCreated() {
    const auto page = SceneObject::Create("Page", GetSceneObject());
    RectangleOf(*page)->Stretch();
    page->AddComponent<Image>();
    page->AddComponent<Mask>();
    const auto content = SceneObject::Create("Content", page);
    const auto place = RectangleOf(*content);
    place->SetPivot({0.5f, 1});
    place->SetAnchors({0, 1}, {1, 1});
    place->SetOffsets({20, 0}, {-20, 0});
    const auto column = content->AddComponent<VerticalLayout>();
    column->SetExpand(true, false);
    column->SetSpacing(24);
    content->AddComponent<ContentSizeFitter>();
    _picture = SceneObject::Create("Picture", content)->AddComponent<RawImage>();
    _picture->GetSceneObject()->AddComponent<LayoutElement>();
    _picture->GetSceneObject()->SetActive(false);
    _text = SceneObject::Create("Text", content)->AddComponent<Label>();
    _text->SetColor(Color::Black);
    _text->SetFontSize(32);
    _text->SetAlignment(HorizontalAlignment::Left, VerticalAlignment::Top);
    MakeMailButton(content);
    const auto scroll = page->AddComponent<ScrollArea>();
    scroll->SetContent(place);
    scroll->SetDirections(false, true);
}

void WebView::MakeMailButton(Ptr<SceneObject> content) {
    const auto object = SceneObject::Create("Mail", content);
    const auto plate = object->AddComponent<Image>();
    plate->SetColor({0.486f, 0.769f, 0.957f});
    plate->SetPlate({.cornerRadius = 40,
                     .bottom = Color{0.169f, 0.424f, 0.706f},
                     .edge = 5,
                     .lip = 6,
                     .edgeColor = {0.078f, 0.188f, 0.361f}});
    object->AddComponent<LayoutElement>()->SetPreferred({-1, 112});
    _mail = object->AddComponent<Button>();
    _mail->Clicked().Subscribe(this, [this] {
        Device::SetClipboard(_mailAddress);
        _mail->GetSceneObject()->Find("Caption")->GetComponent<Label>()->SetText("✓ " + _mailAddress);
    });
    const auto caption = SceneObject::Create("Caption", object)->AddComponent<Label>();
    caption->GetRectangle()->Stretch();
    caption->SetFontSize(38);
    caption->SetColor(Color::White);
    caption->SetAlignment(HorizontalAlignment::Center, VerticalAlignment::Middle);
    object->SetActive(false);
}

void WebView::Init(Callbacks callbacks, std::string userAgent) {
    _callbacks = std::move(callbacks);
    _userAgent = std::move(userAgent);
    SetVisible(false);
}

void WebView::SetColors(const Color& text, const Color& page) {
    _text->SetColor(text);
    GetSceneObject()->Find("Page")->GetComponent<Image>()->SetColor(page);
}

void WebView::SetVisible(bool visible) {
    _isVisible = visible;
    GetSceneObject()->Find("Page")->SetActive(visible);
}

static void Tell(const WebView::Callback& callback, const std::string& message) {
    if (callback) callback(message);
}

void WebView::AskUserAgent() { Tell(_callbacks.js, "ua=" + (_userAgent.empty() ? "WebView" : _userAgent)); }

void WebView::LoadUrl(std::string url) {
    _loading.Cancel();
    _loading = {};
    Load(std::move(url), _loading.Token()).Forget();
}

Task<> WebView::Load(std::string url, CancellationToken token) {
    Tell(_callbacks.started, url);
    const auto address = Uri::TryParse(url);
    if (!address || !address->IsHttp())
        co_return Tell(_callbacks.error, "This address can't be shown: " + url);
    const auto request = New<WebRequest>(url);
    if (!_userAgent.empty()) request->SetHeader("User-Agent", _userAgent);
    for (const auto& [name, value] : _headers) request->SetHeader(name, value);
    request->SetSizeLimit(4 << 20);
    co_await request->Send(token);
    if (request->Result() == WebResult::Success) co_return Show(std::string(request->Text()), url);
    const bool isRefused = request->ResponseCode() >= 400;
    const auto reason = isRefused ? std::to_string(request->ResponseCode()) : request->Error();
    Tell(isRefused ? _callbacks.httpError : _callbacks.error, reason);
    if (!token.IsCancellationRequested()) Show(reason, url);  // as browsers do, so that nobody waits for ever
}

void WebView::LoadHtml(const std::string& html) {
    _loading.Cancel();
    Show(html, "");
}

// A page without its picture is still one.
Task<> WebView::ShowPicture(std::string url, CancellationToken token) {
    const auto request = New<WebRequest>(url);
    request->SetSizeLimit(4 << 20);
    co_await request->Send(token);
    if (token.IsCancellationRequested() || request->Result() != WebResult::Success) co_return;
    try {
        auto texture = Texture::FromBytes(request->Data(), url);
        const float share = static_cast<float>(texture->Height()) / std::max(1, texture->Width());
        const float width = RectangleOf(*_picture->GetSceneObject()->Parent())->Size().x;
        _picture->GetSceneObject()->GetComponent<LayoutElement>()->SetPreferred({-1, width * share});
        _picture->SetOwnTexture(std::move(texture));
        _picture->GetSceneObject()->SetActive(true);
    } catch (const Exception& broken) {
        Log::Warning(url + ": " + broken.what());
    }
}

// The one that a page begins with, unless it is known already.
static std::string WithLargeHeading(std::string text, std::string_view html, std::string_view known) {
    const auto begin = html.find("<h1>"), end = html.find("</h1>");
    if (begin == html.npos || end == html.npos || end < begin) return text;
    const auto heading = TextOfHtml(html.substr(begin, end - begin));
    if (heading.empty() || !text.starts_with(heading)) return text;
    if (heading == known) return text.erase(0, text.find_first_not_of('\n', heading.size()));
    return "<size=42><b>" + heading + "</b></size>\n" + text.substr(heading.size());
}

// The address of the first picture. Empty without one, or where it lies elsewhere or nowhere.
static std::string PictureIn(std::string_view html, const std::string& address) {
    constexpr std::string_view c_begin = "<img src=\"";
    const auto begin = html.find(c_begin);
    const auto page = Uri::TryParse(address);
    if (begin == html.npos || !page) return {};
    const auto rest = html.substr(begin + c_begin.size());
    const auto written = rest.substr(0, rest.find('"'));
    try {
        const auto picture = page->Resolve(written);
        return !written.empty() && picture.HasSameServer(*page) ? picture.Text() : std::string();
    } catch (const UriFormatException&) {
        return {};
    }
}

void WebView::ShowMail(std::string& html) {
    constexpr std::string_view c_begin = "<a href=\"mailto:", c_end = "</a>";
    const auto begin = html.find(c_begin);
    const auto captionBegin = html.find("\">", begin), end = html.find(c_end, begin);
    const bool isThere = begin != html.npos && captionBegin < end && end != html.npos;
    _mail->GetSceneObject()->SetActive(isThere);
    if (!isThere) return;
    const auto addressBegin = begin + c_begin.size();
    _mailAddress = html.substr(addressBegin, captionBegin - addressBegin);
    _mail->GetSceneObject()->Find("Caption")->GetComponent<Label>()->SetText(
        TextOfHtml(std::string_view(html).substr(captionBegin + 2, end - captionBegin - 2)));
    html.erase(begin, end + c_end.size() - begin);
}

void WebView::Show(const std::string& source, const std::string& address) {
    constexpr int c_mostLetters = 100'000;  // some sixty pages of a book
    std::string html = source;
    ShowMail(html);
    _picture->GetSceneObject()->SetActive(false);
    const auto picture = PictureIn(html, address);
    if (!picture.empty()) ShowPicture(picture, _loading.Token()).Forget();
    auto text = TextOfHtml(html);
    if (Utf16Length(text) > c_mostLetters) text = Utf16Substring(text, 0, c_mostLetters) + "…";
    _text->SetText(WithLargeHeading(std::move(text), html, _knownHeading));
    Tell(_callbacks.loaded, address);
}

// ---- HTML

static bool StartsWithTag(std::string_view html, std::string_view name) {
    if (html.size() <= name.size()) return false;
    for (size_t i = 0; i < name.size(); ++i) {
        if (std::tolower(static_cast<unsigned char>(html[i])) != name[i]) return false;
    }
    return !std::isalnum(static_cast<unsigned char>(html[name.size()]));
}

static void AddEntity(std::string& text, std::string_view& html) {
    static constexpr std::array<std::pair<std::string_view, std::string_view>, 6> c_entities{
        {{"&lt;", "<"}, {"&gt;", ">"}, {"&amp;", "&"}, {"&quot;", "\""}, {"&#39;", "'"}, {"&nbsp;", " "}}};
    for (const auto& [entity, letter] : c_entities) {
        if (!html.starts_with(entity)) continue;
        text += letter;
        html.remove_prefix(entity.size());
        return;
    }
    text += '&';
    html.remove_prefix(1);
}

// Behind what the tag leaves out of the page, and a new line where it begins one.
static void PassTag(std::string& text, std::string_view& html) {
    const std::string_view tag = html.substr(1);
    if (tag.starts_with("!--")) {
        const size_t end = html.find("-->");
        return html.remove_prefix(end == html.npos ? html.size() : end + 3);
    }
    for (const std::string_view hidden : {"script", "style", "title"}) {
        if (!StartsWithTag(tag, hidden)) continue;
        size_t end = html.find("</", 1);  // of itself: a script may write tags
        while (end != html.npos && !StartsWithTag(html.substr(end + 2), hidden))
            end = html.find("</", end + 2);
        return html.remove_prefix(std::min(end, html.size()));
    }
    for (const std::string_view line : {"br", "p", "div", "li", "tr", "h1", "h2", "h3"}) {
        if (!StartsWithTag(tag, line) || text.empty()) continue;
        while (text.ends_with(' ')) text.pop_back();
        text += '\n';
    }
    const size_t end = html.find('>');
    html.remove_prefix(end == html.npos ? html.size() : end + 1);
}

std::string TextOfHtml(std::string_view html) {
    std::string text;
    while (!html.empty()) {
        if (html.front() == '<') {
            PassTag(text, html);
        } else if (html.front() == '&') {
            AddEntity(text, html);
        } else {
            const bool isBlank = std::isspace(static_cast<unsigned char>(html.front()));
            if (!isBlank) text += html.front();
            if (isBlank && !text.empty() && text.back() != ' ' && text.back() != '\n') text += ' ';
            html.remove_prefix(1);
        }
    }
    return text;
}

}  // namespace platform
