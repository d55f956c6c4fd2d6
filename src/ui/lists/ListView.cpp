/*
 * Shows a long list with few item objects: entries are plain data with a place on a grid, and only
 * those near the window are bound to an item. RepositionItem gives the entries their places and
 * the content its size. UpdateListView then runs each update, takes items from entries that left
 * the recycle rectangle and binds them, or new ones, to entries that came in. Adding or removing
 * entries moves nothing by itself, so RepositionItem has to follow. The common list on top passes
 * clicks and selections of its items on, and InitListView sets one up from a template's size.
 */
#include "ui/lists/ListView.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/collection/Sort.h"
#include "platform/math/Rounding.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/lists/ListContent.h"
#include "ui/viewkit/UIManager.h"

namespace game::ui {

static const ComponentType<ScrollBarBase> s_scrollBarBaseType;
static const ComponentType<SliderBase> s_sliderBaseType;
static const ComponentType<CommonListView> s_commonListViewType;
static const ComponentType<CommonListItem> s_commonListItemType;
static const ComponentType<CommonListViewParam> s_commonListViewParamType;

// When no image is found at the path, the bar's handle is cleared rather than left as it was.
void ScrollBarBase::SetBarSprite(std::string_view barPath) {
    const auto foreground = FindComponent<Image>(barPath);
    if (GetBar()) GetBar()->SetHandle(foreground ? foreground->GetRectangle() : nullptr);
}

// ---- Items

void ListItemBase::InitializeItem(Ptr<ListViewBase> owner) {
    // The owner is stored before the virtual InitializeItem() runs, so an override can already use
    // OwnerListView().
    _ownerListView = std::move(owner);
    InitializeItem();
}

void ListItemBase::SetItemData(Ptr<Object> itemData) {
    // Setting the data that the item already has does nothing, so OnItemDataChanged() is not
    // called for it again.
    if (itemData.GetLife() == _itemData.GetLife()) return;
    _itemData = std::move(itemData);
    OnItemDataChanged();
}

void ListItemBase::UpdateCulling(Vector2 offset, const Rect& window) {
    const auto rectangle = RectangleOf(*this);
    // The offset is the content's local position, which takes the item's own position into the
    // space of the window. The local position is treated as the middle of the item, so half its
    // size reaches to either side.
    const Vector2 middle = offset + rectangle->LocalPosition().XY(), half = rectangle->Size() * 0.5f;
    const Vector2 min = middle - half, max = middle + half;  // touching the window counts as seen
    const bool isSeen =
        max.x >= window.x && max.y >= window.y && min.x <= window.Max().x && min.y <= window.Max().y;
    if (std::exchange(_isCulling, !isSeen) != _isCulling) OnItemCullChanged(_isCulling);
}

// ---- The grid

void ListViewBase::InitializeObject() {
    // The layout, scroll and update methods use _scrollView without a check, so this has to run
    // before them.
    _scrollView = GetSceneObject()->GetOrAddComponent<platform::ScrollArea>();
    PrepareListContent(*_scrollView);
}

// Keeps only the address of itemType, so the type must outlive the list. The recycle rectangle is
// in the space that the content's local position is given in, because IsInRange adds that position
// to each entry's place.
void ListViewBase::Initialize(Ptr<SceneObject> itemTemplate, const Type& itemType, int maxItem,
                              const Rect& recycleRect) {
    _itemTemplate = std::move(itemTemplate);
    _listItemType = &itemType;
    _maxListItem = maxItem;
    _recycleRect = recycleRect;
}

// Direction and cell size are stored first because CalculateMaxPerLine reads them. The count for 0
// is taken once from the present viewport and does not follow a later change of its size. Entries
// keep their old places until RepositionItem runs.
void ListViewBase::SetGridLayout(Direction direction, int cellWidth, int cellHeight, int maxPerLine) {
    _listDirection = direction;
    _cellWidth = cellWidth;
    _cellHeight = cellHeight;
    _maxPerLine = maxPerLine == 0 ? CalculateMaxPerLine() : maxPerLine;
}

void ListViewBase::SetMarginSize(int left, int right, int top, int bottom) {
    _left = left, _right = right, _top = top, _bottom = bottom;
    RepositionItem();
}

// Divides the window's extent across the lines by the cell's: a vertical list 300 wide with cells
// of 100 gets 3 a line. The result is at least 1, also for a cell of no size, because the line
// count and the positions are divided by it.
int ListViewBase::CalculateMaxPerLine() const {
    const Vector2 window = _scrollView->Viewport()->Size();
    const bool isVertical = _listDirection == Direction::Vertical;
    const int cell = std::abs(isVertical ? _cellWidth : _cellHeight);
    return cell == 0 ? 1 : std::max(1, ToInt((isVertical ? window.x : window.y) / static_cast<float>(cell)));
}

Vector2 ListViewBase::CalculateContentSize(int count) const {
    if (_cellWidth == 0 || _cellHeight == 0) return {};
    // Rounds up, so a line that is only begun counts as a whole one: 7 entries at 3 a line give (7
    // + 2) / 3 = 3 lines, and no entries give 0.
    const int lines = (count + _maxPerLine - 1) / _maxPerLine;
    const bool isVertical = _listDirection == Direction::Vertical;
    const Vector2 own = RectangleOf(*this)->Size();  // it fills the list at least
    const auto width = static_cast<float>(std::abs(_cellWidth) * (isVertical ? _maxPerLine : lines));
    const auto height = static_cast<float>(std::abs(_cellHeight) * (isVertical ? lines : _maxPerLine));
    return isVertical ? Vector2(width, std::max(height, own.y)) : Vector2(std::max(width, own.x), height);
}

// Sizes the content and gives each entry the middle of its cell, counted from the middle of the
// grid. Call it after entries were added, removed or moved to another index. Entries with an item
// are moved at once, the others get their place when Bind gives them one.
void ListViewBase::RepositionItem() {
    const Vector2 size = CalculateContentSize(static_cast<int>(_itemDataList.size()));
    const auto content = _scrollView->Content();
    content->SetWidth(size.x + static_cast<float>(_left + _right));
    content->SetHeight(size.y + static_cast<float>(_top + _bottom));

    const auto sign = [](int value) { return static_cast<float>((value > 0) - (value < 0)); };
    // The grid starts at the edge that the cells lead away from. Take a vertical list with cells
    // of 100 by -50, 3 a line, 7 entries, and a size of 300 by 150: the start is (-150, 75), the
    // top left. Entry 0 lies at (-100, 50), entry 4 in column 1 and row 1 at (0, 0), and entry 6
    // at (-100, -50).
    const Vector2 start(-sign(_cellWidth) * size.x / 2, -sign(_cellHeight) * size.y / 2);
    for (int i = 0; i < static_cast<int>(_itemDataList.size()); ++i) {
        const int along = i / _maxPerLine, across = i % _maxPerLine;
        const int column = _listDirection == Direction::Vertical ? across : along;
        const int row = _listDirection == Direction::Vertical ? along : across;
        auto& entry = *_itemDataList[static_cast<size_t>(i)];
        entry.LocalPosition = start + Vector2(static_cast<float>(column * _cellWidth + _cellWidth / 2),
                                              static_cast<float>(row * _cellHeight + _cellHeight / 2));
        if (entry.UsingItem) Place(entry);
    }
}

void ListViewBase::SetScrollBar(const Ptr<ScrollBarBase>& scrollBar, Direction direction) {
    if (!scrollBar) return;
    const bool isVertical = direction == Direction::Vertical;
    // SetBars takes both bars at once, so the one of the other direction is handed back as it is.
    _scrollView->SetBars(isVertical ? _scrollView->HorizontalBar() : scrollBar->GetBar(),
                         isVertical ? scrollBar->GetBar() : _scrollView->VerticalBar());
}

// ---- Entries and their items

Ptr<ListItemData> ListViewBase::AddItemData(std::string dataName, Ptr<Object> itemData, int index) {
    const auto entry = New<ListItemData>();
    entry->Name = std::move(dataName);
    entry->OwnerListView = this;
    entry->ItemData = std::move(itemData);
    const auto count = static_cast<int>(_itemDataList.size());
    // An index outside the list appends: with 3 entries, both -1 and 5 become 3. Names are not
    // checked for duplicates, and removal by name takes the first match.
    _itemDataList.insert(_itemDataList.begin() + (index < 0 || index > count ? count : index), entry);
    return entry;
}

void ListViewBase::RemoveItemData(const Ptr<ListItemData>& entry) {
    if (!entry) return;
    // The item must go back to the free ones before the entry is dropped, or nothing would lead
    // from the entry to its item any more.
    Release(*entry);
    std::erase(_itemDataList, entry);
}

void ListViewBase::RemoveItemData(std::string_view dataName) {
    const auto found = std::ranges::find(_itemDataList, dataName,
                                         [](const auto& entry) { return std::string_view(entry->Name); });
    if (found != _itemDataList.end()) RemoveItemData(Ptr<ListItemData>(*found));
}

// The items are kept for later entries; RemoveItemAll is what destroys them.
void ListViewBase::RemoveItemDataAll() {
    for (const auto& entry : _itemDataList) Release(*entry);
    _itemDataList.clear();
}

void ListViewBase::RemoveItem(std::string_view name) {
    const auto found = std::ranges::find_if(
        _itemList, [&](const auto& item) { return item && std::string_view(item->Name()) == name; });
    if (found != _itemList.end()) RemoveItem(*found);
}

// Takes the pointer by value, because callers pass an element of _itemList, and erasing shifts the
// elements a reference would point into. The callback comes first, while the item is still listed
// and bound. Its entry then loses it and can be bound to another item in the next update.
void ListViewBase::RemoveItem(Ptr<ListItemBase> item) {
    if (!item) return;
    removeItemCallback(*item);
    for (const auto& entry : _itemDataList) {
        if (entry->UsingItem == item) entry->UsingItem = nullptr;
    }
    std::erase(_unusedListItem, item);
    std::erase(_itemList, item);
    Destroy(item->GetSceneObject());
}

void ListViewBase::RemoveItemAll() {
    // Goes through a copy because RemoveItem erases from _itemList. It skips items that are
    // already gone, which the clear afterwards takes out.
    for (const auto& item : std::vector(_itemList)) RemoveItem(item);
    _itemList.clear();
}

void ListViewBase::ForEachItem(const std::function<void(ListItemBase&)>& action) {
    if (!action) return;
    // The copy lets the action create or remove items while the loop runs, and the check passes
    // over those that are gone by then.
    for (const auto& item : std::vector(_itemList)) {
        if (item) action(*item);
    }
}

// Reorders only _itemList, and with it the order of ForEachItem and of the updates. Entries and
// their places on the grid stay as they are.
void ListViewBase::ExecSort(const ItemOrder& isBefore) {
    StableSort(_itemList, [&](const auto& a, const auto& b) {
        // Settles pairs with a gone item before isBefore is asked, which takes references and so
        // needs two living items. Two gone items count as equal.
        if (!a || !b) return a && !b;
        return isBefore && isBefore(*a, *b);
    });
}

// Tests only the middle of the cell, so the recycle rectangle has to reach beyond the window by
// half a cell or more. Otherwise an entry would lose its item while part of it can still be seen.
bool ListViewBase::IsInRange(const ListItemData& entry, Vector2 offset) const {
    const Vector2 place = offset + entry.LocalPosition, min = _recycleRect.Min(), max = _recycleRect.Max();
    return place.x >= min.x && place.x <= max.x && place.y >= min.y && place.y <= max.y;
}

// An entry without an item is left alone, so releasing twice does no harm. The item stays in
// _itemList: it is still updated and still counts towards the limit. Clearing its data also makes
// sure that the next SetItemData is seen as a change.
void ListViewBase::Release(ListItemData& entry) {
    const auto item = std::exchange(entry.UsingItem, nullptr);
    if (!item) return;
    item->SetItemData(nullptr);
    _unusedListItem.push_back(item);
}

Ptr<ListItemBase> ListViewBase::CreateItem(std::string name, const Ptr<SceneObject>& itemTemplate,
                                           const Type& itemType, const Ptr<ListItemBase>& before) {
    const auto content = _scrollView->Content()->GetSceneObject();
    const auto object = itemTemplate ? Clone(*itemTemplate, content) : SceneObject::Create("Item", content);
    object->SetName(std::move(name));
    // A copy may come from a template that is switched off.
    object->SetActive(true);
    const auto item = Cast<ListItemBase>(object->AddComponent(itemType));
    if (!item) {
        DestroyNow(object);
        return nullptr;
    }
    item->InitializeItem(Ptr<ListViewBase>(this));
    // When the item to insert before is not in the list, the search ends at the end and the new
    // one becomes the last.
    _itemList.insert(before ? std::ranges::find(_itemList, before) : _itemList.end(), item);
    return item;
}

// The limit counts what is in _itemList, so free items and those the caller made with CreateItem
// take up room too. At a limit of 10 the eleventh entry in range waits until an item is released.
// Initialize must have set the item type before.
Ptr<ListItemBase> ListViewBase::CreateItemForEntry() {
    if (_maxListItem >= 0 && ItemCount() >= _maxListItem) return nullptr;
    const auto item = CreateItem("Item", _itemTemplate, *_listItemType);
    if (item) createItemCallback(*item);
    return item;
}

// Prefers a free item to a new one and skips free items that were destroyed meanwhile.
void ListViewBase::Bind(ListItemData& entry) {
    Ptr<ListItemBase> item;
    while (!item && !_unusedListItem.empty()) {
        item = _unusedListItem.front();
        _unusedListItem.pop_front();
    }
    if (!item) item = CreateItemForEntry();
    if (!item) return;  // tried again in the next frame
    item->GetSceneObject()->SetName(entry.Name);
    // UsingItem is set before Place, which reads it, and the data comes last, so
    // OnItemDataChanged() finds the item named and in place. The item's data is the entry itself;
    // the caller's object is reached through the entry's ItemData.
    entry.UsingItem = item;
    Place(entry);
    item->SetItemData(&entry);
}

void ListViewBase::Place(const ListItemData& entry) {
    // LocalPosition counts from the middle of the content, while the item's position counts from
    // the content's own origin, so the distance between the two is added.
    const Vector2 place = ContentMiddle() + entry.LocalPosition;
    const auto rectangle = RectangleOf(*entry.UsingItem);
    rectangle->SetLocalPosition({place.x, place.y, 0});
    const auto canvas = rectangle->GetRootCanvas();
    if (!_isPixelPerfect || !canvas || canvas->GetCamera()) return;  // only an overlay's space is in pixels
    // Shifts the item by what its first corner lacks to whole pixels: a corner at x 10.3 moves by
    // -0.3, one at 10.7 by 0.3. The exact position is set anew above each time, so these shifts
    // never add up.
    const Vector3 corner = rectangle->WorldCorners().front();
    rectangle->SetPosition(rectangle->Position() +
                           Vector3(std::round(corner.x) - corner.x, std::round(corner.y) - corner.y, 0));
}

void ListViewBase::SetPixelPerfect(bool isPixelPerfect) {
    if (std::exchange(_isPixelPerfect, isPixelPerfect) == isPixelPerfect) return;
    // Placing the items again snaps them when this is turned on and puts them back on their exact
    // places when it is turned off.
    for (const auto& entry : _itemDataList) {
        if (entry->UsingItem) Place(*entry);
    }
}

// Compares the content's position with that of the last call. While the list scrolls, snapping is
// off, so items do not jump from pixel to pixel; once it stands still, they are snapped.
void ListViewBase::UpdatePixelPerfect() {
    static constexpr float AUTO_PIXEL_PERFECT_THRESHOLD = 1e-5f;
    const Vector2 position = _scrollView->Content()->LocalPosition().XY();
    const Vector2 before = std::exchange(_prevContentPosition, position);
    SetPixelPerfect(Vector2::Distance(position, before) < AUTO_PIXEL_PERFECT_THRESHOLD);
}

// The content's offset for entries includes the content's middle, from which their places count.
// All releases come before the first Bind, so the freed items serve the new entries in the same
// update, which matters most when the limit is reached. Handlers of changed item data must not add
// or remove entries, because both loops run over the list itself.
void ListViewBase::UpdateListView() {
    const Vector2 content = _scrollView->Content()->LocalPosition().XY(), offset = content + ContentMiddle();
    for (const auto& entry : _itemDataList) {
        if (!IsInRange(*entry, offset)) Release(*entry);
    }
    for (const auto& entry : _itemDataList) {
        if (!entry->UsingItem && IsInRange(*entry, offset)) Bind(*entry);
    }
    std::erase_if(_itemList, [](const auto& item) { return !item; });
    // Goes by index and reads the size again each time, because an item's update may change the
    // list. Culling comes first, so the update already sees the present state. It gets the
    // content's position alone, as the items' own positions already contain the middle.
    for (size_t i = 0; i < _itemList.size(); ++i) {
        _itemList[i]->UpdateCulling(content, _scrollView->Viewport()->Area());
        _itemList[i]->CallUpdate(TimeEx::ClampUnscaledDeltaSystemTime());
    }
    if (AutoPixelPerfect) UpdatePixelPerfect();
}

// ---- The common list

void CommonListView::OnCanvasGroupChanged() {
    _isGroupAllowInteraction = CanvasGroup::AllowsInteraction(*GetSceneObject());
}

void CommonListView::OnPointerClickHandler(ListItemBase& item) {
    if (!IsInteractable() || !UIManager::GetInstance()->EventEnabled()) return;
    // Drops a second click in the same frame. Clicks refused above do not use up the frame, and
    // the starting value of -1 matches no frame.
    if (std::exchange(_lastClickFrame, Time::FrameCount()) == Time::FrameCount()) return;
    if (const auto entry = item.GetItemData<ListItemData>()) _clicked.Raise(*entry);
}

// Turns the entry's index into a share of the way. With one entry a line and 5 entries, index 2
// gives 2 / 4 = 0.5. Vertical positions count from the bottom, so the first entry gives 1 there. A
// single entry gives 0 instead of a division by zero, and an entry not in the list changes
// nothing.
void CommonListView::UpdateScrollPosition(const Ptr<ListItemData>& entry) {
    const auto found = std::ranges::find(ItemDataAll(), entry);
    if (!entry || found == ItemDataAll().end()) return;
    const auto line = static_cast<int>(found - ItemDataAll().begin()) / std::max(1, MaxPerLine());
    const auto last = static_cast<int>(ItemDataAll().size()) - 1;
    const float share = last > 0 ? static_cast<float>(line) / static_cast<float>(last) : 0;
    if (ScrollArea()->IsVertical()) {
        SetScrollPosition({0, 1 - share});
    } else if (ScrollArea()->IsHorizontal()) {
        SetScrollPosition({share, 0});
    }
}

void CommonListItem::InitializeItem() {
    // Clicks are taken from the item's own object, selections from the buttons on and below it.
    AddEventNotifier<UIClickEventNotifier>(GetSceneObject());
    for (const auto& button : GetSceneObject()->GetComponentsInChildren<Button>())
        AddEventNotifier<UISelectEventNotifier>(button->GetSceneObject());
}

// Null when the item belongs to another kind of list; clicks and selections then do nothing.
Ptr<CommonListView> CommonListItem::commonListView() const { return Cast<CommonListView>(OwnerListView()); }

// Searches the object's children on each call and keeps nothing, so a caller that needs the
// graphic often should hold on to it.
Ptr<Graphic> CommonListItem::GetCachedGraphic(std::string_view objectName) const {
    const auto object = objectName.empty() ? nullptr : GetSceneObject()->FindDeep(objectName);
    return object ? object->GetComponent<Graphic>() : nullptr;
}

void CommonListItem::OnPointerClickHandler(const Ptr<SceneObject>&) {
    if (const auto list = commonListView()) list->OnPointerClickHandler(*this);
}

void CommonListItem::OnSelectHandler(const Ptr<SceneObject>&, bool selected) {
    const auto list = commonListView();
    // Scrolls to the entry that was selected; losing the selection moves nothing.
    if (selected && list) list->UpdateScrollPosition(GetItemData<ListItemData>());
}

Ptr<CommonListView> ListViewUtility::InitListView(ListViewBase::Direction direction,
                                                  const Ptr<SceneObject>& object,
                                                  const std::string& objectKey,
                                                  Ptr<SceneObject> itemTemplate) {
    const auto cell = itemTemplate ? Cast<Rectangle>(itemTemplate->GetTransform()) : nullptr;
    const int width = cell ? ToInt(cell->Width()) : 0, height = cell ? ToInt(cell->Height()) : 0;
    // Checked before anything is added, so a failed call leaves the object as it was.
    if (!object || width <= 0 || height <= 0) return nullptr;

    UIManager::GetInstance()->AddObject(objectKey, object);
    const auto param = object->GetComponent<CommonListViewParam>();
    const auto list = object->AddComponent<CommonListView>();
    list->CallInitialize();
    const bool isVertical = direction == ListViewBase::Direction::Vertical;
    list->ScrollArea()->SetDirections(!isVertical, isVertical);
    // With a list of 200 from -100 to 100 and cells 50 high, the range goes from -150 to 150. It
    // is taken once and does not follow a later change of the object's size.
    Rect range = RectangleOf(*object)->Area();  // and a cell more at both ends
    const auto more = static_cast<float>(isVertical ? height : width);
    (isVertical ? range.y : range.x) -= more;
    (isVertical ? range.height : range.width) += 2 * more;
    list->AutoPixelPerfect = false;
    list->Initialize(std::move(itemTemplate), DescribedType<CommonListItem>(), param ? param->MaxItem() : 10,
                     range);

    const int space = param ? param->ItemSpace() : 0;
    const int way = param && param->IsReverse() ? -1 : 1;  // down, or to the right
    // The space widens the cell only along the list. A vertical list with cells of 50 and a space
    // of 10 gets a cell height of -60, which leads down from the top; reversed it is 60 and leads
    // up from the bottom.
    list->SetGridLayout(direction, isVertical ? width : way * (width + space),
                        isVertical ? -way * (height + space) : height, param ? param->MaxPerLine() : 1);
    if (param)
        list->SetMarginSize(param->MarginLeft(), param->MarginRight(), param->MarginTop(),
                            param->MarginBottom());
    return list;
}

}  // namespace game::ui
