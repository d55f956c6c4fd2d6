#include "screens/formation/SimpleStatus.h"

#include <algorithm>

#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/event/EventSystem.h"
#include "platform/math/Maths.h"
#include "platform/template/Template.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Button.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"
#include "screens/formation/DiffStatus.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const Template<SimpleStatusUI> s_simpleStatus{"Prefabs/UI/Common/UI_Parts_SimpleStatus"};
static const ComponentType<FormationSceneCameraPositionAdjuster> s_cameraPositionAdjuster;
static const ComponentType<FormationSimpleStatusPositionAdjuster> s_simpleStatusPositionAdjuster;

// The panel

void SimpleStatusUI::Setup() {
    _characterStatus->Setup();
    _itemStatus->Setup();
    _touchArea->SetActive(false);
    _characterStatus->SetActive(false);
    _itemStatus->SetActive(false);
    for (const auto* button : {&_charaDetailButton, &_itemDetailButton})
        ui::GameUIManager::GetInstance()->SetButtonEvent(*button, {this, [this] { ShowDetail(); }});
    const auto takeBack = [this] {
        const auto action = _onTakeBack;  // it ends the offer
        if (action) action();
    };
    ui::GameUIManager::GetInstance()->SetButtonEvent(_takeBackButton, {this, takeBack});
}

void SimpleStatusUI::SetData(const data::UIDiffStatusModel& model, bool showMaxStatus) {
    const auto& icon = model.IconModel;
    const bool isItem = icon.DioramaPlacementType() == DioramaPlacementType::Ornament;
    _characterStatus->SetActive(!model.IsEmpty() && !isItem);
    _itemStatus->SetActive(!model.IsEmpty() && isItem);
    SetupMaxLabels(showMaxStatus);
    if (model.IsEmpty()) return;
    if (isItem) {
        _itemStatus->SetData(&icon, model.Name, model.Buffs);
        AsyncFlow::Run(_itemStatus->SetAdditionalBuff(icon.UniqueId, icon.Level));
    } else {
        _characterStatus->SetData(&icon, model.Name, model.SkillName);
    }
}

// A language without a label of its own has the one of the others.
void SimpleStatusUI::SetupMaxLabels(bool showMaxStatus) {
    const auto locale = Localization::GetCurrentLocaleCode();
    const bool isFrench = locale == "fr" && _maxLabelFrench, isThai = locale == "th" && _maxLabelThai;
    const auto show = [&](const Ptr<SceneObject>& label, bool isRightOne) {
        if (label) label->SetActive(showMaxStatus && isRightOne);
    };
    show(_maxLabelFrench, isFrench);
    show(_maxLabelThai, isThai);
    show(_maxLabelDefault, !isFrench && !isThai);
}

void SimpleStatusUI::Stop() {
    for (const auto* timeline : {&_appear, &_disappear}) {
        if (ui::TimelineHelper::IsPlayingTimeline(*timeline)) (*timeline)->Stop();
    }
    _disappearEffectCanceller.Cancel();
}
void SimpleStatusUI::Show() {
    Stop();
    _touchArea->SetActive(true);
    _appear->Play();
}
void SimpleStatusUI::Hide() {
    Stop();
    AsyncFlow::CancellableTaskRun(
        _disappearEffectCanceller, [this](CancellationToken token) { return Disappear(std::move(token)); },
        GetCancellationToken());
}

AutoReleaseHandle SimpleStatusUI::ShowSelection(const data::UIDiffStatusModel& model,
                                                std::function<Task<>()> onDetail,
                                                std::function<void()> onTouchOutSide, bool showMaxStatus) {
    SetData(model, showMaxStatus);
    OnDetail = std::move(onDetail);
    OnTouchOutSide = std::move(onTouchOutSide);
    Show();
    return OnRelease([panel = Ptr<SimpleStatusUI>(this)] {
        if (!panel) return;
        panel->OnDetail = nullptr;
        panel->OnTouchOutSide = nullptr;
        panel->Hide();
    });
}

AutoReleaseHandle SimpleStatusUI::OfferTakeBack(std::function<void()> onTakeBack) {
    _onTakeBack = std::move(onTakeBack);
    _takeBackButton->GetSceneObject()->SetActive(true);
    return OnRelease([panel = Ptr<SimpleStatusUI>(this)] {
        if (!panel) return;
        panel->_onTakeBack = nullptr;
        panel->_takeBackButton->GetSceneObject()->SetActive(false);
    });
}

Task<> SimpleStatusUI::Disappear(CancellationToken token) {
    _disappear->Play();
    co_await wait::While([this] { return ui::TimelineHelper::IsPlayingTimeline(_disappear); },
                         LoopTiming::Update, token);
    _touchArea->SetActive(false);
    _characterStatus->SetActive(false);
    _itemStatus->SetActive(false);
    SetupMaxLabels(false);
}

void SimpleStatusUI::ShowDetail() {
    if (!_isShowDetail) AsyncFlow::Run(RunDetail());
}
Task<> SimpleStatusUI::RunDetail() {
    _isShowDetail = true;
    const ScopeEnd closed([this] { _isShowDetail = false; });
    if (OnDetail) co_await OnDetail();
}

// Touches

static bool IsLetGo() {
    const auto& touches = Input::Touches();
    return Input::IsMouseReleased() || (!touches.empty() && touches.front().phase == TouchPhase::Ended);
}

bool SimpleStatusUI::IsTouchedOutside() const {
    const auto& touches = Input::Touches();
    if (touches.empty() && !Input::IsMouseHeld()) return false;
    const auto hits =
        EventSystem::HitsAt(touches.empty() ? Input::MousePosition() : touches.front().position);
    return std::ranges::none_of(hits,
                                [this](const TouchHit& hit) { return hit.object->IsChildOf(*_touchArea); });
}

void SimpleStatusUI::OnUpdate() {
    if (IsLetGo() && OnTouchUp) OnTouchUp();
    const bool isOpen = _touchArea->IsActiveInHierarchy() && !_isShowDetail &&
                        !ui::TimelineHelper::IsPlayingTimeline(_appear);
    if (isOpen && OnTouchOutSide && EventSystem::Current() && IsTouchedOutside()) OnTouchOutSide();
}

// Opening and closing

SimpleDetailViewer::SimpleDetailViewer(Ptr<ISimpleUIPresenter> layoutUI) : _layoutUI(std::move(layoutUI)) {
    _layoutUI->SetOnTouchUp([this] {
        if (std::exchange(_isResetSelect, false)) _selectedUniqueId.clear();
    });
}

void SimpleDetailViewer::Show(data::UIDiffStatusModel status, std::function<Task<>()> onDetail,
                              const std::function<void(Disposables&)>& onStart) {
    _isResetSelect = false;
    const auto uniqueId = status.IconModel.UniqueId;
    const bool isSecondTap = uniqueId == _selectedUniqueId;
    _selectedUniqueId = isSecondTap ? std::string() : uniqueId;
    _hideDisposable.clear();
    if (isSecondTap) return;
    if (onStart) onStart(_hideDisposable);
    _hideDisposable.push_back(
        _layoutUI->ShowSelectionStatus(std::move(status), std::move(onDetail), [this] { Hide(); }));
}

void SimpleDetailViewer::Hide() {
    _isResetSelect = true;
    std::exchange(_hideDisposable, {}).clear();
}

void SimpleDetailViewer::Dispose() {
    _selectedUniqueId.clear();
    std::exchange(_hideDisposable, {}).clear();
    if (_layoutUI) _layoutUI->SetOnTouchUp(nullptr);
}

// Longer screens

static constexpr float c_longest = 9.0f / 22;

static float LengthFrom(float shortest) {  // 0 on the shortest screen, 1 on the longest
    const float ratio = Screen::Size().x / Screen::Size().y;
    return Maths::Clamp01((ratio - shortest) / (c_longest - shortest));
}

void FormationSceneCameraPositionAdjuster::OnStarted() {
    const float height = _minHeight + (_maxHeight - _minHeight) * LengthFrom(0.5625f);
    GetTransform()->SetLocalPosition({0, height, 0});
}
void FormationSimpleStatusPositionAdjuster::OnStarted() {
    if (const auto rectangle = GetComponent<Rectangle>())
        rectangle->SetAnchoredPosition({0, _minY + (_maxY - _minY) * LengthFrom(0.428125f)});
}

}  // namespace game::screens
