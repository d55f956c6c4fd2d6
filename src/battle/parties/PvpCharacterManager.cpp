/*
 * Builds and runs a fight between two players' teams, treating both alike through one Side record
 * each. Initialize gives each side its explorer power buffs. CreateParties then makes the party
 * objects, the helpers around them and the formation models, and starts each party from its
 * collected settings. OnPostInitialize joins the buttons on screen to the parties. During the
 * fight each side's navigator leads its party towards the other, and the two search services pass
 * target searches on to the party they stand for.
 */
#include "battle/parties/PvpCharacterManager.h"

#include "battle/control/SkillSettingProcessorVisualizer.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "platform/scene/SceneObject.h"

namespace game::battle {

namespace {

// Both parties are always in auto mode, with all it can do.
class DummyAutoModeMediator final : public Object, public Implements<IAutoModeMediator> {
public:
    // A control is switched on once, as it is added, and is not kept. Since SetActive and SetFlag
    // do nothing, no later call through this mediator can turn it off.
    void AddAutoModeControls(Ptr<IAutoModeControl> control) override {
        control->SetActive(true);
        control->SetFlag(AutoModeFlag::BossMode, true);
    }
    void AddAutoModeOptionControls(Ptr<IAutoModeOptionControl> control) override {
        // Each option is named here, so a new AutoModeOptionFlag has to join this list as well:
        // IsOptionFlag would report it as on although no control had been told.
        for (const auto option : {AutoModeOptionFlag::TargetEnemy, AutoModeOptionFlag::UseSkill,
                                  AutoModeOptionFlag::SmashBO, AutoModeOptionFlag::PickUpItems})
            control->SetOptionFlag(option, true);
    }
    bool IsActive() const override { return true; }
    void SetActive(bool) override {}
    bool IsFlag(AutoModeFlag) const override { return true; }
    void SetFlag(AutoModeFlag, bool) override {}
    bool IsOptionFlag(AutoModeOptionFlag) const override { return true; }
    void SetOptionFlag(AutoModeOptionFlag, bool) override {}
};

InGameUIEndSkillType EndType(bool cancel) {
    return cancel ? InGameUIEndSkillType::Cancel : InGameUIEndSkillType::Execute;
}

// One object serves as both the skill display and the fever gauge of its side, and passes each
// call to the presenter. OpponentDisplay does the same for the other side. They are two classes
// because the presenters' interfaces name their methods differently, so a change in one usually
// belongs in the other too.
class PlayerDisplay final : public Object, public Implements<IUserPartyUiMediator, IFeverGaugeMediator> {
public:
    explicit PlayerDisplay(Ptr<IInGameUIPlayerStatusPresenter> presenter)
        : _presenter(std::move(presenter)) {}
    void OnEndSkillSelecting(bool cancel) override { _presenter->EndPlayerSkill(EndType(cancel)); }
    void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) override {
        _presenter->Update_PlayerStatus(selectIndex, isValidTouch);
    }
    void OnRequestAutoSkill(const UsableSkillInfo& info) override {
        _presenter->ForceClickPlayerSkillButtonByAuto(info);
    }
    void OnStartSkillSelecting(const data::Skill&) override {}
    bool IsSelectingIndex() const override { return _presenter->IsSelectingIndexPlayer(); }
    void SetTensionGaugeNum(float gaugeNum) override { _presenter->SetPlayerTensionGaugeNum(gaugeNum); }

private:
    Ptr<IInGameUIPlayerStatusPresenter> _presenter;
};
class OpponentDisplay final : public Object, public Implements<IUserPartyUiMediator, IFeverGaugeMediator> {
public:
    explicit OpponentDisplay(Ptr<IInGameUIOpponentStatusPresenter> presenter)
        : _presenter(std::move(presenter)) {}
    void OnEndSkillSelecting(bool cancel) override { _presenter->EndOpponentSkill(EndType(cancel)); }
    void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) override {
        _presenter->Update_OpponentStatus(selectIndex, isValidTouch);
    }
    void OnRequestAutoSkill(const UsableSkillInfo& info) override {
        _presenter->ForceClickOpponentSkillButtonByAuto(info);
    }
    void OnStartSkillSelecting(const data::Skill&) override {}
    bool IsSelectingIndex() const override { return _presenter->IsSelectingIndexOpponent(); }
    void SetTensionGaugeNum(float gaugeNum) override { _presenter->SetOpponentTensionGaugeNum(gaugeNum); }

private:
    Ptr<IInGameUIOpponentStatusPresenter> _presenter;
};

}  // namespace

PvpCharacterManager::~PvpCharacterManager() = default;

// This is a coroutine: userDungeon and the pointers are its own copies, but generatedInfo and
// inGameModeParam are references that are still read after the first wait. The caller must keep
// both alive until the task is done.
Task<> PvpCharacterManager::Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                                       const GeneratedInfo& generatedInfo,
                                       const InGameModeParam& inGameModeParam,
                                       Ptr<BattleManager> battleManager,
                                       Ptr<IAutoModeTargetCollection> hideTargetCollection) {
    const auto* param = inGameModeParam.PvPParam();
    // The buffs must be there before CreateParties runs, since the formation models take them when
    // they are built. Missing parameters count as level 0 here and are refused only in
    // CreateParties.
    _player.ExplorerPowerBuffs = _explorerPowerBuffFactory->GetBuffFactoryByReceiveFundPassLevel(
        param ? param->PlayerReceiveExplorerPowerFundPassLevel : 0);
    _friend.ExplorerPowerBuffs = _explorerPowerBuffFactory->GetBuffFactoryByReceiveFundPassLevel(
        param ? param->OpponentReceiveExplorerPowerFundPassLevel : 0);
    co_await PrepareAiming();
    co_await UserCharacterManager::Initialize(std::move(userDungeon), generatedInfo, inGameModeParam,
                                              std::move(battleManager), std::move(hideTargetCollection));
}

std::vector<Ptr<PartyBaseController>> PvpCharacterManager::CreateParties(
    const Ptr<SceneObject>& root, const InGameModeParam& inGameModeParam,
    const GeneratedInfo& generatedInfo) {
    const auto* param = inGameModeParam.PvPParam();
    // The opponent's formation is dereferenced below, so it is tested along with the battle type
    // and the parameters. The test comes first, so that no party object has been made when this
    // throws.
    if (!IsPvPBattle(inGameModeParam.Type) || !param || !param->UserFriendFormation) {
        throw ArgumentOutOfRangeException("No battle between players: " +
                                          std::string(EnumText(inGameModeParam.Type)));
    }
    AddParties(root, generatedInfo.DesignInfo.EndPosition);
    SetUpSides();
    CreateFormations(*param->UserFriendFormation);
    StartParties();
    return {_player.Party, _friend.Party};
}

void PvpCharacterManager::AddParties(const Ptr<SceneObject>& root, const Vector3& friendPosition) {
    const auto add = [&](const char* name) {
        const auto party = SceneObject::Create(name, root)->AddComponent<PvpPartyController>();
        // The party's UpdateScene needs the logger to find the last member who fell, and without
        // one it marks nobody.
        party->SetInGameLogger(_inGameLogger);
        return party;
    };
    _player.Party = add("PlayerGroup");
    _friend.Party = add("FriendGroup");
    // Only the opponent's party is moved, to the end position of the design. The player's stays
    // where it was created.
    _friend.Party->GetTransform()->SetPosition(friendPosition);
}

void PvpCharacterManager::SetUpSides() {
    // One mediator is enough for both sides, because it keeps no state.
    _autoModeMediator = New<DummyAutoModeMediator>();
    const auto playerDisplay = New<PlayerDisplay>(PlayerStatusPresenter);
    const auto opponentDisplay = New<OpponentDisplay>(_opponentStatusPresenter);
    _player.UiMediator = playerDisplay;
    _player.FeverGaugeMediator = playerDisplay;
    _player.ComboProcessor = New<ComboProcessor>(_comboCountPresenter);
    _friend.UiMediator = opponentDisplay;
    _friend.FeverGaugeMediator = opponentDisplay;
    // The opponent's combo gets no presenter, so only the player's count is handed one to show it.
    _friend.ComboProcessor = New<ComboProcessor>(nullptr);
    // Runs once for each side with the roles swapped. It has to follow the lines above, because
    // FeverSkillProcessor takes the side's gauge mediator, and both parties must exist, because
    // each navigator takes its own party first and the one to approach second.
    for (auto [side, other] : {std::pair(&_player, &_friend), std::pair(&_friend, &_player)}) {
        side->Navigator = New<PvpAutoModeRouteNavigator>(side->Party, other->Party);
        side->FeverSkillProcessor = New<FeverSkillProcessor>(
            side->FeverGaugeMediator, MstConst->GetValueFloat(data::MstConstKeyDef::PVP_REWARD_TENSION_RATE));
    }
}

void PvpCharacterManager::CreateFormations(const data::UserFriendFormation& friendFormation) {
    // FriendFormationModel reads the same constant for itself, so the two sides start with equal
    // cooldowns. Whoever changes the value for one side must look at the other as well.
    const float cooldown = MstConst->GetValueFloat(data::MstConstKeyDef::PVP_INITIAL_SKILL_COOLDOWN_TIME);
    _player.FormationModel = New<PlayerPartyFormationModel>(*MstConst, _player.ExplorerPowerBuffs, cooldown,
                                                            *_userFormations->GetCurrentFormation(), nullptr);
    _friend.FormationModel =
        New<FriendFormationModel>(friendFormation, _friend.ExplorerPowerBuffs, *MstConst);
}

void PvpCharacterManager::StartParties() {
    auto settings = SettingsOf(_player);
    settings.CharacterGroupFlag = CharacterGroupFlag::Player;
    settings.SkillSettingProcessorVisualizer = _skillSettingProcessorVisualizer;
    settings.UserCharacterTargetType = TargetType::Player;
    settings.HpGaugeColor = UIParam::PlayerHpColor;
    settings.IsUseStartAnimation = true;
    settings.AttackDamageLogger = _playerAttackDamageLogger;
    settings.ReceiveDamageLogger = _playerReceiveDamageLogger;
    _player.Party->OnControllerCreated(std::move(settings));

    // SettingsOf returns a new object, so nothing set for the player, such as the start animation
    // or the visualizer, carries over to the opponent.
    settings = SettingsOf(_friend);
    settings.CharacterGroupFlag = CharacterGroupFlag::Friend;
    settings.UserCharacterTargetType = TargetType::Friend;
    settings.HpGaugeColor = UIParam::OpponentHpColor;
    settings.AttackDamageLogger = _friendAttackDamageLogger;
    settings.ReceiveDamageLogger = _friendReceiveDamageLogger;
    _friend.Party->OnControllerCreated(std::move(settings));
}

// Gathers what both sides set in the same way, while StartParties adds what differs. The side must
// already have been through SetUpSides and CreateFormations, or its null pointers would be copied
// into the settings.
PartyBaseSettings PvpCharacterManager::SettingsOf(const Side& side) const {
    PartyBaseSettings settings;
    settings.FormationModel = side.FormationModel;
    // The navigator fills two roles, so the target it offers and the route it gives concern the
    // same party.
    settings.AutoModeTargetCollection = side.Navigator;
    settings.AutoModeRouteNavigator = side.Navigator;
    settings.AutoModeMediator = _autoModeMediator;
    settings.UserPartyUiMediator = side.UiMediator;
    settings.ComboProcessor = side.ComboProcessor;
    settings.FeverSkillProcessor = side.FeverSkillProcessor;
    return settings;
}

// Needs the parties and fever processors that CreateParties has made.
void PvpCharacterManager::OnPostInitialize(const Ptr<data::GameSettingControl>& gameSettingControl) {
    _player.FeverSkillProcessor->PostInitialize();
    _friend.FeverSkillProcessor->PostInitialize();
    // These helpers return callbacks that hold their own copy of the party pointer. The callbacks
    // do not refer to the side, so they outlast the call and would not notice if its Party were
    // replaced later.
    const auto onFever = [](const Side& side) {
        return [party = side.Party] { party->OnFeverButtonClick(); };
    };
    const auto onCard = [](const Side& side) {
        return [party = side.Party](int index, InGameUIClickType type) {
            party->OnStartSkillFromClick(index, type);
        };
    };
    const auto isReady = [](const Side& side) {
        return [party = side.Party](int index) { return party->IsSkillReadyByUserInteraction(index); };
    };
    PlayerStatusPresenter->Setup_PlayerFeverButtonClickAction(onFever(_player));
    PlayerStatusPresenter->Setup_PlayerCardClickFunc(onCard(_player), isReady(_player));
    _opponentStatusPresenter->Setup_OpponentFeverButtonClickAction(onFever(_friend));
    _opponentStatusPresenter->Setup_OpponentCardClickFunc(onCard(_friend), isReady(_friend));
}

// ---- The way to the other party

std::optional<float> PvpCharacterManager::PvpAutoModeRouteNavigator::CalcTargetDistance(
    RelativeTargetFlags targetFlags, const Vector3& currentPosition, const Ptr<ITarget>& target,
    AutoModeFlag autoModeFlag) {
    // The flags play no part, and no target gets an empty result.
    return Vector3::Distance(currentPosition, target->TargetPosition());
}

// As near as both have room.
std::optional<Vector3> PvpCharacterManager::PvpAutoModeRouteNavigator::TryToGetNextTargetPoint(
    const Vector3& currentPosition) {
    // Stored even when the party then stays where it is, because IsValidTargetPosition measures
    // the other party's movement from here.
    _lastTargetPartyPosition = _targetParty->GetBasePosition();
    const auto way = currentPosition - _lastTargetPartyPosition;
    const float distance = way.Magnitude();
    // With the other party dead there is nobody to approach, and a distance of 0 would be a
    // division by zero below.
    if (_targetParty->IsPlayerDeadAll() || distance == 0) return currentPosition;
    const float apart = _targetParty->PartyRange().GetSafeRadius() + _ownParty->PartyRange().GetSafeRadius();
    // Keeps to the line between the two parties and scales it to the sum of both radii. With radii
    // 2 and 3 and a distance of 10, the factor is 0.5 and the point lies 5 from the other party.
    // At a distance of 4 the factor is 1.25, so the party backs away to 5.
    return _lastTargetPartyPosition + way * (apart / distance);
}

bool PvpCharacterManager::PvpAutoModeRouteNavigator::IsValidTargetPosition(const Vector3& position) const {
    constexpr float c_diffDistance = 9;  // squared
    // Compares squares to spare a root: the point holds while the other party is less than 3 from
    // where it stood when the point was worked out. A move of 2 gives 4 and keeps it, a move of
    // exactly 3 gives 9 and ends it. Small steps add up, since the stored position stays the same
    // between calculations. The position passed in is not used.
    return (_targetParty->GetBasePosition() - _lastTargetPartyPosition).SqrMagnitude() < c_diffDistance;
}

void PvpCharacterManager::PvpAutoModeRouteNavigator::SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets,
                                                                           AutoModeFlag flags) {
    // The whole party is offered as one target, its pivot, whatever the flags say.
    targets.push_back(_targetParty->PivotTarget());
}

void PvpCharacterManager::PlayerSearchService::Search(std::vector<TargetSearchResultInfo>& results,
                                                      const TargetSeachOwnInfo& ownInfo,
                                                      const TargetSearchParam& param, float ownRadius) {
    // There is no party until AddParties has run, and until then a search leaves the results as
    // they were.
    if (const auto party = _pvpCharacterManager->_player.Party)
        party->Search(results, ownInfo, param, ownRadius);
}
void PvpCharacterManager::FriendSearchService::Search(std::vector<TargetSearchResultInfo>& results,
                                                      const TargetSeachOwnInfo& ownInfo,
                                                      const TargetSearchParam& param, float ownRadius) {
    if (const auto party = _pvpCharacterManager->_friend.Party)
        party->Search(results, ownInfo, param, ownRadius);
}

}  // namespace game::battle
