#pragma once

#include "data/records/PictureBook.h"
#include "data/records/User.h"

namespace game::remote {

// The part that all rewards have in common: what they change in the picture book and the passes.
struct IPictureBookResponseModel {
    std::vector<data::UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<data::UserPictureBookOrnament> UserPictureBookOrnaments;
    std::vector<data::UserFundPass> UserFundPasses;
    std::vector<data::UserPictureBook> UserPictureBooks;
};

// A response's only pass as a list of one; an empty one stands for none.
inline std::vector<data::UserFundPass> ListOf(const std::optional<data::UserFundPass>& fundPass) {
    return {fundPass.value_or(data::UserFundPass())};
}
inline std::vector<data::UserFundPass> ListOf(std::vector<data::UserFundPass>& fundPasses) {
    return std::move(fundPasses);
}

// Adds that part of the response to its model.
template <class Model, class Response, class FundPasses>
Model WithPictureBook(Model model, Response& from, FundPasses& fundPasses) {
    model.UserPictureBookCharacters = std::move(from.UserPictureBookCharacters);
    model.UserPictureBookOrnaments = std::move(from.UserPictureBookOrnaments);
    model.UserFundPasses = ListOf(fundPasses);
    model.UserPictureBooks = std::move(from.UserPictureBooks);
    return model;
}

}  // namespace game::remote
