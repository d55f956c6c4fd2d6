/*
 * Declares the result screen of a friend battle, which adds a battle log and the effects for
 * opened rewards to the common result screen. The base class asks it for the battle through
 * GetBattle.
 */
#pragma once

#include "screens/duel/PvPResult.h"

namespace game::ui {
struct IGetStartStampIconEffectProvider;
}

namespace game::screens {

class HomeContentMissionDataCache;
class UILayoutFriendBattleReuslt;
struct INewGetDiscoveryPlayer;

// How a battle against a friend has ended.
class FriendBattleResultViewController final : public PvPResultViewController {
public:
    struct Args {
        // Shared and changeable although _args is const: opening rewards marks effects as read in
        // it.
        std::shared_ptr<usecases::FriendBattleResultParam> Param;
    };
    explicit FriendBattleResultViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> PlayResult() override;
    Battle GetBattle() const override;
    const std::function<void()>& FinishSequenceAction() const override {
        return _args.Param->FinishSequenceAction;
    }

private:
    // Looks at the judge type, while the stamp is chosen by GameOverType.
    bool IsRetired() const { return _args.Param->GameOverJudgeType == GameOverJudgeType::Retire; }
    Task<> OpenReward(int index);
    Task<> OnRankUpRewardOpened(Model model);
    Task<> OnNewRewardOpened(Model model);

    const Args _args;
    Inject<INewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;
    Inject<ui::IGetStartStampIconEffectProvider> _getStartStampIconEffectProvider;
    // The same object as the base's _pvpLayout, kept under its own type to reach the battle log.
    Ptr<UILayoutFriendBattleReuslt> _layout;
};

}  // namespace game::screens
