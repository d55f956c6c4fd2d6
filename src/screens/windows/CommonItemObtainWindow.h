#pragma once

#include <memory>

#include "data/view/DetailEntries.h"
#include "screens/windows/CommonWindow.h"
#include "ui/widgets/UICmnItemList.h"

namespace game::data {
class ExplorerGetEffectModel;
}
namespace game::ui {
struct IGetStartStampIconEffectProvider;
}

namespace game::screens {

class UILayoutGetDialog;
struct ICommonWireFrame;
struct INewGetDiscoveryPlayer;
struct IStatusDetailPlayer;

// Lists what the player got. Whatever is new to him, or has risen, is celebrated on the way.
class CommonItemObtainWindowViewController final : public CommonWindow {
public:
    struct Args {
        std::vector<data::ObtainItemEntryModel> ItemList;
        std::shared_ptr<data::ExplorerGetEffectModel> EffectModel;  // what has yet to be celebrated
        bool IsOverCapacity = false;
        bool IsOutOfTime = false;
        std::string TitleName;  // empty: the usual one
    };
    explicit CommonItemObtainWindowViewController(Args args) : _args(std::move(args)) {}

    bool IsSequenceCompleted() const { return _isSequenceCompleted; }

protected:
    Task<> ViewDidLoad() override;

private:
    using Row = ui::UICmnItemList::Row;

    Row ToRow(const data::ObtainItemEntryModel& entry) const;
    Task<> PlaySequence();
    Task<> OnNotifyStopItem(Row row);
    Task<> ShowDetail(int index);
    Task<> Back();

    const Args _args;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IStatusDetailPlayer> _statusDetailPlayer{Optional};
    Inject<INewGetDiscoveryPlayer> _newGetDiscoveryPlayer{Optional};
    Inject<ui::IGetStartStampIconEffectProvider> _getStartStampIconEffectProvider{Optional};
    Ptr<UILayoutGetDialog> _dialog;
    std::vector<Row> _rows;  // of the entries, in their order
    bool _isSequenceCompleted = false;
};

}  // namespace game::screens
