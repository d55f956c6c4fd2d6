/*
 * Shows the outcome of a quick dig in a window that gets its data through Args at construction,
 * starts the reveal from ViewDidLoad and gives up its tap area in ViewDidUnload.
 */
#pragma once

#include "data/records/DungeonPlay.h"
#include "data/view/UIPlacementIconModel.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class ExplorerGetEffectModel;
}
namespace game::ui {
struct IGetStartStampIconEffectProvider;
}
namespace game::usecases {
class DetailEntryModelCreator;
class DisplayObtainInfoTranslator;
}  // namespace game::usecases

namespace game::screens {

class UILayoutQuickDigResult;
struct ICommonWireFrame;
struct ICopyableTapArea;
struct INewGetDiscoveryPlayer;

// What a quick dig has brought, one find after the other. A tap anywhere hurries.
class QuickDigResultViewController final : public CommonWindow {
public:
    struct Args {
        int CoinAmount = 0;
        std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
        // Must not be null, since Celebrate dereferences it without a test.
        std::shared_ptr<data::ExplorerGetEffectModel> EffectModel;  // what is still to be celebrated
    };
    explicit QuickDigResultViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    using Model = data::UIPlacementIconModel;
    std::vector<Model> Rewards() const;
    Task<> ShowQuickDigResult();
    Task<> Celebrate(Model reward, CancellationToken token);  // if it is new, or has risen
    Task<> Discover(Model reward, CancellationToken token);
    Task<> ShowDetail(Model reward);
    void CreateSkipTapArea();

    // The const covers the pointer to the effect model but not the model itself, which Celebrate
    // still changes through MarkAsRead.
    const Args _args;
    Inject<usecases::DisplayObtainInfoTranslator> _translator;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<INewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
    Inject<ui::IGetStartStampIconEffectProvider> _starEffects;
    Inject<ICopyableTapArea> _tapArea;
    // Empty until ViewDidLoad has created it. The reveal and the callbacks use it untested, so
    // they may start only after that.
    Ptr<UILayoutQuickDigResult> _layout;
};

}  // namespace game::screens
