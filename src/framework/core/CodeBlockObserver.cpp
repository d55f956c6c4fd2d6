#include "framework/core/CodeBlockObserver.h"

namespace game {

namespace {

Ptr<IObservabilityReporter> s_reporter;
bool s_isObserving = false;
std::function<void(const std::string&)> s_markerListener;
ObserverDisplayProperty s_displayThreshold = ObserverDisplayProperty::Normal;

double MillisecondsBetween(std::chrono::steady_clock::time_point from,
                           std::chrono::steady_clock::time_point to) {
    return std::chrono::duration<double, std::milli>(to - from).count();
}

}  // namespace

void ObservabilityKit::SetReporter(Ptr<IObservabilityReporter> reporter) { s_reporter = std::move(reporter); }
void ObservabilityKit::Begin() { s_isObserving = true; }
void ObservabilityKit::End() { s_isObserving = false; }
void ObservabilityKit::RecordLogger(const std::string& message, const PropertyMap& option) {
    if (s_isObserving && s_reporter) s_reporter->RecordLogger(message, option);
}
void ObservabilityKit::RecordHttpTransaction(const HttpTransaction& transaction) {
    if (s_isObserving && s_reporter) s_reporter->RecordHttpTransaction(transaction);
}

CodeBlockObserver::CodeBlockObserver(std::string name, ObserverDisplayProperty displayProperty)
    : _name(std::move(name)), _displayProperty(displayProperty) {}

void CodeBlockObserver::SetMarkerListener(std::function<void(const std::string&)> listener) {
    s_markerListener = std::move(listener);
}
void CodeBlockObserver::SetDisplayThreshold(ObserverDisplayProperty lowest) { s_displayThreshold = lowest; }

void CodeBlockObserver::AddMarker(const std::string& name, bool isExclude) {
    const auto now = Clock::now();
    _data[name] = MillisecondsBetween(_lastMarker, now);
    _lastMarker = now;
    if (isExclude) _excluded.insert(name);
    if (const auto listener = s_markerListener) listener(name);  // it may take itself out
}

void CodeBlockObserver::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    const double total = MillisecondsBetween(_start, Clock::now());
    double excluded = 0;
    for (const auto& name : _excluded) excluded += _data[name].ToDouble();
    _data["totalTime"] = total;
    _data["totalTimeExclude"] = total - excluded;
    if (_displayProperty >= s_displayThreshold) ObservabilityKit::RecordLogger(_name, _data);
}

}  // namespace game
