#pragma once

#include "data/view/DetailEntries.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ISystemSePlayer;
}
namespace game::usecases {
class ItemLimitCountGetter;
}

namespace game::screens {

// One item: what it is, and how many the player has.
class CommonItemDetailWindowViewController final : public CommonWindow {
public:
    struct Args {
        std::shared_ptr<data::ItemDetailEntryModel> Item;
    };
    explicit CommonItemDetailWindowViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    int64_t Count() const;
    Task<> Back();

    const Args _args;
    Inject<usecases::ItemLimitCountGetter> _itemLimitCountGetter;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::screens
