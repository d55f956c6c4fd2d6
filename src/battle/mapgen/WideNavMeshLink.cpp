/*
 * Builds a wide crossing on one scene object as a row of navigation links that share out the x
 * distance between two points. The flags decide whether a box collider and a carving obstacle are
 * added over the same span, and whether the object is registered as a navigation mesh source. The
 * steps build on each other: the layer and the collider are set before the registration, which
 * reads the one and asks for collider geometry.
 */
#include "battle/mapgen/MapManager.h"
#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshLink.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "world/movement/NavMeshManager.h"

namespace game::battle {

std::vector<Ptr<NavMeshLink>> MapManager::CreateWideNavMeshLink(const Ptr<SceneObject>& obj,
                                                                const Vector3& startPosition,
                                                                const Vector3& endPosition, int divideSize,
                                                                const CreateCreateWideNavMeshLinkParam* param,
                                                                CreateWideNavMeshLinkFlag flags) {
    using enum CreateWideNavMeshLinkFlag;
    if (divideSize < 1 || !obj) return {};
    const auto given = param ? *param : CreateCreateWideNavMeshLinkParam();
    if (HasAny(flags, SetLayer)) obj->SetLayer(Layers::NavigationLink);

    const auto way = endPosition - startPosition;
    // The points lie at the foot of the box, so the centre is raised by half its height. The box
    // takes its height from the parameter and not from the points' difference in y.
    const auto center = (startPosition + endPosition) * 0.5f + Vector3::Up * (given.ColliderHeight * 0.5f) +
                        given.ColliderPositionOffset;
    const auto size = Vector3{way.x, given.ColliderHeight, way.z} + given.ColliderSizeOffset;
    if (HasAny(flags, CreateCollider)) {
        const auto collider = obj->AddComponent<BoxCollider>();
        collider->SetCenter(center);
        collider->SetSize(size);
        // The setup functions run after the defaults are set, so they can override them.
        if (given.SetupColliderFunc) given.SetupColliderFunc(collider);
    }
    if (HasAny(flags, CreateObstacle)) {
        const auto obstacle = obj->AddComponent<NavMeshObstacle>();
        obstacle->SetCarving(true);
        obstacle->SetShape(NavMeshObstacleShape::Box);
        obstacle->SetCenter(center);
        obstacle->SetSize(size);
        if (given.SetupObstacleFunc) given.SetupObstacleFunc(obstacle);
    }

    std::vector<Ptr<NavMeshLink>> links;
    const float width = way.x / static_cast<float>(divideSize);
    // With a way of 6 in x and a divideSize of 3, the links are 2 wide and start 0, 2 and 4 from
    // startPosition.x. Points with the same x give no links, but the collider, the obstacle and
    // the source are still made.
    for (int i = 0; way.x != 0 && i < divideSize; ++i) {
        const float x = startPosition.x + width * static_cast<float>(i);
        const auto link = obj->AddComponent<NavMeshLink>();
        link->SetWidth(width);
        link->SetStartPoint({x, startPosition.y, startPosition.z});
        link->SetEndPoint({x, endPosition.y, endPosition.z});
        link->SetBidirectional(HasAny(flags, Bidirectional));
        link->SetAutoUpdating(HasAny(flags, AutoUpdate));
        link->SetArea(given.LinkArea);
        // Without a param from the caller, the link keeps the agent type it was created with.
        if (param) link->SetAgentTypeId(NavMesh::SettingsByIndex(param->AgentTypeIndex).agentTypeId);
        if (given.SetupLinkFunc) given.SetupLinkFunc(link);
        links.push_back(link);
    }

    if (HasAny(flags, AddNavMeshSource)) {
        world::NavMeshManager::GetInstance()->AddNavMeshSource(
            given.AgentTypeIndex, *obj, Layers::MaskOf(obj->Layer()), NavMeshGeometry::Colliders,
            given.DefaultArea.value_or(NavMeshArea::NotWalkable));
        if (HasAny(flags, CreateCollider) && given.AgentTypeIndex == 0)
            AddDynamicNavMeshCounter(NavMeshSourceType::InGameCharacter);
    }
    // The links stay on the object either way; the flag only decides whether the caller gets them.
    if (!HasAny(flags, ResultNavMeshLinkArray)) links.clear();
    return links;
}

}  // namespace game::battle
