#pragma once

#include <deque>

#include "platform/widget/ScrollArea.h"
#include "ui/lists/BarComponents.h"
#include "ui/viewkit/UIEventNotifier.h"

namespace game::ui {

class ListItemBase;
class ListViewBase;

// An entry of a list, which has an item while it is near the window.
class ListItemData : public Object {
public:
    std::string Name;
    Vector2 LocalPosition;  // the middle of its cell, from the middle of all
    Ptr<ListViewBase> OwnerListView;
    Ptr<ListItemBase> UsingItem;
    Ptr<Object> ItemData;  // the caller's
};

// What shows an entry. Items are used again for others.
class ListItemBase : public UIComponentBase {
public:
    void InitializeItem(Ptr<ListViewBase> owner);
    void UpdateCulling(Vector2 offset, const Rect& window);
    bool IsCulling() const { return _isCulling; }  // out of sight
    Ptr<Object> ItemData() const { return _itemData; }
    void SetItemData(Ptr<Object> itemData);
    template <class T>
    Ptr<T> GetItemData() const {
        return Cast<T>(_itemData);
    }
    Ptr<ListViewBase> OwnerListView() const { return _ownerListView; }

protected:
    void UpdateComponent(float deltaTime) override { UpdateItem(deltaTime); }
    void OnDestroyed() override {
        UIComponentBase::OnDestroyed();
        DestroyItem();
    }
    virtual void InitializeItem() {}
    virtual void UpdateItem(float deltaTime) {}
    virtual void DestroyItem() {}
    virtual void OnItemDataChanged() {}
    virtual void OnItemCullChanged(bool isCulling) {}

private:
    Ptr<ListViewBase> _ownerListView;
    Ptr<Object> _itemData;
    bool _isCulling = true;
};
using ListItemBase_UI = ListItemBase;

// Entries on a grid of fixed cells, of which as many have items as lie around the window.
class ListViewBase : public UIComponentBase {
public:
    enum class Direction { Horizontal = 0, Vertical = 1 };

    void Initialize(Ptr<SceneObject> itemTemplate, const Type& itemType, int maxItem,
                    const Rect& recycleRect);
    // The sign of a cell's size says which way the cells go on. 0 a line are as many as fit.
    void SetGridLayout(Direction direction, int cellWidth, int cellHeight, int maxPerLine);
    void SetMarginSize(int left, int right, int top, int bottom);
    void RepositionItem();
    Vector2 CalculateContentSize(int count) const;

    Ptr<ListItemData> AddItemData(std::string dataName, Ptr<Object> itemData, int index = -1);
    void RemoveItemData(const Ptr<ListItemData>& entry);
    void RemoveItemData(std::string_view dataName);
    void RemoveItemDataAll();
    const std::vector<Ref<ListItemData>>& ItemDataAll() const { return _itemDataList; }

    // An item of the caller's own, before another one or as the last; none when the type is no item's.
    Ptr<ListItemBase> CreateItem(std::string name, const Ptr<SceneObject>& itemTemplate, const Type& itemType,
                                 const Ptr<ListItemBase>& before = nullptr);
    template <class T>
    Ptr<T> CreateItem(std::string name, const Ptr<SceneObject>& itemTemplate,
                      const Ptr<ListItemBase>& before = nullptr) {
        return Cast<T>(CreateItem(std::move(name), itemTemplate, DescribedType<T>(), before));
    }
    void RemoveItem(std::string_view name);
    void RemoveItem(Ptr<ListItemBase> item);
    void RemoveItemAll();
    const std::vector<Ptr<ListItemBase>>& GetItemAll() const { return _itemList; }
    int ItemCount() const { return static_cast<int>(_itemList.size()); }
    void ForEachItem(const std::function<void(ListItemBase&)>& action);
    // Items that are gone come last; without an order the others stay as they are.
    using ItemOrder = std::function<bool(const ListItemBase&, const ListItemBase&)>;
    void ExecSort(const ItemOrder& isBefore = nullptr);

    Ptr<platform::ScrollArea> ScrollArea() const { return _scrollView; }
    Vector2 ScrollPosition() const { return _scrollView->Position(); }
    void SetScrollPosition(Vector2 position) { _scrollView->SetPosition(position); }
    void SetScrollBar(const Ptr<ScrollBarBase>& scrollBar, Direction direction);

    bool AutoPixelPerfect = true;  // items lie on whole pixels while the list rests
    bool PixelPerfect() const { return _isPixelPerfect; }
    void SetPixelPerfect(bool isPixelPerfect);

protected:
    void InitializeObject() override;
    void OnUpdate() override { UpdateListView(); }
    virtual void UpdateListView();
    virtual void createItemCallback(ListItemBase& item) {}
    virtual void removeItemCallback(ListItemBase& item) {}
    int MaxPerLine() const { return _maxPerLine; }

private:
    int CalculateMaxPerLine() const;
    bool IsInRange(const ListItemData& entry, Vector2 offset) const;
    void Release(ListItemData& entry);
    void Bind(ListItemData& entry);
    void Place(const ListItemData& entry);
    Vector2 ContentMiddle() const { return _scrollView->Content()->Area().Center(); }
    Ptr<ListItemBase> CreateItemForEntry();
    void UpdatePixelPerfect();

    Ptr<platform::ScrollArea> _scrollView;
    Ptr<SceneObject> _itemTemplate;
    const Type* _listItemType = nullptr;
    int _maxListItem = -1;  // -1 is no limit
    Rect _recycleRect;      // where entries have items
    Direction _listDirection = Direction::Vertical;
    int _cellWidth = 0, _cellHeight = 0, _maxPerLine = 1;
    int _left = 0, _right = 0, _top = 0, _bottom = 0;
    std::vector<Ref<ListItemData>> _itemDataList;
    std::vector<Ptr<ListItemBase>> _itemList;
    std::deque<Ptr<ListItemBase>> _unusedListItem;  // the longest free first
    Vector2 _prevContentPosition;
    bool _isPixelPerfect = false;
};
using RecycledListViewBase = ListViewBase;
using ListViewBase_UI = ListViewBase;

// Passes one click of its items on in a frame, while it can be touched.
class CommonListView : public ListViewBase, public ICanvasGroupListener {
public:
    bool InputDisabled = false;
    bool IsInteractable() const { return !InputDisabled && _isGroupAllowInteraction; }
    void OnPointerClickHandler(ListItemBase& item);
    Event<ListItemData&>& Clicked() { return _clicked; }
    void UpdateScrollPosition(const Ptr<ListItemData>& entry);  // brings it into sight
    void OnCanvasGroupChanged() override;

protected:
    void OnStarted() override { OnCanvasGroupChanged(); }

private:
    Event<ListItemData&> _clicked;
    int64_t _lastClickFrame = -1;
    bool _isGroupAllowInteraction = true;
};

class CommonListItem : public ListItemBase, public IEventPointerClick, public IEventSelect {
public:
    Ptr<Graphic> GetCachedGraphic(std::string_view objectName) const;
    void OnPointerClickHandler(const Ptr<SceneObject>& sender) override;
    void OnSelectHandler(const Ptr<SceneObject>& sender, bool selected) override;

protected:
    void InitializeItem() override;

private:
    Ptr<CommonListView> commonListView() const;
};

// The layout of a common list view on its object.
class CommonListViewParam final : public Component {
public:
    int MaxPerLine() const { return _maxPerLine; }
    int MaxItem() const { return _maxItem; }
    int MarginLeft() const { return _marginLeft; }
    int MarginRight() const { return _marginRight; }
    int MarginTop() const { return _marginTop; }
    int MarginBottom() const { return _marginBottom; }
    int ItemSpace() const { return _itemSpace; }
    bool IsReverse() const { return _isReverse; }

private:
    Serialized<int> _maxPerLine{"m_MaxPerLine", 1}, _maxItem{"m_MaxItem", 10};
    Serialized<int> _marginLeft{"m_MarginLeft"}, _marginRight{"m_MarginRight"};
    Serialized<int> _marginTop{"m_MarginTop"}, _marginBottom{"m_MarginBottom"};
    Serialized<int> _itemSpace{"m_ItemSpace"};
    Serialized<bool> _isReverse{"m_IsReverse"};
};

struct ListViewUtility {
    // Makes a list view of an object, known to the UI manager by the key. None without a usable template.
    static Ptr<CommonListView> InitListView(ListViewBase::Direction direction, const Ptr<SceneObject>& object,
                                            const std::string& objectKey, Ptr<SceneObject> itemTemplate);
};

}  // namespace game::ui
