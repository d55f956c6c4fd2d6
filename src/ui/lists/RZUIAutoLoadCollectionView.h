#pragma once

#include "ui/lists/RZUICollectionView.h"

namespace game::ui {

// Fetches the pages of a long list one after the other.
struct IRZAutoLoadCollectionPager {
    virtual ~IRZAutoLoadCollectionPager() = default;
    virtual bool IsAutoPagerLocked() const = 0;  // a page is on its way, or there is none left
    virtual void SetAutoPagerLocked(bool locked) = 0;
    virtual Task<> LoadNext() = 0;  // ends when the data source has the new items
};

// Loads the next page each time the player comes to its end.
class RZUIAutoLoadCollectionView : public RZUICollectionView {
public:
    void Init(Ptr<IRZAutoLoadCollectionPager> pager) { _pager = std::move(pager); }

    // Where the end begins, as a share of the way. At 0 the list must be pulled beyond it.
    float BottomPositionY() const { return _bottomPositionY; }
    void SetBottomPositionY(float position) { _bottomPositionY = position; }

protected:
    void OnScroll(Vector2 position) override;

private:
    Task<> AutoPager();

    Serialized<float> _bottomPositionY{"BottomPositionY"};
    Ptr<IRZAutoLoadCollectionPager> _pager;
    bool _isInBottom = false;  // and has asked for the page
};

}  // namespace game::ui
