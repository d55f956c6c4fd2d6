/*
 * Drives the icon of a character or other placement: its picture, rarity and rank frames, badges,
 * numbers and touches. Setup wires the events once and resets part of the state, after which the
 * setters change single parts. Frames are loaded by LoadFrame, which notes the value on view so
 * that asking for it again does nothing. SetSortTarget chooses which values are shown or take
 * turns, and PlayStatus keeps the animation's state so that SetVisible can start it again.
 */
#include "ui/widgets/UIPlacementIcon.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"
#include "ui/common/IconMaterialOverride.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::ui {

static const Template<UIPlacementIcon> s_placementIcon{"Prefabs/UI/Common/UI_Parts_PlacementIcon"};
static const ComponentType<CharacterIconPlayableEffect> s_playableEffect;

// Null is passed over, so the setters built on this also work where a prefab lacks the part.
static void Show(const Ptr<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
static void Show(const Ptr<Component>& part, bool isShown) {
    if (part) part->GetSceneObject()->SetActive(isShown);
}

// Life

void UIPlacementIcon::AddPlainParts() {
    // A button that is already there is kept; a second one isn't added beside it.
    if (!GetComponent<Button>()) GetSceneObject()->AddComponent<ExButton>();
}

void UIPlacementIcon::OnCreated() {
    // Comes before the base class, so that the button exists by the time the base runs.
    AddPlainParts();
    RZUICollectionViewCell::OnCreated();
}

void UIPlacementIcon::InitIfNecessary() {
    // Setup runs again whenever an icon is used anew; without this guard a tap would call its
    // handler once for every Setup.
    if (std::exchange(_isInitialize, true)) return;
    RZUICollectionViewCell::Setup();
    GameUIManager::GetInstance()->SetButtonEvent(GetSceneObject(), {this, [this] { OnClickUpInvoke(); }});
    if (const auto button = GetComponent<ExButton>()) {
        // Looks the callback up when the event comes and not when it subscribes, so owners can set
        // or replace it after Setup. It is copied before the call, which lets the callback replace
        // itself while it runs.
        const auto tell = [&](Event<>& event, std::function<void()> UIPlacementIcon::*action) {
            event.Subscribe(this, [this, action] {
                if (const auto tapped = this->*action) tapped();
            });
        };
        tell(button->OnLongPressed(), &UIPlacementIcon::OnLongPressed);
        tell(button->OnDown(), &UIPlacementIcon::OnDown);
    }
}

// Resets bonus, selection, level, button and status only. Picture, frames and badges keep what
// they had, so whoever uses the icon again sets those itself.
void UIPlacementIcon::Setup(bool showInfo, bool enableButton) {
    InitIfNecessary();
    SetBonusView(false);
    ChangeSelected(false, false);
    SetLevelVisible(showInfo);
    SetButtonEnable(enableButton);
    SetStatus(false, false, {}, {});
    _targetAnimationHash = 0;
}

void UIPlacementIcon::Clear() {
    if (_icon) _icon->Clear();
    for (auto* frame : {&_rarity, &_rank}) {
        frame->picture.Clear();
        // With the pictures dropped, the noted value must go too; otherwise SetRank with the same
        // rank would return early and leave the frame empty.
        frame->shown = -1;
    }
    _targetAnimationHash = 0;
}
void UIPlacementIcon::Dispose() { Clear(); }

void UIPlacementIcon::OnDestroyed() {
    Dispose();
    RZUICollectionViewCell::OnDestroyed();
}

// Picture

void UIPlacementIcon::SetIconByMaster(DioramaPlacementType type, std::string masterId) {
    _icon->SetIconByMaster(type, std::move(masterId));
}
void UIPlacementIcon::SetIcon(UIIconType type, std::string iconName) {
    _icon->SetIcon(type, std::move(iconName));
}
Task<> UIPlacementIcon::SetIconAsync(UIIconType type, std::string iconName) {
    return _icon->SetIconAsync(type, std::move(iconName));
}
void UIPlacementIcon::SetIconFast(std::string path, bool isAppearEffect) {
    AsyncFlow::Run(SetIconFastAsync(std::move(path), isAppearEffect));
}
Task<> UIPlacementIcon::SetIconFastAsync(std::string path, bool isAppearEffect) {
    co_await _icon->SetIconFastAsync(std::move(path));
    // Started without waiting, so the task ends when the picture is there and not when the effect
    // is over. An icon that isn't active at that moment appears without it.
    if (isAppearEffect && _iconAppear && _iconAppear->IsActiveAndEnabled())
        AsyncFlow::Run(TimelineHelper::PlayTimeline(_iconAppear, GetCancellationToken()));
}

// One that is hidden in the middle of it would come back half grown.
void UIPlacementIcon::EndAppearing() {
    if (TimelineHelper::IsPlayingTimeline(_iconAppear)) _iconAppear->SetTime(_iconAppear->Duration());
}

// Frames

// False when another one was wanted meanwhile.
Task<bool> UIPlacementIcon::LoadFrame(Frame& frame, Ptr<Image> image, int value, bool isSuperRare,
                                      std::string address) {
    // Nothing counts as shown during a load. If rank 3 is on view, 4 is asked for and then 3
    // again, the second 3 differs from -1 and is loaded, rather than taken for the frame that was
    // just hidden.
    frame.shown = -1;
    Show(image, false);
    const auto material = isSuperRare ? GameUIManager::GetInstance()->GetSrFrameMaterial() : nullptr;
    // Set for the other values too, with null, because the same image may have had the special
    // material before.
    image->GetSceneObject()->GetOrAddComponent<IconMaterialOverride>()->SetOverrideMaterial(material);
    const auto load = frame.picture.Load(image, std::move(address), GetCancellationToken());
    // A cancelled load leaves image and noted value alone, as they now belong to the newer
    // request.
    if (co_await wait::IgnoringCancellation(wait::WithoutResult(load))) co_return false;
    Show(image, true);
    frame.shown = value;
    co_return true;
}

void UIPlacementIcon::SetRarity(int rarity) { AsyncFlow::Run(SetRarityAsync(rarity)); }
Task<> UIPlacementIcon::SetRarityAsync(int rarity) {
    if (rarity == _rarity.shown) co_return;
    co_await LoadFrame(
        _rarity, _rarityFrame, rarity, rarity == c_superRareRarity,
        UIResources::IconHelper::GetCharacterIconPath(UIResources::Rarity::GetFrameResName(rarity)));
}

void UIPlacementIcon::SetRank(int rank) { AsyncFlow::Run(SetRankAsync(rank)); }
Task<> UIPlacementIcon::SetRankAsync(int rank) {
    // Clamped before the comparison, so that rank 0 counts as 1 and isn't loaded again when 1 is
    // on view.
    rank = std::clamp(rank, 1, c_ranks);
    if (rank == _rank.shown) co_return;
    // Read before the load: an icon hidden now is revealed together with its frame, while one that
    // was visible isn't touched afterwards.
    const bool wasHidden = Hidden();
    const auto address =
        UIResources::IconHelper::GetCharacterIconPath(UIResources::Rank::GetFrameResName(rank));
    if (!co_await LoadFrame(_rank, _rankFrame, rank, rank >= c_superRareRank, address)) co_return;
    // Objects count from 0 and ranks from 1, so rank 3 shows object 2 alone.
    for (size_t i = 0; i < _rankObjects.size(); ++i) Show(_rankObjects[i], static_cast<int>(i) == rank - 1);
    if (wasHidden) SetHidden(false);  // one that its list has hidden meanwhile stays so
}

void UIPlacementIcon::SetElementColor(EnumElementType element, bool isVisible) {
    // An unknown element never shows its symbol, whatever the caller wants, but the background
    // still gets that element's colour.
    Show(_element, isVisible && element != EnumElementType::Unknown);
    const Color color = ElementColorTable::GetColor(element);
    for (const auto& image : {_characterBG.Get(), _element.Get()}) {
        if (image) image->SetColor(color);
    }
}

void UIPlacementIcon::SetCharacterIconPlayableEffect(bool isRankUp, bool isUsableRankUp,
                                                     const data::UIPlacementIconModel& data) {
    using enum CharacterIconPlayableEffectType;
    // Both can hold at once, and then both effects play. An effect of another type plays only if
    // neither holds: rank 3 without a rank up plays just those.
    const bool isTarget = isRankUp && isUsableRankUp, isMax = data.Rank == 5;
    for (const auto& effect : _characterIconPlayableEffectList) {
        if (!effect || !effect->Director()) continue;
        const bool isPlayed = effect->Type() == RankUpTarget ? isTarget
                              : effect->Type() == RankMax    ? isMax
                                                             : !isTarget && !isMax;
        // Effects that aren't chosen are reset, so that one from an earlier state doesn't run on
        // beside the new one.
        isPlayed ? effect->Director()->Play() : TimelineHelper::ResetTimeline(effect->Director());
    }
}

// Marks

void UIPlacementIcon::SetNew(bool enable) { Show(_newBadge, enable); }
void UIPlacementIcon::SetDiscoveryIcon(bool isUnDiscovery) { Show(_unDiscoveredIcon, isUnDiscovery); }
void UIPlacementIcon::SetFavorite(bool enable) { Show(_favorite, enable); }
void UIPlacementIcon::ChangeQuestion(bool enable) {
    _icon->SetIsNotOwned(enable);
    Show(_questionMark, enable);
}
void UIPlacementIcon::ChangeCheckMark(bool enable) { Show(_checkMark, enable); }
void UIPlacementIcon::ChangeFormationMemberIcon(bool enable) { Show(_formationMemberIcon, enable); }
void UIPlacementIcon::ChangeFade(bool enable) { Show(_tapMask, enable); }
void UIPlacementIcon::ChangeSelected(bool isSelected, bool isShowDetail) {
    Show(_selectedFrame, isSelected);
    Show(_selectedDetailFrame, isShowDetail);
}
void UIPlacementIcon::ChangeMaterialLabel(data::EnumTrainingType type) {
    Show(_expMaterialIcon, IsLevelUpType(type));
    Show(_rankMaterialIcon, IsRankUpType(type));
}
void UIPlacementIcon::SetRankUpBadge(bool isRankUp) { Show(_rankUpBadge, isRankUp); }
void UIPlacementIcon::SetLevelUpBadge(bool isLevelUp) { Show(_levelUpBadge, isLevelUp); }
void UIPlacementIcon::SetColorDiff(bool isColorDiff) { Show(_colorDiffIcon, isColorDiff); }
void UIPlacementIcon::SetDifficultyLevel(int difficultyLevel) {
    _seaDangerLevelIcon->SetDifficultyLevelIcon(difficultyLevel, true);
}
void UIPlacementIcon::SetBonusView(bool isView) { Show(_bonus, isView); }
void UIPlacementIcon::SetBonusRate(std::string_view text) { data::UIUtility::SetText(_bonusRateText, text); }
void UIPlacementIcon::SetBonusItemIcon(std::string iconName) {
    if (_bonusItemIcon) _bonusItemIcon->SetIcon(UIIconType::Item, std::move(iconName));
}

// Numbers

void UIPlacementIcon::SetLevelVisible(bool enable) { Show(_levelText, enable); }
void UIPlacementIcon::SetLevel(int level) { _levelText->SetLevel(level); }
void UIPlacementIcon::SetIsMaxLevel(bool isMaxLevel) { _levelText->SetIsMaxLevel(isMaxLevel); }
void UIPlacementIcon::SetAmountVisible(bool enable) { Show(_amountText, enable); }
void UIPlacementIcon::SetAmount(int64_t value) {
    if (_amountText) _amountText->SetAmount(value);
}

void UIPlacementIcon::SetStatus(bool enable, bool isSwitch, const std::string& param1,
                                const std::string& param2) {
    Show(_status, enable);
    if (enable) {
        _status->SetEnabled(isSwitch && !param2.empty());  // one value alone doesn't come and go
        // The animation may have stopped halfway through a fade, so the first text is made fully
        // visible again.
        _statusParam1->SetAlpha(1);
    }
    // With only a second value, it takes the first place too: an empty first and "12" put "12" in
    // both texts, so the first isn't blank.
    data::UIUtility::SetText(_statusParam1, param1.empty() ? param2 : param1);
    data::UIUtility::SetText(_statusParam2, param2);
}

// These four count as no value in SetSortTarget. Rank does count, but is shown by its icons and
// not by a text.
static bool HasLabelSort(SortType type) {
    return type != SortType::None && type != SortType::Level && type != SortType::Exp &&
           type != SortType::CreatedAt;
}

void UIPlacementIcon::PlayStatus(int32_t state) {
    _targetAnimationHash = state;
    _status->Play(state);
}

// Chooses among the rank icons, the first text and the second text, and lets the animation
// alternate them when there is more than one. If one of the four parts checked first is missing,
// nothing changes.
void UIPlacementIcon::SetSortTarget(SortType primarySort, SortType secondarySort, bool isRankUp) {
    constexpr int32_t rankAndFirst = AnimationParam::AnimatorHash_UITraining_StatusLoop,
                      rankAndSecond = AnimationParam::AnimatorHash_UITraining_StatusLoop2,
                      rankAndBoth = AnimationParam::AnimatorHash_UITraining_StatusLoop3;
    if (!_rankIconParent || !_primarySortTargetText || !_secondarySortTargetText || !_rankIconGroup) return;
    const auto show = [this](bool rank, bool first, bool second) {
        _rankIconParent->SetActive(rank);
        _primarySortTargetText->SetActive(first);
        _secondarySortTargetText->SetActive(second);
    };
    const bool isRankFirst = primarySort == SortType::Rank, isRankSecond = secondarySort == SortType::Rank;
    bool hasFirst = HasLabelSort(primarySort), hasSecond = HasLabelSort(secondarySort);
    // Off until two values are known to take turns; the paths that show a single one leave it off.
    _status->SetEnabled(false);

    if (isRankUp) {  // the rank is always there
        // The rank is already on view, so sorting by it adds nothing. With the rank first and a
        // labelled sort second, only the second remains, and it alternates with the rank.
        hasFirst = hasFirst && !isRankFirst;
        hasSecond = hasSecond && !isRankSecond;
        _rankIconGroup->SetAlpha(1);
        SetLevelVisible(true);
        show(true, hasFirst, hasSecond);
        if (!hasFirst && !hasSecond) return;
        _status->SetEnabled(true);
        return PlayStatus(hasFirst && hasSecond ? rankAndBoth : hasFirst ? rankAndFirst : rankAndSecond);
    }
    if (hasFirst && hasSecond) {
        _status->SetEnabled(true);
        // The rank takes the place of its own text: rank first shows the icons and the second
        // text, rank second the icons and the first text, and without the rank both texts are
        // shown.
        show(isRankFirst || isRankSecond, !isRankFirst, !isRankSecond || isRankFirst);
        if (isRankFirst || isRankSecond) PlayStatus(isRankFirst ? rankAndSecond : rankAndFirst);
        return;
    }
    // The animation is off here and may have left these parts faded, so they are made opaque
    // again.
    _rankIconGroup->SetAlpha(1);
    if (hasFirst) _statusParam1->SetAlpha(1);
    if (hasSecond) _statusParam2->SetAlpha(1);
    // One value at most is left. If neither sort has a label, as with Level and None, the rank
    // icons are shown.
    const bool isRank = hasFirst ? isRankFirst : hasSecond ? isRankSecond : true;
    show(isRank, hasFirst && !isRankFirst, hasSecond && !isRankSecond);
}

// Touches

void UIPlacementIcon::OnSelected() {
    if (_allowTap) RZUICollectionViewCell::OnSelected();
}
void UIPlacementIcon::OnClickUpInvoke() {
    if (const auto tapped = OnClickUp) tapped();
}
void UIPlacementIcon::SetButtonEnable(bool enable, bool selectionOnly) {
    RZUICollectionViewCell::SetButtonEnable(enable, selectionOnly);
    // The image that catches touches follows the button, so a disabled icon doesn't go on catching
    // them with it.
    if (_raycastImage) _raycastImage->SetTouchable(enable);
}
void UIPlacementIcon::RemoveInteractable() {
    // The group on the base covers everything below it, so one change stops touches for all parts
    // of the icon.
    const auto group = _base ? _base->GetComponent<CanvasGroup>() : nullptr;
    if (!group) return;
    group->SetInteractable(false);
    group->SetBlocksTouches(false);
}

void UIPlacementIcon::SetVisible(bool isVisible) {
    if (!_base) return;
    // Has to come before the base is switched off, while the timeline can still be set to its end.
    if (!isVisible) EndAppearing();
    _base->SetActive(isVisible);
    // An animator that was inactive doesn't come back in the state it had, so the kept one is
    // played again, after the base is active. 0 means that none was asked for since Setup or
    // Clear.
    if (isVisible && _targetAnimationHash != 0) _status->Play(_targetAnimationHash);
}

}  // namespace game::ui
