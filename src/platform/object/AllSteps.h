#pragma once

#include <exception>

namespace platform {

// Runs several steps, each whatever happened to the others; the first failure passes on when all have run.
class AllSteps {
public:
    template <class F>
    void Run(F&& step) {
        try {
            step();
        } catch (...) {
            if (!_failure) _failure = std::current_exception();
        }
    }
    void PassOnFailure() const {
        if (_failure) std::rethrow_exception(_failure);
    }

private:
    std::exception_ptr _failure;
};

}  // namespace platform
