/*
 * Gives map code a narrow view of an area: two tables, handed out by reference so that callers
 * file entries themselves, and the scene object under which new things are made.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/scene/SceneObject.h"
#include "world/map/AssetKey.h"

namespace game::world {

class DungeonController;
class QuestDiscovererController;

// An area as those see it who put something there.
struct IWorldMapArea {
    using DungeonMapType = HashMap<AssetKey, Ptr<DungeonController>>;
    using DiscovererMapType = HashMap<AssetKey, Ptr<QuestDiscovererController>>;

    virtual ~IWorldMapArea() = default;
    virtual DungeonMapType& DungeonMap() = 0;
    virtual DiscovererMapType& DependentPopupQuestDiscovererMap() = 0;
    virtual Ptr<SceneObject> DungeonGenerateRoot() const = 0;
};

}  // namespace game::world
