/*
 * Decides which dialog a failure gets: its texts, its buttons and what follows the answer. The
 * public methods each serve one occasion, and ForApiException sorts by exception type through
 * ContractOf. Most texts go through Confirm, which makes a dialog with one button, and WithCode
 * adds the short code from ExceptionErrorCodeGetter. ErrorDialog later reads the finished
 * contract, so a change of action or button order here changes what a tap does there.
 */
#include "app/errors/ErrorDialogContracts.h"

#include <algorithm>
#include <cctype>

#include "app/errors/ExceptionErrorCodeGetter.h"
#include "app/errors/FailureKind.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/HttpErrors.h"
#include "net/storage/SecureFileStorage.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "services/ads/AdvertisingErrors.h"

namespace game::app {

RECORDS(MaintenanceAllMessageJson)

namespace {

using data::DialogButtonType, data::UIDialogModel;

// Leaves the contract's defaults in place: the answer returns to the title and the dialog opens as
// an error dialog. Callers that need something else change the result.
ErrorDialogContract Confirm(std::string title, std::string message, std::string_view button = "cmn_mes_yes") {
    return {{DialogButtonType::Confirm, std::move(title), std::move(message), {Localization::Get(button)}}};
}
// Before the texts are there, the player sees the code alone.
ErrorDialogContract WithCode(std::string_view message, const std::string& code) {
    const auto text = Localization::Get(message, code);
    return Confirm(Localization::Get("dlg_title_error"), text.empty() ? code : text);
}
ErrorDialogContract NetworkError(const std::string& code) {
    return WithCode("dlg_mes_network_error_back_to_title", code);
}
ErrorDialogContract CommonError(const std::string& code) {
    return WithCode("dlg_mes_error_debug_back_to_title", code);
}
// Shows the server's own number behind an S, without padding: 27 becomes "S27" and a line break.
// The C code of the exception isn't used here.
ErrorDialogContract ServerUserError(const net::DefaultApplicationErrorException& refusal) {
    return CommonError("S" + std::to_string(refusal.ErrorCode()) + "\n");
}
ErrorDialogContract Notice(std::string_view message) { return Confirm({}, Localization::Get(message)); }

// In the player's time. A time that can't be read counts as not known yet.
std::string MaintenanceEnd(const std::string& endAt) {
    // The time is converted to the local zone before it is formatted, and the format itself comes
    // from the localized texts.
    const auto end = TryParseDate(endAt, {});
    if (!end) return Localization::Get("maintenance_end_empty");
    return ToText(end->ToLocalTime(), Localization::Get("text_formatted_date_with_time"));
}

// The text is written by hand for the day, so braces that mean nothing stay as they are.
std::string WithEnd(std::string text, const std::string& end) {
    constexpr std::string_view place = "{0}";
    // Goes on behind the inserted text, so an end that itself contains the mark can't keep the
    // loop running. In "Until {0}." the mark is at 6; after inserting "5:00" the search goes on at
    // 10.
    for (size_t at = text.find(place); at != std::string::npos; at = text.find(place, at + end.size())) {
        text.replace(at, place.size(), end);
    }
    return text;
}

ErrorDialogContract MaintenanceAll(const net::MaintenanceAllErrorException& refusal) {
    try {
        // The message of this refusal is expected to be JSON. If reading it throws an Exception,
        // the player gets the plain server error with its number instead of no dialog.
        const auto notice = ReadJson<MaintenanceAllMessageJson>(refusal.Message());
        auto contract = Confirm(
            {}, WithEnd(notice.TextFor(Localization::GetCurrentLocaleCode()), MaintenanceEnd(notice.endAt)));
        contract.DialogModel.IsMessageCenter = true;
        return contract;
    } catch (const Exception& error) {
        Log::Warning("The maintenance notice can't be read: " + error.Message());
        return ServerUserError(refusal);
    }
}

// Only the end comes from the server; the sentence around it is a localized text. That differs
// from MaintenanceAll, where the server sends the whole notice.
ErrorDialogContract MaintenancePart(const net::MaintenancePartErrorException& refusal) {
    auto contract = Confirm(Localization::Get("dlg_title_maintenance"),
                            Localization::Get("dlg_part_maintenance_msg", MaintenanceEnd(refusal.EndAt())));
    contract.DialogModel.IsMessageCenter = true;
    return contract;
}

ErrorDialogContract VersionUpdate() {
    auto contract = Confirm(Localization::Get("dlg_update_version_title"),
                            Localization::Get("dlg_update_version_description"));
    contract.DialogAction = ErrorDialogAction::GoToStore;
    return contract;
}

// The special kinds stand before the general ones.
ErrorDialogContract ContractOf(const std::exception& failure, const std::string& code) {
    // Each test also accepts derived types, and the first hit returns. A type placed below one of
    // its bases would therefore never get its own dialog.
    if (IsAnyOf<net::ServerErrorException, net::InternalServerErrorException,
                net::ServerResponseParseException>(failure))
        return CommonError(code);
    if (IsAnyOf<net::ErroneousSSLCertificateException>(failure))
        return WithCode("dlg_mes_untrusted_server", code);
    // These kinds share one text, so only the code tells them apart.
    if (IsAnyOf<net::InternetNotReachableException, net::NetworkTimeoutException, net::HTTP1HandlerException,
                SocketException, net::WebRequestException, services::GdprCommunicationException,
                net::MasterNotFoundException>(failure))
        return NetworkError(code);
    if (IsAnyOf<net::ResourceReDownloadException>(failure)) {
        return Confirm(Localization::Get("dlg_title_resource_re_download"),
                       Localization::Get("dlg_mes_resource_re_download"));
    }
    // Cast instead of merely tested, because the dialog needs data from the refusal: its message
    // here, and the end or the error number in the cases below.
    if (const auto* closed = dynamic_cast<const net::MaintenanceAllErrorException*>(&failure))
        return MaintenanceAll(*closed);
    if (const auto* closed = dynamic_cast<const net::MaintenancePartErrorException*>(&failure))
        return MaintenancePart(*closed);
    if (const auto* refusal = dynamic_cast<const net::DefaultApplicationErrorException*>(&failure))
        return ServerUserError(*refusal);
    if (IsAnyOf<net::ChangeDateErrorException>(failure)) return Notice("dlg_change_date");
    if (IsAnyOf<net::RequireAppVersionUpdateException>(failure)) return VersionUpdate();
    if (IsAnyOf<net::OtherDeviceLoginErrorException>(failure)) return Notice("dlg_other_device_login");
    if (IsAnyOf<net::UserNotFoundErrorException>(failure)) return Notice("dlg_user_not_found_msg");
    // Any type without a case of its own still gets a dialog with its code.
    return CommonError(code);
}

// Recognizes a full disk in two ways: by the text of an IOException, or by a StorageException with
// any status other than Unexpected. A null pointer throws nothing and gives false.
bool IsDiskFull(const std::exception_ptr& exception) {
    try {
        if (exception) std::rethrow_exception(exception);
    } catch (const IOException& failure) {
        constexpr std::string_view mark = "disk full.";
        // Lowers only the character from the message, so the mark itself must stay in lower case.
        // "Disk full. Retry" matches, but "disk full" without the period doesn't. The cast is
        // needed because tolower is undefined for negative values.
        const auto isSame = [](char a, char b) { return std::tolower(static_cast<unsigned char>(a)) == b; };
        return !std::ranges::search(failure.Message(), mark, isSame).empty();
    } catch (const net::StorageException& failure) {  // of a local record
        return failure.StatusCode() != net::StorageStatusCodes::Unexpected;
    } catch (...) {
    }
    return false;
}

}  // namespace

// Codes are compared exactly, so "zh-Hant" would get the English text, as does any code not
// listed. The result refers into the record and is valid only as long as the record lives.
const std::string& MaintenanceAllMessageJson::TextFor(std::string_view localeCode) const {
    if (localeCode == "ja") return text_jp;
    if (localeCode == "zh-hant") return text_zh;
    if (localeCode == "ko") return text_ko;
    if (localeCode == "fr") return text_fr;
    if (localeCode == "th") return text_th;
    return text_en;
}

ErrorDialogContract ErrorDialogContractCreator::ForApiError(net::APIErrorResultType type) {
    const auto code = ExceptionErrorCodeGetter::CodeOf(type);
    // Only UserError gets the common text; the other types are told as network errors. A Timeout,
    // for example, shows the network text with C3002.
    auto contract = type == net::APIErrorResultType::UserError ? CommonError(code) : NetworkError(code);
    contract.IsErrorDialog = false;
    return contract;
}

ErrorDialogContract ErrorDialogContractCreator::ForApiException(const std::exception_ptr& exception) {
    // Prefers the more specific failure, if there is one. The code and the dialog must both come
    // from the same exception, or the player would read a code that doesn't fit the text.
    const auto mapped = net::WebRequestExceptionHandler::MapSpecificException(exception);
    const auto& told = mapped ? mapped : exception;
    const auto code = ExceptionErrorCodeGetter::CodeOf(told);
    // Must come before the rethrow, since rethrowing a null pointer is undefined. The code is then
    // C2000.
    if (!told) return CommonError(code);
    try {
        std::rethrow_exception(told);
    } catch (const std::exception& failure) {
        // What ContractOf throws isn't caught by the handler below, as that belongs to the same
        // try. It reaches the caller.
        return ContractOf(failure, code);
    } catch (...) {
        return CommonError(code);
    }
}

// Yes must stay first, because index 0 means retry. No must stay last, because a dialog that goes
// without an answer counts as its last button.
ErrorDialogContract ErrorDialogContractCreator::ForDownload() {
    return {{DialogButtonType::YesNo,
             Localization::Get("dlg_title_master_download_retry"),
             Localization::Get("dlg_mes_master_download_retry"),
             {Localization::Get("cmn_mes_yes"), Localization::Get("cmn_mes_no")}},
            ErrorDialogAction::RetryOrAbort,
            false};
}

// The same order rule as in ForDownload: the second button gives up, and so does a dialog that
// vanishes unanswered.
ErrorDialogContract ErrorDialogContractCreator::ForUnanswered() {
    return {{DialogButtonType::YesNo,
             Localization::Get("dlg_title_unanswered"),
             Localization::Get("dlg_mes_unanswered"),
             {Localization::Get("cmn_mes_yes"), Localization::Get("cmn_mes_retire")}},
            ErrorDialogAction::RetryOrAbort,
            false};
}

// Checks for a full disk first, because that has a text that names the cause. Everything else gets
// the common text with its code, without the mapping that ForApiException does. Both return to the
// title.
ErrorDialogContract ErrorDialogContractCreator::ForUnhandled(const std::exception_ptr& exception) {
    if (IsDiskFull(exception)) {
        auto contract =
            Confirm(Localization::Get("dlg_title_master_download_device_storage_full"),
                    Localization::Get("dlg_mes_master_download_device_storage_full"), "cmn_mes_close");
        contract.IsErrorDialog = false;
        return contract;
    }
    return CommonError(ExceptionErrorCodeGetter::CodeOf(exception));
}

}  // namespace game::app
