#pragma once

#include <exception>

#include "ui/dialogs/CommonConfirmDialogPlayer.h"

// Fixed notices for things that screens can't do.
namespace game::ui {

// The short code by which players and support name a failure.
struct IExceptionErrorCodeGetter {
    virtual ~IExceptionErrorCodeGetter() = default;
    virtual std::string GetErrorCode(const std::exception_ptr& exception) const = 0;
};

// Why an advertisement brought no reward.
struct IIAAPlayFailedDialogPlayer {
    virtual ~IIAAPlayFailedDialogPlayer() = default;
    virtual Task<> PlayDialogAsync(Ptr<RZUIViewController> parent, std::exception_ptr exception) = 0;
};

class IAAPlayFailedDialogPlayer final : public Object, public Implements<IIAAPlayFailedDialogPlayer> {
public:
    Task<> PlayDialogAsync(Ptr<RZUIViewController> parent, std::exception_ptr exception) override;
    Task<> PlayDefaultDialogAsync(Ptr<RZUIViewController> parent, std::exception_ptr exception);
    Task<> PlayInterruptionDialogAsync(Ptr<RZUIViewController> parent);
    Task<> PlayInPreparationDialogAsync(Ptr<RZUIViewController> parent);

private:
    Inject<ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<IExceptionErrorCodeGetter> _errorCodeGetter;
};

// Nothing can be bought any more.
struct IPaymentDisableDialogPlayer {
    virtual ~IPaymentDisableDialogPlayer() = default;
    virtual Task<> PlayPaymentDisableDialogAsync(Ptr<RZUIViewController> viewController) = 0;
};

class PaymentDisableDialogPlayer final : public Object, public Implements<IPaymentDisableDialogPlayer> {
public:
    Task<> PlayPaymentDisableDialogAsync(Ptr<RZUIViewController> viewController) override;

private:
    Inject<ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
};

}  // namespace game::ui
