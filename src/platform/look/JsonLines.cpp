#include "platform/look/JsonLines.h"

#include <cctype>

#include "platform/record/Json.h"
#include "platform/record/Value.h"

namespace platform {

namespace {
constexpr int c_deepest = 100;
// Paths repeat the names above a value, so a few long names could fill the memory.
constexpr size_t c_pathRoom = 64;  // for each character of the text
}  // namespace

JsonLines::JsonLines(std::string_view text) : _rest(text), _roomForPaths((text.size() + 1000) * c_pathRoom) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(byteOrderMark)) _rest.remove_prefix(byteOrderMark.size());
    if (Value("") && (Next() != 0 || !_rest.empty())) Fail("something follows the end");
}

int JsonLines::Of(std::string path) const {
    while (true) {
        if (const auto found = _lines.find(path); found != _lines.end()) return found->second;
        const auto slash = path.rfind('/');
        if (path.empty()) return 1;
        path.resize(slash == std::string::npos ? 0 : slash);
    }
}

char JsonLines::Next() {
    while (!_rest.empty() && std::string_view(" \t\r\n").find(_rest.front()) != std::string_view::npos) {
        _line += _rest.front() == '\n';
        _rest.remove_prefix(1);
    }
    return _rest.empty() ? 0 : _rest.front();
}

bool JsonLines::Fail(std::string mistake) {
    if (_mistake.empty()) _mistake = std::move(mistake);
    return false;
}

bool JsonLines::Text(std::string& text) {
    if (Next() != '"') return Fail("a name in quotation marks is missing");
    size_t end = 1;
    while (end < _rest.size() && _rest[end] != '"' && _rest[end] != '\n') end += _rest[end] == '\\' ? 2 : 1;
    if (end >= _rest.size() || _rest[end] != '"') return Fail("a closing quotation mark is missing");
    text = _rest.substr(1, end - 1);
    return TakeLeaf(end + 1);
}

bool JsonLines::TakeLeaf(size_t length) {
    try {
        ReadJson<platform::Value>(_rest.substr(0, length));
    } catch (const JsonException& error) {
        return Fail(error.Message());
    }
    _rest.remove_prefix(length);
    return true;
}

bool JsonLines::Members(const std::string& path, char end) {
    _rest.remove_prefix(1);
    for (int i = 0; Next() != end; ++i) {
        std::string key = std::to_string(i);
        if (end == '}') {
            if (!Text(key)) return false;
            if (Next() != ':') return Fail("a colon is missing after \"" + key + "\"");
            _rest.remove_prefix(1);
        }
        if (!Value(path.empty() ? key : path + "/" + key)) return false;
        if (Next() != ',' && Next() != end) return Fail("a comma is missing");
        if (Next() == ',') _rest.remove_prefix(1);
    }
    _rest.remove_prefix(1);
    return true;
}

bool JsonLines::Value(const std::string& path) {
    const char first = Next();
    if (path.size() > _roomForPaths) return Fail("the names around this are too long");
    _roomForPaths -= path.size();
    _lines.emplace(path, _line);
    if (first == 0) return Fail("the text ends too early");
    if (first == '"') {
        std::string text;
        return Text(text);
    }
    if (first == '{' || first == '[') {
        if (++_depth > c_deepest) return Fail("too many brackets inside each other");
        const bool isRead = Members(path, first == '{' ? '}' : ']');
        --_depth;
        return isRead;
    }
    size_t end = 0;
    while (end < _rest.size() && (std::isalnum(uint8_t(_rest[end])) ||
                                  std::string_view("+-.").find(_rest[end]) != std::string_view::npos))
        ++end;
    if (end == 0) return Fail(std::string("'") + first + "' begins no value");
    return TakeLeaf(end);
}

}  // namespace platform
