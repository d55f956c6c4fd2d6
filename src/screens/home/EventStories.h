#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "platform/math/Vector3.h"
#include "platform/record/Fields.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
class MstClientPaths;
class MstConst;
class MstEventScenario;
class MstFixedSchedule;
class UserDungeons;
class UserFixedScheduleContents;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITapGuard;
}
namespace game::world {
struct IUserShipPositionSetter;
struct IWorldActorPresenter;
}  // namespace game::world

// The stories that play on the map when the player comes home, each once. Those of a schedule come back every
// day.
namespace game::screens {

struct IWorldStoryPlayer;

struct EventScenarioData {
    std::vector<std::string> EventScenarioIds;  // seen; those of a schedule with their day
    bool Contain(const std::string& id) const;
    FIELDS(EventScenarioData, EventScenarioIds)
};
using EventScenarioStorage = net::LocalDataSaveAndLoader<EventScenarioData>;

struct ScenarioParam {
    std::string ScenarioId;
    Vector3 Position;  // on the map
};

class ScheduleScenarioKeyGenerator final : public Object {
public:
    // What the record calls a story of today: its id and the end of the game's day. Today is the day of the
    // first key, so that a story that plays at its end counts for it.
    std::string GenerateKeyWithScenarioId(const std::string& scenarioId);

private:
    std::string _dateOnlyString;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstConst> _mstConst;
};

// The events of now.
class LimitedEventScenarioSearcher final : public Object {
public:
    std::vector<ScenarioParam> GetScenarioParam() const;
    Vector3 GetScenarioPosition(const std::string& clientPathId) const;  // zero without a place on the map

private:
    Inject<EventScenarioStorage> _seen;
    Inject<data::MstEventScenario> _mstEventScenario;
    Inject<data::MstClientPaths> _mstClientPaths;
    Inject<net::ITimeProvider> _timeProvider;
};

class FixedScheduleScenarioSearcher final : public Object {
public:
    std::vector<ScenarioParam> GetScenarioParam() const;
    Vector3 GetScenarioPosition() const;  // of all of them

private:
    Inject<EventScenarioStorage> _seen;
    Inject<ScheduleScenarioKeyGenerator> _keyGenerator;
    Inject<data::UserFixedScheduleContents> _userFixedScheduleContents;
    Inject<data::MstFixedSchedule> _mstFixedSchedule;
    Inject<data::MstConst> _mstConst;
};

class EventScenarioPlayer final : public Object {
public:
    // Those of events, or else those of the schedule. All are remembered when all have played.
    Task<> Play(CancellationToken token);
    Task<> PlayScenarioAsync(std::vector<ScenarioParam> scenarioParams, CancellationToken token);

private:
    Task<> PlayStory(ScenarioParam scenario, CancellationToken token);
    void Remember(std::vector<std::string> keys) const;

    Inject<EventScenarioStorage> _seen;
    Inject<LimitedEventScenarioSearcher> _limitedEvents;
    Inject<FixedScheduleScenarioSearcher> _schedule;
    Inject<ScheduleScenarioKeyGenerator> _keyGenerator;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<world::IWorldActorPresenter> _worldActorPresenter;
    Inject<world::IUserShipPositionSetter> _userShipPositionSetter;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
