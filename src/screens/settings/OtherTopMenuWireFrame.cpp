/*
 * Opens the screens that the settings menu leads to. A way makes a new view controller with its
 * factory and returns the task of showing it, except for the data link and the logbook, which go
 * to other wire frames. Nothing is awaited in here, so it is the caller who waits.
 */
#include "screens/settings/OtherTopMenuWireFrame.h"

#include "platform/container/Factory.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/settings/AgeSetting.h"
#include "screens/settings/Diamonds.h"
#include "screens/settings/GameSetting.h"
#include "screens/settings/LanguageSetting.h"
#include "screens/settings/OtherMenu.h"

namespace game::screens {

Task<> OtherTopMenuWireFrame::ToGameSetting(Parent parent) {
    return PresentAndWait(parent, _gameSettingFactory->Create());
}
Task<> OtherTopMenuWireFrame::ToLanguageSetting(Parent parent) {
    return PresentAndWait(parent, _languageSettingFactory->Create());
}
Task<> OtherTopMenuWireFrame::ToLanguageConfirm(Parent parent, EnumLanguage language,
                                                std::string languageText) {
    // The braces fill the window's Args in the order of its fields, language first and then the
    // text.
    return PresentAndWait(parent, _languageConfirmFactory->Create({language, std::move(languageText)}));
}
Task<> OtherTopMenuWireFrame::ToOtherMenu(Parent parent) {
    return PresentAndWait(parent, _othersFactory->Create());
}
Task<> OtherTopMenuWireFrame::ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType) {
    // Goes through _windows to name its place, Post, which the screens opened with PresentAndWait
    // don't do.
    return _windows.ShowAndWait(parent, _ageDialogFactory->Create({ageLimitType}), WindowPlace::Post, true);
}
Task<> OtherTopMenuWireFrame::ToAgeSetting(Parent parent) {
    return PresentAndWait(parent, _ageSettingFactory->Create());
}
Task<> OtherTopMenuWireFrame::ToDataLink(Parent parent) { return _worldMapWireFrame->ToDataLink(parent); }
Task<> OtherTopMenuWireFrame::ToPossessDiamond(Parent parent) {
    return PresentAndWait(parent, _possessDiamondFactory->Create());
}
// ToHistory takes no parent, so it is dropped. The parameter stays because the menu's table needs
// the same signature for each way.
Task<> OtherTopMenuWireFrame::ToLogbook(Parent) { return _globalMenuWireFrame->ToHistory(); }
Task<> OtherTopMenuWireFrame::ToPaidProductHistory(std::vector<data::UserStoreProductHistory> histories,
                                                   Parent parent) {
    // The list is this call's own copy, so it can be moved into the window.
    return PresentAndWait(parent, _paidProductFactory->Create({std::move(histories)}));
}

}  // namespace game::screens
