/*
 * Defines the data for signing in and for reading or changing the player's own account, items,
 * stamina and name. The login reply is the widest: it gathers the user's state, unfinished play,
 * schedules and flags in one struct. Other replies return smaller parts, such as the shops and
 * notices alone or the user record alone. QuestShareResult and Message come first because later
 * structs hold them inside an optional, which needs the complete type. FIELDS repeats each
 * struct's members in declared order and has to change along with them.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/Enumerations.h"
#include "data/records/Events.h"
#include "data/records/Notices.h"
#include "data/records/OtherShip.h"
#include "data/records/PictureBook.h"
#include "data/records/Shop.h"
#include "data/records/Social.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserFormation.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"

// Signing in, and the player's own data.
namespace game::data {

// What sharing a quest earned.
struct QuestShareResult {
    std::string FriendId;
    // The points before and after are both stored, but no difference is. With 10 here and 15 in
    // FriendshipPoint, a caller works out the gain of 5 itself.
    int32_t BeforeFriendshipPoint = 0;
    int32_t FriendshipPoint = 0;
    std::vector<Item> Items;
    FIELDS(QuestShareResult, FriendId, BeforeFriendshipPoint, FriendshipPoint, Items)
};

// Must be defined before Hello200Response, since std::optional cannot hold an incomplete type.
struct Message {
    std::string Content;
    std::vector<std::string> Tags;
    FIELDS(Message, Content, Tags)
};

struct HelloRequest {
    std::string PetId;
    // Unset is not the same as zero: a limit of 0 is a value that was given, while an empty
    // optional means none was.
    std::optional<int32_t> Limit;
    std::optional<int32_t> Offset;
    std::optional<data::User> User;
    FIELDS(HelloRequest, PetId, Limit, Offset, User)
};

struct Hello200Response {
    int32_t Code = 0;
    // Needs data:: since the member takes the name of the struct Message above.
    std::optional<data::Message> Message;
    FIELDS(Hello200Response, Code, Message)
};

struct UserChangeAgeLimitTypePostRequest {
    // Starts at the enum's zero value, which may not be the wanted limit, so set it before
    // sending.
    EnumAgeLimitType AgeLimitType{};
    FIELDS(UserChangeAgeLimitTypePostRequest, AgeLimitType)
};

struct UserConfirmTermsPostRequest {
    FIELDS(UserConfirmTermsPostRequest)
};

// Empty, like UserDataGetRequest below. Only the type tells the full data request from the small
// one.
struct UserDataAllGetRequest {
    FIELDS(UserDataAllGetRequest)
};

struct UserDataGetRequest {
    FIELDS(UserDataGetRequest)
};

struct UserDeletePostRequest {
    FIELDS(UserDeletePostRequest)
};

struct UserFavoriteVignetteItemsPostRequest {
    // One type covers both lists, so changing favourites of two types takes two requests.
    EnumVignetteItemType Type{};
    std::vector<std::string> SetUserItemIds;
    // Nothing stops an id from being in both lists, so the caller has to keep the two apart.
    std::vector<std::string> ResetUserItemIds;
    FIELDS(UserFavoriteVignetteItemsPostRequest, Type, SetUserItemIds, ResetUserItemIds)
};

struct UserGetVignetteItemsGetRequest {
    FIELDS(UserGetVignetteItemsGetRequest)
};

struct UserInfoGetRequest {
    FIELDS(UserInfoGetRequest)
};

struct UserLoginPostRequest {
    FIELDS(UserLoginPostRequest)
};

struct UserOtherShipInfoPostRequest {
    std::string TargetUserId;
    FIELDS(UserOtherShipInfoPostRequest, TargetUserId)
};

struct UserReceiveReactionPostRequest {
    // Four ids of the same string type follow each other here. The compiler cannot notice when two
    // are mixed up, so assign them by name.
    std::string UserId;
    std::string FriendUserId;
    std::string ReactFriendId;
    std::string Id;
    FIELDS(UserReceiveReactionPostRequest, UserId, FriendUserId, ReactFriendId, Id)
};

// Sends only the verification id, with no digest and no skip flag, unlike the advertisement
// requests of the shop and of quick digs.
struct UserRecoveryStaminaAdPostRequest {
    std::string VerificationId;
    FIELDS(UserRecoveryStaminaAdPostRequest, VerificationId)
};

struct UserRecoveryStaminaPostRequest {
    EnumRecoveryType RecoveryType{};
    FIELDS(UserRecoveryStaminaPostRequest, RecoveryType)
};

struct UserSaleVignetteItemsPostRequest {
    // Characters and ornaments are sold in one call but listed apart, so an id has to go into the
    // list of its own kind.
    std::vector<std::string> UserCharacterIds;
    std::vector<std::string> UserOrnamentIds;
    FIELDS(UserSaleVignetteItemsPostRequest, UserCharacterIds, UserOrnamentIds)
};

struct UserSetNamePostRequest {
    // No length or content rule is applied here, and an empty name is possible.
    std::string Name;
    FIELDS(UserSetNamePostRequest, Name)
};

struct UserStoreProductHistoriesGetRequest {
    FIELDS(UserStoreProductHistoriesGetRequest)
};

struct UserChangeAgeLimitTypePostDefaultResponse {
    std::optional<data::UserStoreInfo> UserStoreInfo;
    FIELDS(UserChangeAgeLimitTypePostDefaultResponse, UserStoreInfo)
};

// Holds whole lists together with the user's records. An empty list cannot be told from one that
// was not sent, so think about that before replacing stored data with it.
struct UserDataAllGetDefaultResponse {
    std::optional<data::User> User;
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
    std::vector<Shop> Shops;
    std::vector<Trade> Trades;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    // Ids only, held separately from the owned characters in UserCharacters, so the two lists need
    // not match in length or order.
    std::vector<std::string> AcquiredCharacterIds;
    std::vector<std::string> AcquiredOrnamentIds;
    std::vector<UserFormation> UserFormations;
    std::vector<InGameNotice> InGameNotices;
    std::vector<std::string> OpenedPopAreaInfoCharacterIds;
    std::vector<UserFundPass> UserFundPasses;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    FIELDS(UserDataAllGetDefaultResponse, User, UserParameter, UserPictureBookProgress, Shops, Trades,
           UserCharacters, UserOrnaments, AcquiredCharacterIds, AcquiredOrnamentIds, UserFormations,
           InGameNotices, OpenedPopAreaInfoCharacterIds, UserFundPasses, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments)
};

// The small counterpart of UserDataAllGetDefaultResponse, with just two of its lists.
struct UserDataGetDefaultResponse {
    std::vector<Shop> Shops;
    std::vector<InGameNotice> InGameNotices;
    FIELDS(UserDataGetDefaultResponse, Shops, InGameNotices)
};

// Repeats four lists of UserDataAllGetDefaultResponse under the same names and types, so code that
// handles them can serve both replies.
struct UserGetVignetteItemsGetDefaultResponse {
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<std::string> AcquiredCharacterIds;
    std::vector<std::string> AcquiredOrnamentIds;
    FIELDS(UserGetVignetteItemsGetDefaultResponse, UserCharacters, UserOrnaments, AcquiredCharacterIds,
           AcquiredOrnamentIds)
};

// Its three records are each optional and may be missing one by one.
struct UserInfoGetDefaultResponse {
    std::optional<data::User> User;
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserPictureBookProgress> UserPictureBookProgress;
    FIELDS(UserInfoGetDefaultResponse, User, UserParameter, UserPictureBookProgress)
};

struct UserLoginPostDefaultResponse {
    // May be unset, so check that it is present before branching on the status.
    std::optional<EnumLoginResultStatus> ResultStatus;
    // Belongs with UnreadRewardScenarioId and UnreadRewardScenarioDungeonId further down. The
    // three match the members of ScenarioReadPostRequest, which takes the type as an int, so the
    // enum has to be converted.
    std::optional<EnumDungeonType> UnreadRewardScenarioDungeonType;
    std::optional<data::User> User;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserItem> UserItems;
    std::optional<data::UserShip> UserShip;
    std::vector<UserCloud> UserClouds;
    // Not optional, unlike the other times in these headers, so a time that was never set looks
    // like a default DateTime.
    DateTime ServerTime;
    // Unfinished play is held in four separate optionals: this clue choice, a dungeon, a duel
    // battle and a rotation PvP. The struct allows several to be set at once, so code that resumes
    // play has to choose an order.
    std::optional<data::UnfinishedSelectClue> UnfinishedSelectClue;
    std::vector<LotLandmark> LotLandmarks;
    std::optional<data::UserStoreInfo> UserStoreInfo;
    // These flags start false, so a fresh reply asks for no update and announces no login bonus.
    bool RecommendAppVersionUpdate = false;
    bool ExistsLoginBonus = false;
    std::optional<data::UnfinishedPlayDungeon> UnfinishedPlayDungeon;
    std::vector<std::string> InviteeUserNames;
    bool IsEndRaidQuest = false;
    bool IsUpdatableTermsVersion = false;
    std::optional<data::TutorialStatus> TutorialStatus;
    bool ExistsEventSeasonReward = false;
    // An id as text, empty by default. ExistsEventSeasonReward is a separate flag, and nothing
    // here keeps the two in step.
    std::string SeasonRewardRotationPvPAutoNumberingEventId;
    std::optional<data::UnfinishedPlayDuelBattle> UnfinishedPlayDuelBattle;
    std::optional<data::UnfinishedPlayRotationPvp> UnfinishedPlayRotationPvp;
    bool IsInputInviteCode = false;
    std::vector<UserFixedLocationQuest> UserFixedLocationQuests;
    bool IsReceiveFundPass = false;
    std::vector<Banner> Banners;
    // Empty when there is no unread story, since it is not optional. Test for an empty string, not
    // for presence.
    std::string UnreadRewardScenarioId;
    std::string UnreadRewardScenarioDungeonId;
    std::vector<FixedScheduleContent> FixedScheduleContents;
    std::optional<data::SevenDaysMissionParameter> SevenDaysMissionParameter;
    std::optional<data::RotationPvpScheduleParameter> RotationPvpScheduleParameter;
    // A list here, while the roulette replies bring a single record, so an update from one of them
    // has to find its entry in this list.
    std::vector<UserRoulette> UserRoulettes;
    std::optional<data::UserQuickDig> UserQuickDig;
    std::string LastPlayAreaId;
    int ReceivePresentCumulativeRewardCount = 0;
    // The longest list in this header. It runs in the same order as the declarations, which makes
    // a forgotten member easier to spot when one is added.
    FIELDS(UserLoginPostDefaultResponse, ResultStatus, UnreadRewardScenarioDungeonType, User, UserParameter,
           UserItems, UserShip, UserClouds, ServerTime, UnfinishedSelectClue, LotLandmarks, UserStoreInfo,
           RecommendAppVersionUpdate, ExistsLoginBonus, UnfinishedPlayDungeon, InviteeUserNames,
           IsEndRaidQuest, IsUpdatableTermsVersion, TutorialStatus, ExistsEventSeasonReward,
           SeasonRewardRotationPvPAutoNumberingEventId, UnfinishedPlayDuelBattle, UnfinishedPlayRotationPvp,
           IsInputInviteCode, UserFixedLocationQuests, IsReceiveFundPass, Banners, UnreadRewardScenarioId,
           UnreadRewardScenarioDungeonId, FixedScheduleContents, SevenDaysMissionParameter,
           RotationPvpScheduleParameter, UserRoulettes, UserQuickDig, LastPlayAreaId,
           ReceivePresentCumulativeRewardCount)
};

struct UserOtherShipInfoPostDefaultResponse {
    // May be empty, so code that shows another ship has to handle a reply without details.
    std::optional<data::OtherShipDetail> OtherShipDetail;
    FIELDS(UserOtherShipInfoPostDefaultResponse, OtherShipDetail)
};

struct UserReceiveReactionPostDefaultResponse {
    std::string Id;
    // Relies on QuestShareResult being defined at the top of this header. It can be absent even
    // when Id is filled.
    std::optional<data::QuestShareResult> QuestShareResult;
    FIELDS(UserReceiveReactionPostDefaultResponse, Id, QuestShareResult)
};

struct UserRecoveryStaminaPostDefaultResponse {
    // The updated stamina has to be read through this record, as the reply has no stamina member
    // of its own.
    std::optional<data::UserParameter> UserParameter;
    FIELDS(UserRecoveryStaminaPostDefaultResponse, UserParameter)
};

struct UserSaleVignetteItemsPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    // Names the characters to drop from the stored list. Use these ids, not the ones in the
    // request, because the two are separate lists and may differ.
    std::vector<std::string> RemoveUserCharacterIds;
    std::vector<std::string> RemoveUserOrnamentIds;
    FIELDS(UserSaleVignetteItemsPostDefaultResponse, UserParameter, RemoveUserCharacterIds,
           RemoveUserOrnamentIds)
};

struct UserSetNamePostDefaultResponse {
    // Returns a whole user record and not just the name, so a caller can replace its stored one
    // when this is set.
    std::optional<data::User> User;
    FIELDS(UserSetNamePostDefaultResponse, User)
};

struct UserStoreProductHistoriesGetDefaultResponse {
    // Holds any number of entries, and an empty list is valid for a user without purchases.
    std::vector<UserStoreProductHistory> UserStoreProductHistories;
    FIELDS(UserStoreProductHistoriesGetDefaultResponse, UserStoreProductHistories)
};

}  // namespace game::data
