#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "platform/object/Object.h"

namespace platform {

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct LogEntry {
    LogType type = LogType::Log;
    std::string format;  // empty for an exception
    // For "{0}", "{1}" in the format; without any the format is the text as it is.
    std::vector<std::string> args;
    std::exception_ptr exception;

    std::string Text() const;  // with the arguments filled in; of an exception, its type and message
};

// Takes every entry at the moment it is logged, on any thread.
class ILogHandler {
public:
    virtual ~ILogHandler() = default;
    virtual void Handle(LogEntry entry) = 0;
};

// The program's log, for any thread. An error or an exception ends in a dialog and a restart of the game, so
// what the program recovered from is a warning.
class Log {
public:
    static void Info(std::string text) { Write({LogType::Log, std::move(text), {}, nullptr}); }
    static void Warning(std::string text) { Write({LogType::Warning, std::move(text), {}, nullptr}); }
    static void Error(std::string text) { Write({LogType::Error, std::move(text), {}, nullptr}); }
    static void Exception(std::exception_ptr error) { Write({LogType::Exception, {}, {}, std::move(error)}); }
    static void Write(LogEntry entry);

    // The default handler prints to the standard error stream and queues for the listeners below.
    static Ref<ILogHandler> DefaultHandler();
    static Ref<ILogHandler> Handler();
    static void SetHandler(Ref<ILogHandler> handler);  // none restores the default one

    // Asked on the main thread once a frame, the newest first, until one returns true and so takes the entry.
    using Listener = std::function<bool(const LogEntry&)>;
    static int AddListener(Listener listener);
    static void RemoveListener(int id);
};

// The frame loop's part: gives the listeners what was logged until now.
void DeliverLogEntries();

}  // namespace platform
