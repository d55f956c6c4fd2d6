#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/core/Singleton.h"

namespace game {

class InAppPurchaseManager;

struct PaymentReceiptData {
    std::string TransactionId;
    std::string ReceiptStr;
    bool operator==(const PaymentReceiptData&) const = default;
};

// Who sells: told every frame what the store has to say. What it doesn't report as handled comes again.
struct IPaymentNotification {
    virtual ~IPaymentNotification() = default;
    virtual void Processing(InAppPurchaseManager& manager, bool paymenting) = 0;
    virtual void PaymentInfo(InAppPurchaseManager& manager,
                             const std::optional<std::vector<PaymentReceiptData>>& payments,
                             const std::string& transactionIds) = 0;
    virtual bool LastErrorInfo(InAppPurchaseManager& manager,
                               const std::optional<std::vector<std::string>>& lastErrorMessages,
                               const std::optional<std::vector<std::string>>& lastErrorInvalidProductIds) = 0;
    virtual bool LastCancelInfo(InAppPurchaseManager& manager) = 0;
    virtual bool LastDeferredInfo(InAppPurchaseManager& manager) = 0;
};

// Purchases through the device's store. The owner calls Update once a frame.
class InAppPurchaseManager final : public Singleton<InAppPurchaseManager>, public Implements<ISingleton> {
public:
    void OnAwake() override { Setup(); }
    void OnDestroyed() override;

    void Setup();
    void Release();
    void SetInterface(Ptr<IPaymentNotification> paymentInterface) {
        _paymentInterface = std::move(paymentInterface);
    }
    void Update();

    // False at once while another purchase is under way, or when nothing can be bought.
    bool StartPayment(const std::string& productId);
    bool RequestProductDetails(const std::vector<std::string>& productIds);
    bool FinishPayment(const std::string& transactionId);  // each receipt is offered until then

    bool IsPaymentProcessing() const;
    bool IsPaymentReceipt() const;
    bool IsEnablePayment() const;
    bool IsLastDeferred() const;
    bool IsLastCancel() const;
    bool IsLastError() const;
    bool ClearLastDeferred();
    bool ClearLastCancel();
    bool ClearLastError();
    bool IsTestMode() const;
    void SetTestMode(bool val);
    int GetTestProductPrice(const std::string& productId) const;

private:
    Ptr<IPaymentNotification> _paymentInterface;
};

}  // namespace game
