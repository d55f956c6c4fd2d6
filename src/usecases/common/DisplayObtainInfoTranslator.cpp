/*
 * Turns obtained infos into detail entries or icons, one info at a time. Both ways sort an info by
 * its type: none gives an empty result, a plain item is shown with its number, and a character or
 * ornament by its owned copy or by the delivery parameter. The list methods just call the single
 * ones in order.
 */
#include "usecases/common/DisplayObtainInfoTranslator.h"

#include "data/master/MasterAccessors.h"

namespace game::usecases {

using data::EnumItemType;
using data::UIPlacementIconModel;

std::vector<std::optional<data::ObtainItemEntryModel>>
DisplayObtainInfoTranslator::TranslateToObtainItemEntryModels(const Infos& displayObtainInfos) const {
    std::vector<std::optional<data::ObtainItemEntryModel>> entries;
    // Empty results are kept, so the entry at an index belongs to the info at that index: of three
    // infos with an untyped second, three come back and the second is empty.
    for (const auto& info : displayObtainInfos) entries.push_back(TranslateToObtainItemEntryModel(info));
    return entries;
}

std::vector<std::optional<UIPlacementIconModel>>
DisplayObtainInfoTranslator::TranslateToUIPlacementIconModels(const Infos& displayObtainInfos) const {
    std::vector<std::optional<UIPlacementIconModel>> icons;
    for (const auto& info : displayObtainInfos) icons.push_back(TranslateToUIPlacementIconModel(info));
    return icons;
}

std::optional<data::ObtainItemEntryModel> DisplayObtainInfoTranslator::TranslateToObtainItemEntryModel(
    const data::DisplayObtainInfo& info) const {
    if (!info.ItemType) return std::nullopt;
    if (*info.ItemType != EnumItemType::Character && *info.ItemType != EnumItemType::Ornament) {
        return data::ObtainItemEntryModel{info.ItemNum,
                                          _detailEntryModelCreator->CreateForItemFromItemId(info.MasterId)};
    }
    // Without a unique id there is no owned copy to look up, so the delivery parameter describes
    // it. The number is 1 for a character or ornament, whatever ItemNum says.
    if (info.UniqueId.empty()) {
        return data::ObtainItemEntryModel{
            1, _detailEntryModelCreator->CreateDetailEntryModel(*info.ItemType, info.MasterId,
                                                                info.VignetteDeliveryParameterId)};
    }
    const auto type = *info.ItemType == EnumItemType::Character ? DioramaPlacementType::Character
                                                                : DioramaPlacementType::Ornament;
    // Throws when the player's data lacks the id, so that data has to be updated before; the icon
    // way below falls back to the parameter instead.
    return data::ObtainItemEntryModel{
        1, _detailEntryModelCreator->CreateForPlacementFromUserId(type, info.UniqueId)};
}

std::optional<UIPlacementIconModel> DisplayObtainInfoTranslator::TranslateToUIPlacementIconModel(
    const data::DisplayObtainInfo& info) const {
    if (!info.ItemType) return std::nullopt;
    const auto iconName =
        _itemIconNameGetter->GetItemIconName(*info.ItemType, info.MasterId, info.VignetteDeliveryParameterId);
    const bool isCharacter = *info.ItemType == EnumItemType::Character;
    if (!isCharacter && *info.ItemType != EnumItemType::Ornament)
        return UIPlacementIconModel(info.MasterId, UIIconType::Item, iconName, info.ItemNum);

    if (!info.UniqueId.empty()) {
        if (isCharacter) {
            if (const auto own = _userCharacters->Get(info.UniqueId)) return UIPlacementIconModel(own);
        } else if (const auto own = _userOrnaments->Get(info.UniqueId)) {
            return UIPlacementIconModel(own);
        }
    }
    // Reached without a unique id, and also when the id isn't found among the player's own.
    const auto parameter =
        _mstVignetteDeliveryParameters->Get(info.VignetteDeliveryParameterId, *info.ItemType, info.MasterId);
    return UIPlacementIconModel(info.MasterId, isCharacter ? UIIconType::Character : UIIconType::Ornament,
                                iconName, 1, parameter.Rank, parameter.Level, parameter.Element(),
                                parameter.ColorFlag);
}

}  // namespace game::usecases
