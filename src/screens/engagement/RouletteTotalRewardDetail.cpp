#include "screens/engagement/RouletteTotalRewardDetail.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/Windows.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UICmnItemList.h"
#include "ui/widgets/Widget.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using TotalRewards = RouletteTotalRewardDetailViewController;

static std::string Spins(int count) {
    return Localization::Get("txt_roulette_count", data::UIUtility::NumToString(count));
}

struct UITotalRewardItemCellViewModel {
    ui::UICmnItemListViewModel ItemListViewModel;
    std::string Count;
    bool IsGet = false;
};

class UITotalRewardItemCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UITotalRewardItemCellViewModel& viewModel) {
        _itemCell->SetData(viewModel.ItemListViewModel);
        _itemCell->OnIconTap = [this] { OnSelected(); };
        _count->SetText(viewModel.Count);
        _getMarkRoot->SetActive(viewModel.IsGet);
    }

private:
    Serialized<ui::UICmnItemListCell> _itemCell{"itemCell"};
    Serialized<Label> _count{"count"};
    Serialized<SceneObject> _getMarkRoot{"getMarkRoot"};
};
static const Template<UITotalRewardItemCell> s_totalReward{
    "Prefabs/UI/OutGame/EngagementRoulette/UI_Parts_TotalRewardCell"};

struct UILayoutRouletteTotalRewardDetail final
    : Implements<CancellationComponent, ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(rewards.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override {
        const auto cell = collectionView.DequeueReusableCell<UITotalRewardItemCell>();
        cell->SetData(rewards.at(indexPath.Row));
        return cell;
    }
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override {
        onSelected(indexPath.Row);
    }

    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<Label> count{"count"};
    Serialized<ui::RZUICollectionView> collectionView{"collectionView"};
    std::vector<UITotalRewardItemCellViewModel> rewards;
    std::function<void(int row)> onSelected;
};
static const Template<UILayoutRouletteTotalRewardDetail> s_totalRewards{
    "Prefabs/UI/OutGame/EngagementRoulette/UI_Layout_RewardListtDialog"};

Task<> TotalRewards::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutRouletteTotalRewardDetail>(s_totalRewards.Address(),
                                                                           View()->GetSceneObject());
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "onRouletteTotalRewardDetailBack");
    _layout->onSelected = [this](int row) { RunBlocking(ShowDetail(row)); };
    _layout->collectionView->SetDataSource(_layout);
    _layout->collectionView->SetDelegate(_layout);
    Show();
}

void TotalRewards::Show() {
    const auto data = _useCase->GetTotalRewardData();
    auto& rows = _layout->rewards;
    for (const auto& reward : data.Rewards) {
        const auto entry = _displayObtainInfoTranslator->TranslateToObtainItemEntryModel(
            {.ItemType = reward.ItemType,
             .MasterId = reward.MasterId,
             .ItemNum = reward.Amount,
             .VignetteDeliveryParameterId = reward.VignetteDeliveryParameterId});
        if (!entry) continue;
        _itemList.push_back(*entry);
        rows.push_back(
            {ui::UICmnItemListViewModel::Of(*entry), Spins(reward.RequiredCount), reward.IsReceived});
    }
    _layout->count->SetText(Spins(_useCase->GetCurrentRouletteCount()));
    _layout->collectionView->ReloadData();
    const auto next = std::ranges::find(rows, false, &UITotalRewardItemCellViewModel::IsGet);
    const int row = next == rows.end() ? 0 : static_cast<int>(next - rows.begin());
    _layout->collectionView->ScrollToRowAt({0, row}, ui::RZUICollectionView::ScrollPosition::Top, false);
}

Task<> TotalRewards::ShowDetail(int index) {
    const auto entry = _itemList.at(index);
    if (entry.IsItem()) {
        co_await _commonWireFrame->ToItemDetail(this, entry.DetailEntryModel, true);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this, entry.DetailEntryModel, false, true);
    }
}

Task<> RouletteTotalRewardDetailViewOpener::Open(Ptr<ui::RZUIViewController> parent) {
    return PresentAndWait(std::move(parent), _factory->Create());
}

}  // namespace game::screens
