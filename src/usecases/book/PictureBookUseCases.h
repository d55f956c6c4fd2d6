/*
 * Declares two use cases for the picture book: one builds the vignettes of an area and sends the
 * update that registers discoveries, the other reports that an entry has been read. The list is
 * put together from master rows and the player's own book records, vignette by vignette and,
 * within these, hole by hole. Both classes reach the server through PictureBookRemoteLogic. The
 * data classes are merely declared here, so a source that calls them needs their headers.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "remote/economy/FormationModels.h"
#include "usecases/book/PictureBookVignettes.h"

namespace game::data {
class MstDioramas;
class MstPictureBookVignetteItems;
class MstPictureBookVignettes;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::remote {
class PictureBookRemoteLogic;
}
namespace game::services {
struct ICommonUserPropertiesSetter;
}

namespace game::usecases {

// The vignettes of an area as they are now. The next one opens when all of the one before are discovered.
class PictureBookVignetteListUseCase final : public Object {
public:
    PictureBookVignettes GetPictureBookVignettes(const std::string& pictureBookId) const;
    // Enters in the book whom the player has discovered there.
    Task<remote::PictureBookUpdateAreaPostDefaultModel> RequestPictureBookUpdateArea(
        std::string pictureBookId, CancellationToken token);

private:
    // Takes the vignette made before this one, because opening depends on what is discovered
    // there; the vignettes of an area therefore have to be created in order.
    std::shared_ptr<PictureBookVignette> CreateVignette(const data::PictureBookVignette& mstVignette,
                                                        const PictureBookVignette* beforeVignette,
                                                        int normalCount) const;
    // Returns the holes by value, so they belong to the vignette that receives them.
    PictureBookVignette::Holes CreateVignetteHoles(const data::PictureBookVignette& mstVignette,
                                                   int holeCount) const;
    bool IsDiscovered(const data::PictureBookVignette& mstVignette,
                      const data::PictureBookVignetteItem& item) const;
    std::vector<std::string> GetPerformedVignetteItemIds(const std::string& pictureBookId,
                                                         const std::string& vignetteId) const;

    Inject<data::MstDioramas> _mstDioramas;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::MstPictureBookVignetteItems> _mstPictureBookVignetteItems;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<remote::PictureBookRemoteLogic> _pictureBookRemoteLogic;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

class PictureBookCharacterListUseCase final : public Object {
public:
    // The player has looked at it: it is new no more.
    Task<> PostPictureBookReadContents(data::EnumVignetteItemType vignetteItemType, std::string itemId);

private:
    Inject<remote::PictureBookRemoteLogic> _pictureBookRemoteLogic;
};

}  // namespace game::usecases
