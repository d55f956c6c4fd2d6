/*
 * Runs the aiming of one skill from SetSkillMode to its firing or cancelling. UpdateScene checks
 * the time limit and the owner, then lets auto mode or one of two pad modes find a point, which
 * also drives the gauge, the executor's rotation and the visualizer. Letting go of the pad, or the
 * right moment in auto mode, leads to SkillExecute, which notifies the listener but leaves the
 * ranges on show. ExecuteSkill takes them down later, while SkillCancel does everything at once.
 * PostInitialize has to come before all of this.
 */
#include "battle/control/SkillSettingProcessor.h"

#include <array>
#include <cmath>
#include <limits>

#include "battle/flow/BattleCameraController.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/UserCharacter.h"
#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"
#include "platform/physics/Physics.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::battle {

namespace {

// Counted in frames, not seconds, so the pause of a full gauge depends on the frame rate.
constexpr int c_gaugeMaxCount = 8;
// Longer than the full mark of 1, so a small overshoot is kept: a counter of 1.05 reads 1.05 and
// not 0.05.
constexpr float c_gaugePeriod = 1.3f;
constexpr float c_nonTimingSkillUseTime = 0.5f;  // seconds that auto mode waits without a gauge
constexpr float c_controlPointDepth = 275;       // at which the finger's way is measured
constexpr float c_tolerance = 0.01f;

// Drops the height, so that lengths and directions are measured along the ground.
Vector3 Flat(const Vector3& point) { return {point.x, 0, point.z}; }

}  // namespace

bool SkillSettingOwnerInfo::IsInvalidSkillOwner() const {
    // The null test has to stay first, as the later ones go through the pointer.
    return IsNullOrInvalidTarget(_skillOwnerController) || _skillOwnerController->IsDead() ||
           !_skillOwnerController->IsSkillAvailable();
}
Ptr<IReadOnlySkillOwner> SkillSettingOwnerInfo::SkillOwner() const { return _skillOwnerController; }
// Needs an owner: a default-built info has no controller to ask.
std::shared_ptr<const ITargetRelationChecker> SkillSettingOwnerInfo::RelationChecker() const {
    return _skillOwnerController->TargetOwnerInfo().RelationChecker;
}

// The visualizer may be null and is tested before use. The other four are used without a test, so
// they must be set before aiming starts.
void SkillSettingProcessor::PostInitialize(Ptr<ISkillSettingProcessorVisualizer> visualizer,
                                           Ptr<ISkillSettingsProcessorNotification> notification,
                                           Ptr<BattleCameraController> battleCameraController,
                                           Ptr<ui::ISystemSePlayer> systemSePlayer,
                                           Ptr<IVirtualPad> virtualPad) {
    _visualizer = std::move(visualizer);
    _notification = std::move(notification);
    _battleCameraController = std::move(battleCameraController);
    _systemSePlayer = std::move(systemSePlayer);
    _virtualPad = std::move(virtualPad);
}

void SkillSettingProcessor::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_visualizer) _visualizer->Dispose();
}

// ---- Beginning and end

void SkillSettingProcessor::SetSkillMode(const data::Skill& skill,
                                         std::shared_ptr<const RegisteredSkillSequenceData> skillSequenceData,
                                         SkillSettingOwnerInfo ownerInfo,
                                         std::optional<Vector3> autoTargetPosition) {
    _isActive = true;
    // Just the address is kept, so the skill must outlive the aiming.
    _skill = &skill;
    _skillSequenceData = std::move(skillSequenceData);
    _ownerInfo = std::move(ownerInfo);
    _skillInputTime = _timingCounter = _gaugeAcceleration = 0;
    _stoppingCount = c_gaugeMaxCount;
    if (_visualizer) {
        _visualizer->ShowSkillSelectingRange(_ownerInfo.SettingAgent->ExecutorPosition(),
                                             skill.CircleRangeRadius(), skill.CircleHoleRadius());
        _visualizer->HideSkillEffectRange(EffectRangeHideType::Hide);
        _visualizer->ShowSkillEffectRange(skill, _ownerInfo);
    }
    // Assigning the new handle lets go of an earlier one.
    if (!_ownerInfo.IsInvalidSkillOwner()) _readyEffect = _ownerInfo.SettingAgent->PlaySkillReadyEffect();
    _systemSePlayer->PlaySe(ui::SystemSeCue::ing_skill_activation).Forget();
    _autoTargetPosition = autoTargetPosition;
    // Auto mode draws a fresh threshold for every aiming, so its timing varies. With 0.93 drawn,
    // it fires in the first frame in which the gauge reads more than 0.93.
    _autoUseTimingRate = autoTargetPosition ? Random::Range(0.8f, 1.0f) : 0;
    _startVirtualPad = false;
}

// Shared by all three ways out. It leaves _ownerInfo and _skillTargetPos alone, because the
// callers clear them at different moments.
void SkillSettingProcessor::EndAiming() {
    _isActive = false;
    _readyEffect = nullptr;
    _autoTargetPosition = std::nullopt;
}

void SkillSettingProcessor::ExecuteSkill() {
    if (_visualizer) {
        _visualizer->HideSkillSelectingRange();
        _visualizer->HideSkillEffectRange(EffectRangeHideType::Execute);
    }
    EndAiming();
    _ownerInfo = {};
    _skillTargetPos = std::nullopt;
}

void SkillSettingProcessor::SkillCancel() {
    // While cancelling is forbidden the aiming goes on. A time limit that has run out starts again
    // from 0, otherwise UpdateScene would end up here in every frame and never reach the pad.
    if (!_isSkillCancelEnabledForTutorial) {
        if (_skillInputTime >= GameConfigParam::SkillInput_WaitTime) _skillInputTime = 0;
        return;
    }
    if (_isActive) _systemSePlayer->PlaySe(ui::SystemSeCue::ing_skill_cancel).Forget();
    if (_visualizer) {
        _visualizer->HideSkillSelectingRange();
        _visualizer->HideSkillEffectRange(EffectRangeHideType::Fade);
    }
    EndAiming();
    // The listener is told before _ownerInfo is cleared, so SelectIndex() still gives the owner's
    // place during the call.
    _notification->OnSkillCancel();
    _ownerInfo = {};
    _skillTargetPos = std::nullopt;
    // The pad is reset just when this aiming had taken up a touch.
    if (std::exchange(_startVirtualPad, false)) _virtualPad->Reset();
}

void SkillSettingProcessor::SkillExecute(std::optional<Vector3> point) {
    // No point was ever found, so letting go counts as a cancel.
    if (!point) {
        SkillCancel();
        return;
    }
    // The gauge overshoots a little before it stops, so 1.04 is reported as 1.
    const float timingRate = std::min(TimingRate(), 1.0f);
    // Must come before the exchange below, since it turns the executor through _ownerInfo.
    TargetRotateProcess(*point);
    EndAiming();
    // Emptied before the call, so a listener that starts the next aiming from inside it does not
    // have its new owner wiped. _skillTargetPos stays until ExecuteSkill.
    const auto ownerInfo = std::exchange(_ownerInfo, {});
    _notification->OnSkillExecute(*point, timingRate, ownerInfo);
}

AutoReleaseHandle SkillSettingProcessor::DisableSkillCancelForTutorial() {
    _isSkillCancelEnabledForTutorial = false;
    // The handle can outlive the processor, hence the test before the flag is restored.
    return OnRelease([self = Ptr<SkillSettingProcessor>(this)] {
        if (self) self->_isSkillCancelEnabledForTutorial = true;
    });
}

// ---- A frame

void SkillSettingProcessor::UpdateScene() {
    if (!_isActive) return;
    // Tested before any aiming, so a skill whose owner has died or lost it cannot fire in this
    // frame.
    if (_skillInputTime >= GameConfigParam::SkillInput_WaitTime || _ownerInfo.IsInvalidSkillOwner()) {
        SkillCancel();
        return;
    }
    // Unscaled, because the game itself is slowed while a skill is aimed.
    _skillInputTime += TimeEx::ClampUnscaledDeltaTime();
    if (_autoTargetPosition) {
        UpdateAutoSkillSetting();
    } else if (_skill->SkillVariableRange.IsFixedCenter()) {
        UpdateVirtualPadSkillSettingFixCenter();
    } else {
        UpdateVirtualPadSkillSetting();
    }
}

Vector3 SkillSettingProcessor::ExecutorPosition() const {
    return Flat(_ownerInfo.SettingAgent->ExecutorPosition());
}
Vector3 SkillSettingProcessor::ExecutorForward() const {
    // Keeps the yaw alone, so a tilted executor still yields a direction along the ground.
    const float yaw = _ownerInfo.SettingAgent->ExecutorRotation().EulerAngles().y;
    return Quaternion::Euler({0, yaw, 0}) * Vector3::Forward;
}

// The pad only turns the range around its owner.
void SkillSettingProcessor::UpdateVirtualPadSkillSettingFixCenter() {
    const auto position = _ownerInfo.SettingAgent->ExecutorPosition();
    if (!_startVirtualPad) {
        // Nothing is shown and the gauge stands still until the first touch.
        if (!_virtualPad->TappedPad()) return;
        // One unit ahead, so a tap without a drag fires the way the executor faces.
        _skillTargetPos = position + ExecutorForward();
        _startVirtualPad = true;
    }
    if (_virtualPad->TappedPad() && _virtualPad->IsDragged()) {
        // Screen y becomes world z. With a Max of 6, a drag of (0.5, 0) puts the point 3 units
        // along x from the owner.
        const auto drag = _virtualPad->DraggedVec() * _skill->SkillVariableRange.VariableMinMax.Max;
        _skillTargetPos = position + Vector3(drag.x, 0, drag.y);
    }
    UpdateSkillTimingGauge(_skillTargetPos, _skillTargetPos.value_or(position));
    FireOnRelease();
}

// The finger moves a point over the ground.
void SkillSettingProcessor::UpdateVirtualPadSkillSetting() {
    const auto executor = ExecutorPosition();
    const auto finger = _virtualPad->TouchedPos();
    if (!_startVirtualPad) {
        if (!_virtualPad->TappedPad()) return;
        _currentControlPos = executor + ExecutorForward() * _skill->SkillVariableRange.UnselectableLength;
        // Starting from the present touch makes the first movement zero, so the point does not
        // jump to the finger.
        _oldVirtualPadTouchVec = finger;
        _startVirtualPad = true;
    }
    const auto& camera = _battleCameraController->BattleCamera();
    const auto worldOf = [&](const Vector2& screen) {
        return camera->ScreenToWorldPoint({screen.x, screen.y, c_controlPointDepth});
    };
    // Both touches are projected at the same depth and just their difference is used. The point
    // therefore moves along with the finger, wherever on the screen the touch began.
    _currentControlPos += Flat(worldOf(finger) - worldOf(_oldVirtualPadTouchVec));
    _oldVirtualPadTouchVec = finger;
    const float radius = _skill->CircleRangeRadius();
    // The moved point itself is held at the rim, not just the result. With a radius of 5, a finger
    // that has gone on to 8 and comes back by 1 gives 4 at once, not 7.
    const auto offset = Flat(_currentControlPos) - executor;
    if (radius > 0 && offset.Magnitude() > radius)
        _currentControlPos = executor + offset.Normalized() * radius;

    // Over unreachable ground the last good point stays, and letting go fires there.
    if (const auto aimPoint = CorrectionSkillEffectPosInRange(_currentControlPos)) _skillTargetPos = aimPoint;
    UpdateSkillTimingGauge(_skillTargetPos, PickGround(_currentControlPos).value_or(_currentControlPos));
    FireOnRelease();
}

void SkillSettingProcessor::FireOnRelease() {
    if (!_startVirtualPad || _virtualPad->TappedPad()) return;
    // Cleared first, so a cancel from SkillExecute does not reset a pad that has already been let
    // go.
    _startVirtualPad = false;
    SkillExecute(_skillTargetPos);
}

void SkillSettingProcessor::UpdateAutoSkillSetting() {
    // Worked out anew in each frame, as the executor's position may have changed since the last
    // one.
    const auto aimPoint = CorrectionSkillEffectPosInRange(*_autoTargetPosition);
    UpdateSkillTimingGauge(aimPoint, aimPoint.value_or(Vector3()));
    if (!aimPoint) {
        SkillCancel();
        _notification->OnAutoSkillFail();
        return;
    }
    const bool isTime = _skill->IsSkillTiming() ? TimingRate() > _autoUseTimingRate
                                                : _skillInputTime > c_nonTimingSkillUseTime;
    if (isTime) SkillExecute(aimPoint);
}

// ---- The gauge

float SkillSettingProcessor::TimingRate() const {
    return _skill->IsSkillTiming() ? std::fmod(_timingCounter, c_gaugePeriod) : 0;
}

// It rises faster and faster, stands for some frames when it is full, and begins anew.
void SkillSettingProcessor::UpdateSkillTimingGauge(const std::optional<Vector3>& aimPoint,
                                                   const Vector3& touchPoint) {
    if (!aimPoint) {
        _timingCounter = 0;
        if (_visualizer) _visualizer->HideSkillEffectRange(EffectRangeHideType::Hide);
        return;
    }
    const float deltaTime = TimeEx::GameClampUnscaledDeltaTime();
    // The speed itself grows, so the gauge climbs along a curve. With VariableTime 2 and a
    // deltaTime of 0.1 it reads 0.02, 0.06, 0.12 and so on, and passes 1 in the tenth frame at
    // 1.1. It stands there for seven more frames and falls to 0 in the eighteenth.
    _gaugeAcceleration += _skill->SkillVariableRange.VariableTime * deltaTime;
    if (_timingCounter <= 1) {
        _timingCounter += deltaTime * _gaugeAcceleration;
    } else if (--_stoppingCount <= 0) {
        _gaugeAcceleration = _timingCounter = 0;
        _stoppingCount = c_gaugeMaxCount;
    }
    // Turns the executor before the visualizer is handed the same agent, so the shapes see the new
    // rotation.
    TargetRotateProcess(*aimPoint);
    if (_visualizer) {
        _visualizer->UpdateSkillEffectRange(
            {*_skill, _skillSequenceData, _ownerInfo, *aimPoint, touchPoint, TimingRate()});
    }
}

void SkillSettingProcessor::TargetRotateProcess(const Vector3& point) {
    const auto direction = Flat(point) - ExecutorPosition();
    // Too short a way has no reliable direction, and the zero vector tells the agent so.
    _ownerInfo.SettingAgent->SetExecutorRotation(direction.Magnitude() < 0.00001f ? Vector3()
                                                                                  : direction.Normalized());
}

// ---- Where one may aim

// Into the ring, and onto ground that can be reached. None when there is no such place.
std::optional<Vector3> SkillSettingProcessor::CorrectionSkillEffectPosInRange(Vector3 target) const {
    const auto executor = ExecutorPosition();
    const float radius = _skill->CircleRangeRadius();
    const float hole = _skill->CircleHoleRadius();
    auto offset = Flat(target) - executor;
    if (radius <= 0) {
        // Without a radius the skill stays at the executor, unless a hole pushes it out below.
        offset = {};
    } else if (offset.Magnitude() > radius) {
        offset = offset.Normalized() * radius;
    }
    // A point right on the executor is pushed ahead of him.
    if (offset.Magnitude() < hole)
        offset = (offset == Vector3() ? ExecutorForward() : offset.Normalized()) * hole;
    // With radius 5 and hole 2, a target 8 away lands at 5, one 1 away at 2, and one 3 away stays.
    // The height is 0 unless the navmesh supplies one.
    target = executor + offset;

    if (NeedAdjustmentWallPos()) {
        const auto& profile = _skillSequenceData && _skillSequenceData->IsIncludeWarp
                                  ? InGameNavMeshHelper::Player()
                                  : InGameNavMeshHelper::PlayerSkill();
        const auto ground = profile.SamplePosition(target);
        const auto path = ground ? profile.CalculatePath(executor, *ground) : std::nullopt;
        // Ground that exists but can't be walked to in full, such as an island, is refused.
        if (!path || path->status != NavMeshPathStatus::Complete) return {};
        target = *ground;
    }
    // Snapping to the navmesh may have moved the point out of the ring, so it is measured again.
    // The tolerance absorbs rounding: with radius 5, 5.005 passes and 5.02 does not.
    const float distance = (target - executor).Magnitude();
    if ((radius > 0 && distance > radius + c_tolerance) || distance < hole - c_tolerance) return {};
    return target;
}

bool SkillSettingProcessor::NeedAdjustmentWallPos() const {
    // A warp needs ground to arrive on, whatever the shape of its range.
    if (_skillSequenceData && _skillSequenceData->IsIncludeWarp) return true;
    const auto range = _skill->SkillVariableRange;
    using Type = data::SkillVariableRangeType;
    if (range.RangeType == Type::Rectangle) return false;
    // A fan around a fixed centre just turns, so its point need not be reachable. A fan that can
    // be moved, and the other shapes, do need it.
    return range.RangeType != Type::FanRadius || !range.IsFixedCenter();
}

// The highest ground that the camera sees there.
std::optional<Vector3> SkillSettingProcessor::PickGround(const Vector3& point) const {
    const auto& camera = _battleCameraController->BattleCamera();
    const auto screen = camera->WorldToScreenPoint(point);
    // Room for 100 hits. The loop compares them all and so does not rely on their order.
    std::array<RaycastHit, 100> hits;
    const int count = Physics::Raycast(camera->ScreenPointToRay({screen.x, screen.y}),
                                       std::numeric_limits<float>::infinity(), hits,
                                       Layers::MaskOf(Layers::Ground) | Layers::MaskOf(Layers::Navigation));
    std::optional<Vector3> highest;
    for (int i = 0; i < count; ++i) {
        if (!highest || hits[i].point.y > highest->y) highest = hits[i].point;
    }
    // None when the ray meets no ground, and the caller then uses the control point itself.
    return highest;
}

}  // namespace game::battle
