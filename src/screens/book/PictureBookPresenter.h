/*
 * Declares the presenter of the page with the picture book's areas. The view calls it as its
 * delegate, and it passes the choices on to the wire frames; the area models it creates are kept,
 * because a survey rate's id coming from the view is checked against them.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/book/PictureBookViewController.h"

namespace game::data {
class UserPictureBooks;
}
namespace game::ui {
struct IScreenInteractionControl;
struct ISystemSePlayer;
struct ITapGuard;
}  // namespace game::ui

namespace game::screens {

class PictureBookPresenter_FreePictureBook_01;
struct IGlobalMenuWireFrame;

// Leads from the areas to who lives there, and to their vignettes.
class PictureBookPresenter final : public Object, public Implements<IPictureBookViewDelegate> {
public:
    void OnInitialize() override;
    void OnAreaSelected(std::string pictureBookId) override;
    void OnSurveyRateSelected(std::string pictureBookId) override;
    void OnTabSelected(int tabIndex) override;
    void OnAppear() override;
    Task<> OnDidAppear() override;
    void OnBackKey() override;
    std::string GetFirstAreaPictureBookId() const override;

private:
    Task<> PlayTutorial();

    // May be missing, so OnDidAppear tests it before it starts the tutorial.
    Inject<PictureBookPresenter_FreePictureBook_01> _tutorial{Optional};
    Inject<PictureBookViewController> _pictureBookViewController;
    Inject<PictureBookViewController::Args> _args;
    Inject<PictureBookAreaViewModelCreator> _areaViewModelCreator;
    Inject<IPictureBookWireFrame> _wireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::ISystemSePlayer> _sePlayer;

    UIPictureBookAreaList::Models _uiPictureBookAreaModels;        // as the table has them
    // Holding a handle keeps its lock in force; OnDidAppear sets both to null to let go.
    AutoReleaseHandle _globalMenuDisposable, _tapGuardDisposable;  // until the page has appeared
};

}  // namespace game::screens
