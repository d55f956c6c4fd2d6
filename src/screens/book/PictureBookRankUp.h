#pragma once

#include "screens/routing/IPictureBookWireFrame.h"
#include "screens/windows/CommonWindow.h"

namespace game::screens {

class UILayoutPictureBookRankUp;

// Stamps the stars that an area has gained. Five of them raise its rank, and the stamps begin anew.
class PictureBookRankUpViewController final : public CommonWindow {
public:
    static constexpr int StarsOfRank = 5;

    struct Args {
        PictureBookNewStars Stars;
        std::function<void()> OnEnd;
    };
    explicit PictureBookRankUpViewController(Args args) : _args(std::move(args)) {}

    static bool IsRankUp(const PictureBookNewStars& stars) {
        return stars.Before / StarsOfRank < (stars.Before + stars.Acquired) / StarsOfRank;
    }

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> PlayStampEffect(int beforeStarCount, int acquiredStarCount);
    void OnTapArea();

    const Args _args;
    Ptr<UILayoutPictureBookRankUp> _rankUpUI;
};

}  // namespace game::screens
