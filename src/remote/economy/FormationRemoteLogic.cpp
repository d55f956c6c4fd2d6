/*
 * Turns calls about teams and the picture book into API requests and their responses into models.
 * Each method builds the request from its arguments and hands it to Ask, with a mapper where the
 * caller gets a result. The mappers live in the unnamed namespace, so other sources cannot come to
 * depend on them.
 */
#include "remote/economy/FormationRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// The mappers take the response by value, so they can move the lists out instead of copying them.
struct FormationMapper {
    static FormationFavoritePostDefaultModel MapFormationFavoritePostDefaultModel(
        data::FormationFavoritePostDefaultResponse from) {
        return {.UserFormations = std::move(from.UserFormations)};
    }
    static FormationSetPostDefaultModel MapFormationSetPostDefaultModel(
        data::FormationSetPostDefaultResponse from) {
        return {.UserFormations = std::move(from.UserFormations)};
    }
};

struct PictureBookMapper {
    static PictureBookUpdateAreaPostDefaultModel MapPictureBookUpdateAreaPostDefaultModel(
        data::PictureBookUpdateAreaPostDefaultResponse from) {
        // The response calls the record UserPictureBook, the model PictureBook. Both optionals are
        // passed on as they are, so callers must test them.
        return {.PictureBook = std::move(from.UserPictureBook),
                .UserParameter = std::move(from.UserParameter),
                .AddPresentNum = from.AddPresentNum};
    }
};

}  // namespace

// Fetching the teams uses the favorite response and model; there is no separate type for it. A
// change to that model therefore also changes what this call returns.
Task<FormationFavoritePostDefaultModel> FormationRemoteLogic::FormationGetAllGet(CancellationToken token) {
    return Ask(net::FormationApi().FormationGetAllGet({}, {}, token),
               FormationMapper::MapFormationFavoritePostDefaultModel);
}
// favoriteId ends up as FavoriteFormationNo, so it is a number like currentFormationNo and not one
// of the string ids. The two id lists have the same type; their order at the call decides which
// are characters and which are ornaments.
Task<FormationSetPostDefaultModel> FormationRemoteLogic::FormationSetPost(
    int currentFormationNo, std::string currentId, std::vector<std::string> currentUserCharacterIds,
    std::vector<std::string> currentUserOrnamentIds, int favoriteId, CancellationToken token) {
    return Ask(net::FormationApi().FormationSetPost({.FormationNo = currentFormationNo,
                                                     .Id = std::move(currentId),
                                                     .UserCharacterIds = std::move(currentUserCharacterIds),
                                                     .UserOrnamentIds = std::move(currentUserOrnamentIds),
                                                     .FavoriteFormationNo = favoriteId},
                                                    {}, token),
               FormationMapper::MapFormationSetPostDefaultModel);
}
// Passes no mapper, so the task only tells that the request is done. A caller that shows the read
// state has to update it itself.
Task<> PictureBookRemoteLogic::PictureBookReadContentsPost(data::EnumVignetteItemType vignetteItemType,
                                                           std::string vignetteItemId,
                                                           CancellationToken token) {
    return Ask(net::PictureBookApi().PictureBookReadContentsPost(
        {.VignetteItemType = vignetteItemType, .VignetteItemId = std::move(vignetteItemId)}, {}, token));
}
Task<PictureBookUpdateAreaPostDefaultModel> PictureBookRemoteLogic::PictureBookUpdateAreaPost(
    std::string pictureBookId, CancellationToken token) {
    return Ask(net::PictureBookApi().PictureBookUpdateAreaPost({.PictureBookId = std::move(pictureBookId)},
                                                               {}, token),
               PictureBookMapper::MapPictureBookUpdateAreaPostDefaultModel);
}

}  // namespace game::remote
