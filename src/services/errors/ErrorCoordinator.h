#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>

#include "framework/Platform.h"
#include "platform/log/CallStack.h"
#include "platform/log/Log.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"

// The road by which failures that nobody catches reach those who know what to do about them.
namespace game::services {

// An entry of the log that waits for its frame.
struct LogInfo {
    platform::LogType LogType = platform::LogType::Log;
    CallStack Caller;
    std::exception_ptr Exception;
    std::string Format;  // empty for an exception
    std::vector<std::string> Args;

    // Of a message where it was logged, of an exception its type and message.
    std::string StackTrace() const;
    std::string Text() const;  // with the arguments filled in
};
using ILogInfo = LogInfo;

// Each operation returns true when it has taken the entry; the next handler is asked otherwise.
struct IErrorHandler : Implements<IDisposable> {
    virtual bool OnLogMessage(const ILogInfo& info) = 0;
    virtual bool OnLogErrorMessage(const ILogInfo& info) = 0;
    virtual bool OnLogException(const ILogInfo& info) = 0;
};

struct ICustomLogHandler : Implements<ILogHandler, IDisposable> {
    virtual void Initialize(Ref<ILogHandler> defaultHandler) = 0;
    virtual void AddHandler(Ref<IErrorHandler> handler) = 0;
};

struct IErrorCoordinator : Implements<IDisposable> {
    virtual bool Initialize() = 0;
    virtual void AddHandler(Ref<IErrorHandler> handler) = 0;  // asked before the ones that are there
};

class LogDispatcher;

// Queues all that is logged, on any thread. Once it is in place, remarks are printed only in development
// builds; what went wrong always is.
class DefaultErrorLogHandler final : public Object, public Implements<ICustomLogHandler> {
public:
    ~DefaultErrorLogHandler() override;

    void Initialize(Ref<ILogHandler> defaultHandler) override;
    void AddHandler(Ref<IErrorHandler> handler) override;
    void Handle(LogEntry entry) override;
    void Dispose() override;

    // The next entry that somebody has to hear of, if it comes soon. Messages and warnings in front of it go.
    std::optional<LogInfo> TakeNext();

private:
    friend class LogDispatcher;
    void Dispatch(const LogInfo& info) const;

    std::mutex _lock;
    std::deque<LogInfo> _logInfos;
    std::vector<Ref<IErrorHandler>> _errorHandlers;  // the first is asked first
    Ptr<LogDispatcher> _logDispatcher;
    Ref<ILogHandler> _defaultHandler;
    bool _isDisposed = false;
};

// Gives the handlers one entry a frame.
class LogDispatcher final : public Component {
public:
    void Setup(Ptr<DefaultErrorLogHandler> source) { _source = std::move(source); }

protected:
    void OnUpdate() override;

private:
    Ptr<DefaultErrorLogHandler> _source;
};

// Failures of work that nobody awaits come to the log by themselves, cancellations never do.
class DefaultErrorCoordinator final : public Object, public Implements<IErrorCoordinator> {
public:
    explicit DefaultErrorCoordinator(Ref<IErrorHandler> errorHandler);
    DefaultErrorCoordinator(Ref<ICustomLogHandler> logHandler, Ref<IErrorHandler> errorHandler);
    ~DefaultErrorCoordinator() override;

    bool Initialize() override;  // false when the log belongs to somebody else already
    void AddHandler(Ref<IErrorHandler> handler) override { _logHandler->AddHandler(std::move(handler)); }
    void Dispose() override;

private:
    Ref<ICustomLogHandler> _logHandler;
    bool _isInstalled = false;
    bool _isDisposed = false;
};

}  // namespace game::services
