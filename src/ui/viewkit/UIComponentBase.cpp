#include "ui/viewkit/UIComponentBase.h"

#include "platform/template/Template.h"
#include "ui/viewkit/UIEventNotifier.h"

namespace game::ui {

static const ComponentType<UIPartsRoot> s_partsRoot;

void InitializedObjectBase::CallInitialize() {
    if (!std::exchange(_isInitialized, true)) InitializeObject();
}

Ptr<SceneObject> UIComponentBase::FindBelow(std::string_view path) const {
    return path.empty() ? nullptr : GetSceneObject()->Find(path);
}

void UIComponentBase::Observe(UIEventNotifier& notifier, Ptr<Component> observer) {
    notifier.CallInitialize(observer ? std::move(observer) : this);
}

Ptr<Transform> UIPartsRoot::FindChild(std::string_view path) const {
    const auto child = FindBelow(path);
    return child ? child->GetTransform() : nullptr;
}

void UIPartsRoot::OnDestroyed() {
    UIComponentBase::OnDestroyed();
    _componentInfo.clear();
}

}  // namespace game::ui
