#pragma once

#include "remote/dungeon/DungeonResultModels.h"
#include "screens/battle/ReportedResult.h"

namespace game::data {
class GameResultHolder;
class InGameNoticeDataCache;
}  // namespace game::data
namespace game::remote {
class UserRemoteLogic;
}
namespace game::services {
struct IProcessMeasurementModule;
}
namespace game::ui {
struct IBgmPlayer;
struct IJinglePlayer;
struct ITutorialFreeTrigger;
}  // namespace game::ui
namespace game::usecases {
class FormationUseCase;
struct IInGameResultUseCase;
struct IMarketplaceSetter;
}  // namespace game::usecases

namespace game::screens {

class UILayoutBattleResult;
struct IInGameResultMainDungeonDefeatSequence;

struct IInGameResultViewDelegate {
    virtual ~IInGameResultViewDelegate() = default;
    virtual void OnStart() = 0;
};

// Announces how the battle for a dungeon has ended. What follows is the presenter's business.
class InGameResultViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        battle::SceneCustom_InGameResultParam Param;
        std::string DungeonId;
    };

    Task<> PlayGameClearEffect();
    Task<> PlayGameOverEffect();
    Task<> PlayTimeOverEffect();
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<IInGameResultViewDelegate> _inGameResultViewDelegate;
    Ptr<UILayoutBattleResult> _resultPresenter;
};

// A victory is reported while it is celebrated. After a defeat the player may go on, or gives up.
class InGameResultPresenter final : public ReportedResultPresenter,
                                    public Implements<IInGameResultViewDelegate> {
public:
    void OnStart() override;

protected:
    Ptr<ui::RZUIViewController> Screen() const override { return _viewController; }

private:
    // What the player had before the victory, and what the server says to it.
    struct Clear {
        std::set<std::string> characterIds, ornamentIds;
        std::vector<data::SurveyLogModel> surveyLogModels;
        remote::InGameResultModel result;
        std::vector<data::EventScore> eventScores;
    };
    Task<> ShowGameClear();
    Task<> Report(std::shared_ptr<Clear> clear);
    Task<> TakeUpResult(std::shared_ptr<Clear> clear);
    Task<> FinishClear(std::shared_ptr<Clear> clear, Task<> covered);
    usecases::InGameResultInfo CreateClearInfo(const Clear& clear) const;

    Task<> ShowGameOver();
    Task<bool> AskToContinue();
    void DoContinue();
    Task<> GiveUp();

    battle::SceneCustom_InGameResultParam& Param() { return _args->Param; }
    const battle::SceneCustom_InGameResultParam& Param() const { return _args->Param; }

    Inject<InGameResultViewController> _viewController;
    Inject<InGameResultViewController::Args> _args;
    Inject<data::GameResultHolder> _gameResultHolder;
    Inject<data::InGameNoticeDataCache> _inGameNoticeSetter;
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<services::IProcessMeasurementModule> _battleHomeProcessMeasurementModule{"Battle_Home"};
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::IJinglePlayer> _jinglePlayer;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<usecases::FormationUseCase> _formationUseCase;
    Inject<usecases::IInGameResultUseCase> _inGameResultUseCase;
    Inject<usecases::IMarketplaceSetter> _marketplaceSetter{Optional};
    Inject<IInGameResultMainDungeonDefeatSequence> _defeatSequence;
};

}  // namespace game::screens
