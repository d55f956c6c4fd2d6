/*
 * Writes the sound engine's log lines with a coloured tag in front, and gives its parts a one-way
 * flag for their end: Refuses guards later calls, End sets the flag.
 */
#include "ui/audio/engine/ApplicationLog.h"

#include <utility>

#include "platform/log/Log.h"

namespace game::ui {

static constexpr const char* c_alreadyDisposed = "already disposed";

static std::string Marked(std::string_view colour, std::string_view tag, std::string message) {
    // Without a tag the message stays as it is, with no empty brackets before it.
    if (tag.empty()) return message;
    return "<color=" + std::string(colour) + ">[" + std::string(tag) + "]</color> " + message;
}

void ApplicationLog::Log(std::string_view tag, std::string message) {
    platform::Log::Info(Marked("green", tag, std::move(message)));
}
void ApplicationLog::LogWarning(std::string_view tag, std::string message) {
    platform::Log::Warning(Marked("yellow", tag, std::move(message)));
}
void ApplicationLog::LogError(std::string_view tag, std::string message) {
    platform::Log::Error(Marked("red", tag, std::move(message)));
}

bool EndingAudioPart::Refuses() const {
    if (_isEnded) ApplicationLog::LogError(_tag, c_alreadyDisposed);
    return _isEnded;
}
bool EndingAudioPart::End() {
    if (_isEnded) ApplicationLog::LogWarning(_tag, c_alreadyDisposed);
    // The flag is set and its old value returned in one step, so only the first call gives true.
    return !std::exchange(_isEnded, true);
}

}  // namespace game::ui
