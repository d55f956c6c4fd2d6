#include "ui/viewkit/BackKeyCover.h"

#include <algorithm>
#include <map>

#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<BackKeyCover> s_backKeyCover;

static std::map<std::string, int64_t> s_registrations;
static int64_t s_lastRegistration = 0;
static std::vector<Ptr<BackKeyCover>> s_covers;

void BackKeyCover::Prepare(SceneObject& view) {
    view.GetOrAddComponent<BackKeyCover>()->_lastBelow = s_lastRegistration;
}
void BackKeyCover::Put(const Ptr<SceneObject>& view) {
    const auto cover = view ? view->GetComponent<BackKeyCover>() : nullptr;
    if (cover && std::ranges::find(s_covers, cover) == s_covers.end()) s_covers.push_back(cover);
}
void BackKeyCover::OnDestroyed() { std::erase(s_covers, Ptr<BackKeyCover>(this)); }

void BackKeyCover::NoteRegistration(const std::string& cancelId) {
    s_registrations[cancelId] = ++s_lastRegistration;
}
bool BackKeyCover::IsCovered(const std::string& cancelId) {
    std::erase_if(s_covers, [](const auto& cover) { return !cover; });
    const int64_t number = s_registrations[cancelId];
    return std::ranges::any_of(s_covers, [number](const auto& cover) {
        return cover->IsActiveAndEnabled() && number <= cover->_lastBelow;
    });
}

}  // namespace game::ui
