#include "screens/training/DirectionStage.h"

#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "ui/common/ModelSetting.h"
#include "ui/effects/EffectManager.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<DirectionStage> s_directionStage{"Prefabs/Training/DirectionStage"};

Task<Ptr<DirectionStage>> DirectionStage::Create(Ptr<SceneObject> parent) {
    const auto stage = co_await ui::CreateWidget<DirectionStage>(s_directionStage.Address(), parent);
    if (stage) stage->GetSceneObject()->SetActive(false);
    co_return stage;
}

void DirectionStage::OnCreated() {
    constexpr int c_width = 1080, c_height = 1080;
    _picture = New<RenderTexture>(c_width, c_height, "DirectionStage");
    _camera->SetTargetTexture(_picture);
}
void DirectionStage::OnDestroyed() {
    StopEffects();
    CancellationComponent::OnDestroyed();
}

void DirectionStage::Put(const Ptr<SceneObject>& model, const Ptr<Transform>& place) {
    if (!model) return;
    Layers::SetTree(*model, Layers::CutIn);
    model->SetParent(place->GetSceneObject(), false);
    model->SetActive(true);
    _shown.push_back(model);
}

static std::string SuccessEffectOf(TrainingInfo::Success grade) {
    using Success = TrainingInfo::Success;
    return grade == Success::Super   ? "DirectionStage_Success_Super"
           : grade == Success::Great ? "DirectionStage_Success_Great"
                                     : "DirectionStage_Success_Normal";
}

void DirectionStage::Show(Ptr<SceneObject> main, Models subs, Ptr<SceneObject> box,
                          const TrainingInfo& info) {
    AsyncFlow::Run(PlaySound());
    const auto modelSetting = main->GetComponentInChildren<ui::ModelSetting>();
    subs.resize(std::min(subs.size(), _sub.size()));
    Put(main, _main);
    for (size_t i = 0; i < subs.size(); ++i) Put(subs[i], _sub[i]);
    Put(box, _box);
    GetSceneObject()->SetActive(true);

    const bool isRankUp = info.TrainingType == data::TrainingType::Rank;
    AsyncFlow::Run(
        PlayEffect(&DirectionStage::_landingEffect, EffectNames::Training_Landing, _effectLandingLocator));
    AsyncFlow::Run(
        PlayEffect(&DirectionStage::_successEffect, SuccessEffectOf(info.Grade), _successEffectLocator));
    AsyncFlow::Run(PlayEffect(
        &DirectionStage::_absorptionEffect,
        isRankUp ? EffectNames::Training_Aborption_RankUp : EffectNames::Training_Aborption_LevelUp,
        _absorptionEffectLocator,
        isRankUp ? std::vector<std::string>()
                 : std::vector{Format("{0:D3}", static_cast<int>(subs.size()) - 1)}));
    const auto effectPoint = modelSetting ? modelSetting->GetBone("loc_effect") : nullptr;
    const int32_t state = isRankUp ? AnimationParam::AnimatorHash_Training_Direction_RankUp
                                   : AnimationParam::AnimatorHash_Training_Direction_LevelUp;
    _animator->Play(state, 0, 0);
    AsyncFlow::CancellableTaskRun(
        _cancellation,
        [this, point = effectPoint ? effectPoint : main->GetTransform(), state](CancellationToken token) {
            return Watch(point, state, token);
        },
        GetCancellationToken());
}

Task<> DirectionStage::PlayEffect(ui::EffectInfoRef DirectionStage::*effect, std::string name,
                                  Ptr<Transform> locator, std::vector<std::string> pathFormatParams) {
    if (const auto last = std::exchange(this->*effect, nullptr)) last->Stop(true);
    const auto effects = ui::EffectManager::Instance();
    if (!effects) co_return;
    this->*effect = co_await effects->PlayAttach(
        std::move(name), ui::EffectTarget(locator->GetSceneObject()),
        std::optional(ui::EffectSetupParam::Create_PathFormat(std::move(pathFormatParams))),
        GetCancellationToken());
    if (this->*effect)
        (this->*effect)->NodeAction([](SceneObject& node) { Layers::SetTree(node, Layers::CutIn); });
}

Task<> DirectionStage::PlaySound() {
    if (const auto player = ServiceLocator<ui::ISystemSePlayer>::Instance())
        _sound = co_await player->PlaySe(ui::SystemSeCue::training_reinforcement);
}

Task<> DirectionStage::Watch(Ptr<Transform> effectPoint, int32_t state, CancellationToken token) {
    while (true) {
        const auto now = _animator->CurrentState();
        if (now.shortNameHash != state || now.normalizedTime >= 1) break;
        _effectLandingLocator->SetPosition(_fullTime->Position());
        if (effectPoint) _charaEffectLocator->SetPosition(effectPoint->Position());
        _repelEffectLocator->LookAt(_camera->GetTransform()->Position());
        co_await wait::Yield(LoopTiming::Update, token);
    }
    if (OnDirectionEnd) OnDirectionEnd();
}

void DirectionStage::Skip() {
    _cancellation.Cancel();
    StopEffects();  // some would be yet to come
    if (const auto sound = std::exchange(_sound, nullptr)) sound->Dispose();
    for (const auto& animator : GetSceneObject()->GetComponentsInChildren<Animator>())
        animator->Play(animator->CurrentState().shortNameHash, 0, 1);
}

void DirectionStage::Hide() {
    _cancellation.Cancel();
    GetSceneObject()->SetActive(false);
    for (const auto& model : std::exchange(_shown, {})) {
        if (model) Destroy(model);
    }
    StopEffects();
}

void DirectionStage::StopEffects() {
    for (auto* effect : {&_landingEffect, &_successEffect, &_absorptionEffect}) {
        if (const auto playing = std::exchange(*effect, nullptr)) playing->Stop(true);
    }
}

}  // namespace game::screens
