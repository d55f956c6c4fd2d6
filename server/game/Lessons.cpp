#include "server/game/Lessons.h"

#include <algorithm>

using namespace game::data;

namespace server {

void Confirm(Visit& visit, EnumTutorialFree lesson) {
    if (!IsConfirmed(visit, lesson)) visit.player.Tutorial.ConfirmedFreeTutorials.push_back(lesson);
}
bool IsConfirmed(const Visit& visit, EnumTutorialFree lesson) {
    const auto& confirmed = visit.player.Tutorial.ConfirmedFreeTutorials;
    return std::ranges::find(confirmed, lesson) != confirmed.end();
}

// Who has won the first fight finds his way, and has somebody new for his team. After the third one he has
// met enough others to grow with them.
void GoOnAfter(Visit& visit, const UserDungeon& dungeon) {
    ++visit.player.Surveys;
    auto& progress = visit.player.Tutorial.TutorialProgress;
    if (progress == "MAIN_START_WORLD") progress = "MAIN03_END_TUTORIAL_STORY_VERSION_2";
    if (dungeon.MainDungeonId == "MD_001_001") Confirm(visit, EnumTutorialFree::FreeFormationStart);
    if (dungeon.MainDungeonId == "MD_001_003") Confirm(visit, EnumTutorialFree::ExplorerPowerStart);
}

TutorialAddFormationOrnamentsGetDefaultResponse AddOrnamentToPlace(
    Visit& visit, const TutorialAddFormationOrnamentsGetRequest&) {
    TutorialAddFormationOrnamentsGetDefaultResponse response;
    const auto ornament = ConstOf(visit, "TUTORIAL_FORMATION_ADD_ORNAMENT_ID");
    if (ornament.empty() || IsConfirmed(visit, EnumTutorialFree::AddTeamMenuOrnament)) return response;
    Confirm(visit, EnumTutorialFree::AddTeamMenuOrnament);
    response.UserOrnaments.push_back(AddOrnament(visit, ornament));
    return response;
}

}  // namespace server
