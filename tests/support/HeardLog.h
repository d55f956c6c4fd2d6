#pragma once

#include <string>

#include "platform/log/Log.h"
#include "platform/object/Implements.h"

namespace test {

// Writes down what is logged, a line each.
class HeardLog final : public platform::Object, public platform::Implements<platform::ILogHandler> {
public:
    explicit HeardLog(std::string& heard) : _heard(heard) {}
    void Handle(platform::LogEntry entry) override { _heard += entry.Text() + "\n"; }

private:
    std::string& _heard;
};

}  // namespace test
