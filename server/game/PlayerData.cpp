#include "server/game/PlayerData.h"

#include <algorithm>
#include <mutex>

#include "data/rows/GeneralRows.h"
#include "data/user/ReleasedContents.h"
#include "framework/settings/Credentials.h"
#include "net/api/ApiRequestHeaders.h"
#include "net/api/Endpoints.h"
#include "platform/file/FileError.h"
#include "platform/log/Log.h"
#include "platform/object/Exception.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"
#include "server/game/GameServer.h"
#include "server/game/crew/Formations.h"
#include "server/game/crew/Gachas.h"
#include "server/game/crew/PictureBooks.h"
#include "server/game/crew/Training.h"
#include "server/game/events/Duels.h"
#include "server/game/events/Events.h"
#include "server/game/friends/Captains.h"
#include "server/game/friends/Invites.h"
#include "server/game/friends/Journals.h"
#include "server/game/map/Encounters.h"
#include "server/game/map/Expeditions.h"
#include "server/game/map/Seas.h"
#include "server/game/map/Stories.h"
#include "server/game/rewards/AdVerification.h"
#include "server/game/rewards/DigMileage.h"
#include "server/game/rewards/ExplorerPower.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"
#include "server/game/rewards/Roulettes.h"
#include "server/game/rewards/SevenDays.h"
#include "server/game/rewards/Shops.h"
#include "server/game/start/Accounts.h"
#include "server/game/start/DeviceLinks.h"
#include "server/game/start/FalseDays.h"
#include "server/game/start/Lessons.h"
#include "server/game/start/News.h"

namespace server {

using namespace game::data;

RECORDS(Play, Cleared, Duels, Duel, Contests, Purchases, GachaPlays, Deeds, EarnedReward, LoginBonusDays,
        ChosenShells, Friendship, JournalEntry, FriendsPlace, SentAway, DeviceLink, GivenAnswer, Player)

std::string ConstOf(const Visit& visit, const char* key) {
    for (const auto& row : visit.Table<Const>("consts")) {
        if (row.Key == key) return row.Value;
    }
    return {};
}

int NumberOf(const Visit& visit, const char* key, int otherwise) {
    const auto value = ConstOf(visit, key);
    return value.empty() ? otherwise : std::atoi(value.c_str());
}

std::string LocalText(const Visit& visit, const std::string& id) {
    const auto texts = visit.Table<Text>("texts");
    const auto text = std::ranges::find(texts, id, &Text::Id);
    if (text == texts.end()) return id;
    const auto& own = text->In(visit.language);
    return own.empty() ? text->Text_en : own;
}

// Companions come and go, so their number tells nothing.
static std::string NextId(const std::vector<UserCharacter>& characters) {
    int last = 0;
    for (const auto& character : characters) last = std::max(last, std::atoi(character.Id.c_str()));
    return std::to_string(last + 1);
}

void LearnSkills(const Visit& visit, std::span<UserCharacter> companions) {
    const auto kinds = visit.Table<Character>("characters");
    const auto parameters = visit.Table<CharacterParameter>("character_parameters");
    const auto releases = visit.Table<CharacterRankContentRelease>("character_rank_content_releases");
    for (auto& companion : companions) {
        const auto kind = std::ranges::find(kinds, companion.CharacterId, &Character::CharacterId);
        if (kind == kinds.end()) continue;
        const auto own = std::ranges::find(parameters, kind->ParameterId, &CharacterParameter::ParameterId);
        if (own == parameters.end()) continue;
        std::vector<EnumCharacterRankContent> released;
        for (const auto& release : releases) {
            if (release.Rank <= companion.Rank)
                released.push_back(static_cast<EnumCharacterRankContent>(release.Content));
        }
        companion.SkillId = ExtractCharacterReleasedContents::GetReleasedSkillId(released, *own);
    }
}

const UserCharacter& AddCompanion(Visit& visit, const Character& kind) {
    auto& player = visit.player;
    UserCharacter companion{
        .Id = NextId(player.Characters), .CharacterId = kind.CharacterId, .Rank = 1, .Level = 1};
    companion.ElementType = static_cast<EnumElementType>(kind.ElementType);
    LearnSkills(visit, {&companion, 1});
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

void TakeAd(const Visit& visit, const std::string& type, const std::string& id,
            const std::string& verificationId, const std::string& digest, bool isSkipped) {
    auto& player = visit.player;
    if (isSkipped && player.Wallet.IsEnableAdSkip(Utc(platform::DateTime::UtcNow()))) return;
    constexpr size_t c_adsKept = 500;
    auto& known = player.WatchedAds;
    const bool isProof = AdVerification(game::Credentials::Ad_Verification())
                             .Grant(player.User.UserId, type, id, verificationId, digest);
    if (!isProof) Refuse<game::net::ShopInvalidReceiptException>();
    if (std::ranges::find(known, verificationId) != known.end())
        Refuse<game::net::IAADailyLimitOverException>();
    known.push_back(verificationId);
    if (known.size() > c_adsKept) known.erase(known.begin());
}

namespace {

using Answer = std::function<ApiAnswer(Visit&, const ApiRequest&)>;

// The request isn't what the client would write.
struct Misunderstood {
    std::string why;
};

template <class Request>
Request Read(const ApiRequest& request) {
    try {
        return request.body.empty() ? Request() : platform::ReadJson<Request>(request.body);
    } catch (const platform::Exception& error) {
        throw Misunderstood{error.Message()};
    }
}

template <class Response, class Request>
Answer On(Response (*answer)(Visit&, const Request&)) {
    return [answer](Visit& visit, const ApiRequest& request) {
        auto response = answer(visit, Read<Request>(request));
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
    {"GameProvisionGet", On(GetProvision)},
    {"GameMaintenanceInfoGet", On(GetMaintenance)},
    {"UserLoginPost", On(Login)},
    {"UserConfirmTermsPost", On(ConfirmTerms)},
    {"UserInfoGet", On(GetInfo)},
    {"UserDataGet", On(GetData)},
    {"UserDataAllGet", On(GetAll)},
    {"UserGetVignetteItemsGet", On(GetCopies)},
    {"UserFavoriteVignetteItemsPost", On(SetFavorites)},
    {"UserSetNamePost", On(SetName)},
    {"UserChangeAgeLimitTypePost", On(SetAge)},
    {"UserDeletePost", On(Delete)},
    {"GamePlayGameGet", On(IsLinkedWithPlayGames)},
    {"DeviceLinkPasswordRegisterPost", On(RegisterPassword)},
    {"DeviceLinkPasswordLinkConfirmPost", On(FindLinkedGame<DeviceLinkPasswordLinkConfirmPostRequest>)},
    {"DeviceLinkPasswordLinkPost", On(TakeLinkedGame<DeviceLinkPasswordLinkPostRequest>)},
    {"DeviceLinkSocialRegisterConfirmPost", On(IsLinked)},
    {"DeviceLinkSocialRegisterPost", On(LinkAccount)},
    {"DeviceLinkSocialLinkConfirmPost", On(FindLinkedGame<DeviceLinkSocialLinkConfirmPostRequest>)},
    {"DeviceLinkSocialLinkPost", On(TakeLinkedGame<DeviceLinkSocialLinkPostRequest>)},
    {"DeviceLinkSocialRevokePost", On(UnlinkAccount)},
    {"DeviceLinkSocialRevokeOtherPost", On(UnlinkFromOther)},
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
    {"InviteInviterInfoPost", On(GetInviter)},
    {"InviteAcceptPost", On(AcceptInvitation)},
    {"FormationGetAllGet", On(GetFormations)},
    {"FormationSetPost", On(SetFormation)},
    {"TutorialGetProgressGet", On(GetTutorial)},
    {"TutorialSetProgressPost", On(SetTutorial)},
    {"TutorialSetProgressFreePost", On(ConfirmFreeTutorial)},
    {"TutorialEndInGameTutorialQuestPost", On(EndFirstQuest)},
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
    {"DungeonSetDungeonPositionPost", On(MoveQuests)},
    {"DungeonOpenPopupQuestPost", On(OpenQuestOfWanderer)},
    {"DungeonSetPopQuestInfoPost", On(OpenQuestOfFind)},
    {"ScenarioReadPost", On(ReadStory)},
    {"IgnListGet", On(GetNotices)},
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
    {"WorldSetBadgePost", On(SeeBadge)},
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
    {"EventRotationPvpResumePost", On(ResumeDuel)},
    {"EventRotationPvpRetirePost", On(RetireFromDuel)},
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
    {"MissionSnsPost", On(OpenMissionLink)},
    {"MissionLandmarkReadPost", On(ReadLandmark)},
    {"MissionReceivePost", On(ReceiveMissions)},
    {"MissionSevenDaysMissionListGet", On(GetSevenDaysMissions)},
    {"MissionSevenDaysMissionReceivePost", On(ReceiveSevenDaysMissions)},
    {"ActionLogGetActionLogPost", On(GetActionLog)},
    {"ActionLogRememberMyQuestPost", On(RememberOwnQuest)},
    {"ActionLogRememberShareQuestPost", On(RememberSharedQuest)},
    {"ActionLogSetSharedPost", On(HearStory)},
    {"ActionLogGetRewardPost", On(TakeGift)},
    {"DungeonAutoSharePost", On(SeePlace)},
};

constexpr size_t c_answersKept = 4;

// Passwords and keys are never kept.
bool MayKeep(std::string_view operation) { return !operation.starts_with("DeviceLink"); }

// What the game knows of him is of yesterday: it has to begin anew. Whoever is on his way comes home first,
// and sees what he has won: so the questions of a map that has just opened are still answered.
void CheckDay(const Visit& visit, std::string_view operation) {
    constexpr std::string_view c_first[] = {"GachaListGet",
                                            "GameMaintenanceInfoGet",
                                            "PresentListPost",
                                            "DungeonFreeStartPost",
                                            "DungeonStartPost",
                                            "UserRecoveryStaminaPost",
                                            "EventRotationPvpStartPost",
                                            "EventRotationPvpUpdateOpponentsPost",
                                            "EventRotationPvpTicketRecoverPost"};
    const auto& player = visit.player;
    const bool isOtherDay =
        WasHereTooEarly(visit) || (player.User.LoginAt && *player.User.LoginAt < StartOfDay(visit));
    if (isOtherDay && !player.Play && !player.Duel &&
        std::ranges::find(c_first, operation) != std::end(c_first))
        Refuse<game::net::ChangeDateErrorException>();
}

// One answer at a time: each changes what is remembered of its player.
ApiAnswer AnswerPlayer(GameServer& server, const std::string& contentFolder,
                       const std::pair<std::string_view, Answer>& row, const ApiRequest& request) {
    static std::mutex s_lock;
    std::lock_guard hold(s_lock);
    const auto id = server.PlayerId(request);
    const auto memory = server.Memory(id);
    Player player;
    Visit visit{player, contentFolder, &server, request.Header(game::net::ApiRequestHeaders::Language)};
    if (!memory.empty()) platform::ReadJson(memory, player);
    const bool isKnown = !player.User.UserId.empty();
    if (!isKnown) Welcome(visit, id);
    LearnSkills(visit, player.Characters);  // the tables may have changed since
    const auto requestId = request.Header("Unique-Request-Identifier");
    const auto given = std::ranges::find(player.Answers, requestId, &GivenAnswer::RequestId);
    if (!requestId.empty() && given != player.Answers.end()) return {.body = given->Body};

    const Player before = player;
    try {
        CheckDay(visit, row.first);
        auto answer = row.second(visit, request);
        CountForMissions(visit, row.first);
        if (player == before && isKnown) return answer;
        if (!requestId.empty() && MayKeep(row.first)) {
            if (player.Answers.size() >= c_answersKept) player.Answers.erase(player.Answers.begin());
            player.Answers.push_back({requestId, answer.body});
        }
        try {
            if (isKnown) KeepLastDay(visit);
            server.Remember(id, platform::WriteJson(player));
        } catch (const platform::DiskFullException& full) {
            platform::Log::Warning(full.Message());
            TellOfFullDisk(visit);
        }
        return answer;
    } catch (const RuleBroken& refusal) {
        return ApiAnswer::Error(refusal.errorCode, refusal.message);
    } catch (const Misunderstood& mistake) {
        platform::Log::Warning("Nobody understands " + request.path + ": " + mistake.why);
        auto answer = ApiAnswer::Error(-1, "This is no " + std::string(row.first) + ".");
        answer.status = 400;
        return answer;
    }
}

const game::net::Endpoint& EndpointOf(std::string_view operation) {
    return *std::ranges::find(game::net::AllEndpoints(), operation, &game::net::Endpoint::operation);
}

}  // namespace

std::vector<std::string> AnsweredPaths() {
    std::vector<std::string> paths;
    for (const auto& [operation, answer] : c_answers) paths.emplace_back(EndpointOf(operation).path);
    return paths;
}

void ServePlayerData(GameServer& server, const std::string& contentFolder) {
    for (const auto& row : c_answers) {
        const auto& endpoint = EndpointOf(row.first);
        server.Handle(platform::ToUpper(platform::EnumText(endpoint.type)), std::string(endpoint.path),
                      [&server, contentFolder, &row](const ApiRequest& request) {
                          return AnswerPlayer(server, contentFolder, row, request);
                      });
    }
}

}  // namespace server
