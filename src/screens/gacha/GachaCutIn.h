#pragma once

#include "data/view/StatusModels.h"
#include "screens/gacha/GachaModelStage.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
}

namespace game::screens {

class UILayoutGachaCutIn;

struct GachaCutInArgs {
    std::string TargetCharacterId;
    data::UIStatusModel TargetUIStatusModel;
    std::function<void()> OnFrameIn;  // now he steps onto his place; may be empty
};

// Presents whom a gacha features, and goes by itself.
class GachaCutInViewController final : public CommonWindow {
public:
    using Args = GachaCutInArgs;
    explicit GachaCutInViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;
    void ViewDidUnload() override;

private:
    const Args _args;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    std::optional<GachaModelStage> _stage;
    Ptr<UILayoutGachaCutIn> _layout;
};

}  // namespace game::screens
