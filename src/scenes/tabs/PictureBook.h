/*
 * Declares the picture book's scene, its installer and the parameter that callers pass to open it
 * on given characters. It stands on LogbookScene directly, with no wire frame interface of its
 * own.
 */
#pragma once

#include "scenes/tabs/LogbookScene.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class PictureBookCharacterListViewController;
class PictureBookDioramaModule;
class PictureBookViewController;
}  // namespace game::screens
namespace game::ui {
struct ITutorialFreeTrigger;
}

namespace game::scenes {

// Lies in the scene itself.
class PictureBookInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _baseCamera{"baseCamera"};
};

// Has no tab of its own.
class PictureBook final : public LogbookScene {
public:
    // Opens the book on the characters of one sea.
    struct CharacterListEntryParam {
        // Passed on to the character list only when the tutorial for the books is complete;
        // otherwise it goes unused and the areas open.
        std::string PictureBookId;
        bool HasProgress = false;
    };

    // The installer binds the camera under this same id.
    PictureBook() : LogbookScene("PictureBookCamera") {}

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/PictureBook"; }
    Task<> PrepareStage() override;
    Ref<ui::RZUIViewController> FirstPage() override;

private:
    // Set up in PrepareStage(), so it is ready before FirstPage() makes a page.
    Inject<screens::PictureBookDioramaModule> _dioramaManager;
    Inject<IFactory<screens::PictureBookViewController>> _pictureBookListFactory;
    Inject<IFactory<screens::PictureBookCharacterListViewController>> _pictureBookCharacterListFactory;
    // Consulted only when a CharacterListEntryParam was given.
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::scenes
