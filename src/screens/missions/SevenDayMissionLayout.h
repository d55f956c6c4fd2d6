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

class UILayoutSevenDayMission final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutSevenDayMission>> Create(Ptr<SceneObject> parent);  // none without a layout

    void UpdateTab(int index);  // the missions come with the next data
    void SetData(const SevenDayMissionViewModel& model);
    void SetEnableCollectAllButton(bool enable);
    void SetCollectAllButton(bool isShown);
    void EnableButtons(bool enable);
    void Dispose();

    std::function<void(int)> OnTabSelected, OnCollectAll;
    std::function<void()> OnClose;
    MissionAction OnCollect, OnChallenge, OnCellIconClick;

private:
    Task<> Setup();
    void UpdateMissionTab(const SevenDayMissionViewModel& model);

    Serialized<UISevenDayGroupTab> _listTab{"listTab"};
    Serialized<UIMissionCollectionList> _missionGroupList{"missionGroupList"};
    Serialized<ui::UIButton> _collectAllBtn{"collectAllBtn"};
    Serialized<SceneObject> _receivableCollectAllButtonEffect{"receivableCollectAllButtonEffect"};
    Serialized<SceneObject> _empty{"empty"};
    Serialized<std::vector<SceneObject>> _missionTabBadges{"missionTabBadges"};
    Serialized<CanvasGroup> _mainCanvasGroup{"mainCanvasGroup", Optional};
    Serialized<Label> _titleText{"titleText"}, _deadlineText{"deadlineText"};
    Serialized<Label> _descriptionText{"descriptionText"};
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    int _listTabIndex = 0;
};

}  // namespace game::screens
