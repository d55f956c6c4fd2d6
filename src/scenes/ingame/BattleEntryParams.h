#pragma once

#include <variant>

#include "battle/flow/BattleResults.h"
#include "data/master/MapBgmPath.h"
#include "data/records/User.h"
#include "framework/scenes/SceneTypes.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "world/manager/DungeonCandidateList.h"

// What the scenes of a battle and of its result are entered with, by the kind of battle.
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

// The entry parameter of the battle's scene. Each has its dungeon.
using BattleEntry =
    std::variant<InGameEntryParam, RaidEntryParam, FriendBattleEntryParam, DuelBattleEntryParam>;
const BattleEntry& BattleOf(const SceneArgument& entryParam);  // refuses anything else

// What all of them have.
struct InGameEntryParamBase {
    battle::EnumInGameType InGameType = battle::EnumInGameType::None;
    std::shared_ptr<data::UserDungeon> UserDungeon;

    static InGameEntryParamBase Of(const SceneArgument& entryParam);
};

// A battle between players has ended. The one of the battle's type is set.
struct PvPResultEntryParam {
    battle::InGamePvPResultParam PvPResultParam;
    std::optional<battle::InGameFriendBattleResultParam> FriendBattleResultParam;
    std::optional<battle::InGameDuelBattleResultParam> DuelBattleResultParam;
};

// The entry parameter of the result's scene.
using BattleResultEntry =
    std::variant<battle::SceneCustom_InGameResultParam, battle::InGameRaidResultParam, PvPResultEntryParam>;

}  // namespace game::scenes
