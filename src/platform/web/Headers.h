#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

// Header lines in their order. Names keep their spelling and are found without regard to case.
class Headers {
public:
    using Line = std::pair<std::string, std::string>;

    Headers() = default;
    Headers(std::initializer_list<Line> lines) : _lines(lines) {}

    const std::string* Find(std::string_view name) const;
    bool Contains(std::string_view name) const { return Find(name) != nullptr; }
    void Set(std::string_view name, std::string value);          // replaces an earlier line
    void Append(std::string_view name, std::string_view value);  // joins a repeated line with ", "
    void Clear() { _lines.clear(); }

    bool IsEmpty() const { return _lines.empty(); }
    size_t Count() const { return _lines.size(); }
    auto begin() const { return _lines.begin(); }
    auto end() const { return _lines.end(); }
    bool operator==(const Headers&) const = default;

private:
    std::vector<Line> _lines;
};

}  // namespace platform
