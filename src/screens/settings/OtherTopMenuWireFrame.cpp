#include "screens/settings/OtherTopMenuWireFrame.h"

#include "data/records/User.h"

namespace game::screens {

Task<> OtherTopMenuWireFrame::ToGameSetting(Parent parent) {
    return PresentAndWait(parent, _screens->GameSetting());
}
Task<> OtherTopMenuWireFrame::ToLanguageSetting(Parent parent) {
    return PresentAndWait(parent, _screens->LanguageSetting());
}
Task<> OtherTopMenuWireFrame::ToLanguageConfirm(Parent parent, EnumLanguage language,
                                                std::string languageText) {
    return PresentAndWait(parent, _screens->LanguageConfirm(language, languageText));
}
Task<> OtherTopMenuWireFrame::ToOtherMenu(Parent parent) {
    return PresentAndWait(parent, _screens->Others());
}
Task<> OtherTopMenuWireFrame::ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType) {
    return _windows.ShowAndWait(parent, _screens->AgeDialog(ageLimitType), WindowPlace::Post, true);
}
Task<> OtherTopMenuWireFrame::ToAgeSetting(Parent parent) {
    return PresentAndWait(parent, _screens->AgeSetting());
}
Task<> OtherTopMenuWireFrame::ToDataLink(Parent parent) { return _worldMapWireFrame->ToDataLink(parent); }
Task<> OtherTopMenuWireFrame::ToPossessDiamond(Parent parent) {
    return PresentAndWait(parent, _screens->PossessDiamond());
}
Task<> OtherTopMenuWireFrame::ToPaidProductHistory(StoreHistories histories, Parent parent) {
    return PresentAndWait(parent, _screens->PaidProduct(std::move(histories)));
}

}  // namespace game::screens
