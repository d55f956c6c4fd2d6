#pragma once

#include "data/records/User.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Inject.h"
#include "platform/object/Event.h"

namespace game::data {

// How many quick digs the player may still do.
class UserQuickDigs final : public Object {
public:
    void Initialize(std::optional<UserQuickDig> quickDig) { Update(quickDig.value_or(UserQuickDig())); }
    void Update(std::optional<UserQuickDig> quickDig);  // tells observers at once; none changes nothing
    const UserQuickDig& Get() const { return _userQuickDig; }

    int GetStaminaQuickDigCount() const { return IsOfToday() ? _userQuickDig.StaminaQuickDigCount : 0; }
    int GetAdQuickDigCount() const { return IsOfToday() ? _userQuickDig.AdQuickDigCount : 0; }
    int GetAdQuickDigMaxCount() const { return _userQuickDig.AdQuickDigMaxCount; }
    DateTimeOffset GetUnlimitedQuickDigEndAt() const;  // long ago when there never was such a period
    bool IsUnlimitedQuickDigActive() const {
        return GetUnlimitedQuickDigEndAt() > _timeProvider->TimeOffset();
    }
    bool CanExecuteAdQuickDig() const { return GetAdQuickDigCount() < GetAdQuickDigMaxCount(); }
    Subscription Subscribe(std::function<void()> handler) {
        return _onDataChanged.Subscribe(std::move(handler));
    }

private:
    bool IsOfToday() const;  // each day of the game begins anew, also when the program runs on

    Inject<net::ITimeProvider> _timeProvider;
    UserQuickDig _userQuickDig;
    mutable std::optional<DateTimeOffset> _toldAt;  // none until the clock has the server's time
    Event<> _onDataChanged;
};

}  // namespace game::data
