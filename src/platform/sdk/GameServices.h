#pragma once

#include <functional>
#include <string>

#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace platform {

ENUM(SignInStatus, Success, InternalError, Canceled);

// The games service of the platform, where a player has an account of his own.
class IGameServices {
public:
    static Ref<IGameServices> StandIn();
    virtual ~IGameServices() = default;
    virtual bool IsOffered() const { return true; }  // whether somebody could sign in at all
    virtual void Activate() = 0;
    virtual Task<SignInStatus> SignIn() = 0;  // may ask the player, and has no limit
    virtual std::string LocalUserId() const = 0;
    virtual Task<std::string> RequestServerSideAccess() = 0;  // a fresh code, by which a server can check him
};

// The player closes the window, unless the setting "services.platformSignIn" is "on". Whoever has the id can
// take the account over, so it is a random one of this installation.
class LocalGameServices final : public Object, public Implements<IGameServices> {
public:
    bool IsOffered() const override;
    void Activate() override { ++activations; }
    Task<SignInStatus> SignIn() override;
    std::string LocalUserId() const override;
    Task<std::string> RequestServerSideAccess() override;

    int activations = 0;
};

}  // namespace platform
