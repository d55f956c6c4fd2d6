#pragma once

#include <exception>
#include <vector>

#include "net/http/HttpTypes.h"
#include "platform/object/Implements.h"

namespace game::net {

ENUM(RequestAutoRetryStatuses,
     None,   // handle the outcome
     Wait,   // ask again next frame
     Invoke  // send again now
);

// Decides for one request, each frame after an attempt has ended, whether to send it again. The status is the
// response's, or one that stands for the missing response.
struct IRequestAutoRetryProtocol {
    virtual ~IRequestAutoRetryProtocol() = default;
    virtual RequestAutoRetryStatuses Handle(HTTPStatusCodes currentStatusCode,
                                            std::exception_ptr exception) = 0;
    virtual void Reset() = 0;
};

struct IRequestAutoRetryProtocolFactory {
    virtual ~IRequestAutoRetryProtocolFactory() = default;
    virtual Ref<IRequestAutoRetryProtocol> Create() = 0;
};

// Recognises one kind of failure that is worth another attempt.
struct IRequestAutoRetryCondition {
    virtual ~IRequestAutoRetryCondition() = default;
    virtual bool Match(HTTPStatusCodes statusCode, std::exception_ptr exception) = 0;
    virtual int GetRetryStandbySeconds(int retryCount) = 0;
};

// Waits for the base time, doubled with every retry.
class DoublingAutoRetryCondition : public Object, public Implements<IRequestAutoRetryCondition> {
public:
    explicit DoublingAutoRetryCondition(int baseWaitSeconds) : _baseWaitSeconds(baseWaitSeconds) {}
    int GetRetryStandbySeconds(int retryCount) final;

private:
    int _baseWaitSeconds;
};

// The server asks for another attempt, or could not be reached in time.
class DefaultRequestAutoRetryServerErrorCondition final : public DoublingAutoRetryCondition {
public:
    using DoublingAutoRetryCondition::DoublingAutoRetryCondition;
    bool Match(HTTPStatusCodes statusCode, std::exception_ptr exception) override;
};

class DefaultRequestAutoRetrySocketExceptionCondition final : public DoublingAutoRetryCondition {
public:
    using DoublingAutoRetryCondition::DoublingAutoRetryCondition;
    bool Match(HTTPStatusCodes statusCode, std::exception_ptr exception) override;
};

// Measures the wait that one condition asks for.
class RequestAutoRetryInspector {
public:
    explicit RequestAutoRetryInspector(Ref<IRequestAutoRetryCondition> condition)
        : _condition(std::move(condition)) {}

    bool Match(HTTPStatusCodes statusCode, const std::exception_ptr& exception) const {
        return _condition->Match(statusCode, exception);
    }
    RequestAutoRetryStatuses Handle(HTTPStatusCodes currentStatusCode, const std::exception_ptr& exception,
                                    int retryCount);
    void Reset();

private:
    Ref<IRequestAutoRetryCondition> _condition;
    std::optional<double> _waitingSince;  // real time
};

// Takes the first condition that matches, and gives up after so many retries in all.
class DefaultRequestAutoRetryProtocol final : public Object, public Implements<IRequestAutoRetryProtocol> {
public:
    DefaultRequestAutoRetryProtocol(std::vector<Ref<IRequestAutoRetryCondition>> retryConditions,
                                    int maxRetryCount);

    RequestAutoRetryStatuses Handle(HTTPStatusCodes currentStatusCode, std::exception_ptr exception) override;
    void Reset() override;

private:
    std::vector<RequestAutoRetryInspector> _retryInspectors;
    int _maxRetryCount;
    int _retryCount = 0;
    RequestAutoRetryInspector* _currentInspector = nullptr;
};

// Five retries after 1, 2, 4, 8 and 16 seconds.
class DefaultRequestAutoRetryProtocolFactory final : public Object,
                                                     public Implements<IRequestAutoRetryProtocolFactory> {
public:
    Ref<IRequestAutoRetryProtocol> Create() override;
};

}  // namespace game::net
