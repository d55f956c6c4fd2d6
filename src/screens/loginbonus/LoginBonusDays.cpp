/*
 * Fills the day cells of a login bonus and plays the effects of today's cell. The list hands each
 * cell a shared pointer to its day, and the cell passes it on to the normal or the pickup reward.
 * A today whose stamp is still to be seen is first drawn without its mark and frame; the two
 * effect methods bring them in. The list's Setup has to come before SetData, as the collection
 * view gets its days through the callbacks.
 */
#include "screens/loginbonus/LoginBonusDays.h"

#include <algorithm>

#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const ComponentType<UIPartsLoginBonusReward> s_loginBonusReward;
static const ComponentType<UIPartsLoginBonusCollectionList> s_loginBonusDays;
static const Template<UIPartsLoginBonusCell> s_loginBonusDay{
    "Prefabs/UI/OutGame/LoginBonus/UI_Parts_LoginBonusCell"};

// ---- what a day brings

void UIPartsLoginBonusReward::SetData(const UIPartsLoginBonusCellModel& model, bool needEffectPlay) {
    _dayText->SetText(model.DayText);
    model.Icon.ShowIn(_icon);
    _icon->OnClickUp = OnClickUp;
    _icon->SetAmountVisible(true);
    _icon->SetAmount(model.Amount);
    // While the effect is still to come the frame stays off, since PlayTodayItemEffect switches it
    // on itself.
    _todayItemFrame->SetActive(model.IsToday && !needEffectPlay);
}
Task<> UIPartsLoginBonusReward::PlayTodayItemEffect(CancellationToken token) {
    _todayItemFrame->SetActive(true);
    return ui::TimelineHelper::PlayTimeline(_todayItemEffect, std::move(token));
}

// ---- a day

void UIPartsLoginBonusCell::SetData(std::shared_ptr<UIPartsLoginBonusCellModel> model) {
    Setup();
    _model = std::move(model);
    // A received today with IsEffectPlayed false hides its mark here; once the list has set the
    // flag, the same day is drawn with the mark at once.
    const bool needEffectPlay = _model->IsToday && !_model->IsEffectPlayed;
    _getMark->SetActive(_model->Received && !needEffectPlay);
    _normalReward->GetSceneObject()->SetActive(!_model->IsPickUp);
    _pickupReward->GetSceneObject()->SetActive(_model->IsPickUp);
    const auto& reward = _model->IsPickUp ? _pickupReward : _normalReward;
    // Has to be set before SetData, which copies the handler into the icon.
    reward->OnClickUp = [this] { OnSelected(); };
    reward->SetData(*_model, needEffectPlay);
}
Task<> UIPartsLoginBonusCell::PlayTodayItemEffect(CancellationToken token) {
    if (!IsToday()) return {};
    return (_model->IsPickUp ? _pickupReward : _normalReward)->PlayTodayItemEffect(std::move(token));
}
Task<> UIPartsLoginBonusCell::PlayStampEffect(CancellationToken token) {
    if (!IsToday()) return {};
    _getMark->SetActive(true);
    return ui::TimelineHelper::PlayTimeline(_stampEffect, std::move(token));
}

// ---- all days

void UIPartsLoginBonusCollectionList::Setup() {
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}

void UIPartsLoginBonusCollectionList::SetData(Days days) {
    _listData = std::move(days);
    _collectionView->ReloadData();
    _collectionView->ResetScrollPosition();
    // The first day marked as today counts. Without one the list stays at its reset position and
    // is clamped.
    const auto today = std::ranges::find_if(_listData, [](const auto& day) { return day->IsToday; });
    const bool isThere = today != _listData.end();
    _collectionView->ScrollArea()->SetMovement(isThere ? ScrollMovement::Elastic : ScrollMovement::Clamped);
    if (!isThere) return;
    // The row counts from zero: if the third day is today, the index is 2.
    const int index = static_cast<int>(today - _listData.begin());
    _collectionView->ScrollToRowAt({.Row = index}, ui::RZUICollectionView::ScrollPosition::None, false);
}

Ptr<ui::RZUICollectionViewCell> UIPartsLoginBonusCollectionList::CellForItemAtIndexPath(
    ui::RZUICollectionView& collectionView, ui::RZUIIndexPath indexPath) {
    const auto cell = collectionView.DequeueReusableCell<UIPartsLoginBonusCell>();
    // The cell shares the model with the list, so a flag changed in _listData also holds when a
    // cell is filled again.
    cell->SetData(_listData.at(indexPath.Row));
    return cell;
}
void UIPartsLoginBonusCollectionList::DidSelectRowAtIndexPath(ui::RZUICollectionView&,
                                                              ui::RZUIIndexPath indexPath) {
    if (OnCellIconClick) OnCellIconClick(_listData.at(indexPath.Row)->LoginBonusRewardId);
}

Ptr<UIPartsLoginBonusCell> UIPartsLoginBonusCollectionList::Today() const {
    for (const auto& cell : _collectionView->GetAllCells<UIPartsLoginBonusCell>()) {
        if (cell->IsToday()) return cell;
    }
    return nullptr;
}
Task<> UIPartsLoginBonusCollectionList::PlayTodayItemEffect(CancellationToken token) {
    if (const auto today = Today()) co_await today->PlayTodayItemEffect(std::move(token));
}
Task<> UIPartsLoginBonusCollectionList::PlayStampEffect(CancellationToken token) {
    // Set before looking for the cell, so that the mark shows later even if today has no cell now.
    // The sound and the timeline need that cell.
    for (const auto& day : _listData) day->IsEffectPlayed = true;
    const auto today = Today();
    if (!today) co_return;
    ui::PlaySystemSe("login_stamp");
    co_await today->PlayStampEffect(std::move(token));
}

}  // namespace game::screens
