#pragma once

#include "framework/async/Cancellation.h"
#include "platform/draw/Sprite.h"
#include "platform/math/Color.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Button;
class Image;
class Label;
class Rectangle;
}  // namespace platform

namespace game::ui {

class UIButton;

// An amount of coins; beyond the limit it reads the limit and "+".
class UICoinSet final : public CancellationComponent {
public:
    void Set(int64_t value, int64_t limit, bool useLine);  // with the line, nothing reads "none"
    void Set(int64_t value, int64_t limit, bool useLine, OwnedCallback<void()> onSelected);
    void SetColor(const Color& color);
    void SetInteractable(bool value);
    void SetEnable(bool value);
    Ptr<platform::Button> Button() const { return _button; }

private:
    Serialized<platform::Button> _button{"button", Optional};
    Serialized<Label> _text{"text"};
};

// An amount of something, with its icon and a button that tells more about it.
class UIHeaderResource final : public CancellationComponent {
public:
    void Set(int64_t value, int64_t limit, std::string_view icon, const std::string& itemId);  // a text icon
    void Set(int64_t value, int64_t limit, Ref<Sprite> icon, const std::string& itemId);
    void SetActive(bool enable);

    std::function<void(const std::string& itemId)> OnInfo;

private:
    void Show(int64_t value, int64_t limit, const std::string& itemId, bool isSprite);

    Serialized<Label> _text{"text"};
    Serialized<Label> _icon{"icon"};
    Serialized<Image> _spriteIcon{"spriteIcon"};
    Serialized<SceneObject> _root{"root", Optional};
    Serialized<UIButton> _infoButton{"infoButton"};
};

// A gauge of two bars, one behind the other.
class UISimpleBar final : public CancellationComponent {
public:
    float Rate() const;  // 0 to 1
    void SetRate(float rate);
    float RateFront() const;
    void SetRateFront(float rate);
    void Setup(float rate) { SetRate(rate); }
    void ShowTipLight();
    void HideTipLight();

private:
    Serialized<Image> _gauge{"gauge"};
    Serialized<Image> _gaugeFront{"gaugeFront", Optional};
    Serialized<Rectangle> _tipLight{"tipLight", Optional};
};

}  // namespace game::ui
