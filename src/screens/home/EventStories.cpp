/*
 * Finds the stories that are due on the home map, plays them one after another and records them as
 * seen. EventScenarioPlayer::Play asks the searcher of events first, and that of the schedule only
 * if the first finds nothing; both leave out what the stored record already holds. An event is
 * recorded by its bare id, a scheduled story by its id and day, so searching and recording must
 * form their keys alike. The record is written after the last story, so an exception on the way
 * leaves the whole batch unrecorded.
 */
#include "screens/home/EventStories.h"

#include <algorithm>
#include <set>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/TimeUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "net/serialize/TimeProvider.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/text/Format.h"
#include "screens/home/StoryFiles.h"
#include "screens/routing/ClientPaths.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/common/GameUtility.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapPositionSearcher.h"
#include "world/story/StoryScene.h"

namespace game::screens {

RECORDS(EventScenarioData)

bool EventScenarioData::Contain(const std::string& id) const {
    return std::ranges::find(EventScenarioIds, id) != EventScenarioIds.end();
}

std::string ScheduleScenarioKeyGenerator::GenerateKeyWithScenarioId(const std::string& scenarioId) {
    // Worked out on the first call and then kept as long as this object lives. If the date is 2
    // May 2024, the id "s1" becomes "s12024/5/2", without zeros before month and day. Another
    // format would no longer match the keys already stored, and scheduled stories seen today would
    // count as new.
    if (_dateOnlyString.empty()) {
        _dateOnlyString = Format("{0:yyyy/M/d}", TimeUtility::NextDayStartUniqueDateUtcTime(
                                                     _mstConst->GetValueString("BORDER_TIME_DAY_START"),
                                                     _timeProvider->TimeOffset()));
    }
    return scenarioId + _dateOnlyString;
}

// The second number of the text is the z of the map, not its height: a parsed pair of 3 and 5 is
// handed on as {3, 0, 5}.
static Vector3 PlaceOnMap(const std::string& text) {
    const auto place = world::GameUtility::StringToVector2(text);
    return world::WorldMapPositionSearcher::SetFloorPosition({place.x, 0, place.y});
}

// Events

std::vector<ScenarioParam> LimitedEventScenarioSearcher::GetScenarioParam() const {
    const auto seen = _seen->Load();
    std::vector<ScenarioParam> scenarios;
    for (const auto* row : _mstEventScenario->GetCurrentAll(_timeProvider->TimeOffset())) {
        // Compared by the bare id, without a day, so an event's story that is in the record stays
        // out for good.
        if (!seen.Contain(row->ScenarioId))
            scenarios.push_back({row->ScenarioId, GetScenarioPosition(row->ClientPathId)});
    }
    return scenarios;
}

Vector3 LimitedEventScenarioSearcher::GetScenarioPosition(const std::string& clientPathId) const {
    const auto* path = _mstClientPaths->Get(clientPathId);
    // No row or an empty path is accepted silently: the story is still listed, at the zero
    // position.
    if (!path || path->Path.empty()) return {};
    // The result is empty if the text names no value of the enum. The comparison below is then
    // false and the warning takes its second wording; a valid path other than WorldMap gets the
    // first. In both cases the story still plays, at the zero position.
    const auto kind = TryParseEnum<EnumClientPath>(path->Path);
    if (kind == EnumClientPath::WorldMap) return PlaceOnMap(path->Value);
    Log::Warning((kind ? "設定されたClientPathのPathがWorldMapではありません。Path: "
                       : "設定されたClientPathのPathが無効です。Path: ") +
                 path->Path);
    return {};
}

// The schedule

std::vector<ScenarioParam> FixedScheduleScenarioSearcher::GetScenarioParam() const {
    const auto seen = _seen->Load();
    const auto position = GetScenarioPosition();
    std::vector<ScenarioParam> scenarios;
    std::set<std::string> known;
    for (const auto& contents : _userFixedScheduleContents->GetAll()) {
        for (const auto& content : contents) {
            const auto* row = _mstFixedSchedule->Get(content.FixedScheduleId);
            // Several contents can share a story, and `known` lets each through once: A, A, B
            // gives A and B. The insertion stands last in the condition, so that rows without a
            // story never reach it.
            if (!row || row->ScenarioId.empty() || !known.insert(row->ScenarioId).second) continue;
            if (!seen.Contain(_keyGenerator->GenerateKeyWithScenarioId(row->ScenarioId)))
                scenarios.push_back({row->ScenarioId, position});
        }
    }
    return scenarios;
}
Vector3 FixedScheduleScenarioSearcher::GetScenarioPosition() const {
    const auto place = _mstConst->GetValueString("SCHEDULE_SCENARIO_POSITION");
    return place.empty() ? Vector3() : PlaceOnMap(place);
}

// Playing

Task<> EventScenarioPlayer::Play(CancellationToken token) {
    const auto firstAfter =
        _mstConst->GetValueString("EVENT_SCENARIO_FORCED_PLAYBACK_MAINDUNGEON_ID",
                                  GameConfigParam::DefaultConstEventScenarioForcedPlayBackMainId);
    // Nothing plays until this main dungeon is cleared at the player's present difficulty. An
    // empty id keeps the stories off altogether.
    if (firstAfter.empty() || !_userDungeons->IsClearMainDungeon(
                                  firstAfter, data::UserManager::GetInstance()->Parameter->DifficultyLevel))
        co_return;
    std::vector<std::string> keys;
    // With two new events and one new scheduled story, this call plays the two events and does not
    // even search the schedule. The scheduled story has to wait for a call that finds no new
    // event.
    if (const auto events = _limitedEvents->GetScenarioParam(); !events.empty()) {
        co_await PlayScenarioAsync(events, token);
        for (const auto& event : events) keys.push_back(event.ScenarioId);
    } else if (const auto scheduled = _schedule->GetScenarioParam(); !scheduled.empty()) {
        co_await PlayScenarioAsync(scheduled, token);
        for (const auto& each : scheduled)
            keys.push_back(_keyGenerator->GenerateKeyWithScenarioId(each.ScenarioId));
    }
    // The record is left untouched if nothing was due.
    if (!keys.empty()) Remember(std::move(keys));
}

void EventScenarioPlayer::Remember(std::vector<std::string> keys) const {
    // Adds to the end and keeps the older entries. It does not look for duplicates, since the
    // searchers have already dropped what was recorded.
    _seen->Edit([&](EventScenarioData& data) {
        data.EventScenarioIds.insert(data.EventScenarioIds.end(), keys.begin(), keys.end());
    });
}

Task<> EventScenarioPlayer::PlayScenarioAsync(std::vector<ScenarioParam> scenarioParams,
                                              CancellationToken token) {
    // Each story must end before the next begins, as they all put their actor on the map under the
    // same name.
    for (const auto& scenario : scenarioParams) co_await PlayStory(scenario, token);
}

Task<> EventScenarioPlayer::PlayStory(ScenarioParam scenario, CancellationToken token) {
    const auto address = "StoryTellerScenario/Event/" + scenario.ScenarioId;
    // A story without its file is passed over without an error. Play records it all the same, so
    // it is not looked for again under that key.
    if (!co_await StoryFiles::Exists(address, token)) co_return;
    // Both guards live until the task ends, whether by return or by exception, so taps and the
    // back key stay off for the whole story.
    const auto taps = _tapGuard->CanvasTapGuard();
    const auto backKey = ui::GameUIManager::Base()->AutoReleaseBackButtonDisable();
    _worldActorPresenter->Add(New<world::PositionActor>(scenario.Position, "eventPosition"));
    // Set up right after the actor is added, so that it leaves the map on every way out, including
    // a cancelled story.
    const ScopeEnd leave([this] { _worldActorPresenter->Delete("eventPosition"); });
    // Not a coroutine: it sets the ship's place at once and returns an empty task. It holds its
    // own copy of the place and passes on only x and z, as the height plays no part.
    const auto comeNear = [this, place = scenario.Position]() -> Task<> {
        _userShipPositionSetter->SetPosition({place.x, place.z});
        return {};
    };
    co_await _worldStoryPlayer->PlayAsync(address, {}, comeNear, false, token);
}

}  // namespace game::screens
