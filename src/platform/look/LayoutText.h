#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/look/JsonLines.h"
#include "platform/record/Value.h"

namespace platform {

// The text of a layout file, read once for all objects that are made of it.
struct LayoutText {
    LayoutText(std::string path, std::string text);
    // Of the content's file at an address; none when there is no such file.
    static std::shared_ptr<const LayoutText> At(const std::string& address);

    std::string path;  // as warnings name it
    std::string text;
    JsonLines lines;
    Value root;  // null when the text is no JSON
};

// What stands for "$NAME" in a file: those who use a part may replace its colours and files. A name may stand
// for another one.
using LayoutNames = std::map<std::string, Value, std::less<>>;
Value Replaced(const Value& value, const LayoutNames& names);

}  // namespace platform
