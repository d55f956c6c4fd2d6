/*
 * Reads what the player can spend, and asks the server to remove a dungeon, to take a clue or to
 * draw clues again. The answers to a removal and to a chosen clue are written into the local user
 * data, while a new draw is only handed back. Where items change, the order matters: the old
 * counts are collected, then the answer is stored, then the change log is sent with both.
 */
#include "usecases/map/SurveyUseCases.h"

#include "data/master/MasterAccessors.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "net/api/ServerErrors.h"
#include "platform/task/Watch.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "world/manager/CloudManager.h"

namespace game::usecases {

using services::EcosystemChangeReason;

int SurveyPlanStatus::GetCurrentShareTicket() const {
    return static_cast<int>(_itemNumGetter->GetItemNum(_mstConst->GetValueString("SHARE_TICKET_ITEM_ID")));
}

void SurveyPlanStatus::SetupUpdateSurveyButton(Ptr<Object> parent, std::function<void()> update) {
    Watch(
        std::move(parent),
        [stamina = Ptr<data::IStaminaGetter>(_staminaGetter)] {
            // The watch holds its own pointer to the getter, not to this object; if that pointer
            // is empty, the stamina counts as 0.
            return stamina ? stamina->CurrentStamina() : 0;
        },
        [update = std::move(update)](int) { update(); });
}

static void UpdateAssetsInfo(services::ICommonUserPropertiesSetter& properties) {
    // Without a user parameter there is nothing to report, and the properties stay as they are.
    if (const auto& parameter = data::UserManager::GetInstance()->Parameter)
        properties.UpdateAssetsInfo(*parameter);
}

Task<RemoveDungeonModel> WorldMapSurveyPlanUseCase::RemoveDungeon(data::UserDungeon userDungeon,
                                                                  CancellationToken token) {
    // Stands before the request and outside the try, so nothing is sent and the caller gets the
    // exception, not a result.
    if (!userDungeon.IsManualRemovable) throw net::QuestNotRemovableException();
    try {
        const auto answer =
            co_await _dungeonRemoteLogic->DungeonRemovePost(userDungeon.UserDungeonId, std::move(token));
        // Has to precede the next line, which overwrites the counts that the log needs as its
        // starting point.
        const auto before = _ecosystemAnalyzer->CollectCurrentItemNums(answer.UserItems);
        data::UserDataManager::GetInstance()->AddAndUpdateUserItem(answer.UserItems);
        // The record isn't erased here but replaced by the server's state of the removed dungeon,
        // if the answer holds one.
        if (answer.RemovedUserDungeon) _userDungeons->UpdateUserDungeon(*answer.RemovedUserDungeon);
        UpdateAssetsInfo(*_commonUserPropertiesSetter);
        _ecosystemAnalyzer->SendItemChangeLog(answer.UserItems, before, EcosystemChangeReason::QuestRemove);
    } catch (const net::QuestNotOpenException&) {
        // Only this refusal becomes a result; any other error goes on to the caller. The dungeon
        // can still be moved here, since the request was given just its id.
        co_return RemoveDungeonModel{RemoveDungeonModelType::NotOpened, std::move(userDungeon)};
    }
    co_return RemoveDungeonModel{RemoveDungeonModelType::Succeeded, std::move(userDungeon)};
}

Task<> WorldMapInGameResultUseCase::SelectClue(std::string userClueId, data::UserDungeon clearUserDungeon) {
    const auto answer = co_await _dungeonRemoteLogic->DungeonSelectCluePost(
        std::move(userClueId), world::CloudManager::GetHiddenCloud());
    const auto before = _ecosystemAnalyzer->CollectCurrentItemNums(answer.UserItems);
    _userDungeons->SetLatestUserDungeons(answer.UserDungeons);
    _userFixedLocationQuests->AddAndUpdate(answer.UserFixedLocationQuests);
    data::UserDataManager::GetInstance()->AddAndUpdateUserItem(answer.UserItems);
    // Comes after the server's dungeons are taken over, so that an entry for the cleared dungeon
    // among them goes too. One that doesn't disappear keeps its record.
    if (clearUserDungeon.IsDisappear()) _userDungeons->Remove(clearUserDungeon.ID());
    UpdateAssetsInfo(*_commonUserPropertiesSetter);
    _ecosystemAnalyzer->SendItemChangeLog(answer.UserItems, before, EcosystemChangeReason::Duel);
}

Task<remote::DungeonClueReDrawAdPostDefaultModel> WorldMapInGameResultUseCase::ReDrawClue(
    std::string verificationId, std::string verificationDigest, bool adSkipped, CancellationToken token) {
    // Hands on the remote call's task as it is; no local data changes, so the caller has to use
    // the clues in the answer.
    return _dungeonRemoteLogic->DungeonClueReDrawAdPost(
        std::move(verificationId), std::move(verificationDigest), adSkipped, std::move(token));
}

}  // namespace game::usecases
