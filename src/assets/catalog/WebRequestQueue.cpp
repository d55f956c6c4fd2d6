/*
 * Admits requests in order of arrival up to a shared limit. Each one queues a completion source
 * and waits until it is given a place; when it ends, its place goes to the next. The shared state
 * has no lock, so calls belong on one thread.
 */
#include "assets/catalog/WebRequestQueue.h"

#include <deque>

#include "platform/log/Log.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

struct RequestPlaces {
    int most = WebRequestQueue::DefaultMaxRequest;
    int taken = 0;
    std::deque<CompletionSource<>> waiting;

    void Fill() {
        while (taken < most && !waiting.empty()) {
            // Counted before the waiter is completed, so that code resumed by the completion
            // already finds the place taken.
            ++taken;
            const auto next = waiting.front();
            waiting.pop_front();
            next.TrySetResult();
        }
    }
};
RequestPlaces& Places() {
    static RequestPlaces places;
    return places;
}

}  // namespace

void WebRequestQueue::SetMaxConcurrentRequests(int maxRequests) {
    if (maxRequests < 1) throw ArgumentException("MaxRequests must be 1 or greater.");
    Places().most = maxRequests;
    // A higher limit admits waiting requests at once; a lower one stops nothing that runs, so the
    // count may exceed it for a while.
    Places().Fill();
}

Task<> WebRequestQueue::Send(Ref<WebRequest> request, std::function<void()> eachFrame) {
    const CompletionSource<> turn;
    Places().waiting.push_back(turn);
    Places().Fill();
    co_await turn.Task();
    // The destructor gives the place back even when the request or the frame step throws.
    struct Place {
        ~Place() {
            --Places().taken;
            Places().Fill();
        }
    } place;
    Log::Info("BeginWebRequest:" + request->Url());
    request->Start();
    do {
        co_await wait::Yield();
        if (eachFrame) eachFrame();
    } while (!request->IsDone());
    Log::Info("OnWebAsyncOpComplete: comp" + request->Url());
}

}  // namespace game::assets
