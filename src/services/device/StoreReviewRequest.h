#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::services {

struct IStoreReviewRequest {
    virtual ~IStoreReviewRequest() = default;
    // Called at the end, whether the player has rated the game, declined, or was never asked.
    virtual void RequestStoreReview(std::function<void()> onCompleted) = 0;
};

class StoreReviewRequest final : public Object, public Implements<IStoreReviewRequest> {
public:
    void RequestStoreReview(std::function<void()> onCompleted) override;
};

}  // namespace game::services
