/*
 * Turns a dungeon into what the plan of a survey shows: heading, photo data and icons of those who
 * may turn up. For the icons, PrepareSearch first gathers the boss, the time and the characters to
 * leave out from the injected services. The resulting PopEnemySearch is then copied to a worker,
 * where Find reads the master tables and fills the row in several looks. Each look skips what is
 * already in the row, so their order decides who gets a place.
 */
#include "screens/survey/SurveyPlanTranslator.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/EnemyAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/Waits.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapRegions.h"

namespace game::screens {

using data::EnumDungeonType;
using data::UserDungeon;
using PopEnemy = SurveyPlanPopEnemyViewModel;

static constexpr size_t c_popEnemiesMaxViewCount = 5;
static constexpr size_t c_popEnemiesNotBossViewMaxCount = 4;  // beside the item of an event
// Two and two make four, which leaves one of five places for a boss or a rare character.
static constexpr size_t c_popCharacterPickupCount = 2, c_popOrnamentPickupCount = 2;

// Heading and photo

SurveyPlanViewModel SurveyPlanTranslator::CreateSurveyPlanViewModel(const UserDungeon& userDungeon) const {
    return {.Title = userDungeon.GetLocalizeText(),
            .DateTxt = LocalizeUtility::FormatDateToString(_timeProvider->TimeOffset().ToLocalTime(),
                                                           Localization::Get("text_formatted_date")),
            .CampaignStaminaTxt = GetStaminaCampaignTxt(userDungeon)};
}

// Empty while the tutorial is unfinished and for shared quests, even if a campaign runs. A
// fraction of 2 gives "1/2"; 1 or less means no discount and no text.
std::string SurveyPlanTranslator::GetStaminaCampaignTxt(const UserDungeon& userDungeon) const {
    if (!_tutorialTrigger->IsTutorialCompleted() || userDungeon.IsEmpty() || userDungeon.IsShareQuest)
        return {};
    const int fraction =
        _mstCampaign->GetStaminaDiscountFraction(_timeProvider->TimeOffset(), userDungeon.WorldMapAreaId);
    return fraction > 1 ? Localization::Get("campaign_survay_stamina_text", Format("1/{0}", fraction)) : "";
}

SurveyPlanPhotoViewModel SurveyPlanTranslator::CreatePhotoViewModel(const UserDungeon& userDungeon) const {
    return {.Capture = _worldMapManager->SelectedDungeonCapture(),
            .DungeonType = userDungeon.DungeonType,
            .Element = userDungeon.Element(),
            .Level = userDungeon.Level,
            .Rank = userDungeon.Rank,
            .Investigation = userDungeon.ShowGlassesCount,
            .CaptureRank = GetBossCaptureRank(userDungeon)};
}

// The type of the dungeon decides which picture book is asked: characters for boss and enemy
// quests, ornaments for breakables and treasure, where ModelName serves as the id. No entry gives
// no rank, which differs from a rank of 0.
std::optional<int> SurveyPlanTranslator::GetBossCaptureRank(const UserDungeon& userDungeon) const {
    const auto rankOf = [](const auto& entry) {
        return entry ? std::optional(entry->CaptureMaxRank) : std::nullopt;
    };
    switch (userDungeon.Type()) {
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotEnemyQuest:
            return rankOf(_userPictureBookCharacters->GetFilteredById(userDungeon.ModelEnemy().CharacterId));
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::TreasureQuest:
            return rankOf(_userPictureBookOrnaments->GetFilteredById(userDungeon.ModelName));
        default:
            return std::nullopt;
    }
}

// Who turns up

Task<std::vector<PopEnemy>> SurveyPlanTranslator::CreatePopEnemyIcons(UserDungeon userDungeon,
                                                                      int userSeaDifficultyLevel,
                                                                      CancellationToken token) const {
    if (userDungeon.IsEmpty()) co_return {};
    // Done before the switch to the worker, because it reads the player's data and the map. The
    // lambda holds its own copy of the search, so nothing in it refers to this coroutine or the
    // translator.
    const auto search = PrepareSearch(userDungeon, userSeaDifficultyLevel);
    co_return co_await wait::OnWorker([search] { return search.Find(); }, token);
}

PopEnemySearch SurveyPlanTranslator::PrepareSearch(const UserDungeon& userDungeon,
                                                   int userSeaDifficultyLevel) const {
    // Found once and used twice: an event item can rule out an ornament boss and lowers the limit
    // of the row from 5 to 4.
    const bool hasEventItem = HasEventItem(userDungeon);
    return {.SectionId = userDungeon.WorldMapSectionId,
            .AreaId = userDungeon.WorldMapAreaId,
            .BiomeName = userDungeon.BiomeName,
            .SeaDifficultyLevel = userSeaDifficultyLevel,
            .Now = _timeProvider->TimeOffset(),
            .Boss = FindBoss(userDungeon, hasEventItem),
            .MaxViewCount = hasEventItem ? c_popEnemiesNotBossViewMaxCount : c_popEnemiesMaxViewCount,
            .AbsentCharacters = FindAbsentCharacters()};
}

bool SurveyPlanTranslator::HasEventItem(const UserDungeon& userDungeon) const {
    // Other types are turned away before the area is looked up. A position without an area has no
    // event item either.
    if (userDungeon.DungeonType != EnumDungeonType::LotCoinQuest) return false;
    const Vector3 position = userDungeon.VPosition();
    const auto area = _worldMapAreaList->UpdateCurrentWorldMapArea(position);
    return area && _harvestFestivalGetter->GetEventItem(_timeProvider->TimeOffset(), area->WorldMapAreaId(),
                                                        world::SectionController::GetID(position));
}

// The first rule that fits wins, so the order matters. Explicit boss information comes before
// everything else. A main dungeon that isn't cleared returns what its parameters give, even if
// that is nothing, and doesn't try the rules below; a cleared one does.
std::optional<PopEnemy> SurveyPlanTranslator::FindBoss(const UserDungeon& userDungeon,
                                                       bool hasEventItem) const {
    if (userDungeon.HasBossInfo()) {
        return PopEnemy{userDungeon.GetPopBossId(), userDungeon.IsCharacterBoss()
                                                        ? DioramaPlacementType::Character
                                                        : DioramaPlacementType::Ornament};
    }
    if (userDungeon.IsMainDungeon() && !userDungeon.IsClear())
        return CreatePopBossEnemyByMainDungeon(userDungeon);
    // The first haunts are named after a character.
    if (userDungeon.ModelType() == data::EnumModelNameType::CharacterId &&
        !userDungeon.ModelCharacter().IsEmpty())
        return PopEnemy{userDungeon.ModelName, DioramaPlacementType::Character};
    if (userDungeon.IsDungeonTypeOrnamentBoss() && !userDungeon.ModelName.empty() && !hasEventItem)
        return PopEnemy{userDungeon.ModelName, DioramaPlacementType::Ornament};
    return std::nullopt;
}

std::optional<PopEnemy> SurveyPlanTranslator::CreatePopBossEnemyByMainDungeon(
    const UserDungeon& userDungeon) const {
    const auto* parameter = _mstMainDungeonParams->GetByMainDungeonId(userDungeon.MainDungeonId);
    // A missing parameter row makes the enemy null too, so one check covers both lookups. An enemy
    // with both ids counts as a character.
    const auto* enemy = parameter ? _mstEnemies->Get(parameter->MasterEnemyId) : nullptr;
    if (!enemy) return std::nullopt;
    if (!enemy->CharacterId.empty()) return PopEnemy{enemy->CharacterId, DioramaPlacementType::Character};
    if (!enemy->OrnamentId.empty()) return PopEnemy{enemy->OrnamentId, DioramaPlacementType::Ornament};
    return std::nullopt;
}

std::set<std::string> SurveyPlanTranslator::FindAbsentCharacters() const {
    // Without a release row the limit stays at the largest int, so gacha-limited characters below
    // that rank stay hidden. The first matching row counts.
    int releaseRank = std::numeric_limits<int>::max();
    for (const auto& release : _mstCharacterRankContentReleases->GetAll()) {
        if (release.Content != static_cast<int>(data::EnumCharacterRankContent::UnlockPopDungeon)) continue;
        releaseRank = release.Rank;
        break;
    }
    std::set<std::string> absent;
    for (const auto& character : _mstCharacters->GetAll()) {
        // With a release at rank 3, a limited character of rank 2 is left out and one of rank 3
        // may appear. One that wasn't met has rank 0 and is left out as well.
        if (character.GachaLimitedFlag && CaptureMaxRank(character.CharacterId) < releaseRank)
            absent.insert(character.CharacterId);
    }
    return absent;
}

int SurveyPlanTranslator::CaptureMaxRank(const std::string& characterId) const {
    const auto entry = _userPictureBookCharacters->GetFilteredById(characterId);
    return entry ? entry->CaptureMaxRank : 0;
}

// The search

namespace {

// One row of a master table that passed the filters. The same id can occur several times with
// different rates; AddBest merges them.
struct Candidate {
    std::string id;
    float biomeRate = 0;
    int rarity = 0;
};
using Order = std::tuple<float, float, std::string_view>;

Order MostFrequentFirst(const Candidate& candidate) {
    return {candidate.biomeRate, static_cast<float>(candidate.rarity), candidate.id};
}
Order RarestFirst(const Candidate& candidate) {
    return {static_cast<float>(candidate.rarity), candidate.biomeRate, candidate.id};
}

// Each is there once, where it is most frequent.
void AddBest(std::vector<PopEnemy>& found, const std::vector<Candidate>& candidates,
             DioramaPlacementType type, Order (*order)(const Candidate&), size_t count) {
    // Keys and pointers refer to the candidates, so that vector must not change while this runs.
    // Of rows with rates 0.2 and 0.5 for one id, the second stays; with equal rates the first
    // does.
    std::map<std::string_view, const Candidate*> best;
    for (const auto& candidate : candidates) {
        auto& known = best[candidate.id];
        if (!known || known->biomeRate < candidate.biomeRate) known = &candidate;
    }
    std::vector<const Candidate*> sorted;
    for (const auto& [id, candidate] : best) sorted.push_back(candidate);
    // Greater sorts downwards. Take A with rate 0.5 and rarity 1, B with 0.5 and 3, C with 0.3 and
    // 4: MostFrequentFirst gives B, A, C and RarestFirst gives C, B, A. A count of 2 then keeps
    // the first two.
    std::ranges::sort(sorted, std::greater(), [order](const auto* candidate) { return order(*candidate); });
    if (sorted.size() > count) sorted.resize(count);
    for (const auto* candidate : sorted) found.push_back({candidate->id, type});
}

// Compares ids alone; the placement type plays no part.
bool Contains(const std::vector<PopEnemy>& found, const std::string& id) {
    return std::ranges::find(found, id, &PopEnemy::TargetId) != found.end();
}

}  // namespace

// The boss goes in first, so he leads the row and the later looks pass him over. If section, area
// or biome is unknown, he is the whole result.
std::vector<PopEnemy> PopEnemySearch::Find() const {
    std::vector<PopEnemy> found;
    if (Boss) found.push_back(*Boss);
    if (SectionId.empty() || AreaId.empty() || BiomeName.empty()) return found;

    // Collects the enemies that satisfy isWanted and the common conditions, and lets AddBest pick
    // up to count of them. Contains sees what earlier looks added; repeats within this look are
    // left to AddBest. The empty id is ruled out before the character's master row is read.
    const auto addCharacters = [&](auto isWanted, auto order, size_t count) {
        std::vector<Candidate> candidates;
        for (const auto& enemy : data::Master<data::EnemyMasterData>().GetAll()) {
            if (enemy.CharacterId.empty()) continue;
            const int rarity = enemy.CharacterMaster().Rarity;
            if (isWanted(enemy, rarity) && !enemy.IsFlag_Escape() && !enemy.IsNeverDrop() &&
                !Contains(found, enemy.CharacterId) && !AbsentCharacters.contains(enemy.CharacterId) &&
                enemy.IsPopFromDungeon(SectionId, AreaId, BiomeName) && enemy.IsInPopupPeriod(Now) &&
                enemy.IsInPopupSeaDifficultyLevel(SeaDifficultyLevel)) {
                candidates.push_back({enemy.CharacterId, enemy.GetBiomeRate(BiomeName), rarity});
            }
        }
        AddBest(found, candidates, DioramaPlacementType::Character, order, count);
    };
    // Ornaments come from breakable objects, and AbsentCharacters doesn't concern them. An
    // ornament id that gets this far needs a row in the ornament table, as its rarity is read
    // without a check.
    const auto addOrnaments = [&](size_t count) {
        std::vector<Candidate> candidates;
        for (const auto& object : data::Master<data::FieldBreakableMasterData>().GetAll()) {
            if (!object.OrnamentId.empty() && !Contains(found, object.OrnamentId) &&
                object.IsPopFromDungeon(SectionId, AreaId, BiomeName, Now) &&
                object.IsInPopupSeaDifficultyLevel(SeaDifficultyLevel)) {
                candidates.push_back(
                    {object.OrnamentId, object.GetBiomeRate(BiomeName),
                     data::Master<data::OrnamentMasterData>().Get(object.OrnamentId)->Rarity});
            }
        }
        AddBest(found, candidates, DioramaPlacementType::Ornament, MostFrequentFirst, count);
    };
    // This look leaves out bosses but not raid enemies; the two for rare characters do it the
    // other way round.
    addCharacters([](const data::Enemy& enemy, int) { return !enemy.IsBoss(); }, MostFrequentFirst,
                  c_popCharacterPickupCount);
    addOrnaments(c_popOrnamentPickupCount);
    constexpr int rare = static_cast<int>(data::EnumRarity::Rare);
    // With a boss, two characters and two ornaments the row has 5 and both looks are dropped.
    // Without a boss it has 4, so one character above Rare may join, and one of exactly Rare is
    // looked for if none did. The limit is checked before a look and doesn't shorten the row.
    if (found.size() < MaxViewCount) {
        addCharacters([](const auto& enemy, int rarity) { return !enemy.IsRaidEnemy() && rarity > rare; },
                      RarestFirst, 1);
    }
    if (found.size() < MaxViewCount) {
        addCharacters([](const auto& enemy, int rarity) { return !enemy.IsRaidEnemy() && rarity == rare; },
                      RarestFirst, 1);
    }
    return found;
}

}  // namespace game::screens
