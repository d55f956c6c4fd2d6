#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace platform {

ENUM(ReviewError, NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound);

// The store's own window in which a player rates the program.
class IStoreReviewFlow {
public:
    static Ref<IStoreReviewFlow> StandIn();
    virtual ~IStoreReviewFlow() = default;
    virtual Task<ReviewError> Request() = 0;
    virtual Task<ReviewError> Launch() = 0;
};

// A machine without the store.
class LocalStoreReviewFlow final : public Object, public Implements<IStoreReviewFlow> {
public:
    Task<ReviewError> Request() override { co_return ReviewError::PlayStoreNotFound; }
    Task<ReviewError> Launch() override { co_return ReviewError::PlayStoreNotFound; }
};

inline Ref<IStoreReviewFlow> IStoreReviewFlow::StandIn() { return New<LocalStoreReviewFlow>(); }

}  // namespace platform
