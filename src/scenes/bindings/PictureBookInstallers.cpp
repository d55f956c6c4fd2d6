/*
 * Wires the three pages of the picture book and the windows opened around them. The public
 * installer binds the shared objects and registers a factory for each page together with its
 * private installer. Those installers bind the view controller, presenter and block control of
 * their page, and two of them add a tutorial presenter while the picture book's free tutorial is
 * active.
 */
#include "scenes/bindings/PictureBookInstallers.h"

#include "scenes/routing/PictureBookWireFrame.h"
#include "screens/book/PictureBookBonusWindow.h"
#include "screens/book/PictureBookCelebrations.h"
#include "screens/book/PictureBookCharacterDetail.h"
#include "screens/book/PictureBookCharacterListPresenter.h"
#include "screens/book/PictureBookPresenter.h"
#include "screens/book/PictureBookRankUp.h"
#include "screens/book/PictureBookSurveyRate.h"
#include "screens/book/PictureBookTutorials.h"
#include "screens/book/PictureBookVignetteListPresenter.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/book/PictureBookUseCases.h"

namespace game::scenes {

using namespace screens;

class PictureBookViewInstaller final : public Installer {
public:
    void InstallBindings() override {
        BindWithInterfaces<PictureBookViewController, PictureBookPresenter>().Single();
        BindInterfaces<ui::UIViewControllerBlockControl<PictureBookViewController>>().Cached();
        // Here the tutorial's presenter comes in addition to the plain one, not in its place, and
        // is bound by its own type without interfaces. The trigger is asked once, at install time;
        // a later change does not alter these bindings.
        if (_tutorialFreeTrigger->IsActivePictureBook())
            Bind<PictureBookPresenter_FreePictureBook_01>().Single();
    }

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

// The one page of the three without a tutorial, so it needs no trigger injected.
class PictureBookCharacterListViewInstaller final : public Installer {
public:
    void InstallBindings() override {
        BindWithInterfaces<PictureBookCharacterListViewController, PictureBookCharacterListPresenter>()
            .Single();
        BindInterfaces<ui::UIViewControllerBlockControl<PictureBookCharacterListViewController>>().Cached();
    }
};

class PictureBookVignetteListViewInstaller final : public Installer {
public:
    void InstallBindings() override {
        // This page binds its own use case, whereas that of the character list is bound with the
        // shared objects below.
        BindWithInterfaces<PictureBookVignetteListViewController, PictureBookVignetteListPresenter,
                           usecases::PictureBookVignetteListUseCase>()
            .Single();
        BindInterfaces<ui::UIViewControllerBlockControl<PictureBookVignetteListViewController>>().Cached();
        if (_tutorialFreeTrigger->IsActivePictureBook())
            Bind<PictureBookVignetteListPresenter_FreePictureBook_01>().Single();
    }

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

void PictureBookPagesInstaller::InstallBindings() {
    // The page installers bind none of these, so whatever in a page asks for one must find it
    // here. Moving one into a single page's installer would take it out of the other pages'
    // bindings.
    BindWithInterfaces<PictureBookWireFrame, PictureBookDioramaModule, PictureBookAreaViewModelCreator,
                       PictureBookBonusViewModelCreator, usecases::PictureBookCharacterListUseCase,
                       services::PictureBookAnalyzer>()
        .Single();
    BindPageFactory<PictureBookViewController, PictureBookViewInstaller>();
    BindPageFactory<PictureBookCharacterListViewController, PictureBookCharacterListViewInstaller>();
    BindPageFactory<PictureBookVignetteListViewController, PictureBookVignetteListViewInstaller>();
    // The rest are windows without an installer of their own, so what they need must come from the
    // bindings already there.
    BindFactory<PictureBookCharacterDetailViewController>();
    BindFactory<PictureBookSurveyRateViewController>();
    BindFactory<PictureBookVignetteCompleteViewController>();
    BindFactory<PictureBookCompleteViewController>();
    BindFactory<PictureBookRankUpViewController>();
    BindFactory<PictureBookBonusViewController>();
    BindFactory<SurveyStatusViewController>();
}

}  // namespace game::scenes
