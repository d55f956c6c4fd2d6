#pragma once

#include "platform/container/Inject.h"
#include "screens/book/PictureBookVignetteController.h"
#include "screens/book/UILayoutPictureBookVignetteList.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::data {
class MstCharacters;
class MstOrnaments;
}  // namespace game::data
namespace game::ui {
struct IPictureBookResourceSource;
}
namespace game::usecases {
class PictureBookVignetteListUseCase;
}

namespace game::screens {

class PictureBookVignetteListPresenter;

// The vignettes of an area. When the page opens, those whom the player has discovered since come into the
// book.
class PictureBookVignetteListViewController final : public ui::RZUIViewControllerOf<ui::RZUIView>,
                                                    public Implements<IAsyncActivityControl> {
public:
    struct Args {
        std::string PictureBookId;
    };

    void SetIcons(const UILayoutPictureBookVignetteList::Models& models, const std::string& selectedId) {
        _uiVignetteList->SetIcon(models, selectedId);
    }
    Ptr<UILayoutPictureBookVignetteList> Layout() const { return _uiVignetteList; }
    void SetButtonEnable(bool enabled);  // of the page, its diorama and the footer
    void ActivityBegin() override { SetButtonEnable(false); }
    void ActivityEnd() override { SetButtonEnable(true); }
    bool ButtonEnabled() const { return _buttonEnabled; }
    void UpdateVignetteModels();

    // What happens around a vignette while the book fills. An incomplete one has no light and no end.
    Task<> PlayRateSliderUp(std::string vignetteId, CancellationToken token);
    Task<> PlayVignetteFullSlot(float vignetteFullSlotDelay);
    Task<> PlayVignetteCompleteEffect();

    void UpdateByFrame() override;
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;

private:
    using Vignettes = usecases::PictureBookVignettes;
    Vignettes VignettesOf(data::EnumPictureBookVignetteCategory difficulty) const;
    void Bind();
    Task<> Start(CancellationToken token);
    Task<> PreLoad(CancellationToken token);
    void ForgetDiorama();

    Inject<Args> _args;
    Inject<PictureBookVignetteListPresenter> _presenter;
    Inject<usecases::PictureBookVignetteListUseCase> _vignetteListUseCase;
    Inject<PictureBookDioramaModule> _dioramaManager;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<ui::IPictureBookResourceSource> _pictureBookResourceSource;

    Ptr<UILayoutPictureBookVignetteList> _uiVignetteList;
    Ref<PictureBookVignetteController> _vignetteController;
    Vignettes _vignettes;
    AsyncFlow::CancellableTaskTokenSource _cancellation;  // the start
    bool _buttonEnabled = true;
};

}  // namespace game::screens
