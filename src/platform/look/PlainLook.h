#pragma once

#include <string>

namespace platform {

class SceneObject;
class TemplateInfo;

// Gives every template something to see and to touch. Its layout file says how it looks; without one the
// declared fields stand below each other on a panel, each as the widget that it is.
class PlainLook {
public:
    // From now on, templates are dressed when they are made. Layout files lie below the folder, at their
    // addresses.
    static void Install(std::string contentFolder = "content");

    static void Dress(const TemplateInfo& info, SceneObject& root);
    static bool IsScreenPart(const TemplateInfo& info);  // or else a thing in the scene
};

}  // namespace platform
