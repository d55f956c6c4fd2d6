#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "platform/log/Log.h"

namespace game::play {

// Whatever a test is about: nobody reads a log that always warns, so the game only warns of what is wrong.
class WarningWatch {
public:
    WarningWatch() : _listener(Log::AddListener([this](const LogEntry& entry) { return Look(entry); })) {}
    ~WarningWatch() { Log::RemoveListener(_listener); }
    WarningWatch(const WarningWatch&) = delete;
    WarningWatch& operator=(const WarningWatch&) = delete;

    // A warning that the test provokes; an empty text is part of each, but of those that are always a fault.
    void Expect(std::string mention) { _expected.push_back(std::move(mention)); }
    // Where nothing may go on for a page that has gone.
    void ExpectTimelyEnds() { std::erase(_expected, c_late); }

private:
    static constexpr const char* c_late = "A task went on too long";

    bool Look(const LogEntry& entry) const {
        if (entry.type != LogType::Warning) return false;
        const auto text = entry.Text();
        const auto isIn = [&](const std::string& mention) { return text.find(mention) != text.npos; };
        const bool isFault = isIn("View has been unloaded once");  // a page came back that nobody opened
        if (isFault || std::ranges::none_of(_expected, isIn))
            ADD_FAILURE() << "A warning was logged. " << text;
        return false;
    }

    std::vector<std::string> _expected{"パースエラが発生",  // the server refuses only what a test tells it to
                                       c_late};             // whoever leaves a screen early may meet it
    const int _listener;
};

}  // namespace game::play
