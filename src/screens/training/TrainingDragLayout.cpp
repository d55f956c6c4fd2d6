/*
 * Drives the controls over the training ground, in one variant for levels and one for ranks on a
 * shared base. Create clones the prefab for the type, ties its buttons, tab and list to the public
 * callbacks and leaves it inactive; Show resets it and plays it in, Hide plays it out and then
 * switches it off. What the player does leaves through Tell, and the owner answers through the
 * setters. Each variant moves its status on an animator layer of its own, with a flag that lets
 * the way out play only after a way in.
 */
#include "screens/training/TrainingDragLayout.h"

#include "data/records/UserCharacter.h"
#include "data/user/RankUpUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Camera.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "screens/survey/Shown.h"
#include "screens/training/UIPartsGuideBalloon.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/ReadOuts.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/UIStatusRank.h"

namespace game::screens {

static const Template<UILayoutTrainingDrag> s_trainingDrag{
    "Prefabs/UI/OutGame/Training/UI_Layout_TrainingDrag"};
static const ComponentType<UIRankUpSet> s_rankUpSet;
static const Template<UILayoutRankupDrag> s_rankupDrag{"Prefabs/UI/OutGame/Training/UI_Layout_RankupDrag"};

// Looked up by name in the animator, so they must match the layers of the prefabs.
constexpr const char* c_statusLayer = "Status Layer";
constexpr const char* c_rankLayer = "Rank Layer";

// Args is deduced from the callback alone: type_identity_t keeps the values out of it, so a value
// that merely converts to the parameter's type is accepted. An empty callback is passed over,
// which lets an owner leave unset what it doesn't need.
template <class... Args>
static void Tell(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
    if (callback) callback(std::move(args)...);
}

// Rank takes the rank-up prefab, any other type the training one. Null comes back when the source
// has no prefab or the clone lacks the component. The layer root must be set before SetupParts,
// which asks it for a root at once.
Task<Ptr<TrainingDragLayout>> TrainingDragLayout::Create(data::TrainingType type, Ptr<SceneObject> parent,
                                                         Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                         Ptr<ui::IUILayerRoot> uiLayerRoot) {
    const auto original = type == data::TrainingType::Rank ? globalResourceSource->GetUIRankupDrag()
                                                           : globalResourceSource->GetUITrainingDrag();
    const auto object = original ? Clone(*original, parent) : nullptr;
    const auto layout = object ? object->GetComponent<TrainingDragLayout>() : nullptr;
    if (!layout) co_return nullptr;
    layout->_uiLayerRoot = uiLayerRoot;
    co_await layout->SetupParts();
    co_return layout;
}

// Called on the finished object, so the virtual ListTab and Setup reach the variant. The lambdas
// read the callbacks when an event fires, not now, so an owner may still assign OnExecute and the
// others after Create has returned.
Task<> TrainingDragLayout::SetupParts() {
    _uiRootHolder = _uiLayerRoot->RequestPostCanvasRoot();
    _executeButton->SetButtonEvent({this, [this] { Tell(OnExecute); }});
    SetExecuteEnable(false);
    const auto tab = ListTab();
    tab->Setup();
    tab->OnSelected = [this](int index) {
        // The layout changes first, so whatever the owner does in answer already meets the new
        // tab.
        ChangeListTab(index);
        Tell(OnListTabSelected, index);
    };
    BindList();
    _simpleStatusUI->Setup();
    Setup();
    GetSceneObject()->SetAsFirstSibling();
    // Switched off before the first wait, so that a half-built layout isn't seen while the back
    // button and the cube are being made.
    GetSceneObject()->SetActive(false);

    const auto back = co_await ui::UILayoutCmnBtnBack::Create(_backRoot);
    // The key must be the one that Dispose removes the event with.
    back->SetButtonEvent({this, [this] { Tell(OnBack); }}, "Training");
    _backUI = back;
    // The cube hangs under the requested root and not under this object, so hiding or destroying
    // the layout doesn't reach it; ShowCube and Dispose have to.
    _cubeUI = co_await ui::UIPartsCube::Create(_uiRootHolder->Root());
    ShowCube(false);
}

void TrainingDragLayout::BindList() {
    _inventoryList->Setup(true);
    _inventoryList->OnSelected = [this](int index) { Tell(OnItemSelected, index); };
    _inventoryList->OnSortSelected = [this] {
        // Played here, so it is heard even when nobody listens to OnSortSelected.
        ui::PlaySystemSe("sys_pop_open");
        Tell(OnSortSelected);
    };
    _inventoryList->OnItemDragEvent = [this](bool isDragged, int index, const Ptr<PointerEvent>& event) {
        Tell(OnDragItemEvent, isDragged, index, event);
    };
}

// Root, cube and back event are released by hand, as they aren't simply parts of this object. The
// tests allow for a layout whose SetupParts didn't get to its end.
void TrainingDragLayout::Dispose() {
    if (_uiRootHolder) _uiRootHolder->Dispose();
    if (_cubeUI) _cubeUI->Dispose();
    if (_backUI) _backUI->RemoveButtonEvent("Training");
    Destroy(GetSceneObject());
}

// The campaign arguments have no names because only the variant for levels uses them. Each showing
// starts on tab 0 with the execute button grey.
void TrainingDragLayout::Show(bool, bool, const std::string&) {
    GetSceneObject()->SetActive(true);
    _backUI->Show();
    ListTab()->Init(0);
    SetExecuteEnable(false);
    // In and Out share _cancellation, so that a new one can take the place of one still running. A
    // Leave that outlived a later Show would switch the layout off again.
    AsyncFlow::CancellableTaskRun(
        _cancellation,
        [this](CancellationToken token) { return ui::InOutAnimation::In(GetComponent<Animator>(), token); },
        GetCancellationToken());
}

void TrainingDragLayout::Hide() {
    _backUI->Hide();
    AsyncFlow::CancellableTaskRun(
        _cancellation, [this](CancellationToken token) { return Leave(token); }, GetCancellationToken());
}
// The object stays active until the animation is over, or the way out wouldn't be seen. If the
// wait throws on cancellation, it isn't switched off at all.
Task<> TrainingDragLayout::Leave(CancellationToken token) {
    co_await ui::InOutAnimation::Out(GetComponent<Animator>(), token);
    GetSceneObject()->SetActive(false);
}

// Hides the glow only; the grey of the button stays as SetExecuteEnable last left it.
void TrainingDragLayout::ChangeTraining(data::TrainingType, int) { SetShown(_executeButtonEff, false); }

// Covers the whole layout and not one button: a CanvasGroup rules the input of all that lies under
// its object. The buttons keep their own states meanwhile.
void TrainingDragLayout::SetButtonEnable(bool value) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetInteractable(value);
}
void TrainingDragLayout::SetBackButtonGrayOut(bool grayOut) { _backUI->SetGrayOut(grayOut); }

void TrainingDragLayout::PlayLayer(std::string_view state, std::string_view layer) {
    if (const auto animator = GetComponent<Animator>()) animator->Play(state, animator->LayerIndex(layer));
}

// The list

Ptr<ui::UIPlacementIconList> TrainingDragLayout::List() const { return _inventoryList; }
void TrainingDragLayout::SetInventoryNum(int num, int maxNum) {
    _inventoryNum->SetText(std::to_string(num));
    _inventoryMaxNum->SetText(std::to_string(maxNum));
}
void TrainingDragLayout::ChangeListTab(int index) { ListTab()->Change(index, false); }
// Drops the handler from SetupParts, so a tap on the tab no longer reaches the layout or
// OnListTabSelected. Nothing in this class puts it back; ChangeListTab still works when called
// directly.
void TrainingDragLayout::DisableListTab() { ListTab()->OnSelected = nullptr; }

// The buttons

void TrainingDragLayout::SetExecuteEnable(bool value) {
    // Grey and glow change together. Being interactable is a separate state, set by
    // SetExecuteButtonInteractable.
    _executeButton->SetGrayOut(!value);
    SetShown(_executeButtonEff, value);
}
void TrainingDragLayout::SetExecuteButtonInteractable(bool value) { _executeButton->SetInteractable(value); }
Ptr<Button> TrainingDragLayout::ExecuteButton() const { return _executeButton->Button(); }

// The cube

void TrainingDragLayout::SetCube(int rank) {
    // Rank 0 has an icon; a negative rank such as -1 leaves the former one on the cube.
    if (rank >= 0) _cubeUI->SetIcon(rank);
}
void TrainingDragLayout::ShowCube(bool isShown) { _cubeUI->SetActive(isShown); }
void TrainingDragLayout::SetCubeScreenPosition(Vector2 screenPosition) {
    _cubeUI->SetScreenPosition(screenPosition);
}

// What the player has touched

AutoReleaseHandle TrainingDragLayout::ShowSelectionStatus(data::UIDiffStatusModel model,
                                                          std::function<Task<>()> onDetail,
                                                          std::function<void()> onTouchOutSide) {
    return _simpleStatusUI->ShowSelection(model, std::move(onDetail), std::move(onTouchOutSide));
}
void TrainingDragLayout::SetOnTouchUp(std::function<void()> onTouchUp) {
    _simpleStatusUI->OnTouchUp = std::move(onTouchUp);
}
AutoReleaseHandle TrainingDragLayout::OfferTakeBack(std::function<void()> onTakeBack) {
    return _simpleStatusUI->OfferTakeBack(std::move(onTakeBack));
}

// Balloons and lessons

Ptr<UIPartsGuideBalloon> TrainingDragLayout::BaseSlotGuideBalloon() const { return _baseSlotGuideBalloon; }
Ptr<UIPartsGuideBalloon> TrainingDragLayout::MaterialSlotGuideBalloon() const {
    return _materialSlotGuideBalloon;
}

// Asks again at every update, because the list may not have made the cell yet. For an index that
// never gets a cell, only the token ends the wait. The index means nothing for ExeButton.
Task<Ptr<Rectangle>> TrainingDragLayout::GetRectTransformWaitUntilGet(TrainingDragUIParts target, int index,
                                                                      CancellationToken token) {
    while (true) {
        const auto found = target == TrainingDragUIParts::Inventory ? _inventoryList->GetCellRt(index)
                                                                    : RectangleOf(*_executeButton);
        if (found) co_return found;
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

// Levels

Ptr<ui::UIGroupTab> UILayoutTrainingDrag::ListTab() const { return _listTab; }

void UILayoutTrainingDrag::Setup() {
    ui::GameUIManager::GetInstance()->SetButtonEvent(_batchSelectionButton,
                                                     {this, [this] {
                                                          // Tested at the press, since ChangeTraining and
                                                          // SetBatchSelectionButtonGrayOut change this state
                                                          // after the event is set.
                                                          if (!_batchSelectionButton->IsActiveDisable())
                                                              Tell(OnBatchSelection);
                                                      }});
}

// The flags are stored before ChangeListTab reads them to show or hide the text. _isShowStatus is
// cleared directly and not through HideStatus, so that opening the layout doesn't play StatusOut.
void UILayoutTrainingDrag::Show(bool isCharacterCampaign, bool isVignetteCampaign,
                                const std::string& campaignText) {
    _isCharacterCampaign = isCharacterCampaign;
    _isVignetteCampaign = isVignetteCampaign;
    _isShowStatus = false;
    _campaignText->SetText(campaignText);
    TrainingDragLayout::Show(isCharacterCampaign, isVignetteCampaign, campaignText);
    SetConsumables(0, 0, false);
    ChangeListTab(0);
}

void UILayoutTrainingDrag::ChangeTraining(data::TrainingType type, int baseRank) {
    TrainingDragLayout::ChangeTraining(type, baseRank);
    // Batch selection is disabled for Rank and enabled for any other type; whether the button is
    // interactable isn't touched.
    _batchSelectionButton->SetIsActiveDisable(type == data::TrainingType::Rank);
}
void UILayoutTrainingDrag::ChangeListTab(int index) {
    TrainingDragLayout::ChangeListTab(index);
    // Each tab follows its own flag: with only the vignette campaign on, tab 0 hides the text and
    // tab 1 shows it.
    SetShown(_campaignText, index == 0 ? _isCharacterCampaign : _isVignetteCampaign);
}
void UILayoutTrainingDrag::SetTabBadge(int index, bool isActive) {
    _listTab->SetAnotherTabBadge(index, isActive);
}

void UILayoutTrainingDrag::SetStatus(const data::UserCharacter& character) {
    _statusCharacter->Setup(data::UIStatusModel(character, false));
    UpdateLevelParticle();
}
void UILayoutTrainingDrag::SetStatus(const data::UserOrnament& ornament) {
    _statusOrnament->SetData(data::UIStatusModel(ornament));
    UpdateLevelParticle();
}
// The type isn't passed, so the level is written to both displays, of which ShowStatus has made
// one visible. Changed parameters go to the character's display alone.
void UILayoutTrainingDrag::UpdateStatus(const data::UIStatusLevelModel& afterLevel,
                                        const data::StatusParamSet& afterStatus) {
    _statusCharacter->OverwirteLevel(afterLevel);
    _statusOrnament->OverWriteLevel(afterLevel);
    _statusCharacter->SetChangeParam(afterStatus);
    UpdateLevelParticle();
}

void UILayoutTrainingDrag::ShowStatus(DioramaPlacementType type) {
    SetShown(_statusCharacter, type == DioramaPlacementType::Character);
    _statusOrnament->SetActive(type == DioramaPlacementType::Ornament);
    // If a status is already up, this plays StatusOut and clears the flag; StatusIn then starts on
    // the same layer. The flag must be set after it, or it would be cleared again.
    HideStatus();
    PlayLayer("StatusIn", c_statusLayer);
    _isShowStatus = true;
    UpdateLevelParticle();
}
void UILayoutTrainingDrag::HideStatus() {
    // Without a status on show nothing is played, so HideStatus may be called at any time and
    // twice over.
    if (!std::exchange(_isShowStatus, false)) return;
    PlayLayer("StatusOut", c_statusLayer);
    UpdateLevelParticle();
}
// The flag alone decides, for both displays at once, so it has to run after each change of the
// flag.
void UILayoutTrainingDrag::UpdateLevelParticle() {
    if (_isShowStatus) {
        _statusCharacter->ShowLevelParticle();
        _statusOrnament->ShowLevelParticle();
    } else {
        _statusCharacter->HideLevelParticle();
        _statusOrnament->HideLevelParticle();
    }
}

void UILayoutTrainingDrag::SetCoin(int64_t value, int64_t limit) { _headerCoin->Set(value, limit, false); }
// With use 0 the free mark appears; with use 100 it is hidden, and isInvalid then decides between
// the warning colour and the normal one. The colour is set on each call, or an earlier warning
// would stay.
void UILayoutTrainingDrag::SetConsumables(int64_t use, int64_t limit, bool isInvalid) {
    constexpr Color32 c_normal{224, 247, 249};
    _levelUpUseCoin->Set(use, limit, true);
    _levelUpUseCoin->SetColor(isInvalid ? UIParam::WarnColor : c_normal);
    SetShown(_freeMark, use < 1);
}
void UILayoutTrainingDrag::SetBatchSelectionButtonGrayOut(bool grayOut) {
    // Both states move together: one stops the input, the other is what the press handler in Setup
    // tests.
    _batchSelectionButton->SetInteractable(!grayOut);
    _batchSelectionButton->SetIsActiveDisable(grayOut);
}

// Ranks

void UIRankUpSet::Setup(int rank) {
    // Goes up by one step whatever the materials are: rank 3 gives 3 and 4.
    _before->Setup(rank);
    _after->Setup(rank + 1);
}

Ptr<ui::UIGroupTab> UILayoutRankupDrag::ListTab() const { return _listTab; }

// Both buttons raise the same OnBulkRankUp with no argument, so the owner has to know by itself
// which of them was offered.
void UILayoutRankupDrag::Setup() {
    for (const Ptr<ui::ExButton>& button : {_bulkRankUpButton.Get(), _allBulkRankUpButton.Get()}) {
        // The button is captured by copy, because the loop variable refers into a temporary list
        // that is gone by the time of a press.
        ui::GameUIManager::GetInstance()->SetButtonEvent(button, {this, [this, button] {
                                                                      if (!button->IsActiveDisable())
                                                                          Tell(OnBulkRankUp);
                                                                  }});
    }
}

void UILayoutRankupDrag::Show(bool isCharacterCampaign, bool isVignetteCampaign,
                              const std::string& campaignText) {
    // Cleared without RankOut, as opening has nothing to play out.
    _isShowRank = false;
    TrainingDragLayout::Show(isCharacterCampaign, isVignetteCampaign, campaignText);
}
void UILayoutRankupDrag::ChangeTraining(data::TrainingType type, int baseRank) {
    TrainingDragLayout::ChangeTraining(type, baseRank);
    // Grey from HighRank upwards, and only for Rank; one rank below it the button is open. The
    // button for everybody isn't touched here.
    SetBulkRankUpButtonGrayOut(type == data::TrainingType::Rank && baseRank >= data::RankUpUtility::HighRank);
}
void UILayoutRankupDrag::SetTabBadge(int index, bool isActive) { _listTab->SetTabBadge(index, isActive); }
void UILayoutRankupDrag::SetStatus(const data::UserCharacter& character) {
    _rankUpSet->Setup(character.Rank);
}
void UILayoutRankupDrag::SetStatus(const data::UserOrnament& ornament) { _rankUpSet->Setup(ornament.Rank); }

// Characters and ornaments share the one pair of ranks, so the type isn't needed. As with levels,
// a status still up is played out first and the flag set last.
void UILayoutRankupDrag::ShowStatus(DioramaPlacementType) {
    HideStatus();
    PlayLayer("RankIn", c_rankLayer);
    _isShowRank = true;
}
void UILayoutRankupDrag::HideStatus() {
    if (std::exchange(_isShowRank, false)) PlayLayer("RankOut", c_rankLayer);
}

// Keeps the two states in step for both buttons; the disabled one is what the handlers in Setup
// look at.
static void GrayOut(const Ptr<ui::ExButton>& button, bool grayOut) {
    button->SetInteractable(!grayOut);
    button->SetIsActiveDisable(grayOut);
}
void UILayoutRankupDrag::SetBulkRankUpButtonGrayOut(bool grayOut) { GrayOut(_bulkRankUpButton, grayOut); }
void UILayoutRankupDrag::SetAllRankUpButtonGrayOut(bool grayOut) { GrayOut(_allBulkRankUpButton, grayOut); }

void UILayoutRankupDrag::ShowBulkRankUpButton(bool isForBase) {
    // Both are stopped, whichever is wanted, so that a timeline from an earlier call doesn't run
    // on against the new one.
    ui::TimelineHelper::StopTimeline(_showBulkRankUpButtonDirector);
    ui::TimelineHelper::StopTimeline(_showAllBulkRankUpButtonDirector);
    (isForBase ? _showBulkRankUpButtonDirector : _showAllBulkRankUpButtonDirector)->Play();
}

}  // namespace game::screens
