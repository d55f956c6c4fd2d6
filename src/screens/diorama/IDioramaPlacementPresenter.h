/*
 * Lets diorama screens handle a placed model without knowing the component behind it. A presenter
 * joins two things that change separately: who stands there, given through Setup, and the place,
 * written from outside through SetDioramaOrder and SetDioramaElement. Small helpers such as
 * IsLeader compare the two, while the motions report their end through a Task so that steps can
 * follow each other.
 */
#pragma once

#include <functional>
#include <optional>

#include "data/records/UserFormation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "framework/settings/GameEnums.h"
#include "platform/camera/Material.h"
#include "platform/scene/Transform.h"
#include "platform/task/Task.h"
#include "ui/effects/EffectInfo.h"

namespace game::battle {
struct IBaseCharacterStatus;
}
namespace game::world {
struct ICharacterBuffRegister;
}

namespace game::screens {

// One model on its place in a diorama.
struct IDioramaPlacementPresenter {
    // The leader is whoever has order 0. An order of -1, as for a model on no place, thus does not
    // count as leader.
    static constexpr int LeaderAnchor = 0;
    using EndAction = std::function<void()>;
    using EndEffect = std::function<Task<>()>;

    virtual ~IDioramaPlacementPresenter() = default;
    virtual Ptr<SceneObject> PlacementObject() const = 0;
    // Returned by reference, so the presenter must outlive its use.
    virtual const data::UserFormation::Placement& Info() const = 0;
    // A bare pointer that hands over no ownership: do not delete it. The same goes for BaseStatus
    // and CharacterBuffRegister.
    virtual const battle::IBaseCharacterStatus* RawStatus() const = 0;
    virtual const battle::IBaseCharacterStatus* BaseStatus() const = 0;
    virtual world::ICharacterBuffRegister* CharacterBuffRegister() const = 0;
    virtual EnumElementType Element() const = 0;         // of who stands there
    virtual EnumElementType DioramaElement() const = 0;  // of the place
    virtual void SetDioramaElement(EnumElementType element) = 0;
    virtual int DioramaOrder() const = 0;
    // Only records the place. To put the model under another object, SetParent has to be called as
    // well.
    virtual void SetDioramaOrder(int order) = 0;
    bool IsLeader() const { return DioramaOrder() == LeaderAnchor; }

    // Overrides do not inherit these defaults, so changing them here changes calls made through
    // the interface only.
    virtual void Setup(const data::UserFormation::Placement& info, EnumElementType element,
                       std::optional<Vector3> offset = {}, bool ignoreUpdateStatus = false) = 0;
    virtual void UpdateStatus() = 0;
    virtual void Setup(DioramaPlacementType type, EnumElementType element) = 0;
    virtual void SetupAnimation(DioramaPlacementType type) = 0;

    virtual void Motion_Idle() = 0;
    // Take the handle and hold it for as long as the colour is wanted; dropping the result draws a
    // compiler warning.
    [[nodiscard]] virtual AutoReleaseHandle ChangeSelectionColor() = 0;
    virtual void ChangeUndiscoveredColor() = 0;
    virtual Task<> Motion_PutIn(CancellationToken token) = 0;
    virtual Task<> Motion_FrameOut(bool immediate = false, CancellationToken token = {}) = 0;
    // Normalized time measures a motion's length as 1, whatever its duration in seconds, so the
    // default stands for the whole motion.
    virtual Task<> Motion_FrameIn(bool immediate = false, float endingNormalizedTime = 1,
                                  CancellationToken token = {}) = 0;
    virtual void Motion_Highlight() = 0;
    virtual Task<> Motion_Happy(float endingNormalizedTime = 1, CancellationToken token = {}) = 0;
    // Comes to a place of the element. The first action runs when it stands there, the second one while the
    // effect of that plays.
    virtual Task<> MoveIn(Ptr<SceneObject> target, EnumElementType element, bool isShort = false,
                          EndAction endFrameIn = nullptr, EndEffect endPutEffect = nullptr,
                          CancellationToken cancellationToken = {}) = 0;
    virtual Task<> MoveOut() = 0;
    virtual void SetParent(const Ptr<SceneObject>& parent) = 0;
    // Unlike MoveIn it takes no target, and it hands the effect to the caller, who can then deal
    // with it further.
    virtual Task<ui::EffectInfoRef> FrameInWithEffect(EnumElementType element, bool isShort = false,
                                                      EndAction endFrameIn = nullptr,
                                                      EndEffect endPutEffect = nullptr,
                                                      CancellationToken token = {}) = 0;
    // Takes the model out of the scene, which letting go of a pointer does not replace.
    // EditedDiorama calls it once the leaving motion has ended.
    virtual void Destroy() = 0;
    virtual Ptr<IDioramaPlacementPresenter> Copy(bool ignoreUpdateStatus = false) = 0;
    virtual void SetBoxMaterial(const Ptr<Material>& material) = 0;
    virtual void RestoreBoxMaterial() = 0;
    [[nodiscard]] virtual AutoReleaseHandle SetModelLayer(int nameToLayer) = 0;
    virtual Ptr<Transform> ModelEffectTopLocator() const = 0;
    // Compares the plain values, so two Unknown elements match as well. That is the state of a new
    // controller before either element is set; test for Unknown first where a real match matters.
    bool IsDioramaElementsMatch() const { return Element() == DioramaElement(); }
    virtual Task<> Motion_GachaVignetteIn(CancellationToken token) = 0;
    virtual Task<ui::EffectInfoRef> PlayEffect(EnumElementType element, EndEffect endPutEffect = nullptr,
                                               CancellationToken token = {}) = 0;
};

}  // namespace game::screens
