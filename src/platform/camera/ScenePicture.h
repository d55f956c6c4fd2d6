#pragma once

namespace platform {

class Bitmap;
class Camera;

// Draws what the cameras see, and the screen's canvases over it.
class ScenePicture {
public:
    // Everything, in the order of the cameras' depths: the ones with a target texture into it, the others
    // into the picture.
    static void Draw(Bitmap& screen);
    static void DrawCamera(Camera& camera, Bitmap& target);  // with the cameras in its stack
    // What the camera sees of some layers, alone on a transparent picture of any size.
    static void DrawOpaqueShapes(const Camera& camera, Bitmap& target, int layers);
};

}  // namespace platform
