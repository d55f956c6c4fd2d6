#pragma once

#include <functional>

#include "platform/template/Serialized.h"
#include "screens/missions/MissionViewModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class CanvasGroup;
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIGroupTab;
class UIPlacementIcon;
class UIText;
struct ICmnBtnBackUIPresenter;
}  // namespace game::ui

// How missions are listed.
namespace game::screens {

using MissionAction = std::function<void(const std::string& missionId)>;

// A mission with its reward, and the button to take it or to try the mission.
class UIMissionCollectionCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(UIMissionViewModel mission);

    MissionAction OnCollect, OnChallenge, OnRewardIconSelect;

private:
    void SetTagType(std::optional<data::EnumMissionTagType> tag);
    void ShowButton();

    Serialized<Label> _title{"title"}, _remainTime{"remainTime"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Label> _iconNumber{"iconNumber"}, _progressTxt{"progressTxt"};
    Serialized<Image> _progress{"progress"};
    Serialized<ui::UIButton> _receiveBtn{"receiveBtn"}, _challengeBtn{"challengeBtn"};
    Serialized<SceneObject> _receivableButtonEffect{"receivableButtonEffect"};
    Serialized<ui::UIText> _beginnerMissionTag{"beginnerMissionTag"}, _eventMissionTag{"eventMissionTag"};
    Serialized<ui::UIText> _dailyMissionTag{"dailyMissionTag"}, _weeklyMissionTag{"weeklyMissionTag"};
    Serialized<ui::UIText> _monthlyMissionTag{"monthlyMissionTag"};
    Serialized<ui::UIText> _sevenDayMissionTag{"sevenDayMissionTag"};
    UIMissionViewModel _data;
};

class UIMissionCollectionList final : public CancellationComponent,
                                      public Implements<ui::IRZUICollectionViewDataSource> {
public:
    void Setup() { _collectionView->SetDataSource(this); }
    void SetData(std::vector<UIMissionViewModel> missions);  // begins at the first one

    MissionAction OnCollect, OnChallenge, OnCellIconClick;

    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<UIMissionViewModel> _listData;
};

// A screen with tabs, and the missions of one.
class UIMissionScreen : public CancellationComponent {
public:
    void UpdateTab(int index);  // the missions come with the next data
    void SetEnableCollectAllButton(bool enable);
    void SetCollectAllButton(bool isShown);
    void EnableButtons(bool enable);
    void Dispose();

    std::function<void(int)> OnTabSelected, OnCollectAll;
    std::function<void()> OnClose;
    MissionAction OnCollect, OnChallenge, OnCellIconClick;

protected:
    Task<> Setup(Ptr<ui::UIGroupTab> tabs, std::string screenName);
    void ShowMissions(const IUIMissionGroupViewModel& model);

private:
    Serialized<UIMissionCollectionList> _missionGroupList{"missionGroupList"};
    Serialized<ui::UIButton> _collectAllBtn{"collectAllBtn"};
    Serialized<SceneObject> _receivableCollectAllButtonEffect{"receivableCollectAllButtonEffect"};
    Serialized<SceneObject> _empty{"empty"};
    Serialized<std::vector<SceneObject>> _missionTabBadges{"missionTabBadges"};
    Serialized<CanvasGroup> _mainCanvasGroup{"mainCanvasGroup", Optional};
    Ptr<ui::UIGroupTab> _tabs;
    Ptr<ui::ICmnBtnBackUIPresenter> _backUI;
    int _listTabIndex = 0;
};

class UILayoutMission final : public UIMissionScreen {
public:
    static Task<Ptr<UILayoutMission>> Create(Ptr<SceneObject> parent);  // none without a layout

    void SetData(const IUIMissionGroupViewModel& model) { ShowMissions(model); }

private:
    Serialized<ui::UIGroupTab> _listTab{"listTab"};
};

}  // namespace game::screens
