#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/rows/EnumElementType.h"
#include "framework/Platform.h"
#include "net/api/ServerEnums.h"
#include "platform/record/Fields.h"

// What the server sends as numbers.
namespace game::data {

using net::EnumActionLogType, net::EnumDungeonType, net::EnumItemType, net::EnumLandmarkType,
    net::EnumTrainingType;

ENUM(EnumAgeLimitType, Unregistered, Under15, Over16Under19, Over20);
ENUM(EnumAutoShareType, None, Quest, RaidQuest);
ENUM(EnumBadgeType, Trade, SevenDaysMission, TermEventMission);
ENUM(EnumBannerEffectType, None, SparklingAndHalo);
ENUM(EnumBannerFrameType, Unknown, Small, Large, Medium);
ENUM(EnumBannerIconBadgeType, None, GoodDeal);
ENUM(EnumBannerType, bannerUrl = 1, icon, sBannerIcon);
ENUM(EnumClearConditionType, Unknown, Boss, Treasure, BreakObject, LimitTime);
ENUM(EnumClueCategory, Search, Reward);
ENUM(EnumConditionSaleType, None, Tutorial, Comeback, ArrivalArea, IncreaseDiamond);
ENUM(EnumCostType, None, Money, PaidDiamond, FreeDiamond, Coin, Ad);
ENUM(EnumDeviceLinkAuthType, Password, Line, SignInWithApple, GameCenter, GooglePlayGames);
ENUM(EnumDeviceLinkRegisterStatus, Unregistered, Registered);
ENUM(EnumDuelBattleOpponentType, Dummy, User);
ENUM(EnumDungeonResumeType, Resumable, NotResumable);
ENUM(EnumDungeonStatus, None, Discovery, Playable, Disappear, PopupReady, PopupActive, Deleted, Selected);
ENUM(EnumFriendBattleResultType, ChallengerWin, ChallengerLose, DefenderWin, DefenderLose);
ENUM(EnumGachaButtonPosition, Left, Center, Right);
ENUM(EnumGachaCostType, Diamond, PaidDiamondOnly, Free, Ticket, Ad);
ENUM(EnumGachaPolicyType, OneDayLimit, OneDayLimitStock, CreateAccount, ComeBack, Area);
ENUM(EnumLimitSaleType, None, Once, Minute, Hour, Day, Week, Month);
ENUM(EnumLoginResultStatus, Register, Login);
ENUM(EnumMaintenanceStatus, Open, UnderMaintenance);
ENUM(EnumMaintenanceType, None, GachaFeature, GachaPartial, ShopFeature, ShopPartial, Trade, Mission,
     Picturebook, DuelBattle, HarvestFestival, PurchaseInventory, NUMBER_11);
ENUM(EnumModelNameType, None, ModelName, CharacterId, OrnamentId, EnemyId);
ENUM(EnumPictureBookRewardType, Item, Bonus);
ENUM(EnumPlatformType, Unknown, iOS, Android);
ENUM(EnumPositionSlot, Left, Center, Right);
ENUM(EnumPurchaseInventoryType, Character, Ornament);
ENUM(EnumQuestShareResultStatus, Success, CloudLimited);
ENUM(EnumRecoveryType, Free, Paid);
ENUM(EnumShareQuestButtonType, disable, inTime, received, limited, overTime, failed, cleared);
ENUM(EnumShopCategoryType, Pack, Diamond, Pass, FundPass, NonePass, Event);
ENUM(EnumShopProductSection, ValuePack, DailyCmPack, Extender, DailySpecialPack, WeeklySpecialPack,
     MonthlySpecialPack, Diamond);
ENUM(EnumStageObjectType, Enemy, FieldBreakable, Coin);
ENUM(EnumTradeResetType, None, Month, Week, Day, Minute);
ENUM(EnumTutorialFree, PictureBook, RankUp, QuestShare1, QuestShare2, Trade, Raid, RaidEvent, Landmark,
     LandmarkEvent, AutoPopup, Defeat, PictureBookList, TeamMenu, Review, DungeonStory, AddRankupCharacters,
     LandmarkQuest, FormationAfterGacha, FreeClue01, FreeClue02, AddLevelUpCharacter, LevelUp, Gacha,
     Formation, TeamEdit, AddTeamEditCharacter, AddTeamMenuOrnament, FreeQuestArea1Cloud,
     FreeQuestArea3Search, ExplorerPowerStart, ExplorerPowerEnd, FreeQuestArea1CloudEnd, FreeFormationStart,
     FreeFormationEnd, FreeQuestArea1CloudSurveyPlan, OpenRotationPvp, InvitationBonus);
ENUM(EnumUpdateStatus, None, Recommended, Required);
ENUM(EnumUserShipStatus, None, Configured);
ENUM(EnumVignetteItemType, Character, Ornament);

// The bits of a record's flag word.
struct NetUtil {
    static bool GetFlag(int target, int flag) { return (target & flag) != 0; }  // any of them
    static void SetFlag(int& target, int flag, bool value) {
        target = value ? target | flag : target & ~flag;
    }
};

}  // namespace game::data
