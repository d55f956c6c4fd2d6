#pragma once

#include "scenes/tabs/LogbookScene.h"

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
        std::string PictureBookId;
        bool HasProgress = false;
    };

    PictureBook() : LogbookScene("PictureBookCamera") {}

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/PictureBook"; }
    Ref<ui::RZUIViewController> FirstPage() override;
};

}  // namespace game::scenes
