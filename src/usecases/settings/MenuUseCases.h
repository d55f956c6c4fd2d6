#pragma once

#include "services/device/StoreReviewRequest.h"

// Of pages that ask nothing of the game yet.
namespace game::usecases {

class OthersUseCase final : public Object {};
using IOthersUseCase = OthersUseCase;
class LanguageSettingUseCase final : public Object {};
using ILanguageSettingUseCase = LanguageSettingUseCase;
class LanguageConfirmUseCase final : public Object {};
using ILanguageConfirmUseCase = LanguageConfirmUseCase;
class CommonWebViewUseCase final : public Object {};
using ICommonWebViewUseCase = CommonWebViewUseCase;

class StoreReviewUseCase final : public Object {
public:
    void RequestStoreReview(std::function<void()> onComplete) {
        New<services::StoreReviewRequest>()->RequestStoreReview(std::move(onComplete));
    }
};
using IStoreReviewUseCase = StoreReviewUseCase;

}  // namespace game::usecases
