#include <algorithm>

#include "battle/ai/AutoModeProcessor.h"
#include "battle/control/ActionTargetListProcessor.h"
#include "battle/control/BattleCameraStopProcessor.h"
#include "battle/control/TapFlagEffect.h"
#include "battle/control/VirtualPadProcessor.h"
#include "battle/mapgen/MapManager.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Footing.h"
#include "data/definition/OrganizationCondition.h"
#include "data/master/MasterDataHelpers.h"
#include "data/master/SkillAccessors.h"
#include "framework/settings/GameConstants.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/CharacterUtility.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshController.h"

// How a party comes to the battle.
namespace game::battle {

namespace {

// A character as the leader's skill checks it.
class CheckCharacter final : public data::OrganizationCondition::IConditionCheckCharacter {
public:
    explicit CheckCharacter(const UserPartyCharacterModel& model) : _model(model) {}

    const std::string& TribeId() const override { return _model.MasterData->TribeId; }
    const std::string& StyleId() const override { return _model.MasterData->StyleId; }
    int Rank() const override { return _model.Rank; }
    int Rarity() const override { return _model.MasterData->Rarity; }
    int64_t CalcMaxHP() const override { return _model.CalcMaxHP; }
    int CalcAttack() const override { return _model.CalcAttack; }
    int CalcDefense() const override { return _model.CalcDefense; }
    int CalcWisdom() const override { return _model.CalcWisdom; }
    int CalcLuck() const override { return _model.CalcLuck; }
    int CalcSpeed() const override { return _model.CalcSpeed; }

private:
    const UserPartyCharacterModel& _model;
};

// Where a skill that is being aimed is given up: shares of the screen.
const std::vector<Rect> c_skillCancellationAreas{
    {0, 0, 0.05f, 1}, {0.95f, 0, 0.05f, 1}, {0, 0, 1, 0.04f}, {0, 0.96f, 1, 0.04f}};

}  // namespace

Task<> PartyBaseController::Initialize(PartyInitializeParam param) {
    _inGameStatus = param.InGameStatus;
    _specialSkillNotification = param.BattleSpecialSkillNotification;
    co_await InitializeControllers(param);
    InitializeProcessors(param);
    SetupBuffEventListener();
}

// ---- Members

Task<> PartyBaseController::InitializeControllers(const PartyInitializeParam& param) {
    ClearController();
    const auto& formation = *_settings.FormationModel;
    // It only shows where everybody stands.
    const auto diorama =
        platform::Clone(*param.BattleResourceSource->GetDioramaPrefab(formation.Diorama().PrefabName));
    diorama->SetActive(false);
    const auto end = OnRelease([diorama] { platform::Destroy(diorama); });
    const auto dioramaSet = diorama->GetComponentInChildren<world::IDioramaSetPresenter>(true);
    dioramaSet->SetMasterData(formation.Diorama());

    CreatePivot(*dioramaSet);
    std::vector<EnumElementType> ornamentElements;
    _userPartyOrnaments.clear();
    for (const auto& spec : formation.GetOrnamentBuffAndDioramaElements(*dioramaSet)) {
        _userPartyOrnaments.push_back(spec.Ornament);
        ornamentElements.push_back(spec.Element);
    }

    std::vector<AutoReleaseHandle> disabledAgents;
    std::vector<Task<>> initializations;
    for (const auto& spec : formation.QueryCharacterSpecs(*dioramaSet)) {
        const auto member = CreateMember(param, spec);
        disabledAgents.push_back(member->NavMeshController()->AutoReleaseDisableAgent());
        AddController(member);
        initializations.push_back(param.Initializer->PlayerInitialize(
            {member, this, CreateMemberParam(param, member, spec, ornamentElements)}));
    }
    co_await GetAppTask().WhenAll(std::move(initializations));
}

void PartyBaseController::CreatePivot(const world::IDioramaSetPresenter& dioramaSet) {
    std::vector<Vector3> places;
    for (const auto& anchor : dioramaSet.Anchors()) {
        if (anchor->Type() == DioramaPlacementType::Character)
            places.push_back(anchor->AnchorObject()->GetTransform()->LocalPosition());
    }
    const auto object = SceneObject::Create("Pivot", GetSceneObject());
    _pivotController = object->AddComponent<PivotController>();
    const auto flat = [](const Vector3& direction) { return Vector3(direction.x, 0, direction.z); };
    const float yaw =
        Vector3::Angle(flat(object->GetTransform()->Forward()), flat(_settings.FormationModel->Forward()));
    _pivotController->Initialize(
        {world::GameUtility::CalcCenterPos(places), this, this, Vector3(), Vector3(0, yaw, 0)});
}

PartyBaseController::Member PartyBaseController::CreateMember(
    const PartyInitializeParam& param, const IUserPartyFormationModel::CharacterSpec& spec) {
    const auto& modelName = spec.Character.CharacterVariant.ModelName();
    const auto object = SceneObject::Create(modelName, GetSceneObject());
    object->SetLayer(Layers::Character);
    object->SetTag(TagName::PLAYER);
    const auto model = platform::Clone(*param.BattleResourceSource->GetCharacterModel(modelName), object);
    const auto member = param.Initializer->CreateController(object);
    model->GetTransform()->SetLocalPosition({});
    BattleUtility::PaintStand(*model, _settings.HpGaugeColor);

    const auto place = spec.Anchor->AnchorObject()->GetTransform()->Position();
    object->GetTransform()->SetLocalPosition(place);
    _pivotController->RegisterAnchorPosition(member, {place.x, 0, place.z});
    const float scale =
        world::CharacterUtility::GetCharaScaleSize(spec.Character.MasterData->IngameModelScaleType);
    object->GetTransform()->SetLocalScale({scale, scale, scale});
    member->SetModel(model);
    object->AddComponent<Footing>()->SetFighter(member);

    auto& labels = member->ObjectLabel();
    labels.AddLabel("@Player");
    labels.AddLabel("@Player_" + std::to_string(spec.Character.PlacementIndex));
    if (spec.PlayerType == PlayerType::Leader) labels.AddLabel("@Leader");
    return member;
}

PlayerInitializeParam PartyBaseController::CreateMemberParam(
    const PartyInitializeParam& param, const Member& member,
    const IUserPartyFormationModel::CharacterSpec& spec,
    const std::vector<EnumElementType>& dioramaElements) const {
    const auto transform = member->GetTransform();
    const auto& row = *spec.Character.MasterData;
    PlayerInitializeParam init;
    init.PartyBaseController = const_cast<PartyBaseController*>(this);
    init.PlayerType = spec.PlayerType;
    init.UserPartyCharacter = spec.Character;
    init.OwnRange = world::RangeSphere(
        data::CharacterMasterDataHelper::GetCharacterScaledRadius(row, *transform), transform);
    init.AttackRange = world::RangeSphere(row.AttackDistance() + init.OwnRange.GetSafeRadius(), transform);
    init.TargetSearchDistance = PartySearchRadius;
    init.NormalAttackId = row.NormalAttackId();
    init.OrnamentSetupParam = {row.CharacterId, spec.Character.SkillMasterData->SkillId, dioramaElements};
    init.UserOrnaments = _userPartyOrnaments;
    init.LeaderSkills = UsableLeaderSkills(*param.MstLeaderSkills, spec);
    init.DioramaElement = spec.Element;
    init.UserDungeon = param.UserDungeon;
    init.HideSearchRange = param.HideSearchRange;
    init.CoveringOwnerGroup = init.PartyBaseController;
    init.UserCharacterTargetType = _settings.UserCharacterTargetType;
    init.ComboProcessor = _settings.ComboProcessor;
    init.TensionGaugeReceiver = _settings.FeverSkillProcessor;
    init.HpGaugeColor = _settings.HpGaugeColor;
    init.FormationAnchor = _pivotController->GetAnchor(member);
    init.AttackDamageLogger = _settings.AttackDamageLogger;
    init.ReceiveDamageLogger = _settings.ReceiveDamageLogger;
    return init;
}

// Only who stands on a place of his own element profits.
std::vector<data::LeaderSkillEffect> PartyBaseController::UsableLeaderSkills(
    const data::MstLeaderSkills& mstLeaderSkills, const IUserPartyFormationModel::CharacterSpec& spec) const {
    const auto& leader = _settings.FormationModel->Leader();
    const auto& skillId = leader.MasterData->LeaderSkillId;
    if (skillId.empty() || spec.Character.ElementType != spec.Element) return {};
    const auto* skill = mstLeaderSkills.GetUsable(skillId, leader.Rank);
    std::vector<data::LeaderSkillEffect> usable;
    if (!skill) return usable;
    std::ranges::copy_if(
        skill->EffectArray, std::back_inserter(usable), [&](const data::LeaderSkillEffect& effect) {
            return !effect.ConditionType ||
                   data::OrganizationCondition::CheckOrganizationCondition(
                       *effect.ConditionType, effect.ConditionValue, CheckCharacter(spec.Character),
                       spec.PlayerType == PlayerType::Leader, _settings.FormationModel->TotalRank());
        });
    return usable;
}

// ---- Processors

void PartyBaseController::InitializeProcessors(const PartyInitializeParam& param) {
    const auto object = GetSceneObject();
    _skillProcessor = object->GetOrAddComponent<SkillProcessor>();
    _virtualPadProcessor = New<VirtualPadProcessor>(param.VirtualPad, this, c_skillCancellationAreas);
    _battleCameraStopProcessor = object->GetOrAddComponent<BattleCameraStopProcessor>();
    _battleCameraStopProcessor->Initialize(param.BattleCameraController);

    SkillProcessor::InitializeParam skills;
    skills.Party = this;
    skills.InGameStatus = param.InGameStatus;
    skills.SkillMediator = param.SkillMediator;
    skills.SkillProcessorNotification = this;
    skills.AutoSkillProcessorAgent = this;
    skills.BattleCameraController = param.BattleCameraController;
    skills.TensionGaugeStatus = _settings.FeverSkillProcessor;
    skills.AutoModeMediator = _settings.AutoModeMediator;
    skills.ActionTargets = this;
    skills.SePlayer = param.SePlayer;
    skills.MstConst = param.MstConst;
    skills.VirtualPad = param.VirtualPad;
    skills.VirtualPadEventProvider = _virtualPadProcessor;
    skills.AutoSkillSelectSetting = AutoSkillSelectSetting();
    _skillProcessor->Initialize(std::move(skills));

    const auto autoMode = object->GetOrAddComponent<AutoModeProcessor>();
    autoMode->Initialize(this, _settings.AutoModeTargetCollection, _settings.AutoModeRouteNavigator,
                         param.HideTargetCollection);
    _settings.AutoModeMediator->AddAutoModeControls(autoMode);
    _settings.AutoModeMediator->AddAutoModeOptionControls(autoMode);

    _actionTargetListProcessor = New<ActionTargetListProcessor>();
    _tapFlagEffect = New<TapFlagEffect>(GetAppTask(), *param.TapFlagPresenterGetter, param.SePlayer);
    _tapFlagEffect->Initialize(param.BattleResourceSource);
    _partyStateSearchStrategy = object->GetOrAddComponent<PartyStateSearchStrategy>();
    _partyStateBattleStrategy = object->GetOrAddComponent<PartyStateBattleStrategy>();
    _partyStateSearchStrategy->Initialize(this, _aiStateController, _tapFlagEffect,
                                          _actionTargetListProcessor, autoMode, _virtualPadProcessor);
    _partyStateBattleStrategy->Initialize(this, _aiStateController);
    _aiStateController->Initialize({_partyStateSearchStrategy, _partyStateBattleStrategy});
}

TargetSearchServiceHelper& PartyBaseController::SearchServiceHelper() {
    if (!_searchServiceHelper) {
        _searchServiceHelper.emplace(
            [this](std::vector<Ptr<ITarget>>& targets, TargetCandidateFlag) { GetTargetList(targets); });
    }
    return *_searchServiceHelper;
}

// ---- The battle

Task<> PartyBaseController::PostInitialize(Ptr<IPlayerInitializer> initializer) {
    _skillProcessor->PostInitialize(_settings.SkillSettingProcessorVisualizer);
    SearchServiceHelper().SetCacheOrigin(MapManager::Instance()->MapOrigin);
    for (const auto& member : GetControllers()) co_await initializer->PlayerPostInitialize(member);
    _pivotController->PostInitialize();
}

Task<> PartyBaseController::OnInGameStart(CancellationToken cancellationToken) {
    const auto transform = GetTransform();
    if (!transform) co_return;
    auto landingPoint = transform->Position();
    if (_settings.IsUseStartAnimation) {
        landingPoint += PivotTransform()->Forward() * GameConfigParam::InGameMoveDistance;
        landingPoint =
            InGameNavMeshHelper::Player().CalcStandingPosition(landingPoint).value_or(landingPoint);
        std::vector<Task<>> jumps;
        for (const auto& member : GetControllers())
            jumps.push_back(member->JumpInGameStart(transform, landingPoint));
        co_await GetAppTask().WhenAll(std::move(jumps), cancellationToken);
    }
    _pivotController->OnInGameStart(landingPoint);
}

void PartyBaseController::Activate() {
    EachLiving([](auto& member) { member.Activate(); });
}
void PartyBaseController::OnInGameEnd() {
    EachLiving([](auto& member) { member.OnInGameEnd(); });
    _pivotController->OnInGameEnd();
}
void PartyBaseController::PlayProtectionEffect(EnumElementType groundElement) {
    EachLiving([groundElement](auto& member) { member.PlayProtectionEffect(groundElement); });
}

}  // namespace game::battle
