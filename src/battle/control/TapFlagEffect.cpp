/*
 * Shows the flag of a move order with a dotted circle and the outlines of the targets around it.
 * ShowFlagBuildPoint starts all three and UpdateFlagBuildPoint moves them. ConfirmFlagBuildPoint
 * ends the circle and the outlines but leaves the flag, which stays until ClearFlag. _isShown
 * guards the later calls, so they do nothing before a flag is shown. TargetOutline keeps its state
 * in the caller's collection and so serves skill aiming as well.
 */
#include "battle/control/TapFlagEffect.h"

#include <algorithm>

#include "battle/control/TargetOutline.h"
#include "battle/units/BattleUtility.h"
#include "framework/settings/ElementResources.h"
#include "platform/scene/Layers.h"
#include "platform/scene/SceneObject.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

namespace {

constexpr const char* c_circleEffect = "TargetSite_DotLine";
// Divides the wanted radius to give the scale: a radius of 9 draws the effect at twice its size.
constexpr float c_circleRadius = 4.5f;  // as it was drawn
constexpr int c_placementEffectDelayFrame = 5;

void SetOutline(const Ptr<ITarget>& target, bool isOutlined) {
    const auto controller = GetBattleObjectController(target);
    const auto root = controller ? controller->ModelRoot() : nullptr;
    // The outline is a matter of layers, so the model's whole tree is moved. A target without a
    // controller or a model is passed over.
    if (root) Layers::SetTree(*root->GetSceneObject(), isOutlined ? Layers::Outline : Layers::Default);
}

}  // namespace

// Going from A and B to B and C puts A back, then sets B and C. The old set has to be compared
// before it is overwritten, or A would keep its outline.
void TargetOutline::Change(TargetCollection& outlined, const TargetCollection& targets) {
    for (const auto& target : outlined) {
        if (std::ranges::find(targets, target) == targets.end()) SetOutline(target, false);
    }
    outlined = targets;
    for (const auto& target : outlined) SetOutline(target, true);
}

TapFlagEffect::TapFlagEffect(AppTask appTask, LazyGetter<Ptr<ITapFlagPresenter>> tapFlagPresenterGetter,
                             Ptr<ui::ISystemSePlayer> sePlayer)
    : _appTask(std::move(appTask)),
      _tapFlagPresenterGetter(std::move(tapFlagPresenterGetter)),
      _sePlayer(std::move(sePlayer)) {}
// Without this, targets would stay on the outline layer after the effect has gone.
TapFlagEffect::~TapFlagEffect() { TargetOutline::End(_outlined); }

void TapFlagEffect::Initialize(const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    _tapFlagPresenterGetter.Get()->Initialize(battleResourceSource);
    ui::EffectManager::GetInstance()->PreloadEffect(c_circleEffect, {}, {}, _appTask.Token()).Forget();
}

bool TapFlagEffect::IsBuilt() const { return _isShown && _tapFlagPresenterGetter.Get()->IsActiveFlag(); }

void TapFlagEffect::ShowFlagBuildPoint(const Vector3& position, float radius,
                                       const TargetCollection& targets) {
    _tapFlagPresenterGetter.Get()->SetFlagInGame(position);
    // Ends a circle from an earlier call before its handle is replaced.
    EndCircle();
    // The position and radius are captured by value, as the effect may finish loading after this
    // method has returned.
    _circle = SafeEffectDisposable::CreateSafeEffect(
        [=, task = _appTask](CancellationToken token) -> Task<ui::EffectInfoRef> {
            auto effect = co_await ui::EffectManager::GetInstance()->Play(
                ui::EffectType::Game, c_circleEffect, position, {}, {}, task + token);
            const float scale = radius / c_circleRadius;
            // The effect may fail to load or have no main node, and then there is nothing to
            // scale.
            if (const auto node = effect ? effect->Main_Node() : nullptr)
                node->GetTransform()->SetLocalScale({scale, 1, scale});
            co_return effect;
        });
    _circle->IsImmediatelyStop = true;
    // Comes after the circle is created, because Point also moves the circle.
    Point(position, targets);
    _isShown = true;
}

void TapFlagEffect::UpdateFlagBuildPoint(const Vector3& position, const TargetCollection& targets) {
    if (!_isShown) return;
    Point(position, targets);
    _tapFlagPresenterGetter.Get()->UpdatePosition(position);
}

void TapFlagEffect::Point(const Vector3& position, const TargetCollection& targets) {
    // Kept for the placement effect, which reads it some frames later.
    _position = position;
    TargetOutline::Change(_outlined, targets);
    if (_circle) {
        _circle->TransformAction([&](Transform& transform) { transform.SetPosition(position); }, false);
    }
}

void TapFlagEffect::ConfirmFlagBuildPoint(bool isConfirmed) {
    if (!_isShown) return;
    if (isConfirmed) {
        _sePlayer->PlaySe(ui::SystemSeCue::tap_flag).Forget();
        _tapFlagPresenterGetter.Get()->SetFlagBuildInGame();
        PlayPlacementEffect();
    }
    // Runs for a refusal too. _isShown stays true, so the flag can still be moved and cleared.
    EndCircle();
    TargetOutline::End(_outlined);
}

// On the flag, wherever it is by then.
void TapFlagEffect::PlayPlacementEffect() {
    // Everything is passed as a parameter and nothing is captured: a coroutine copies its
    // parameters into its own frame, while captures would die with the lambda during the delay.
    const auto play = [](Ptr<TapFlagEffect> self, AppTask task, std::string element) -> Task<> {
        co_await task.DelayFrame(c_placementEffectDelayFrame);
        // The owner may have been destroyed during the delay.
        if (!self) co_return;
        ui::EffectSetupParam param;
        param.PathFormatParams = {element};
        ui::EffectManager::GetInstance()->PlayForget(ui::EffectType::Game, "Party_PutMoveFlag",
                                                     self->_position, {}, param, task.Token());
    };
    // The element comes from the ground at the moment of confirming, even if the flag moves during
    // the delay.
    const auto element = BattleObjectUtility::GetGroundElement(_position);
    play(this, _appTask, ElementResources::GetElementAlias(element)).Forget();
}

void TapFlagEffect::ClearFlag(bool immediately) {
    if (!_isShown) return;
    _isShown = false;
    const auto flag = _tapFlagPresenterGetter.Get();
    if (immediately) {
        flag->HideFlag();
    } else {
        flag->StopFlagInGame();
    }
    EndCircle();
    TargetOutline::End(_outlined);
}

void TapFlagEffect::EndCircle() {
    // The member is emptied before Dispose, so a second call finds nothing to end.
    if (const auto circle = std::exchange(_circle, nullptr)) circle->Dispose();
}

}  // namespace game::battle
