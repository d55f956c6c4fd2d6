/*
 * Declares the manager that holds the player's party, with the events it sends out and the helpers
 * it keeps for auto mode, display, combo and fever. It fits into UserCharacterManager by
 * overriding its set-up steps, Initialize, CreateParties and OnPostInitialize. News goes out
 * through a single event, whose payload is one of the small structs declared first. The nested
 * AutoModeMediator gathers auto-mode controls behind one switch, and SearchService gives target
 * searches a way in through the injected manager.
 */
#pragma once

#include <any>

#include "battle/control/PartyGauges.h"
#include "battle/parties/PlayerParty.h"
#include "battle/parties/UserCharacterManager.h"
#include "battle/units/FormationBonuses.h"
#include "data/user/UserFormations.h"

namespace game::battle {

class AutoModeRouteNavigator;

// What the player's party does, for tutorials and others who wait for it.
struct PlayerManagerBattleSynchronizationEvent {
    // The pair has the same order as in PlayerPartyController's BattleSynchronizationEvent, which
    // allows the second to be none, so listeners must test it before use.
    Ptr<UserCharacterController> Controller;
    Ptr<UserCharacterController> BattleController;  // who leads the fight
};
struct PlayerManagerTensionGaugeReceiverInitializeEvent {
    Ptr<ITensionGaugeReceiver> TensionGaugeReceiver;
};
struct PlayerManagerStartSkillSelectingEvent {
    data::Skill StartSkill;
};
struct PlayerManagerEndSkillSelectingEvent {
    // An event built without a value reports a selection that was not cancelled.
    bool IsCancel = false;
};
using PlayerEvent = Event<const std::any&>;  // one of the above

// The player's side of adventures and raids: his current team, with all that he sees of it.
class PlayerManager : public UserCharacterManager {
public:
    class AutoModeMediator;
    class UIMediator;
    class SearchService;

    // AutoModeRouteNavigator and the nested mediators are still incomplete types here, so a
    // destructor body that needs them must stand after their definitions.
    ~PlayerManager() override;
    Task<> Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                      const GeneratedInfo& generatedInfo, const InGameModeParam& inGameModeParam,
                      Ptr<BattleManager> battleManager,
                      Ptr<IAutoModeTargetCollection> hideTargetCollection) override;

    // Listeners get a std::any and must ask for the exact struct: any_cast on a pointer gives null
    // for another type, while any_cast by value throws.
    battle::PlayerEvent& PlayerEvent() { return _playerEvent; }
    bool IsInBossBattle() const override;
    bool IsAutoMode() const;
    // Hands out the member itself, so the reference follows later changes to the pointer and ends
    // with the manager.
    const Ptr<PlayerPartyController>& PlayerPartyController() const { return _playerPartyController; }

    void OnContinue() override;
    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>& enemy,
                               const Ptr<EnemyGroupController>& group) override;
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>& enemy) override;

protected:
    std::vector<Ptr<PartyBaseController>> CreateParties(const Ptr<SceneObject>& root,
                                                        const InGameModeParam& inGameModeParam,
                                                        const GeneratedInfo& generatedInfo) override;
    void OnPostInitialize(const Ptr<data::GameSettingControl>& gameSettingControl) override;

private:
    // The name chooses among bindings of the same interface. It is a plain string, so the compiler
    // cannot check it against the binding.
    Inject<IAutoModeTargetCollection> _enemyManager{"EnemyManager"};
    Inject<IInGameUIComboCountPresenter> _comboCountPresenter;
    Inject<data::UserFormations> _userFormations;
    Inject<IDiscoverySkillSearcher> _discoverySkillSearcher;
    Inject<IExplorerPowerBuffFactory> _explorerPowerBuffFactory;

    // Written with battle:: because the accessor of the same name hides the type inside this
    // class.
    Ptr<battle::PlayerPartyController> _playerPartyController;
    Ref<PlayerPartyFormationModel> _formationModel;
    Ref<AutoModeMediator> _autoModeMediator;
    Ref<UIMediator> _uiMediator;
    Ref<AutoModeRouteNavigator> _routeNavigator;
    Ref<ComboProcessor> _comboProcessor;
    Ref<IFeverGaugeMediator> _feverGaugeMediator;
    Ref<FeverSkillProcessor> _feverSkillProcessor;
    Ref<world::ExplorerPowerBuffs> _playerExplorerPowerBuffs;  // none outside adventures and raids
    battle::PlayerEvent _playerEvent;
};

// One switch for all that auto mode does to the party: on when everything is.
class PlayerManager::AutoModeMediator final : public Object, public Implements<IAutoModeMediator> {
public:
    void AddAutoModeControls(Ptr<IAutoModeControl> autoModeControl) override;
    void AddAutoModeOptionControls(Ptr<IAutoModeOptionControl> autoModeOptionControl) override;
    bool IsActive() const override;
    void SetActive(bool active) override;
    bool IsFlag(AutoModeFlag flags) const override;
    void SetFlag(AutoModeFlag flags, bool val) override;
    bool IsOptionFlag(AutoModeOptionFlag flags) const override;
    void SetOptionFlag(AutoModeOptionFlag flags, bool val) override;

private:
    // Two lists, because the interfaces take different flags: these controls AutoModeFlag, the
    // option controls AutoModeOptionFlag.
    std::vector<Ptr<IAutoModeControl>> _autoModeControls;
    std::vector<Ptr<IAutoModeOptionControl>> _autoModeOptionControls;
};

// Where others search among the player's characters.
class PlayerManager::SearchService final : public Object, public Implements<ITargetSearchServiceMediator> {
public:
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override;

private:
    Inject<PlayerManager> _playerManager;
};

}  // namespace game::battle
