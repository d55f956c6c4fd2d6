#pragma once

#include "data/records/DungeonPlay.h"
#include "data/records/Events.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/view/SurveyLog.h"
#include "framework/settings/GameEnums.h"
#include "platform/object/Object.h"

namespace game {
struct ISceneTransition;
}

// What an interrupted game has left: battles to resume, results to show, scenes to play.
namespace game::data {

struct SessionInGame {
    data::UserDungeon UserDungeon;
    std::vector<std::vector<float>> CloudPosition;
};

struct SessionResumeDungeon {
    EnumDungeonResumeType ResumeType{};
    std::string PlayToken;
    data::UserDungeon UserDungeon;
};

// A survey whose clue has yet to be chosen.
struct SessionResult {
    std::string UserDungeonId;
    std::vector<UserClue> UserClues;
    std::vector<SurveyLogModel> SurveyLogModels;
    std::vector<std::vector<float>> CloudPosition;
    bool IsReDrawClue = false;
    Ptr<ISceneTransition> SceneTransition;  // for showing it
};

struct SessionResumeDuelBattle {
    std::optional<EnumDungeonResumeType> ResumeType;
    std::string AutoNumberingEventId;
    std::string Name;  // the opponent's
    int ResumeCount = 0;
};

struct SessionPvPPartyInfo {
    std::string CharacterId;
    int Rank = 0;
    EnumElementType ElementType = EnumElementType::Unknown;
    int64_t MaxHp = 0;
    bool IsColorDiff = false;
    int Rarity = 0;
};

struct SessionDuelBattleResult {
    std::string BaseEventSummaryId;
    std::string AutoNumberingEventId;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::optional<data::UserParameter> UserParameter;
    std::optional<FriendBattleChallengerReward> ChallengerReward;
    int BeforeScore = 0;
    int AfterScore = 0;
    int NextGoalScore = 0;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<SessionPvPPartyInfo> PlayerCharacters;
    std::vector<SessionPvPPartyInfo> FriendCharacters;
    game::GameOverType GameOverType = game::GameOverType::None;
    std::string Name;
    std::vector<EventScore> EventScores;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::vector<UserFundPass> UserFundPasses;
    std::vector<UserPictureBook> UserPictureBooks;
    std::optional<int> BeforeRanking;
    std::optional<int> AfterRanking;
};

struct SessionRewardScenario {
    std::string ScenarioId;
    std::string DungeonId;
    std::optional<EnumDungeonType> DungeonType;
};

// Holds one of each kind. Whoever got one keeps it, whatever comes into its place.
struct IGameSessionStore {
    virtual ~IGameSessionStore() = default;
    // None when there is nothing of the kind.
    virtual std::shared_ptr<SessionResult> SessionResultInfo() const = 0;
    virtual std::shared_ptr<const data::SessionInGame> SessionInGame() const = 0;
    virtual std::shared_ptr<const data::SessionResumeDungeon> SessionResumeDungeon() const = 0;
    virtual std::shared_ptr<const data::SessionResumeDuelBattle> SessionResumeDuelBattle() const = 0;
    virtual std::shared_ptr<const data::SessionDuelBattleResult> SessionDuelBattleResult() const = 0;
    virtual std::shared_ptr<const data::SessionRewardScenario> SessionRewardScenario() const = 0;
    virtual void SetSession(SessionResult session) = 0;
    virtual void SetSession(data::SessionInGame session) = 0;
    virtual void SetSession(data::SessionResumeDungeon session) = 0;
    virtual void SetSession(data::SessionResumeDuelBattle session) = 0;
    virtual void SetSession(data::SessionDuelBattleResult session) = 0;
    virtual void SetSession(data::SessionRewardScenario session) = 0;
    virtual void Remove() = 0;  // all

    bool HasSession() const { return SessionResultInfo() != nullptr; }
    bool HasInGame() const { return SessionInGame() != nullptr; }
    bool HasResumeDungeon() const { return SessionResumeDungeon() != nullptr; }
    bool HasResumeDuelBattle() const { return SessionResumeDuelBattle() != nullptr; }
    bool HasDuelBattleResult() const { return SessionDuelBattleResult() != nullptr; }
    bool HasRewardScenario() const { return SessionRewardScenario() != nullptr; }
};

}  // namespace game::data
