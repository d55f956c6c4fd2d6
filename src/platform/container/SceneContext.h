#pragma once

#include <memory>

#include "platform/container/Installer.h"
#include "platform/container/Kernel.h"
#include "platform/scene/Component.h"

namespace platform {

// Drives a container's objects for as long as its scene object lives.
class SceneKernel final : public Component {
public:
    static void Attach(SceneObject& sceneObject, Container& container);

protected:
    void OnStarted() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    std::unique_ptr<Kernel> _kernel;
};

// Gives a scene object a container of its own, which ends with it.
class SceneContext final : public Component {
public:
    // What runs when the context is built: plain installers first, then asset installers, then those that are
    // components, each kind in the order of adding. One that is added twice runs once.
    void Add(const Ptr<IInstaller>& installer);

    // Runs the installers, makes what is bound as eager, tells those who wait and starts the kernel.
    void Build(Ptr<Container> parent);
    bool IsBuilt() const { return static_cast<bool>(_container); }
    Ptr<Container> GetContainer() const { return _container; }
    void WhenBuilt(std::function<void(Container&)> action) { _whenBuilt.push_back(std::move(action)); }

protected:
    void OnDestroyed() override;

private:
    Ref<Container> _container;
    std::vector<Ref<IInstaller>> _installers;
    std::vector<std::function<void(Container&)>> _whenBuilt;
};

}  // namespace platform
