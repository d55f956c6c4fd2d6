#pragma once

#include <array>

#include "assets/loader/ResourceContent.h"
#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Animator;
class Image;
class Material;
class RawImage;
class Rectangle;
class Texture;
}  // namespace platform

namespace game::ui {

class ExDragButton;
class UIButton;

// Gives the picture of a rare card a material of its own, so that what is set on it shows there alone.
Ref<Material> MakeCardMaterial(const Ptr<Image>& picture);
void LetShine(Material& card, const Ptr<Texture>& mask);  // from now on, where the mask covers it

// The large picture in a status window, with the light of its element. Dragging over it turns the model that
// the screen shows.
class StatusPicture : public CancellationComponent {
public:
    bool IsTouch() const;
    Vector2 CurrentInputVelocity() const;
    Task<> PlayDiscovery(CancellationToken token);

protected:
    void ShowFlare(EnumElementType element);  // none for Unknown
    Ptr<ExDragButton> DragButton() const { return _dragButton; }

private:
    Serialized<ExDragButton> _dragButton{"dragButton"};
    Serialized<std::vector<Image>> _flares{"flares"};  // from Green on
    Serialized<Animator> _discovery{"discovery", Optional};
    Serialized<float> _discoveryDelayPlayTime{"discoveryDelayPlayTime", 0.1f};  // seconds of game time
};

// The card of a super-rare character.
class UIPartsSRSet final : public StatusPicture {
public:
    void SetUp();
    Task<> ChangeSRImage(std::string modelName);  // hidden until all of it has come
    void ChangeFlare(EnumElementType element) { ShowFlare(element); }
    void ChangeSRImageMterialParams(float reflectionIntensity);

    std::function<void()> OnClickImage;

protected:
    void OnDestroyed() override;

private:
    Task<> LoadCard(std::string modelName, CancellationToken token);

    Serialized<Image> _SRImage{"SRImage"};
    Serialized<Image> _SRBG{"SRBG"};
    Ref<Material> _SRImageMaterial;                                   // this card's own
    std::array<assets::ResourceContentRef<Sprite>, 3> _SRTextureRCs;  // background, base map, mask map
    AsyncFlow::CancellableTaskTokenSource _loading;
};

// What everything else has in its place: the model before the colour of its element.
class UIPartsUsuallySet final : public StatusPicture {
public:
    static constexpr const char* ButtonEventKeyName = "OnBackUsuallySet";

    // In the special style the picture itself and the back key lead back.
    Task<> SetUp(bool isSpecial, EnumElementType element, int rank, bool isOrnament,
                 std::function<void()> onBack);
    void SetupRT(const Ptr<Texture>& renderTexture);
    void Clear();
    void Dispose() { Clear(); }

protected:
    void OnDestroyed() override;

private:
    void BindBack(bool isBound);

    Serialized<RawImage> _usuallyCharacterPoint{"usuallyCharacterPoint", Optional};
    Serialized<RawImage> _usuallyOrnamentPoint{"usuallyOrnamentPoint", Optional};
    Serialized<Image> _usuallyBG{"usuallyBG"};
    Serialized<Image> _usuallyFrame{"usuallyFrame", Optional}, _usuallyFrameSR{"usuallyFrameSR", Optional};
    PictureSlot _background;
    UIEventInfoRef _usuallyButtonEvent;
    std::function<void()> _onBack;
};

// What was picked up grows into the room of the texts, and its frame with it; or goes back.
Task<> ResizePicture(Ptr<Rectangle> view, Ptr<Rectangle> frame, float height, CancellationToken token);
// Of a window whose picture fills it for a while. Unseen, the button still hears the back key.
void ShowCloseButton(const Ptr<UIButton>& button, bool isShown);

}  // namespace game::ui
