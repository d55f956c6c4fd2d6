#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/template/Serialized.h"
#include "screens/windows/CommonWindow.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Animator;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsScreenButton;
struct IUILayerRoot;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
}

// What the results of duels, friend battles and raids share.
namespace game::screens {

class LeagueGauge;
class UIDropRewardList;
struct ICommonWireFrame;
struct IHomeWaiter;
struct IStatusDetailPlayer;

// Rewards that open one after the other, a tap anywhere that skips, and the way back to the map.
class UILayoutBattleRewards : public CancellationComponent {
public:
    using Model = data::UIPlacementIconModel;

    std::function<void()> OnBack, OnClickScreen;
    std::function<void(const Model&)> OnRewardSelected;

    Task<> WaitInAnimInterval();
    [[nodiscard]] AutoReleaseHandle SkipTouchScreen();  // taps skip while it is held
    void SetActiveScreenButton(bool enable);
    Task<> PlayInAnimBackButton(Ptr<Timeline> timeline = nullptr);  // the usual one by default

    void SetUpReward(const std::vector<Model>& iconModels);
    Task<> OpenReward(int index);            // its box, scrolled into view
    Task<> PlayRewardOpenEffect(int index);  // over it
    Task<> ShowReward(int index);            // both, with a sound
    Vector3 GetIconTransform(const Model& model) const;

protected:
    void SetupRewards(const std::string& backButtonCancelId);

private:
    Serialized<UIDropRewardList> _rewardList{"rewardList"};
    Serialized<Animator> _rewardEffectTemplate{"rewardEffectTemplate"};  // with the states "In" and "Out"
    Serialized<ui::UIPartsScreenButton> _screenButton{"screenButton"};
    Serialized<ui::UIButton> _backButton{"backButton"};
    Serialized<Timeline> _buttonInTimeline{"buttonInTimeline"};
    Serialized<float> _waitInAnimInterval{"waitInAnimInterval", 0.5f};  // seconds, before anything moves

    AutoReleaseHandle _backKey;
};

class BattleResultViewController : public CommonWindow {
protected:
    using Model = data::UIPlacementIconModel;

    // Binds the layout's taps. Those for the way back and for rewards wait until all has been shown.
    void SetUpLayout(Ptr<UILayoutBattleRewards> layout);
    virtual Task<> PlayResult() = 0;
    virtual void OnResultPlayed() {}
    virtual const std::function<void()>& FinishSequenceAction() const = 0;
    Task<> ViewDidAppear() override;  // doesn't wait for the result: touches come through only afterwards

    bool IsSkipped() const { return _skip.IsCancellationRequested(); }
    CancellationToken SkipToken() const { return _skip.Token(); }
    // Who has skipped waits for none of the animations that begin afterwards; nothing that plays is cut off.
    Task<> PlayStep(std::function<Task<>()> play);
    Task<> PlayLeague(const LeagueGauge& gauge);

    Inject<ICommonWireFrame> _commonWireFrame;

private:
    Task<> Play();
    Task<> ShowDetail(Model model);
    Task<> Leave();

    Inject<IHomeWaiter> _homeWaiter;
    Inject<IStatusDetailPlayer> _statusDetailPlayer{Optional};
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUILoading> _uiLoading;
    Ptr<UILayoutBattleRewards> _rewardLayout;
    CancellationTokenSource _skip;
};

}  // namespace game::screens
