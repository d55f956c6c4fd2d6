#pragma once

#include <optional>

#include "battle/control/SkillSettingVisualizer.h"
#include "battle/control/VirtualPad.h"
#include "framework/async/Cancellation.h"

namespace game::battle {

class BattleCameraController;

// Who hears how an aiming ends.
struct ISkillSettingsProcessorNotification {
    virtual ~ISkillSettingsProcessorNotification() = default;
    virtual void OnSkillCancel() = 0;
    virtual void OnSkillExecute(const Vector3& waypoint, float timingRate,
                                const SkillSettingOwnerInfo& ownerInfo) = 0;
    virtual void OnAutoSkillFail() = 0;  // the point that auto mode chose can't be aimed at
};

// Aims a skill. The player steers with the pad and fires when he lets it go; auto mode brings its own target.
// A gauge that rises and falls back tells how well the moment was chosen.
class SkillSettingProcessor final : public CancellationComponent {
public:
    static constexpr float VirtualPadSkillControlDragSensitivity = 2.5f;

    void PostInitialize(Ptr<ISkillSettingProcessorVisualizer> visualizer,  // may be none
                        Ptr<ISkillSettingsProcessorNotification> notification,
                        Ptr<BattleCameraController> battleCameraController,
                        Ptr<ui::ISystemSePlayer> systemSePlayer, Ptr<IVirtualPad> virtualPad);

    // With a target, auto mode aims.
    void SetSkillMode(const data::Skill& skill,
                      std::shared_ptr<const RegisteredSkillSequenceData> skillSequenceData,
                      SkillSettingOwnerInfo ownerInfo, std::optional<Vector3> autoTargetPosition = {});
    void UpdateScene();
    void SkillCancel();
    void ExecuteSkill();  // the fired skill has begun
    [[nodiscard]] AutoReleaseHandle DisableSkillCancelForTutorial();

    bool IsActive() const { return _isActive; }
    bool IsAutoSelecting() const { return _isActive && _autoTargetPosition.has_value(); }
    int SelectIndex() const { return _ownerInfo.SelectingIndex; }
    bool IsValidTouch() const { return _skillTargetPos.has_value(); }

protected:
    void OnDestroyed() override;

private:
    void UpdateAutoSkillSetting();
    void UpdateVirtualPadSkillSettingFixCenter();
    void UpdateVirtualPadSkillSetting();
    void FireOnRelease();
    void UpdateSkillTimingGauge(const std::optional<Vector3>& aimPoint, const Vector3& touchPoint);
    void SkillExecute(std::optional<Vector3> point);
    void EndAiming();

    Vector3 ExecutorPosition() const;  // on the ground
    Vector3 ExecutorForward() const;
    std::optional<Vector3> CorrectionSkillEffectPosInRange(Vector3 target) const;
    bool NeedAdjustmentWallPos() const;
    std::optional<Vector3> PickGround(const Vector3& point) const;
    void TargetRotateProcess(const Vector3& point);
    float TimingRate() const;

    bool _isActive = false;
    const data::Skill* _skill = nullptr;
    std::shared_ptr<const RegisteredSkillSequenceData> _skillSequenceData;
    SkillSettingOwnerInfo _ownerInfo;
    std::optional<Vector3> _autoTargetPosition;
    float _autoUseTimingRate = 0;  // the gauge's height at which auto mode fires
    float _skillInputTime = 0;     // seconds of real time
    std::optional<Vector3> _skillTargetPos;
    float _timingCounter = 0;
    int _stoppingCount = 0;  // frames for which a full gauge still stands
    float _gaugeAcceleration = 0;
    bool _isSkillCancelEnabledForTutorial = true;
    AutoReleaseHandle _readyEffect;

    bool _startVirtualPad = false;
    Vector2 _oldVirtualPadTouchVec;
    Vector3 _currentControlPos;  // what the finger moves

    Ptr<ISkillSettingProcessorVisualizer> _visualizer;
    Ptr<ISkillSettingsProcessorNotification> _notification;
    Ptr<BattleCameraController> _battleCameraController;
    Ptr<ui::ISystemSePlayer> _systemSePlayer;
    Ptr<IVirtualPad> _virtualPad;
};

}  // namespace game::battle
