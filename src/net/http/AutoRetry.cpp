/*
 * Decides, by being asked repeatedly, whether a failed request should wait, be sent again or be
 * given up. The protocol picks the first inspector whose condition matches, and the inspector
 * times the wait. Nothing here sleeps or sends: the caller keeps calling Handle while it says Wait
 * and resends on Invoke. The retry count belongs to the protocol and is shared by its conditions.
 */
#include "net/http/AutoRetry.h"

#include <algorithm>

#include "platform/log/Log.h"
#include "platform/task/Time.h"
#include "platform/text/Format.h"

namespace game::net {

int DoublingAutoRetryCondition::GetRetryStandbySeconds(int retryCount) {
    // Base 1 and count 3 give 8 seconds. The mask keeps the shift below 32, where it would be
    // undefined, and the unsigned type avoids signed overflow.
    return static_cast<int>(static_cast<uint32_t>(_baseWaitSeconds) << (retryCount & 31));
}

bool DefaultRequestAutoRetryServerErrorCondition::Match(HTTPStatusCodes statusCode, std::exception_ptr) {
    return statusCode == HTTPStatusCodes::RetryableError || statusCode == HTTPStatusCodes::ConnectionTimeout;
}

bool DefaultRequestAutoRetrySocketExceptionCondition::Match(HTTPStatusCodes, std::exception_ptr exception) {
    if (!exception) return false;
    try {
        // Only the outermost type counts; a SocketException inside an error of another kind does
        // not match.
        std::rethrow_exception(exception);
    } catch (const SocketException&) {
        return true;
    } catch (const IOException&) {
        return true;
    } catch (...) {
        return false;
    }
}

RequestAutoRetryStatuses RequestAutoRetryInspector::Handle(HTTPStatusCodes currentStatusCode,
                                                           const std::exception_ptr& exception,
                                                           int retryCount) {
    const int standbySeconds = _condition->GetRetryStandbySeconds(retryCount);
    // The first call of a wait starts the clock and logs; later calls only compare the time.
    if (!_waitingSince) {
        _waitingSince = Time::SinceStart();
        if (exception) {
            Log::Info(
                Format("[HTTPLibrary]{0}を受け取ったため{1}秒後に{2}回目の自動リトライ処理が行われます。",
                       TypeNameOf(exception), standbySeconds, retryCount + 1));
        } else {
            Log::Info(
                Format("[HTTPLibrary]ステータスコード{0}を受け取ったため{1}秒後に{2}"
                       "回目の自動リトライ処理が行われます。",
                       static_cast<int>(currentStatusCode), standbySeconds, retryCount + 1));
        }
    }
    const double elapsedSeconds = Time::SinceStart() - *_waitingSince;
    // The wait must be exceeded, so at exactly 1 second of 1 the answer is still Wait.
    if (elapsedSeconds <= standbySeconds) return RequestAutoRetryStatuses::Wait;

    Log::Info(Format("[HTTPLibrary]{0:F1}秒経過したのでリトライ処理を行います。", elapsedSeconds));
    _waitingSince.reset();
    return RequestAutoRetryStatuses::Invoke;
}

void RequestAutoRetryInspector::Reset() {
    _waitingSince.reset();
    Log::Info("[HTTPLibrary]リトライ監視状態をリセットします。");
}

DefaultRequestAutoRetryProtocol::DefaultRequestAutoRetryProtocol(
    std::vector<Ref<IRequestAutoRetryCondition>> retryConditions, int maxRetryCount)
    : _retryInspectors(retryConditions.begin(), retryConditions.end()), _maxRetryCount(maxRetryCount) {}

RequestAutoRetryStatuses DefaultRequestAutoRetryProtocol::Handle(HTTPStatusCodes currentStatusCode,
                                                                 std::exception_ptr exception) {
    if (_retryCount >= _maxRetryCount) return RequestAutoRetryStatuses::None;
    const auto matching =
        std::find_if(_retryInspectors.begin(), _retryInspectors.end(),
                     [&](const auto& inspector) { return inspector.Match(currentStatusCode, exception); });
    if (matching == _retryInspectors.end()) return RequestAutoRetryStatuses::None;

    // The pointer refers into the vector, which must not be resized while it is kept. A change of
    // inspector restarts the wait but keeps the retry count, so after two retries under one
    // condition the next starts with count 2.
    if (&*matching != _currentInspector) {
        Log::Info("[HTTPLibrary]検査条件が変更されたため自動リトライチェック機構をリセットします");
        matching->Reset();
        _currentInspector = &*matching;
    }
    const auto answer = matching->Handle(currentStatusCode, exception, _retryCount);
    // Raised only after Handle has used the old value, so the first wait is worked out with count
    // 0.
    if (answer == RequestAutoRetryStatuses::Invoke) ++_retryCount;
    return answer;
}

// Gives back the full number of retries and drops any wait in progress.
void DefaultRequestAutoRetryProtocol::Reset() {
    for (auto& inspector : _retryInspectors) inspector.Reset();
    _currentInspector = nullptr;
    _retryCount = 0;
}

// The first condition here looks at the status alone, and the second at the exception alone; 5 is
// the retry limit for both together.
Ref<IRequestAutoRetryProtocol> DefaultRequestAutoRetryProtocolFactory::Create() {
    return New<DefaultRequestAutoRetryProtocol>(
        std::vector<Ref<IRequestAutoRetryCondition>>{New<DefaultRequestAutoRetryServerErrorCondition>(1),
                                                     New<DefaultRequestAutoRetrySocketExceptionCondition>(1)},
        5);
}

}  // namespace game::net
