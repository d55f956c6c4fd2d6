#include "ui/tutorial/TutorialGuideProvider.h"

#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/widget/Button.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/MainThreadRelease.h"
#include "ui/tutorial/UILayoutMessageAndTapGuide.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

// Whatever comes of the animation, the guide goes.
static Task<> Leave(Ptr<Component> layout, CancellationTokenSource source,
                    std::function<Task<>()> disappear) {
    if (layout) co_await wait::Outcome(disappear());
    if (layout) Destroy(layout->GetSceneObject());
    source.Cancel();
    source.Dispose();
}
static std::function<void()> Removal(Ptr<Component> layout, CancellationTokenSource source,
                                     std::function<Task<>()> disappear) {
    return [layout, source, disappear] {
        RunOnMainThread([=] { AsyncFlow::Run(Leave(layout, source, disappear)); });
    };
}

static void Announce(UILayoutCmnGuide& guide, const GuideAim& aim) {
    PlaySystemSe("sys_pop_open");
    aim.OnClick ? void(guide.OnClick = aim.OnClick) : guide.LetTouchesThrough();
}

void TutorialGuideProvider::Complete(GuideAim& aim) const {
    if (!aim.Canvas) aim.Canvas = _systemCanvas->GetCanvas();
    if (!aim.UIParts) aim.UIParts = aim.Canvas->GetRectangle();
}

template <class Handler>
Task<std::shared_ptr<Handler>> TutorialGuideProvider::AppearWith(std::string address, GuideAim aim,
                                                                 CancellationToken token) {
    Complete(aim);
    const auto source = CancellationTokenSource::Linked(token, {});
    const auto guide =
        co_await UILayoutCmnGuide::Create(aim.UIParts, aim.Offset, address, aim.Canvas, source.Token());
    if (!guide) co_return nullptr;
    Announce(*guide, aim);
    AsyncFlow::Run(guide->Appear(source.Token()));
    co_return std::make_shared<Handler>(
        Removal(guide, source, [guide, source] { return guide->Disappear(source.Token()); }), guide);
}

Task<TutorialGuideHandlerRef> TutorialGuideProvider::Appear(std::string address, GuideAim aim,
                                                            CancellationToken token) {
    return AppearWith<TutorialGuideHandler>(std::move(address), std::move(aim), std::move(token));
}
Task<std::shared_ptr<VirtualPadTutorialGuideHandler>> TutorialGuideProvider::AppearVirtualPadIcon(
    std::string address, GuideAim aim, CancellationToken token) {
    return AppearWith<VirtualPadTutorialGuideHandler>(std::move(address), std::move(aim), std::move(token));
}

Task<std::shared_ptr<TutorialMessageAndTapGuidHandler>> TutorialGuideProvider::AppearAfterMessage(
    std::string address, GuideAim aim, std::string mstConstKey, CancellationToken token) {
    Complete(aim);
    const auto source = CancellationTokenSource::Linked(token, {});
    const auto guide = co_await UILayoutMessageAndTapGuide::Create(aim.UIParts, aim.Offset, address,
                                                                   aim.Canvas, source.Token());
    if (!guide) co_return nullptr;
    Announce(*guide->Message(), aim);
    AsyncFlow::Run(guide->AppearMessage(source.Token()));
    const auto removal =
        Removal(guide, source, [guide, source] { return guide->DisappearAll(source.Token()); });

    const auto failure = co_await wait::Outcome(TutorialTapInterrupter->Interrupt(token, mstConstKey));
    if (failure) {  // nobody gets a handle to remove it with
        removal();
        std::rethrow_exception(failure);
    }
    if (guide) AsyncFlow::Run(guide->AppearTapSet(token));
    co_return guide ? std::make_shared<TutorialMessageAndTapGuidHandler>(removal, guide) : nullptr;
}

Task<TutorialGuideHandlerRef> TutorialGuideProvider::AppearWithMessage(std::string address,
                                                                       std::string message, GuideAim aim,
                                                                       CancellationToken token) {
    Complete(aim);
    const auto source = CancellationTokenSource::Linked(token, {});
    const auto guide = co_await UILayoutMessageAndTapGuide::Create(aim.UIParts, aim.Offset, address,
                                                                   aim.Canvas, source.Token());
    if (!guide) co_return nullptr;
    guide->SetMessage(message);
    const auto pointer = guide->Message();
    Announce(*pointer, aim);
    AsyncFlow::Run(pointer->Appear(source.Token()));
    co_return std::make_shared<TutorialGuideHandler>(
        Removal(guide, source, [pointer, source] { return pointer->Disappear(source.Token()); }), pointer,
        guide);
}

AutoReleaseHandle TutorialGuideProvider::CreateTapEvent(std::function<void()> action,
                                                        Ptr<SceneObject> parentTransform) {
    const auto object =
        SceneObject::Create("GuideTapEventButton",
                            parentTransform ? parentTransform : _systemCanvas->GetCanvas()->GetSceneObject());
    RectangleOf(*object)->Stretch();
    object->AddComponent<Image>()->SetColor(Color::Black.WithAlpha(0));
    const auto button = object->AddComponent<Button>();
    if (action) button->Clicked().Subscribe(std::move(action));
    return OnMainThreadRelease([object] {
        if (object) Destroy(object);
    });
}

}  // namespace game::ui
