#include "screens/book/PictureBookVignettes.h"

#include <algorithm>

#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/window/Input.h"

namespace game::screens {

static const ComponentType<UIPartsPictureBookAreaWindow> s_areaWindow;

const PictureBookVignetteViewModel* PictureBookVignetteListViewModel::GetModel(
    const std::string& vignetteId) const {
    const auto model =
        std::ranges::find(VignetteModels, vignetteId, &PictureBookVignetteViewModel::VignetteId);
    return model == VignetteModels.end() ? nullptr : &*model;
}

void UIPartsPictureBookAreaWindow::Setup(const std::string& areaIconId, std::string areaName,
                                         std::string placementName, const Vector3& cellPosition, int index) {
    SetCapturedAreaIcon(areaIconId);
    _areaName->SetText(std::move(areaName));
    _placementName->SetText(std::move(placementName));
    SetAreaWindowPosition(cellPosition);
    SetAreaWindowTale(index, cellPosition.y);
}

void UIPartsPictureBookAreaWindow::SetCapturedAreaIcon(const std::string& iconId) {
    _areaIcon->SetEnabled(false);
    _areaIconPicture
        .Load(_areaIcon, UIResources::IconHelper::GetAreaIconSPath(iconId), GetCancellationToken())
        .Forget();
}

void UIPartsPictureBookAreaWindow::SetAreaWindowPosition(const Vector3& cellPosition) {
    const auto transform = _areaWindow->GetTransform();
    Vector3 position = transform->Position();
    position.y = cellPosition.y > BottomCellPosition ? cellPosition.y - _distanceUnderCell
                                                     : cellPosition.y + _distanceTopCell;
    transform->SetPosition(position);
}

void UIPartsPictureBookAreaWindow::SetAreaWindowTale(int index, float posY) {
    const std::vector<Ptr<SceneObject>>&up = _windowUpTale, &down = _windowDownTale;
    for (const auto* tales : {&up, &down}) {
        for (const auto& tale : *tales) tale->SetActive(false);
    }
    (posY > BottomCellPosition ? up : down).at(index % 4)->SetActive(true);
}

void UIPartsPictureBookAreaWindow::OnUpdate() {
    // A finger presses the mouse, too. The touch that has opened it doesn't close it.
    if (Input::IsMousePressed() && OnTouchScreen) OnTouchScreen();
}

}  // namespace game::screens
