/*
 * Tells which stories belong to a quest, records the reading of one and sends its gift, and adds
 * stories to the login answer. Player.Stories is the memory behind it: AddStories turns it into
 * the read marks of a quest, and ReadStory appends to it. The quests handled here are copies for
 * the answer, so a mark set on one isn't what lasts.
 */
#include "server/game/map/Stories.h"

#include <algorithm>

#include "data/rows/EventRows.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/text/Format.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Dungeons.h"

namespace server {

using namespace game::data;

bool IsStoryDue(const Player& player, const std::string& storyId) {
    return !storyId.empty() && std::ranges::find(player.Stories, storyId) == player.Stories.end();
}

void AddStories(const Visit& visit, const FixedLocationQuest& row, UserDungeon& quest) {
    quest.BeforeRewardScenarioId = row.BeforeRewardScenarioMasterId;
    quest.AfterRewardScenarioId = row.AfterRewardScenarioMasterId;
    // A quest without a story counts as read, because IsStoryDue is false for an empty id.
    // ReadStory then turns down a request for it.
    quest.MarkAsReadBeforeScenario = !IsStoryDue(visit.player, quest.BeforeRewardScenarioId);
    quest.MarkAsReadAfterScenario = !IsStoryDue(visit.player, quest.AfterRewardScenarioId);
}

static std::optional<UserDungeon> QuestOnMap(const Visit& visit, const std::string& id) {
    auto quests = QuestsOnMap(visit);
    const auto quest = std::ranges::find(quests, id, &UserDungeon::UserDungeonId);
    return quest == quests.end() ? std::nullopt : std::optional(std::move(*quest));
}

ScenarioReadPostDefaultResponse ReadStory(Visit& visit, const ScenarioReadPostRequest& request) {
    ScenarioReadPostDefaultResponse answer{.UserDungeon = QuestOnMap(visit, request.DungeonId)};
    if (!answer.UserDungeon) return answer;
    auto& quest = *answer.UserDungeon;
    // A quest that has disappeared is over, so its second story is the one to read; until then it
    // is the first.
    const bool isAfter = quest.IsDisappear();
    const auto& due = isAfter ? quest.AfterRewardScenarioId : quest.BeforeRewardScenarioId;
    bool& isKnown = isAfter ? quest.MarkAsReadAfterScenario : quest.MarkAsReadBeforeScenario;
    // A story that is known already, or isn't the one due, gets the quest back without a gift, so
    // asking twice doesn't pay twice.
    if (isKnown || due != request.RewardScenarioId) return answer;
    isKnown = true;
    visit.player.Stories.push_back(due);

    Gifts gifts{.Note = "present_for_story"};
    // There is no break: several rows with the same id each send their gift.
    for (const auto& story : visit.Table<RewardScenario>("reward_scenarios")) {
        if (story.Id != due || !story.HasReward()) continue;
        const auto type = static_cast<EnumItemType>(story.ItemType.value_or(0));
        SendPresent(visit, gifts, type, story.ItemId, *story.ItemNum, story.VignetteDeliveryParameterId);
        answer.DisplayObtainInfos.push_back(
            {.ItemType = type, .MasterId = story.ItemId, .ItemNum = *story.ItemNum});
    }
    return answer;
}

void TellOfStories(const Visit& visit, UserLoginPostDefaultResponse& login) {
    for (const auto& quest : QuestsOnMap(visit)) {
        if (!quest.IsDisappear()) continue;
        // The login has room for one story, so if several quests have disappeared, the last in the
        // list wins.
        login.UnreadRewardScenarioId = quest.AfterRewardScenarioId;
        login.UnreadRewardScenarioDungeonId = quest.UserDungeonId;
        login.UnreadRewardScenarioDungeonType = quest.Type();
    }
    const auto today = StartOfDay(visit);
    for (const auto& row : visit.Table<FixedSchedule>("fixed_schedules")) {
        const bool isWeekly = row.Type == EnumFixedScheduleType::DayOfWeek;
        // A weekly row holds the full name of a weekday, such as Monday; any other row holds a
        // date as year, month and day.
        if (row.Value == platform::Format(isWeekly ? "{0:dddd}" : "{0:yyyy-MM-dd}", today))
            login.FixedScheduleContents.push_back({.FixedScheduleId = row.Id});
    }
}

}  // namespace server
