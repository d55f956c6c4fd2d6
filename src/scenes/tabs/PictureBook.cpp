/*
 * Opens the picture book on its areas or directly on one area's characters. The entry parameter
 * asks for the characters, and the tutorial's state decides whether the player may go there yet.
 */
#include "scenes/tabs/PictureBook.h"

#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/PictureBookInstallers.h"
#include "screens/book/PictureBookCharacterList.h"
#include "screens/book/PictureBookDioramaModule.h"
#include "screens/book/PictureBookViewController.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::scenes {

static const SceneType<PictureBook> s_pictureBook;
static const Template<PictureBookInstaller> s_pictureBookScene{"Scenes/OutGame/PictureBook"};

void PictureBookInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("PictureBookCamera");
    Install<PictureBookPagesInstaller>();
}

Task<> PictureBook::PrepareStage() {
    // Runs at once, before the background starts to load; only the loading is left to the returned
    // Task.
    _dioramaManager->Setup();
    return LogbookScene::PrepareStage();
}

// Who has never looked into the book begins with its areas.
Ref<ui::RZUIViewController> PictureBook::FirstPage() {
    // Null when the scene was entered with no parameter or one of another type; the book then
    // opens on its areas without BackHome.
    const auto* entry = std::any_cast<CharacterListEntryParam>(&EntryParam());
    if (!entry) return _pictureBookListFactory->Create({.AsFirstPage = true});
    if (_tutorialFreeTrigger->IsCompletePictureBooks())
        return _pictureBookCharacterListFactory->Create({entry->PictureBookId, true});
    // Characters were asked for but the tutorial is not complete, so the areas come first, this
    // time with BackHome set.
    return _pictureBookListFactory->Create({.AsFirstPage = true, .BackHome = true});
}

}  // namespace game::scenes
