/*
 * Declares the cards, the layout and the controller on which the results of player battles are
 * built. A derived controller creates its layout, passes it to SetUpBattle and describes the
 * battle through GetBattle; the base fills the layout, plays the parties and opens the damage
 * report. Setting up and playing are separate: what is set up stays hidden until its Play method
 * runs.
 */
#pragma once

#include "platform/math/Color.h"
#include "screens/duel/BattleResult.h"
#include "screens/routing/Windows.h"
#include "usecases/battles/ResultParams.h"

namespace platform {
class CanvasGroup;
class Label;
template <class T>
class IFactory;
}  // namespace platform
namespace game::remote {
class AccountManager;
}
namespace game::ui {
class ExButton;
struct IBattleResourceSource;
struct IGameResourceSource;
}  // namespace game::ui
namespace game::usecases {
class ItemIconNameGetter;
class PvPRewards;
}  // namespace game::usecases

// What the results of duels and friend battles share.
namespace game::screens {

class PvpResultDamageReportViewController;
class UIPartsCard;

// A fighter, as the battle has left him.
class UIPartsFriendBattleResultCard final : public CancellationComponent {
public:
    struct Resources {
        Ptr<ui::IBattleResourceSource> Battle;  // pictures of those who fought
        Ptr<ui::IGameResourceSource> Game;
    };
    // None leaves the card away. It is unseen until it appears.
    void SetUp(const usecases::InGamePvPResultCharacterInfo* character, const Color32& hpColor,
               const Resources& resources);
    // To be called after SetUp, which makes the card transparent.
    Task<> PlayAppear();

private:
    Serialized<UIPartsCard> _card{"card"};
    Serialized<Timeline> _appear{"appear"};
    // Its alpha hides the card between SetUp and PlayAppear, while the object stays active.
    Serialized<CanvasGroup> _canvasGroup{"canvasGroup"};
};

// The layout knows nothing of the rules of a battle: it is given names, parties and the outcome,
// and reports a tap on the damage button through OnDamageReport.
class UILayoutPvPResult : public UILayoutBattleRewards {
public:
    using Characters = std::vector<usecases::InGamePvPResultCharacterInfo>;
    using Resources = UIPartsFriendBattleResultCard::Resources;

    // May be empty; it is checked at each tap.
    std::function<void()> OnDamageReport;

    void SetUpPlayerParty(const std::string& name, const Characters& party, const Resources& resources);
    void SetUpFriendParty(const std::string& name, const Characters& party, const Resources& resources);
    void SetWinLoseStamp(GameOverType type);
    // Ends after the interval between two pairs, not when the cards have finished appearing.
    Task<> PlayFadeInUserCharacters(size_t index);  // of both parties
    Task<> PlayWinLoseStamp();
    Task<> PlayFadeInReward(bool hasRewards);
    void ShowDamageReportButton();

protected:
    // For the derived layout to call once it is created: it connects the report button and hides
    // it.
    void SetupPvP(const std::string& backButtonCancelId);

private:
    Serialized<Timeline> _winLoseStampTimeline{"winLoseStampTimeline"};
    Serialized<Timeline> _showRewardTimeline{"showRewardTimeline"};
    // The pause before the next pair, or before the stamp after the last one.
    Serialized<float> _waitFadeInCharaIconInterval{"waitFadeInCharaIconInterval", 0.15f};  // seconds
    Serialized<Label> _playerName{"playerName"}, _friendName{"friendName"};
    Serialized<std::vector<UIPartsFriendBattleResultCard>> _playerCharacterCards{"playerCharacterCards"};
    Serialized<std::vector<UIPartsFriendBattleResultCard>> _friendCharacterCards{"friendCharacterCards"};
    // The win and lose pictures are chosen during set-up; showing the stamp is a step of its own.
    Serialized<SceneObject> _stamp{"stamp", Optional}, _winStamp{"winStamp"}, _loseStamp{"loseStamp"};
    Serialized<SceneObject> _receivedRewardTxt{"receivedRewardTxt"};  // in place of rewards
    Serialized<ui::ExButton> _damageReportButton{"damageReportButton"};
};

class PvPResultViewController : public BattleResultViewController {
protected:
    // Holds references, so GetBattle must refer to data that outlives the returned value, not to
    // locals. It is filled by position, which makes the order of the fields matter.
    struct Battle {
        // The type is written with its namespace because the field has the same name.
        game::GameOverType GameOverType{};
        const std::string& FriendName;
        const UILayoutPvPResult::Characters &PlayerCharacters, &FriendCharacters;
    };
    virtual Battle GetBattle() const = 0;

    void SetUpBattle(Ptr<UILayoutPvPResult> layout);
    // Connects the report button, so an override has to call this one to keep the report working.
    void OnResultPlayed() override;
    // Gives the player what the battle has brought, and shows it.
    template <class Param>
    void ReceiveRewards(const Param& param, const std::optional<data::FriendBattleChallengerReward>& reward);

    Task<> PlayParties();  // up to the stamp
    // Empty until ReceiveRewards has run, and also when there was nothing to show.
    const std::vector<Model>& IconModels() const { return _iconModels; }

private:
    std::vector<Model> CreateRewardIconModelList(
        const std::optional<data::FriendBattleChallengerReward>& reward,
        const std::vector<data::UserCharacter>& userCharacters,
        const std::vector<data::UserOrnament>& userOrnaments) const;
    void ShowDamageReport();

    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ui::IGameResourceSource> _gameResourceSource;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<usecases::PvPRewards> _rewards;
    Inject<IFactory<PvpResultDamageReportViewController>> _damageReportFactory;
    Windows _windows;
    // Set by SetUpBattle, which therefore has to run before the parties are played or rewards
    // received.
    Ptr<UILayoutPvPResult> _pvpLayout;
    std::vector<Model> _iconModels;
};

}  // namespace game::screens
