/*
 * Declares the window that tells who helps in one harvest festival. The event is fixed at
 * construction through Args, while the tables and the clock come by injection and not from the
 * caller.
 */
#pragma once

#include "screens/windows/CommonWindow.h"
#include "ui/common/VignetteSortFilter.h"

namespace game::data {
class MstCharacters;
class MstEventHarvestFestivalItemDrop;
class MstEventHarvestFestivalSpecialCharacters;
class MstItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

class UILayoutHarvestFestivalBonusCharaWindow;

// Who finds more of a harvest festival's items, and how many more.
class HarvestFestivalBonusCharaWindowViewController final : public CommonWindow {
public:
    struct Args {
        // All the caller has to hand over; the festival's portal passes the id of its own event
        // when the bonus info is tapped.
        std::string EventSummaryId;
    };
    explicit HarvestFestivalBonusCharaWindowViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    ui::PlacementIcons CreateIcons(const std::string& eventItemIconName) const;

    const Args _args;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstEventHarvestFestivalSpecialCharacters> _specialCharacters;
    Inject<data::MstEventHarvestFestivalItemDrop> _itemDrops;
    Inject<data::MstItems> _mstItems;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
