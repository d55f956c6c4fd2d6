#include "ui/widgets/UIPartsIcon.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIPlacementIconModel.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/UIResources.h"
#include "platform/draw/Sprite.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"

namespace game::ui {

static const ComponentType<UIPartsIcon> s_partsIcon;

// Names

std::string IconNames::GetIconName(UIIconType type, const std::string& masterId) {
    if (masterId.empty() || !data::MasterDataManager::GetInstance(false)) return {};
    const auto nameIn = [&](const auto& table, auto name) {
        const auto* row = table.Get(masterId);
        return row ? row->*name : std::string();
    };
    switch (type) {
        case UIIconType::Character:
            return nameIn(data::Master<data::CharacterMasterData>(), &data::Character::ModelName);
        case UIIconType::Ornament:
            return nameIn(data::Master<data::OrnamentMasterData>(), &data::Ornament::ModelName);
        case UIIconType::Item:
            return nameIn(data::Master<data::ItemMasterData>(), &data::Item::IconId);
    }
    return {};
}

std::string IconNames::GetIconPath(UIIconType type, const std::string& iconName) {
    switch (type) {
        case UIIconType::Character:
            return UIResources::IconHelper::GetCharacterIconPath(iconName);
        case UIIconType::Ornament:
            return UIResources::IconHelper::GetOrnamentIconPath(iconName);
        case UIIconType::Item:
            return UIResources::IconHelper::GetItemIconPath(iconName);
    }
    return {};
}

// A golden ornament has a picture of its own.
std::string IconNames::GetIconPath(const data::UIPlacementIconModel& model) {
    const bool hasOwn = model.UIIconType == UIIconType::Ornament && !model.IconName.empty();
    const auto name = hasOwn ? model.IconName : GetIconName(model.UIIconType, model.MasterId);
    return GetIconPath(model.UIIconType, name.empty() ? model.IconName : name);
}

// Requests

void UIPartsIcon::SetIconSprite(Ref<Sprite> sprite) {
    _picture.Clear();
    SetSprite(std::move(sprite));
    if (std::exchange(_isHiddenForLoad, false)) SetActive(true);  // the awaited picture won't come any more
}
void UIPartsIcon::SetIcon(Ref<Texture> texture) { SetIconSprite(New<Sprite>(std::move(texture))); }
void UIPartsIcon::SetIcon(UIIconType type, std::string iconName) {
    AsyncFlow::Run(SetIconAsync(type, std::move(iconName)));
}
void UIPartsIcon::SetIconByMaster(DioramaPlacementType type, std::string masterId) {
    AsyncFlow::Run(SetIconAsyncByMaster(type, std::move(masterId)));
}
void UIPartsIcon::SetIconFast(std::string assetKey) { AsyncFlow::Run(SetIconFastAsync(std::move(assetKey))); }

Task<> UIPartsIcon::SetIconAsync(UIIconType type, std::string iconName) {
    if (!iconName.empty()) co_await SetIconFastAsync(IconNames::GetIconPath(type, iconName));
}
Task<> UIPartsIcon::SetIconAsyncByMaster(DioramaPlacementType type, std::string masterId) {
    const auto iconType = SettingConverter::ConvertToUIIconType(type);
    co_await SetIconAsync(iconType, IconNames::GetIconName(iconType, masterId));
}

Task<> UIPartsIcon::SetIconFastAsync(std::string assetKey) {
    if (assetKey.empty()) co_return;
    SetActive(false);
    _isHiddenForLoad = true;
    const auto show = [this](Ref<Sprite> sprite) {
        _isHiddenForLoad = false;
        SetSprite(std::move(sprite));
        SetActive(true);
    };
    co_await _picture.Load(show, std::move(assetKey), GetCancellationToken());
}

void UIPartsIcon::Clear() {
    _picture.Clear();
    SetSprite(nullptr);
}

// What is seen

void UIPartsIcon::SetSprite(Ref<Sprite> sprite) {
    _sprite = std::move(sprite);
    PictureSlot::Put(_icon, _isNotOwned ? nullptr : _sprite);
    PictureSlot::Put(_notOwened, _isNotOwned ? _sprite : nullptr);
}

void UIPartsIcon::SetIsNotOwned(bool isNotOwned) {
    _isNotOwned = isNotOwned;
    if (_sprite) SetSprite(_sprite);  // it moves to where it is seen now
    if (_notOwened) _notOwened->GetSceneObject()->SetActive(isNotOwned);
    if (_icon) _icon->GetSceneObject()->SetActive(!isNotOwned);
}

void UIPartsIcon::SetActive(bool enable) {
    if (_icon) _icon->GetSceneObject()->SetActive(enable && !(_isNotOwned && _notOwened));
}

void UIPartsIcon::ReplaceIconScale(Vector2 size) {
    if (_icon) _icon->GetRectangle()->SetSizeDelta(size);
}
void UIPartsIcon::ReplaceIconSize(const Vector3& size) {
    if (_icon) _icon->GetRectangle()->SetLocalScale(size);
}

}  // namespace game::ui
