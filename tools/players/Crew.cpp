#include "tools/players/Crew.h"

#include <algorithm>
#include <set>

#include "data/requests/FormationRequests.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/collection/Sort.h"
#include "tests/play/GameStart.h"
#include "tools/players/Waiting.h"
#include "usecases/map/CrewStrength.h"
#include "usecases/training/BulkRankUpPlanner.h"

namespace players {

using namespace game;

namespace {

constexpr size_t c_places = 4;
constexpr int c_highRank = 5;  // beyond it a rise takes strangers as well

int WorthOf(int rank) { return usecases::BulkRankUpUtility::GetRankCost(rank); }  // in copies of rank 1

// How friends or things rise.
template <class Copies, data::EnumVignetteItemType Type>
class Ranks {
    using Copy = typename Copies::Shared;

public:
    // By one rank, with copies, and with twins where they don't suffice.
    static bool Raise(const Copy& base, bool withTwins) {
        const auto rank = static_cast<size_t>(base->Rank);
        if (base->Rank >= c_highRank) return false;
        const auto isCopy = [&](const Copy& each) { return each->GetMasterId() == base->GetMasterId(); };
        const auto isTwin = [](const Copy& each) { return each->IsRankUpMaterial(); };
        const size_t copies = std::min(rank, CountOf(isCopy, *base));
        if (copies + (withTwins ? CountOf(isTwin, *base) : 0) < rank) return false;
        std::vector<std::string> materials;
        while (materials.size() < copies) materials.push_back(MakeOne(isCopy, *base, materials));
        while (materials.size() < rank) materials.push_back(MakeOne(isTwin, *base, materials));
        Await(net::TrainingApi().TrainingRankUpPost(
            {.Type = Type, .BaseId = base->Id, .MaterialIds = std::move(materials)}));
        Reload();
        return true;
    }

private:
    // Who may be spent on somebody of that rank: the highest first, and of those who knows least.
    template <class Condition>
    static std::vector<Copy> Spare(Condition isWanted, const typename Copy::element_type& base) {
        std::vector<Copy> spare;
        for (const auto& each : Copies().GetAll()) {
            if (isWanted(each) && each->Id != base.Id && each->Rank <= base.Rank && !each->Favorite() &&
                !data::UserFormations().GetUserFormationData().IsExist(each->Id))
                spare.push_back(each);
        }
        StableSort(spare, By([](const Copy& each) { return std::pair(-each->Rank, each->Level); }));
        return spare;
    }
    // As many of the base's rank they can become.
    template <class Condition>
    static size_t CountOf(Condition isWanted, const typename Copy::element_type& base) {
        int worth = 0;
        for (const auto& each : Spare(isWanted, base)) worth += WorthOf(each->Rank);
        return static_cast<size_t>(worth / WorthOf(base.Rank));
    }
    // Each rank is worth a whole number of those below, so the highest first come out even.
    template <class Condition>
    static std::string MakeOne(Condition isWanted, const typename Copy::element_type& base,
                               const std::vector<std::string>& taken) {
        int missing = WorthOf(base.Rank);
        std::vector<std::string> ids;
        for (const auto& each : Spare(isWanted, base)) {
            if (missing == 0) break;
            if (WorthOf(each->Rank) > missing || std::ranges::count(taken, each->Id) > 0) continue;
            missing -= WorthOf(each->Rank);
            ids.push_back(each->Id);
        }
        const auto one = ids.at(0);
        if (ids.size() == 1) return one;
        ids.erase(ids.begin());
        Await(net::TrainingApi().TrainingBulkRankUpPost(
            {.Type = Type, .BaseId = one, .MaterialIds = std::move(ids)}));
        Reload();
        return one;
    }
};
constexpr auto c_friend = data::EnumVignetteItemType::Character,
               c_thing = data::EnumVignetteItemType::Ornament;
using RanksOfFriends = Ranks<data::UserCharacters, c_friend>;
using RanksOfThings = Ranks<data::UserOrnaments, c_thing>;

using Companion = data::UserCharacters::Shared;

std::vector<Companion> Sailing() {
    return data::UserCharacters().Get(data::UserFormations().GetCurrentFormation()->UserCharacterIds);
}

int64_t StrengthOf(const data::UserCharacter& companion, int level) {
    const auto status = companion.GetCalculatorForLevel(level);
    return status.CalcMaxHP() / 8 + status.CalcAttack() + status.CalcWisdom() / 2;
}

// One lesson after the other, each for the weakest who can still learn.
template <data::EnumVignetteItemType Type, class Copy>
bool Teach(std::vector<Copy> pupils, const std::vector<Copy>& all, size_t teachersAtOnce) {
    constexpr int c_price = 500;  // is never reached by one lesson
    std::erase_if(pupils, [](const auto& each) {
        return each->IsExpMaterial() || each->IsRankUpMaterial() || each->IsMaxLevel();
    });
    std::vector<std::string> teachers;
    for (const auto& each : all) {
        if (each->IsExpMaterial() && teachers.size() < teachersAtOnce) teachers.push_back(each->Id);
    }
    if (teachers.empty() || pupils.empty() || data::UserManager::GetInstance()->Parameter->Money < c_price)
        return false;
    const auto weakest = *std::ranges::min_element(pupils, {}, [](const auto& each) { return each->Level; });
    Await(net::TrainingApi().TrainingLevelUpPost(
        {.Type = Type, .BaseId = weakest->Id, .MaterialIds = std::move(teachers)}));
    Reload();
    return true;
}

template <class RanksOfKind, class Copies>
void UniteAll(const Copies& copies, bool withTwins) {
    for (bool hasRisen = true; hasRisen;) {
        auto all = copies.GetAll();
        StableSort(all, ByDescending([](const auto& each) { return std::pair(each->Rank, each->Level); }));
        hasRisen = std::ranges::any_of(all, [withTwins](const auto& each) {
            return !each->IsExpMaterial() && !each->IsRankUpMaterial() && RanksOfKind::Raise(each, withTwins);
        });
    }
}

}  // namespace

void Reload() { Await(play::LoadPlayer(GlobalTask::GetCancellationToken())); }

void FormTeam(Choice choice) {
    auto crew = data::UserCharacters().GetAll();
    StableSort(crew, ByDescending([choice](const auto& each) {
                   const auto strength = StrengthOf(*each, each->Level);
                   return std::pair(
                       choice == Choice::Strongest ? strength : StrengthOf(*each, each->MaxLevel()),
                       strength);
               }));
    const auto& team = *data::UserFormations().GetCurrentFormation();
    data::FormationSetPostRequest request{.FormationNo = team.FormationNo, .Id = team.Id};
    std::set<std::string> kinds;
    for (const auto& companion : crew) {
        if (request.UserCharacterIds.size() == c_places) break;
        if (!companion->IsReinforceCharacter() && kinds.insert(companion->CharacterId).second)
            request.UserCharacterIds.push_back(companion->Id);
    }
    Await(net::FormationApi().FormationSetPost(request));
    Reload();
}

int CrewLevel() {
    int sum = 0, count = 0;
    for (const auto& companion : Sailing()) {
        sum += companion->Level;
        ++count;
    }
    return sum / std::max(count, 1);
}

bool IsHardForCrew(const data::UserDungeon& dungeon) {
    return usecases::IsAboveCrew(dungeon, *data::UserFormations().GetCurrentFormation());
}

void Train() {
    while (
        std::ranges::any_of(Sailing(), [](const auto& each) { return RanksOfFriends::Raise(each, true); })) {
    }
    while (Teach<c_friend>(Sailing(), data::UserCharacters().GetAll(), 1)) {
    }
}

void Unite() {
    constexpr size_t c_most = 8;  // teachers in a lesson
    UniteAll<RanksOfFriends>(data::UserCharacters(), false);
    UniteAll<RanksOfThings>(data::UserOrnaments(), true);
    for (bool isDone = false; !isDone;) {
        const auto friends = data::UserCharacters().GetAll();
        const auto things = data::UserOrnaments().GetAll();
        isDone = !Teach<c_friend>(friends, friends, c_most) && !Teach<c_thing>(things, things, c_most);
    }
}

}  // namespace players
