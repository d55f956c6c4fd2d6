#include "screens/missions/SevenDayMissionLayout.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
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
    if (layout) co_await layout->Setup(Ptr<ui::UIGroupTab>(layout->_listTab), "SevenDayMission");
    co_return layout;
}

void SevenDaysLayout::SetData(const SevenDayMissionViewModel& model) {
    ShowMissions(model.Missions);
    for (int i = 0; i < _listTab->TabCount(); ++i) {
        _listTab->SetTabObjects(i, model.IsObtainChallengeMedal(i));
        _listTab->SetLockObjects(i, model.IsLock(i));
    }
    _titleText->SetText(model.Title);
    _deadlineText->SetText(model.Deadline);
    _descriptionText->SetText(model.Description);
}

}  // namespace game::screens
