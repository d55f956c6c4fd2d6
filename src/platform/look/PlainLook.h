#pragma once

#include <string>

namespace platform {

class SceneObject;
class TemplateInfo;

// Gives every template something to see and to touch. The content's file at its address says how it looks;
// without one the declared fields stand below each other on a panel, each as the widget that it is.
class PlainLook {
public:
    // From now on, templates are dressed when they are made, and texts find their pictures.
    static void Install();

    static bool Dress(const std::string& address, const TemplateInfo* info, SceneObject& root);
    static bool IsScreenPart(const TemplateInfo& info);  // or else a thing in the scene
};

}  // namespace platform
