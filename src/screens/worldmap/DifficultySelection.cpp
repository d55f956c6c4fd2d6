#include "screens/worldmap/DifficultySelection.h"

#include <algorithm>
#include <numeric>

#include "framework/settings/GameConfigParam.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

RECORDS(DifficultySelectionStorageData)

static const Template<UIDifficultySelectionTab> s_difficultySelectionTab{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_DifficultySelectionTab"};

// The choice

DifficultySelectionData DifficultySelectionController::CreateSelectionDataWithUserDungeonLevel(
    int currentDifficultyLevel, int userDungeonDifficultyLevel,
    std::optional<data::EnumDungeonType> dungeonType, bool inCloud) {
    DifficultySelectionData selection;
    selection.IsEnabled = currentDifficultyLevel > GameConfigParam::FirstRoundSeaDifficultyLevel;
    if (!IsSelectable(dungeonType, inCloud)) {
        selection.IsDisplayOnly = true;
        selection.SelectedLevel = userDungeonDifficultyLevel;
        selection.AvailableLevels = {userDungeonDifficultyLevel};
        return selection;
    }
    selection.SelectedLevel =
        _localFileManager ? RememberedLevel(currentDifficultyLevel) : userDungeonDifficultyLevel;
    selection.AvailableLevels.resize(std::max(currentDifficultyLevel, 0));
    std::iota(selection.AvailableLevels.begin(), selection.AvailableLevels.end(), 1);
    return selection;
}

// Whoever has reached a higher level begins there.
int DifficultySelectionController::RememberedLevel(int currentDifficultyLevel) {
    const auto stored = _localFileManager->Get<DifficultySelectionStorageData>().Load();
    if (stored.LastKnownDifficultyLevel >= currentDifficultyLevel) return stored.SelectedLevel;
    SaveDifficultySelection(currentDifficultyLevel, currentDifficultyLevel);
    return currentDifficultyLevel;
}

void DifficultySelectionController::SaveDifficultySelection(int selectedLevel, int lastKnownDifficultyLevel) {
    if (_localFileManager)
        _localFileManager->Get<DifficultySelectionStorageData>().Save(
            {selectedLevel, lastKnownDifficultyLevel});
}

// The tab

Task<Ptr<UIDifficultySelectionTab>> UIDifficultySelectionTab::Create(Ptr<SceneObject> parent,
                                                                     CancellationToken token) {
    return ui::CreateWidget<UIDifficultySelectionTab>(s_difficultySelectionTab.Address(), std::move(parent),
                                                      std::move(token));
}

void UIDifficultySelectionTab::Setup() {
    for (size_t i = 0; i < _buttons.size(); ++i)
        _buttons[i]->Clicked().Subscribe(this, [this, level = int(i) + 1] { OnLevelButtonClicked(level); });
}

void UIDifficultySelectionTab::SetSelectionData(DifficultySelectionData data) {
    _data = std::move(data);
    Refresh();
}

bool UIDifficultySelectionTab::IsOffered(int level) const {
    return std::ranges::find(_data.AvailableLevels, level) != _data.AvailableLevels.end();
}

void UIDifficultySelectionTab::Refresh() {
    GetSceneObject()->SetActive(_data.IsEnabled);
    if (!_data.IsEnabled) return;
    const size_t count = std::min({_onRoots.size(), _offRoots.size(), _buttons.size()});
    for (size_t i = 0; i < count; ++i) {
        const int level = static_cast<int>(i) + 1;
        const bool isOffered = IsOffered(level), isSelected = level == _data.SelectedLevel;
        _onRoots[i]->SetActive(isOffered && isSelected);
        _offRoots[i]->SetActive(isOffered && !isSelected);
        _buttons[i]->SetInteractable(isOffered && !_data.IsDisplayOnly);
        _buttons[i]->GetSceneObject()->SetActive(isOffered);  // the others stand in the middle
    }
}

void UIDifficultySelectionTab::OnLevelButtonClicked(int level) {
    if (_data.IsDisplayOnly || !IsOffered(level)) return;
    _data.SelectedLevel = level;
    Refresh();
    if (OnDifficultySelected) OnDifficultySelected(level);
}

void UIDifficultySelectionTab::Dispose() {
    if (IsAlive()) Destroy(GetSceneObject());
}

}  // namespace game::screens
