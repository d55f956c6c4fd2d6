#pragma once

#include <chrono>
#include <vector>

#include "framework/core/ObservabilityKit.h"
#include "platform/object/Event.h"

namespace game {

enum class ObserverDisplayProperty { Normal = 0, Exclude = 1 };

// Times a block of code from its construction to its end, with a marker for each step. Each marker writes a
// "CBO Log" line; the end also tells the monitoring service, when the block is important enough.
class CodeBlockObserver {
public:
    explicit CodeBlockObserver(std::string name,
                               ObserverDisplayProperty displayProperty = ObserverDisplayProperty::Normal);
    CodeBlockObserver(const CodeBlockObserver&) = delete;
    ~CodeBlockObserver() { Dispose(); }

    void AddData(std::string_view key, Value value) { _recordingData[key] = std::move(value); }
    // The milliseconds since the marker before.
    void AddMarker(const std::string& name, bool isExclude = false);
    void Dispose();

    static void Initialize();  // the lines of all blocks count from now
    // Where the lines go; the log at first, and again after none.
    static void SetLogger(std::function<void(const std::string&)> logger);
    static Event<const std::string&>& OnAddMarker();  // told the name of every marker
    static ObserverDisplayProperty DisplayProperty();
    static void SetDisplayProperty(ObserverDisplayProperty lowest);  // of the blocks that are reported

private:
    using Clock = std::chrono::steady_clock;

    void WriteLine(const std::string& marker, double elapsed, double total) const;

    std::string _name;
    ObserverDisplayProperty _displayProperty;
    Clock::time_point _startTime = Clock::now();
    Clock::time_point _refTime = _startTime;
    PropertyMap _recordingData;
    std::vector<std::string> _excludeList;
    bool _isDisposed = false;
};

}  // namespace game
