#include "data/records/DungeonPlay.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/DungeonObjectRows.h"
#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserClue, UserRaidDungeon, AutoShareableDungeon, ShareableDungeonInfo, UnfinishedPlayDungeon,
        UnfinishedSelectClue, SetDungeonInfo, SetMainDungeonInfo, DisplayObtainInfo, FriendBattleParam)

namespace {
std::string UnregisteredEnemy() { return Localization::Get("clue_unregistered_enemy_title"); }

std::string SearchPrefix(const Clue& clue, const UserClue& userClue) {
    if (clue.IsLoopholeType()) {
        return Localization::Get("free_quest_" +
                                 (userClue.UserDungeon ? userClue.UserDungeon->BiomeName : std::string()));
    }
    return clue.IsTraceType() ? UnregisteredEnemy() : std::string();
}
}  // namespace

const Clue& UserClue::ClueMasterData() const { return *Master<data::ClueMasterData>().Get(ClueId); }

std::string UserClue::Title() const {
    const Clue& clue = ClueMasterData();
    if (clue.Category() == EnumClueCategory::Search) return SearchPrefix(clue, *this) + clue.Name();
    if (clue.Category() != EnumClueCategory::Reward || !UserDungeon) return {};
    return UserDungeon->GetLocalizeText(UnregisteredEnemy());
}

std::string UserClue::Description() const {
    const Clue& clue = ClueMasterData();
    if (clue.Category() == EnumClueCategory::Search) return SearchPrefix(clue, *this) + clue.EffectText();
    return clue.Category() == EnumClueCategory::Reward
               ? FormatLeniently(clue.EffectText(), UnregisteredEnemy())
               : std::string();
}

}  // namespace game::data
