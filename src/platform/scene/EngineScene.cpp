/*
 * Keeps the list of scenes and the active one, has registered builders fill new scenes, and ends
 * scenes root by root. The static functions share s_scenes: Create appends to its list and End
 * takes the scene out. Hooks can run in the middle of loading, moving and ending, so loops that
 * end several scenes walk a copy of the list, and state is checked again after hooks.
 */
#include "platform/scene/EngineScene.h"

#include <algorithm>

#include "platform/log/Log.h"
#include "platform/scene/Hook.h"
#include "platform/scene/SceneLoop.h"
#include "platform/scene/Transform.h"
#include "platform/task/Waits.h"

namespace platform {

namespace {

struct LoadedScenes {
    std::vector<Ref<EngineScene>> all;
    Ptr<EngineScene> active;
    Ref<EngineScene> kept;  // holds what survives loads
    std::vector<EngineScene::Builder> builders;
    std::vector<std::string> buildOrder;
    bool isEndingAll = false;
    bool isClosed = false;  // to new objects
};
LoadedScenes s_scenes;

constexpr int c_mostEndings = 10;  // in a row, while the last hooks of objects make new ones

}  // namespace

std::string_view EngineScene::ShortName() const {
    // For "Scenes/OutGame/Home" the last slash is at 14, so the text from 15 on is returned.
    // Without a slash, npos + 1 wraps to 0 and the whole name is returned.
    return std::string_view(_name).substr(_name.rfind('/') + 1);
}

int EngineScene::BuildIndex() const {
    const auto& order = s_scenes.buildOrder;
    const auto place = std::find(order.begin(), order.end(), _name);
    return place == order.end() ? -1 : static_cast<int>(place - order.begin());
}

Ptr<EngineScene> EngineScene::Active() {
    if (s_scenes.active && s_scenes.active->IsLoaded()) return s_scenes.active;
    const auto& all = s_scenes.all;
    // Searches from the back, so the newest loaded scene takes over when the active one has ended.
    // With none left it makes "Untitled", so callers get a scene in any case.
    const auto last =
        std::find_if(all.rbegin(), all.rend(), [](const auto& each) { return each->IsLoaded(); });
    return s_scenes.active = last == all.rend() ? Create("Untitled") : Ptr<EngineScene>(*last);
}

void EngineScene::SetActive(Ptr<EngineScene> scene) {
    if (!scene || !scene->IsLoaded()) throw ArgumentException("Only a loaded scene can be the active one");
    s_scenes.active = scene;
}

const std::vector<Ref<EngineScene>>& EngineScene::All() { return s_scenes.all; }

Ptr<EngineScene> EngineScene::FindByName(std::string_view name) {
    for (const auto& scene : s_scenes.all) {
        if (scene->IsLoaded() && (scene->Name() == name || scene->ShortName() == name)) return scene;
    }
    return nullptr;
}

void EngineScene::AddBuilder(Builder builder) { s_scenes.builders.push_back(std::move(builder)); }
void EngineScene::SetBuildOrder(std::vector<std::string> names) { s_scenes.buildOrder = std::move(names); }

Ptr<EngineScene> EngineScene::Create(std::string name) {
    auto scene = New<EngineScene>(std::move(name));
    s_scenes.all.push_back(scene);
    return scene;
}

Task<Ptr<EngineScene>> EngineScene::Load(std::string name, LoadSceneMode mode) {
    co_await wait::Yield();
    // Copied before Create, so the new scene isn't among those to end, and the references hold the
    // others while End takes them out of the list.
    const auto others = s_scenes.all;
    const auto scene = Create(name);
    if (mode == LoadSceneMode::Single) {
        // Switched before the others end, so objects that their last hooks make land in the new
        // scene.
        s_scenes.active = scene;
        for (const auto& other : others) {
            if (other != s_scenes.kept) other->End();
        }
    }
    const auto active = Active();
    s_scenes.active = scene;  // what the builder makes belongs to the new scene
    try {
        // Stops at the first builder that returns true; one that throws ends up in the handler
        // below, like an unknown name.
        const bool built = std::any_of(s_scenes.builders.begin(), s_scenes.builders.end(),
                                       [&](const auto& build) { return build(name, *scene); });
        if (!built) throw ArgumentException("There is no scene '" + name + "'");
    } catch (...) {
        // Put back before End, so the scene made active for the builder doesn't stay so after an
        // additive load fails.
        s_scenes.active = active;
        scene->End();
        throw;
    }
    s_scenes.active = active;
    // Hooks of the scenes that ended, or of its own objects, may have unloaded it already.
    if (!scene->IsLoaded()) throw OperationCanceledException("The scene '" + name + "' was unloaded");
    co_return scene;
}

Task<Ptr<EngineScene>> EngineScene::Load(int buildIndex, LoadSceneMode mode) {
    // This overload is no coroutine: a bad number throws at the call itself, not when the task is
    // awaited.
    if (buildIndex < 0 || buildIndex >= static_cast<int>(s_scenes.buildOrder.size())) {
        throw ArgumentOutOfRangeException("There is no scene number " + std::to_string(buildIndex));
    }
    return Load(s_scenes.buildOrder[buildIndex], mode);
}

Task<> EngineScene::Unload(Ptr<EngineScene> scene) {
    if (scene && scene->IsLoaded()) scene->End();
    co_await wait::Yield();
}

Task<> EngineScene::Unload(int buildIndex) {
    for (const auto& scene : s_scenes.all) {
        // Returns at once because End changes the list that this loop walks. The test for >= 0
        // matters since scenes outside the build order all have index -1.
        if (scene->BuildIndex() == buildIndex && buildIndex >= 0) return Unload(scene);
    }
    return {};
}

void EngineScene::End() {
    // Cleared first: while the last hooks run, Active passes this scene over and MoveHere refuses
    // to add to it.
    _loaded = false;
    while (!_roots.empty()) DestroyNow(_roots.back());
    MarkDestroyed();
    // Must come before the erase below, which may drop the last other reference to this scene
    // while it is still in use.
    SceneLoop::KeepUntilFrameEnds(Ref<EngineScene>::Share(this));
    std::erase_if(s_scenes.all, [this](const auto& scene) { return scene.Get() == this; });
}

void EngineScene::MoveHere(SceneObject& root) {
    root.SetParent(nullptr);
    if (!_loaded || !root.IsInScene() || root._parent) return;  // hooks may have ended or moved it
    auto self = root.Detach();
    root._scene = this;
    _roots.push_back(std::move(self));
}

void EngineScene::KeepAcrossLoads(SceneObject& object) {
    if (!s_scenes.kept || !s_scenes.kept->IsAlive()) {
        Active();  // the kept objects' scene never becomes the active one by being the only one
        s_scenes.kept = Ref<EngineScene>::Share(Create("Kept"));
        // Create put the scene at the back; this turns {A, B, Kept} into {Kept, A, B}. Active and
        // EndAll go backwards, so they reach it last.
        std::rotate(s_scenes.all.begin(), s_scenes.all.end() - 1, s_scenes.all.end());
    }
    SceneObject* root = &object;
    while (root->_parent) root = root->_parent.Get();
    s_scenes.kept->MoveHere(*root);
}

Ptr<EngineScene> EngineScene::ForNewObjects() { return s_scenes.isClosed ? nullptr : Active(); }

void EngineScene::EndAll() {
    if (std::exchange(s_scenes.isEndingAll, true)) return;
    // Hooks may make objects while scenes end, which can bring a new "Untitled" into the list,
    // hence the rounds. Rounds 0 to 9 allow that; from round 10 on ForNewObjects returns none.
    for (int i = 0; !s_scenes.all.empty(); ++i) {
        s_scenes.isClosed = i >= c_mostEndings;
        const auto scenes = s_scenes.all;
        for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) {
            if ((*scene)->IsLoaded()) (*scene)->End();
        }
    }
    if (s_scenes.isClosed) Log::Warning("Objects that end make new ones without end.");
    s_scenes.isEndingAll = s_scenes.isClosed = false;
    s_scenes.kept.Reset();
    s_scenes.active = nullptr;
    // What runs right now stays in memory until the frame ends.
    if (!HookScope::IsInside()) SceneLoop::DestroyDue();
}

Ptr<SceneObject> FindSceneObject(std::string_view name) {
    const bool fromRoot = name.starts_with('/');
    if (fromRoot) name.remove_prefix(1);
    const auto slash = name.find('/');
    const auto first = name.substr(0, slash);
    // For "/A/B" first is "A" and the rest, "B", is looked up below the object found. The result
    // must be active too.
    const auto finish = [&](const Ptr<SceneObject>& object) -> Ptr<SceneObject> {
        const auto found = slash == std::string_view::npos ? object : object->Find(name.substr(slash + 1));
        return found && found->IsActiveInHierarchy() ? found : nullptr;
    };
    // Goes depth first and skips everything below an inactive object. If an object has the right
    // name but lacks the rest of the path, the search goes on among its children, unless the path
    // began with a slash.
    std::function<Ptr<SceneObject>(const Ref<SceneObject>&)> search =
        [&](const Ref<SceneObject>& object) -> Ptr<SceneObject> {
        if (!object->IsActiveInHierarchy()) return nullptr;
        if (object->Name() == first) {
            if (auto found = finish(object)) return found;
        }
        if (fromRoot) return nullptr;
        for (const auto& child : object->Children()) {
            if (auto found = search(child)) return found;
        }
        return nullptr;
    };
    for (const auto& scene : EngineScene::All()) {
        for (const auto& root : scene->Roots()) {
            if (auto found = search(root)) return found;
        }
    }
    return nullptr;
}

}  // namespace platform
