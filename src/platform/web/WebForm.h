#pragma once

#include <string>
#include <string_view>

namespace platform {

// Named fields in the form that web pages send: "name=value&other=value", escaped.
class WebForm {
public:
    static constexpr const char* ContentType = "application/x-www-form-urlencoded";

    void AddField(std::string_view name, std::string_view value);
    void AddField(std::string_view name, int value) { AddField(name, std::to_string(value)); }

    const std::string& Data() const { return _data; }

private:
    std::string _data;
};

}  // namespace platform
