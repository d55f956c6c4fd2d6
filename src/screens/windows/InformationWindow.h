#pragma once

#include "remote/home/NoticeModels.h"
#include "screens/windows/CommonWindow.h"
#include "screens/windows/InformationModels.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IMenuAnalyzer;
}
namespace game::ui {
struct ISystemSePlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class InformationReadDateTimeStorage;
class InformationWindowUseCase;
}  // namespace game::usecases

namespace game::screens {

class UILayoutInformation;
struct ICommonWireFrame;

// The operator's news in two tabs: what happens in the game, and what is wrong with it.
class InformationWindowViewController final : public CommonWindow {
public:
    using Models = std::vector<UIInformationBannerModel>;
    enum Tab { EventTab, OperationTab };

    // Sorted by priority; what is as important keeps its order.
    static Models ModelsFor(Tab tab, const std::vector<remote::Information>& informations);

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Update();
    Task<> SetupBadge();
    Task<> SetupLists();
    void OnTabSelected(int tabIndex);
    void SaveRead(int tabIndex);
    Task<> OpenPage(UIInformationBannerModel model);
    std::optional<DateTimeOffset> ServerTime() const;

    Inject<usecases::InformationWindowUseCase> _useCase;
    Inject<usecases::InformationReadDateTimeStorage> _readTimes;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<services::IMenuAnalyzer> _menuAnalyzer;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;

    Ptr<UILayoutInformation> _layout;
    std::optional<remote::InformationLastUpdateGetDefaultModel> _lastUpdateModel;  // none until it is known
    Models _tabs[2];
};

}  // namespace game::screens
