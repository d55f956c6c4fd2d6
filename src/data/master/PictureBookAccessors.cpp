/*
 * Answers questions about picture books, their vignettes and items, and where items are
 * discovered, by searching the master tables anew on each call. Most answers are pointers to table
 * rows; the id lists and the delivery parameter are copies. Searches that go id by id follow the
 * order of the ids given, while those that filter a whole table go through it row by row. Both
 * kinds of discovery data share one search for the first area.
 */
#include "data/master/PictureBookAccessors.h"

#include "data/rows/AllRows.h"

namespace game::data {

static bool Contains(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}
// Results are grouped in the order of the ids, and an id given twice brings its contents twice.
Found<PictureBookContent> MstPictureBookContents::GetFilteredByPictureBookIds(
    const std::vector<std::string>& pictureBookIds) const {
    Found<PictureBookContent> contents;
    for (const auto& id : pictureBookIds) {
        const auto ofBook = Master<PictureBookContentMasterData>().GetContentsByPictureBookId(id);
        contents.insert(contents.end(), ofBook.begin(), ofBook.end());
    }
    return contents;
}

// Keeps the order of the rows and does not remove an item id that occurs more than once.
static std::vector<std::string> ItemsOfBook(const std::string& pictureBookId, EnumVignetteItemType type) {
    std::vector<std::string> ids;
    for (const auto* row : Master<PictureBookContentMasterData>().GetContentsByType(pictureBookId, type))
        ids.push_back(row->VignetteItemId);
    return ids;
}

std::vector<std::string> MstPictureBookContents::GetCharacterIdsByPictureBookId(
    const std::string& pictureBookId) const {
    return ItemsOfBook(pictureBookId, EnumVignetteItemType::Character);
}

std::vector<std::string> MstPictureBookContents::GetOrnamentIdsByPictureBookId(
    const std::string& pictureBookId) const {
    return ItemsOfBook(pictureBookId, EnumVignetteItemType::Ornament);
}

Found<PictureBookReward> MstPictureBookRewards::GetFilteredByPictureBookId(
    const std::string& pictureBookId) const {
    return GetAll().Where([&](const auto& row) { return row.PictureBookId == pictureBookId; });
}

Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByPictureBookId(
    const std::string& pictureBookId) const {
    return GetAll().Where([&](const auto& row) { return row.PictureBookId == pictureBookId; });
}

// Each row is tested once against the list, so repeated ids add nothing and an empty list finds
// nothing.
Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByPictureBookIds(
    const std::vector<std::string>& pictureBookIds) const {
    return GetAll().Where([&](const auto& row) { return Contains(pictureBookIds, row.PictureBookId); });
}

// The ids are matched against the row's own Id, not against the book it belongs to.
Found<PictureBookVignette> MstPictureBookVignettes::GetFilteredByVignetteIds(
    const std::vector<std::string>& vignetteIds) const {
    return GetAll().Where([&](const auto& row) { return Contains(vignetteIds, row.Id); });
}

Found<PictureBookVignetteItem> MstPictureBookVignetteItems::GetAll(EnumVignetteItemType type) const {
    return Master<PictureBookVignetteItemMasterData>().GetAll().Where(
        [&](const auto& row) { return row.VignetteItemType == type; });
}

// Goes vignette by vignette, so the items come in the order of the ids, and a repeated id repeats
// its items.
Found<PictureBookVignetteItem> MstPictureBookVignetteItems::GetFilteredByVignetteIds(
    EnumVignetteItemType type, const std::vector<std::string>& vignetteIds) const {
    Found<PictureBookVignetteItem> items;
    for (const auto& id : vignetteIds) {
        const auto ofVignette =
            Master<PictureBookVignetteItemMasterData>().GetVignetteItemIdsByType(type, id);
        items.insert(items.end(), ofVignette.begin(), ofVignette.end());
    }
    return items;
}

// Works on a copy, so filling in the element leaves the table row alone. An ElementType of 0 means
// none is named: a character of element 3 then gets 3, while an item of another type keeps the 0.
// An element the parameter does name is kept even for a character.
VignetteDeliveryParameter MstVignetteDeliveryParameters::Get(const std::string& vignetteDeliveryId,
                                                             EnumItemType itemType,
                                                             const std::string& itemId) const {
    auto parameter = *Get(vignetteDeliveryId);
    if (itemType == EnumItemType::Character && parameter.ElementType == 0)
        parameter.ElementType = Master<CharacterMasterData>().Get(itemId)->ElementType;
    return parameter;
}

// Areas are compared by AreaNo, not by their ids or by row order. For matching rows in areas 5, 2
// and 2 the second row wins, since an equal number does not replace the one found. Null when no
// row has the item.
template <class Row>
static const Row* InFirstArea(const Rows<Row>& rows, const std::string& masterId) {
    const Row* first = nullptr;
    int64_t firstNumber = 0;
    for (const auto& row : rows) {
        if (row.VignetteItemId != masterId) continue;
        const auto number = Master<WorldMapAreaMasterData>().Get(row.AreaId)->AreaNo;
        // The check on first lets the first match in whatever its number, as the starting 0 is
        // only a placeholder.
        if (!first || number < firstNumber) {
            first = &row;
            firstNumber = number;
        }
    }
    return first;
}

const VignetteItemDiscoveryData* MstVignetteItemDiscoveryDataList::GetYoungestAreaData(
    const std::string& masterId) const {
    return InFirstArea(GetAll(), masterId);
}

// Null when the item has no row for exactly this area.
const VignetteItemDiscoveryData* MstVignetteItemDiscoveryDataList::GetFilteredByAreaId(
    const std::string& masterId, const std::string& areaId) const {
    return GetAll().First(
        [&](const auto& row) { return row.VignetteItemId == masterId && row.AreaId == areaId; });
}

const OverrideVignetteItemDiscoveryData* MstOverrideVignetteItemDiscoveryData::GetYoungestAreaData(
    const std::string& masterId) const {
    return InFirstArea(GetAll(), masterId);
}

// A row for the area itself wins wherever it stands in the table, because the general row is
// searched for only after the first search fails. Null when neither exists.
const OverrideVignetteItemDiscoveryData* MstOverrideVignetteItemDiscoveryData::GetFilteredByAreaId(
    const std::string& masterId, const std::string& areaId) const {
    const auto find = [&](const std::string& area) {
        return GetAll().First(
            [&](const auto& row) { return row.VignetteItemId == masterId && row.AreaId == area; });
    };
    const auto* row = find(areaId);
    return row ? row : find("");
}

}  // namespace game::data
