#pragma once

#include "platform/collection/ObjectPool.h"
#include "platform/scene/Routine.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIPlacementIconViewModel.h"
#include "ui/widgets/UISnapScrollRect.h"

// The pages of lists that are turned.
namespace game::ui {

class UISnapScrollViewCell;

// Takes cells until it is full.
class UISnapScrollPanel final : public Component {
public:
    void Init(const Rect& rect, int maxChildCount);  // takes the size only
    void AddChild(const Ptr<UISnapScrollViewCell>& cell);
    bool IsFull() const { return _childCount >= _maxChildCount; }

private:
    int _childCount = 0;
    int _maxChildCount = 0;
};

// Has those that lie in a window drawn and the others not.
struct ViewportVisibilityUtility {
    static void VerifyAndVisibleItemList(const std::vector<Ptr<UIPlacementIcon>>& items,
                                         const Ptr<Rectangle>& viewport, Vector2 offsetSize);

private:
    static bool IsTargetInViewport(const Ptr<Rectangle>& target, const Ptr<Rectangle>& viewport,
                                   Vector2 offsetSize);
};

// A page of characters or ornaments. It keeps its icons for the next page that it shows; each new one takes a
// frame of its own.
class UISnapScrollPanelForInventory final : public Component,
                                            public Implements<IUISnapScrollPanelIndexModifier> {
public:
    using CellPool = ObjectPool<Ptr<UIPlacementIcon>>;
    static constexpr int c_noPage = -2;

    // Taps and presses tell the place in the whole list.
    std::function<void(int index)> OnSelected, OnItemDown, OnLongPressed;

    void SetIconData(ui::PlacementIcons data, const IUIPlacementIconViewModel& uiPlacementIconViewModel,
                     int panelIndex, int displayIndex, int viewportWith, int cellCount,
                     std::shared_ptr<CellPool> cellPool);
    void PrepareIcons(CellPool& pool, int cellCount);

    int PanelIndex() const { return _panelIndex; }  // c_noPage while it waits for one
    void SetOverridePanelIndex(int index);
    int GetIndex(int) const override { return _panelIndex; }
    bool IsRoutineRunning() const { return _isRoutineRunning; }

    const std::vector<Ptr<UIPlacementIcon>>& PlacementIcons() const { return _cellItems; }
    Ptr<UIPlacementIcon> GetIcon(const std::string& uniqueId) const;  // none when it isn't on this page
    void VerifyAndVisibleItemList(const Ptr<Rectangle>& viewport, Vector2 offsetSize) {
        ViewportVisibilityUtility::VerifyAndVisibleItemList(_cellItems, viewport, offsetSize);
    }

    static bool GetIconSetStatusIsSwitch(const IUIPlacementIconViewModel& viewModel);

protected:
    void OnEnabled() override;

private:
    struct Page {
        ui::PlacementIcons models;
        IUIPlacementIconViewModel viewModel;
        int cellCount = 0;
        std::shared_ptr<CellPool> pool;
    };
    void StartFilling();
    Task<> Fill(CancellationToken token);
    Ptr<UIPlacementIcon> AddIcon(CellPool& pool);
    void SetupIconView(const data::UIPlacementIconModel& data, const Ptr<UIPlacementIcon>& icon, int index,
                       bool isNew);

    Page _page;
    std::vector<std::pair<std::shared_ptr<data::UIPlacementIconModel>, Ptr<UIPlacementIcon>>>
        _uiPlacementIconAndModelList;
    std::vector<Ptr<UIPlacementIcon>> _cellItems;
    Routine _filling;
    int _panelIndex = c_noPage;
    bool _isRoutineRunning = false;
};

}  // namespace game::ui
