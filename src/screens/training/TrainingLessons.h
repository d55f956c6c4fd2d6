#pragma once

#include "remote/home/TutorialRemoteLogic.h"
#include "screens/training/TrainingSelectMaterialViewController.h"

namespace platform {
class Button;
}
namespace game::data {
class MstInGameTutorialQuests;
class UserCharacters;
}  // namespace game::data
namespace game::services {
struct IEcosystemAnalyzer;
}
namespace game::ui {
class RZUICanvas;
struct ITopBGPresenter;
struct ITutorialButtonController;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct ITutorialGlobalMenuMask;
}  // namespace game::ui
namespace game::usecases {
class PlacementNameGetter;
class TrainingResults;
}  // namespace game::usecases

namespace game::screens {

class TrainingSelectMaterialDialogPlayer;
class TrainingSelectMaterialPresenter;
struct IGlobalMenuWireFrame;
struct ITrainingWireFrame;
struct IWorldStoryPlayer;

// Points out what to tap next, and keeps everything else from being touched.
class TrainingLessonGuide final : public Object {
public:
    Task<> TapButton(Ptr<Button> button, CancellationToken token);  // a copy of it, above the dark
    Task<> TapHome(CancellationToken token);                        // and goes there

private:
    Inject<ui::ITopBGPresenter> _topBGPresenter;
    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITutorialGlobalMenuMask> _tutorialGlobalMenuMask;
    Inject<ui::RZUICanvas> _systemCanvas;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
};

// How somebody's first training begins, in the portal.
class TrainingPortalLessons final : public Object {
public:
    using Gift = Ptr<remote::ITutorialAddLevelUpCharacterHandler>;

    bool IsActive() const;
    bool IsAboutRanks() const;
    // Ends when the player has tapped the button of his lesson. The gift brings whom he trains with; may be
    // none.
    Task<> Play(Ptr<Button> button, Gift gift, CancellationToken token);

private:
    Task<> Take(Gift gift, CancellationToken token);

    Inject<TrainingLessonGuide> _guide;
    Inject<ITrainingWireFrame> _trainingWireFrame;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<usecases::TrainingResults> _trainingResults;
    Inject<data::UserCharacters> _userCharacters;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
};

// A lesson stands before the usual presenter: it shows which icon to drag where, and lets no other be
// dragged.
class TrainingLesson : public Object, public Implements<ITrainingSelectMaterialViewDelegate> {
public:
    void OnInitialize() override;
    void OnAppear() override;
    void OnSelectedGroundAnchor(Anchor) override {}
    void OnItemSelected(int) override {}
    void OnSortSelected() override {}
    void OnSelectedPlacementTab(int) override {}
    void OnBatchSelection() override {}
    void OnExecuteButtonClicked() override {}
    void OnBulkRankUpButtonClicked() override {}
    void OnDragItemStart(int index) override;
    Task<> OnDragItemEnd(bool isCancel, CancellationToken token) override;
    void OnDragModelStart(int) override {}
    Task<> OnDragModelEnd(bool, CancellationToken) override { return {}; }
    void OnBack() override {}
    void OnUpdate() override;

protected:
    virtual Task<> Introduce(CancellationToken token) { return {}; }
    virtual int IndexOfBase() const = 0;  // in the list
    virtual int IndexOfMaterial(int number) const = 0;
    virtual void PointOutAnswers() {}  // of the questions that follow
    virtual Task<> Complete(CancellationToken token) = 0;

    // -1 without one.
    int IndexOf(const std::function<bool(const data::UIPlacementIconModel&)>& isWanted) const;

    Inject<TrainingSelectMaterialPresenter> _presenter;
    Inject<TrainingSelectMaterialViewController> _viewController;
    Inject<TrainingMaterialList> _list;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<data::MstConst> _mstConst;

private:
    Task<> Play(CancellationToken token);
    Task<> ShowDrag(int index, int order, CancellationToken token);
    int MaterialCount() const;
    void HoldStill();
    void NameWhoIsWanted();

    Inject<TrainingLessonGuide> _guide;
    Inject<TrainingSelection> _selection;
    Inject<TrainingPickup> _pickup;
    Inject<world::IDioramaMarkerPresenter> _markers;
    Inject<usecases::PlacementNameGetter> _placementNameGetter;
    Inject<Camera> _trainingCamera{"TrainingCamera"};
    int _index = -1, _order = 0;  // what to drag, and where
    bool _isRightOne = false;     // under the finger
};

class TrainingSelectMaterialPresenter_FreeLevelUp_01 final : public TrainingLesson {
protected:
    Task<> Introduce(CancellationToken token) override;
    int IndexOfBase() const override;
    int IndexOfMaterial(int number) const override;
    void PointOutAnswers() override;
    Task<> Complete(CancellationToken token) override;

private:
    Inject<TrainingSelectMaterialDialogPlayer> _dialogs;
    Inject<data::MstInGameTutorialQuests> _mstInGameTutorialQuests;
};

class TrainingSelectMaterialPresenter_FreeRankUp_01 final : public TrainingLesson {
protected:
    int IndexOfBase() const override;
    int IndexOfMaterial(int number) const override { return number; }  // the base comes first
    Task<> Complete(CancellationToken token) override;
};

}  // namespace game::screens
