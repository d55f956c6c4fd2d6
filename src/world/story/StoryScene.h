#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/math/MathUtility.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "ui/effects/EffectSetup.h"

namespace platform {
class Animator;
}
namespace game::ui {
class EffectSequencePlayer;
}

// What a scene binds for the stories that play in it. A scene may lack any of these.
namespace game::world {

// Somebody, or something, that stories move about. Angles are in degrees, times in seconds.
struct IWorldActor {
    using Action = std::function<void()>;

    virtual ~IWorldActor() = default;
    virtual std::string ActorId() const = 0;
    virtual void SetPosition(const Vector3& pos) = 0;
    virtual Vector3 Position() const = 0;
    virtual ui::EffectTarget EffectTarget() const = 0;
    virtual void SetRotation(const Vector3& rotation, float speed, Action onComplete) = 0;
    virtual void PlayMotion(int32_t motionHash, Action onComplete) = 0;
    virtual void UpdateByFrame() = 0;
    virtual void Delete() = 0;
    virtual void StopMotionLoop() = 0;
    virtual void PlayMotionLoop(int32_t motionHash) = 0;
    virtual void LookAtCamera(float speed, Action onComplete) = 0;
    virtual void SetMove(const Vector3& srcValue, const Vector3& desValue, float duration,
                         Action completion) = 0;
    virtual void SetVisible(bool isVisible) = 0;
};

// Something that stays where it is: what is asked of it counts as done.
class StillActor : public Object, public Implements<IWorldActor> {
public:
    explicit StillActor(std::string actorId) : _actorId(std::move(actorId)) {}

    std::string ActorId() const override { return _actorId; }
    ui::EffectTarget EffectTarget() const override { return {}; }
    void SetPosition(const Vector3&) override {}
    void UpdateByFrame() override {}
    void Delete() override {}
    void StopMotionLoop() override {}
    void PlayMotionLoop(int32_t) override {}
    void SetVisible(bool) override {}
    void SetRotation(const Vector3&, float, Action onComplete) override { Complete(onComplete); }
    void PlayMotion(int32_t, Action onComplete) override { Complete(onComplete); }
    void LookAtCamera(float, Action onComplete) override { Complete(onComplete); }
    void SetMove(const Vector3&, const Vector3&, float, Action completion) override { Complete(completion); }

private:
    static void Complete(const Action& onComplete) {
        if (onComplete) onComplete();
    }

    const std::string _actorId;
};

// A place that stands where a story needs somebody.
class PositionActor final : public StillActor {
public:
    PositionActor(const Vector3& position, std::string actorId)
        : StillActor(std::move(actorId)), _position(position) {}
    Vector3 Position() const override { return _position; }

private:
    const Vector3 _position;
};

struct IWorldActorPresenter {
    virtual ~IWorldActorPresenter() = default;
    virtual Ptr<IWorldActor> Get(const std::string& actorId) = 0;  // the first one with that id
    virtual void CreateNPC(const std::string& actorId, const std::string& address, const Vector3& pos,
                           std::function<void(Ptr<IWorldActor>)> onComplete) = 0;
    virtual void Delete(const std::string& id) = 0;
    virtual void Add(Ptr<IWorldActor> worldActor) = 0;
};

struct IWorldCameraPresenter {
    virtual ~IWorldCameraPresenter() = default;
    virtual void Focus(const std::vector<Ptr<IWorldActor>>& target, float fov, float time,
                       const Vector3& offset, std::function<void()> onComplete, EasingType easingType) = 0;
    virtual void FocusToDefault(std::function<void()> onComplete, EasingType easingType) = 0;
    virtual Ptr<Animator> GetCameraMotionController() = 0;
};

struct IWorldMapVisualizer {
    virtual ~IWorldMapVisualizer() = default;
    virtual void SetActiveDungeon(const std::string& areaId, const std::string& dungeonId, bool isActive) = 0;
    virtual void SetVisibleDungeons(bool isVisible, bool excludeContainMainDungeon) = 0;
    virtual void SetVisibleOtherShips(bool isVisible) = 0;
    virtual void SetVisibleUserShip(bool isVisible) = 0;
    virtual bool IsActiveDungeon(const std::string& dungeonId) const = 0;
    virtual void SetVisibleWorldMapUI(bool isVisible) = 0;
    virtual void SetVisibleCloud(bool isVisible) = 0;
    virtual void SetVisibleLightpillar(bool isVisible) = 0;
    virtual void SetVisibleLotLandmarks(bool isVisible) = 0;
};

// Keeps the effects that a story has begun, by their address, until it ends them. What is registered under an
// address takes the place of the one before.
struct IRZEffectPresenter {
    virtual ~IRZEffectPresenter() = default;
    virtual Ptr<SceneObject> Root() const = 0;  // where they lie on the screen
    virtual void Register(const std::string& path, Ptr<SceneObject> obj) = 0;
    virtual void Unregister(const std::string& path) = 0;
    virtual void RegisterEffect(const std::string& path, AutoReleaseHandle disposable) = 0;
    virtual void UnregisterEffect(const std::string& path) = 0;
    virtual Ptr<ui::EffectSequencePlayer> GetEffectSequencePlayer(const std::string& path) = 0;
};

struct IUIPostEffectPlayer {
    virtual ~IUIPostEffectPlayer() = default;
    [[nodiscard]] virtual AutoReleaseHandle Play(const std::string& path, bool isDisableGlobalVolume) = 0;
};

struct IInterruptFuncPresenter {
    virtual ~IInterruptFuncPresenter() = default;
    virtual void Interrupt(std::function<void()> OnClose) = 0;
};

}  // namespace game::world
