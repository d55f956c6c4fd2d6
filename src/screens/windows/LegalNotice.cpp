/*
 * Tells callers whether the legal notice applies, which depends on the locale being "ja", and
 * opens it as a web page whose title and path both come from the localized texts.
 */
#include "screens/windows/LegalNotice.h"

#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "platform/file/Path.h"
#include "screens/routing/ICommonWireFrame.h"

namespace game::screens {

bool LegalNotice::IsNeeded() { return Localization::GetCurrentLocaleCode() == "ja"; }

Task<> LegalNotice::Show(Ptr<ICommonWireFrame> commonWireFrame, Ptr<ui::RZUIViewController> parent) {
    return commonWireFrame->ToCommonWebViewWindow(
        parent, Localization::Get("gacha_web_title_specific_trade"),
        net::WebPageAddress(Localization::Get("transaction_web_url")), {.isSwitchWindow = true});
}

}  // namespace game::screens
