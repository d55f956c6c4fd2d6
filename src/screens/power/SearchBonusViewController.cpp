#include "screens/power/SearchBonusViewController.h"

#include "framework/async/AsyncFlow.h"
#include "framework/scenes/SceneTransition.h"
#include "screens/routing/TabWireFrames.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

Task<> SearchBonusViewController::ViewDidLoad() {
    _layout = co_await UILayoutSearchBonus::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The explorer's power has no layout");
    const auto delegate = Ptr<ISearchBonusViewDelegate>(_viewDelegate);
    _layout->OnCellIconClick = [delegate](auto itemType, const auto& itemId, const auto& parameterId) {
        delegate->OnCellIconClick(itemType, itemId, parameterId);
    };
    _layout->OnCollectAll = [delegate] { delegate->OnCollectAll(); };
    _layout->OnPurchase = [delegate] { delegate->OnPurchase(); };
    _layout->OnInfo = [delegate] { delegate->OnInfo(); };
    _layout->OnPictureBook = [delegate] { delegate->OnPictureBook(); };
    _layout->OnDetail = [delegate] { delegate->OnDetail(); };
    delegate->OnInitialize();
    if (const auto cover = _explorerTrainingWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_explorerTrainingWireFrame->EndCurrentTransition(cover));
}

Task<> SearchBonusViewController::ViewWillAppear(bool) {
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
    return {};
}
Task<> SearchBonusViewController::ViewDidAppear() {
    _viewDelegate->OnAppear();
    return {};
}
void SearchBonusViewController::ViewDidUnload() {
    RZUIViewController::ViewDidUnload();
    if (_viewDelegate) _viewDelegate->OnUnload();
}

}  // namespace game::screens
