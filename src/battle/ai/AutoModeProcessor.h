#pragma once

#include "battle/ai/AutoMode.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"

namespace game::battle {

// Decides where a party in auto mode goes next: to something to collect or break, an enemy, something hidden,
// or on along the floor. It moves nobody. The party's search state calls UpdateState while it is idle, reads
// the target, and lets the processor rest for a moment. The screen stays awake meanwhile.
class AutoModeProcessor final : public CancellationComponent,
                                public Implements<IAutoModeControl, IAutoModeOptionControl, IPartyAutoMode> {
public:
    void Initialize(Ptr<IAutoModeParty> party, Ptr<IAutoModeTargetCollection> targetCollection,
                    Ptr<IAutoModeRouteNavigator> autoModeRouteNavigator,
                    Ptr<IAutoModeTargetCollection> hideTargetCollection);

    AutoModeFlag Flags{};
    AutoModeOptionFlag OptionFlags = static_cast<AutoModeOptionFlag>(7);  // all but skills
    bool IsActive() const override { return IsFlag(AutoModeFlag::Active); }
    void SetActive(bool active) override;
    bool IsFlag(AutoModeFlag flags) const override { return HasAny(Flags, flags); }
    void SetFlag(AutoModeFlag flags, bool val) override;  // drops the target
    bool IsOptionFlag(AutoModeOptionFlag flags) const override { return HasAny(OptionFlags, flags); }
    void SetOptionFlag(AutoModeOptionFlag flags, bool val) override {
        OptionFlags = WithFlags(OptionFlags, flags, val);
    }

    void UpdateState() override;
    void PauseFromTime(float seconds) override { _pauseRemainingTime = seconds; }
    void Resume() override { _pauseRemainingTime = 0; }
    void ClearTargetInfo() override;

    std::optional<Vector3> TargetPosition() const override { return _targetInfo.TargetPosition(); }
    Ptr<ITarget> TargetEnemy() const override;

protected:
    void OnDestroyed() override;

private:
    enum class TargetKind { None, FieldObject, Enemy, HideTarget, Position };
    struct TargetInfo {
        TargetKind Kind = TargetKind::None;
        Ptr<ITarget> Target;
        Vector3 Position;

        bool IsValid() const;
        std::optional<Vector3> TargetPosition() const;
    };

    void UpdateTarget();
    bool IsPointLeft(const Vector3& currentPosition) const;
    Ptr<ITarget> SearchEnemy(const Vector3& currentPosition);
    Ptr<ITarget> SearchFieldObject(const Vector3& currentPosition);
    Ptr<ITarget> SearchHideTarget(const Vector3& currentPosition);
    Ptr<ITarget> Nearest(const std::vector<Ptr<ITarget>>& candidates, RelativeTargetFlags targetFlags,
                         const Vector3& currentPosition);

    Ptr<IAutoModeParty> _party;
    Ptr<IAutoModeTargetCollection> _targetCollection;
    Ptr<IAutoModeTargetCollection> _hideTargetCollection;
    Ptr<IAutoModeRouteNavigator> _routeNavigator;
    TargetInfo _targetInfo;
    std::optional<AutoModeOptionFlag> _oldOptionFlags;  // of the last search
    AutoReleaseHandle _sleepDisable;
    float _pauseRemainingTime = 0;
};

}  // namespace game::battle
