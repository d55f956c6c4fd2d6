/*
 * Defines the data carried by the gacha, shop and trade calls as plain structs, with requests and
 * replies as separate types. A caller fills in a request, and the matching reply brings back user
 * records, counts and lists to read. No struct checks or changes its own values, so any rule about
 * them belongs to the code that uses them. Each struct repeats its name and then its members, in
 * declared order, in FIELDS, so adding, renaming or removing a member means editing both places.
 * Optional members can be absent, while lists, counts and flags start empty, zero or false.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/Enumerations.h"
#include "data/records/PictureBook.h"
#include "data/records/Shop.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// Gachas, shops and trades.
namespace game::data {

struct GachaDrawPostRequest {
    std::string GachaId;
    std::string GachaButtonId;
    // Starts false, so a general ticket has to be asked for explicitly.
    bool UseGeneralTicket = false;
    // This text has three states: unset, empty and filled. An empty string still counts as
    // present, so has_value() alone does not tell whether an advertisement was involved.
    std::optional<std::string> VerificationId;  // "" without an advertisement
    std::optional<std::string> VerificationDigest;
    // Read the held value, not just the optional: if (IsAdSkip) is true even when it holds false.
    // IsAdSkip.value_or(false) treats unset and false alike.
    std::optional<bool> IsAdSkip;
    FIELDS(GachaDrawPostRequest, GachaId, GachaButtonId, UseGeneralTicket, VerificationId, VerificationDigest,
           IsAdSkip)
};

struct GachaListGetRequest {
    // With no members, FIELDS gets only the struct's name, and the type alone says what is being
    // asked for.
    FIELDS(GachaListGetRequest)
};

struct GachaRateInfoPostRequest {
    std::string GachaId;
    FIELDS(GachaRateInfoPostRequest, GachaId)
};

struct GachaSelectCharacterPostRequest {
    std::string GachaId;
    // The list may be empty or hold an id twice, because nothing here checks it.
    std::vector<std::string> SelectedCharacterIds;
    FIELDS(GachaSelectCharacterPostRequest, GachaId, SelectedCharacterIds)
};

struct GachaDrawPostDefaultResponse {
    std::vector<GachaDrawResult> DrawResults;
    std::vector<GachaButton> GachaButtons;
    // The data:: prefix is required because the member has the same name as its type. Unqualified,
    // the name would change meaning inside the struct, which C++ does not allow. The other members
    // written with data:: need it for the same reason.
    std::optional<data::UserParameter> UserParameter;
    std::optional<UserItem> UserTicketItem;
    // Same type as an entry of DrawResults but kept outside that list, so a loop over DrawResults
    // does not reach it.
    std::optional<GachaDrawResult> BonusPrize;
    std::optional<UserItem> UserMileagePointItem;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(GachaDrawPostDefaultResponse, DrawResults, GachaButtons, UserParameter, UserTicketItem, BonusPrize,
           UserMileagePointItem, UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments,
           ExplorerPowerFundPass)
};

struct GachaListGetDefaultResponse {
    std::vector<Gacha> Gachas;
    std::optional<UserItem> UserMileagePointItem;
    FIELDS(GachaListGetDefaultResponse, Gachas, UserMileagePointItem)
};

struct GachaRateInfoPostDefaultResponse {
    // Holds the rates as markup text, so a caller that needs numbers has to parse them out.
    std::string Html;
    FIELDS(GachaRateInfoPostDefaultResponse, Html)
};

struct ShopFundPassReceivePostRequest {
    std::string FundPassId;
    std::vector<std::string> FundPassLevelRewardIds;
    FIELDS(ShopFundPassReceivePostRequest, FundPassId, FundPassLevelRewardIds)
};

struct ShopFundPassReceiveRewardPostRequest {
    FIELDS(ShopFundPassReceiveRewardPostRequest)
};

// Has the same members as ShopFundPassReceivePostRequest but is a separate type, so the compiler
// stops one from being passed as the other.
struct ShopFundRankUpPassReceivePostRequest {
    std::string FundPassId;
    std::vector<std::string> FundPassLevelRewardIds;
    FIELDS(ShopFundRankUpPassReceivePostRequest, FundPassId, FundPassLevelRewardIds)
};

struct ShopPreparePurchasePostRequest {
    std::string OprProductId;
    FIELDS(ShopPreparePurchasePostRequest, OprProductId)
};

struct ShopPurchaseAdPostRequest {
    std::string ShopProductId;
    // Plain strings here, unlike the optional ones in GachaDrawPostRequest, so an empty string is
    // the only way to leave them out.
    std::string VerificationId;
    std::string VerificationDigest;
    std::optional<bool> AdSkipped;
    FIELDS(ShopPurchaseAdPostRequest, ShopProductId, VerificationId, VerificationDigest, AdSkipped)
};

struct ShopPurchaseInventoryPostRequest {
    // The braces set the enum to its zero value. Without them a fresh request would hold an
    // indeterminate value.
    EnumPurchaseInventoryType Type{};
    FIELDS(ShopPurchaseInventoryPostRequest, Type)
};

struct ShopPurchasePostRequest {
    std::string Receipt;
    std::string ProductId;
    // Text keeps the price exactly as given: "1.10" keeps its last zero, and no digit is lost to
    // floating-point rounding.
    std::string Price;
    std::string RawPriceString;
    std::string CurrencyCode;
    FIELDS(ShopPurchasePostRequest, Receipt, ProductId, Price, RawPriceString, CurrencyCode)
};

struct ShopPurchaseWithResourcePostRequest {
    std::string OprProductId;
    FIELDS(ShopPurchaseWithResourcePostRequest, OprProductId)
};

struct ShopFundPassReceivePostDefaultResponse {
    // Zero in a fresh object, so a reply that brought no count looks the same as one that counted
    // zero presents.
    int AddPresentNum = 0;
    std::vector<UserFundPass> UserFundPasses;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    FIELDS(ShopFundPassReceivePostDefaultResponse, AddPresentNum, UserFundPasses, UserParameter,
           UserCharacters, UserOrnaments, UserItems, DisplayObtainInfos, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments)
};

// Reports only the present count and the passes. Unlike the two other fund pass replies, it has no
// lists of characters, ornaments or items.
struct ShopFundPassReceiveRewardPostDefaultResponse {
    int AddPresentNum = 0;
    std::vector<UserFundPass> UserFundPasses;
    FIELDS(ShopFundPassReceiveRewardPostDefaultResponse, AddPresentNum, UserFundPasses)
};

struct ShopFundRankUpPassReceivePostDefaultResponse {
    int AddPresentNum = 0;
    // One optional pass, where ShopFundPassReceivePostDefaultResponse has a list. Check that it is
    // set before reading it.
    std::optional<data::UserFundPass> UserFundPass;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    FIELDS(ShopFundRankUpPassReceivePostDefaultResponse, AddPresentNum, UserFundPass, UserParameter,
           UserCharacters, UserOrnaments, UserItems, DisplayObtainInfos, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments)
};

struct ShopPreparePurchasePostDefaultResponse {
    // Can be unset, and dereferencing an empty optional is undefined behaviour, so test it first.
    std::optional<data::UserStoreAllowance> UserStoreAllowance;
    FIELDS(ShopPreparePurchasePostDefaultResponse, UserStoreAllowance)
};

struct ShopPurchaseAdPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<Shop> Shops;
    // The request calls its id ShopProductId. Nothing here ties the two values together, so do not
    // assume they are equal.
    std::string OprShopProductId;
    int AddPresentNum = 0;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    FIELDS(ShopPurchaseAdPostDefaultResponse, UserParameter, Shops, OprShopProductId, AddPresentNum,
           DisplayObtainInfos)
};

struct ShopPurchaseInventoryPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    FIELDS(ShopPurchaseInventoryPostDefaultResponse, UserParameter)
};

struct ShopPurchasePostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<Shop> Shops;
    std::string OprProductId;
    int AddPresentNum = 0;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    bool IsSandbox = false;
    bool IsFirstPay = false;
    std::vector<UserFundPass> UserFundPasses;
    // Absent unless the reply brings it, so keep the previous record when this is empty rather
    // than overwrite it with defaults.
    std::optional<data::UserQuickDig> UserQuickDig;
    FIELDS(ShopPurchasePostDefaultResponse, UserParameter, Shops, OprProductId, AddPresentNum,
           DisplayObtainInfos, IsSandbox, IsFirstPay, UserFundPasses, UserQuickDig)
};

// Carries no product id, so a caller that needs to know what was bought has to keep OprProductId
// from its request.
struct ShopPurchaseWithResourcePostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<Shop> Shops;
    int AddPresentNum = 0;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    FIELDS(ShopPurchaseWithResourcePostDefaultResponse, UserParameter, Shops, AddPresentNum,
           DisplayObtainInfos)
};

struct TradePurchasePostRequest {
    std::string OprTradeProductId;
    FIELDS(TradePurchasePostRequest, OprTradeProductId)
};

struct TradePurchasePostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<Trade> Trades;
    int AddPresentNum = 0;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    // A single item and not a list, so at most one item record fits in this reply.
    std::optional<data::UserItem> UserItem;
    FIELDS(TradePurchasePostDefaultResponse, UserParameter, Trades, AddPresentNum, DisplayObtainInfos,
           UserItem)
};

}  // namespace game::data
