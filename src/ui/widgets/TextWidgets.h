#pragma once

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/math/Color.h"
#include "platform/widget/InputField.h"
#include "ui/lists/RZUICollectionViewCell.h"
#include "ui/widgets/PictureSlot.h"

namespace game::ui {

class UIText final : public Component {
public:
    void SetText(std::string_view text);
    void RebuildLayout();  // sizes follow the text at once

private:
    Serialized<Label> _text{"text"};
};

// "Lv." and the number; both change their colour at the highest level.
class UILevelText final : public Component {
public:
    void SetActive(bool enable) { GetSceneObject()->SetActive(enable); }
    void SetLevel(int level);
    void SetIsMaxLevel(bool isMaxStatus);

private:
    Serialized<Label> _levelText{"levelText"};
    Serialized<Label> _levelNumText{"levelNumText"};
    Serialized<Color> _defaultTextColor{"defaultTextColor", Color::White};
    Serialized<Color> _maxStatusTextColor{"maxStatusTextColor", Color{1, 0.89f, 0.48f}};
};

class UIAmountText final : public RZUICollectionViewCell {
public:
    void SetActive(bool enable) { GetSceneObject()->SetActive(enable); }
    void SetAmount(int64_t value);

private:
    Serialized<Label> _amountText{"amountText"};
};

// The sign of a character's element, seen once it is loaded.
class UIElement final : public CancellationComponent {
public:
    void SetUp();  // hides it
    void Set(EnumElementType type);
    Task<> SetAsync(EnumElementType type, CancellationToken token);  // stays hidden: the caller shows it
    void Set(Ref<Sprite> sprite);

private:
    Task<> LoadAndShow(EnumElementType type);
    Ptr<Image> GetImage() const;

    PictureSlot _picture;
};

// A field that can only be touched while buttons can.
class UIInputField final : public InputField {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnCreated() override;

private:
    bool IsLetThrough();

    std::function<void()> _gate;  // none for a field that is older than the UI manager
    bool _isOpen = false;
};

}  // namespace game::ui
