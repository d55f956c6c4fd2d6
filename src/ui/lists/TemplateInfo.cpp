/*
 * Hands out one original, or copies of it, from whichever source the constructor was given.
 */
#include "ui/lists/TemplateInfo.h"

#include "platform/template/Template.h"

namespace game::ui {

assets::ResourceContentRef<SceneObject> TemplateInfo::Content() const {
    return _request && _request->IsSucceeded() ? _request->GetResult() : nullptr;
}

Ptr<SceneObject> TemplateInfo::OriginalObject() const {
    const auto content = Content();
    // Content is null while the request runs or after it failed; _original is null then too, since
    // the request constructor leaves it unset.
    return content ? content->GetOriginal(assets::HolderCollectionType::NoCollection) : _original;
}

Ptr<SceneObject> TemplateInfo::Instantiate(const Ptr<SceneObject>& parent) const {
    const auto original = OriginalObject();
    if (!original) return nullptr;
    const auto content = Content();
    const auto copy = content ? content->Instantiate(parent) : Clone(*original, parent);
    if (copy) copy->SetName(original->Name());
    return copy;
}

}  // namespace game::ui
