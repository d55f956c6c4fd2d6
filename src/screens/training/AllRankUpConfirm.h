#pragma once

#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/training/AllRankUpConfirmUseCase.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::screens {

struct ICommonWireFrame;

// Lists all whom the player would part with, or, afterwards, who has risen.
class AllRankUpConfirmViewController final : public CommonWindow {
public:
    struct Args {
        std::vector<std::string> UserIds;
        usecases::AllRankUpItemType ItemType{};
        bool IsResult = false;
    };
    explicit AllRankUpConfirmViewController(Args args) : _args(std::move(args)) {}

    bool IsOk = false;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OpenDetail(std::string uniqueId);
    Task<> OpenInfo();
    std::string Warning(const ui::PlacementIcons& leaving, const std::string& kind) const;

    const Args _args;
    Inject<usecases::AllRankUpConfirmUseCase> _useCase;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

class AllRankUpConfirmOpener final : public Object {
public:
    Task<bool> OpenAllRankUpConfirm(Parent parent, std::vector<std::string> userIds,
                                    usecases::AllRankUpItemType itemType);
    Task<> ShowRisen(Parent parent, std::vector<std::string> userIds, usecases::AllRankUpItemType itemType);

private:
    Inject<IFactory<AllRankUpConfirmViewController>> _factory;
    Windows _windows;
};

}  // namespace game::screens
