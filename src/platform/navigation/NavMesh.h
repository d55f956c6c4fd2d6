#pragma once

#include <array>
#include <optional>
#include <vector>

#include "platform/navigation/NavMeshData.h"
#include "platform/navigation/NavMeshSettings.h"

namespace platform {

struct NavMeshHit {
    Vector3 position;
    Vector3 normal;  // of the edge that was hit, away from the wall
    float distance = 0;
    int areaMask = 0;  // what lies there; 0 beyond the mesh
};

enum class NavMeshPathStatus {
    Complete,
    Partial,  // leads as near to the target as one can get
    Invalid,
};

struct NavMeshPath {
    NavMeshPathStatus status = NavMeshPathStatus::Invalid;
    std::vector<Vector3> corners;  // with both ends
};

// Whose mesh a question is about, and what may be walked on.
struct NavMeshFilter {
    int agentTypeId = 0;
    int areaMask = NavMeshArea::AllMask;
    std::array<float, NavMeshArea::Count> areaCosts{};  // for paths; 0 leaves the world's own cost
};

struct NavMeshTriangulation {
    std::vector<Vector3> vertices;
    std::vector<int> indices;  // three a triangle
    std::vector<int> areas;    // one a triangle
};

// A mesh that takes part in the world as long as this lives, and that is kept by it.
class [[nodiscard]] NavMeshInstance {
public:
    NavMeshInstance() = default;
    NavMeshInstance(NavMeshInstance&& other) noexcept
        : owner(std::move(other.owner)), _id(std::exchange(other._id, 0)), _data(std::move(other._data)) {}
    NavMeshInstance& operator=(NavMeshInstance&& other) noexcept {
        std::swap(_id, other._id);
        std::swap(_data, other._data);
        std::swap(owner, other.owner);
        return *this;
    }
    ~NavMeshInstance() { Remove(); }

    bool IsValid() const;
    void Remove();

    Ptr<Object> owner;  // who put it there, when that matters

private:
    friend class NavMesh;
    NavMeshInstance(int id, Ref<NavMeshData> data) : _id(id), _data(std::move(data)) {}
    int _id = 0;
    Ref<NavMeshData> _data;
};

// The meshes of the world and the questions to them. Every answer comes at once, also where there is no mesh.
// Main thread only.
class NavMesh {
public:
    // The program's agent types; most callers name them by their index.
    static void SetAgentTypes(std::vector<NavMeshBuildSettings> types);
    static int AgentTypeCount();
    static NavMeshBuildSettings SettingsByIndex(int index);  // agent type id -1 when there is none
    static NavMeshBuildSettings SettingsById(int agentTypeId);

    static float AreaCost(int area);
    static void SetAreaCost(int area, float cost);  // at least 1

    static NavMeshInstance Add(Ref<NavMeshData> data);
    static void RemoveAll();

    static std::optional<NavMeshHit> SamplePosition(const Vector3& position, float maxDistance,
                                                    const NavMeshFilter& filter);
    // The ends have to lie on the mesh, give or take the agent's size.
    static NavMeshPath CalculatePath(const Vector3& source, const Vector3& target,
                                     const NavMeshFilter& filter);
    // True when the straight way is blocked, which it is at once for a source off the mesh. Otherwise the hit
    // is the target.
    static bool Raycast(const Vector3& source, const Vector3& target, NavMeshHit& hit,
                        const NavMeshFilter& filter);
    static std::optional<NavMeshHit> FindClosestEdge(const Vector3& position, const NavMeshFilter& filter);

    // For drawing and for meshes of one's own; all agent types unless one is named.
    static NavMeshTriangulation Triangulate(std::optional<int> agentTypeId = {});

    // The frame loop's part: cuts out obstacles, connects links and moves the agents.
    static void Update(float delta);
};

}  // namespace platform
