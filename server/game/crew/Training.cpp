#include "server/game/crew/Training.h"

#include <algorithm>
#include <map>
#include <random>
#include <set>

#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/collection/Sort.h"
#include "server/game/crew/Formations.h"
#include "server/game/friends/Journals.h"
#include "server/game/rewards/Missions.h"
#include "server/game/start/Lessons.h"
#include "server/game/survey/Rounds.h"
#include "usecases/common/TrainingMaterialReinforceExpCalculator.h"

namespace server {

using namespace game::data;

namespace {

constexpr int c_notAllowed = 1;
constexpr int c_highRank = 5, c_topRank = 7;  // beyond the first one, anybody helps
constexpr size_t c_materials = 8;
constexpr int c_expOfOneCoin = 300;

void Demand(bool isAllowed) {
    if (!isAllowed) throw RuleBroken{c_notAllowed};
}

// Characters and ornaments grow alike, each by rows of their own.
template <class Copy>
struct KindOf;
template <>
struct KindOf<UserCharacter> {
    using Row = Character;
    static constexpr int Type = 0;
    static constexpr auto Week = EnumCampaignType::TrainingCharacterBonus;
    static constexpr const char *Table = "characters", *LevelGroup = "character";
    static const std::string& IdOf(const Row& row) { return row.CharacterId; }
    static std::vector<UserCharacter>& Owned(server::Player& player) { return player.Characters; }
    static std::vector<std::string>& Places(UserFormation& team) { return team.UserCharacterIds; }
};
template <>
struct KindOf<UserOrnament> {
    using Row = Ornament;
    static constexpr int Type = 1;
    static constexpr auto Week = EnumCampaignType::TrainingOrnamentBonus;
    static constexpr const char *Table = "ornaments", *LevelGroup = "ornament";
    static const std::string& IdOf(const Row& row) { return row.OrnamentId; }
    static std::vector<UserOrnament>& Owned(server::Player& player) { return player.Ornaments; }
    static std::vector<std::string>& Places(UserFormation& team) { return team.UserOrnamentIds; }
};

template <class Copy>
class Growth {
    using Kind = KindOf<Copy>;

public:
    explicit Growth(const Visit& visit) : _visit(visit), _rows(visit.Table<typename Kind::Row>(Kind::Table)) {
        for (const auto& row : visit.Table<LevelGroup>("level_groups")) {
            if (row.GroupId == Kind::LevelGroup) _expOfLevel[row.Level] = row.Exp;
        }
    }

    const typename Kind::Row& RowOf(const Copy& copy) const {
        const auto row = std::ranges::find_if(
            _rows, [&](const auto& candidate) { return Kind::IdOf(candidate) == copy.GetMasterId(); });
        Demand(row != _rows.end());
        return *row;
    }
    int MaxLevel(const Copy& copy) const {
        for (const auto& row : _visit.Table<game::data::MaxLevel>("max_levels")) {
            if (IsFor(row, copy)) return row.Level;
        }
        return 1;
    }
    int ExpOf(int level) const {
        const auto row = _expOfLevel.find(level);
        return row == _expOfLevel.end() ? 0 : row->second;
    }
    void Gain(Copy& copy, int64_t exp) const {
        const int maxLevel = MaxLevel(copy);
        copy.Exp = std::min<int64_t>(copy.Exp + exp, ExpOf(maxLevel));
        for (const auto& [level, needed] : _expOfLevel) {
            if (level <= maxLevel && needed <= copy.Exp) copy.Level = std::max(copy.Level, level);
        }
    }
    int64_t GivenBy(const Copy& material, const Copy& base) const {
        const auto rates = platform::ReadJson<std::map<int, float>>(ConstOf(_visit, "RANKUP_EXP_RATE"));
        const bool isSameElement = material.ElementType == base.ElementType;
        const float bonus = isSameElement ? std::stof(ConstOf(_visit, "TRAINING_ELEMENT_MATCH_BONUS")) : 1;
        return game::usecases::TrainingMaterialReinforceExpCalculator().CalculateReinforceExp(
            WorthOf(material), material.Exp, material.Rank, bonus, rates, Kind::Type == 0);
    }

private:
    template <class Row>
    bool IsFor(const Row& row, const Copy& copy) const {
        return row.Type && static_cast<int>(*row.Type) == Kind::Type && row.Rarity == RowOf(copy).Rarity &&
               row.Rank == copy.Rank;
    }
    int64_t WorthOf(const Copy& material) const {
        const auto& kind = RowOf(material);
        if (kind.TrainingType == EnumTrainingType::LevelUp || kind.TrainingExpAmount >= 1)
            return kind.TrainingExpAmount;
        for (const auto& row : _visit.Table<TrainingExp>("training_exps")) {
            if (IsFor(row, material)) return row.TrainingExpAmount;
        }
        return 0;
    }

    const Visit& _visit;
    std::vector<typename Kind::Row> _rows;
    std::map<int, int> _expOfLevel;
};

template <class Copy>
Copy& Find(Visit& visit, const std::string& id) {
    auto& owned = KindOf<Copy>::Owned(visit.player);
    const auto copy = std::ranges::find(owned, id, &Copy::Id);
    Demand(copy != owned.end());
    return *copy;
}

// Others than the base, each once. Nobody gives up favourites or those who stand in a team.
template <class Copy>
std::vector<Copy> MaterialsFor(Visit& visit, const Copy& base, const std::vector<std::string>& ids) {
    Demand(!ids.empty() && std::set(ids.begin(), ids.end()).size() == ids.size());
    std::vector<Copy> materials;
    for (const auto& id : ids) {
        const auto& material = materials.emplace_back(Find<Copy>(visit, id));
        Demand(id != base.Id && !material.Favorite());
        for (auto& team : visit.player.Formations) {
            const auto& places = KindOf<Copy>::Places(team);
            Demand(std::ranges::find(places, id) == places.end());
        }
    }
    return materials;
}

template <class Copy>
void Spend(Visit& visit, const std::vector<std::string>& ids) {
    std::erase_if(KindOf<Copy>::Owned(visit.player),
                  [&](const Copy& copy) { return std::ranges::find(ids, copy.Id) != ids.end(); });
}

template <class Response, class Copy>
void Tell(Response& response, const Copy& trained) {
    if constexpr (std::is_same_v<Copy, UserCharacter>) {
        response.UserCharacter = trained;
    } else {
        response.UserOrnament = trained;
    }
}

// ---- Levels

// Now and then a training goes better than planned, and in some weeks more often.
int DrawBonus(const Visit& visit, EnumCampaignType week) {
    static thread_local std::mt19937 s_dice{std::random_device()()};
    int times = 1;
    for (const auto& campaign : visit.Table<Campaign>("campaigns")) {
        if (campaign.CampaignType == week &&
            IsInPeriod(Utc(platform::DateTime::UtcNow()), campaign.StartAt, campaign.EndAt))
            times = std::max(times, std::atoi(campaign.CampaignValue.c_str()));
    }
    return std::discrete_distribution<int>({85.0, 12.0 * times, 3.0 * times})(s_dice);
}

template <class Copy>
TrainingLevelUpPostDefaultResponse Train(Visit& visit, const TrainingLevelUpPostRequest& request) {
    constexpr float c_bonus[] = {1, 1.5f, 2};
    const Growth<Copy> growth(visit);
    auto trained = Find<Copy>(visit, request.BaseId);
    const auto materials = MaterialsFor(visit, trained, request.MaterialIds);
    Demand(materials.size() <= c_materials && trained.Level < growth.MaxLevel(trained));

    TrainingLevelUpPostDefaultResponse response;
    for (const auto& material : materials)
        response.AddBaseExp += static_cast<int>(growth.GivenBy(material, trained));
    auto planned = trained;
    growth.Gain(planned, response.AddBaseExp);
    const auto price = [&](int level) { return growth.ExpOf(level) / c_expOfOneCoin; };
    const bool isLesson =
        request.IsTutorial.value_or(false) && !IsConfirmed(visit, EnumTutorialFree::LevelUp);
    if (!isLesson)
        response.UseMoney = static_cast<int>(materials.size()) + price(planned.Level) - price(trained.Level);
    Demand(visit.player.Wallet.Money >= response.UseMoney);

    response.BonusType = DrawBonus(visit, KindOf<Copy>::Week);
    response.AddExp = static_cast<int>(response.AddBaseExp * c_bonus[response.BonusType]);
    const int levelBefore = trained.Level;
    growth.Gain(trained, response.AddExp);
    response.AddLevel = trained.Level - levelBefore;
    Find<Copy>(visit, trained.Id) = trained;
    Spend<Copy>(visit, request.MaterialIds);
    visit.player.Wallet.Money -= response.UseMoney;
    if (isLesson) Confirm(visit, EnumTutorialFree::LevelUp);
    response.RemoveMaterialIds = request.MaterialIds;
    response.UserParameter = visit.player.Wallet;
    Tell(response, trained);
    return response;
}

// ---- Ranks

int CostOf(int rank) { return rank <= 1 ? 1 : rank * CostOf(rank - 1); }  // in copies of rank 1

// As many copies of the same rank as the rank says; beyond the fifth one copy and two others of that rank.
template <class Copy>
void DemandOneRank(const Visit& visit, const Copy& base, const std::vector<Copy>& materials) {
    const Growth<Copy> growth(visit);
    const bool isHigh = base.Rank >= c_highRank;
    Demand(base.Rank < c_topRank && materials.size() == static_cast<size_t>(isHigh ? 3 : base.Rank));
    bool hasCopy = false;
    for (const auto& material : materials) {
        const bool isCopy = material.GetMasterId() == base.GetMasterId();
        hasCopy |= isCopy;
        const auto type = growth.RowOf(material).TrainingType;
        Demand(material.Rank == base.Rank && (isCopy || type == EnumTrainingType::RankUp || isHigh));
    }
    Demand(!isHigh || hasCopy);
}

// Copies alone, which rise themselves first where their ranks are too low: together they must be worth the
// new rank.
template <class Copy>
int RankByCopies(const Copy& base, const std::vector<Copy>& materials) {
    int worth = CostOf(base.Rank);
    for (const auto& material : materials) {
        Demand(material.GetMasterId() == base.GetMasterId());
        worth += CostOf(material.Rank);
    }
    for (int rank = base.Rank + 1; rank <= c_highRank; ++rank) {
        if (worth == CostOf(rank)) return rank;
    }
    throw RuleBroken{c_notAllowed};
}

template <class Copy>
Copy Raise(Visit& visit, const std::string& baseId, const std::vector<std::string>& materialIds,
           bool isBulk) {
    auto risen = Find<Copy>(visit, baseId);
    const auto materials = MaterialsFor(visit, risen, materialIds);
    if (isBulk) {
        risen.Rank = RankByCopies(risen, materials);
    } else {
        DemandOneRank(visit, risen, materials);
        ++risen.Rank;
    }
    if constexpr (std::is_same_v<Copy, UserCharacter>) LearnSkills(visit, {&risen, 1});
    Find<Copy>(visit, baseId) = risen;
    Spend<Copy>(visit, materialIds);
    return risen;
}

// When none of its kind had it before.
template <class Copy>
void NoteRank(server::Player& player, const Copy& risen) {
    LoggedVignette logged{.color_flag = risen.ColorFlag,
                          .element_type = static_cast<int>(risen.GetElementType()),
                          .rank = risen.Rank};
    const auto isFirst = [&](const auto& known, auto id) {
        const auto entry = std::ranges::find(known, risen.GetMasterId(), id);
        return entry == known.end() || entry->CaptureMaxRank < risen.Rank;
    };
    if constexpr (std::is_same_v<Copy, UserCharacter>) {
        if (!isFirst(player.BookCharacters, &UserPictureBookCharacter::CharacterId)) return;
        logged.character_id = risen.CharacterId;
        NoteDeed(player, EnumActionLogType::MaxCharacterRank).CharacterData = platform::WriteJson(logged);
    } else {
        if (!isFirst(player.BookOrnaments, &UserPictureBookOrnament::OrnamentId)) return;
        logged.ornament_id = risen.OrnamentId;
        NoteDeed(player, EnumActionLogType::MaxOrnamentRank).OrnamentData = platform::WriteJson(logged);
    }
}

// Of several alike that rise together, only the highest is worth a line.
template <class Copy>
void NoteRanks(server::Player& player, const std::vector<Copy>& risen) {
    std::set<std::string> noted;
    auto highestFirst = risen;
    platform::StableSort(highestFirst, platform::ByDescending(&Copy::Rank));
    for (const auto& copy : highestFirst) {
        if (noted.insert(copy.GetMasterId()).second) NoteRank(player, copy);
    }
}

template <class Copy>
TrainingRankUpPostDefaultResponse RaiseOne(Visit& visit, const std::string& baseId,
                                           const std::vector<std::string>& materialIds, bool isBulk) {
    TrainingRankUpPostDefaultResponse response;
    const int before = Find<Copy>(visit, baseId).Rank;
    const auto risen = Raise<Copy>(visit, baseId, materialIds, isBulk);
    response.AddRank = risen.Rank - before;
    NoteRank(visit.player, risen);
    response.RemoveMaterialIds = materialIds;
    response.UserFormations = TeamsOf(visit);  // a leader may have a board of his own from now on
    response.UserParameter = visit.player.Wallet;
    if constexpr (std::is_same_v<Copy, UserCharacter>) {
        const Growth<Copy> growth(visit);
        response.IsOpenedPopArea = !IsToBeMet(visit, growth.RowOf(risen)) && risen.Rank >= RankToBeMet(visit);
    }
    Tell(response, risen);
    return response;
}

// ---- Lessons

TutorialAddLevelUpCharactersGetDefaultResponse AddOnce(Visit& visit, EnumTutorialFree lesson,
                                                       const std::string& characterId, int rank, int count) {
    const auto kinds = visit.Table<Character>("characters");
    const auto kind = std::ranges::find(kinds, characterId, &Character::CharacterId);
    TutorialAddLevelUpCharactersGetDefaultResponse response;
    if (kind == kinds.end() || IsConfirmed(visit, lesson)) return response;
    Confirm(visit, lesson);
    for (; count > 0; --count) {
        AddCompanion(visit, *kind);
        visit.player.Characters.back().Rank = rank;
        response.UserCharacters.push_back(visit.player.Characters.back());
    }
    return response;
}

}  // namespace

TrainingLevelUpPostDefaultResponse LevelUp(Visit& visit, const TrainingLevelUpPostRequest& request) {
    return request.Type == EnumVignetteItemType::Character ? Train<UserCharacter>(visit, request)
                                                           : Train<UserOrnament>(visit, request);
}

template <class Request>
static TrainingRankUpPostDefaultResponse Raise(Visit& visit, const Request& request, bool isBulk) {
    return request.Type == EnumVignetteItemType::Character
               ? RaiseOne<UserCharacter>(visit, request.BaseId, request.MaterialIds, isBulk)
               : RaiseOne<UserOrnament>(visit, request.BaseId, request.MaterialIds, isBulk);
}
TrainingRankUpPostDefaultResponse RankUp(Visit& visit, const TrainingRankUpPostRequest& request) {
    auto response = Raise(visit, request, false);
    if (request.IsTutorial) Confirm(visit, EnumTutorialFree::RankUp);  // whom it needs again would be gone
    return response;
}
TrainingRankUpPostDefaultResponse BulkRankUp(Visit& visit, const TrainingBulkRankUpPostRequest& request) {
    return Raise(visit, request, true);
}

TrainingSuperBulkRankUpPostDefaultResponse SuperBulkRankUp(
    Visit& visit, const TrainingSuperBulkRankUpPostRequest& request) {
    TrainingSuperBulkRankUpPostDefaultResponse response;
    for (const auto& item : request.RankUpItems) {
        if (item.ItemType == EnumVignetteItemType::Ornament) {
            response.UserOrnaments.push_back(Raise<UserOrnament>(visit, item.BaseId, item.MaterialIds, true));
        } else {
            response.UserCharacters.push_back(
                Raise<UserCharacter>(visit, item.BaseId, item.MaterialIds, true));
        }
        response.RemoveMaterialIds.insert(response.RemoveMaterialIds.end(), item.MaterialIds.begin(),
                                          item.MaterialIds.end());
    }
    NoteRanks(visit.player, response.UserCharacters);
    NoteRanks(visit.player, response.UserOrnaments);
    CountForMissions(visit, Trigger::Train, static_cast<int>(request.RankUpItems.size()));
    response.UserFormations = TeamsOf(visit);
    response.UserParameter = visit.player.Wallet;
    return response;
}

TutorialAddLevelUpCharactersGetDefaultResponse AddCharactersToTrain(
    Visit& visit, const TutorialAddLevelUpCharactersGetRequest&) {
    return AddOnce(visit, EnumTutorialFree::AddLevelUpCharacter,
                   ConstOf(visit, "TUTORIAL_LEVEL_UP_ADD_CHARACTER_ID"), 1, 1);
}
TutorialAddLevelUpCharactersGetDefaultResponse AddCharactersToRankUp(
    Visit& visit, const TutorialAddRankupCharactersGetRequest&) {
    const int rank = std::atoi(ConstOf(visit, "TUTORIAL_RANKUP_TARGET_RANK").c_str());
    return AddOnce(visit, EnumTutorialFree::AddRankupCharacters,
                   ConstOf(visit, "TUTORIAL_RANKUP_ADD_CHARACTER_ID"), rank, rank + 1);
}

void RaiseLevel(const Visit& visit, UserCharacter& companion, int levels) {
    const Growth<UserCharacter> growth(visit);
    companion.Level = std::min(companion.Level + levels, growth.MaxLevel(companion));
    companion.Exp = std::max<int64_t>(companion.Exp, growth.ExpOf(companion.Level));
}

}  // namespace server
