#pragma once

#include "assets/loader/ResourceLoader.h"

namespace game::ui {

// The original of a list's items, there at once or still being loaded.
class TemplateInfo final : public Object {
public:
    explicit TemplateInfo(Ptr<SceneObject> original) : _original(std::move(original)) {}
    explicit TemplateInfo(Task<assets::ResourceContentRef<SceneObject>> request)
        : _request(std::move(request)) {}

    bool IsLoadComplete() const { return !_request || _request->IsCompleted(); }
    float Progress() const { return IsLoadComplete() ? 1.0f : 0.0f; }
    Ptr<SceneObject> OriginalObject() const;  // none before it is loaded, or when that has failed
    Ptr<SceneObject> Instantiate(const Ptr<SceneObject>& parent = nullptr) const;  // named like the original

private:
    assets::ResourceContentRef<SceneObject> Content() const;

    Ptr<SceneObject> _original;
    std::optional<Task<assets::ResourceContentRef<SceneObject>>> _request;
};

}  // namespace game::ui
