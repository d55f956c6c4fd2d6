#include "usecases/settings/AgeUseCases.h"

#include "remote/account/UserRemoteLogic.h"
#include "usecases/common/Grants.h"
#include "usecases/common/SwitchOffDate.h"

namespace game::usecases {

Task<data::UserStoreInfo> AgeConfirmUseCase::ChangeAgeLimit(data::EnumAgeLimitType ageLimitType) {
    const auto response = co_await _userRemoteLogic->ChangeAgeLimitTypePost(ageLimitType);
    co_return Needed(response.UserStoreInfo);
}

bool PaymentDisableChecker::IsPaymentDisabled() const {
    return HasDateCome(*_mstConst, data::MstConstKeyDef::PAYMENT_DISABLE_DATE, *_timeProvider);
}

}  // namespace game::usecases
