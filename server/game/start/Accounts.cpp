#include "server/game/start/Accounts.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"
#include "server/game/Belongings.h"
#include "server/game/GameServer.h"
#include "server/game/crew/Formations.h"
#include "server/game/events/Duels.h"
#include "server/game/events/Events.h"
#include "server/game/friends/Captains.h"
#include "server/game/friends/Invites.h"
#include "server/game/friends/Journals.h"
#include "server/game/friends/Pictures.h"
#include "server/game/map/Expeditions.h"
#include "server/game/map/Seas.h"
#include "server/game/map/Stories.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"
#include "server/game/rewards/Roulettes.h"
#include "server/game/rewards/SevenDays.h"
#include "server/game/rewards/Shops.h"
#include "server/game/start/FalseDays.h"
#include "server/game/start/Lessons.h"
#include "server/game/start/News.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Rounds.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;
using platform::DateTime;

namespace {

constexpr size_t c_companions = 2;  // a third one comes with the first quest
constexpr size_t c_ornaments = 2;
constexpr int c_terms = 1;  // count up when they change: then everybody is asked again

void BeginDay(Visit& visit) {
    const auto today = StartOfDay(visit);
    if (std::exchange(visit.player.LastRestDay, today) == today) return;
    ForgetDays(visit);
    visit.player.Wallet.FreeStaminaRecoverable = true;
    visit.player.Wallet.PaidStaminaRecoveryCount = 0;
}

// ---- Names

constexpr int c_longestName = 10;  // letters
constexpr const char* c_ownNames[] = {"admin", "harbour office"};
constexpr const char* c_rudeWords[] = {"blasted", "scurvy"};

int LettersOf(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) platform::NextCharacter(text);
    return count;
}

bool IsPlain(std::string_view text) {
    if (!platform::IsValidUtf8(text) || platform::RemoveEmoji(text) != text) return false;
    return std::ranges::none_of(
        text, [](unsigned char letter) { return letter < ' ' || letter == 127 || letter == '<'; });
}

// Those that nobody sees, or that turn the text around them.
bool IsInvisible(char32_t letter) {
    constexpr std::pair<char32_t, char32_t> c_invisible[] = {
        {0x80, 0x9F},     {0xAD, 0xAD},     {0x34F, 0x34F},   {0x61C, 0x61C},   {0x115F, 0x1160},
        {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x200B, 0x200F}, {0x2028, 0x202E}, {0x2060, 0x206F},
        {0x2800, 0x2800}, {0x3164, 0x3164}, {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}};
    return std::ranges::any_of(
        c_invisible, [letter](const auto& range) { return range.first <= letter && letter <= range.second; });
}
bool IsSeen(std::string_view text) {
    while (!text.empty()) {
        if (IsInvisible(platform::NextCharacter(text))) return false;
    }
    return true;
}

std::string Clean(std::string name) {
    for (const char* word : c_rudeWords) {
        while (true) {
            const size_t place = platform::ToLower(name).find(word);
            if (place == std::string::npos) break;
            name.erase(place, std::string_view(word).size());
        }
    }
    return name;
}

void CheckName(const std::string& name) {
    using namespace game::net;
    if (platform::IsBlank(name)) Refuse<TutorialUserNameSpaceOnlyException>();
    if (!IsPlain(name) || !IsSeen(name)) Refuse<TutorialUserNameSpecialCharacterException>();
    if (LettersOf(name) > c_longestName) Refuse<TutorialUserNameLengthException>();
    const auto isName = [&](const char* own) { return platform::EqualsIgnoringCase(name, own); };
    if (std::ranges::any_of(c_ownNames, isName)) Refuse<TutorialUserNameSystemWordException>();
    if (auto clean = Clean(name); clean != name) Refuse<TutorialUserNameNgWordException>(std::move(clean));
}

}  // namespace

void Welcome(Visit& visit, const std::string& id) {
    auto& player = visit.player;
    constexpr size_t c_codeLength = 10;  // the game looks for no other codes
    player.User = {.UserId = id,
                   .Name = LocalText(visit, "name_newcomer"),
                   .PlayerCode = platform::ToUpper(id.substr(0, c_codeLength))};
    player.SavedOn = DateTime::UtcNow().Date();
    player.Terms = c_terms;  // he has seen them at the title
    player.Wallet.Stamina = 50;
    player.Wallet.StaminaUpdatedAt = DateTime::UtcNow();
    player.Wallet.Money = 1000;
    player.Wallet.FreeDiamond = 100;
    ItemOf(visit, "Item_06_medal").ItemNum = 10;
    ItemOf(visit, "Item_09_ticket").ItemNum = 1;
    ItemOf(visit, "Item_04_share_ticket").ItemNum = 1;  // for the first place that a friend shows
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

GameProvisionGetDefaultResponse GetProvision(Visit&, const GameProvisionGetRequest&) {
    return {.ServerTimeUnix = platform::DateTimeOffset(DateTime::UtcNow()).ToUnixTimeSeconds()};
}

// Each shop and stall asks for it when it opens.
GameMaintenanceInfoGetDefaultResponse GetMaintenance(Visit&, const GameMaintenanceInfoGetRequest&) {
    return {};
}

UserLoginPostDefaultResponse Login(Visit& visit, const UserLoginPostRequest&) {
    auto& player = visit.player;
    TellOfDamage(visit);
    TakeBackFalseDays(visit);
    SendLeftRewards(visit);  // before it is forgotten which ones he has had
    BeginDay(visit);
    UserLoginPostDefaultResponse login;
    login.ResultStatus = std::exchange(player.HasLoggedIn, true) ? EnumLoginResultStatus::Login
                                                                 : EnumLoginResultStatus::Register;
    player.User.LoginAt = DateTime::UtcNow();
    auto& log = player.Logbook;
    if (log.empty() || log.back().LogType != game::net::EnumActionLogType::Login)
        NoteDeed(player, game::net::EnumActionLogType::Login);
    log.back().CreateAt = DateTime::UtcNow();
    const bool hasWayOn = std::ranges::any_of(
        player.Quests, [](const UserDungeon& quest) { return quest.IsSearchQuest() && quest.IsPlayable(); });
    if (hasWayOn) Confirm(visit, EnumTutorialFree::FreeClue01);  // its second lesson may come
    BeginNextRound(visit);                                       // there may be one that he hadn't yet
    AnswerRequests(player);
    ShowNewPicture(visit);
    login.User = player.User;
    CurrentStamina(visit);
    login.UserParameter = player.Wallet;
    login.IsUpdatableTermsVersion = player.Terms < c_terms;
    if (player.Store.Age != 0) login.UserStoreInfo = player.Store;
    login.UserQuickDig = DigsOf(visit);
    login.UserClouds = player.Clouds;
    login.ReceivePresentCumulativeRewardCount = BeginRouletteDay(visit);
    login.UserItems = player.Items;
    TellOfEvents(visit, login);
    login.ServerTime = *player.User.LoginAt;
    login.TutorialStatus = ToldLessons(visit);
    login.ExistsLoginBonus = HasLoginBonus(visit);
    login.UserRoulettes = player.Roulettes;
    login.SevenDaysMissionParameter = SevenDaysFor(visit);
    FundPassesFor(visit);
    login.IsReceiveFundPass = !player.RewardsOfLastMonth.empty();
    login.UserFixedLocationQuests = QuestRecords(visit);
    TellOfStories(visit, login);
    TellOfInvitations(visit, login);
    TellOfExpedition(visit, login);
    TellOfDuel(visit, login);
    return login;
}

EmptyResponse ConfirmTerms(Visit& visit, const UserConfirmTermsPostRequest&) {
    visit.player.Terms = c_terms;
    return {};
}

UserInfoGetDefaultResponse GetInfo(Visit& visit, const UserInfoGetRequest&) {
    ShowNewPicture(visit);
    return {.User = visit.player.User, .UserParameter = visit.player.Wallet};
}

UserDataGetDefaultResponse GetData(Visit& visit, const UserDataGetRequest&) {
    return {.Shops = ShopsFor(visit), .InGameNotices = NoticesFor(visit)};
}

UserDataAllGetDefaultResponse GetAll(Visit& visit, const UserDataAllGetRequest&) {
    UserDataAllGetDefaultResponse all;
    all.User = visit.player.User;
    all.UserParameter = visit.player.Wallet;
    all.UserFormations = TeamsForTheStart(visit);
    all.Shops = ShopsFor(visit);
    all.Trades = TradesFor(visit);
    all.UserFundPasses = FundPassesFor(visit);
    all.InGameNotices = NoticesFor(visit);
    auto copies = GetCopies(visit, {});
    all.UserCharacters = std::move(copies.UserCharacters);
    all.UserOrnaments = std::move(copies.UserOrnaments);
    all.AcquiredCharacterIds = std::move(copies.AcquiredCharacterIds);
    all.AcquiredOrnamentIds = std::move(copies.AcquiredOrnamentIds);
    return all;
}

UserSetNamePostDefaultResponse SetName(Visit& visit, const UserSetNamePostRequest& request) {
    CheckName(request.Name);
    visit.player.User.Name = request.Name;
    return {visit.player.User};
}

// The young are asked again after a year, and not heard before.
UserChangeAgeLimitTypePostDefaultResponse SetAge(Visit& visit,
                                                 const UserChangeAgeLimitTypePostRequest& request) {
    auto& store = visit.player.Store;
    if (store.Age != 0 && store.RenotifyAt > DateTime::UtcNow()) return {store};
    store.UserId = visit.player.User.UserId;
    store.Age = static_cast<int>(request.AgeLimitType);
    store.RenotifyAt = request.AgeLimitType == EnumAgeLimitType::Over20
                           ? DateTime::MinValue
                           : DateTime::UtcNow() + platform::TimeSpan::FromDays(365);
    return {store};
}

// Whoever comes back begins anew. Nothing of his is kept.
EmptyResponse Delete(Visit& visit, const UserDeletePostRequest&) {
    const auto id = visit.player.User.UserId;
    visit.server->ForgetDaysAfter(id, {});
    ForgetPictures(visit.player);
    visit.player = {};
    Welcome(visit, id);
    return {};
}

// ---- What he owns

UserGetVignetteItemsGetDefaultResponse GetCopies(Visit& visit, const UserGetVignetteItemsGetRequest&) {
    UserGetVignetteItemsGetDefaultResponse copies{.UserCharacters = visit.player.Characters,
                                                  .UserOrnaments = visit.player.Ornaments};
    for (const auto& character : copies.UserCharacters)
        copies.AcquiredCharacterIds.push_back(character.CharacterId);
    for (const auto& ornament : copies.UserOrnaments)
        copies.AcquiredOrnamentIds.push_back(ornament.OrnamentId);
    for (const auto& met : visit.player.BookCharacters)  // also whom he no longer has
        copies.AcquiredCharacterIds.push_back(met.CharacterId);
    for (const auto& met : visit.player.BookOrnaments) copies.AcquiredOrnamentIds.push_back(met.OrnamentId);
    return copies;
}

UserGetVignetteItemsGetDefaultResponse SetFavorites(Visit& visit,
                                                    const UserFavoriteVignetteItemsPostRequest& request) {
    const auto mark = [&](auto& copies) {
        for (auto& copy : copies) {
            if (std::ranges::count(request.SetUserItemIds, copy.Id) > 0) copy.SetFavorite(true);
            if (std::ranges::count(request.ResetUserItemIds, copy.Id) > 0) copy.SetFavorite(false);
        }
    };
    if (request.Type == EnumVignetteItemType::Character) {
        mark(visit.player.Characters);
    } else {
        mark(visit.player.Ornaments);
    }
    return GetCopies(visit, {});
}

// Each time of a day has its price; after the last one there is no more.
static int PriceOfRest(const Visit& visit, int restsToday) {
    const PaidRecoveryStamina* next = nullptr;
    const auto prices = visit.Table<PaidRecoveryStamina>("paid_recovery_staminas");
    for (const auto& price : prices) {
        if (price.Count > restsToday && (!next || price.Count < next->Count)) next = &price;
    }
    if (!next) Refuse<game::net::StaminaMaxRecoverCountException>();
    return next->DiamondNum;
}

UserRecoveryStaminaPostDefaultResponse RecoverStamina(Visit& visit,
                                                      const UserRecoveryStaminaPostRequest& request) {
    BeginDay(visit);
    auto& wallet = visit.player.Wallet;
    const int gain = NumberOf(visit, "STAMINA_RECOVERY_VALUE");
    if (!HasRoomFor(visit, gain)) Refuse<game::net::StaminaNotRecoveryByStaminaMaxException>();
    if (request.RecoveryType == EnumRecoveryType::Free) {
        if (!std::exchange(wallet.FreeStaminaRecoverable, false))
            Refuse<game::net::StaminaFreeRecoveryDateOverdueException>();
    } else {
        PayDiamonds(wallet, PriceOfRest(visit, wallet.PaidStaminaRecoveryCount++));
    }
    wallet.Stamina += gain;
    return {wallet};
}

// ---- Lessons

TutorialGetProgressGetDefaultResponse GetTutorial(Visit& visit, const TutorialGetProgressGetRequest&) {
    return {ToldLessons(visit)};
}

TutorialSetProgressPostDefaultResponse SetTutorial(Visit& visit,
                                                   const TutorialSetProgressPostRequest& request) {
    GoOnTo(visit, request.Progress);
    return {};
}

EmptyResponse ConfirmFreeTutorial(Visit& visit, const TutorialSetProgressFreePostRequest& request) {
    Confirm(visit, platform::ParseEnum<EnumTutorialFree>(request.Progress));
    return {};
}

}  // namespace server
