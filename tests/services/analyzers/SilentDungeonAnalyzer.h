/*
 * Takes the place of real dungeon analytics with empty methods, so code that reports dungeons,
 * duels and raids can run without recording anything. It holds no state and reads none of its
 * arguments, so the calls may come in any order and one instance can be shared.
 */
#pragma once

#include "platform/object/Implements.h"
#include "services/analyzers/DungeonAnalyzer.h"

namespace game::services {

// Nobody counts dungeons and duels.
struct SilentDungeonAnalyzer : Implements<IDungeonAnalyzer> {
    // The parameters stay unnamed because nothing reads them. Each signature still has to match
    // the interface, since override makes the compiler reject one that has drifted.
    void StartDungeon(const data::UserDungeon&, const data::UserFormation&, const std::string&) override {}
    void DungeonClear(const std::optional<DungeonEndAnalyzeModel>&, const data::UserDungeon&,
                      const data::UserFormation&, const std::vector<data::UserStageDrop>&,
                      const data::InGameLog&, const std::vector<data::SurveyLogModel>&,
                      const std::vector<data::UserClue>&, bool) override {}
    void StartPvp(const data::UserFormation&, bool, const std::string&, int, std::optional<int>) override {}
    void PvpClear(bool, bool, const data::UserFormation&, const data::InGameLog&,
                  const std::optional<data::FriendBattleChallengerReward>&, const std::string&, int,
                  std::optional<int>) override {}
    void StartRaid(const data::UserDungeon&, const data::UserRaidDungeon&,
                   const data::UserFormation&) override {}
    void RaidResult(bool, bool, const data::UserDungeon&, const data::UserRaidDungeon&,
                    const std::vector<data::UserStageDrop>&, const data::UserFormation&,
                    const data::InGameLog&, const std::vector<data::SurveyLogModel>&) override {}
    void GameOver(const data::UserDungeon&, const data::UserFormation&, float, bool) override {}
};

}  // namespace game::services
