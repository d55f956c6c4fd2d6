#pragma once

#include "framework/core/Singleton.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/scenes/SceneBase.h"

namespace game {

// How the scene manager and the game reach the root scene.
struct IRootScene {
    virtual ~IRootScene() = default;
    virtual bool IsValidScene() const = 0;
    virtual Task<> StartRootScene(std::optional<EntrySceneParam> param) = 0;
    virtual void UpdateRootScene() = 0;
    virtual void LateUpdateRootScene() = 0;
    virtual Task<Ptr<SceneBase>> EntryRootSubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                                   Ptr<ISceneTransition> takeOverTransition) = 0;
    virtual Task<bool> PauseRootScene() = 0;
    virtual Task<bool> ResumeRootScene() = 0;
    virtual void NotificationScene(SceneNotificationType notificationType, const SceneArguments& params) = 0;
    virtual Task<> ExitRootScene(Ptr<ISceneTransition> transition) = 0;
    virtual Task<> ExitRootScene(const Type& transitionType, std::string transitionName) = 0;
    virtual Task<> DestroyRootScene() = 0;
    virtual Task<Ptr<ISceneTransition>> CreateAndStartRootTransition(const Type& transitionType,
                                                                     std::string transitionName) = 0;
};

// The container on which the root scene's is built; the application sets it at its start.
class ApplicationContainer {
public:
    static Ptr<Container> Get();
    static void Set(Ptr<Container> container);
};

// The scene tree's anchor: a lasting object that holds the root scene, and a counted pause of the whole tree.
class SceneTree : public CancellationObject {
public:
    void OnDestroyed() override;

    Ptr<IRootScene> RootInterface() const;  // none when there is no living root
    Ptr<SceneBase> RootScene() const { return _rootScene; }
    virtual std::string RootSceneName() const { return "Scenes"; }
    bool IsSceneStarted() const { return _rootScene && _rootScene->IsStarted(); }
    bool IsPauseScene() const { return _pauseProvider && _pauseProvider->HasEnter(); }
    [[nodiscard]] AutoReleaseHandle AutoReleasePauseScene();

    // The root type implements IRootScene. An existing root ends first.
    Task<Ptr<SceneBase>> CreateRootScene(const Type& rootType,
                                         std::optional<EntrySceneParam> param = std::nullopt);
    Task<> DestroyRootScene();
    Task<Ptr<SceneBase>> EntrySubScene(const Type& type,
                                       std::optional<EntrySubSceneParam> param = std::nullopt,
                                       Ptr<ISceneTransition> transition = nullptr);
    // Covers the screen with the root transition, which the boot scene takes over.
    Task<Ptr<SceneBase>> EntryBootScene(const Type& rootType, const Type& bootType,
                                        const Type& transitionType,
                                        std::optional<EntrySceneParam> rootParam = std::nullopt,
                                        std::optional<EntrySubSceneParam> bootParam = std::nullopt);
    template <class TRoot, class TBoot, class TTransition>
    Task<Ptr<TBoot>> EntryBootScene(std::optional<EntrySceneParam> rootParam = std::nullopt,
                                    std::optional<EntrySubSceneParam> bootParam = std::nullopt) {
        co_return Cast<TBoot>(co_await EntryBootScene(DescribedType<TRoot>(), DescribedType<TBoot>(),
                                                      DescribedType<TTransition>(), std::move(rootParam),
                                                      std::move(bootParam)));
    }

    void UpdateRootScene();
    void LateUpdateRootScene();

private:
    SceneObject& Holder();

    Ptr<SceneObject> _scenes;
    Ptr<IRootScene> _rootInterface;
    Ptr<SceneBase> _rootScene;
    std::shared_ptr<AutoReleaseProvider<>> _pauseProvider;
};

// The application derives its one scene manager: class GameSceneManager : public
// BaseSceneManager<GameSceneManager>.
template <class T>
class BaseSceneManager : public Singleton<T, SceneTree> {};

}  // namespace game
