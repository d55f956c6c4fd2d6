#pragma once

#include <string>
#include <string_view>

namespace game::ui {

// Lines of the sound engine, marked with the part that writes them.
class ApplicationLog {
public:
    static void Log(std::string_view tag, std::string message);
    static void LogWarning(std::string_view tag, std::string message);
    static void LogError(std::string_view tag, std::string message);
};

// A part of the engine that says so when it is used after its end, and does nothing.
class EndingAudioPart {
protected:
    explicit EndingAudioPart(const char* tag) : _tag(tag) {}
    ~EndingAudioPart() = default;

    bool IsEnded() const { return _isEnded; }
    bool Refuses() const;  // true, with a line in the log, after the end
    bool End();            // false when it has ended already

private:
    const char* _tag;
    bool _isEnded = false;
};

}  // namespace game::ui
