#include "screens/worldmap/AreaListModels.h"

#include "data/master/ConstAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/User.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/text/Text.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapCameraController.h"

namespace game::screens {

using data::EnumCampaignType;

WorldMapAreaViewModelCreator::Models WorldMapAreaViewModelCreator::CreateViewModelMapping(
    const std::vector<data::UserArea>& userAreas) const {
    const auto currentAreaId = CurrentAreaId();
    const bool isEventRelease = IsEventRelease();
    const auto now = _timeProvider->TimeOffset();
    Models models;
    for (const auto& area : userAreas) {
        const auto* row = _mstAreaList->GetByAreaId(area.AreaId);
        if (!row || !_mstWorldMapAreas->GetByAreaId(area.AreaId)) continue;
        models.push_back({.AreaId = area.AreaId,
                          .Category = row->Category.value_or(data::EnumAreaListCategory::Main),
                          .IsCurrentArea = area.AreaId == currentAreaId,
                          .AreaIconId = row->IconId,
                          .AreaDescription = Localization::Get(row->AreaNameTextId),
                          .CampaignTextList = GetCampaigns(area.AreaId, now),
                          .IsEventRelease = isEventRelease,
                          .StarCount = CalcAreaPictureBookStarCount(area)});
    }
    return models;
}

WorldMapAreaViewModelCreator::Models WorldMapAreaViewModelCreator::CreateViewModelMappingTutorial(
    const std::vector<data::UserArea>& userAreas) const {
    auto models = CreateViewModelMapping(userAreas);
    std::erase_if(models,
                  [](const auto& model) { return model.Category != data::EnumAreaListCategory::Main; });
    for (auto& model : models) model.CampaignTextList.clear();
    return models;
}

std::string WorldMapAreaViewModelCreator::CurrentAreaId() const {
    const auto at = _worldMapManager->WorldMapCameraController()->AtPos();
    const auto area = world::WorldMapUtility::GetController<world::WorldMapAreaController>(at.x, at.z);
    return area ? area->WorldMapAreaId() : std::string();
}

bool WorldMapAreaViewModelCreator::IsEventRelease() const {
    const auto trigger = _mstConst->GetValueString(data::MstConstKeyDef::EVENT_AREA_TRIGGER_MAINDUNGEON_ID);
    return !trigger.empty() && _userDungeons->IsClearMainDungeon(
                                   trigger, data::UserManager::GetInstance()->Parameter->DifficultyLevel);
}

template <class Entries>
static int StarsOf(const Entries& met, const std::vector<std::string>& ids) {
    int stars = 0;
    for (const auto& id : ids) {
        if (const auto entry = met.GetFilteredById(id)) stars += static_cast<int>(entry->CaptureMaxRank);
    }
    return stars;
}
int WorldMapAreaViewModelCreator::CalcAreaPictureBookStarCount(const data::UserArea& userArea) const {
    const auto* book = _mstPictureBooks->GetAll().First(
        [&](const auto& row) { return row.WorldMapAreaId == userArea.AreaId; });
    if (!book) return 0;
    return StarsOf(*_userPictureBookCharacters,
                   _mstPictureBookContents->GetCharacterIdsByPictureBookId(book->Id)) +
           StarsOf(*_userPictureBookOrnaments,
                   _mstPictureBookContents->GetOrnamentIdsByPictureBookId(book->Id));
}

static std::string CampaignText(const data::Campaign& campaign) {
    const auto textOr = [&](const char* usual) {
        return campaign.CampaignTextId.empty() ? std::string(usual) : campaign.CampaignTextId;
    };
    switch (campaign.CampaignType.value_or(EnumCampaignType::None)) {
        case EnumCampaignType::CharacterPopRate:
            return Localization::Get(textOr("world_map_area_list_campaign_chara_pop"));
        case EnumCampaignType::OrnamentPopRate:
            return Localization::Get(textOr("world_map_area_list_campaign_ornament_pop"));
        case EnumCampaignType::Stamina:  // one part of so many, as the discount itself reads it
            return Localization::Get(textOr("world_map_area_list_campaign_stamina"), 1,
                                     TryParse<int32_t>(campaign.CampaignValue).value_or(1));
        default:
            return {};
    }
}
std::vector<std::string> WorldMapAreaViewModelCreator::GetCampaigns(const std::string& areaId,
                                                                    const DateTimeOffset& now) const {
    std::vector<std::string> texts;
    for (const auto* campaign : _mstCampaign->GetByAreaId(areaId, now))
        texts.push_back(CampaignText(*campaign));
    return texts;
}

}  // namespace game::screens
