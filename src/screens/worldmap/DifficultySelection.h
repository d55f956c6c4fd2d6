#pragma once

#include "framework/async/Cancellation.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/record/Fields.h"
#include "platform/template/Serialized.h"
#include "screens/worldmap/SurveyServices.h"

namespace platform {
class Button;
}

// At which difficulty a dungeon is surveyed.
namespace game::screens {

// What the player chose last, kept on the machine for all dungeons.
struct DifficultySelectionStorageData {
    int SelectedLevel = 1;
    int LastKnownDifficultyLevel = 1;  // the highest one that he had reached then
    FIELDS(DifficultySelectionStorageData, SelectedLevel, LastKnownDifficultyLevel)
};

class DifficultySelectionController final : public Object, public Implements<IDifficultySelectionController> {
public:
    static constexpr int HighestLevel = 3;

    // Only on the open sea; everything else is as hard as it is.
    static bool IsSelectable(std::optional<data::EnumDungeonType> dungeonType, bool inCloud = false) {
        return dungeonType == data::EnumDungeonType::FreeQuest && !inCloud;
    }
    static bool IsValidLevel(int level) { return level >= 1 && level <= HighestLevel; }

    DifficultySelectionData CreateSelectionDataWithUserDungeonLevel(
        int currentDifficultyLevel, int userDungeonDifficultyLevel,
        std::optional<data::EnumDungeonType> dungeonType, bool inCloud) override;
    void SaveDifficultySelection(int selectedLevel, int lastKnownDifficultyLevel) override;

private:
    int RememberedLevel(int currentDifficultyLevel);

    Inject<net::LocalFileManager> _localFileManager{Optional};
};

// A button for each level, of which one is on.
class UIDifficultySelectionTab final : public CancellationComponent,
                                       public Implements<IDifficultySelectionTab> {
public:
    static Task<Ptr<UIDifficultySelectionTab>> Create(Ptr<SceneObject> parent, CancellationToken token);
    void Setup();
    void SetSelectionData(DifficultySelectionData data) override;
    void Dispose();

private:
    bool IsOffered(int level) const;
    void Refresh();
    void OnLevelButtonClicked(int level);

    // One for each level; a look may have fewer.
    Serialized<std::vector<SceneObject>> _onRoots{"levelOnRoots"}, _offRoots{"levelOffRoots"};
    Serialized<std::vector<Button>> _buttons{"levelButtons"};
    DifficultySelectionData _data;
};

}  // namespace game::screens
