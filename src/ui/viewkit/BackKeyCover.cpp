#include "ui/viewkit/BackKeyCover.h"

#include <algorithm>
#include <map>

#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<BackKeyCover> s_backKeyCover;

// Handlers and holds are numbered in the order in which they come.
static int64_t s_lastNumber = 0;
static std::map<std::string, int64_t> s_handlers;
static std::vector<int64_t> s_holds;
static std::vector<Ptr<BackKeyCover>> s_covers;

void BackKeyCover::Prepare(SceneObject& view) {
    view.GetOrAddComponent<BackKeyCover>()->_lastBelow = s_lastNumber;
}
void BackKeyCover::Put(const Ptr<SceneObject>& view) {
    const auto cover = view ? view->GetComponent<BackKeyCover>() : nullptr;
    if (cover && std::ranges::find(s_covers, cover) == s_covers.end()) s_covers.push_back(cover);
}
void BackKeyCover::OnDestroyed() { std::erase(s_covers, Ptr<BackKeyCover>(this)); }

void BackKeyCover::NoteRegistration(const std::string& cancelId) { s_handlers[cancelId] = ++s_lastNumber; }
bool BackKeyCover::IsCovered(const std::string& cancelId) { return IsCovered(s_handlers[cancelId]); }

// The latest one goes first.
void BackKeyCover::NoteHolds(int count) {
    while (static_cast<int>(s_holds.size()) < count) s_holds.push_back(++s_lastNumber);
    s_holds.resize(static_cast<size_t>(count));
}
bool BackKeyCover::IsHeldOff() {
    return std::ranges::any_of(s_holds, [](int64_t hold) { return !IsCovered(hold); });
}

bool BackKeyCover::IsAnyWindowOpen() { return IsCovered(0); }
bool BackKeyCover::IsCovered(int64_t number) {
    std::erase_if(s_covers, [](const auto& cover) { return !cover; });
    return std::ranges::any_of(s_covers, [number](const auto& cover) {
        return cover->IsActiveAndEnabled() && number <= cover->_lastBelow;
    });
}

}  // namespace game::ui
