/*
 * Declares the centre through which the game reports crashes, the contract of its agents and the
 * Firebase agent. The centre owns the agents in an AgentTable and fans each report out to them in
 * the order in which they were given. Initialize has to come first, since it hands the agents the
 * profile in which each can look up its own settings by class. Dispose ends the agents and cancels
 * work still running in turn.
 */
#pragma once

#include "framework/async/ExceptionHelper.h"
#include "platform/object/Implements.h"
#include "platform/sdk/AppServices.h"
#include "services/bridges/AgentTable.h"

namespace game::services {

namespace crash {

struct FirebaseAgentProfileAsset final : AgentProfileAsset {
    bool EnableCrashlyticsCollectionEnabled = true;
    FIELDS(FirebaseAgentProfileAsset, EnableCrashlyticsCollectionEnabled)
};

}  // namespace crash

// Holds one entry per agent class; GetAgentProfile picks the first whose type fits, so the order
// matters only among entries of related types.
struct CrashReporterProfileAsset final : ProfileAsset {
    FIELDS(CrashReporterProfileAsset, AgentProfiles)
};
using ICrashReporterProfile = CrashReporterProfileAsset;

// Initialize and StartReport are awaited one agent at a time, and an exception from either keeps
// the later agents from their turn. An agent that merely can't work should return normally.
struct ICrashReportAgent : Implements<IDisposable> {
    virtual Task<> Initialize(CancellationToken cancellationToken,
                              Ptr<ICrashReporterProfile> crashReporterProfile) = 0;
    virtual Task<> StartReport(CancellationToken cancellationToken) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetProperty(const std::string& key, const std::string& value) = 0;
    virtual void LogException(const std::exception_ptr& exception) = 0;
    virtual void LogExceptionAsFatal(const std::exception_ptr& exception) = 0;
    virtual void Log(const std::string& message) = 0;
};

// Breadcrumbs, and the failures that the game has survived.
class CrashReportCenter final : public Object, public Implements<ICrashReportCenter, IDisposable> {
public:
    // Throws for a null agent and for two of the same class, because GetAgent looks agents up by
    // class.
    explicit CrashReportCenter(std::vector<Ref<ICrashReportAgent>> agents) : _agents(std::move(agents)) {}

    Task<> Initialize(CancellationToken cancellationToken);
    Task<> StartReport(CancellationToken cancellationToken);
    template <class T>
    Ptr<T> GetAgent() const {
        // Throws AgentNotFoundException rather than return null, also after Dispose, when the
        // table is empty. T must be the agent's exact class; a base doesn't match.
        return _agents.Get<T>();
    }
    void SetUserId(const std::string& userId);
    void SetProperty(const std::string& key, const std::string& value);
    void LogException(const std::exception_ptr& exception) override;
    void LogExceptionAsFatal(const std::exception_ptr& exception);
    void Log(const std::string& message) override;
    // A second call does nothing, as the table remembers that it was disposed.
    void Dispose() override { _agents.Dispose(); }

private:
    AgentTable<ICrashReportAgent> _agents;
    Ref<CrashReporterProfileAsset> _profile;
};

// Does nothing until the service has said that it is there.
class FirebaseCrashlyticsAgent final : public Object, public Implements<ICrashReportAgent> {
public:
    // Both parts can change: the status turns Available during Initialize, and Dispose switches
    // the agent off for good.
    bool IsAvailable() const { return _dependencyStatus == DependencyStatus::Available && !_isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken,
                      Ptr<ICrashReporterProfile> crashReporterProfile) override;
    Task<> StartReport(CancellationToken cancellationToken) override;
    void SetUserId(const std::string& userId) override;
    void SetProperty(const std::string& key, const std::string& value) override;
    void LogException(const std::exception_ptr& exception) override { Report(exception, false); }
    void LogExceptionAsFatal(const std::exception_ptr& exception) override { Report(exception, true); }
    void Log(const std::string& message) override;
    void Dispose() override { _isDisposed = true; }

private:
    void Report(const std::exception_ptr& exception, bool isFatal) const;

    // Starts as unavailable, so calls that arrive before the dependency check has ended are
    // ignored.
    DependencyStatus _dependencyStatus = DependencyStatus::UnavailableDisabled;
    bool _isDisposed = false;
};

}  // namespace game::services
