#pragma once

#include "remote/home/PresentRemoteLogic.h"
#include "screens/missions/MissionDescriber.h"
#include "screens/missions/RewardWindows.h"
#include "screens/presents/PresentList.h"
#include "screens/windows/CommonWindow.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class PresentUseCase;
}
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class PresentDrawWarningDialogPlayer;
class PresentPresenter;

// What waits for the player. More of it comes as he scrolls.
class PresentViewController final : public Implements<CommonWindow, ui::IRZAutoLoadCollectionPager> {
public:
    struct Args {
        Ref<remote::IPresentListHandler> PresentHandler;  // the first page, on its way already
    };

    const Ptr<UILayoutPresent>& Layout() const { return _ui; }
    void Run(Task<> action) { RunBlocking(std::move(action)); }

    bool IsAutoPagerLocked() const override { return _isAutoPagerLocked; }
    void SetAutoPagerLocked(bool locked) override { _isAutoPagerLocked = locked; }
    Task<> LoadNext() override;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Leave();

    Inject<PresentPresenter> _presenter;
    Ptr<UILayoutPresent> _ui;
    bool _isAutoPagerLocked = false;
};

// What its buttons do.
class PresentPresenter final : public Object {
public:
    using Handler = Ref<remote::IPresentListHandler>;

    Task<> OnInitialize();
    Task<> OnUpdatePresentList(Handler presentHandler);
    Task<> OnNext();
    void OnCollect(const std::string& presentId);
    // In the order in which they expire, as many as may be taken at once.
    void OnCollectAll(bool isWithoutStamina);
    void OnCellIconClick(const UIPresentViewModel& present);

private:
    Task<> Collect(std::string presentId);
    Task<> CollectAll(bool isWithoutStamina);
    Task<> Receive(std::vector<std::string> presentIds);
    Task<> UpdateSoon(Handler handler, CancellationToken token);  // while the presents are looked at
    Task<> ExplainRoom();                                         // that there is none for more
    Task<> ExplainOne(std::exception_ptr refusal);
    Task<> Explain(std::exception_ptr refusal);  // other failures are passed on
    void AllowCollectAll();
    bool HasOnlyStamina() const;
    std::vector<UIPresentViewModel> ModelsOf(const std::vector<data::UserPresent>& presents) const;
    UIPresentViewModel ModelOf(const data::UserPresent& present) const;
    Handler RequestList() const;
    CancellationToken ViewToken() const;

    Inject<PresentViewController::Args> _args;
    Inject<PresentViewController> _viewController;
    Inject<PresentDrawWarningDialogPlayer> _warnings;
    MissionDescriber _describer;
    RewardWindows _rewardWindows;
    InventoryRoom _inventoryRoom;
    Inject<usecases::PresentUseCase> _useCase;
    Inject<usecases::ItemIconNameGetter> _itemNames;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
