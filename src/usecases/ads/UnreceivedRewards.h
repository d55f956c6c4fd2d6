#pragma once

#include <map>

#include "net/storage/LocalDataSaveAndLoader.h"
#include "platform/record/Enum.h"
#include "remote/frame/RemoteLogic.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/Grants.h"
#include "usecases/shop/Marketplace.h"

// Ads that the player has watched and the server hasn't rewarded yet.
namespace game::usecases {

ENUM(EnumAdRewardType, Shop, Clue, Gacha, QuickDig);

struct IAAUnreceivedRewardsData {
    static constexpr const char* ShopProductId = "ShopProductId";  // what an ad of the shop buys

    std::optional<EnumAdRewardType> AdRewardType;
    std::string VerificationId;
    std::string VerificationDigest;
    std::map<std::string, std::string> OptionalData;

    void ClearAll() { *this = {}; }
    FIELDS(IAAUnreceivedRewardsData, AdRewardType, VerificationId, VerificationDigest, OptionalData)
};

// At most one of each type.
struct IAAUnreceivedRewardsDataList {
    std::vector<IAAUnreceivedRewardsData> _unreceivedRewardsDatas;

    bool HasUnreceivedRewardsData(EnumAdRewardType type) const { return GetUnreceivedRewardsData(type); }
    const IAAUnreceivedRewardsData* GetUnreceivedRewardsData(EnumAdRewardType type) const;
    void SetUnreceivedRewardsData(EnumAdRewardType type, IAAUnreceivedRewardsData data);
    void Clear(EnumAdRewardType type);
    void ClearAll() { _unreceivedRewardsDatas.clear(); }
    FIELDS(IAAUnreceivedRewardsDataList, _unreceivedRewardsDatas)
};
using UnreceivedRewardsStorage = net::LocalDataSaveAndLoader<IAAUnreceivedRewardsDataList>;

// Fetches what an ad of the shop has earned before the game was closed or lost its connection.
class IAARestoreShopRewards final : public Object {
public:
    struct Restored {  // nothing: 0 and none
        int AddPresentNum = 0;
        std::optional<std::vector<std::optional<data::ObtainItemEntryModel>>> Entries;
    };

    Task<Restored> Restore(CancellationToken token);
    Task<Restored> RestoreOldShopIAARewards(CancellationToken token);  // from the record of older versions
    void Forget();

private:
    Task<Restored> Obtain(IAAUnreceivedRewardsData data, CancellationToken token);

    Inject<UnreceivedRewardsStorage> _list;
    Inject<net::LocalDataSaveAndLoader<IAAUnreceivedRewardsData>> _oldRecord;
    Inject<DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<IMarketplaceSetter> _marketplaceSetter{Optional};
    Inject<IMarketplaceObtainExecutor> _marketplaceObtainExecutor{Optional};
    Inject<data::UserItems> _userItems;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
};

}  // namespace game::usecases
