#pragma once

#include "screens/windows/CommonWindow.h"
#include "ui/common/WebViewComponent.h"

namespace game::usecases {
class GachaDetailWebUseCase;
}

namespace game::screens {

class UILayoutGachaDetailWeb;

// Two pages about a gacha: what it is, and how often who comes out of it. They give way to every dialog.
class GachaDetailWebViewController final : public CommonWindow, public Implements<ui::IWebViewDelegate> {
public:
    struct Args {
        std::string GachaId;
        std::string GachaTitle;
        std::string GachaInfoUrl;  // below the web host
    };
    explicit GachaDetailWebViewController(Args args) : _args(std::move(args)) {}

    void OnLoaded(const std::string& message) override;

protected:
    Task<> ViewDidLoad() override;

private:
    void OpenTab(int index);
    Task<> OpenGachaRate();

    const Args _args;
    Inject<usecases::GachaDetailWebUseCase> _useCase;
    Ptr<UILayoutGachaDetailWeb> _layout;
    std::string _gachaRateHtml;  // once it was answered
    bool _followsDialogs = false;
};

}  // namespace game::screens
