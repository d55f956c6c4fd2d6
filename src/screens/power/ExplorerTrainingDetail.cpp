/*
 * Fills the window that lists the explorer's buffs. Once the window has loaded, it creates its
 * layout from a prefab, has the view models made for the level in its arguments, and hands them
 * one by one to the cells of the layout. With a previous level in the arguments, the cells show
 * the gain between the two levels instead of the totals.
 */
#include "screens/power/ExplorerTrainingDetail.h"

#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/power/ExplorerBuffs.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UIExplorerTrainingDetailCell final : public CancellationComponent {
public:
    void Setup(const ExplorerTrainingDetailBuffViewModel& viewModel) {
        _buffName->SetText(viewModel.BuffName);
        _buffValue->SetText(viewModel.BuffValue);
        // Not awaited: name and value are there at once and the picture follows. The load carries
        // the cell's own token, so it is tied to the cell and not to the window's task.
        AsyncFlow::Run(_picture.Load(
            _buffIcon, UIResources::IconHelper::GetSearchBonusBuffIconPath(viewModel.BuffIconPath),
            GetCancellationToken()));
    }

private:
    Serialized<Label> _buffName{"buffName"}, _buffValue{"buffValue"};
    Serialized<Image> _buffIcon{"buffIcon"};
    ui::PictureSlot _picture;
};
static const ComponentType<UIExplorerTrainingDetailCell> s_trainingDetailCell;

struct UIExplorerTrainingDetail final : CancellationComponent {
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<std::vector<UIExplorerTrainingDetailCell>> cells{"cells"};
};
static const Template<UIExplorerTrainingDetail> s_trainingDetail{
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_ExplorerTrainingDetail"};

Task<> ExplorerTrainingDetailViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UIExplorerTrainingDetail>(s_trainingDetail.Address(),
                                                                            View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The window of the explorer's power has no layout");
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                 "onExplorerTrainingDetailClose");
    const auto level = _args.ReceiveExplorerPowerFundPassLevel;
    // A previous level of 0 still asks for a gain, because only a negative one, such as the
    // default -1, means that there is none.
    const auto values = _args.IsDiff() ? _viewModelCreator->CreateExplorerTrainingDetailViewModel(
                                             _args.PrevReceiveExplorerPowerFundPassLevel, level)
                                       : _viewModelCreator->CreateExplorerTrainingDetailViewModel(level);
    // The number of cells is the layout's and needn't match the values. With 4 values and 6 cells
    // the last two are hidden; with fewer cells than values, the rest of the values isn't shown.
    size_t index = 0;
    for (const auto& cell : layout->cells) {
        const bool isUsed = index < values.size();
        cell->GetSceneObject()->SetActive(isUsed);
        if (isUsed) cell->Setup(values[index++]);
    }
}

}  // namespace game::screens
