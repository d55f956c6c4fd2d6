#include "usecases/settings/InformationUseCases.h"

#include "platform/record/Records.h"
#include "remote/home/InformationRemoteLogic.h"

namespace game::usecases {

RECORDS(InformationReadDateTimeData)

namespace {

template <class Model>
Task<std::optional<Model>> UnlessCancelled(Task<Model> request, CancellationToken token) {
    std::optional<Model> model;
    try {
        model = co_await std::move(request);
    } catch (const OperationCanceledException&) {
        if (!token.IsCancellationRequested()) throw;
    }
    if (token.IsCancellationRequested()) model.reset();
    co_return model;
}

}  // namespace

Task<std::optional<remote::InformationListGetDefaultModel>> InformationWindowUseCase::InformationListGet(
    CancellationToken token, std::optional<DateTimeOffset> currentTime) {
    return UnlessCancelled(_informationRemoteLogic->InformationListGet(token, currentTime), token);
}

Task<std::optional<remote::InformationLastUpdateGetDefaultModel>>
InformationWindowUseCase::InformationLastUpdateGet(CancellationToken token,
                                                   std::optional<DateTimeOffset> currentTime,
                                                   bool fromTitle) {
    return UnlessCancelled(_informationRemoteLogic->InformationLastUpdateGet(token, currentTime, fromTitle),
                           token);
}

Task<> InGameNoticeUseCase::PostInGameNoticeRead(std::vector<std::string> postedIgnIds) {
    return _inGameNoticeRemoteLogic->InGameNoticeReadPost(std::move(postedIgnIds));
}

}  // namespace game::usecases
