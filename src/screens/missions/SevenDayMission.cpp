#include "screens/missions/SevenDayMission.h"

#include "data/rows/GeneralRows.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "screens/missions/OtherPageMover.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

using SevenDaysWindow = SevenDayMissionViewController;
using SevenDays = SevenDayMissionPresenter;

// ---- the window

Task<> SevenDaysWindow::ViewDidLoad() {
    _sevenDayMissionUI = co_await UILayoutSevenDayMission::Create(View()->GetSceneObject());
    if (!_sevenDayMissionUI) throw InvalidOperationException("The missions of seven days have no layout");
    const Ptr<SevenDays> presenter = _presenter;
    const auto& layout = _sevenDayMissionUI;
    layout->OnClose = Tapped([this] { return Leave(); });
    layout->OnCollect = [presenter](const auto& missionId) { presenter->OnCollect(missionId); };
    layout->OnCollectAll = [presenter](int tabIndex) { presenter->OnCollectAll(tabIndex); };
    layout->OnCellIconClick = [presenter](const auto& missionId) { presenter->OnCellIconClick(missionId); };
    layout->OnChallenge = [presenter](const auto& missionId) { presenter->OnChallenge(missionId); };
    layout->OnTabSelected = [layout, presenter](int index) {
        ui::PlaySystemSe("mission_tab");
        layout->UpdateTab(index);
        presenter->OnTabSelect(index);
    };
    co_await InitMissionList(ViewToken());
}

Task<> SevenDaysWindow::InitMissionList(CancellationToken token) {
    _sevenDayMissionUI->EnableButtons(false);
    _sevenDayMissionUI->SetCollectAllButton(false);
    const ScopeEnd enable([&] {
        if (token.IsCancellationRequested()) return;
        _sevenDayMissionUI->EnableButtons(true);
        _sevenDayMissionUI->SetCollectAllButton(true);
    });
    _failure = co_await wait::Outcome(_presenter->WaitLoadingAndUpdateUI(_args->MissionHandler, token));
}
Task<> SevenDaysWindow::ViewDidAppear() {
    if (_failure) RunBlocking(_presenter->ExplainLoading(_failure));
    return {};
}

Task<> SevenDaysWindow::Leave() {
    _sevenDayMissionUI->Dispose();
    co_await Dismiss();
}

// ---- the list

CancellationToken SevenDays::ViewToken() const { return _viewController->ViewToken(); }

// It opens on the last day that has come.
Task<> SevenDays::WaitLoadingAndUpdateUI(Handler missionHandler, CancellationToken token) {
    const auto loading = co_await _uiLoading->PlayLoading();
    co_await _useCase->RequestMissionList(missionHandler, token);
    if (token.IsCancellationRequested()) co_return;
    _viewController->Layout()->UpdateTab(_useCase->GetMostAdvancedDay() - 1);
    UpdateUI();
}

Task<> SevenDays::ExplainLoading(std::exception_ptr failure) {
    return ExplainDate(failure, "dlg_mes_seven_day_mission_outofterm");
}

void SevenDays::UpdateUI() {
    const auto model = _viewModelCreator->CreateSevenDayMissionGroupModel();
    _viewController->Layout()->SetData(model);
    _badges->SevenDaysMissionBadge = model.Missions.HasReceivableMission();
}
void SevenDays::OnTabSelect(int) {
    _viewController->Layout()->SetData(_viewModelCreator->CreateSevenDayMissionGroupModel());
}

void SevenDays::OnCellIconClick(const std::string& sevenDayMissionId) {
    _viewController->Run(
        _reward.ShowDetail(_viewController, _useCase->GetRewardVignetteVariant(sevenDayMissionId)));
}

// ---- rewards

static bool IsOfAnotherDay(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ChangeDateErrorException&) {
        return true;
    } catch (...) {
        return false;
    }
}

void SevenDays::OnCollect(const std::string& sevenDayMissionId) {
    _viewController->Run(CollectInternal({sevenDayMissionId}));
}
void SevenDays::OnCollectAll(int tabIndex) {
    auto missionIds = _useCase->GetReceivableMissionIdByDay(tabIndex + 1);
    if (!missionIds.empty()) _viewController->Run(CollectInternal(std::move(missionIds)));
}

Task<> SevenDays::CollectInternal(std::vector<std::string> missionIds) {
    ui::PlaySystemSe("sys_tap_01");
    _viewController->Layout()->SetEnableCollectAllButton(false);
    const auto failure = co_await wait::Outcome(Receive(std::move(missionIds)));
    if (!failure) co_return;
    if (IsOfAnotherDay(failure)) co_await ExplainDate(failure, "dlg_mes_mission_receive_outofterm");
    if (co_await _reward.Explain(failure, _viewController)) co_await LoadAgain();
}

Task<> SevenDays::Receive(std::vector<std::string> missionIds) {
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto received = co_await _useCase->RequestReceiveMission(std::move(missionIds));
    const auto handler = remote::SevenDayMissionListHandler::CreateAndStartGet(token);
    co_await handler->Wait(token);
    loading.reset();

    AsyncFlow::Run(UpdateSoon(token));
    if (!received) co_return;
    co_await _reward.ShowObtained(_viewController, received->Response.DisplayObtainInfos,
                                  received->EffectModel, received->Response.AddPresentNum);
}

Task<> SevenDays::UpdateSoon(CancellationToken token) {
    co_await wait::Seconds(0.5f, false, LoopTiming::Update, token);
    UpdateUI();
}

Task<> SevenDays::ExplainDate(std::exception_ptr failure, const char* message) {
    if (IsOfAnotherDay(failure) && _useCase->IsMissionPeriodOver()) {
        ui::PlaySystemSe("sys_pop_open");
        co_await _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get(message));
    }
    std::rethrow_exception(failure);
}

Task<> SevenDays::LoadAgain() {
    const auto token = ViewToken();
    const auto failure = co_await wait::Outcome(
        WaitLoadingAndUpdateUI(remote::SevenDayMissionListHandler::CreateAndStartGet(token), token));
    if (failure) co_await ExplainLoading(failure);
}

// ---- on the way to it

void SevenDays::OnChallenge(const std::string& sevenDayMissionId) {
    _viewController->Run(Challenge(sevenDayMissionId));
}

Task<> SevenDays::Challenge(std::string missionId) {
    const auto* path = _useCase->GetChallengeClientPathId(missionId);
    if (!path) co_return;
    co_await _otherPageMover->MoveOtherPage(
        *path, {}, [window = Ptr<SevenDaysWindow>(_viewController)] { AsyncFlow::Run(window->Dismiss()); });
}

}  // namespace game::screens
