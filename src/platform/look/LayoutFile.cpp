#include "platform/look/LayoutFile.h"

#include <algorithm>

#include "platform/look/LayoutReader.h"
#include "platform/scene/SceneObject.h"

namespace platform {

namespace {

bool ApplyLayout(std::shared_ptr<const LayoutText> file, SceneObject& root) {
    if (!file || !file->lines.Mistake().empty()) return false;
    LayoutReader reader(file);
    if (!file->root.As<PropertyMap>()) return reader.Apply(root), false;
    reader.Apply(root);
    root.Each([&](SceneObject& object) { reader.AddMissingFields(object); });
    return true;
}

}  // namespace

bool ApplyLayout(std::string_view text, const std::string& file, SceneObject& root) {
    return ApplyLayout(std::make_shared<LayoutText>(file, std::string(text)), root);
}

bool ApplyLayoutAt(const std::string& address, SceneObject& root) {
    return ApplyLayout(LayoutText::At(address), root);
}

bool IsLayout(const std::string& address) {
    const auto file = LayoutText::At(address);
    const auto* keys = file ? file->root.As<PropertyMap>() : nullptr;
    return keys &&
           std::ranges::all_of(*keys, [](const auto& entry) { return LayoutReader::IsKey(entry.key); });
}

}  // namespace platform
