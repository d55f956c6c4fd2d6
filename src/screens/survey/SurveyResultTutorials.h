#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "screens/survey/WorldMapInGameResultPresenter.h"

namespace game::ui {
struct IGuideIconProvider;
struct ITutorialButtonController;
struct ITutorialFreeSetter;
}  // namespace game::ui

namespace game::screens {

struct IWorldStoryPlayer;

// Hands all on to the usual presenter of the result. Tutorials change some of it.
class SurveyResultTutorial : public Object, public Implements<IWorldMapInGameResultViewDelegate> {
public:
    void OnInitialize(std::shared_ptr<const data::UserDungeon> dungeon) override {
        _presenter->OnInitialize(std::move(dungeon));
    }
    void OnNext() override { _presenter->OnNext(); }
    Task<> OnRankUpRewardOpened(Model model, CancellationToken token) override {
        return _presenter->OnRankUpRewardOpened(std::move(model), std::move(token));
    }
    Task<> OnRewardOpened(Model model, CancellationToken token) override {
        return _presenter->OnRewardOpened(std::move(model), std::move(token));
    }
    void OnRewardSelected(const Model& model) override { _presenter->OnRewardSelected(model); }
    void OnShowClue(bool isReloaded) override { _presenter->OnShowClue(isReloaded); }
    void OnClickClue(int index) override { _presenter->OnClickClue(index); }
    void OnTapReload() override { _presenter->OnTapReload(); }
    void OnPage2SequenceEnd() override { _presenter->OnPage2SequenceEnd(); }
    void OnDisappear() override { _presenter->OnDisappear(); }

protected:
    Inject<WorldMapInGameResultPresenter> _presenter;
    Inject<WorldMapInGameResultViewController::Args> _args;
};

// The tutorial's dungeon isn't among the player's.
class WorldMapInGameResultPresenter_Main_02_01 final : public SurveyResultTutorial {
public:
    void OnInitialize(std::shared_ptr<const data::UserDungeon>) override {
        _presenter->OnInitialize(_args->Param->TutorialDungeon);
    }
};

// Leads the player to the second clue and on.
class FreeClueResultTutorial : public SurveyResultTutorial {
public:
    void OnInitialize(std::shared_ptr<const data::UserDungeon>) override;
    void OnShowClue(bool isReloaded) override;
    void OnClickClue(int index) override;
    void OnTapReload() override {}
    void OnPage2SequenceEnd() override { _finished.TrySetResult(); }
    void OnDisappear() override;

protected:
    FreeClueResultTutorial(const char* story, data::EnumTutorialFree tutorial)
        : _story(story), _tutorial(tutorial) {}

private:
    Task<> GuideToClue();
    Task<> GuideToNext();
    Task<AutoReleaseHandle> PointAt(Ptr<Rectangle> target, std::function<void()> onClick);
    CancellationToken Token() const { return _viewController->ViewToken(); }

    const char* const _story;
    const data::EnumTutorialFree _tutorial;
    Inject<WorldMapInGameResultViewController> _viewController;
    Inject<IWorldStoryPlayer> _worldStoryPlayer;
    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    CompletionSource<> _finished;  // the second page's steps
    bool _isClueSelected = false;
    bool _choosesFreely = false;  // there is nothing to be led to
};

class WorldMapInGameResultPresenter_FreeClue_01 final : public FreeClueResultTutorial {
public:
    WorldMapInGameResultPresenter_FreeClue_01()
        : FreeClueResultTutorial("StoryTellerScenario/Tutorial/free_clue_01_result.story",
                                 data::EnumTutorialFree::FreeClue01) {}
};
class WorldMapInGameResultPresenter_FreeClue_02 final : public FreeClueResultTutorial {
public:
    WorldMapInGameResultPresenter_FreeClue_02()
        : FreeClueResultTutorial("StoryTellerScenario/Tutorial/free_clue_02_result.story",
                                 data::EnumTutorialFree::FreeClue02) {}
};

}  // namespace game::screens
