#pragma once

#include "framework/Platform.h"
#include "platform/record/Enum.h"

// Enumerations that all floors of the game share.
namespace game {

ENUM(EnumElementType, Unknown, Green, Blue, Brown, Red, Yellow, Purple, Max);
ENUM(EnumSkillKind, None, Attack, Heal, Buff, Debuff, RemoveDebuff, FastMove, MoveAndBuff);
ENUM(EnumBannerSize, S, M, L, LL, Full, Free);
ENUM(EnumIconType, Enemy, FieldBreakable, Coin);  // what gives survey points

// What stands on a place of a team's display board.
ENUM(DioramaPlacementType, Character, Ornament, Coin, _Max);
ENUM(UIIconType, Character, Ornament, Item);
ENUM(SurveyPointSourceType, None, Enemy, Breakable, Coin);

ENUM(GameOverType, None, Win, Lose);
ENUM(GameOverJudgeType, None, PlayerPartyEliminated, OpponentPartyEliminated, DestroyBossOrItem, TimeUpEscape,
     TimeUpHpRate, TimeUpAliveCount, TimeUpDefeated, Retire);

struct LogAdventureDef {
    INNER_ENUM(LogType, None, Date, Login, DiscoveryArea, DungeonClear, AreaClear, PictureBookComplete,
               Friendship, RewardQuestClear, NewlyDiorama, MaxRank, FriendBattle, DuelBattle);
    INNER_ENUM(PartsType, Date, Message, RewardQuest, VignetteAchieve);
    INNER_ENUM(RewardType, Character, Ornament, Coin);
};

constexpr bool IsSizeL(EnumBannerSize size) { return size == EnumBannerSize::L; }
constexpr bool IsSizeLL(EnumBannerSize size) { return size == EnumBannerSize::LL; }
constexpr bool IsSizeFull(EnumBannerSize size) { return size == EnumBannerSize::Full; }
constexpr bool IsSizeFree(EnumBannerSize size) { return size == EnumBannerSize::Free; }
constexpr bool IsSupportSize(EnumBannerSize size) {
    return size >= EnumBannerSize::L && size <= EnumBannerSize::Free;
}

constexpr bool IsWin(GameOverType type) { return type == GameOverType::Win; }
constexpr bool IsLose(GameOverType type) { return type == GameOverType::Lose; }

// From one enumeration to another. What has no counterpart becomes the first value, with a warning.
struct SettingConverter {
    static UIIconType ConvertToUIIconType(DioramaPlacementType type);
    static DioramaPlacementType ConvertToDioramaPlacementType(UIIconType type);
    static SurveyPointSourceType ConvertToSurveyPointSourceType(std::optional<EnumIconType> type);
};

}  // namespace game
