#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {
class Label;
}

namespace game::ui {

class RZViewTransitionTimeLineSchema;
class UIButton;

// Points at a part of the screen, from a canvas above it.
class UILayoutCmnGuide final : public Component {
public:
    // None when the template has no guide.
    static Task<Ptr<UILayoutCmnGuide>> Create(Ptr<Rectangle> uiPartsTransform, Vector3 offset,
                                              std::string resourcePath, Ptr<Canvas> guideCanvas,
                                              CancellationToken token);
    void Setup(const Ptr<Rectangle>& uiPartsTransform, const Vector3& offset);

    // Over the part where it is now; a guide doesn't follow by itself.
    void UpdateOffset(const Vector3& offset);
    // Nothing once the token is cancelled.
    Task<> Appear(CancellationToken token) { return Play(true, std::move(token)); }
    Task<> Disappear(CancellationToken token) { return Play(false, std::move(token)); }
    void SetAlpha(float alpha);
    void SetMessage(std::string_view text);
    void LetTouchesThrough();  // to the screen below
    Ptr<Rectangle> TapArea() const;
    Ptr<Rectangle> Target() const { return _target; }

    std::function<void()> OnClick;

private:
    Task<> Play(bool isAppearing, CancellationToken token);

    Serialized<RZViewTransitionTimeLineSchema> _timeLineSchema{"timeLineSchema", Optional};
    Serialized<UIButton> _button{"button"};
    Serialized<Label> _messageText{"messageText", Optional};
    Ptr<Rectangle> _target;
};

}  // namespace game::ui
