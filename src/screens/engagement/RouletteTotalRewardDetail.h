#pragma once

#include "data/view/DetailEntries.h"
#include "screens/windows/CommonWindow.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::usecases {
class DisplayObtainInfoTranslator;
class RouletteTotalRewardDetailUseCase;
struct TotalRewardData;
}  // namespace game::usecases

namespace game::screens {

struct ICommonWireFrame;
struct UILayoutRouletteTotalRewardDetail;

// What a roulette gives for many spins, and what of it the player has already.
class RouletteTotalRewardDetailViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    void Show();
    Task<> ShowDetail(int index);

    std::vector<data::ObtainItemEntryModel> _itemList;
    Ptr<UILayoutRouletteTotalRewardDetail> _layout;
    Inject<usecases::RouletteTotalRewardDetailUseCase> _useCase;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<ICommonWireFrame> _commonWireFrame;
};

class RouletteTotalRewardDetailViewOpener final : public Object {
public:
    Task<> Open(Ptr<ui::RZUIViewController> parent);  // until it has gone

private:
    Inject<IFactory<RouletteTotalRewardDetailViewController>> _factory;
};

}  // namespace game::screens
