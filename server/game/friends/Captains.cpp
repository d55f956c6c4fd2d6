#include "server/game/friends/Captains.h"

#include <algorithm>

#include "data/rows/OrnamentRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/Belongings.h"
#include "server/game/events/Duels.h"
#include "server/game/friends/Invites.h"
#include "server/game/friends/Journals.h"
#include "server/game/friends/Pictures.h"
#include "server/game/map/Encounters.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using namespace game::net;
using platform::DateTime;
using platform::TimeSpan;

namespace {

constexpr const char* c_captains[] = {"name_captain_mira", "name_captain_otto", "name_captain_bertram",
                                      "name_captain_ada",  "name_captain_puff", "name_captain_juno"};
constexpr int c_sailing = 5;  // of them around the player
constexpr int c_friendLimit = 30;
constexpr size_t c_crew = 3;

std::string CodeOf(int number) { return "CREW" + std::to_string(100000 + number * 11111); }
// They gather it beside the player, the first one most.
int ExplorerPowerOf(const Visit& visit, int number) {
    return 24 + 18 * number + visit.player.Wallet.ExplorerPower / (1 + number);
}
int NumberOfCode(const std::string& playerCode) {
    for (int number = 0; number < c_sailing; ++number) {
        if (CodeOf(number) == playerCode) return number;
    }
    Refuse<PlayerNotFoundException>();
}
bool Has(const std::vector<std::string>& userIds, const std::string& userId) {
    return std::ranges::find(userIds, userId) != userIds.end();
}

// Of his round. They sail behind the player, the first one closest.
std::string ReachedIsland(const Visit& visit, int number) {
    constexpr int c_firstWaters = 5;
    std::vector<MainDungeon> islands = visit.Table<MainDungeon>("main_dungeons");
    std::erase_if(islands, [round = RoundOfCaptain(visit, number)](const MainDungeon& island) {
        return island.DifficultyLevel != round;
    });
    const auto cleared = std::ranges::count_if(islands, [&](const MainDungeon& island) {
        return std::ranges::count(visit.player.ClearedDungeons, island.Id, &Cleared::DungeonId) > 0;
    });
    return islands.at(std::max(number % c_firstWaters, static_cast<int>(cleared) - 1 - number)).Id;
}

// The first one looks in each hour, the others more and more seldom.
DateTime LastLoginOf(int number) {
    const auto now = DateTime::UtcNow();
    const int64_t rhythm = TimeSpan::FromHours(1 + 2 * number).Ticks();
    const int64_t start = TimeSpan::FromMinutes(13 * number).Ticks();
    return now - TimeSpan((now.Ticks() - start) % rhythm);
}

// What friends and those who were asked have in common.
template <class Entry>
Entry Describe(const Visit& visit, int number) {
    Entry entry;
    const auto leader = CrewOf(visit, number).UserCharacters.front().value();
    entry.UserId = CaptainId(number);
    entry.Name = CaptainName(visit, number);
    entry.PlayerCode = CodeOf(number);
    entry.ElementType = leader.ElementType;
    entry.LeaderCharacterId = leader.CharacterId;
    entry.LeaderCharacterRank = leader.Rank;
    entry.ReachedArea = ReachedIsland(visit, number);
    entry.LoginAt = LastLoginOf(number);
    entry.ExplorerPower = ExplorerPowerOf(visit, number);
    entry.DifficultyLevel = RoundOfCaptain(visit, number);
    return entry;
}

// As whoever looks for his own code finds him.
UserFriendRequest DescribePlayer(const Visit& visit) {
    const auto& player = visit.player;
    const auto& cleared = player.ClearedDungeons;
    UserFriendRequest entry{.UserId = player.User.UserId,
                            .Name = player.User.Name,
                            .PlayerCode = player.User.PlayerCode,
                            .ReachedArea = cleared.empty() ? "MD_001_001" : cleared.back().DungeonId,
                            .LoginAt = player.User.LoginAt.value_or(DateTime::UtcNow()),
                            .ExplorerPower = player.Wallet.ExplorerPower,
                            .DifficultyLevel = player.Wallet.DifficultyLevel};
    const auto team = std::ranges::find(player.Formations, true, &UserFormation::IsActive);
    if (team == player.Formations.end() || team->UserCharacterIds.empty()) return entry;
    const auto leader =
        std::ranges::find(player.Characters, team->UserCharacterIds.front(), &UserCharacter::Id);
    if (leader == player.Characters.end()) return entry;
    entry.ElementType = leader->ElementType;
    entry.LeaderCharacterId = leader->CharacterId;
    entry.LeaderCharacterRank = leader->Rank;
    entry.ColorFlag = leader->ColorFlag;
    return entry;
}

// It grows with each survey since they met, of which the first friends hear most, and with battles.
int FriendshipPoints(const Visit& visit, int number) {
    constexpr int c_pointsOfASurvey = 20, c_pointsOfABattle = 100;
    const auto& friendship = FriendshipWith(visit.player, CaptainId(number));
    const int surveys = visit.player.Surveys - friendship.EarlierSurveys;
    return 10 * (1 + number) + c_pointsOfASurvey * surveys / (1 + number) +
           c_pointsOfABattle * friendship.Battles;
}
int FriendshipRankOf(const Visit& visit, int number) {
    const int points = FriendshipPoints(visit, number);
    int rank = 1;
    for (const auto& row : visit.Table<FriendshipRank>("friendship_ranks")) {
        if (row.TotalPoint <= points) rank = std::max(rank, row.Rank);
    }
    return rank;
}

template <class Entry>
void DescribeFriendship(const Visit& visit, int number, Entry& entry) {
    entry.FriendId = CaptainId(number);
    entry.FriendshipPoint = FriendshipPoints(visit, number);
    entry.FriendshipRank = FriendshipRankOf(visit, number);
    entry.BeforeFriendshipRank = FriendshipWith(visit.player, entry.FriendId).Rank;
}

template <class List>
List ListOf(const Visit& visit) {
    const auto& player = visit.player;
    List list;
    for (const auto& userId : player.Friends) {
        auto& entry = list.UserFriends.emplace_back(Describe<UserFriend>(visit, CaptainWith(userId)));
        DescribeFriendship(visit, CaptainWith(userId), entry);
    }
    for (const auto& userId : player.AskedFriends) {
        auto& entry =
            list.UserFriendRequests.emplace_back(Describe<UserFriendRequest>(visit, CaptainWith(userId)));
        entry.RequestId = userId;
    }
    for (const auto& userId : player.AskingFriends) {
        auto& entry =
            list.UserFriendPendings.emplace_back(Describe<UserFriendRequest>(visit, CaptainWith(userId)));
        entry.RequestId = userId;
    }
    list.UserFriendParameter = {.FriendCount = static_cast<int>(player.Friends.size()),
                                .FriendLimitCount = c_friendLimit,
                                .RequestCount = static_cast<int>(player.AskedFriends.size()),
                                .PendingCount = static_cast<int>(player.AskingFriends.size())};
    return list;
}

}  // namespace

std::string CaptainId(int number) { return "captain" + std::to_string(number); }
std::string CaptainName(const Visit& visit, int number) {
    return LocalText(visit, c_captains[static_cast<size_t>(number) % std::size(c_captains)]);
}

int CaptainWith(const std::string& userId) {
    for (int number = 0; number < c_sailing; ++number) {
        if (CaptainId(number) == userId) return number;
    }
    Refuse<PlayerNotFoundException>();
}
bool IsFriend(const Player& player, const std::string& userId) { return Has(player.Friends, userId); }

int RoundOfCaptain(const Visit& visit, int number) {
    return number % 2 == 0 ? std::max(visit.player.Wallet.DifficultyLevel, 1) : 1;
}

UserFriendFormation CrewOf(const Visit& visit, int number) {
    constexpr int c_levelsOfARound = 30;
    const int level = 3 + 4 * number + c_levelsOfARound * (RoundOfCaptain(visit, number) - 1);
    return CrewOf(visit, number, c_crew, level, 1 + number % 3);
}
bool IsGiant(const Character& kind) { return kind.CharacterRadius > 1; }

UserFriendFormation CrewOf(const Visit& visit, int number, size_t count, int level, int rank,
                           size_t mostGiants) {
    std::vector<Character> kinds = visit.Table<Character>("characters");
    const auto boards = visit.Table<ElementCharacter>("element_characters");
    std::erase_if(kinds, [&](const Character& kind) {
        return kind.IsReinforceCharacter() ||  // or a thing that only fights against crews
               std::ranges::count(boards, kind.CharacterId, &ElementCharacter::CharacterId) == 0;
    });
    if (!kinds.empty())
        std::ranges::rotate(kinds, kinds.begin() + static_cast<ptrdiff_t>(number * 2 % kinds.size()));
    size_t giants = 0;
    std::erase_if(kinds, [&](const Character& kind) { return IsGiant(kind) && ++giants > mostGiants; });
    std::vector<UserCharacter> members;
    for (size_t i = 0; i < std::min(count, kinds.size()); ++i)
        members.push_back({.CharacterId = kinds[i].CharacterId, .Rank = rank});
    LearnSkills(visit, members);
    UserFriendFormation crew;
    for (size_t i = 0; i < members.size(); ++i) {
        crew.UserCharacters.push_back(
            UserFriendCharacter{.ElementType = static_cast<EnumElementType>(kinds[i].ElementType),
                                .CharacterId = members[i].CharacterId,
                                .Rank = rank,
                                .Level = level,
                                .SkillId = members[i].SkillId});
    }
    return crew;
}

// ---- on the map

// Open water that the player has found in this round: behind the first island, then halfway to each next one.
// Later rounds find the sea open, and nobody leaves it.
static std::vector<std::vector<float>> KnownWaters(const Visit& visit) {
    const auto& cleared = visit.player.ClearedDungeons;
    const int round = std::max(visit.player.Wallet.DifficultyLevel, 1);
    const size_t openWaters = round > 1 ? c_sailing : 0;
    std::vector<std::vector<float>> waters{{2, 0, 32}};
    std::vector<float> last;
    for (const auto& island : visit.Table<MainDungeon>("main_dungeons")) {
        if (island.DifficultyLevel != round) continue;
        const auto& place = island.Position;
        if (!last.empty()) waters.push_back({(last[0] + place[0]) / 2, 0, (last[2] + place[2]) / 2});
        last = place;
        if (waters.size() >= openWaters &&
            std::ranges::none_of(cleared, [&](const auto& each) { return each.DungeonId == island.Id; }))
            break;
    }
    return waters;
}

// They come once the player has found his first way. Each has a water for himself, the first one the newest.
WorldGetShipsGetDefaultResponse GetShips(Visit& visit, const WorldGetShipsGetRequest&) {
    WorldGetShipsGetDefaultResponse ships;
    if (visit.player.ClearedDungeons.empty()) return ships;
    auto waters = KnownWaters(visit);
    for (int number = 0; number < c_sailing && !waters.empty(); ++number) {
        const auto userId = CaptainId(number);
        auto& ship = ships.OtherShips.emplace_back();
        ship.UserId = userId;
        ship.Name = CaptainName(visit, number);
        if (Has(visit.player.Friends, userId)) ship.FriendId = userId;
        ship.FriendLeaderCharacter = CrewOf(visit, number).UserCharacters.front();
        ship.Position = std::move(waters.back());
        waters.pop_back();
        ship.LoginAt = LastLoginOf(number);
        ship.RotationPvpRankingIconLeagueId = SignOfCaptain(visit, number);
        ship.RotationPvpRankingIconEndAt = EndOfSeason(visit);
        AddEncounters(visit, ship);
    }
    return ships;
}

UserOtherShipInfoPostDefaultResponse GetOtherShip(Visit& visit, const UserOtherShipInfoPostRequest& request) {
    const int number = CaptainWith(request.TargetUserId);
    OtherShipDetail detail;
    detail.UserId = request.TargetUserId;
    detail.Name = CaptainName(visit, number);
    detail.Formation = CrewOf(visit, number);
    detail.UserPictureBookProgress =
        UserPictureBookProgress{.CharacterCount = 4 + number, .OrnamentCount = number};
    detail.PlayerCode = CodeOf(number);
    if (Has(visit.player.AskedFriends, request.TargetUserId)) detail.FriendRequestId = request.TargetUserId;
    detail.LastDungeonScreenshot = PictureOfCaptain(number);
    detail.ExplorerPower = ExplorerPowerOf(visit, number);
    detail.DifficultyLevel = RoundOfCaptain(visit, number);
    return {std::move(detail)};
}

// ---- friends

Friendship& FriendshipWith(Player& player, const std::string& userId) {
    auto& all = player.SeenFriendships;
    const auto own = std::ranges::find(all, userId, &Friendship::UserId);
    if (own != all.end()) return *own;
    const bool isOfTheBeginning = IsFriend(player, userId);
    return all.emplace_back(
        Friendship{.UserId = userId, .EarlierSurveys = isOfTheBeginning ? 0 : player.Surveys});
}

static void Befriend(Player& player, const std::string& userId) {
    FriendshipWith(player, userId);  // which begins now
    player.Friends.push_back(userId);
}

void AnswerRequests(Player& player) {
    for (const auto& userId : std::exchange(player.AskedFriends, {})) Befriend(player, userId);
}

FriendListGetDefaultResponse GetFriends(Visit& visit, const FriendListGetRequest&) {
    auto list = ListOf<FriendListGetDefaultResponse>(visit);
    TellOfInvitations(visit, list);
    list.FriendBadge = !visit.player.AskingFriends.empty();
    return list;
}

FriendInfoPostDefaultResponse GetFriend(Visit& visit, const FriendInfoPostRequest& request) {
    if (!Has(visit.player.Friends, request.TargetUserId))
        Refuse<FriendReleaseFailedTargetNotFriendException>();
    const int number = CaptainWith(request.TargetUserId);
    UserFriendDetail detail;
    detail.UserId = request.TargetUserId;
    detail.Name = CaptainName(visit, number);
    detail.Formation = CrewOf(visit, number);
    DescribeFriendship(visit, number, detail);
    detail.RotationPvpRankingIconLeagueId = SignOfCaptain(visit, number);
    detail.RotationPvpRankingIconEndAt = EndOfSeason(visit);
    detail.UserPictureBookProgress =
        UserPictureBookProgress{.CharacterCount = 4 + number, .OrnamentCount = number};
    detail.LastDungeonScreenshot = PictureOfCaptain(number);
    detail.ExplorerPower = ExplorerPowerOf(visit, number);
    detail.DifficultyLevel = RoundOfCaptain(visit, number);
    return {std::move(detail)};
}

FriendSearchPostDefaultResponse SearchFriend(Visit& visit, const FriendSearchPostRequest& request) {
    FriendSearchPostDefaultResponse found;
    found.UserFriend = request.PlayerCode == visit.player.User.PlayerCode
                           ? DescribePlayer(visit)
                           : Describe<UserFriendRequest>(visit, NumberOfCode(request.PlayerCode));
    found.UserFriendParameter = ListOf<FriendRequestPostDefaultResponse>(visit).UserFriendParameter;
    return found;
}

FriendRequestPostDefaultResponse AskFriend(Visit& visit, const FriendRequestPostRequest& request) {
    auto& player = visit.player;
    if (request.PlayerCode == player.User.PlayerCode) Refuse<FriendRequestFoundSelfException>();
    const auto userId = CaptainId(NumberOfCode(request.PlayerCode));
    if (Has(player.Friends, userId)) Refuse<FriendFailedAlreadyFriendException>();
    if (Has(player.AskedFriends, userId)) Refuse<FriendFailedAlreadyRequestedException>();
    std::erase(player.AskingFriends, userId);  // who has asked him will say yes
    player.AskedFriends.push_back(userId);
    return ListOf<FriendRequestPostDefaultResponse>(visit);
}
FriendRequestPostDefaultResponse WithdrawRequest(Visit& visit, const FriendCancelPostRequest& request) {
    if (std::erase(visit.player.AskedFriends, request.RequestId) == 0)
        Refuse<FriendRequestNotFoundException>();
    return ListOf<FriendRequestPostDefaultResponse>(visit);
}
FriendRequestPostDefaultResponse EndFriendship(Visit& visit, const FriendReleasePostRequest& request) {
    if (std::erase(visit.player.Friends, request.FriendId) == 0)
        Refuse<FriendReleaseFailedTargetNotFriendException>();
    return ListOf<FriendRequestPostDefaultResponse>(visit);
}
// Only who has asked can become a friend by it.
FriendListGetDefaultResponse ApproveFriend(Visit& visit, const FriendApprovePostRequest& request) {
    if (std::erase(visit.player.AskingFriends, request.RequestId) == 0)
        Refuse<FriendRequestNotFoundException>();
    Befriend(visit.player, request.RequestId);
    const int number = CaptainWith(request.RequestId);
    auto& log = NoteDeed(visit.player, EnumActionLogType::FriendshipPoint);
    log.FriendName = CaptainName(visit, number);
    log.FriendshipPoint = FriendshipPoints(visit, number);
    return GetFriends(visit, {});
}
FriendListGetDefaultResponse RejectFriend(Visit& visit, const FriendRejectPostRequest& request) {
    if (std::erase(visit.player.AskingFriends, request.RequestId) == 0)
        Refuse<FriendRequestNotFoundException>();
    return GetFriends(visit, {});
}

// A present for each rank that the player hasn't seen yet.
FriendRankupBonusReceivePostDefaultResponse ReceiveFriendBonus(
    Visit& visit, const FriendRankupBonusReceivePostRequest& request) {
    constexpr int c_diamondsOfARank = 5;
    Gifts gifts{.Note = "present_for_friendship"};
    for (const auto& userId : request.FriendIds) {
        if (!Has(visit.player.Friends, userId)) Refuse<FriendReleaseFailedTargetNotFriendException>();
        const int rank = FriendshipRankOf(visit, CaptainWith(userId));
        for (int& seen = FriendshipWith(visit.player, userId).Rank; seen < rank; ++seen)
            SendPresent(visit, gifts, EnumItemType::FreeDiamond, Item::FreeDiamondItemId, c_diamondsOfARank,
                        {});
    }
    return {gifts.Presents};
}

}  // namespace server
