#pragma once

#include "battle/skills/ISkillContext.h"

// Motion that one behaviour of a skill makes and others use.
namespace game::battle {

struct ISkillOwnerRotationMediator {
    virtual ~ISkillOwnerRotationMediator() = default;
    virtual float GetCurrentAngle() const = 0;
};

// Turns the skill's owner by an angle on top of his own facing. Angles are degrees. Outside the turn its end
// counts.
class SkillOwnerRotationMediator final
    : public Implements<SkillContextAutoExecutor, ISkillOwnerRotationMediator> {
public:
    static constexpr const char* Key = "SkillOwnerRotationMediator";

    SkillOwnerRotationMediator(float startAngle, float rotateTime, float targetAngle,
                               data::SkillSequenceStartConditionDefinition startConditionDefinition);

    bool IsRunning() const { return _isRunning; }
    float GetCurrentAngle() const override;

protected:
    void OnStart(CancellationToken token) override;
    void OnStop() override { _isRunning = false; }

private:
    Task<> Turn(CancellationToken token);

    float _startAngle;
    float _rotateTime;   // of game time
    float _targetAngle;  // added to the first
    float _elapsedTime = 0;
    bool _isRunning = false;
};

// Where a flying object is, for a character that moves to its end. Kept under the trigger of the object's
// node.
struct ISkillOwnerPositionMediator {
    // Wait: nothing was reported yet; Completed: the last position was.
    INNER_ENUM(ConnectSequenceState, Wait, Running, Completed);

    virtual ~ISkillOwnerPositionMediator() = default;
    virtual Vector3 GetCurrentPosition() const = 0;
    virtual ConnectSequenceState GetCurrentState() const = 0;
    virtual bool IsConnected() const = 0;
};

class SkillOwnerPositionMediator final
    : public Implements<SkillContextAutoExecutor, ISkillOwnerPositionMediator> {
public:
    using Implements<SkillContextAutoExecutor, ISkillOwnerPositionMediator>::Implements;

    // The first execution that connects feeds it.
    void SetConnectInstanceId(SkillBehaviorPlayerInstanceId instanceId) {
        _connectedInstanceId = std::move(instanceId);
    }
    void SetPosition(const Vector3& position);
    void SetComplete(const Vector3& position);

    Vector3 GetCurrentPosition() const override { return _position; }
    ConnectSequenceState GetCurrentState() const override { return _currentState; }
    bool IsConnected() const override { return _connectedInstanceId.IsValid(); }

protected:
    void OnStart(CancellationToken) override {}
    void OnStop() override {}

private:
    SkillBehaviorPlayerInstanceId _connectedInstanceId;
    Vector3 _position;
    ConnectSequenceState _currentState = ConnectSequenceState::Wait;
};

}  // namespace game::battle
