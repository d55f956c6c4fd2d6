#include "platform/text/Text.h"

#include <algorithm>
#include <cctype>

#include "platform/object/Exception.h"

namespace platform {

namespace {

template <class Find>
std::vector<std::string_view> SplitBy(std::string_view text, size_t separatorLength, Pieces pieces,
                                      Find find) {
    std::vector<std::string_view> parts;
    for (size_t begin = 0; begin <= text.size();) {
        const auto end = std::min(find(begin), text.size());
        if (end > begin || pieces == Pieces::All) parts.push_back(text.substr(begin, end - begin));
        begin = end + separatorLength;
        if (end == text.size()) break;
    }
    return parts;
}

}  // namespace

std::vector<std::string_view> Split(std::string_view text, std::string_view separator, Pieces pieces) {
    return SplitBy(text, separator.size(), pieces,
                   [&](size_t from) { return separator.empty() ? text.size() : text.find(separator, from); });
}
std::vector<std::string_view> SplitAny(std::string_view text, std::string_view separators, Pieces pieces) {
    return SplitBy(text, 1, pieces, [&](size_t from) { return text.find_first_of(separators, from); });
}

std::string_view TrimStart(std::string_view text) {
    while (!text.empty()) {
        auto rest = text;
        if (!IsBlank(NextCharacter(rest))) break;
        text = rest;
    }
    return text;
}
std::string_view TrimEnd(std::string_view text) {
    while (!text.empty()) {
        auto start = text.size() - 1;  // of the last character
        while (start > 0 && text.size() - start < 4 && (text[start] & 0xC0) == 0x80) --start;
        auto last = text.substr(start);
        if (!IsBlank(NextCharacter(last)) || !last.empty()) break;
        text = text.substr(0, start);
    }
    return text;
}
std::string_view Trim(std::string_view text) { return TrimEnd(TrimStart(text)); }

std::string_view TrimStart(std::string_view text, std::string_view characters) {
    return text.substr(std::min(text.find_first_not_of(characters), text.size()));
}
std::string_view TrimEnd(std::string_view text, std::string_view characters) {
    return text.substr(0, text.find_last_not_of(characters) + 1);
}
std::string_view Trim(std::string_view text, std::string_view characters) {
    return TrimEnd(TrimStart(text, characters), characters);
}
bool IsBlank(std::string_view text) { return TrimStart(text).empty(); }

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    if (what.empty()) return std::string(text);
    return Join(Split(text, what), with);
}
bool Contains(std::string_view text, std::string_view what) {
    return text.find(what) != std::string_view::npos;
}

std::string ToLower(std::string_view text) {
    std::string lower;
    while (!text.empty()) lower += ToUtf8(ToLower(NextCharacter(text)));
    return lower;
}
std::string ToUpper(std::string_view text) {
    std::string upper;
    while (!text.empty()) upper += ToUtf8(ToUpper(NextCharacter(text)));
    return upper;
}
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    while (!a.empty() && !b.empty()) {
        if (ToUpper(NextCharacter(a)) != ToUpper(NextCharacter(b))) return false;
    }
    return a.empty() && b.empty();
}

namespace {

// Reads escapes from a text of 16-bit units, since \u names single ones.
class EscapeReader {
public:
    explicit EscapeReader(std::u16string text) : _text(std::move(text)) {}

    std::u16string ReadAll() {
        std::u16string plain;
        while (_at < _text.size()) {
            const auto unit = _text[_at++];
            plain += unit == u'\\' ? ReadEscape() : unit;
        }
        return plain;
    }

private:
    char16_t ReadEscape() {
        const auto letter = Next();
        if (letter >= u'0' && letter <= u'7') {
            --_at;
            return ReadNumber(8, 1, 3) & 0xFF;
        }
        switch (letter) {
            case u'x':
                return ReadNumber(16, 2, 2);
            case u'u':
                return ReadNumber(16, 4, 4);
            case u'a':
                return 7;
            case u'b':
                return 8;
            case u't':
                return 9;
            case u'n':
                return 10;
            case u'v':
                return 11;
            case u'f':
                return 12;
            case u'r':
                return 13;
            case u'e':
                return 27;
            case u'c':
                return ReadControl();
            default:
                break;
        }
        const bool isWord = (letter < 0x80 && (std::isalnum(letter) || letter == u'_')) ||
                            ToUpper(char32_t{letter}) != ToLower(char32_t{letter});
        if (isWord) Fail();
        return letter;
    }

    char16_t ReadControl() {
        const auto letter = ToUpper(char32_t{Next()});
        if (letter < U'@' || letter > U'_') Fail();
        return static_cast<char16_t>(letter - U'@');
    }

    char16_t ReadNumber(int base, int least, int most) {
        int value = 0;
        int count = 0;
        for (; count < most && _at < _text.size(); ++count, ++_at) {
            const auto unit = _text[_at];
            const int digit = unit >= u'0' && unit <= u'9'   ? unit - u'0'
                              : unit >= u'a' && unit <= u'f' ? unit - u'a' + 10
                              : unit >= u'A' && unit <= u'F' ? unit - u'A' + 10
                                                             : base;
            if (digit >= base) break;
            value = value * base + digit;
        }
        if (count < least) Fail();
        return static_cast<char16_t>(value);
    }

    char16_t Next() {
        if (_at == _text.size()) Fail();
        return _text[_at++];
    }
    [[noreturn]] void Fail() const {
        throw ArgumentException("There is no such escape at position " + std::to_string(_at) + ".");
    }

    std::u16string _text;
    size_t _at = 0;
};

}  // namespace

std::string Unescape(std::string_view text) {
    if (!Contains(text, "\\")) return std::string(text);
    return ToUtf8(EscapeReader(ToUtf16(text)).ReadAll());
}

}  // namespace platform
