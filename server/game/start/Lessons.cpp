#include "server/game/start/Lessons.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "data/rows/WorldMapRows.h"

using namespace game::data;

namespace server {

namespace {

constexpr int c_noSuchQuest = 4011;
constexpr const char* c_firstQuests = "MAIN_START_WORLD";
constexpr const char* c_firstIsland = "MAIN_DUNGEON_1_1_VERSION_2";
constexpr const char* c_opening = "MAIN03_END_TUTORIAL_STORY_VERSION_2";

int OrderOf(const Visit& visit, const std::string& progress) {
    const auto steps = visit.Table<Tutorial>("tutorials");
    const auto step = std::ranges::find(steps, progress, &Tutorial::Id);
    return step == steps.end() ? -1 : static_cast<int>(step->Order);
}
bool HasFirstFriend(const Visit& visit) {
    return OrderOf(visit, visit.player.Tutorial.TutorialProgress) >= OrderOf(visit, c_firstIsland);
}

}  // namespace

void Confirm(Visit& visit, EnumTutorialFree lesson) {
    if (!IsConfirmed(visit, lesson)) visit.player.Tutorial.ConfirmedFreeTutorials.push_back(lesson);
}
bool IsConfirmed(const Visit& visit, EnumTutorialFree lesson) {
    const auto& confirmed = visit.player.Tutorial.ConfirmedFreeTutorials;
    return std::ranges::find(confirmed, lesson) != confirmed.end();
}

TutorialStatus ToldLessons(const Visit& visit) {
    auto told = visit.player.Tutorial;
    const auto& cleared = visit.player.ClearedDungeons;
    if (std::ranges::find(cleared, "MD_001_005", &Cleared::DungeonId) == cleared.end())
        told.ConfirmedFreeTutorials.push_back(EnumTutorialFree::InvitationBonus);
    return told;
}

TutorialEndInGameTutorialQuestPostDefaultResponse EndFirstQuest(
    Visit& visit, const TutorialEndInGameTutorialQuestPostRequest& request) {
    const auto quests = visit.Table<InGameTutorialQuest>("in_game_tutorial_quests");
    const auto quest = std::ranges::find(quests, request.Id, &InGameTutorialQuest::Id);
    if (quest == quests.end()) throw RuleBroken{c_noSuchQuest};
    auto& player = visit.player;
    if (!HasFirstFriend(visit)) {
        const auto kinds = visit.Table<Character>("characters");
        AddCompanion(visit, *std::ranges::find(kinds, quest->CharacterId, &Character::CharacterId));
        player.Tutorial.TutorialProgress = c_firstIsland;
        ++player.Surveys;
    }
    // Who asks again, since the answer was lost, gets the same one.
    const auto joined = std::ranges::find(player.Characters, quest->CharacterId, &UserCharacter::CharacterId);
    if (joined == player.Characters.end()) throw RuleBroken{c_noSuchQuest};
    return {.UserParameter = player.Wallet,
            .AddUserCharacters = {*joined},
            .TutorialStatus = ToldLessons(visit),
            .AddFormationUserCharacterId = joined->Id};
}

void GoOnTo(Visit& visit, const std::string& progress) {
    const auto quests = visit.Table<InGameTutorialQuest>("in_game_tutorial_quests");
    const bool isSkipped =
        !HasFirstFriend(visit) && OrderOf(visit, progress) >= OrderOf(visit, c_firstIsland);
    if (isSkipped && !quests.empty()) {
        auto joined = EndFirstQuest(visit, {.Id = quests.front().Id}).AddFormationUserCharacterId;
        auto& team = visit.player.Formations.front().UserCharacterIds;
        const auto free = std::ranges::find(team, "");
        (free == team.end() ? team.emplace_back() : *free) = std::move(joined);
    }
    visit.player.Tutorial.TutorialProgress = progress;
}

// Who has won the first fight finds his way, and has somebody new for his team. After the third island he
// learns to train and to raise ranks; what all of them are worth together can wait for the fourth.
void GoOnAfter(Visit& visit, const UserDungeon& dungeon) {
    ++visit.player.Surveys;
    auto& progress = visit.player.Tutorial.TutorialProgress;
    const bool isFirstIsland = dungeon.MainDungeonId == ConstOf(visit, "MAIN_DUNGEON_ID_1_1");
    if (progress == c_firstQuests || (progress == c_firstIsland && isFirstIsland)) progress = c_opening;
    if (dungeon.MainDungeonId == "MD_001_001") Confirm(visit, EnumTutorialFree::FreeFormationStart);
    if (dungeon.MainDungeonId == "MD_001_004") Confirm(visit, EnumTutorialFree::ExplorerPowerStart);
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
