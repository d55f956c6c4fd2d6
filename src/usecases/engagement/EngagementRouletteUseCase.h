/*
 * Separates reading the roulette from acting on it. RouletteRewardDataUseCase assembles the wheel
 * and the cumulative rewards, RouletteSettingsStorage keeps the skip flag in local storage, and
 * EngagementRouletteUseCase passes both on and adds the server calls that change the player's
 * data. RouletteTotalRewardDetailUseCase gives a smaller, read-only access to the same data.
 */
#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "remote/economy/RouletteModels.h"
#include "usecases/common/Grants.h"
#include "usecases/engagement/RouletteData.h"

namespace game::data {
class MstRoulette;
class MstVignetteDeliveryParameters;
class UserRouletteList;
}  // namespace game::data
namespace game::remote {
class RouletteRemoteLogic;
}
namespace game::world {
class EngagementUseCase;
}

namespace game::usecases {

class ItemIconNameGetter;

// What the roulette of the running engagement offers. Every call looks it up anew.
class RouletteRewardDataUseCase final : public Object {
public:
    TotalRewardData GetTotalRewardData() const;
    RouletteData GetRouletteData() const;

private:
    const data::Roulette* FindRoulette() const;  // none when no roulette runs

    Inject<data::MstRoulette> _mstRoulette;
    Inject<data::UserRouletteList> _userRouletteList;
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<ItemIconNameGetter> _itemIconNameGetter;
};

// Whether the player wants to see the wheel turn.
class RouletteSettingsStorage final : public net::LocalDataSaveAndLoader<RouletteSettingsData> {
public:
    bool GetSkipSetting() const { return Load().IsSkipEnabled; }
    // Replaces the stored settings as a whole. If RouletteSettingsData gets another field, it has
    // to be loaded and carried over here, or each save resets it.
    void SaveSkipSetting(bool isSkip) { Save({isSkip}); }
};

class EngagementRouletteUseCase final : public Object {
public:
    // Keeps the server's answer together with the effects that came from applying its grant.
    struct Received {
        remote::RouletteReceivedCumulativeRewardPostDefaultModel Response;
        data::ExplorerGetEffectModel EffectModel;
    };

    RouletteData GetRouletteData() const { return _rewardData->GetRouletteData(); }
    // Returns the finished list at once in spite of its name; there is nothing to await.
    TotalRewardData GetTotalRewardDataAsync() const { return _rewardData->GetTotalRewardData(); }
    bool GetSkipSetting() const { return _settings->GetSkipSetting(); }
    void SaveSkipSetting(bool isSkip) { _settings->SaveSkipSetting(isSkip); }
    bool HasReceivableCumulativeRewards() const;
    int64_t GetCurrentTicketCount() const;
    static UIIconType GetUIIconType(data::EnumItemType itemType);

    // As often as there are tickets, and at least once: the server decides.
    Task<RouletteSpinResult> SpinRouletteAsync(int spinCount, CancellationToken token);
    Task<remote::RouletteReadRewardPostDefaultModel> ReadRewardAsync(CancellationToken token);
    Task<Received> ReceiveCumulativeRewardAsync(CancellationToken token);

private:
    // Defined in the .cpp, which is enough as long as only the methods there call it. A call from
    // another source file would find no definition to instantiate.
    template <class Response>
    data::ExplorerGetEffectModel Apply(const Response& response);

    Inject<RouletteSettingsStorage> _settings;
    Inject<RouletteRewardDataUseCase> _rewardData;
    Inject<data::UserItems> _userItems;
    Inject<data::UserRouletteList> _userRouletteList;
    Inject<remote::RouletteRemoteLogic> _rouletteRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
};

class RouletteTotalRewardDetailUseCase final : public Object {
public:
    TotalRewardData GetTotalRewardData() const { return _rewardData->GetTotalRewardData(); }
    // Builds the whole wheel to read one number, so a caller that needs it often should keep it.
    // It is 0 while a roulette runs for which the player has no record.
    int GetCurrentRouletteCount() const { return _rewardData->GetRouletteData().CurrentCount; }

private:
    Inject<RouletteRewardDataUseCase> _rewardData;
};

}  // namespace game::usecases
