/*
 * Builds the map's labels from prefabs and holds them over the things they belong to. A Create
 * function puts the prefab under the content root, gives back null if that fails, and then fills
 * in the target and the camera. From then on OnLateUpdate places the label anew from the target's
 * world position, and a label with a dungeon marker can dispose itself once that marker is gone.
 * StartShow and Hide drive animations and flags but remove nothing. The landmark label has no
 * update of its own: its owner calls UpdateLimit and UpdatePosition.
 */
#include "screens/worldmap/DungeonLabels.h"

#include <algorithm>

#include "framework/localization/TimeUtility.h"
#include "framework/settings/UIResources.h"
#include "platform/camera/Renderer.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/Widget.h"
#include "world/map/DungeonController.h"
#include "world/map/EventSymbolController.h"
#include "world/map/LandmarkController.h"

namespace game::screens {

static const Template<UILayoutDungeonView> s_dungeonView{"Prefabs/UI/OutGame/WorldMap/UI_Layout_DungeonView"};
static const Template<UILayoutSearchDungeonView> s_searchDungeonView{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_SearchDungeonView"};
static const Template<UILayoutShareDungeonView> s_shareDungeonView{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_ShareDungeonView"};
// The balloon is created from this address, while the other labels take their prefab from a
// resource source.
static const Template<UILayoutFixedQuestBalloon> s_fixedQuestBalloon{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_FixedQuestBalloon"};
static const Template<UILayoutEventView> s_eventView{"Prefabs/UI/OutGame/WorldMap/UI_Layout_EventView"};
static const Template<UILayoutLandmarkLimitView> s_landmarkLimitView{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_LandmarkView"};

// Dungeons

Ptr<UILayoutDungeonView> UILayoutDungeonView::Create(const ui::IGlobalResourceSource& globalResourceSource,
                                                     DungeonMarker marker, CameraMediator cameraMediator,
                                                     const Ptr<SceneObject>& contentRoot,
                                                     const DungeonViewModel& dungeonViewModel) {
    const auto view = CreateFrom<UILayoutDungeonView>(globalResourceSource.GetUIDungeonView(), contentRoot);
    if (!view) return nullptr;
    // Read before the marker is moved into the view, since the parameter can't be used after that.
    const int difficultyLevel = marker->UserDungeon()->DifficultyLevel;
    view->_marker = std::move(marker);
    view->_cameraMediator = std::move(cameraMediator);
    view->SetClear(dungeonViewModel.IsClear);
    view->_text->SetText(dungeonViewModel.Label);
    // Not awaited: the label is returned at once and the picture follows when it has loaded. The
    // view's own token ends the load together with the view.
    AsyncFlow::Run(view->_balloon.Load(view->_dungeonInfo,
                                       UIResources::IconHelper::GetInformationBubblePath(difficultyLevel),
                                       view->GetCancellationToken()));
    view->_seaDangerLevelIcon->SetDifficultyLevelIcon(difficultyLevel, false);
    return view;
}

void UILayoutDungeonView::StartShow() {
    _anim->Play("In");
    _seaDangerLevelIcon->ActivateSeaDangerLevelIcon();
}
void UILayoutDungeonView::Hide() {
    _anim->Play("Out");
    _seaDangerLevelIcon->InactivateSeaDangerLevelIcon();
}
void UILayoutDungeonView::SetClear(bool isClear) { _icon->SetEnabled(isClear); }

// It stays on while the dungeon isn't seen, so that it comes back with it.
void UILayoutDungeonView::OnLateUpdate() {
    // Without a marker or a camera there is nothing left to follow, so the label removes itself
    // and its owner needn't do it.
    if (!_cameraMediator || !_marker) return Dispose();
    ShowBesideMenus(_marker->IsActive());
    PlaceAt(*CameraOf(_cameraMediator), _marker->UILocator()->Position(), true);
}

// Events

Ptr<UILayoutEventView> UILayoutEventView::Create(const ui::IGlobalResourceSource& globalResourceSource,
                                                 Ptr<world::EventSymbolController> eventSymbolController,
                                                 CameraMediator cameraMediator,
                                                 const Ptr<SceneObject>& contentRoot,
                                                 const std::string& text) {
    const auto view = CreateFrom<UILayoutEventView>(globalResourceSource.GetUIEventView(), contentRoot);
    if (!view) return nullptr;
    view->_symbol = std::move(eventSymbolController);
    view->_cameraMediator = std::move(cameraMediator);
    view->_text->SetText(text);
    return view;
}

void UILayoutEventView::Play(std::string_view state) {
    // The animator is optional in this prefab, so a label without one shows and hides with no
    // animation.
    if (_anim) _anim->Play(state);
}

// Like that of a dungeon it comes back with what it belongs to. Its symbol tells enough while a ship lies
// there.
void UILayoutEventView::OnLateUpdate() {
    // Unlike the label of a dungeon this one stays when its symbol is gone, and just isn't placed
    // any more. Removing it is up to its owner.
    if (!_cameraMediator || !_symbol) return;
    const auto camera = CameraOf(_cameraMediator);
    PlaceAt(*camera, _symbol->UiLocatorPosition(), true);
    ShowBesideMenus(_symbol->IsActive(), LiesOverShip(*camera));
}

// Quests that were searched for

Ptr<UILayoutSearchDungeonView> UILayoutSearchDungeonView::Create(
    DungeonMarker marker, CameraMediator cameraMediator,
    const ui::IWorldMapResourceSource& worldMapResourceSource, const Ptr<SceneObject>& contentRoot) {
    const auto view = CreateFrom<UILayoutSearchDungeonView>(
        worldMapResourceSource.GetSearchDungeonViewPrefab(), contentRoot);
    if (!view) return nullptr;
    // Must come before the move below, which empties the parameter.
    view->ActivateRankImage(marker->UserDungeon()->Rank);
    view->_marker = std::move(marker);
    view->_cameraMediator = std::move(cameraMediator);
    return view;
}

void UILayoutSearchDungeonView::ActivateRankImage(int rank) { _statusRankDungeon->Setup(rank); }

// Hide plays nothing on a fresh label, as _isShow is still false. Whether the label opens is then
// decided in OnLateUpdate by the distance to the camera.
void UILayoutSearchDungeonView::StartShow() {
    Hide();
    _isStarting = true;
}

void UILayoutSearchDungeonView::Show(bool isShown) {
    // Called again on later updates with the same value, so the animation starts only when the
    // value changes. Otherwise "In" would begin anew each time and never get to its end.
    if (std::exchange(_isShow, isShown) != isShown) _anim->Play(isShown ? "In" : "Out");
}

void UILayoutSearchDungeonView::OnLateUpdate() {
    // Until StartShow the label neither moves nor looks at its marker, not even to remove itself.
    if (!_isStarting || !_cameraMediator) return;
    if (!_marker) return Dispose();
    PlaceAt(*CameraOf(_cameraMediator), _marker->UILocator()->Position(), true);
    // While the quest can't be played the label is still placed, but stays open or closed as it
    // was.
    if (!_marker->UserDungeon()->IsPlayable()) return;
    Vector3 distance =
        _cameraMediator->WorldMapCameraController()->AtPos() - _marker->Transform()->Position();
    // Height is left out, so that only the way along the ground counts. With a limit of 40, an
    // offset of (24, 50, 32) becomes (24, 0, 32), whose length is exactly 40. That isn't below the
    // limit, so the label stays closed.
    distance.y = 0;
    Show(distance.Magnitude() < static_cast<float>(_cameraShowDistance));
}

// Quests that others share

Ptr<UILayoutShareDungeonView> UILayoutShareDungeonView::Create(
    const ui::IGlobalResourceSource& globalResourceSource, DungeonMarker marker,
    CameraMediator cameraMediator, const Ptr<SceneObject>& contentRoot, bool isFriend) {
    const auto view =
        CreateFrom<UILayoutShareDungeonView>(globalResourceSource.GetUIShareDungeonView(), contentRoot);
    if (!view) return nullptr;
    view->_marker = std::move(marker);
    view->_cameraMediator = std::move(cameraMediator);
    // Begins in the "Out" state, and StartShow brings the label in.
    view->_playerAnim->Play("Out", 0, 1);
    view->_friendIcon->SetActive(isFriend);
    view->_notFriendIcon->SetActive(!isFriend);
    return view;
}

void UILayoutShareDungeonView::StartShow() {
    _playerAnim->Play("In");
    _isShown = true;
}
void UILayoutShareDungeonView::Hide() {
    _playerAnim->Play("Out");
    _isShown = false;
}

void UILayoutShareDungeonView::OnLateUpdate() {
    // A marker that is inactive ends the label only after StartShow. Before that, or after Hide,
    // the label waits for it.
    if (!_cameraMediator || !_marker || _marker->IsDisappear() || (_isShown && !_marker->IsActive()))
        return Dispose();
    // The height is measured once the visual is complete and then kept. As long as the result is
    // 0, the next update measures again, and the label sits right at the locator.
    if (_modelSize <= 0 && _marker->IsVisualCompleted()) _modelSize = ModelTop();
    PlaceAt(*CameraOf(_cameraMediator), _marker->UILocator()->Position() + Vector3{0, _modelSize, 0}, false);
}

// Looks at the direct children of "model" and takes one renderer from each. The highest upper edge
// wins: tops of 1.5 and 2.25 give 2.25. The search starts at 0, so the result is never negative,
// and a missing model or one without renderers gives 0.
float UILayoutShareDungeonView::ModelTop() const {
    const auto model = _marker->Transform()->Find("model");
    float top = 0;
    if (!model) return top;
    for (const auto& root : model->GetSceneObject()->Children()) {
        const auto renderer = root->GetComponentInChildren<Renderer>();
        if (renderer) top = std::max(top, renderer->WorldBounds().Max().y);
    }
    return top;
}

Task<Ptr<world::IWorldMapDungeonUIPresenter>> ShareDungeonViewCreator::Create(
    bool isFriend, Ptr<world::DungeonController> dungeonController,
    Ptr<ui::IGlobalResourceSource> globalResourceSource, DungeonMarker dungeonPresenter,
    CameraMediator worldMapCameraMediator, Ptr<SceneObject> contentRoot, CancellationToken token) {
    const std::string id = dungeonPresenter->UserDungeon()->UserDungeonId;
    const auto* existing = _views.Find(id);
    // A dungeon has at most one living label. Null tells the caller that nothing new was made. An
    // entry whose view is gone doesn't count and is replaced below.
    if (existing && *existing) co_return nullptr;
    const auto view = UILayoutShareDungeonView::Create(*globalResourceSource, dungeonPresenter,
                                                       worldMapCameraMediator, contentRoot, isFriend);
    if (!view) co_return nullptr;
    _views.Set(id, view);
    dungeonController->SetUIPresenter(view);
    // Cancelling the token takes the label off the map. The check is needed because the label may
    // have disposed of itself in OnLateUpdate long before.
    token.Register([view] {
        if (view) view->Dispose();
    });
    co_return view;
}

// Stories

Task<Ptr<UILayoutFixedQuestBalloon>> UILayoutFixedQuestBalloon::Create(Vector3 target,
                                                                       Ptr<Camera> worldCamera,
                                                                       Ptr<SceneObject> contentRoot) {
    const auto balloon =
        co_await ui::CreateWidget<UILayoutFixedQuestBalloon>(s_fixedQuestBalloon.Address(), contentRoot);
    // Creation may yield nothing, and the caller then gets that null. Target and camera are set
    // only here, after the wait, which is why OnLateUpdate asks for the camera first.
    if (balloon) {
        balloon->_target = target;
        balloon->_worldCamera = std::move(worldCamera);
    }
    co_return balloon;
}

void UILayoutFixedQuestBalloon::OnLateUpdate() {
    if (_worldCamera) PlaceAt(*_worldCamera, _target, true);
}

// Landmarks

Ptr<UILayoutLandmarkLimitView> UILayoutLandmarkLimitView::Create(
    const ui::IGlobalResourceSource& globalResourceSource, const Ptr<SceneObject>& contentRoot,
    const DateTimeOffset& limit, CameraMediator cameraMediator, Ptr<world::LandmarkController> landmark) {
    // Checked before the prefab is created, so that a landmark without a locator leaves no stray
    // label under the content root. UpdatePosition relies on the locator found here.
    if (!landmark->TopLocator()) return nullptr;
    const auto view =
        CreateFrom<UILayoutLandmarkLimitView>(globalResourceSource.GetUILandmarkLimitView(), contentRoot);
    if (!view) return nullptr;
    view->_limit = limit;
    view->_cameraMediator = std::move(cameraMediator);
    view->_landmark = std::move(landmark);
    view->_anim->Play("In");
    return view;
}

void UILayoutLandmarkLimitView::UpdateLimit(const DateTimeOffset& now) {
    if (!IsShown()) return;
    _text->SetText(TimeUtility::TranslateEndDateSimpleString(now, _limit));
    // Has to follow the new text, because the width of the boxes depends on it.
    for (const auto& box : _contentSizeFitter) box->Fit(LayoutAxis::Horizontal);
}

void UILayoutLandmarkLimitView::UpdatePosition() {
    if (IsShown()) PlaceAt(*CameraOf(_cameraMediator), _landmark->TopLocator()->Position(), true);
}

}  // namespace game::screens
