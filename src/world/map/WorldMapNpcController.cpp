/*
 * Creates a map character from an asset address under a given parent and throws when no object
 * results.
 */
#include "world/map/WorldMapNpcController.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<WorldMapNpcController> s_npcControllerType;

Task<Ptr<WorldMapNpcController>> WorldMapNpcControllerFactory::Create(Ptr<SceneObject> parent,
                                                                      std::string charaAddress) {
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(charaAddress, std::move(parent));
    if (!object) throw InvalidOperationException("There is no character \"" + charaAddress + "\"");
    // A component already on the asset is kept, with the ids serialized in it; otherwise a new one
    // is added.
    co_return object->GetOrAddComponent<WorldMapNpcController>();
}

}  // namespace game::world
