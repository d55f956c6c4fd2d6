#pragma once

#include <chrono>
#include <set>

#include "framework/Platform.h"
#include "platform/object/Object.h"
#include "platform/record/Value.h"
#include "platform/web/Headers.h"

namespace game {

// An exchange with a server, as the monitoring service wants to know it. Times are milliseconds since 1970.
struct HttpTransaction {
    std::string url;
    std::string method;
    double startMilliSecs = 0;
    double endMilliSecs = 0;
    Headers headers;  // of the response
    int statusCode = 0;
    int bytesSent = 0;
    int bytesReceived = 0;  // in characters
    std::string responseData;
};

// Takes the records of the monitoring service.
struct IObservabilityReporter {
    virtual ~IObservabilityReporter() = default;
    virtual void RecordLogger(const std::string& message, const PropertyMap& option) = 0;
    virtual void RecordHttpTransaction(const HttpTransaction& transaction) {}
};

// Passes records on while a reporter is set and observing has begun.
class ObservabilityKit {
public:
    static void SetReporter(Ptr<IObservabilityReporter> reporter);
    static void Begin();
    static void End();
    static void RecordLogger(const std::string& message, const PropertyMap& option);
    static void RecordHttpTransaction(const HttpTransaction& transaction);
};

enum class ObserverDisplayProperty { Normal = 0, Exclude = 1 };

// Times a block of code from its construction to its end, with a marker for each step, and records the
// result.
class CodeBlockObserver {
public:
    explicit CodeBlockObserver(std::string name,
                               ObserverDisplayProperty displayProperty = ObserverDisplayProperty::Normal);
    CodeBlockObserver(const CodeBlockObserver&) = delete;
    ~CodeBlockObserver() { Dispose(); }

    void AddData(std::string_view key, Value value) { _data[key] = std::move(value); }
    void AddMarker(const std::string& name,
                   bool isExclude = false);  // the milliseconds since the marker before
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
