#include "platform/log/Log.h"

#include <cstdio>
#include <mutex>

#include "platform/object/Implements.h"
#include "platform/text/Format.h"

namespace platform {

std::string LogEntry::Text() const {
    if (exception) return TypeNameOf(exception) + ": " + MessageOf(exception);
    if (args.empty()) return format;
    return FormatLenientlyWith(format, std::vector<FormatArgument>(args.begin(), args.end()));
}

namespace {

struct LogListener {
    int id;
    Log::Listener hear;
    bool isRemoved = false;
};

class DefaultLogHandler final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override {
        constexpr const char* c_names[] = {"error", "assert", "warning", "info", "exception"};
        const auto line = std::string(c_names[static_cast<int>(entry.type)]) + ": " + entry.Text() + "\n";
        std::fwrite(line.data(), 1, line.size(), stderr);
        std::lock_guard guard(_lock);
        if (!_listeners.empty()) _entries.push_back(std::move(entry));
    }

    int Add(Log::Listener listener) {
        std::lock_guard guard(_lock);
        _listeners.insert(_listeners.begin(),
                          std::make_shared<LogListener>(LogListener{++_lastId, std::move(listener)}));
        return _lastId;
    }

    void Remove(int id) {
        std::lock_guard guard(_lock);
        std::erase_if(_listeners, [id](const auto& listener) {
            if (listener->id == id) listener->isRemoved = true;
            return listener->isRemoved;
        });
    }

    void Deliver() {
        std::unique_lock guard(_lock);
        if (_entries.empty()) return;
        const auto entries = std::exchange(_entries, {});
        const auto listeners = _listeners;
        guard.unlock();  // a listener may log; that comes with the next frame
        for (const auto& entry : entries) Offer(entry, listeners);
    }

private:
    using Listeners = std::vector<std::shared_ptr<LogListener>>;

    static void Offer(const LogEntry& entry, const Listeners& listeners) {
        for (const auto& listener : listeners) {
            try {
                if (!listener->isRemoved && listener->hear(entry)) return;
            } catch (...) {
                // Not logged: a listener that always fails would hear of its own failures for ever.
                std::fprintf(stderr, "A log listener failed: %s\n",
                             MessageOf(std::current_exception()).c_str());
            }
        }
    }

    std::mutex _lock;
    std::vector<LogEntry> _entries;
    Listeners _listeners;
    int _lastId = 0;
};

struct LogState {
    std::mutex lock;
    Ref<DefaultLogHandler> defaultHandler = New<DefaultLogHandler>();
    Ref<ILogHandler> handler = defaultHandler;
};
LogState& TheLog() {
    static auto* state = new LogState;  // destructors log until the very end of the process
    return *state;
}

}  // namespace

void Log::Write(LogEntry entry) { Handler()->Handle(std::move(entry)); }

Ref<ILogHandler> Log::DefaultHandler() { return TheLog().defaultHandler; }

Ref<ILogHandler> Log::Handler() {
    auto& log = TheLog();
    std::lock_guard guard(log.lock);
    return log.handler;
}

void Log::SetHandler(Ref<ILogHandler> handler) {
    auto& log = TheLog();
    if (!handler) handler = log.defaultHandler;
    std::lock_guard guard(log.lock);
    log.handler.Swap(handler);  // the old one goes after the lock: its destructor may log
}

int Log::AddListener(Listener listener) { return TheLog().defaultHandler->Add(std::move(listener)); }
void Log::RemoveListener(int id) { TheLog().defaultHandler->Remove(id); }

void DeliverLogEntries() { TheLog().defaultHandler->Deliver(); }

}  // namespace platform
