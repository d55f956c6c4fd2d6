#pragma once

#include <exception>
#include <optional>

#include "net/http/DeserializerRegistry.h"

namespace game::net {

ENUM(APIResultType, Succeeded = 0, Error = -1, Cancel = -2);
ENUM(APIErrorType, None, Exception, NoInitialized, InvalidMethod, InvalidGameAPI, RequestFailed, UserError);

// What a call of the game's server gives. On the way from the server it is always a success: failures are
// exceptions.
template <class T>
struct APIResult {
    APIResultType ResultType = APIResultType::Succeeded;
    T ResultData{};
    std::exception_ptr Exception;
    APIErrorType ErrorType = APIErrorType::None;

    bool IsSucceeded() const { return ResultType == APIResultType::Succeeded; }
    bool IsError() const { return ResultType == APIResultType::Error; }

    static APIResult CreateSucceeded(T resultData) { return {.ResultData = std::move(resultData)}; }
    static APIResult CreateSucceededWithUserError(std::exception_ptr exception) {
        return {.Exception = std::move(exception), .ErrorType = APIErrorType::UserError};
    }
    static APIResult CreateError(std::exception_ptr exception) {
        return {.ResultType = APIResultType::Error,
                .Exception = std::move(exception),
                .ErrorType = APIErrorType::Exception};
    }
    static APIResult CreateError(APIErrorType type) {
        return {.ResultType = APIResultType::Error, .ErrorType = type};
    }
    static APIResult CreateCancel() { return {.ResultType = APIResultType::Cancel}; }

    // The data of a success. Anything else throws.
    T Take() && {
        if (ResultType == APIResultType::Cancel) throw OperationCanceledException();
        if (!IsSucceeded()) throw NotImplementedException("API not in success");
        return std::move(ResultData);
    }
    // The same outcome with what the function makes of the data. A cancellation stays one; an error throws.
    template <class F>
    auto Convert(F&& convert) const -> APIResult<std::decay_t<decltype(convert(ResultData))>> {
        using Result = APIResult<std::decay_t<decltype(convert(ResultData))>>;
        if (ResultType == APIResultType::Cancel) return Result::CreateCancel();
        if (!IsSucceeded()) throw NotImplementedException("API not in success");
        return Result::CreateSucceeded(convert(ResultData));
    }
};

// Where the answer to one request arrives. It outlives whoever waits for it.
class IAPIResultStorage : public Object {
public:
    explicit IAPIResultStorage(ResponseTarget target) : _target(target) {}

    const ResponseTarget& Target() const { return _target; }
    bool IsCompleted() const { return _isCompleted; }
    void Complete() { _isCompleted = true; }

private:
    ResponseTarget _target;
    bool _isCompleted = false;
};

template <class T>
class APIResultStorage final : public IAPIResultStorage {
public:
    APIResultStorage() : IAPIResultStorage(ResponseTarget(_record)) {}
    APIResult<T> TakeResult() { return APIResult<T>::CreateSucceeded(std::move(_record)); }

private:
    T _record{};
};

}  // namespace game::net
