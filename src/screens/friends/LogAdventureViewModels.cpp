/*
 * Turns one entry of the remote adventure log into a line for the list, and works out what that
 * line shows. Create finds the kind of entry by testing which model type the object has, then
 * fills LogType and whichever of Vignette, Area and Friend belong to that kind. The getters of the
 * line ask no services: they switch on LogType or on the share status stored in Area. An optional
 * that was not filled stays empty, and the getters have to cope with that. For a reward quest the
 * share status is settled once, at creation, from the quest's state, the player's own map and
 * whose log it is.
 */
#include "screens/friends/LogAdventureViewModels.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserDungeons.h"
#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "world/story/StoryScene.h"

namespace game::screens {

using LogType = LogAdventureDef::LogType;
using PartsType = LogAdventureDef::PartsType;
using RewardType = LogAdventureDef::RewardType;

// The three reward types map one to one. There is no default, so a new reward type has to be added
// here or it ends in the exception.
DioramaPlacementType LogAdventureVignetteViewModel::GetDioramaPlacementType() const {
    switch (RewardType) {
        case RewardType::Character:
            return DioramaPlacementType::Character;
        case RewardType::Ornament:
            return DioramaPlacementType::Ornament;
        case RewardType::Coin:
            return DioramaPlacementType::Coin;
    }
    throw ArgumentOutOfRangeException("RewardType");
}

// ---- a line

std::string LogAdventureViewModel::GetMessage() const {
    // Passes the key and its arguments on to Localization, so that the cases below differ only in
    // what they put into the text.
    const auto text = [](const char* key, const auto&... arguments) {
        return Localization::Get(key, arguments...);
    };
    // A line without an Area gets an empty one here, so the cases can read its names
    // unconditionally and at worst put empty strings into the text.
    const auto area = Area.value_or(LogAdventureAreaViewModel());
    const auto name = Friend ? Friend->Name : std::string();
    switch (LogType) {
        case LogType::Date:
            // The heading of a day carries its finished text in DateTime, so nothing is localized.
            return DateTime;
        case LogType::Login:
            return Localization::Get("log_adventure_login");
        case LogType::DiscoveryArea:
            return text("log_adventure_newly_area", area.AreaName);
        case LogType::DungeonClear:
            return text("log_adventure_clear_dungeon", area.AreaName, area.DungeonName);
        case LogType::AreaClear:
            return text("log_adventure_clear_area", area.AreaName);
        case LogType::Friendship:
            // Points and name come from the same optional. Without a Friend the text is built with
            // an empty name and 0 points.
            return text("log_adventure_friend_rank_up", name, Friend ? Friend->Point : 0);
        case LogType::RewardQuestClear:
            return text("log_adventure_reward_quest_clear", area.AreaName, area.QuestCategoryName);
        case LogType::MaxRank:
            return text("log_adventure_rank_max", Vignette ? Vignette->Name : "");
        case LogType::FriendBattle:
            return text("log_adventure_friend_battle", name);
        case LogType::DuelBattle:
            return text("log_adventure_duel_battle", name);
        // Kinds with no text of their own end here, NewlyDiorama among them, and give an empty
        // string.
        default:
            return {};
    }
}

// Picks which kind of row draws the line. Only dates, reward quests and the two vignette kinds
// have a special row; logins, discoveries, clears, friendship and battles all share the plain
// Message row.
PartsType LogAdventureViewModel::GetPartsLogType() const {
    switch (LogType) {
        case LogType::Date:
            return PartsType::Date;
        case LogType::RewardQuestClear:
            return PartsType::RewardQuest;
        case LogType::NewlyDiorama:
        case LogType::MaxRank:
            return PartsType::VignetteAchieve;
        default:
            return PartsType::Message;
    }
}

// Names just the kinds that GetPartsLogType sends to the Message row. Date, RewardQuestClear,
// NewlyDiorama and MaxRank have no icon here: asking for one logs a warning and falls back to the
// login icon, so the list still gets a usable value.
LogAdventureIconType LogAdventureViewModel::GetIconType() const {
    switch (LogType) {
        case LogType::Login:
            return LogAdventureIconType::LoginAndDungeonClear;
        case LogType::DiscoveryArea:
        case LogType::DungeonClear:
        case LogType::AreaClear:
            return LogAdventureIconType::DiscoveryArea;
        case LogType::Friendship:
        case LogType::FriendBattle:
        case LogType::DuelBattle:
            return LogAdventureIconType::Friendship;
        default:
            Log::Warning(std::string(EnumText(LogType)) + "が存在しないようです");
            return LogAdventureIconType::LoginAndDungeonClear;
    }
}

// The icon gives the reason why a quest can't be brought over: shared, cleared or out of period.
// The statuses without such a reason give None, and so does a line without an Area.
LogAdventureShareIconType LogAdventureViewModel::GetShareIconType() const {
    if (!Area) return LogAdventureShareIconType::None;
    switch (Area->SharedButtonStatusType) {
        case SharedButtonStatusType::InActiveByShared:
            return LogAdventureShareIconType::Shared;
        case SharedButtonStatusType::InActiveByCleared:
            return LogAdventureShareIconType::Clear;
        case SharedButtonStatusType::InActiveByOutByPeriod:
            return LogAdventureShareIconType::OutOfPeriod;
        case SharedButtonStatusType::InActive:
        case SharedButtonStatusType::Active:
        case SharedButtonStatusType::ActiveWithGray:
            return LogAdventureShareIconType::None;
    }
    // All six statuses are handled above, so only a value outside the enumeration gets here.
    throw ArgumentOutOfRangeException("SharedButtonStatusType");
}
// Only plain InActive hides the button. The InActiveBy statuses keep it visible, because
// GetShareIconType has a reason to show for them. A cleared quest, for example, is
// InActiveByCleared: the button is visible and the icon is Clear.
bool LogAdventureViewModel::IsShareButtonVisible() const {
    return Area && Area->SharedButtonStatusType != SharedButtonStatusType::InActive;
}
// Gray is a look of its own and not the same as inactive: ActiveWithGray is the one status that
// gives it.
bool LogAdventureViewModel::IsShareButtonGray() const {
    return Area && Area->SharedButtonStatusType == SharedButtonStatusType::ActiveWithGray;
}

// ---- from the log

bool AlreadyDiscoveryChecker::IsAlreadyDiscovery(const std::string& userDungeonId) const {
    // Two sources can say that the dungeon is on the map: the player's own records and the world
    // map itself. Either is enough, and the map is asked only when the records say no.
    const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(userDungeonId);
    // IsEmpty is asked first, so that playability is read only from a real record.
    return (!dungeon->IsEmpty() && dungeon->IsPlayable()) ||
           _worldMapVisualizer->IsActiveDungeon(userDungeonId);
}

// Reduces the quest's share state to what the button does. The result also depends on whether the
// dungeon is on the player's map and on whose log is being read.
static SharedButtonStatusType ConvertToButtonStatus(data::EnumShareQuestButtonType shareQuestButtonType,
                                                    bool isDiscovery, bool isPlayer) {
    using enum data::EnumShareQuestButtonType;
    using enum SharedButtonStatusType;
    // Being on the map outranks every share state. Even a cleared or expired quest loses its
    // button then, instead of showing its reason.
    if (isDiscovery) return InActive;
    switch (shareQuestButtonType) {
        case disable:
            return InActive;
        case inTime:
        case received:
        case limited:
            return Active;
        case overTime:
            return InActiveByOutByPeriod;
        case failed:
            // The same failed quest looks different by owner. In the player's own log it becomes
            // ActiveWithGray, a visible gray button without an icon; in a friend's log it becomes
            // InActiveByShared, which shows the Shared icon.
            return isPlayer ? ActiveWithGray : InActiveByShared;
        case cleared:
            return InActiveByCleared;
    }
    throw ArgumentOutOfRangeException("modelShareQuestButtonType");
}

// Casts the pointer and not the reference, so a model of another type gives null instead of
// throwing std::bad_cast. That lets the callers use it as a condition.
template <class Model>
static const Model* As(const remote::ILogAdventureModel& log) {
    return dynamic_cast<const Model*>(&log);
}

// The first matching type decides, so the order of the tests matters for a model that implements
// more than one of these interfaces. The user's and the friend's ids are used only for reward
// quests, where they go into the Area.
LogAdventureViewModel LogAdventureViewModelCreator::Create(const remote::ILogAdventureModel& log,
                                                           const std::string& userId,
                                                           const std::string& friendId) const {
    using namespace remote;
    // The id is set for each kind of entry. A model that matches no branch comes back with this id
    // and the default LogType.
    LogAdventureViewModel line{.ActionLogId = log.ActionId};
    if (const auto* quest = As<SharableQuest>(log)) {
        line.LogType = LogType::RewardQuestClear;
        line.Vignette = CreateRewardViewModel(log, *quest);
        line.Area = CreateSharableAreaViewModel(*quest, userId, friendId);
    } else if (const auto* vignette = As<ILogAdventureVignetteModel>(log)) {
        line.LogType = LogType::MaxRank;
        // Filled by position, so these values must keep the order in which
        // LogAdventureVignetteViewModel declares its fields.
        line.Vignette = {vignette->Type, vignette->Rarity,      vignette->Rank,           vignette->UniqueId,
                         vignette->Name, vignette->ElementType, vignette->DifficultyLevel};
    } else if (const auto* area = As<ILogAdventureAreaInfoModel>(log)) {
        // A dungeon entry is looked for only among area entries, as its name can't be found
        // without the area's number.
        const auto* dungeon = As<ILogAdventureDungeonModel>(log);
        // The narrower types are tested first; an area entry that is neither a cleared dungeon nor
        // a cleared area counts as a discovery.
        line.LogType = dungeon                               ? LogType::DungeonClear
                       : As<ClearAreaLogAdventureModel>(log) ? LogType::AreaClear
                                                             : LogType::DiscoveryArea;
        line.Area = {.AreaNo = area->AreaNo,
                     .AreaName = area->AreaName,
                     .DungeonName = dungeon ? DungeonName(area->AreaNo, dungeon->DungeonNo) : ""};
    } else if (const auto* other = As<ILogAdventureFriendModel>(log)) {
        const auto* friendship = As<ILogAdventureFriendshipPointModel>(log);
        // Works by elimination too: an entry about a friend that is neither friendship nor a
        // friend battle is taken for a duel.
        line.LogType = friendship                            ? LogType::Friendship
                       : As<FriendBattleAdventureModel>(log) ? LogType::FriendBattle
                                                             : LogType::DuelBattle;
        line.Friend = {other->FriendName, friendship ? friendship->FriendshipPoint : 0};
    } else if (As<LoginAdventureModel>(log)) {
        line.LogType = LogType::Login;
    }
    return line;
}

// What the quest gave.
auto LogAdventureViewModelCreator::CreateRewardViewModel(const remote::ILogAdventureModel& log,
                                                         const SharableQuest& quest) const -> Vignette {
    using namespace remote;
    // The log and the quest are one object seen through two types: the log tells which quest it
    // was, the quest supplies element and difficulty.
    const auto create = [&](RewardType type, const std::string& uniqueId) {
        return CreateVignetteViewModel(type, uniqueId, quest);
    };
    // Bosses, raids and enemies give a character, breakables and treasures an ornament.
    if (const auto* boss = As<ClearBossQuestLogAdventureModel>(log))
        return create(RewardType::Character, boss->BossUniqueId);
    if (const auto* raid = As<ClearRaidQuestLogAdventureModel>(log))
        return create(RewardType::Character, raid->BossUniqueId);
    if (const auto* enemy = As<ClearLotEnemyQuestLogAdventureModel>(log))
        return create(RewardType::Character, enemy->EnemyUniqueId);
    if (const auto* breakable = As<ClearLotBreakableQuestLogAdventureModel>(log))
        return create(RewardType::Ornament, breakable->OrnamentUniqueId);
    if (const auto* treasure = As<ClearTreasureQuestLogAdventureModel>(log))
        return create(RewardType::Ornament, treasure->OrnamentUniqueId);
    // Whatever is left counts as coins. An event item passes its id on so that its own name can be
    // shown; without one the id is empty and the plain coin is made.
    const auto* eventItem = As<ClearLotEventItemQuestLogAdventureModel>(log);
    return create(RewardType::Coin, eventItem ? eventItem->ItemId : std::string());
}

// Finds a dungeon by two numbers. For area 3 and dungeon 2 it takes the row with AreaNo 3, reads
// its WorldMapAreaId, and then looks for the dungeon with that AreaId and MainDungeonNo 2.
std::string LogAdventureViewModelCreator::DungeonName(int areaNo, int dungeonNo) const {
    for (const auto& area : _mstWorldMapAreas->GetAll()) {
        if (area.AreaNo != areaNo) continue;
        for (const auto& dungeon : _mstMainDungeons->GetAll()) {
            if (dungeon.AreaId == area.WorldMapAreaId && dungeon.MainDungeonNo == dungeonNo)
                return dungeon.LocalizeName();
        }
        // Only the first row with this number is searched. If it has no such dungeon, the name
        // stays empty.
        break;
    }
    return {};
}

// What the tables don't know shows as coins.
auto LogAdventureViewModelCreator::CreateVignetteViewModel(RewardType rewardType, const std::string& uniqueId,
                                                           const SharableQuest& quest) const -> Vignette {
    // Builds the vignette for a row that was found. The rank is fixed at 1, and the name comes
    // from the row, not from the log.
    const auto found = [&](const auto* row, int rarity, data::EnumElementType element) {
        return Vignette{rewardType, rarity, 1, uniqueId, row->LocalizeName(), element, quest.DifficultyLevel};
    };
    // A coin reward with an id is an event item. Without an id it matches none of the branches and
    // goes straight to the plain coin at the end.
    if (!uniqueId.empty() && rewardType == RewardType::Coin) {
        // A null row and an empty one are treated alike, as unknown.
        if (const auto item = _mstItems->Get(uniqueId); item && !item->IsEmpty())
            return found(item, 1, data::EnumElementType::Unknown);
    } else if (rewardType == RewardType::Ornament) {
        if (const auto ornament = _mstOrnaments->Get(uniqueId); ornament && !ornament->IsEmpty())
            return found(ornament, ornament->Rarity, quest.AreaElementType);
    } else if (rewardType == RewardType::Character) {
        if (const auto character = _mstCharacters->Get(uniqueId); character && !character->IsEmpty())
            return found(character, character->Rarity, quest.AreaElementType);
    }
    // The type asked for is dropped here: a character without a row becomes a Coin with no id and
    // no name, so HasUniqueId is false and IsCoinReward true. Only the difficulty is kept.
    return {.RewardType = RewardType::Coin, .DifficultyLevel = quest.DifficultyLevel};
}

auto LogAdventureViewModelCreator::CreateSharableAreaViewModel(const SharableQuest& quest,
                                                               const std::string& userId,
                                                               const std::string& friendId) const -> Area {
    const bool isDiscovery = _alreadyDiscoveryChecker->IsAlreadyDiscovery(quest.UserDungeonId);
    // Compares the owner of the log with the signed-in account; it decides how a failed quest's
    // button looks.
    const bool isPlayer = userId == _accountGetter->GetUserAccount().UserId;
    // Designated initializers must follow the order of declaration in LogAdventureAreaViewModel.
    // DungeonName is left out and stays empty, since a reward quest is described by its category.
    return {
        .ElementType = quest.AreaElementType,
        .Rank = quest.AreaRank,
        .AreaNo = quest.AreaNo,
        .AreaName = quest.AreaName,
        .UserDungeonId = quest.UserDungeonId,
        .QuestCategoryName = quest.QuestCategoryName,
        .ShareableId = quest.ShareableId,
        .UserId = userId,
        .FriendId = friendId,
        .IsRemember = quest.ShareQuestButtonType == data::EnumShareQuestButtonType::received,
        .SharedButtonStatusType = ConvertToButtonStatus(quest.ShareQuestButtonType, isDiscovery, isPlayer)};
}

}  // namespace game::screens
