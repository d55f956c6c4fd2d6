#include "platform/container/SceneContext.h"

#include <algorithm>

#include "platform/container/Container.h"

namespace platform {

void SceneKernel::Attach(SceneObject& sceneObject, Container& container) {
    auto kernel = std::make_unique<Kernel>(container);
    const auto component = sceneObject.AddComponent<SceneKernel>();
    component->_kernel = std::move(kernel);
    component->EnsureCreated();  // or an object that was never shown would end without disposing anything
}

void SceneKernel::OnStarted() { _kernel->Initialize(); }
void SceneKernel::OnUpdate() { _kernel->Tick(); }
void SceneKernel::OnLateUpdate() { _kernel->LateTick(); }
void SceneKernel::OnDestroyed() { _kernel->Dispose(); }

void SceneContext::Add(const Ptr<IInstaller>& installer) {
    if (std::find(_installers.begin(), _installers.end(), installer) != _installers.end()) return;
    const auto rank = [](const auto& i) { return Cast<Component>(i) ? 2 : Cast<AssetInstaller>(i) ? 1 : 0; };
    const auto place = std::find_if(_installers.begin(), _installers.end(),
                                    [&](const auto& other) { return rank(other) > rank(installer); });
    _installers.insert(place, Ref<IInstaller>::Share(installer));
}

void SceneContext::Build(Ptr<Container> parent) {
    if (IsBuilt()) throw InvalidOperationException("The context of '" + Name() + "' is built already");
    EnsureCreated();
    _container = New<Container>(Name(), std::move(parent));
    _container->SetScenePlace(GetSceneObject());

    for (const auto& installer : std::exchange(_installers, {})) _container->Install(installer);

    _container->ResolveRoots();
    for (const auto& action : std::exchange(_whenBuilt, {})) action(*_container);
    SceneKernel::Attach(*GetSceneObject(), *_container);
}

void SceneContext::OnDestroyed() { _container.Reset(); }

}  // namespace platform
