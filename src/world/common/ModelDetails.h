#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace game::world {

// What of a model is only worth drawing nearby, such as cheeks, a mouth and the gleam of eyes: a thing of its
// own, which a crowd in a fight does without.
class ModelDetails final : public Component {
public:
    static void Show(const SceneObject& model);  // those of all that belongs to it

protected:
    void OnCreated() override {
        if (_isShown) Show();
    }

private:
    void Show();

    Serialized<std::string> _details{"details"};  // its address
    Serialized<bool> _isShown{"isShown"};         // from the start, for models in a scene's own file
    Ptr<SceneObject> _shown;
};

}  // namespace game::world
