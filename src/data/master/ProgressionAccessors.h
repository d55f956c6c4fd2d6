/*
 * Wraps each master table in an accessor class over Mst, which supplies the shared lookups. A
 * class with an empty body adds nothing to them; the others add searches by type, by date or by a
 * field that refers to another table. Results are pointers to rows or Found lists, and a list may
 * be empty. Searches that depend on time take the moment as an argument, so a caller can use one
 * and the same moment for several questions.
 */
#pragma once

#include "data/master/Mst.h"
#include "data/records/Periods.h"

// Items, missions, tutorials, logs, campaigns and passes.
namespace game::data {

// With the underlying type fixed, these enums can be passed by value below without their
// definitions. The full definitions must name int32_t too, or they no longer compile together with
// this header.
enum class EnumCampaignType : int32_t;
enum class EnumFundPassType : int32_t;
enum class EnumTutorialType : int32_t;

class MstInviteRewardItems final : public Mst<InviteRewardMasterData> {};
class MstInvites final : public Mst<InviteMasterData> {};
class MstLoginBonusItems final : public Mst<LoginBonusItemMasterData> {};
class MstLoginBonuses final : public Mst<LoginBonusMasterData> {};
class MstMissions final : public Mst<MissionMasterData> {};
class MstPaidRecoveryStamina final : public Mst<PaidRecoveryStaminaMasterData> {};
class MstRouletteCumulativeReward final : public Mst<RouletteCumulativeRewardMasterData> {};
class MstRouletteReward final : public Mst<RouletteRewardMasterData> {};
class MstSevenDaysMissionGroups final : public Mst<SevenDaysMissionGroupMasterData> {};
class MstSevenDaysMissions final : public Mst<SevenDaysMissionMasterData> {};
class MstStoreProducts final : public Mst<StoreProductMasterData> {};
class MstTitleThemes final : public Mst<TitleThemeMasterData> {};

// A Get declared in a derived class hides the inherited ones, so the using line is needed to keep
// the plain lookup by id callable next to the typed one.
class MstItems final : public Mst<ItemMasterData> {
public:
    using Mst::Get;
    const Item* Get(EnumItemType type, const std::string& masterId) const;  // none of another type
    const Item* GetCoin() const;
    // An unknown id and an id of another type both give false, since the typed Get finds nothing
    // in either case.
    bool CheckItemType(EnumItemType type, const std::string& masterId) const {
        return Get(type, masterId) != nullptr;
    }
    std::string GetIconName(EnumItemType type, const std::string& masterId) const;
};

class MstAmountConvertItems final : public Mst<AmountConvertItemMasterData> {
public:
    const AmountConvertItem* GetFromBaseItemId(const std::string& baseItemId) const;
};

class MstTutorials final : public Mst<TutorialMasterData> {
public:
    bool IsAchieved(const std::string& masterId, const std::string& achievedMasterId) const;
    bool IsFinished(const std::string& targetId, const std::string& currentId) const;
};

class MstTutorialTips final : public Mst<TutorialTipsMasterData> {
public:
    Found<TutorialTips> GetAllPageOfTargetTutorial(EnumTutorialType tutorialType,
                                                   const std::string& tutorialIdIndex) const;
};

class MstActionLogs final : public Mst<ActionLogMasterData> {
public:
    Found<ActionLog> Gets(net::EnumActionLogType type) const;
};

class MstRewardScenarios final : public Mst<RewardScenarioMasterData> {
public:
    const RewardScenario* GetByScenarioId(const std::string& scenarioId) const;
};

// As in MstItems, the using line keeps the inherited Get visible beside the overload that takes a
// type and a moment.
class MstCampaign final : public Mst<CampaignMasterData> {
public:
    using Mst::Get;
    Found<Campaign> Get(EnumCampaignType type, const DateTimeOffset& now) const;
    // Collects the full list of matching campaigns just to see whether it has an entry, so call
    // Get once instead if the campaigns are needed as well.
    bool NowCampaign(EnumCampaignType type, const DateTimeOffset& now) const {
        return !Get(type, now).empty();
    }
    const Campaign* GetStaminaCampaign(const DateTimeOffset& now, const std::string& areaId) const;
    // 1 without a campaign.
    int GetStaminaDiscountFraction(const DateTimeOffset& now, const std::string& areaId) const;
    Found<Campaign> GetByAreaId(const std::string& areaId, const DateTimeOffset& now) const;
};

class MstFundPasses final : public Mst<FundPassMasterData> {
public:
    const FundPass* Find(EnumFundPassType type, const DateTimeOffset& now) const;
};

class MstFundPassLevels final : public Mst<FundPassLevelMasterData> {
public:
    Found<FundPassLevel> GetByGroupId(const std::string& groupId) const;
};

class MstFundPassLevelRewards final : public Mst<FundPassLevelRewardMasterData> {
public:
    // Forwards to the index that the table builds in its PostLoad, so it costs no scan of the
    // rows. The rewards keep the order of the table.
    Found<FundPassLevelReward> GetByFundPassLevelId(const std::string& levelId) const {
        return Master<FundPassLevelRewardMasterData>().GetByFundPassLevelId(levelId);
    }
};

class MstFundPassLevelRewardOverwrites final : public Mst<FundPassLevelRewardOverwriteMasterData> {
public:
    // Both ids together make the key, and the table answers nullptr at once if either is empty. A
    // caller can therefore pass the group id of a pass that has no overwrites.
    const FundPassLevelRewardOverwrite* GetByGroupIdAndRewardId(
        const std::string& fundPassLevelRewardOverwriteGroupId, const std::string& levelRewardId) const {
        return Master<FundPassLevelRewardOverwriteMasterData>().GetByGroupIdAndRewardId(
            fundPassLevelRewardOverwriteGroupId, levelRewardId);
    }
};

class MstMissionGroups final : public Mst<MissionGroupMasterData> {
public:
    const MissionGroup* GetByDate(const std::string& masterId, const DateTimeOffset& date) const;
};

class MstRoulette final : public Mst<RouletteMasterData> {
public:
    const Roulette* GetByGroupId(const std::string& groupId) const;  // else the empty row
};

}  // namespace game::data
