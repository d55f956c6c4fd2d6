#include "screens/home/CommonMissionPresenter.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "platform/log/Log.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/tutorial/MissionTapShower.h"

namespace game::screens {

bool CommonMissionPresenter::IsFirstDungeonCleared() const {
    return _userDungeons->IsClearMainDungeon(_mstConst->GetValueString("MAIN_DUNGEON_ID_1_1", "MD_001_001"),
                                             data::UserManager::GetInstance()->Parameter->DifficultyLevel);
}

void CommonMissionPresenter::UpdateMissionList(CancellationToken token) {
    _cache->EnqueueMissionListHandler(IsFirstDungeonCleared() && _cache->NeedUpdateMissionList
                                          ? _missionRemoteLogic->RequestMissionListGet(std::move(token))
                                          : nullptr);
}

Task<> CommonMissionPresenter::UpdateHomeContentsMission(CancellationToken token) {
    try {
        if (!IsFirstDungeonCleared()) co_return;
        if (!_cache->HasMissionListHandler()) UpdateMissionList(token);  // a lesson came first
        if (const auto list = co_await _cache->GetQueueMissionList(token)) {
            _cache->PutUserMissionGroups(list->UserMissionGroups);
            _userMissionGroups->Put(list->UserMissionGroups);
            _cache->NeedUpdateMissionList = false;
        }
        if (_viewController) _viewController->Contents()->SetMissionData(_cache->GetUIMissionViewModel());
    } catch (const OperationCanceledException&) {
    } catch (const std::exception& error) {
        Log::Warning(std::string("The home screen's mission stays as it was: ") + error.what());
    }
}

void CommonMissionPresenter::SetupMissionUpdateNotification() {
    _cache->OnHomeMissionUpdateNotify = [self = Ptr<CommonMissionPresenter>(this)](auto mission) {
        const auto shown = self ? self->_cache->GetUIMissionViewModel() : nullptr;
        if (shown && shown->Id == mission->Id) self->_viewController->Contents()->SetMissionData(mission);
    };
}

Task<> CommonMissionPresenter::HandleMissionDisplay(CancellationToken token) {
    token.ThrowIfCancellationRequested();  // the page before may have led away from the map
    if (_cache->NeedHideMission) {
        co_await _viewController->Contents()->HideGuideMission(false, token);
        if (_viewController) ShowNext(token);
        token.ThrowIfCancellationRequested();  // the caller's page may have gone meanwhile
    } else {
        AsyncFlow::Run(_missionTapShower->ShowTapUIIfNecessary(token));
    }
}

void CommonMissionPresenter::ShowNext(CancellationToken token) {
    const auto mission = _cache->GetUIMissionViewModel();
    _viewController->Contents()->SetMissionData(mission);
    if (!mission) return;
    _cache->NeedHideMission = false;
    AsyncFlow::Run(_missionTapShower->ShowTapUIIfNecessary(std::move(token)));
}

bool CommonMissionPresenter::HasReceivableLimitedMission() const {
    return _cache->HasReceivableLimitedMission();
}

}  // namespace game::screens
