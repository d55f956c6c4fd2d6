#include <algorithm>

#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/SceneBase.h"
#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"

namespace game {

namespace {

// Binds a scene into its own container, so that its objects can have it injected.
class SceneBaseInstaller final : public Installer {
public:
    SceneBaseInstaller(Ptr<SceneBase> instance, const Type& sceneType)
        : _sceneBase(std::move(instance)), _sceneType(sceneType) {}
    void InstallBindings() override {
        SceneTypeInfo::InstallBindings(_sceneType, *this, *_sceneBase);
        QueueForInjection(_sceneBase);  // its own members too, whether or not anybody asks for it
    }

private:
    Ptr<SceneBase> _sceneBase;
    const Type& _sceneType;
};

void Mark(CodeBlockObserver* observer, const char* name) {
    if (observer) observer->AddMarker(name);
}

}  // namespace

Ptr<SceneBase> SceneBase::MakeSubScene(const Type& type, const std::optional<EntrySubSceneParam>& param) {
    if (!IsAlive()) throw OperationCanceledException("The scene to enter from was destroyed");
    if (!type.IsCreatable()) return nullptr;
    const auto isThere = [](const auto& scene) { return scene->IsActive(); };  // one that ends makes room
    if (!IsAllowEntrySameSubScene() && std::ranges::any_of(GetSubSceneAll(type), isThere)) return nullptr;

    const auto object = SceneObject::CreateInactive({}, GetSceneObject());
    const auto context = object->AddComponent<SceneContext>();
    const auto scene = Cast<SceneBase>(object->AddComponent(type));
    if (!scene) {
        DestroyNow(object);
        return nullptr;
    }
    context->Add(New<SceneBaseInstaller>(scene, type));
    object->SetName(scene->QuerySceneName(type, param ? param->EntryParam : SceneArgument()));
    scene->_parentScene = this;
    if (param) {
        scene->_entryParam = param->EntryParam;
        scene->_entrySceneFlags = param->Flags;
        scene->_arguments = param->Arguments;
    }
    _subScenes.push_back(scene);
    _subSceneArray.reset();
    for (const auto& installer : scene->Installers()) context->Add(installer);
    object->SetActive(true);
    return scene;
}

std::string SceneBase::TypedEntryName(const Type& type) {
    return "SceneBase.EntrySubScene<" + std::string(type.Name()) + ">";
}

Task<Ptr<SceneBase>> SceneBase::EntrySubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                              Ptr<ISceneTransition> takeOverTransition) {
    return EntrySubScene(type, std::move(param), std::move(takeOverTransition), nullptr,
                         "SceneBase.EntrySubScene " + std::string(type.Name()));
}

Task<Ptr<SceneBase>> SceneBase::EntrySubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                              Ptr<ISceneTransition> takeOverTransition,
                                              std::function<void(SceneBase&)> onCreate,
                                              std::string observedName) {
    const auto subScene = MakeSubScene(type, param);
    if (!subScene) co_return nullptr;
    if (onCreate) onCreate(*subScene);

    CodeBlockObserver observer(std::move(observedName));
    observer.AddData("Type", type.Name());
    const auto flags = subScene->EntrySceneFlags();
    if (takeOverTransition) {
        subScene->SetTakeOverCurrentTransition(takeOverTransition);
    } else if (HasFlag(flags, EntrySceneFlag::TakeOverTransition)) {
        subScene->SetTakeOverCurrentTransition(AbandonCurrentTransition());
    }
    co_await OnCreateSubScene(subScene);
    observer.AddMarker("1-OnCreateSubScene");
    co_await subScene->CallStartScene(
        &observer, flags, [subScene] { return subScene->StartScene(); }, GetContainer());
    observer.AddMarker("2-CallStartScene");
    co_return subScene;
}

EntrySubSceneParam SceneBase::CreateCurrentEntrySubSceneParam() const {
    return EntrySubSceneParam(EntrySceneFlags(), EntryParam(), Arguments());
}

Task<> SceneBase::ExecuteStartScene(EntrySceneFlag flags, Ptr<Container> parent) {
    return CallStartScene(
        nullptr, flags, [this] { return StartScene(); }, std::move(parent));
}

Task<> SceneBase::CallStartScene(CodeBlockObserver* observer, EntrySceneFlag flags, AsyncSceneCall function,
                                 Ptr<Container> parent) {
    CrashReporter::Log(Name() + " CallStartScene");
    Mark(observer, "2-1 Start");
    if (_status != SceneStatus::Initialize) co_return;
    if (!HasFlag(flags, EntrySceneFlag::IgnoreLoadScene)) {
        co_await LoadScene(flags);
        Mark(observer, "2-2 LoadScene");
    }
    const auto context = GetComponent<SceneContext>();
    if (context && !context->IsBuilt()) context->Build(std::move(parent));
    co_await AsyncCallSceneWithTrapException(std::move(function));
    Mark(observer, "2-3 CallScene");
    if (IsActive()) _status = SceneStatus::Run;
    if (HasFlag(flags, EntrySceneFlag::AutoEndTransition) && IsFlag(SceneFlag::TakeOverCurrentTransition)) {
        co_await EndCurrentTransition(true);
        Mark(observer, "2-4 EndCurrentTransition");
    }
    _isValidFpsMeasuring = IsActive();
}

Task<> SceneBase::LoadScene(EntrySceneFlag flags) {
    if (!IsValidLoadSceneName()) co_return;
    Ptr<EngineScene> activeBefore;
    {
        const auto entry = co_await _sceneManagementSemaphore.GetWaitSemaphoreAutoEntry();
        activeBefore = EngineScene::Active();
        const auto loaded = co_await LoadEngineScene(QueryLoadSceneName(), IsLoadSceneSingle());
        if (!loaded) co_return;
        if (!IsAlive()) {  // left while it loaded
            if (!IsLoadSceneSingle()) co_await EngineScene::Unload(loaded);
            throw OperationCanceledException("The scene was destroyed while it loaded");
        }
        _loadedScene = loaded;

        // Installers of the loaded scene bind into this scene's container;
        // other contexts in it are built on that.
        const auto context = GetComponent<SceneContext>();
        for (const auto& root : loaded->Roots()) {
            for (const auto& installer : root->GetComponentsInChildren<IInstaller>()) context->Add(installer);
            if (const auto inner = root->GetComponentInChildren<SceneContext>()) {
                context->WhenBuilt([inner](Container& container) {
                    if (inner && !inner->IsBuilt()) inner->Build(&container);
                });
            }
        }
    }
    if (HasFlag(flags, EntrySceneFlag::KeepActiveScene)) {
        if (activeBefore && activeBefore->IsLoaded()) EngineScene::SetActive(activeBefore);
    } else if (const auto scene = LoadedScene()) {
        EngineScene::SetActive(scene);
    }
}

Task<Ptr<EngineScene>> SceneBase::LoadEngineScene(std::string sceneName, bool single) {
    return EngineScene::Load(std::move(sceneName), single ? LoadSceneMode::Single : LoadSceneMode::Additive);
}

}  // namespace game
