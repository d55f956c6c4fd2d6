#include "server/game/map/Expeditions.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "data/records/Positions.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/record/Json.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"
#include "server/game/Belongings.h"
#include "server/game/GameServer.h"
#include "server/game/events/Events.h"
#include "server/game/friends/Journals.h"
#include "server/game/friends/Pictures.h"
#include "server/game/map/Seas.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Presents.h"
#include "server/game/start/Lessons.h"
#include "server/game/survey/Drops.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Rounds.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using namespace game::net;

namespace {

constexpr int c_continueCost = 10;  // diamonds, times the number of the continue
constexpr int c_mostCoins = 100'000;
constexpr int c_farthestCloud = 1000;

// ---- What lies on the map

std::vector<UserDungeon> WithQuests(const Visit& visit, std::vector<UserDungeon> dungeons) {
    for (const auto& quests : {visit.player.Quests, QuestsOnMap(visit)})
        dungeons.insert(dungeons.end(), quests.begin(), quests.end());
    if (auto giant = GiantFor(visit)) dungeons.push_back(std::move(*giant));
    for (auto& dungeon : dungeons) LayFeast(visit, dungeon);
    return dungeons;
}

// Of the player's round, as far as he has come. The last one may be new to him: the map has yet to show it.
std::vector<UserDungeon> OpenDungeons(const Visit& visit) {
    const int round = visit.player.Wallet.DifficultyLevel;
    const bool isFirstRound = round <= 1;
    auto dungeons = AllDungeons(visit, [&, isEnd = false](const MainDungeon& place, int clearCount) mutable {
        if (isEnd || static_cast<int>(place.DifficultyLevel) != round) return false;
        isEnd = clearCount == 0;
        return true;
    });
    const auto newest = std::ranges::find(dungeons, 0, &UserDungeon::ClearCount);
    if (newest == dungeons.end()) return WithQuests(visit, std::move(dungeons));
    const auto& placed = visit.player.PlacedDungeons;
    const bool isPlaced = std::ranges::find(placed, newest->UserDungeonId) != placed.end();
    if ((newest != dungeons.begin() || !isFirstRound) && !isPlaced)
        newest->SetStatus(EnumDungeonStatus::Discovery);
    return WithQuests(visit, std::move(dungeons));
}

void OpenClouds(server::Player& player, const std::vector<UserCloud>& clouds) {
    std::set<std::pair<int, int>> open;
    for (const auto& cloud : player.Clouds) open.emplace(cloud.GridX, cloud.GridY);
    for (const auto& cloud : clouds) {
        const bool isInWorld =
            std::abs(cloud.GridX) <= c_farthestCloud && std::abs(cloud.GridY) <= c_farthestCloud;
        if (isInWorld && open.emplace(cloud.GridX, cloud.GridY).second) player.Clouds.push_back(cloud);
    }
}

// Where the map has put a quest. One that somebody has to show is not open yet.
template <class Info>
void PutQuest(server::Player& player, const Info& info) {
    const auto quest = std::ranges::find(player.Quests, info.Id, &UserDungeon::UserDungeonId);
    if (quest == player.Quests.end()) return;
    const bool isHidden = quest->IsPopupReady() || quest->IsPopupActive();
    quest->SetStatus(isHidden ? EnumDungeonStatus::PopupActive : EnumDungeonStatus::Playable);
    if constexpr (requires { info.Position; }) {
        quest->Position = info.Position;
        quest->WorldMapAreaId = info.AreaId;
        quest->WorldMapSectionId = info.SectionId;
    }
}

// ---- What an expedition costs

// As the plan says it: less while a campaign runs in that water, and nothing while the second lesson about
// clues is due, whose plan they all have then.
int CostOf(const Visit& visit, const std::string& areaId, int cost) {
    const bool isLesson =
        IsConfirmed(visit, EnumTutorialFree::FreeClue01) && !IsConfirmed(visit, EnumTutorialFree::FreeClue02);
    if (cost < 1 || isLesson) return 0;
    const platform::DateTimeOffset now(platform::DateTime::UtcNow());
    for (const auto& campaign : visit.Table<Campaign>("campaigns")) {
        const auto areas = platform::Split(campaign.CampaignTarget1, ",");
        if (campaign.CampaignType == EnumCampaignType::Stamina &&
            IsInPeriod(now, campaign.StartAt, campaign.EndAt) &&
            std::ranges::find(areas, areaId) != areas.end())
            cost = std::max(cost / std::max(std::atoi(campaign.CampaignValue.c_str()), 1), 1);
    }
    return cost;
}

// The captain explains clouds at one of them. Its survey is free, whatever else has been opened before.
bool IsCloudOfLesson(const Visit& visit, const game::Vector3& place) {
    const auto cloud = ConstOf(visit, "TUTORIAL_CLOUD_POSITION");
    if (cloud.empty()) return false;
    const auto cell = CellOf(LtoV3::ToVector3(platform::ReadJson<std::vector<float>>(cloud)));
    const auto& open = visit.player.Clouds;
    return CellOf(place) == cell && std::ranges::find(open, cell) == open.end();
}

int CostOf(const Visit& visit, const DungeonFreeStartPostRequest& request) {
    const bool isLesson =
        request.UseStamina == 0 &&
        (IsCloudLessonNext(visit) || IsCloudOfLesson(visit, LtoV3::ToVector3(request.Position)));
    const auto parameters = visit.Table<QuestDungeonParameter>("quest_dungeon_parameters");
    for (const auto& quest : visit.Table<QuestDungeon>("quest_dungeons")) {
        if (quest.DungeonType != EnumDungeonType::FreeQuest || quest.AreaId != request.AreaId) continue;
        const auto row = std::ranges::find(parameters, quest.ParameterId, &QuestDungeonParameter::Id);
        if (!isLesson && row != parameters.end() && !row->UseStamina.empty())
            return CostOf(visit, request.AreaId, static_cast<int>(row->UseStamina.front()));
    }
    return 0;
}

// A place that a friend has shown takes a ticket, all others stamina.
void PayFor(Visit& visit, const UserDungeon& dungeon, DungeonStartPostDefaultResponse& start) {
    if (!dungeon.IsShareQuest)
        return PayStamina(visit, CostOf(visit, dungeon.WorldMapAreaId, dungeon.UseStamina));
    if (dungeon.IsRaidQuest() && visit.player.Contests.FriendsGiantDamage == 0) return;  // the first fight
    auto& tickets = ItemOf(visit, ConstOf(visit, "SHARE_TICKET_ITEM_ID"));
    const int cost = NumberOf(visit, "USE_SHARE_TICKET_NUM");
    if (tickets.ItemNum < cost) Refuse<QuestNotEnoughStamina>();
    tickets.ItemNum -= cost;
    start.ShareTicket = tickets;
}

// ---- The one that goes on

// The player enters; tells what the answers to all starts have in common.
template <class Response, class Request>
void Enter(Visit& visit, UserDungeon dungeon, const Request& request, Response& start) {
    // The ship stays where it has sailed, but not under clouds.
    if (dungeon.Position.size() == 3 && dungeon.Type() != EnumDungeonType::FreeQuest)
        visit.player.Ship.Position = dungeon.Position;
    dungeon.PlayStatus = {.NextContinueCost = c_continueCost};
    visit.player.Play = {.Token = ToText(platform::Guid::New(), "N"),
                         .Dungeon = dungeon,
                         .FormationId = request.UserFormationId,
                         .SurveyLog = request.SurveyLog,
                         .Proposals = request.PositionSamplingResults};
    start.PlayToken = visit.player.Play->Token;
    start.PlayStatus = dungeon.PlayStatus;
    start.UserParameter = visit.player.Wallet;
    start.UserFundPasses = FundPassesFor(visit);
    start.LastPlayAreaId = dungeon.WorldMapAreaId;
    start.StartDungeon = std::move(dungeon);
}

// The play that the token was given for; others can't go on.
server::Play& PlayOf(Visit& visit, const std::string& token) {
    auto& play = visit.player.Play;
    if (!play || play->Token != token) Refuse<QuestDungeonStatusNotPlayableException>();
    return *play;
}

int Found(int coins) { return std::clamp(coins, 0, c_mostCoins); }

// Medals by the survey's grade, and what was found on the floor.
template <class Request>
Winnings WinBySurvey(Visit& visit, const UserDungeon& dungeon, const Request& request) {
    Winnings winnings;
    const int points = request.SurveyPoint ? request.SurveyPoint->ClawMark + request.SurveyPoint->Sign : 0;
    int medals = 0;
    for (const auto& grade : visit.Table<SurveyPointGrade>("survey_point_grades")) {
        // As the game stamps it: the best grade begins above its points.
        const int first = grade.SurveyPoint + (grade.Id == "excellent" ? 1 : 0);
        if (points >= first) medals = std::max(medals, grade.SurveyMedalNum);
    }
    if (medals > 0)
        Win(visit, winnings, EnumItemType::SurveyMedal, ConstOf(visit, "SURVEY_MEDAL_ITEM_ID"), medals);
    WinFound(visit, winnings, dungeon, request.DropIds);
    return winnings;
}

}  // namespace

// The game doesn't tell where the ship sails between surveys. Whoever has just cleared an island for the
// first time has gone on to the next one, if that lies under no cloud.
static UserShip ShipOf(const Visit& visit) {
    const auto& player = visit.player;
    auto ship = player.Ship;
    if (!player.LastSurvey || !player.LastSurvey->Dungeon.IsMainDungeon()) return ship;
    const auto islands = AllDungeons(visit);
    const auto last =
        std::ranges::find(islands, player.LastSurvey->Dungeon.UserDungeonId, &UserDungeon::UserDungeonId);
    if (last == islands.end() || last->ClearCount != 1 || last + 1 == islands.end()) return ship;
    const auto& next = last[1];
    if (!next.IsClear() && std::ranges::count(player.Clouds, CellOf(next.VPosition())) > 0)
        ship.Position = next.Position;
    return ship;
}

void TellOfExpedition(const Visit& visit, UserLoginPostDefaultResponse& login) {
    const auto& player = visit.player;
    login.UserShip = ShipOf(visit);
    if (const auto& play = player.Play) {
        login.UnfinishedPlayDungeon = {.ResumeType = EnumDungeonResumeType::Resumable,
                                       .PlayToken = play->Token,
                                       .UnfinishedUserDungeon = play->Dungeon};
    } else if (!player.Clues.empty() && player.LastSurvey) {
        login.UnfinishedSelectClue = {.UserDungeonId = player.LastSurvey->Dungeon.UserDungeonId,
                                      .AvailableClues = player.Clues,
                                      .SurveyLog = player.LastSurvey->SurveyLog,
                                      .IsReDraw = player.HasDrawnCluesAgain};
    }
    if (player.LastSurvey) login.LastPlayAreaId = player.LastSurvey->Dungeon.WorldMapAreaId;
}

// ---- The map

WorldInfoPostDefaultResponse GetWorld(Visit& visit, const WorldInfoPostRequest&) {
    LieInWait(visit);
    WorldInfoPostDefaultResponse world;
    world.UserDungeons = OpenDungeons(visit);
    world.UserClouds = visit.player.Clouds;
    world.ExistsLoginBonus = HasLoginBonus(visit);
    return world;
}

WorldUpdateQuestInfoGetDefaultResponse GetQuestNews(Visit& visit, const WorldUpdateQuestInfoGetRequest&) {
    return {.IsEndRaidQuest = HasRaidResult(visit)};
}

WorldSecretAreaInfoPostDefaultResponse GetDungeonNews(Visit& visit,
                                                      const WorldSecretAreaInfoPostRequest& request) {
    OpenClouds(visit.player, request.UserClouds);
    auto dungeons = OpenDungeons(visit);
    const auto& known = request.UserDungeonIds;
    std::erase_if(dungeons, [&](const UserDungeon& dungeon) {
        return std::ranges::find(known, dungeon.UserDungeonId) != known.end();
    });
    return {.UserDungeons = std::move(dungeons)};
}

// Nobody else plays on this machine.
WorldSetShipPostDefaultResponse SetShip(Visit& visit, const WorldSetShipPostRequest& request) {
    if (request.Position.size() == 3) visit.player.Ship.Position = request.Position;
    return {visit.player.Ship};
}

template <class Request>
DungeonSetDungeonInfosPostDefaultResponse Place(Visit& visit, const Request& request) {
    OpenClouds(visit.player, request.UserClouds);
    const auto islands = visit.Table<MainDungeon>("main_dungeons");
    auto& placed = visit.player.PlacedDungeons;
    for (const auto& info : request.SetDungeonInfos) {
        const bool isIsland = std::ranges::find(islands, info.Id, &MainDungeon::Id) != islands.end();
        if (isIsland && std::ranges::find(placed, info.Id) == placed.end()) placed.push_back(info.Id);
        PutQuest(visit.player, info);
    }
    auto dungeons = OpenDungeons(visit);
    std::erase_if(dungeons, [&](const UserDungeon& dungeon) {
        return std::ranges::none_of(request.SetDungeonInfos,
                                    [&](const auto& info) { return info.Id == dungeon.UserDungeonId; });
    });
    return {std::move(dungeons)};
}
template DungeonSetDungeonInfosPostDefaultResponse Place(Visit&,
                                                         const DungeonSetMainDungeonInfosPostRequest&);
template DungeonSetDungeonInfosPostDefaultResponse Place(Visit&,
                                                         const DungeonSetQuestDungeonInfosPostRequest&);

template <class Request>
DungeonSetDungeonInfoPostDefaultResponse PlaceOne(Visit& visit, const Request& request) {
    PutQuest(visit.player, request);
    const auto placed =
        Place(visit, DungeonSetMainDungeonInfosPostRequest{.SetDungeonInfos = {{.Id = request.Id}},
                                                           .UserClouds = request.UserClouds})
            .UserDungeons;
    if (placed.empty()) Refuse<QuestNotOpenException>();
    return {placed.front()};
}
template DungeonSetDungeonInfoPostDefaultResponse PlaceOne(Visit&,
                                                           const DungeonSetMainDungeonInfoPostRequest&);
template DungeonSetDungeonInfoPostDefaultResponse PlaceOne(Visit&,
                                                           const DungeonSetQuestDungeonInfoPostRequest&);

// Those that would lie over others. Islands stay where they are.
DungeonSetDungeonPositionPostDefaultResponse MoveQuests(Visit& visit,
                                                        const DungeonSetDungeonPositionPostRequest& request) {
    DungeonSetDungeonPositionPostDefaultResponse moved;
    for (const auto& place : request.DungeonPositions) {
        auto& quests = visit.player.Quests;
        const auto quest = std::ranges::find(quests, place.UserDungeonId, &UserDungeon::UserDungeonId);
        if (quest == quests.end() || place.InvalidPosition()) continue;
        quest->Position = place.Position;
        if (!place.BiomeName.empty()) quest->BiomeName = place.BiomeName;
        moved.UserDungeons.push_back(*quest);
    }
    return moved;
}

// ---- Clues and quests

// The clue becomes a place; the others are forgotten.
DungeonSelectCluePostDefaultResponse SelectClue(Visit& visit, const DungeonSelectCluePostRequest& request) {
    auto& clues = visit.player.Clues;
    const auto chosen = std::ranges::find(clues, request.UserClueId, &UserClue::Id);
    if (chosen == clues.end()) Refuse<QuestDungeonIdNotMatchException>();
    OpenClouds(visit.player, request.UserClouds);
    FollowClue(visit, *chosen);
    clues.clear();
    auto dungeons = LeaveOldPlaces(visit.player);
    std::ranges::move(OpenDungeons(visit), std::back_inserter(dungeons));
    return {.UserDungeons = std::move(dungeons), .UserFixedLocationQuests = QuestRecords(visit)};
}

DungeonClueReDrawAdPostDefaultResponse DrawCluesAgain(Visit& visit,
                                                      const DungeonClueReDrawAdPostRequest& request) {
    auto& player = visit.player;
    if (player.Clues.empty()) Refuse<QuestDungeonStatusNotPlayableException>();  // he has followed one
    if (std::exchange(player.HasDrawnCluesAgain, true)) Refuse<IAADailyLimitOverException>();
    TakeAd(visit, "Clue", "", request.VerificationId, request.VerificationDigest,
           request.AdSkipped.value_or(false));
    DungeonClueReDrawAdPostDefaultResponse offer;
    offer.AvailableClues = player.Clues = DrawWaysOn(visit, *player.LastSurvey);
    return offer;
}

// One that the player doesn't want any more makes room, and leaves something. A friend's place doesn't: it
// can be found again as often as it is sent away.
DungeonRemovePostDefaultResponse RemoveQuest(Visit& visit, const DungeonRemovePostRequest& request) {
    auto& quests = visit.player.Quests;
    const auto quest = std::ranges::find(quests, request.Id, &UserDungeon::UserDungeonId);
    if (quest == quests.end()) Refuse<QuestAlreadyRemovedException>();
    if (!quest->IsManualRemovable) Refuse<QuestNotRemovableException>();
    DungeonRemovePostDefaultResponse removal{.RemoveUserDungeon = *quest};
    removal.RemoveUserDungeon->SetStatus(EnumDungeonStatus::Disappear);  // or the map would go on showing it
    StayAway(visit, *quest);
    const auto itemId = quest->IsShareQuest ? std::string() : ConstOf(visit, "REMOVE_QUEST_ADD_ITEM_ID");
    quests.erase(quest);
    if (!itemId.empty()) {
        auto& item = ItemOf(visit, itemId);
        item.ItemNum += NumberOf(visit, "REMOVE_QUEST_ADD_ITEM_COUNT");
        removal.UserItems.push_back(item);
    }
    return removal;
}

// ---- Into a dungeon and out of it

DungeonStartPostDefaultResponse Start(Visit& visit, const DungeonStartPostRequest& request) {
    const bool isAllOpen = visit.server && visit.server->IsWorldOpen();
    auto dungeons = isAllOpen ? WithQuests(visit, AllDungeons(visit)) : OpenDungeons(visit);
    const auto dungeon = std::ranges::find(dungeons, request.Id, &UserDungeon::UserDungeonId);
    if (dungeon == dungeons.end()) Refuse<QuestNotOpenException>();
    if (dungeon->IsDisappear() || dungeon->IsPopupReady() || dungeon->IsPopupActive())
        Refuse<QuestDungeonStatusNotPlayableException>();
    DungeonStartPostDefaultResponse start;
    const bool isGift = request.UseStamina == 0 && IsCloudLessonNext(visit);  // as its plan has said
    if (!isGift) PayFor(visit, *dungeon, start);
    Enter(visit, std::move(*dungeon), request, start);
    if (IsQuestOnMap(visit, request.Id)) start.MasterFixedLocationQuestId = request.Id;
    return start;
}

// A quest anywhere on the sea, anew each time, as hard as the player wants it.
DungeonFreeStartPostDefaultResponse StartFreeQuest(Visit& visit, const DungeonFreeStartPostRequest& request) {
    const auto areas = visit.Table<WorldMapArea>("world_map_areas");
    if (std::ranges::find(areas, request.AreaId, &WorldMapArea::WorldMapAreaId) == areas.end() ||
        request.Position.size() != 3)
        Refuse<QuestNotOpenException>();
    PayStamina(visit, CostOf(visit, request));
    const int difficulty = std::clamp(request.DifficultyLevel, 1, visit.player.Wallet.DifficultyLevel);
    auto quest = NewPlace(visit, request.AreaId, request.BiomeName,
                          LevelOfFreeQuest(visit, request.AreaId, request.SectionId, difficulty));
    const auto biomes = visit.Table<Biome>("biomes");
    const auto biome = std::ranges::find(biomes, request.BiomeName, &Biome::Id);
    if (biome != biomes.end()) quest.ElementType = biome->BaseElementType;  // as its plan says
    quest.Rank = 1;
    quest.DifficultyLevel = difficulty;
    quest.WorldMapSectionId = request.SectionId;
    quest.SetType(EnumDungeonType::FreeQuest);
    quest.UserDungeonId = "FreeQuest";
    quest.Position = request.Position;
    quest.BiomeName = request.BiomeName;
    quest.InCloud = request.ExistsCloud;
    DungeonFreeStartPostDefaultResponse start;
    Enter(visit, std::move(quest), request, start);
    return start;
}

template <class Request>
DungeonContinuePostDefaultResponse Continue(Visit& visit, const Request& request) {
    auto& play = PlayOf(visit, request.PlayToken);
    if (!play.Dungeon.CanContinue()) Refuse<QuestDungeonStatusNotPlayableException>();
    auto& status = *play.Dungeon.PlayStatus;
    const auto bought = visit.player.Wallet.PaidDiamond;
    PayDiamonds(visit.player.Wallet, status.NextContinueCost);
    play.BoughtDiamonds += bought - visit.player.Wallet.PaidDiamond;
    status.NextContinueCost = c_continueCost * (++status.CurrentContinueCount + 1);
    return {.PlayStatus = status, .UserParameter = visit.player.Wallet};
}
template DungeonContinuePostDefaultResponse Continue(Visit&, const DungeonMainContinuePostRequest&);
template DungeonContinuePostDefaultResponse Continue(Visit&, const DungeonQuestContinuePostRequest&);

// The survey begins again from its start, so what it has cost to go on in it comes back.
static void GiveBackContinues(UserParameter& wallet, server::Play& play) {
    auto& status = *play.Dungeon.PlayStatus;
    const int count = std::exchange(status.CurrentContinueCount, 0);
    status.NextContinueCost = c_continueCost;
    const auto bought = std::exchange(play.BoughtDiamonds, 0);
    wallet.PaidDiamond += bought;
    wallet.FreeDiamond += c_continueCost * count * (count + 1) / 2 - bought;
}

DungeonResumePostDefaultResponse Resume(Visit& visit, const DungeonResumePostRequest& request) {
    auto& play = PlayOf(visit, request.PlayToken);
    if (play.Dungeon.PlayStatus) GiveBackContinues(visit.player.Wallet, play);
    play.Token = ToText(platform::Guid::New(), "N");
    DungeonResumePostDefaultResponse resume;
    resume.PlayToken = play.Token;
    resume.StartDungeon = play.Dungeon;
    resume.PlayStatus = play.Dungeon.PlayStatus;
    if (play.Dungeon.IsRaidQuest()) {  // perhaps that of another day by now
        const auto giant = GetRaid(visit, {.Id = play.Dungeon.UserDungeonId}).UserRaidDungeon.value();
        resume.PlayStatus->MaxHp = giant.MaxHp;
        resume.PlayStatus->RemainingHp = giant.RemainingHp;
    }
    resume.UserParameter = visit.player.Wallet;
    resume.SurveyLog = play.SurveyLog;
    resume.FormationId = play.FormationId;
    const auto& id = play.Dungeon.UserDungeonId;
    if (IsQuestOnMap(visit, id)) resume.MasterFixedLocationQuestId = id;
    return resume;
}

static UserDungeon EndPlay(Visit& visit, const std::string& token) {
    auto dungeon = PlayOf(visit, token).Dungeon;
    dungeon.PlayStatus.reset();
    visit.player.Play.reset();
    const auto& id = dungeon.UserDungeonId;  // a friend's giant has left with its day
    if (IsFriendsGiant(id) && id != FriendsGiantId(visit)) dungeon.SetStatus(EnumDungeonStatus::Disappear);
    return dungeon;
}

template <class Request>
DungeonSetDungeonInfoPostDefaultResponse Retire(Visit& visit, const Request& request) {
    const auto dungeon = EndPlay(visit, request.PlayToken);
    if (dungeon.IsMainDungeon()) LoseFloor(visit, dungeon.UserDungeonId);
    return {dungeon};
}
template DungeonSetDungeonInfoPostDefaultResponse Retire(Visit&, const DungeonMainRetirePostRequest&);
template DungeonSetDungeonInfoPostDefaultResponse Retire(Visit&, const DungeonQuestRetirePostRequest&);

// Whether its last floor is cleared. Until then the next one waits.
static bool ClearIsland(Visit& visit, UserDungeon& island) {
    if (!ClearFloor(visit, island)) {
        island = FindDungeon(visit, island.UserDungeonId).value();
        return false;
    }
    NoteIsland(visit, island);
    return true;
}

static void ClearQuest(Visit& visit, UserDungeon& quest) {
    const auto& id = quest.UserDungeonId;
    if (IsQuestOnMap(visit, id)) ClearQuestOnMap(visit, id);
    std::erase_if(visit.player.Quests, [&](const UserDungeon& other) { return other.UserDungeonId == id; });
    NoteQuest(visit, quest);
    quest.ClearCount = 1;
    quest.SetStatus(EnumDungeonStatus::Disappear);
}

// Who came along, what was picked up, and what the survey has earned.
template <class Request>
static void BringHome(Visit& visit, const server::Play& play, const Request& request,
                      DungeonMainEndPostDefaultResponse& end) {
    auto finds = FindAfter(visit, play, request.DropIds);
    end.AddUserCharacters = std::move(finds.Joined);
    end.HiddenAddUserCharacters = std::move(finds.Grown);
    end.AvailableClues = std::move(finds.Clues);
    end.DisplayObtainInfos = std::move(finds.Shown);
    const int coins = Found(request.Coin);
    if (!Gather(visit, play, coins, end)) visit.player.Wallet.Money += coins;
    auto winnings = WinBySurvey(visit, play.Dungeon, request);
    end.AddUserOrnaments = std::move(winnings.Ornaments);
    std::ranges::move(winnings.Items, std::back_inserter(end.UserItems));
    std::ranges::move(winnings.Shown, std::back_inserter(end.DisplayObtainInfos));
}

// The player has won. What he fought for is his, and his way goes on.
template <class Request>
DungeonMainEndPostDefaultResponse End(Visit& visit, const Request& request) {
    auto play = PlayOf(visit, request.PlayToken);
    const bool isIsland = std::is_same_v<Request, DungeonMainEndPostRequest>;
    if (play.Dungeon.IsMainDungeon() != isIsland || play.Dungeon.IsRaidQuest())
        Refuse<QuestDungeonTypeNonMatchException>();
    play.DiscoverySkillIds = request.DiscoverySkillIds;
    play.SurveyLog = request.SurveyLog;
    DungeonMainEndPostDefaultResponse end;
    auto& dungeon = end.EndDungeon.emplace(EndPlay(visit, request.PlayToken));
    const bool isCleared = isIsland && ClearIsland(visit, dungeon);
    if (!isIsland) ClearQuest(visit, dungeon);

    const auto toPlace = GoOnAfter(visit, dungeon);
    if constexpr (requires { request.UserClouds; }) OpenClouds(visit.player, request.UserClouds);
    BeginNextRound(visit);  // which closes some of them
    end.TutorialStatus = ToldLessons(visit);
    BringHome(visit, play, request, end);
    std::ranges::copy(toPlace, std::back_inserter(end.AddUserOrnaments));
    for (const auto& clue : play.Dungeon.SelectClueHistories) {
        UserDungeon place;
        place.Position = clue.Position;
        end.ClueHistories.push_back({.ClueId = clue.ClueId, .UserDungeon = std::move(place)});
    }

    for (auto& open : OpenDungeons(visit)) {
        if (open.IsDiscovery()) end.DiscoveryDungeons.push_back(std::move(open));
    }
    end.UserFixedLocationQuests = QuestRecords(visit);
    ShowNewPicture(visit);
    end.ScreenshotUploadUrl = AskForPicture(visit);
    end.UserParameter = visit.player.Wallet;
    end.ExistsNext =
        !isCleared || visit.Table<MainDungeon>("main_dungeons").back().Id != dungeon.UserDungeonId;
    return end;
}
template DungeonMainEndPostDefaultResponse End(Visit&, const DungeonMainEndPostRequest&);
template DungeonMainEndPostDefaultResponse End(Visit&, const DungeonQuestEndPostRequest&);

// The giant keeps the wounds of this fight.
DungeonRaidEndPostDefaultResponse EndRaid(Visit& visit, const DungeonRaidEndPostRequest& request) {
    const auto play = PlayOf(visit, request.PlayToken);
    if (!play.Dungeon.IsRaidQuest()) Refuse<QuestDungeonTypeNonMatchException>();
    DungeonRaidEndPostDefaultResponse end{.UserDungeon = EndPlay(visit, request.PlayToken)};
    StrikeGiant(visit, play.FormationId, request.Damage, end);
    if (end.UserRaidDungeon && end.UserRaidDungeon->IsDefeat) NoteQuest(visit, *end.UserDungeon);
    visit.player.Wallet.Money += Found(request.Coin);
    end.UserParameter = visit.player.Wallet;
    return end;
}

}  // namespace server
