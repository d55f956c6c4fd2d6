/*
 * Implements the presenter interface for one model on a diorama as a scene component. An instance
 * comes out of the asynchronous Create, and the Setup overloads then hand it its data. Plain
 * members hold who stands there and on which place, and the simple getters and setters read and
 * write these directly. Motions that return a Task can be awaited, so callers can chain steps such
 * as leaving the board and then being destroyed; the void ones cannot be waited for.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"

namespace platform {
class Animator;
class Renderer;
}  // namespace platform
namespace game::ui {
struct IDioramaResourceSource;
}

namespace game::screens {

class CharacterStatusDiff;

// Moves the model of a character or ornament that stands on a diorama. The object that has it plays how the
// model comes and goes, the model below it what the character does.
class DioramaPlacementController final : public CancellationComponent,
                                         public Implements<IDioramaPlacementPresenter> {
public:
    // None when there is no such model, or the token has ended meanwhile. A character may stand on the box of
    // its element.
    static Task<Ptr<IDioramaPlacementPresenter>> Create(std::string modelName, EnumElementType element,
                                                        DioramaPlacementType type, Ptr<SceneObject> parent,
                                                        bool onBox,
                                                        Ptr<ui::IDioramaResourceSource> dioramaResourceSource,
                                                        CancellationToken token);

    // The object that carries this component, not the model below it. Hiding or moving it
    // therefore takes the model along, which is how EditedDiorama hides whoever is held; use
    // Item() to reach the model alone.
    Ptr<SceneObject> PlacementObject() const override { return GetSceneObject(); }
    Ptr<SceneObject> Item() const { return _item; }
    // A reference to the member itself, not a copy. It is good only as long as the controller
    // lives, so copy the placement before destroying the controller if it is needed afterwards.
    const data::UserFormation::Placement& Info() const override { return _info; }
    const battle::IBaseCharacterStatus* RawStatus() const override;
    const battle::IBaseCharacterStatus* BaseStatus() const override;
    world::ICharacterBuffRegister* CharacterBuffRegister() const override;
    EnumElementType Element() const override { return _element; }
    EnumElementType DioramaElement() const override { return _dioramaElement; }
    void SetDioramaElement(EnumElementType element) override { _dioramaElement = element; }
    // Counts from 0, where 0 is the leader's place. Until SetDioramaOrder is called it stays at
    // -1, so IsLeader() is false for a model that has just been created.
    int DioramaOrder() const override { return _dioramaOrder; }
    void SetDioramaOrder(int order) override { _dioramaOrder = order; }

    // The default arguments stand only on the interface. C++ takes them from the static type of
    // the call, so a call through this class must pass all four arguments, while one through the
    // interface may leave out the last two.
    void Setup(const data::UserFormation::Placement& info, EnumElementType element,
               std::optional<Vector3> offset, bool ignoreUpdateStatus) override;
    void UpdateStatus() override;
    void Setup(DioramaPlacementType type, EnumElementType element) override;
    void SetupAnimation(DioramaPlacementType type) override;

    void Motion_Idle() override;
    AutoReleaseHandle ChangeSelectionColor() override;
    void ChangeUndiscoveredColor() override;
    Task<> Motion_PutIn(CancellationToken token) override;
    Task<> Motion_FrameOut(bool immediate, CancellationToken token) override;
    Task<> Motion_FrameIn(bool immediate, float endingNormalizedTime, CancellationToken token) override;
    void Motion_Highlight() override;
    Task<> Motion_Happy(float endingNormalizedTime, CancellationToken token) override;
    Task<> MoveIn(Ptr<SceneObject> target, EnumElementType element, bool isShort, EndAction endFrameIn,
                  EndEffect endPutEffect, CancellationToken cancellationToken) override;
    Task<> MoveOut() override;
    void SetParent(const Ptr<SceneObject>& parent) override;
    Task<ui::EffectInfoRef> FrameInWithEffect(EnumElementType element, bool isShort, EndAction endFrameIn,
                                              EndEffect endPutEffect, CancellationToken token) override;
    void Destroy() override;
    Ptr<IDioramaPlacementPresenter> Copy(bool ignoreUpdateStatus) override;
    void SetBoxMaterial(const Ptr<Material>& material) override;
    void RestoreBoxMaterial() override;
    AutoReleaseHandle SetModelLayer(int nameToLayer) override;
    Ptr<Transform> ModelEffectTopLocator() const override;
    Task<> Motion_GachaVignetteIn(CancellationToken token) override;
    Task<ui::EffectInfoRef> PlayEffect(EnumElementType element, EndEffect endPutEffect,
                                       CancellationToken token) override;

protected:
    void OnDestroyed() override;

private:
    Task<> PlayBox(int32_t state, float endingNormalizedTime, CancellationToken token);
    Task<> FrameIn(int32_t state, float endingNormalizedTime, CancellationToken token);
    // Returns nothing to wait for and takes no token, unlike PlayBox. Code that must know when a
    // motion has ended has to await the box's task instead.
    void PlayModel(int32_t state) const;
    Task<> LookAround(CancellationToken token);
    void StopLookingAround();
    Task<> PlayElementMatch(EnumElementType element, CancellationToken token);
    Ptr<Renderer> BoxRenderer() const;

    Serialized<SceneObject> _item{"item", Optional};  // the model
    Serialized<SceneObject> _box{"box", Optional};    // on which a character stands
    data::UserFormation::Placement _info;
    EnumElementType _element = EnumElementType::Unknown;
    EnumElementType _dioramaElement = EnumElementType::Unknown;
    int _dioramaOrder = -1;  // below 0 on no place
    Ptr<Animator> _moveAnimator, _placementAnimator;
    AsyncFlow::CancellableTaskTokenSource _motionCanceller;
    // Weak references, so this list does not keep a colour change alive once its holder lets go.
    // Lock an entry and test it before use, as it may have expired.
    std::vector<std::weak_ptr<IAutoReleaseObject>> _selectionColors;  // that end with the idle motion
    // No value means that nothing is saved, which differs from a saved but empty list. Keep the
    // two apart when changing how materials are swapped and restored.
    std::optional<std::vector<Ptr<Material>>> _originalBoxMaterials;
    Ref<Material> _boxMaterial;  // of the board
    bool _isBlack = false;
    Ref<CharacterStatusDiff> _characterStatusDiff;
};

}  // namespace game::screens
