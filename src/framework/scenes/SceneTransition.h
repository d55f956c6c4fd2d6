#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace platform {
class Animator;
}

namespace game {

class SceneBase;

// Covers a change of scenes on the screen. The scene that drives the change tells it every step and waits for
// it.
struct ISceneTransition {
    virtual ~ISceneTransition() = default;
    virtual void OnTransition_Create(SceneBase& scene) = 0;
    virtual Task<> OnTransition_Begin(Ptr<SceneBase> scene) = 0;
    virtual Task<> OnTransition_PreRemoveSubScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PostRemoveSubScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PreDestoryScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PostDestoryScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PreUnloadScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PostUnloadScene(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PreEndNotification(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_PostEndNotification(Ptr<SceneBase> scene) { return {}; }
    virtual Task<> OnTransition_End(Ptr<SceneBase> scene) = 0;
    virtual void OnTransition_Destroy(SceneBase& scene) = 0;
    virtual Ptr<Animator> QueryTransitionAnimator() { return nullptr; }  // that plays it, if one does
};

// Makes transitions of a type by their name; none when there is none.
struct ISceneTransitionFactory {
    virtual ~ISceneTransitionFactory() = default;
    virtual Task<Ptr<ISceneTransition>> CreateTransition(const Type& transitionType, Ptr<SceneBase> scene,
                                                         std::string transitionName) = 0;
};

}  // namespace game
