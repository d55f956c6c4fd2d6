/*
 * Pays out quick digs, lists the sea areas that the player has reached, and keeps two kinds of
 * hidden quest in his quest list. A dig reads today's counts through DigsOf, pays in PayForDig,
 * and only then adds its finds. LieInWait adds hidden quests, and OpenQuestOfWanderer and
 * OpenQuestOfFind make them playable where the map says. StayAway notes the kinds that were sent
 * away, which LieInWait reads before it makes another. LeaveOldPlaces shortens the same quest
 * list.
 */
#include "server/game/map/Seas.h"

#include <algorithm>
#include <random>

#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/Belongings.h"
#include "server/game/friends/Journals.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Drops.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Prizes.h"
#include "server/game/survey/Rounds.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;

namespace {

constexpr int c_noMoreDigs = 4101;
constexpr int c_digsWithAds = 3;  // a day
constexpr size_t c_quietIslands = 3;
constexpr const char* c_medal = "Item_06_medal";

// Rows mustn't be empty, as size() - 1 would wrap round; both callers check that first. The result
// points into rows, so the vector has to outlive it.
template <class Row>
const Row& AnyOf(const std::vector<Row>& rows) {
    // One generator for each thread, seeded once, so that draws need no lock.
    static thread_local std::mt19937 s_dice{std::random_device()()};
    return rows[std::uniform_int_distribution<size_t>(0, rows.size() - 1)(s_dice)];
}

// The islands that he has cleared, in their order.
std::vector<UserDungeon> ClearedIslands(const Visit& visit) {
    return AllDungeons(visit, [](const MainDungeon&, int clearCount) { return clearCount > 0; });
}

// The reference points into the player's own list, so changes to it last, but it is good only
// until a quest is added or erased. Refuse has to leave by an exception, since the next line
// dereferences the iterator.
UserDungeon& QuestOf(Visit& visit, const std::string& id) {
    auto& quests = visit.player.Quests;
    const auto quest = std::ranges::find(quests, id, &UserDungeon::UserDungeonId);
    if (quest == quests.end()) Refuse<game::net::QuestDungeonStatusNotPlayableException>();
    return *quest;
}

void Open(UserDungeon& quest, const std::vector<float>& position) {
    quest.Position = position;
    quest.AutoPopupParameter.reset();  // or the map would let it lie in wait again once it is gone
    quest.SetStatus(EnumDungeonStatus::Playable);
    quest.PlayableAt = platform::DateTime::UtcNow();
}

}  // namespace

// ---- Digs

UserQuickDig DigsOf(const Visit& visit) {
    auto digs = visit.player.Digs;
    const auto today = StartOfDay(visit);
    const auto last = visit.player.LastDig;  // a later day's when the clock was ahead
    // If today began at midnight on the 10th, a last dig on the 9th or the 11th sets both counts
    // to 0, and one late on the 10th keeps them. This changes only the copy; PayForDig is what
    // stores it.
    if (last < today || last >= today.AddDays(1)) digs.StaminaQuickDigCount = digs.AdQuickDigCount = 0;
    digs.AdQuickDigMaxCount = c_digsWithAds;
    return digs;
}

static void PayForDig(Visit& visit, const QuickDigExecutePostRequest& request) {
    auto& player = visit.player;
    const auto now = platform::DateTime::UtcNow();
    // Today's counts have to be stored before one is raised. Otherwise yesterday's would go on
    // counting, and the new LastDig below would make them pass for today's.
    player.Digs = DigsOf(visit);
    if (request.IsAdExecute) {
        if (player.Digs.AdQuickDigCount >= c_digsWithAds) throw RuleBroken{c_noMoreDigs};
        // The count goes up only after TakeAd has returned, so an exception from it leaves the dig
        // unspent. PayStamina stands before its count for the same reason.
        TakeAd(visit, "QuickDig", "quick_dig", request.VerificationId, request.VerificationDigest,
               request.AdSkipped.value_or(false));
        ++player.Digs.AdQuickDigCount;
    } else {
        // No end means no unlimited time. While it runs, only the limit is lifted: stamina is
        // still paid and the dig still counted, so these digs weigh against the limit if the time
        // ends on the same day.
        const auto& end = player.Digs.UnlimitedQuickDigEndAt;
        const bool isUnlimited = end && *end > now;
        if (!isUnlimited && player.Digs.StaminaQuickDigCount >= NumberOf(visit, "QUICK_DIG_LIMIT_COUNT", 5))
            throw RuleBroken{c_noMoreDigs};
        PayStamina(visit, NumberOf(visit, "QUICK_DIG_STAMINA_COST", 25));
        ++player.Digs.StaminaQuickDigCount;
    }
    player.LastDig = now;
}

// Somebody to join the crew, an ornament, a few medals, and coins: more of them, the farther he has come.
QuickDigExecutePostDefaultResponse Dig(Visit& visit, const QuickDigExecutePostRequest& request) {
    // Room for both finds is checked before anything is paid, so a refusal here costs neither an
    // ad nor stamina.
    if (IsFull(visit, EnumItemType::Character) || IsFull(visit, EnumItemType::Ornament))
        Refuse<game::net::ItemNotReceiveByOverLimitException>();
    PayForDig(visit, request);
    const auto islands = ClearedIslands(visit);
    // Before the first island is cleared, the first of all dungeons stands in, so a beginner can
    // dig too.
    const auto place = islands.empty() ? AllDungeons(visit).front() : AnyOf(islands);
    QuickDigExecutePostDefaultResponse finds;
    // 100 coins without a cleared island, 240 with seven.
    finds.DisplayObtainCoin = 100 + 20 * static_cast<int>(islands.size());
    visit.player.Wallet.Money += finds.DisplayObtainCoin;

    auto met = FindByDigging(visit, place);
    finds.AddUserCharacters = std::move(met.Joined);
    finds.DisplayObtainInfos = std::move(met.Shown);

    const auto ornament = FindOrnament(visit, DrawFrom(visit, "SG_Ornaments").DropItemId);
    finds.AddUserOrnaments = {ornament};
    finds.DisplayObtainInfos.push_back({.ItemType = EnumItemType::Ornament,
                                        .MasterId = ornament.OrnamentId,
                                        .ItemNum = 1,
                                        .UniqueId = ornament.Id});
    constexpr int medals = 2;
    auto& medal = ItemOf(visit, c_medal);
    medal.ItemNum += medals;
    // UserItems carries the new total, while the entry to be shown carries just the two medals
    // gained.
    finds.UserItems = {medal};
    finds.DisplayObtainInfos.push_back(
        {.ItemType = EnumItemType::SurveyMedal, .MasterId = c_medal, .ItemNum = medals});
    // Read last, when the coins are already in the wallet.
    finds.UserParameter = visit.player.Wallet;
    finds.UserQuickDig = DigsOf(visit);
    finds.SeasonFundPasses = FundPassesFor(visit);
    return finds;
}

// ---- Waters

// Those of the islands that he has cleared, and of the next one.
WorldAreaListGetDefaultResponse GetAreas(Visit& visit, const WorldAreaListGetRequest&) {
    const auto reached = ReachedAreas(visit);
    WorldAreaListGetDefaultResponse areas;
    for (const auto& row : visit.Table<AreaList>("area_lists")) {
        if (reached.contains(row.AreaId))
            areas.UserAreaList.push_back({.AreaListId = row.Id, .AreaId = row.AreaId});
    }
    return areas;
}

// ---- Who lies in wait

static void Name(UserDungeon& quest, EnumDungeonType type, const char* name) {
    quest.SetType(type);
    quest.LocalizeID = name;
    quest.ClueType.clear();
    quest.SelectClueHistories.clear();  // nobody has followed any
}
// Whoever is touched shows his quest.
static void PutBehind(UserDungeon& quest, const std::string& who) {
    // As long as it lies in wait, LeaveOldPlaces neither counts nor removes it.
    quest.SetStatus(EnumDungeonStatus::PopupReady);
    quest.WanderingObjectId = who;
    quest.IsManualRemovable = true;
    quest.Position.clear();  // the map finds a place
}

// Those who keep places, have no island of their own to go home to, and aren't too great for a walk.
static std::vector<Enemy> Wanderers(const Visit& visit) {
    const auto kinds = visit.Table<Character>("characters");
    std::vector<Enemy> enemies = visit.Table<Enemy>("enemies");
    // Each test names a reason to drop the enemy. The search for its character has to be checked
    // against end() before the tests that read kind.
    std::erase_if(enemies, [&](const Enemy& enemy) {
        const auto kind = std::ranges::find(kinds, enemy.CharacterId, &Character::CharacterId);
        return enemy.GetEnemyType() != EnumEnemyType::Boss ||
               !enemy.IsInPopupSeaDifficultyLevel(visit.player.Wallet.DifficultyLevel) ||
               kind == kinds.end() || kind->StageDropWeight == 0 || kind->Rarity > 2 ||
               !IsToBeMet(visit, *kind);
    });
    return enemies;
}

UserDungeon NewHaunt(const Visit& visit, const UserDungeon& near) {
    auto quest = NewPlaceNear(visit, near);
    // With nobody to choose from, the quest gets no keeper here, and LieInWait looks at
    // WanderingObjectId to find that out.
    if (const auto wanderers = Wanderers(visit); !wanderers.empty()) {
        const auto& keeper = AnyOf(wanderers);
        GiveTo(visit, quest, keeper);
        quest.WanderingObjectId = keeper.CharacterId;
    }
    Name(quest, EnumDungeonType::LotEnemyQuest, "name_quest_wanderer");
    return quest;
}

void LieInWait(Visit& visit) {
    const auto islands = ClearedIslands(visit);
    // This also makes sure that islands.back() exists further down.
    if (islands.size() < c_quietIslands) return;
    auto& quests = visit.player.Quests;
    // A kind is missing if the list holds none of it, apart from places found again, and none was
    // sent away today. An opened quest keeps its type, so it still holds off a successor until it
    // leaves the list.
    const auto isMissing = [&](EnumDungeonType type) {
        const auto& gone = visit.player.SentAway;
        const auto isThere = [&](const UserDungeon& quest) {
            return quest.Type() == type && !IsFoundAgain(visit.player, quest);
        };
        return std::ranges::none_of(quests, isThere) &&
               (gone.Day != StartOfDay(visit) || std::ranges::count(gone.Types, type) == 0);
    };
    if (isMissing(EnumDungeonType::LotEnemyQuest)) {
        auto quest = NewHaunt(visit, islands.back());
        PutBehind(quest, quest.WanderingObjectId);
        // Without somebody to touch, the quest could never be opened, so it is dropped, and the
        // next call tries again.
        if (!quest.WanderingObjectId.empty()) quests.push_back(std::move(quest));
    }
    if (isMissing(EnumDungeonType::LotBreakableQuest)) {
        auto quest = NewPlaceNear(visit, islands.back());
        const auto find = DrawFrom(visit, "SG_Ornaments").DropItemId;
        Hide(quest, find);
        Name(quest, EnumDungeonType::LotBreakableQuest, "name_quest_find");
        HoldPromise(visit, quest);
        PutBehind(quest, find);
        constexpr float fromIsland = 15;
        // The spot lies beside the island, not on it: an island at 40 on the first axis gives a
        // centre of 25 with a radius of 2. An island without a position makes at(0) throw, before
        // the quest is added.
        quest.AutoPopupParameter = PositionLotteryParameter{
            .CenterPosition = islands.back().Position, .Radius = 2, .AreaId = islands.back().WorldMapAreaId};
        quest.AutoPopupParameter->CenterPosition.at(0) -= fromIsland;
        quests.push_back(std::move(quest));
    }
}

void StayAway(Visit& visit, const UserDungeon& sentAway) {
    if (IsFoundAgain(visit.player, sentAway)) return;
    auto& gone = visit.player.SentAway;
    const auto today = StartOfDay(visit);
    // The exchange stores today and gives back the day noted before. If that was another day, its
    // kinds no longer matter and are cleared; on the same day the new kind joins them.
    if (std::exchange(gone.Day, today) != today) gone.Types.clear();
    gone.Types.push_back(sentAway.Type());
}

std::vector<UserDungeon> LeaveOldPlaces(Player& player) {
    constexpr ptrdiff_t c_most = 30;
    auto& quests = player.Quests;
    // Raids and quests that lie in wait or have popped up don't take up room here, and are never
    // removed.
    const auto isPlace = [](const UserDungeon& quest) {
        return !quest.IsRaidQuest() && !quest.IsPopupReady() && !quest.IsPopupActive();
    };
    std::vector<UserDungeon> left;
    while (std::ranges::count_if(quests, isPlace) > c_most) {
        // New quests are added at the end, so the first place is the oldest. With 33 places and 2
        // raids, the first three places go.
        const auto oldest = std::ranges::find_if(quests, isPlace);
        // The quest is moved out before erase, which ends every reference into the list from here
        // on. Its new status is set on the moved one, for the caller.
        left.push_back(std::move(*oldest));
        left.back().SetStatus(EnumDungeonStatus::Disappear);
        quests.erase(oldest);
    }
    return left;
}

DungeonAutoSharePostDefaultResponse OpenQuestOfWanderer(Visit& visit,
                                                        const DungeonOpenPopupQuestPostRequest& request) {
    auto& quest = QuestOf(visit, request.Id);
    Open(quest, request.Position);
    DungeonAutoSharePostDefaultResponse answer;
    answer.UserDungeon = quest;
    return answer;
}

DungeonSetDungeonInfoPostDefaultResponse OpenQuestOfFind(Visit& visit,
                                                         const DungeonSetPopQuestInfoPostRequest& request) {
    auto& quest = QuestOf(visit, request.Id);
    Open(quest, request.Position);
    // Area and section come from the map along with the position; OpenQuestOfWanderer leaves both
    // as they were when the quest was made.
    quest.WorldMapAreaId = request.AreaId;
    quest.WorldMapSectionId = request.SectionId;
    return {quest};
}

}  // namespace server
