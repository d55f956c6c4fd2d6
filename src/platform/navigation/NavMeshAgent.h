#pragma once

#include "platform/navigation/NavMeshMover.h"
#include "platform/navigation/NavMeshParticipant.h"
#include "platform/scene/Component.h"

namespace platform {

// Walks its scene object over the mesh while it is enabled. With its updates switched off, the object stays
// where its owner puts it, and the owner reads NextPosition.
class NavMeshAgent final : public Component, public NavMeshMover, private detail::NavMeshParticipant {
public:
    void SetUpdatingPosition(bool isUpdating) { _isUpdatingPosition = isUpdating; }
    // Whether it turns its object to where it goes.
    void SetUpdatingRotation(bool isUpdating) { _isUpdatingRotation = isUpdating; }

    // Takes the scene object along, also while the agent is off or where there is no mesh; false then.
    bool Warp(const Vector3& position);

    void CopyState(const Component& original) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnNavigating(float delta) override;
    void OnMoved(float delta) override;

    bool _isUpdatingPosition = true;
    bool _isUpdatingRotation = true;
};

}  // namespace platform
