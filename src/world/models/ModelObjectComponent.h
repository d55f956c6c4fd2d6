#pragma once

#include <memory>
#include <vector>

#include "framework/async/Cancellation.h"
#include "framework/collections/LazyGetter.h"
#include "framework/core/ComponentCache.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/math/Plane.h"
#include "ui/common/ObjectAlpha.h"
#include "world/models/AnimationEvent.h"

namespace game::world {

// What a camera sees; models outside of it are not drawn.
struct FrustumCullingInfo {
    std::vector<Plane> Planes;
    bool IsValid() const { return !Planes.empty(); }
};

// A thing of the game that shows a model: what effects, fades and animations need of it.
class ModelObjectComponent : public CancellationComponent {
public:
    using ObjectRendererPresenterGetterType = LazyGetter<Ptr<ui::IObjectRendererPresenter>>;

    void SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter);

    Ptr<SceneObject> Model() const { return _model; }  // none before it is loaded
    void SetModel(Ptr<SceneObject> model) { _model = std::move(model); }
    Ptr<ui::ModelSetting> ModelSetting();  // made at its first use
    Ptr<ui::ModelSetting> ModelSettingIfCreated() const { return _modelSetting; }
    Ptr<Transform> ModelRoot();  // or the object itself
    ui::EffectTarget EffectTarget();
    Ptr<ui::ObjectAlpha> ObjectAlpha();

    // While somebody hides the object, the wish is remembered.
    void SetActiveObject(bool value);
    bool IsActiveObject() const { return _isActiveObject; }
    [[nodiscard]] AutoReleaseHandle AutoReleaseInactive();
    // The model stays where it is while the object moves on.
    [[nodiscard]] AutoReleaseHandle AutoReleaseDetachModel();
    void AddFixedAutoRelease(AutoReleaseHandle autoRelease);  // until the object is destroyed

    AnimationEvent_Base& AnimationEvent();
    void SetupAnimationEventReciever();  // from now on its clips are heard
    virtual void OnRecieveAnimationEvent(const std::string& param);

protected:
    virtual Ptr<ui::ModelSetting> CreateModelSetting();
    virtual std::unique_ptr<AnimationEvent_Base> CreateAnimationEvent();
    virtual void OnRecieveAnimationEvent_Fallback(const std::string& param) {}  // what isn't special

    void OnDestroyed() override;

private:
    void DetachModel();
    void AttachModel();

    std::optional<ObjectRendererPresenterGetterType> _objectRendererPresenterGetter;
    std::vector<AutoReleaseHandle> _fixedAutoReleaseList;
    Ptr<ui::ModelSetting> _modelSetting;
    GetComponentCache<ui::ObjectAlpha> _objectAlpha;
    std::unique_ptr<AnimationEvent_Base> _animationEvent;
    std::shared_ptr<AutoReleaseProvider<>> _detached, _inactive;
    Ptr<SceneObject> _modelParentTemp;
    bool _isActiveObject = true;
    Ptr<SceneObject> _model;
};

}  // namespace game::world
