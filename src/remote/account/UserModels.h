/*
 * Holds the answers to the user requests as plain values, filled by the mappers in
 * UserRemoteLogic.cpp. The login model is the widest: AccountManager takes it apart and hands its
 * pieces to the stores. Optional fields tell an absent part from a default one, while absent lists
 * and strings are simply empty.
 */
#pragma once

#include "data/requests/UserRequests.h"
#include "remote/economy/FormationModels.h"
#include "remote/home/NoticeModels.h"

// What the server tells of the player's account and data.
namespace game::remote {

// Its fields must keep the order in which the login mapper names them. A field that is added here
// but not there keeps its default value without an error.
struct UserLoginPostDefaultModel {
    std::optional<data::User> User;
    std::vector<data::UserItem> UserItems;
    // Register makes AccountManager log in once more and use that second answer.
    std::optional<data::EnumLoginResultStatus> ResultStatus;
    // This, the next two and UnreadRewardScenarioId compete for one session; AccountManager takes
    // the first that is present, in this order.
    std::optional<data::UnfinishedPlayDungeon> UnfinishedPlayDungeon;
    std::optional<data::UnfinishedSelectClue> UnfinishedSelectClue;
    std::optional<data::UnfinishedPlayRotationPvp> UnfinishedPlayDuelBattle;
    std::optional<data::UserStoreInfo> UserStoreInfo;
    std::vector<data::LotLandmark> LotLandmarks;
    bool RecommendAppVersionUpdate = false;
    DateTimeOffset ServerTime;
    bool ExistsLoginBonus = false;
    // Being non-empty is itself the sign that an invitation was completed.
    std::vector<std::string> InviteeUserNames;
    bool IsEndRaidQuest = false;
    std::optional<data::TutorialStatus> TutorialStatus;
    bool IsUpdatableTermsVersion = false;
    bool ExistsEventSeasonReward = false;
    std::string SeasonRewardRotationPvPAutoNumberingEventId;
    bool IsInputInviteCode = false;
    std::vector<data::UserFixedLocationQuest> UserFixedLocationQuests;
    std::vector<data::Banner> Banners;
    bool IsReceiveFundPass = false;
    std::string UnreadRewardScenarioId;
    std::string UnreadRewardScenarioDungeonId;
    std::optional<data::EnumDungeonType> UnreadRewardScenarioDungeonType;
    std::vector<data::FixedScheduleContent> FixedScheduleContents;
    std::optional<data::SevenDaysMissionParameter> SevenDaysMissionParameter;
    std::optional<data::RotationPvpScheduleParameter> RotationPvpScheduleParameter;
    std::vector<data::UserRoulette> UserRouletteList;
    std::optional<data::UserQuickDig> UserQuickDig;
    // Empty leaves the stored area as it was.
    std::string LastPlayAreaId;
    int ReceivePresentCumulativeRewardCount = 0;
    data::UserWorldInfoModel UserWorldInfo;
};

struct UserInfoGetDefaultModel {
    std::optional<data::User> User;
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
};

struct UserDataGetDefaultModel {
    std::vector<data::Shop> Shops;
    std::vector<data::InGameNotice> InGameNotices;
    // Only when everything was asked for.
    std::vector<data::Trade> Trades;
    // Like Trades, filled by UserDataAllGet and left empty by UserDataGet.
    std::vector<data::UserFundPass> UserFundPass;
};

struct UserGetVignetteItemsGetDefaultModel {
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    // Separate from the lists above, which hold the items themselves; these are ids alone.
    std::vector<std::string> AcquiredCharacterIds;
    std::vector<std::string> AcquiredOrnamentIds;
};

// All that the game needs of the player when it starts.
struct UserDataAllGetDefaultModel {
    // The member has the same name as its type. The remote:: prefix is needed because an
    // unqualified type name may not change its meaning within the class.
    remote::UserInfoGetDefaultModel UserInfoGetDefaultModel;
    remote::UserDataGetDefaultModel UserDataGetDefaultModel;
    // Borrows the model of another request; the mapper fills it from the response's formations.
    FormationFavoritePostDefaultModel FormationGetDefaultModel;
    remote::UserGetVignetteItemsGetDefaultModel UserGetVignetteItemsGetDefaultModel;
    // Holds the same notices as UserDataGetDefaultModel.InGameNotices, as a copy of its own, so
    // changing one leaves the other as it was.
    remote::InGameNoticeListGetDefaultModel InGameNoticeListGetDefaultModel;
    std::vector<data::UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<data::UserPictureBookOrnament> UserPictureBookOrnaments;
    std::vector<data::UserPictureBook> UserPictureBooks;
};

struct UserChangeNamePostDefaultModel {
    std::optional<data::User> User;
};

struct UserRecoveryStaminaPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
};

struct UserOtherShipInfoPostDefaultModel {
    std::optional<data::OtherShipDetail> OtherShipDetail;
};

struct UserStoreProductHistoriesGetDefaultModel {
    std::vector<data::UserStoreProductHistory> ProductHistories;
};

struct AgeLimitTypePostDefaultModel {
    std::optional<data::UserStoreInfo> UserStoreInfo;
};

// The id comes from the server's answer, not from the caller's argument.
struct UserReceiveReactionPostDefaultModel {
    std::string ReactionId;
};

}  // namespace game::remote
