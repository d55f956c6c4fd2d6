#pragma once

#include <memory>

#include "framework/async/Cancellation.h"

namespace game {

// A gate for a decision that is made only once at a time: whoever enters while one is being made waits for it
// and gets the same answer. When the making fails, those who wait get the default.
template <class T>
class EnterSection {
public:
    Task<T> Enter(std::function<Task<T>()> enterFunc, T defaultOperation = T(),
                  CancellationToken cancellationToken = {}) {
        if (*_section) return Wait(*_section, std::move(cancellationToken));
        return Run(_section, std::move(enterFunc), std::move(defaultOperation));
    }

private:
    struct Section {
        std::optional<T> operation;
    };
    using Place = std::shared_ptr<std::shared_ptr<Section>>;

    static Task<T> Run(Place place, std::function<Task<T>()> enterFunc, T result) {
        struct End {
            Place place;
            T& result;
            ~End() {
                (*place)->operation = result;
                *place = nullptr;
            }
        };
        *place = std::make_shared<Section>();
        const End end{place, result};
        if (!enterFunc) throw NullReferenceException("There is nothing that decides");
        result = co_await enterFunc();
        co_return result;
    }

    static Task<T> Wait(std::shared_ptr<Section> section, CancellationToken cancellationToken) {
        cancellationToken.ThrowIfCancellationRequested();
        co_await GlobalTask::GetAppTask().FastWaitUntil([section] { return section->operation.has_value(); },
                                                        cancellationToken);
        co_return *section->operation;
    }

    Place _section = std::make_shared<std::shared_ptr<Section>>();
};

}  // namespace game
