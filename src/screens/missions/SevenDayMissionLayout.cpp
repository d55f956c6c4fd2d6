#include "screens/missions/SevenDayMissionLayout.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using SevenDaysLayout = UILayoutSevenDayMission;

static const ComponentType<UISevenDayGroupTab> s_dayTabs;
static const Template<SevenDaysLayout> s_sevenDays{"Prefabs/UI/OutGame/Mission/UI_Layout_7DayChallenge"};

// ---- the days

bool UISevenDayGroupTab::Setup() {
    if (!UIGroupTab::Setup()) return false;
    for (const auto& medal : _tabObjects) medal->SetActive(false);
    for (const auto& lock : _lockObjects) lock->SetActive(false);
    return true;
}

bool UISevenDayGroupTab::CanClick(int index) const { return !_lockObjects[index]->IsActiveSelf(); }

void UISevenDayGroupTab::SetTabObjects(int index, bool isActive) { ShowBadge(_tabObjects, index, isActive); }
void UISevenDayGroupTab::SetLockObjects(int index, bool isLocked) {
    if (index < 0 || index >= static_cast<int>(_lockObjects.size())) return;
    _lockObjects[index]->SetActive(isLocked);
    Buttons()[index]->SetInteractable(!isLocked);
}

// ---- the screen

Task<Ptr<SevenDaysLayout>> SevenDaysLayout::Create(Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<SevenDaysLayout>(s_sevenDays.Address(), std::move(parent));
    if (layout) co_await layout->Setup();
    co_return layout;
}

Task<> SevenDaysLayout::Setup() {
    const auto self = Ptr<SevenDaysLayout>(this);
    const auto tell = [self](MissionAction SevenDaysLayout::*action) {
        return [self, action](const std::string& missionId) {
            if (self && self.Get()->*action) (self.Get()->*action)(missionId);
        };
    };
    _listTab->Setup();
    _listTab->Init(0);
    _listTab->OnSelected = [self](int index) {
        if (self && self->OnTabSelected) self->OnTabSelected(index);
    };
    _missionGroupList->Setup();
    _missionGroupList->OnCollect = tell(&SevenDaysLayout::OnCollect);
    _missionGroupList->OnChallenge = tell(&SevenDaysLayout::OnChallenge);
    _missionGroupList->OnCellIconClick = tell(&SevenDaysLayout::OnCellIconClick);
    _collectAllBtn->SetButtonEvent({this, [this] {
                                        if (OnCollectAll) OnCollectAll(_listTabIndex);
                                    }});
    for (const auto& badge : _missionTabBadges) badge->SetActive(false);

    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnClose) OnClose();
                             }},
                            "SevenDayMission");
    _backUI->Show();
    ui::PlaySystemSe("mission_open");
}

void SevenDaysLayout::UpdateTab(int index) {
    if (index == _listTabIndex) return;
    _listTab->Change(index, true);
    _listTabIndex = index;
}

void SevenDaysLayout::SetData(const SevenDayMissionViewModel& model) {
    auto missions = model.Missions.SelectMissionByTabType(_listTabIndex);
    _empty->SetActive(missions.empty());
    _missionGroupList->SetData(std::move(missions));
    UpdateMissionTab(model);
    const bool isReceivable = model.Missions.HasReceivableMissionByTabType(_listTabIndex);
    _receivableCollectAllButtonEffect->SetActive(isReceivable);
    SetEnableCollectAllButton(isReceivable);
    _titleText->SetText(model.Title);
    _deadlineText->SetText(model.Deadline);
    _descriptionText->SetText(model.Description);
}

void SevenDaysLayout::UpdateMissionTab(const SevenDayMissionViewModel& model) {
    int tab = 0;
    for (const auto& badge : _missionTabBadges)
        badge->SetActive(model.Missions.HasReceivableMissionByTabType(tab++));
    for (int i = 0; i < _listTab->TabCount(); ++i) {
        _listTab->SetTabObjects(i, model.IsObtainChallengeMedal(i));
        _listTab->SetLockObjects(i, model.IsLock(i));
    }
}

void SevenDaysLayout::SetEnableCollectAllButton(bool enable) {
    _collectAllBtn->SetInteractable(enable);
    _collectAllBtn->SetGrayOut(!enable);
}
void SevenDaysLayout::SetCollectAllButton(bool isShown) {
    _collectAllBtn->GetSceneObject()->SetActive(isShown);
}
void SevenDaysLayout::EnableButtons(bool enable) {
    if (_mainCanvasGroup) _mainCanvasGroup->SetInteractable(enable);
}
void SevenDaysLayout::Dispose() {
    if (_backUI) _backUI->Hide();
}

}  // namespace game::screens
