#pragma once

#include "data/records/User.h"
#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class UserStoreInfoStore;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class AgeConfirmUseCase;
}

// How old the player is decides how much money he may spend in a month.
namespace game::screens {

class AgeConfirmViewController;

// Lists the ages and their limits; a chosen one is confirmed before it counts.
class AgeSettingViewController final : public CommonWindow {
public:
    std::function<void()> OnClickBackButton;  // not after a choice

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Choose(data::EnumAgeLimitType age);
    Task<> OnBack();

    Inject<IFactory<AgeConfirmViewController>> _ageConfirmFactory;
    Windows _windows;
};

class AgeConfirmViewController final : public CommonWindow {
public:
    struct Args {
        data::EnumAgeLimitType LimitType{};
    };
    explicit AgeConfirmViewController(Args args) : _args(args) {}

    bool IsConfirmed = false;  // the server knows the age

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnOk(Ptr<SceneObject> layout);

    const Args _args;
    Inject<usecases::AgeConfirmUseCase> _useCase;
    Inject<data::UserStoreInfoStore> _userStoreInfo;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

// What the player has stated.
class AgeDialogViewController final : public CommonWindow {
public:
    struct Args {
        data::EnumAgeLimitType AgeLimitType{};
    };
    explicit AgeDialogViewController(Args args) : _args(args) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
