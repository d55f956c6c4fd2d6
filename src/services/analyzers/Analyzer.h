#pragma once

#include <functional>
#include <string_view>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace game::services {

class AdjustAgent;
class FirebaseAgent;
class ThinkingEngineAgent;
struct IAppService;

EXCEPTION(AnalyticsException, Exception);

struct AnalyticsExceptionExtension {
    // Runs the action at once. What it throws goes to the crash reports and never to the caller.
    static void TryCatch(const std::function<void()>& action);
};

// Base of those that report to the analytics services what happens in the game. Their callers just go on,
// whether an event could be sent or not.
class Analyzer : public Object {
protected:
    void Send(std::string_view eventName, const PropertyMap& properties) const;
    // For properties that have to be looked up, which may fail.
    void Send(std::string_view eventName, const std::function<PropertyMap()>& properties) const;

    ThinkingEngineAgent& EventAgent() const;
    AdjustAgent& AttributionAgent() const;
    FirebaseAgent& AppPlatformAgent() const;

private:
    Inject<IAppService> _appService;
};

}  // namespace game::services
