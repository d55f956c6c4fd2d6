/*
 * Supplies the pages of lists that are turned: a plain page that counts cells up to a limit, a
 * test that shows or hides icons by where they stand against a window, and a page of icons that is
 * filled over several frames. For the last, SetIconData stores the data, raises _isRoutineRunning
 * and starts Fill, which takes missing icons from the pool and passes the shown ones to
 * SetupIconView. The flag falls when Fill reaches its end or the panel loses its page.
 */
#include "ui/widgets/UISnapScrollPanel.h"

#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UISnapScrollView.h"

namespace game::ui {

static const ComponentType<UISnapScrollPanel> s_snapScrollPanel;
static const ComponentType<UISnapScrollPanelForInventory> s_snapScrollPanelForInventory;

// Plain

void UISnapScrollPanel::Init(const Rect& rect, int maxChildCount) {
    RectangleOf(*this)->SetSize(rect.Size());
    _maxChildCount = maxChildCount;
}
void UISnapScrollPanel::AddChild(const Ptr<UISnapScrollViewCell>& cell) {
    // A cell that comes when the page is full is dropped silently: it keeps its old parent and
    // isn't counted, so ask IsFull first.
    if (IsFull()) return;
    cell->GetSceneObject()->SetParent(GetSceneObject(), false);
    ++_childCount;
}

// Window

bool ViewportVisibilityUtility::IsTargetInViewport(const Ptr<Rectangle>& target,
                                                   const Ptr<Rectangle>& viewport, Vector2 offsetSize) {
    if (!target || !viewport) return false;
    const auto corners = viewport->WorldCorners();
    // The test takes the target's position, not its area, so an icon whose edge still reaches into
    // the window can count as outside.
    const Vector3 place = target->Position(), low = corners[0], high = corners[2];
    // The offset is the sum for both sides: {2, 0} widens the window by 1 on the left and 1 on the
    // right and leaves its height as it is.
    const Vector2 margin = offsetSize / 2;
    return place.x >= low.x - margin.x && place.x <= high.x + margin.x && place.y >= low.y - margin.y &&
           place.y <= high.y + margin.y;
}
void ViewportVisibilityUtility::VerifyAndVisibleItemList(const std::vector<Ptr<UIPlacementIcon>>& items,
                                                         const Ptr<Rectangle>& viewport, Vector2 offsetSize) {
    for (const auto& item : items) {
        // Slots that Fill hasn't reached yet hold no icon and are skipped.
        if (item) item->SetVisible(IsTargetInViewport(item->RectTransform(), viewport, offsetSize));
    }
}

// Inventory

void UISnapScrollPanelForInventory::SetIconData(ui::PlacementIcons data,
                                                const IUIPlacementIconViewModel& uiPlacementIconViewModel,
                                                int panelIndex, int displayIndex, int viewportWith,
                                                int cellCount, std::shared_ptr<CellPool> cellPool) {
    _panelIndex = panelIndex;
    const auto rectangle = RectangleOf(*this);
    // Centres the page in a place as wide as the window: for a window of 1000, a width of 900 and
    // display index 2 the inset is 50 + 2000 = 2050.
    const float inset = (static_cast<float>(viewportWith) - rectangle->Width()) * 0.5f;
    rectangle->SetInset(LayoutAxis::Horizontal, inset + static_cast<float>(viewportWith * displayIndex),
                        rectangle->Width());
    _uiPlacementIconAndModelList.clear();
    _page = {std::move(data), uiPlacementIconViewModel, cellCount, std::move(cellPool)};
    _isRoutineRunning = true;
    StartFilling();
}

void UISnapScrollPanelForInventory::SetOverridePanelIndex(int index) {
    _panelIndex = index;
    if (index != c_noPage) return;
    _filling.Stop();
    // Were the flag left up, a panel taken from the pool would start on its old page as soon as it
    // is switched on.
    _isRoutineRunning = false;
}

// A page that was switched off while it was filled begins again.
void UISnapScrollPanelForInventory::OnEnabled() {
    if (_isRoutineRunning) StartFilling();
}
void UISnapScrollPanelForInventory::StartFilling() {
    // Two fills at once would both write to _cellItems, so the old one ends first.
    _filling.Stop();
    _filling = Routine::Start(this, [this](CancellationToken token) { return Fill(token); });
}

void UISnapScrollPanelForInventory::PrepareIcons(CellPool& pool, int cellCount) {
    _cellItems.clear();
    for (int i = 0; i < cellCount; ++i) _cellItems.push_back(AddIcon(pool));
}
Ptr<UIPlacementIcon> UISnapScrollPanelForInventory::AddIcon(CellPool& pool) {
    const auto icon = pool.Get();
    icon->GetSceneObject()->SetParent(GetSceneObject(), false);
    return icon;
}

Task<> UISnapScrollPanelForInventory::Fill(CancellationToken token) {
    // The copy keeps the models and the pool alive over the waits below.
    const auto page = _page;
    const size_t cellCount = page.cellCount;
    _uiPlacementIconAndModelList.clear();
    if (_cellItems.size() != cellCount) co_await wait::Yield(LoopTiming::Update, token);
    // The added slots hold null, which marks them as still to be made. A fill that is cut short
    // leaves the rest null, and the next one makes just those.
    if (_cellItems.size() < cellCount) _cellItems.resize(cellCount);
    for (size_t slot = 0; slot < cellCount; ++slot) {
        const bool isNew = !_cellItems[slot];
        if (isNew) _cellItems[slot] = AddIcon(*page.pool);
        const auto icon = _cellItems[slot];
        // The last page may have fewer models than cells: with 20 cells and 7 models, slots 7 to
        // 19 get icons too, but hidden ones.
        const bool isShown = slot < page.models.size();
        icon->SetHidden(!isShown);
        if (isShown) {
            SetupIconView(*page.models[slot], icon, static_cast<int>(slot), isNew);
            _uiPlacementIconAndModelList.emplace_back(page.models[slot], icon);
        }
        if (isNew) co_await wait::Yield(LoopTiming::Update, token);
    }
    // A fill that is stopped on the way doesn't get here, so the flag stays up and OnEnabled knows
    // to begin again.
    _isRoutineRunning = false;
}

static bool HasBadge(SortType type) {
    return type != SortType::None && type != SortType::Level && type != SortType::Exp &&
           type != SortType::CreatedAt;
}
bool UISnapScrollPanelForInventory::GetIconSetStatusIsSwitch(const IUIPlacementIconViewModel& viewModel) {
    return HasBadge(viewModel.PrimarySortType) && HasBadge(viewModel.SecondarySortType);
}

static bool IsFaded(const data::UIPlacementIconModel& data, const IUIPlacementIconViewModel& viewModel) {
    return data.IsUsed || data.IsGrayOut || (data.IsChecked && viewModel.IsCheckedFade) ||
           (data.DontSelectWhenFavorite && data.Favorite);
}

// The picture comes later. All else belongs to the new item at once, so that no touch means the last one.
void UISnapScrollPanelForInventory::SetupIconView(const data::UIPlacementIconModel& data,
                                                  const Ptr<UIPlacementIcon>& icon, int index, bool isNew) {
    const auto& viewModel = _page.viewModel;
    // A reused icon still carries the values of its last item, so the flags below are passed on
    // when they are false too.
    icon->Setup(data.IsShowInfo, data.EnableTap);
    icon->SetElementColor(data.Element, true);
    icon->SetRank(data.Rank);
    icon->SetLevel(data.Level);
    icon->SetFavorite(data.Favorite);
    icon->SetDiscoveryIcon(data.IsSelectGachaDiscovered);
    icon->ChangeFade(IsFaded(data, viewModel));
    icon->ChangeQuestion(data.IsUndiscovered);
    icon->ChangeSelected(data.IsSelected, data.IsShowDetail);
    icon->ChangeCheckMark(data.IsChecked);
    icon->ChangeFormationMemberIcon(data.IsFormationMember());
    icon->ChangeMaterialLabel(data.MaterialType);
    icon->SetIsMaxLevel(data.IsLevelMax);
    icon->SetCharacterIconPlayableEffect(viewModel.IsRankUp, viewModel.IsTrainingRankUpUsable(data), data);
    icon->SetStatus(true, GetIconSetStatusIsSwitch(viewModel),
                    UIPlacementIconList::GetStatusText(data, viewModel.PrimarySortType),
                    UIPlacementIconList::GetStatusText(data, viewModel.SecondarySortType));
    icon->SetSortTarget(viewModel.PrimarySortType, viewModel.SecondarySortType, viewModel.IsRankUp);
    icon->SetRankUpBadge(viewModel.IsRankUp && data.CanRankUp);
    icon->SetLevelUpBadge(viewModel.IsLevelUp && data.CanLevelUp);
    icon->SetBonusView(data.IsEventBonus);
    if (data.IsEventBonus) {
        icon->SetBonusRate(data.EventBonusRateString);
        icon->SetBonusItemIcon(data.EventBonusIconName);
    }
    icon->SetColorDiff(data.IsColorDiff);

    // The place in the whole list is worked out now and kept in the callback: panel 2 with 20
    // cells gives slot 3 the number 43. The listener is looked up at the touch, so it may be set
    // after the fill.
    const auto tell = [this, place = _panelIndex * _page.cellCount +
                                     index](std::function<void(int)> UISnapScrollPanelForInventory::*action) {
        return [this, place, action] {
            if (const auto listener = this->*action) listener(place);
        };
    };
    icon->OnDown = tell(&UISnapScrollPanelForInventory::OnItemDown);
    icon->OnLongPressed = tell(&UISnapScrollPanelForInventory::OnLongPressed);
    icon->OnClickUp = tell(&UISnapScrollPanelForInventory::OnSelected);

    icon->SetIconFast(IconNames::GetIconPath(data), isNew);
}

Ptr<UIPlacementIcon> UISnapScrollPanelForInventory::GetIcon(const std::string& uniqueId) const {
    for (const auto& [model, icon] : _uiPlacementIconAndModelList) {
        if (model->UniqueId == uniqueId) return icon;
    }
    return nullptr;
}

}  // namespace game::ui
