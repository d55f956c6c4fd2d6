#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}

// Play an effect for gained stars once, over the screen or below a parent, and remove it again however that
// ends.
namespace game::ui {

struct IUILayerRoot;

struct IGetStarStampEffectProvider {
    virtual ~IGetStarStampEffectProvider() = default;
    virtual Task<> CreateAndAppear(int64_t count, CancellationToken token,
                                   Ptr<SceneObject> parent = nullptr) = 0;
};
// Stars that fly to a place in the world.
struct IGetStartStampCharacterEffectProvider {
    virtual ~IGetStartStampCharacterEffectProvider() = default;
    virtual Task<> CreateAndAppear(Vector3 iconPosition, int64_t starCount, CancellationToken token,
                                   std::function<void()> onEarlyComplete = nullptr,
                                   Ptr<SceneObject> parent = nullptr) = 0;
};
struct IGetStartStampIconEffectProvider {
    virtual ~IGetStartStampIconEffectProvider() = default;
    virtual Task<> CreateAndAppear(Vector3 iconPosition, int64_t starCount, CancellationToken token,
                                   Ptr<SceneObject> parent = nullptr) = 0;
};

class GetStarStampEffectProvider final : public Object, public Implements<IGetStarStampEffectProvider> {
public:
    Task<> CreateAndAppear(int64_t count, CancellationToken token, Ptr<SceneObject> parent) override;

private:
    Inject<IUILayerRoot> _uiLayerRoot;
};

class GetStartStampCharacterEffectProvider final : public Object,
                                                   public Implements<IGetStartStampCharacterEffectProvider> {
public:
    Task<> CreateAndAppear(Vector3 iconPosition, int64_t starCount, CancellationToken token,
                           std::function<void()> onEarlyComplete, Ptr<SceneObject> parent) override;

private:
    Inject<IUILayerRoot> _uiLayerRoot;
};

class GetStartStampIconEffectProvider final : public Object,
                                              public Implements<IGetStartStampIconEffectProvider> {
public:
    Task<> CreateAndAppear(Vector3 iconPosition, int64_t starCount, CancellationToken token,
                           Ptr<SceneObject> parent) override;

private:
    Inject<IUILayerRoot> _uiLayerRoot;
};

}  // namespace game::ui
