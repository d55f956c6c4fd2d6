/*
 * Queues calls for the main thread under a lock and runs them outside it, swapped into a local
 * list, so that a call may post another for the next run; pool work gets a detached thread each
 * time.
 */
#include <mutex>
#include <thread>
#include <vector>
#include "platform/thread/MainThread.h"
#include "platform/thread/ThreadPool.h"
namespace platform {
static const std::thread::id s_main = std::this_thread::get_id();
static std::mutex s_lock;
static std::vector<std::function<void()>> s_calls;
bool IsMainThread() { return std::this_thread::get_id() == s_main; }
void PostToMain(std::function<void()> call) {
    std::lock_guard g(s_lock);
    s_calls.push_back(std::move(call));
}
void RunPostedCalls() {
    std::vector<std::function<void()>> c;
    {
        std::lock_guard g(s_lock);
        c.swap(s_calls);
    }
    for (auto& f : c) f();
}
void ThreadPool::Run(std::function<void()> call) { std::thread(std::move(call)).detach(); }
}  // namespace platform
