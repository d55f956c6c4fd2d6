#include "screens/formation/FormationTeamPowerCalculator.h"

#include <limits>

#include "data/rows/CharacterRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "screens/diorama/CharacterStatusDiff.h"
#include "screens/formation/FormationBuffSetter.h"

namespace game::screens {

int64_t FormationTeamPowerCalculator::CalcPower(const battle::IBaseCharacterStatus& status) {
    return status.MaxHP() + status.Attack() + status.Defense() + status.Wisdom() + status.Luck() +
           status.Speed();
}

int FormationTeamPowerCalculator::CalcPower(std::span<const battle::IBaseCharacterStatus* const> statuses) {
    int64_t power = 0;
    for (const auto* status : statuses) power += CalcPower(*status);
    if (power > std::numeric_limits<int>::max() || power < std::numeric_limits<int>::min())
        throw OverflowException("The power of a team is too large");
    return static_cast<int>(power);
}

int FormationTeamPowerCalculator::CalcPowerCurrentFormation() const {
    const auto formation = _userFormations->GetCurrentFormation();
    const auto leader = formation ? _userCharacters->Get(formation->Leader().TargetUniqueId) : nullptr;
    if (!leader || leader->DioramaMasterData().IsEmpty()) return 0;
    const auto& elements = leader->DioramaMasterData().EElements();

    std::vector<FormationBuffSetter::Ornament> ornaments;
    std::vector<FormationBuffSetter::Character> characters;
    std::vector<Ref<CharacterStatusDiff>> statusDiffs;
    const auto& placements = formation->Placements();
    for (size_t i = 0; i < placements.size(); ++i) {
        const auto& id = placements[i].TargetUniqueId;
        const auto element = i < elements.size() ? elements[i] : EnumElementType::Unknown;
        if (placements[i].IsOrnament()) {
            if (const auto ornament = _userOrnaments->Get(id)) ornaments.push_back({*ornament, element});
        } else if (placements[i].IsCharacter()) {
            const auto character = _userCharacters->Get(id);
            if (!character) continue;
            statusDiffs.push_back(New<CharacterStatusDiff>(DioramaPlacementType::Character, id));
            characters.push_back(
                {id, static_cast<int>(i), character->ElementType == element, statusDiffs.back().Get()});
        }
    }
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    _formationBuffSetter->UpdateBuffEffects(ornaments, characters,
                                            parameter ? parameter->LastReceiveExplorerPowerFundPassLevel : 0);

    std::vector<const battle::IBaseCharacterStatus*> statuses;
    for (const auto& statusDiff : statusDiffs) {
        statusDiff->UpdateStatus();
        statuses.push_back(statusDiff->Status());
    }
    return CalcPower(statuses);
}

}  // namespace game::screens
