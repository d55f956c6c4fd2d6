#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "framework/Platform.h"
#include "platform/object/Object.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct Item;
}  // namespace game::data
namespace game::ui {
class RZUIViewController;
}
namespace game::world {
struct IWorldMapDungeonPresenter;
}

// What the screens before and after a dungeon need of the map's screens.
namespace game::screens {

// The price of a start, in stamina or share tickets.
struct DungeonCostParameter {
    int CurrentQuantity = 0;  // that the player has
    int UseQuantity = 0;
    std::string UseCostLabel, CostColorLabel;  // ids of the texts around the price and around its number
    bool IsEnough() const { return CurrentQuantity >= UseQuantity; }
};
struct IDungeonStaminaCostProvider {
    virtual ~IDungeonStaminaCostProvider() = default;
    virtual DungeonCostParameter GetDungeonCostParameter(
        const Ptr<world::IWorldMapDungeonPresenter>& dungeonPresenter) = 0;
};

// Tells that share tickets are missing.
struct IStaminaNotEnoughDialogPlayer {
    virtual ~IStaminaNotEnoughDialogPlayer() = default;
    virtual Task<> PlayDialogAsync(Ptr<ui::RZUIViewController> parent, std::string messageLabel,
                                   std::function<void()> onClose) = 0;
};

struct IRemoveDungeonYesNoDialogPlayer {
    virtual ~IRemoveDungeonYesNoDialogPlayer() = default;
    // The item is what the player gets for it, or none. True when the player agrees.
    virtual Task<bool> PlayDialogAsync(Ptr<ui::RZUIViewController> parent, std::string dungeonName,
                                       const data::Item* addItem, int addItemNum,
                                       CancellationToken token) = 0;
};

// Which difficulties a dungeon offers, and which one is chosen.
struct DifficultySelectionData {
    int SelectedLevel = 1;
    std::vector<int> AvailableLevels;  // rising
    bool IsEnabled = false;            // whether the choice is seen at all
    bool IsDisplayOnly = false;
};
struct IDifficultySelectionController {
    virtual ~IDifficultySelectionController() = default;
    virtual DifficultySelectionData CreateSelectionDataWithUserDungeonLevel(
        int currentDifficultyLevel, int userDungeonDifficultyLevel,
        std::optional<data::EnumDungeonType> dungeonType, bool inCloud) = 0;
    virtual void SaveDifficultySelection(int selectedLevel, int lastKnownDifficultyLevel) = 0;
};
// The component of "Prefabs/UI/OutGame/WorldMap/UI_Parts_DifficultySelectionTab".
struct IDifficultySelectionTab {
    virtual ~IDifficultySelectionTab() = default;
    virtual void SetSelectionData(DifficultySelectionData data) = 0;
    std::function<void(int level)> OnDifficultySelected;
};

// The component of "Prefabs/UI/OutGame/WorldMap/UI_Parts_SurveyPlanHarvestFestivalItem": what drops during a
// harvest festival.
struct ISurveyPlanEventItemPresenter {
    virtual ~ISurveyPlanEventItemPresenter() = default;
    virtual void SetActive(bool isActive) = 0;
    virtual void SetHarvestFestivalItemIcon(const std::string& iconName) = 0;
    virtual void SetHarvestFestivalItemRate(const std::string& rate) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void Dispose() = 0;  // and its object
};

// Takes the taps of the whole screen, to skip what is shown.
struct ICopyableTapArea {
    virtual ~ICopyableTapArea() = default;
    virtual void CreateSkipTapArea(std::function<void()> action) = 0;
    virtual void DestroyTapArea() = 0;
};

}  // namespace game::screens
