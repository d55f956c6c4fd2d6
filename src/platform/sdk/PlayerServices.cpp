/*
 * Answers every request without awaiting anything: signed in under the device's id, zeros as
 * advertising id, no consent required, and notifications allowed.
 */
#include "platform/sdk/PlayerServices.h"

#include "platform/device/Device.h"

namespace platform {

Task<SignInAnswer> LocalPlayerServices::SignIn() {
    co_return SignInAnswer{SignInStatus::Success, "local-" + Device::Id()};
}

Task<std::string> LocalPlayerServices::AdvertisingId() { co_return "00000000-0000-0000-0000-000000000000"; }

Task<ConsentStatus> LocalPlayerServices::AskForConsent() { co_return ConsentStatus::NotRequired; }

Task<bool> LocalPlayerServices::AskForNotifications() { co_return true; }

}  // namespace platform
