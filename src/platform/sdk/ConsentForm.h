#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace platform {

ENUM(ConsentStatus, Unknown, NotRequired, Required, Obtained);

// Asks the player whether his data may be used for advertisements, where the law wants it.
class IConsentForm {
public:
    static Ref<IConsentForm> StandIn();
    virtual ~IConsentForm() = default;
    // Brings the consent up to date, with a form when one is due. Failures throw.
    virtual Task<ConsentStatus> AskForConsent() = 0;
    // A "1" for each purpose that he has agreed to, else a "0"; empty when he was never asked.
    virtual std::string PurposeConsents() const = 0;
};

class LocalConsentForm final : public Object, public Implements<IConsentForm> {
public:
    Task<ConsentStatus> AskForConsent() override { co_return ConsentStatus::NotRequired; }
    std::string PurposeConsents() const override { return {}; }
};

inline Ref<IConsentForm> IConsentForm::StandIn() { return New<LocalConsentForm>(); }

}  // namespace platform
