#include "server/game/start/Lessons.h"

#include <algorithm>
#include <optional>

#include "data/rows/GeneralRows.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/crew/Formations.h"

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

bool HasCleared(const Visit& visit, std::string_view island) {
    const auto& cleared = visit.player.ClearedDungeons;
    return std::ranges::find(cleared, island, &Cleared::DungeonId) != cleared.end();
}

// Some lessons belong to the way from one island to the next.
bool HasLessonOnTheWay(const Visit& visit) {
    const struct {
        std::string island;
        EnumTutorialFree lesson;
    } lessons[] = {
        {ConstOf(visit, "TUTORIAL_OPEN_GACHA_MAIN_DUNGEON_ID"), EnumTutorialFree::Gacha},
        {"MD_001_004", EnumTutorialFree::FreeQuestArea1CloudEnd},
        {ConstOf(visit, "FREE_TUTORIAL_RANKUP_TRIGGER_BEFORE_MAINDUNGEON_ID"), EnumTutorialFree::RankUp},
        {ConstOf(visit, "FREE_TUTORIAL_REVIEW_TRIGGER_MAINDUNGEON_ID"), EnumTutorialFree::Review},
        {ConstOf(visit, "TUTORIAL_OPEN_FREE_CLUE_LANDMARK_MAIN_DUNGEON_ID"),
         EnumTutorialFree::FreeQuestArea3Search}};
    const auto& cleared = visit.player.ClearedDungeons;
    if (cleared.empty() || visit.player.Tutorial.TutorialProgress == c_opening) return true;
    const auto& furthest = std::ranges::max(cleared, {}, &Cleared::DungeonId).DungeonId;
    return std::ranges::any_of(lessons, [&](const auto& each) {
        return each.island == furthest && !IsConfirmed(visit, each.lesson);
    });
}

// All others can wait. They come one by one, each after a survey that brings no other.
struct PatientLesson {
    const char* island;  // not before it
    EnumTutorialFree lesson;
    std::optional<EnumTutorialFree> opening = {};  // which opens it for good
};
constexpr PatientLesson c_patientLessons[] = {
    {"MD_001_001", EnumTutorialFree::FreeFormationEnd, EnumTutorialFree::FreeFormationStart},
    {"MD_001_004", EnumTutorialFree::ExplorerPowerEnd, EnumTutorialFree::ExplorerPowerStart},
    {"MD_001_005", EnumTutorialFree::OpenRotationPvp},
    {"MD_001_005", EnumTutorialFree::TeamMenu, EnumTutorialFree::AddTeamMenuOrnament},
    {"MD_003_001", EnumTutorialFree::InvitationBonus}};

const PatientLesson* NextPatientLesson(const Visit& visit) {
    if (HasLessonOnTheWay(visit)) return nullptr;
    const auto next = std::ranges::find_if(c_patientLessons, [&](const PatientLesson& each) {
        return HasCleared(visit, each.island) && !IsConfirmed(visit, each.lesson);
    });
    return next == std::end(c_patientLessons) ? nullptr : next;
}

bool HasSecondTeam(Visit& visit) {
    const auto& members = TeamsOf(visit).at(1).UserCharacterIds;
    return !members.empty() && !members.front().empty();
}

}  // namespace

void Confirm(Visit& visit, EnumTutorialFree lesson) {
    if (!IsConfirmed(visit, lesson)) visit.player.Tutorial.ConfirmedFreeTutorials.push_back(lesson);
}
bool IsConfirmed(const Visit& visit, EnumTutorialFree lesson) {
    const auto& confirmed = visit.player.Tutorial.ConfirmedFreeTutorials;
    return std::ranges::find(confirmed, lesson) != confirmed.end();
}

bool IsCloudLessonNext(const Visit& visit) {
    return HasCleared(visit, "MD_001_004") && !HasCleared(visit, "MD_001_005") &&
           !IsConfirmed(visit, EnumTutorialFree::FreeQuestArea1Cloud) &&
           !IsConfirmed(visit, EnumTutorialFree::FreeQuestArea1CloudEnd);
}

// What has to wait is told as if it were learnt.
TutorialStatus ToldLessons(const Visit& visit) {
    auto told = visit.player.Tutorial;
    const auto letWait = [&](EnumTutorialFree lesson) { told.ConfirmedFreeTutorials.push_back(lesson); };
    const auto* next = NextPatientLesson(visit);
    const auto isNext = [&](EnumTutorialFree lesson) { return next && next->lesson == lesson; };
    if (HasCleared(visit, "MD_001_005") && !isNext(EnumTutorialFree::OpenRotationPvp))
        letWait(EnumTutorialFree::OpenRotationPvp);
    if (!isNext(EnumTutorialFree::InvitationBonus)) letWait(EnumTutorialFree::InvitationBonus);
    if (!IsConfirmed(visit, EnumTutorialFree::AddTeamMenuOrnament)) {
        letWait(EnumTutorialFree::AddTeamMenuOrnament);
        letWait(EnumTutorialFree::TeamMenu);
    }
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

// Nobody goes back: the game doesn't wait for these answers, so an earlier step may come late.
void GoOnTo(Visit& visit, const std::string& progress) {
    if (OrderOf(visit, progress) <= OrderOf(visit, visit.player.Tutorial.TutorialProgress)) return;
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

// Who has won the first fight finds his way.
std::vector<UserOrnament> GoOnAfter(Visit& visit, const UserDungeon& dungeon) {
    ++visit.player.Surveys;
    auto& progress = visit.player.Tutorial.TutorialProgress;
    const bool isFirstIsland = dungeon.MainDungeonId == ConstOf(visit, "MAIN_DUNGEON_ID_1_1");
    if (progress == c_firstQuests || (progress == c_firstIsland && isFirstIsland)) progress = c_opening;
    const auto* lesson = NextPatientLesson(visit);
    if (!lesson || !lesson->opening) return {};
    if (*lesson->opening == EnumTutorialFree::AddTeamMenuOrnament) {
        if (HasSecondTeam(visit)) Confirm(visit, lesson->lesson);  // which is about filling it
        return AddOrnamentToPlace(visit, {}).UserOrnaments;
    }
    Confirm(visit, *lesson->opening);
    return {};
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
