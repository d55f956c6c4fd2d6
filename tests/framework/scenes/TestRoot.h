#pragma once

#include "framework/scenes/BaseSceneManager.h"
#include "platform/scene/EngineScene.h"

namespace game {

// Makes a scene class the root of a test's scene tree. It also makes the transitions, each on an object of
// its name.
template <class Scene>
class TestRoot : public Implements<Scene, IRootScene, ISceneTransitionFactory> {
public:
    bool IsValidScene() const override { return this->IsAlive(); }
    Task<> StartRootScene(std::optional<EntrySceneParam> param) override {
        return this->ExecuteStartScene(param ? param->Flags : EntrySceneFlag::_Default, nullptr);
    }
    void UpdateRootScene() override { this->ExecuteUpdateScene(); }
    void LateUpdateRootScene() override { this->ExecuteLateUpdateScene(); }
    Task<Ptr<SceneBase>> EntryRootSubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                           Ptr<ISceneTransition> transition) override {
        return this->EntrySubScene(type, std::move(param), std::move(transition));
    }
    Task<bool> PauseRootScene() override { return this->PauseAll(); }
    Task<bool> ResumeRootScene() override { return this->ResumeAll(); }
    void NotificationScene(SceneNotificationType type, const SceneArguments& params) override {
        this->ExecuteNotification(type, params);
    }
    Task<> ExitRootScene(Ptr<ISceneTransition> transition) override { return this->Exit({}, transition); }
    Task<> ExitRootScene(const Type& type, std::string name) override { return this->Exit(type, name); }
    Task<> DestroyRootScene() override {
        this->DestroyCurrentTransitionSceneAll();
        return this->Exit();
    }
    Task<Ptr<ISceneTransition>> CreateAndStartRootTransition(const Type& type, std::string name) override {
        return this->CreateAndStartTransition(type, name);
    }
    Task<Ptr<ISceneTransition>> CreateTransition(const Type& type, Ptr<SceneBase>,
                                                 std::string name) override {
        const auto object = SceneObject::Create(name.empty() ? "curtain" : name);
        EngineScene::KeepAcrossLoads(*object);
        co_return Cast<ISceneTransition>(object->AddComponent(type));
    }

protected:
    Ptr<ISceneTransitionFactory> QuerySceneTransitionFactory(SceneBase&) override { return this; }
};

}  // namespace game
