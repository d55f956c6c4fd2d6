#pragma once

#include "framework/async/AsyncFlow.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// Who hears that a prefetch has failed.
enum class PrefetchFailure {
    Reported,  // whoever handles errors that nobody awaits
    Given,     // those who ask for the model
};

// A request that starts before the screen exists that shows its answer. It goes on when nobody keeps the
// handler any more.
template <class Model>
class PrefetchHandler : public Object {
public:
    explicit PrefetchHandler(PrefetchFailure failure = PrefetchFailure::Reported) : _failure(failure) {}

    static Ref<PrefetchHandler> Start(Task<Model> request,
                                      PrefetchFailure failure = PrefetchFailure::Reported) {
        auto handler = New<PrefetchHandler>(failure);
        AsyncFlow::Run(handler->Fill(std::move(request)));
        return handler;
    }

    // The model, at the next frame or as soon as it has come. After a reported failure it never comes, and
    // only the token ends the wait: pass the screen's.
    Task<Model> Get(CancellationToken token) {
        co_await Wait(std::move(token));
        if (_error) std::rethrow_exception(_error);
        co_return *_model;
    }
    // Also ends when there is a failure to get.
    Task<> Wait(CancellationToken token) {
        co_await wait::Until([this] { return _model || _error; }, LoopTiming::Update, std::move(token));
    }

protected:
    // The answer that comes last stays.
    Task<> Fill(Task<Model> request) {
        try {
            _model = co_await std::move(request);
        } catch (...) {
            if (_failure == PrefetchFailure::Reported) throw;
            _error = std::current_exception();
        }
    }
    void Empty() { _model.reset(); }

private:
    PrefetchFailure _failure;
    std::optional<Model> _model;
    std::exception_ptr _error;
};

}  // namespace game::remote
