/*
 * Turns the items of a gacha into icons by making a character out of each item's id, rank, level
 * and element. Create then adds what depends on the player: the hole from the formation and the
 * discovery from the picture book. CreateMaxStatus builds the same character at its highest rank
 * and level for the detail panel.
 */
#include "screens/gacha/GachaSelectPickupIcons.h"

#include "data/master/CharacterAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/rows/CharacterRows.h"
#include "data/user/UserPictureBooks.h"
#include "screens/formation/TeamStatusModels.h"
#include "usecases/gacha/DioramaFormationModule.h"

namespace game::screens {

using data::UIPlacementIconModel;
using data::UserCharacter;

ui::PlacementIcons GachaSelectPickupIconModelCreator::IconsOf(
    const std::vector<data::GachaVignetteItem>& items) {
    ui::PlacementIcons icons;
    for (const auto& item : items) {
        const auto* row = data::MstCharacters().Get(item.VignetteItemId);
        // Items without a master row are left out, so an icon's index can't be used as an index
        // into the items; the unique id links the two.
        if (!row || row->IsEmpty()) continue;
        // An element set on the item takes precedence over the character's own.
        const auto element = item.HasSettingElement() ? item.EnumVignetteItemElement() : row->Element();
        icons.push_back(std::make_shared<UIPlacementIconModel>(
            std::make_shared<const UserCharacter>(UserCharacter::Create(
                item.VignetteItemId, item.VignetteItemRank, {}, item.VignetteItemLevel, element))));
        icons.back()->UniqueId = item.DioramaPickupUniqueId();
    }
    return icons;
}

ui::PlacementIcons GachaSelectPickupIconModelCreator::Create(
    const std::vector<data::GachaVignetteItem>& items) const {
    auto icons = IconsOf(items);
    for (const auto& icon : icons) {
        icon->IsShowInfo = false;
        icon->Order = _formation->GetDioramaHoleId(icon->UniqueId);
        // Hole 0 counts as used; a negative order means that he stands nowhere.
        icon->IsUsed = icon->Order >= 0;
        icon->IsSelectGachaDiscovered =
            _userPictureBookCharacters->GetFilteredByCharacterId(icon->MasterId) != nullptr;
    }
    // Comes last, so that the filter sees icons with all their flags set.
    ui::FilterUtility::PlacementIconCharacterFilter(icons);
    return icons;
}

std::optional<data::UIDiffStatusModel> GachaSelectPickupIconModelCreator::CreateMaxStatus(
    const UIPlacementIconModel& icon) const {
    constexpr auto c_type = data::EnumVignetteItemType::Character;
    const auto* row = data::MstCharacters().Get(icon.MasterId);
    if (!row || row->IsEmpty()) return std::nullopt;
    const auto best = std::make_shared<const UserCharacter>(
        UserCharacter::Create(icon.MasterId, _mstMaxLevels->GetMaxRank(c_type, row->Rarity), {},
                              _mstMaxLevels->GetMaxLevel(c_type, row->Rarity), icon.Element));
    // A new model, so the icon in the list keeps its own rank and level. Identity and use are
    // copied over, since they don't come from the character.
    UIPlacementIconModel model(best);
    model.UniqueId = icon.UniqueId;
    model.IsUsed = icon.IsUsed;
    model.IsShowInfo = icon.IsShowInfo;
    model.Order = icon.Order;
    return UIDiffStatusModelCreator::ConvertCharacterDiffStatusModelForGacha(std::move(model), *row,
                                                                             best->SkillMasterData());
}

}  // namespace game::screens
