#include "platform/scene/SceneObject.h"

#include <algorithm>

#include "platform/scene/EngineScene.h"
#include "platform/scene/Hook.h"
#include "platform/scene/SceneLoop.h"
#include "platform/scene/Transform.h"

namespace platform {

Ptr<SceneObject> SceneObject::Create(std::string name, Ptr<SceneObject> parent) {
    auto object = CreateInactive(std::move(name), std::move(parent));
    object->SetActive(true);
    return object;
}

Ptr<SceneObject> SceneObject::CreateInactive(std::string name, Ptr<SceneObject> parent) {
    SceneLoop::Install();
    auto object = New<SceneObject>(std::move(name));
    Ptr<SceneObject> result = object;
    object->_activeSelf = false;
    if (parent) {
        object->_parent = parent;
        parent->_children.push_back(std::move(object));
    } else if (const auto scene = EngineScene::ForNewObjects()) {
        object->_scene = scene;
        scene->_roots.push_back(std::move(object));
    } else {
        SceneLoop::KeepUntilFrameEnds(std::move(object));
    }
    // What lies below a rectangle is one as well.
    result->AddComponent(parent ? parent->_transform->GetType() : TypeOf<Transform>());
    return result;
}

SceneObject::~SceneObject() = default;

Ptr<EngineScene> SceneObject::Scene() const {
    const SceneObject* root = this;
    while (root->_parent) root = root->_parent.Get();
    return root->_scene;
}

void SceneObject::SetActive(bool active) {
    _activeSelf = active;
    Refresh();
}

void SceneObject::Refresh() {
    const bool active = IsInScene() && _activeSelf && (!_parent || _parent->_active);
    if (active == _active) return;
    _active = active;
    // Hooks may take components and children away, and switch this object off again. What they add looks
    // after itself.
    for (const auto& component : std::vector(_components)) {
        if (component && _active == active) component->Refresh();
    }
    for (const auto& child : std::vector(_children)) {
        if (_active == active) child->Refresh();
    }
}

std::vector<Ref<SceneObject>>& SceneObject::Siblings() const {
    return _parent ? _parent->_children : _scene->_roots;
}

Ref<SceneObject> SceneObject::Detach() {
    if (!_parent && !_scene) return nullptr;
    auto& siblings = Siblings();
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.Get() == this; });
    if (place == siblings.end()) return nullptr;
    auto self = std::move(*place);
    siblings.erase(place);
    return self;
}

void SceneObject::SetParent(Ptr<SceneObject> parent, bool keepWorldPlacement) {
    if (!IsInScene()) return;
    if (!parent) parent = nullptr;  // also one that was destroyed
    if (parent == _parent) return;
    if (parent && parent->IsChildOf(*this)) {
        throw InvalidOperationException("'" + _name + "' can't be put below its own child '" +
                                        parent->Name() + "'");
    }
    const auto scene = parent ? parent->Scene() : Scene();
    _transform->BeforeParentChange(keepWorldPlacement);
    auto self = Detach();
    _parent = parent;
    _scene = parent ? nullptr : scene;
    Siblings().push_back(std::move(self));
    _transform->AfterParentChange(keepWorldPlacement);
    Refresh();
    for (const auto& component : GetComponents<Component>()) {
        if (component && component->_created) RunHook([&] { component->OnParentChanged(); });
    }
}

Ref<SceneObject> SceneObject::TakeOut() {
    if (_active) throw InvalidOperationException("'" + _name + "' is running in its scene");
    auto self = Detach();
    _parent = nullptr;
    _scene = nullptr;
    return self;
}

int SceneObject::SiblingIndex() const {
    const auto& siblings = Siblings();
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.Get() == this; });
    return static_cast<int>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!IsInScene()) return;
    auto& siblings = Siblings();
    auto self = Detach();
    const auto last = static_cast<int>(siblings.size());
    siblings.insert(siblings.begin() + (index < 0 ? last : std::min(index, last)), std::move(self));
    _transform->OnAdopted();
}

bool SceneObject::IsChildOf(const SceneObject& ancestor) const {
    for (const SceneObject* object = this; object; object = object->_parent.Get()) {
        if (object == &ancestor) return true;
    }
    return false;
}

Ptr<SceneObject> SceneObject::Find(std::string_view path) const {
    const auto slash = path.find('/');
    const auto name = path.substr(0, slash);
    for (const auto& child : _children) {
        if (child->_name != name) continue;
        if (slash == std::string_view::npos) return child;
        if (auto found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Ptr<SceneObject> SceneObject::FindDeep(std::string_view name) const {
    for (const auto& child : _children) {
        if (child->_name == name) return child;
        if (auto found = child->FindDeep(name)) return found;
    }
    return nullptr;
}

void SceneObject::Each(const std::function<void(SceneObject&)>& f) {
    f(*this);
    for (size_t i = 0; i < _children.size(); ++i) {
        const auto child = _children[i];
        child->Each(f);
    }
}

Ptr<Component> SceneObject::AddComponent(const Type& type) {
    auto created = type.Create();
    auto* component = dynamic_cast<Component*>(created.Get());
    if (!component) throw InvalidCastException(std::string(type.FullName()) + " is no component");
    Ptr<Component> result = component;
    Attach(Ref<Component>::Share(component));
    return result;
}

void SceneObject::Attach(Ref<Component> component) {
    component->_sceneObject = this;
    const Ptr<Component> added = component;
    // There is one transform; a special kind of it takes the place and the values of the plain one.
    if (auto* transform = dynamic_cast<Transform*>(component.Get())) {
        if (_transform) {
            transform->TakeOver(*_transform);
            transform->_moveListeners.swap(_transform->_moveListeners);
            const auto old = std::exchange(_components.front(), std::move(component));
            old->End();
            SceneLoop::KeepUntilFrameEnds(old);
        } else {
            _components.insert(_components.begin(), std::move(component));
        }
        _transform = transform;
        transform->OnAdopted();
    } else {
        _components.push_back(std::move(component));
    }
    if (_active) added->Refresh();
}

void SceneObject::TellResized() {
    for (size_t i = 0; i < _components.size(); ++i) {
        const auto component = _components[i];
        if (component && component->_created) RunHook([&] { component->OnResized(); });
    }
}

void SceneObject::End() {
    if (!IsAlive()) return;
    const auto isLeft = [](const Ref<Component>& component) { return !component->_ending; };
    while (true) {  // the hooks may add components and children once more
        const auto component = std::ranges::find_if(_components, isLeft);
        if (component != _components.end()) {
            Ref(*component)->End();
        } else if (!_children.empty()) {
            const auto child = _children.back();
            child->End();
            SceneLoop::KeepUntilFrameEnds(child->Detach());
        } else {
            break;
        }
    }
    _active = false;
    MarkDestroyed();
}

void DestroyNow(const Ptr<Object>& object) {
    if (!object) return;
    if (const auto sceneObject = Cast<SceneObject>(object)) {
        sceneObject->End();
        SceneLoop::KeepUntilFrameEnds(sceneObject->Detach());
    } else if (const auto component = Cast<Component>(object)) {
        component->End();
        const auto owner = component->GetSceneObject();
        if (!owner) return;
        auto& all = owner->_components;
        const auto place =
            std::find_if(all.begin(), all.end(), [&](const auto& c) { return c == component; });
        if (place == all.end()) return;
        SceneLoop::KeepUntilFrameEnds(*place);
        all.erase(place);
    } else {
        throw ArgumentException("Only scene objects and components can be destroyed, not a " +
                                std::string(object->GetType().FullName()));
    }
}

}  // namespace platform
