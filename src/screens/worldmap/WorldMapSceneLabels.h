#pragma once

#include "framework/collections/LazyGetter.h"
#include "platform/text/DateTime.h"
#include "world/map/DungeonControllerCreator.h"
#include "world/map/IShipInitializer.h"

namespace game::world {
class LandmarkController;
struct IWorldMapDungeonPresenter;
}  // namespace game::world

// What the home screen labels on the map.
namespace game::screens {

struct UILayoutArkInformationCreationParam {
    LazyGetter<Ptr<Transform>> locator;  // above which the ship's balloon floats
    world::ShipInitializerNotificationParam shipParam;
};
struct UILayoutDungeonViewModel {
    Ptr<world::IWorldMapDungeonPresenter> Presenter;
    world::DungeonInitializerNotificationParam DungeonInitializerNotificationParam;
};
struct UILayoutLandmarkViewModel {
    Ptr<world::IWorldMapCameraMediator> WorldMapCameraMediator;
    Ptr<world::LandmarkController> LandmarkController;
    DateTimeOffset Limit;  // until when it can be seen
};

struct IUILayoutArkInformationCreationSource {
    virtual ~IUILayoutArkInformationCreationSource() = default;
    virtual std::vector<UILayoutArkInformationCreationParam> GetArkInformationCreate() const = 0;
};
// Lists that grow as things come onto the map.
struct IUILayoutDungeonViewModelSource {
    using Dungeons = std::vector<UILayoutDungeonViewModel>;

    virtual ~IUILayoutDungeonViewModelSource() = default;
    virtual const Dungeons& GetDungeonViewModels() const = 0;
    virtual const Dungeons& GetSearchQuestViewModels() const = 0;
    virtual const Dungeons& GetShareQuestViewModels() const = 0;
    virtual const std::vector<UILayoutLandmarkViewModel>& GetLandmarkViewModels() const = 0;
};

}  // namespace game::screens
