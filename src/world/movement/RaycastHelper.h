#pragma once

#include <array>
#include <optional>

#include "framework/Platform.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"

namespace game::world {

// Asks the scene's colliders about obstacles and ground. Each question writes its hits to the front of one
// shared buffer, so read them before the next.
struct RaycastHelper {
    static constexpr float Default_RaycastDistance = 1000;
    static constexpr int DefaultLayerMask_General =
        Layers::MaskOf(Layers::Default) | Layers::MaskOf(Layers::Ground);
    static constexpr int DefaultLayerMask_Ground = Layers::MaskOf(Layers::Ground);
    static std::array<RaycastHit, 1024> RaycastHitCache;
    static std::array<Ptr<Collider>, 1024> OverlapColliderCache;

    using Triggers = QueryTriggerInteraction;

    // What lies between two points; a sphere rolls along the line that its lowest point begins at.
    static int GetHitCountBetweenRay(const Vector3& origin, const Vector3& target, float originOffsetY = 0,
                                     std::optional<bool> hitBackfaces = std::nullopt,
                                     int layerMask = DefaultLayerMask_General,
                                     Triggers queryTriggerInteraction = Triggers::Ignore);
    static bool CheckHitBetweenRay(const Vector3& origin, const Vector3& target, float originOffsetY = 0,
                                   std::optional<bool> hitBackfaces = std::nullopt,
                                   int layerMask = DefaultLayerMask_General,
                                   Triggers queryTriggerInteraction = Triggers::Ignore);
    static int GetHitCountBetweenSphere(const Vector3& origin, const Vector3& target, float radius,
                                        float originOffsetY = 0,
                                        std::optional<bool> hitBackfaces = std::nullopt,
                                        int layerMask = DefaultLayerMask_General,
                                        Triggers queryTriggerInteraction = Triggers::Ignore);
    static bool CheckHitBetweenSphere(const Vector3& origin, const Vector3& target, float radius,
                                      float originOffsetY = 0,
                                      std::optional<bool> hitBackfaces = std::nullopt,
                                      int layerMask = DefaultLayerMask_General,
                                      Triggers queryTriggerInteraction = Triggers::Ignore);

    // How far one gets towards the target: a little short of the first obstacle. A lifted way ends on the
    // ground below its end.
    static Vector3 GetBetweenSafePositionRay(const Vector3& origin, const Vector3& target,
                                             float originOffsetY = 0,
                                             std::optional<float> pushBackDitance = std::nullopt,
                                             std::optional<bool> hitBackfaces = std::nullopt,
                                             int layerMask = DefaultLayerMask_General,
                                             Triggers queryTriggerInteraction = Triggers::Ignore);
    static Vector3 GetBetweenSafePositionSphere(const Vector3& origin, const Vector3& target, float radius,
                                                float originOffsetY = 0,
                                                std::optional<float> pushBackDitance = std::nullopt,
                                                std::optional<bool> hitBackfaces = std::nullopt,
                                                int layerMask = DefaultLayerMask_General,
                                                Triggers queryTriggerInteraction = Triggers::Ignore);

    // The ground above or below that is nearest; what is higher than the limit doesn't count. The position
    // itself when nothing but that was found, none when nothing at all.
    static std::optional<Vector3> FindGroundHitRay(const Vector3& position,
                                                   std::optional<float> limitOffsetY = std::nullopt,
                                                   std::optional<float> upDistance = std::nullopt,
                                                   std::optional<float> downDistance = std::nullopt,
                                                   std::optional<bool> hitBackfaces = std::nullopt,
                                                   int layerMask = DefaultLayerMask_Ground,
                                                   Triggers queryTriggerInteraction = Triggers::Ignore);
    static std::optional<Vector3> FindGroundHitSphere(const Vector3& position, float radius,
                                                      std::optional<float> limitOffsetY = std::nullopt,
                                                      std::optional<float> upDistance = std::nullopt,
                                                      std::optional<float> downDistance = std::nullopt,
                                                      std::optional<bool> hitBackfaces = std::nullopt,
                                                      int layerMask = DefaultLayerMask_Ground,
                                                      Triggers queryTriggerInteraction = Triggers::Ignore);
    static bool CheckOnGroundRay(const Vector3& position, std::optional<bool> hitBackfaces = std::nullopt,
                                 int layerMask = DefaultLayerMask_Ground,
                                 Triggers queryTriggerInteraction = Triggers::Ignore);
    static bool CheckOnGroundSphere(const Vector3& position, float radius,
                                    std::optional<bool> hitBackfaces = std::nullopt,
                                    int layerMask = DefaultLayerMask_Ground,
                                    Triggers queryTriggerInteraction = Triggers::Ignore);

    static void ClearCache();  // holds nothing of the scene that ends
};

}  // namespace game::world
