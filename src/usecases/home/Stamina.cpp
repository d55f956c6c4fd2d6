/*
 * Works out the present stamina from the last record of the server, and asks the server for
 * recoveries. Each tick starts again from the stored amount and its time stamp, so no error adds
 * up over the frames. A recovery returns the new record without storing it, so the ticking value
 * follows only when the caller has put it into UserManager.
 */
#include "usecases/home/Stamina.h"

#include <cmath>

#include "data/master/MasterAccessors.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "remote/account/UserRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "usecases/common/Grants.h"
#include "usecases/login/InviteUseCases.h"

namespace game::usecases {
namespace {

constexpr int c_usualMaxStamina = 100;

// A copy, or a record of default values while no parameter is stored.
data::UserParameter CurrentParameter() {
    return data::UserManager::GetInstance()->Parameter.value_or(data::UserParameter());
}

}  // namespace

// With 40 of 100 points, an interval of 120 and 300 seconds gone, the result is 42.5. A stock of
// 150 of 100 is returned unchanged. A clock at or before the time stamp adds nothing, and an
// interval of 0 is caught before the division.
double StaminaCalculator::CalcNowStamina(int current, int max, int limit, int recoverIntervalSec,
                                         const DateTimeOffset& updateAt, const DateTimeOffset& now) {
    const double elapsed = (now - updateAt).TotalSeconds();
    if (current >= max || elapsed <= 0 || recoverIntervalSec <= 0) return current;
    return std::min({current + elapsed / recoverIntervalSec, double(max), double(limit)});
}

// At 42.5 points half a point is missing, which at 120 seconds a point makes 60 seconds. A whole
// number gives zero, as it does at a full maximum. Rounding to milliseconds comes before the
// change to ticks.
TimeSpan StaminaCalculator::CalcNextRecoverySpan(double stamina, int recoverIntervalSec) {
    const double seconds = (std::ceil(stamina) - stamina) * recoverIntervalSec;
    return TimeSpan(static_cast<int64_t>(std::llround(seconds * 1000)) * TimeSpan::TicksPerMillisecond);
}

// Read once at injection; Tick and the getters use these copies from then on.
void StaminaModule::OnInjected() {
    _maxStamina = _mstConst->GetValue("STAMINA_MAX_VALUE", c_usualMaxStamina);
    _limitStamina = _mstConst->GetValue("STAMINA_LIMIT_VALUE", 999);
    _recoverIntervalSec = _mstConst->GetValue("STAMINA_RECOVER_INTERVAL_SECOND", 120);
}

void StaminaModule::Tick() {
    const auto userManager = data::UserManager::GetInstance();
    // Until both the player and the server's clock are valid, the last values stay, which are zero
    // at the start.
    if (!userManager || !userManager->IsValid() || !_timeProvider->IsValid()) return;
    const auto& parameter = *userManager->Parameter;
    _staminaValue =
        StaminaCalculator::CalcNowStamina(parameter.Stamina, _maxStamina, _limitStamina, _recoverIntervalSec,
                                          parameter.StaminaUpdatedAtOffset(), _timeProvider->TimeOffset());
    _nextRecoverySpan = StaminaCalculator::CalcNextRecoverySpan(_staminaValue, _recoverIntervalSec);
}

// Works on whole points, so 42.9 of 100 gives 0.42, and 150 of 100 gives 1. A maximum of 0 or less
// throws, since it could neither bound the clamp nor divide.
float StaminaModule::GetStaminaNormalize() const {
    if (_maxStamina <= 0) throw ArgumentException("STAMINA_MAX_VALUE is no maximum");
    return static_cast<float>(std::clamp(CurrentStamina(), 0, _maxStamina)) / static_cast<float>(_maxStamina);
}

StaminaRecoverUseCase::Diamonds StaminaRecoverUseCase::GetCurrentDiamond() const {
    const auto parameter = CurrentParameter();
    return {parameter.FreeDiamond, parameter.PaidDiamond};
}
int StaminaRecoverUseCase::GetStaminaRecover() const { return _mstConst->GetValue("STAMINA_RECOVERY_VALUE"); }
int StaminaRecoverUseCase::GetStaminaMaxValue() const { return _mstConst->GetValue("STAMINA_MAX_VALUE"); }
int StaminaRecoverUseCase::GetPaidStaminaRecoveryCountToday() const {
    return CurrentParameter().PaidStaminaRecoveryCount;
}
bool StaminaRecoverUseCase::GetFreeStaminaRecoveryFlag() const {
    return CurrentParameter().FreeStaminaRecoverable;
}

Task<data::UserParameter> StaminaRecoverUseCase::StaminaRecovery(data::EnumRecoveryType recoveryType,
                                                                 CancellationToken token) {
    // Copied before the await, because the change log needs the state from before the recovery to
    // compare with the answer.
    const auto before = CurrentParameter();
    const auto response = co_await _userRemoteLogic->UserRecoveryStaminaPost(recoveryType, std::move(token));
    const auto& after = Needed(response.UserParameter);
    _commonUserPropertiesSetter->UpdateAssetsInfo(after);
    _ecosystemAnalyzer->SendUserPropertyItemChangeLog(before, after,
                                                      services::EcosystemChangeReason::Stamina);
    co_return after;
}

// A count whose time has run out reads as 0, whatever number is saved.
int StaminaRecoverUseCase::GetInviteShowTimes() const {
    const bool isOver = _sendInviteDataStorageController->IsShowTimesExpired(_timeProvider->TimeOffset());
    return isOver ? 0 : _sendInviteDataStorageController->GetShowTimes();
}

void StaminaRecoverUseCase::SaveAndCountUpInviteShowTimes() {
    _sendInviteDataStorageController->SaveAndCountUpShowTimes(
        _timeProvider->TimeOffset(), _mstConst->GetValueString("BORDER_TIME_DAY_START", "04:00:00"));
}

}  // namespace game::usecases
