/*
 * Carries updates, notifications and pauses through the scene tree, and keeps each scene's list of
 * sub-scenes, flags and frame samples. A call reaches a scene first and then its sub-scenes, which
 * are walked over a shared copy of the list. The scene's own callbacks run through the two trap
 * functions, which decide whether an exception goes to the delegate or to the caller. The status
 * decides which callbacks run, and pausing changes it.
 */
#include "framework/scenes/SceneBase.h"

#include <algorithm>
#include <unordered_map>

#include "framework/scenes/FpsKeepRateObserver.h"
#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"

namespace game {

namespace {

constexpr float c_sampleTime = 0.020833334f;  // a frame shorter than this (1/48 s) counts as kept

// Made at the first use, so it is there for whichever static SceneType object comes first, and
// never deleted, so it outlasts every other static object.
std::unordered_map<const Type*, SceneTypeInfo::Bind>& SceneBindings() {
    // Filled by static objects.
    static auto* bindings = new std::unordered_map<const Type*, SceneTypeInfo::Bind>;
    return *bindings;
}

}  // namespace

int SceneBase::NotificationNestMax = 100;

SceneTypeInfo::SceneTypeInfo(const Type& type, Bind bind) { SceneBindings()[&type] = bind; }

void SceneTypeInfo::InstallBindings(const Type& type, Binder& binder, SceneBase& scene) {
    // The lookup takes the exact type; a type that isn't registered is bound as SceneBase only.
    const auto found = SceneBindings().find(&type);
    if (found != SceneBindings().end()) found->second(binder, scene);
    binder.Bind<SceneBase>().Instance(Ptr<SceneBase>(&scene));
}

SceneBase::SceneBase() = default;

ExceptionDelegateType& SceneBase::ExceptionDelegate() {
    static ExceptionDelegateType delegate;
    return delegate;
}

Ptr<Container> SceneBase::GetContainer() const {
    const auto context = GetComponent<SceneContext>();
    return context ? context->GetContainer() : nullptr;
}

void SceneBase::SetFlags(SceneFlag flags, bool value) {
    const int bits = static_cast<int>(flags);
    _flags = value ? _flags | bits : _flags & ~bits;
}

AutoReleaseHandle SceneBase::AutoReleaseFlag(SceneFlag flags) {
    if (!_flagProvider) {
        _flagProvider = std::make_shared<AutoReleaseFlagProvider<SceneFlag>>(
            AutoValidationAdapter(this), [this](SceneFlag flag) { SetFlags(flag, true); },
            [this](SceneFlag flag) { SetFlags(flag, false); });
    }
    return _flagProvider->CreateAutoRelease(flags);
}

SceneBase::SubScenes SceneBase::GetSubScenes() const {
    // The copy is made at the first call after a change and shared by later ones. Code that
    // changes _subScenes must reset it, as RemoveSubScene does, or walks go on over the old list.
    // A walk already under way keeps its own hold on the copy.
    if (!_subSceneArray) _subSceneArray.emplace(_subScenes);
    return *_subSceneArray;
}

std::vector<Ptr<SceneBase>> SceneBase::EnumerateSubSceneAll() const {
    std::vector<Ptr<SceneBase>> all;
    for (const auto& subScene : GetSubScenes()) {
        // A scene can be gone while the copy still lists it. For sub-scenes A, with A1 below it,
        // and B the result is A, A1, B.
        if (!subScene.Get()) continue;
        const auto below = subScene->EnumerateSceneAll();
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

std::vector<Ptr<SceneBase>> SceneBase::EnumerateSceneAll() const {
    auto all = EnumerateSubSceneAll();
    all.insert(all.begin(), const_cast<SceneBase*>(this));
    return all;
}

std::vector<Ptr<SceneBase>> SceneBase::GetSubSceneAll(const Type& type, bool inheritance) const {
    std::vector<Ptr<SceneBase>> matching;
    // Looks at direct sub-scenes only. With inheritance derived types match too, otherwise just
    // the exact type.
    for (const auto& subScene : _subScenes) {
        if (subScene && (inheritance ? type.IsInstance(*subScene) : &subScene->GetType() == &type)) {
            matching.push_back(subScene);
        }
    }
    return matching;
}

Ptr<SceneBase> SceneBase::GetSubScene(const Type& type, bool inheritance) const {
    const auto matching = GetSubSceneAll(type, inheritance);
    return matching.empty() ? nullptr : matching.front();
}

void SceneBase::RemoveSubScene(const SceneBase& subScene) {
    const auto place = std::find_if(_subScenes.begin(), _subScenes.end(),
                                    [&](const auto& each) { return each.GetLife() == subScene.GetLife(); });
    if (place == _subScenes.end()) return;
    _subScenes.erase(place);
    _subSceneArray.reset();
}

std::string SceneBase::QuerySceneName(const Type& type, const SceneArgument&) const {
    return std::string(type.FullName());
}

Ptr<EngineScene> SceneBase::LoadedScene() const {
    if (!IsValidLoadSceneName()) return nullptr;
    // The found scene is kept, but searched for again by name once it is no longer loaded, so a
    // reload doesn't leave a stale one here.
    if (!_loadedScene || !_loadedScene->IsLoaded())
        _loadedScene = EngineScene::FindByName(QueryLoadSceneName());
    return _loadedScene;
}

void SceneBase::MoveSceneObject(SceneObject& object) {
    if (const auto scene = LoadedScene()) scene->MoveHere(object);
}

void SceneBase::ExceptionScene(const std::exception_ptr& e) { ExceptionDelegate().Raise(e); }

void SceneBase::CallSceneWithTrapException(const SceneCall& function) {
    if (!IsEnableSceneTrapException()) return function();
    try {
        function();
    } catch (...) {
        ExceptionScene(std::current_exception());
    }
}

Task<> SceneBase::AsyncCallSceneWithTrapException(AsyncSceneCall function) {
    if (!IsEnableSceneTrapException()) {
        co_await function();
        co_return;
    }
    try {
        co_await function();
    } catch (...) {
        const auto error = std::current_exception();
        // Stricter than the synchronous form, which traps everything: what doesn't count as fatal
        // still reaches the awaiting caller, even in a trapping scene.
        if (!ExceptionHelper::IsFatalException(error)) throw;
        ExceptionScene(error);
    }
}

// Updates and notifications.

void SceneBase::UpdateScene() {
    // An override of UpdateScene has to call this one, or the scene's frames aren't sampled.
    // Unscaled time keeps the samples independent of the time scale.
    if (!_isValidFpsMeasuring) return;
    const float passed = Time::UnscaledDelta();
    ++_frameCount;
    _elapsedTime += passed;
    if (passed < c_sampleTime) ++_passFrames;
}

bool SceneBase::CheckCallableUpdateScene(UpdateSceneFlag flags) const {
    const auto ignore = IgnorePauseType();
    // IgnoreAll runs through every pause. IgnorePauseAll only ignores one that comes from above:
    // under a parent in PauseAll such a scene still updates, but not when it is paused itself.
    if (ignore == SceneIgnorePauseType::IgnoreAll) return true;
    if (flags == UpdateSceneFlag::PauseAllCall && ignore != SceneIgnorePauseType::IgnorePauseAll)
        return false;
    return !IsPause();
}

void SceneBase::ExecuteUpdateScene(UpdateSceneFlag flags) {
    const bool isLiving = _status != SceneStatus::Initialize && _status != SceneStatus::End;
    // A scene that hasn't started or has ended also holds back everything below it, unless
    // ForceUpdateSubScene lets the walk go on.
    if (!isLiving && !IsFlag(SceneFlag::ForceUpdateSubScene)) return;
    if (isLiving && CheckCallableUpdateScene(flags)) CallSceneWithTrapException([this] { UpdateScene(); });
    // Once a scene pauses all, the flag is handed down through the whole branch, whatever the
    // status of the scenes in between. A plain Pause isn't handed down.
    const bool pauses = IsPauseAll() || flags == UpdateSceneFlag::PauseAllCall;
    UpdateAllSubScene(pauses ? UpdateSceneFlag::PauseAllCall : UpdateSceneFlag::None);
}

void SceneBase::ExecuteLateUpdateScene(UpdateSceneFlag flags) {
    // The status is read anew here, so a scene that ended during the update gets no late update.
    const bool isLiving = _status != SceneStatus::Initialize && _status != SceneStatus::End;
    if (!isLiving && !IsFlag(SceneFlag::ForceUpdateSubScene)) return;
    if (isLiving && CheckCallableUpdateScene(flags))
        CallSceneWithTrapException([this] { LateUpdateScene(); });
    const bool pauses = IsPauseAll() || flags == UpdateSceneFlag::PauseAllCall;
    LateUpdateAllScene(pauses ? UpdateSceneFlag::PauseAllCall : UpdateSceneFlag::None);
}

void SceneBase::UpdateAllSubScene(UpdateSceneFlag flags) {
    for (const auto& subScene : GetSubScenes()) {
        if (subScene) subScene->ExecuteUpdateScene(flags);
    }
}

void SceneBase::LateUpdateAllScene(UpdateSceneFlag flags) {
    for (const auto& subScene : GetSubScenes()) {
        if (subScene) subScene->ExecuteLateUpdateScene(flags);
    }
}

void SceneBase::ExecuteNotification(SceneNotificationType notificationType, const SceneArguments& params) {
    // A handler may send notifications itself. The limit, counted per scene, stops handlers that
    // call each other without end before they exhaust the stack; what goes beyond it is dropped
    // silently.
    if (_notificationNestCount >= NotificationNestMax) return;
    struct Nesting {
        int& count;
        explicit Nesting(int& count) : count(++count) {}
        // Counting down in a destructor keeps the count right when a handler throws.
        ~Nesting() { --count; }
    } nesting(_notificationNestCount);
    CallSceneWithTrapException([&] { OnNotification(notificationType, params); });
    // The order of the enum matters: values from _NoticeSubScene on go down the tree, lower ones
    // stay with this scene.
    if (notificationType >= SceneNotificationType::_NoticeSubScene) {
        ExecuteNotificationAllSubScene(notificationType, params);
    }
}

void SceneBase::ExecuteNotificationAllSubScene(SceneNotificationType notificationType,
                                               const SceneArguments& params) {
    for (const auto& subScene : GetSubScenes()) {
        if (subScene) subScene->ExecuteNotification(notificationType, params);
    }
}

void SceneBase::RecordFrameRate() {
    // Sampling stops even for a scene that doesn't report.
    _isValidFpsMeasuring = false;
    if (!IsMeasureFpsInThisScene()) return;
    const auto frames = static_cast<double>(_frameCount);
    // 100 frames in 2 s, 90 of them short enough, give an average of 50 and a rate of 0.9. The
    // substitutes for zero make a scene without frames report 0 for both.
    FpsKeepRateObserver::RecordFpsKeepRate(frames / (_elapsedTime > 0 ? _elapsedTime : 1), Name(),
                                           _passFrames, _frameCount,
                                           static_cast<double>(_passFrames) / std::max(frames, 1.0));
}

// Pause and resume: the status of a pause counts at once, that of a resume only when it is complete.

Task<bool> SceneBase::Pause() {
    // One kind of pause can turn into the other, but the same one can't be entered twice.
    // Afterwards only the resume that matches the latest kind is allowed.
    const bool allowed = _status == SceneStatus::Run || _status == SceneStatus::PauseAll;
    return ChangePause(allowed, SceneStatus::Pause, SceneNotificationType::PrePause,
                       [this] { return PauseScene(); });
}
Task<bool> SceneBase::PauseAll() {
    const bool allowed = _status == SceneStatus::Run || _status == SceneStatus::Pause;
    return ChangePause(allowed, SceneStatus::PauseAll, SceneNotificationType::PrePauseAll,
                       [this] { return PauseScene(); });
}
Task<bool> SceneBase::Resume() {
    return ChangePause(_status == SceneStatus::Pause, std::nullopt, SceneNotificationType::PreResume,
                       [this] { return ResumeScene(); });
}
Task<bool> SceneBase::ResumeAll() {
    return ChangePause(_status == SceneStatus::PauseAll, std::nullopt, SceneNotificationType::PreResumeAll,
                       [this] { return ResumeScene(); });
}

Task<bool> SceneBase::ChangePause(bool allowed, std::optional<SceneStatus> before,
                                  SceneNotificationType first, AsyncSceneCall callback) {
    if (!allowed) co_return false;
    // Only a pause passes a status here; a resume leaves the scene paused while its callback runs.
    if (before) _status = *before;
    std::exception_ptr failure;
    try {
        ExecuteNotification(first, {});
        co_await AsyncCallSceneWithTrapException(std::move(callback));
    } catch (...) {
        // Held back so that the closing notification goes out even after a failure. A failed pause
        // or resume then leaves the scene paused, as the status isn't touched again.
        failure = std::current_exception();
    }
    // Each notification before has the one after next to it.
    ExecuteNotification(static_cast<SceneNotificationType>(static_cast<int>(first) + 1), {});
    if (failure) std::rethrow_exception(failure);
    // The scene may have ended while the callback was awaited; without the check it would be set
    // running again.
    if (!before && IsActive()) _status = SceneStatus::Run;
    co_return true;
}

}  // namespace game
