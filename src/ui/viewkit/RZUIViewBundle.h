#pragma once

#include <string>
#include <vector>

#include "assets/loader/ResourceLoader.h"

namespace game::ui {

// The built-in templates that controllers make their views from.
class RZUIViewRepository final : public Object {
public:
    Task<> Load(std::string rootPath, CancellationToken cancellationToken = {});
    assets::ResourceContentRef<SceneObject> Find(std::string_view name) const;  // none when unknown

private:
    Task<> LoadView(std::string path);

    std::vector<assets::ResourceContentRef<SceneObject>> _components;  // in the order in which they came
};

// The one place where templates of views are looked up. It is loaded before the first screen.
class RZUIViewBundle {
public:
    static RZUIViewBundle& Main();

    Task<> Load(CancellationToken cancellationToken = {});

    Ptr<SceneObject> FindView(std::string_view name) const;
    template <class T>
    Ptr<T> FindView(std::string_view name = TypeOf<T>().Name()) const {
        const auto view = FindView(name);
        return view ? view->GetComponent<T>() : nullptr;
    }
    // Fails for an unknown name.
    Ptr<SceneObject> InstantiateView(std::string_view name, Ptr<SceneObject> parent = nullptr) const;
    template <class T>
    Ptr<T> InstantiateView(std::string_view name = TypeOf<T>().Name()) const {
        return InstantiateView(name)->GetComponent<T>();
    }

private:
    Ref<RZUIViewRepository> _repository;
};

}  // namespace game::ui
