/*
 * Declares a window with news of events and the wire frame that opens it. Callers use only the
 * wire frame, which makes the window through an injected factory, so the window's own dependencies
 * don't concern them.
 */
#pragma once

#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"
#include "screens/windows/InformationModels.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::assets {
struct IBannerSource;
}

namespace game::screens {

struct ICommonWireFrame;

// News of events under one title. Each leads to its page.
class InformationEventListWindowViewController final : public CommonWindow {
public:
    struct Args {
        // The order of these two fields counts, since Args is filled by position.
        std::vector<UIInformationBannerModel> eventViewModels;
        std::string title;
    };
    explicit InformationEventListWindowViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OpenPage(UIInformationBannerModel model);

    // Const for the window's whole life, which keeps the indices reported by the layout valid.
    const Args _args;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<ICommonWireFrame> _commonWireFrame;
};

class InformationWindowWireFrame final : public Object {
public:
    Task<> ToInformationEventListWindow(
        Parent parent, std::string title,
        std::vector<UIInformationBannerModel> eventViewModels);  // ends when shown

private:
    Inject<IFactory<InformationEventListWindowViewController>> _eventListFactory;
    Windows _windows;
};

}  // namespace game::screens
