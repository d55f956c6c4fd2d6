#pragma once

#include "ui/lists/RZUICollectionView.h"
#include "ui/widgets/UIPlacementIconViewModel.h"

namespace platform {
class CanvasGroup;
}

namespace game::ui {

class ExButton;
class UIPlacementIcon;
class UISnapScrollViewForInventory;

// The player's characters, ornaments or items as icons: on pages when the template has them, else in a list
// that scrolls. It changes the marks of the models that it was given, so that an icon which comes back shows
// them again.
class UIPlacementIconList final
    : public CancellationComponent,
      public Implements<IRZUICollectionViewDataSource, IRZUICollectionViewDelegate> {
public:
    void Setup(bool ignoreLongPress);  // once, before the data
    void SetUIPlacementIconViewModel(IUIPlacementIconViewModel vm) {
        _uiPlacementIconViewModel = std::move(vm);
    }
    void SetShowSeaDangerLevel(bool show) { _showSeaDangerLevel = show; }
    void SetData(PlacementIcons data, int currentPage = 0) { SetData(std::move(data), currentPage, {}); }
    void SetData(PlacementIcons data, const std::string& targetUniqueId) {  // on the page of that one
        SetData(std::move(data), 0, targetUniqueId);
    }

    std::function<void(int index)> OnSelected;
    std::function<void()> OnSortSelected;
    // Of the icon that was pressed. Beside all icons and at the end there is none: the index is below 0.
    std::function<void(bool dragging, int index, Ptr<PointerEvent> event)> OnItemDragEvent;
    std::function<void(DioramaPlacementType type, const std::string& uniqueId)> OnLongTapPlacementIcon;

    const PlacementIcons& ListData() const { return _listData; }
    bool HasNewBadge() const;
    int CurrentPage() const;   // of a list with pages
    bool IsUISetting() const;  // pages are still being made; always for a list without them
    Ptr<Rectangle> GetCellRt(int index) const;
    Ptr<RZUICollectionViewCell> GetCellFromCollectionView(int index) const;

    // Changes of one entry, which are seen at once. One that isn't there is passed over.
    void SetUse(int index, bool use);
    void SetSelect(int index, bool select);  // and uses it
    void SetViewDetail(int index, bool showDetail);
    void SetCheck(int index, bool check, bool useFade);
    void SetFavorite(int index, bool favorite);
    void SetNewBadge(int index, bool isNew);

    void SetButtonEnable(bool enable);  // everything in it
    void SetSortButtonGrayOut(bool grayOut);
    void UpdateSortedOrFilteredButton(bool isFilteredOrSorted);
    void SetScrollEnable(bool enable);

    // What stands on an icon when the list is sorted by this: a sign and the value.
    static std::string GetStatusText(const data::UIPlacementIconModel& data, SortType type);

    int NumberOfItemsInSection(RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& collectionView,
                                                       RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(RZUICollectionView&, RZUIIndexPath indexPath) override;

private:
    void SetData(PlacementIcons data, int currentPage, const std::string& targetUniqueId);
    void TellDrag(bool dragging, PointerEvent* event);
    bool IsPressed(int index, const PointerEvent& event) const;
    data::UIPlacementIconModel* ModelAt(int index) const;
    Ptr<UIPlacementIcon> GetIcon(int index) const;
    void Change(int index, const std::function<void(data::UIPlacementIconModel&)>& model,
                const std::function<void(const data::UIPlacementIconModel&, UIPlacementIcon&)>& icon);
    void Fill(UIPlacementIcon& icon, const data::UIPlacementIconModel& model) const;
    void TellLongTap(const data::UIPlacementIconModel& model) const;
    Ptr<ExButton> ExSortButton() const;

    Serialized<RZUICollectionView> _collectionView{"collectionView"};
    Serialized<UISnapScrollViewForInventory> _snapScrollView{"snapScrollView", Optional};
    Serialized<Button> _sortButton{"sortButton", Optional};
    Serialized<SceneObject> _sortedOrFilteredObject{"sortedOrFilteredObject", Optional};

    PlacementIcons _listData;
    IUIPlacementIconViewModel _uiPlacementIconViewModel;
    int _downIndex = -1;  // of the icon that was pressed last
    bool _ignoreLongPress = false;
    bool _showSeaDangerLevel = false;
    bool _scrollLock = false;
};

}  // namespace game::ui
