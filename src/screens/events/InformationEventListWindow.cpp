/*
 * Lists the news of events in a window and opens the page of the one that is tapped. ViewDidLoad
 * wires the layout and gives it the models from Args; a tap comes back as an index into those same
 * models. The wire frame at the end builds the window and shows it.
 */
#include "screens/events/InformationEventListWindow.h"

#include "net/api/ExternalHost.h"
#include "platform/container/Factory.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/windows/InformationLists.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::screens {

Task<> InformationEventListWindowViewController::ViewDidLoad() {
    const auto layout = co_await UIInformationEventListWindow::Create(View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The news of events have no layout");
    const Ptr<InformationEventListWindowViewController> self = this;
    // The layout is not kept as a member, so its actions hold a checked pointer to the controller.
    layout->OnBack = [self] {
        if (self) AsyncFlow::Run(self->Dismiss());
    };
    layout->OnSelected = [self](int index) {
        if (!self) return;
        ui::PlaySystemSe("sys_tap_01");
        // The index counts in the list passed to SetData below, so both must stay the same list in
        // the same order; at() throws if it is out of range.
        self->RunBlocking(self->OpenPage(self->_args.eventViewModels.at(index)));
    };
    layout->SetData(_args.eventViewModels, _bannerSource);
    layout->SetTitle(_args.title);
}

Task<> InformationEventListWindowViewController::OpenPage(UIInformationBannerModel model) {
    return _commonWireFrame->ToCommonWebViewWindow(
        this, model.Title, net::WebPageAddress(model.InformationPath), {.isSwitchWindow = true});
}

Task<> InformationWindowWireFrame::ToInformationEventListWindow(
    Parent parent, std::string title, std::vector<UIInformationBannerModel> eventViewModels) {
    return _windows.Show(std::move(parent),
                         _eventListFactory->Create({std::move(eventViewModels), std::move(title)}),
                         WindowPlace::Post, true);
}

}  // namespace game::screens
