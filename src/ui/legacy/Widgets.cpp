/*
 * Gives small template parts their behaviour: fitting a rectangle to the safe area, playing a
 * clip, turning a waiting indicator, adding alert buttons, filling containers and sizing a frame
 * like a device. The templates bring the references and settings, and component hooks such as
 * creation, enabling and update start the work. A playing clip is advanced by a step of the frame
 * loop, while OnUpdate watches for its end.
 */
#include "ui/legacy/Widgets.h"

#include "platform/content/DataAsset.h"
#include "platform/log/Log.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace game::ui::legacy {

static const ComponentType<SafeAreaLayout> s_safeAreaType;
static const ComponentType<UIAnimation> s_animationType;
static const ComponentType<UIActivityIndicatorView> s_activityType;
static const ComponentType<UIAlertView> s_alertType;
static const ComponentType<UIComponent> s_componentType;
static const ComponentType<UIContainerView> s_containerType;
static const ComponentType<UIActivityIndicatorContainerView> s_activityContainerType;
static const ComponentType<UIStoryBoardContainer> s_storyBoardType;

float UIActualScreen::width() const { return Screen::Size().x; }
float UIActualScreen::height() const { return Screen::Size().y; }
Rect SafeAreaResolver::GetSafeArea() const { return Screen::SafeArea(); }

void SafeAreaLayout::UpdateSafeArea() {
    const Rect area = _resolver->GetSafeArea();
    const Vector2 screen(_screen->width(), _screen->height());
    // Remembered first: what follows changes the size, which comes back here.
    if (std::exchange(_appliedSafeArea, area) == area && std::exchange(_lastScreenSize, screen) == screen)
        return;
    // When the area differs, && skips the exchange of the size above. Without this line a size
    // that changed along with the area would stay outdated, and the next call would do everything
    // again.
    _lastScreenSize = screen;
    const auto rectangle = RectangleOf(*this);
    rectangle->SetLocalScale(Vector3::One);
    rectangle->SetLocalRotation({});
    rectangle->SetPivot({0.5f, 0.5f});
    // Anchors are fractions of the parent, hence the need for one as large as the screen. With a
    // height of 2000, an area from 100 to 1900 gives 0.05 and 0.95, and zero offsets then put the
    // edges exactly there.
    rectangle->SetAnchors({area.x / screen.x, area.y / screen.y},
                          {area.Max().x / screen.x, area.Max().y / screen.y});
    rectangle->SetOffsets({}, {});
}

void UIAnimation::SetAnimationClip(Ref<AnimationClip> clip) {
    // A running step would otherwise go on with the new clip, which may be none. OnDone isn't
    // called here, and Play has to start the new clip.
    Halt();
    _time = 0;
    _clip = std::move(clip);
    _binding = _clip ? ClipBinding(*_clip, *GetSceneObject()) : ClipBinding();
}

void UIAnimation::OnEnabled() {
    const auto animator = GetComponent<Animator>();
    if (animator && animator->Controller()) {
        Log::Warning("AnimatorController already exists. Delete AnimatorController on Animator component.");
        animator->SetController(nullptr);
    }
    // A clip that was set before enabling wins over the address.
    if (!_clip && !_clipAddress->empty()) {
        const auto clip = ReadAsset(Value(_clipAddress.Get()), TypeOf<AnimationClip>());
        SetAnimationClip(Ref<AnimationClip>::Share(Cast<AnimationClip>(clip)));
    }
    if (_playAutomatically) Play();
}

void UIAnimation::Play() {
    if (!_clip) return;
    // A looping clip goes on from the time where it was stopped.
    if (!_clip->IsLooping()) _time = 0;
    // Playing again during playback adds no second step, which would double the speed, but OnPlay
    // is still called.
    if (!IsPlaying()) {
        _step = _animatePhysics
                    ? FrameLoop::AddStep(LoopTiming::FixedUpdate, 0, [this] { Advance(Time::FixedDelta()); })
                    : FrameLoop::AddStep(LoopTiming::PreLateUpdate, 0, [this] { Advance(Time::Delta()); });
    }
    if (OnPlay) OnPlay();
}

void UIAnimation::Advance(float seconds) {
    _time += seconds;
    _binding.Apply(_clip->TimeOf(_time));
}

void UIAnimation::Halt() {
    // Zero means that no step is registered, and IsPlaying relies on it. The step captures this,
    // so the destructor comes here as well.
    if (_step != 0) FrameLoop::RemoveStep(std::exchange(_step, 0));
}

void UIAnimation::Stop() {
    if (!IsPlaying()) return;
    Halt();
    // Playback has already ended for IsPlaying, so the callback can start it anew.
    if (OnDone) OnDone();
}

void UIAnimation::OnUpdate() {
    if (IsPlaying() && !_clip->IsLooping() && _time >= _clip->Length()) Stop();
}

void UIActivityIndicatorView::OnCreated() {
    UIView::OnCreated();
    SetAnimating(false);
}

void UIActivityIndicatorView::SetAnimating(bool isAnimating) {
    // Starting shows the indicator in either case. Stopping hides it only if HidesWhenStopped says
    // so; otherwise it stays visible but still, because a disabled component gets no updates.
    if (isAnimating || HidesWhenStopped()) _indicator->GetSceneObject()->SetActive(isAnimating);
    SetEnabled(isAnimating);
}

void UIActivityIndicatorView::OnUpdate() { _indicator->Rotate({0, 0, -180 * Time::Delta()}); }

void UIAlertView::OnCreated() {
    UIView::OnCreated();
    for (const auto* original :
         {&_defaultButtonTemplate, &_cancelButtonTemplate, &_destructiveButtonTemplate})
        (*original)->GetSceneObject()->SetActive(false);
}

Event<>& UIAlertView::AddActionButton(const std::string& title, UIAlertActionStyle style) {
    const Ptr<UITitledButton> original =
        style == UIAlertActionStyle::Destructive ? Ptr<UITitledButton>(_destructiveButtonTemplate)
        : style == UIAlertActionStyle::Cancel    ? Ptr<UITitledButton>(_cancelButtonTemplate)
                                                 : Ptr<UITitledButton>(_defaultButtonTemplate);
    const auto button = Clone(*original->GetSceneObject(), _actionsLayout)->GetComponent<UITitledButton>();
    button->SetTitle(title);
    // The originals were switched off in OnCreated, so a copy is switched on once it has its
    // title.
    button->GetSceneObject()->SetActive(true);
    return button->Clicked();
}

Ptr<SceneObject> UIContainerViewBase::Content() {
    if (_contentInstance) return _contentInstance;
    const auto original = LoadViewTemplate();
    // Nothing is remembered in this case, so the next call asks for a template again.
    if (!original) return nullptr;
    _contentInstance = Clone(*original, GetSceneObject());
    _contentInstance->SetActive(true);
    if (_contentFit) RectangleOf(*_contentInstance)->Stretch();
    return _contentInstance;
}

Vector2 UIStoryBoardContainer::GetFixSize(StoryBoardAspect aspect) {
    switch (aspect) {
        case StoryBoardAspect::Fix640x1136:
            return {640, 1136};
        case StoryBoardAspect::Fix640x960:
            return {640, 960};
        case StoryBoardAspect::Fix768x1024:
            return {768, 1024};
        case StoryBoardAspect::Fix1136x640:
            return {1136, 640};
        case StoryBoardAspect::Fix960x640:
            return {960, 640};
        case StoryBoardAspect::Fix1024x768:
            return {1024, 768};
        case StoryBoardAspect::InheritParent:
            break;
    }
    return Screen::Size();
}

void UIStoryBoardContainer::OnUpdate() {
    const auto rectangle = RectangleOf(*this);
    // This overwrites the aspect for good: should the parent go away later, the part follows its
    // own anchors.
    if (_parent) _aspect = StoryBoardAspect::InheritParent;
    if (!_parent && _aspect == StoryBoardAspect::InheritParent) {
        rectangle->SetAnchors(_anchorMin, _anchorMax);
        rectangle->SetSizeDelta({});
        return;
    }
    rectangle->SetAnchors(_childAnchorMin, _childAnchorMax);
    // The size delta equals the size as long as both child anchors coincide, as they do by default
    // at 0.5. Fix640x960 without a parent then gives 640 by 960, whatever lies around it.
    rectangle->SetSizeDelta(_parent ? RectangleOf(*_parent)->Size() : GetFixSize(_aspect));
}

}  // namespace game::ui::legacy
