/*
 * Keeps the game clock as a base time plus seconds added frame by frame, and hands out one shared
 * provider through DefaultProvider. A reading needs a base first, set by SetAuthorizedTime or by
 * the first Tick; DateTimeUtil measures against the shared provider.
 */
#include "net/serialize/TimeProvider.h"

#include "platform/task/Time.h"

namespace game::net {
namespace {

Ptr<ITimeProvider> s_defaultProvider;
Ref<TimeProvider> s_ownProvider;

}  // namespace

Ptr<ITimeProvider> TimeProvider::DefaultProvider() {
    if (!s_defaultProvider) {
        s_ownProvider = New<TimeProvider>();
        s_defaultProvider = s_ownProvider;
    }
    return s_defaultProvider;
}

void TimeProvider::SetDefaultProvider(Ptr<ITimeProvider> provider) {
    s_defaultProvider = std::move(provider);
    s_ownProvider = nullptr;
}

DateTime TimeProvider::Time() const {
    if (!_base) throw InvalidOperationException("unauthroized time");
    // With _elapsed 1.5 and timeAdd 2, the reading is the base plus 3.5 seconds; the cast drops
    // fractions of a tick.
    return *_base + TimeSpan(static_cast<int64_t>((_elapsed + timeAdd) * TimeSpan::TicksPerSecond));
}

DateTimeOffset TimeProvider::TimeOffset() const { return DateTimeOffset(Time().WithKind(DateKind::Utc)); }

void TimeProvider::SetAuthorizedTime(DateTime unixTime) {
    _base = unixTime;
    _elapsed = 0;
}

void TimeProvider::Tick() {
    if (!_base) Initialize();
    // Scaled as it accrues, so a new timeScale changes only later frames, while timeAdd shifts
    // readings at once.
    _elapsed += platform::Time::Delta() * timeScale;
}

DateTime DateTimeUtil::FromUnixTimeStamp(double timestamp) { return NotStarted.AddSeconds(timestamp); }

double DateTimeUtil::ToUnixTimeStamp(DateTime time) { return (time - NotStarted).TotalSeconds(); }

TimeSpan DateTimeUtil::GetElapsed(DateTime time) {
    return IsValid(time) ? TimeProvider::DefaultProvider()->Time() - time : TimeSpan();
}

}  // namespace game::net
