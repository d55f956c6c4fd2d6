#include "framework/core/CodeBlockObserver.h"

#include "platform/scene/Hook.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"

namespace game {

namespace {

using BlockClock = std::chrono::steady_clock;

BlockClock::time_point s_gameStartTime = BlockClock::now();
ObserverDisplayProperty s_lowestDisplayProperty = ObserverDisplayProperty::Normal;

std::function<void(const std::string&)>& BlockLogger() {
    static std::function<void(const std::string&)> logger;
    return logger;
}

double MillisecondsBetween(BlockClock::time_point from, BlockClock::time_point to) {
    return std::chrono::duration<double, std::milli>(to - from).count();
}

// A chart of the lines wants dates: a second of the game is drawn as ten days.
std::string ChartDate(double secondsSinceStart) {
    const double lastDay = (DateTime::MaxValue - DateTime(2023, 1, 1)).TotalDays() - 1;
    const auto date = DateTime(2023, 1, 1).AddDays(std::min(secondsSinceStart * 10, lastDay));
    return ToText(date, "yyyy/MM/dd HH:mm:ss");
}

}  // namespace

CodeBlockObserver::CodeBlockObserver(std::string name, ObserverDisplayProperty displayProperty)
    : _name(std::move(name)), _displayProperty(displayProperty) {}

void CodeBlockObserver::Initialize() { s_gameStartTime = BlockClock::now(); }
void CodeBlockObserver::SetLogger(std::function<void(const std::string&)> logger) {
    BlockLogger() = std::move(logger);
}
Event<const std::string&>& CodeBlockObserver::OnAddMarker() {
    static Event<const std::string&> event;
    return event;
}
ObserverDisplayProperty CodeBlockObserver::DisplayProperty() { return s_lowestDisplayProperty; }
void CodeBlockObserver::SetDisplayProperty(ObserverDisplayProperty lowest) {
    s_lowestDisplayProperty = lowest;
}

void CodeBlockObserver::AddMarker(const std::string& name, bool isExclude) {
    const auto now = Clock::now();
    const double elapsed = MillisecondsBetween(_refTime, now);
    _recordingData[name] = elapsed;
    WriteLine(name, elapsed, MillisecondsBetween(_startTime, now));
    OnAddMarker().Raise(name);
    _refTime = now;
    if (isExclude) _excludeList.push_back(name);
}

void CodeBlockObserver::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    const double total = MillisecondsBetween(_startTime, Clock::now());
    double remaining = total;
    for (const auto& name : _excludeList) remaining -= _recordingData[name].ToDouble();
    _recordingData["totalTime"] = total;
    _recordingData["totalTimeExclude"] = remaining;
    RunHook([&] {  // the end of a scope throws nothing
        if (_displayProperty >= s_lowestDisplayProperty)
            ObservabilityKit::RecordLogger(_name, _recordingData);
        WriteLine("totalTime", total, total);
        if (!_excludeList.empty()) WriteLine("totalTimeExclude", remaining, total);
    });
}

void CodeBlockObserver::WriteLine(const std::string& marker, double elapsed, double total) const {
    const auto now = Clock::now();
    const double seconds = MillisecondsBetween(s_gameStartTime, now) / 1000;
    const double since = seconds - MillisecondsBetween(_refTime, now) / 1000;
    const auto line =
        Format("<color=cyan>CBO Log,{0},{1},{2},{3},{4},{5},</color>", _name, marker, ToShortestText(elapsed),
               ToShortestText(total), ChartDate(since), ChartDate(seconds));
    if (const auto logger = BlockLogger()) {
        logger(line);
    } else {
        Log::Info(line);
    }
}

}  // namespace game
