#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "framework/math/Flags.h"
#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::world {

enum class NavMeshSourceFlag {
    None = 0,
    IgnoreMarker = 1,  // only objects that are gone count as invalid
};

enum class NavMeshVerifySourceVerifyFlag {
    None = 0,
    Invalid = 1,    // its component is gone, or its marker says so
    HasMarker = 2,  // a DynamicNavMeshMarker
    Inactive = 4,   // for now, says the marker
};
constexpr NavMeshVerifySourceVerifyFlag operator|(NavMeshVerifySourceVerifyFlag a,
                                                  NavMeshVerifySourceVerifyFlag b) {
    return static_cast<NavMeshVerifySourceVerifyFlag>(static_cast<int>(a) | static_cast<int>(b));
}

struct INavMeshVerifySource {
    virtual ~INavMeshVerifySource() = default;
    virtual NavMeshVerifySourceVerifyFlag Verify(const NavMeshSource& source,
                                                 NavMeshSourceFlag sourceflags) = 0;
};

// What callers do with sources: keep, change or drop (none) each one.
using NavMeshSourceFunc = std::function<std::optional<NavMeshSource>(const NavMeshSource&)>;
using NavMeshUpdateSourceFunc =
    std::function<std::optional<NavMeshSource>(const NavMeshSource&, NavMeshVerifySourceVerifyFlag)>;
using NavMeshValidSourceFunc = std::function<bool(const NavMeshSource&)>;

// The navigation mesh of one agent type: what it is built from, in the order of collection, and the result,
// which takes part in the world. It is built once and then updated any number of times.
class NavMeshBuildInfo final : public Object, public Implements<IDisposable> {
public:
    explicit NavMeshBuildInfo(Ptr<INavMeshVerifySource> verifySource, int sourceCapacity = -1);

    bool IsBuilt() const { return static_cast<bool>(_navMeshData); }  // also while it is being built
    Ptr<NavMeshData> NavigationData() const { return _navMeshData; }
    const std::vector<NavMeshSource>& Sources() const { return _sources; }

    void CollectNavMesh(const SceneObject& root, int layerMask,
                        NavMeshGeometry geometry = NavMeshGeometry::Colliders,
                        std::optional<int> defaultArea = std::nullopt,
                        const NavMeshSourceFunc& func = nullptr,
                        const std::vector<NavMeshMarkup>& markups = {},
                        NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    void AddCollectNavMesh(const SceneObject& root, int layerMask,
                           NavMeshGeometry geometry = NavMeshGeometry::Colliders,
                           std::optional<int> defaultArea = std::nullopt,
                           const NavMeshSourceFunc& func = nullptr,
                           const std::vector<NavMeshMarkup>& markups = {},
                           NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    // Another one, not built yet, of these sources as the function changes them.
    Ref<NavMeshBuildInfo> MakeNewInfo(const NavMeshSourceFunc& func = nullptr,
                                      NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None) const;

    void RemoveSource(const NavMeshValidSourceFunc& validFunc,
                      NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    void UpdateSource(const NavMeshUpdateSourceFunc& func,
                      NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    // Appends what the function makes of the sources, which stay as they are.
    void GetUpdateSources(std::vector<NavMeshSource>& newSources, const NavMeshUpdateSourceFunc& func,
                          NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None) const;

    // Nothing when it is built.
    void BuildNavMesh(const Ptr<Object>& owner, const Bounds& localBounds, const Vector3& position,
                      const Quaternion& rotation, const NavMeshBuildSettings& settings);
    Task<> BuildNavMeshAsync(Ptr<Object> owner, Bounds localBounds, Vector3 position, Quaternion rotation,
                             NavMeshBuildSettings settings);
    Task<> BuildNavMeshFromBaseAsync(Ptr<Object> owner, Bounds localBounds, Ref<NavMeshData> baseData,
                                     NavMeshBuildSettings setting);
    // False when it isn't built.
    Task<bool> UpdateNavMesh(Bounds localBounds, std::optional<std::vector<NavMeshSource>> prioritySources,
                             CancellationToken cancellationToken = {});

    // Takes the mesh out of the world and forgets it with its sources.
    void Dispose() override;

private:
    bool IsInvalid(const NavMeshSource& source, NavMeshSourceFlag sourceflags) const;
    void Register(const Ptr<Object>& owner);

    Ptr<INavMeshVerifySource> _verifySource;
    std::vector<NavMeshSource> _sources;
    NavMeshInstance _navMeshInstance;
    Ref<NavMeshData> _navMeshData;
    NavMeshBuildSettings _settings;  // of the last build
};

}  // namespace game::world
