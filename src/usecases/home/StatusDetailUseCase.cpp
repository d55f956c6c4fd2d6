/*
 * Sends a changed favourite mark to the server and then repeats it in the player's own records.
 * The kind of the model picks the collection, and one template does the rest for both kinds.
 */
#include "usecases/home/StatusDetailUseCase.h"

#include "remote/account/UserRemoteLogic.h"

namespace game::usecases {

Task<> StatusDetailUseCase::RequestChangeFavorite(std::shared_ptr<data::IDetailEntryModel> model,
                                                  bool isFavoriteDirty, bool isNewlyFav,
                                                  CancellationToken token) {
    using data::EnumVignetteItemType;
    // An unchanged mark costs no request; a model that is neither character nor ornament ends the
    // same way below.
    if (!isFavoriteDirty) return {};
    if (const auto* character = dynamic_cast<const data::CharacterDetailEntryModel*>(model.get())) {
        return Change<data::UserCharacter>(_userCharacters, EnumVignetteItemType::Character,
                                           character->UniqueCharacterId, isNewlyFav, std::move(token));
    }
    if (const auto* ornament = dynamic_cast<const data::OrnamentDetailEntryModel*>(model.get())) {
        return Change<data::UserOrnament>(_userOrnaments, EnumVignetteItemType::Ornament,
                                          ornament->UniqueOrnamentId, isNewlyFav, std::move(token));
    }
    return {};
}

template <class Record>
Task<> StatusDetailUseCase::Change(Ptr<data::OwnedCopies<Record>> owned, data::EnumVignetteItemType type,
                                   std::string uniqueId, bool isNewlyFav, CancellationToken token) {
    // The id goes into one list and the other stays empty: a new favourite sends set with one id
    // and reset with none.
    std::vector<std::string> set, reset;
    (isNewlyFav ? set : reset).push_back(uniqueId);
    co_await _userRemoteLogic->UserFavoriteVignetteItemsPost(type, set, reset, token);
    // Reached only if the request did not throw. The record is looked up after the wait and may be
    // gone; listeners are told either way.
    if (const auto record = owned->Get(uniqueId)) record->SetFavorite(isNewlyFav);
    owned->UpdateRankUpAvailabilityForFormationChange();
    owned->NotifyChanged();
}

}  // namespace game::usecases
