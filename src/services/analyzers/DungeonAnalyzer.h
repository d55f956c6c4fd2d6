/*
 * Declares the analyzer for the starts and results of dungeons, quests, duels and raids. A run is
 * reported by two independent calls, one at its start and one at its end, and the caller supplies
 * everything both times. Dungeons and quests have separate methods for a cleared and a lost run,
 * while duels and raids have a single result with a flag for the outcome.
 */
#pragma once

#include <optional>
#include <vector>

#include "services/analyzers/Analyzer.h"

namespace game::data {
// Names are enough for the references, optionals and vectors in the declarations below. A caller
// needs the full definitions to build the arguments.
struct FriendBattleChallengerReward;
struct InGameLog;
struct SurveyLogModel;
struct UserClue;
struct UserDungeon;
struct UserFormation;
struct UserRaidDungeon;
struct UserStageDrop;
}  // namespace game::data

namespace game::services {

// What the start of a dungeon leaves for its result.
struct DungeonEndAnalyzeModel {
    // The id that was given to StartDungeon. Empty has the same effect as no model at all: the
    // dungeon itself then decides between dungeon and quest.
    std::string FixedQuestId;
};

struct IDungeonAnalyzer {
    virtual ~IDungeonAnalyzer() = default;
    // Pass an empty fixedQuestId for a dungeon that isn't a quest at a fixed place. Any other text
    // makes it a dungeon event with quest properties.
    virtual void StartDungeon(const data::UserDungeon& dungeon, const data::UserFormation& formation,
                              const std::string& fixedQuestId) = 0;
    // For cleared runs only, as is_win is set to true without a check. The duration and the coins
    // are taken from inGameEvent, the other drops from stageDrops.
    virtual void DungeonClear(const std::optional<DungeonEndAnalyzeModel>& analyzeModel,
                              const data::UserDungeon& dungeon, const data::UserFormation& formation,
                              const std::vector<data::UserStageDrop>& stageDrops,
                              const data::InGameLog& inGameEvent,
                              const std::vector<data::SurveyLogModel>& surveyLogModels,
                              const std::vector<data::UserClue>& clue, bool isAutoPlay) = 0;
    // A ranking of none leaves the property out of the event.
    virtual void StartPvp(const data::UserFormation& formation, bool isEvent,
                          const std::string& opponentUserId, int score, std::optional<int> ranking) = 0;
    // Serves both outcomes. The event has no ranking but a group, which is empty text when groupNo
    // is none.
    virtual void PvpClear(bool isEvent, bool isWin, const data::UserFormation& formation,
                          const data::InGameLog& inGameLog,
                          const std::optional<data::FriendBattleChallengerReward>& reward,
                          const std::string& opponentUserId, int score, std::optional<int> groupNo) = 0;
    // Needs both records: the dungeon gives place, rank and type, the raid gives the boss's hit
    // points and the number of participants.
    virtual void StartRaid(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid,
                           const data::UserFormation& formation) = 0;
    // Serves both outcomes, so a lost raid must not go to GameOver as well, or it would be
    // reported twice.
    virtual void RaidResult(bool isWin, bool isAutoPlay, const data::UserDungeon& dungeon,
                            const data::UserRaidDungeon& raid, const std::vector<data::UserStageDrop>& drops,
                            const data::UserFormation& formation, const data::InGameLog& inGameLog,
                            const std::vector<data::SurveyLogModel>& surveyLog) = 0;
    // The counterpart of DungeonClear for a lost run. It asks for no drops, surveys or clues
    // because the event gets empty values for them, and endTime becomes the duration.
    virtual void GameOver(const data::UserDungeon& dungeon, const data::UserFormation& formation,
                          float endTime, bool isAutoPlay) = 0;
};

// The starts and results of dungeons, quests, duels and raids.
class DungeonAnalyzer final : public Implements<Analyzer, IDungeonAnalyzer> {
public:
    void StartDungeon(const data::UserDungeon& dungeon, const data::UserFormation& formation,
                      const std::string& fixedQuestId) override;
    void DungeonClear(const std::optional<DungeonEndAnalyzeModel>& analyzeModel,
                      const data::UserDungeon& dungeon, const data::UserFormation& formation,
                      const std::vector<data::UserStageDrop>& stageDrops, const data::InGameLog& inGameEvent,
                      const std::vector<data::SurveyLogModel>& surveyLogModels,
                      const std::vector<data::UserClue>& clue, bool isAutoPlay) override;
    void StartPvp(const data::UserFormation& formation, bool isEvent, const std::string& opponentUserId,
                  int score, std::optional<int> ranking) override;
    void PvpClear(bool isEvent, bool isWin, const data::UserFormation& formation,
                  const data::InGameLog& inGameLog,
                  const std::optional<data::FriendBattleChallengerReward>& reward,
                  const std::string& opponentUserId, int score, std::optional<int> groupNo) override;
    void StartRaid(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid,
                   const data::UserFormation& formation) override;
    void RaidResult(bool isWin, bool isAutoPlay, const data::UserDungeon& dungeon,
                    const data::UserRaidDungeon& raid, const std::vector<data::UserStageDrop>& drops,
                    const data::UserFormation& formation, const data::InGameLog& inGameLog,
                    const std::vector<data::SurveyLogModel>& surveyLog) override;
    void GameOver(const data::UserDungeon& dungeon, const data::UserFormation& formation, float endTime,
                  bool isAutoPlay) override;
};

}  // namespace game::services
