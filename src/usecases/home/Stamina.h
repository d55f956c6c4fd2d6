#pragma once

#include "data/records/User.h"
#include "data/user/PlayerGetters.h"
#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "platform/object/Event.h"
#include "platform/object/Implements.h"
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
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
}  // namespace game::services

namespace game::usecases {

class ShowInviteDataStorageController;

struct StaminaCalculator {
    // With a part of the point that is on its way. Above the maximum it neither grows nor shrinks.
    static double CalcNowStamina(int current, int max, int limit, int recoverIntervalSec,
                                 const DateTimeOffset& updateAt, const DateTimeOffset& now);
    static TimeSpan CalcNextRecoverySpan(double stamina, int recoverIntervalSec);
};

struct StaminaModel {
    int Current = 0;
    int Max = 0;
    float Normalize = 0;
    TimeSpan NextRecoverySpan;
};

// Follows the player's stamina between two answers of the server, by the server's clock.
class StaminaModule final : public Object, public Implements<data::IStaminaGetter, ITickable> {
public:
    void Tick() override;

    int CurrentStamina() const override { return static_cast<int>(_staminaValue); }
    int MaxStamina() const override { return _maxStamina; }
    TimeSpan NextRecoverySpan() const override { return _nextRecoverySpan; }
    float GetStaminaNormalize() const override;
    int LimitStamina() const { return _limitStamina; }
    int RecoverIntervalSec() const { return _recoverIntervalSec; }

protected:
    void OnInjected() override;

private:
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    int _maxStamina = 0;
    int _limitStamina = 0;
    int _recoverIntervalSec = 0;
    double _staminaValue = 0;
    TimeSpan _nextRecoverySpan;
};

// The window in which stamina is bought, or had for nothing once a day.
class StaminaRecoverUseCase final : public Object {
public:
    struct Diamonds {
        int64_t Free = 0;
        int64_t Paid = 0;
    };

    int GetCurrentStamina() const { return _staminaGetter->CurrentStamina(); }
    Diamonds GetCurrentDiamond() const;
    int GetStaminaRecover() const;  // by one recovery
    int GetStaminaMaxValue() const;
    int GetPaidStaminaRecoveryCountToday() const;
    bool GetFreeStaminaRecoveryFlag() const;
    // For the caller to store.
    Task<data::UserParameter> StaminaRecovery(data::EnumRecoveryType recoveryType, CancellationToken token);

    int GetInviteShowTimes() const;  // today
    void SaveAndCountUpInviteShowTimes();

private:
    Inject<data::MstConst> _mstConst;
    Inject<data::IStaminaGetter> _staminaGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<ShowInviteDataStorageController> _sendInviteDataStorageController;
};

class StaminaUpdateNotifier final : public Object {
public:
    Event<> OnStaminaUpdated;
    void NotifyStaminaUpdated() { OnStaminaUpdated.Raise(); }
};

}  // namespace game::usecases
