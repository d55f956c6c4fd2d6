#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "remote/frame/PictureBookResponse.h"

// Draws of characters and ornaments.
namespace game::remote {

struct GachaDrawPostDefaultModel : IPictureBookResponseModel {
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::GachaDrawResult> DrawResults;
    std::vector<data::GachaButton> GachaButtons;
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserItem> UserMileagePointItem;
};

// What the result of a draw shows.
struct GachaDrawResultModel {
    std::vector<data::GachaDrawResult> DrawResults;
    std::vector<data::GachaButton> GachaButtons;
    data::ExplorerGetEffectModel EffectModel;
};

// The scene with the characters and ornaments that a gacha offers.
struct GachaDioramaModel {
    const data::Diorama* DioramaMasterData = nullptr;  // none without a scene
    std::vector<data::GachaVignetteItem> GachaVignetteItems;
    std::vector<data::GachaVignetteItem> SelectableItems;  // none unless the player may choose
};

struct GachaModel {
    std::string GachaId;
    std::string Name;
    std::string Description;
    std::string TitleFrameUrl;
    std::string ItemBannerUrl;
    std::string BackgroundAssetName;
    std::string EffectAssetName;
    std::string CutInCharacterId;
    int Priority = 0;
    DateTimeOffset StartAt;
    DateTimeOffset EndAt;
    std::string GachaInfoUrl;  // in the language at the time of the request
    GachaDioramaModel DioramaModel;
    std::vector<data::GachaButton> GachaButtons;
    bool EnableMileage = false;
    bool IsSelectable = false;

    // In place of a scene that has nothing to show.
    bool IsItemBannerVisible() const {
        return !ItemBannerUrl.empty() &&
               (!DioramaModel.DioramaMasterData || DioramaModel.GachaVignetteItems.empty());
    }
};

struct GachaListGetDefaultModel {
    std::vector<GachaModel> Gachas;
    std::optional<data::UserItem> UserGachaMileagePointItem;
};

}  // namespace game::remote
