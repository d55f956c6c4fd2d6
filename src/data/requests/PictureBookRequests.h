/*
 * Defines the data for marking picture book contents as read and for updating a picture book's
 * area. Only the area update has a reply struct here.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"

// The picture book.
namespace game::data {

struct PictureBookReadContentsPostRequest {
    // The type and the id go together. Set both, since the braces only give the enum its zero
    // value.
    EnumVignetteItemType VignetteItemType{};
    std::string VignetteItemId;
    FIELDS(PictureBookReadContentsPostRequest, VignetteItemType, VignetteItemId)
};

struct PictureBookUpdateAreaPostRequest {
    std::string PictureBookId;
    FIELDS(PictureBookUpdateAreaPostRequest, PictureBookId)
};

struct PictureBookUpdateAreaPostDefaultResponse {
    // Both records may be absent, each independently of the other, so test them separately.
    std::optional<data::UserPictureBook> UserPictureBook;
    std::optional<data::UserParameter> UserParameter;
    int AddPresentNum = 0;
    FIELDS(PictureBookUpdateAreaPostDefaultResponse, UserPictureBook, UserParameter, AddPresentNum)
};

}  // namespace game::data
