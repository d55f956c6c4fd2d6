/*
 * Maps each source to the set of objects that use it: the Ref in the key holds the source, while
 * the Ptr entries don't hold its users. OnUpdate clears out what has ended.
 */
#include "framework/core/AssociateManager.h"

namespace game {

bool AssociateManager::AssociateEngineObject(Ref<Object> source, const Ptr<Object>& reference) {
    return _engineObjects[std::move(source)].insert(reference).second;
}

bool AssociateManager::UnassociateEngineObject(const Ptr<Object>& source, const Ptr<Object>& reference) {
    const auto found = _engineObjects.find(Ref<Object>::Share(source));
    return found != _engineObjects.end() && found->second.erase(reference) > 0;
}

void AssociateManager::OnUpdate() {
    for (auto& [source, references] : _engineObjects) {
        std::erase_if(references, [](const auto& reference) { return !reference; });
    }
    // Comes after the loop, so a source whose last user has just been dropped goes in the same
    // pass.
    std::erase_if(_engineObjects, [](const auto& entry) { return !entry.first || entry.second.empty(); });
}

}  // namespace game
