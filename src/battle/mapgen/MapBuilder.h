#pragma once

#include <map>

#include "assets/loader/ResourceContent.h"
#include "battle/mapgen/MapGeneratorManager.h"

namespace game::battle {

// Builds a generated floor out of its map resource's pieces. The battle finds its places by name and sorts
// what blocks the way by layer.
class MapBuilder final : public Object {
public:
    explicit MapBuilder(MapBuildParameter parameter);

    // The floor's root, not active yet. Throws MapGenerateException for a piece that can't be loaded.
    Task<Ptr<SceneObject>> BuildMap(CancellationToken cancellationToken);

    // For MapGeneratorManager::SetInterface.
    static Task<Ptr<SceneObject>> Build(MapBuildParameter parameter, CancellationToken cancellationToken) {
        return New<MapBuilder>(std::move(parameter))->BuildMap(std::move(cancellationToken));
    }

private:
    using Content = assets::ResourceContentRef<SceneObject>;
    struct Placement {
        Vector3 Position;
        Quaternion Rotation;
    };

    Task<> LoadTemplates(CancellationToken cancellationToken);
    const Content* Find(const std::string& path) const;  // none for a piece that the resource doesn't list

    void BuildStartArea();
    void BuildGrounds();
    void BuildWalls();
    void BuildRoads();
    void BuildOutPieces();
    void BuildDecoration(const std::optional<mapgen::Decorate>& decorate);

    Ptr<SceneObject> Put(const Content& content, const char* name, const Placement& placement);
    void PutOut(const std::string& path, const char* name, const Placement& placement,
                LocatorDecorationType type, int id);
    void SetUpWall(const Ptr<SceneObject>& object, const char* name, const InstallationWall& wall);
    void DecorateLocators(LocatorDecorationType type, int id, SceneObject& owner);

    // Along the middle of the floor, so many rows from its start.
    Vector3 AtRow(float row, const mapgen::SerializableVector3& offset) const;
    Placement AtCell(const mapgen::FloorPiece& piece, Vector2Int position) const;

    const MapBuildParameter _parameter;
    const data::MapResource& _resource;
    std::map<std::string, Content> _templates;  // by path
    Ptr<SceneObject> _root;
};

}  // namespace game::battle
