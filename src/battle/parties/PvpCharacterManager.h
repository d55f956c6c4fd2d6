/*
 * Declares the manager of a battle between two players' teams, whose state is two Side records of
 * the same shape and one auto-mode mediator for both. The sides are filled step by step during
 * set-up, and SettingsOf turns a filled one into the settings its party starts with. After that,
 * each side's navigator works from where the other party stands, and the search services reach the
 * parties through the injected manager.
 */
#pragma once

#include "battle/control/PartyGauges.h"
#include "battle/parties/PvpParty.h"
#include "battle/parties/UserCharacterManager.h"
#include "battle/units/FormationBonuses.h"
#include "data/user/UserFormations.h"

namespace game::battle {

// Two players' teams against each other, both on their own: the player's, and the opponent's, whose side is
// called the friend's.
class PvpCharacterManager : public UserCharacterManager {
public:
    class PvpAutoModeRouteNavigator;
    class PlayerSearchService;
    class FriendSearchService;

    ~PvpCharacterManager() override;
    Task<> Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                      const GeneratedInfo& generatedInfo, const InGameModeParam& inGameModeParam,
                      Ptr<BattleManager> battleManager,
                      Ptr<IAutoModeTargetCollection> hideTargetCollection) override;

protected:
    std::vector<Ptr<PartyBaseController>> CreateParties(const Ptr<SceneObject>& root,
                                                        const InGameModeParam& inGameModeParam,
                                                        const GeneratedInfo& generatedInfo) override;
    void OnPostInitialize(const Ptr<data::GameSettingControl>& gameSettingControl) override;

private:
    // What belongs to one of the two parties.
    struct Side {
        // Null until AddParties, which the search services test for.
        Ptr<PvpPartyController> Party;
        Ref<IUserPartyFormationModel> FormationModel;
        Ref<PvpAutoModeRouteNavigator> Navigator;
        Ref<IUserPartyUiMediator> UiMediator;
        // Written with battle:: because the member bears the name of its own type.
        Ref<battle::ComboProcessor> ComboProcessor;
        Ref<IFeverGaugeMediator> FeverGaugeMediator;
        Ref<battle::FeverSkillProcessor> FeverSkillProcessor;
        // Filled by Initialize, ahead of everything else in the side.
        Ref<world::ExplorerPowerBuffs> ExplorerPowerBuffs;
    };
    // CreateParties calls these four in this order. The navigators made in SetUpSides need both
    // parties, and StartParties needs the navigators, processors and formation models in place.
    void AddParties(const Ptr<SceneObject>& root, const Vector3& friendPosition);
    void SetUpSides();
    void CreateFormations(const data::UserFriendFormation& friendFormation);
    void StartParties();
    PartyBaseSettings SettingsOf(const Side& side) const;

    Inject<IInGameUIComboCountPresenter> _comboCountPresenter;
    Inject<IInGameUIOpponentStatusPresenter> _opponentStatusPresenter;
    Inject<data::UserFormations> _userFormations;
    Inject<IExplorerPowerBuffFactory> _explorerPowerBuffFactory;
    Inject<IReadOnlyInGameLogger> _inGameLogger;
    // Both loggers of a pair have the same type, so only the name tells them apart. Swapped names
    // would still compile and would log one side's damage as the other's.
    Inject<IAttackDamageLogger> _playerAttackDamageLogger{"Player"}, _friendAttackDamageLogger{"Friend"};
    Inject<IReceiveDamageLogger> _playerReceiveDamageLogger{"Player"}, _friendReceiveDamageLogger{"Friend"};

    Side _player, _friend;
    Ref<IAutoModeMediator> _autoModeMediator;
};

// Leads one party to the other.
class PvpCharacterManager::PvpAutoModeRouteNavigator final
    : public Object,
      public Implements<IAutoModeRouteNavigator, IAutoModeTargetCollection> {
public:
    // The order of the arguments matters, since both have the same type: the party to lead comes
    // first, the one to approach second.
    PvpAutoModeRouteNavigator(Ptr<PartyBaseController> ownParty, Ptr<PartyBaseController> targetParty)
        : _ownParty(std::move(ownParty)), _targetParty(std::move(targetParty)) {}

    std::optional<float> CalcTargetDistance(RelativeTargetFlags targetFlags, const Vector3& currentPosition,
                                            const Ptr<ITarget>& target, AutoModeFlag autoModeFlag) override;
    std::optional<Vector3> TryToGetNextTargetPoint(const Vector3& currentPosition) override;
    // Current and next point are the same here. Asking for either works it out afresh and resets
    // the position that IsValidTargetPosition compares with.
    std::optional<Vector3> TryToGetCurrentTargetPoint(const Vector3& currentPosition) override {
        return TryToGetNextTargetPoint(currentPosition);
    }
    bool IsValidTargetPosition(const Vector3& position) const override;  // until the other party has moved
    // Nothing to prepare, because points and targets are worked out when they are asked for.
    void OnPreUpdateTarget(const Vector3& currentPosition) override {}
    void SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag flags) override;

private:
    Ptr<PartyBaseController> _ownParty, _targetParty;
    // Where the other party stood when a point was last worked out. Only TryToGetNextTargetPoint
    // writes it, so IsValidTargetPosition means something only after that call.
    Vector3 _lastTargetPartyPosition;
};

class PvpCharacterManager::PlayerSearchService final : public Object,
                                                       public Implements<ITargetSearchServiceMediator> {
public:
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override;

private:
    // The manager is held instead of the party, because the party is made later, in AddParties,
    // and is looked up afresh in each search.
    Inject<PvpCharacterManager> _pvpCharacterManager;
};
class PvpCharacterManager::FriendSearchService final : public Object,
                                                       public Implements<ITargetSearchServiceMediator> {
public:
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override;

private:
    Inject<PvpCharacterManager> _pvpCharacterManager;
};

}  // namespace game::battle
