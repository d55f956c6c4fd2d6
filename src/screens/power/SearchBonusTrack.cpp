#include "screens/power/SearchBonusTrack.h"

#include <algorithm>

#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/book/PictureBookCounts.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

using Cell = UISearchBonusCollectionCell;
using List = UISearchBonusCollectionList;

static const ComponentType<UIPartsSearchBonusRank> s_rankOfLevel;
static const ComponentType<List> s_levels;
static const Template<Cell> s_level{"Prefabs/UI/OutGame/PictorialBook/UI_Parts_SearchBonusCell"};
static const Template<UISearchBonusCollectionCellPlace> s_levelPlace{
    "Prefabs/UI/OutGame/PictorialBook/UI_Parts_SearchBonusCellPlace"};

void UIPartsSearchBonusRank::SetData(int star, bool isReached) {
    _rank->SetActive(isReached);
    for (const Ptr<Label> label : {&*_rank1, &*_rank2}) label->SetText(std::to_string(star));
}

// ---- a level

void Cell::SetData(const UISearchBonusGroupViewModel& row, SearchBonusCellEvents events) {
    for (const auto& [id, effect] : std::exchange(_rewardIdToGetEffect, {}))
        ui::TimelineHelper::ResetTimeline(effect);
    std::exchange(_getEffectTokenSource, {}).Cancel();
    const auto& slots = row.CompositeRewardIconViewModels;
    for (size_t i = 0; i < _rewardPlaces.size(); ++i) {
        const auto slot = i < slots.size() ? slots[i] : UISearchBonusCompositeRewardIconViewModel();
        _rewardPlaces[i]->SetData(slot, row, events);
        if (!slot.IsInValid()) _rewardIdToGetEffect[slot.RewardId()] = _rewardPlaces[i]->GetEffect();
    }
    _isReached = row.IsReached;
    _rank->SetData(row.Star, row.IsReached);
    _progressGauge->SetFillAmount(row.Progress);
    _progressGaugeObject->SetActive(!row.IsFirst);
    _rewardLockedIcon->SetActive(!row.HasGoldPass);
    _starCount->Setup(row.CurrentStar);
    _starCount->GetSceneObject()->SetActive(row.HasSearchRankIcon);
    PlaceMarker(row);
}

// It climbs with the gauge.
void Cell::PlaceMarker(const UISearchBonusGroupViewModel& row) {
    const auto position = [](const SceneObject& object) { return object.GetTransform()->Position(); };
    Vector3 place = position(*_searchRankIconBase);
    if (!row.IsFirst && row.Star != row.CurrentStar) {
        const float start = position(*_startAt).y;
        place.y = start + (position(*_endAt).y - start) * row.Progress;
    }
    _starCount->GetTransform()->SetPosition(place);
}

Task<> Cell::PlayGetEffect(std::vector<std::string> rewardIds, CancellationToken token) {
    ui::PlaySystemSe("login_stamp");
    const auto end = CancellationTokenSource::Linked(token, _getEffectTokenSource.Token()).Token();
    std::vector<Task<>> effects;
    for (const auto& id : rewardIds) {
        const auto effect = _rewardIdToGetEffect.find(id);
        if (effect != _rewardIdToGetEffect.end())
            effects.push_back(ui::TimelineHelper::PlayTimeline(effect->second, end, false, end));
    }
    return wait::All(std::move(effects));
}

Ptr<Timeline> Cell::PlayUnlockEffect() {
    const Ptr<Timeline> effect = _isReached ? _unlockObtainableEffect : _unlockEffect;
    if (effect) effect->Play();
    return effect;
}

void UISearchBonusCollectionCellPlace::SetData(const UISearchBonusGroupViewModel& row,
                                               SearchBonusCellEvents events) {
    if (!_cell) _cell = Instantiate<UISearchBonusCollectionCell>(s_level.Address(), GetSceneObject());
    _cell->SetData(row, std::move(events));
}

// ---- all of them

void List::Setup(SearchBonusCellEvents events) {
    _events = std::move(events);
    _collectionView->SetDataSource(this);
    _collectionView->SetDelegate(this);
}
void List::SetData(Rows listData, bool isRebuild) {
    _listData = std::move(listData);
    if (isRebuild) _collectionView->ReloadData();
}
void List::SetCollectionViewScroll(int row) {
    _collectionView->ScrollToRowAt({0, row}, ui::RZUICollectionView::ScrollPosition::Middle, false);
}

Ptr<ui::RZUICollectionViewCell> List::CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                             ui::RZUIIndexPath indexPath) {
    const auto place = collectionView.DequeueReusableCell<Place>();
    std::erase_if(_onCellSetDataQueue, [&](const auto& waiting) { return waiting.first == place; });
    if (place->Cell()) {
        Fill(place, indexPath.Row);
    } else {
        _onCellSetDataQueue.emplace_back(place, indexPath.Row);
    }
    return place;
}
void List::Fill(Ptr<Place> place, int row) {
    if (place && row < static_cast<int>(_listData.size())) place->SetData(_listData[row], _events);
}
void List::OnUpdate() {
    if (_onCellSetDataQueue.empty()) return;
    const auto [place, row] = _onCellSetDataQueue.front();
    _onCellSetDataQueue.erase(_onCellSetDataQueue.begin());
    Fill(place, row);
}

// ---- effects

std::vector<int> List::RowsWith(const std::vector<std::string>& rewardIds) const {
    const auto isAmongThem = [&](const auto& slot) {
        return std::ranges::find(rewardIds, slot.RewardId()) != rewardIds.end();
    };
    std::vector<int> rows;
    for (int row = static_cast<int>(_listData.size()) - 1; row >= 0; --row) {
        if (std::ranges::any_of(_listData[row].CompositeRewardIconViewModels, isAmongThem))
            rows.push_back(row);
    }
    return rows;
}

// The level lies low in the window: the next ones are above it.
void List::ScrollTo(int row, bool animated) {
    constexpr int rowsBelow = 3;
    const int lowest = std::min(static_cast<int>(_listData.size()) - 1, row + rowsBelow);
    _collectionView->ScrollToRowAt({0, lowest}, ui::RZUICollectionView::ScrollPosition::Bottom, animated,
                                   _getEffectWaitTime);
}
Task<> List::ClimbTo(int row, float seconds, int highest, CancellationToken skip) {
    if (skip.IsCancellationRequested()) co_return;
    ScrollTo(row, true);
    if (!co_await wait::IgnoringCancellation(wait::Seconds(seconds, false, LoopTiming::Update, skip)))
        co_return;
    ScrollTo(highest, false);
    co_await wait::Yield();
}

Ptr<Cell> List::CellOf(int row) {
    const auto place = _collectionView->CellForRow<Place>({0, row});
    if (place && !place->Cell()) Fill(place, row);
    return place ? place->Cell() : nullptr;
}

Task<> List::PlayGetEffect(std::vector<std::string> rewardIds, CancellationToken effectSkipToken,
                           CancellationToken token) {
    const auto rows = RowsWith(rewardIds);
    const int highest = rows.empty() ? 0 : rows.back();
    const auto skip = CancellationTokenSource::Linked(effectSkipToken, token).Token();
    std::vector<Task<>> effects;
    const auto play = [&](int row) {
        if (const auto cell = CellOf(row)) effects.push_back(cell->PlayGetEffect(rewardIds, token));
    };
    float pause = _getEffectWaitTime + _getEffectWaitTimeFirst;
    for (size_t i = 0; i < rows.size() && !token.IsCancellationRequested(); ++i) {
        const bool isLast = i > 0 && i == rows.size() - 1;  // one that is alone jumps twice
        if (isLast || rows[i] == 0) break;
        co_await ClimbTo(rows[i], std::exchange(pause, _getEffectWaitTime), highest, skip);
        play(rows[i]);
    }
    ScrollTo(highest, true);
    co_await wait::Seconds(_getEffectWaitTime, false, LoopTiming::Update, token);
    play(highest);
    co_await wait::All(std::move(effects));
}

Task<> List::PlayUnlockEffect() {
    std::vector<Ptr<Timeline>> effects;
    for (const auto& place : _collectionView->GetAllCells<Place>()) {
        if (place->Cell()) effects.push_back(place->Cell()->PlayUnlockEffect());
    }
    return wait::While(
        [effects] { return std::ranges::any_of(effects, ui::TimelineHelper::IsPlayingTimeline); },
        LoopTiming::Update, GetCancellationToken());
}

}  // namespace game::screens
