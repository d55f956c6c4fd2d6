#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/ActionLog.h"
#include "data/records/DungeonPlay.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserDungeon.h"
#include "data/records/UserFormation.h"

namespace server {

// A dungeon that the player has entered and neither finished nor given up.
struct Play {
    std::string Token;
    game::data::UserDungeon Dungeon;
    std::string FormationId;
    std::string SurveyLog;
    std::vector<game::data::PositionSamplingResult> Proposals;  // of the map, to where clues could lead
    std::vector<std::string> DiscoverySkillIds;                 // of the crew; known when it comes back
    int64_t BoughtDiamonds = 0;                                 // among those that it has cost to go on
    FIELDS(Play, Token, Dungeon, FormationId, SurveyLog, Proposals, DiscoverySkillIds, BoughtDiamonds)
};

struct Cleared {
    std::string DungeonId;
    int Count = 0;
    FIELDS(Cleared, DungeonId, Count)
};

// How the player stands in the season's duels.
struct Duels {
    int Score = 90;
    int Tickets = 5;
    int Replacements = 0;      // of the opponents
    int Offer = 0;             // how often others have come, in whatever way
    int TicketRecoveries = 0;  // on this day
    platform::DateTime Day;
    int Season = 0;
    bool HasFought = false;  // in this season
    int FinishedSeason = 0;  // whose reward waits; 0 for none
    int FinishedScore = 0;
    FIELDS(Duels, Score, Tickets, Replacements, Offer, TicketRecoveries, Day, Season, HasFought,
           FinishedSeason, FinishedScore)
};

// One that hasn't ended.
struct Duel {
    int Opponent = 0;  // the captain's number
    std::string FormationId;
    int Season = 0;
    int Resumes = 0;
    FIELDS(Duel, Opponent, FormationId, Season, Resumes)
};

// How he stands in the other events.
struct Contests {
    int RaidScore = 0;
    platform::DateTime RaidEnd;  // of the hunt that it is from
    int GiantDamage = 0;         // by the player, on this day
    platform::DateTime GiantDay;
    bool IsGiantResultNew = false;  // it is beaten, and he hasn't seen what that brings
    int FriendsGiantDamage = 0;     // to the one that a friend has shown him
    std::string GiantFinder;        // that friend's name
    bool IsFriendsGiantResultNew = false;
    int FestivalScore = 0;
    platform::DateTime FestivalEnd;  // of the one that it is from
    bool IsFestivalRewarded = false;
    FIELDS(Contests, RaidScore, RaidEnd, GiantDamage, GiantDay, IsGiantResultNew, FriendsGiantDamage,
           GiantFinder, IsFriendsGiantResultNew, FestivalScore, FestivalEnd, IsFestivalRewarded)
};

// Of something that is for sale.
struct Purchases {
    std::string ProductId;
    int Count = 0;  // in the period that began with the first of them
    platform::DateTime Since;
    int DaysToCome = 0;            // on which a pass still gives something
    platform::DateTime LastGifts;  // the day of the latest
    FIELDS(Purchases, ProductId, Count, Since, DaysToCome, LastGifts)
};

// Of one button of a gacha, on its last day.
struct GachaPlays {
    std::string ButtonId;
    int Count = 0;
    platform::DateTime Day;
    FIELDS(GachaPlays, ButtonId, Count, Day)
};
// What counts for missions, on one day of the game.
struct Deeds {
    int Trigger = 0;
    platform::DateTime Day;
    int Count = 0;
    std::string What;  // with; empty when that doesn't matter
    FIELDS(Deeds, Trigger, Day, Count, What)
};
// Of a mission that ends, and that the player has fulfilled.
struct EarnedReward {
    std::string Mission;  // as ReceivedMissions names it
    platform::DateTime Until;
    game::data::EnumItemType Type{};
    std::string Id;
    int Count = 0;
    std::string State;
    FIELDS(EarnedReward, Mission, Until, Type, Id, Count, State)
};
// How far the player is in a login bonus.
struct LoginBonusDays {
    std::string BonusId;
    int Count = 0;
    platform::DateTime LastDay;
    FIELDS(LoginBonusDays, BonusId, Count, LastDay)
};
// Who shall come more often out of a gacha.
struct ChosenShells {
    std::string GachaId;
    std::vector<std::string> CharacterIds;
    FIELDS(ChosenShells, GachaId, CharacterIds)
};

struct Friendship {
    std::string UserId;
    int Rank = 1;            // as the player has seen it last
    int Battles = 0;         // days on which he has beaten the friend's crew
    int EarlierSurveys = 0;  // those that he had made before they met
    FIELDS(Friendship, UserId, Rank, Battles, EarlierSurveys)
};

// A quest that the player has cleared lately, as his log tells of it.
struct JournalEntry {
    std::string Id;
    platform::DateTime ClearedAt;
    game::data::UserDungeon Quest;
    bool IsRemembered = false;  // he has found the place again
    FIELDS(JournalEntry, Id, ClearedAt, Quest, IsRemembered)
};

// A place that a friend has cleared, and can show to the player.
struct FriendsPlace {
    std::string FriendUserId;
    platform::DateTime ClearedAt;
    game::data::UserDungeon Quest;
    bool IsShown = false;
    bool IsCleared = false;  // by the player as well
    FIELDS(FriendsPlace, FriendUserId, ClearedAt, Quest, IsShown, IsCleared)
};

// Kinds of quests whose keepers were sent away on a day.
struct SentAway {
    platform::DateTime Day;
    std::vector<game::data::EnumDungeonType> Types;
    FIELDS(SentAway, Day, Types)
};

// By which the player finds his game on another device.
struct DeviceLink {
    game::data::EnumDeviceLinkAuthType AuthType{};
    std::string KeyHash;
    FIELDS(DeviceLink, AuthType, KeyHash)
};

// The answer to a request that has changed something. Who asks again, because he never got it, gets the same.
struct GivenAnswer {
    std::string RequestId;
    std::string Body;
    FIELDS(GivenAnswer, RequestId, Body)
};

// What a damaged file has cost, until he is told.
ENUM(FileDamage, None, DayLost, AllLost)

// All that the server remembers of one player.
struct Player {
    platform::DateTime SavedOn;  // the day
    FileDamage Damage = FileDamage::None;
    bool HasLoggedIn = false;
    std::vector<GivenAnswer> Answers;  // the latest
    int Terms = 1;                     // the version that he has agreed to
    game::data::User User;
    game::data::UserParameter Wallet;
    platform::DateTime LastRestDay;   // on which stamina was to be had for nothing
    game::data::UserStoreInfo Store;  // the age that he has stated, and what he has paid in the month of:
    platform::DateTime LastPayment;
    std::vector<DeviceLink> Links;
    std::vector<std::string> WatchedAds;  // that have paid for something
    std::string InvitedBy;
    std::vector<std::string> InvitedPlayers;
    std::vector<std::string> NewlyInvited;  // their names, until he hears of them
    std::vector<game::data::UserCharacter> Characters;
    std::vector<game::data::UserOrnament> Ornaments;
    std::vector<game::data::UserFormation> Formations;
    std::vector<game::data::UserItem> Items;
    std::vector<game::data::UserPresent> Presents;  // that he hasn't taken yet
    std::vector<server::Purchases> Purchases;
    std::vector<game::data::UserStoreProductHistory> PaidDiamonds;  // how many were bought when
    std::vector<std::string> Receipts;                              // of the store, granted
    std::vector<game::data::UserFundPass> FundPasses;
    std::vector<std::string> RewardsOfLastMonth;  // of the dig mileage, not taken yet
    std::vector<game::data::UserRoulette> Roulettes;
    platform::DateTime LastWheelDay;      // on which he got tickets for them
    std::vector<std::string> Allowances;  // the products that he is about to pay for in the store
    std::vector<server::GachaPlays> GachaPlays;
    std::vector<server::ChosenShells> ChosenShells;
    game::data::UserShip Ship;
    std::vector<game::data::UserCloud> Clouds;  // the open ones
    int Surveys = 0;                            // that he has won
    std::vector<Cleared> ClearedDungeons;
    std::vector<Cleared> ClearedFloors;  // of dungeons whose last floor is still ahead
    std::vector<Cleared> LostFloors;     // how often, since the dungeon's last floor was cleared
    std::vector<Cleared> ClearedQuests;  // on the map
    std::vector<std::string> Stories;    // of those quests, that he knows
    std::vector<std::string> ReadNotices;
    std::vector<server::Deeds> Deeds;
    std::optional<platform::DateTime> SevenDaysStart;  // of his first week's missions
    std::vector<std::string> ReceivedMissions;  // those that come again with the period in which they were
    std::vector<EarnedReward> EarnedRewards;    // by missions that end; some may be received already
    std::vector<server::LoginBonusDays> LoginBonuses;
    std::vector<std::string> PlacedDungeons;  // that the map has shown to the player
    std::vector<game::data::UserDungeon> Quests;
    server::SentAway SentAway;
    game::data::UserQuickDig Digs;  // of the day of the last one
    platform::DateTime LastDig;
    std::vector<game::data::UserClue> Clues;  // offered after the last survey
    bool HasDrawnCluesAgain = false;
    std::vector<JournalEntry> Journal;
    std::vector<game::data::UserActionLog> Logbook;  // his other deeds, the latest ones
    std::optional<server::Play> Play, LastSurvey;
    std::string ExpectedPicture;  // of it, until the game has sent it
    std::vector<game::data::UserPictureBook> Books;
    std::vector<game::data::UserPictureBookCharacter> BookCharacters;
    std::vector<game::data::UserPictureBookOrnament> BookOrnaments;
    server::Duels Duels;
    std::optional<server::Duel> Duel;
    std::string FriendBattle;                // against whom; empty without one
    std::vector<std::string> BeatenFriends;  // on the day of the last battle
    platform::DateTime BattleDay;
    server::Contests Contests;
    std::vector<std::string> Friends{"captain0", "captain1"};
    std::vector<std::string> AskingFriends{"captain4"};  // who wait for his answer
    std::vector<Friendship> SeenFriendships;
    std::vector<std::string> Encounters;  // what they have given and told him lately
    std::vector<FriendsPlace> FriendsPlaces;
    std::vector<std::string> SeenTrades;
    std::vector<std::string> AskedFriends;  // who haven't answered yet
    game::data::TutorialStatus Tutorial{.TutorialProgress = "INTRO_START_TUTORIAL"};
    FIELDS(Player, SavedOn, Damage, HasLoggedIn, Answers, Terms, User, Wallet, LastRestDay, Store,
           LastPayment, Links, WatchedAds, InvitedBy, InvitedPlayers, NewlyInvited, Characters, Ornaments,
           Formations, Items, Presents, Purchases, PaidDiamonds, Receipts, FundPasses, Roulettes,
           LastWheelDay, RewardsOfLastMonth, Allowances, GachaPlays, ChosenShells, Ship, Clouds, Surveys,
           ClearedDungeons, ClearedFloors, LostFloors, ClearedQuests, Stories, ReadNotices, Deeds,
           SevenDaysStart, ReceivedMissions, EarnedRewards, LoginBonuses, PlacedDungeons, Quests, SentAway,
           Digs, LastDig, Clues, HasDrawnCluesAgain, Journal, Logbook, Play, LastSurvey, ExpectedPicture,
           Books, BookCharacters, BookOrnaments, Duels, Duel, FriendBattle, BeatenFriends, BattleDay,
           Contests, Friends, AskingFriends, SeenFriendships, Encounters, FriendsPlaces, SeenTrades,
           AskedFriends, Tutorial)
};

}  // namespace server
