#pragma once

#include "platform/container/Inject.h"
#include "screens/survey/SurveyResultViewModel.h"

namespace game::data {
class MstCharacters;
class MstClue;
class MstEnemies;
class MstOrnaments;
struct SelectClue;
struct UserClue;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class HarvestFestivalGetter;
}
namespace game::world {
class WorldMapManager;
struct IWorldMapCaptureController;
}  // namespace game::world

// Clues as the screens show them.
namespace game::screens {

struct ClueIconHelper {
    struct Icon {
        std::string Path;  // may be empty
        bool IsRequiredScale = false;
    };
    // What waits in a quest. The name is that of its picture, if it is known.
    static Icon GetRewardQuestIconPath(std::optional<data::EnumDungeonType> type,
                                       const std::string& iconName = {});
    static Icon GetIconPath(const data::UserDungeon& dungeon);

    static std::string GetClueIconPath(const data::Clue& clue);
    static std::string CreateSubTitle(const std::string& title) { return title + " "; }
    static std::string CreateSubTitleQuality(const data::Clue& clue, int quality);  // a mark for each
};

class ClueIconViewModelCreator final : public Object {
public:
    // The clues that have led to a dungeon, but for those to a reward. Takes a picture of the map for each.
    std::vector<ClueIconViewModel> CreateClueIconViewModel(
        const data::UserDungeon& dungeon, std::span<const data::SelectClue> selectClues) const;

private:
    ClueIconViewModel Create(const data::UserDungeon& dungeon, const data::SelectClue& selectClue,
                             const data::Clue& clue) const;
    std::string GetModelIconName(const data::SelectClue& selectClue) const;
    Ref<Texture> GetCapture(const std::vector<float>& position) const;

    Inject<data::MstClue> _mstClue;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstEnemies> _mstEnemies;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IWorldMapCaptureController> _worldMapCaptureController;
};

struct RewardQuestPastClueIconViewModelCreator {
    // The way to a reward: pictures of the places, each taken when it is first shown, then the reward.
    static std::vector<RewardQuestPastClueIconViewModel> Create(
        std::optional<RewardQuestPastClueIconViewModel> lastIconViewModel,
        std::span<const data::UserClue> clueHistories,
        Ptr<world::IWorldMapCaptureController> worldMapCaptureController);
};

}  // namespace game::screens
