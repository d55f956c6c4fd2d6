#include "app/services/ServerTimeProvider.h"

#include "platform/device/Application.h"
#include "platform/template/Template.h"
#include "remote/account/GameRemoteLogic.h"

namespace game::app {

static const ComponentType<ServerTimeProvider> s_serverTimeProvider;

Task<> ApplicationResumeDetector::StartDetection(std::function<void()> onResume, CancellationToken token) {
    bool hadFocus = Application::HasFocus();
    while (!token.IsCancellationRequested()) {
        co_await wait::Yield(LoopTiming::Update, token);
        const bool hasFocus = Application::HasFocus();
        if (hasFocus && !std::exchange(hadFocus, hasFocus) && onResume) onResume();
        hadFocus = hasFocus;
    }
}

DateTimeOffset ServerTimeProvider::TimeOffset() const {
    return _dateTimeOffsetProvider ? _dateTimeOffsetProvider->Now() : DateTimeOffset::UtcNow();
}

void ServerTimeProvider::Initialize(const DateTimeOffset& serverTime) {
    const bool isWatching = static_cast<bool>(_dateTimeOffsetProvider);  // since an earlier login
    _dateTimeOffsetProvider = New<services::UtcCalibrationDateTimeOffsetProvider>();
    if (!isWatching) {
        AsyncFlow::Run(
            _applicationResumeDetector->StartDetection([this] { GetServerTime(); }, GetCancellationToken()));
    }
    Setup(serverTime);
}

void ServerTimeProvider::Setup(const DateTimeOffset& serverTime) {
    _dateTimeOffsetProvider->Calibration(serverTime.ToUnixTimeMilliseconds());
    _isValid = true;
}

void ServerTimeProvider::GetServerTime() {
    AsyncFlow::CancellableTaskRun(_apiCancellationTokenSource,
                                  [self = Ptr<ServerTimeProvider>(this)](CancellationToken token) {
                                      return self->RequestGetServerTime(std::move(token));
                                  });
}

// Without a time in the answer, the clock goes on as it does.
Task<> ServerTimeProvider::RequestGetServerTime(CancellationToken token) {
    try {
        const auto answer = co_await _gameRemoteLogic->GetServerTime(token);
        const bool hasTime = answer.ServerTime != DateTime();
        if (hasTime && !token.IsCancellationRequested() && _dateTimeOffsetProvider)
            Setup(DateTimeOffset(answer.ServerTime, TimeSpan()));
    } catch (const std::exception&) {
    }
}

void ServerTimeProvider::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _apiCancellationTokenSource.Cancel();
    _dateTimeOffsetProvider = nullptr;
}

}  // namespace game::app
