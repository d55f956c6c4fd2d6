#pragma once

#include <atomic>
#include <cstdio>

#include "platform/log/Log.h"
#include "platform/object/Implements.h"

// The log of a program that people ask something: it says what is wrong, and nothing else.
class QuietLog final : public platform::Object, public platform::Implements<platform::ILogHandler> {
public:
    explicit QuietLog(bool tellsWarnings) : _tellsWarnings(tellsWarnings) {}

    void Handle(platform::LogEntry entry) override {
        if (entry.type == platform::LogType::Log) return;
        if (entry.type == platform::LogType::Warning && !_tellsWarnings) return;
        std::fprintf(stderr, "%s\n", entry.Text().c_str());
        _hasTold = true;
    }
    bool HasTold() const { return _hasTold; }

private:
    const bool _tellsWarnings;
    std::atomic<bool> _hasTold = false;
};
