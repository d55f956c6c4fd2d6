#pragma once

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace platform {
class NavMeshAgent;
class NavMeshLink;
}  // namespace platform

namespace game::world {

class CustomNavMeshLink;

enum class NavMeshLinkMoveCommandType {
    None = 0,
    KeeAllWarp,  // moves the agent alone: the scene object, the destination and the last moves stay
};

struct NavMeshLinkMoveCommand {
    NavMeshLinkMoveCommandType Type = NavMeshLinkMoveCommandType::None;
    Vector3 Param_Vector;

    static NavMeshLinkMoveCommand Create_KeepAllWarp(const Vector3& position) {
        return {NavMeshLinkMoveCommandType::KeeAllWarp, position};
    }
};

// Who is taken across links.
struct INavMeshLinkMoveProcessor {
    virtual ~INavMeshLinkMoveProcessor() = default;
    virtual void RecieveCommand(const NavMeshLinkMoveCommand& command) = 0;
    virtual Ptr<NavMeshAgent> NavigationAgent() const = 0;
    virtual Vector3 CurrentPosition() const = 0;  // of the scene object
    virtual float LinkMoveSpeed() const = 0;      // before the link's own rate

    virtual void OnStartLink(const Ptr<NavMeshLink>& link) {}
    virtual void OnStartCustomLink(const Ptr<CustomNavMeshLink>& link) {}
    virtual void OnEndLink(const Ptr<NavMeshLink>& link) {}
    virtual void OnEndCustomLink(const Ptr<CustomNavMeshLink>& link) {}
};

}  // namespace game::world
