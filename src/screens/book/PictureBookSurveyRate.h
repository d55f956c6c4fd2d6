#pragma once

#include "screens/routing/IPictureBookWireFrame.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstPictureBookRewards;
class MstPictureBookVignetteItems;
class MstPictureBookVignettes;
class MstPictureBooks;
class UserPictureBooks;
struct UserPictureBook;
}  // namespace game::data
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

// How far an area is surveyed, and what that has brought or will bring.
class PictureBookSurveyRateViewController final : public CommonWindow {
public:
    struct Args {
        std::string PictureBookId;
    };
    explicit PictureBookSurveyRateViewController(Args args) : _pictureBookId(std::move(args.PictureBookId)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    std::vector<UIPictureBookAreaBonusViewModel> CreateBonusViewModel(const data::UserPictureBook& own) const;

    const std::string _pictureBookId;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::MstPictureBookVignetteItems> _mstPictureBookVignetteItems;
    Inject<data::MstPictureBookRewards> _mstPictureBookRewards;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
};

// The stars of an area, and how many of its characters and ornaments the player has met.
class SurveyStatusViewController final : public CommonWindow {
public:
    using Args = PictureBookSurveyStatus;
    explicit SurveyStatusViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
