#include "screens/status/StatusDetailViewController.h"

#include "data/master/SkillAccessors.h"
#include "data/rows/SkillRows.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/status/StatusDetailAssetPreloader.h"
#include "screens/status/UILayoutStatus.h"
#include "screens/status/UILayoutStatusForDiscovery.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/resources/RenderTextureMisc.h"
#include "usecases/home/StatusDetailUseCase.h"
#include "world/common/PlacementCreator.h"

namespace game::screens {

using data::CharacterDetailEntryModel;
using data::OrnamentDetailEntryModel;

// What it is about

auto StatusDetailViewController::Args::GachaPickUpEntryModel() const
    -> std::shared_ptr<data::GachaPickUpStatusDetailEntryModel> {
    return std::dynamic_pointer_cast<data::GachaPickUpStatusDetailEntryModel>(EntryModel);
}
data::StatusDetailViewDefine::LayoutType StatusDetailViewController::Args::LayoutType() const {
    using enum data::StatusDetailViewDefine::LayoutType;
    return GachaPickUpEntryModel() ? GachaPickup : Default;
}

static CharacterDetailEntryModel* AsCharacter(const std::shared_ptr<data::IDetailEntryModel>& detail) {
    return dynamic_cast<CharacterDetailEntryModel*>(detail.get());
}
static OrnamentDetailEntryModel* AsOrnament(const std::shared_ptr<data::IDetailEntryModel>& detail) {
    return dynamic_cast<OrnamentDetailEntryModel*>(detail.get());
}
// Of what can be marked; none else.
static bool* FavoriteOf(const std::shared_ptr<data::IDetailEntryModel>& detail) {
    if (auto* character = AsCharacter(detail)) return &character->IsFavorite;
    if (auto* ornament = AsOrnament(detail)) return &ornament->IsFavorite;
    return nullptr;
}
static bool IsMarked(const std::shared_ptr<data::IDetailEntryModel>& detail) {
    const bool* favorite = FavoriteOf(detail);
    return favorite && *favorite;
}

StatusDetailViewController::StatusDetailViewController(Args args)
    : _args(std::move(args)), _isFavoriteInitial(IsMarked(_args.EntryModel->DetailEntryModel)) {}

// Loading

Task<> StatusDetailViewController::ViewDidLoad() {
    const auto& effects = _args.EntryModel->StatusDetailEffectOption;
    const auto token = ViewToken();
    if (effects.IsDiscovery) _sePlayer->PlaySe(ui::SystemSeCue::result_discovery).Forget();
    const auto guard = _tapGuard->CanvasTapGuard();
    token.Register([guard] { guard->Dispose(); });

    co_await LoadUI();
    if (!_statusDetailUI) throw InvalidOperationException("The status window has no layout");
    BindActions();
    _root = SceneObject::Create("StatusDetail_Root");
    _rtCameraProvider = Instantiate<ui::RTCameraProvider>("Prefabs/UI/Common/RTCameraProvider", _root);
    _statusDetailUI->SetupRenderTexture(ui::RenderTextureMisc::UIRT());
    if (_rtCameraProvider) _rtCameraProvider->EnableRenderTexture(true, ui::RenderTextureMisc::UIRT());

    _statusDetailUI->SetBlocksRayCasts(false);
    const auto detail = _args.EntryModel->DetailEntryModel;
    if (!co_await SetupStatusDetail(detail, true)) co_return;
    SetupModel();
    _statusDetailUI->SetBlocksRayCasts(true);
    const auto* character = AsCharacter(detail);
    const bool is2DFrame = character && data::UIStatusModel(*character, false).Rarity > 2;
    _statusDetailUI->Show({_args.LayoutType(), effects, is2DFrame}, nullptr);
}

Task<> StatusDetailViewController::LoadUI() {
    const auto parent = View()->GetSceneObject();
    co_await _assetPreloader->PreloadIcons(ViewToken());
    if (_args.EntryModel->StatusDetailEffectOption.IsDiscovery) {
        _statusDetailUI = co_await UILayoutStatusForDiscovery::Create(parent);
    } else {
        _statusDetailUI = co_await UILayoutStatus::Create(parent);
    }
}

void StatusDetailViewController::BindActions() {
    const auto call = [this](void (StatusDetailViewController::*action)()) {
        return [self = Ptr<StatusDetailViewController>(this), action] {
            if (self) (self.Get()->*action)();
        };
    };
    // The end of a drag is no tap.
    const auto tap = [this](void (StatusDetailViewController::*action)()) {
        return [self = Ptr<StatusDetailViewController>(this), action] {
            if (self && !std::exchange(self->_isDragging, false)) (self.Get()->*action)();
        };
    };
    auto& actions = _statusDetailUI->Actions;
    actions.OnClose = call(&StatusDetailViewController::OnClose);
    actions.OnBack = tap(&StatusDetailViewController::OnClickSRModel);
    actions.OnClickSRModel = tap(&StatusDetailViewController::OnClickSRModel);
    actions.OnClickSRImage = tap(&StatusDetailViewController::OnClickSRImage);
    actions.OnClickFavorite = call(&StatusDetailViewController::OnClickFavorite);
    actions.OnClickRankStatusList = call(&StatusDetailViewController::OnClickRankStatusList);
    actions.OnUpdate = call(&StatusDetailViewController::Turn);
    actions.OnSwitchVisibleStatus = [self = Ptr<StatusDetailViewController>(this)] {
        if (self) AsyncFlow::Run(self->OnSwitchVisibleStatus());
    };
}

Task<bool> StatusDetailViewController::SetupStatusDetail(DetailEntry detail, bool isHideWithLoadingTime) {
    const auto token = ViewToken();
    if (const auto* character = AsCharacter(detail)) {
        const auto& master = character->CharacterVariant.GetCharacter();
        const auto* leaderSkill = _leaderSkills->GetUsable(master.LeaderSkillId, character->Rank);
        const bool hasLeaderSkill = leaderSkill && !leaderSkill->IsEmpty();
        const auto* discoverySkill =
            hasLeaderSkill ? _discoverySkills->GetUsable(master.DiscoverySkillGroupId, character->Rank)
                           : &data::DiscoverySkill::Empty;
        co_await _statusDetailUI->SetData(
            character->CharacterVariant, leaderSkill, discoverySkill, character->Diorama, character->Skill,
            data::UIStatusModel(*character, false), _args.LayoutType(), isHideWithLoadingTime, token);
        co_return true;
    }
    if (const auto* ornament = AsOrnament(detail)) {
        co_await _statusDetailUI->SetData(ornament->Ornament, data::UIStatusModel(*ornament),
                                          isHideWithLoadingTime, token);
        co_return true;
    }
    co_return false;
}

// The model

void StatusDetailViewController::SetupModel() {
    const auto& detail = _args.EntryModel->DetailEntryModel;
    if (const auto* character = AsCharacter(detail)) {
        const auto& variant = character->CharacterVariant;
        AsyncFlow::Run(SetupStatusDetailDiorama(variant.ModelName(),
                                                variant.ElementType.value_or(EnumElementType::Unknown),
                                                DioramaPlacementType::Character));
    } else if (const auto* ornament = AsOrnament(detail)) {
        const auto& row = *ornament->Ornament;
        const auto& model = ornament->OrnamentVariant.ColorFlag ? row.ColorModelName : row.ModelName;
        AsyncFlow::Run(
            SetupStatusDetailDiorama(model, EnumElementType::Unknown, DioramaPlacementType::Ornament));
    }
}

Task<> StatusDetailViewController::SetupStatusDetailDiorama(std::string modelName, EnumElementType element,
                                                            DioramaPlacementType type) {
    constexpr int c_layer = 10;  // that the camera sees
    const auto creator = New<world::PlacementCreator>();
    const auto model =
        co_await creator->Create(modelName, element, type, _root, _dioramaResourceSource, true, ViewToken());
    if (!model) co_return;
    SetLayerRecursively(model, c_layer);
    _statusDetailModel = model;
    model->SetActive(true);
}

void StatusDetailViewController::Turn() {
    constexpr float c_degrees = -0.15f;
    const float velocity = _statusDetailUI ? _statusDetailUI->ButtonInputVelocity().x : 0;
    if (velocity != 0) {
        _isDragging = true;
        if (_statusDetailModel) _statusDetailModel->GetTransform()->Rotate({0, velocity * c_degrees, 0});
    }
    if (_phase == Phase::PickupSRImage) _isDragging = false;
}

void StatusDetailViewController::OnClickSRModel() {
    if (!_statusDetailModel) return;
    if (_phase == Phase::Default) {
        _phase = Phase::PickupSRModel;
        _statusDetailUI->PickupSRModel();
    } else if (_phase == Phase::PickupSRModel) {
        _phase = Phase::Default;
        _statusDetailUI->ReturnSRModel();
    }
}

void StatusDetailViewController::OnClickSRImage() {
    if (!_statusDetailModel) return;
    if (_phase == Phase::Default) {
        _phase = Phase::PickupSRImage;
        _statusDetailUI->PickupSRImage();
    } else if (_phase == Phase::PickupSRImage) {
        _phase = Phase::Default;
        _statusDetailUI->ReturnSRImage();
    }
}

// The other taps

void StatusDetailViewController::OnClickFavorite() {
    bool* favorite = FavoriteOf(_args.EntryModel->DetailEntryModel);
    if (!favorite) return;
    *favorite = !*favorite;
    _statusDetailUI->ChangeFavorite(*favorite);
}

void StatusDetailViewController::OnClickRankStatusList() {
    const auto character =
        std::dynamic_pointer_cast<CharacterDetailEntryModel>(_args.EntryModel->DetailEntryModel);
    if (character) RunBlocking(_commonWireFrame->ToRankList(this, character));
}

Task<> StatusDetailViewController::OnSwitchVisibleStatus() {
    const auto pickUp = _args.GachaPickUpEntryModel();
    if (!pickUp) co_return;
    const bool isSecond = _currentVisibleStatusState == ChangeSwitchState::Begin;
    const auto next = isSecond ? pickUp->SecondDetailEntryModel : pickUp->BeginDetailEntryModel;
    if (!co_await SetupStatusDetail(next, false)) co_return;
    _currentVisibleStatusState = isSecond ? ChangeSwitchState::Second : ChangeSwitchState::Begin;
    _statusDetailUI->SwitchVisibleStatus(_currentVisibleStatusState);
}

Task<> StatusDetailViewController::ViewDidAppear() {
    if (_args.EntryModel->StatusDetailEffectOption.ExplorerUpEffectOption.IsPlay() && _starEffects) {
        RunBlocking(PlayStarEffect());
    }
    return {};
}

// The stars may go on flying when the player leaves.
Task<> StatusDetailViewController::PlayStarEffect() {
    constexpr float c_waitPlayStarEffect = 0.2f;
    const auto token = ViewToken();
    _statusDetailUI->SetCloseButtonInteractable(false);
    co_await wait::Seconds(c_waitPlayStarEffect, false, LoopTiming::Update, token);
    const CompletionSource<> landed;
    const auto& effect = _args.EntryModel->StatusDetailEffectOption.ExplorerUpEffectOption;
    AsyncFlow::Run(_starEffects->CreateAndAppear(
        _statusDetailUI->GetExplorerPowerUpEffectPosition(), effect.GetBeforeExplorerPower, token,
        [landed] { landed.TrySetResult(); }, View()->GetSceneObject()));
    co_await wait::WithToken(landed.Task(), token);
    _statusDetailUI->SetCloseButtonInteractable(true);
}

// Leaving

void StatusDetailViewController::OnClose() {
    if (_phase == Phase::PickupSRImage) return OnClickSRImage();
    if (_phase != Phase::Close) AsyncFlow::Run(Leave());
}

Task<> StatusDetailViewController::Leave() {
    _phase = Phase::Close;
    const auto loading = co_await _uiLoading->PlayLoading();
    const auto hiding = OnRelease([self = Ptr<StatusDetailViewController>(this)] {
        if (!self || !self->_statusDetailUI) return;
        self->_statusDetailUI->SetBlocksRayCasts(false);
        self->_statusDetailUI->Hide([self] {
            if (self) self->Exit();
        });
    });
    const auto detail = _args.EntryModel->DetailEntryModel;
    const bool isMarked = IsMarked(detail);
    co_await _useCase->RequestChangeFavorite(detail, isMarked != _isFavoriteInitial, isMarked, ViewToken());
}

void StatusDetailViewController::Exit() {
    if (std::exchange(_isExited, true)) return;
    if (_statusDetailModel) Destroy(_statusDetailModel);
    IsFavorite = IsMarked(_args.EntryModel->DetailEntryModel);
    AsyncFlow::Run(Dismiss());
}

void StatusDetailViewController::ViewDidUnload() {
    if (_rtCameraProvider) _rtCameraProvider->EnableRenderTexture(false);
    if (_statusDetailUI && _statusDetailUI->IsValid()) _statusDetailUI->Destroy();
    if (_root) Destroy(_root);
    CommonWindow::ViewDidUnload();
}

}  // namespace game::screens
