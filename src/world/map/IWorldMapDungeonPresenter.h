#pragma once

#include <functional>

#include "data/records/UserDungeon.h"
#include "platform/physics/Collider.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::world {

class DungeonCloudLocator;
struct IWorldMapDungeonUIPresenter;
struct IWorldMapQuestDiscovererPresenter;
struct WorldMapEventItemSymbolModel;

using UserDungeonRef = std::shared_ptr<data::UserDungeon>;  // the player's own record

// The marker of a dungeon or a quest, as the rest of the map sees it.
struct IWorldMapDungeonPresenter {
    virtual ~IWorldMapDungeonPresenter() = default;
    virtual const UserDungeonRef& UserDungeon() const = 0;  // the empty one at first
    virtual Ptr<world::DungeonCloudLocator> DungeonCloudLocator() const = 0;
    virtual Ptr<platform::Transform> Transform() const = 0;
    virtual Ptr<platform::Transform> Point() const = 0;
    virtual Ptr<platform::Transform> Root() const = 0;
    virtual Ptr<platform::Transform> UILocator() const = 0;
    virtual Ptr<platform::Transform> UIModelTopLocator() const = 0;
    virtual void SetOnClick(std::function<void()> onClick) = 0;
    virtual Ptr<BoxCollider> ModelBoxCollider() const = 0;

    virtual void SetupVisual(UserDungeonRef userDungeon,
                             const WorldMapEventItemSymbolModel& eventItemSymbolModel, bool isUnderCloud,
                             Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) = 0;
    virtual Task<> SetupUpperModel(WorldMapEventItemSymbolModel eventItemSymbolModel,
                                   Ptr<ui::IWorldMapResourceSource> worldMapResourceSource) = 0;
    virtual void RemoveDungeonSymbol() = 0;
    virtual bool IsVisualCompleted() const = 0;
    virtual void SetVisualCompleted(bool isCompleted) = 0;
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool isActive) = 0;
    virtual bool IsInitialized() const = 0;
    virtual void SetInitialized(bool isInitialized) = 0;

    virtual Task<> DoDungeonAppearEffectSequence(bool isPopup) = 0;
    virtual Task<> PlayDisappear(bool immediate = false) = 0;
    virtual void StartShowUI() = 0;
    virtual void SetQuestDiscovererPresenter(Ptr<IWorldMapQuestDiscovererPresenter> presenter) = 0;
    virtual void SetUserDungeon(UserDungeonRef userDungeon) = 0;
    virtual void OverridePosition(const Vector3& position, bool isFixYPosition = false) = 0;
    virtual bool IsRaidDungeon() const = 0;
    virtual bool IsMainDungeon() const = 0;
    virtual bool IsDisappear() const = 0;
};

}  // namespace game::world
