#include "screens/battle/ReportedResult.h"

#include "battle/flow/BattleCameraController.h"
#include "battle/parties/Party.h"
#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/UserFormations.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/ServerErrors.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "screens/routing/InGameWireFrames.h"
#include "services/IAppService.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/social/EventUseCases.h"

namespace game::screens {

Task<> ReportedResultPresenter::CoverAfter(Task<> announcement) {
    co_await std::move(announcement);
    if (_isClosed) co_return;
    const auto transition = co_await _transitionWireFrame->CreateResultTransition(TransitionDelay);
    if (_isClosed) {
        co_await _transitionWireFrame->RemoveResultTransition(transition);
    } else {
        _transition = transition;
    }
}

void ReportedResultPresenter::ShowWaiting(Task<> request) const {
    AsyncFlow::Run(ui::ShowLoadingDuring(_uiLoading, std::move(request)));
}

static bool IsQuestClosed(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const net::QuestNotOpenException&) {
    } catch (const net::EventQuestNotOpenException&) {
    } catch (const net::EventRaidQuestTimeOutException&) {
    } catch (...) {
        return false;
    }
    return true;
}

Task<> ReportedResultPresenter::RunWhileOpen(Task<> report) {
    const auto error = co_await wait::Outcome(std::move(report));
    if (!error) co_return;
    if (!IsQuestClosed(error)) std::rethrow_exception(error);

    _isClosed = true;
    co_await _dialogs->PlayConfirmDialogAsync(Screen(), Localization::Get("dlg_mes_already_invalid_quest"));
    co_await _transitionWireFrame->RemoveResultTransition(std::exchange(_transition, nullptr));
    _appService->Reboot();
}

Task<std::vector<data::EventScore>> ReportedResultPresenter::FetchEventScores(std::string leagueId) {
    const auto* league = _mstEventLeagues->Get(leagueId);
    const auto* event =
        league ? _mstEventSummaries->GetLeaguesByEventLeagueGroupId(league->GroupId) : nullptr;
    if (!event) co_return {};
    co_return (co_await _rankingUseCase->Fetch(event->Id, ScreenToken())).Others();
}

std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> ReportedResultPresenter::CreateLazyDiscoveryPlayer()
    const {
    return _newGetDiscoveryPlayer ? _newGetDiscoveryPlayer->CreateLazyPlayer() : nullptr;
}

data::UserFormation ReportedResultPresenter::CurrentFormation() const {
    const auto formation = _userFormations->GetCurrentFormation();
    return formation ? *formation : data::UserFormation();
}

bool ReportedResultPresenter::IsAutoMode() const {
    const auto party = _inGameMediator->GetPlayerParty();
    return party && party->IsAutoMode();
}

std::string ReportedResultPresenter::CoinItemId(const data::UserDungeon& dungeon) {
    const auto& map = dungeon.MapGenerateParam;
    return map && map->InGameItem ? map->InGameItem->ItemId : "";
}

void ReportedResultPresenter::PauseBattle() {
    AsyncFlow::Run(GameSceneManager::GetInstance()->RootInterface()->PauseRootScene());
}

void ReportedResultPresenter::StopCamera() const {
    if (const auto camera = _battleCameraMediator->BattleCameraController()) camera->SetStop();
}

Task<> ReportedResultPresenter::WaitUntilAllHaveFallen() const {
    return wait::Until(
        [party = _inGameMediator->GetPlayerParty()] {
            return std::ranges::all_of(party->PlayerMember(), [](const auto& character) {
                return character->IsCharacterStateFlag(battle::CharacterStateFlag::DeadEnd);
            });
        },
        LoopTiming::Update, ScreenToken());
}

}  // namespace game::screens
