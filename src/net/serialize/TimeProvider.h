#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/text/DateTime.h"

namespace game::net {

// The game's clock. Everything that opens, closes or recovers goes by it, not by the machine's.
struct ITimeProvider {
    virtual ~ITimeProvider() = default;
    virtual bool IsValid() const = 0;  // it has a time that it can vouch for
    virtual DateTime Time() const = 0;
    virtual DateTimeOffset TimeOffset() const = 0;
};

// A clock that begins at a given time and goes on with the frames.
class TimeProvider final : public Component, public Implements<ITimeProvider> {
public:
    float timeScale = 1;
    double timeAdd = 0;  // seconds on top of every reading

    // The process's usual clock; one is made when there is none.
    static Ptr<ITimeProvider> DefaultProvider();
    static void SetDefaultProvider(Ptr<ITimeProvider> provider);
    static void UnsetDefaultProvider() { SetDefaultProvider(nullptr); }

    // Without a time, both readings throw InvalidOperationException.
    bool IsValid() const override { return _base.has_value(); }
    DateTime Time() const override;
    DateTimeOffset TimeOffset() const override;

    void SetAuthorizedTime(DateTime unixTime);
    void Initialize() { SetAuthorizedTime(DateTime::Now()); }
    void Tick();
    double TimeElapsed() const { return _elapsed; }  // seconds since the time was set
    void SetTimeElapsed(double seconds) { _elapsed = seconds; }

protected:
    void OnCreated() override { Initialize(); }
    void OnUpdate() override { Tick(); }

private:
    std::optional<DateTime> _base;
    double _elapsed = 0;
};

class DateTimeUtil {
public:
    static constexpr DateTime NotStarted{621'355'968'000'000'000};  // 1970-01-01: has not begun yet
    static constexpr DateTime Default = DateTime::MinValue;         // was never set
    static constexpr DateTime Never = DateTime::MaxValue;           // will not end

    static DateTime FromUnixTimeStamp(double timestamp);  // to the nearest millisecond
    static double ToUnixTimeStamp(DateTime time);
    static bool IsValid(DateTime time) { return time != NotStarted && time != Default; }
    static DateTime Max(DateTime a, DateTime b) { return a > b ? a : b; }
    static TimeSpan GetElapsed(DateTime time);  // by the usual clock; zero for a time that is not valid
};

}  // namespace game::net
