#pragma once

#include "screens/windows/CommonWindow.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::data {
class MstPictureBookVignettes;
class MstPictureBooks;
}  // namespace game::data

namespace game::screens {

class UILayoutPictureBookComplete;

// Fireworks for an area that is surveyed completely, until the player taps.
class PictureBookCompleteViewController final : public CommonWindow {
public:
    struct Args {
        std::string PictureBookId;
    };
    explicit PictureBookCompleteViewController(Args args) : _pictureBookId(std::move(args.PictureBookId)) {}

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    void OnTapArea();

    const std::string _pictureBookId;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Ptr<UILayoutPictureBookComplete> _completeUI;
};

// Names a vignette that has just become complete, and goes by itself.
class PictureBookVignetteCompleteViewController final : public CommonWindow {
public:
    struct Args {
        std::string VignetteId;
    };
    explicit PictureBookVignetteCompleteViewController(Args args) : _vignetteId(std::move(args.VignetteId)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    const std::string _vignetteId;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
};

}  // namespace game::screens
