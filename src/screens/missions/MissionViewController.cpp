#include "screens/missions/MissionViewController.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/user/UserMissions.h"
#include "framework/core/ScopeEnd.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/missions/MissionGroupViewModelCreator.h"
#include "screens/missions/OtherPageMover.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/home/MissionUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

// ---- the window

Task<> MissionViewController::ViewDidLoad() {
    _missionUI = co_await UILayoutMission::Create(View()->GetSceneObject());
    if (!_missionUI) throw InvalidOperationException("The missions have no layout");
    const Ptr<MissionPresenter> presenter = _presenter;
    _missionUI->OnClose = Tapped([this] { return Leave(); });
    _missionUI->OnCollect = [presenter](const auto& missionId) { presenter->OnCollect(missionId); };
    _missionUI->OnCollectAll = [presenter](int tabIndex) { presenter->OnCollectAll(tabIndex); };
    _missionUI->OnCellIconClick = [presenter](const auto& missionId) {
        presenter->OnCellIconClick(missionId);
    };
    _missionUI->OnChallenge = [presenter](const auto& missionId) { presenter->OnChallenge(missionId); };
    _missionUI->OnTabSelected = [layout = _missionUI, presenter](int index) {
        ui::PlaySystemSe("mission_tab");
        layout->UpdateTab(index);
        presenter->OnTabSelect(index);
    };
    _missionUI->UpdateTab(static_cast<int>(_args->TabIndex));
    AsyncFlow::Run(InitMissionList(ViewToken()));
}

Task<> MissionViewController::InitMissionList(CancellationToken token) {
    _missionUI->EnableButtons(false);
    _missionUI->SetCollectAllButton(false);
    const ScopeEnd enable([&] {
        if (token.IsCancellationRequested()) return;
        _missionUI->EnableButtons(true);
        _missionUI->SetCollectAllButton(true);
    });
    co_await _presenter->OnUpdateMissionList(_args->MissionHandler, token);
}

Task<> MissionViewController::Leave() {
    _missionUI->Dispose();
    co_await Dismiss();
}

void MissionViewController::LeaveFor(const data::ClientPath& path) {
    AsyncFlow::Run(Dismiss());
    if (path.Path == "WorldMap" && _args->OnTransitWorldMap) _args->OnTransitWorldMap();
}

// ---- the list

CancellationToken MissionPresenter::ViewToken() const { return _viewController->ViewToken(); }

Task<> MissionPresenter::OnUpdateMissionList(Handler handler, CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoading();
    co_await _useCase->RequestMissionList(handler, token);
    if (token.IsCancellationRequested()) co_return;
    std::vector<data::UserMissionGroup> groups;
    for (const auto& group : _userMissionGroups->GetAll()) groups.push_back(*group);
    const bool isOtherDue = _cache->NeedHideMission;  // the home screen hasn't seen the last change yet
    _cache->PutUserMissionGroups(groups);
    _cache->NeedHideMission |= isOtherDue;
    ShowMissions();
    _badges->MissionBadge = _cache->HasReceivableMission();
    _badges->TermEventMissionBadge = _cache->HasReceivableLimitedMission();
}

void MissionPresenter::ShowMissions() {
    _viewController->Layout()->SetData(_viewModelCreator->CreateUIMissionGroupModels());
}
void MissionPresenter::OnTabSelect(int) { ShowMissions(); }

void MissionPresenter::OnCellIconClick(const std::string& missionId) {
    _viewController->Run(_reward.ShowDetail(_viewController, _mstMissions->Get(missionId)->VignetteVariant));
}

// ---- rewards

void MissionPresenter::OnCollect(const std::string& missionId) {
    _viewController->Run(CollectInternal({missionId}));
}
void MissionPresenter::OnCollectAll(int tabIndex) {
    auto missionIds = _useCase->GetReceivableMissionIdByType(tabIndex);
    if (!missionIds.empty()) _viewController->Run(CollectInternal(std::move(missionIds)));
}

Task<> MissionPresenter::CollectInternal(std::vector<std::string> missionIds) {
    ui::PlaySystemSe("sys_tap_01");
    _viewController->Layout()->SetEnableCollectAllButton(false);
    const auto failure = co_await wait::Outcome(Receive(std::move(missionIds)));
    if (!failure) co_return;
    const bool mayHaveChanged = co_await _reward.Explain(failure, _viewController);
    if (!mayHaveChanged || !_cache->NeedUpdateMissionList) co_return;
    const auto token = ViewToken();
    co_await OnUpdateMissionList(remote::MissionListHandler::CreateAndStartGet(token), token);
}

Task<> MissionPresenter::Receive(std::vector<std::string> missionIds) {
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto received = co_await _useCase->RequestReceiveMission(std::move(missionIds));
    const auto handler = remote::MissionListHandler::CreateAndStartGet(token);
    co_await handler->Wait(token);
    loading.reset();

    AsyncFlow::Run(UpdateSoon(handler, token));
    co_await _reward.ShowObtained(_viewController, received.Response.DisplayObtainInfos, received.EffectModel,
                                  received.Response.AddPresentNum);
}

Task<> MissionPresenter::UpdateSoon(Handler handler, CancellationToken token) {
    co_await wait::Seconds(0.5f, false, LoopTiming::Update, token);
    co_await OnUpdateMissionList(std::move(handler), token);
    _badges->EngagementBadge = _engagementBadgeUseCase->ShouldShowEngagementBadge();
}

// ---- on the way to it

void MissionPresenter::OnChallenge(const std::string& missionId) {
    _viewController->Run(Challenge(missionId));
}

Task<> MissionPresenter::Challenge(std::string missionId) {
    const auto path = *_mstClientPaths->Get(_mstMissions->Get(missionId)->ClientPathId);
    const auto token = ViewToken();
    co_await _otherPageMover->MoveOtherPage(
        path, missionId,
        [window = Ptr<MissionViewController>(_viewController), path] { window->LeaveFor(path); });
    if (path.Path == "Web")
        co_await OnUpdateMissionList(remote::MissionListHandler::CreateAndStartGet(token), token);
}

}  // namespace game::screens
