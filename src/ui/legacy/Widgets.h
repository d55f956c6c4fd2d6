#pragma once

#include "platform/animation/Animator.h"
#include "platform/object/Implements.h"
#include "ui/legacy/UITitledButton.h"
#include "ui/legacy/UIView.h"
#include "ui/viewkit/RZUIViewBundle.h"
#include "ui/viewkit/UICanvasProvisioner.h"

// Small parts that view templates are put together from.
namespace game::ui::legacy {

using ui::UICanvasProfile, ui::UICanvasProvisioner;

struct IUIScreen {
    virtual ~IUIScreen() = default;
    virtual float width() const = 0;  // in pixels
    virtual float height() const = 0;
};
struct ISafeAreaResolver {
    virtual ~ISafeAreaResolver() = default;
    virtual Rect GetSafeArea() const = 0;
};
// Those of the device.
class UIActualScreen final : public Object, public Implements<IUIScreen> {
public:
    float width() const override;
    float height() const override;
};
class SafeAreaResolver final : public Object, public Implements<ISafeAreaResolver> {
public:
    Rect GetSafeArea() const override;
};

// Keeps its rectangle, below one of the whole screen, free of notches and round corners.
class SafeAreaLayout final : public UIComponent {
public:
    void UpdateSafeArea();
    // In place of the device's, from the next update on.
    void SetResolver(Ref<ISafeAreaResolver> resolver) { _resolver = std::move(resolver); }
    void SetScreen(Ref<IUIScreen> screen) { _screen = std::move(screen); }

protected:
    void OnCreated() override { UpdateSafeArea(); }
    void OnStarted() override { UpdateSafeArea(); }
    void OnResized() override { UpdateSafeArea(); }

private:
    Ref<ISafeAreaResolver> _resolver = New<SafeAreaResolver>();
    Ref<IUIScreen> _screen = New<UIActualScreen>();
    Rect _appliedSafeArea;
    Vector2 _lastScreenSize;
};

// Plays one clip on its object, without a controller.
class UIAnimation final : public Component {
public:
    ~UIAnimation() override { Halt(); }

    std::function<void()> OnPlay, OnDone;
    void SetAnimationClip(Ref<AnimationClip> clip);
    bool IsPlaying() const { return _step != 0; }
    void Play();  // one that doesn't loop from its start
    void Stop();

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    void Advance(float seconds);
    void Halt();

    Serialized<std::string> _clipAddress{"animationClip"};
    Serialized<bool> _animatePhysics{"animatePhysics"};  // in step with physics instead of every frame
    Serialized<bool> _playAutomatically{"playAutomatically"};
    Ref<AnimationClip> _clip;
    ClipBinding _binding;
    float _time = 0;
    int _step = 0;  // of the frame loop
};

// Something turns while the player has to wait.
class UIActivityIndicatorView : public UIView {
public:
    virtual bool HidesWhenStopped() const { return _hidesWhenStopped; }
    virtual void SetHidesWhenStopped(bool hides) { _hidesWhenStopped = hides; }
    virtual bool IsAnimating() const { return IsEnabled(); }
    virtual void SetAnimating(bool isAnimating);
    virtual void StartAnimating() { SetAnimating(true); }
    virtual void StopAnimating() { SetAnimating(false); }

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Serialized<Transform> _indicator{"indicator"};
    bool _hidesWhenStopped = true;
};

enum class UIAlertActionStyle { Default = 0, Cancel = 1, Destructive = 2 };

class UIAlertView final : public UIView {
public:
    Ptr<Label> TitleText() const { return _titleText; }
    Ptr<Label> MessageText() const { return _messageText; }
    Event<>& AddActionButton(const std::string& title, UIAlertActionStyle style);  // its taps

protected:
    void OnCreated() override;

private:
    Serialized<Label> _titleText{"titleText"}, _messageText{"messageText"};
    Serialized<SceneObject> _actionsLayout{"actionsLayout"};
    Serialized<UITitledButton> _defaultButtonTemplate{"defaultButtonTemplete"};
    Serialized<UITitledButton> _cancelButtonTemplate{"cancelButtonTemplete"};
    Serialized<UITitledButton> _destructiveButtonTemplate{"destructiveButtonTemplete"};
};

// Holds a copy of a template, made when it is first needed.
class UIContainerViewBase : public UIComponent {
public:
    Ptr<SceneObject> Content();  // none without a template
    template <class T>
    Ptr<T> Content() {
        const auto content = Content();
        return content ? content->GetComponent<T>() : nullptr;
    }

protected:
    void OnCreated() override { Content(); }
    virtual Ptr<SceneObject> LoadViewTemplate() = 0;

private:
    Serialized<bool> _contentFit{"contentFit"};  // over the whole container
    Ptr<SceneObject> _contentInstance;
};
class UIContainerView final : public UIContainerViewBase {
protected:
    Ptr<SceneObject> LoadViewTemplate() override { return _content ? _content->GetSceneObject() : nullptr; }

private:
    Serialized<UIComponent> _content{"content", Optional};
};
class UIActivityIndicatorContainerView final : public UIContainerViewBase {
protected:
    Ptr<SceneObject> LoadViewTemplate() override {
        return RZUIViewBundle::Main().FindView("UIActivityIndicatorView");
    }
};

ENUM(StoryBoardAspect, InheritParent = 0, Fix640x1136 = 1, Fix640x960 = 2, Fix768x1024 = 3, Fix1136x640 = 4,
     Fix960x640 = 5, Fix1024x768 = 6);

// Has the size of a device, of another part, or of what lies around it.
class UIStoryBoardContainer final : public Component {
public:
    static Vector2 GetFixSize(StoryBoardAspect aspect);  // the screen's for others

protected:
    void OnUpdate() override;

private:
    Serialized<Vector2> _anchorMin{"AnchorMin"}, _anchorMax{"AnchorMax", Vector2::One};
    Serialized<Vector2> _childAnchorMin{"ChildAnchorMin", Vector2{0.5f, 0.5f}};
    Serialized<Vector2> _childAnchorMax{"ChildAnchorMax", Vector2{0.5f, 0.5f}};
    Serialized<UIComponent> _parent{"parent", Optional};
    Serialized<StoryBoardAspect> _aspect{"aspect"};
};

}  // namespace game::ui::legacy
