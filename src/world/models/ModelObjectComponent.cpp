/*
 * Supplies what effects, fades and animation events need of a model, making each helper when it is
 * first asked for and keeping it. Hiding the object and leaving its model behind each pair an
 * enter step with an exit step that undoes it, tied to a handle. Animation events run from the
 * receiver beside the animator to AnimationEvent, and on to the fallback when nothing there took
 * them.
 */
#include "world/models/ModelObjectComponent.h"

#include "platform/animation/Animator.h"

namespace game::world {

void ModelObjectComponent::SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter) {
    _objectRendererPresenterGetter = std::move(objectRendererPresenterGetter);
    // An alpha component that is already there gets the getter now; one added later gets it in
    // ObjectAlpha, so either order of calls works.
    if (const auto alpha = _objectAlpha.ComponentIfValid())
        alpha->SetInterface(_objectRendererPresenterGetter->Get());
}

Ptr<ui::ModelSetting> ModelObjectComponent::CreateModelSetting() {
    return GetSceneObject()->GetOrAddComponent<ui::ModelSetting>();
}
// Asking creates the component, also by way of ModelRoot and EffectTarget; ModelSettingIfCreated
// looks without creating.
Ptr<ui::ModelSetting> ModelObjectComponent::ModelSetting() {
    if (!_modelSetting) _modelSetting = CreateModelSetting();
    return _modelSetting;
}
Ptr<Transform> ModelObjectComponent::ModelRoot() {
    const auto root = ModelSetting()->ModelRoot();
    return root ? root : GetTransform();
}
ui::EffectTarget ModelObjectComponent::EffectTarget() {
    return ui::EffectTarget(GetSceneObject(), ModelSetting());
}

Ptr<ui::ObjectAlpha> ModelObjectComponent::ObjectAlpha() {
    return _objectAlpha.GetAddComponent(GetSceneObject(), {}, nullptr, [this](const auto& added) {
        if (_objectRendererPresenterGetter) added->SetInterface(_objectRendererPresenterGetter->Get());
    });
}

// Hidden, and left behind

void ModelObjectComponent::SetActiveObject(bool value) {
    _isActiveObject = value;
    // While the object is hidden only the wish is stored, and the exit step of AutoReleaseInactive
    // applies it: SetActiveObject(true) shows nothing until the release.
    if (!_inactive || !_inactive->HasEnter()) GetSceneObject()->SetActive(value);
}

AutoReleaseHandle ModelObjectComponent::AutoReleaseInactive() {
    return TakeHandle(
        _inactive, this,
        [this] {
            // Read before the object is switched off, or the release would restore false. The real
            // state is taken because the scene object may have been switched without
            // SetActiveObject.
            _isActiveObject = GetSceneObject()->IsActiveSelf();
            GetSceneObject()->SetActive(false);
        },
        [this] { GetSceneObject()->SetActive(_isActiveObject); });
}

AutoReleaseHandle ModelObjectComponent::AutoReleaseDetachModel() {
    return TakeHandle(
        _detached, this, [this] { DetachModel(); }, [this] { AttachModel(); });
}

void ModelObjectComponent::DetachModel() {
    if (!_model) return;
    _modelParentTemp = SceneObject::Create("ModelParentTemp");
    _modelParentTemp->GetTransform()->SetPositionAndRotation(GetTransform()->Position(),
                                                             GetTransform()->Rotation());
    _model->SetParent(_modelParentTemp);
}

// It gets the place on the object that it had.
void ModelObjectComponent::AttachModel() {
    if (_model && _modelParentTemp) {
        _modelParentTemp->GetTransform()->SetPositionAndRotation(GetTransform()->Position(),
                                                                 GetTransform()->Rotation());
        _model->SetParent(GetSceneObject());
    }
    if (const auto place = std::exchange(_modelParentTemp, nullptr)) Destroy(place);
}

void ModelObjectComponent::AddFixedAutoRelease(AutoReleaseHandle autoRelease) {
    // Empty handles are dropped here, so OnDestroyed can dispose each entry without a check.
    if (autoRelease) _fixedAutoReleaseList.push_back(std::move(autoRelease));
}

// A model that was left behind goes with its owner.
void ModelObjectComponent::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // The list is emptied before the first Dispose, so one that adds a handle can't disturb the
    // loop.
    for (const auto& each : std::exchange(_fixedAutoReleaseList, {})) each->Dispose();
    if (_modelParentTemp) Destroy(_modelParentTemp);
}

// Animation events

std::unique_ptr<AnimationEvent_Base> ModelObjectComponent::CreateAnimationEvent() {
    return std::make_unique<AnimationEvent_Base>([this] { return std::optional(EffectTarget()); });
}
AnimationEvent_Base& ModelObjectComponent::AnimationEvent() {
    // Made here and not in a constructor, where the virtual call would not reach a subclass's
    // override.
    if (!_animationEvent) _animationEvent = CreateAnimationEvent();
    return *_animationEvent;
}

void ModelObjectComponent::SetupAnimationEventReciever() {
    const auto animator = GetSceneObject()->GetComponentInChildren<Animator>();
    // Without an animator nothing is hooked up, so call this once the model is in place.
    if (!animator) return;
    const auto receiver = animator->GetSceneObject()->GetOrAddComponent<AnimationEventReciever>();
    // Assigning replaces the former handler, so a second call doesn't double the events. The
    // receiver may outlive this component, hence the check of self.
    receiver->OnRecieveAnimationEvent = [self = Ptr<ModelObjectComponent>(this)](const std::string& param) {
        if (self) self->OnRecieveAnimationEvent(param);
    };
}
void ModelObjectComponent::OnRecieveAnimationEvent(const std::string& param) {
    if (AnimationEvent().OnRecieveEvent(param) == RecieveAnimationEventResult::Unexecuted)
        OnRecieveAnimationEvent_Fallback(param);
}

}  // namespace game::world
