/*
 * Plays a platform account on this machine: a setting decides whether signing in succeeds, and the
 * user id is made once and kept in the preferences.
 */
#include "platform/sdk/GameServices.h"

#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/file/Preferences.h"
#include "platform/settings/Settings.h"

namespace platform {

Ref<IGameServices> IGameServices::StandIn() { return New<LocalGameServices>(); }

// Any text but exactly "on", an absent setting included, makes SignIn answer Canceled.
bool LocalGameServices::IsOffered() const { return Settings::Find("services.platformSignIn") == "on"; }

Task<SignInStatus> LocalGameServices::SignIn() {
    co_return IsOffered() ? SignInStatus::Success : SignInStatus::Canceled;
}

std::string LocalGameServices::LocalUserId() const {
    constexpr auto c_key = "GameServices/UserId";
    if (!Preferences::Has(c_key)) Preferences::Set(c_key, "local-" + ToHex(SecureRandom(16)));
    return Preferences::Get(c_key);
}

// Nothing remembers the code, so two calls give two unrelated ones.
Task<std::string> LocalGameServices::RequestServerSideAccess() { co_return ToHex(SecureRandom(16)); }

}  // namespace platform
