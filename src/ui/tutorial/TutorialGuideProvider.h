#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/tutorial/TutorialGuideHandler.h"
#include "ui/tutorial/TutorialTapInterrupter.h"

namespace game::ui {

class RZUICanvas;

// What a guide points at.
struct GuideAim {
    Ptr<Rectangle> UIParts;         // else the middle of the canvas
    Vector3 Offset;                 // from there
    Ptr<platform::Canvas> Canvas;   // that the guide lies on; else the system canvas
    std::function<void()> OnClick;  // without it, touches go through the guide
};

// Shows guides by the address of their template. Each gives none when the template isn't of its kind; a
// template that can't be had and a cancellation throw.
struct IGuideIconProvider {
    virtual ~IGuideIconProvider() = default;
    virtual Task<TutorialGuideHandlerRef> Appear(std::string address, GuideAim aim = {},
                                                 CancellationToken token = {}) = 0;
    virtual Task<std::shared_ptr<VirtualPadTutorialGuideHandler>> AppearVirtualPadIcon(
        std::string address, GuideAim aim = {}, CancellationToken token = {}) = 0;
    // The hand follows when the message has been there for the time of the master constant; until then
    // nothing can be tapped.
    virtual Task<std::shared_ptr<TutorialMessageAndTapGuidHandler>> AppearAfterMessage(
        std::string address, GuideAim aim = {},
        std::string mstConstKey = ITutorialTapInterrupter::DefaultDuration, CancellationToken token = {}) = 0;
    virtual Task<TutorialGuideHandlerRef> AppearWithMessage(std::string address, std::string message,
                                                            GuideAim aim = {},
                                                            CancellationToken token = {}) = 0;
};

// Catches every touch on the parent, or on the system canvas, until the handle ends.
struct ITapEventProvider {
    virtual ~ITapEventProvider() = default;
    [[nodiscard]] virtual AutoReleaseHandle CreateTapEvent(std::function<void()> action,
                                                           Ptr<SceneObject> parentTransform = nullptr) = 0;
};

class TutorialGuideProvider final : public Object, public Implements<IGuideIconProvider, ITapEventProvider> {
public:
    Task<TutorialGuideHandlerRef> Appear(std::string address, GuideAim aim, CancellationToken token) override;
    Task<std::shared_ptr<VirtualPadTutorialGuideHandler>> AppearVirtualPadIcon(
        std::string address, GuideAim aim, CancellationToken token) override;
    Task<std::shared_ptr<TutorialMessageAndTapGuidHandler>> AppearAfterMessage(
        std::string address, GuideAim aim, std::string mstConstKey, CancellationToken token) override;
    Task<TutorialGuideHandlerRef> AppearWithMessage(std::string address, std::string message, GuideAim aim,
                                                    CancellationToken token) override;
    AutoReleaseHandle CreateTapEvent(std::function<void()> action, Ptr<SceneObject> parentTransform) override;

    Inject<ITutorialTapInterrupter> TutorialTapInterrupter;

private:
    template <class Handler>
    Task<std::shared_ptr<Handler>> AppearWith(std::string address, GuideAim aim, CancellationToken token);
    void Complete(GuideAim& aim) const;  // with what it leaves open

    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::ui
