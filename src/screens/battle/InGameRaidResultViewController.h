#pragma once

#include "screens/battle/ReportedResult.h"
#include "usecases/battles/BattleEndUseCases.h"

namespace game::screens {

class UILayoutRaidBattleResult;

struct IInGameRaidResultViewDelegate {
    virtual ~IInGameRaidResultViewDelegate() = default;
    virtual void OnInitialize() = 0;
};

// Announces how a raid has ended for the player.
class InGameRaidResultViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        battle::InGameRaidResultParam Param;
    };

    Task<> PlayClear(CancellationToken token);
    Task<> PlayGameOver(CancellationToken token);
    Task<> PlayTimeUp(CancellationToken token);

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<IInGameRaidResultViewDelegate> _viewDelegate;
    Ptr<UILayoutRaidBattleResult> _layout;
};

class InGameRaidResultPresenter final : public ReportedResultPresenter,
                                        public Implements<IInGameRaidResultViewDelegate> {
public:
    void OnInitialize() override;

protected:
    Ptr<ui::RZUIViewController> Screen() const override { return _viewController; }

private:
    static constexpr float EscapeDistance = 40, EscapeVelocity = 0.5f;  // of the boss when the time is up

    Task<> ShowResult();
    Task<> Report(Task<> covered);
    Task<usecases::InGameRaidEndResultModel> RequestEnd(std::vector<data::SurveyLogModel> surveyLogModels);
    std::vector<std::string> NewAcquiredIds(const std::vector<data::DisplayObtainInfo>& obtained,
                                            std::set<std::string> knownIds) const;

    Task<> PlayEffect();
    Task<> PlayGameClear();
    Task<> PlayGameOver();
    Task<> PlayTimeUp();
    void HideHPGauges() const;
    void LetBossesEscape() const;

    battle::InGameRaidResultParam& Param() { return _args->Param; }
    const battle::InGameRaidResultParam& Param() const { return _args->Param; }

    Inject<InGameRaidResultViewController> _viewController;
    Inject<InGameRaidResultViewController::Args> _args;
    Inject<usecases::InGameRaidResultUseCase> _useCase;
};

}  // namespace game::screens
