#pragma once

#include <set>

#include "platform/container/Inject.h"
#include "platform/text/DateTime.h"
#include "screens/survey/UIPartsPhoto.h"

namespace game::data {
class MstCampaign;
class MstCharacterRankContentReleases;
class MstCharacters;
class MstEnemies;
class MstMainDungeonParams;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITutorialTrigger;
}
namespace game::usecases {
class HarvestFestivalGetter;
}
namespace game::world {
class WorldMapAreaList;
class WorldMapManager;
}  // namespace game::world

// What the plan of a survey tells of a dungeon.
namespace game::screens {

struct SurveyPlanViewModel {
    std::string Title;
    std::string DateTxt;
    std::string CampaignStaminaTxt;  // empty without a campaign
};

struct SurveyPlanPopEnemyViewModel {
    std::string TargetId;
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    bool operator==(const SurveyPlanPopEnemyViewModel&) const = default;
};

// Looks for what can turn up in a dungeon. It has copies of all that it needs of the player's data, so that a
// worker can run it.
struct PopEnemySearch {
    std::string SectionId, AreaId, BiomeName;
    int SeaDifficultyLevel = 0;
    DateTimeOffset Now;
    std::optional<SurveyPlanPopEnemyViewModel> Boss;
    size_t MaxViewCount = 0;                 // the last two looks are only for a row that has room
    std::set<std::string> AbsentCharacters;  // that only the gacha gives, until the player has raised them

    std::vector<SurveyPlanPopEnemyViewModel> Find() const;
};

class SurveyPlanTranslator final : public Object {
public:
    SurveyPlanViewModel CreateSurveyPlanViewModel(const data::UserDungeon& userDungeon) const;
    SurveyPlanPhotoViewModel CreatePhotoViewModel(const data::UserDungeon& userDungeon) const;
    // The boss and some of those who live there.
    Task<std::vector<SurveyPlanPopEnemyViewModel>> CreatePopEnemyIcons(data::UserDungeon userDungeon,
                                                                       int userSeaDifficultyLevel,
                                                                       CancellationToken token) const;

private:
    std::string GetStaminaCampaignTxt(const data::UserDungeon& userDungeon) const;
    std::optional<int> GetBossCaptureRank(const data::UserDungeon& userDungeon) const;
    PopEnemySearch PrepareSearch(const data::UserDungeon& userDungeon, int userSeaDifficultyLevel) const;
    std::optional<SurveyPlanPopEnemyViewModel> FindBoss(const data::UserDungeon& userDungeon,
                                                        bool hasEventItem) const;
    std::optional<SurveyPlanPopEnemyViewModel> CreatePopBossEnemyByMainDungeon(
        const data::UserDungeon& userDungeon) const;
    bool HasEventItem(const data::UserDungeon& userDungeon) const;
    std::set<std::string> FindAbsentCharacters() const;
    int CaptureMaxRank(const std::string& characterId) const;  // 0 for one that wasn't met

    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapAreaList> _worldMapAreaList;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<data::MstEnemies> _mstEnemies;
    Inject<data::MstMainDungeonParams> _mstMainDungeonParams;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstCharacterRankContentReleases> _mstCharacterRankContentReleases;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
};

}  // namespace game::screens
