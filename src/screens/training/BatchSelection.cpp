#include "screens/training/BatchSelection.h"

#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/Widget.h"
#include "usecases/training/BatchMaterialSelection.h"

namespace game::screens {

using Model = usecases::BatchSelectionModel;

struct UILayoutBatchSelection final : CancellationComponent {
    Serialized<ui::ExSwitchButton> isContainRarity0{"isContainRarity0"}, isContainRarity1{"isContainRarity1"},
        isContainRarity2{"isContainRarity2"}, isContainRank1{"isContainRank1"},
        isContainRank2{"isContainRank2"}, isContainRank3{"isContainRank3"};
    Serialized<ui::UIGroupTab> isContainDidTrainingTab{"isContainDidTrainingTab"},  // the first tab means yes
        isOnlyReinforceMaterialTab{"isOnlyReinforceMaterialTab"};
    Serialized<ui::UIButton> cancelButton{"cancelButton"}, decideButton{"decideButton"};
    Serialized<Label> alertText{"alertText"};

    std::vector<std::pair<Ptr<ui::ExSwitchButton>, bool Model::*>> Switches() const {
        return {{isContainRank1, &Model::IsContainRank1},     {isContainRank2, &Model::IsContainRank2},
                {isContainRank3, &Model::IsContainRank3},     {isContainRarity0, &Model::IsContainRarity0},
                {isContainRarity1, &Model::IsContainRarity1}, {isContainRarity2, &Model::IsContainRarity2}};
    }
    std::vector<std::pair<Ptr<ui::UIGroupTab>, bool Model::*>> Tabs() const {
        return {{isContainDidTrainingTab, &Model::IsContainDidTraining},
                {isOnlyReinforceMaterialTab, &Model::IsOnlyReinforceMaterial}};
    }
};
static const Template<UILayoutBatchSelection> s_batchSelection{
    "Prefabs/UI/OutGame/Training/UI_Layout_BatchSelectionDialog"};

Task<> TrainingBatchSelectionViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutBatchSelection>(s_batchSelection.Address(),
                                                                View()->GetSceneObject());
    if (!_layout) co_return;
    for (const auto& [button, criterion] : _layout->Switches()) {
        ui::GameUIManager::GetInstance()->SetButtonEvent(
            button,
            {this, [this, button, criterion] { Change(criterion, !button->IsExSwitchButtonEnable()); }});
    }
    for (const auto& [tab, criterion] : _layout->Tabs()) {
        tab->Setup();
        tab->Init(_result.BatchSelectionModel.*criterion ? 0 : 1);
        tab->OnSelected = [this, criterion](int index) { Change(criterion, index == 0); };
    }
    _layout->cancelButton->SetWithCancel(Localization::Get("cmn_mes_cancel"), "BatchSelectionCancel",
                                         {this, [this] { Close(); }});
    _layout->decideButton->Set(Localization::Get("cmn_mes_decide"), {this, [this] { Decide(); }});
    Update(true);
}

void TrainingBatchSelectionViewController::Change(Criterion criterion, bool value) {
    _result.BatchSelectionModel.*criterion = value;
    Update(false);
}

void TrainingBatchSelectionViewController::Update(bool immediate) {
    const auto& model = _result.BatchSelectionModel;
    _result.BatchSelectionExecuteResult = _batchSelectionExecutor->GetBatchSelection(_type, model);
    for (const auto& [button, criterion] : _layout->Switches())
        button->ChangeState(model.*criterion, immediate, false);
    for (const auto& [tab, criterion] : _layout->Tabs()) tab->Change(model.*criterion ? 0 : 1, false);

    const size_t count = _result.BatchSelectionExecuteResult.size();
    const bool isCharacter = _type == DioramaPlacementType::Character;
    _layout->decideButton->SetInteractable(count > 0);
    _layout->alertText->SetText(
        count > 0
            ? Localization::Get("batch_selection_result",
                                Localization::Get(isCharacter ? "cmn_mes_character" : "cmn_mes_item"), count)
            : Localization::Get(isCharacter ? "batch_selection_alert_character"
                                            : "batch_selection_alert_ornament"));
}

void TrainingBatchSelectionViewController::Decide() {
    _result.NeedApply = true;
    Close();
}

Task<usecases::BatchSelectionResult> BatchSelectionPlayer::PlayBatchSelectionAsync(
    Parent parent, DioramaPlacementType type) {
    using Key = usecases::BatchSelectionLocal::ModelType;
    const auto key = type == DioramaPlacementType::Ornament ? Key::TrainingItem : Key::TrainingCharacter;
    const auto window = _batchSelectionFactory->Create({_batchSelectionLocal->Load(key), type});
    co_await _windows.ShowAndWait(parent, window);
    if (window->Result().NeedApply) _batchSelectionLocal->Save(key, window->Result().BatchSelectionModel);
    co_return window->Result();
}

}  // namespace game::screens
