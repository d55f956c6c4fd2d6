/*
 * Gives the game's analyzers a way to send events that cannot disturb their callers. Both Send
 * methods run inside TryCatch, which reports a failure and returns normally. The agents are looked
 * up in the analytics center at each call and not kept.
 */
#include "services/analyzers/Analyzer.h"

#include "framework/async/ExceptionHelper.h"
#include "services/IAppService.h"
#include "services/analytics/AdjustAgent.h"
#include "services/analytics/FirebaseAgent.h"
#include "services/analytics/ThinkingEngineAgent.h"

namespace game::services {

void AnalyticsExceptionExtension::TryCatch(const std::function<void()>& action) {
    try {
        action();
    } catch (...) {
        const auto error = std::current_exception();
        // The new exception names the type and message of the first one and carries it along as
        // its cause.
        CrashReporter::LogException(std::make_exception_ptr(
            AnalyticsException("Analytics Error: " + TypeNameOf(error) + ": " + MessageOf(error), error)));
    }
}

void Analyzer::Send(std::string_view eventName, const PropertyMap& properties) const {
    // The agent is looked up inside the action, so that a failing lookup is caught as well.
    AnalyticsExceptionExtension::TryCatch([&] { EventAgent().Track(eventName, properties); });
}
void Analyzer::Send(std::string_view eventName, const std::function<PropertyMap()>& properties) const {
    AnalyticsExceptionExtension::TryCatch([&] {
        // Collected inside the guarded action and before tracking: if it throws, the error is
        // reported and no event is sent.
        const auto map = properties();
        EventAgent().Track(eventName, map);
    });
}

ThinkingEngineAgent& Analyzer::EventAgent() const {
    return *_appService->AnalyticsCenter()->GetAgent<ThinkingEngineAgent>();
}
AdjustAgent& Analyzer::AttributionAgent() const {
    return *_appService->AnalyticsCenter()->GetAgent<AdjustAgent>();
}
FirebaseAgent& Analyzer::AppPlatformAgent() const {
    return *_appService->AnalyticsCenter()->GetAgent<FirebaseAgent>();
}

}  // namespace game::services
