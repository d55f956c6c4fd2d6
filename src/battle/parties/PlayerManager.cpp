#include "battle/parties/PlayerManager.h"

#include <algorithm>

#include "battle/ai/AutoModeRouteNavigator.h"
#include "battle/control/SkillSettingProcessorVisualizer.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "data/user/GameSettings.h"
#include "platform/scene/SceneObject.h"

namespace game::battle {

// How the display takes part in the use of skills.
class PlayerManager::UIMediator final : public Object, public Implements<IUserPartyUiMediator> {
public:
    UIMediator(Ptr<IInGameUIPlayerStatusPresenter> presenter, battle::PlayerEvent& playerEvent)
        : _presenter(std::move(presenter)), _playerEvent(playerEvent) {}

    void OnEndSkillSelecting(bool cancel) override {
        _presenter->EndPlayerSkill(cancel ? InGameUIEndSkillType::Cancel : InGameUIEndSkillType::Execute);
        _playerEvent.Raise(PlayerManagerEndSkillSelectingEvent{cancel});
    }
    void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) override {
        _presenter->Update_PlayerStatus(selectIndex, isValidTouch);
    }
    void OnRequestAutoSkill(const UsableSkillInfo& usableSkillInfo) override {
        _presenter->ForceClickPlayerSkillButtonByAuto(usableSkillInfo);
    }
    void OnStartSkillSelecting(const data::Skill& startSkill) override {
        _playerEvent.Raise(PlayerManagerStartSkillSelectingEvent{startSkill});
    }
    bool IsSelectingIndex() const override { return _presenter->IsSelectingIndexPlayer(); }

private:
    Ptr<IInGameUIPlayerStatusPresenter> _presenter;
    battle::PlayerEvent& _playerEvent;
};

namespace {

class PlayerFeverGaugeMediator final : public Object, public Implements<IFeverGaugeMediator> {
public:
    explicit PlayerFeverGaugeMediator(Ptr<IInGameUIPlayerStatusPresenter> presenter)
        : _presenter(std::move(presenter)) {}
    void SetTensionGaugeNum(float gaugeNum) override { _presenter->SetPlayerTensionGaugeNum(gaugeNum); }

private:
    Ptr<IInGameUIPlayerStatusPresenter> _presenter;
};

}  // namespace

PlayerManager::~PlayerManager() = default;

// ---- Beginning

Task<> PlayerManager::Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                                 const GeneratedInfo& generatedInfo, const InGameModeParam& inGameModeParam,
                                 Ptr<BattleManager> battleManager,
                                 Ptr<IAutoModeTargetCollection> hideTargetCollection) {
    const auto buffsOf = [&](const auto& param) {
        return _explorerPowerBuffFactory->GetBuffFactoryByReceiveFundPassLevel(
            param ? param->ReceiveExplorerPowerFundPassLevel : 0);
    };
    if (IsAdventure(inGameModeParam.Type)) {
        _playerExplorerPowerBuffs = buffsOf(inGameModeParam.AdventureParam);
    } else if (IsRaid(inGameModeParam.Type)) {
        _playerExplorerPowerBuffs = buffsOf(inGameModeParam.RaidParam);
    }
    co_await PrepareAiming();
    co_await UserCharacterManager::Initialize(std::move(userDungeon), generatedInfo, inGameModeParam,
                                              std::move(battleManager), std::move(hideTargetCollection));
}

std::vector<Ptr<PartyBaseController>> PlayerManager::CreateParties(const Ptr<SceneObject>& root,
                                                                   const InGameModeParam& inGameModeParam,
                                                                   const GeneratedInfo& generatedInfo) {
    const Ptr<IInGameUIPlayerStatusPresenter> statusPresenter = PlayerStatusPresenter;
    _routeNavigator = New<AutoModeRouteNavigator>(generatedInfo.DesignInfo.Terrain);
    _feverGaugeMediator = New<PlayerFeverGaugeMediator>(statusPresenter);
    _feverSkillProcessor = New<FeverSkillProcessor>(_feverGaugeMediator, 1.0f);
    _comboProcessor = New<ComboProcessor>(_comboCountPresenter);
    _autoModeMediator = New<AutoModeMediator>();
    _uiMediator = New<UIMediator>(statusPresenter, _playerEvent);
    _formationModel =
        New<PlayerPartyFormationModel>(*MstConst, _playerExplorerPowerBuffs, 1.0f,
                                       *_userFormations->GetCurrentFormation(), _discoverySkillSearcher);

    PartyBaseSettings settings;
    settings.CharacterGroupFlag = CharacterGroupFlag::Player;
    settings.FormationModel = _formationModel;
    settings.AutoModeTargetCollection = _enemyManager;
    settings.AutoModeMediator = _autoModeMediator;
    settings.AutoModeRouteNavigator = _routeNavigator;
    settings.SkillSettingProcessorVisualizer = _skillSettingProcessorVisualizer;
    settings.UserPartyUiMediator = _uiMediator;
    settings.ComboProcessor = _comboProcessor;
    settings.FeverSkillProcessor = _feverSkillProcessor;
    settings.UserCharacterTargetType = TargetType::Player;
    settings.HpGaugeColor = UIParam::PlayerHpColor;
    settings.IsEnableUserInput = settings.IsUseStartAnimation = true;

    _playerPartyController =
        SceneObject::Create("PlayerParty", root)->AddComponent<battle::PlayerPartyController>();
    _playerPartyController->OnControllerCreated(std::move(settings));
    _playerPartyController->BattleSynchronizationEvent().Subscribe(
        this, [this](const auto& controller, const auto& battleController) {
            _playerEvent.Raise(PlayerManagerBattleSynchronizationEvent{controller, battleController});
        });
    _playerEvent.Raise(PlayerManagerTensionGaugeReceiverInitializeEvent{_feverSkillProcessor});
    return {_playerPartyController};
}

void PlayerManager::OnPostInitialize(const Ptr<data::GameSettingControl>& gameSettingControl) {
    const auto party = _playerPartyController;
    _feverSkillProcessor->PostInitialize();
    PlayerStatusPresenter->Setup_PlayerFeverButtonClickAction([party] { party->OnFeverButtonClick(); });
    PlayerStatusPresenter->Setup_PlayerCardClickFunc(
        [party](int index, InGameUIClickType type) { party->OnStartSkillFromClick(index, type); },
        [party](int index) { return party->IsSkillReadyByUserInteraction(index); });
    UpperWindowPresenter->SetOnClickAutoButton([party, gameSettingControl] {
        const bool isAuto = !party->IsAutoMode();
        party->SetAutoMode(isAuto);
        gameSettingControl->IsAutoTmp = isAuto;
        return isAuto;
    });
}

// ---- The battle

bool PlayerManager::IsInBossBattle() const {
    return _playerPartyController && _playerPartyController->IsInBossBattle;
}
bool PlayerManager::IsAutoMode() const {
    return _playerPartyController && _playerPartyController->IsAutoMode();
}

void PlayerManager::OnContinue() { _playerPartyController->Revival(); }
void PlayerManager::OnStartBossBattleDemo(const Ptr<BaseCharacterController>& enemy,
                                          const Ptr<EnemyGroupController>& group) {
    _playerPartyController->OnStartBossBattleDemo();
}
void PlayerManager::OnEndBossBattleDemo(const Ptr<BaseCharacterController>& enemy) {
    _playerPartyController->OnEndBossBattleDemo(enemy);
}

// ---- Auto mode

void PlayerManager::AutoModeMediator::AddAutoModeControls(Ptr<IAutoModeControl> autoModeControl) {
    _autoModeControls.push_back(std::move(autoModeControl));
}
void PlayerManager::AutoModeMediator::AddAutoModeOptionControls(
    Ptr<IAutoModeOptionControl> autoModeOptionControl) {
    _autoModeOptionControls.push_back(std::move(autoModeOptionControl));
}
bool PlayerManager::AutoModeMediator::IsActive() const {
    return std::ranges::all_of(_autoModeControls, [](const auto& each) { return each->IsActive(); });
}
void PlayerManager::AutoModeMediator::SetActive(bool active) {
    for (const auto& each : _autoModeControls) each->SetActive(active);
}
bool PlayerManager::AutoModeMediator::IsFlag(AutoModeFlag flags) const {
    return std::ranges::all_of(_autoModeControls, [=](const auto& each) { return each->IsFlag(flags); });
}
void PlayerManager::AutoModeMediator::SetFlag(AutoModeFlag flags, bool val) {
    for (const auto& each : _autoModeControls) each->SetFlag(flags, val);
}
bool PlayerManager::AutoModeMediator::IsOptionFlag(AutoModeOptionFlag flags) const {
    return std::ranges::all_of(_autoModeOptionControls,
                               [=](const auto& each) { return each->IsOptionFlag(flags); });
}
void PlayerManager::AutoModeMediator::SetOptionFlag(AutoModeOptionFlag flags, bool val) {
    for (const auto& each : _autoModeOptionControls) each->SetOptionFlag(flags, val);
}

void PlayerManager::SearchService::Search(std::vector<TargetSearchResultInfo>& results,
                                          const TargetSeachOwnInfo& ownInfo, const TargetSearchParam& param,
                                          float ownRadius) {
    if (const auto party = _playerManager->GetPlayerParty())
        party->Search(results, ownInfo, param, ownRadius);
}

}  // namespace game::battle
