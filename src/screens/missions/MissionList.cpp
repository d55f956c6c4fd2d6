#include "screens/missions/MissionList.h"

#include "framework/localization/Localization.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const ComponentType<UIMissionCollectionList> s_missionList;
static const Template<UIMissionCollectionCell> s_missionCell{
    "Prefabs/UI/OutGame/Mission/UI_Parts_MissionCell"};
static const Template<UILayoutMission> s_missionLayout{"Prefabs/UI/OutGame/Mission/UI_Layout_Mission"};

static void Allow(const Ptr<ui::UIButton>& button, bool isEnabled) {
    button->SetInteractable(isEnabled);
    button->SetGrayOut(!isEnabled);
}

// ---- a mission

void UIMissionCollectionCell::SetData(UIMissionViewModel mission) {
    _data = std::move(mission);
    _title->SetText(_data.TitleText);
    _data.Reward().ShowIn(_icon);
    _iconNumber->SetText(ToNumberFixedCultureString(_data.RewardItemNum));
    _progressTxt->SetText(_data.ProgressText);
    _progress->SetFillAmount(_data.ProgressValue);
    _remainTime->SetText(_data.RemainTime);
    SetTagType(_data.MissionTagType);
    ShowButton();

    const auto tell = [this](MissionAction UIMissionCollectionCell::*action) {
        return [this, action] {
            if (const auto tapped = this->*action) tapped(_data.Id);
        };
    };
    _icon->OnClickUp = tell(&UIMissionCollectionCell::OnRewardIconSelect);
    _receiveBtn->SetButtonEvent({this, tell(&UIMissionCollectionCell::OnCollect)});
    _challengeBtn->SetButtonEvent({this, tell(&UIMissionCollectionCell::OnChallenge)});
}

void UIMissionCollectionCell::ShowButton() {
    const bool isChallenge = !_data.IsReceived && !_data.IsAchieved();
    const bool isReceivable = !_data.IsReceived && _data.IsAchieved();
    _receiveBtn->GetSceneObject()->SetActive(!isChallenge);
    _receiveBtn->SetText(
        Localization::Get(_data.IsReceived ? "dlg_mission_received" : "dlg_mission_receive"));
    Allow(_receiveBtn, isReceivable);
    _challengeBtn->GetSceneObject()->SetActive(isChallenge);
    Allow(_challengeBtn, _data.ChallengeButtonEnable);
    _receivableButtonEffect->SetActive(isReceivable);
}

void UIMissionCollectionCell::SetTagType(std::optional<data::EnumMissionTagType> tag) {
    using Tag = data::EnumMissionTagType;
    const std::tuple<Tag, Ptr<ui::UIText>, const char*> labels[] = {
        {Tag::Daily, _dailyMissionTag, "mission_tag_daily"},
        {Tag::Weekly, _weeklyMissionTag, "mission_tag_weekly"},
        {Tag::Monthly, _monthlyMissionTag, "mission_tag_monthly"},
        {Tag::TermEvent, _eventMissionTag, "mission_tag_event"},
        {Tag::Beginner, _beginnerMissionTag, "mission_tag_beginner"},
        {Tag::SevenDays, _sevenDayMissionTag, "mission_tag_seven_day"}};
    for (const auto& [type, label, text] : labels) {
        label->GetSceneObject()->SetActive(type == tag);
        if (type == tag) label->SetText(Localization::Get(text));
    }
}

// ---- the missions of a tab

void UIMissionCollectionList::SetData(std::vector<UIMissionViewModel> missions) {
    _listData = std::move(missions);
    _collectionView->ReloadData();
    _collectionView->ResetScrollPosition();
}

Ptr<ui::RZUICollectionViewCell> UIMissionCollectionList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIMissionCollectionCell>();
    cell->OnCollect = OnCollect;
    cell->OnChallenge = OnChallenge;
    cell->OnRewardIconSelect = OnCellIconClick;
    cell->SetData(_listData.at(indexPath.Row));
    return cell;
}

// ---- the screen

Task<Ptr<UILayoutMission>> UILayoutMission::Create(Ptr<SceneObject> parent) {
    const auto object = co_await ui::InstantiateWidget(s_missionLayout.Address(), std::move(parent));
    const auto layout = object ? object->GetComponent<UILayoutMission>() : nullptr;
    if (layout) co_await layout->Setup(Ptr<ui::UIGroupTab>(layout->_listTab), "Mission");
    co_return layout;
}

Task<> UIMissionScreen::Setup(Ptr<ui::UIGroupTab> tabs, std::string screenName) {
    _tabs = tabs;
    const auto self = Ptr<UIMissionScreen>(this);
    const auto tell = [self](MissionAction UIMissionScreen::*action) {
        return [self, action](const std::string& missionId) {
            if (self && self.Get()->*action) (self.Get()->*action)(missionId);
        };
    };
    _tabs->Setup();
    _tabs->Init(0);
    _tabs->OnSelected = [self](int index) {
        if (self && self->OnTabSelected) self->OnTabSelected(index);
    };
    _missionGroupList->Setup();
    _missionGroupList->OnCollect = tell(&UIMissionScreen::OnCollect);
    _missionGroupList->OnChallenge = tell(&UIMissionScreen::OnChallenge);
    _missionGroupList->OnCellIconClick = tell(&UIMissionScreen::OnCellIconClick);
    _collectAllBtn->SetButtonEvent({this, [this] {
                                        if (OnCollectAll) OnCollectAll(_listTabIndex);
                                    }});
    for (const auto& badge : _missionTabBadges) badge->SetActive(false);

    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnClose) OnClose();
                             }},
                            screenName);
    _backUI->Show();
    ui::PlaySystemSe("mission_open");
}

void UIMissionScreen::UpdateTab(int index) {
    if (index == _listTabIndex) return;
    _tabs->Change(index, true);
    _listTabIndex = index;
}

void UIMissionScreen::ShowMissions(const IUIMissionGroupViewModel& model) {
    auto missions = model.SelectMissionByTabType(_listTabIndex);
    _empty->SetActive(missions.empty());
    _missionGroupList->SetData(std::move(missions));
    int tab = 0;
    for (const auto& badge : _missionTabBadges) badge->SetActive(model.HasReceivableMissionByTabType(tab++));
    const bool isReceivable = model.HasReceivableMissionByTabType(_listTabIndex);
    _receivableCollectAllButtonEffect->SetActive(isReceivable);
    SetEnableCollectAllButton(isReceivable);
}

void UIMissionScreen::SetEnableCollectAllButton(bool enable) { Allow(_collectAllBtn, enable); }
void UIMissionScreen::SetCollectAllButton(bool isShown) {
    _collectAllBtn->GetSceneObject()->SetActive(isShown);
}
void UIMissionScreen::EnableButtons(bool enable) {
    if (_mainCanvasGroup) _mainCanvasGroup->SetInteractable(enable);
}
void UIMissionScreen::Dispose() {
    if (_backUI) _backUI->Hide();
}

}  // namespace game::screens
