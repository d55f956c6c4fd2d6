/*
 * Fills the review dialog with its texts and gives its three buttons one of two ends. The review
 * button asks the use case for a store review, waits for its answer and then dismisses the window,
 * while the other two dismiss it directly.
 */
#include "screens/worldmap/StoreReview.h"

#include "framework/localization/Localization.h"
#include "platform/task/CompletionSource.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/MenuUseCases.h"

namespace game::screens {

struct UILayoutStoreReview final : CancellationComponent {
    Serialized<Label> title{"title"}, caption{"caption"};
    Serialized<ui::UIButton> reviewButton{"reviewButton"}, normalButton{"normalButton"};
    Serialized<ui::UIButton> subtleButton{"subtleButton"};
};
static const Template<UILayoutStoreReview> s_storeReview{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_ReviewDialog"};

Task<> StoreReviewViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutStoreReview>(s_storeReview.Address(), View()->GetSceneObject());
    // Creation can yield null, and nothing below may touch the layout then.
    if (!layout) co_return;
    const auto close = Tapped([this] { return Dismiss(); });
    layout->title->SetText(Localization::Get("dlg_store_review_title"));
    layout->caption->SetText(Localization::Get("dlg_store_review_caption"));
    layout->reviewButton->Set(Localization::Get("dlg_store_review_btn_review"),
                              {this, Tapped([this] { return Review(); })});
    layout->normalButton->Set(Localization::Get("dlg_store_review_btn_normal"), {this, close});
    layout->subtleButton->SetWithCancel(Localization::Get("dlg_store_review_btn_subtle"), "ReviewCancel",
                                        {this, close});
}

Task<> StoreReviewViewController::Review() {
    const CompletionSource<> done;
    // The callback holds its own copy of the source, and both copies share one result.
    // TrySetResult tolerates a second call. The window is dismissed after the answer, not when the
    // request is made.
    _useCase->RequestStoreReview([done] { done.TrySetResult(); });
    co_await done.Task();
    co_await Dismiss();
}

}  // namespace game::screens
