#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "platform/task/FrameLoop.h"
#include "platform/task/Task.h"
#include "platform/task/Time.h"

namespace test {

// Runs frames until the condition holds; false when the real time is over first.
template <class Condition>
bool RunFramesUntil(Condition isMet, std::chrono::milliseconds longest = std::chrono::seconds(90)) {
    const auto end = std::chrono::steady_clock::now() + longest;
    while (!isMet()) {
        if (std::chrono::steady_clock::now() > end) return false;
        platform::FrameLoop::RunFrame(0.05f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

template <class T>
T Await(platform::Task<T> task) {
    if (!RunFramesUntil([&] { return task.IsCompleted(); }))
        throw std::runtime_error("The task does not end.");
    return task.GetResult();
}

template <class T>
std::exception_ptr FailureOf(platform::Task<T> task) {
    try {
        Await(std::move(task));
    } catch (...) {
        return std::current_exception();
    }
    ADD_FAILURE() << "The task succeeded.";
    return nullptr;
}

}  // namespace test
