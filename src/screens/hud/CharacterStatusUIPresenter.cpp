/*
 * Shows small health bars on the canvas over points of the battle, keeps them from covering each
 * other and animates changes of HP. A bar is cloned hidden and needs SetInterface before
 * DispHPGuage, which shows, places and fills it. UpdateHPGuage then sets one of its two gauges at
 * once and starts Show, which runs the other and may hide the bar later. Hiding and showing pass
 * through SetStatusUIActive, so a suspension can overrule them without losing the last request.
 * The bars share s_bars, whose order decides who has to move.
 */
#include "screens/hud/CharacterStatusUIPresenter.h"

#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleMediators.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "screens/hud/HpGauges.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

static const ComponentType<EnemyStatusUIPresenter> s_enemyStatus;
static const ComponentType<BigEnemyStatusUIPresenter> s_bigEnemyStatus;
static const ComponentType<PlayerStatusUIPresenter> s_playerStatus;

// These pointers own nothing. OnDestroyed has to take each one out, or GiveWay would read a bar
// that is gone.
static std::vector<CharacterStatusUIPresenter*> s_bars;  // in the order in which they came

// Beginning and end

void CharacterStatusUIPresenter::OnCreated() { s_bars.push_back(this); }
void CharacterStatusUIPresenter::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    std::erase(s_bars, this);
}

Ptr<SceneObject> CharacterStatusUIPresenter::CreateObject(
    const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    const auto object = Clone(*globalBattleResourceSource->GetUIBattleUILayoutTeamStatus(),
                              ui::GameUIManager::GetInstance()->CanvasRoot());
    object->SetAsFirstSibling();
    object->SetActive(false);
    return object;
}
Ptr<PlayerStatusUIPresenter> PlayerStatusUIPresenter::CreateWithColor(
    const Color32& gaugeColor, const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    const auto bar = Create<PlayerStatusUIPresenter>(globalBattleResourceSource);
    bar->SetGaugeColor(gaugeColor);
    return bar;
}
void CharacterStatusUIPresenter::Destroy() { SafeDestroySceneObject(GetSceneObject()); }

// Looks

Ptr<Image> CharacterStatusUIPresenter::Gauge(std::string_view name) const {
    const auto place = GetSceneObject()->Find("AnimPos");
    const auto gauge = place ? place->Find(name) : nullptr;
    return gauge ? gauge->GetComponent<Image>() : nullptr;
}
void CharacterStatusUIPresenter::SetWidth(float width) {
    if (const auto place = GetSceneObject()->Find("AnimPos")) RectangleOf(*place)->SetWidth(width);
}
void CharacterStatusUIPresenter::SetGaugeColor(const Color& color) {
    if (const auto meter = Gauge("GaugeMeter")) meter->SetColor(color);
}

void CharacterStatusUIPresenter::SetStatusUIActive(bool isActive) {
    // Noted during a suspension too, so that its end brings back the latest request and not the
    // state from before it.
    _lastActiveRequest = isActive;
    if (!_suspension || !_suspension->HasEnter()) GetSceneObject()->SetActive(isActive);
}
AutoReleaseHandle CharacterStatusUIPresenter::GetSuspendDisplayHpGaugeObject() {
    return TakeHandle(
        _suspension, this, [this] { GetSceneObject()->SetActive(false); },
        [this] { GetSceneObject()->SetActive(_lastActiveRequest); });
}
void CharacterStatusUIPresenter::HideHPGauge() {
    // Comes first, so that a Show still waiting for its hide time can't hide the bar after it was
    // shown again.
    _tokenSource.Cancel();
    SetStatusUIActive(false);
}

// Place

void CharacterStatusUIPresenter::SetInterface(Ptr<battle::IBattleCameraMediator> battleCameraMediator) {
    _battleCameraMediator = std::move(battleCameraMediator);
}
void CharacterStatusUIPresenter::SetHPGuagePosition(const Vector3& position, const Vector2& anchorOffset) {
    const auto controller = _battleCameraMediator->BattleCameraController();
    if (!controller) return;
    const auto rectangle = RectangleOf(*this);
    const auto point = ui::ScreenPlacement::PointFor(*rectangle, position, controller->BattleCamera());
    // Without a point on the screen the bar keeps its last place and room.
    if (!point) return;
    rectangle->SetLocalPosition({point->x + anchorOffset.x, point->y + anchorOffset.y, 0});
    GiveWay(*point + anchorOffset);
}

// No bar covers another one: who came later gives way, the crew below its feet and enemies above their heads.
void CharacterStatusUIPresenter::GiveWay(const Vector2& point) {
    constexpr float c_height = 28, c_gap = 8, c_usual = 26;
    const auto bar = GetSceneObject()->Find("AnimPos");
    if (!bar) return;
    const float width = RectangleOf(*bar)->Area().width + c_gap;
    _room = {point.x - width / 2, point.y, width, c_height};
    const auto covering = [this]() -> const CharacterStatusUIPresenter* {
        for (const auto* other : s_bars) {
            // Only bars before this one in s_bars count, so two bars can't push each other in
            // turn.
            if (other == this) return nullptr;
            // A hidden bar still has its old room, which mustn't block the others.
            if (other->GetSceneObject()->IsActiveSelf() && other->_room.Overlaps(_room)) return other;
        }
        return nullptr;
    };
    // A move may lead into another bar, so the search starts again from the new room. All moves go
    // the same way, and the number of bars bounds them.
    for (size_t i = 0; i < s_bars.size(); ++i) {
        const auto* other = covering();
        if (!other) break;
        _room.y = other->_room.y + (_givesWayUpwards ? c_height : -c_height);
    }
    // The root stays on the point and only AnimPos shifts. An enemy at y 100 that meets an earlier
    // room at 110 gets its own at 138, so its place becomes 26 + 138 - 100 = 64 instead of 26.
    auto place = RectangleOf(*bar)->AnchoredPosition();
    place.y = c_usual + _room.y - point.y;
    RectangleOf(*bar)->SetAnchoredPosition(place);
}

// HP

void CharacterStatusUIPresenter::DispHPGuage(int64_t hp, int64_t maxHP, const Vector3& position,
                                             const Vector2& anchorOffset) {
    if (GetSceneObject()->IsActiveSelf()) return;
    SetStatusUIActive(true);
    SetHPGuagePosition(position, anchorOffset);
    // Both gauges start equal, with no trail. _oldHP isn't touched, so the next update still runs
    // from the value noted there.
    for (const char* name : {"GaugeMeter", "GaugeDamage"}) {
        if (const auto gauge = Gauge(name))
            gauge->SetFillAmount(InGameUIHpGaugeHelper::Rate(static_cast<float>(hp), maxHP));
    }
}

void CharacterStatusUIPresenter::UpdateHPGuage(int64_t hp, int64_t maxHP, std::optional<float> hideInterval,
                                               bool farce) {
    // Stands before the exchange, so what a hidden bar misses becomes part of its next visible
    // change.
    if (!GetSceneObject()->IsActiveSelf()) return;
    const int64_t before = std::exchange(_oldHP, hp).value_or(maxHP);
    // With farce an unchanged value still plays as damage, because isHealed is false then.
    if (hp == before && !farce) return;

    const bool isHealed = before < hp;
    const auto meter = Gauge("GaugeMeter"), trail = Gauge("GaugeDamage");
    if (trail) trail->SetColor(isHealed ? UIParam::HealColor : UIParam::DamageColor);
    // From 80 to 50 of 100 the meter drops to 0.5 at once and the trail follows from 0.8. From 50
    // to 80 the trail jumps to 0.8 and the meter climbs after it.
    if (const auto& atOnce = isHealed ? trail : meter)
        atOnce->SetFillAmount(InGameUIHpGaugeHelper::Rate(static_cast<float>(hp), maxHP));
    const auto animator = GetComponent<Animator>();
    if (!isHealed && animator) animator->SetTrigger(AnimationParam::TriggerHash_TeamStatus_Damage);

    Change change{isHealed ? meter : trail, before, hp, maxHP};
    // Counted from the change itself, so the time of the run is part of the interval.
    if (hideInterval) change.hideTime = TimeEx::GameTime() + *hideInterval;
    // Replaces a run under way together with its pending hide. Without a new interval the bar then
    // stays.
    AsyncFlow::CancellableTaskRun(
        _tokenSource, [this, change](CancellationToken token) { return Show(change, token); },
        GetCancellationToken());
}

Task<> CharacterStatusUIPresenter::Show(Change change, CancellationToken token) {
    for (float share = 0; share < 1;) {
        // The cap lets the last step land on the new value. After 0.1 seconds the share is 0.5, so
        // a run from 80 to 50 stands at 65.
        share = std::min(share + TimeEx::GameDeltaTime() * InGameUIHpGaugeHelper::HP_GUAGE_VELOCITY, 1.0f);
        const float hp = MathUtility::Easing(share, 1, EasingType::EaseInOutQuad) *
                             static_cast<float>(change.to - change.from) +
                         static_cast<float>(change.from);
        if (change.gauge) change.gauge->SetFillAmount(InGameUIHpGaugeHelper::Rate(hp, change.maxHP));
        if (share < 1) co_await wait::Yield(LoopTiming::Update, token);
    }
    if (!change.hideTime) co_return;
    co_await GetAppTask().WaitUntil([hideTime = *change.hideTime] { return hideTime < TimeEx::GameTime(); },
                                    token);
    SetStatusUIActive(false);
}

}  // namespace game::screens
