#include "ui/viewkit/BackKeyButton.h"

#include <algorithm>

#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<BackKeyButton> s_backKeyButton;

static std::vector<Ptr<BackKeyButton>> s_seen;

void BackKeyButton::AddTo(const Ptr<Button>& button) {
    button->GetSceneObject()->GetOrAddComponent<BackKeyButton>();
}
void BackKeyButton::OnEnabled() { s_seen.push_back(Ptr<BackKeyButton>(this)); }
void BackKeyButton::OnDisabled() { std::erase(s_seen, Ptr<BackKeyButton>(this)); }

bool BackKeyButton::Tap() {
    std::erase_if(s_seen, [](const auto& each) { return !each; });
    if (s_seen.empty()) return false;
    s_seen.back()->GetComponent<Button>()->Click();
    return true;
}

}  // namespace game::ui
