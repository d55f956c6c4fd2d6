#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/widget/Button.h"

namespace game::ui {

class RZUICanvas;

// A button above the tutorial's mask that stands for one below it. Showing and hiding work once each; after
// the copy's canvas has gone, nothing here does anything.
template <class T>
class TutorialButtonHandler final : public IAutoReleaseObject {
public:
    TutorialButtonHandler(Ptr<T> component, Ptr<Button> button)
        : _component(std::move(component)),
          _button(std::move(button)),
          _active(ActivationOf(true)),
          _notActive(ActivationOf(false)) {}

    Ptr<T> Component() const { return _component; }
    void setActive(bool active) { Use(active ? _active : _notActive); }
    void Dispose() override {
        Use(_notActive = ActivationOf(false));
        if (_component) Destroy(_component->GetSceneObject());
    }

private:
    using Action = std::function<void()>;
    Action ActivationOf(bool active) const {
        return [button = _button, active] {
            if (button) button->GetSceneObject()->SetActive(active);
        };
    }
    static void Use(Action& once) {
        if (const auto action = std::exchange(once, nullptr)) action();
    }

    Ptr<T> _component;
    Ptr<Button> _button;
    Action _active, _notActive;
};

// Copies a part of a screen, or only a button, onto a canvas above everything, over the original.
struct ITutorialButtonController {
    virtual ~ITutorialButtonController() = default;

    template <class T, class ButtonGetter>
    std::shared_ptr<TutorialButtonHandler<T>> CloneButton(const Ptr<T>& baseObject, ButtonGetter buttonGetter,
                                                          std::function<void()> onClick,
                                                          Ptr<Canvas> canvas = nullptr) {
        const Ptr<T> clone = CloneOver(*baseObject->GetSceneObject(), canvas)->template GetComponent<T>();
        const Ptr<Button> button = buttonGetter(clone);
        button->Clicked().Subscribe(std::move(onClick));
        return std::make_shared<TutorialButtonHandler<T>>(clone, button);
    }
    std::shared_ptr<TutorialButtonHandler<Button>> CloneButton(const Ptr<Button>& originalButton,
                                                               std::function<void()> onClick,
                                                               Ptr<Canvas> canvas = nullptr) {
        return CloneButton(
            originalButton, [](const Ptr<Button>& button) { return button; }, std::move(onClick), canvas);
    }

protected:
    virtual Ptr<SceneObject> CloneOver(const SceneObject& original, const Ptr<Canvas>& canvas) = 0;
};

class TutorialButtonController final : public Object, public Implements<ITutorialButtonController> {
protected:
    Ptr<SceneObject> CloneOver(const SceneObject& original, const Ptr<Canvas>& canvas) override;

private:
    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::ui
