/*
 * Shows a window with a single close button, which the layout's prefab provides, and closes itself
 * when that button or its cancel event fires.
 */
#include "screens/events/EventSummaryCloseDialog.h"

#include "platform/template/Template.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

struct UILayoutEventSummaryCloseDialog final : CancellationComponent {
    Serialized<ui::UIButton> closeButton{"closeButton"};
};
static const Template<UILayoutEventSummaryCloseDialog> s_summaryCloseDialog{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_EventSummaryCloseDialog"};

Task<> EventSummaryCloseDialogViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutEventSummaryCloseDialog>(
        s_summaryCloseDialog.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The end of events has no layout");
    // The layout is not kept in a member, since nothing on it changes after this.
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "OnClose");
}

}  // namespace game::screens
