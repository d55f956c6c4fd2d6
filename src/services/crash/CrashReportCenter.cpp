/*
 * Passes crash reporting calls on to a table of agents, and implements the agent for Firebase
 * Crashlytics. Initialize loads the shared profile and then sets up the agents one after another;
 * StartReport visits them in the same order. The Firebase agent keeps the result of its dependency
 * check, and that result decides whether later user ids, properties, messages and exceptions reach
 * the service or are dropped.
 */
#include "services/crash/CrashReportCenter.h"

#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/sdk/Sdk.h"

namespace game::services {

static constexpr const char* ReporterProfileRuntimeFilePath =
    "Fernwick/CrashReporterBridge/CrashReporterProfile";

namespace crash {
RECORDS(FirebaseAgentProfileAsset)
}
RECORDS(CrashReporterProfileAsset)
static const DataAssetKind<CrashReporterProfileAsset> s_crashReporterProfileAsset;

// A profile that can't be loaded throws here, before an agent has been touched. A disposed table
// throws only after the load, when EachInTurn asks for its linked token.
Task<> CrashReportCenter::Initialize(CancellationToken cancellationToken) {
    const auto loaded = co_await LoadProfile(ReporterProfileRuntimeFilePath,
                                             TypeOf<CrashReporterProfileAsset>(), cancellationToken);
    // The centre holds on to the profile, since the agents are only handed a Ptr to it.
    _profile = Ref<CrashReporterProfileAsset>::Share(Cast<CrashReporterProfileAsset>(loaded));
    co_await _agents.EachInTurn(
        [profile = Ptr<CrashReporterProfileAsset>(_profile)](ICrashReportAgent& agent,
                                                             CancellationToken token) {
            return agent.Initialize(std::move(token), profile);
        },
        cancellationToken);
}

// Not a coroutine itself: on a disposed centre the exception comes straight from the call, not
// from awaiting the task.
Task<> CrashReportCenter::StartReport(CancellationToken cancellationToken) {
    return _agents.EachInTurn(
        [](ICrashReportAgent& agent, CancellationToken token) { return agent.StartReport(std::move(token)); },
        cancellationToken);
}

void CrashReportCenter::SetUserId(const std::string& userId) {
    // Each runs to its end before it returns, so the lambda may capture by reference. After
    // Dispose the table is empty and the call does nothing; the other forwarding methods work the
    // same way.
    _agents.Each([&](ICrashReportAgent& agent) { agent.SetUserId(userId); });
}
void CrashReportCenter::SetProperty(const std::string& key, const std::string& value) {
    _agents.Each([&](ICrashReportAgent& agent) { agent.SetProperty(key, value); });
}
void CrashReportCenter::LogException(const std::exception_ptr& exception) {
    _agents.Each([&](ICrashReportAgent& agent) { agent.LogException(exception); });
}
void CrashReportCenter::LogExceptionAsFatal(const std::exception_ptr& exception) {
    _agents.Each([&](ICrashReportAgent& agent) { agent.LogExceptionAsFatal(exception); });
}
void CrashReportCenter::Log(const std::string& message) {
    _agents.Each([&](ICrashReportAgent& agent) { agent.Log(message); });
}

Task<> FirebaseCrashlyticsAgent::Initialize(CancellationToken,
                                            Ptr<ICrashReporterProfile> crashReporterProfile) {
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "initialize start");
    // Without a Firebase entry in the profile the agent stays off: the status keeps its
    // unavailable start value, and IsAvailable goes on returning false.
    if (!crashReporterProfile || !crashReporterProfile->GetAgentProfile<crash::FirebaseAgentProfileAsset>())
        co_return;
    const auto foundation = Sdk<IAppFoundation>::Get();
    _dependencyStatus = co_await foundation->CheckAndFixDependencies();
    if (_dependencyStatus != DependencyStatus::Available) {
        // A warning and a normal return, because an exception would end EachInTurn and leave the
        // agents after this one without their setup.
        platform::Log::Warning(Format("Could not resolve all Firebase dependencies: {0}", _dependencyStatus));
        co_return;
    }
    // The default app is created only after the dependencies are there, and before the first use
    // of Crashlytics, which needs it.
    foundation->CreateDefaultApp();
    Sdk<ICrashReports>::Get()->SetReportUncaughtExceptionsAsFatal(true);
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "initialize finished");
}

Task<> FirebaseCrashlyticsAgent::StartReport(CancellationToken) {
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "start reporting");
    Sdk<ICrashReports>::Get()->SetCollectionEnabled(true);
    // Makes this a coroutine, so the caller gets a Task although nothing is awaited.
    co_return;
}

void FirebaseCrashlyticsAgent::SetUserId(const std::string& userId) {
    if (!IsAvailable()) return;
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "set userId {0}", userId);
    Sdk<ICrashReports>::Get()->SetUserId(userId);
}
void FirebaseCrashlyticsAgent::SetProperty(const std::string& key, const std::string& value) {
    if (!IsAvailable()) return;
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "set property {0} = {1}", key, value);
    Sdk<ICrashReports>::Get()->SetCustomKey(key, value);
}
// Shared end of LogException and LogExceptionAsFatal, which differ only in isFatal. An exception
// that comes before the agent is available is dropped, not kept for later.
void FirebaseCrashlyticsAgent::Report(const std::exception_ptr& exception, bool isFatal) const {
    if (!IsAvailable()) return;
    DEBUG_PRINT(Message, "FirebaseCrashlyticsAgent", "{0}", isFatal ? "LogExceptionAsFatal" : "LogException");
    const auto service = Sdk<ICrashReports>::Get();
    service->SetReportUncaughtExceptionsAsFatal(isFatal);
    service->LogException(exception);
}
void FirebaseCrashlyticsAgent::Log(const std::string& message) {
    if (!IsAvailable()) return;
    DEBUG_PRINT(Message, "FCA", "Log {0}", message);
    Sdk<ICrashReports>::Get()->Log(message);
}

}  // namespace game::services
