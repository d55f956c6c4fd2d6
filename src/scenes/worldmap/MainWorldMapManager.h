/*
 * Declares the map manager that is at once the initializer for ships, dungeons and landmarks and
 * the source of the label data. The Query methods hand out the manager itself, so whatever
 * initializes an object through them ends up in the lists below, and the getters let the screens
 * read those lists.
 */
#pragma once

#include "screens/worldmap/WorldMapSceneLabels.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {
class WorldMapSceneViewController;
}
namespace game::usecases {
class HarvestFestivalGetter;
}

namespace game::scenes {

// The map of the game: dresses what comes onto it, and lists what has a label.
class MainWorldMapManager final
    : public Implements<world::WorldMapManager, world::IShipInitializer, world::IDungeonInitializer,
                        world::ILandmarkInitializer, world::IShipDestroyListener,
                        screens::IUILayoutArkInformationCreationSource,
                        screens::IUILayoutDungeonViewModelSource> {
public:
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override;
    // This and the next two return the same object under different interfaces, so all three kinds
    // share one state.
    Ptr<world::IShipInitializer> QueryShipInitializer() override { return this; }
    Ptr<world::IDungeonInitializer> QueryDungeonInitializer() override { return this; }
    Ptr<world::ILandmarkInitializer> QueryLandmarkInitializer() override { return this; }

    void ShipInitialize(const world::ShipInitializerNotificationParam& param) override;
    void OnShipDestroy(world::IShip& ship) override;
    void DungeonInitialize(const world::DungeonInitializerNotificationParam& param) override;
    void LandmarkInitialize(const Ptr<world::LandmarkController>& landmark,
                            const DateTimeOffset& limit) override;

    // Returns a copy, so a caller can walk through it while ships are being added or destroyed.
    std::vector<screens::UILayoutArkInformationCreationParam> GetArkInformationCreate() const override;
    // The getters from here on return the live lists. A later initialization can grow the vector
    // and invalidate iterators into it, so do not keep them.
    const Dungeons& GetDungeonViewModels() const override { return _layoutDungeonViewModels; }
    const Dungeons& GetSearchQuestViewModels() const override { return _layoutSearchQuestViewModels; }
    const Dungeons& GetShareQuestViewModels() const override { return _layoutShareQuestViewModels; }
    const std::vector<screens::UILayoutLandmarkViewModel>& GetLandmarkViewModels() const override {
        return _layoutLandmarkViewModels;
    }

private:
    // Filled by ShipInitialize and thinned out by OnShipDestroy.
    std::vector<screens::UILayoutArkInformationCreationParam> _arkInformationCreationParams;
    // One dungeon may have its label in more than one of these.
    Dungeons _layoutDungeonViewModels, _layoutSearchQuestViewModels, _layoutShareQuestViewModels;
    std::vector<screens::UILayoutLandmarkViewModel> _layoutLandmarkViewModels;

    Inject<screens::WorldMapSceneViewController> _sceneViewController;
    Inject<world::IWorldMapCloudMediator> _cloudMediator;
    Inject<world::CloudManager> _cloudManager;
    Inject<ui::IWorldMapResourceSource> _resourceSource;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
};

}  // namespace game::scenes
