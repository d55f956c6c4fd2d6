#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/scenes/BackButton.h"
#include "screens/survey/WorldMapSurveyPlanPresenter.h"

namespace game::ui {
struct IGuideIconProvider;
struct ITopBGPresenter;
struct ITutorialButtonController;
struct ITutorialFreeSetter;
}  // namespace game::ui

namespace game::screens {

struct ITutorialStoryPlayer;
struct IWorldStoryPlayer;

// A tutorial that stands before the usual presenter of the plan. While it plays, the screen takes no touches:
// the player taps a copy of the start button that lies above it.
class SurveyPlanTutorial : public Object, public Implements<IWorldMapSurveyPlanDelegate> {
public:
    void OnViewDidLoad() override;
    void OnInitialize() override;
    void OnAppear() override;
    void OnUnload() override;
    void OnChangeTeam(bool, int) override {}
    void OnDifficultySelected(int) override {}
    bool OnBattleStart() override { return _presenter->OnBattleStart(); }
    void OnDeleteDungeon() override {}
    void OnBack() override { ReleaseCopy(); }

protected:
    virtual Task<> Play() = 0;  // once the screen has appeared
    virtual void RunFlow(Task<> flow);

    Ptr<UILayoutSurveyPlan> Layout() const { return _viewController->Layout(); }
    CancellationToken Token() const { return _viewController->ViewToken(); }
    const WorldMapSurveyPlanParam& Param() const { return _args->WorldMapSurveyPlanParam; }
    Task<> TapStart();  // a hand points at the button until the player has tapped it
    bool StartSurvey();

    Inject<WorldMapSurveyPlanPresenter> _presenter;
    Inject<WorldMapSurveyPlanViewController> _viewController;
    Inject<WorldMapSurveyPlanViewController::Args> _args;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;

private:
    Task<> PlayWhenAppeared();
    void ReleaseCopy();

    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    CompletionSource<> _appeared;
    std::shared_ptr<IDisposable> _copy;
};

// The first survey of all: nothing is checked, and it leads to the tutorial's battle.
class WorldMapSurveyPlanPresenter_TutorialMain01_01 final : public SurveyPlanTutorial {
public:
    void OnViewDidLoad() override;
    void OnUnload() override;
    bool OnBattleStart() override;
    void OnBack() override {}

protected:
    Task<> Play() override;
    void RunFlow(Task<> flow) override { AsyncFlow::Run(std::move(flow)); }

private:
    Task<> StartInGame();

    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::MstConst> _mstConst;
    std::optional<BackButtonHold> _backButtonHold;
};

// The button is offered until a survey has begun.
class WorldMapSurveyPlanPresenter_TutorialMain02_01 : public SurveyPlanTutorial {
public:
    void OnUnload() override;
    bool OnBattleStart() override { return true; }

protected:
    Task<> Play() override;
    virtual Task<> Introduce();
    virtual Task<bool> TryStart();  // or the player leaves for good

private:
    Inject<ui::ITopBGPresenter> _topBGPresenter;
    AutoReleaseHandle _background;
};

// A survey that costs nothing and leads to a clue.
class WorldMapSurveyPlanPresenter_FreeClue_01 : public WorldMapSurveyPlanPresenter_TutorialMain02_01 {
public:
    void OnInitialize() override;
    bool OnBattleStart() override { return SurveyPlanTutorial::OnBattleStart(); }

protected:
    Task<> Introduce() override { return {}; }
    Task<bool> TryStart() override;
};

// The same, after the clues that have led there were shown.
class WorldMapSurveyPlanPresenter_FreeClue_02 final : public WorldMapSurveyPlanPresenter_FreeClue_01 {
protected:
    Task<> Introduce() override;

private:
    Inject<ITutorialStoryPlayer> _tutorialStoryPlayer;
};

// The first survey below a cloud.
class WorldMapSurveyPlanPresenter_TutorialFreeOpenCloud final : public SurveyPlanTutorial {
public:
    void OnChangeTeam(bool isLeft, int index) override { _presenter->OnChangeTeam(isLeft, index); }
    void OnDeleteDungeon() override { _presenter->OnDeleteDungeon(); }
    void OnBack() override {}

protected:
    Task<> Play() override;

private:
    Inject<ITutorialStoryPlayer> _tutorialStoryPlayer;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
};

}  // namespace game::screens
