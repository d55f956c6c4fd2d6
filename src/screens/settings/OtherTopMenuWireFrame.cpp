#include "screens/settings/OtherTopMenuWireFrame.h"

#include "data/records/User.h"
#include "platform/task/CompletionSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::screens {

Task<> OtherTopMenuWireFrame::Open(Parent parent, Ref<ui::RZUIViewController> screen) {
    co_await parent->PresentModally(screen);
    const CompletionSource<> gone;
    screen->OnUnLoad([gone] { gone.TrySetResult(); });
    co_await gone.Task();
}

Task<> OtherTopMenuWireFrame::ToGameSetting(Parent parent) { return Open(parent, _screens->GameSetting()); }
Task<> OtherTopMenuWireFrame::ToLanguageSetting(Parent parent) {
    return Open(parent, _screens->LanguageSetting());
}
Task<> OtherTopMenuWireFrame::ToLanguageConfirm(Parent parent, EnumLanguage language,
                                                std::string languageText) {
    return Open(parent, _screens->LanguageConfirm(language, languageText));
}
Task<> OtherTopMenuWireFrame::ToOtherMenu(Parent parent) { return Open(parent, _screens->Others()); }
Task<> OtherTopMenuWireFrame::ToAgeDialog(Parent parent, data::EnumAgeLimitType ageLimitType) {
    const auto dialog = _screens->AgeDialog(ageLimitType);
    dialog->PresentationDelegate =
        New<ui::RZPostModalPresentationDelegate>(_uiBlur, _uiLayerRoot, _topBgPresenter, true);
    return Open(parent, dialog);
}
Task<> OtherTopMenuWireFrame::ToAgeSetting(Parent parent) { return Open(parent, _screens->AgeSetting()); }
Task<> OtherTopMenuWireFrame::ToDataLink(Parent parent) { return _worldMapWireFrame->ToDataLink(parent); }
Task<> OtherTopMenuWireFrame::ToPossessDiamond(Parent parent) {
    return Open(parent, _screens->PossessDiamond());
}
Task<> OtherTopMenuWireFrame::ToPaidProductHistory(StoreHistories histories, Parent parent) {
    return Open(parent, _screens->PaidProduct(std::move(histories)));
}

}  // namespace game::screens
