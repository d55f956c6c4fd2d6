#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/collection/HashMap.h"
#include "platform/look/PlainWidgets.h"
#include "platform/object/Implements.h"
#include "platform/widget/ScrollArea.h"
#include "ui/lists/ListContent.h"
#include "ui/lists/RZUICollectionViewCell.h"
#include "ui/lists/RZUICollectionViewCellLayouter.h"
#include "ui/lists/ScrollbarAnimationControl.h"

namespace game::ui {

class RZUICollectionView;

struct IRZUICollectionViewDataSource {
    virtual ~IRZUICollectionViewDataSource() = default;
    virtual int NumberOfItemsInSection(RZUICollectionView& collectionView, int section) = 0;
    // A cell from DequeueReusableCell, filled for the item.
    virtual Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                               RZUIIndexPath indexPath) = 0;
};

struct IRZUICollectionViewDelegate {
    virtual ~IRZUICollectionViewDelegate() = default;
    virtual void DidSelectRowAtIndexPath(RZUICollectionView& collectionView, RZUIIndexPath indexPath) {}
    virtual void AccessoryButtonTappedForRowWith(RZUICollectionView& collectionView, RZUIIndexPath indexPath,
                                                 const std::any& identifier) {}
};

// A list or grid of any length that scrolls. Only the items around the visible ones have cells, which are
// used again and again. The items are those of section 0. Without a cell template of its own, the list takes
// the one that is registered for the type of cell it is asked for, or a plain one.
class RZUICollectionView : public RZUIView,
                           public Implements<IRZUICollectionViewCellDelegate>,
                           public IPlainWidget,
                           public IBeginDragHandler,
                           public IEndDragHandler,
                           public IPointerDownHandler,
                           public IPointerUpHandler {
public:
    enum class ScrollPosition { None = 0, Top = 1, Middle = 2, Bottom = 3 };    // where an item comes to lie
    using DragEvent = std::function<void(bool dragging, PointerEvent* event)>;  // the event of a beginning

    void SetDataSource(Ptr<IRZUICollectionViewDataSource> dataSource);  // begins anew
    void SetDelegate(Ptr<IRZUICollectionViewDelegate> actionDelegate) {
        _actionDelegate = std::move(actionDelegate);
    }
    void SetOnDragEvent(DragEvent onDragEvent) { _onDragEvent = std::move(onDragEvent); }
    Ptr<platform::ScrollArea> ScrollArea() const;
    int Column() const { return _column; }
    void SetColumn(int column) { _column = column; }
    bool IsHorizontal() const { return _isHorizontal; }

    void ReloadData();  // shows every item anew
    // After the next layout. An animated scroll without a duration goes nowhere.
    void ScrollToRowAt(RZUIIndexPath indexPath, ScrollPosition scrollPosition, bool animated,
                       float animationDuration = 0.1f);
    void ResetScrollPosition();

    // A cell that is out of sight, the longest waiting first, else a new one. None when it is no T.
    template <class T>
    Ptr<T> DequeueReusableCell() {
        return Cast<T>(DequeueReusableCell(DescribedType<T>()));
    }
    Ptr<RZUICollectionViewCell> DequeueReusableCell(const Type& cellType);
    // The cells that exist now, also a little beyond what is seen.
    Ptr<RZUICollectionViewCell> CellForRow(RZUIIndexPath indexPath) const {
        return _cellDictionary.GetOr(indexPath);
    }
    template <class T>
    Ptr<T> CellForRow(RZUIIndexPath indexPath) const {
        return Cast<T>(CellForRow(indexPath));
    }
    template <class T>
    std::vector<Ptr<T>> GetAllCells() const {
        std::vector<Ptr<T>> cells;
        for (auto& [indexPath, cell] : GetAllIndexAndCells<T>()) cells.push_back(std::move(cell));
        return cells;
    }
    template <class T>
    std::vector<std::pair<RZUIIndexPath, Ptr<T>>> GetAllIndexAndCells() const {
        std::vector<std::pair<RZUIIndexPath, Ptr<T>>> cells;
        for (const auto& [indexPath, cell] : _cellDictionary) {
            if (const auto typed = Cast<T>(cell)) cells.emplace_back(indexPath, typed);
        }
        return cells;
    }

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent&) override { SetDragging(false); }
    void OnPointerDown(PointerEvent& event) override;  // a touch stops a fast list
    void OnPointerUp(PointerEvent&) override { SetDragging(false); }
    void OnCellSelected(RZUIIndexPath indexPath) override;
    void OnAccessoryTapped(RZUIIndexPath indexPath, const std::any& identifier) override;
    void AddPlainParts() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateUpdate() override;
    void OnDisabled() override;
    void OnResized() override { _rebuildRequired = true; }
    void OnDestroyed() override;

    virtual void OnScroll(Vector2 position);  // 0 to 1, from the bottom left

    const Ptr<IRZUICollectionViewDataSource>& DataSource() const { return _dataSource; }
    void Rebuild();  // counts the items again and lays them out
    RZUIIndexPath GetCurrentContentIndex() const;
    void OnPositionUpdate(RZUIIndexPath top, int viewCellNumber);
    bool HasLayout() const { return _layouter.has_value(); }
    int CurrentViewCellNumber() const { return _currentViewCellNumber; }

private:
    static constexpr int c_buffer = 2;  // lines with cells above the first visible one

    struct ScrollRequest {
        RZUIIndexPath path;
        ScrollPosition position;
        bool animated;
        float duration;
    };

    void MakeCellTemplate(const Type& cellType);
    Vector2 RawCellSize() const;
    void FitContent();
    void PresentCell(RZUIIndexPath indexPath);
    void DismissCell(RZUIIndexPath indexPath);
    void DismissAllCells();
    void ResetDataSource();
    void ScrollTo(const ScrollRequest& request);
    void Place(Vector2 contentPosition);  // and lets it rest there
    void SetDragging(bool dragging, PointerEvent* event = nullptr);
    void UpdateScrollbar();

    Serialized<RZUICollectionViewCell> _cellTemplate{"cellTemplate", Optional};
    Serialized<CollectionPadding> _padding{"padding"};
    Serialized<Vector2> _spacing{"spacing"};
    Serialized<CollectionAlignment> _childAlignment{"childAlignment"};
    Serialized<bool> _controlChildSize{"controlChildSize"}, _childForceExpand{"childForceExpand"};
    Serialized<int> _column{"column", 1};
    Serialized<Vector2> _contentRectExpand{"contentRectExpand"};  // more room than the cells need
    Serialized<bool> _hideScrollbarWhenNotAnimating{"hideScrollbarWhenNotAnimating"};
    Serialized<float> _minStoppableVelocity{"minStoppableVelocity", 50.0f};

    Ptr<IRZUICollectionViewDataSource> _dataSource;
    Ptr<IRZUICollectionViewDelegate> _actionDelegate;
    DragEvent _onDragEvent;
    mutable Ptr<platform::ScrollArea> _scrollArea;
    Subscription _scrolled;
    std::unique_ptr<ScrollbarAnimationControl> _scrollbarAnimationControl;

    std::optional<RZUICollectionViewCellLayouter> _layouter;
    int _numberOfItemsInSection = 0;
    RZUIIndexPath _currentTopIndex;  // of the items that have cells
    int _currentViewCellNumber = 0, _currentEndRow = 0;
    HashMap<RZUIIndexPath, Ptr<RZUICollectionViewCell>> _cellDictionary;
    std::vector<RZUIIndexPath> _activeCellIndex, _shouldEnqueueCells;
    std::vector<Ptr<RZUICollectionViewCell>> _reusableCells;

    std::optional<ScrollRequest> _scrollRequest;
    ContentScroll _contentScroll;
    bool _isHorizontal = false;
    bool _rebuildRequired = false;
    bool _isExpandedAcross = false;
    bool _dragging = false;
};

}  // namespace game::ui
