#include "framework/core/ComponentCache.h"

namespace game::detail {

Ptr<SceneObject> FindCacheStart(const SceneTarget& from, std::string_view name, ComponentCacheFlag flags) {
    const auto has = [flags](ComponentCacheFlag flag) {
        return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
    };
    if (name.empty() || (has(ComponentCacheFlag::FindSelf) && from->Name() == name)) return from.Get();
    if (has(ComponentCacheFlag::FindDeepChild)) return FindDeepChild(from, name);
    if (has(ComponentCacheFlag::FindDeepParent)) return FindDeepParent(from, name);
    return from->Find(name);
}

}  // namespace game::detail
