#pragma once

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

// Takes the records for the monitoring service.
struct IReporter {
    virtual ~IReporter() = default;
    virtual void SetUp() {}
    virtual void ReportLogger(const std::string& message, const PropertyMap& attributes) = 0;
    virtual void RecordHttpTransaction(const HttpTransaction& transaction) {}
    virtual void SetMaxEventPoolSize(int size) {}
};

enum class ObserverStatus { NOT_SETUP, SETUPED, BEGIN, PAUSE, END };

struct UserMetaData {
    std::string userId;
    void SetUserId(std::string id) { userId = std::move(id); }
};

// Passes records on while a reporter is set and observing has begun, which is so in few runs of the game.
// Everybody may call it at any time.
class ObservabilityKit {
public:
    static void Setup(Ptr<IReporter> reporter);  // also prepares the reporter
    static void Begin();
    static void End();
    static bool IsObserving();
    static void SetReporter(Ptr<IReporter> reporter);
    static Ptr<IReporter> Reporter();
    static game::UserMetaData& UserMetaData();  // whoever changes the user's id changes it here

    static void RecordLogger(const std::string& message, const PropertyMap& option = {});
    static void RecordHttpTransaction(const HttpTransaction& transaction);
    static void SetMaxEventPoolSize(int size);
};

}  // namespace game
