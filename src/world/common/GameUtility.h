#pragma once

#include <array>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/definition/MultiValue.h"
#include "framework/settings/MotionParams.h"
#include "platform/navigation/NavMesh.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"

namespace platform {
class Camera;
}

namespace game::world {

// Small computations that the world map, the dungeons, battles and screens share.
struct GameUtility {
    // Navigation. The agent type is named by its index in the table, or by its id; the mask leaves the first
    // area.

    static std::optional<Vector3> GetNavMeshSamplePosition_Index(int agentTypeIndex,
                                                                 const Vector3& targetPosition,
                                                                 float maxDistance = 5, int areaMask = 1);
    static std::optional<Vector3> GetNavMeshSamplePosition_ID(int agentTypeID, const Vector3& targetPosition,
                                                              float maxDistance = 5, int areaMask = 1);
    // The point of the mesh that is nearest to the target and can be reached from there; the target itself
    // when nothing leads on from it.
    static std::optional<Vector3> CalcNavMeshSamplePath_Index(int agentTypeIndex,
                                                              const Vector3& targetPosition,
                                                              float maxDistance = 5, int areaMask = 1);
    static std::optional<NavMeshPath> CalcNavMeshSamplePath_Index(int agentTypeIndex,
                                                                  const Vector3& sourcePosition,
                                                                  const Vector3& targetPosition,
                                                                  int areaMask = 1);
    // The target, or how far one gets towards it.
    static std::optional<Vector3> CalcNavMeshSamplePath_IndexPosition(int agentTypeIndex,
                                                                      const Vector3& sourcePosition,
                                                                      const Vector3& targetPosition,
                                                                      int areaMask = 1);
    static bool NavMeshRaycast_Index(int agentTypeIndex, const Vector3& source, const Vector3& target,
                                     NavMeshHit& hit, int areaMask = 1);
    static bool NavMeshRaycast_ID(int agentTypeID, const Vector3& source, const Vector3& target,
                                  NavMeshHit& hit, int areaMask = 1);

    // Moves a sphere in steps of eight resolutions, each with room for eight hits, and gives the nearest hit
    // that the converter makes something of (an optional or a Ptr).
    template <class Converter>
    static auto PhysicsSphereCast(const Vector3& currentPosition, const Vector3& targetPosition, float radius,
                                  float resolution, Converter&& converter, int layerMask = Layers::All,
                                  QueryTriggerInteraction triggers = QueryTriggerInteraction::UseGlobal) {
        std::decay_t<decltype(converter(std::declval<const RaycastHit&>()))> result{};
        SphereCastInSteps(currentPosition, targetPosition, radius, resolution, layerMask, triggers,
                          [&](std::span<const RaycastHit> hits) {
                              float nearest = 0;
                              for (const auto& hit : hits) {
                                  auto converted = converter(hit);
                                  if (!converted || (result && hit.distance >= nearest)) continue;
                                  result = std::move(converted);
                                  nearest = hit.distance;
                              }
                              return static_cast<bool>(result);
                          });
        return result;
    }

    // Places

    static Vector3 CalcCenterPos(std::span<const Vector3> positions);          // the mean; zero without any
    static Vector3 CalcOutBoxCenterPos(std::span<const Vector3> positions);    // of the box around them
    static Vector3 RandomInsideCircleXZ(const Vector3& center, float radius);  // more often near the centre
    // Leaves out points that lie evenly on a straight line with their neighbours.
    static std::vector<Vector3> OptimizeLinePoints(std::vector<Vector3> points, float threshold = 0.01f);

    // Everything else

    // When a motion may begin, by the table of conditions or else of priorities; none for an unknown motion.
    static const std::optional<MotionConditionParam>& GetAutoMotionConditionParam(const MotionId& motionId);
    static std::string FloatToFormatTime(float seconds, bool isFormatFew = true);  // "01:30:25", or "01:30"
    static Vector2 StringToVector2(std::string_view text);                         // "(1.5,2)" or "1.5,2"
    // Draws an index by weight; range gives a number from the first to below the second.
    using IntRange = std::function<int(int min, int max)>;
    static int RandomSelectIndexFromWeight(std::span<const int> weights, const IntRange& range = nullptr);
    static int64_t GetDamageFromMultiValue(const data::MultiValue& value) { return value.Cast_D2L(); }
    static Ptr<Camera> GetFrontCamera();

private:
    static void SphereCastInSteps(const Vector3& from, const Vector3& to, float radius, float resolution,
                                  int layerMask, QueryTriggerInteraction triggers,
                                  const std::function<bool(std::span<const RaycastHit>)>& isFound);
};

}  // namespace game::world
