#pragma once

#include "data/records/DungeonPlay.h"
#include "data/view/UIPlacementIconModel.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"

namespace game::usecases {

// Turns what the server says was obtained into what screens show of it. Give a response to the player's data
// first: what became his own is described as it is there. An info without a type stays an empty place.
class DisplayObtainInfoTranslator final : public Object {
public:
    using Infos = std::vector<data::DisplayObtainInfo>;

    std::vector<std::optional<data::ObtainItemEntryModel>> TranslateToObtainItemEntryModels(
        const Infos& displayObtainInfos) const;
    std::vector<std::optional<data::UIPlacementIconModel>> TranslateToUIPlacementIconModels(
        const Infos& displayObtainInfos) const;
    std::optional<data::ObtainItemEntryModel> TranslateToObtainItemEntryModel(
        const data::DisplayObtainInfo& displayObtainInfo) const;
    std::optional<data::UIPlacementIconModel> TranslateToUIPlacementIconModel(
        const data::DisplayObtainInfo& displayObtainInfo) const;

private:
    Inject<IDetailEntryModelCreator> _detailEntryModelCreator;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<IItemIconNameGetter> _itemIconNameGetter;
};

}  // namespace game::usecases
