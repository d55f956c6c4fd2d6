/*
 * Runs queued work on up to 32 detached threads that take it from the front of one deque. Add
 * starts a thread when more work is queued than threads are idle, else it wakes one; threads stay
 * until the process exits. At exit a handler set by the first use stops the loops, leaves what is
 * still queued and waits up to two seconds for the rest.
 */
#include "platform/thread/ThreadPool.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/log/Log.h"

namespace platform {

namespace {

class Workers {
public:
    Workers() {
        std::atexit([] { AllWorkers().Stop(); });
    }
    static Workers& AllWorkers() {
        static auto* workers = new Workers;  // threads may outlive every static object
        return *workers;
    }

    void Add(std::function<void()> work) {
        std::lock_guard guard(_lock);
        if (_isStopping) return;
        _work.push_back(std::move(work));
        // A thread that was woken but has not run yet still counts as idle, and its work as
        // queued: with two idle and three queued, one more starts.
        if (_work.size() > _idle && _threads < c_mostThreads) {
            // The new thread needs the lock first, so it is counted before its loop begins.
            std::thread(&Workers::Loop, this).detach();
            ++_threads;
        } else {
            _changed.notify_one();
        }
    }

    bool IsBusy() {
        std::lock_guard guard(_lock);
        return !_work.empty() || _idle < _threads;
    }

private:
    // Blocking work (files, waiting for the main thread) must not starve the rest.
    static constexpr size_t c_mostThreads = 32;

    void Loop() {
        std::unique_lock guard(_lock);
        while (true) {
            ++_idle;
            _changed.wait(guard, [this] { return _isStopping || !_work.empty(); });
            --_idle;
            if (_isStopping) break;
            auto work = std::move(_work.front());
            _work.pop_front();
            guard.unlock();
            try {
                work();
            } catch (...) {
                Log::Exception(std::current_exception());
            }
            // Released without the lock, since a destructor among the captures may call Add.
            work = nullptr;
            guard.lock();
        }
        --_threads;
        _ended.notify_all();
    }

    // Lets running work end before static objects go, but never hangs on work that waits for the main thread.
    void Stop() {
        std::unique_lock guard(_lock);
        _isStopping = true;
        _changed.notify_all();
        _ended.wait_for(guard, std::chrono::seconds(2), [this] { return _threads == 0; });
    }

    std::mutex _lock;
    std::condition_variable _changed;
    std::condition_variable _ended;
    std::deque<std::function<void()>> _work;
    size_t _idle = 0;
    size_t _threads = 0;
    bool _isStopping = false;
};

}  // namespace

void ThreadPool::Run(std::function<void()> work) {
    if (work) Workers::AllWorkers().Add(std::move(work));
}

bool ThreadPool::IsBusy() { return Workers::AllWorkers().IsBusy(); }

}  // namespace platform
