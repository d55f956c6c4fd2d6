/*
 * Adds paging to the collection view: scrolling into the end zone starts one load, and the
 * finished load rebuilds the list.
 */
#include "ui/lists/RZUIAutoLoadCollectionView.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<RZUIAutoLoadCollectionView> s_autoLoadType;

void RZUIAutoLoadCollectionView::OnScroll(Vector2 position) {
    RZUICollectionView::OnScroll(position);
    if (!HasLayout() || !DataSource() || !_pager) return;
    if (DataSource()->NumberOfItemsInSection(*this, 0) < 1 || _pager->IsAutoPagerLocked()) return;
    if (position.y == 0 && _bottomPositionY == 0) return;
    // At 0.1, reaching y 0.1 loads once; _isInBottom then blocks further loads until y is above
    // 0.1 again.
    if (position.y > _bottomPositionY) {
        _isInBottom = false;
    } else if (!std::exchange(_isInBottom, true)) {
        AsyncFlow::Run(AutoPager());
    }
}

Task<> RZUIAutoLoadCollectionView::AutoPager() {
    co_await _pager->LoadNext();
    if (IsAlive()) Rebuild();  // the screen may have gone meanwhile
}

}  // namespace game::ui
