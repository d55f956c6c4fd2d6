#pragma once

#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::battle {
class BattleManager;
class UserCharacterManager;
struct IInGameMediator;
struct IInGameUISequenceDelegate;
}  // namespace game::battle
namespace game::ui {
struct ISystemSePlayer;
}
namespace game::usecases {
struct IInGameDioramaController;
}

namespace game::screens {

struct IInGameStartWireFrame;

struct IInGameStartTransitionStatus {
    virtual ~IInGameStartTransitionStatus() = default;
    virtual bool IsEndTransition() const = 0;  // the battle can be seen
};

struct IInGameStartSePlayer {
    virtual ~IInGameStartSePlayer() = default;
    virtual void PlayStartLandingSe() = 0;
};
class InGameStartSePlayer final : public Object, public Implements<IInGameStartSePlayer> {
public:
    void PlayStartLandingSe() override;

private:
    Inject<ui::ISystemSePlayer> _sePlayer;
};
class TutorialInGameStartSePlayer final : public Object, public Implements<IInGameStartSePlayer> {
public:
    void PlayStartLandingSe() override {}
};

// Plays the opening of a battle: the party leaps from its diorama into the field. Nobody acts until it has
// landed.
class InGameStartViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        Ptr<IInGameStartTransitionStatus> InGameStartTransitionStatus;
        usecases::SceneParam_InGameStart StartParam;
        Ptr<battle::IInGameMediator> InGameMediator;
    };

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> PlayStartMotion(CancellationToken cancellationToken);
    Task<> PlayLeap(CancellationToken cancellationToken);
    Task<> PlayElements(CancellationToken cancellationToken);

    Inject<Args> _args;
    Inject<IInGameStartWireFrame> _inGameStartWireFrame;
    Inject<usecases::IInGameDioramaController> _dioramaManager;
    Inject<battle::UserCharacterManager> _playerManager;
    Inject<battle::BattleManager> _battleManager;
    Inject<battle::IInGameUISequenceDelegate> _inGameUISequenceDelegate;
    Inject<IInGameStartSePlayer> _startSePlayer;
};

}  // namespace game::screens
