#pragma once

#include "services/device/StoreReviewRequest.h"

// Of pages that ask nothing of the game yet.
namespace game::usecases {

class OthersUseCase final : public Object {};
class LanguageSettingUseCase final : public Object {};
class LanguageConfirmUseCase final : public Object {};
class CommonWebViewUseCase final : public Object {};

class StoreReviewUseCase final : public Object {
public:
    void RequestStoreReview(std::function<void()> onComplete) {
        New<services::StoreReviewRequest>()->RequestStoreReview(std::move(onComplete));
    }
};

}  // namespace game::usecases
