#pragma once

#include <atomic>
#include <cstdio>
#include <deque>
#include <mutex>
#include <string>
#include <utility>

#include "platform/log/Log.h"
#include "platform/object/Implements.h"

// The log of a program that people ask something: it says what is wrong, and nothing else. Warnings that it
// keeps to itself are told with the error that follows them.
class QuietLog final : public platform::Object, public platform::Implements<platform::ILogHandler> {
public:
    explicit QuietLog(bool tellsWarnings) : _tellsWarnings(tellsWarnings) {}

    void Handle(platform::LogEntry entry) override {
        if (entry.type == platform::LogType::Log) return;
        std::lock_guard guard(_lock);
        if (entry.type == platform::LogType::Warning && !_tellsWarnings) {
            _latest.push_back(entry.Text());
            if (_latest.size() > c_mostWarnings) _latest.pop_front();
            return;
        }
        for (const auto& warning : std::exchange(_latest, {}))
            std::fprintf(stderr, "(before) %s\n", warning.c_str());
        std::fprintf(stderr, "%s\n", entry.Text().c_str());
        _hasTold = true;
    }
    bool HasTold() const { return _hasTold; }

private:
    static constexpr size_t c_mostWarnings = 5;

    const bool _tellsWarnings;
    std::mutex _lock;
    std::deque<std::string> _latest;  // warnings
    std::atomic<bool> _hasTold = false;
};
