#pragma once

#include "ui/widgets/UISnapScrollPanel.h"

namespace game::ui {

// A long list of icons on pages that are turned. Only the current page and its neighbours exist; pages and
// icons are used again.
class UISnapScrollViewForInventory final
    : public Component,
      public Implements<IBeginDragHandler, IDragHandler, IEndDragHandler>,
      public IPlainWidget {
public:
    // With the id of an item, begins on its page.
    void Setup(PlacementIcons dataList, IUIPlacementIconViewModel uiPlacementIconViewModel,
               int currentPage = 0, const std::string& targetUniqueId = {});
    Ptr<UIPlacementIcon> GetIcon(int index) const;  // none while its page isn't there
    void SetScrollEnable(bool enable);
    void SetResetPagerOffsetNonSummaries(bool isReset);

    int CurrentPage() const { return _uiSnapScrollRect->CurrentPage(); }
    bool IsUISetting() const;  // pages are still being made

    std::function<void(int index)> OnSelected, OnItemDown, OnLongPressed;  // of the whole list
    std::function<void(bool began, PointerEvent* event)> OnItemDragEvent;  // the event of a beginning

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override { CheckVisibility(); }
    void OnEndDrag(PointerEvent&) override;
    void AddPlainParts() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    using Panel = Ptr<UISnapScrollPanelForInventory>;

    int PageCount() const;
    PlacementIcons ModelsOf(int page) const;
    void ReleasePanels(const std::function<bool(const Panel&)>& isGone);
    void UpdatePanelsPositionData();
    Task<> AddPanels(CancellationToken token);
    void ShowPanel(int page);
    void StartWatching();
    Task<> WatchVisibility(CancellationToken token);
    void CheckVisibility();

    Serialized<UISnapScrollRect> _uiSnapScrollRect{"uiSnapScrollRect"};
    Serialized<UISnapScrollPanelForInventory> _snapScrollPanel{"snapScrollPanel"};
    Serialized<int> _contentCountPerPage{"contentCountPerPage", 20};
    Serialized<UIPlacementIcon> _placementIcon{"placementIcon"};
    // As wide as a page's place; the window's unless set.
    Serialized<Rectangle> _viewPort{"viewPort", Optional};

    PlacementIcons _uiPlacementIconModelList;
    IUIPlacementIconViewModel _uiPlacementIconViewModel;
    std::shared_ptr<UISnapScrollPanelForInventory::CellPool> _iconPool;
    std::unique_ptr<ObjectPool<Panel>> _scrollPanelObjectPool;
    std::vector<Panel> _displayPanelList;
    std::vector<int> _addCandidates;  // pages that have to be there
    Routine _adding, _watching;
};

}  // namespace game::ui
