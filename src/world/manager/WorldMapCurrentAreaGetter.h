/*
 * Readers get the id that the last matching update stored, so asking costs no search; the updating
 * side adds up frame times and therefore needs its call each frame.
 */
#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::data {
class UserDungeons;
}

namespace game::world {

class WorldMapAreaList;
struct IWorldMapCameraMediator;

struct IWorldMapCurrentAreaGetter {
    virtual ~IWorldMapCurrentAreaGetter() = default;
    virtual std::string GetCurrentAtPosAreaId() const = 0;
};
struct IWorldMapCurrentAreaUpdater {
    virtual ~IWorldMapCurrentAreaUpdater() = default;
    virtual void UpdateCurrentAtPosAreaId() = 0;  // once a frame
};

// The area that the camera looks at, as long as the player has something to do there.
class WorldMapCurrentAreaGetter final
    : public Object,
      public Implements<IWorldMapCurrentAreaGetter, IWorldMapCurrentAreaUpdater> {
public:
    std::string GetCurrentAtPosAreaId() const override { return _currentAreaId; }
    void UpdateCurrentAtPosAreaId() override;

private:
    bool HasDungeons(const std::string& areaId) const;

    Inject<IWorldMapCameraMediator> WorldMapCameraMediator;
    // Qualified because the member takes the name of its type within the class.
    Inject<world::WorldMapAreaList> WorldMapAreaList;
    Inject<data::UserDungeons> UserDungeons;
    // Answers readers until an update finds a match.
    std::string _currentAreaId = "Area_000_001";
    // Seconds since the last look, whether or not that one found an area.
    float _elapsedTime = 0;
};

}  // namespace game::world
