/*
 * Loads a template and places a copy of it in the scene.
 */
#include "ui/widgets/Widget.h"

#include "assets/loader/ResourceLoader.h"

namespace game::ui {

Task<Ptr<SceneObject>> InstantiateWidget(std::string address, Ptr<SceneObject> parent,
                                         CancellationToken token) {
    // Noted before the wait, since afterwards a destroyed parent looks the same as none given,
    // which is allowed.
    const bool hasParent = static_cast<bool>(parent);
    const auto content =
        co_await assets::ResourceLoader::GetAsset<SceneObject>(std::move(address), std::move(token));
    if (!content || (hasParent && !parent)) co_return nullptr;
    co_return content->Instantiate(std::move(parent));
}

}  // namespace game::ui
