/*
 * Asks for consent through the platform's form and passes the outcome to the Adjust agent.
 * Initialize wraps InitializeInternal, so whatever that throws leaves as one exception type with
 * the cause inside. A form that fails is dealt with inside and still leads to a report to the
 * agent.
 */
#include "usecases/ads/GdprConsentHandler.h"

#include "platform/log/Log.h"
#include "platform/sdk/ConsentForm.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/Waits.h"
#include "services/IAppService.h"
#include "services/ads/AdvertisingErrors.h"
#include "services/analytics/AdjustAgent.h"

namespace game::usecases {

Task<> GdprConsentHandler::Initialize() {
    try {
        co_await InitializeInternal();
    } catch (...) {
        throw services::GdprCommunicationException("GDPR consent initialization failed.",
                                                   std::current_exception());
    }
}

Task<> GdprConsentHandler::InitializeInternal() {
    const auto agent = _appService->AnalyticsCenter()->GetAgent<services::AdjustAgent>();
    const auto form = Sdk<IConsentForm>::Get();
    auto status = ConsentStatus::Unknown;
    std::string refusal;
    try {
        status = co_await form->AskForConsent();
    } catch (...) {
        // A catch block can't contain co_await, so the message is carried out of it and the wait
        // below serves both outcomes.
        refusal = MessageOf(std::current_exception());
    }
    co_await wait::MainThread();
    if (!refusal.empty()) {
        Log::Warning("GdprConsentHandler: " + refusal);
        agent->TrackThirdPartySharing(true, false, false);
        co_return;
    }
    // The first character alone decides: "10" gives true, "01" or an empty text gives false.
    const bool isConsented = form->PurposeConsents().starts_with('1');
    agent->TrackThirdPartySharing(status != ConsentStatus::NotRequired, isConsented, isConsented);
}

}  // namespace game::usecases
