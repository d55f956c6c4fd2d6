#pragma once

#include "platform/container/Inject.h"
#include "remote/account/LoginStores.h"
#include "world/map/WorldMapContracts.h"

namespace game::net {
struct ITimeProvider;
}

namespace game::world {

// When the rotation duel takes place: this season and, as far as the login has told, the next one.
class RotationDuelBattleHeldInfo final
    : public Object,
      public Implements<IRotationDuelBattleHeldInfoGetter, remote::IRotationDuelBattleHeldInfoSetupper> {
public:
    void Setup(const std::optional<data::RotationPvpScheduleParameter>& parameter) override;
    bool IsSetupped() const { return _isSetupped; }

    std::string AutoNumberingEventId() const override { return _autoNumberingEventId; }
    DateTimeOffset StartAt() const override { return _current.Duel.StartAt; }
    DateTimeOffset EndAt() const override { return _current.Duel.EndAt; }
    DateTimeOffset AggregateStartAt() const override { return _current.Aggregation.StartAt; }
    DateTimeOffset AggregateEndAt() const override { return _current.Aggregation.EndAt; }

    // Of the season that runs now, also before anybody has switched to the next one.
    DateTimeOffset RunningEndAt() const { return Running().Duel.EndAt; }
    DateTimeOffset RunningAggregateEndAt() const { return Running().Aggregation.EndAt; }

    // All false before the setup.
    bool IsOpen() const;
    bool IsAggregate() const;
    bool IsLastDay() const;
    bool IsNextOpen() const;

    // The next season becomes the current one; nothing is open when nobody has told of it.
    void SwitchNextSchedule(const std::string& autoNumberingEventId);

private:
    struct Period {
        DateTimeOffset StartAt, EndAt;
    };
    struct Season {
        Period Duel, Aggregation;
    };
    bool IsNow(const Period& period) const;
    const Season& Running() const { return IsNextOpen() ? *_next : _current; }

    Inject<net::ITimeProvider> _timeProvider;
    std::string _autoNumberingEventId;
    Season _current;
    std::optional<Season> _next;
    bool _isSetupped = false;
};

}  // namespace game::world
