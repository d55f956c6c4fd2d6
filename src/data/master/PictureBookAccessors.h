/*
 * Declares the accessors for picture books, their contents, rewards and vignettes, and for the
 * delivery and discovery of vignette items. Those built on Mst add filtered look-ups to its Get
 * and GetAll; the rest go to their table directly. The returned pointers refer to rows of the
 * master tables, so callers neither own nor free them.
 */
#pragma once

#include "data/master/Mst.h"

// The picture book, and how its entries are found and delivered.
namespace game::data {

class MstPictureBooks final : public Mst<PictureBookMasterData> {};

class MstPictureBookContents final : public Mst<PictureBookContentMasterData> {
public:
    // In the order of the ids given, one book after the other.
    Found<PictureBookContent> GetFilteredByPictureBookIds(
        const std::vector<std::string>& pictureBookIds) const;
    // Only the ids of the content rows that are characters, not the rows themselves.
    std::vector<std::string> GetCharacterIdsByPictureBookId(const std::string& pictureBookId) const;
    std::vector<std::string> GetOrnamentIdsByPictureBookId(const std::string& pictureBookId) const;
};

class MstPictureBookRewards final : public Mst<PictureBookRewardMasterData> {
public:
    Found<PictureBookReward> GetFilteredByPictureBookId(const std::string& pictureBookId) const;
};

class MstPictureBookVignettes final : public Mst<PictureBookVignetteMasterData> {
public:
    Found<PictureBookVignette> GetFilteredByPictureBookId(const std::string& pictureBookId) const;
    Found<PictureBookVignette> GetFilteredByPictureBookIds(
        const std::vector<std::string>& pictureBookIds) const;
    // By the vignettes' own ids, whichever book they are in.
    Found<PictureBookVignette> GetFilteredByVignetteIds(const std::vector<std::string>& vignetteIds) const;
    // Builds the whole filtered list to answer, so a caller that needs the rows anyway should
    // fetch them once.
    bool HasVignetteListByPictureBookId(const std::string& pictureBookId) const {
        return !GetFilteredByPictureBookId(pictureBookId).empty();
    }
};

// Not built on Mst, so there is no look-up by id alone: both methods require an item type.
class MstPictureBookVignetteItems final : public Object {
public:
    Found<PictureBookVignetteItem> GetAll(EnumVignetteItemType type) const;
    Found<PictureBookVignetteItem> GetFilteredByVignetteIds(
        EnumVignetteItemType type, const std::vector<std::string>& vignetteIds) const;
};

class MstVignetteDeliveryParameters final : public Mst<VignetteDeliveryParameterMasterData> {
public:
    using Mst::Get;
    // A character comes in its own element when the parameter names none.
    VignetteDeliveryParameter Get(const std::string& vignetteDeliveryId, EnumItemType itemType,
                                  const std::string& itemId) const;
};

class MstVignetteItemDiscoveryDataList final : public Mst<VignetteItemDiscoveryDataMasterData> {
public:
    // Of the first area.
    const VignetteItemDiscoveryData* GetYoungestAreaData(const std::string& masterId) const;
    // Null when the item has no row for that area; there is no fallback to another one.
    const VignetteItemDiscoveryData* GetFilteredByAreaId(const std::string& masterId,
                                                         const std::string& areaId) const;
};

class MstOverrideVignetteItemDiscoveryData final : public Mst<OverrideVignetteItemDiscoveryDataMasterData> {
public:
    // Of the area with the lowest AreaNo, or null when the item has no row.
    const OverrideVignetteItemDiscoveryData* GetYoungestAreaData(const std::string& masterId) const;
    // Else the row that counts in every area.
    const OverrideVignetteItemDiscoveryData* GetFilteredByAreaId(const std::string& masterId,
                                                                 const std::string& areaId) const;
};

}  // namespace game::data
