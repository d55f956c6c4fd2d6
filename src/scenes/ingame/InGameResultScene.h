#pragma once

#include "scenes/base/PageSceneBase.h"
#include "screens/routing/InGameWireFrames.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class InGameContinueViewController;
class InGamePvPResultViewController;
class InGameRaidResultViewController;
class InGameResultViewController;
class InGameRetireViewController;
}  // namespace game::screens
namespace game::usecases {
struct InGameSubSceneTransitionInfo;
}

namespace game::scenes {

struct PvPResultEntryParam;

// Over a battle that has ended: what it brought. It ends once, with the way on.
class InGameResultScene final
    : public Implements<PageSceneBase, screens::IInGameResultWireFrame, screens::IInGamePvPResultWireFrame,
                        screens::IInGameResultSceneTransitionWireFrame> {
public:
    void EndResult(usecases::BattleResult result) override;
    void ToContinue() override;
    Task<bool> ShowContinueDialog(std::shared_ptr<data::UserDungeon> userDungeon) override;
    Task<bool> ShowRetireDialog(std::shared_ptr<data::UserDungeon> userDungeon,
                                Ptr<battle::InGameLogger> inGameLogger) override;

    Task<Ptr<ISceneTransition>> CreateResultTransition(float delayTime) override;
    Task<Ptr<ISceneTransition>> CreateFailedTransition() override;
    Task<> RemoveResultTransition(Ptr<ISceneTransition> transition) override;

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    SceneIgnorePauseType IgnorePauseType() const override { return SceneIgnorePauseType::IgnorePauseAll; }
    Task<> StartScene() override;

private:
    Ref<ui::RZUIViewController> CreateScreen();
    Ref<ui::RZUIViewController> Create(const battle::SceneCustom_InGameResultParam& result);
    Ref<ui::RZUIViewController> Create(const battle::InGameRaidResultParam& result);
    Ref<ui::RZUIViewController> Create(const PvPResultEntryParam& result);
    void End(usecases::InGameSubSceneTransitionInfo info);

    Inject<IFactory<screens::InGameResultViewController>> _resultFactory;
    Inject<IFactory<screens::InGameRaidResultViewController>> _raidResultFactory;
    Inject<IFactory<screens::InGamePvPResultViewController>> _pvpResultFactory;
    Inject<IFactory<screens::InGameContinueViewController>> _continueFactory;
    Inject<IFactory<screens::InGameRetireViewController>> _retireFactory;
    bool _hasEnded = false;
};

}  // namespace game::scenes
