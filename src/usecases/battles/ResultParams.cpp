/*
 * Turns the outcome of a duel or friend battle into the params of its result screen. Two of the
 * creators start from a battle just played and share AddBattle for the fields both params have.
 * The third rebuilds a duel's result from a session record, where the parties come without health
 * left or damage, so Unhurt fills these in. The creators leave FinishSequenceAction empty for the
 * caller to set.
 */
#include "usecases/battles/ResultParams.h"

namespace game::usecases {
namespace {

// A template because the two params share field names but no base class that declares them.
// GameOverJudgeType is left out, since only the friend battle's param has it.
template <class Param>
void AddBattle(Param& param, const InGamePvPResultInfo& battle) {
    param.GameOverType = battle.GameOverType;
    param.FriendName = battle.FriendName;
    param.PlayerCharacters = battle.PlayerCharacters;
    param.FriendCharacters = battle.FriendCharacters;
}

// Makes result characters from a party of which only the maximum health is known.
std::vector<InGamePvPResultCharacterInfo> Unhurt(const std::vector<data::SessionPvPPartyInfo>& party) {
    std::vector<InGamePvPResultCharacterInfo> characters;
    for (const auto& member : party) {
        // MaxHp is given twice on purpose, first for Hp and then for MaxHp: a member with a MaxHp
        // of 1200 is shown with 1200 of 1200. The values go by position, so they must follow the
        // field order of InGamePvPResultCharacterInfo.
        characters.push_back({member.ElementType, member.CharacterId, member.Rank, member.MaxHp, member.MaxHp,
                              member.IsColorDiff, member.Rarity,
                              InGamePvPResultCharacterDamageRank::NoScore});
    }
    return characters;
}

}  // namespace

FriendBattleResultParam PvPResultParamCreator::CreateFriendBattleResultParam(
    const InGameFriendBattleResultInfo& info) {
    // The model initializes the base part of the param; the param's own fields keep their defaults
    // until they are set below.
    FriendBattleResultParam param{info.FriendBattleEndInfoModel};
    AddBattle(param, info.InGamePvPResultInfo);
    param.GameOverJudgeType = info.InGamePvPResultInfo.GameOverJudgeType;
    return param;
}

DuelBattleResultParam PvPResultParamCreator::CreateDuelBattleResultParam(
    const InGameDuelBattleResultInfo& info) {
    DuelBattleResultParam param{info.DuelBattleEndInfoModel};
    AddBattle(param, info.InGamePvPResultInfo);
    // The characters come straight from the battle with their real damage ranks, so there is
    // something to report.
    param.ShowDamageReport = true;
    return param;
}

DuelBattleResultParam PvPResultParamCreator::CreateDuelBattleResultParam(
    const data::SessionDuelBattleResult& result) {
    // Fills the base model field by field. Designated initializers must keep the order in which
    // the model declares its fields, and a field not named here silently gets its default, so a
    // new one has to be added by hand.
    DuelBattleResultParam param{{.BaseEventSummaryId = result.BaseEventSummaryId,
                                 .AutoNumberingEventId = result.AutoNumberingEventId,
                                 .UserCharacters = result.UserCharacters,
                                 .UserOrnaments = result.UserOrnaments,
                                 .UserItems = result.UserItems,
                                 .UserParameter = result.UserParameter,
                                 .ChallengerReward = result.ChallengerReward,
                                 .BeforeScore = result.BeforeScore,
                                 .AfterScore = result.AfterScore,
                                 .NextGoalScore = result.NextGoalScore,
                                 .BeforeLeagueId = result.BeforeLeagueId,
                                 .AfterLeagueId = result.AfterLeagueId,
                                 .EventScores = result.EventScores,
                                 .UserPictureBookCharacters = result.UserPictureBookCharacters,
                                 .UserPictureBookOrnaments = result.UserPictureBookOrnaments,
                                 .UserFundPasses = result.UserFundPasses,
                                 .UserPictureBooks = result.UserPictureBooks,
                                 .BeforeRanking = result.BeforeRanking,
                                 .AfterRanking = result.AfterRanking}};
    param.GameOverType = result.GameOverType;
    param.FriendName = result.Name;
    param.PlayerCharacters = Unhurt(result.PlayerCharacters);
    param.FriendCharacters = Unhurt(result.FriendCharacters);
    // ShowDamageReport stays false, as the characters from Unhurt carry no damage of their own.
    return param;
}

}  // namespace game::usecases
