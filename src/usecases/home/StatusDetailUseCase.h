#pragma once

#include "data/user/OwnedCopies.h"
#include "data/view/DetailEntries.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"

namespace game::remote {
class UserRemoteLogic;
}

namespace game::usecases {

// Marks the player's characters and ornaments as favourites.
class StatusDetailUseCase final : public Object {
public:
    // Tells the server only what has changed; the player's data follow when it has agreed.
    Task<> RequestChangeFavorite(std::shared_ptr<data::IDetailEntryModel> model, bool isFavoriteDirty,
                                 bool isNewlyFav, CancellationToken token);

private:
    template <class Record>
    Task<> Change(Ptr<data::OwnedCopies<Record>> owned, data::EnumVignetteItemType type, std::string uniqueId,
                  bool isNewlyFav, CancellationToken token);

    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

}  // namespace game::usecases
