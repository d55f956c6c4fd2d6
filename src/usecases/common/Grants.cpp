/*
 * Puts a grant into the player's data and reports it to analytics. Receive first takes down what
 * the updates will overwrite, namely the parameter, the item numbers and the effects of what is
 * new, then updates the user stores, then sends the logs. The effects compare the grant with the
 * player's data as it stood, so they have to be computed before the updates, and they are returned
 * at the end.
 */
#include "usecases/common/Grants.h"

#include "data/user/UserFundPasses.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"

namespace game::usecases {
namespace {

// The ranks before, of those that rise.
template <class Known, class Entries, class Id>
data::ExplorerGetEffectModel::Ranks RisingRanks(const Known& known, const Entries& entries, Id id) {
    data::ExplorerGetEffectModel::Ranks ranks;
    for (const auto& entry : entries) {
        const auto old = known.GetFilteredById(entry.*id);
        // An entry that the book doesn't know counts as rank 0. From 2 to 4 the id is kept with 2;
        // from 4 to 4 it is left out.
        const int before = old ? old->CaptureMaxRank : 0;
        if (before < entry.CaptureMaxRank) ranks.Set(entry.*id, before);
    }
    return ranks;
}

}  // namespace

data::ExplorerGetEffectModel ExplorerGetEffectModelCreator::CreateExplorerGetEffectModel(
    const remote::IPictureBookResponseModel& response,
    const std::vector<data::UserCharacter>& addUserCharacters,
    const std::vector<data::UserOrnament>& addUserOrnaments) const {
    data::ExplorerGetEffectModel::Ids newCharacters, newOrnaments;
    for (const auto& character : addUserCharacters) {
        // Has to run before the copies are added, else their ids would already be among the
        // acquired ones and nothing would count as new.
        if (!_userCharacters->GetAcquiredCharacterIds().contains(character.CharacterId))
            newCharacters.insert(character.CharacterId);
    }
    for (const auto& ornament : addUserOrnaments) {
        if (!_userOrnaments->GetAcquiredOrnamentIds().contains(ornament.OrnamentId))
            newOrnaments.insert(ornament.OrnamentId);
    }
    return {std::move(newCharacters), std::move(newOrnaments),
            RisingRanks(*_userPictureBookCharacters, response.UserPictureBookCharacters,
                        &data::UserPictureBookCharacter::CharacterId),
            RisingRanks(*_userPictureBookOrnaments, response.UserPictureBookOrnaments,
                        &data::UserPictureBookOrnament::OrnamentId)};
}

data::ExplorerGetEffectModel GrantReceiver::Receive(const Grant& grant,
                                                    services::EcosystemChangeReason reason,
                                                    const std::function<void()>& reportCause) {
    // A reference to the live parameter, so the assignment below changes the player's data; before
    // is a copy that keeps the old value for the log.
    auto& parameter = data::UserManager::GetInstance()->Parameter;
    const auto before = parameter;
    const auto beforeItemNums = _ecosystemAnalyzer->CollectCurrentItemNums(grant.UserItems);
    auto effects =
        _effectModelCreator->CreateExplorerGetEffectModel(grant, grant.UserCharacters, grant.UserOrnaments);

    _userFundPasses->Update(grant.UserFundPasses);
    // A grant without a parameter leaves the present one in place.
    if (grant.UserParameter) parameter = grant.UserParameter;
    _userItems->AddAndUpdateAll(grant.UserItems);
    _userCharacters->AddAll(grant.UserCharacters);
    _userOrnaments->AddAll(grant.UserOrnaments);
    _userPictureBookCharacters->AddAndUpdate(grant.UserPictureBookCharacters);
    _userPictureBookOrnaments->AddAndUpdate(grant.UserPictureBookOrnaments);
    _userPictureBooks->AddAndUpdate(grant.UserPictureBooks);

    if (grant.UserParameter) _commonUserPropertiesSetter->UpdateAssetsInfo(*grant.UserParameter);
    // The cause is reported after the data is updated and before the gains it led to.
    if (reportCause) reportCause();
    _ecosystemAnalyzer->SendCharaGet(grant.UserCharacters, reason);
    _ecosystemAnalyzer->SendOrnamentGet(grant.UserOrnaments, reason);
    _ecosystemAnalyzer->SendItemChangeLog(grant.UserItems, beforeItemNums, reason);
    // Needs both sides: there is nothing to compare when no parameter was held before or none was
    // granted.
    if (before && grant.UserParameter)
        _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, *grant.UserParameter, reason);
    return effects;
}

}  // namespace game::usecases
