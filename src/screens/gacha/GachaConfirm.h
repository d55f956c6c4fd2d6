/*
 * Declares the question before a draw and the arguments that describe it. The opener hands over a
 * GachaConfirmArgs, waits for the window to close and reads the public answer; everything shown
 * and checked in between comes from those arguments.
 */
#pragma once

#include "screens/gacha/GachaTopViewModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
class MstItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

class GachaConfirmPresenter_TutorialFreeGacha;
class GachaDrawWarningDialogPlayer;
class UILayoutGachaConfirm;
struct ICommonWireFrame;
struct IGachaWireFrame;
struct IGlobalMenuWireFrame;

struct GachaConfirmArgs {
    std::string Name;
    DateTimeOffset EndAt;
    std::string CostId;
    // Decides how the cost is named, which warnings appear and where a shortage leads.
    data::EnumGachaCostType CostType{};
    int CostNum = 0;
    int DrawCount = 0;
    GachaConsumeDiffArgs GachaConsumeDiff;
    std::optional<std::vector<std::string>> SelectableCharaIds;  // whom the player has chosen; none can't be
};

// Asks whether to draw, and tells what that takes from the player.
class GachaConfirmViewController final : public CommonWindow {
public:
    using Args = GachaConfirmArgs;
    explicit GachaConfirmViewController(Args args) : _args(std::move(args)) {}

    bool IsDoDraw = false;  // the answer; never for a draw that can't be made

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    // Describe fills this by position, and the members share one type, so a changed order would
    // swap the texts without a compile error.
    struct Texts {
        std::string Description, Warning, NextButton;
    };
    void Setup();
    Texts Describe() const;
    std::string GetEndAtText() const;
    std::string GetItemName() const;
    Task<> OnNext();
    Task<> PlayTutorial();

    // Const, so the texts made in Setup and the checks in OnNext work from the same values.
    const Args _args;
    Inject<GachaDrawWarningDialogPlayer> _gachaDrawWarningDialogPlayer;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<IGachaWireFrame> _gachaWireFrame;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstConst> _mstConst;
    // Null when nothing is bound; ViewDidAppear tests it before playing.
    Inject<GachaConfirmPresenter_TutorialFreeGacha> _tutorial{Optional};
    Ptr<UILayoutGachaConfirm> _layout;
};

}  // namespace game::screens
