/*
 * Declares the getter that describes where an item is found, as one finished string or as separate
 * lines. The string function picks the place and the rank itself and then calls GetHabitInfo,
 * which can also be called directly with a place and a rank at hand. The class keeps no results,
 * so the text follows the player's records, the master tables and the clock.
 */
#pragma once

#include "data/rows/PictureBookRows.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstCharacters;
class MstLandmarks;
class MstOrnaments;
class MstOverrideVignetteItemDiscoveryData;
class MstVignetteItemDiscoveryDataList;
class MstWorldMapAreas;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::world {
struct IWorldMapFreeQuestInfoGetter;
}

namespace game::usecases {

// Says where a character or an ornament can be found: landmarks, biomes, the gacha. Two lines at most.
class VignetteItemDiscoveredAreaGetter final : public Object {
public:
    // Joins the first two lines with a line break. Empty when the place yields no lines.
    std::string GetVignetteDiscoveryDataString(data::EnumVignetteItemType itemType,
                                               const std::string& characterOrOrnamentId,
                                               const std::string& areaId = {}) const;  // else the first area
    // Gives all lines without repeats, which can be more than two; the cut is made by the function
    // above.
    std::vector<std::string> GetHabitInfo(data::EnumVignetteItemType itemType, int rank,
                                          const data::VignetteItemDiscoveryData& place) const;
    // True means that the place must not be described: its area is outside its period, or the item
    // has no row or isn't meant to be described.
    bool CheckIsInvalidHabit(data::EnumVignetteItemType itemType, const std::string& vignetteItemId,
                             const std::string& areaId) const;
    static std::string GetDirection(data::EnumWorldMapDirection direction);

private:
    // Gives 1 for an item without a record.
    int RankOf(data::EnumVignetteItemType itemType, const std::string& id) const;  // in the picture book
    // Leaves out the direction when it is Unknown.
    std::string BiomeLine(const std::string& areaId, const std::string& biomeName,
                          data::EnumWorldMapDirection direction) const;

    Inject<data::MstVignetteItemDiscoveryDataList> _mstVignetteItemDiscoveryDataList;
    Inject<data::MstOverrideVignetteItemDiscoveryData> _mstOverrideVignetteItemDiscoveryData;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstLandmarks> _mstLandmarks;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    // The clock that the period of an area is checked against.
    Inject<net::ITimeProvider> _timeProvider;
    Inject<world::IWorldMapFreeQuestInfoGetter> _worldMapFreeQuestInfoGetter;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
};

}  // namespace game::usecases
