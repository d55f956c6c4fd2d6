#pragma once

#include <functional>

#include "framework/async/Cancellation.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Serialized.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/MoveStuckChecker.h"

namespace platform {
class Animator;
}

namespace game::world {

class NavMeshAgentInfo;
class NavMeshController;

// Whoever moves about the map by himself: goes to targets, brakes before them, gives up when he is stuck, and
// wanders about a place while nobody wants anything.
class WorldMapCharacterController : public CancellationComponent {
public:
    static constexpr float DefaultMoveDistance = 10;
    static constexpr float MinMoveDistRate = 0.5f;
    static constexpr float MoveInterval = 3;  // seconds between two steps
    static constexpr float MoveSamplePositionMaxDistance = 10;
    static constexpr float EnoughRoom = 9;  // between two of them, and to what else can be tapped
    static constexpr Vector3 RayCastOffset{0, 2, 0};
    static constexpr float DefaultRayCastRadius = 1.5f;

    void Setup(int index, const Vector3& position, float raycastRadius, const NavMeshAgentInfo& info);
    virtual void UpdateProcess();  // once a frame

    virtual void GoToTargetPosition(const Vector3& target);
    void GoToNearTargetPos(const Vector3& center, float distance) {
        GoToTargetPosition(GetNearTargetPos(center, distance));
    }
    // A random one that can be reached.
    virtual Vector3 GetNearTargetPos(const Vector3& center, float distance) const;
    virtual void Warp(const Vector3& position);
    virtual bool IsMoving() const { return _isMoving; }

    virtual bool EnableAutoMove() const { return _enableAutoMove; }
    virtual void SetEnableAutoMove(bool isEnabled) { _enableAutoMove = isEnabled; }
    const Vector3& AutoMoveCenterPos() const { return _autoMoveCenterPos; }
    void SetAutoMoveCenterPos(const Vector3& position) { _autoMoveCenterPos = position; }
    float AutoMoveTargetDistance = DefaultMoveDistance;
    float OriginalMoveSpeedRate = 3;
    std::function<void()> OnMoveStop;

    Ptr<Transform> CharacterPoint() const { return _characterPoint; }  // where the model stands; may be none
    Ptr<platform::Animator> Animation() const;
    Vector3 RayCastPosition() const { return GetTransform()->Position() + RayCastOffset; }
    static std::string GetGroundTag(const Vector3& rayCastPosition, float radius);  // "Sea" or empty

protected:
    virtual void stopEvent(const Ptr<NavMeshController>& controller, const Vector3& target) {}
    virtual void OnMoveStopFunc();
    virtual void AutoMoveUpdate();
    virtual void UpdateMoveMotion(const std::string& groundTag) {}
    virtual void UpdateMoveEffect(const std::string& groundTag) {}
    virtual void UpdateCharaAnim(const std::string& groundTag) {}
    virtual void UpdateMoveSpeed();

    // As above, but beside islands and others: who wanders must not hide them or take their taps. Where it's
    // crowded, it may be farther away. A place can have less room for him than the sea knows of.
    Vector3 FindRoomNear(const Vector3& center, float distance,
                         const std::function<float(const Vector3&)>& mostRoomAt = nullptr) const;
    static float RoomBetween(const Vector3& ship, const Vector3& other);

    Ptr<NavMeshController> _navMeshController;
    Ref<MoveNavMeshCharacterModule> _moveModule;
    MoveStuckChecker _stuckChecker{GameConfigParam::MoveStuckCheckerParam_Default};
    float _radius = 0;
    int _agentTypeIndex = 0;

private:
    float RoomAt(const Vector3& place) const;
    bool IsInTheWay() const;  // somebody has come too near

    Serialized<Transform> _characterPoint{"CharacterPoint", Optional};
    Vector3 _autoMoveCenterPos;
    Vector3 _destination;  // of the latest move
    float _autoMoveTimer = 0;
    bool _enableAutoMove = true;
    bool _isMoving = false;
};

}  // namespace game::world
