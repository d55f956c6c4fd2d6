/*
 * Declares the window controller that takes finished view models and shows them, without working
 * out any rewards itself. The models come in through Args and stay unchanged for the life of the
 * window.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/book/PictureBookBonuses.h"
#include "screens/windows/CommonWindow.h"

namespace game::ui {
struct ISystemSePlayer;
}
namespace game::usecases {
class DetailEntryModelCreator;
}

namespace game::screens {

struct ICommonWireFrame;

// What the book has given the player: advantages of an area, and things that can be tapped.
class PictureBookBonusViewController final : public CommonWindow {
public:
    struct Args {
        std::vector<UIPictureBookAreaBonusViewModel> BonusModels;
        std::vector<UIPictureBookRewardItemViewModel> ItemModels;
    };
    explicit PictureBookBonusViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;

private:
    void OnItemSelected(int index);

    // Tapped rows are resolved by index against ItemModels, so this must keep the order that the
    // list was filled with.
    const Args _args;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::screens
