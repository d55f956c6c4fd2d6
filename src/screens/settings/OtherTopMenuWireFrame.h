/*
 * Gathers the ways between the settings screens in one object, so that a screen can open another
 * without including it. The view controllers are only declared here, and the .cpp brings in their
 * full types. The object keeps factories and other wire frames but no screen it has opened.
 */
#pragma once

#include <vector>

#include "framework/localization/Localization.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
// Declared without its values, which is enough to pass it on. An enum class with no type given has
// int beneath, so the full definition must agree.
enum class EnumAgeLimitType;
// Incomplete here, which will do for declaring a method that takes a vector of it. Whoever calls
// that method needs the full type.
struct UserStoreProductHistory;
}  // namespace game::data

namespace game::screens {

class AgeDialogViewController;
class AgeSettingViewController;
class GameSettingViewController;
class LanguageConfirmViewController;
class LanguageSettingViewController;
class OthersViewController;
class PaidProductViewController;
class PossessDiamondViewController;
struct IGlobalMenuWireFrame;
struct IWorldMapWireFrame;

// The ways between the screens of the other menu. Each opens its screen over the caller's and ends when that
// screen has gone.
class OtherTopMenuWireFrame final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    // OtherMenuViewController keeps pointers to several of the methods that take a Parent alone.
    // Another parameter on one of those breaks its table, even if the parameter has a default.
    Task<> ToGameSetting(Parent parent);
    Task<> ToLanguageSetting(Parent parent);
    Task<> ToLanguageConfirm(Parent parent, EnumLanguage language, std::string languageText);
    Task<> ToOtherMenu(Parent parent);
    // The caller makes the type from the age in the store info, so this is for an age already
    // stated.
    Task<> ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType);
    Task<> ToAgeSetting(Parent parent);
    Task<> ToDataLink(Parent parent);  // ends when it is shown
    Task<> ToPossessDiamond(Parent parent);
    Task<> ToLogbook(Parent parent);  // leaves the map
    Task<> ToPaidProductHistory(std::vector<data::UserStoreProductHistory> histories, Parent parent);

private:
    Inject<IFactory<GameSettingViewController>> _gameSettingFactory;
    Inject<IFactory<LanguageSettingViewController>> _languageSettingFactory;
    Inject<IFactory<LanguageConfirmViewController>> _languageConfirmFactory;
    Inject<IFactory<OthersViewController>> _othersFactory;
    Inject<IFactory<AgeDialogViewController>> _ageDialogFactory;
    Inject<IFactory<AgeSettingViewController>> _ageSettingFactory;
    Inject<IFactory<PossessDiamondViewController>> _possessDiamondFactory;
    Inject<IFactory<PaidProductViewController>> _paidProductFactory;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Windows _windows;
};

}  // namespace game::screens
