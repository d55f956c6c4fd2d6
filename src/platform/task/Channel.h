#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "platform/task/AsyncSequence.h"
#include "platform/task/Waits.h"

namespace platform {

// Passes each value on to everybody who reads at that moment. A reader takes them in his own time and misses
// none, also while he waits for something else. Main thread only.
template <class T>
class Channel {
public:
    Channel() = default;
    Channel(const Channel&) = delete;
    // Closes it, but whoever waits hears of that with the next frame, not in the middle of a destruction.
    ~Channel() {
        for (const auto& reader : Readers()) {
            reader->isClosed = true;
            PostToMain([reader] { reader->Wake(); });
        }
    }

    // Never waits. Readers who wait for a value go on inside the call.
    void Write(const T& value) {
        const auto readers = Readers();
        for (const auto& reader : readers) reader->values.push_back(value);
        for (const auto& reader : readers) reader->Wake();
    }
    // Readers end after the values that they have not taken yet.
    void Close() {
        const auto readers = Readers();
        _readers.clear();
        for (const auto& reader : readers) reader->isClosed = true;
        for (const auto& reader : readers) reader->Wake();
    }

    // Everything that is written from this call on; a cancelled token ends the wait for more as a
    // cancellation.
    AsyncSequence<T> Read(CancellationToken token = {}) {
        const auto reader = std::make_shared<Reader>();
        _readers.push_back(reader);
        return Take(reader, std::move(token));
    }

private:
    struct Reader {
        std::deque<T> values;
        CompletionSource<> more{nullptr};  // while he waits
        bool isClosed = false;

        void Wake() {
            if (const auto waiting = std::exchange(more, nullptr)) waiting.TrySetResult();
        }
    };

    std::vector<std::shared_ptr<Reader>> Readers() {
        std::vector<std::shared_ptr<Reader>> readers;
        std::erase_if(_readers, [&](const auto& known) {
            if (auto reader = known.lock()) readers.push_back(std::move(reader));
            return known.expired();
        });
        return readers;
    }

    static AsyncSequence<T> Take(std::shared_ptr<Reader> reader, CancellationToken token) {
        while (true) {
            while (!reader->values.empty()) {
                T value = std::move(reader->values.front());
                reader->values.pop_front();
                co_yield std::move(value);
            }
            if (reader->isClosed) co_return;
            reader->more = CompletionSource<>();
            co_await wait::WithToken(reader->more.Task(), token);
        }
    }

    std::vector<std::weak_ptr<Reader>> _readers;
};

}  // namespace platform
