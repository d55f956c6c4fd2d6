/*
 * Runs the store's review flow in two steps, a request and then the launch if the request reported
 * no error. Errors in either step are only logged.
 */
#include "services/device/StoreReviewRequest.h"

#include "platform/log/Log.h"
#include "platform/sdk/Sdk.h"
#include "platform/sdk/StoreReview.h"

namespace game::services {

namespace {

bool HasReviewFailed(const char* operation, ReviewError error) {
    if (error == ReviewError::NoError) return false;
    const auto text = "InAppReview(" + std::string(operation) + ") : " + EnumText(error);
    const bool isUsual = error == ReviewError::PlayStoreNotFound;  // a machine needn't have one
    isUsual ? Log::Info(text) : Log::Warning(text);
    return true;
}

// The callback is taken by value, so the coroutine still owns it after the awaits.
Task<> ReviewAtStore(std::function<void()> onCompleted) {
    const auto flow = Sdk<IStoreReviewFlow>::Get();
    try {
        if (!HasReviewFailed("requestFlowOperation", co_await flow->Request()))
            HasReviewFailed("launchFlowOperation", co_await flow->Launch());
    } catch (...) {
        Log::Warning("InAppReview : " + MessageOf(std::current_exception()));
    }
    // Stands behind the try, so that it runs after a failed flow too, and an exception of the
    // callback isn't logged as a failed review.
    if (onCompleted) onCompleted();
}

}  // namespace

void StoreReviewRequest::RequestStoreReview(std::function<void()> onCompleted) {
    ReviewAtStore(std::move(onCompleted)).Forget();
}

}  // namespace game::services
