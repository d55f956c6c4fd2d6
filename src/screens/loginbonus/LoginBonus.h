#pragma once

#include <deque>

#include "data/records/Notices.h"
#include "screens/home/VisitNotices.h"
#include "screens/loginbonus/LoginBonusDays.h"
#include "screens/missions/MissionDescriber.h"
#include "screens/missions/RewardWindows.h"
#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class MstLoginBonuses;
class MstLoginBonusItems;
}  // namespace game::data
namespace game::remote {
struct INotifyWorldMapFlags;
}
namespace game::services {
struct IMenuAnalyzer;
}
namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class LoginBonusUseCase;
}
namespace game::world {
class NotifyWorldMapInfo;
class WorldMapBadgeCollection;
}  // namespace game::world

namespace game::screens {

class UILayoutLoginBonus;
struct IHomeWireFrame;

struct UILoginBonusViewModel {
    std::string BannerPath;
    std::string TermText;
    UIPartsLoginBonusCollectionList::Days LoginBonusCellModels;

    bool IsComplete() const;  // every day has brought its reward
};

// What the player gets for coming back today. Several bonuses are shown one after the other; without any the
// window goes at once.
class LoginBonusViewController final : public CommonWindow {
public:
    struct Args {
        std::function<void(int addPresentNum)> OnClose;  // once, before it leaves
    };
    explicit LoginBonusViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    UILoginBonusViewModel CreateLoginBonusViewModel(const data::UserLoginBonus& bonus) const;
    std::string TermOf(const data::LoginBonus& bonus) const;
    void ShowNext();
    Task<> PlayEffect();
    Task<> OnBack();
    Task<> Leave();
    Task<> ShowReward(const std::string& loginBonusItemId);

    const Args _args;
    Inject<usecases::LoginBonusUseCase> _useCase;
    Inject<data::MstLoginBonuses> _mstLoginBonuses;
    Inject<data::MstLoginBonusItems> _mstLoginBonusItems;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<services::IMenuAnalyzer> _menuAnalyzer;
    Inject<ui::IUILoading> _uiLoading;
    MissionDescriber _describer;
    RewardWindows _rewardWindows;

    Ptr<UILayoutLoginBonus> _layout;  // none without a bonus
    std::deque<UILoginBonusViewModel> _left;
    UILoginBonusViewModel _current;
    int _addPresentNum = 0;
};

// Opens the window when a bonus waits; the menu then has a badge for the presents that it has brought.
class LoginBonusOpener final : public Object, public Implements<ILoginBonusOpener> {
public:
    Task<> Open(Ptr<ui::RZUIViewController> parent, CancellationToken token) override;

private:
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<world::NotifyWorldMapInfo> _notices;
    Inject<world::WorldMapBadgeCollection> _badges;
};

}  // namespace game::screens
