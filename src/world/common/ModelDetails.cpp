#include "world/common/ModelDetails.h"

#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<ModelDetails> s_modelDetailsType;

void ModelDetails::Show(const SceneObject& model) {
    for (const auto& details : model.GetComponentsInChildren<ModelDetails>(true)) details->Show();
}

void ModelDetails::Show() {
    const std::string& address = _details;
    if (!_shown && !address.empty()) _shown = Instantiate(address, GetSceneObject());
}

}  // namespace game::world
