#include <array>
#include <cmath>

#include "data/master/MasterAccessorInstaller.h"
#include "data/master/MasterDataManager.h"
#include "data/rows/AllRows.h"
#include "platform/collection/Sort.h"
#include "platform/container/Container.h"
#include "platform/text/ShiftedClock.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/economy/TrainingRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/LogAdventureModels.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "server/game/survey/Dungeons.h"
#include "tests/server/game/Belief.h"
#include "tests/server/game/Estate.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using namespace game::data;
using platform::TimeSpan;

constexpr int c_days = 60;

// How often each thing was offered, week by week.
class Calendar {
public:
    void Count(const std::string& what, int day, int64_t count = 1) { _weeks[what][day / 7] += count; }
    void Print() const {
        std::printf("%-28s", "a week offers");
        for (size_t week = 1; week <= c_weeks; ++week) std::printf("%6zu", week);
        std::printf("\n");
        for (const auto& [what, weeks] : _weeks) {
            std::printf("%-28s", what.c_str());
            for (const auto count : weeks) std::printf("%6ld", long(count));
            std::printf("\n");
        }
    }
    // What came in the first half and never in the second, though nobody can have it only once.
    std::vector<std::string> Gone() const {
        std::vector<std::string> gone;
        for (const auto& [what, weeks] : _weeks) {
            const auto isNone = [](int64_t count) { return count == 0; };
            if (std::ranges::count(c_once, what) == 0 &&
                std::all_of(weeks.begin() + c_weeks / 2, weeks.end(), isNone))
                gone.push_back(what);
        }
        return gone;
    }

private:
    static constexpr size_t c_weeks = (c_days + 6) / 7;
    static constexpr std::string_view c_once[] = {
        "friendships",          "islands, first round", "islands, later rounds", "missions: MG_First_Steps",
        "missions: MG_Onwards", "missions: MG_Again",   "missions: MG_Third",    "missions: MG_Fourth",
        "first week's missions"};
    std::map<std::string, std::array<int64_t, c_weeks>> _weeks;
};

// Somebody who comes each day, does whatever he can and takes whatever he is offered. With each thing, what
// the screen has shown before must be what is booked, and the game must know of it from the answer alone.
class LongSixtyDays : public PlayerServerTest {
protected:
    LongSixtyDays() {
        _container->Install<MasterAccessorInstaller>();
        _container->Bind<remote::ActionLogRemoteLogic>().Cached();
        _logs = _container->Resolve<remote::ActionLogRemoteLogic>();
    }
    ~LongSixtyDays() override {
        platform::ShiftClock({});
        MasterDataManager::Destroy();
    }

    void Live(int days = c_days) {
        const auto now = DateTime::UtcNow();
        const auto morning = now.Date() + TimeSpan::FromHours(24 + 7) - now;
        for (_day = 0; _day < days; ++_day) {
            platform::ShiftClock(morning + TimeSpan::FromDays(_day));
            SignIn();
            const std::pair<const char*, void (LongSixtyDays::*)()> deeds[] = {
                {"coming back", &LongSixtyDays::ComeBack}, {"other captains", &LongSixtyDays::Meet},
                {"the sea", &LongSixtyDays::Sail},         {"duels", &LongSixtyDays::Fight},
                {"rewards", &LongSixtyDays::TakeRewards},  {"shops", &LongSixtyDays::Shop},
                {"training", &LongSixtyDays::Train}};
            for (const auto& [what, deed] : deeds) {
                try {
                    (this->*deed)();
                } catch (const std::exception&) {
                    ADD_FAILURE() << what << " on day " << _day << " end with "
                                  << platform::TypeNameOf(std::current_exception());
                }
            }
            if (_day % 7 == 6) Count("share tickets left", _belief.CountOf("Item_04_share_ticket"));
            const auto before = _belief;
            SignIn();
            EXPECT_EQ(before.ErrorAbout(_booked), "") << "after a new sign-in on day " << _day;
        }
    }

    // ---- One thing at a time

    // Asks, and compares: the game heard in the answer what was booked.
    template <class Ask>
    auto Do(const std::string& what, Ask ask) {
        auto answer = test::Await(ask());
        _belief.Hear(answer);
        _booked = Remembered();
        const auto error = _belief.ErrorAbout(_booked);
        EXPECT_EQ(error, "") << what << ", day " << _day;
        if (!error.empty()) SignIn();
        return answer;
    }
    // And exactly that was booked which had been shown.
    template <class Ask>
    auto Take(const std::string& what, const Estate& shown, Ask ask) {
        const Estate before(_booked);
        auto answer = Do(what, ask);
        EXPECT_EQ(Estate(_booked).Add(before, -1).Text(), shown.Text()) << what << ", day " << _day;
        Count(what);
        return answer;
    }
    void Count(const std::string& what, int64_t count = 1) { _calendar.Count(what, _day, count); }

    template <class Row>
    SharedRows<Row> Table(const char* name) {
        static const std::string s_folder = "content";
        return Visit{_booked, s_folder}.Table<Row>(name);
    }
    template <class Row>
    Row RowOf(const char* table, const std::string& id) {
        const auto rows = Table<Row>(table);
        const auto row = std::ranges::find(rows, id, &Row::Id);
        return row == rows.end() ? Row() : *row;
    }

    // ---- Coming back

    void SignIn() {
        _belief = {};
        _login = test::Await(_users->UserLoginPost());
        _all = test::Await(_users->UserDataAllGet());
        _belief.Hear(_login);
        _belief.Hear(_all.UserInfoGetDefaultModel);
        _belief.Hear(_all.UserGetVignetteItemsGetDefaultModel);
        _belief.Hear(_all.FormationGetDefaultModel);
        _belief.Hear(_all.UserDataGetDefaultModel);
        _booked = Remembered();
        EXPECT_EQ(_belief.ErrorAbout(_booked), "") << "at the sign-in on day " << _day;
    }

    void ComeBack() {
        if (_login.ExistsLoginBonus) {
            Estate shown;
            for (const auto& bonus : Table<LoginBonus>("login_bonuses")) {
                if (const auto item = NextOf(bonus))
                    shown.Add(*item->ItemType, item->ItemId, item->ItemNum,
                              item->VignetteDeliveryParameterId);
            }
            Take("visits rewarded", shown, [&] { return _loginBonus->LoginBonusReceivePost(); });
        }
        if (_belief.Wallet().FreeStaminaRecoverable && Stamina() < 100) {
            Take("free meals", {}, [&] { return _users->UserRecoveryStaminaPost(EnumRecoveryType::Free); });
        }
        if (!_login.SeasonRewardRotationPvPAutoNumberingEventId.empty()) {
            Do("season's end", [&] {
                return _events->RotationDuelBattleReceiveSeasonRewardPost(
                    _login.SeasonRewardRotationPvPAutoNumberingEventId);
            });
            Count("seasons rewarded");
        }
    }
    // The one that the calendar of the bonus shows for today.
    std::optional<LoginBonusItem> NextOf(const LoginBonus& bonus) {
        const auto now = DateTime::UtcNow();
        if (now < bonus.StartAt || bonus.EndAt <= now) return {};
        std::vector<LoginBonusItem> items = Table<LoginBonusItem>("login_bonus_items");
        std::erase_if(items, [&](const auto& item) { return item.LoginBonusId != bonus.Id; });
        const auto& all = _booked.LoginBonuses;
        const auto own = std::ranges::find(all, bonus.Id, &LoginBonusDays::BonusId);
        if (items.empty()) return {};
        return items[(own == all.end() ? 0 : own->Count) % items.size()];
    }

    static constexpr int c_meanwhile = 1;  // stamina that comes just now, for one of the two clocks
    int Stamina() const {
        const auto& wallet = _belief.Wallet();
        const int gained = int((DateTime::UtcNow() - wallet.StaminaUpdatedAt).TotalMinutes() / 2);
        return wallet.Stamina >= 100 ? wallet.Stamina : std::min(wallet.Stamina + gained, 100);
    }

    // ---- Other captains

    void Meet() {
        const auto list = test::Await(_friends->FriendListGet());
        for (const auto& asking : list.UserFriendPendings) {
            test::Await(_friends->FriendApprovePost(asking.RequestId));
            Count("friendships");
        }
        for (const auto& ship : test::Await(_map->WorldGetShipsGet()).OtherShips) {
            if (ship.FriendId.empty()) {
                const auto detail = test::Await(_users->OtherShipInfoPost(ship.UserId)).OtherShipDetail;
                if (detail->FriendRequestId.empty()) {
                    test::Await(_friends->FriendRequestPost(detail->PlayerCode));
                    Count("friendships");
                }
                continue;
            }
            for (const auto& story : ship.UserActionLogs) {
                test::Await(_logs->ActionLogSetShared(_id, ship.UserId, story.ActionId));
                Count("friends' stories");
            }
            for (const auto& gift : ship.UserRewardReactions) TakeGift(gift);
            if (ship.AutoShareableDungeon) {
                const bool isGiant = ship.AutoShareableDungeon->AutoShareType == EnumAutoShareType::RaidQuest;
                const auto shared = test::Await(_dungeons->DungeonAutoSharePost(
                    ship.FriendId, ship.UserId, ship.AutoShareableDungeon->ShareableId, false));
                EXPECT_TRUE(shared.UserDungeon->IsDiscovery()) << "the map shows what is new, day " << _day;
                Count(isGiant ? "friends' giants" : "friends' places");
            }
            ReadLogOf(ship);
            Spar(ship);
        }
        FindAgain();
    }
    // Whatever place he shows there is the one that comes to the map.
    void ReadLogOf(const OtherShip& ship) {
        const auto log = test::Await(_logs->ActionLogGetFriend(_id, ship.FriendId));
        for (const auto& line : log.UserActionLogs) {
            const auto* told = dynamic_cast<const remote::ClearBossQuestLogAdventureModel*>(line.get());
            if (!told || told->ShareQuestButtonType != EnumShareQuestButtonType::inTime) continue;
            const auto place =
                test::Await(_shares->ManualSharePost(ship.UserId, ship.FriendId, told->ShareableId));
            if (place.EnumQuestShareResultStatus == EnumQuestShareResultStatus::CloudLimited) continue;
            EXPECT_EQ(place.UserDungeon->Element(), told->AreaElementType);
            EXPECT_EQ(place.UserDungeon->Rank, told->AreaRank);
            const auto enemies = Table<Enemy>("enemies");
            EXPECT_EQ(std::ranges::find(enemies, place.UserDungeon->ModelName, &Enemy::EnemyId)->CharacterId,
                      told->BossUniqueId);
            Count("places in friends' logs");
        }
    }
    // One place a day that he has cleared himself. Nobody finds the same one twice.
    void FindAgain() {
        const auto log = test::Await(_logs->ActionLogGetPlayer(_id));
        for (const auto& line : log.UserActionLogs) {
            const auto* told = dynamic_cast<const remote::ILogAdventureSharableRewardQuestModel*>(line.get());
            if (!told || told->ShareQuestButtonType != EnumShareQuestButtonType::inTime) continue;
            test::Await(_logs->ActionLogRememberMyQuest(line->ActionId));
            EXPECT_TRUE(_foundAgain.insert(told->UserDungeonId).second) << "day " << _day;
            return Count("places found again");
        }
    }
    void TakeGift(const UserRewardReaction& gift) {
        Estate shown;
        for (const auto& row : Table<RewardReaction>("reward_reactions")) {
            if (row.Id == gift.RewardReactionId || gift.RewardReactionId.empty())
                shown.Add(row.ItemType.value_or(EnumItemType::Coin), row.ItemId, row.ItemNum);
        }
        Do("friends' gifts", [&] { return _logs->ActionLogGetReward(gift.Id); });
        SignIn();  // as the game does with what it has not been told
        Count("friends' gifts");
    }
    void Spar(const OtherShip& ship) {
        const auto offer = test::Await(_friendBattles->FriendBattleInfoPost(ship.UserId));
        if (offer.IsReceivedReward || !offer.FriendBattleChallengerReward) return;
        const auto& prize = *offer.FriendBattleChallengerReward;
        test::Await(_friendBattles->FriendBattleStartPost(ship.UserId, ship.VPosition(), "Area_000_001",
                                                          "Meadow", ""));
        Take("friends' prizes",
             Estate().Add(*prize.ItemType, prize.ItemId, prize.ItemNum, prize.VignetteDeliveryParameterId),
             [&] {
                 return _friendBattles->FriendBattleEndPost(
                     ship.UserId, EnumFriendBattleResultType::ChallengerWin, prize.Id);
             });
    }

    // ---- At sea

    void Sail() {
        const auto world = [this] { return test::Await(_world->WorldInfoPost(true)).UserDungeons; };
        for (const auto& place : world()) Open(place);
        for (bool goesOn = true; std::exchange(goesOn, false);) {
            for (const auto& place : world()) {
                if (!IsWorthwhile(place)) continue;
                Survey(place);
                goesOn |= place.IsMainDungeon();
            }
        }
        SurveyTheSea();
        while (_login.UserQuickDig && Stamina() >= 25) {
            const auto& digs = _booked.Digs;
            if (digs.StaminaQuickDigCount >= 5 && _booked.LastDig.Date() == DateTime::UtcNow().Date()) break;
            Do("digs", [&] { return _digs->QuickDigExecutePost(false, "", "", false); });
            Count("digs");
        }
    }
    bool IsWorthwhile(const UserDungeon& place) const {
        if (place.IsDisappear() || place.IsPopupReady() || place.IsPopupActive()) return false;
        if (place.IsMainDungeon() && place.ClearCount > 0) return false;
        if (place.IsRaidQuest() && _giantDay == _day) return false;
        if (!place.QuestStartConstraintId.empty()) return false;
        return place.IsShareQuest ? _belief.CountOf("Item_04_share_ticket") > 0
                                  : Stamina() >= place.UseStamina;
    }
    // The map finds a place for what is new, and shows who lies in wait.
    void Open(const UserDungeon& place) {
        auto placed = place;
        if (placed.Position.empty()) placed.Position = {60, 0, 20};
        if (place.IsMainDungeon()) {
            if (place.IsDiscovery())
                test::Await(_places->DungeonSetMainDungeonInfosPost({place}, AllClouds()));
        } else if (place.IsPopupReady() && place.WanderingObjectId.starts_with("CH_")) {
            test::Await(_dungeons->DungeonOpenPopupQuestPost(place.UserDungeonId, placed.Position));
            Count("haunts");
            _wanderers.insert(place.WanderingObjectId);
        } else if (place.IsPopupReady()) {
            test::Await(_dungeons->DungeonSetPopQuestInfoPost(placed));
            Count("finds in the sea");
        }
    }
    // Where there is no island, and on from there as long as clues lead on.
    void SurveyTheSea() {
        UserDungeon place;
        place.WorldMapAreaId = _day % 2 == 0 ? "Area_000_001" : "Area_000_002";
        place.WorldMapSectionId = _day % 2 == 0 ? "Section_001" : "Section_002";
        for (const auto& quest : Table<QuestDungeon>("quest_dungeons")) {
            if (quest.AreaId == place.WorldMapAreaId)
                place.UseStamina = int(
                    RowOf<QuestDungeonParameter>("quest_dungeon_parameters", quest.Id).UseStamina.front());
        }
        const int before = Stamina();
        if (before < place.UseStamina) return;
        const std::vector<PositionSamplingResult> waysOn{{.SampledPositions = {{"0", {66, 0, 21}}}}};
        const auto start = Do("a survey at sea", [&] {
            return _dungeons->DungeonFreeStartPost(place.WorldMapAreaId, {60, 0, 20}, "Meadow", "1", false,
                                                   CostOf(place), place.WorldMapSectionId, waysOn, "", 1);
        });
        EXPECT_NEAR(before - Stamina(), CostOf(place), c_meanwhile) << "at sea, day " << _day;
        const Estate beforeEnd(_booked);
        const auto end = Do("the end of a survey at sea", [&] {
            return _dungeons->DungeonQuestEndPost(start.PlayToken, 40, SurveyPoint{}, {}, {}, "", {}, {});
        });
        ExpectHarvest(place, beforeEnd);
        Count("surveys at sea");
        if (end.AvailableClues.empty()) return;
        test::Await(_dungeons->DungeonSelectCluePost(end.AvailableClues.front().Id, {}));
        Count("clues");
    }
    static std::vector<UserCloud> AllClouds() {
        std::vector<UserCloud> clouds;
        for (int x = -6; x < 20; ++x) {
            for (int y = -9; y < 16; ++y) clouds.push_back({x, y});
        }
        return clouds;
    }

    void Survey(const UserDungeon& place) {
        const auto team = _belief.Teams().begin()->first;
        const int before = Stamina();
        const auto start = Do("a survey's start", [&] {
            return _dungeons->DungeonStartPost(place.UserDungeonId, place.Type(), team, place.Position, false,
                                               place.UseStamina, {}, "");
        });
        if (place.IsShareQuest) {
            EXPECT_NEAR(before, Stamina(), c_meanwhile) << "a friend's place costs a ticket";
        } else {
            EXPECT_NEAR(before - Stamina(), CostOf(place), c_meanwhile)
                << place.UserDungeonId << ", day " << _day;
        }
        if (place.IsRaidQuest()) return StrikeGiant(start.PlayToken);
        constexpr int coins = 40;
        const SurveyPoint points{};
        const Estate beforeEnd(_booked);
        if (place.IsMainDungeon()) {
            Do("an island", [&] {
                return _dungeons->DungeonMainEndPost(start.PlayToken, coins, points, {}, {}, "", AllClouds(),
                                                     {}, {});
            });
            Count(place.DifficultyLevel > 1 ? "islands, later rounds" : "islands, first round");
        } else {
            Do("a quest", [&] {
                return _dungeons->DungeonQuestEndPost(start.PlayToken, coins, points, {}, {}, "", {}, {});
            });
            Count(place.IsShareQuest ? "friends' quests" : "quests");
        }
        ExpectHarvest(place, beforeEnd);
    }
    // Wherever the plan has shown the feast's item, the survey has brought some, and its coins as well.
    void ExpectHarvest(const UserDungeon& place, const Estate& before) {
        const auto now = Utc(DateTime::UtcNow());
        bool isPromised = false;
        for (const auto& feast : Table<EventSummary>("event_summaries")) {
            if (feast.EventSummaryType() != EnumEventSummaryType::Harvest || !feast.IsValidDate(now))
                continue;
            for (const auto& drop : Table<EventHarvestFestivalItemDrop>("event_harvest_festival_item_drops"))
                isPromised |= drop.EventSummaryId == feast.Id && drop.AreaId == place.WorldMapAreaId &&
                              drop.SectionId == place.WorldMapSectionId;
        }
        const auto won = Estate(_booked).Add(before, -1);
        const auto where =
            place.UserDungeonId + " in " + place.WorldMapSectionId + ", day " + std::to_string(_day);
        EXPECT_EQ(won.CountOf("Item_13_pumpkin") > 0, isPromised) << where;
        if (!isPromised || place.Type() != EnumDungeonType::LotCoinQuest)
            EXPECT_GE(won.CountOf("Item_02_coin"), 40) << where;
        if (isPromised) Count("surveys with pumpkins");
    }
    // As the plan has it: less in weeks of a campaign.
    int CostOf(const UserDungeon& place) {
        const auto now = Utc(DateTime::UtcNow());
        int64_t fraction = 1;
        for (const auto& campaign : Table<Campaign>("campaigns")) {
            if (campaign.CampaignType == EnumCampaignType::Stamina &&
                IsInPeriod(now, campaign.StartAt, campaign.EndAt) &&
                campaign.CampaignTarget1.find(place.WorldMapAreaId) != std::string::npos)
                fraction = std::max<int64_t>(std::atoi(campaign.CampaignValue.c_str()), 1);
        }
        return place.UseStamina < 1 ? 0 : std::max(1, int(place.UseStamina / fraction));
    }
    void StrikeGiant(const std::string& token) {
        _giantDay = _day;
        const auto end = Do("the giant", [&] {
            return _dungeons->DungeonRaidEndPost(token, 10, 5000, SurveyPoint{}, {}, {}, {}, "");
        });
        Count("giants");
        if (!end.UserRaidDungeon->IsDefeat) return;
        Do("the giant's treasure", [&] { return _raidResults->ResultListGet(); });
    }

    // ---- Duels

    void Fight() {
        const auto portal = _events->FetchDuelBattle();
        const auto season = test::Await(portal->Get({})).AutoNumberingEventId;
        const auto tickets = [this] { return _booked.Duels.Tickets; };
        while (tickets() > 0) {
            const auto offer = test::Await(_duels->EventDuelBattleOpponentsPost(season)).Opponents.front();
            test::Await(_duels->EventDuelBattleStartPost(season, {}, "Area_000_001", *offer.OpponentType,
                                                         offer.UserId, "1", ""));
            const auto end = Do("duels", [&] {
                return _duels->DuelBattleEndPost(
                    season, offer.UserId, EnumFriendBattleResultType::ChallengerWin, *offer.OpponentType, {});
            });
            EXPECT_EQ(end.AfterScore - end.BeforeScore, offer.AddScore);
            Count("duels");
        }
    }

    // ---- Rewards

    // The rows of those missions whose rewards can be taken, with what the list shows for them.
    template <class Row>
    std::vector<Row> Done(const char* table, const auto& missions, std::vector<std::string>& ids,
                          Estate& shown) {
        std::vector<Row> rows;
        for (const auto& mission : missions) {
            if (!mission.IsReceivable()) continue;
            const auto& row = rows.emplace_back(RowOf<Row>(table, mission.MissionId));
            const auto prize = row.VignetteVariant.value();
            shown.Add(prize.GetItemTypeOrDefault(), prize.ItemId, row.RewardItemNum,
                      prize.VignetteDeliveryParameterId);
            ids.push_back(mission.MissionId);
        }
        return rows;
    }

    void TakeRewards() {
        std::vector<std::string> ids;
        Estate shown;
        const auto missions = test::Await(_missions->RequestMissionListGet()->Get({}));
        for (const auto& group : missions.UserMissionGroups) {
            for (const auto& row : Done<Mission>("missions", group.MissionList, ids, shown))
                Count("missions: " + row.MissionGroupId);
        }
        if (!ids.empty()) Take("missions", shown, [&] { return _missions->MissionReceivePost(ids); });

        TakeFirstWeek();
        for (const auto& pass : Table<FundPass>("fund_passes")) TakeFrom(pass);
        for (const auto& wheel : _login.UserRouletteList) Turn(wheel.RoulettetId);
        TakePresents();
    }
    void TakeFirstWeek() {
        if (!_login.SevenDaysMissionParameter) return;
        std::vector<std::string> ids;
        Estate shown;
        const auto missions = test::Await(remote::SevenDayMissionListHandler::CreateAndStartGet({})->Get({}));
        Done<SevenDaysMission>("seven_days_missions", missions.UserSevenDaysMissions, ids, shown);
        if (!ids.empty())
            Take("first week's missions", shown, [&] { return _missions->SevenDaysMissionReceivePost(ids); });
    }
    // This month's rewards stand over those of the pass.
    Estate& AddFromPass(const FundPass& pass, const FundPassLevelReward& reward, Estate& shown) {
        for (const auto& now : Table<FundPassLevelRewardOverwrite>("fund_pass_level_reward_overwrites")) {
            if (now.Group_id == pass.FundPassLevelRewardOverwriteGroupId &&
                now.FundPassLevelRewardId == reward.Id)
                return shown.Add(*now.RewardItemType, now.RewardItemId, now.RewardItemNum,
                                 now.RewardVignetteDeliveryParameterId);
        }
        return shown.Add(*reward.RewardItemType, reward.RewardItemId, reward.RewardItemNum,
                         reward.RewardVignetteDeliveryParameterId);
    }
    // What a pass has for everybody, and what its owner has paid for.
    void TakeFrom(const FundPass& pass) {
        const auto own = std::ranges::find(_booked.FundPasses, pass.Id, &UserFundPass::FundPassId);
        std::vector<std::string> ids;
        Estate shown;
        for (const auto& reward : Table<FundPassLevelReward>("fund_pass_level_rewards")) {
            const auto level = RowOf<FundPassLevel>("fund_pass_levels", reward.FundPassLevelId);
            const bool isSilver = reward.RewardType == EnumFundPassRewardType::NormalPrice;
            const bool isGold = reward.RewardType == EnumFundPassRewardType::ExtraPrice;
            const auto& taken = isSilver ? own->NormalPriceReceiveRewardIds
                                : isGold ? own->ExtraPriceReceiveRewardIds
                                         : own->FreeReceiveRewardIds;
            if (level.GroupId != pass.FundPassLevelGroupId || level.Point > own->Point ||
                (isSilver && !own->IsNormalPricePurchased) || (isGold && !own->IsExtraPricePurchased) ||
                std::ranges::count(taken, reward.Id) > 0)
                continue;
            ids.push_back(reward.Id);
            if (reward.RewardItemType) AddFromPass(pass, reward, shown);
        }
        if (ids.empty()) return;
        Take("pass: " + pass.Id, shown, [&] {
            return pass.PassType == EnumFundPassType::RankUp
                       ? _shop->ShopFundRankUpPassReceivePost(pass.Id, ids)
                       : _shop->ShopFundPassReceivePost(pass.Id, ids);
        });
    }
    void Turn(const std::string& id) {
        const auto wheel = RowOf<Roulette>("roulettes", id);
        const auto tickets = std::min<int64_t>(_belief.CountOf(wheel.TicketId), 10);
        if (tickets == 0) return;
        const Estate before(_booked);
        const auto draw = Do("the wheel", [&] { return _wheel->DrawRoulette(id, int(tickets)); });
        Estate shown;
        shown.Pay(wheel.TicketId, tickets);
        for (const auto& rewardId : draw.ReceivedRouletteRewardIds) {
            const auto reward = RowOf<RouletteReward>("roulette_rewards", rewardId);
            shown.Add(*reward.RewardItemType, reward.RewardItemId, reward.RewardItemNum,
                      reward.VignetteDeliveryParameterId);
        }
        EXPECT_EQ(Estate(_booked).Add(before, -1).Text(), shown.Text()) << "the wheel, day " << _day;
        Count("turns of the wheel", tickets);

        Estate due;
        for (const auto& reward : Table<RouletteCumulativeReward>("roulette_cumulative_rewards")) {
            const auto& taken = draw.UserRoulette->ReceivedCumulativeRewardIds;
            if (reward.Count <= draw.UserRoulette->DrawCount && std::ranges::count(taken, reward.Id) == 0)
                due.Add(*reward.RewardItemType, reward.RewardItemId, reward.RewardItemNum,
                        reward.VignetteDeliveryParameterId);
        }
        if (!due.Text().empty())
            Take("rounds of the wheel", due, [&] { return _wheel->ReceiveCumulativeReward(id); });
    }
    // What is there already keeps its value, so the estate stays as it was.
    void TakePresents() {
        for (int page = 0; page < 5; ++page) {
            const auto box = test::Await(_presents->RequestPresentList("")->Get({}));
            std::vector<std::string> ids;
            for (const auto& present : box.UserPresents) {
                if (present.PresentType != EnumItemType::Stamina) ids.push_back(present.Id);
            }
            if (ids.empty()) return;
            _booked = Remembered();  // the box may have got something from a pass
            Take("pages of presents", {}, [&] { return _presents->PresentReceivePost(ids); });
        }
    }

    // ---- Goods

    void Shop() {
        SignIn();
        for (const auto& shop : _all.UserDataGetDefaultModel.Shops) {
            for (const auto& ware : shop.ShopProducts) Buy(ware);
        }
        for (const auto& stall : _all.UserDataGetDefaultModel.Trades) {
            for (const auto& offer : stall.TradeProducts) Buy(stall.Id, offer);
        }
        for (const auto& gacha : test::Await(_gachas->RequestGachaListGet()->Get({})).Gachas) {
            for (const auto& button : gacha.GachaButtons) Draw(button);
        }
        TakePresents();
    }
    void Buy(const ShopProduct& ware) {
        const bool isOnce = ware.LimitSaleType <= EnumLimitSaleType::Once;
        const int most = isOnce ? ware.PurchasableAmount : ware.LimitSaleAmountValue;
        const auto cost = *ware.CostType;
        if (_pays && cost == EnumCostType::Money && (most == 0 || ware.PurchaseCount < most)) Pay(ware);
        if (most == 0 || ware.PurchaseCount >= most) return;
        if (cost == EnumCostType::Money || cost == EnumCostType::Ad || cost == EnumCostType::PaidDiamond)
            return;
        const std::string purse = cost == EnumCostType::Coin ? "Item_02_coin" : "Item_00_free_dia";
        const auto has = cost == EnumCostType::Coin ? _belief.Wallet().Money : _belief.Wallet().AllDiamond();
        if (has < ware.CostValue) return;
        Estate shown;
        shown.Pay(purse, ware.CostValue);
        for (const auto& item : ware.ShopProductItems)
            shown.Add(*item.ItemType, item.ItemId, item.ItemNum, item.VignetteDeliveryParameterId);
        Take("shop: " + ware.Id, shown, [&] { return _shop->ShopPurchaseWithResourcePost(ware.Id); });
    }
    // Whatever the shop lets him buy: a pass again when its days are over.
    void Pay(const ShopProduct& ware) {
        const auto* pass = ware.ShopProductPass();
        const bool isInForce =
            pass &&
            (pass->IsEternalAdSkipPass ? ware.PurchaseCount > 0 : pass->RepurchasableAt > DateTime::UtcNow());
        if (isInForce || HasTrack(ware.Id)) return;
        Estate shown;
        for (const auto& item : ware.ShopProductItems)
            shown.Add(*item.ItemType, item.ItemId, item.ItemNum, item.VignetteDeliveryParameterId);
        for (const auto& item : pass ? pass->ShopProductPassItems : std::vector<ShopProductPassItem>()) {
            if (item.Day == 0)
                shown.Add(*item.ItemType, item.ItemId, item.ItemNum, item.VignetteDeliveryParameterId);
        }
        test::Await(_shop->ShopPreparePurchasePost(ware.Id));
        const auto receipt = platform::WriteJson(platform::Value(platform::PropertyMap{
            {"TransactionId", std::to_string(_day) + ware.Id}, {"ProductId", ware.ProductId}}));
        Take("paid: " + ware.Id, shown,
             [&] { return _shop->ShopPurchasePost(receipt, ware.ProductId, "JPY", "160", "¥160"); });
    }
    bool HasTrack(const std::string& wareId) {
        return std::ranges::any_of(Table<FundPass>("fund_passes"), [&](const FundPass& pass) {
            const auto own = std::ranges::find(_booked.FundPasses, pass.Id, &UserFundPass::FundPassId);
            return (own->IsNormalPricePurchased && pass.NormalPriceShopProductId == wareId) ||
                   (own->IsExtraPricePurchased && pass.ExtraPriceShopProductId == wareId);
        });
    }
    // Each ware once a day, so that he can afford something of everything.
    void Buy(const std::string& stall, const TradeProduct& offer) {
        if (offer.PurchasableAmount > 0 && offer.PurchaseCount >= offer.PurchasableAmount) return;
        const int saved = offer.CostItemId == "Item_02_coin" ? 8000 : 0;  // for lessons
        if (_belief.CountOf(offer.CostItemId) < offer.CostValue + saved) return;
        Estate shown;
        shown.Pay(offer.CostItemId, offer.CostValue);
        for (const auto& item : offer.TradeProductItems)
            shown.Add(*item.ItemType, item.ItemId, item.ItemNum, item.VignetteDeliveryParameterId);
        Take("stall " + stall, shown, [&] { return _trades->TradePurchasePost(offer.TradeId); });
    }
    void Draw(const GachaButton& button) {
        if (!button.IsFree() || button.PlayCount >= button.LimitPlayCount.value_or(1)) return;
        Do("free shells",
           [&] { return _gachas->GachaDraw(button.GachaId, button.GachaButtonId, button.UseGeneralTicket); });
        Count("free shells");
    }

    // ---- Growing

    // All at once: of each kind and rank one rises with as many others as his rank says.
    void Train() {
        const auto& team = _belief.Teams().begin()->second.UserCharacterIds;
        std::map<std::pair<std::string, int>, std::vector<std::string>> alike;
        for (const auto& [id, each] : _belief.Characters()) {
            auto& group = alike[{each.CharacterId, each.Rank}];
            group.insert(std::ranges::count(team, id) > 0 ? group.begin() : group.end(), id);
        }
        std::vector<BulkRankUpItem> risers;
        for (const auto& [kind, ids] : alike) {
            const auto row = RowOfCharacter(kind.first);
            const auto size = size_t(kind.second) + 1;
            if (row.IsReinforceCharacter() || kind.second > 4 || ids.size() < size) continue;
            risers.push_back({.ItemType = EnumVignetteItemType::Character,
                              .BaseId = ids.front(),
                              .MaterialIds = {ids.begin() + 1, ids.begin() + ptrdiff_t(size)}});
        }
        if (!risers.empty())
            Do("all at once", [&] { return _training->TrainingSuperBulkRankUpPost(risers, false); });
        Count("risen together", int64_t(risers.size()));
        MakeRoom(EnumVignetteItemType::Character, _belief.Characters());
        MakeRoom(EnumVignetteItemType::Ornament, _belief.Ornaments());
    }
    // The others teach whoever can still learn.
    template <class Copy>
    void MakeRoom(EnumVignetteItemType type, const std::map<std::string, Copy>& all) {
        constexpr size_t c_enough = 100, c_atOnce = 8;
        while (all.size() > c_enough && _belief.Wallet().Money > 1500) {
            std::vector<Copy> copies;
            for (const auto& [id, copy] : all) {
                if (!IsInTeam(id)) copies.push_back(copy);
            }
            platform::StableSort(copies, platform::ByDescending(&Copy::Rank));
            const auto pupil =
                std::ranges::find_if(copies, [&](const Copy& copy) { return copy.Level < MostOf(copy); });
            if (pupil == copies.end()) return;
            std::vector<std::string> teachers;
            for (size_t i = copies.size() - c_atOnce; i < copies.size(); ++i) {
                if (copies[i].Id != pupil->Id) teachers.push_back(copies[i].Id);
            }
            Do("lessons", [&] {
                return _training->TrainingLevelUpPost(type, pupil->Id, teachers, _belief.Wallet().Money, 0,
                                                      false);
            });
        }
    }
    bool IsInTeam(const std::string& id) const {
        return std::ranges::any_of(_belief.Teams(), [&](const auto& team) {
            return std::ranges::count(team.second.UserCharacterIds, id) > 0 ||
                   std::ranges::count(team.second.UserOrnamentIds, id) > 0;
        });
    }
    template <class Copy>
    int MostOf(const Copy& copy) {
        int rarity = 0, type = 0;
        if constexpr (std::is_same_v<Copy, UserCharacter>) {
            rarity = RowOfCharacter(copy.CharacterId).Rarity;
        } else {
            const auto rows = Table<Ornament>("ornaments");
            rarity = std::ranges::find(rows, copy.OrnamentId, &Ornament::OrnamentId)->Rarity;
            type = 1;
        }
        const auto rows = Table<MaxLevel>("max_levels");
        const auto row = std::ranges::find_if(rows, [&](const MaxLevel& each) {
            return int(*each.Type) == type && each.Rarity == rarity && each.Rank == copy.Rank;
        });
        return row == rows.end() ? 1 : int(row->Level);
    }
    Character RowOfCharacter(const std::string& id) {
        const auto rows = Table<Character>("characters");
        return *std::ranges::find(rows, id, &Character::CharacterId);
    }

    bool _pays = false;
    int _day = 0, _giantDay = -1;
    std::set<std::string> _wanderers, _foundAgain;
    Calendar _calendar;
    Belief _belief;
    Player _booked;
    remote::UserLoginPostDefaultModel _login;
    remote::UserDataAllGetDefaultModel _all;

    template <class T>
    using Logic = const Ref<T>;
    Logic<remote::UserRemoteLogic> _users = New<remote::UserRemoteLogic>();
    Logic<remote::LoginBonusRemoteLogic> _loginBonus = New<remote::LoginBonusRemoteLogic>();
    Logic<remote::PresentRemoteLogic> _presents = New<remote::PresentRemoteLogic>();
    Logic<remote::MissionRemoteLogic> _missions = New<remote::MissionRemoteLogic>();
    Logic<remote::WorldInfoGetRemoteLogic> _world = New<remote::WorldInfoGetRemoteLogic>();
    Logic<remote::WorldMapRemoteLogic> _map = New<remote::WorldMapRemoteLogic>();
    Logic<remote::SetDungeonInfoRemoteLogic> _places = New<remote::SetDungeonInfoRemoteLogic>();
    Logic<remote::DungeonRemoteLogic> _dungeons = New<remote::DungeonRemoteLogic>();
    Logic<remote::WorldMapRaidResultRemoteLogic> _raidResults = New<remote::WorldMapRaidResultRemoteLogic>();
    Logic<remote::QuickDigRemoteLogic> _digs = New<remote::QuickDigRemoteLogic>();
    Logic<remote::FriendRemoteLogic> _friends = New<remote::FriendRemoteLogic>();
    Logic<remote::FriendBattleRemoteLogic> _friendBattles = New<remote::FriendBattleRemoteLogic>();
    Logic<remote::ManualShareRemoteLogic> _shares = New<remote::ManualShareRemoteLogic>();
    const Ref<Container> _container = New<Container>("Logs");
    Ptr<remote::ActionLogRemoteLogic> _logs;
    Logic<remote::EventRemoteLogic> _events = New<remote::EventRemoteLogic>();
    Logic<remote::DuelBattleRemoteLogic> _duels = New<remote::DuelBattleRemoteLogic>();
    Logic<remote::ShopRemoteLogic> _shop = New<remote::ShopRemoteLogic>();
    Logic<remote::TradeRemoteLogic> _trades = New<remote::TradeRemoteLogic>();
    Logic<remote::GachaRemoteLogic> _gachas = New<remote::GachaRemoteLogic>();
    Logic<remote::RouletteRemoteLogic> _wheel = New<remote::RouletteRemoteLogic>();
    Logic<remote::TrainingRemoteLogic> _training = New<remote::TrainingRemoteLogic>();
};

TEST_F(LongSixtyDays, WhatIsShownIsGivenAndComesAgain) {
    Live();
    _calendar.Print();
    EXPECT_GT(_wanderers.size(), 6u) << "who walks about at sea";
    EXPECT_LT(_belief.CountOf("Item_04_share_ticket"), 40) << "more than friends have use for";
    for (const auto& what : _calendar.Gone()) ADD_FAILURE() << what << " never came again";
}

TEST_F(LongSixtyDays, WhoPaysGetsWhatHeWasShown) {
    _pays = true;
    Live(35);  // with a new month, and passes of thirty days that he buys again
    _calendar.Print();
}

}  // namespace
}  // namespace server
