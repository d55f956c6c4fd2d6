#include "ui/viewkit/RZUIViewBundle.h"

#include "framework/core/DebugLog.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

static constexpr const char* c_root = "Prefabs/UI/OutGame/";
static const Template<CanvasGroup> s_baseUI{"Prefabs/UI/OutGame/BaseUI"};
static const Template<CanvasGroup> s_container{"Prefabs/UI/OutGame/UICrossDissolveContainerView"};

// Repository

Task<> RZUIViewRepository::Load(std::string rootPath, CancellationToken) {
    _components.clear();
    std::vector<Task<>> loads;
    for (const char* name : {"BaseUI", "UICrossDissolveContainerView"})
        loads.push_back(LoadView(rootPath + name));
    co_await wait::All(std::move(loads));
}

Task<> RZUIViewRepository::LoadView(std::string path) {
    auto view = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        assets::ResourceLoadSourceType::Resources, path);
    DEBUG_PRINT(Message, "UI", "UIViewBundle.Load : {0}", path);
    if (view) _components.push_back(std::move(view));
}

assets::ResourceContentRef<SceneObject> RZUIViewRepository::Find(std::string_view name) const {
    for (const auto& component : _components) {
        if (component->IsValid() && component->Name() == name) return component;
    }
    return nullptr;
}

// Bundle

RZUIViewBundle& RZUIViewBundle::Main() {
    static auto* main = new RZUIViewBundle;  // outlives every view
    return *main;
}

Task<> RZUIViewBundle::Load(CancellationToken cancellationToken) {
    _repository = New<RZUIViewRepository>();
    return _repository->Load(c_root, std::move(cancellationToken));
}

Ptr<SceneObject> RZUIViewBundle::FindView(std::string_view name) const {
    const auto view = _repository ? _repository->Find(name) : nullptr;
    return view ? view->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
}

Ptr<SceneObject> RZUIViewBundle::InstantiateView(std::string_view name, Ptr<SceneObject> parent) const {
    const auto view = _repository ? _repository->Find(name) : nullptr;
    if (!view) throw Exception("UIViewAsset : " + std::string(name) + " is not found.");
    return view->Instantiate(std::move(parent), assets::HolderCollectionType::NoCollection);
}

}  // namespace game::ui
