#include "ui/tutorial/TutorialGuideHandler.h"

#include "framework/async/AsyncFlow.h"
#include "ui/tutorial/UILayoutMessageAndTapGuide.h"
#include "ui/tutorial/UIPartsVirtualPadTutorialTapIcon.h"

namespace game::ui {

TutorialGuideHandler::TutorialGuideHandler(std::function<void()> remove, Ptr<UILayoutCmnGuide> guide,
                                           Ptr<UILayoutMessageAndTapGuide> messageAndTapGuide)
    : _remove(std::move(remove)),
      _guide(std::move(guide)),
      _messageAndTapGuide(std::move(messageAndTapGuide)) {}

void TutorialGuideHandler::UpdateOffset(const Vector3& offset) {
    if (_guide) _guide->UpdateOffset(offset);
}
void TutorialGuideHandler::SetVisible(bool visible) {
    if (_guide) _guide->SetAlpha(visible ? 1 : 0);
}
void TutorialGuideHandler::SetParent(const Ptr<SceneObject>& parent) {
    if (_guide) _guide->GetSceneObject()->SetParent(parent);
}
void TutorialGuideHandler::SetAsFirstSibling() {
    if (_guide) _guide->GetSceneObject()->SetAsFirstSibling();
}
void TutorialGuideHandler::SetMessage(std::string_view text) {
    if (_messageAndTapGuide) _messageAndTapGuide->SetMessage(text);
    if (_guide) _guide->SetMessage(text);
}

void TutorialGuideHandler::SetSiblingIndex(int index) {
    if (const auto area = TapArea()) area->GetSceneObject()->SetSiblingIndex(index);
}
void TutorialGuideHandler::ResizeTapArea(const Rectangle& target) {
    if (const auto area = TapArea()) area->SetSizeDelta(target.SizeDelta());
}
void TutorialGuideHandler::ChangeTapAreaPosition(Vector2 screenPosition) {
    const auto area = TapArea();
    const auto around = area ? area->ParentRectangle() : nullptr;
    const auto point = around ? around->ScreenToLocalPoint(screenPosition, nullptr) : std::nullopt;
    if (point) area->SetLocalPosition({point->x, point->y, 0});
}

void TutorialGuideHandler::Dispose() {
    if (const auto remove = std::exchange(_remove, nullptr)) remove();
}

TutorialMessageAndTapGuidHandler::TutorialMessageAndTapGuidHandler(std::function<void()> remove,
                                                                   Ptr<UILayoutMessageAndTapGuide> guide)
    : TutorialGuideHandler(std::move(remove), guide->Message()), _guide(guide) {}
void TutorialMessageAndTapGuidHandler::ResetTapSetAnimationLoop() {
    if (_guide) _guide->ResetTapSetAnimationLoop();
}
void TutorialMessageAndTapGuidHandler::SetTapSetIconOffset(const Vector3& offset) {
    if (_guide) _guide->SetTapSetIconOffset(offset);
}
void TutorialMessageAndTapGuidHandler::Hide() {
    if (_guide) _guide->GetSceneObject()->SetActive(false);
}

VirtualPadTutorialGuideHandler::VirtualPadTutorialGuideHandler(std::function<void()> remove,
                                                               Ptr<UILayoutCmnGuide> guide)
    : TutorialGuideHandler(std::move(remove), guide),
      _tapIcon(guide->GetComponent<UIPartsVirtualPadTutorialTapIcon>()) {}
void VirtualPadTutorialGuideHandler::ResetTapSetAnimationLoop() {
    if (_tapIcon) _tapIcon->ResetTapSetAnimationLoop();
}
void VirtualPadTutorialGuideHandler::PlayBlinking() {
    if (_tapIcon) _tapIcon->PlayBlinking();
}
void VirtualPadTutorialGuideHandler::PlayFadeOut() {
    if (_tapIcon) AsyncFlow::Run(_tapIcon->PlayFadeOut());
}

}  // namespace game::ui
