#pragma once

#include "platform/navigation/NavMeshParticipant.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

// Connects two places of an agent type's mesh that the ground doesn't connect, while it is enabled. Its ends
// are in the frame of its object, whose scale doesn't count; the far one lies in the same tile of the mesh or
// in the next.
class NavMeshLink : public Component, private detail::NavMeshParticipant {
public:
    int AgentTypeId() const { return _agentTypeId; }
    void SetAgentTypeId(int id);
    const Vector3& StartPoint() const { return _startPoint; }
    void SetStartPoint(const Vector3& point);
    const Vector3& EndPoint() const { return _endPoint; }
    void SetEndPoint(const Vector3& point);
    float Width() const { return _width; }  // across the way, half of it on each side
    void SetWidth(float width);
    int Area() const { return _area; }
    void SetArea(int area);
    void SetBidirectional(bool isBidirectional);

    // It follows its object; otherwise UpdateLink does.
    void SetAutoUpdating(bool isUpdating) { _isAutoUpdating = isUpdating; }
    void UpdateLink();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnNavigating(float delta) override;

    Serialized<int> _agentTypeId{"agentTypeId"};
    Serialized<Vector3> _startPoint{"startPoint", Vector3{0, 0, -2.5f}};
    Serialized<Vector3> _endPoint{"endPoint", Vector3{0, 0, 2.5f}};
    Serialized<float> _width{"width"};
    Serialized<int> _area{"area"};
    Serialized<bool> _isBidirectional{"bidirectional", true};
    Serialized<bool> _isAutoUpdating{"autoUpdate"};

    unsigned _bridge = 0;
    uint32_t _transformVersion = 0;
};

}  // namespace platform
