#pragma once

#include "battle/ai/Target.h"
#include "battle/mapgen/HideLot.h"
#include "battle/units/SafeEffect.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseProvider.h"

// Some things and enemies are hidden until a party that is wise enough comes near.
namespace game::battle {

// Discoverable: the party is wise enough, and sees a hint where the thing lies.
ENUM(HideStatus, Unknown, NotHide, UndiscoverableHide, DiscoverableHide);
constexpr bool IsHiddenStatus(HideStatus status) {
    return status == HideStatus::UndiscoverableHide || status == HideStatus::DiscoverableHide;
}
constexpr bool IsDiscoverableStatus(HideStatus status) { return status == HideStatus::DiscoverableHide; }

struct IHideStatusChecker {
    virtual ~IHideStatusChecker() = default;
    virtual HideStatus CheckHideStatus(const HideValueObject& hideValueObject) = 0;
};
// What hides and shows itself.
struct IHideStatusUpdateDelegate {
    virtual ~IHideStatusUpdateDelegate() = default;
    virtual void OnUpdateHideStatus(HideStatus status) = 0;
    virtual void OnDiscover() = 0;
};
struct IHideDiscoveryTargetEffector {
    virtual ~IHideDiscoveryTargetEffector() = default;
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseShowFx() = 0;
    virtual Ptr<Transform> EffectTransform() const = 0;
    virtual float EffectRadius() const = 0;
};
struct IHideObjectController {
    virtual ~IHideObjectController() = default;
    virtual world::Range HidePos() const = 0;  // who comes there discovers it
    virtual bool IsDiscoverableHideTarget() const = 0;
    virtual void Discover() = 0;
    virtual bool IsDiscovered() const = 0;
    virtual Ptr<ITarget> GetAutoTarget() = 0;
    virtual bool IsAutoTarget() const = 0;
};
struct IHideObjectCollection {
    virtual ~IHideObjectCollection() = default;
    virtual void RemoveInvalidOrDiscoveredHideObject() = 0;
    virtual void GetHideObjects(std::vector<Ptr<IHideObjectController>>& hides) = 0;  // appends them
};

// The hint over a place where something is hidden.
class HideDiscoveryTargetEffector final : public CancellationComponent,
                                          public Implements<IHideDiscoveryTargetEffector> {
public:
    [[nodiscard]] AutoReleaseHandle AutoReleaseShowFx() override;
    Ptr<Transform> EffectTransform() const override { return GetTransform(); }
    float EffectRadius() const override { return 1.1f; }

protected:
    void OnDestroyed() override;

private:
    void Show();

    std::shared_ptr<AutoReleaseProvider<>> _autoRelease_show_effect;
    Ref<SafeEffectDisposable> _effect;
};

// Follows one hidden thing until it is discovered. As a target it stands for the place to go to.
class HideObjectController final : public CancellationComponent,
                                   public Implements<IHideObjectController, ITarget> {
public:
    // Without an effector it has one of its own.
    void Setup(Ptr<IHideStatusUpdateDelegate> statusUpdateDelegate, Ptr<IHideStatusChecker> statusChecker,
               HideValueObject hideValueObject,
               Ptr<IHideDiscoveryTargetEffector> discoveryTargetEffector = nullptr);
    void UpdateByFrame(bool force);

    world::Range HidePos() const override;
    bool IsDiscoverableHideTarget() const override;
    void Discover() override;
    bool IsDiscovered() const override { return _isDiscover; }
    Ptr<ITarget> GetAutoTarget() override { return this; }
    bool IsAutoTarget() const override { return IsDiscoverableHideTarget(); }

    bool IsValidTarget() const override { return IsAlive(); }
    battle::TargetState TargetState() const override;
    battle::TargetOwnerInfo TargetOwnerInfo() const override { return {}; }
    Vector3 TargetPosition() const override;
    world::Range TargetRange() const override { return {}; }
    Ptr<ITargetPositionProvider> TargetPositionProvider() const override { return nullptr; }
    std::shared_ptr<const IAttacker> QueryAttacker() const override { return nullptr; }
    Ptr<IAttackReceiver> QueryAttackReceiver() const override;
    Ptr<world::IEventListenerController> QueryEventListener() const override;
    Ptr<IAIController> QueryAIController() const override { return nullptr; }
    Ptr<world::IEventOwner> QueryEventOwner() const override;
    TargetHolderHandle OnEnterTarget(Ptr<ITargetHolder> holder) override { return {}; }
    void OnLeaveTarget(const Ptr<ITargetHolder>& holder) override {}

protected:
    void OnDestroyed() override;

private:
    HideStatus _currentStatus = HideStatus::Unknown;  // that was told last
    Ptr<IHideStatusUpdateDelegate> _statusUpdateDelegate;
    Ptr<IHideStatusChecker> _statusChecker;
    HideValueObject _hideValueObject;
    Ptr<IHideDiscoveryTargetEffector> _discoveryTargetEffector;
    AutoReleaseHandle _autoRelease_showHideFx;
    bool _isDiscover = false;
};

}  // namespace game::battle
