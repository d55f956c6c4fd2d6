#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
class RawImage;
class Rectangle;
class Texture;
}  // namespace platform

namespace game::ui {

class ExDragButton;
class UIStatusRank;

// Who it is: rarity, rank and name, a small view of the model, and what else marks it.
class UIPartsStatusCmn final : public CancellationComponent {
public:
    Task<> SetData(data::UIStatusModel param, bool showModel = true,
                   std::function<void()> onClickModel = nullptr, CancellationToken token = {});
    // Rarity, rank and name alone. The end follows when the sign of the rarity is seen.
    void SetDetail(data::UIStatusModel param, CancellationToken token, std::function<void()> end = nullptr);
    void SetRenderTexture(const Ptr<Texture>& renderTexture);
    void ForceLayoutRebuild();
    bool IsTouchButton() const;
    Vector2 ButtonInputVelocity() const;
    void Clear();
    void Dispose() { Clear(); }

protected:
    void OnDestroyed() override;

private:
    Task<> ShowDetail(data::UIStatusModel param, CancellationToken token, std::function<void()> end);
    Task<> ShowNameBase(int rarity, CancellationToken token);

    Serialized<Image> _rarity{"rarity", Optional};
    Serialized<bool> _useRarityLargeIcon{"useRarityLargeIcon"};
    Serialized<UIStatusRank> _rank{"rank", Optional};
    Serialized<Label> _name{"name"};
    Serialized<Image> _nameBG{"nameBG"};
    Serialized<RawImage> _modelPoint{"modelPoint"};
    Serialized<ExDragButton> _button{"button"};
    Serialized<SceneObject> _levelUpLabel{"levelUpLabel"}, _rankUpLabel{"rankUpLabel"};  // of materials
    Serialized<SceneObject> _differentColor{"differentColor"};
    Serialized<Rectangle> _nameLayoutRect{"nameLayoutRect"};
    PictureSlot _icon, _nameBase;
    UIEventInfoRef _buttonEvent;
};

}  // namespace game::ui
