/*
 * Declares four services as interfaces, each with a local implementation that its StandIn returns.
 * Callers hold only the interface, so they need not know which implementation they have. Local
 * analytics and crash reports pass what they are told to a telemetry sink, while the local
 * foundation and push messages keep their state in themselves.
 */
#pragma once

#include <exception>
#include <functional>
#include <string>

#include "platform/log/Log.h"
#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "platform/task/Task.h"

// The services of the platform on which the program is sold: analytics, crash reports, push messages. They
// share a foundation on the device, which may be missing.
namespace platform {

// The name is enough here, because the methods that call the sink are defined in the source file.
class ITelemetry;

// Available is the one status that lets the services be used; the others tell why they can't be.
ENUM(DependencyStatus, Available, UnavailableDisabled, UnavailableInvalid, UnavailableMissing,
     UnavailablePermission, UnavailableUpdaterequired, UnavailableUpdating, UnavailableOther);

class IAppFoundation {
public:
    static Ref<IAppFoundation> StandIn();
    virtual ~IAppFoundation() = default;
    virtual Task<DependencyStatus> CheckAndFixDependencies() = 0;
    virtual void CreateDefaultApp() = 0;
    virtual void SetLogLevel(LogType leastGrave) = 0;  // of what the services themselves log
};

// Checks and repairs nothing: it reports whatever status was set, so a missing foundation can be
// played through by changing one field.
class LocalAppFoundation final : public Object, public Implements<IAppFoundation> {
public:
    // The status is read when the task runs, so it has to be set before that.
    Task<DependencyStatus> CheckAndFixDependencies() override { co_return status; }
    void CreateDefaultApp() override {}
    // Only remembered for whoever reads the field; nothing here filters by it.
    void SetLogLevel(LogType leastGrave) override { logLevel = leastGrave; }

    DependencyStatus status = DependencyStatus::Available;
    LogType logLevel = LogType::Log;
};

class IAppAnalytics {
public:
    static constexpr const char* LoginEvent = "login";
    static constexpr const char* PurchaseEvent = "purchase";

    static Ref<IAppAnalytics> StandIn();
    virtual ~IAppAnalytics() = default;
    virtual void SetCollectionEnabled(bool isEnabled) = 0;
    virtual void SetUserId(std::string_view userId) = 0;
    virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
    // Texts and 64-bit numbers.
    virtual void LogEvent(std::string_view name, const PropertyMap& parameters) = 0;
};

// Keeps no state besides the sink, so switching collection off is itself just a record and later
// events are still recorded.
class LocalAppAnalytics final : public Object, public Implements<IAppAnalytics> {
public:
    // The sink must not be null, since the methods use it without a check.
    explicit LocalAppAnalytics(Ref<ITelemetry> sink) : _sink(std::move(sink)) {}
    void SetCollectionEnabled(bool isEnabled) override;
    void SetUserId(std::string_view userId) override;
    void SetUserProperty(std::string_view name, std::string_view value) override;
    void LogEvent(std::string_view name, const PropertyMap& parameters) override;

private:
    Ref<ITelemetry> _sink;
};

class ICrashReports {
public:
    static Ref<ICrashReports> StandIn();
    virtual ~ICrashReports() = default;
    virtual void SetCollectionEnabled(bool isEnabled) = 0;
    virtual void SetReportUncaughtExceptionsAsFatal(bool isFatal) = 0;
    virtual void SetUserId(std::string_view userId) = 0;
    virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
    virtual void LogException(const std::exception_ptr& exception) = 0;
    virtual void Log(std::string_view message) = 0;  // a breadcrumb
};

// Works like the local analytics, but also remembers whether exceptions are to be marked as fatal.
class LocalCrashReports final : public Object, public Implements<ICrashReports> {
public:
    explicit LocalCrashReports(Ref<ITelemetry> sink) : _sink(std::move(sink)) {}
    void SetCollectionEnabled(bool isEnabled) override;
    // Makes no record of its own; it shows only in the "fatal" field of exceptions logged
    // afterwards.
    void SetReportUncaughtExceptionsAsFatal(bool isFatal) override { _isFatal = isFatal; }
    void SetUserId(std::string_view userId) override;
    void SetCustomKey(std::string_view key, std::string_view value) override;
    void LogException(const std::exception_ptr& exception) override;
    void Log(std::string_view message) override;

private:
    Ref<ITelemetry> _sink;
    // Until the setter is called, logged exceptions are recorded as not fatal.
    bool _isFatal = false;
};

// One type carries both a message's contents and an error, whose texts stay empty unless the
// sender fills them.
struct PushMessage {
    std::string from;
    bool isNotificationOpened = false;  // the player came by it
    std::string error;
    std::string errorDescription;
    std::unordered_map<std::string, std::string> data;
};

// A token can be had in two ways, by awaiting GetToken or by listening to TokenReceived.
class IPushMessages {
public:
    static Ref<IPushMessages> StandIn();
    virtual ~IPushMessages() = default;
    virtual void SetTokenRegistrationOnInit(bool isEnabled) = 0;
    virtual Task<std::string> GetToken() = 0;
    virtual Event<const std::string&>& TokenReceived() = 0;
    virtual Event<const PushMessage&>& MessageReceived() = 0;
};

// Registers this device under a made-up token; messages come from whoever raises the event.
class LocalPushMessages final : public Object, public Implements<IPushMessages> {
public:
    void SetTokenRegistrationOnInit(bool isEnabled) override;
    // Raises no event, so listeners to TokenReceived hear nothing of this call.
    Task<std::string> GetToken() override { co_return "local"; }
    Event<const std::string&>& TokenReceived() override { return _tokenReceived; }
    // Hands out the event itself and not a copy, so that the same reference serves to listen and
    // to raise. It is valid only as long as this object lives.
    Event<const PushMessage&>& MessageReceived() override { return _messageReceived; }

private:
    Event<const std::string&> _tokenReceived;
    Event<const PushMessage&> _messageReceived;
};

}  // namespace platform
