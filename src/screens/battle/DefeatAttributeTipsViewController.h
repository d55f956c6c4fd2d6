/*
 * Declares a modal hint with a picture, two texts and two buttons, and the controller that turns
 * the tapped button into a bool. The layout only forwards taps through the actions given to Setup;
 * the controller keeps the result until its view has unloaded.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"

namespace platform {
class Label;
}
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class UIButton;
class UIPartsCommonBanner;
}  // namespace game::ui

namespace game::screens {

class UILayoutDefeatAttributeTips final : public CancellationComponent {
public:
    using Action = std::function<void()>;

    void Setup(Action onClose, Action onTransition);
    void SetImage(const std::string& path, const Ptr<assets::IBannerSource>& bannerSource);

private:
    Serialized<ui::UIPartsCommonBanner> _image{"image"};
    Serialized<ui::UIButton> _closeButton{"closeButton"}, _transitionButton{"transitionButton"};
    Serialized<Label> _text{"text"}, _title{"title"};
};

// Explains the elements, and leads to the formation.
class DefeatAttributeTipsViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    Task<bool> WaitSelectAndUnLoad();  // true: to the formation

protected:
    Task<> ViewDidLoad() override;

private:
    // Both buttons end here; the flag is what WaitSelectAndUnLoad returns.
    void Leave(bool isTransition);

    Inject<assets::IBannerSource> _bannerSource;
    // Stays false when the view unloads without a tap on the transition button.
    bool _isTransition = false;
};

}  // namespace game::screens
