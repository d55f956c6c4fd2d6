/*
 * Keeps one reset action for each registered singleton type and runs those whose event names
 * match. Singletons register when their instance is made and unregister when it is destroyed, so
 * the registry follows the living instances. It also finds or builds the scene object on which a
 * component singleton is placed.
 */
#include "framework/core/Singleton.h"

#include <algorithm>

#include "platform/collection/HashMap.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"

namespace game {

namespace {

struct ResetEntry {
    std::function<void()> action;
    std::vector<std::string> eventNames;
};
struct ResetRegistry {
    std::mutex lock;
    HashMap<const Type*, ResetEntry> entries;
};
ResetRegistry& Registry() {
    static auto* registry = new ResetRegistry;  // singletons end after everything else
    return *registry;
}

void DestroyAndReset(const std::function<bool(const std::vector<std::string>& eventNames)>& isMeant) {
    // The actions are copied under the lock and called after it is released. Each of them ends in
    // Destroy, which unregisters its type and so takes the same lock and changes the map being
    // walked here.
    std::vector<std::function<void()>> actions;
    {
        auto& registry = Registry();
        std::lock_guard guard(registry.lock);
        for (const auto& [type, entry] : registry.entries) {
            if (isMeant(entry.eventNames)) actions.push_back(entry.action);
        }
    }
    for (const auto& action : actions) action();
}

}  // namespace

void SingletonPolicy::AddEvents(const std::vector<std::string>& names) {
    for (const auto& name : names) {
        if (std::find(resetEvents.begin(), resetEvents.end(), name) == resetEvents.end())
            resetEvents.push_back(name);
    }
}

void SingletonHelper::CallEvent_DestroyAndReset(const std::string& eventName) {
    DestroyAndReset(
        [&](const auto& names) { return std::find(names.begin(), names.end(), eventName) != names.end(); });
}
void SingletonHelper::DestroyAndResetAll() {
    DestroyAndReset([](const auto&) { return true; });
}

void SingletonHelper::RegisterEvent_DestroyAndReset(const Type& type, std::function<void()> action,
                                                    std::vector<std::string> eventNames) {
    std::lock_guard guard(Registry().lock);
    // A type has one entry, so AdditionalEvent_DestroyAndReset passes its declared names along
    // with the added ones.
    Registry().entries.Set(&type, {std::move(action), std::move(eventNames)});
}

void SingletonHelper::UnregisterEvent_DestroyAndReset(const Type& type) {
    std::lock_guard guard(Registry().lock);
    Registry().entries.Remove(&type);
}

Ptr<SceneObject> detail::SingletonSceneObject(const Type& type) {
    if (SceneLoop::IsQuitting()) return nullptr;
    auto place = FindSceneObject("/Singleton");
    if (!place) {
        place = SceneObject::Create("Singleton");
        EngineScene::KeepAcrossLoads(*place);
    }
    // "game::ui::AtlasManager" lies on AtlasManager below ui below game.
    std::string_view rest = type.FullName();
    // Each round takes one name and goes a level down: "game" leaves "ui::AtlasManager" as the
    // rest. Levels that exist are reused, so types of one namespace share their parents. The last
    // name has no "::" after it, which empties the rest.
    while (!rest.empty()) {
        const auto end = rest.find("::");
        const std::string name(rest.substr(0, end));
        const auto found = place->Find(name);
        place = found ? found : SceneObject::Create(name, place);
        rest = end == std::string_view::npos ? std::string_view() : rest.substr(end + 2);
    }
    return place;
}

}  // namespace game
