#pragma once

#include <memory>
#include <string>

#include "data/records/Enumerations.h"
#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/object/Object.h"

namespace game::data {
class MstCharacters;
class MstItems;
class MstMainDungeons;
class MstOrnaments;
class MstWorldMapAreas;
class UserDungeons;
struct IAccountGetter;
}  // namespace game::data
namespace game::remote {
struct ILogAdventureDungeonModel;
struct ILogAdventureModel;
struct ILogAdventureSharableRewardQuestModel;
struct ILogAdventureVignetteModel;
}  // namespace game::remote
namespace game::world {
struct IWorldMapVisualizer;
}

// The lines of the adventure log as they are shown.
namespace game::screens {

// Of the button that brings a line's quest onto the map.
ENUM(SharedButtonStatusType, InActive, InActiveByShared, InActiveByCleared, InActiveByOutByPeriod, Active,
     ActiveWithGray);
ENUM(LogAdventureIconType, LoginAndDungeonClear, DiscoveryArea, Friendship);
ENUM(LogAdventureShareIconType, None, Clear, Shared, OutOfPeriod);

struct LogAdventureAreaViewModel {
    data::EnumElementType ElementType{};
    int Rank = 0;
    int AreaNo = 0;
    std::string AreaName;
    std::string DungeonName;
    std::string UserDungeonId;
    std::string QuestCategoryName;
    std::string ShareableId;
    std::string UserId;    // whose log it is
    std::string FriendId;  // empty in the player's own log
    bool IsRemember = false;
    screens::SharedButtonStatusType SharedButtonStatusType{};
};

// What a quest gave, or what has reached its highest rank.
struct LogAdventureVignetteViewModel {
    LogAdventureDef::RewardType RewardType{};
    int Rare = 0;
    int Rank = 0;
    std::string UniqueId;
    std::string Name;
    data::EnumElementType ElementType{};
    int DifficultyLevel = 0;

    bool IsCoinReward() const { return RewardType == LogAdventureDef::RewardType::Coin; }
    bool HasUniqueId() const { return !UniqueId.empty(); }
    DioramaPlacementType GetDioramaPlacementType() const;
};

struct LogAdventureFriendViewModel {
    std::string Name;
    int Point = 0;  // by which the friendship grew
};

struct LogAdventureViewModel {
    std::string ActionLogId;  // none for a date
    LogAdventureDef::LogType LogType{};
    std::string DateTime;
    std::optional<LogAdventureVignetteViewModel> Vignette;
    std::optional<LogAdventureAreaViewModel> Area;
    std::optional<LogAdventureFriendViewModel> Friend;

    std::string GetMessage() const;
    LogAdventureDef::PartsType GetPartsLogType() const;
    LogAdventureIconType GetIconType() const;
    LogAdventureShareIconType GetShareIconType() const;
    bool IsShareButtonVisible() const;
    bool IsShareButtonGray() const;
};

class AlreadyDiscoveryChecker final : public Object {
public:
    bool IsAlreadyDiscovery(const std::string& userDungeonId) const;  // it is on the player's map

private:
    Inject<world::IWorldMapVisualizer> _worldMapVisualizer;
    Inject<data::UserDungeons> _userDungeons;
};

class LogAdventureViewModelCreator final : public Object {
public:
    // Of the player whose log it is. The friend's id is empty for the player himself.
    LogAdventureViewModel Create(const remote::ILogAdventureModel& log, const std::string& userId,
                                 const std::string& friendId) const;

private:
    using Vignette = LogAdventureVignetteViewModel;
    using Area = LogAdventureAreaViewModel;
    using SharableQuest = remote::ILogAdventureSharableRewardQuestModel;

    std::string DungeonName(int areaNo, int dungeonNo) const;
    Vignette CreateRewardViewModel(const remote::ILogAdventureModel& log, const SharableQuest& quest) const;
    Vignette CreateVignetteViewModel(LogAdventureDef::RewardType rewardType, const std::string& uniqueId,
                                     const SharableQuest& quest) const;
    Area CreateSharableAreaViewModel(const SharableQuest& quest, const std::string& userId,
                                     const std::string& friendId) const;

    Inject<AlreadyDiscoveryChecker> _alreadyDiscoveryChecker;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::IAccountGetter> _accountGetter;
};

}  // namespace game::screens
