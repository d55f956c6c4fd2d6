#include "screens/survey/ClueRedraw.h"

#include "data/user/PlayerGetters.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "net/storage/LocalFileManager.h"
#include "platform/task/Waits.h"
#include "remote/dungeon/DungeonModels.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "screens/windows/AdSkipGuide.h"
#include "services/IAppService.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/map/SurveyUseCases.h"
#include "usecases/settings/AgeUseCases.h"
#include "world/manager/DungeonCandidateListCreator.h"

namespace game::screens {

static constexpr const char* c_situation = "clue_again";

using services::SSVVerificationData;

bool ClueRedraw::IsAdSkipped() const {
    return data::UserManager::GetInstance()->Parameter.value().IsEnableAdSkip(_timeProvider->TimeOffset());
}

static std::vector<Vector3> CloudsOf(const world::DungeonClueResult& result) {
    std::vector<Vector3> clouds;
    if (!result.DungeonCandidateList) return clouds;
    for (const auto& position : result.DungeonCandidateList->GetCloudPositionList())
        clouds.push_back(data::LtoV3::ToVector3(position));
    return clouds;
}

Task<ClueRedraw::Drawn> ClueRedraw::Draw(std::shared_ptr<const world::DungeonClueResult> before,
                                         bool isControlCancel) {
    const auto token = _viewController->ViewToken();
    const bool isAdSkipped = IsAdSkipped();
    _commonUserPropertiesSetter->SetIsAdsBlocker(isAdSkipped);
    if (!isAdSkipped && !co_await _worldMapWireFrame->ShowReDrawClueWindow(_viewController, isControlCancel))
        co_return {};

    Drawn drawn{.Loading = co_await _uiLoading->PlayLoadingAndTouchGuard()};
    std::optional<SSVVerificationData> verification = SSVVerificationData();
    if (isAdSkipped) {
        co_await SkipAdvertisement(token);
    } else {
        verification = co_await WatchAdvertisement(token);
    }
    if (!verification) co_return {};
    auto clues = co_await Request(*verification, isAdSkipped, token);
    const auto pictures =
        _dungeonCandidateListCreator->CreateReloadDungeonCandidates(clues, CloudsOf(*before));
    drawn.Result = std::make_shared<world::DungeonClueResult>(std::move(clues), before->ResultClueHistories,
                                                              pictures, true);
    drawn.Result->SetUpDungeonClueResultInfo();
    co_return drawn;
}

// The server counts it like one that was watched.
Task<> ClueRedraw::SkipAdvertisement(CancellationToken token) {
    co_await _advertisingCore->ReadStart(token);
    _iaaAnalyzer->SendAdFullScreenContentOpened(_advertisingCore->GetAdUnit(), c_situation, "Reward",
                                                std::nullopt, "ad_skip");
}

Task<std::optional<SSVVerificationData>> ClueRedraw::WatchAdvertisement(CancellationToken token) {
    constexpr auto reward = usecases::EnumAdRewardType::Clue;
    std::exception_ptr failure;
    try {
        co_await _advertisingCore->ReadStart(token);
        co_return co_await _advertisingCore->ShowRewardAd({.RewardType = std::string(EnumText(reward))},
                                                          _accountGetter->GetUserAccount().UserId,
                                                          c_situation, reward, {}, token);
    } catch (...) {
        failure = std::current_exception();
    }
    token.ThrowIfCancellationRequested();
    co_await _iaaPlayFailedDialogPlayer->PlayDialogAsync(_viewController, failure);
    co_return std::nullopt;
}

// What the server refuses for these reasons begins the game anew.
Task<std::vector<data::UserClue>> ClueRedraw::Request(SSVVerificationData verification, bool isAdSkipped,
                                                      CancellationToken token) {
    std::string title, message;
    try {
        auto answer = co_await _mapInGameResultUseCase->ReDrawClue(
            verification.VerificationId, verification.VerificationDigest, isAdSkipped, token);
        co_return std::move(answer.AvailableClues);
    } catch (const net::EventQuestNotOpenException&) {
        message = "dlg_mes_quest_update";
    } catch (const net::QuestNotOpenException&) {
        message = "dlg_mes_quest_update";
    } catch (const net::AdSkipOutOfTermException&) {
        title = "ad_skip_error_to_title_title";
        message = "ad_skip_error_to_title_description";
    }
    co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        _viewController, title.empty() ? "" : Localization::Get(title), Localization::Get(message));
    _appInterface->Reboot();
    co_await wait::Canceled(token);
    co_return {};
}

Task<> ClueRedraw::ShowAdSKipGuideIfNecessary() {
    if (IsAdSkipped() || _paymentDisableChecker->IsPaymentDisabled()) co_return;
    auto storage = _localFileManager->Get<AdSkipGuideData>();
    if (storage.Load().IsRead) co_return;
    const bool isRead =
        co_await _worldMapWireFrame->ShowAdSkipGuideWindow(_viewController, _viewController->ViewToken());
    storage.Save({.IsRead = isRead});
}

}  // namespace game::screens
