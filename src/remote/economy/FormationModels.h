/*
 * Results of the formation and picture book requests; the two formation models have the same shape
 * but are separate types, so one can change without the other.
 */
#pragma once

#include "data/requests/FormationRequests.h"
#include "data/requests/PictureBookRequests.h"

// Teams and the picture book.
namespace game::remote {

struct FormationFavoritePostDefaultModel {
    std::vector<data::UserFormation> UserFormations;
};

struct FormationSetPostDefaultModel {
    std::vector<data::UserFormation> UserFormations;
};

struct PictureBookUpdateAreaPostDefaultModel {
    std::optional<data::UserPictureBook> PictureBook;
    std::optional<data::UserParameter> UserParameter;
    int AddPresentNum = 0;
};

}  // namespace game::remote
