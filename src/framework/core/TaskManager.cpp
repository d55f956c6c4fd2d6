#include "framework/core/TaskManager.h"

#include "platform/log/Log.h"
#include "platform/thread/ThreadPool.h"

namespace game {

bool TaskManager::AddTask(Job task) {
    std::lock_guard guard(_lock);
    if (!_isOpen || !task) return false;
    _taskQueue.push_back(std::move(task));
    _changed.notify_one();
    return true;
}

void TaskManager::TaskProcess() {
    Job task;
    {
        std::lock_guard guard(_lock);
        if (_taskQueue.empty()) return;
        task = std::move(_taskQueue.front());
        _taskQueue.pop_front();
    }
    if (task->Run()) return task->SetComplete();
    if (!AddTask(task)) task->Fail();
}

bool TaskManager::WaitTaskCallback(CallBack callBack) {
    const auto task = std::make_shared<Task>(std::move(callBack));
    if (!AddTask(task)) return false;
    task->WaitForCompletion();
    return !task->IsFailed();
}

int TaskManager::GetTaskCount() const {
    std::lock_guard guard(_lock);
    return static_cast<int>(_taskQueue.size());
}

void TaskManager::Open() {
    std::lock_guard guard(_lock);
    _isOpen = true;
}

void TaskManager::Close() {
    std::deque<Job> left;
    {
        std::lock_guard guard(_lock);
        _isOpen = false;
        left.swap(_taskQueue);
        _changed.notify_all();
    }
    for (const auto& task : left) task->Fail();
}

void TaskManager::WaitForTask() {
    std::unique_lock guard(_lock);
    _changed.wait(guard, [this] { return !_isOpen || !_taskQueue.empty(); });
}

bool TaskManager::IsOpen() const {
    std::lock_guard guard(_lock);
    return _isOpen;
}

void TaskManager::Task::WaitForCompletion() {
    std::unique_lock guard(_lock);
    _completed.wait(guard, [this] { return _isCompleted.load(); });
}

bool TaskManager::Task::WaitForCompletion(int timeoutMillisec) {
    std::unique_lock guard(_lock);
    _completed.wait_for(guard, std::chrono::milliseconds(timeoutMillisec));
    return _isCompleted;
}

bool TaskManager::Task::Run() {
    bool isFinished = true;
    bool isProcessed = false;
    try {
        isFinished = Process();
        isProcessed = true;
        if (_callBack) _callBack(*this);
    } catch (...) {
        _isFailed = !isProcessed;
        const auto error = std::current_exception();
        if (!IsCancellation(error)) Log::Exception(error);
    }
    return isFinished;
}

void TaskManager::Task::SetComplete(bool value) {
    std::lock_guard guard(_lock);
    _isCompleted = value;
    _completed.notify_all();
}

void TaskManager::Task::Fail() {
    _isFailed = true;
    SetComplete();
}

ThreadManager::ThreadManager(const std::string& name, ThreadPriority priority)
    : _thread(
          name, [this] { Work(); }, priority) {}

void ThreadManager::Work() {
    while (IsOpen()) {
        WaitForTask();
        TaskProcess();
        std::this_thread::yield();  // a job that isn't finished comes back at once
    }
}

void ThreadManager::EndThread() {
    Close();
    _thread.Join();
}

void ThreadManager::AddThreadPoolTask(Job task) {
    if (!task) return;
    ThreadPool::Run([task = std::move(task)] {
        while (!task->Run()) std::this_thread::yield();
        task->SetComplete();
    });
}
void ThreadManager::AddThreadPoolTask(const std::vector<Job>& tasks) {
    for (const auto& task : tasks) AddThreadPoolTask(task);
}
void ThreadManager::AddThreadPoolAction(std::function<void()> action) { ThreadPool::Run(std::move(action)); }
void ThreadManager::AddThreadPoolAction(const std::vector<std::function<void()>>& actions) {
    for (const auto& action : actions) AddThreadPoolAction(action);
}

}  // namespace game
