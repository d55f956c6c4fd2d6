#pragma once

#include "data/master/GameDay.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Inject.h"
#include "services/device/SystemTime.h"
#include "usecases/login/LoginSequencer.h"

namespace game::remote {
class GameRemoteLogic;
}

namespace game::app {

struct IApplicationResumeDetector {
    virtual ~IApplicationResumeDetector() = default;
    // Calls each time the player comes back to the program, until the token ends it.
    virtual Task<> StartDetection(std::function<void()> onResume, CancellationToken token) = 0;
};
class ApplicationResumeDetector final : public Object, public Implements<IApplicationResumeDetector> {
public:
    Task<> StartDetection(std::function<void()> onResume, CancellationToken token) override;
};

struct IDebugServerTimeProvider {
    virtual ~IDebugServerTimeProvider() = default;
    virtual void Debug_GetServerTime() = 0;
};

// The game's clock: the server's since the login, asked for again whenever the player comes back. Before
// that, the device's.
class ServerTimeProvider final
    : public Implements<CancellationComponent, net::ITimeProvider, usecases::ILoginCompleteDelegate,
                        IDebugServerTimeProvider, data::IGameDay> {
public:
    bool IsValid() const override { return _isValid; }
    DateTime Time() const override { return TimeOffset().UtcDateTime(); }
    DateTimeOffset TimeOffset() const override;
    bool IsOver() const override { return _isValid && TimeOffset() >= data::EndOfDay(_loginAt); }

    void OnLoginComplete(const DateTimeOffset& serverTime) override {
        _loginAt = serverTime;
        Initialize(serverTime);
    }
    void Debug_GetServerTime() override { GetServerTime(); }

protected:
    void OnDestroyed() override;

private:
    void Initialize(const DateTimeOffset& serverTime);
    void Setup(const DateTimeOffset& serverTime);
    void GetServerTime();  // the latest question wins
    Task<> RequestGetServerTime(CancellationToken token);

    Inject<IApplicationResumeDetector> _applicationResumeDetector;
    Inject<remote::GameRemoteLogic> _gameRemoteLogic;
    AsyncFlow::CancellableTaskTokenSource _apiCancellationTokenSource;
    bool _isValid = false;
    DateTimeOffset _loginAt;
    Ref<services::ICalibrationDateTimeOffsetProvider> _dateTimeOffsetProvider;  // none before the login
};

}  // namespace game::app
