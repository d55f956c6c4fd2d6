#pragma once

#include <deque>

#include "data/records/Notices.h"
#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class InGameNoticeDataCache;
class MstClientPaths;
}  // namespace game::data
namespace game::services {
struct IInGameNoticeAnalyzer;
}
namespace game::usecases {
class InGameNoticeUseCase;
}

namespace game::screens {

class UILayoutInGameNotice;
struct IClientPathWireFrame;

// Shows the notices that wait, one after another. The player closes each, or follows it to where it leads.
class InGameNoticeViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowNext();
    void OnBannerLoaded(bool isSuccess);
    Task<> OnBack();
    Task<> OnTransition();
    void ReportRead();

    Inject<data::InGameNoticeDataCache> _notices;
    Inject<data::MstClientPaths> _mstClientPaths;
    Inject<usecases::InGameNoticeUseCase> _useCase;
    Inject<services::IInGameNoticeAnalyzer> _analyzer;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<IClientPathWireFrame> _clientPathWireFrame;

    std::deque<data::InGameNotice> _stackNotices;  // still to show
    data::InGameNotice _currentNotice;
    std::vector<std::string> _postedIgnIds;  // seen
    Ptr<UILayoutInGameNotice> _layout;       // of the current one
};

}  // namespace game::screens
