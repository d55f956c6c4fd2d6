/*
 * Holds notices, banners, presents, roulettes, login bonuses, invitations, quests and rewards as
 * plain values. Each struct names its members again in FIELDS and is itself listed in RECORDS in
 * the .cpp, so a new member or struct has to be entered there to take part. Numbers start at 0 and
 * flags at false. Dates are stored as DateTime, and the Offset methods hand them out as
 * DateTimeOffset through Utc, converting anew at each call.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/records/Times.h"

// Notices, banners, presents and the like.
namespace game::data {

// Carries its texts in all six languages at once, so a change of language needs no new notice.
// BannerSize stays text and is parsed whenever EnumBannerSize is called.
struct InGameNotice {
    std::string Id;
    std::string TitleJp;
    std::string TitleEn;
    std::string TitleZh;
    std::string TitleKo;
    std::string TitleTh;
    std::string TitleFr;
    std::string BannerUrl;
    std::string BannerSize;
    std::string TextJp;
    std::string TextEn;
    std::string TextZh;
    std::string TextKo;
    std::string TextTh;
    std::string TextFr;
    std::string ClientPathId;
    std::string BannerSizeFree;

    // In the game's language, or else English.
    const std::string& Title() const;
    void SetTitle(const std::string& title);
    // Refers to a string inside the notice, so copy it if it must outlive the notice.
    const std::string& Description() const;
    // The return type needs game:: because the method takes the enum's own name.
    game::EnumBannerSize EnumBannerSize() const;  // Free for texts that name no size
    FIELDS(InGameNotice, Id, TitleJp, TitleEn, TitleZh, TitleKo, TitleTh, TitleFr, BannerUrl, BannerSize,
           TextJp, TextEn, TextZh, TextKo, TextTh, TextFr, ClientPathId, BannerSizeFree)
};

// Has the same titles as InGameNotice but no body texts and no setter. The title switch in the
// .cpp serves both, so the six Title names must stay alike.
struct FixedInGameNotice {
    std::string Id;
    std::string TitleJp;
    std::string TitleEn;
    std::string TitleZh;
    std::string TitleKo;
    std::string TitleTh;
    std::string TitleFr;
    std::string BannerUrl;
    std::string BannerSize;
    std::string ClientPathId;

    const std::string& Title() const;
    FIELDS(FixedInGameNotice, Id, TitleJp, TitleEn, TitleZh, TitleKo, TitleTh, TitleFr, BannerUrl, BannerSize,
           ClientPathId)
};

struct Banner {
    std::string Id;
    std::string ClientPathId;
    DateTime StartAt;
    DateTime EndAt;
    std::string BannerUrl;

    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    FIELDS(Banner, Id, ClientPathId, StartAt, EndAt, BannerUrl)
};

struct UserPresent {
    // May be absent, which differs from every enum value, so check it before use.
    std::optional<EnumItemType> PresentType;
    std::string Id;
    std::string PresentId;
    int PresentNum = 0;
    std::string VignetteDeliveryParameterId;
    std::string Message;
    DateTime SendAt;
    DateTime ExpireAt;

    DateTimeOffset SendAtOffset() const { return Utc(SendAt); }
    DateTimeOffset ExpireAtOffset() const { return Utc(ExpireAt); }
    FIELDS(UserPresent, PresentType, Id, PresentId, PresentNum, VignetteDeliveryParameterId, Message, SendAt,
           ExpireAt)
};

struct UserRoulette {
    std::string Id;
    std::string UserId;
    std::string RoulettetId;  // as the server spells it
    int DrawCount = 0;
    std::vector<std::string> UnreadRewards;
    std::vector<std::string> ReceivedCumulativeRewardIds;
    bool IsReceivedCumulativeReward = false;
    std::optional<DateTime> RecurringEndDate;

    // Optional like the field behind it, so callers must handle a roulette without a recurring
    // end.
    std::optional<DateTimeOffset> RecurringEndDateOffset() const { return Utc(RecurringEndDate); }
    FIELDS(UserRoulette, Id, UserId, RoulettetId, DrawCount, UnreadRewards, ReceivedCumulativeRewardIds,
           IsReceivedCumulativeReward, RecurringEndDate)
};

struct UserLoginBonusItem {
    std::string Id;
    int Days = 0;
    bool IsReceived = false;
    FIELDS(UserLoginBonusItem, Id, Days, IsReceived)
};

// Whether a bonus was received is noted per item, so progress is found by going through the items;
// no total is kept here.
struct UserLoginBonus {
    std::string Id;
    std::vector<UserLoginBonusItem> UserLoginBonusItems;
    FIELDS(UserLoginBonus, Id, UserLoginBonusItems)
};

// Both user ids are plain strings, and the compiler will not catch a swap: the invitee comes
// first, then the inviter.
struct InviteData {
    std::string InviteeUserId;
    std::string InviterUserId;
    std::string InviteCode;
    FIELDS(InviteData, InviteeUserId, InviterUserId, InviteCode)
};

struct UserFixedLocationQuest {
    std::string Id;
    std::string FixedLcationQuestId;  // as the server spells it
    std::string UserQuestDungeonId;
    bool IsClear = false;

    // Defined in the .cpp, because the struct is still incomplete at this point. Static
    // initialisers in other source files should not read it, as their order relative to it is not
    // fixed.
    static const UserFixedLocationQuest Empty;
    FIELDS(UserFixedLocationQuest, Id, FixedLcationQuestId, UserQuestDungeonId, IsClear)
};

struct Reward {
    std::string RewardId;
    std::string RewardInfo;
    int64_t ReleaseKey = 0;
    FIELDS(Reward, RewardId, RewardInfo, ReleaseKey)
};

}  // namespace game::data
