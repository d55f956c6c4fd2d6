#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/object/Exception.h"

namespace platform {

EXCEPTION(UriFormatException, FormatException);

// An absolute address in its normal form: scheme and host in lower case, no default port, dot segments
// resolved, characters that may not stand in an address percent-encoded.
class Uri {
public:
    Uri() = default;                      // none
    explicit Uri(std::string_view text);  // UriFormatException for anything but an absolute address
    static std::optional<Uri> TryParse(std::string_view text);

    // A reference as it stands on a page with this address (RFC 3986, section 5).
    Uri Resolve(std::string_view reference) const;

    const std::string& Text() const { return _text; }
    std::string_view Scheme() const { return Part(0, _schemeEnd); }
    std::string_view Host() const { return Part(_hostBegin, _hostEnd); }  // an IPv6 address with its brackets
    int Port() const { return _port; }  // the scheme's own when none is given; 0 unknown
    std::string_view Path() const { return Part(_pathBegin, _queryBegin); }
    std::string_view Query() const {
        return Part(_queryBegin, _fragmentBegin);
    }  // with "?"; empty when there is none
    std::string_view Fragment() const { return Part(_fragmentBegin, _text.size()); }  // with "#"
    bool IsHttp() const { return Scheme() == "http" || Scheme() == "https"; }
    bool IsLoopback() const;  // the host is this machine
    bool HasSameServer(const Uri& other) const {
        return Scheme() == other.Scheme() && Host() == other.Host() && Port() == other.Port();
    }

    explicit operator bool() const { return !_text.empty(); }
    bool operator==(const Uri& other) const { return _text == other._text; }

private:
    std::string_view Part(size_t begin, size_t end) const {
        return std::string_view(_text).substr(begin, end - begin);
    }

    std::string _text;
    size_t _schemeEnd = 0;
    size_t _hostBegin = 0;
    size_t _hostEnd = 0;
    size_t _pathBegin = 0;
    size_t _queryBegin = 0;
    size_t _fragmentBegin = 0;
    int _port = 0;
};

// Percent-encodes what is neither an unreserved nor a reserved character of RFC 3986, "%" included.
std::string EscapeUriText(std::string_view text);
// Percent-encodes all but the unreserved characters, so that the text can stand as one part of an address.
std::string EscapeUriPart(std::string_view text);
std::string UnescapeUri(std::string_view text);  // leaves a "%" without two digits as it is

}  // namespace platform

template <>
struct std::hash<platform::Uri> {
    size_t operator()(const platform::Uri& uri) const { return std::hash<std::string>()(uri.Text()); }
};
