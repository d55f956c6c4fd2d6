#pragma once

#include "battle/flow/BattleResults.h"
#include "data/master/MapBgmPath.h"
#include "data/records/User.h"
#include "framework/scenes/SceneTypes.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "world/manager/DungeonCandidateList.h"

// What the battle's scene is entered with, by the kind of battle: the entry parameter is one of these, as a
// value. Each needs its dungeon.
namespace game::scenes {

struct InGameEntryParam {
    std::shared_ptr<data::UserDungeon> UserDungeon;
    services::DungeonEndAnalyzeModel DungeonEndAnalyzeModel;
    world::DungeonCandidateListRef DungeonCandidateList;  // none for a battle that was interrupted
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    screens::SurveyPointComboRates SurveyPointComboRates;
    data::MapBgmPath MapBgmPath;
    std::vector<data::UserCloud> UserClouds;  // for the result
};

struct RaidEntryParam {
    std::shared_ptr<data::UserDungeon> UserDungeon;
    screens::SurveyPointComboRates SurveyPointComboRates;
    data::MapBgmPath MapBgmPath;
    screens::RaidBattle Battle;
};

struct FriendBattleEntryParam {
    std::shared_ptr<data::UserDungeon> UserDungeon;
    std::shared_ptr<const data::UserFriendFormation> UserFriendFormation;
    screens::FriendBattle Battle;
};

struct DuelBattleEntryParam {
    std::shared_ptr<data::UserDungeon> UserDungeon;
    std::shared_ptr<const data::UserFriendFormation> UserFriendFormation;
    screens::DuelBattle Battle;
};

// What all of them have. The type is None for anything else.
struct InGameEntryParamBase {
    battle::EnumInGameType InGameType = battle::EnumInGameType::None;
    std::shared_ptr<data::UserDungeon> UserDungeon;

    static InGameEntryParamBase Of(const SceneArgument& entryParam);
};

// The result scene of a battle between players. The one of the battle's type is set.
struct PvPResultEntryParam {
    battle::InGamePvPResultParam PvPResultParam;
    std::optional<battle::InGameFriendBattleResultParam> FriendBattleResultParam;
    std::optional<battle::InGameDuelBattleResultParam> DuelBattleResultParam;
};

}  // namespace game::scenes
