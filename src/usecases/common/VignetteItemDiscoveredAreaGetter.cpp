/*
 * Turns the discovery data of a character or an ornament into a short text for the player. The
 * place comes from the discovery list, or else from the override table, which holds ready texts
 * for before and after a certain rank. For a place from the list GetHabitInfo first checks that it
 * may be described, then lets an override for the same area win, and otherwise collects lines in
 * order of importance. The rank is the one recorded in the player's picture book.
 */
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"

#include <algorithm>
#include <limits>

#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/text/Text.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

using data::EnumVignetteItemType;

namespace {

// Shown when neither table has a place and when the place may not be described.
constexpr const char* c_unknownPlace = "dlg_cmn_direction_not_found";

// The rank from which on a character is also met on the map.
int RankOfPopDungeon() {
    // The first matching row decides. Without one the result is the largest int, so in practice a
    // rank stays below it and the map counts as not yet open.
    for (const auto& release : data::Master<data::CharacterRankContentReleaseMasterData>().GetAll()) {
        if (release.Content == static_cast<int>(data::EnumCharacterRankContent::UnlockPopDungeon))
            return release.Rank;
    }
    return std::numeric_limits<int>::max();
}

// The release rank itself already gets the later text: with a release at 3, rank 2 reads
// PreSpontaneityTextId and rank 3 reads PostSpontaneityTextId.
std::string FixedText(const data::OverrideVignetteItemDiscoveryData& row, int rank) {
    return Localization::Get(rank < RankOfPopDungeon() ? row.PreSpontaneityTextId
                                                       : row.PostSpontaneityTextId);
}

}  // namespace

// Without a record in the picture book the item counts as rank 1.
int VignetteItemDiscoveredAreaGetter::RankOf(EnumVignetteItemType itemType, const std::string& id) const {
    if (itemType == EnumVignetteItemType::Character) {
        const auto record = _userPictureBookCharacters->GetFilteredByCharacterId(id);
        return record ? record->CaptureMaxRank : 1;
    }
    const auto record = _userPictureBookOrnaments->GetFilteredByOrnamentId(id);
    return record ? record->CaptureMaxRank : 1;
}

std::string VignetteItemDiscoveredAreaGetter::GetVignetteDiscoveryDataString(
    EnumVignetteItemType itemType, const std::string& id, const std::string& areaId) const {
    // Generic because both tables are asked the same way. An empty row counts as missing, so the
    // search goes on to the next source.
    const auto find = [&](const auto& table) {
        const auto* row =
            areaId.empty() ? table.GetYoungestAreaData(id) : table.GetFilteredByAreaId(id, areaId);
        return row && !row->IsEmpty() ? row : nullptr;
    };
    const int rank = RankOf(itemType, id);
    const auto* place = find(*_mstVignetteItemDiscoveryDataList);
    if (!place) {
        const auto* fixed = find(*_mstOverrideVignetteItemDiscoveryData);
        return fixed ? FixedText(*fixed, rank) : Localization::Get(c_unknownPlace);
    }
    const auto lines = GetHabitInfo(itemType, rank, *place);
    if (lines.empty()) return {};
    // Lines after the second are dropped, so their order in GetHabitInfo decides what is seen.
    // With a gacha line, one landmark and a biome, the biome is left out.
    return lines.size() == 1 ? lines[0] : lines[0] + "\n" + lines[1];
}

std::vector<std::string> VignetteItemDiscoveredAreaGetter::GetHabitInfo(
    EnumVignetteItemType itemType, int rank, const data::VignetteItemDiscoveryData& place) const {
    const auto& id = place.VignetteItemId;
    // Comes first, so that not even an override text is given for a place that may not be
    // described.
    if (CheckIsInvalidHabit(itemType, id, place.AreaId)) return {Localization::Get(c_unknownPlace)};
    if (const auto* fixed = _mstOverrideVignetteItemDiscoveryData->GetFilteredByAreaId(id, place.AreaId))
        return {FixedText(*fixed, rank)};

    std::vector<std::string> lines;
    // Drops a line already present, for example when both biomes lead to the same name and
    // direction. Otherwise a repeat could take the place of the second line.
    const auto add = [&lines](std::string line) {
        if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
    };
    const auto* character = itemType == EnumVignetteItemType::Character ? _mstCharacters->Get(id) : nullptr;
    if (character && character->GachaLimitedFlag) {
        add(Localization::Get("dlg_cmn_function_gacha"));
        // Below the release rank the gacha is the whole answer. From that rank on, the places on
        // the map follow it.
        if (rank < RankOfPopDungeon()) return lines;
    }
    for (const auto& landmarkId : {place.LandmarkId1, place.LandmarkId2}) {
        if (landmarkId.empty()) continue;
        const auto* landmark = _mstLandmarks->Get(landmarkId);
        add(landmark ? Localization::Get(landmark->NameTextId) : std::string());
    }
    // Biomes come after the landmarks, so they are the first to fall away when there are more than
    // two lines.
    if (!place.BiomeName1.empty()) add(BiomeLine(place.AreaId, place.BiomeName1, place.EnumDirection1()));
    if (!place.BiomeName2.empty()) add(BiomeLine(place.AreaId, place.BiomeName2, place.EnumDirection2()));
    return lines;
}

std::string VignetteItemDiscoveredAreaGetter::BiomeLine(const std::string& areaId,
                                                        const std::string& biomeName,
                                                        data::EnumWorldMapDirection direction) const {
    // The second part of the quest parameter is used as a text id for the biome's name.
    const auto name =
        Localization::Get(_worldMapFreeQuestInfoGetter->GetFreeQuestParam(areaId, biomeName).second);
    // Without a known direction the bare name has to do, as the format needs both.
    if (direction == data::EnumWorldMapDirection::Unknown) return name;
    return Localization::Get("fmt_discovered_area_with_direction", GetDirection(direction), name);
}

std::string VignetteItemDiscoveredAreaGetter::GetDirection(data::EnumWorldMapDirection direction) {
    // The text id is built from the enumerator's own text in lower case, so renaming a direction
    // also changes the id that is looked up.
    return Localization::Get("dlg_cmn_direction_" + ToLower(std::string(EnumText(direction))));
}

bool VignetteItemDiscoveredAreaGetter::CheckIsInvalidHabit(EnumVignetteItemType itemType,
                                                           const std::string& vignetteItemId,
                                                           const std::string& areaId) const {
    const auto* area = _mstWorldMapAreas->Get(areaId);
    // An area without a row passes this test; one that has a row must be within its period at the
    // current time.
    if (area && !area->IsValidDateTime(_timeProvider->TimeOffset())) return true;
    // Generic for character and ornament rows. A missing row hides the item just as a cleared flag
    // does.
    const auto isHidden = [](const auto* row) { return !row || !row->UsePictureBookDescription; };
    return itemType == EnumVignetteItemType::Character ? isHidden(_mstCharacters->Get(vignetteItemId))
                                                       : isHidden(_mstOrnaments->Get(vignetteItemId));
}

}  // namespace game::usecases
