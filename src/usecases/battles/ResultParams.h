/*
 * Params for the result screens, with the small calculations the screens need. The friend and duel
 * params extend the model of the battle's end, so its fields can be read directly, and add the
 * parties and the outcome. The raid param instead wraps its info unchanged and answers through
 * methods that replace missing values. PvPResultParamCreator and RaidResultParamCreator build
 * them, and the caller then sets FinishSequenceAction.
 */
#pragma once

#include <functional>

#include "data/view/SessionRecords.h"
#include "usecases/battles/ResultInfos.h"

// What the result screens of duels, friend battles and raids show.
namespace game::usecases {

struct FriendBattleResultParam : world::FriendBattleEndInfoModel {
    game::GameOverType GameOverType{};
    game::GameOverJudgeType GameOverJudgeType{};
    std::string FriendName;
    std::vector<InGamePvPResultCharacterInfo> PlayerCharacters;
    std::vector<InGamePvPResultCharacterInfo> FriendCharacters;
    // Empty until somebody sets it; calling an empty std::function throws.
    std::function<void()> FinishSequenceAction;  // run when the screen has ended
};

struct DuelBattleResultParam : world::DuelBattleEndInfoModel {
    game::GameOverType GameOverType{};
    std::string FriendName;
    std::vector<InGamePvPResultCharacterInfo> PlayerCharacters;
    std::vector<InGamePvPResultCharacterInfo> FriendCharacters;
    std::function<void()> FinishSequenceAction;
    bool ShowDamageReport = false;  // only straight from the battle

    const std::string& BaseEventSummary() const { return BaseEventSummaryId; }
    // Signed, so a loss is negative: from 1200 to 1150 gives -50 and IsProgressDown. Exactly one
    // of the three progress checks below holds for any result.
    int ReceiveScore() const { return AfterScore - BeforeScore; }
    bool IsProgressUp() const { return ReceiveScore() > 0; }
    bool IsProgressNone() const { return ReceiveScore() == 0; }
    bool IsProgressDown() const { return ReceiveScore() < 0; }
    bool IsInvalidDateRanking() const {
        return AutoNumberingEventId.empty();
    }  // the duel's end came too late
};

struct PvPResultParamCreator {
    static FriendBattleResultParam CreateFriendBattleResultParam(const InGameFriendBattleResultInfo& info);
    static DuelBattleResultParam CreateDuelBattleResultParam(const InGameDuelBattleResultInfo& info);
    // Of a duel that was given up at the next start.
    static DuelBattleResultParam CreateDuelBattleResultParam(const data::SessionDuelBattleResult& result);
};

class RaidResultParam {
public:
    explicit RaidResultParam(InGameRaidResultInfo info) : Info(std::move(info)) {}

    // Being const, it can't change after construction. It also means that a RaidResultParam can't
    // be assigned, and that moving one copies the info.
    const InGameRaidResultInfo Info;
    std::function<void()> FinishSequenceAction;

    int BeforeScore() const { return Info.BeforeScore.value_or(0); }
    int AfterScore() const { return Info.AfterScore.value_or(0); }
    int NextGoalScore() const { return Info.NextGoalScore.value_or(0); }
    // Counts from the score before the battle, not after it. With 300 before, 450 after and a goal
    // of 500, NeedScore is 200 and ReceiveScore 150.
    int NeedScore() const { return NextGoalScore() - BeforeScore(); }
    int ReceiveScore() const { return AfterScore() - BeforeScore(); }
    bool IsProgressUp() const { return ReceiveScore() > 0; }
    bool IsProgressDown() const { return ReceiveScore() < 0; }
    // Looks at the optionals themselves, because BeforeScore() and AfterScore() would turn a
    // missing score into 0.
    bool HasRanking() const {
        return !Info.BeforeLeagueId.empty() && !Info.AfterLeagueId.empty() && Info.BeforeScore &&
               Info.AfterScore;
    }
    int BaseItemCoin() const { return Info.EventItemBaseCount.value_or(Info.Coin); }
    int TotalItemCoin() const { return Info.EventItemObtainCount.value_or(Info.Coin); }
    // With a base of 100 and 130 obtained there is a bonus. If both counts are missing, both sides
    // are Coin and there is none.
    bool HasItemCoinBonus() const { return BaseItemCoin() != TotalItemCoin(); }
};

struct RaidResultParamCreator {
    static RaidResultParam CreateResultParam(InGameRaidResultInfo info) {
        return RaidResultParam(std::move(info));
    }
};

}  // namespace game::usecases
