#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "platform/thread/Thread.h"

namespace game {

// Jobs that wait for their turn, first come first served. Any thread may add one.
class TaskManager {
public:
    class Task;
    using Job = std::shared_ptr<Task>;
    using CallBack = std::function<void(Task&)>;

    TaskManager() = default;
    TaskManager(const TaskManager&) = delete;

    bool AddTask(Job task);  // false when nothing will run it
    // Runs the oldest job here, if there is one. One that isn't finished goes to the end of the queue.
    void TaskProcess();
    // Adds the callback as a job and blocks until somebody has run it.
    bool WaitTaskCallback(CallBack callBack);
    int GetTaskCount() const;  // the one that runs doesn't count

    // Takes jobs, as it does from the beginning, or refuses them. What was left in the queue ends as failed,
    // so that nobody waits for it forever.
    void Open();
    void Close();

protected:
    void WaitForTask();  // or for the end of taking jobs
    bool IsOpen() const;

private:
    mutable std::mutex _lock;
    std::condition_variable _changed;
    std::deque<Job> _taskQueue;
    bool _isOpen = true;
};

// A short piece of work for another thread. It gets values and gives values back.
class TaskManager::Task {
public:
    explicit Task(CallBack callBack = nullptr) : _callBack(std::move(callBack)) {}
    Task(const Task&) = delete;
    virtual ~Task() = default;

    bool IsCompleted() const { return _isCompleted; }
    bool IsFailed() const { return _isFailed; }  // the work threw, or was never begun
    void WaitForCompletion();
    // Returns as soon as the job completes. When it has already, this is a plain pause.
    bool WaitForCompletion(int timeoutMillisec);

    // One attempt, with the callback after it, on the same thread. False when the work wants another one.
    // Failures are logged and end the job.
    bool Run();
    void SetComplete(bool value = true);
    void Fail();

protected:
    virtual bool Process() { return true; }  // false to be called again later

private:
    CallBack _callBack;
    std::mutex _lock;
    std::condition_variable _completed;
    std::atomic<bool> _isCompleted = false;
    std::atomic<bool> _isFailed = false;
};

// A job that computes a value.
template <class T>
class ValueTask final : public TaskManager::Task {
public:
    using Done = std::function<void(ValueTask&)>;
    explicit ValueTask(std::function<std::optional<T>()> work, Done callBack = nullptr)
        : Task(Untyped(std::move(callBack))), _work(std::move(work)) {}

    // To be read once the job is completed; none when there was no result.
    const std::optional<T>& Result() const { return _result; }
    bool IsSucceeded() const { return IsCompleted() && _result; }

protected:
    bool Process() override {
        _result = _work();
        return true;
    }

private:
    static TaskManager::CallBack Untyped(Done callBack) {
        if (!callBack) return nullptr;
        return [callBack = std::move(callBack)](Task& task) { callBack(static_cast<ValueTask&>(task)); };
    }

    std::function<std::optional<T>()> _work;
    std::optional<T> _result;
};

// A worker thread with a queue of its own. Its end waits for the job that runs.
class ThreadManager final : public TaskManager {
public:
    explicit ThreadManager(const std::string& name, ThreadPriority priority = ThreadPriority::BelowNormal);
    ~ThreadManager() { EndThread(); }

    void EndThread();
    bool IsCurrentWorkerThread() const { return _thread.IsCurrent(); }

    // On the process's shared workers.
    static void AddThreadPoolTask(Job task);
    static void AddThreadPoolTask(const std::vector<Job>& tasks);
    static void AddThreadPoolAction(std::function<void()> action);
    static void AddThreadPoolAction(const std::vector<std::function<void()>>& actions);

private:
    void Work();

    Thread _thread;
};

}  // namespace game
