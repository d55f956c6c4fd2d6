/*
 * Holds the player's own records: account, wallet, items, ship, badges, store data, passes and
 * tutorial state. Most of the logic is in the wallet, which answers whether a cost can be met and
 * what would remain, and in the pass, which chooses between its own values and fallbacks. These
 * methods read the fields anew on each call and take the present time from the caller. Optional
 * dates stay optional when turned into universal times, so callers have to handle a date that is
 * not set.
 */
#pragma once

#include "data/records/Positions.h"
#include "data/records/Times.h"

// The player: account, wallet, ship and passes.
namespace game::data {

struct Item;

struct User {
    std::string UserId;
    std::string Name;
    std::string PlayerCode;  // what other players search for
    std::optional<DateTime> LoginAt;

    // Uses the overload of Utc for optionals, so a missing login stays empty and does not become a
    // default date.
    std::optional<DateTimeOffset> LoginAtOffset() const { return Utc(LoginAt); }
    FIELDS(User, UserId, Name, PlayerCode, LoginAt)
};

// The account found when a device is linked.
struct AccountInfo {
    std::string UserId;
    std::string Name;
    int SurveyRank = 0;
    int64_t ExplorerPower = 0;
    FIELDS(AccountInfo, UserId, Name, SurveyRank, ExplorerPower)
};

// The wallet and the counters around it. The CanConsume methods should be asked before a payment,
// since the CalcRemain methods answer for costs that are too high as well, with negative amounts.
struct UserParameter {
    // Diamonds before and after a payment.
    struct DiamondDiff {
        // The order of these four fields matters: the CalcRemain methods fill them by position,
        // and as all have the same type, a swap would still compile.
        int64_t BeforePaid = 0;
        int64_t AfterPaid = 0;
        int64_t BeforeFree = 0;
        int64_t AfterFree = 0;
        // Looks at the amounts before the payment, paid and free together. With 30 and 100, a cost
        // of 130 is still covered and 131 is over.
        bool IsOverConst(int64_t cost) const { return BeforeFree + BeforePaid < cost; }
    };

    int Stamina = 0;  // at StaminaUpdatedAt
    // Belongs to Stamina: the amount holds for this moment, so the two have to be set together.
    DateTime StaminaUpdatedAt;
    int64_t FreeDiamond = 0;
    int64_t PaidDiamond = 0;
    int64_t Money = 0;  // coins
    int SurveyRank = 0;
    std::string LastDungeonScreenshot;
    bool FreeStaminaRecoverable = false;
    int PaidStaminaRecoveryCount = 0;
    int StaminaSendRemainingCount = 0;
    int CharacterExtensionPurchasedCount = 0;
    int OrnamentExtensionPurchasedCount = 0;
    // Unset means there is no limited ad skip. IsEternalAdSkip works without it.
    std::optional<DateTime> AdSkipEndAt;
    bool IsEternalAdSkip = false;
    int64_t LastReceiveExplorerPowerFundPassLevel = 0;
    int64_t ExplorerPower = 0;
    int DifficultyLevel = 0;
    std::string RotationPvpRankingIconLeagueId;

    int64_t AllDiamond() const { return FreeDiamond + PaidDiamond; }
    // Goes below zero when the cost is more than the wallet holds: 130 in all and a cost of 150
    // gives -20.
    int64_t CalcRemainAllDiamond(int64_t cost) const { return AllDiamond() - cost; }
    int64_t CalcRemainCoin(int64_t cost) const { return Money - cost; }
    // A cost equal to the whole amount can still be paid, as in the two checks below.
    bool CanConsumeDiamond(int64_t cost) const { return AllDiamond() >= cost; }
    // Free diamonds do not help here, so this can be false while CanConsumeDiamond is true: 100
    // paid and 50 free cover 120 in all, but not in paid ones.
    bool CanConsumePaidDiamond(int64_t cost) const { return PaidDiamond >= cost; }
    bool CanConsumeCoin(int64_t cost) const { return Money >= cost; }
    // Of a payment that takes paid diamonds alone, and of one that takes free ones first. What is missing
    // makes the rest negative.
    DiamondDiff CalcRemainPaidDiamond(int64_t cost) const;
    DiamondDiff CalcRemainFreeDiamond(int64_t cost) const;

    // The eternal flag is tested first, so an unset or past end date does not matter for its
    // owners.
    bool IsEnableAdSkip(DateTimeOffset utcNow) const {
        return IsEternalAdSkip || IsEnableAdSkip30Days(utcNow);
    }
    // The end itself is excluded: at exactly AdSkipEndAt the skip is over. Only the end date is
    // checked, not how long the period was.
    bool IsEnableAdSkip30Days(DateTimeOffset utcNow) const {
        return AdSkipEndAt && utcNow < Utc(*AdSkipEndAt);
    }
    std::optional<DateTimeOffset> AdSkipEndAtOffset() const { return Utc(AdSkipEndAt); }
    DateTimeOffset StaminaUpdatedAtOffset() const { return Utc(StaminaUpdatedAt); }

    FIELDS(UserParameter, Stamina, StaminaUpdatedAt, FreeDiamond, PaidDiamond, Money, SurveyRank,
           LastDungeonScreenshot, FreeStaminaRecoverable, PaidStaminaRecoveryCount, StaminaSendRemainingCount,
           CharacterExtensionPurchasedCount, OrnamentExtensionPurchasedCount, AdSkipEndAt, IsEternalAdSkip,
           LastReceiveExplorerPowerFundPassLevel, ExplorerPower, DifficultyLevel,
           RotationPvpRankingIconLeagueId)
};

// An owned stack of an item.
struct UserItem {
    std::optional<EnumItemType> ItemType;
    std::string Id;  // of the stack
    std::string ItemId;
    int64_t ItemNum = 0;

    static const UserItem Empty;
    UserItem() = default;
    // Takes the master id before the stack's id, the reverse of the field order. Both are strings,
    // so the compiler does not notice when they are swapped.
    UserItem(const std::string& masterId, const std::string& uniqueId, int64_t num,
             std::optional<EnumItemType> type = std::nullopt)
        : ItemType(type), Id(uniqueId), ItemId(masterId), ItemNum(num) {}

    // One missing id is enough. The amount does not count, so a stack with ItemNum 0 is not empty.
    bool IsEmpty() const { return Id.empty() || ItemId.empty(); }
    bool IsUserParameter() const;  // the amount is the wallet's
    const std::string& GetMasterId() const { return Id; }
    const Item& MasterData() const;  // the empty row when there is none
    // The three effect names are the same for all items, since they are asked for with a fixed 1,
    // where characters and ornaments pass their rank.
    std::string EffectCubeModelName() const;
    std::string DropEffectName() const;
    std::string BossDropEffectName() const;

    FIELDS(UserItem, ItemType, Id, ItemId, ItemNum)
};

struct UserShip {
    std::optional<EnumUserShipStatus> ShipStatus;
    std::vector<float> Position;

    // Converts the stored list on each call. Changes to the returned vector do not reach the
    // record; SetVPosition has to write them back.
    Vector3 VPosition() const { return LtoV3::ToVector3(Position); }
    void SetVPosition(const Vector3& position) { Position = LtoV3::ToList(position); }
    // An unset status counts as not configured.
    bool IsConfigured() const { return ShipStatus == EnumUserShipStatus::Configured; }

    FIELDS(UserShip, ShipStatus, Position)
};

// A cell of the clouds that the player has opened.
struct UserCloud {
    int GridX = 0;
    int GridY = 0;
    FIELDS(UserCloud, GridX, GridY)
};

// Groups the ship and the opened clouds without a FIELDS list of its own. The ship is optional, so
// test it before reading. Its type needs the data:: prefix because the member has the same name.
struct UserWorldInfoModel {
    std::optional<data::UserShip> UserShip;
    std::vector<UserCloud> UserClouds;
};

struct UserArea {
    std::string AreaListId;
    std::string AreaId;
    std::vector<std::string> CampaignIds;
    FIELDS(UserArea, AreaListId, AreaId, CampaignIds)
};

// A mark on an entry of the menu.
struct UserBadge {
    std::string Id;
    // Kept as a plain number, so a value that the enum does not know can still be stored and
    // passed on.
    int BadgeType = 0;
    bool IsShow = false;
    std::string EngagementId;

    // The cast does not check the number. One without an enumerator matches none of the Is...Badge
    // tests below.
    EnumBadgeType Type() const { return static_cast<EnumBadgeType>(BadgeType); }
    void SetType(EnumBadgeType type) { BadgeType = static_cast<int>(type); }
    bool IsTradeBadge() const { return Type() == EnumBadgeType::Trade; }
    bool IsSevenDayMissionBadge() const { return Type() == EnumBadgeType::SevenDaysMission; }
    bool IsTermEventMissionBadge() const { return Type() == EnumBadgeType::TermEventMission; }

    FIELDS(UserBadge, Id, BadgeType, IsShow, EngagementId)
};

// How much a young player may spend.
struct UserStoreInfo {
    std::string Id;
    std::string UserId;
    int Age = 0;
    int PaidPrice = 0;  // this month
    DateTime RenotifyAt;

    DateTimeOffset RenotifyAtOffset() const { return Utc(RenotifyAt); }
    FIELDS(UserStoreInfo, Id, UserId, Age, PaidPrice, RenotifyAt)
};

struct UserStoreAllowance {
    std::string Id;
    std::string UserId;
    std::string OprProductId;
    std::string Platform;
    std::string AccountId;
    std::string ProductId;
    std::string MstStoreProductId;
    FIELDS(UserStoreAllowance, Id, UserId, OprProductId, Platform, AccountId, ProductId, MstStoreProductId)
};

struct UserStoreProductHistory {
    std::string TextId;
    int Amount = 0;
    int Remain = 0;
    std::string Price;
    FIELDS(UserStoreProductHistory, TextId, Amount, Remain, Price)
};

// What the player has of one engagement pass.
struct UserFundPass {
    std::string UserId;
    std::string FundPassId;
    int Point = 0;
    bool IsNormalPricePurchased = false;
    bool IsExtraPricePurchased = false;
    // The ids of received rewards are kept in four separate lists, so a reward has to be looked up
    // in the list of its own kind.
    std::vector<std::string> FreeReceiveRewardIds;
    std::vector<std::string> Free2ReceiveRewardIds;
    std::vector<std::string> NormalPriceReceiveRewardIds;
    std::vector<std::string> ExtraPriceReceiveRewardIds;
    std::optional<DateTime> PassEndAt;
    std::string BaseFundPassId;

    static const UserFundPass Empty;
    // Either missing id makes the pass empty, whatever its points or purchases say.
    bool IsEmpty() const { return UserId.empty() || FundPassId.empty(); }
    std::optional<DateTimeOffset> EndAtOffset() const { return Utc(PassEndAt); }
    // The base pass wins when there is one: with FundPassId "a" and BaseFundPassId "b" the result
    // is "b". The reference points into this record, so it must not outlive it.
    const std::string& EffectiveFundPassId() const {
        return BaseFundPassId.empty() ? FundPassId : BaseFundPassId;
    }
    // The record's own end replaces the one passed in. Without PassEndAt the caller's date is
    // returned unchanged.
    DateTimeOffset GetEffectiveEndAtOffset(DateTimeOffset fundPassEndAt) const {
        return EndAtOffset().value_or(fundPassEndAt);
    }
    // The end itself still counts, unlike in IsEnableAdSkip30Days. Only the record's own end is
    // used: when it is unset the answer is false, with no fallback as in GetEffectiveEndAtOffset.
    bool IsWithinEndTime(DateTimeOffset now) const { return PassEndAt && now <= Utc(*PassEndAt); }

    FIELDS(UserFundPass, UserId, FundPassId, Point, IsNormalPricePurchased, IsExtraPricePurchased,
           FreeReceiveRewardIds, Free2ReceiveRewardIds, NormalPriceReceiveRewardIds,
           ExtraPriceReceiveRewardIds, PassEndAt, BaseFundPassId)
};

struct UserQuickDig {
    int StaminaQuickDigCount = 0;
    int AdQuickDigCount = 0;
    int AdQuickDigMaxCount = 0;
    // May be unset, which is not the same as an end in the past; a reader has to test for a value
    // first.
    std::optional<DateTime> UnlimitedQuickDigEndAt;
    FIELDS(UserQuickDig, StaminaQuickDigCount, AdQuickDigCount, AdQuickDigMaxCount, UnlimitedQuickDigEndAt)
};

struct TutorialStatus {
    std::string TutorialProgress;  // the current step
    std::vector<EnumTutorialFree> ConfirmedFreeTutorials;
    std::string TutorialGachaMasterCharacterId;
    std::string TutorialFixedLocationQuestId;
    FIELDS(TutorialStatus, TutorialProgress, ConfirmedFreeTutorials, TutorialGachaMasterCharacterId,
           TutorialFixedLocationQuestId)
};

struct TermsVersion {
    std::string Id;
    std::string Version;
    DateTime StartAt;
    FIELDS(TermsVersion, Id, Version, StartAt)
};

}  // namespace game::data
