/*
 * Reports registration and the end of the tutorial. The plain completion goes to the attribution
 * agent alone, while a completion with its sub step goes through Send under the same event name,
 * so neither call stands in for the other.
 */
#include "services/analyzers/BasicAnalyzer.h"

#include "platform/log/Log.h"
#include "services/analytics/AdjustAgent.h"

namespace game::services {

void BasicAnalyzer::SendRegistrar(bool isPushEnable, bool isTrackingAuthorized,
                                  const std::string& playerName) {
    Send("registrar",
         {{"is_push", isPushEnable}, {"is_tracking", isTrackingAuthorized}, {"player_name", playerName}});
}

void BasicAnalyzer::SendTutorialComplete() {
    AnalyticsExceptionExtension::TryCatch([&] { AttributionAgent().Track("tutorial_complete"); });
}

void BasicAnalyzer::SendTutorialCompleteWithSubStep(data::TutorialBattleSubStep subStep) {
    Log::Info("Tutorial sub step completed: " + EnumText(subStep));
    Send("tutorial_complete", {{"tutorial_sub_step", EnumText(subStep)}});
}

}  // namespace game::services
