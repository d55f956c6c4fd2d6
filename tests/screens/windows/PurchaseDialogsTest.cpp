/*
 * Hands PurchaseDialogs one error after another and checks which dialog it shows, whether it then
 * returns to the title, and which error it passes back. The dialog player and the app service
 * write into one string, so a result such as "[...] title" also proves that the dialog came before
 * the reboot.
 */
#include "screens/windows/PurchaseDialogs.h"

#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/locale/Locales.h"
#include "services/billing/Purchases.h"
#include "tests/services/support/RecordedServices.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/ShopCoreModule.h"

namespace game::screens {
namespace {

struct Desk final : test::RunningServices {
    std::string told;
    void Reboot(std::string, std::string) override { told += "title"; }
};
struct Speaker final : Object, Implements<ui::ICommonConfirmDialogPlayer> {
    explicit Speaker(Ptr<Desk> desk) : _desk(std::move(desk)) {}
    Task<> PlayConfirmDialogAsync(Parent, data::UIDialogModel dialog, Options) override {
        // The brackets keep a dialog without a title, "[] ", apart from no dialog at all.
        _desk->told += "[" + dialog.Title + "] ";
        return {};
    }
    Task<bool> PlayConfirmYesNoDialogAsync(Parent, data::UIDialogModel, Options) override { co_return true; }
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
        co_return YesYesNoResultType::No;
    }

private:
    Ptr<Desk> _desk;
};

class PurchaseFailures : public usecases::UseCaseStage {
protected:
    PurchaseFailures() {
        Locales::Select("en");
        test::Await(Localization::InitializeLocalization({}));
        Bind<usecases::PaymentDisableChecker, data::UserStoreInfoStore, PurchaseDialogs>();
        _container->Bind<services::IAppService>().Instance(Ptr<services::IAppService>(_desk));
        _container->Bind<ui::ICommonConfirmDialogPlayer>().Instance(
            Ptr<ui::ICommonConfirmDialogPlayer>(_speaker));
    }
    // Gives what the player was told, or "passed on" if ShowFailure let the error out again. The
    // catch names the error's own type, so an unrelated exception would fail the test instead of
    // counting as passed on.
    template <class Error>
    std::string Told(const Error& error) {
        // The desk is shared by all calls within a test, so the text of the previous error has to
        // go first.
        _desk->told.clear();
        const auto dialogs = Get<PurchaseDialogs>();
        try {
            test::Await(dialogs->ShowFailure(nullptr, std::make_exception_ptr(error)));
        } catch (const Error&) {
            return "passed on";
        }
        return _desk->told;
    }
    // Must stay above the speaker, whose initializer uses it.
    Ref<Desk> _desk = New<Desk>();
    Ref<Speaker> _speaker = New<Speaker>(Ptr<Desk>(_desk));
};

TEST_F(PurchaseFailures, LeadToTheTitleUnlessThePlayerCanTryAgain) {
    using services::IAPStorePurchaseException, services::PurchaseFailureReason;
    // Taken from the same texts as the dialog, so the test does not depend on their wording.
    const auto error = "[" + Localization::Get("shop_payment_error_title") + "] ";
    EXPECT_EQ(Told(net::ShopInvalidReceiptException("")), error + "title");
    EXPECT_EQ(Told(net::ShopProductNotFoundException("")), error + "title");
    EXPECT_EQ(Told(net::ShopMonthlyAgeLimitOverException("")), error);
    // The reason decides, not the type: a cancelled purchase gives an untitled dialog and stays,
    // while a declined payment, thrown as the same type, leads to the title.
    EXPECT_EQ(Told(IAPStorePurchaseException(PurchaseFailureReason::UserCancelled, "")), "[] ");
    EXPECT_EQ(Told(IAPStorePurchaseException(PurchaseFailureReason::PaymentDeclined, "")), error + "title");
    // A deferral reported by the store is silent. The shop's own deferral below is told and leads
    // to the title.
    EXPECT_EQ(Told(services::IAPStoreDeferredPurchaseException("")), "");
    EXPECT_EQ(Told(usecases::ShopDeferredPurchaseException("")),
              "[" + Localization::Get("shop_payment_deferred_error_title") + "] title");
    // Not a purchase error, so the caller gets it back and no dialog stands for it.
    EXPECT_EQ(Told(IOException("No network")), "passed on");
}

}  // namespace
}  // namespace game::screens
