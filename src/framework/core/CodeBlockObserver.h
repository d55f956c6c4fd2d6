#pragma once

#include <chrono>
#include <set>

#include "framework/Platform.h"
#include "platform/object/Object.h"
#include "platform/record/Value.h"

namespace game {

// Takes the records of the monitoring service.
struct IObservabilityReporter {
    virtual ~IObservabilityReporter() = default;
    virtual void RecordLogger(const std::string& message, const PropertyMap& option) = 0;
};

// Passes records on while a reporter is set and observing has begun.
class ObservabilityKit {
public:
    static void SetReporter(Ptr<IObservabilityReporter> reporter);
    static void Begin();
    static void End();
    static void RecordLogger(const std::string& message, const PropertyMap& option);
};

enum class ObserverDisplayProperty { Normal = 0, Exclude = 1 };

// Times a block of code from its construction to its end, with a marker for each step, and records the result.
class CodeBlockObserver {
public:
    explicit CodeBlockObserver(std::string name, ObserverDisplayProperty displayProperty = ObserverDisplayProperty::Normal);
    CodeBlockObserver(const CodeBlockObserver&) = delete;
    ~CodeBlockObserver() { Dispose(); }

    void AddData(std::string_view key, Value value) { _data[key] = std::move(value); }
    void AddMarker(const std::string& name, bool isExclude = false);  // the milliseconds since the marker before
    void Dispose();

    // Told the name of every marker.
    static void SetMarkerListener(std::function<void(const std::string&)> listener);
    static void SetDisplayThreshold(ObserverDisplayProperty lowest);

private:
    using Clock = std::chrono::steady_clock;

    std::string _name;
    ObserverDisplayProperty _displayProperty;
    Clock::time_point _start = Clock::now();
    Clock::time_point _lastMarker = _start;
    PropertyMap _data;
    std::set<std::string> _excluded;
    bool _isDisposed = false;
};

}  // namespace game
