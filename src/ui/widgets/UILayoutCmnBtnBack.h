/*
 * Declares the back button as an interface for screens and as the component that fulfils it. A
 * screen creates it, calls Setup to hide it, sets its event and then calls Show. When done, it
 * removes the event under the same id and disposes of the button.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/math/Vector2.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Animator;
}

namespace game::ui {

class UIButton;
class UIButtonSePlayer;

// The back button of a screen.
struct ICmnBtnBackUIPresenter : Implements<IDisposable> {
    virtual void Show() = 0;
    // Starts the out animation and returns without waiting for its end.
    virtual void Hide() = 0;
    virtual void SetButtonEvent(OwnedCallback<void()> onSelected, const std::string& cancelId) = 0;
    virtual void RemoveButtonEvent(const std::string& cancelId) = 0;
    virtual void SetAsLastSibling() = 0;
    // Changes interactability along with the look, so a later SetInteractable overrides that half.
    virtual void SetGrayOut(bool grayOut) = 0;
    virtual void SetInteractable(bool interactable) = 0;
    virtual void SetSePlayerEnable(bool isEnable) = 0;
    virtual void SetButtonPosition(Vector2 position) = 0;
    virtual void SetButtonPositionX(float x) = 0;
    virtual void SetButtonPositionY(float y) = 0;
};

// Runs its action by a tap or by the back key. The id is the screen's name.
class UILayoutCmnBtnBack final : public CancellationComponent, public Implements<ICmnBtnBackUIPresenter> {
public:
    static Task<Ptr<UILayoutCmnBtnBack>> Create(Ptr<SceneObject> parent);
    // Starts inactive; Show is what activates it.
    void Setup() { GetSceneObject()->SetActive(false); }

    void Show() override;
    void Hide() override;
    void Dispose() override;
    void SetButtonEvent(OwnedCallback<void()> onSelected, const std::string& cancelId) override;
    void RemoveButtonEvent(const std::string& cancelId) override;
    void SetAsLastSibling() override { GetSceneObject()->SetAsLastSibling(); }
    void SetGrayOut(bool grayOut) override;
    void SetInteractable(bool interactable) override;
    void SetSePlayerEnable(bool isEnable) override;
    void SetButtonPosition(Vector2 position) override;
    void SetButtonPositionX(float x) override;
    void SetButtonPositionY(float y) override;

private:
    Ptr<Animator> GetAnimator() const;

    Serialized<UIButton> _button{"button"};
    // When the prefab leaves this empty, SetSePlayerEnable looks for the component on the button
    // itself.
    Serialized<UIButtonSePlayer> _sePlayer{"sePlayer", Optional};
    // Set by SetButtonEvent and needed by RemoveButtonEvent; it holds one registration, the last.
    UIEventInfoRef _buttonEvent;
};

}  // namespace game::ui
