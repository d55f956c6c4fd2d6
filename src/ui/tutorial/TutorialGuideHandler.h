#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "ui/tutorial/UILayoutCmnGuide.h"

namespace game::ui {

class UILayoutMessageAndTapGuide;
class UIPartsVirtualPadTutorialTapIcon;

// A guide on the screen. It stays until it is disposed, also when nobody holds this any more. Once its canvas
// has gone, nothing here does anything.
class TutorialGuideHandler : public IAutoReleaseObject {
public:
    TutorialGuideHandler(std::function<void()> remove, Ptr<UILayoutCmnGuide> guide,
                         Ptr<UILayoutMessageAndTapGuide> messageAndTapGuide = nullptr);

    void UpdateOffset(const Vector3& offset);  // over the target where it is now
    void SetVisible(bool visible);             // only the look: touches stay as they are
    void SetParent(const Ptr<SceneObject>& parent);
    void SetAsFirstSibling();
    void SetMessage(std::string_view text);

    Ptr<Rectangle> TapArea() const { return _guide ? _guide->TapArea() : nullptr; }  // what is tapped of it
    void SetSiblingIndex(int index);
    void ResizeTapArea(const Rectangle& target);
    void ChangeTapAreaPosition(Vector2 screenPosition);

    void Dispose() override;

private:
    std::function<void()> _remove;
    Ptr<UILayoutCmnGuide> _guide;
    Ptr<UILayoutMessageAndTapGuide> _messageAndTapGuide;
};
using TutorialGuideHandlerRef = std::shared_ptr<TutorialGuideHandler>;

// Of a guide whose hand came after its message.
class TutorialMessageAndTapGuidHandler final : public TutorialGuideHandler {
public:
    TutorialMessageAndTapGuidHandler(std::function<void()> remove, Ptr<UILayoutMessageAndTapGuide> guide);
    void ResetTapSetAnimationLoop();
    void SetTapSetIconOffset(const Vector3& offset);
    void Hide();  // at once

private:
    Ptr<UILayoutMessageAndTapGuide> _guide;
};

class VirtualPadTutorialGuideHandler final : public TutorialGuideHandler {
public:
    VirtualPadTutorialGuideHandler(std::function<void()> remove, Ptr<UILayoutCmnGuide> guide);
    void ResetTapSetAnimationLoop();
    void PlayBlinking();
    void PlayFadeOut();

private:
    Ptr<UIPartsVirtualPadTutorialTapIcon> _tapIcon;
};

}  // namespace game::ui
