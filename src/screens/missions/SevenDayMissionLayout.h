#pragma once

#include "screens/missions/MissionList.h"
#include "screens/missions/SevenDayMissionViewModels.h"
#include "ui/widgets/UIGroupTab.h"

// How the missions of a player's first days are seen.
namespace game::screens {

// A tab for each day. One whose missions aren't there yet is locked; one whose medal was won says so.
class UISevenDayGroupTab final : public ui::UIGroupTab {
public:
    bool Setup() override;
    void SetTabObjects(int index, bool isActive);
    void SetLockObjects(int index, bool isLocked);

protected:
    bool CanClick(int index) const override;

private:
    Serialized<std::vector<SceneObject>> _tabObjects{"tabObjects"};  // the medals
    Serialized<std::vector<SceneObject>> _lockObjects{"lockObjects"};
};

class UILayoutSevenDayMission final : public UIMissionScreen {
public:
    static Task<Ptr<UILayoutSevenDayMission>> Create(Ptr<SceneObject> parent);  // none without a layout

    void SetData(const SevenDayMissionViewModel& model);

private:
    Serialized<UISevenDayGroupTab> _listTab{"listTab"};
    Serialized<Label> _titleText{"titleText"}, _deadlineText{"deadlineText"};
    Serialized<Label> _descriptionText{"descriptionText"};
};

}  // namespace game::screens
