#pragma once

#include <chrono>
#include <thread>

#include "platform/task/FrameLoop.h"
#include "platform/task/Task.h"

// The game's time runs as fast as it goes, or as long as something takes.
namespace players {

constexpr float c_frame = 1.0f / 30;

// For what is loaded: by the clock, however much of the game's time that takes.
template <class Condition>
bool WaitFor(Condition isMet) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(3);
    while (!isMet()) {
        if (std::chrono::steady_clock::now() > end) return false;
        platform::FrameLoop::RunFrame(c_frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}

template <class T>
T Await(platform::Task<T> task) {
    while (!task.IsCompleted()) {
        platform::FrameLoop::RunFrame(c_frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return task.GetResult();
}

}  // namespace players
