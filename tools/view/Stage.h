#pragma once

#include <string>
#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/file/File.h"
#include "platform/scene/SceneObject.h"
#include "tools/Film.h"

// Where one screen, picture or thing of the game is shown: on a canvas of 1080 x 1920 units, or in the scene
// before a camera that sees all of it.
class Stage {
public:
    // An address, or the path of a layout file somewhere else.
    explicit Stage(std::string shown);
    ~Stage();

    void Show();               // makes it anew; one that can't be made leaves the last one there
    bool HasChanged() const;   // a file of the content, since it was made
    void Turn(float degrees);  // a thing, to the right; a screen stays
    // What it does in its first 1.6 seconds, in pictures from left to right; a thing beside somebody, as a
    // fight shows it.
    Film Draw();

private:
    platform::Ptr<platform::SceneObject> Make(platform::Ptr<platform::SceneObject> parent) const;
    void Frame() const;
    void StandBesideSomebody();

    std::string _shown;
    bool _isFile;
    bool _isScreen = true;
    float _turn = 0;  // degrees
    platform::Ptr<platform::SceneObject> _canvas, _camera, _ground, _object;
    platform::FileTime _made;
};

platform::Bitmap DrawFrame();

std::vector<std::string> AllAddresses();  // of what can be shown, sorted
