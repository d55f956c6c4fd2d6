/*
 * Fetches the open gachas, turns them into view models and shows the one at _gachaIndex with its
 * background, diorama and effect. _gachaModels and _gachaTopViewModels run in the same order, so
 * one index serves both. When the list comes in time, OnAppear lets the characters in; when it
 * comes late, OnAppear has already passed and ShowGachas does so itself. Paging, drawing, the
 * details and the choice of characters do nothing while Current() is null. A new choice replaces
 * the view model of the current page, and the next draw reads the chosen characters from there.
 */
#include "screens/gacha/GachaTopPresenter.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/user/UserHolders.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/Waits.h"
#include "screens/formation/FormationInventory.h"
#include "screens/gacha/GachaCutIn.h"
#include "screens/gacha/GachaDioramaModule.h"
#include "screens/gacha/GachaDrawSequence.h"
#include "screens/gacha/GachaSelectPickup.h"
#include "screens/gacha/GachaSelectPickupIcons.h"
#include "screens/gacha/GachaTopViewModelTranslator.h"
#include "screens/gacha/GachaTopVignetteController.h"
#include "screens/gacha/GachaTutorials.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/IGachaDetailWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UICarouselGachaBanner.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/gacha/GachaDrawParams.h"
#include "usecases/gacha/GachaPickUpTimes.h"
#include "usecases/gacha/GachaUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

// Takes both arguments by value, because the coroutine may outlive its caller. The ScopeEnd turns
// input on again even when the task throws, and checks the pointer first, since the vignette may
// be gone by then.
static Task<> WithoutInput(Task<> task, Ptr<GachaTopVignetteController> vignette) {
    vignette->EnableInput = false;
    const ScopeEnd end([vignette] {
        if (vignette) vignette->EnableInput = true;
    });
    co_await std::move(task);
}
void GachaTopPresenter::Run(Task<> task) {
    AsyncFlow::Run(WithoutInput(std::move(task), _vignette),
                   Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// The bounds check covers the empty list: index 0 is not below size 0, so the result is null.
const GachaTopViewModel* GachaTopPresenter::Current() const {
    return _gachaIndex < _gachaTopViewModels.size() ? &_gachaTopViewModels[_gachaIndex] : nullptr;
}

// The start

Task<> GachaTopPresenter::OnInitialize() {
    // One of the two is enough: a player in the middle of the free gacha tutorial may enter, and
    // so may one who has finished it.
    if (!_tutorialFreeTrigger->IsCompleteFreeGacha() && !_tutorialFreeTrigger->IsActiveFreeGacha())
        throw data::GachaTransitionInvalidTutorialProgressException("The gachas aren't open yet");
    const auto token = _viewController->ViewToken();
    const auto list = _useCase->FetchList(_args->GachaListHandler, token);
    // When the server takes longer, the page opens without them, so that one can leave it.
    constexpr float c_aMoment = 1;  // seconds
    // The tutorial skips the time limit and waits in ShowGachas for as long as it takes, because
    // OnAppear starts a scripted draw that needs a gacha on the screen. The list is waited for
    // here without its result, and ShowGachas takes the result from the same task later.
    if (_tutorial || co_await wait::AtMost(wait::WithoutResult(list), c_aMoment)) {
        co_await ShowGachas(list);
    } else {
        _viewController->Layout()->Show({.Description = Localization::Get("gacha_list_late")});
        // Started without the interaction control, so the screen stays usable while the list is on
        // its way.
        AsyncFlow::Run(ShowLateGachas(list));
    }
}
Task<> GachaTopPresenter::ShowLateGachas(GachaList list) {
    {
        // The inner scope ends the loading display before the gachas are shown. From then on Run
        // takes over and locks the touches.
        const auto loading = co_await _uiLoading->PlayLoading();
        co_await wait::WithoutResult(list);
    }
    Run(ShowGachas(std::move(list)));
}

Task<> GachaTopPresenter::ShowGachas(GachaList list) {
    CodeBlockObserver observer("GachaTop.OnInitialize");
    observer.AddMarker("0-Start");
    // Both lists are filled before anything below reads them: the badge and the preloading use the
    // models, the page uses the view models.
    _gachaModels = (co_await std::move(list)).Gachas;
    observer.AddMarker("1-FetchList");
    _gachaTopViewModels = _viewModelTranslator->TranslateViewModels(_gachaModels);
    PreloadCandidates();
    ShowBadge();
    // Leaves before the code below, which dereferences Current() without a check.
    if (_gachaTopViewModels.empty())
        co_return _viewController->Layout()->Show({.Description = Localization::Get("gacha_warning_limit")});

    // An id that is empty or no longer open isn't found, and _gachaIndex stays at 0, the first
    // gacha.
    const auto first =
        std::ranges::find(_gachaTopViewModels, _args->InitGachaId, &GachaTopViewModel::GachaId);
    if (first != _gachaTopViewModels.end()) _gachaIndex = first - _gachaTopViewModels.begin();
    _viewController->Layout()->Show(*Current());
    _viewController->SetUpGachaBanner(_gachaTopViewModels);
    _viewController->Layout()->Carousel()->ChangePage(static_cast<int>(_gachaIndex));
    // The callback gets the number of a hole, not a position in the list of holes.
    _diorama->OnSelected = [this](int hole) { OnSelectPlacement(hole); };
    // The three loads run side by side, and the page goes on when the last of them is done.
    co_await wait::All(_viewController->LoadGachaTopBg(Current()->BackgroundAssetName),
                       _vignette->ChangeDiorama(Current()->GachaTopVignetteViewModel),
                       _vignette->PlayEffect(Current()->EffectAssetName));
    observer.AddMarker("3-SetViewModel");
    // Before the first OnAppear the characters have to wait, since OnAppear brings them in. If it
    // has already run, it found no gacha, so the balloon and the entrance are made up for here.
    if (!_hasAppeared) co_return;
    ShowGuideBalloon();
    co_await EnterCharacters();
}

// Among whom the player can choose
void GachaTopPresenter::PreloadCandidates() const {
    // Collects the icons of all gachas, not just of the one on the screen, so that paging needs no
    // further preloading. Nobody waits for the result, and the view's token goes along with the
    // loading.
    ui::PlacementIcons candidates;
    for (const auto& gacha : _gachaModels) {
        for (auto& icon : GachaSelectPickupIconModelCreator::IconsOf(gacha.DioramaModel.SelectableItems))
            candidates.push_back(std::move(icon));
    }
    AsyncFlow::Run(
        _inventoryIconPreloader->PreloadIcons(std::move(candidates), _viewController->ViewToken()));
}

void GachaTopPresenter::ShowBadge() const {
    // One button with a badge in one gacha is enough. With no gachas the result is false, which
    // also clears a badge set earlier.
    const bool hasBadge = std::ranges::any_of(_gachaModels, [](const remote::GachaModel& gacha) {
        return std::ranges::any_of(gacha.GachaButtons, &data::GachaButton::IsDrawBadge);
    });
    _worldMapBadges->GachaBadge = hasBadge;
    // The footer may not exist, so the state is kept in the badge collection as well.
    if (const auto& footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter)
        footer->SetBadgeEnable(ui::GlobalUICategory::Gacha, hasBadge, true);
}

// Also when the player comes back from a page above.
void GachaTopPresenter::OnAppear() {
    ShowGuideBalloon();
    // The balloon above is refreshed at each appearance, but the entrance or the tutorial starts
    // only at the first one. The exchange sets the flag in the same step.
    if (std::exchange(_hasAppeared, true)) return;
    if (_tutorial) {
        _vignette->PlayFrameIn();
        // The tutorial gets Draw itself and not OnDraw, because its whole play already runs inside
        // Run.
        Run(_tutorial->Play(_viewController->Layout(),
                            [this] { return Draw(data::EnumGachaButtonPosition::Center); }));
    } else {
        Run(EnterCharacters());
    }
}

// Whom a gacha features

Task<> GachaTopPresenter::EnterCharacters() {
    if (!Current()) co_return;
    // Copies the id, since the view model it comes from can be replaced while the cut-in plays. An
    // empty id, from a cut-in already played or a gacha without one, lets the characters in with
    // no cut-in after it.
    const auto id = IsGachaCutInPlayed() ? std::string() : Current()->CutInCharacterId;
    _vignette->PlayFrameIn(id);
    if (!id.empty()) co_await ShowGachaCutIn([this, id] { _vignette->PlayFrameInTargetCharacter(id); });
}

void GachaTopPresenter::OnSelectPlacement(int hole) {
    // A tap at the end of a drag, or while a task holds the input, must not open the details.
    if (!_vignette->EnableInput || _vignette->IsDragging() || !Current()) return;
    const auto& holes = Current()->GachaTopVignetteViewModel.HoleViewModels;
    // Searches by DioramaHoleId, because the place in the list need not be the number of the hole.
    // A hole with an empty TargetId has nobody to show.
    const auto who = std::ranges::find(holes, hole, &IDioramaVignetteHoleViewModel::DioramaHoleId);
    if (who == holes.end() || who->TargetId.empty()) return;
    Run(_gachaWireFrame->ToStatusDetail(who->PlacementType, who->TargetId, who->Level, who->Rank,
                                        who->EnumElementType));
}

bool GachaTopPresenter::IsGachaCutInPlayed() const {
    return Current() && _pickUpTimes->IsOverTargetNextDayStartTime(
                            Current()->GachaId, _mstConst->GetValueString("BORDER_TIME_DAY_START"),
                            _timeProvider->TimeOffset());
}

// He comes in any case, with or without being presented.
Task<> GachaTopPresenter::ShowGachaCutIn(std::function<void()> onFrameIn) {
    // The cut-in and the ScopeEnd below both call this, and the shared flag lets only the first
    // call through. It is a shared_ptr so that copies of the lambda see the same flag.
    const auto frameInOnce = [onFrameIn, isIn = std::make_shared<bool>()] {
        if (!std::exchange(*isIn, true)) onFrameIn();
    };
    // Set up before the first co_return, so the character also comes in when there is no cut-in to
    // show or an exception ends it.
    const ScopeEnd frameIn(frameInOnce);
    if (!Current() || IsGachaCutInPlayed()) co_return;
    const auto& [id, targets] =
        std::tie(Current()->CutInCharacterId, Current()->GachaTopVignetteViewModel.TargetList);
    // The target supplies the rank for the entry model. An ornament with the same id doesn't
    // count.
    const auto target = std::ranges::find_if(targets, [&](const GachaTopVignetteTargetViewModel& each) {
        return each.PlacementType == DioramaPlacementType::Character && each.TargetId == id;
    });
    if (target == targets.end()) co_return;
    const auto entry = _detailEntryModelCreator->CreateForPlacementFromMasterId(
        DioramaPlacementType::Character, id, 1, target->TargetRank, EnumElementType::Unknown);
    // Saved before the cut-in starts, so one that is broken off counts as shown too.
    _pickUpTimes->Save(Current()->GachaId, _timeProvider->TimeOffset());
    co_await _gachaWireFrame->ShowGachaCutIn(
        _viewController,
        {id, {dynamic_cast<const data::CharacterDetailEntryModel&>(*entry), false}, frameInOnce});
}

// Pages

void GachaTopPresenter::OnLeft() {
    if (!Current()) return;
    // Wraps before subtracting, because the index is unsigned. With three gachas, 0 becomes 3 - 1
    // = 2, and 2 becomes 1.
    _gachaIndex = (_gachaIndex == 0 ? _gachaTopViewModels.size() : _gachaIndex) - 1;
    Run(ChangeGachaTopView(false));
}
void GachaTopPresenter::OnRight() {
    if (!Current()) return;
    // With three gachas, 1 becomes 2, and 2 becomes 0 because 2 + 1 is not below 3.
    _gachaIndex = _gachaIndex + 1 < _gachaTopViewModels.size() ? _gachaIndex + 1 : 0;
    Run(ChangeGachaTopView(true));
}

// Expects _gachaIndex to point at the new page already; isNext merely picks the direction of the
// swipe.
Task<> GachaTopPresenter::ChangeGachaTopView(bool isNext) {
    if (!Current()) co_return;
    const auto layout = _viewController->Layout();
    ui::PlaySystemSe("gacha_tab");
    layout->Carousel()->ChangePage(static_cast<int>(_gachaIndex));
    const auto token = _viewController->ViewToken();
    // The swipe isn't waited for and plays while the background loads. The texts change after the
    // background has come, so the two match.
    AsyncFlow::Run(isNext ? layout->Carousel()->PlaySwipeNext(token)
                          : layout->Carousel()->PlaySwipeBack(token));
    co_await _viewController->LoadGachaTopBg(Current()->BackgroundAssetName);
    layout->Show(*Current());
    ShowGuideBalloon();
    _vignette->ResetPosition();
    co_await wait::All(_vignette->ChangeDiorama(Current()->GachaTopVignetteViewModel),
                       _vignette->PlayEffect(Current()->EffectAssetName));
    // Comes last, since the characters can enter only once the new diorama stands.
    co_await EnterCharacters();
}

// The player's own choice of whom a gacha features

void GachaTopPresenter::OnGachaSelectPickupClicked() {
    if (!Current()) return;
    const auto& diorama = _gachaModels[_gachaIndex].DioramaModel;
    // AnchorCount() below needs the master data, so without it there is nothing to choose for.
    if (!diorama.DioramaMasterData) return;
    // Not done through Run, whose end would turn the input on again. After a choice, the Run in
    // OnPickupChanged does that.
    _vignette->EnableInput = false;  // until he is back
    AsyncFlow::Run(
        _gachaWireFrame->ToGachaSelectPickup(
            {Current()->GachaId, Current()->GachaTopVignetteViewModel.HoleViewModels, diorama.SelectableItems,
             diorama.DioramaMasterData->AnchorCount(),
             [this](const std::vector<std::string>& characterIds) { OnPickupChanged(characterIds); }}),
        Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
void GachaTopPresenter::OnPickupChanged(const std::vector<std::string>& characterIds) {
    // Translates the unchanged server model anew with the chosen ids. The result stays in the
    // list, so the choice is still there after paging away and back.
    _gachaTopViewModels[_gachaIndex] =
        _viewModelTranslator->TranslateViewModel(_gachaModels[_gachaIndex], characterIds);
    ShowGuideBalloon();
    Run(ShowDioramaAgain());
}
// Uses Current() unchecked, because OnPickupChanged has just written to that very entry. No id
// goes to PlayFrameIn, so no cut-in follows a choice.
Task<> GachaTopPresenter::ShowDioramaAgain() {
    _vignette->ResetPosition();
    co_await _vignette->ChangeDiorama(Current()->GachaTopVignetteViewModel);
    _vignette->PlayFrameIn();
}

// Points at the diorama as long as nobody was chosen.
void GachaTopPresenter::ShowGuideBalloon() const {
    const auto isChosen = [](const IDioramaVignetteHoleViewModel& hole) { return !hole.TargetId.empty(); };
    // none_of is also true for a gacha without holes, so a selectable one shows the balloon then
    // too.
    _viewController->Layout()->ShowGuideBalloon(
        Current() && Current()->IsSelectable &&
        std::ranges::none_of(Current()->GachaTopVignetteViewModel.HoleViewModels, isChosen));
}

// Other ways

void GachaTopPresenter::OnGachaDetailClicked() {
    if (!Current()) return;
    const auto& gacha = _gachaModels[_gachaIndex];
    Run(_gachaDetailWireFrame->ToGachaDetail(_viewController, gacha.GachaId, gacha.Name, gacha.GachaInfoUrl));
}

// Leaving the page goes past Run, so the diorama's input stays as it is.
void GachaTopPresenter::OnDiamondShop() { AsyncFlow::Run(_gachaWireFrame->ToShop(_viewController)); }
void GachaTopPresenter::OnBackKey() { AsyncFlow::Run(_globalMenuWireFrame->ToHome()); }

void GachaTopPresenter::OnMileageClicked() {
    ui::PlaySystemSe("sys_pop_open");
    Run(_commonConfirmDialogPlayer->PlayConfirmDialogAsync(
        _viewController, Localization::Get("gacha_mileage_rule_title"),
        Localization::Get("gacha_mileage_rule_description_3_1_0")));
}

Task<> GachaTopPresenter::Draw(data::EnumGachaButtonPosition position) {
    // Without a gacha, or without a button at this position, an empty task is returned and nothing
    // is drawn.
    if (!Current()) return {};
    const auto& buttons = Current()->GachaButtonViewModels;
    const auto button = std::ranges::find(buttons, position, &GachaDrawButtonViewModel::PositionType);
    if (button == buttons.end()) return {};
    // The parameters are built right here from the page as shown, including the characters chosen
    // on it. The callback checks the layout, which may be gone when the sequence calls back.
    return _drawSequence->Draw(_viewController,
                               GachaTopViewModelTranslator::TranslatePlayParam(*Current(), *button),
                               [layout = _viewController->Layout(), position] {
                                   if (layout) layout->SetEnableButton(position, false);
                               });
}

}  // namespace game::screens
