#pragma once

#include "battle/field/HideObject.h"
#include "framework/async/AsyncFlow.h"

namespace game::battle {

// Things that are hidden, and found, together. They lie below the group's object.
struct IHideGroupController : Implements<IHideStatusUpdateDelegate> {
    virtual bool IsHideTarget() const = 0;
    virtual battle::HideValueObject HideValueObject() const = 0;
    virtual Vector3 GetDiscoverEffectPos() const = 0;  // amid its members, where one can stand
    virtual Ptr<Transform> EffectParent() const = 0;
};

class HideGroupController : public CancellationComponent, public Implements<IHideGroupController> {
public:
    bool IsHideTarget() const override { return _hideValueObject.IsHideTarget; }
    battle::HideValueObject HideValueObject() const override { return _hideValueObject; }
    void SetHideValueObject(const battle::HideValueObject& value) { _hideValueObject = value; }
    Vector3 GetDiscoverEffectPos() const override;
    Ptr<Transform> EffectParent() const override { return GetTransform(); }

private:
    virtual std::vector<Vector3> MemberPositions() const = 0;

    battle::HideValueObject _hideValueObject;
};

// When they are found, the coins appear one after the other.
class CoinGroupController final : public HideGroupController {
public:
    void OnUpdateHideStatus(HideStatus status) override;
    void OnDiscover() override;

protected:
    void OnDestroyed() override;

private:
    std::vector<Vector3> MemberPositions() const override;
    Task<> ShowAll(CancellationToken token);

    AsyncFlow::CancellableTaskTokenSource _tokenSource;
};

class FieldBreakableGroupController final : public HideGroupController {
public:
    void OnUpdateHideStatus(HideStatus status) override;
    void OnDiscover() override;

private:
    std::vector<Vector3> MemberPositions() const override;
};

}  // namespace game::battle
