#pragma once

#include <string>

#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace platform {

enum class SignInStatus { Success = 0, InternalError = 1, Canceled = 2 };
enum class ConsentStatus { Unknown = 0, NotRequired = 1, Required = 2, Obtained = 3 };

struct SignInAnswer {
    SignInStatus status = SignInStatus::Canceled;
    std::string loginId;
};

// What the device's maker asks the player, or knows of him. Everybody waits without a limit, so each one
// always answers.
class IPlayerServices {
public:
    virtual ~IPlayerServices() = default;
    virtual Task<SignInAnswer> SignIn() = 0;
    virtual Task<std::string> AdvertisingId() = 0;  // only zeros for a player who keeps it to himself
    // Brings the consent up to date, with a form when the law asks for one. Failures throw.
    virtual Task<ConsentStatus> AskForConsent() = 0;
    virtual Task<bool> AskForNotifications() = 0;
};

// Answers for a machine without such services: the player is signed in under an id of this device, and nobody
// asks him.
class LocalPlayerServices final : public Object, public Implements<IPlayerServices> {
public:
    Task<SignInAnswer> SignIn() override;
    Task<std::string> AdvertisingId() override;
    Task<ConsentStatus> AskForConsent() override;
    Task<bool> AskForNotifications() override;
};

}  // namespace platform
