#include "platform/web/Uri.h"

#include <charconv>

namespace platform {
namespace {

bool IsAsciiLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsAsciiDigit(char c) { return c >= '0' && c <= '9'; }
bool IsUnreserved(char c) {
    return IsAsciiLetter(c) || IsAsciiDigit(c) || c == '-' || c == '.' || c == '_' || c == '~';
}
bool IsReserved(char c) {
    return c != '\0' && std::string_view(":/?#[]@!$&'()*+,;=").find(c) != std::string_view::npos;
}

int HexValue(char c) {
    if (IsAsciiDigit(c)) return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}
bool IsEscape(std::string_view text, size_t at) {
    return text[at] == '%' && at + 2 < text.size() && HexValue(text[at + 1]) >= 0 &&
           HexValue(text[at + 2]) >= 0;
}

void AppendEscaped(std::string& to, char c) {
    constexpr char digits[] = "0123456789ABCDEF";
    const auto byte = static_cast<unsigned char>(c);
    to += '%';
    to += digits[byte >> 4];
    to += digits[byte & 15];
}

std::string ToLowerAscii(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return lower;
}

// What is already an escape stays one.
std::string KeepEscapes(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (IsUnreserved(text[i]) || IsReserved(text[i]) || IsEscape(text, i)) {
            result += text[i];
        } else {
            AppendEscaped(result, text[i]);
        }
    }
    return result;
}

// The five parts of a reference, each with "present" told apart from "empty".
struct Reference {
    std::optional<std::string_view> scheme;
    std::optional<std::string_view> authority;
    std::string_view path;
    std::string_view query;     // with its "?"
    std::string_view fragment;  // with its "#"

    explicit Reference(std::string_view text) {
        if (const size_t hash = text.find('#'); hash != text.npos) {
            fragment = text.substr(hash);
            text = text.substr(0, hash);
        }
        if (const size_t mark = text.find('?'); mark != text.npos) {
            query = text.substr(mark);
            text = text.substr(0, mark);
        }
        if (const size_t colon = text.find(':'); colon != text.npos && IsScheme(text.substr(0, colon))) {
            scheme = text.substr(0, colon);
            text = text.substr(colon + 1);
        }
        if (text.starts_with("//")) {
            const size_t slash = text.find('/', 2);
            authority = text.substr(2, slash == text.npos ? text.npos : slash - 2);
            text = slash == text.npos ? std::string_view() : text.substr(slash);
        }
        path = text;
    }

    static bool IsScheme(std::string_view text) {
        if (text.empty() || !IsAsciiLetter(text[0])) return false;
        for (char c : text) {
            if (!IsAsciiLetter(c) && !IsAsciiDigit(c) && c != '+' && c != '-' && c != '.') return false;
        }
        return true;
    }
};

std::string WithoutDotSegments(std::string_view path) {
    std::string result;
    while (!path.empty()) {
        const size_t slash = path.find('/', 1);
        const auto segment = path.substr(0, slash);
        const bool isLast = slash == path.npos;
        path = isLast ? std::string_view() : path.substr(slash);
        if (segment == "/.") {
            if (isLast) result += '/';
        } else if (segment == "/..") {
            result.resize(result.rfind('/') == result.npos ? 0 : result.rfind('/'));
            if (isLast) result += '/';
        } else {
            result += segment;
        }
    }
    return result;
}

int DefaultPort(std::string_view scheme) {
    if (scheme == "http") return 80;
    if (scheme == "https") return 443;
    return 0;
}

[[noreturn]] void ThrowBadUri(const char* reason) {
    throw UriFormatException(std::string("Invalid URI: ") + reason);
}

int ParsePort(std::string_view text) {
    int port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error != std::errc() || end != text.data() + text.size() || port < 0 || port > 65535) {
        ThrowBadUri("the port is no number up to 65535.");
    }
    return port;
}

void CheckHost(std::string_view host, bool isHttp) {
    if (host.empty() && isHttp) ThrowBadUri("the host is missing.");
    const bool isAddress = host.starts_with('[') && host.ends_with(']');
    for (char c : isAddress ? host.substr(1, host.size() - 2) : host) {
        const bool isOutsideAscii = (c & 0x80) != 0;
        const bool isAllowed =
            isAddress ? HexValue(c) >= 0 || c == ':' || c == '.' : IsUnreserved(c) || isOutsideAscii;
        if (!isAllowed) ThrowBadUri("the host has a character that hosts can't have.");
    }
}

}  // namespace

Uri::Uri(std::string_view text) {
    const Reference parts(text);
    if (!parts.scheme) ThrowBadUri("it has no scheme.");
    _text = ToLowerAscii(*parts.scheme);
    _schemeEnd = _text.size();
    _port = DefaultPort(_text);
    const bool isHttp = _port != 0;
    _text += ':';

    if (parts.authority) {
        auto rest = *parts.authority;
        _text += "//";
        if (const size_t at = rest.rfind('@'); at != rest.npos) {
            _text += KeepEscapes(rest.substr(0, at + 1));
            rest = rest.substr(at + 1);
        }
        const size_t colon = rest.rfind(':');
        const bool hasPort = colon != rest.npos && rest.find(']', colon) == rest.npos;
        const auto host = hasPort ? rest.substr(0, colon) : rest;
        CheckHost(host, isHttp);
        _hostBegin = _text.size();
        _text += ToLowerAscii(host);
        _hostEnd = _text.size();
        if (hasPort && colon + 1 < rest.size()) {
            const int port = ParsePort(rest.substr(colon + 1));
            if (port != _port) _text += ":" + std::to_string(port);
            _port = port;
        }
    } else if (isHttp) {
        ThrowBadUri("the host is missing.");
    }

    _pathBegin = _text.size();
    auto path = KeepEscapes(parts.path);
    if (path.starts_with('/')) path = WithoutDotSegments(path);
    if (!parts.authority && path.starts_with("//")) _text += "/.";  // or the path would read as a host
    _text += isHttp && path.empty() ? "/" : path;
    _queryBegin = _text.size();
    _text += KeepEscapes(parts.query);
    _fragmentBegin = _text.size();
    _text += KeepEscapes(parts.fragment);
}

std::optional<Uri> Uri::TryParse(std::string_view text) {
    try {
        return Uri(text);
    } catch (const UriFormatException&) {
        return std::nullopt;
    }
}

Uri Uri::Resolve(std::string_view reference) const {
    const Reference parts(reference);
    if (parts.scheme) return Uri(reference);
    if (!*this) ThrowBadUri("a relative reference needs an address to stand on.");
    if (parts.authority) return Uri(std::string(Scheme()) + ":" + std::string(reference));

    const std::string root = _text.substr(0, _pathBegin);
    const std::string tail = std::string(parts.query) + std::string(parts.fragment);
    if (parts.path.starts_with('/')) return Uri(root + std::string(parts.path) + tail);
    if (parts.path.empty()) {
        const auto query = parts.query.empty() ? Query() : parts.query;
        return Uri(root + std::string(Path()) + std::string(query) + std::string(parts.fragment));
    }
    const auto folder = Path().substr(0, Path().rfind('/') + 1);
    const std::string slash = folder.empty() && _hostEnd > 0 ? "/" : "";
    return Uri(root + slash + std::string(folder) + std::string(parts.path) + tail);
}

bool Uri::IsLoopback() const {
    const auto host = Host();
    if (host == "localhost" || host == "[::1]") return true;
    return host.starts_with("127.") && host.find_first_not_of("0123456789.") == host.npos;
}

std::string EscapeUriText(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (IsUnreserved(c) || IsReserved(c)) {
            result += c;
        } else {
            AppendEscaped(result, c);
        }
    }
    return result;
}

std::string EscapeUriPart(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (IsUnreserved(c)) {
            result += c;
        } else {
            AppendEscaped(result, c);
        }
    }
    return result;
}

std::string UnescapeUri(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (IsEscape(text, i)) {
            result += static_cast<char>(HexValue(text[i + 1]) * 16 + HexValue(text[i + 2]));
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

}  // namespace platform
