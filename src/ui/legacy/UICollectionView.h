#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/collection/HashMap.h"
#include "platform/look/PlainWidgets.h"
#include "platform/object/Implements.h"
#include "platform/widget/ScrollArea.h"
#include "ui/legacy/UICollectionViewCell.h"
#include "ui/lists/ListContent.h"
#include "ui/lists/ScrollbarAnimationControl.h"

namespace game::ui::legacy {

class UICollectionView;
using UICollectionViewScrollbarAnimationControl = ScrollbarAnimationControl;

struct IUICollectionViewDataSource {
    virtual ~IUICollectionViewDataSource() = default;
    virtual int NumberOfItemsInSection(UICollectionView& collectionView, int section) = 0;
    // A cell from DequeueReusableCell, filled for the item.
    virtual Ptr<UICollectionViewCell> CellForItemAtIndexPath(UICollectionView& collectionView,
                                                             UIIndexPath indexPath) = 0;
    virtual int NumberOfSection() { return 1; }
    virtual bool IsUseSectionHeaderOfSectionIndex(int section) { return false; }
    // From DequeueReusableHeader; none leaves its place empty.
    virtual Ptr<UICollectionViewSectionHeader> SectionHeaderOfSectionIndex(UICollectionView& collectionView,
                                                                           int section) {
        return nullptr;
    }
};

struct IUICollectionViewDelegate {
    virtual ~IUICollectionViewDelegate() = default;
    virtual void DidSelectRowAtIndexPath(UICollectionView& collectionView, UIIndexPath indexPath) {}
    virtual void AccessoryButtonTappedForRowWith(UICollectionView& collectionView, UIIndexPath indexPath,
                                                 const std::any& identifier) {}
};

// What a list shows: the header of a section, or a cell.
struct UICollectionViewItemID {
    enum class Type { Default = 0, Section = 1, Cell = 2 };

    Type type = Type::Default;
    UIIndexPath path;

    UICollectionViewItemID() = default;
    explicit UICollectionViewItemID(int section) : type(Type::Section), path{section, 0} {}
    explicit UICollectionViewItemID(UIIndexPath path) : type(Type::Cell), path(path) {}

    bool IsSection() const { return type == Type::Section; }
    bool operator==(const UICollectionViewItemID&) const = default;
    int GetHashCode() const { return path.Row << 10 ^ path.Section << 20 ^ static_cast<int>(type); }
    std::string ToString() const;
};

// A long list in sections, each with a header and a grid of cells. Only what lies in the window and a little
// around it exists.
class UICollectionView : public UIView,
                         public Implements<IUICollectionViewCellDelegate>,
                         public IPlainWidget,
                         public IBeginDragHandler,
                         public IEndDragHandler,
                         public IPointerDownHandler,
                         public IPointerUpHandler {
public:
    enum class ScrollPosition { None = 0, Top = 1, Middle = 2, Bottom = 3 };  // where an item comes to lie

    void SetDataSource(Ptr<IUICollectionViewDataSource> dataSource);  // begins anew
    void SetDelegate(Ptr<IUICollectionViewDelegate> actionDelegate) {
        _actionDelegate = std::move(actionDelegate);
    }
    const CollectionPadding& Padding() const { return _padding; }
    void SetPadding(const CollectionPadding& padding);
    int Column() const { return _column; }
    bool IsHorizontal() const { return _isHorizontal; }
    Ptr<platform::ScrollArea> ScrollArea() const;

    void ReloadData() { Rebuild(); }
    // At the end of the frame, after the layout that is due.
    void ScrollToRowAt(UIIndexPath indexPath, ScrollPosition scrollPosition, bool animated,
                       float animationDuration = 0.1f);
    void ScrollToSectionAt(int section, ScrollPosition scrollPosition, bool animated,
                           float animationDuration = 0.1f);

    // One that is out of sight, the longest waiting first, else a new one.
    template <class T>
    Ptr<T> DequeueReusableCell() {
        if (const auto item = TakeReusable<T>()) return item;
        return Cast<T>(MakeItem(_cellTemplate, DescribedType<T>()));
    }
    template <class T>
    Ptr<T> DequeueReusableHeader() {
        if (const auto item = TakeReusable<T>()) return item;
        return Cast<T>(MakeItem(_sectionHeaderTemplate, DescribedType<T>()));
    }
    Ptr<UICollectionViewCell> CellForRow(UIIndexPath indexPath) const {
        return Cast<UICollectionViewCell>(_itemDictionary.GetOr(UICollectionViewItemID(indexPath)));
    }

    void OnBeginDrag(PointerEvent&) override;
    void OnEndDrag(PointerEvent&) override { _dragging = false; }
    void OnPointerDown(PointerEvent& event) override;  // a touch stops a fast list
    void OnPointerUp(PointerEvent&) override { _dragging = false; }
    void OnCellSelect(UIIndexPath indexPath) override;
    void AccessoryButtonTap(UIIndexPath indexPath, const std::any& identifier) override;
    void AddPlainParts() override { PrepareListContent(*ScrollArea()); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateUpdate() override;
    void OnDisabled() override;
    void OnResized() override { _rebuildRequired = true; }
    void OnDestroyed() override;

private:
    using ItemID = UICollectionViewItemID;
    struct ScrollRequest {
        ItemID target;
        ScrollPosition position;
        bool animated;
        float duration;
    };

    template <class T>
    Ptr<T> TakeReusable() {
        for (auto item = _reusableItems.begin(); item != _reusableItems.end(); ++item) {
            const auto found = Cast<T>(*item);
            if (!found) continue;
            _reusableItems.erase(item);
            return found;
        }
        return nullptr;
    }
    template <class Item>
    Ptr<Component> MakeItem(Serialized<Item>& itemTemplate, const Type& type);

    void ValidateAndFix();
    void Rebuild();
    void BuildLayout();
    void FitContent();
    void OnPositionUpdate(bool force = false);
    void LayoutItems(float viewportMin, float viewportMax);
    void UpdateCurrentRenderBounds();
    void Present(ItemID id);
    void DismissItem(ItemID id);
    void DismissAllItems();
    void ScrollToItem(const ScrollRequest& request);
    void ScrollToRect(const Rect& rect, const ScrollRequest& request);
    void Place(Vector2 contentPosition);
    float Along(Vector2 value) const { return _isHorizontal ? value.x : value.y; }
    float LeadingMargin() const { return static_cast<float>(_isHorizontal ? _padding->left : _padding->top); }

    Serialized<UICollectionViewCell> _cellTemplate{"cellTemplate", Optional};
    Serialized<UICollectionViewSectionHeader> _sectionHeaderTemplate{"sectionHeaderTemplate", Optional};
    Serialized<CollectionPadding> _padding{"padding"};
    Serialized<int> _spacing{"spacing"}, _sectionHeaderSpacing{"sectionHeaderSpacing"};
    Serialized<int> _sectionSpacing{"sectionSpacing"};
    Serialized<CollectionAlignment> _childAlignment{"childAlignment"};
    Serialized<bool> _controlChildSize{"controlChildSize"}, _childForceExpand{"childForceExpand"};
    Serialized<int> _column{"column", 1};
    Serialized<Vector2> _contentRectExpand{"contentRectExpand"};
    Serialized<bool> _hideScrollbarWhenNotAnimating{"hideScrollbarWhenNotAnimating", true};
    Serialized<float> _minStoppableVelocity{"minStoppableVelocity", 50.0f};

    Ptr<IUICollectionViewDataSource> _dataSource;
    Ptr<IUICollectionViewDelegate> _actionDelegate;
    mutable Ptr<platform::ScrollArea> _scrollArea;
    Subscription _scrolled;
    std::unique_ptr<UICollectionViewScrollbarAnimationControl> _scrollbarAnimationControl;

    UICollectionViewRectCalculator _rectCalculator;
    HashMap<ItemID, Ptr<UICollectionViewItem>> _itemDictionary;
    std::vector<ItemID> _activeItemIds, _touchList, _shouldEnqueueItems;
    std::vector<Ptr<UICollectionViewItem>> _reusableItems;
    float _bufferBounds = 0;                     // laid out beyond both ends of the window
    float _renderedStart = 0, _renderedEnd = 0;  // what the items cover that were laid out last

    std::optional<ScrollRequest> _scrollRequest;
    ContentScroll _contentScroll;
    bool _isHorizontal = false;
    bool _rebuildRequired = false;
    bool _hasNewTemplate = false;
    bool _isPlain = false;  // without templates of its own
    bool _dragging = false;
};

}  // namespace game::ui::legacy
