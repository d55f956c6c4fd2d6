#pragma once

#include <functional>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class ParticleGraphic;
class Timeline;
}  // namespace platform

// Short effects for stars that the player has gained. Each is made, appears once and is disposed of.
namespace game::ui {

class ParticleCollideNotifier;

class StarStampEffect : public CancellationComponent, public Implements<IDisposable> {
public:
    void Dispose() override;

protected:
    Task<> PlayAppear(CancellationToken token);
    Task<> PlayDisappear(CancellationToken token);

private:
    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};
};

// A stamp that counts up while it is taken in.
class UIGetStarStampEffect final : public StarStampEffect {
public:
    static Task<Ptr<UIGetStarStampEffect>> Create(Ptr<SceneObject> parent, int64_t count,
                                                  CancellationToken token);
    void Setup(int64_t count);
    Task<> Appear(CancellationToken token);
    void SetAfterCountFromTimeline() {}  // timelines tell when the new count is seen

private:
    Serialized<Timeline> _countUp{"countUp"}, _absorb{"absorb"};
    Serialized<Label> _countText{"countText", Optional};
};

// Stars that burst out of a place in the world, each with a sound.
class FlyingStarsEffect : public StarStampEffect {
public:
    void Setup(int64_t starCount);
    Task<> Appear(Vector3 iconPosition, CancellationToken token);  // nothing once the token is cancelled
    Task<> PlayStarSe(int64_t starCount, CancellationToken token);

protected:
    virtual void OnAppeared(CancellationToken token) {}  // a second before they go

private:
    Serialized<SceneObject> _baseRoot{"baseRoot"};
    Serialized<ParticleGraphic> _particleSystem{"particleSystem"};
    Serialized<ParticleCollideNotifier> _particleCollideNotifier{"particleCollideNotifier", Optional};
    Serialized<float> _seInterval{"seInterval", 0.1f};  // seconds
    int64_t _starCount = 0;
};

class UIGetStarStampIconEffect final : public FlyingStarsEffect {
public:
    static Task<Ptr<UIGetStarStampIconEffect>> Create(Ptr<SceneObject> parent, int64_t starCount,
                                                      CancellationToken token);
};

class UIGetStarStampCharacterEffect final : public FlyingStarsEffect {
public:
    static Task<Ptr<UIGetStarStampCharacterEffect>> Create(Ptr<SceneObject> parent, int64_t starCount,
                                                           CancellationToken token);
    std::function<void()> OnEarlyComplete;  // its screen can go on while the last stars are still seen

protected:
    void OnAppeared(CancellationToken token) override;

private:
    static constexpr float WaitNextStepTime = 0.8f;

    Task<> CompleteEarly(CancellationToken token);
};

}  // namespace game::ui
