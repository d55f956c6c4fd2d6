/*
 * Writes the texts of a picture book entry and loads the icon of its area. Setup sets the flavour
 * text and hands the rest to SetHabit, which can also be called alone. The texts are set by the
 * time a call returns, while the icon follows later from a task of its own.
 */
#include "ui/widgets/UIPictureBookVignetteDetail.h"

#include <ranges>

#include "data/view/UIUtility.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"

namespace game::ui {

static const Template<UIPictureBookVignetteDetail> s_vignetteDetail{
    "Prefabs/UI/Common/UI_Parts_PictureBookVignetteDetail"};

void UIPictureBookVignetteDetail::Setup(std::string_view flavorText, std::string_view habitText,
                                        std::string_view discoveredAreaText, const std::string& habitIconId) {
    data::UIUtility::SetText(_characterFlavorText, flavorText);
    // Has to follow the text, since the fitted sizes depend on it.
    ForceLayoutFromContentSizeFitter(_characterFlavorText->GetSceneObject());
    SetHabit(habitText, habitIconId, discoveredAreaText);
}

void UIPictureBookVignetteDetail::SetHabit(std::string_view habitText, const std::string& habitIconId,
                                           std::string_view discoveredAreaText) {
    data::UIUtility::SetText(_characterHabit, habitText);
    SetCapturedAreaIcon(habitIconId);
    SetDiscoveredAreaText(discoveredAreaText);
}
void UIPictureBookVignetteDetail::SetDiscoveredAreaText(std::string_view text) {
    data::UIUtility::SetText(_characterDiscoveredAreaText, text);
}

void UIPictureBookVignetteDetail::SetCapturedAreaIcon(const std::string& iconId) {
    AsyncFlow::Run(LoadAreaIcon(iconId));
}
// Takes the id by value, because the task can outlive the caller's string.
Task<> UIPictureBookVignetteDetail::LoadAreaIcon(std::string iconId) {
    _areaIcon->GetSceneObject()->SetActive(false);
    const auto address = iconId.empty() ? std::string() : UIResources::IconHelper::GetAreaIconSPath(iconId);
    const bool isThere = co_await _picture.Load(_areaIcon, address, GetCancellationToken());
    // The load decides whether the icon is seen; without a picture it stays hidden.
    _areaIcon->GetSceneObject()->SetActive(isThere);
}

void UIPictureBookVignetteDetail::ForceLayoutFromContentSizeFitter(const Ptr<SceneObject>& start) {
    std::vector<Ptr<Rectangle>> fitted;
    // Goes from the start up to the root and collects the innermost first. With fitters on A and
    // on its grandparent C, the list is A, C, and the loop below rebuilds C and then A.
    for (Ptr<SceneObject> object = start; object; object = object->Parent()) {
        if (object->GetComponent<ContentSizeFitter>()) fitted.push_back(RectangleOf(*object));
    }
    for (const auto& area : fitted | std::views::reverse) Layout::RebuildNow(*area);
}

void UIPictureBookVignetteDetail::Dispose() { _picture.Clear(_areaIcon); }
void UIPictureBookVignetteDetail::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    Dispose();
}

}  // namespace game::ui
