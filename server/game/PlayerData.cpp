#include "server/game/PlayerData.h"

#include <algorithm>
#include <mutex>

#include "data/requests/ActionLogRequests.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/FriendBattleRequests.h"
#include "data/requests/FriendRequests.h"
#include "data/requests/GameRequests.h"
#include "data/requests/MarketplaceRequests.h"
#include "data/requests/NoticeRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "data/requests/UserRequests.h"
#include "data/requests/WorldRequests.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/settings/Credentials.h"
#include "net/api/Endpoints.h"
#include "platform/crypto/Hash.h"
#include "platform/object/Exception.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"
#include "server/game/AdVerification.h"
#include "server/game/Belongings.h"
#include "server/game/Captains.h"
#include "server/game/DeviceLinks.h"
#include "server/game/DigMileage.h"
#include "server/game/Dungeons.h"
#include "server/game/Encounters.h"
#include "server/game/Events.h"
#include "server/game/ExplorerPower.h"
#include "server/game/Formations.h"
#include "server/game/FundPasses.h"
#include "server/game/Gachas.h"
#include "server/game/GameServer.h"
#include "server/game/Lessons.h"
#include "server/game/Missions.h"
#include "server/game/News.h"
#include "server/game/PictureBooks.h"
#include "server/game/Presents.h"
#include "server/game/Roulettes.h"
#include "server/game/Seas.h"
#include "server/game/SevenDays.h"
#include "server/game/Shops.h"
#include "server/game/Stories.h"
#include "server/game/Surveys.h"
#include "server/game/Training.h"

namespace server {

using namespace game::data;

RECORDS(Play, Cleared, Duels, Contests, Purchases, GachaPlays, Deeds, LoginBonusDays, ChosenShells,
        SeenFriendship, Player)

std::string ConstOf(const Visit& visit, const char* key) {
    for (const auto& row : visit.Table<Const>("consts")) {
        if (row.Key == key) return row.Value;
    }
    return {};
}

// Companions come and go, so their number tells nothing.
static std::string NextId(const std::vector<UserCharacter>& characters) {
    int last = 0;
    for (const auto& character : characters) last = std::max(last, std::atoi(character.Id.c_str()));
    return std::to_string(last + 1);
}

const UserCharacter& AddCompanion(Visit& visit, const Character& kind) {
    auto& player = visit.player;
    UserCharacter companion{
        .Id = NextId(player.Characters), .CharacterId = kind.CharacterId, .Rank = 1, .Level = 1};
    companion.ElementType = static_cast<EnumElementType>(kind.ElementType);
    const auto parameters = visit.Table<CharacterParameter>("character_parameters");
    const auto own = std::ranges::find(parameters, kind.ParameterId, &CharacterParameter::ParameterId);
    if (own != parameters.end()) companion.SkillId = own->SkillId;
    companion.CreatedAt = platform::DateTime::UtcNow();
    return player.Characters.emplace_back(std::move(companion));
}

UserOrnament& AddOrnament(Visit& visit, const std::string& ornamentId) {
    return visit.player.Ornaments.emplace_back(UserOrnament{.Id = ToText(platform::Guid::New(), "N"),
                                                            .OrnamentId = ornamentId,
                                                            .Rank = 1,
                                                            .Level = 1,
                                                            .CreatedAt = platform::DateTime::UtcNow()});
}

constexpr int c_adNotWatched = 10;

void TakeAd(const Visit& visit, const std::string& type, const std::string& id,
            const std::string& verificationId, const std::string& digest, bool isSkipped) {
    if (isSkipped && visit.player.Wallet.IsEnableAdSkip(Utc(platform::DateTime::UtcNow()))) return;
    static AdVerification s_verification(game::Credentials::Ad_Verification());
    if (!s_verification.Grant(visit.player.User.UserId, type, id, verificationId, digest))
        throw RuleBroken{c_adNotWatched};
}

namespace {

constexpr size_t c_companions = 3;
constexpr size_t c_ornaments = 2;
constexpr int c_notPlayable = 4011;
constexpr int c_continueCost = 10;  // diamonds, times the number of the continue

// ---- The player

void Welcome(Visit& visit, const std::string& id) {
    auto& player = visit.player;
    player.User = {.UserId = id, .Name = "Newcomer", .PlayerCode = id};
    player.Wallet.Stamina = 50;
    player.Wallet.StaminaUpdatedAt = platform::DateTime::UtcNow();
    player.Wallet.Money = 1000;
    player.Wallet.FreeDiamond = 100;
    ItemOf(visit, "Item_06_medal").ItemNum = 10;
    ItemOf(visit, "Item_09_ticket").ItemNum = 1;
    player.Wallet.SurveyRank = 1;
    player.Wallet.DifficultyLevel = 1;
    auto& team = player.Formations.emplace_back();
    team.Id = "1";
    team.FormationNo = 1;
    team.IsActive = true;
    for (const auto& kind : visit.Table<Character>("characters")) {
        if (player.Characters.size() == c_companions) break;
        team.UserCharacterIds.push_back(AddCompanion(visit, kind).Id);
    }
    for (const auto& kind : visit.Table<Ornament>("ornaments")) {
        if (player.Ornaments.size() == c_ornaments) break;
        AddOrnament(visit, kind.OrnamentId);
    }
    for (const auto& row : visit.Table<Const>("consts")) {
        if (row.Key == "LOGIN_INIT_SHIP_POSITION")
            player.Ship.Position = platform::ReadJson<std::vector<float>>(row.Value);
    }
}

UserLoginPostDefaultResponse Login(Visit& visit, const UserLoginPostRequest&) {
    auto& player = visit.player;
    UserLoginPostDefaultResponse login;
    login.ResultStatus = std::exchange(player.HasLoggedIn, true) ? EnumLoginResultStatus::Login
                                                                 : EnumLoginResultStatus::Register;
    player.User.LoginAt = platform::DateTime::UtcNow();
    AnswerRequests(player);
    login.User = player.User;
    login.UserParameter = player.Wallet;
    if (player.Store.Age != 0) login.UserStoreInfo = player.Store;
    login.UserQuickDig = DigsOf(visit);
    login.UserShip = player.Ship;
    login.UserClouds = player.Clouds;
    login.ReceivePresentCumulativeRewardCount = BeginRouletteDay(visit);
    login.UserItems = player.Items;
    TellOfEvents(visit, login);
    login.ServerTime = *player.User.LoginAt;
    login.TutorialStatus = player.Tutorial;
    login.ExistsLoginBonus = HasLoginBonus(visit);
    login.UserRoulettes = player.Roulettes;
    login.SevenDaysMissionParameter = SevenDaysFor(visit);
    FundPassesFor(visit);
    login.IsReceiveFundPass = !player.RewardsOfLastMonth.empty();
    login.UserFixedLocationQuests = QuestRecords(visit);
    TellOfStories(visit, login);
    if (const auto& play = player.Play) {
        login.UnfinishedPlayDungeon = {.ResumeType = EnumDungeonResumeType::Resumable,
                                       .PlayToken = play->Token,
                                       .UnfinishedUserDungeon = play->Dungeon};
    }
    return login;
}

UserInfoGetDefaultResponse GetInfo(Visit& visit, const UserInfoGetRequest&) {
    return {.User = visit.player.User, .UserParameter = visit.player.Wallet};
}

UserDataAllGetDefaultResponse GetAll(Visit& visit, const UserDataAllGetRequest&) {
    UserDataAllGetDefaultResponse all;
    all.User = visit.player.User;
    all.UserParameter = visit.player.Wallet;
    all.UserCharacters = visit.player.Characters;
    all.UserOrnaments = visit.player.Ornaments;
    all.UserFormations = TeamsOf(visit);
    all.Shops = ShopsFor(visit);
    all.Trades = TradesFor(visit);
    all.UserFundPasses = FundPassesFor(visit);
    all.InGameNotices = NoticesFor(visit);
    for (const auto& character : all.UserCharacters)
        all.AcquiredCharacterIds.push_back(character.CharacterId);
    for (const auto& ornament : all.UserOrnaments) all.AcquiredOrnamentIds.push_back(ornament.OrnamentId);
    return all;
}

UserSetNamePostDefaultResponse SetName(Visit& visit, const UserSetNamePostRequest& request) {
    visit.player.User.Name = request.Name;
    return {visit.player.User};
}

// The young are asked again after a year.
UserChangeAgeLimitTypePostDefaultResponse SetAge(Visit& visit,
                                                 const UserChangeAgeLimitTypePostRequest& request) {
    auto& store = visit.player.Store;
    store.UserId = visit.player.User.UserId;
    store.Age = static_cast<int>(request.AgeLimitType);
    store.RenotifyAt = request.AgeLimitType == EnumAgeLimitType::Over20
                           ? platform::DateTime::MinValue
                           : platform::DateTime::UtcNow() + platform::TimeSpan::FromDays(365);
    return {store};
}

// Whoever comes back begins anew.
EmptyResponse Delete(Visit& visit, const UserDeletePostRequest&) {
    const auto id = visit.player.User.UserId;
    visit.player = {};
    Welcome(visit, id);
    return {};
}

// Nobody has friends here yet, but may invite some.
InviteCreateInviteUrlPostDefaultResponse Invite(Visit& visit, const InviteCreateInviteUrlPostRequest&) {
    return {.InviteUrl = visit.player.User.PlayerCode};
}

TutorialGetProgressGetDefaultResponse GetTutorial(Visit& visit, const TutorialGetProgressGetRequest&) {
    return {visit.player.Tutorial};
}

TutorialSetProgressPostDefaultResponse SetTutorial(Visit& visit,
                                                   const TutorialSetProgressPostRequest& request) {
    visit.player.Tutorial.TutorialProgress = request.Progress;
    return {};
}

EmptyResponse ConfirmFreeTutorial(Visit& visit, const TutorialSetProgressFreePostRequest& request) {
    server::Confirm(visit, platform::ParseEnum<EnumTutorialFree>(request.Progress));
    return {};
}

// ---- Dungeons

std::vector<UserDungeon> WithQuests(const Visit& visit, std::vector<UserDungeon> dungeons) {
    for (const auto& quests : {visit.player.Quests, QuestsOnMap(visit)})
        dungeons.insert(dungeons.end(), quests.begin(), quests.end());
    if (auto giant = GiantFor(visit)) dungeons.push_back(std::move(*giant));
    return dungeons;
}

// As far as the player has come. The last one may be new to him: then the map has yet to show it.
std::vector<UserDungeon> OpenDungeons(const Visit& visit) {
    auto dungeons = AllDungeons(visit);
    const auto newest = std::ranges::find(dungeons, 0, &UserDungeon::ClearCount);
    if (newest == dungeons.end()) return WithQuests(visit, std::move(dungeons));
    const auto& placed = visit.player.PlacedDungeons;
    const bool isPlaced = std::ranges::find(placed, newest->UserDungeonId) != placed.end();
    if (newest != dungeons.begin() && !isPlaced) newest->SetStatus(EnumDungeonStatus::Discovery);
    dungeons.erase(newest + 1, dungeons.end());
    return WithQuests(visit, std::move(dungeons));
}

void OpenClouds(server::Player& player, const std::vector<UserCloud>& clouds) {
    for (const auto& cloud : clouds) {
        if (std::ranges::find(player.Clouds, cloud) == player.Clouds.end()) player.Clouds.push_back(cloud);
    }
}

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
    visit.player.Ship.Position = request.Position;
    return {visit.player.Ship};
}

// The clue becomes a place; the others are forgotten.
DungeonSelectCluePostDefaultResponse SelectClue(Visit& visit, const DungeonSelectCluePostRequest& request) {
    const auto clues = std::exchange(visit.player.Clues, {});
    const auto chosen = std::ranges::find(clues, request.UserClueId, &UserClue::Id);
    OpenClouds(visit.player, request.UserClouds);
    if (chosen != clues.end()) FollowClue(visit, *chosen);
    return {.UserDungeons = OpenDungeons(visit), .UserFixedLocationQuests = QuestRecords(visit)};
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

template <class Request>
DungeonSetDungeonInfosPostDefaultResponse Place(Visit& visit, const Request& request) {
    OpenClouds(visit.player, request.UserClouds);
    for (const auto& info : request.SetDungeonInfos) {
        visit.player.PlacedDungeons.push_back(info.Id);
        PutQuest(visit.player, info);
    }
    auto dungeons = OpenDungeons(visit);
    std::erase_if(dungeons, [&](const UserDungeon& dungeon) {
        return std::ranges::none_of(request.SetDungeonInfos,
                                    [&](const auto& info) { return info.Id == dungeon.UserDungeonId; });
    });
    return {std::move(dungeons)};
}

template <class Request>
DungeonSetDungeonInfoPostDefaultResponse PlaceOne(Visit& visit, const Request& request) {
    PutQuest(visit.player, request);
    const auto placed =
        Place(visit, DungeonSetMainDungeonInfosPostRequest{.SetDungeonInfos = {{.Id = request.Id}},
                                                           .UserClouds = request.UserClouds})
            .UserDungeons;
    if (placed.empty()) throw RuleBroken{c_notPlayable};
    return {placed.front()};
}

// The player enters; gives what the answers to all starts have in common.
template <class Response, class Request>
Response Enter(Visit& visit, UserDungeon dungeon, const Request& request) {
    dungeon.PlayStatus = {.NextContinueCost = c_continueCost};
    visit.player.Play = {.Token = ToText(platform::Guid::New(), "N"),
                         .Dungeon = dungeon,
                         .FormationId = request.UserFormationId,
                         .SurveyLog = request.SurveyLog,
                         .Proposals = request.PositionSamplingResults};
    Response start;
    start.PlayToken = visit.player.Play->Token;
    start.PlayStatus = dungeon.PlayStatus;
    start.UserParameter = visit.player.Wallet;
    start.UserFundPasses = FundPassesFor(visit);
    start.LastPlayAreaId = dungeon.WorldMapAreaId;
    start.StartDungeon = std::move(dungeon);
    return start;
}

// A quest that the player doesn't want any more makes room, and leaves something.
DungeonRemovePostDefaultResponse RemoveQuest(Visit& visit, const DungeonRemovePostRequest& request) {
    auto& quests = visit.player.Quests;
    const auto quest = std::ranges::find(quests, request.Id, &UserDungeon::UserDungeonId);
    if (quest == quests.end()) throw RuleBroken{c_notPlayable};
    DungeonRemovePostDefaultResponse removal{.RemoveUserDungeon = *quest};
    quests.erase(quest);
    if (const auto itemId = ConstOf(visit, "REMOVE_QUEST_ADD_ITEM_ID"); !itemId.empty()) {
        auto& item = ItemOf(visit, itemId);
        item.ItemNum += std::atoi(ConstOf(visit, "REMOVE_QUEST_ADD_ITEM_COUNT").c_str());
        removal.UserItems.push_back(item);
    }
    return removal;
}

// Less while a campaign runs in that water.
int StaminaFor(const Visit& visit, const UserDungeon& dungeon) {
    int cost = dungeon.UseStamina;
    const platform::DateTimeOffset now(platform::DateTime::UtcNow());
    for (const auto& campaign : visit.Table<Campaign>("campaigns")) {
        const auto areas = platform::Split(campaign.CampaignTarget1, ",");
        if (campaign.CampaignType == EnumCampaignType::Stamina && cost > 0 &&
            IsInPeriod(now, campaign.StartAt, campaign.EndAt) &&
            std::ranges::find(areas, dungeon.WorldMapAreaId) != areas.end())
            cost = std::max(cost / std::max(std::atoi(campaign.CampaignValue.c_str()), 1), 1);
    }
    return cost;
}

// Also what the player hasn't found yet, so that everything can be tried out.
DungeonStartPostDefaultResponse Start(Visit& visit, const DungeonStartPostRequest& request) {
    auto dungeons = WithQuests(visit, AllDungeons(visit));
    const auto dungeon = std::ranges::find(dungeons, request.Id, &UserDungeon::UserDungeonId);
    if (dungeon == dungeons.end() || dungeon->IsDisappear()) throw RuleBroken{c_notPlayable};
    PayStamina(visit, StaminaFor(visit, *dungeon));
    auto start = Enter<DungeonStartPostDefaultResponse>(visit, std::move(*dungeon), request);
    if (IsQuestOnMap(visit, request.Id)) start.MasterFixedLocationQuestId = request.Id;
    return start;
}

// A quest anywhere on the sea, anew each time. It is as hard as the area's first dungeon.
DungeonFreeStartPostDefaultResponse StartFreeQuest(Visit& visit, const DungeonFreeStartPostRequest& request) {
    const auto dungeons = AllDungeons(visit);
    const auto first = std::ranges::find(dungeons, request.AreaId, &UserDungeon::WorldMapAreaId);
    if (first == dungeons.end()) throw RuleBroken{c_notPlayable};
    auto quest = NewPlace(visit, request.AreaId, request.BiomeName, first->Level);
    quest.SetType(EnumDungeonType::FreeQuest);
    quest.UserDungeonId = "FreeQuest";
    quest.Position = request.Position;
    quest.BiomeName = request.BiomeName;
    quest.InCloud = request.ExistsCloud;
    return Enter<DungeonFreeStartPostDefaultResponse>(visit, std::move(quest), request);
}

// The play that the token was given for; others can't go on.
server::Play& PlayOf(Visit& visit, const std::string& token) {
    auto& play = visit.player.Play;
    if (!play || play->Token != token) throw RuleBroken{c_notPlayable};
    return *play;
}

void Pay(UserParameter& wallet, int64_t diamonds) { PayDiamonds(wallet, diamonds, c_notPlayable); }

template <class Request>
DungeonContinuePostDefaultResponse Continue(Visit& visit, const Request& request) {
    auto& status = PlayOf(visit, request.PlayToken).Dungeon.PlayStatus.value();
    auto& wallet = visit.player.Wallet;
    Pay(wallet, status.NextContinueCost);
    status.NextContinueCost = c_continueCost * (++status.CurrentContinueCount + 1);
    return {.PlayStatus = status, .UserParameter = wallet};
}

DungeonResumePostDefaultResponse Resume(Visit& visit, const DungeonResumePostRequest& request) {
    auto& play = PlayOf(visit, request.PlayToken);
    play.Token = ToText(platform::Guid::New(), "N");
    DungeonResumePostDefaultResponse resume;
    resume.PlayToken = play.Token;
    resume.StartDungeon = play.Dungeon;
    resume.PlayStatus = play.Dungeon.PlayStatus;
    resume.UserParameter = visit.player.Wallet;
    resume.SurveyLog = play.SurveyLog;
    resume.FormationId = play.FormationId;
    return resume;
}

template <class Request>
DungeonSetDungeonInfoPostDefaultResponse Retire(Visit& visit, const Request& request) {
    auto dungeon = PlayOf(visit, request.PlayToken).Dungeon;
    dungeon.PlayStatus.reset();
    visit.player.Play.reset();
    return {dungeon};
}

template <class Request>
DungeonMainEndPostDefaultResponse End(Visit& visit, const Request& request) {
    auto play = PlayOf(visit, request.PlayToken);
    play.DiscoverySkillIds = request.DiscoverySkillIds;
    DungeonMainEndPostDefaultResponse end;
    end.EndDungeon = Retire(visit, request).UserDungeon;
    auto& player = visit.player;
    const auto& id = end.EndDungeon->UserDungeonId;
    if (end.EndDungeon->IsMainDungeon()) {
        if (!ClearFloor(visit, *end.EndDungeon)) {
            const auto dungeons = AllDungeons(visit);
            end.EndDungeon = *std::ranges::find(dungeons, id, &UserDungeon::UserDungeonId);
        }
    } else {
        if (IsQuestOnMap(visit, id)) ClearQuestOnMap(visit, id);
        std::erase_if(player.Quests, [&](const UserDungeon& quest) { return quest.UserDungeonId == id; });
        end.EndDungeon->ClearCount = 1;
        end.EndDungeon->SetStatus(EnumDungeonStatus::Disappear);
    }
    GoOnAfter(visit, *end.EndDungeon);
    end.TutorialStatus = player.Tutorial;
    if (!Gather(visit, play.Dungeon, request.Coin, end)) player.Wallet.Money += request.Coin;
    if constexpr (requires { request.UserClouds; }) OpenClouds(player, request.UserClouds);
    auto finds = FindAfter(visit, play, end.EndDungeon->ClearCount == 1);
    end.AddUserCharacters = std::move(finds.Joined);
    end.HiddenAddUserCharacters = std::move(finds.Grown);
    end.AvailableClues = std::move(finds.Clues);
    for (const auto& clue : play.Dungeon.SelectClueHistories) {
        UserDungeon place;
        place.Position = clue.Position;
        end.ClueHistories.push_back({.ClueId = clue.ClueId, .UserDungeon = std::move(place)});
    }
    end.DisplayObtainInfos = std::move(finds.Shown);
    for (auto& dungeon : OpenDungeons(visit)) {
        if (dungeon.IsDiscovery()) end.DiscoveryDungeons.push_back(std::move(dungeon));
    }
    end.UserFixedLocationQuests = QuestRecords(visit);
    end.UserParameter = player.Wallet;
    end.ExistsNext = AllDungeons(visit).back().UserDungeonId != id;
    return end;
}

// ---- Rewards for ads, and stamina

constexpr int c_staminaOfRecovery = 50;
constexpr int c_coinsOfFriendBattle = 30;

UserRecoveryStaminaPostDefaultResponse RecoverStamina(Visit& visit, const UserRecoveryStaminaPostRequest&) {
    CurrentStamina(visit) += c_staminaOfRecovery;
    return {visit.player.Wallet};
}

ShopPurchaseAdPostDefaultResponse BuyWithAd(Visit& visit, const ShopPurchaseAdPostRequest& request) {
    TakeAd(visit, "Shop", request.ShopProductId, request.VerificationId, request.VerificationDigest,
           request.AdSkipped.value_or(false));
    return BuyWatched(visit, request);
}

DungeonClueReDrawAdPostDefaultResponse DrawCluesAgain(Visit& visit,
                                                      const DungeonClueReDrawAdPostRequest& request) {
    TakeAd(visit, "Clue", "", request.VerificationId, request.VerificationDigest,
           request.AdSkipped.value_or(false));
    if (visit.player.Clues.empty()) throw RuleBroken{c_notPlayable};  // the player has followed one
    DungeonClueReDrawAdPostDefaultResponse offer;
    offer.AvailableClues = visit.player.Clues = DrawWaysOn(visit, *visit.player.LastSurvey);
    return offer;
}

// ---- Battles against others

FriendBattleInfoPostDefaultResponse GetFriendBattle(Visit&, const FriendBattleInfoPostRequest&) {
    return {.ChallengerReward = FriendBattleChallengerReward{.ItemType = EnumItemType::Coin,
                                                             .Id = "coins",
                                                             .ItemId = "Item_02_coin",
                                                             .ItemNum = c_coinsOfFriendBattle}};
}
FriendBattleStartPostDefaultResponse StartFriendBattle(Visit& visit, const FriendBattleStartPostRequest&) {
    return {.FriendBattleParam = MakeArena(visit), .UserParameter = visit.player.Wallet};
}
FriendBattleEndPostDefaultResponse EndFriendBattle(Visit& visit, const FriendBattleEndPostRequest& request) {
    FriendBattleEndPostDefaultResponse end;
    if (request.ResultType == EnumFriendBattleResultType::ChallengerWin) {
        end.ChallengerReward = GetFriendBattle(visit, {}).ChallengerReward;
        visit.player.Wallet.Money += c_coinsOfFriendBattle;
    }
    end.UserParameter = visit.player.Wallet;
    return end;
}

// The giant keeps the wounds of this fight.
DungeonRaidEndPostDefaultResponse EndRaid(Visit& visit, const DungeonRaidEndPostRequest& request) {
    DungeonRaidEndPostDefaultResponse end{.UserDungeon = Retire(visit, request).UserDungeon};
    StrikeGiant(visit, request.Damage, end);
    visit.player.Wallet.Money += request.Coin;
    end.UserParameter = visit.player.Wallet;
    return end;
}

// ---- The table

using Answer = std::function<ApiAnswer(Visit&, const ApiRequest&)>;

template <class Response, class Request>
Answer On(Response (*answer)(Visit&, const Request&)) {
    return [answer](Visit& visit, const ApiRequest& request) {
        const auto question = request.body.empty() ? Request() : platform::ReadJson<Request>(request.body);
        auto response = answer(visit, question);
        TellBook(visit, response);
        TellExplorerPower(visit, response);
        if constexpr (std::is_same_v<Response, EmptyResponse>) {
            return ApiAnswer::Json(platform::PropertyMap());
        } else {
            return ApiAnswer::Json(response);
        }
    };
}

const std::pair<std::string_view, Answer> c_answers[] = {
    {"UserLoginPost", On(Login)},
    {"UserInfoGet", On(GetInfo)},
    {"UserDataAllGet", On(GetAll)},
    {"UserSetNamePost", On(SetName)},
    {"UserChangeAgeLimitTypePost", On(SetAge)},
    {"UserDeletePost", On(Delete)},
    {"FriendListGet", On(GetFriends)},
    {"FriendInfoPost", On(GetFriend)},
    {"FriendSearchPost", On(SearchFriend)},
    {"FriendRequestPost", On(AskFriend)},
    {"FriendCancelPost", On(WithdrawRequest)},
    {"FriendReleasePost", On(EndFriendship)},
    {"FriendApprovePost", On(ApproveFriend)},
    {"FriendRejectPost", On(RejectFriend)},
    {"FriendRankupBonusReceivePost", On(ReceiveFriendBonus)},
    {"UserOtherShipInfoPost", On(GetOtherShip)},
    {"DungeonManualSharePost", On(TakeSharedQuest)},
    {"InviteCreateInviteUrlPost", On(Invite)},
    {"FormationGetAllGet", On(GetFormations)},
    {"FormationSetPost", On(SetFormation)},
    {"TutorialGetProgressGet", On(GetTutorial)},
    {"TutorialSetProgressPost", On(SetTutorial)},
    {"TutorialSetProgressFreePost", On(ConfirmFreeTutorial)},
    {"WorldInfoPost", On(GetWorld)},
    {"WorldUpdateQuestInfoGet", On(GetQuestNews)},
    {"WorldSecretAreaInfoPost", On(GetDungeonNews)},
    {"WorldGetShipsGet", On(GetShips)},
    {"WorldSetShipPost", On(SetShip)},
    {"WorldAreaListGet", On(GetAreas)},
    {"DungeonSelectCluePost", On(SelectClue)},
    {"DungeonSetMainDungeonInfosPost", On(Place<DungeonSetMainDungeonInfosPostRequest>)},
    {"DungeonSetMainDungeonInfoPost", On(PlaceOne<DungeonSetMainDungeonInfoPostRequest>)},
    {"DungeonSetQuestDungeonInfosPost", On(Place<DungeonSetQuestDungeonInfosPostRequest>)},
    {"DungeonSetQuestDungeonInfoPost", On(PlaceOne<DungeonSetQuestDungeonInfoPostRequest>)},
    {"DungeonOpenPopupQuestPost", On(OpenQuestOfWanderer)},
    {"DungeonSetPopQuestInfoPost", On(OpenQuestOfFind)},
    {"ScenarioReadPost", On(ReadStory)},
    {"IgnReadPost", On(ReadNotices)},
    {"DungeonStartPost", On(Start)},
    {"DungeonFreeStartPost", On(StartFreeQuest)},
    {"DungeonRemovePost", On(RemoveQuest)},
    {"DungeonMainContinuePost", On(Continue<DungeonMainContinuePostRequest>)},
    {"DungeonQuestContinuePost", On(Continue<DungeonQuestContinuePostRequest>)},
    {"DungeonResumePost", On(Resume)},
    {"DungeonMainRetirePost", On(Retire<DungeonMainRetirePostRequest>)},
    {"DungeonQuestRetirePost", On(Retire<DungeonQuestRetirePostRequest>)},
    {"DungeonMainEndPost", On(End<DungeonMainEndPostRequest>)},
    {"DungeonQuestEndPost", On(End<DungeonQuestEndPostRequest>)},
    {"UserRecoveryStaminaPost", On(RecoverStamina)},
    {"QuickDigExecutePost", On(Dig)},
    {"ShopPurchaseAdPost", On(BuyWithAd)},
    {"ShopPurchaseWithResourcePost", On(BuyWithResource)},
    {"ShopPreparePurchasePost", On(PreparePurchase)},
    {"ShopPurchasePost", On(BuyInStore)},
    {"UserStoreProductHistoriesGet", On(GetStoreHistory)},
    {"ShopPurchaseInventoryPost", On(ExtendInventory)},
    {"ShopFundPassReceivePost", On(ReceiveFundPass)},
    {"ShopFundRankUpPassReceivePost", On(ReceiveExplorerPass)},
    {"ShopFundPassReceiveRewardPost", On(ReceiveLastMonth)},
    {"WorldCheckBadgePost", On(CheckBadges)},
    {"TradePurchasePost", On(Trade)},
    {"DungeonClueReDrawAdPost", On(DrawCluesAgain)},
    {"GachaListGet", On(GetGachas)},
    {"GachaDrawPost", On(DrawGacha)},
    {"GachaRateInfoPost", On(GetOdds)},
    {"GachaSelectCharacterPost", On(ChooseFeatured)},
    {"TrainingLevelUpPost", On(LevelUp)},
    {"TrainingRankUpPost", On(RankUp)},
    {"TrainingBulkRankUpPost", On(BulkRankUp)},
    {"TrainingSuperBulkRankUpPost", On(SuperBulkRankUp)},
    {"TutorialAddLevelUpCharactersGet", On(AddCharactersToTrain)},
    {"TutorialAddRankupCharactersGet", On(AddCharactersToRankUp)},
    {"TutorialAddFormationOrnamentsGet", On(AddOrnamentToPlace)},
    {"EventRotationPvpInfoPost", On(GetSeason)},
    {"EventRotationPvpRankingInfoPost", On(GetSeasonRanking)},
    {"EventRotationPvpReceiveSeasonRewardPost", On(ReceiveSeasonReward)},
    {"EventRotationPvpOpponentsPost", On(GetOpponents)},
    {"EventRotationPvpUpdateOpponentsPost", On(ReplaceOpponents)},
    {"EventRotationPvpTicketRecoverPost", On(RecoverTickets)},
    {"EventRotationPvpStartPost", On(StartDuel)},
    {"EventRotationPvpEndPost", On(EndDuel)},
    {"FriendBattleInfoPost", On(GetFriendBattle)},
    {"FriendBattleStartPost", On(StartFriendBattle)},
    {"FriendBattleEndPost", On(EndFriendBattle)},
    {"DungeonRaidEndPost", On(EndRaid)},
    {"DungeonRaidInfoPost", On(GetRaid)},
    {"DungeonRaidResultsPost", On(GetRaidResults)},
    {"EventRaidInfoPost", On(GetRaidEvent)},
    {"EventHarvestFestivalInfoPost", On(GetFestival)},
    {"EventRankingInfoPost", On(GetRanking)},
    {"RouletteDrawPost", On(TurnWheel)},
    {"RouletteReadRewardPost", On(SeeWheelRewards)},
    {"RouletteReceivedCumulativeRewardPost", On(TakeWheelRewards)},
    {"PresentListPost", On(GetPresents)},
    {"PresentReceivePost", On(ReceivePresents)},
    {"LoginBonusReceivePost", On(ReceiveLoginBonus)},
    {"PictureBookReadContentsPost", On(ReadBookEntry)},
    {"PictureBookUpdateAreaPost", On(UpdateBookArea)},
    {"MissionListGet", On(GetMissions)},
    {"MissionReceivePost", On(ReceiveMissions)},
    {"MissionSevenDaysMissionListGet", On(GetSevenDaysMissions)},
    {"MissionSevenDaysMissionReceivePost", On(ReceiveSevenDaysMissions)},
    {"ActionLogGetActionLogPost", On(GetActionLog)},
    {"ActionLogSetSharedPost", On(HearStory)},
    {"ActionLogGetRewardPost", On(TakeGift)},
    {"DungeonAutoSharePost", On(SeePlace)},
};

// One answer at a time: each changes what is remembered of its player.
ApiAnswer AnswerPlayer(GameServer& server, const std::string& contentFolder,
                       const std::pair<std::string_view, Answer>& row, const ApiRequest& request) {
    static std::mutex s_lock;
    std::lock_guard hold(s_lock);
    const auto id = server.PlayerId(request);
    const auto memory = server.Memory(id);
    Player player;
    Visit visit{player, contentFolder};
    if (memory.empty()) {
        Welcome(visit, id);
    } else {
        platform::ReadJson(memory, player);
    }
    try {
        auto result = row.second(visit, request);
        CountForMissions(visit, row.first);
        server.Remember(id, platform::WriteJson(player));
        return result;
    } catch (const RuleBroken& refusal) {
        return ApiAnswer::Error(refusal.errorCode);
    }
}

}  // namespace

void ServePlayerData(GameServer& server, const std::string& contentFolder) {
    const auto endpoints = game::net::AllEndpoints();
    for (const auto& row : c_answers) {
        const auto endpoint = std::ranges::find(endpoints, row.first, &game::net::Endpoint::operation);
        server.Handle(platform::ToUpper(platform::EnumText(endpoint->type)), std::string(endpoint->path),
                      [&server, contentFolder, &row](const ApiRequest& request) {
                          return AnswerPlayer(server, contentFolder, row, request);
                      });
    }
    ServeDeviceLinks(server);
}

}  // namespace server
