#pragma once

#include "screens/battle/ContinueOffer.h"
#include "screens/battle/DiamondDialog.h"

namespace game::data {
class MstItems;
}
namespace game::ui {
class UIButton;
class UIPartsIcon;
}  // namespace game::ui

namespace game::screens {

class InGameRetirePresenter;

struct InGameRetireViewModel {
    bool WillRemove = false;  // the dungeon, with the retreat
    std::string ItemName;     // this and the icon: empty for ordinary coins
    std::string ItemIconName;
    int64_t Coin = 0;
    int Point = 0;
    int CubeC = 0, CubeUC = 0, CubeR = 0, CubeSR = 0;
    int64_t RequiredDiamond = 0;  // below 0: what is missing
    int64_t LimitDiamond = 0;

    const char* QuestionText() const;  // a key
};

class UILayoutInGameRetireDialog final : public CancellationComponent {
public:
    void Bind(const Ptr<InGameRetirePresenter>& presenter);
    void SetupDisplayContents(const InGameRetireViewModel& viewModel);

private:
    Serialized<ui::UIButton> _retireButton{"retireButton"}, _continueButton{"continueButton"};
    Serialized<ui::UIPartsIcon> _itemIcon{"itemIcon"};
    Serialized<Label> _questionText{"questionText"};
    Serialized<Label> _itemName{"itemName"};
    Serialized<Label> _rewardCoin{"rewardCoin"}, _rewardPoint{"rewardPoint"};
    Serialized<Label> _rewardCubeC{"rewardCubeC"}, _rewardCubeUC{"rewardCubeUC"};
    Serialized<Label> _rewardCubeR{"rewardCubeR"}, _rewardCubeSR{"rewardCubeSR"};
    Serialized<DiamondButtonText> _coninueButtonText{"coninueButtonText"};
};

// Shows what the player would lose, and asks once more whether he gives up.
class InGameRetireViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        std::shared_ptr<data::UserDungeon> UserDungeon;
        Ptr<battle::InGameLogger> InGameLogger;
    };
    struct {
        bool IsRetire = false;
    } ResultInfo;  // once the screen has gone

    void Setup(const InGameRetireViewModel& viewModel) { _layout->SetupDisplayContents(viewModel); }

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<InGameRetirePresenter> _viewDelegate;
    Ptr<UILayoutInGameRetireDialog> _layout;
};

class InGameRetirePresenter final : public ContinueOfferPresenter {
public:
    InGameRetireViewModel CreateViewModel() const;

protected:
    Ptr<ui::RZUIViewController> Screen() const override { return _viewController; }
    const Dungeon& PlayedDungeon() const override { return _args->UserDungeon; }
    void ShowOffer() override { _viewController->Setup(CreateViewModel()); }
    void SetAnswer(bool isContinued) override;

private:
    Inject<InGameRetireViewController> _viewController;
    Inject<InGameRetireViewController::Args> _args;
    Inject<data::MstItems> _mstItems;
    Inject<world::IWorldMapCaptureController> _worldMapCaptureController{Optional};
};

}  // namespace game::screens
