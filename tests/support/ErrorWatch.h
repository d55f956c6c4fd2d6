#pragma once

#include <source_location>
#include <string>
#include <vector>

#include "platform/object/Object.h"

namespace test {

// While it lives, an error or an exception in the log fails the test, with the place where it was thrown: in
// the game it would end in a dialog and a restart.
class ErrorWatch {
public:
    using Line = std::source_location;

    ErrorWatch();
    ~ErrorWatch();  // expected errors that did not come fail the test too
    ErrorWatch(const ErrorWatch&) = delete;

    void Expect(std::string mention, Line line = Line::current());

private:
    class Handler;

    platform::Ref<Handler> _handler;
};

// Where the exception was thrown, as lines "FILE:LINE function", the innermost first.
std::vector<std::string> StackOf(const std::exception_ptr& error);

}  // namespace test
