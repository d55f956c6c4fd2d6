/*
 * Declares the portal's controller, which stands between the shared event portal and the layout of
 * harvest festivals. The base class calls back through the overrides to leave, to refresh the
 * badge and to refresh the items; the private methods build view models from master and user data
 * and give them to the layout. _layout is shared by nearly all of them and is set only in
 * ViewDidLoad, so none that touches it may run earlier.
 */
#pragma once

#include "screens/events/EventPortalViewController.h"
#include "screens/events/HarvestFestivalPortalLayout.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstCharacters;
class MstEventHarvestFestivalItemDrop;
class MstEventHarvestFestivalSpecialCharacters;
class MstItems;
class MstMainDungeons;
class UserDungeons;
class UserItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IAppService;
}
namespace game::usecases {
class HarvestFestivalPortalUseCase;
}

namespace game::screens {

class HarvestFestivalBonusCharaWindowViewController;
class OtherPageMover;

// The portal of a harvest festival, where quests bring items of the event.
class HarvestFestivalPortalViewController final : public EventPortalViewController {
public:
    struct Args {
        std::string EventSummaryId;
        // Hands out the answer to a request that the opener has already begun; ShowFestival only
        // waits for it.
        Ref<remote::IHarvestFestivalPortalHandler> PortalHandler;
        Ref<remote::IRankingListHandler> RankingListHandler;  // none without a league
    };
    // The base class is initialised before the members, so the handler is read from args before
    // args is moved into _args. Both end up with a reference to it.
    explicit HarvestFestivalPortalViewController(Args args)
        : EventPortalViewController(args.RankingListHandler), _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    void Leave() override;
    Task<> UpdateMissionBadge(CancellationToken token) override;
    // Counts again from the player's own data, without a new request; the amounts last received
    // from the server are replaced.
    void UpdateItems() override { SetBonusItems(CreateItems()); }

private:
    using Items = std::vector<remote::HarvestFestivalEventItemModel>;

    Task<> Open();
    Task<> ChangeLayout(CancellationToken token);
    Task<> ShowFestival();
    std::vector<HarvestFestivalEventCharacterViewModel> CreateBonusCharacters() const;
    Items CreateItems() const;  // as many as the player has, as far as the game knows
    void SetBonusItems(const Items& items);
    Task<> ToBonusInfo();
    std::string GatheringEnd() const;    // empty when it is over
    std::string GatheringPlace() const;  // on the map; empty when there is none
    void Gather();

    const Args _args;
    // Used for fetching the festival again when the badge is refreshed; the first display lives on
    // the handlers in Args.
    Inject<usecases::HarvestFestivalPortalUseCase> _useCase;
    Inject<IFactory<HarvestFestivalBonusCharaWindowViewController>> _bonusWindowFactory;
    Inject<OtherPageMover> _otherPageMover{Optional};
    Inject<services::IAppService> _appService;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::MstEventHarvestFestivalItemDrop> _itemDrops;
    Inject<data::MstEventHarvestFestivalSpecialCharacters> _specialCharacters;
    Inject<data::UserItems> _userItems;
    Inject<data::UserDungeons> _userDungeons;
    // Null until ViewDidLoad has created it, which throws if that fails.
    Ptr<UILayoutHarvestFestivalPortal> _layout;
};

}  // namespace game::screens
