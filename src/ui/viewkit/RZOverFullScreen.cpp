/*
 * Shows a controller in a hosting window over the presented screen, or as a popover beside a
 * source view. Present creates the hosting controller, chooses its template, attaches the window
 * and only then hands over the controller. The inherited PresentChildController does the showing
 * and calls PlaceHosted on the way, where the popover finds its position.
 */
#include "ui/viewkit/RZOverFullScreen.h"

#include "platform/camera/Camera.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

Task<> RZUIOverFullScreenPresentationController::Present(bool animated) {
    const auto hosting = New<RZUIModalItemHostingController>();
    hosting->TransitionDelegate = Ref<RZUIPresentationController>::Share(this);
    // Replaces the name given by the constructor, and has to come before AttachTo, which asks for
    // the window.
    if (!RZUIViewController::DefaultModalWindow.empty())
        hosting->SetTemplateName(RZUIViewController::DefaultModalWindow);
    hosting->AttachTo(*presentedViewController);
    co_await hosting->SetViewController(std::exchange(presentingViewController, nullptr), animated);
}

void RZUIModalItemHostingController::AttachTo(RZUIViewController& origin) {
    const auto window = ActualView();
    window->SetRootViewController(Ref<RZUIModalItemHostingController>::Share(this));
    window->SetParentAsLastSiblingAndFit(*origin.View());
}

Task<> RZUIModalItemHostingController::SetViewController(Ref<RZUIViewController> contentsViewController,
                                                         bool animated) {
    const auto window = ActualView();
    if (TransitionDelegate) TransitionDelegate->PresentationTransitionWillBegin();
    co_await PresentChildController(contentsViewController, animated);
    window->ThrowIfCancellationRequested();
}

Task<> RZUIModalItemHostingController::DismissChildController(Ref<RZUIViewController> controller,
                                                              bool animated,
                                                              CancellationToken cancellationToken) {
    if (TransitionDelegate) TransitionDelegate->DismissalTransitionWillBegin();
    // The base dissolves the container inside the window, so the window can be unloaded only after
    // this.
    co_await RZUICanvasController::DismissChildController(controller, animated, cancellationToken);
    UnloadView();  // its window is of no more use
}

// Popover

Task<> RZUIPopOverPresentationController::Present(bool animated) {
    const auto hosting = New<RZUIPopoverItemHostingController>();
    hosting->TransitionDelegate = Ref<RZUIPresentationController>::Share(this);
    if (!RZUIViewController::DefaultPopoverWindow.empty())
        hosting->SetTemplateName(RZUIViewController::DefaultPopoverWindow);
    // Copied before the exchange below empties the member, and before SetViewController, during
    // which PlaceHosted reads it.
    hosting->PresentationPopoverInfomation = presentingViewController->PopoverInfomation;
    hosting->AttachTo(*presentedViewController);
    co_await hosting->SetViewController(std::exchange(presentingViewController, nullptr), animated);
}

static Ptr<Camera> CameraOf(const Rectangle& rectangle) {
    const auto canvas = rectangle.GetRootCanvas();
    return canvas ? canvas->GetCamera() : nullptr;
}
// Without a camera the world coordinates are taken as screen coordinates.
static Vector2 ScreenPoint(const Vector3& world, const Ptr<Camera>& camera) {
    const Vector3 point = camera ? camera->WorldToScreenPoint(world) : world;
    return {point.x, point.y};
}
static float HalfHeight(const Rectangle& rectangle, const Ptr<Camera>& camera) {
    const auto corners = rectangle.WorldCorners();
    return std::abs(ScreenPoint(corners[1], camera).y - ScreenPoint(corners[0], camera).y) * 0.5f;
}

// Works in screen coordinates, because the source and the window may be drawn by different
// cameras. Without a source the view stays where it is.
void RZUIPopoverItemHostingController::PlaceHosted(RZUIView& view) {
    const auto source = PresentationPopoverInfomation.SourceView;
    if (!source) return;
    const auto window = ActualView()->LayoutRect();
    const auto content = view.LayoutRect();
    const auto sourceCamera = CameraOf(*source);
    const auto windowCamera = CameraOf(*window);

    const Vector2 anchor = ScreenPoint(source->Position(), sourceCamera);
    // Half of both heights makes the edges touch when both positions are centres: a source 100
    // high at y 300 and a content 200 high give 50 + 100, so the content goes to y 450, or to y
    // 150 below.
    const Vector2 way{0, HalfHeight(*source, sourceCamera) + HalfHeight(*content, windowCamera)};
    const auto placeAt = [&](Vector2 screen) {
        content->SetPosition(source->ScreenToWorldPoint(screen, windowCamera).value_or(Vector3::Zero));
    };
    placeAt(anchor + way);
    // The check needs the corners after the first placing. The place below is taken without
    // another check.
    if (!RZRectHelper::IsInScreen(window->WorldCorners(), content->WorldCorners())) placeAt(anchor - way);
}

}  // namespace game::ui
