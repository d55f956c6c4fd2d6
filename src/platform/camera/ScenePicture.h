#pragma once

namespace platform {

class Bitmap;
class Camera;
class RenderTexture;

// Draws what the cameras see, and the screen's canvases over it.
class ScenePicture {
public:
    // Everything, in the order of the cameras' depths: the ones with a target texture into it, the others
    // into the picture.
    static void Draw(Bitmap& screen);
    static void Draw(RenderTexture& screen);
    static void ShowInWindow();
    static void DrawCamera(Camera& camera, Bitmap& target);  // with the cameras in its stack
    static void DrawCamera(Camera& camera, RenderTexture& target);
    // What the camera sees of some layers, alone in a texture of any size.
    static void DrawOpaqueShapes(const Camera& camera, RenderTexture& texture, int layers);
};

}  // namespace platform
