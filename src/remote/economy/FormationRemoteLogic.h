/*
 * Declares the requests for teams and for the picture book as two independent classes without
 * fields, whose virtual methods each return a task.
 */
#pragma once

#include "remote/economy/FormationModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

class FormationRemoteLogic : public Object {
public:
    virtual Task<FormationFavoritePostDefaultModel> FormationGetAllGet(CancellationToken token = {});
    // Takes the two ints at opposite ends: the number of the team first, that of the favorite
    // last. Swapping them compiles.
    virtual Task<FormationSetPostDefaultModel> FormationSetPost(
        int currentFormationNo, std::string currentId, std::vector<std::string> currentUserCharacterIds,
        std::vector<std::string> currentUserOrnamentIds, int favoriteId, CancellationToken token = {});
};

class PictureBookRemoteLogic : public Object {
public:
    virtual Task<> PictureBookReadContentsPost(data::EnumVignetteItemType vignetteItemType,
                                               std::string vignetteItemId, CancellationToken token = {});
    virtual Task<PictureBookUpdateAreaPostDefaultModel> PictureBookUpdateAreaPost(
        std::string pictureBookId, CancellationToken token = {});
};

}  // namespace game::remote
