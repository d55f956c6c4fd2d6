#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::data {
struct MarketplaceModel;
}
namespace game::world {
struct CloudTouchResult;
struct IShip;
struct IWorldMapDungeonPresenter;
}  // namespace game::world

// Who answers the home screen.
namespace game::screens {

// Its life, and what the player taps on the map behind it. A lesson may take the usual one's place.
struct IHomeViewDelegate {
    using Dungeon = Ptr<world::IWorldMapDungeonPresenter>;
    using Action = std::function<void()>;

    virtual ~IHomeViewDelegate() = default;
    virtual void OnSelectShip(Ptr<world::IShip> ship) = 0;
    virtual void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) = 0;
    virtual Task<> OnSelectEventPortal(std::string id) = 0;
    virtual Task<> OnStart() = 0;
    virtual void OnUpdate() = 0;  // in every frame
    virtual void OnUnLoad() = 0;
    virtual void OnSelectCloud(const world::CloudTouchResult& cloud) = 0;
};

// Its buttons, those of the header and the back key.
struct IHomeContentsDelegate {
    virtual ~IHomeContentsDelegate() = default;
    virtual void OnInitialize() = 0;  // the buttons are there
    virtual void OnOpenInformation() = 0;
    virtual void OnOpenPresent() = 0;
    virtual void OnOpenMission() = 0;
    virtual void OnOpenFriend() = 0;
    virtual void OnInviteFriend() = 0;
    virtual void OnOpenTrade() = 0;
    virtual void OnOpenSetting() = 0;
    virtual void OnOpenStaminaRecover() = 0;
    virtual void OnOpenWorldMapAreaList() = 0;
    virtual void OnOpenShop() = 0;
    virtual void OnBackKey() = 0;
    virtual void OnOpenRaidDiscovery() = 0;
    virtual void OnCollectMissionReward() = 0;
    virtual void OnChallengeMission() = 0;
    virtual void OnCellIconClick() = 0;  // the reward of the guide mission
    virtual void OnOpenDigMileage() = 0;
    virtual void OnLimitedItem(const std::string& productId) = 0;
    virtual void OnOpenPictureBookCharacterList() = 0;
    virtual void OnOpenSevenDayMission() = 0;
    virtual void OnOpenDuelBattle() = 0;
    virtual void OnOpenEngagement() = 0;
    virtual void OnOpenQuickDig() = 0;
};

}  // namespace game::screens
