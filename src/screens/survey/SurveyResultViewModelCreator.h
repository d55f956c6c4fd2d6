#pragma once

#include "platform/container/Inject.h"
#include "screens/survey/SurveyResultViewModel.h"

namespace game::data {
class MstSurveyPointGrade;
struct Item;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class HarvestFestivalGetter;
}
namespace game::world {
class DungeonClueResult;
struct DungeonClueResultInfo;
struct IWorldMapCaptureController;
}  // namespace game::world

namespace game::screens {

class HarvestFestivalItemTranslator;
struct WorldMapInGameResultParam;

// Makes what the result of a survey shows.
class SurveyResultViewModelCreator final : public Object {
public:
    using Clues = std::vector<world::DungeonClueResultInfo>;

    SurveyResultViewModel CreateViewModel(const WorldMapInGameResultParam& param,
                                          const data::UserDungeon& dungeon) const;
    std::vector<ClueIconViewModel> GetClueIconViewModels(const Clues& clues) const;
    SurveyPointEvaluationStampType GetSurveyPointEvaluationStampType(int totalSurveyPoint) const;
    static ResultDungeonType ConvertResultDungeonType(const data::UserDungeon& dungeon, bool hasClue,
                                                      bool cloudClueOnly);

private:
    ClueIconViewModel GetClueIconViewModel(const world::DungeonClueResultInfo& clue) const;
    const data::Item* GetEventItem(const data::UserDungeon& dungeon) const;  // that drops there now; or none
    std::optional<RewardQuestPastClueIconViewModel> CreateLastIconViewModel(
        const data::UserDungeon& dungeon) const;
    std::string GetRewardQuestClearText(const data::UserDungeon& dungeon) const;

    Inject<data::MstSurveyPointGrade> _mstSurveyPointGrade;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<HarvestFestivalItemTranslator> _harvestFestivalItemTranslator;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<world::IWorldMapCaptureController> _worldMapCaptureController{Optional};
};

}  // namespace game::screens
