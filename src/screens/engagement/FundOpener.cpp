#include "screens/engagement/FundOpener.h"

#include <algorithm>

#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/engagement/DigMileageBeginning.h"
#include "screens/routing/Windows.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "screens/windows/PurchaseDialogs.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutDigMileageExpired final : CancellationComponent {
    Serialized<Label> description{"description"}, remainingTime{"remainingTime"};
    Serialized<ui::UIButton> okButton{"okButton"};
};
static const Template<UILayoutDigMileageExpired> s_expired{"Prefabs/UI/Common/UI_Layout_CmnCountDialog"};

Task<> DigMileageExpiredViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDigMileageExpired>(s_expired.Address(), View()->GetSceneObject());
    layout->description->SetText(_args.Description);
    layout->remainingTime->SetText(_args.RemainingTime);
    layout->okButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "OnOKDigMileageExpired");
}

// ---- windows

Task<> FundOpener::ToAgeSetting(Parent parent, std::function<void()> onBack) {
    return _ageSettingViewOpener->OpenOnSystemCanvas(std::move(parent), std::move(onBack), true);
}
Task<> FundOpener::ShowDigMileageBeginning(Parent parent, int month,
                                           std::vector<UIDigMileageRewardViewModel> recommendRewardList) {
    return PresentAndWait(std::move(parent),
                          _beginningFactory->Create({month, std::move(recommendRewardList)}));
}
Task<bool> FundOpener::ToPassConfirm(Parent parent, PassConfirmDialogViewController::Args args) {
    const auto window = _passConfirmFactory->Create(std::move(args));
    co_await PresentAndWait(std::move(parent), window);
    co_return window->IsOk;
}
Task<> FundOpener::ToExpired(Parent parent, std::string description, std::string remainingTime) {
    return PresentAndWait(std::move(parent), _expiredFactory->Create(DigMileageExpiredViewController::Args{
                                                 std::move(description), std::move(remainingTime)}));
}

// ---- the end of a pass

Task<bool> FundOpener::ShowExpiredIfNecessary(Parent parent, DateTimeOffset endAt, int minutesBeforeEnd,
                                              std::string description) {
    const auto rest = endAt - _timeProvider->TimeOffset();
    if (rest > TimeSpan::FromMinutes(minutesBeforeEnd)) co_return false;
    co_await ToExpired(
        std::move(parent), std::move(description),
        Localization::Get("dlg_description_remaining_time_minutes", std::max(1, rest.Minutes())));
    co_return true;
}

std::string FundOpener::GetEndAtText(DateTimeOffset endAt) const {
    if (TimeUtility::IsIndefinitely(_timeProvider->TimeOffset(), endAt))
        return Localization::Get("cmn_indefinitely");
    return LocalizeUtility::FormatDateToStringWithPlaceholder(
        Localization::Get("gacha_banner_plate_end_date"), endAt.ToLocalTime());
}

// ---- failures

Task<> FundOpener::ShowPurchaseFailure(Parent parent, std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ShopPurchaseCountLimitOverException& error) {
        return _purchaseDialogs->ToTitle(parent, error.ErrorCode());
    } catch (const net::FundPassPurchaseExpiredException& error) {
        return ToTitleForDownload(parent, error.ErrorCode());
    } catch (const net::ShopProductOutOfTermException& error) {
        return ToTitleForDownload(parent, error.ErrorCode());
    } catch (...) {
        return _purchaseDialogs->ShowFailure(parent, failure);
    }
}
Task<> FundOpener::ToTitleForDownload(Parent parent, int errorCode) {
    return _purchaseDialogs->ToTitle(std::move(parent), Localization::Get("dlg_title_resource_re_download"),
                                     Localization::Get("dlg_mes_resource_re_download", errorCode));
}

}  // namespace game::screens
