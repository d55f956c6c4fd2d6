#include "platform/look/LayoutText.h"

#include "platform/content/ContentFiles.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"

namespace platform {

LayoutText::LayoutText(std::string path, std::string text)
    : path(std::move(path)), text(std::move(text)), lines(this->text) {
    if (lines.Mistake().empty()) {
        root = ReadJson<Value>(this->text);
    } else {
        Log::Warning(this->path + ":" + std::to_string(lines.MistakeLine()) + ": " + lines.Mistake());
    }
}

std::shared_ptr<const LayoutText> LayoutText::At(const std::string& address) {
    static auto& known = *new std::map<std::string, std::shared_ptr<const LayoutText>>;
    const std::string path = address + ".json";
    const auto file = ContentFiles::Read(path);
    if (!file) return nullptr;
    auto& read = known[path];  // the file may have changed: edited, or replaced by a download
    if (!read || read->text != TextOf(*file))
        read =
            std::make_shared<LayoutText>(Path::Combine(Folders::Content(), path), std::string(TextOf(*file)));
    return read;
}

Value Replaced(const Value& value, const LayoutNames& names) {
    if (value.As<std::string>()) {
        constexpr int c_mostNames = 8;  // one may stand for itself
        const Value* known = &value;
        for (int i = 0; i < c_mostNames; ++i) {
            const auto* text = known->As<std::string>();
            const auto next = text && text->starts_with('$') ? names.find(text->substr(1)) : names.end();
            if (next == names.end()) break;
            known = &next->second;
        }
        return *known;
    }
    if (const auto* list = value.As<Value::List>()) {
        Value::List replaced;
        for (const auto& each : *list) replaced.push_back(Replaced(each, names));
        return replaced;
    }
    const auto* map = value.As<PropertyMap>();
    if (!map) return value;
    PropertyMap replaced;
    for (const auto& [key, inner] : *map) replaced[key] = Replaced(inner, names);
    return replaced;
}

}  // namespace platform
