#include "screens/gacha/GachaTopVignetteController.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/ServiceLocator.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/gacha/GachaDioramaModule.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"

namespace game::screens {

static constexpr float c_tapLength = 12;  // pixels that a finger may go and still tap

static constexpr const char* c_cutInEffect = "Gacha_CutIn_000";

void GachaTopVignetteController::Dispose() {
    _change.Cancel();
    if (const auto effect = std::exchange(_effect, nullptr)) effect->Stop(true);
}

Task<> GachaTopVignetteController::ChangeDiorama(GachaTopVignetteViewModel vignette) {
    _change.Cancel();
    _change = CancellationTokenSource();
    const auto token = _change.Token();
    _vignette = std::move(vignette);
    _diorama->DeleteDiorama();
    co_await _diorama->CreateDiorama(_vignette.DioramaMasterData, _vignette.HoleViewModels, token);
    token.ThrowIfCancellationRequested();
    for (const auto& placement : _diorama->GetPlacements()) co_await placement->Motion_FrameOut(true, token);
}

// Motions

std::optional<int> GachaTopVignetteController::HoleOf(const std::string& characterId) const {
    const auto hole = std::ranges::find_if(_vignette.HoleViewModels, [&](const auto& each) {
        return each.PlacementType == DioramaPlacementType::Character && each.TargetId == characterId;
    });
    return hole == _vignette.HoleViewModels.end() ? std::nullopt : std::optional(hole->DioramaHoleId);
}

void GachaTopVignetteController::PlayFrameIn(const std::string& withoutCharacterId) {
    const auto without = HoleOf(withoutCharacterId);
    auto placements = _diorama->GetPlacements();
    std::erase_if(placements, [&](const auto& each) { return without && each->DioramaOrder() == *without; });
    AsyncFlow::Run(FrameIn(std::move(placements), false));
}
void GachaTopVignetteController::PlayFrameInTargetCharacter(const std::string& characterId) {
    const auto hole = HoleOf(characterId);
    auto placements = _diorama->GetPlacements();
    std::erase_if(placements, [&](const auto& each) { return each->DioramaOrder() != hole; });
    const auto effects = ui::EffectManager::Instance();
    for (const auto& placement : placements) {
        const auto top = placement->ModelEffectTopLocator();
        if (effects && top) effects->PlayForget(c_cutInEffect, top->Position());
    }
    AsyncFlow::Run(FrameIn(std::move(placements), true));
}

Task<> GachaTopVignetteController::FrameIn(std::vector<Ptr<IDioramaPlacementPresenter>> placements,
                                           bool isTarget) {
    if (placements.empty()) co_return;
    const auto token = _change.Token();
    std::vector<Task<>> motions;
    for (const auto& placement : placements) {
        motions.push_back(isTarget ? placement->Motion_FrameIn(false, 1, token)
                                   : placement->Motion_GachaVignetteIn(token));
    }
    co_await wait::All(std::move(motions));
    token.ThrowIfCancellationRequested();
    ui::PlaySystemSe("gacha_put_chara");
}

Task<> GachaTopVignetteController::PlayEffect(std::string effectName) {
    if (const auto before = std::exchange(_effect, nullptr)) before->Stop(true);
    const auto effects = ui::EffectManager::Instance();
    if (effectName.empty() || !effects) co_return;
    const ui::EffectTarget diorama(_diorama->DioramaController()->GetSceneObject());
    _effect = co_await effects->PlayTarget(std::move(effectName), diorama, ui::IEffectPlayer::SetupParam(),
                                           _change.Token());
}

// Touches

void GachaTopVignetteController::UpdateByFrame() {
    const auto input = ServiceLocator<ui::IGameInputService>::Instance();
    if (!input || !EnableInput) return;
    if (!_turner) _turner.emplace(_camera, _diorama->DioramaController()->GetTransform()->Position());
    input->UpdateInput();
    if (input->IsTouchDown()) {
        _isTouched = true;
        _isDragging = false;
        _touchStart = input->CurrentTouchPos();
    }
    if (!_isTouched) return;
    if ((input->CurrentTouchPos() - _touchStart).Magnitude() > c_tapLength) _isDragging = true;
    if (input->IsTouch()) _turner->Press(*input);
    if (!input->IsTouchUp()) return;
    _turner->Release(*input);
    _isTouched = false;
}
void GachaTopVignetteController::ResetPosition() const {
    if (_turner) _turner->Reset();
}

}  // namespace game::screens
