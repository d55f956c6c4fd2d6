#include "screens/formation/FormationInventory.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "assets/loader/ResourceLoader.h"
#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/view/UIUtility.h"
#include "framework/settings/UIResources.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "platform/draw/Sprite.h"
#include "world/common/CharacterUtility.h"

namespace game::screens {

using data::UIPlacementIconModel;

// The current team

std::shared_ptr<data::UserFormation> UserFormationGetter::GetCurrentFormation() const {
    return _userFormations->GetCurrentFormation();
}
int UserFormationGetter::GetCurrentIndex() const { return _userFormations->GetCurrentIndex(); }
int UserFormationGetter::GetFavoriteIndex() const {
    return _userFormations->GetUserFormationData().FavoriteIndex();
}
std::shared_ptr<data::UserFormation> UserFormationGetter::GetFavoriteFormation() const {
    return _userFormations->GetUserFormationData().FavoriteFormation();
}
std::vector<std::shared_ptr<data::UserFormation>> UserFormationGetter::GetFormations() const {
    return _userFormations->GetAll();
}
data::UserFormation::Placement UserFormationGetter::GetFormationPlacement(int index) const {
    const auto formation = GetCurrentFormation();
    return formation ? formation->Get(index) : data::UserFormation::Placement();
}
int UserFormationGetter::GetFormationPlacementIndex(const std::string& uniqueId) const {
    const auto formation = GetCurrentFormation();
    return formation ? formation->GetIndex(uniqueId) : -1;
}

// Icons

PlacementIcons FormationUIModelCreator::ConvertIconModels(DioramaPlacementType type) const {
    PlacementIcons icons;
    if (type == DioramaPlacementType::Ornament) {
        icons = ConvertOrnamentIconModels();
        ui::FilterUtility::PlacementIconOrnamentFilter(icons);
    } else if (type == DioramaPlacementType::Character) {
        icons = ConvertCharacterIconModels();
        ui::FilterUtility::PlacementIconCharacterFilter(icons);
    }
    return icons;
}

PlacementIcons FormationUIModelCreator::ConvertOrnamentIconModels() const {
    PlacementIcons icons;
    for (const auto& ornament : _userOrnaments->GetAll()) {
        const auto& icon = icons.emplace_back(std::make_shared<UIPlacementIconModel>(ornament));
        icon->Order = _formationGetter->GetFormationPlacementIndex(ornament->Id);
        icon->IsUsed = icon->Order >= 0;
    }
    return icons;
}

PlacementIcons FormationUIModelCreator::ConvertCharacterIconModels() const {
    const auto now = _timeProvider->TimeOffset();
    const auto* festival = _mstEventSummaries->Get(now, data::EnumEventSummaryType::Harvest);
    const bool isFestival = festival && !festival->IsEmpty();
    std::vector<const data::EventHarvestFestivalSpecialCharacter*> specials;
    std::string itemIcon;
    if (isFestival) {
        for (const auto* special : _mstSpecialCharacters->GetAll(now, festival->Id))
            specials.push_back(special);
        StableSort(specials, [](const auto* a, const auto* b) { return a->Rank > b->Rank; });
        itemIcon =
            _mstItems->GetIconName(data::EnumItemType::EventItem, _mstItemDrop->GetDropItemId(festival->Id));
    }

    PlacementIcons icons;
    for (const auto& character : _userCharacters->GetAll()) {
        const auto& icon = icons.emplace_back(std::make_shared<UIPlacementIconModel>(character));
        icon->Order = _formationGetter->GetFormationPlacementIndex(character->Id);
        icon->IsUsed = icon->Order >= 0;
        const auto special = std::ranges::find_if(specials, [&](const auto* each) {
            return each->CharacterId == character->CharacterId && each->Rank <= character->Rank;
        });
        if (special == specials.end()) continue;
        icon->IsEventBonus = true;
        icon->EventBonusIconName = itemIcon;
        icon->EventBonusRate = (*special)->ItemCountBonusRate;
        icon->EventBonusRateString = world::CharacterUtility::ConvertBonusRateToString(icon->EventBonusRate);
    }
    return icons;
}

// Order

PlacementIcons FormationSort::SortDefault(PlacementIcons data) const {
    if (ui::SortUtility::IsEnableSort()) return ui::SortUtility::PlacementIconSort(data);
    const auto place = [](const UIPlacementIconModel& icon) {
        return std::tuple(icon.Order < 0, icon.Order, -icon.EventBonusRate, -icon.Level, -icon.Rank,
                          icon.LibraryNo);
    };
    StableSort(data, [&](const auto& a, const auto& b) { return place(*a) < place(*b); });
    return data;
}

// Pictures

void InventoryIconPreloader::ClearAssetReferences() {
    for (const auto& reference : std::exchange(_assetReferences, {})) reference->Release();
}

Task<> InventoryIconPreloader::PreloadIcons(PlacementIcons icons, CancellationToken token) {
    ClearAssetReferences();
    std::set<std::string> paths;
    for (const auto& icon : icons) {
        paths.insert(data::UIUtility::GetPlacementIconPath(*icon));
        paths.insert(UIResources::IconHelper::GetCharacterIconPath(
            UIResources::Rarity::GetFrameResName(icon->Rarity)));
    }
    for (const auto& path : paths) {
        if (const auto reference = co_await assets::ResourceLoader::GetAssetReference<Sprite>(path, token))
            _assetReferences.push_back(reference);
    }
}

Task<> FormationIconPreloader::PreloadIcons(CancellationToken token) {
    auto icons = _formationUIModelCreator->ConvertCharacterIconModels();
    for (auto& ornament : _formationUIModelCreator->ConvertOrnamentIconModels())
        icons.push_back(std::move(ornament));
    return InventoryIconPreloader::PreloadIcons(std::move(icons), std::move(token));
}

}  // namespace game::screens
