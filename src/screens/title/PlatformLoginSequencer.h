/*
 * Declares the interface for linking a game to an account at a games service, and its
 * implementation. A login goes through the private steps as far as the server's answers lead it; a
 * logout goes straight to OfferToUnlink.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "usecases/login/PlatformLoginUseCase.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

struct IPlatformLoginWireFrame;

// Ties the player's game to his account at a games service, unties it, or offers the game that he has there.
struct IPlatformLoginSequencer {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IPlatformLoginSequencer() = default;
    // onCancel is called only when the player breaks off the sign-in itself, and may be empty.
    virtual Task<> DoPlatformLogin(data::EnumDeviceLinkAuthType authType, std::function<void()> onCancel,
                                   Parent viewController) = 0;
    virtual Task<> DoPlatformLogout(data::EnumDeviceLinkAuthType authType, Parent viewController) = 0;
};

class PlatformLoginSequencer final : public Object, public Implements<IPlatformLoginSequencer> {
public:
    Task<> DoPlatformLogin(data::EnumDeviceLinkAuthType authType, std::function<void()> onCancel,
                           Parent viewController) override;
    // Passes false, as the link to be cut is that of the game being played and not another one met
    // while registering.
    Task<> DoPlatformLogout(data::EnumDeviceLinkAuthType authType, Parent viewController) override {
        return OfferToUnlink(authType, false, std::move(viewController));
    }

private:
    using AuthType = data::EnumDeviceLinkAuthType;
    using SignInResult = services::PlatformGameLoginResult;

    Task<SignInResult> SignIn(AuthType authType);
    // Throw when the server refuses the account.
    Task<> ConfirmLinkPlatform(AuthType authType, SignInResult signIn, Parent viewController);
    Task<> ConfirmRegisterAccount(AuthType authType, SignInResult signIn, Parent viewController);
    Task<> OfferToUnlink(AuthType authType, bool isAnotherLinked, Parent viewController);

    Inject<usecases::PlatformLoginUseCase> _useCase;
    Inject<IPlatformLoginWireFrame> _wireFrame;
};

}  // namespace game::screens
