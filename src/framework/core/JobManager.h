#pragma once

#include <array>
#include <string>

#include "framework/bytes/Serialization.h"
#include "framework/core/Singleton.h"
#include "framework/core/TaskManager.h"
#include "platform/record/Json.h"

namespace game {

// Moves short pieces of work to worker threads, which start when they are first needed, and work of other
// threads to the main thread, one item a frame.
class JobManager final : public Singleton<JobManager> {
public:
    static constexpr int PROCESS_THREAD_COUNT = 4;
    static constexpr int IO_THREAD_COUNT = 2;

    ~JobManager() override { EndThread(); }

    void Update();  // once a frame
    // Runs the callback on the main thread before it returns; there, at once. False when the manager ended
    // first. The main thread must not wait for whoever calls this.
    bool WaitMainThreadTaskCallback(TaskManager::CallBack callBack);

    int ActiveThreadCount() const;
    int ThreadSizeMax() const { return static_cast<int>(_threadManagers.size()); }

    // False when no worker took the job.
    bool AddProcessThreadTask(TaskManager::Job task);
    bool AddIOThreadTask(TaskManager::Job task);
    void EndThread();  // new jobs start new workers

    // Ready-made jobs for a processing worker; none when it didn't take the job. The callback runs on the
    // worker.
    template <class T>
    using Added = std::shared_ptr<ValueTask<T>>;
    template <class T>
    using Done = typename ValueTask<T>::Done;

    template <class T>
    Added<T> AddCreateTask(std::function<std::optional<T>()> work, Done<T> callback = nullptr) {
        auto task = std::make_shared<ValueTask<T>>(std::move(work), std::move(callback));
        return AddProcessThreadTask(task) ? task : nullptr;
    }
    Added<Bytes> AddCreateDataTaskMD5(Bytes data, int offset = 0, int size = 0,
                                      Done<Bytes> callback = nullptr);
    Added<std::string> AddCreateDataTaskMD5Text(Bytes data, int size = 0,
                                                Done<std::string> callback = nullptr);
    // None when the outcome would be larger than allowed, or the data is damaged.
    Added<Bytes> AddCreateTaskGZInflate(size_t outDataSize, Bytes inData, bool nowrap = false,
                                        Done<Bytes> callback = nullptr);
    Added<Bytes> AddCreateTaskGZDeflate(size_t outDataSize, Bytes inData, int level = -1,
                                        Done<Bytes> callback = nullptr);
    template <class T>
    Added<T> AddCreateTaskJsonToObject(std::string jsonText, Done<T> callback = nullptr) {
        return AddCreateTask<T>([text = std::move(jsonText)] { return ReadJson<T>(text); },
                                std::move(callback));
    }
    template <class T>
    Added<std::string> AddCreateTaskObjectToJson(T obj, Done<std::string> callback = nullptr) {
        return AddCreateTask<std::string>([obj = std::move(obj)] { return WriteJson(obj); },
                                          std::move(callback));
    }
    template <class T>
    Added<Bytes> AddCreateTaskSerializeObject(T obj, Done<Bytes> callback = nullptr) {
        return AddWriter(std::move(obj), std::move(callback),
                         [](Stream& stream, const T& o) { return BinaryFormatterSerialize(stream, o); });
    }
    template <class T>
    Added<T> AddCreateTaskDeserializeObject(std::shared_ptr<Stream> stream, Done<T> callback = nullptr) {
        return AddCreateTask<T>([stream] { return BinaryFormatterDeserialize<T>(*stream); },
                                std::move(callback));
    }
    template <class T>
    Added<T> AddCreateTaskDeserializeObject(Bytes data, Done<T> callback = nullptr) {
        return AddCreateTaskDeserializeObject<T>(std::make_shared<MemoryStream>(std::move(data)),
                                                 std::move(callback));
    }
    template <class T>
    Added<Bytes> AddCreateTaskXmlSerializeObject(T obj, Done<Bytes> callback = nullptr) {
        return AddWriter(std::move(obj), std::move(callback),
                         [](Stream& stream, const T& o) { return XmlSerialize(stream, o); });
    }
    template <class T>
    Added<T> AddCreateTaskXmlDeserializeObject(std::shared_ptr<Stream> stream, Done<T> callback = nullptr) {
        return AddCreateTask<T>([stream] { return XmlDeserialize<T>(*stream); }, std::move(callback));
    }
    template <class T>
    Added<T> AddCreateTaskXmlDeserializeObject(Bytes data, Done<T> callback = nullptr) {
        return AddCreateTaskXmlDeserializeObject<T>(std::make_shared<MemoryStream>(std::move(data)),
                                                    std::move(callback));
    }
    // Gives memory that nobody uses back to the system; has a worker of its own.
    Added<bool> AddCreateTaskGC(Done<bool> callback = nullptr);

private:
    // Slots of the workers.
    enum class ThreadType { GC = 0, _Start_Process = 1, _Start_IO = 5, _Max = 7 };

    template <class T, class Write>
    Added<Bytes> AddWriter(T obj, Done<Bytes> callback, Write write) {
        return AddCreateTask<Bytes>(
            [obj = std::move(obj), write]() -> std::optional<Bytes> {
                MemoryStream stream;
                if (!write(stream, obj)) return std::nullopt;
                return stream.Content();
            },
            std::move(callback));
    }
    std::shared_ptr<ThreadManager> GetThreadManager(ThreadType start, int size);

    mutable std::mutex _threadLock;
    std::array<std::shared_ptr<ThreadManager>, static_cast<size_t>(ThreadType::_Max)> _threadManagers;
    TaskManager _mainThreadTaskManager;
};

// One-call hand-offs between threads.
class TaskUtility {
public:
    // See JobManager::WaitMainThreadTaskCallback. A failure reaches the caller only on the main thread.
    static bool MainThreadAction(std::function<void()> action);
    static void ThreadPoolAction(std::function<void()> action) {
        ThreadManager::AddThreadPoolAction(std::move(action));
    }
};

}  // namespace game
