#include "framework/core/DebugLog.h"

#include "framework/async/ExceptionHelper.h"
#include "platform/log/Log.h"

namespace game {

void DebugLog::Print(Severity severity, std::string_view channel, std::string_view message) {
    constexpr LogType c_types[] = {LogType::Log, LogType::Warning, LogType::Error, LogType::Error};
    auto text = channel.empty() ? std::string(message) : Format("[{0}] {1}", channel, message);
    Log::Write({c_types[static_cast<int>(severity)], std::move(text), {}, nullptr});
}

void DebugLog::PrintException(std::string_view channel, const std::exception_ptr& exception) {
    if (!exception || !ExceptionHelper::IsFatalException(exception)) return;
    Print(Severity::Exception, channel, TypeNameOf(exception) + ": " + MessageOf(exception));
}

}  // namespace game
