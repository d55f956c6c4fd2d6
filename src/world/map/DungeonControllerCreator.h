#pragma once

#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"

namespace game::data {
class MstMainDungeons;
}
namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

class DungeonController;
class QuestDiscovererController;
struct IQuestDiscovererControllerCreator;
struct IWorldMapArea;
struct IWorldMapCameraMediator;
struct IWorldMapQuestGridRegister;

using UserDungeonRef = std::shared_ptr<data::UserDungeon>;  // the player's own record

// A marker has got its record: what the scene needs to show it.
struct DungeonInitializerNotificationParam {
    struct InitializeParams {
        UserDungeonRef UserDungeon;
        Ptr<IWorldMapCameraMediator> WorldMapCameraMediator;
    };
    Ptr<DungeonController> Controller;
    InitializeParams InitializeParam;
};
struct IDungeonInitializer {
    virtual ~IDungeonInitializer() = default;
    virtual void DungeonInitialize(const DungeonInitializerNotificationParam& param) = 0;
};

// Finds what stands on the map for a dungeon of the player, or makes it.
struct IDungeonControllerCreator {
    virtual ~IDungeonControllerCreator() = default;
    // None for a free quest, for a quest without a place, and for a main dungeon that the area doesn't have.
    virtual Ptr<DungeonController> GetOrCreateDungeonController(
        const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea,
        const Ptr<IDungeonInitializer>& dungeonInitializer) = 0;
    virtual Ptr<QuestDiscovererController> GetOrCreateDependentPopupQuestDiscovererController(
        const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea) = 0;
};

class DungeonControllerCreator final : public Object, public Implements<IDungeonControllerCreator> {
public:
    Ptr<DungeonController> GetOrCreateDungeonController(
        const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea,
        const Ptr<IDungeonInitializer>& dungeonInitializer) override;
    Ptr<QuestDiscovererController> GetOrCreateDependentPopupQuestDiscovererController(
        const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea) override;

private:
    Ptr<DungeonController> FindMainDungeon(const data::UserDungeon& userDungeon, IWorldMapArea& area) const;
    Ptr<DungeonController> CreateMarker(const data::UserDungeon& userDungeon, IWorldMapArea& area) const;

    Inject<IWorldMapCameraMediator> WorldMapCameraMediator;
    Inject<IWorldMapQuestGridRegister> WorldMapQuestGridRegister;
    Inject<ui::IWorldMapResourceSource> WorldMapResourceSource;
    Inject<data::MstMainDungeons> MstMainDungeons;
    Inject<IQuestDiscovererControllerCreator> QuestDiscovererControllerCreator;
};

}  // namespace game::world
