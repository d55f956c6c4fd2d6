#pragma once
#include <functional>
namespace platform {
struct ThreadPool {
    static void Run(std::function<void()> call);
};
}  // namespace platform
