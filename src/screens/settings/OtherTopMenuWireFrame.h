#pragma once

#include <vector>

#include "framework/localization/Localization.h"
#include "screens/routing/Windows.h"

namespace game::data {
enum class EnumAgeLimitType;
struct UserStoreProductHistory;
}  // namespace game::data

namespace game::screens {

using StoreHistories = std::vector<data::UserStoreProductHistory>;

// Makes the screens that the other menu leads to.
struct IOtherTopMenuScreens {
    using Screen = Ref<ui::RZUIViewController>;

    virtual ~IOtherTopMenuScreens() = default;
    virtual Screen GameSetting() = 0;
    virtual Screen LanguageSetting() = 0;
    virtual Screen LanguageConfirm(EnumLanguage language, const std::string& languageText) = 0;
    virtual Screen Others() = 0;
    virtual Screen AgeDialog(data::EnumAgeLimitType ageLimitType) = 0;
    virtual Screen AgeSetting() = 0;
    virtual Screen PossessDiamond() = 0;
    virtual Screen PaidProduct(StoreHistories histories) = 0;
};

// Leads to the screens where a player's device is linked.
struct IDataLinkRoute {
    virtual ~IDataLinkRoute() = default;
    virtual Task<> ToDataLink(Ptr<ui::RZUIViewController> parent) = 0;
};

// The ways between the screens of the other menu. Each opens its screen over the caller's and ends when that
// screen has gone.
struct IOtherTopMenuWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IOtherTopMenuWireFrame() = default;
    virtual Task<> ToGameSetting(Parent parent) = 0;
    virtual Task<> ToLanguageSetting(Parent parent) = 0;
    virtual Task<> ToLanguageConfirm(Parent parent, EnumLanguage language, std::string languageText) = 0;
    virtual Task<> ToOtherMenu(Parent parent) = 0;
    virtual Task<> ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType) = 0;
    virtual Task<> ToAgeSetting(Parent parent) = 0;
    virtual Task<> ToDataLink(Parent parent) = 0;
    virtual Task<> ToPossessDiamond(Parent parent) = 0;
    virtual Task<> ToPaidProductHistory(StoreHistories histories, Parent parent) = 0;
};

class OtherTopMenuWireFrame final : public Object, public Implements<IOtherTopMenuWireFrame> {
public:
    Task<> ToGameSetting(Parent parent) override;
    Task<> ToLanguageSetting(Parent parent) override;
    Task<> ToLanguageConfirm(Parent parent, EnumLanguage language, std::string languageText) override;
    Task<> ToOtherMenu(Parent parent) override;
    Task<> ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType) override;
    Task<> ToAgeSetting(Parent parent) override;
    Task<> ToDataLink(Parent parent) override;
    Task<> ToPossessDiamond(Parent parent) override;
    Task<> ToPaidProductHistory(StoreHistories histories, Parent parent) override;

private:
    Inject<IOtherTopMenuScreens> _screens;
    Inject<IDataLinkRoute> _worldMapWireFrame;
    Windows _windows;
};

}  // namespace game::screens
