#include "platform/task/CompletionSource.h"

#include <vector>

namespace platform::detail {

SourceLink* SourceLink::s_first = nullptr;

SourceLink::SourceLink(TaskCore& core) : _core(core), _next(s_first) {
    if (_next) _next->_previous = this;
    s_first = this;
}

SourceLink::~SourceLink() {
    (_previous ? _previous->_next : s_first) = _next;
    if (_next) _next->_previous = _previous;
}

bool SourceLink::CancelAwaited() {
    std::vector<TaskCore*> awaited;
    for (const auto* link = s_first; link; link = link->_next) {
        if (link->_core.IsAwaited()) awaited.push_back(&link->_core);
    }
    for (auto* core : awaited) core->AddReference();
    for (auto* core : awaited) {
        core->TryCancel();
        core->Release();
    }
    return !awaited.empty();
}

}  // namespace platform::detail
