#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/loader/ResourceContent.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapEventItemSymbolModel.h"

namespace platform {
class Animator;
}

namespace game::world {

// What a marker shows of its quest: one model for each of the marker's places. It is there only while the
// marker is near the camera.
class DungeonModelManager final : public Object, public Implements<IDisposable> {
public:
    using EnumerateLocators = std::function<std::vector<Ptr<Transform>>()>;
    using GetAppearState = std::function<int32_t()>;  // 0 for none

    DungeonModelManager(UserDungeonRef userDungeon, EnumerateLocators enumerateLocators,
                        GetAppearState getAppearState);

    void SetResourceInfo(WorldMapEventItemSymbolModel eventItemSymbolModel,
                         Ptr<ui::IWorldMapResourceSource> worldMapResourceSource);
    void UpdateDungeon(UserDungeonRef userDungeon);
    Task<> LoadModelAsync(CancellationToken token);  // nothing before it knows its resources
    void UnloadModel();
    void Dispose() override;

    bool IsModelLoaded() const { return _isModelLoaded; }
    bool IsLoading() const { return _isLoading; }
    const std::vector<Ptr<Animator>>& ObjectAnimators() const { return _objectAnimators; }

private:
    void PlaceModel(const Ptr<Transform>& locator);

    bool _isModelLoaded = false, _isLoading = false;
    assets::ResourceContentRef<SceneObject> _template;
    std::string _templateName;
    std::vector<Ptr<SceneObject>> _instances;
    std::vector<Ptr<Animator>> _objectAnimators;
    std::optional<WorldMapEventItemSymbolModel> _eventItemSymbolModel;
    Ptr<ui::IWorldMapResourceSource> _worldMapResourceSource;
    UserDungeonRef _userDungeon;
    EnumerateLocators _enumerateLocators;
    GetAppearState _getAppearState;
};

}  // namespace game::world
