/*
 * Takes over the log, queues its entries and brings failures to the error handlers from the frame
 * loop. The coordinator installs the log handler, whose Handle fills the queue under a lock from
 * whatever thread logs. The dispatcher component, created by Initialize, takes out at most one
 * entry per update and offers it to the handlers in turn until one takes it. Until then entries
 * only pile up in the queue.
 */
#include "services/errors/ErrorCoordinator.h"

#include "framework/core/DebugLog.h"
#include "platform/scene/EngineScene.h"

namespace game::services {

namespace {

constexpr int c_mostDroppedInAFrame = 100;

}  // namespace

std::string LogInfo::StackTrace() const {
    return Exception ? TypeNameOf(Exception) + ": " + MessageOf(Exception) : Caller.Text();
}

std::string LogInfo::Text() const { return LogEntry{LogType, Format, Args, Exception}.Text(); }

DefaultErrorLogHandler::~DefaultErrorLogHandler() { Dispose(); }

void DefaultErrorLogHandler::Initialize(Ref<ILogHandler> defaultHandler) {
    _defaultHandler = std::move(defaultHandler);
    const auto place = SceneObject::Create("ErrorLogDispatcher");
    _logDispatcher = place->AddComponent<LogDispatcher>();
    _logDispatcher->Setup(Ptr<DefaultErrorLogHandler>(this));
    EngineScene::KeepAcrossLoads(*place);
}

void DefaultErrorLogHandler::AddHandler(Ref<IErrorHandler> handler) {
    for (const auto& known : _errorHandlers) {
        // Compared by identity: a handler added twice keeps its old place and isn't asked twice.
        if (known.Get() == handler.Get()) return;
    }
    _errorHandlers.insert(_errorHandlers.begin(), std::move(handler));
}

void DefaultErrorLogHandler::Handle(LogEntry entry) {
    // Printing comes before the moves below, which empty the entry. A plain message that isn't
    // printed is still queued.
    if (_defaultHandler && (Debug::isDebugBuild || entry.type != LogType::Log))
        _defaultHandler->Handle(entry);
    // Braces initialise from left to right, so the exception is tested before it is moved away.
    // Only entries without one pay for capturing the stack.
    LogInfo info{entry.type, entry.exception ? CallStack() : CallStack::Capture(), std::move(entry.exception),
                 std::move(entry.format), std::move(entry.args)};
    std::lock_guard guard(_lock);
    if (!_isDisposed) _logInfos.push_back(std::move(info));
}

std::optional<LogInfo> DefaultErrorLogHandler::TakeNext() {
    std::lock_guard guard(_lock);
    // The limit bounds how long loggers wait for the lock. With 150 plain messages before an
    // error, the first call drops 100 and returns nothing; the second drops 50 and returns the
    // error.
    for (int dropped = 0; !_logInfos.empty() && dropped < c_mostDroppedInAFrame; ++dropped) {
        LogInfo info = std::move(_logInfos.front());
        _logInfos.pop_front();
        if (info.LogType != LogType::Log && info.LogType != LogType::Warning) return info;
    }
    return std::nullopt;
}

void DefaultErrorLogHandler::Dispatch(const LogInfo& info) const {
    const auto handlers = _errorHandlers;  // one may add another, or end them all
    for (const auto& handler : handlers) {
        // TakeNext has already dropped plain messages and warnings, so the last branch gets the
        // remaining kinds of entry.
        const bool isTaken = info.LogType == LogType::Exception ? handler->OnLogException(info)
                             : info.LogType == LogType::Error   ? handler->OnLogErrorMessage(info)
                                                                : handler->OnLogMessage(info);
        if (isTaken) return;
    }
}

void DefaultErrorLogHandler::Dispose() {
    {
        std::lock_guard guard(_lock);
        // Set under the lock that Handle takes, so nothing is queued after the clearing.
        if (std::exchange(_isDisposed, true)) return;
        _logInfos.clear();
    }
    if (_logDispatcher) Destroy(_logDispatcher->GetSceneObject());
    // Done without the lock, because a handler that logs while it is disposed comes back into
    // Handle, which locks the same mutex.
    for (const auto& handler : std::exchange(_errorHandlers, {})) handler->Dispose();
}

// The handlers work without the lock, so that whoever logs meanwhile never waits for them.
void LogDispatcher::OnUpdate() {
    // Held as a Ref for the whole update, so the source stays alive even if a handler lets go of
    // it during Dispatch.
    const Ref<DefaultErrorLogHandler> source = Ref<DefaultErrorLogHandler>::Share(_source);
    if (!source) return;
    if (const auto info = source->TakeNext()) source->Dispatch(*info);
}

DefaultErrorCoordinator::DefaultErrorCoordinator(Ref<IErrorHandler> errorHandler)
    : DefaultErrorCoordinator(New<DefaultErrorLogHandler>(), std::move(errorHandler)) {}

DefaultErrorCoordinator::DefaultErrorCoordinator(Ref<ICustomLogHandler> logHandler,
                                                 Ref<IErrorHandler> errorHandler)
    : _logHandler(std::move(logHandler)) {
    _logHandler->AddHandler(std::move(errorHandler));
}

DefaultErrorCoordinator::~DefaultErrorCoordinator() { Dispose(); }

bool DefaultErrorCoordinator::Initialize() {
    if (Log::Handler().Get() != Log::DefaultHandler().Get()) return false;
    // Initialised before it is installed, so the first entry already finds the default handler to
    // print through.
    _logHandler->Initialize(Log::DefaultHandler());
    Log::SetHandler(_logHandler);
    _isInstalled = true;
    return true;
}

void DefaultErrorCoordinator::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // After a refused Initialize the log belongs to another handler, which must stay in place.
    if (_isInstalled) Log::SetHandler(nullptr);
    _logHandler->Dispose();
}

}  // namespace game::services
