#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"

// The player's account at the device's games service, to which his progress can be tied.
namespace game::services {

struct PlatformGameLoginResult {
    bool Success = false;
    std::string LoginId;
    std::exception_ptr Error;
    std::string Options = {};  // what the server wants to know beside the id; only some services have any
};

struct PlatformGameLogoutResult {
    bool Success = false;
    std::exception_ptr Error;
};

EXCEPTION(NotAuthenticatedException, Exception);

class AppleErrorException final : public Exception {
public:
    AppleErrorException(int errorCode, std::string errorDomain, std::string errorDescription,
                        std::string errorReason)
        : ErrorCode(errorCode),
          ErrorDomain(std::move(errorDomain)),
          ErrorDescription(std::move(errorDescription)),
          ErrorReason(std::move(errorReason)) {}
    std::string_view TypeName() const override { return "AppleErrorException"; }

    const int ErrorCode;
    const std::string ErrorDomain;
    const std::string ErrorDescription;
    const std::string ErrorReason;
};

struct IPlatformGameLogin {
    virtual ~IPlatformGameLogin() = default;
    virtual Task<PlatformGameLoginResult> PlatformLogin() = 0;
};

struct IPlatformGameLogout {
    virtual ~IPlatformGameLogout() = default;
    virtual Task<PlatformGameLogoutResult> PlatformLogout() = 0;
};

class GooglePlatformLogin final : public Object, public Implements<IPlatformGameLogin> {
public:
    Task<PlatformGameLoginResult> PlatformLogin() override;
    // The id is a code by which a server can ask the service who this is.
    Task<PlatformGameLoginResult> LoginForServer();

private:
    bool _isActivated = false;
};

// Both belong to other devices, so nobody is ever signed in.
class AppleGameCenterPlatformLogin final : public Object, public Implements<IPlatformGameLogin> {
public:
    Task<PlatformGameLoginResult> PlatformLogin() override { co_return PlatformGameLoginResult(); }
};
class AppleSignInWithApplePlatformLogin final : public Object,
                                                public Implements<IPlatformGameLogin, IDisposable> {
public:
    Task<PlatformGameLoginResult> PlatformLogin() override { co_return PlatformGameLoginResult(); }
    void Dispose() override {}
};

// One component for sign-ins that need a scene object.
class PlatformGameLoginKernel final : public Component {
public:
    static Ptr<PlatformGameLoginKernel> Instance();
};

}  // namespace game::services
