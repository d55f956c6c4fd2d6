/*
 * Takes the server's answer to a training into the player's data and passes the facts on to the
 * analyzers. For a rise in rank the picture books come first, then the report, then the removal of
 * materials along with formations and the player's parameter. The steps share the player's stores,
 * and several of them need the state before the change, so they copy it before writing. Replace
 * comes last, because until then the stores still show the trained one as it was.
 */
#include "usecases/training/TrainingResults.h"

#include "data/user/UserDataManager.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserManager.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/TrainingAnalyzer.h"
#include "ui/common/ILevelUpChecker.h"
#include "usecases/common/Grants.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

using services::EcosystemChangeReason;

data::ExplorerGetEffectModel TrainingResults::ReceivePictureBook(
    const remote::IPictureBookResponseModel& response, const std::vector<data::UserCharacter>& characters,
    const std::vector<data::UserOrnament>& ornaments) {
    // Created before the stores below take in the answer; afterwards its entries would no longer
    // be new to them.
    auto effects =
        _explorerGetEffectModelCreator->CreateExplorerGetEffectModel(response, characters, ornaments);
    _userPictureBookCharacters->AddAndUpdate(response.UserPictureBookCharacters);
    _userPictureBookOrnaments->AddAndUpdate(response.UserPictureBookOrnaments);
    _userFundPasses->Update(response.UserFundPasses);
    _userPictureBooks->AddAndUpdate(response.UserPictureBooks);
    return effects;
}

void TrainingResults::Report(data::TrainingLogDefaultModel log,
                             const std::optional<data::UserParameter>& parameter) {
    if (log.PlacementType == DioramaPlacementType::Character) {
        // An id that isn't found leaves the log without a copy from before, and the log is sent
        // all the same.
        if (const auto before = _userCharacters->Get(log.TargetId)) log.BeforeCharacter = *before;
    } else if (const auto before = _userOrnaments->Get(log.TargetId)) {
        log.BeforeOrnament = *before;
    }
    if (parameter) _commonUserPropertiesSetter->UpdateAssetsInfo(*parameter);
    _trainingAnalyzer->RequestLevelUp(log);
}

template <class Copies>
static auto TakeOut(Copies& copies, const std::vector<std::string>& ids) {
    // The type of the elements is derived from Get without running it, so an empty list of ids
    // does no harm here.
    std::vector<std::decay_t<decltype(*copies.Get(ids)[0])>> removed;
    // Copies the records by value before Remove, because the analyzers still need them once they
    // have left the store.
    for (const auto& copy : copies.Get(ids)) removed.push_back(*copy);
    copies.Remove(ids);
    return removed;
}

void TrainingResults::UpdateUserData(DioramaPlacementType type,
                                     const std::vector<std::string>& removeMaterialIds,
                                     const std::vector<data::UserFormation>& formations,
                                     const std::optional<data::UserParameter>& parameter) {
    auto& current = data::UserManager::GetInstance()->Parameter;
    // A copy, while current is a reference to the live parameter. Without it the change log below
    // would compare the new values with themselves.
    const auto before = current;
    services::IEcosystemAnalyzer::Characters characters;
    services::IEcosystemAnalyzer::Ornaments ornaments;
    // With a type other than these two nothing is removed, but the formations and the parameter
    // below are still updated.
    if (type == DioramaPlacementType::Character) characters = TakeOut(*_userCharacters, removeMaterialIds);
    if (type == DioramaPlacementType::Ornament) ornaments = TakeOut(*_userOrnaments, removeMaterialIds);
    auto& teams = data::UserDataManager::GetInstance()->UserFormationData;
    for (const auto& formation : formations) teams.Set(formation);
    // An answer without a parameter leaves the player's present one in place.
    if (parameter) current = parameter;
    // Follows the removal and the new parameter, so that it works on the data as it is after the
    // training.
    _levelUpChecker->UpdateTotalExp();
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();

    if (parameter) {
        _commonUserPropertiesSetter->UpdateAssetsInfo(*parameter);
        // A change needs both sides, so nothing is logged if the player had no parameter before.
        if (before)
            _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, *parameter,
                                                              EcosystemChangeReason::Training);
    }
    if (type == DioramaPlacementType::Character)
        _ecosystemAnalyzer->SendCharaConsume(characters, EcosystemChangeReason::Training);
    if (type == DioramaPlacementType::Ornament)
        _ecosystemAnalyzer->SendOrnamentConsume(ornaments, EcosystemChangeReason::Training);
}

void TrainingResults::Replace(const data::UserCharacter& character) { _userCharacters->Add(character); }
void TrainingResults::Replace(const data::UserOrnament& ornament) { _userOrnaments->Add(ornament); }

}  // namespace game::usecases
