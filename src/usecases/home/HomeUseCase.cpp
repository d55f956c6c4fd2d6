/*
 * Gathers what the home screen needs from injected stores and services and keeps almost no logic
 * of its own. Requests wait for the server first and then write the answer into the shared stores,
 * so whoever awaits them finds dungeons, picture books and badges already updated. The rest reads
 * local state, and the shop timer and the event area check derive their result from it.
 */
#include "usecases/home/HomeUseCase.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/records/WorldMapPlaces.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/GameSessionStore.h"
#include "framework/core/ServiceLocator.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "usecases/settings/InformationUseCases.h"
#include "usecases/shop/Marketplace.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

StaminaModel HomeUseCase::GetStaminaInfo() const {
    return {_staminaGetter->CurrentStamina(), _staminaGetter->MaxStamina(),
            _staminaGetter->GetStaminaNormalize(), _staminaGetter->NextRecoverySpan()};
}

Task<> HomeUseCase::ActionLogSetShared(std::string userId, std::string friendUserId, std::string actionId) {
    co_await _actionLogRemoteLogic->ActionLogSetShared(std::move(userId), std::move(friendUserId),
                                                       std::move(actionId));
}

Task<remote::ActionLogGetRewardPostDefaultModel> HomeUseCase::ObtainReward(
    Ptr<world::IShip> ship, data::UserRewardReaction userRewardReaction, CancellationToken token) {
    auto response =
        co_await _actionLogRemoteLogic->ActionLogGetReward(userRewardReaction.Id, std::move(token));
    // Removed only after the answer, so a request that throws leaves the reaction on the ship. The
    // ship may be null; the reward is taken all the same.
    if (ship) ship->RemoveRewardReaction(userRewardReaction);
    co_return response;
}

std::optional<std::string> HomeUseCase::GetShopPackTime() const {
    const auto menu = _marketplaceGetter->GetPackMenu();
    if (!menu) return std::nullopt;
    const auto limited = _marketplaceGetter->GetLimitedItems();
    const auto now = _timeProvider->TimeOffset();
    std::optional<DateTimeOffset> end;
    for (const auto& product : _marketplaceGetter->FetchCurrent(*menu)) {
        const auto& item = product.MarketplaceItem;
        // An item counts only if it asks for the timer and ends in less than a full day: 30 hours
        // are 1.25 days and drop out, 20 hours stay.
        if (!item.IsDisplayWorldMapTimer || (item.EndDate - now).TotalDays() >= 1) continue;
        const bool isLimited = std::ranges::any_of(limited, [&](const auto& other) {
            return other.MarketplaceItem.MarketplaceItemId == item.MarketplaceItemId;
        });
        // The earliest end wins. With packs that end in 20 and 9 hours and a limited one that ends
        // in 5, the limited one is passed over and the result tells of 9 hours.
        if (!isLimited && (!end || item.EndDate < *end)) end = item.EndDate;
    }
    return end ? std::optional(TimeUtility::TranslateEndDateString(now, *end)) : std::nullopt;
}

void HomeUseCase::SetShipPosition() {
    if (!ServiceLocator<data::IWorldMapPlaces>::Instance()) return;  // the map is gone
    auto ship = _shipRepository->GetUserShipData();
    // Only the position is replaced; the other ship data goes back into the storage as it was
    // read.
    ship.SetVPosition(_shipPositionGetter->Position());
    _shipDataStorage->SetUserShip(std::move(ship));
}

Task<remote::WorldSecretAreaInfoPostDefaultModel> HomeUseCase::UpdateDungeonForSecretArea(
    std::vector<data::UserCloud> userClouds, CancellationToken token) {
    auto response =
        co_await _worldSecretAreaInfoRequester->PostSecretAreaInfo(std::move(userClouds), std::move(token));
    // Both stores take their changes before the response is handed on.
    _userDungeons->UpdateUserDungeons(response.UserDungeons);
    _userPictureBooks->AddAndUpdate(response.UpdateUserPictureBooks);
    co_return response;
}

bool HomeUseCase::IsClearedEventAreaUnlockDungeonOnLastInGame() const {
    const auto& cleared = _gameResultHolder->CurrentClearedUserDungeonId();
    const auto trigger = _mstConst->GetValueString(data::MstConstKeyDef::EVENT_AREA_TRIGGER_MAINDUNGEON_ID);
    if (cleared.empty() || trigger.empty()) return false;
    // The holder knows the player's own dungeon id while the constant names a main dungeon, so the
    // two can be compared only through the dungeon record.
    const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(cleared);
    return dungeon && dungeon->IsMainDungeon() && dungeon->MainDungeonId == trigger;
}

Task<> HomeUseCase::UpdateBadge(CancellationToken token) {
    const auto answer =
        co_await _worldMapCheckBadgeRequester->RequestCheckBadgeWithSkipControl(std::move(token));
    // Without an answer the badges stay as they are.
    if (!answer) co_return;
    // The values go by position. The first comes from the local record of what was read, the
    // others from the server.
    _worldMapBadges->SetBadgeFromServer({_informationReadDateTimeStorage->Load().HasUnread(),
                                         answer->MissionBadge, answer->FriendBadge, answer->PresentBadge,
                                         answer->GachaBadge, answer->DigMileageBadge, answer->UserBadges});
}

void HomeUseCase::UpdateInformationBadge() {
    _worldMapBadges->InformationBadge = _informationReadDateTimeStorage->Load().HasUnread();
}

}  // namespace game::usecases
