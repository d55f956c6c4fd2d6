#include "server/game/survey/Surveys.h"

#include <algorithm>
#include <map>
#include <random>

#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/SkillRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/text/Guid.h"
#include "server/game/GameServer.h"
#include "server/game/crew/Training.h"
#include "server/game/rewards/DigMileage.h"
#include "server/game/start/Lessons.h"
#include "server/game/survey/Drops.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Prizes.h"

namespace server {

using namespace game::data;

namespace {

constexpr int c_maxStamina = 100;
constexpr size_t c_clues = 3;
constexpr double c_inhabitantRate = 0.35;
constexpr double c_twinRate = 0.4;
constexpr int c_firstWithTwins = 10;  // the level of a dungeon
constexpr int c_levelsAhead = 3;      // of a dungeon: beyond, it teaches nothing more

std::mt19937& Dice() {
    static thread_local std::mt19937 s_dice{std::random_device()()};
    return s_dice;
}

// The characters among those who were met, without those who never join anybody.
std::vector<Character> Inhabitants(const Visit& visit, const UserDungeon& dungeon) {
    const auto enemies = visit.Table<Enemy>("enemies");
    const auto kinds = visit.Table<Character>("characters");
    std::vector<Character> inhabitants;
    for (const auto& group : dungeon.MapGenerateParam->MapGenerateEnemyGroups) {
        if (group.GroupId == "Boss") continue;
        for (const auto& spawn : group.Spawns) {
            const auto enemy = std::ranges::find(enemies, spawn.EnemyId, &Enemy::EnemyId);
            if (enemy == enemies.end()) continue;
            const auto kind = std::ranges::find(kinds, enemy->CharacterId, &Character::CharacterId);
            if (kind != kinds.end() && kind->StageDropWeight > 0) inhabitants.push_back(*kind);
        }
    }
    return inhabitants;
}

void Show(const UserCharacter& companion, Finds& finds) {
    finds.Joined.push_back(companion);
    DisplayObtainInfo shown;
    shown.ItemType = EnumItemType::Character;
    shown.MasterId = companion.CharacterId;
    shown.ItemNum = 1;
    shown.UniqueId = companion.Id;
    finds.Shown.push_back(std::move(shown));
}
void Join(Visit& visit, const Character& kind, Finds& finds) { Show(FindCompanion(visit, kind), finds); }

// To train with: for levels, and farther out for ranks as well.
// Knights know as much as their island asks for. The choice of training by itself takes the first three
// ranks, so what is more comes with a second one.
void FindTeacher(Visit& visit, const UserDungeon& dungeon, Finds& finds) {
    const bool isTwin = dungeon.Level >= c_firstWithTwins && std::bernoulli_distribution(c_twinRate)(Dice());
    const auto kinds = visit.Table<Character>("characters");
    const auto teacher = std::ranges::find(
        kinds, isTwin ? EnumTrainingType::RankUp : EnumTrainingType::LevelUp, &Character::TrainingType);
    if (teacher == kinds.end()) return;
    if (isTwin) return Join(visit, *teacher, finds);
    constexpr int c_mostOfOne = 3;
    for (int rank = std::clamp(dungeon.Rank, 1, 5); rank > 0; rank -= c_mostOfOne) {
        Join(visit, *teacher, finds);
        finds.Joined.back().Rank = visit.player.Characters.back().Rank = std::min(rank, c_mostOfOne);
    }
}

void Meet(Visit& visit, const UserDungeon& dungeon, Finds& finds) {
    auto inhabitants = Inhabitants(visit, dungeon);
    if (!inhabitants.empty() && std::bernoulli_distribution(c_inhabitantRate)(Dice())) {
        std::vector<double> weights;
        for (const auto& kind : inhabitants) weights.push_back(kind.StageDropWeight);
        Join(visit, inhabitants[std::discrete_distribution<size_t>(weights.begin(), weights.end())(Dice())],
             finds);
    } else {
        FindTeacher(visit, dungeon, finds);
    }
}

// The lesson about teams puts the newest friend beside the others: that is nobody's weaker twin.
void BringSomebodyNew(Visit& visit, const UserDungeon& dungeon, Finds& finds) {
    if (dungeon.MainDungeonId != ConstOf(visit, "MAIN_DUNGEON_ID_1_1") ||
        IsConfirmed(visit, EnumTutorialFree::FreeFormationEnd))
        return;
    const auto& crew = visit.player.Characters;
    if (std::ranges::count(crew, crew.back().CharacterId, &UserCharacter::CharacterId) == 1) return;
    std::vector<Character> kinds = visit.Table<Character>("characters");
    std::erase_if(kinds, [&](const Character& kind) {
        return kind.StageDropWeight <= 0 ||
               std::ranges::count(crew, kind.CharacterId, &UserCharacter::CharacterId) > 0;
    });
    const auto friendly = std::ranges::min_element(kinds, {}, &Character::Rarity);
    if (friendly != kinds.end()) Join(visit, *friendly, finds);
}

void Grow(Visit& visit, const Play& play, Finds& finds) {
    const auto& teams = visit.player.Formations;
    const auto team = std::ranges::find(teams, play.FormationId, &UserFormation::Id);
    if (team == teams.end()) return;
    for (auto& companion : visit.player.Characters) {
        const auto& crew = team->UserCharacterIds;
        if (std::ranges::find(crew, companion.Id) == crew.end()) continue;
        const int lacking = play.Dungeon.Level + c_levelsAhead - companion.Level;
        if (lacking <= 0) continue;
        RaiseLevel(visit, companion, std::clamp(lacking / 2, 1, 5));
        finds.Grown.push_back(companion);
    }
}

// Near this one, and a little harder.
UserDungeon PlaceOf(const Visit& visit, const Clue& clue, const UserDungeon& from) {
    auto place = NewPlace(visit, from.WorldMapAreaId, from.BiomeName, from.Level + 1);
    place.DungeonType = clue.DungeonType;
    place.SetStatus(EnumDungeonStatus::Discovery);
    place.LocalizeID = clue.NameTextId;
    place.ClueType = clue.ClueType;
    place.WorldMapSectionId = from.WorldMapSectionId;
    place.DifficultyLevel = from.DifficultyLevel;
    place.Position = from.Position;
    place.IsManualRemovable = true;
    if (place.Type() == EnumDungeonType::TreasureQuest) {
        Hide(place, DrawFrom(visit, "SG_Ornaments").DropItemId);
    } else if (clue.IsTraceType()) {  // whoever has left it
        place.SetModelType(EnumModelNameType::EnemyId);
        place.ModelName = place.MapGenerateParam->MapGenerateEnemyGroups.back().Spawns.front().EnemyId;
    }
    HoldPromise(visit, place);
    const float turn = std::uniform_real_distribution<float>(3.5f, 5.9f)(Dice());  // before it, not behind
    const float distance = std::uniform_real_distribution<float>(13, 18)(Dice());
    if (place.Position.size() == 3) {
        place.Position[0] += distance * std::cos(turn);
        place.Position[2] += distance * std::sin(turn);
    }
    place.SelectClueHistories = from.SelectClueHistories;
    place.SelectClueHistories.push_back({.DungeonType = place.DungeonType,
                                         .ClueId = clue.Id,
                                         .Position = place.Position,
                                         .ModelName = place.ModelName,
                                         .ModelNameType = place.ModelNameType,
                                         .ClueType = clue.ClueType,
                                         .LocalizeID = place.LocalizeID,
                                         .Rank = place.Rank,
                                         .BiomeName = place.BiomeName});
    return place;
}

// Different ones, each as often as the skills have it.
std::vector<UserClue> DrawClues(const Visit& visit, const UserDungeon& from,
                                const std::vector<std::string>& discoverySkillIds = {}) {
    std::map<std::string, int> weights;
    for (const auto& skill : visit.Table<DiscoverySkill>("discovery_skills")) {
        if (std::ranges::find(discoverySkillIds, skill.Id) != discoverySkillIds.end())
            weights[skill.ClueType] = skill.ClueWeight;
    }
    constexpr size_t c_longestWay = 4;
    const bool isLast = !from.InCloud && from.SelectClueHistories.size() >= c_longestWay;
    std::vector<std::pair<double, Clue>> drawn;
    for (const auto& row : visit.Table<Clue>("clues")) {
        const bool isReward = row.ClueCategory == static_cast<int>(EnumClueCategory::Reward);
        if (row.IsContainsUnexploredLandType() != from.InCloud || (isLast && !isReward)) continue;
        const auto weight = weights.find(row.ClueType);
        std::exponential_distribution<double> wait(weight == weights.end() ? 1 : weight->second);
        drawn.emplace_back(wait(Dice()), row);
    }
    std::ranges::sort(drawn, {}, [](const auto& each) { return each.first; });
    drawn.resize(std::min(drawn.size(), c_clues));
    std::vector<UserClue> clues;
    for (const auto& [time, row] : drawn) {
        auto& clue = clues.emplace_back();
        clue.ClueCategory = static_cast<EnumClueCategory>(row.ClueCategory);
        clue.Id = ToText(platform::Guid::New(), "N");
        clue.ClueId = row.Id;
        clue.UserDungeon = PlaceOf(visit, row, from);
    }
    return clues;
}

}  // namespace

std::vector<UserClue> DrawWaysOn(const Visit& visit, const Play& play) {
    if (!play.Dungeon.IsFreeQuest() && !play.Dungeon.IsSearchQuest()) return {};
    std::vector<std::pair<SampledPosition, const PositionSamplingResult*>> places;
    for (const auto& proposal : play.Proposals) {
        if (proposal.IsCloud != play.Dungeon.InCloud) continue;
        for (const auto& place : proposal.SampledPositions) places.emplace_back(place, &proposal);
    }
    if (places.empty()) return {};
    auto clues = DrawClues(visit, play.Dungeon, play.DiscoverySkillIds);
    for (size_t i = 0; i < clues.size(); ++i) {
        const auto& [place, region] = places[i % places.size()];
        clues[i].PositionCaptureId = place.PositionCaptureId;
        auto& found = *clues[i].UserDungeon;
        found.Position = found.SelectClueHistories.back().Position = place.Position;
        if (!region->AreaId.empty()) found.WorldMapAreaId = region->AreaId;
        if (!region->SectionId.empty()) found.WorldMapSectionId = region->SectionId;
        if (play.Dungeon.InCloud) clues[i].UserDungeon.reset();  // nobody knows yet what is there
    }
    return clues;
}

void FollowClue(Visit& visit, const UserClue& clue) {
    if (!clue.UserDungeon) return;
    auto& quest = visit.player.Quests.emplace_back(*clue.UserDungeon);
    quest.PlayableAt = platform::DateTime::UtcNow();
    if (visit.player.LastSurvey)
        quest.SelectClueHistories = visit.player.LastSurvey->Dungeon.SelectClueHistories;
    quest.SelectClueHistories.push_back({.DungeonType = quest.DungeonType,
                                         .ClueId = clue.ClueId,
                                         .Position = quest.Position,
                                         .ModelName = quest.ModelName,
                                         .ModelNameType = quest.ModelNameType,
                                         .ClueType = quest.ClueType,
                                         .LocalizeID = quest.LocalizeID,
                                         .Rank = quest.Rank,
                                         .BiomeName = quest.BiomeName,
                                         .MainBiomeName = quest.MainBiomeName,
                                         .IsUnregisteredEnemy = quest.IsUnregisteredEnemy});
}

Finds FindAfter(Visit& visit, const Play& play, const std::vector<std::string>& dropIds) {
    Finds finds;
    for (const auto& companion : JoinFound(visit, play.Dungeon, dropIds)) Show(companion, finds);
    if (finds.Joined.empty()) FindTeacher(visit, play.Dungeon, finds);
    BringSomebodyNew(visit, play.Dungeon, finds);
    Grow(visit, play, finds);
    finds.Clues = visit.player.Clues = DrawWaysOn(visit, play);
    visit.player.HasDrawnCluesAgain = false;
    visit.player.LastSurvey = play;
    return finds;
}

Finds FindByDigging(Visit& visit, const UserDungeon& near) {
    Finds finds;
    Meet(visit, near, finds);
    return finds;
}

UserDungeon NewPlaceNear(const Visit& visit, const UserDungeon& from) {
    return *DrawClues(visit, from).front().UserDungeon;
}

void LayFloor(const Visit& visit, UserDungeon& place) {
    place.MapGenerateParam =
        NewPlace(visit, place.WorldMapAreaId, place.BiomeName, place.Level).MapGenerateParam;
    const auto enemies = visit.Table<Enemy>("enemies");
    const auto keeper = std::ranges::find(enemies, place.ModelName, &Enemy::EnemyId);
    if (place.ModelType() == EnumModelNameType::OrnamentId) {
        Hide(place, place.ModelName);
    } else if (keeper != enemies.end()) {
        GiveTo(visit, place, *keeper);
    }
    HoldPromise(visit, place);
}

int& CurrentStamina(Visit& visit) {
    constexpr int secondsForOne = 120;
    auto& wallet = visit.player.Wallet;
    const auto now = platform::DateTime::UtcNow();
    wallet.StaminaUpdatedAt = std::min(wallet.StaminaUpdatedAt, now);  // the clock may have been ahead
    const int gained = static_cast<int>((now - wallet.StaminaUpdatedAt).TotalSeconds() / secondsForOne);
    if (wallet.Stamina < c_maxStamina) wallet.Stamina = std::min(wallet.Stamina + gained, c_maxStamina);
    if (wallet.Stamina < c_maxStamina) {  // what has begun to come isn't lost
        wallet.StaminaUpdatedAt =
            wallet.StaminaUpdatedAt + platform::TimeSpan::FromSeconds(gained * secondsForOne);
    } else {
        wallet.StaminaUpdatedAt = now;
    }
    return wallet.Stamina;
}

void PayStamina(Visit& visit, int cost) {
    auto& stamina = CurrentStamina(visit);
    if (!visit.server || !visit.server->IsWorldOpen()) {
        if (stamina < cost) Refuse<game::net::QuestNotEnoughStamina>();
        stamina -= cost;
    }
    EarnMiles(visit, cost);
}

}  // namespace server
