#include "framework/core/JobManager.h"

#include <malloc.h>

#include "framework/bytes/Cryptography.h"
#include "framework/device/PluginInterface.h"
#include "platform/thread/MainThread.h"

namespace game {

void JobManager::Update() { _mainThreadTaskManager.TaskProcess(); }

bool JobManager::WaitMainThreadTaskCallback(TaskManager::CallBack callBack) {
    if (!callBack) return true;
    if (!IsMainThread()) return _mainThreadTaskManager.WaitTaskCallback(std::move(callBack));
    TaskManager::Task task;
    callBack(task);
    return true;
}

int JobManager::ActiveThreadCount() const {
    std::lock_guard guard(_threadLock);
    return static_cast<int>(std::count_if(_threadManagers.begin(), _threadManagers.end(),
                                          [](const auto& worker) { return worker != nullptr; }));
}

// A worker without waiting jobs, else a new one, else the one with the fewest jobs.
std::shared_ptr<ThreadManager> JobManager::GetThreadManager(ThreadType start, int size) {
    std::lock_guard guard(_threadLock);
    std::shared_ptr<ThreadManager>* freeSlot = nullptr;
    std::shared_ptr<ThreadManager> leastLoaded;
    int fewest = 0;
    for (int i = 0; i < size; ++i) {
        auto& slot = _threadManagers[static_cast<size_t>(start) + i];
        if (!slot) {
            if (!freeSlot) freeSlot = &slot;
            continue;
        }
        const int count = slot->GetTaskCount();
        if (count == 0) return slot;
        if (leastLoaded && count >= fewest) continue;
        leastLoaded = slot;
        fewest = count;
    }
    if (!freeSlot) return leastLoaded;
    *freeSlot = std::make_shared<ThreadManager>("Job " + std::to_string(freeSlot - _threadManagers.data()));
    return *freeSlot;
}

bool JobManager::AddProcessThreadTask(TaskManager::Job task) {
    return GetThreadManager(ThreadType::_Start_Process, PROCESS_THREAD_COUNT)->AddTask(std::move(task));
}
bool JobManager::AddIOThreadTask(TaskManager::Job task) {
    return GetThreadManager(ThreadType::_Start_IO, IO_THREAD_COUNT)->AddTask(std::move(task));
}

void JobManager::EndThread() {
    auto ended = decltype(_threadManagers)();
    {
        std::lock_guard guard(_threadLock);
        ended.swap(_threadManagers);
    }
    for (const auto& worker : ended) {
        if (worker) worker->Close();
    }
    _mainThreadTaskManager.Close();  // a worker that waits for the main thread would never end
    for (const auto& worker : ended) {
        if (worker) worker->EndThread();
    }
    _mainThreadTaskManager.Open();
}

JobManager::Added<Bytes> JobManager::AddCreateDataTaskMD5(Bytes data, int offset, int size,
                                                          Done<Bytes> callback) {
    return AddCreateTask<Bytes>(
        [data = std::move(data), offset, size] { return MakeMD5Bytes(data, offset, size); },
        std::move(callback));
}
JobManager::Added<std::string> JobManager::AddCreateDataTaskMD5Text(Bytes data, int size,
                                                                    Done<std::string> callback) {
    return AddCreateTask<std::string>([data = std::move(data), size] { return MakeMD5String(data, size); },
                                      std::move(callback));
}

JobManager::Added<Bytes> JobManager::AddCreateTaskGZInflate(size_t outDataSize, Bytes inData, bool nowrap,
                                                            Done<Bytes> callback) {
    return AddCreateTask<Bytes>(
        [=, data = std::move(inData)] { return PluginInterface::GZInflate(data, outDataSize, nowrap); },
        std::move(callback));
}
JobManager::Added<Bytes> JobManager::AddCreateTaskGZDeflate(size_t outDataSize, Bytes inData, int level,
                                                            Done<Bytes> callback) {
    return AddCreateTask<Bytes>(
        [=, data = std::move(inData)] { return PluginInterface::GZDeflate(data, outDataSize, level); },
        std::move(callback));
}

JobManager::Added<bool> JobManager::AddCreateTaskGC(Done<bool> callback) {
    auto task = std::make_shared<ValueTask<bool>>([] { return malloc_trim(0) != 0; }, std::move(callback));
    return GetThreadManager(ThreadType::GC, 1)->AddTask(task) ? task : nullptr;
}

bool TaskUtility::MainThreadAction(std::function<void()> action) {
    return JobManager::GetInstance()->WaitMainThreadTaskCallback(
        [action = std::move(action)](TaskManager::Task&) { action(); });
}

}  // namespace game
