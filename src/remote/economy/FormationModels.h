#pragma once

#include "data/requests/FormationRequests.h"
#include "data/requests/PictureBookRequests.h"

// Teams and the picture book.
namespace game::remote {

using FormationFavoritePostDefaultModel = data::FormationFavoritePostDefaultResponse;
using IFormationFavoritePostDefaultModel = FormationFavoritePostDefaultModel;

using FormationSetPostDefaultModel = data::FormationSetPostDefaultResponse;
using IFormationSetPostDefaultModel = FormationSetPostDefaultModel;

struct PictureBookUpdateAreaPostDefaultModel {
    std::optional<data::UserPictureBook> PictureBook;
    std::optional<data::UserParameter> UserParameter;
    int AddPresentNum = 0;
};
using IPictureBookUpdateAreaPostDefaultModel = PictureBookUpdateAreaPostDefaultModel;

}  // namespace game::remote
