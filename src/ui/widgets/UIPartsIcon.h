#pragma once

#include "framework/settings/GameEnums.h"
#include "ui/lists/RZUICollectionViewCell.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Texture;
}
namespace game::data {
struct UIPlacementIconModel;
}

namespace game::ui {

// The pictures of characters, ornaments and items.
struct IconNames {
    static std::string GetIconName(UIIconType type, const std::string& masterId);  // empty when it is unknown
    static std::string GetIconPath(UIIconType type, const std::string& iconName);
    static std::string GetIconPath(const data::UIPlacementIconModel& model);
};

// One such picture, and in its place a silhouette of what the player doesn't own. The latest request counts;
// one without a name changes nothing.
class UIPartsIcon final : public RZUICollectionViewCell {
public:
    void Setup() override {}

    void SetIconSprite(Ref<Sprite> sprite);
    void SetIcon(Ref<Texture> texture);
    void SetIcon(UIIconType type, std::string iconName);
    void SetIcon(std::string path) { SetIconFast(std::move(path)); }
    void SetIconByMaster(DioramaPlacementType type, std::string masterId);
    void SetIconFast(std::string assetKey);

    // End when the picture is seen.
    Task<> SetIconAsync(UIIconType type, std::string iconName);
    Task<> SetIconAsyncByMaster(DioramaPlacementType type, std::string masterId);
    Task<> SetIconFastAsync(std::string assetKey);

    void SetActive(bool enable);
    void SetIsNotOwned(bool isNotOwned);
    void ReplaceIconScale(Vector2 size);        // the size, whatever the names say
    void ReplaceIconSize(const Vector3& size);  // the scale
    void Clear();

private:
    void SetSprite(Ref<Sprite> sprite);

    Serialized<Image> _icon{"icon"};
    Serialized<Image> _notOwened{"notOwened", Optional};
    PictureSlot _picture;
    Ref<Sprite> _sprite;
    bool _isNotOwned = false;
    bool _isHiddenForLoad = false;
};

}  // namespace game::ui
