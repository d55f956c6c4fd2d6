/*
 * Keeps a connection in the navigation world in step with a component and its object. OnEnabled
 * takes a bridge from the world, the setters and moves of the object write to it through
 * UpdateLink, and OnDisabled gives it back. While there is no bridge, a setter only stores its
 * value, which is sent on enabling.
 */
#include "platform/navigation/NavMeshLink.h"

#include "platform/navigation/NavMeshWorld.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<NavMeshLink> s_navMeshLinkType;

void NavMeshLink::SetAgentTypeId(int id) {
    _agentTypeId = id;
    UpdateLink();
}
void NavMeshLink::SetStartPoint(const Vector3& point) {
    _startPoint = point;
    UpdateLink();
}
void NavMeshLink::SetEndPoint(const Vector3& point) {
    _endPoint = point;
    UpdateLink();
}
void NavMeshLink::SetWidth(float width) {
    _width = width;
    UpdateLink();
}
void NavMeshLink::SetArea(int area) {
    _area = area;
    UpdateLink();
}
void NavMeshLink::SetBidirectional(bool isBidirectional) {
    _isBidirectional = isBidirectional;
    UpdateLink();
}

void NavMeshLink::OnEnabled() {
    auto& world = detail::NavMeshWorld::Get();
    // The bridge comes first, since UpdateLink does nothing while it is 0.
    _bridge = world.AddBridge(this);
    world.Join(*this);
    UpdateLink();
}

void NavMeshLink::OnDisabled() {
    auto& world = detail::NavMeshWorld::Get();
    world.Leave(*this);
    // Sets the bridge to 0 as it hands it back, so that a later setter can't write to one that is
    // gone.
    world.RemoveBridge(std::exchange(_bridge, 0));
}

void NavMeshLink::OnNavigating(float delta) {
    if (_isAutoUpdating && GetTransform()->Version() != _transformVersion) UpdateLink();
}

void NavMeshLink::UpdateLink() {
    if (_bridge == 0) return;
    const auto transform = GetTransform();
    // Remembered so that OnNavigating updates only after the object has moved again.
    _transformVersion = transform->Version();
    // An area out of range is clamped: -1 becomes 0.
    detail::NavMeshWorld::Get().SetBridge(_bridge, _agentTypeId,
                                          {.start = transform->TransformPointUnscaled(_startPoint),
                                           .end = transform->TransformPointUnscaled(_endPoint),
                                           .width = _width,
                                           .area = Maths::Clamp(_area.Get(), 0, NavMeshArea::Count - 1),
                                           .bidirectional = _isBidirectional});
}

}  // namespace platform
