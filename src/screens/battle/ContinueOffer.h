#pragma once

#include "battle/flow/InGameLogger.h"
#include "data/records/UserDungeon.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/battles/InGameMenuUseCase.h"

namespace game::data {
class MstConst;
class UserManager;
}  // namespace game::data
namespace game::ui {
struct ITapGuard;
}

namespace game::screens {

class DiamondDialog;
struct IInGameWireFrame;

// What the two screens after a defeat have in common: the battle stands still below them, and the player can
// go on for diamonds.
class ContinueOfferPresenter : public Object {
public:
    void OnGameScenePause();
    void OnInitialize() { ShowOffer(); }
    void OnContinue();
    void OnRetire();

protected:
    using Dungeon = std::shared_ptr<data::UserDungeon>;

    virtual Ptr<ui::RZUIViewController> Screen() const = 0;
    virtual const Dungeon& PlayedDungeon() const = 0;
    virtual void ShowOffer() = 0;  // with the diamonds that the player has now
    virtual void SetAnswer(bool isContinued) = 0;

    int64_t Cost() const { return PlayedDungeon()->PlayStatus->NextContinueCost; }
    int64_t RequiredDiamond() const;  // below 0: what is missing
    int64_t LimitDiamond() const;     // that texts can show

    Inject<data::UserManager> _userManager;

private:
    Task<> Continue();
    Task<bool> Pay();
    Task<> OfferShop();
    Task<> Close();

    Inject<usecases::InGameContinueUseCase> _useCase;
    Inject<data::MstConst> _mstConst;
    Inject<DiamondDialog> _diamondDialog;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<IInGameWireFrame> _inGameWireFrame;

    AutoReleaseHandle _autoReleasePauseScene;
    bool _isBusy = false;      // with a payment
    bool _isAnswered = false;  // the screen leaves
};

}  // namespace game::screens
