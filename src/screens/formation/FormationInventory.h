#pragma once

#include "assets/loader/AssetReference.h"
#include "data/records/UserFormation.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/common/VignetteSortFilter.h"

namespace game::data {
class MstEventHarvestFestivalItemDrop;
class MstEventHarvestFestivalSpecialCharacters;
class MstEventSummaries;
class MstItems;
class UserCharacters;
class UserFormations;
class UserOrnaments;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

// The list of characters and ornaments from which a team is put together.
namespace game::screens {

using ui::PlacementIcons;

// Questions about the player's current team.
class UserFormationGetter final : public Object {
public:
    std::shared_ptr<data::UserFormation> GetCurrentFormation() const;
    int GetCurrentIndex() const;
    int GetFavoriteIndex() const;  // or that of the active team
    std::shared_ptr<data::UserFormation> GetFavoriteFormation() const;
    std::vector<std::shared_ptr<data::UserFormation>> GetFormations() const;
    data::UserFormation::Placement GetFormationPlacement(int index) const;
    int GetFormationPlacementIndex(const std::string& uniqueId) const;  // -1 when it isn't in the team
    bool IsExistLeader() const { return !GetFormationPlacement(0).IsEmpty(); }
    bool IsExistVignette(const std::string& uniqueId) const {
        return GetFormationPlacementIndex(uniqueId) >= 0;
    }
    bool IsLeaderChara(const std::string& uniqueId) const {
        return IsExistLeader() && GetFormationPlacement(0).TargetUniqueId == uniqueId;
    }

private:
    Inject<data::UserFormations> _userFormations;
};

// Makes the list's icons.
struct IFormationUIModelCreator {
    virtual ~IFormationUIModelCreator() = default;
    virtual PlacementIcons ConvertIconModels(DioramaPlacementType type) const = 0;  // that pass the filters
    virtual PlacementIcons ConvertCharacterIconModels() const = 0;
    virtual PlacementIcons ConvertOrnamentIconModels() const = 0;
};

class FormationUIModelCreator final : public Object, public Implements<IFormationUIModelCreator> {
public:
    PlacementIcons ConvertIconModels(DioramaPlacementType type) const override;
    PlacementIcons ConvertCharacterIconModels() const override;  // with their bonus in a harvest festival
    PlacementIcons ConvertOrnamentIconModels() const override;

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<UserFormationGetter> _formationGetter;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventHarvestFestivalSpecialCharacters> _mstSpecialCharacters;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstItemDrop;
    Inject<net::ITimeProvider> _timeProvider;
};

// The order of the list.
struct IFormationSort {
    virtual ~IFormationSort() = default;
    virtual PlacementIcons SortDefault(PlacementIcons data) const = 0;
};

// Those in the team come first, unless the player has chosen an order of his own.
class FormationSort final : public Object, public Implements<IFormationSort> {
public:
    PlacementIcons SortDefault(PlacementIcons data) const override;
};

// Loads the pictures of a list one by one and keeps them as long as the screen is there.
class InventoryIconPreloader : public Object, public Implements<IDisposable> {
public:
    ~InventoryIconPreloader() override { ClearAssetReferences(); }
    Task<> PreloadIcons(PlacementIcons icons, CancellationToken token);
    void ClearAssetReferences();
    void Dispose() override { ClearAssetReferences(); }

private:
    std::vector<assets::AssetReferenceRef> _assetReferences;
};

class FormationIconPreloader final : public InventoryIconPreloader {
public:
    Task<> PreloadIcons(CancellationToken token);  // of everybody and everything that the player has

private:
    Inject<IFormationUIModelCreator> _formationUIModelCreator;
};

}  // namespace game::screens
