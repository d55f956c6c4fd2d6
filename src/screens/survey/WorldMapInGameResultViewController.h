#pragma once

#include "platform/container/Inject.h"
#include "screens/survey/WorldMapInGameResultParam.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
struct IGlobalBattleResourceSource;
}

namespace game::screens {

class UILayoutSurveyResult;
struct ICopyableTapArea;
struct SurveyResultViewModel;

// Answers the result of a survey. During tutorials somebody stands before the usual presenter.
struct IWorldMapInGameResultViewDelegate {
    using Model = data::UIPlacementIconModel;

    virtual ~IWorldMapInGameResultViewDelegate() = default;
    // Without a dungeon it is the one that the result names.
    virtual void OnInitialize(std::shared_ptr<const data::UserDungeon> dungeon = nullptr) = 0;
    virtual void OnNext() = 0;
    // The rewards, as they are opened and afterwards. The next one waits.
    virtual Task<> OnRankUpRewardOpened(Model model, CancellationToken token) = 0;
    virtual Task<> OnRewardOpened(Model model, CancellationToken token) = 0;
    virtual void OnRewardSelected(const Model& model) = 0;
    // The clues. They are shown anew after they were drawn again.
    virtual void OnShowClue(bool isReloaded) = 0;
    virtual void OnClickClue(int index) = 0;
    virtual void OnTapReload() = 0;
    virtual void OnPage2SequenceEnd() {}
    virtual void OnDisappear() {}
};

class WorldMapInGameResultView final : public ui::RZUIView {};

// Plays the steps of a survey's result. A tap anywhere skips what it can.
class WorldMapInGameResultViewController final : public ui::RZUIViewControllerOf<WorldMapInGameResultView> {
public:
    struct Args {
        std::shared_ptr<WorldMapInGameResultParam> Param;
    };
    using ViewModel = std::shared_ptr<SurveyResultViewModel>;

    Ptr<UILayoutSurveyResult> Layout() const { return _resultUI; }

    // Runs the first page's steps while a tap skips them.
    void BeginPage1();
    void EndPage1();
    // Up to the moment when the player may go on. After the clues were drawn again only they are played.
    Task<> DoPage2Sequence(ViewModel viewModel, bool isPlayReload, bool isShowReloadButton);
    Task<> CompleteReload();  // the old clues leave
    Task<> DoClueSelectAnimationSequence(ViewModel viewModel);
    Task<> Hide();

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    void CreateSkipTapArea();
    Task<> DoSelectClueSequence(ViewModel viewModel, bool isPlayReload, bool isShowReloadButton);

    Inject<IWorldMapInGameResultViewDelegate> _viewDelegate;
    Inject<ICopyableTapArea> _copyableTapArea;
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    Ptr<UILayoutSurveyResult> _resultUI;
    CancellationToken _token;  // of the view
};

}  // namespace game::screens
