#pragma once

#include <functional>

#include "platform/scene/SceneObject.h"
#include "platform/task/Task.h"

namespace platform {

enum class LoadSceneMode { Single, Additive };

// A set of root objects that is loaded and unloaded together. Scenes lie beside each other; new objects go to
// the active one.
class EngineScene final : public Object {
public:
    explicit EngineScene(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }  // "Scenes/OutGame/Home"
    std::string_view ShortName() const;                // "Home"
    bool IsLoaded() const { return IsAlive() && _loaded; }
    int BuildIndex() const;  // -1 for one that can't be loaded by number
    const std::vector<Ref<SceneObject>>& Roots() const { return _roots; }

    static Ptr<EngineScene> Active();
    static void SetActive(Ptr<EngineScene> scene);
    static const std::vector<Ref<EngineScene>>& All();
    static Ptr<EngineScene> FindByName(std::string_view fullOrShortName);  // none when not loaded

    // Fills a scene with its objects; false when there is nothing of that name. The first one that can does
    // it.
    using Builder = std::function<bool(const std::string& name, EngineScene& scene)>;
    static void AddBuilder(Builder builder);
    // The names that can be loaded by number.
    static void SetBuildOrder(std::vector<std::string> names);

    // Takes at least one frame. Single ends all other scenes, but for objects that are kept across loads.
    static Task<Ptr<EngineScene>> Load(std::string name, LoadSceneMode mode = LoadSceneMode::Single);
    static Task<Ptr<EngineScene>> Load(int buildIndex, LoadSceneMode mode = LoadSceneMode::Single);
    static Ptr<EngineScene> Create(std::string name);
    static Task<> Unload(Ptr<EngineScene> scene);
    static Task<> Unload(int buildIndex);  // nothing when it isn't loaded
    void MoveHere(SceneObject& root);
    static void KeepAcrossLoads(SceneObject& object);

    // Ends everything at once; for the end of the program and between tests. A hook that asks for it while it
    // goes on has it when it returns to its caller.
    static void EndAll();

private:
    friend class SceneObject;
    void End();
    static Ptr<EngineScene> ForNewObjects();  // none when everything ends and hooks go on making more

    std::string _name;
    std::vector<Ref<SceneObject>> _roots;
    bool _loaded = true;
};

// Searches over all loaded scenes.
// Active ones; "/Name" and "/A/B" begin at the roots.
Ptr<SceneObject> FindSceneObject(std::string_view name);

template <class T>
Ptr<T> FindFirst(bool includeInactive = false) {
    for (const auto& scene : EngineScene::All()) {
        for (const auto& root : scene->Roots()) {
            if (auto found = root->GetComponentInChildren<T>(includeInactive)) return found;
        }
    }
    return nullptr;
}
template <class T>
std::vector<Ptr<T>> FindAll(bool includeInactive = false) {
    std::vector<Ptr<T>> all;
    for (const auto& scene : EngineScene::All()) {
        for (const auto& root : scene->Roots()) root->CollectInChildren(all, includeInactive);
    }
    return all;
}

}  // namespace platform
