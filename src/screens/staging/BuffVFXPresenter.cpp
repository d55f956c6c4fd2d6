/*
 * Plays the effects of a fighter's buffs and hands their icons to whatever shows them. Play puts
 * buff and debuff effects into a queue and starts one task that empties it, while effects of other
 * categories start at once; both ways lead through PlayEffect. The queue's token source tells
 * whether that task is running, and destroying the component cancels it. The player and enemy
 * variants add the icons: they look for a presenter and pass the icon over if there is none. For
 * an enemy with its own list, the first icon also starts a task that moves the list with the
 * target.
 */
#include "screens/staging/BuffVFXPresenter.h"

#include "battle/enemies/EnemyGroupController.h"
#include "battle/flow/BattleCameraController.h"
#include "platform/ui/Canvas.h"
#include "screens/staging/StatusIconList.h"
#include "ui/effects/EffectControlModuleParam.h"
#include "ui/effects/EffectManager.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

using battle::ICharacterStatusIconPresenter;
using data::BuffUniqueId;
using data::EnumBuffEffectCategory;

void BuffVFXPresenter::OnDestroyed() {
    // The queue's task works on this object's members, so it is cancelled before the base class
    // goes on with its own teardown.
    _cancellableTaskTokenSource.Cancel();
    CancellationComponent::OnDestroyed();
}

void BuffVFXPresenter::Play(ui::EffectType effectType, const data::VFXEffect& effect,
                            const ui::EffectTarget& target, std::function<void(ui::EffectInfoRef)> postFunc,
                            EnumBuffEffectCategory effectCategory, CancellationToken cancellationToken) {
    EffectData data{effectType, effect, target, std::move(postFunc), std::move(cancellationToken)};
    if (effectCategory != EnumBuffEffectCategory::Buff && effectCategory != EnumBuffEffectCategory::Debuff)
        return AsyncFlow::Run(PlayEffect(std::move(data)));
    _effectQueue.push_back(std::move(data));
    // A running task looks at the queue again after each effect, so it also takes the one just
    // pushed. A second task would play queued effects side by side.
    if (_cancellableTaskTokenSource.IsRunning()) return;
    AsyncFlow::CancellableTaskRun(
        _cancellableTaskTokenSource,
        [this](CancellationToken token) { return PlayQueuingEffect(std::move(token)); },
        GetCancellationToken());
}

// The effect takes the row's values before it begins.
static void WriteExParams(const std::vector<data::VFXExParam>& params,
                          const ui::EffectSetupParam::PreSetupParam& setup) {
    if (!setup.ControlModule || params.empty()) return;
    const auto values = setup.ControlModule->ModuleParam().AutoReleaseDynamicExParam();
    for (const auto& param : params) {
        using Type = data::VFXExParamType;
        if (param.Type == Type::Float) values->Value()->SetParam_Float(param.Key, param.Value_Float());
        if (param.Type == Type::Int) values->Value()->SetParam_Int(param.Key, param.Value_Int());
        if (param.Type == Type::String) values->Value()->SetParam_String(param.Key, param.Value_String());
    }
}

Task<ui::EffectInfoRef> BuffVFXPresenter::PlayEffect(EffectData data) {
    // The callback holds its own copy of the parameters and so does not depend on data, whose
    // other parts go to PlayTarget below.
    const auto setup = ui::EffectSetupParam::Create_PreSetupFunc(
        [params = data.Effect.ParsedExParam](const auto& param) { WriteExParams(params, param); });
    const auto effect = co_await ui::EffectManager::GetInstance()->PlayTarget(
        data.EffectType, data.Effect.Path, data.Target, setup, LinkedToken(data.Token));
    // Gets the result of PlayTarget untested. PlayInTurn allows for an empty one, so a callback
    // must do so too.
    if (data.PostFunc) data.PostFunc(effect);
    co_return effect;
}

Task<> BuffVFXPresenter::PlayInTurn(EffectData data) {
    constexpr float c_longestWait = 0.5f;  // seconds
    // Copied first, because data is moved away in the next step and the wait still needs the
    // token.
    const auto token = data.Token;
    const auto effect = co_await PlayEffect(std::move(data));
    // The half second begins when PlayEffect has returned; the time until then comes on top. An
    // effect of 0.3 s lets the next one begin after 0.3 s, one of 2 s after 0.5 s. The longer one
    // is not stopped here, so it overlaps its successor.
    co_await GetAppTask().BreakableActionForSeconds(
        c_longestWait, [effect](float) { return effect && effect->CheckPlayingDeep(); }, TimeMode::GameTime,
        LoopTiming::Update, token);
}

// A buff that ends takes its own effect along, and not those that wait behind it.
Task<> BuffVFXPresenter::PlayQueuingEffect(CancellationToken token) {
    while (!token.IsCancellationRequested() && !_effectQueue.empty()) {
        // Taken out before the wait, so the queue holds only effects that have not begun.
        auto next = std::move(_effectQueue.front());
        _effectQueue.pop_front();
        // An effect cancelled while it waited is skipped and costs no time. A cancellation during
        // play ends only this pass; the loop's own token is tested at the top, which is how the
        // destruction of the component ends the task.
        if (!next.Token.IsCancellationRequested())
            co_await wait::IgnoringCancellation(PlayInTurn(std::move(next)));
    }
}

// ---- Players

Ptr<PlayerBuffVFXPresenter> PlayerBuffVFXPresenter::AsSetup(
    Ptr<battle::UserCharacterController> playerController) {
    _playerController = std::move(playerController);
    return this;
}

// Registering and unregistering both ask here, so the same conditions hold for both: a character
// that is a valid target, and a buff with an icon path.
Ptr<ICharacterStatusIconPresenter> PlayerBuffVFXPresenter::IconPresenter(const data::BuffVfx& buffVFX) const {
    const bool hasIcon =
        _playerController && _playerController->IsValidTarget() && !buffVFX.UiIconPath.empty();
    return hasIcon ? _playerController->CharacterStatusIconPresenter : nullptr;
}
void PlayerBuffVFXPresenter::OnRegister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                                        const ui::EffectTarget&, EnumBuffEffectCategory effectCategory) {
    if (const auto icons = IconPresenter(buffVFX))
        icons->RegisterStatusIcon(uniqueId, buffVFX.UiIconPath, effectCategory);
}
void PlayerBuffVFXPresenter::OnUnregister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                                          const ui::EffectTarget&, EnumBuffEffectCategory effectCategory) {
    if (const auto icons = IconPresenter(buffVFX))
        icons->UnregisterStatusIcon(uniqueId, buffVFX.UiIconPath, effectCategory);
}

// ---- Enemies

Ptr<EnemyBuffVFXPresenter> EnemyBuffVFXPresenter::AsSetup(
    Ptr<battle::EnemyController> enemyController, Ptr<battle::BattleCameraController> battleCameraController,
    Ptr<UIPartsStatusIconList> uiPartsStatusIconList) {
    _enemyController = std::move(enemyController);
    _battleCameraController = std::move(battleCameraController);
    _uiPartsStatusIconList = std::move(uiPartsStatusIconList);
    return this;
}

bool EnemyBuffVFXPresenter::HasIcon(const data::BuffVfx& buffVFX, const ui::EffectTarget& target) const {
    return _enemyController && _enemyController->IsValidTarget() && target.IsValid() &&
           !buffVFX.UiIconPath.empty();
}
// Uses _enemyController without a test, so HasIcon must have succeeded first, as it has in both
// callers. The result may be none, for a boss without a group or another enemy without a list.
Ptr<ICharacterStatusIconPresenter> EnemyBuffVFXPresenter::IconPresenter() const {
    if (!_enemyController->IsBoss()) return _uiPartsStatusIconList;
    const auto group = _enemyController->EnemyGroupController();
    return group ? group->CharacterStatusIconPresenter : nullptr;
}

void EnemyBuffVFXPresenter::OnRegister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                                       const ui::EffectTarget& target,
                                       EnumBuffEffectCategory effectCategory) {
    if (!HasIcon(buffVFX, target)) return;
    // The list is tested first, so the flag stays false while there is none. The exchange lets
    // only the first icon set up the list and start the task that follows the target; later icons
    // find the flag already true.
    if (_uiPartsStatusIconList && !std::exchange(_isAttached, true)) {
        _uiPartsStatusIconList->Initialize();
        AsyncFlow::Run(AttachToCharacterModel(target, GetCancellationToken()));
    }
    if (const auto icons = IconPresenter())
        icons->RegisterStatusIcon(uniqueId, buffVFX.UiIconPath, effectCategory);
}
void EnemyBuffVFXPresenter::OnUnregister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                                         const ui::EffectTarget& target,
                                         EnumBuffEffectCategory effectCategory) {
    if (!HasIcon(buffVFX, target)) return;
    if (const auto icons = IconPresenter())
        icons->UnregisterStatusIcon(uniqueId, buffVFX.UiIconPath, effectCategory);
}

// Keeps the icons over the target's place on the screen.
Task<> EnemyBuffVFXPresenter::AttachToCharacterModel(ui::EffectTarget target, CancellationToken token) {
    constexpr Vector2 c_offset{0, 48};  // units of the canvas
    const auto root = SceneObject::Create(DebugIconRootObjectName);
    root->SetParent(ui::GameUIManager::GetInstance()->CanvasRoot(), false);
    const auto place = root->GetOrAddComponent<Rectangle>();
    const auto icons = _uiPartsStatusIconList->GetSceneObject();
    icons->SetParent(root, false);
    icons->SetActive(true);
    // Bound to the task's scope, so the icons are hidden and the root destroyed whether the loop
    // ends by itself or an exception leaves it.
    const auto end = OnRelease([root, icons] {
        if (icons) icons->SetActive(false);
        Destroy(root);
    });

    for (; target.IsValid() && place; co_await wait::Yield(LoopTiming::Update, token)) {
        const auto camera = _battleCameraController ? _battleCameraController->BattleCamera() : nullptr;
        const auto around = place->ParentRectangle();
        // Here continue still runs the Yield in the loop's head, so a pass without a camera or
        // parent waits for the next update instead of spinning.
        if (!camera || !around) continue;
        const auto canvas = place->GetCanvas();
        const auto onScreen = camera->WorldToScreenPoint(target.Target->GetTransform()->Position()).XY();
        const auto point = around->ScreenToWorldPoint(onScreen, canvas ? canvas->GetCamera() : nullptr);
        if (!point) continue;
        place->SetPosition(*point);
        // The offset is added after SetPosition, which would otherwise overwrite it. As the
        // position is set anew in each pass, the offset does not add up: a target at anchored
        // (100, 200) always gives (100, 248).
        place->SetAnchoredPosition(place->AnchoredPosition() + c_offset);
    }
}

}  // namespace game::screens
