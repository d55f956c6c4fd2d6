#pragma once

#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "scenes/ingame/BattleEntryParams.h"

namespace game::ui {
struct IBattleResourceSource;
}

// The way from the start of the program to a floor. Screens, retries and questions to the player come around
// these steps in the real start.
namespace game::play {

struct Downloads {
    int64_t ContentBytes = 0;
    int MasterFiles = 0;
    bool operator==(const Downloads&) const = default;
};

// Until the player's data is there. A reboot ends it.
Task<Downloads> Start();
Task<> LoadPlayer(CancellationToken token);  // its last step
Task<battle::GeneratedInfo> EnterDungeon(std::string mainDungeonId);

// What a battle needs: the resources of all the player's characters, and a survey that the server knows of.
Task<> LoadBattleResources(Ptr<ui::IBattleResourceSource> source);
Task<scenes::InGameEntryParam> StartSurvey(std::string dungeonId);
Task<scenes::InGameEntryParam> StartSurveyAtSea(data::UserDungeon quest);  // anywhere, and never the same

void Reboot();

}  // namespace game::play
