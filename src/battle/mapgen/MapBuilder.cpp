/*
 * Turns a generated floor into a tree of scene objects. All models are loaded first and kept by
 * path, since the building steps look them up there and many use the result unchecked. Everything
 * is then hung under one root, whose origin is the middle of the floor, with cells and rows
 * converted to local positions on the way. Walls and outer pieces fetch their locator decorations
 * themselves, by type and id, as soon as they stand.
 */
#include "battle/mapgen/MapBuilder.h"

#include "assets/loader/ResourceLoader.h"
#include "battle/mapgen/FloorCheck.h"
#include "data/mapgen/MapResource.h"
#include "framework/settings/GameConstants.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "world/models/ModelObjectComponent.h"
#include "world/movement/NoNavigationComponent.h"

namespace game::battle {

namespace {

const ComponentType<world::NoNavigationComponent> s_noNavigationComponentType;

constexpr size_t c_loadsAtOnce = 5;

std::string ObjectPath(const std::string& name) { return "Prefabs/Objects/" + name; }
Quaternion Turned(const mapgen::SerializableVector3& degrees) { return Quaternion::Euler(Vector3(degrees)); }

// Pieces of one model after each other, in the order in which the models first appear.
template <class T, class GetPiece, class Put>
void EachByModel(const std::vector<T>& installations, GetPiece getPiece, Put put) {
    // Models A, B, A are put as A, A, B. An empty model name forms a group too, so the callers
    // sort those out.
    std::vector<std::string> models;
    for (const auto& installation : installations) {
        const auto& model = getPiece(installation).ModelName;
        if (std::ranges::find(models, model) == models.end()) models.push_back(model);
    }
    for (const auto& model : models) {
        for (const auto& installation : installations) {
            if (getPiece(installation).ModelName == model) put(installation);
        }
    }
}

}  // namespace

MapBuilder::MapBuilder(MapBuildParameter parameter)
    : _parameter(std::move(parameter)), _resource(*_parameter.MapResource) {}

Task<Ptr<SceneObject>> MapBuilder::BuildMap(CancellationToken cancellationToken) {
    co_await LoadTemplates(cancellationToken);
    // Checked before the root exists, so a cancelled build leaves no objects behind.
    cancellationToken.ThrowIfCancellationRequested();
    // The root starts inactive and is returned without being activated here.
    _root = SceneObject::CreateInactive(_parameter.GenerateParam.MapName);
    BuildStartArea();
    BuildGrounds();
    BuildWalls();
    BuildRoads();
    BuildOutPieces();
    SceneObject::Create("EnemyRoot", _root);
    BuildDecoration(_parameter.DecorateParam.Ground);
    BuildDecoration(_parameter.DecorateParam.Wall);
    co_return _root;
}

// ---- Models

Task<> MapBuilder::LoadTemplates(CancellationToken cancellationToken) {
    std::vector<std::string> paths;
    // A path that several pieces share is loaded once. The paths must be put together here exactly
    // as in the building steps, with the map path, the object prefix or the bare path of a field
    // object, or Find() misses them.
    const auto add = [&](const std::string& path) {
        if (std::ranges::find(paths, path) == paths.end()) paths.push_back(path);
    };
    for (const auto& name : {_resource.ModelName_Start, _resource.ModelName_Ground, _resource.ModelName_Out,
                             _resource.ModelName_OutCorner_Start, _resource.ModelName_OutCorner_End}) {
        add(_resource.GetMapPath(name));
    }
    for (const auto& name : _resource.WallList().WallModelNames) add(_resource.GetMapPath(name));
    for (const auto& name : _resource.GroundList().ModelNames) add(_resource.GetMapPath(name));
    for (const auto& decoration : _parameter.Installations->EnumerateLocatorDecoration())
        add(decoration.FieldObject->Path);
    for (const auto& name : _resource.RoadsList().RoadModelNames) add(ObjectPath(name));
    for (const auto& decorate : {_parameter.DecorateParam.Ground, _parameter.DecorateParam.Wall}) {
        if (decorate) add(ObjectPath(decorate->AssetName));
    }

    // Twelve paths are requested as 5, 5 and 2. The next batch waits until the one before has been
    // stored.
    for (size_t begin = 0; begin < paths.size(); begin += c_loadsAtOnce) {
        const size_t end = std::min(begin + c_loadsAtOnce, paths.size());
        std::vector<Task<Content>> loads;
        for (size_t i = begin; i < end; ++i)
            loads.push_back(assets::ResourceLoader::GetAsset<SceneObject>(paths[i], cancellationToken));
        for (size_t i = begin; i < end; ++i) {
            auto content = co_await std::move(loads[i - begin]);
            if (!content) {
                // A cancelled load can come back empty as well, so cancellation is checked first
                // and isn't reported as a missing piece.
                cancellationToken.ThrowIfCancellationRequested();
                throw MapGenerateException("The floor's piece \"" + paths[i] + "\" can't be loaded");
            }
            _templates.emplace(paths[i], std::move(content));
        }
    }
}

// Gives null for a path that wasn't loaded. Callers may skip the check only for paths that
// LoadTemplates() adds under the same conditions.
const MapBuilder::Content* MapBuilder::Find(const std::string& path) const {
    const auto found = _templates.find(path);
    return found == _templates.end() ? nullptr : &found->second;
}

Ptr<SceneObject> MapBuilder::Put(const Content& content, const char* name, const Placement& placement) {
    const auto object = content->Instantiate(_root);
    object->SetName(name);
    object->GetTransform()->SetLocalPosition(placement.Position);
    object->GetTransform()->SetLocalRotation(placement.Rotation);
    return object;
}

// ---- Places

Vector3 MapBuilder::AtRow(float row, const mapgen::SerializableVector3& offset) const {
    const auto& terrain = *_parameter.Terrain;
    // Rows run from the start to the far end: on a floor of 40 rows, row 0 lies at z = -20 and row
    // 40 at z = 20, before scaling. The offset is added after scaling, so it isn't in cells.
    const float z = row - static_cast<float>(terrain.Size().y) * 0.5f;
    return Vector3::Scale({0, 0, z}, terrain.TerrainScale()) + Vector3(offset);
}

MapBuilder::Placement MapBuilder::AtCell(const mapgen::FloorPiece& piece, Vector2Int position) const {
    const auto& terrain = *_parameter.Terrain;
    // Cells count the other way from rows. On a floor of 10 by 40, position (0,0) is at x = -5, z
    // = 20, the far end, and (10,40) at x = 5, z = -20. The piece's offset is added before scaling
    // and so counts in cells.
    const Vector3 corner{static_cast<float>(terrain.Size().x) * -0.5f, 0,
                         static_cast<float>(terrain.Size().y) * 0.5f};
    const Vector3 cell{static_cast<float>(position.x), 0, -static_cast<float>(position.y)};
    return {Vector3::Scale(corner + cell + piece.OffsetPosition, terrain.TerrainScale()),
            Quaternion::Euler(0, piece.Rotate, 0)};
}

// ---- Pieces

void MapBuilder::BuildStartArea() {
    const float middle = static_cast<float>(_parameter.Terrain->TerrainParam().StartLength) * 0.5f;
    const auto start = Put(*Find(_resource.GetMapPath(_resource.ModelName_Start)), "StartArea",
                           {AtRow(middle, _resource.Offset_Start), Turned(_resource.Rotation_Start)});
    Layers::SetTree(*start, Layers::Ground);

    const auto players = SceneObject::Create("PlayerRoot", _root)->GetTransform();
    // The players' place is taken from the start area's finished transform, so that piece has to
    // be placed first. The offset isn't turned with it.
    players->SetPosition(start->GetTransform()->Position() + Vector3(_resource.Offset_StartPlayerRoot));
    players->SetRotation(start->GetTransform()->Rotation());
}

void MapBuilder::BuildGrounds() {
    const auto& param = _parameter.Terrain->TerrainParam();
    const float length = static_cast<float>(param.GroundLength);
    for (int i = 0; i < _parameter.Terrain->GroundSize(); ++i) {
        const Content* content = Find(_resource.GetMapPath(_resource.ModelName_Ground));
        auto rotation = Turned(_resource.Rotation_Ground);
        // An ordinary ground is the default. A special one for this slot replaces model and
        // rotation, the last one winning if there are several, and one whose model wasn't loaded
        // is passed over.
        for (const auto& installed : _parameter.Installations->EnumerateGround()) {
            if (installed.Index != i) continue;
            const auto* special = Find(_resource.GetMapPath(installed.Ground->ModelName));
            if (!special) continue;
            content = special;
            rotation = Quaternion::Euler(installed.Ground->Rotation);
        }
        // The row is the middle of the ground. With a start of 10 and grounds of 20, the first two
        // lie at rows 20 and 40.
        const float row = static_cast<float>(param.StartLength) + length * (0.5f + static_cast<float>(i));
        const auto ground = Put(*content, "Ground", {AtRow(row, _resource.Offset_Ground), rotation});
        Layers::SetTree(*ground, Layers::Ground, [&](SceneObject& object) {
            // The top object takes the ground layer whatever it had, while parts on the navigation
            // layer keep theirs.
            return &object == ground.Get() || object.Layer() != Layers::Navigation;
        });
    }
}

void MapBuilder::SetUpWall(const Ptr<SceneObject>& object, const char* name, const InstallationWall& wall) {
    const auto placement = AtCell(*wall.Wall, wall.Position);
    object->SetName(name);
    object->GetTransform()->SetLocalPosition(placement.Position);
    object->GetTransform()->SetLocalRotation(placement.Rotation);
    // The layer is set before the decorations are hung on, as it goes through the tree and would
    // otherwise change their layer too.
    Layers::SetTree(*object, Layers::Navigation);
    DecorateLocators(LocatorDecorationType::Wall, wall.Id, *object);
}

void MapBuilder::BuildWalls() {
    const auto& walls = _parameter.Installations->EnumerateWall();
    const auto isBlocker = [](const InstallationWall& wall) {
        return wall.Wall->Type == mapgen::WallType::Unreachable;
    };
    const auto pieceOf = [](const InstallationWall& wall) -> auto& { return *wall.Wall; };
    // Walls with a model come first, then the invisible blockers, which have no template and get a
    // bare box instead.
    EachByModel(walls, pieceOf, [&](const InstallationWall& wall) {
        if (isBlocker(wall) || wall.Wall->ModelName.empty()) return;
        if (const auto* content = Find(_resource.GetMapPath(wall.Wall->ModelName)))
            SetUpWall((*content)->Instantiate(_root), "Wall", wall);
    });
    const Vector3 cell = _parameter.Terrain->TerrainScale();
    for (const auto& wall : walls) {
        if (!isBlocker(wall)) continue;
        const auto blocker = SceneObject::Create("Unreachable", _root);
        const auto box = blocker->AddComponent<BoxCollider>();
        // Raised by half its height, the box stands on the object's origin: with cells 2 high it
        // reaches from 0 to 2.
        box->SetCenter({0, cell.y * 0.5f, 0});
        box->SetSize(cell);
        SetUpWall(blocker, "Unreachable", wall);
    }
}

void MapBuilder::BuildRoads() {
    const auto pieceOf = [](const InstallationRoad& road) -> auto& { return *road.Road; };
    EachByModel(_parameter.Installations->EnumerateRoads(), pieceOf, [&](const InstallationRoad& road) {
        // An empty name is caught before the path is built, since the prefix would turn it into a
        // path that looks filled.
        const auto* content = road.Road->ModelName.empty() ? nullptr : Find(ObjectPath(road.Road->ModelName));
        if (!content) return;
        const auto object = Put(*content, "Road", AtCell(*road.Road, road.Position));
        // Removes the collider found on the road's own object at once.
        if (const auto collider = object->GetComponent<Collider>()) DestroyNow(collider);
    });
}

void MapBuilder::PutOut(const std::string& path, const char* name, const Placement& placement,
                        LocatorDecorationType type, int id) {
    const auto piece = Put(*Find(path), name, placement);
    // Parts that are ground, or are marked as having no navigation, keep their layer. As with
    // walls, the decorations follow afterwards.
    Layers::SetTree(*piece, Layers::Navigation, [](SceneObject& object) {
        return object.Layer() != Layers::Ground && !object.GetComponent<world::NoNavigationComponent>();
    });
    DecorateLocators(type, id, *piece);
}

void MapBuilder::BuildOutPieces() {
    const auto& terrain = *_parameter.Terrain;
    const auto& param = terrain.TerrainParam();
    const float corner = static_cast<float>(param.OutCornerLength);
    // On a floor of 60 rows with corners of 10, the corners' middles lie at rows 5 and 55.
    const float end = static_cast<float>(terrain.Size().y) - corner * 0.5f;
    PutOut(
        _resource.GetMapPath(_resource.ModelName_OutCorner_Start), "OutCorner",
        {AtRow(corner * 0.5f, _resource.Offset_OutCorner_Start), Turned(_resource.Rotation_OutCorner_Start)},
        LocatorDecorationType::OutCorner_Start, 0);
    PutOut(_resource.GetMapPath(_resource.ModelName_OutCorner_End), "OutCorner",
           {AtRow(end, _resource.Offset_OutCorner_End),
            Turned(_resource.Rotation_OutCorner_End) * Quaternion::Euler(0, 180, 0)},
           LocatorDecorationType::OutCorner_End, 1);

    // A special ground brings its own sides.
    const auto& grounds = _parameter.Installations->EnumerateGround();
    for (int i = 0; i < terrain.OutWallSize() - 1; ++i) {
        // The piece's number doubles as ground slot and decoration id. Skipping one therefore
        // leaves a gap and doesn't renumber those after it.
        if (std::ranges::find(grounds, i, &InstallationGround::Index) != grounds.end()) continue;
        // With corners of 10 and both lengths 20, the pieces lie at rows 20, 40 and so on. The
        // spacing is the ground's length, not the piece's own.
        const float row = corner + static_cast<float>(param.OutLength) * 0.5f +
                          static_cast<float>(i) * static_cast<float>(param.GroundLength);
        PutOut(_resource.GetMapPath(_resource.ModelName_Out), "Out",
               {AtRow(row, _resource.Offset_Out), Turned(_resource.Rotation_Out)}, LocatorDecorationType::Out,
               i);
    }
}

// At the far end of the last ground.
void MapBuilder::BuildDecoration(const std::optional<mapgen::Decorate>& decorate) {
    if (!decorate) return;
    const auto& terrain = *_parameter.Terrain;
    const auto& param = terrain.TerrainParam();
    // A start of 10 and three grounds of 20 give row 70.
    const float row =
        static_cast<float>(param.StartLength) + static_cast<float>(param.GroundLength * terrain.GroundSize());
    const auto object = Put(*Find(ObjectPath(decorate->AssetName)), decorate->ObjectName.c_str(),
                            {AtRow(row, _resource.Offset_Ground), Quaternion::Euler(0, 180, 0)});
    // A negative layer leaves the prefab's layers as they are.
    if (decorate->Layer >= 0) Layers::SetTree(*object, decorate->Layer);
}

void MapBuilder::DecorateLocators(LocatorDecorationType type, int id, SceneObject& owner) {
    for (const auto& decoration : _parameter.Installations->EnumerateLocatorDecoration()) {
        if (decoration.Type != type || decoration.Id != id) continue;
        // Locators are named from 1 and indexed from 0, so index 0 looks for "obj_locator1". A
        // model without that locator goes undecorated.
        const auto locator = owner.FindDeep("obj_locator" + std::to_string(decoration.LocatorIndex + 1));
        if (!locator) continue;
        const auto object = (*Find(decoration.FieldObject->Path))->Instantiate(locator);
        object->SetName("LocatorDecoration");
        object->GetTransform()->SetLocalPosition({});
        // The position is relative to the locator, but the rotation is set in the world, so the
        // turn of the wall or outer piece doesn't add to it.
        object->GetTransform()->SetRotation(decoration.Rotation);
        // The filter is also used to clear the tag of the objects it visits. It accepts them all,
        // so they get the default layer as well.
        Layers::SetTree(*object, Layers::Default, [](SceneObject& each) {
            each.SetTag(TagName::UNTAGGED);
            return true;
        });
        const auto models = object->GetComponentsInChildren<world::ModelObjectComponent>(true);
        // Takes away the first model component found in the decoration's tree. Further ones stay.
        if (!models.empty()) DestroyNow(models.front());
    }
}

}  // namespace game::battle
