/*
 * Fills the window for one character or ornament and runs its opening and closing. ShowSubject
 * puts the pictures and values in; Show then activates the window, plays a timeline and binds the
 * close button once that has ended; Hide goes the other way and finishes with Clear. Both waits
 * run through _cancellation, which OnDestroyed cancels. Clicks go out through Actions, and each
 * callback is tested when it is used, so an unset one does nothing.
 */
#include "screens/status/StatusWindow.h"

#include "platform/animation/Timeline.h"
#include "platform/ui/Canvas.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/StatusPictures.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsStatusCmn.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

using ui::TimelineHelper;

// Filling it

StatusWindow::Subject StatusWindow::SubjectOf(const data::CharacterVariant& variant,
                                              const data::UIStatusModel& param) {
    const auto& character = variant.GetCharacter();
    // Both conditions must hold for a card. Without one the name stays empty, which makes
    // IsSpecial false and switches off every card step further on.
    const bool hasCard =
        !character.IsReinforceCharacter() && param.Rarity == static_cast<int>(data::EnumRarity::SuperRare);
    // A variant without an element is shown as Unknown, so the code after this needs no optional.
    return {DioramaPlacementType::Character, character.CharacterId,
            variant.ElementType.value_or(EnumElementType::Unknown), hasCard ? variant.BaseModelName() : ""};
}
StatusWindow::Subject StatusWindow::SubjectOf(const data::Ornament& ornament,
                                              const data::UIStatusModel& param) {
    // The element and the card name keep their defaults, so an ornament has element Unknown and is
    // never special. A filled goldenIcon makes ShowSubject take the icon by that name and not by
    // masterId.
    return {.type = DioramaPlacementType::Ornament,
            .masterId = ornament.OrnamentId,
            .goldenIcon = param.IsDifferentColor ? ornament.ColorModelName : ""};
}

void StatusWindow::Setup() {
    GetSceneObject()->SetActive(false);
    _SRSet->SetUp();
    // The callback is looked up at the click, so the owner may set or replace Actions after Setup.
    _SRSet->OnClickImage = [this] {
        if (Actions.OnClickSRImage) Actions.OnClickSRImage();
    };
    ui::GameUIManager::GetInstance()->SetButtonEvent(_favorite, {this, [this] {
                                                                     if (Actions.OnClickFavorite)
                                                                         Actions.OnClickFavorite();
                                                                 }});
}

Task<> StatusWindow::ShowSubject(Subject subject, data::UIStatusModel param, bool isHideWithLoadingTime,
                                 CancellationToken token) {
    _placementIcon->Setup(false, false);
    _placementIcon->SetElementColor(subject.element, true);
    if (subject.goldenIcon.empty())
        _placementIcon->SetIconByMaster(subject.type, subject.masterId);
    else
        _placementIcon->SetIcon(UIIconType::Ornament, subject.goldenIcon);
    _favorite->Setup(param.Favorite);
    // Without a card there is no name to load, so the card set is left alone here and
    // SetupImageComponent switches it off.
    if (subject.IsSpecial()) {
        AsyncFlow::Run(_SRSet->ChangeSRImage(subject.cardName));
        _SRSet->ChangeFlare(subject.element);
    }
    // This is the one step that is awaited. The steps below are only started, so the end of this
    // task doesn't mean that the picture, the icon's rank or the values are in place.
    co_await _bg->SetRankBG(param.Rank, isHideWithLoadingTime);
    AsyncFlow::Run(SetupImageComponent(subject, param.Rank));
    AsyncFlow::Run(_placementIcon->SetRankAsync(param.Rank));
    const auto onClickModel = [this] {
        if (Actions.OnClickSRModel) Actions.OnClickSRModel();
    };
    // This comes last because param is moved away here, while the lines above still read its Rank
    // and Favorite.
    AsyncFlow::Run(_statusCmn->SetData(std::move(param), subject.IsSpecial(), onClickModel, token));
}

Task<> StatusWindow::SetupImageComponent(Subject subject, int rank) {
    // With no co_await in it, this is a plain function: the card set is switched during the call,
    // and the caller gets the task of _usuallySet's SetUp.
    _SRSet->GetSceneObject()->SetActive(subject.IsSpecial());
    const auto onBack = [this] {
        if (Actions.OnBack) Actions.OnBack();
    };
    return _usuallySet->SetUp(subject.IsSpecial(), subject.element, rank,
                              subject.type == DioramaPlacementType::Ornament, onBack);
}

void StatusWindow::SetupRenderTexture(const Ptr<Texture>& renderTexture) {
    // The two places show the same texture, so a new one has to reach both.
    _usuallySet->SetupRT(renderTexture);
    _statusCmn->SetRenderTexture(renderTexture);
}
void StatusWindow::SetParent(Ptr<SceneObject> parent) {
    GetSceneObject()->SetParent(std::move(parent), false);
}
void StatusWindow::SetBlocksRayCasts(bool enable) { _rootGroup->SetBlocksTouches(enable); }
void StatusWindow::ChangeFavorite(bool enable) { _favorite->ChangeState(enable, false, true); }
void StatusWindow::SetCloseButtonInteractable(bool enable) {
    _closeButton->SetInteractable(enable);
    _closeButton->SetGrayOut(!enable);
}

// Coming and going

static void Start(const Ptr<Timeline>& director, const CancellationToken& token) {
    // It is started and not awaited. Whoever needs the end polls IsPlayingTimeline, as the two
    // waits below do.
    AsyncFlow::Run(TimelineHelper::PlayTimeline(director, token));
}

void StatusWindow::Show(data::StatusDetailViewModel statusDetailViewModel, std::function<void()> onOpened) {
    GetSceneObject()->SetActive(true);
    GetSceneObject()->SetAsLastSibling();
    if (_isPickupModel) ReturnSRModel();  // of the last one
    _favorite->GetSceneObject()->SetActive(!statusDetailViewModel.StatusDetailEffectOption.IsDisableFavorite);
    _statusCmn->ForceLayoutRebuild();
    Start(_appearTimeline, GetCancellationToken());
    // Hide runs its wait through the same _cancellation. The callback and the model are captured
    // by value because the wait outlives this call.
    AsyncFlow::CancellableTaskRun(
        _cancellation,
        [this, statusDetailViewModel, onOpened = std::move(onOpened)](CancellationToken token) {
            return WaitUntilOpened(statusDetailViewModel, onOpened, token);
        },
        GetCancellationToken());
    // The call is virtual, so a derived window chooses its own layout for the type.
    ChangeLayout(statusDetailViewModel.LayoutType);
}

Task<> StatusWindow::WaitUntilOpened(data::StatusDetailViewModel model, std::function<void()> onOpened,
                                     CancellationToken token) {
    // The discovery plays on whichever picture is in use: the card set with a character frame, the
    // usual set without.
    if (model.StatusDetailEffectOption.IsDiscovery) {
        co_await (model.Is2DCharaFrame ? _SRSet->PlayDiscovery(token) : _usuallySet->PlayDiscovery(token));
    }
    // The timeline has been running since Show. If the discovery took longer than it, this passes
    // at once.
    co_await wait::While([this] { return TimelineHelper::IsPlayingTimeline(_appearTimeline); },
                         LoopTiming::Update, token);
    // Only now can the close button be used, so a tap during the opening doesn't reach
    // Actions.OnClose.
    BindClose();
    if (onOpened) onOpened();
}

void StatusWindow::Hide(std::function<void()> onClosed) {
    // The button is unbound before anything moves, so a second tap can't ask for closing again.
    ReleaseClose();
    // A window closed while the model fills it has a timeline of its own. The flag stays set, and
    // the next Show puts the model back.
    const Ptr<Timeline> director = _isPickupModel ? _disappear3DTimeline : _disappearTimeline;
    Start(director, GetCancellationToken());
    AsyncFlow::CancellableTaskRun(
        _cancellation,
        [this, director, onClosed = std::move(onClosed)](CancellationToken token) {
            return WaitUntilClosed(director, onClosed, token);
        },
        GetCancellationToken());
}

Task<> StatusWindow::WaitUntilClosed(Ptr<Timeline> director, std::function<void()> onClosed,
                                     CancellationToken token) {
    co_await wait::While([director] { return TimelineHelper::IsPlayingTimeline(director); },
                         LoopTiming::Update, token);
    GetSceneObject()->SetActive(false);
    // Touches are let in again for the next opening, in case the owner blocked them while this one
    // was closing.
    SetBlocksRayCasts(true);
    Clear();
    // The callback comes last, and no member is used after it.
    if (onClosed) onClosed();
}

void StatusWindow::BindClose() {
    // An earlier binding is dropped first, so binding twice leaves a single handler.
    ReleaseClose();
    _closeEvent =
        ui::GameUIManager::GetInstance()->SetButtonEventWithCancelTopPriority(_closeButton->Button(),
                                                                              {this,
                                                                               [this] {
                                                                                   if (Actions.OnClose)
                                                                                       Actions.OnClose();
                                                                               }},
                                                                              "CloseStatusDetail");
}
// The handle takes back the back key only.
void StatusWindow::ReleaseClose() {
    // The exchange empties the member and lets the old handle go at the end of this condition. A
    // second call finds null and returns, so Hide followed by OnDestroyed is fine.
    if (!std::exchange(_closeEvent, nullptr)) return;
    // The handle doesn't cover the button's own event, so that is removed here. The button is
    // tested because this also runs during destruction.
    if (_closeButton) ui::UIManager::RemoveAllButtonEvent(_closeButton->Button());
}

void StatusWindow::ChangeLayout(data::StatusDetailViewDefine::LayoutType) {
    // The base has one layout and ignores the type.
    if (_changeDefaultLayout) _changeDefaultLayout->Play();
}

// Taking a closer look

void StatusWindow::PlayAnim(const Ptr<Timeline>& director) {
    // A timeline that is already running goes on and isn't started again.
    if (!TimelineHelper::IsPlayingTimeline(director)) Start(director, GetCancellationToken());
}
void StatusWindow::ResizeView(float height) {
    // With the default heights the view goes from 560 to 1424 on a pickup and back to 560 on a
    // return. A window without _view keeps its size.
    if (_view) AsyncFlow::Run(ui::ResizePicture(_view, RectangleOf(*_bg), height, GetCancellationToken()));
}
void StatusWindow::PickupSRModel() {
    // Hide reads this flag to choose its timeline, and Show reads it to undo the pickup.
    _isPickupModel = true;
    PlayAnim(_cange3DTimeline);
    ResizeView(_largeViewHeight);
}
void StatusWindow::ReturnSRModel() {
    _isPickupModel = false;
    PlayAnim(_return3DTimeline);
    ResizeView(_viewHeight);
}
void StatusWindow::PickupSRImage() {
    // Unlike the model, the image sets no flag. The close button is hidden instead until
    // ReturnSRImage shows it again.
    PlayAnim(_cangeChrTimeline);
    ResizeView(_largeViewHeight);
    ui::ShowCloseButton(_closeButton, false);
}
void StatusWindow::ReturnSRImage() {
    PlayAnim(_returnChrTimeline);
    ResizeView(_viewHeight);
    ui::ShowCloseButton(_closeButton, true);
}

Vector2 StatusWindow::ButtonInputVelocity() const {
    // The first part that is touched wins, in this order. With no touch the result is a default
    // vector.
    if (_SRSet->IsTouch()) return _SRSet->CurrentInputVelocity();
    if (_usuallySet->IsTouch()) return _usuallySet->CurrentInputVelocity();
    if (_statusCmn->IsTouchButton()) return _statusCmn->ButtonInputVelocity();
    return {};
}
Vector3 StatusWindow::GetExplorerPowerUpEffectPosition() const {
    return _usuallySet->GetTransform()->Position();
}

// Its end

void StatusWindow::Clear() {
    // This runs after Hide and again on destruction, so the parts may be cleared twice or be gone
    // already, hence the tests.
    if (_statusCmn) _statusCmn->Clear();
    if (_usuallySet) _usuallySet->Clear();
    if (_placementIcon) _placementIcon->Clear();
}
void StatusWindow::Destroy() {
    if (IsAlive()) platform::Destroy(GetSceneObject());
}
void StatusWindow::OnUpdate() {
    if (Actions.OnUpdate) Actions.OnUpdate();
}
void StatusWindow::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    ReleaseClose();
    // A virtual call: what a derived window loaded is released here too.
    Clear();
    _cancellation.Cancel();
}

}  // namespace game::screens
