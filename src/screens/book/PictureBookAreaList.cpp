#include "screens/book/PictureBookAreaList.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIStatusLevel.h"

namespace game::screens {

static const Template<UIPictureBookAreaPanel> s_areaPanel{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_PictureBookAreaPanel"};
static const Template<UIPictureBookAreaList> s_areaList{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_PictureBookAreaList"};
static const ComponentType<UIPictureBookAreaTabContent> s_areaTabContent;

// ---- a panel

Ptr<Button> UIPictureBookAreaPanel::GetRootButton() const { return _rootButton->Button(); }
Ptr<Button> UIPictureBookAreaPanel::GetSurveyRateButton() const { return _surveyButton->Button(); }
Ptr<SceneObject> UIPictureBookAreaPanel::GetChallengeButtonObject() const {
    return _surveyButton->GetSceneObject();
}

void UIPictureBookAreaPanel::BindButtons() {
    if (std::exchange(_isInitialize, true)) return;
    _rootButton->SetButtonEvent({this, [this] {
                                     if (OnSelect) OnSelect();
                                 }});
    _surveyButton->SetButtonEvent({this, [this] {
                                       if (OnSurvery) OnSurvery();
                                   }});
}

void UIPictureBookAreaPanel::SetData(const PictureBookAreaViewModel& viewModel) {
    BindButtons();
    if (_remainingTime) {
        _remainingTime->SetText(viewModel.RemainingTime);
        _remainingTime->GetSceneObject()->SetActive(viewModel.HasEndDate);
    }
    _areaDescription->SetText(viewModel.AreaDescription);
    _completed->SetActive(viewModel.IsCompleted);
    _badge->SetActive(viewModel.HasBadge);
    _newBadge->SetActive(viewModel.HasNewBadge);
    _startCount->SetText(viewModel.StartCount);
    const auto showRate = [this](const Ptr<Label>& label, const std::string& rate, bool isMax) {
        data::UIUtility::SetText(label, rate, (isMax ? Ptr<Label>(_rateMax) : label)->GetColor());
    };
    showRate(_characterRate, viewModel.CharacterRate, viewModel.IsCharacterRateMax);
    showRate(_ornamentRate, viewModel.OrnamentRate, viewModel.IsOrnamentRateMax);
    _surveyButton->GetSceneObject()->SetActive(viewModel.HasChallengeButton);
    if (viewModel.HasChallengeButton) {
        _surveyButton->SetText(viewModel.IsCompleted ? "" : Format("{0}%", viewModel.SurveyRate));
        _surveyRateBar->SetBackRate(static_cast<float>(viewModel.SurveyRate) / 100);
    }
    AsyncFlow::Run(SetAreaIcon(viewModel.AreaIconId));
}

Task<> UIPictureBookAreaPanel::SetAreaIcon(std::string areaIconId) {
    _areaIcon->GetSceneObject()->SetActive(false);
    const bool isThere = co_await _areaIconPicture.Load(
        _areaIcon, UIResources::IconHelper::GetAreaIconSPath(areaIconId), GetCancellationToken());
    _areaIcon->GetSceneObject()->SetActive(isThere);
}

// ---- the list

void UIPictureBookAreaList::SetData(Models data) {
    for (const auto& panel : std::exchange(_panels, {})) Destroy(panel.second->GetSceneObject());
    for (const auto& model : data) {
        const Ptr<UIPictureBookAreaPanel> pattern =
            model.HasEndDate ? _areaEventPanelPrefab : _areaPanelPrefab;
        const auto object = Clone(*pattern->GetSceneObject(), _root);
        object->SetActive(true);
        const auto panel = object->GetComponent<UIPictureBookAreaPanel>();
        panel->SetData(model);
        const auto& id = model.PictureBookId;
        panel->OnSelect = [this, id] {
            if (OnSelected) OnSelected(id);
        };
        panel->OnSurvery = [this, id] {
            if (OnSurveyRateSelected) OnSurveyRateSelected(id);
        };
        _panels.emplace_back(id, panel);
    }
}

Ptr<UIPictureBookAreaPanel> UIPictureBookAreaList::PanelOf(const std::string& pictureBookId) const {
    const auto found =
        std::ranges::find(_panels, pictureBookId, [](const auto& panel) { return panel.first; });
    return found == _panels.end() ? nullptr : found->second;
}
Ptr<Rectangle> UIPictureBookAreaList::GetCellTransform(const std::string& pictureBookId) const {
    const auto panel = PanelOf(pictureBookId);
    return panel ? RectangleOf(*panel->GetChallengeButtonObject()) : nullptr;
}
Ptr<Button> UIPictureBookAreaList::GetAreaButton(const std::string& pictureBookId) const {
    const auto panel = PanelOf(pictureBookId);
    return panel ? panel->GetRootButton() : nullptr;
}
Ptr<Button> UIPictureBookAreaList::GetSurveyRateButton(const std::string& pictureBookId) const {
    const auto panel = PanelOf(pictureBookId);
    return panel ? panel->GetSurveyRateButton() : nullptr;
}

// ---- the tab

void UIPictureBookAreaTabContent::Setup(UIPictureBookAreaList::Models data) {
    _emptyText->SetText(Localization::Get("picturebook_held_event_nothing"));
    _emptyText->GetSceneObject()->SetActive(data.empty());
    _areaList->SetData(std::move(data));
    _areaList->OnSelected = [this](const std::string& id) {
        if (OnAreaSelected) OnAreaSelected(id);
    };
    _areaList->OnSurveyRateSelected = [this](const std::string& id) {
        if (OnSelectedSurveyRateSelected) OnSelectedSurveyRateSelected(id);
    };
}

}  // namespace game::screens
