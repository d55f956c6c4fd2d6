#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/units/BattleFormula.h"
#include "battle/units/BattleLoggers.h"
#include "data/master/MapBgmPath.h"
#include "data/records/UserFormation.h"
#include "data/rows/EnemyMultiplierStatus.h"

// What kind of battle it is, what belongs to that kind, and how it ends.
namespace game::battle {

struct InGameAdventureParam {
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    std::map<int, double> SurveyPointComboRates;
    data::MapBgmPath MapBgmPath;
    data::EnemyMultiplierStatus EnemyStatusParam;
};
struct InGameRaidParam {
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    std::map<int, double> SurveyPointComboRates;
    data::MapBgmPath MapBgmPath;
    float TimeLimit = 0;  // in seconds
    int BossMaxHp = 0;
    int BossHp = 0;  // what earlier battles have left of it
};
struct InGamePvPParam {
    std::string OpponentUserId;
    std::shared_ptr<const data::UserFriendFormation> UserFriendFormation;
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t OpponentReceiveExplorerPowerFundPassLevel = 0;
    Ptr<IPvpPartyDamageRankingGetter> PartyDamageRankingGetter;
    std::string MapBgmPath;
};
struct InGameFriendBattleParam : InGamePvPParam {
    float TimeLimit = 0;
};
struct InGameDuelBattleParam : InGamePvPParam {
    std::string GroundAssetName;
    std::string WallAssetName;
};

struct InGameModeParam {
    EnumInGameType Type = EnumInGameType::None;
    std::optional<InGameAdventureParam> AdventureParam;  // the one of the type is set
    std::optional<InGameRaidParam> RaidParam;
    std::optional<InGameFriendBattleParam> FriendBattleParam;
    std::optional<InGameDuelBattleParam> DuelBattleParam;
    const InGamePvPParam* PvPParam() const {
        if (DuelBattleParam) return &*DuelBattleParam;
        return FriendBattleParam ? &*FriendBattleParam : nullptr;
    }

    static InGameModeParam CreateAdventureParam(InGameAdventureParam param) {
        return {EnumInGameType::Adventure, std::move(param), {}, {}, {}};
    }
    static InGameModeParam CreateRaidParam(InGameRaidParam param) {
        return {EnumInGameType::Raid, {}, std::move(param), {}, {}};
    }
    static InGameModeParam CreateFriendBattleParam(InGameFriendBattleParam param) {
        return {EnumInGameType::FriendBattle, {}, {}, std::move(param), {}};
    }
    static InGameModeParam CreateDuelBattleParam(InGameDuelBattleParam param) {
        return {EnumInGameType::DuelBattle, {}, {}, {}, std::move(param)};
    }

    // Only adventures change the numbers of enemies.
    data::EnemyMultiplierStatus GetEnemyMultiplierStatus() const {
        return AdventureParam ? AdventureParam->EnemyStatusParam : data::EnemyMultiplierStatus();
    }
};

// The judges are asked in this order; the first that has an answer decides.
struct InGameRuleParam {
    float TimeLimit = 0;  // in seconds; 0: none
    std::vector<GameOverJudgeType> Judges;
};

}  // namespace game::battle
