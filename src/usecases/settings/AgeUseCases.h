#pragma once

#include <map>

#include "data/records/User.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::data {
class MstConst;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class UserRemoteLogic;
}

// How much money young players may spend, and whether anybody may.
namespace game::usecases {

class AgeSettingUseCase final : public Object {
public:
    // A month's limit by age; none for the unregistered.
    std::map<data::EnumAgeLimitType, int> GetPurchaseLimitValue(int unlimitedValue) const {
        return {{data::EnumAgeLimitType::Under15, 5000},
                {data::EnumAgeLimitType::Over16Under19, 20000},
                {data::EnumAgeLimitType::Over20, unlimitedValue}};
    }
};
using AgeDialogUseCase = AgeSettingUseCase;

class AgeConfirmUseCase final : public Object {
public:
    Task<data::UserStoreInfo> ChangeAgeLimit(data::EnumAgeLimitType ageLimitType);

private:
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
};

class PaymentDisableChecker final : public Object {
public:
    bool IsPaymentDisabled() const;  // from a date on that the constants name

private:
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::usecases
