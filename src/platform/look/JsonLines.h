#pragma once

#include <map>
#include <string>
#include <string_view>

namespace platform {

// Knows on which line of a JSON text each value stands, so that mistakes can be named. Paths:
// "children/2/place".
class JsonLines {
public:
    explicit JsonLines(std::string_view text);

    int Of(std::string path) const;  // of the nearest value around it when it is unknown
    // Where the text is no JSON at all; empty when it is.
    const std::string& Mistake() const { return _mistake; }
    int MistakeLine() const { return _line; }

private:
    bool Value(const std::string& path);
    bool Members(const std::string& path, char end);
    bool Text(std::string& text);
    bool TakeLeaf(size_t length);  // a text, a number or a word
    char Next();                   // the next character that is no blank; 0 at the end
    bool Fail(std::string mistake);

    std::string_view _rest;
    int _line = 1;
    int _depth = 0;
    size_t _roomForPaths;
    std::string _mistake;
    std::map<std::string, int, std::less<>> _lines;
};

}  // namespace platform
