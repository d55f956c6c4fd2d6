#include "platform/container/Container.h"
#include "platform/container/Inject.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

// The scene object stays inactive until its components have their collaborators.
MadeSupply SupplyComponent(const Ptr<SceneObject>& sceneObject, const Ptr<Component>& component,
                           const Type& type) {
    MadeSupply made(Supply(type.Cast(*component), component.GetLife(), false));
    made.sceneObject = sceneObject;
    for (const auto& part : sceneObject->GetComponentsInChildren<Component>(true)) {
        if (part != component) made.companions.push_back(part);
    }
    made.finish = [sceneObject] {
        if (sceneObject) sceneObject->SetActive(true);
    };
    return made;
}

}  // namespace

MadeSupply MakeOnNewSceneObject(Container& container, const Type& type) {
    const auto sceneObject = SceneObject::CreateInactive(std::string(type.Name()), container.ScenePlace());
    return SupplyComponent(sceneObject, sceneObject->AddComponent(type), type);
}

MadeSupply MakeFromTemplate(Container& container, const std::string& address, const Type& type,
                            Ptr<SceneObject> parent) {
    const auto sceneObject = Instantiate(address, parent ? parent : container.ScenePlace(), false);
    if (!sceneObject) throw BindingException("There is no template '" + address + "'");
    for (const auto& component : sceneObject->GetComponentsInChildren<Component>(true)) {
        if (type.IsInstance(*component)) return SupplyComponent(sceneObject, component, type);
    }
    DestroyNow(sceneObject);
    throw BindingException("The template '" + address + "' has no " + std::string(type.FullName()));
}

}  // namespace platform
