#pragma once

#include "platform/container/Inject.h"
#include "screens/power/SearchBonusLayout.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::screens {

struct IExplorerTrainingWireFrame;

struct ISearchBonusViewDelegate {
    virtual ~ISearchBonusViewDelegate() = default;
    virtual void OnInitialize() = 0;  // the layout is there
    virtual void OnCellIconClick(data::EnumItemType itemType, std::string itemId,
                                 std::string vignetteParameterId) = 0;
    virtual void OnCollectAll() = 0;
    virtual void OnPurchase() = 0;
    virtual void OnInfo() = 0;
    virtual void OnPictureBook() = 0;
    virtual void OnDetail() = 0;
    virtual void OnAppear() = 0;
    virtual void OnUnload() = 0;
};

// The first page of the explorer's tab.
class SearchBonusViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    Ptr<UILayoutSearchBonus> Layout() const { return _layout; }
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewDidAppear() override;

private:
    Inject<ISearchBonusViewDelegate> _viewDelegate;
    Inject<IExplorerTrainingWireFrame> _explorerTrainingWireFrame;
    Ptr<UILayoutSearchBonus> _layout;
};

}  // namespace game::screens
