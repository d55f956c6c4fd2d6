#pragma once

#include <memory>

#include "framework/async/Cancellation.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/pooling/AutoReleaseKeyProvider.h"
#include "framework/scenes/SceneTransition.h"
#include "framework/scenes/SceneTypes.h"
#include "platform/container/Installer.h"
#include "platform/container/SceneContext.h"

namespace platform {
class EngineScene;
}

namespace game {

class CodeBlockObserver;

// Every scene of the game and every page that runs as a sub-scene. Scenes form a tree; each is a component on
// an object of its own with a container of its own, and its parent drives its life: start, updates, pauses,
// exit. A sub-scene's class is registered in its source file: static const SceneType<TitleScene> s_type;
class SceneBase : public CancellationComponent {
public:
    // The list of sub-scenes at one moment.
    class SubScenes {
    public:
        explicit SubScenes(std::vector<Ptr<SceneBase>> scenes)
            : _scenes(std::make_shared<const std::vector<Ptr<SceneBase>>>(std::move(scenes))) {}
        auto begin() const { return _scenes->begin(); }
        auto end() const { return _scenes->end(); }

    private:
        std::shared_ptr<const std::vector<Ptr<SceneBase>>> _scenes;
    };
    using SceneCall = std::function<void()>;
    using AsyncSceneCall = std::function<Task<>()>;

    SceneBase();

    // Handlers of what trapping scenes trap; without one it is dropped.
    static ExceptionDelegateType& ExceptionDelegate();
    static int NotificationNestMax;

    SceneStatus Status() const { return _status; }
    bool IsPause() const { return _status == SceneStatus::Pause || _status == SceneStatus::PauseAll; }
    bool IsPauseAll() const { return _status == SceneStatus::PauseAll; }
    bool IsActive() const { return _status < SceneStatus::End; }
    bool IsStarted() const { return _status != SceneStatus::Initialize; }
    bool IsRuning() const { return _status == SceneStatus::Run; }
    EndStatus ResultEndStatus() const { return _resultEndStatus; }
    const SceneArgument& ResultParam() const { return _resultParam; }
    void SetResultParam(SceneArgument result) { _resultParam = std::move(result); }
    const SceneArguments& Arguments() const { return _arguments; }
    virtual const SceneArgument& EntryParam() const { return _entryParam; }
    virtual EntrySceneFlag EntrySceneFlags() const { return _entrySceneFlags; }
    Ptr<Container> GetContainer() const;

    bool IsFlag(SceneFlag flags) const { return (_flags & static_cast<int>(flags)) != 0; }
    void SetFlags(SceneFlag flags, bool value);
    [[nodiscard]] AutoReleaseHandle AutoReleaseFlag(SceneFlag flags);

    // The tree. Walks go over the list as it was when they began.
    Ptr<SceneBase> ParentScene() const { return _parentScene; }
    SubScenes GetSubScenes() const;
    std::vector<Ptr<SceneBase>> EnumerateSceneAll() const;  // depth first, this one included
    std::vector<Ptr<SceneBase>> EnumerateSubSceneAll() const;
    Ptr<SceneBase> GetSubScene(const Type& type, bool inheritance = false) const;
    std::vector<Ptr<SceneBase>> GetSubSceneAll(const Type& type, bool inheritance = false) const;
    template <class T>
    Ptr<T> GetSubScene(bool inheritance = false) const {
        return Cast<T>(GetSubScene(DescribedType<T>(), inheritance));
    }

    // Entry. None when the type is no scene or is there already.
    Task<Ptr<SceneBase>> EntrySubScene(const Type& type,
                                       std::optional<EntrySubSceneParam> param = std::nullopt,
                                       Ptr<ISceneTransition> takeOverTransition = nullptr);
    template <class T>
    Task<Ptr<T>> EntrySubScene(std::optional<EntrySubSceneParam> param = std::nullopt,
                               Ptr<ISceneTransition> takeOverTransition = nullptr,
                               std::function<void(T&)> onCreate = nullptr);
    EntrySubSceneParam CreateCurrentEntrySubSceneParam() const;
    virtual Task<> ExecuteStartScene(EntrySceneFlag flags, Ptr<Container> parent);

    // Once a frame, from the root down.
    virtual void ExecuteUpdateScene(UpdateSceneFlag flags = UpdateSceneFlag::None);
    virtual void ExecuteLateUpdateScene(UpdateSceneFlag flags = UpdateSceneFlag::None);
    virtual void ExecuteNotification(SceneNotificationType notificationType, const SceneArguments& params);

    // Pause stops this scene's own callbacks, PauseAll those of everything below it as well. False when the
    // status doesn't allow it.
    Task<bool> Pause();
    Task<bool> PauseAll();
    Task<bool> Resume();
    Task<bool> ResumeAll();
    void PauseForget() { Pause().Forget(); }
    void PauseAllForget() { PauseAll().Forget(); }
    void ResumeForget() { Resume().Forget(); }
    void ResumeAllForget() { ResumeAll().Forget(); }

    // The end, with everything below it. It goes on for frames after the scene object is gone.
    Task<> Exit(SceneArgument resultParam = {}, Ptr<ISceneTransition> transition = nullptr);
    Task<> Exit(const Type& transitionType, std::string transitionName = {}, SceneArgument resultParam = {});
    void ExitForget(SceneArgument resultParam = {}, Ptr<ISceneTransition> transition = nullptr) {
        Exit(std::move(resultParam), std::move(transition)).Forget();
    }

    // Leaves one sub-scene and enters another under a transition of this scene. entryEnd runs before the
    // transition ends.
    template <class T>
    Task<Ptr<T>> ChangeSubScene(const Type& transitionType, Ptr<SceneBase> currentSubScene,
                                std::optional<EntrySubSceneParam> param = std::nullopt,
                                std::string transitionName = {}, SceneCall entryEnd = nullptr);
    template <class T>
    Task<Ptr<T>> ChangeSubScene(Ptr<SceneBase> currentSubScene,
                                std::optional<EntrySubSceneParam> param = std::nullopt,
                                Ptr<ISceneTransition> transition = nullptr, SceneCall entryEnd = nullptr);

    // The transition that the scene holds at the moment.
    Ptr<ISceneTransition> CurrentTransition() const { return _currentTransition; }
    bool IsTransitionEnded() const { return _isTransitionEnded; }
    Task<Ptr<ISceneTransition>> CreateTransition(const Type& transitionType, std::string transitionName = {});
    // Also covers the screen, before anybody holds it.
    Task<Ptr<ISceneTransition>> CreateAndStartTransition(const Type& transitionType,
                                                         std::string transitionName = {});
    void SetCurrentTransition(Ptr<ISceneTransition> transition);
    void SetTakeOverCurrentTransition(Ptr<ISceneTransition> transition);
    Ptr<ISceneTransition> AbandonCurrentTransition();
    void ClearCurrentTransition() { SetCurrentTransition(nullptr); }
    bool DestroyCurrentTransition();
    void DestroyCurrentTransitionSceneAll();
    Task<bool> EndCurrentTransition(bool destroyTransition = true);
    virtual Ptr<ISceneTransitionFactory> QuerySceneTransitionFactory(SceneBase& scene);

    // The engine scene that belongs to this scene; none when it names none or it isn't loaded.
    Ptr<EngineScene> LoadedScene() const;
    bool IsValidLoadedScene() const { return static_cast<bool>(LoadedScene()); }
    void MoveSceneObject(SceneObject& object);

protected:
    // What a scene states about itself.
    virtual std::vector<Ref<IInstaller>> Installers() { return {}; }
    virtual bool IsEnableSceneTrapException() const { return false; }
    virtual bool IsAllowEntrySameSubScene() const { return false; }
    virtual std::string LoadSceneName() const { return {}; }
    virtual std::string QueryLoadSceneName() const { return LoadSceneName(); }
    virtual bool IsValidLoadSceneName() const { return !LoadSceneName().empty(); }
    virtual SceneIgnorePauseType IgnorePauseType() const { return SceneIgnorePauseType::None; }
    virtual bool IsLoadSceneSingle() const { return false; }
    virtual bool DoNotUnloadScene() const { return false; }
    virtual bool IsMeasureFpsInThisScene() const { return true; }
    virtual std::string QuerySceneName(const Type& type, const SceneArgument& entryParam) const;

    // What it does at the steps of its life.
    virtual Task<> StartScene() { return {}; }
    virtual void UpdateScene();  // samples the frame rate
    virtual void LateUpdateScene() {}
    virtual Task<> PauseScene() { return {}; }
    virtual Task<> ResumeScene() { return {}; }
    virtual Task<> DestroyScene(DestroySceneType type) { return {}; }
    virtual void ExceptionScene(const std::exception_ptr& e);
    virtual void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) {}
    virtual Task<> OnCreateTransition(Ptr<ISceneTransition> transition) { return {}; }
    virtual Task<> OnCreateSubScene(Ptr<SceneBase> subScene) { return {}; }
    virtual Task<> EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                                     SceneArgument resultParam) {
        return {};
    }

    virtual Task<> CallStartScene(CodeBlockObserver* codeBlockObserver, EntrySceneFlag flags,
                                  AsyncSceneCall function, Ptr<Container> parent);
    virtual Task<Ptr<EngineScene>> LoadEngineScene(std::string sceneName, bool single);
    virtual Task<> UnloadEngineScene();
    virtual bool CheckCallableUpdateScene(UpdateSceneFlag flags) const;
    virtual void UpdateAllSubScene(UpdateSceneFlag flags);
    virtual void LateUpdateAllScene(UpdateSceneFlag flags);
    virtual void ExecuteNotificationAllSubScene(SceneNotificationType notificationType,
                                                const SceneArguments& params);

    // For callers that only have a declaration of the scene. Without a type the transition that is given.
    Task<Ptr<SceneBase>> ChangeSubScene(const Type& type, Ptr<SceneBase> currentSubScene,
                                        std::optional<EntrySubSceneParam> param, const Type* transitionType,
                                        std::string transitionName, Ptr<ISceneTransition> transition,
                                        SceneCall entryEnd);

    void CallSceneWithTrapException(const SceneCall& function);
    Task<> AsyncCallSceneWithTrapException(AsyncSceneCall function);
    void SetStatus(SceneStatus status) { _status = status; }
    Task<> ExitWithEndStatus(EndStatus endStatus, SceneArgument resultParam, bool withTransition);

    void OnDestroyed() override;

private:
    friend class SceneTree;

    Task<Ptr<SceneBase>> EntrySubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                       Ptr<ISceneTransition> takeOverTransition,
                                       std::function<void(SceneBase&)> onCreate, std::string observedName);
    static std::string TypedEntryName(const Type& type);
    Ptr<SceneBase> MakeSubScene(const Type& type, const std::optional<EntrySubSceneParam>& param);
    void RemoveSubScene(const SceneBase& subScene);
    Task<> LoadScene(EntrySceneFlag flags);
    Task<> UnloadScene();
    Task<bool> ChangePause(bool allowed, std::optional<SceneStatus> before, SceneNotificationType first,
                           AsyncSceneCall callback);
    Task<> RemoveSubScenes();
    Task<> DestroyRemove(Ptr<ISceneTransition> transition);
    Task<> RemoveAndEndNotification();
    void ExitFromDestroy(EndStatus endStatus);
    Task<> EndFromDestroy();
    void RecordFrameRate();
    Task<> DestroyTransitionAfter(Task<> exit);
    Task<> AnnounceTransition(Ptr<ISceneTransition> transition);
    Task<> DestroyedOnFailure(Ptr<ISceneTransition> transition, Task<> step);
    Task<Ptr<SceneBase>> ReplaceSubScene(Ptr<SceneBase> currentSubScene, const Type& type,
                                         std::optional<EntrySubSceneParam> param);
    void CoverWith(Ptr<ISceneTransition> transition);
    Task<> PrepareTransition(const Type* transitionType, std::string transitionName,
                             Ptr<ISceneTransition> transition);
    Task<Ptr<SceneBase>> ReplaceUnderTransition(Task<> prepared, Ptr<SceneBase> currentSubScene,
                                                const Type& type, std::optional<EntrySubSceneParam> param,
                                                SceneCall entryEnd);

    int _flags = 0;
    std::shared_ptr<AutoReleaseFlagProvider<SceneFlag>> _flagProvider;
    std::vector<Ptr<SceneBase>> _subScenes;
    mutable std::optional<SubScenes> _subSceneArray;  // made anew after a change
    Ptr<SceneBase> _parentScene;
    EndStatus _resultEndStatus = EndStatus::None;
    SceneArgument _resultParam;
    SceneArguments _arguments;
    SceneArgument _entryParam;
    EntrySceneFlag _entrySceneFlags = EntrySceneFlag::_Default;
    SceneStatus _status = SceneStatus::Initialize;
    bool _isTransitionEnded = false;
    Ptr<ISceneTransition> _currentTransition;
    Semaphore _sceneManagementSemaphore{1};  // loading and unloading of the engine scene wait for each other
    mutable Ptr<EngineScene> _loadedScene;
    int _runningExitCount = 0;
    int _runningChangeCount = 0;
    int _notificationNestCount = 0;

    // Of the frames sampled while the scene runs.
    double _elapsedTime = 0;
    int64_t _frameCount = 0;
    int64_t _passFrames = 0;
    bool _isValidFpsMeasuring = false;
};

// Makes a scene class known: it can be entered by its type, and its interfaces are bound in its own
// container.
class SceneTypeInfo {
public:
    using Bind = void (*)(Binder& binder, SceneBase& scene);
    static void InstallBindings(const Type& type, Binder& binder, SceneBase& scene);

protected:
    SceneTypeInfo(const Type& type, Bind bind);
};
template <class T>
class SceneType : SceneTypeInfo {
public:
    SceneType()
        : SceneTypeInfo(DescribedType<T>(), [](Binder& binder, SceneBase& scene) {
              binder.BindWithInterfaces<T>().Instance(Ptr<T>(static_cast<T*>(&scene))).IfNotBound();
          }) {}
};

template <class T>
Task<Ptr<T>> SceneBase::EntrySubScene(std::optional<EntrySubSceneParam> param,
                                      Ptr<ISceneTransition> takeOverTransition,
                                      std::function<void(T&)> onCreate) {
    std::function<void(SceneBase&)> created;
    if (onCreate) created = [onCreate](SceneBase& scene) { onCreate(static_cast<T&>(scene)); };
    const auto& type = DescribedType<T>();
    co_return Cast<T>(co_await EntrySubScene(type, std::move(param), std::move(takeOverTransition),
                                             std::move(created), TypedEntryName(type)));
}

template <class T>
Task<Ptr<T>> SceneBase::ChangeSubScene(const Type& transitionType, Ptr<SceneBase> currentSubScene,
                                       std::optional<EntrySubSceneParam> param, std::string transitionName,
                                       SceneCall entryEnd) {
    co_return Cast<T>(co_await ChangeSubScene(DescribedType<T>(), std::move(currentSubScene),
                                              std::move(param), &transitionType, std::move(transitionName),
                                              nullptr, std::move(entryEnd)));
}
template <class T>
Task<Ptr<T>> SceneBase::ChangeSubScene(Ptr<SceneBase> currentSubScene,
                                       std::optional<EntrySubSceneParam> param,
                                       Ptr<ISceneTransition> transition, SceneCall entryEnd) {
    co_return Cast<T>(co_await ChangeSubScene(DescribedType<T>(), std::move(currentSubScene),
                                              std::move(param), nullptr, {}, std::move(transition),
                                              std::move(entryEnd)));
}

}  // namespace game
