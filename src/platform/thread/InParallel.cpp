/*
 * Shares out the indices of one job between the calling thread and a few detached helpers, each
 * taking the next index from an atomic counter until none is left. The job lives on the caller's
 * stack, so Run may return only after the helpers that joined have left it. When the helpers
 * already have a job, as with a call from inside shared work, the caller does its own alone.
 */
#include "platform/thread/InParallel.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace platform {

namespace {

struct Job {
    int count;
    void (*work)(void*, int);
    void* context;
    std::atomic<int> next = 0;

    void Run() {
        // Each thread goes one index too far before it stops: with a count of 3 and two threads,
        // next ends at 5.
        for (int i = next++; i < count; i = next++) work(context, i);
    }
};

class Helpers {
public:
    static Helpers& Instance() {
        static auto* helpers = new Helpers;  // its threads may outlive every static object
        return *helpers;
    }

    // False when others have the helpers.
    bool Run(Job& job) {
        std::unique_lock guard(_lock);
        if (_job) return false;
        _job = &job;
        guard.unlock();
        _begun.notify_all();
        job.Run();
        guard.lock();
        _job = nullptr;  // nobody else joins
        _left.wait(guard, [this] { return _busy == 0; });
        return true;
    }

private:
    // More would wait for the memory.
    static constexpr int c_mostHelpers = 5;

    Helpers() {
        const int count = std::min(int(std::thread::hardware_concurrency()) - 1, c_mostHelpers);
        for (int i = 0; i < count; ++i) std::thread(&Helpers::Loop, this).detach();
    }

    void Loop() {
        std::unique_lock guard(_lock);
        while (true) {
            // A helper that wakes late, with all indices taken, stays out.
            _begun.wait(guard, [this] { return _job && _job->next < _job->count; });
            Job& job = *_job;
            ++_busy;
            guard.unlock();
            job.Run();
            guard.lock();
            if (--_busy == 0) _left.notify_one();
        }
    }

    std::mutex _lock;
    std::condition_variable _begun, _left;
    Job* _job = nullptr;
    int _busy = 0;
};

}  // namespace

void detail::RunInParallel(int count, void (*work)(void* context, int index), void* context) {
    Job job{count, work, context};
    if (count < 2 || !Helpers::Instance().Run(job)) job.Run();
}

}  // namespace platform
