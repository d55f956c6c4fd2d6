/*
 * Keeps the running floor's controllers, finds its spawn places and builds its navigation mesh. A
 * generated floor is built twice: the first mesh, made for the party with breakables passable,
 * becomes a flat collider that the second build marks as party route. From then on UpdateScene
 * compares a sum of change counters with the sum last taken up and starts an asynchronous rebuild
 * when they differ. Initialize comes first, since the later steps read the GeneratedInfo it
 * stores.
 */
#include "battle/mapgen/MapManager.h"

#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "data/mapgen/MapResource.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConstants.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "world/movement/NavMeshManager.h"

namespace game::battle {

namespace {

constexpr int c_characterType = 0, c_partyType = 6;  // indices of agent types
constexpr int c_navigationLayers = Layers::MaskOf(Layers::Ground) | Layers::MaskOf(Layers::NavigationLink) |
                                   Layers::MaskOf(Layers::Navigation);
constexpr float c_highestGround = 3;
constexpr const char* c_partyRoute = "PartyRoute";

// Breakable things leave the ground below them, which is an area of its own as long as they stand. The area
// reaches as far as they kept agents away.
NavMeshSource Breakable(NavMeshSource source, float margin, bool isArea) {
    // With isArea false the ground under the thing is plain walkable, which lets the party's build
    // run straight through it.
    source.area = isArea ? NavMeshAreaName::BREAKABLE : NavMeshAreaName::WALKABLE;
    // Only a box becomes a modifier; another shape keeps its form and just takes the area.
    if (source.shape != NavMeshShape::Box) return source;
    source.shape = NavMeshShape::ModifierBox;
    const auto scale = source.component->GetTransform()->LossyScale();
    for (int axis = 0; axis < 3; ++axis) {
        // The size is in the object's own units, so the world margin is divided by the scale: a
        // margin of 1 at scale 2 adds 0.5, which is 1 again in the world. Abs keeps a mirrored
        // object from shrinking, and an axis of scale 0 is left out to avoid dividing by it.
        if (scale[axis] != 0) source.size[axis] += margin / std::abs(scale[axis]);
    }
    return source;
}

// Goes by the top of the box in world space: a centre at 2 with an extent of 1.5 reaches 3.5 and
// is high, while exactly 3 is not. An object without a BoxCollider never counts as high.
bool IsHigh(const SceneObject& object) {
    const auto box = object.GetComponent<BoxCollider>();
    if (!box) return false;
    const auto bounds = box->WorldBounds();
    return bounds.center.y + bounds.extents.y > c_highestGround;
}

// A source that matches no branch keeps the area it came with: an object named Ground on whatever
// layer, or a low one on the Ground layer. Off that layer, what isn't breakable blocks the way.
NavMeshSource Classify(NavMeshSource source, float breakableMargin, bool withBreakables) {
    const auto& object = *source.component->GetSceneObject();
    const bool isGround = object.Name() == "Ground";
    if (object.Layer() != Layers::Ground && !isGround) {
        if (object.Tag() == TagName::BREAKABLE)
            return Breakable(std::move(source), breakableMargin, withBreakables);
        source.area = NavMeshAreaName::NOT_WALKABLE;
    } else if (!isGround && IsHigh(object)) {
        source.area = NavMeshAreaName::NOT_WALKABLE;
    } else if (object.Name() == c_partyRoute) {
        // The route has a MeshCollider and no box, so IsHigh lets it through to this check by
        // name.
        source.area = NavMeshAreaName::PARTY_ROUTE;
    }
    return source;
}

}  // namespace

void MapManager::SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator) {
    _battleCameraMediator = std::move(battleCameraMediator);
}

Task<> MapManager::Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                              battle::GeneratedInfo generatedInfo) {
    _userDungeon = std::move(userDungeon);
    _generatedInfo = std::move(generatedInfo);
    _mapControllerList.clear();
    const auto map = MapRoot()->GetSceneObject();
    auto controller = map->GetComponent<MapController>();
    if (!controller) controller = map->AddComponent<MapController>();
    if (const auto initializer = QueryMapInitializer()) co_await initializer->MapInitialize(controller, {});
    // Listed only once MapInitialize is done, so the frame loops don't touch a controller that is
    // still being set up.
    _mapControllerList.push_back(controller);
}

Task<> MapManager::PostInitialize() {
    const auto initializer = QueryMapInitializer();
    if (!initializer) co_return;
    std::vector<Task<>> tasks;
    for (const auto& controller : CachedEnumerateMap())
        tasks.push_back(initializer->MapPostInitialize(controller, GetCancellationToken()));
    co_await GetAppTask().WhenAll(std::move(tasks));
}

void MapManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    _partyRouteMesh = nullptr;
    _mapControllerList.clear();
}

// Generated and fixed floors name the same place differently. Gives null without a battle field as
// well as for a missing place.
Ptr<Transform> MapManager::FindPlace(const char* generatedName, const char* fixedName) const {
    if (!BattleField()) return nullptr;
    const auto place = BattleField()->FindDeep(GeneratedInfo().IsGeneratedMap() ? generatedName : fixedName);
    return place ? place->GetTransform() : nullptr;
}
Ptr<Transform> MapManager::PlayerRoot() const { return FindPlace("PlayerRoot", "PlayerSpawn"); }
Ptr<Transform> MapManager::EnemyRoot() const { return FindPlace("EnemyRoot", "RootEnemy"); }

// ---- The navigation mesh

// First as a whole party walks, past what can be broken: that ground becomes its route. Then for everybody.
Task<> MapManager::InitializeAfterFixedMap() {
    if (!GeneratedInfo().IsGeneratedMap()) co_return;
    BuildNavMesh(NavMesh::SettingsByIndex(c_partyType), false);
    // Has to be read between the two builds, as it triangulates the mesh that stands at this
    // moment.
    _partyRouteMesh = CreateAreaMesh(NavMeshAreaName::WALKABLE);
    const auto route = SceneObject::Create(c_partyRoute, MapRoot()->GetSceneObject());
    // This layer is in c_navigationLayers, so the second build picks the collider up.
    route->SetLayer(Layers::Ground);
    // The triangulated vertices are world coordinates, so the object must sit unrotated at the
    // world's origin, whatever its parent's pose.
    route->GetTransform()->SetPosition({});
    route->GetTransform()->SetRotation(Quaternion::Identity);
    route->AddComponent<MeshCollider>()->SetMesh(_partyRouteMesh);
    BuildNavMesh(NavMesh::SettingsByIndex(c_characterType), true);
}

void MapManager::BuildNavMesh(const NavMeshBuildSettings& settings, bool withBreakables) {
    const auto character = NavMesh::SettingsByIndex(c_characterType);
    const auto& design = GeneratedInfo().DesignInfo;
    const float width = character.voxelSize * static_cast<float>(character.tileSize);
    const float length = design.Terrain->TerrainScale().z * static_cast<float>(design.Terrain->Size().y);
    // Measured from the corner below. With a width of 20 and 30 rows of 2, the centre is (10, 0,
    // 30) and the corner x -10, z -30 plus the start offset, so the mesh lies centred across the
    // map root. UpdateDynamicNavMesh reuses these bounds.
    _navMeshBounds = {{width * 0.5f, 0, length * 0.5f}, {width * 0.5f, 3, length * 0.5f}};
    const Vector3 corner{width * -0.5f, 0, length * -0.5f + Vector3(design.MapResource->Offset_Start).z};

    const auto navMesh = world::NavMeshManager::GetInstance();
    // Breakable adds this to a box's whole size, so each side grows by one radius.
    const float margin = 2 * character.agentRadius;
    navMesh->CreateBuildInfo(c_characterType, *MapRoot()->GetSceneObject(), c_navigationLayers,
                             NavMeshGeometry::Colliders, std::nullopt, [&](const NavMeshSource& source) {
                                 return std::optional(Classify(source, margin, withBreakables));
                             });
    navMesh->BuildNavMesh(c_characterType, MapRoot()->Position() + corner, MapRoot()->Rotation(), settings,
                          _navMeshBounds);
}

Ref<Mesh> MapManager::CreateAreaMesh(std::optional<int> areaName) {
    auto all = NavMesh::Triangulate();
    for (auto& vertex : all.vertices) vertex.y = 0;
    std::vector<int32_t> indices;
    for (size_t i = 0; i < all.areas.size(); ++i) {
        if (areaName && all.areas[i] != *areaName) continue;
        // Triangle i owns the indices from 3i to 3i + 2; for i = 2 these are 6, 7 and 8. The
        // vertices are all kept, used or not, so the indices stay right without renumbering.
        const auto corners = all.indices.begin() + static_cast<std::ptrdiff_t>(i * 3);
        indices.insert(indices.end(), corners, corners + 3);
    }
    return New<Mesh>("AreaMesh", std::move(all.vertices), std::move(indices));
}

// ---- Changes

bool MapManager::AddUpdateNavMesh(NavMeshSourceType type, Ptr<IUpdateNavMesh> updateNavMesh) {
    auto& sources = Of(type).updateNavMeshs;
    if (!updateNavMesh || std::ranges::find(sources, updateNavMesh) != sources.end()) return false;
    sources.push_back(std::move(updateNavMesh));
    return true;
}

bool MapManager::RemoveUpdateNavMesh(NavMeshSourceType type, const Ptr<IUpdateNavMesh>& updateNavMesh) {
    return updateNavMesh && std::erase(Of(type).updateNavMeshs, updateNavMesh) > 0;
}

int64_t MapManager::GetUpdateDynamicNavMeshCounter(NavMeshSourceType type) const {
    const auto& state = _sources.at(static_cast<size_t>(type));
    int64_t sum = state.selfCounter;
    for (const auto& source : state.updateNavMeshs) {
        // A source that is gone drops out of the sum, and UpdateScene takes any difference, up or
        // down, as a change.
        if (source) sum += source->UpdateDynamicNavMeshCounter();
    }
    return sum;
}

// A change that comes during a rebuild isn't taken up, so that the next frame tries again.
Task<> MapManager::UpdateDynamicNavMesh(NavMeshSourceType type, int64_t counter) {
    auto& state = Of(type);
    if (state.isUpdating) co_return;
    // Stored before the wait, not after it. If the rebuild starts at 5 and the sum grows to 6
    // meanwhile, 6 still differs afterwards and gets a rebuild of its own.
    state.takenUpCounter = counter;
    state.isUpdating = true;
    // Clears the flag however the coroutine ends, by cancellation or an exception too; left set,
    // it would block each later rebuild of this type.
    const auto end = OnRelease([&state] { state.isUpdating = false; });

    using Flag = world::NavMeshVerifySourceVerifyFlag;
    const auto navMesh = world::NavMeshManager::GetInstance();
    navMesh->ClearMarkerCache();
    co_await navMesh->UpdateNavMesh(
        c_characterType, _navMeshBounds,
        [](const NavMeshSource& source) { return IsValidComponent(source.component); },
        [](const NavMeshSource& source, Flag flags) {
            // Gone or inactive things yield no source; the rest pass with the area they already
            // have, as Classify isn't run again here.
            return HasAny(flags, Flag::Invalid | Flag::Inactive) ? std::nullopt : std::optional(source);
        },
        world::NavMeshSourceFlag::None, world::NavMeshSourceFlag::None, GetCancellationToken());
}

// ---- Each frame

CachedListEnumeratorGetter<Ptr<MapController>> MapManager::CachedEnumerateMap(bool includeNull) const {
    return CachedListEnumeratorGetter<Ptr<MapController>>(
        &_mapControllerList, false,
        includeNull ? nullptr : +[](const Ptr<MapController>& controller) { return bool(controller); });
}

void MapManager::UpdateScene() {
    // Destroyed controllers test as null and are removed before the loop starts, not while the
    // list is being walked.
    std::erase_if(_mapControllerList, [](const auto& controller) { return !controller; });
    for (const auto& controller : CachedEnumerateMap()) controller->UpdateScene();
    constexpr auto c_type = NavMeshSourceType::InGameCharacter;
    const auto counter = GetUpdateDynamicNavMeshCounter(c_type);
    // Not awaited, so the frame goes on. While a rebuild runs, a newer sum leads here every frame
    // and returns at the isUpdating check.
    if (counter != Of(c_type).takenUpCounter) UpdateDynamicNavMesh(c_type, counter).Forget();
}

void MapManager::LateUpdateScene() {
    for (const auto& controller : CachedEnumerateMap()) controller->LateUpdateScene();
}

void MapManager::SetGameSpeed(float speed) {
    for (const auto& controller : CachedEnumerateMap()) controller->SetGameSpeed(speed);
}

}  // namespace game::battle
