/*
 * Declares the owner of the labels that float over the home map. ShowPlaces and ShowShips can be
 * called repeatedly, as each replaces the labels it stored before, and the destructor disposes
 * those that are left. The two public getters work out a dungeon's text and a ship's rank icon
 * from master data and change nothing.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}
namespace game::data {
class MstConst;
class MstEventLeague;
class MstMainDungeons;
class MstWorldMapAreas;
struct OtherShip;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
// This declaration is enough to return the enum by value, because a scoped enum without a stated
// type is an int underneath.
enum class EnumRankIconType;
struct IGlobalResourceSource;
struct IUILockRegister;
}  // namespace game::ui
namespace game::world {
struct ICloudValidator;
struct IEventSymbolSource;
struct ILandmarkUIViewRegister;
struct IShareDungeonViewCreator;
struct IWorldMapSelectObjectDelegate;
}  // namespace game::world

namespace game::screens {

class DungeonViewLockable;
class WorldMapSceneViewController;
struct IUILayoutArkInformationCreationSource;
struct IUILayoutDungeonViewModelSource;
struct UILayoutDungeonViewModel;

// What floats over the things on the map while the home screen is open. Each call makes labels anew.
class HomeMapLabels final : public Object {
public:
    HomeMapLabels();
    ~HomeMapLabels() override;

    void ShowPlaces();
    // Takes over the running update and awaits it before reading the ships.
    Task<> ShowShips(Task<> update);  // as they are after it

    std::string GetDungeonUILabelText(const data::UserDungeon& userDungeon) const;
    ui::EnumRankIconType GetRankIconType(const data::OtherShip* otherShip) const;

private:
    using Labels = std::vector<Ptr<IDisposable>>;
    // Disposes the labels and leaves the list empty; null entries are skipped.
    static void Remove(Labels& labels);
    void ShowDungeons();  // unless the tutorial holds them back
    void ShowEvents();
    void ShowSharedDungeons();
    void ShowLandmarkLimits();

    Inject<SceneObject> _contentRoot{"WorldCanvasContentRoot"};
    Inject<ui::IGlobalResourceSource> _resources;
    Inject<ui::IUILockRegister> _lockRegister;
    Inject<IUILayoutDungeonViewModelSource> _dungeons;
    Inject<IUILayoutArkInformationCreationSource> _ships;
    Inject<WorldMapSceneViewController> _worldMap;
    Inject<world::IEventSymbolSource> _events;
    Inject<world::ICloudValidator> _clouds;
    Inject<world::ILandmarkUIViewRegister> _landmarkLabels;
    Inject<world::IShareDungeonViewCreator> _shareDungeonViewCreator;
    Inject<world::IWorldMapSelectObjectDelegate> _selection;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<net::ITimeProvider> _timeProvider;

    // Created with this object and registered anew by each ShowDungeons; while it is locked, that
    // method makes no labels.
    Ref<DungeonViewLockable> _lock;
    // One list for each group, so that ships can be renewed without touching the places. Labels of
    // shared quests are in none of them.
    Labels _dungeonLabels, _eventLabels, _landmarkLimits, _shipLabels;
};

}  // namespace game::screens
