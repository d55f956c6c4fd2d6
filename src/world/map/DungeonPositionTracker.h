/*
 * Lets map code ask for a dungeon's position through a small interface, without knowing markers or
 * areas. The tracker behind it keeps only the area list and looks the position up on each call, so
 * a moved marker is reported where it stands now.
 */
#pragma once

#include <optional>
#include <string>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"

namespace game::world {

struct IWorldMapAreaListMediator;

struct IDungeonPositionGetter {
    virtual ~IDungeonPositionGetter() = default;
    virtual std::optional<Vector3> GetAreaFirstMainDungeonPos(const std::string& worldMapAreaId) const = 0;
};

// Where the first main dungeon of an area is.
class DungeonPositionTracker final : public Object, public Implements<IDungeonPositionGetter> {
public:
    explicit DungeonPositionTracker(Ptr<IWorldMapAreaListMediator> worldMapAreaListMediator);
    std::optional<Vector3> GetAreaFirstMainDungeonPos(const std::string& worldMapAreaId) const override;

private:
    Ptr<IWorldMapAreaListMediator> _worldMapAreaListMediator;
};

}  // namespace game::world
