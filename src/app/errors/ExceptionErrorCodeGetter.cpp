/*
 * Finds the short code for a failure. CodeOf for exceptions first asks NumberOf, which goes by
 * type: the table, then the server's status, then the general network case. Only when no type fits
 * does CodeInMessages search the texts, outermost first, and 2000 remains when they tell nothing
 * either. API result types have a small range of their own.
 */
#include "app/errors/ExceptionErrorCodeGetter.h"

#include <any>
#include <functional>
#include <optional>
#include <stdexcept>
#include <system_error>

#include "app/errors/FailureKind.h"
#include "assets/loader/ResourceManagementResult.h"
#include "data/master/MasterDataManifest.h"
#include "data/user/UserHolders.h"
#include "net/api/ServerErrors.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/Authenticator.h"
#include "net/http/HttpErrors.h"
#include "platform/content/ContentErrors.h"
#include "platform/text/Format.h"
#include "platform/web/Uri.h"
#include "services/ads/AdvertisingErrors.h"
#include "services/analyzers/Analyzer.h"
#include "world/map/WorldMapErrors.h"

namespace game::app {

namespace {

// Pairs a type test with its code. The pointer's signature selects the IsAnyOf that takes an
// exception reference, not the one for an exception_ptr.
struct CodeOfType {
    bool (*isOne)(const std::exception& failure);
    int code;
};

// The first type that fits counts, so the special ones stand before the general ones.
constexpr CodeOfType c_codes[] = {
    {&IsAnyOf<net::ServerResponseParseException>, 2001},
    {&IsAnyOf<NullReferenceException, std::bad_function_call, std::bad_optional_access>, 2002},
    {&IsAnyOf<ArgumentNullException>, 2003},
    {&IsAnyOf<ArgumentOutOfRangeException>, 2004},
    {&IsAnyOf<ArgumentException, std::invalid_argument, std::length_error, std::domain_error>, 2005},
    {&IsAnyOf<IndexOutOfRangeException, std::out_of_range>, 2006},
    {&IsAnyOf<UriFormatException>, 2007},
    {&IsAnyOf<FormatException>, 2008},
    {&IsAnyOf<ObjectDisposedException>, 2009},
    {&IsAnyOf<InvalidOperationException, std::logic_error>, 2010},
    {&IsAnyOf<FileNotFoundException>, 2011},
    {&IsAnyOf<DivideByZeroException>, 2012},
    {&IsAnyOf<InvalidAssetKeyException>, 2013},
    {&IsAnyOf<net::AuthenticatorException>, 2014},
    {&IsAnyOf<OverflowException, std::overflow_error>, 2015},
    {&IsAnyOf<KeyNotFoundException>, 2016},
    {&IsAnyOf<PathTooLongException>, 2017},
    {&IsAnyOf<NotSupportedException>, 2018},
    {&IsAnyOf<TimeoutException>, 2020},
    {&IsAnyOf<NotImplementedException>, 2021},
    {&IsAnyOf<DriveNotFoundException>, 2022},
    {&IsAnyOf<DirectoryNotFoundException>, 2023},
    {&IsAnyOf<UnknownProviderException>, 2024},
    {&IsAnyOf<DamagedContentException>, 2025},
    {&IsAnyOf<assets::CustomAssetBundleNetworkException>, 2027},
    {&IsAnyOf<IOException, std::system_error>, 2028},
    {&IsAnyOf<MissingReferenceException>, 2029},
    {&IsAnyOf<services::AnalyticsException>, 2030},
    {&IsAnyOf<world::ShipResourceNotFoundException>, 2031},
    {&IsAnyOf<data::GachaTransitionInvalidTutorialProgressException>, 2032},
    {&IsAnyOf<assets::CatalogLoadException>, 2033},
    {&IsAnyOf<services::InAppAdvertisingInitializeException>, 2034},
    {&IsAnyOf<services::AdvertisingShowException>, 2035},
    {&IsAnyOf<services::GdprCommunicationException>, 2036},
    {&IsAnyOf<data::MasterDataNotFoundException>, 2037},
    {&IsAnyOf<net::InternalServerErrorException>, 500},
    {&IsAnyOf<net::InternetNotReachableException>, 1001},
    {&IsAnyOf<net::NetworkTimeoutException>, 1002},
    {&IsAnyOf<SocketException>, 1003},
    {&IsAnyOf<net::HTTP1HandlerException>, 1004},
};

// Pads to four digits: 500 becomes "C0500" and 2001 becomes "C2001".
std::string Shown(int code) { return Format("C{0:D4}", code); }

// Empty means that the type says nothing, which tells CodeOf to look into the messages.
std::optional<int> NumberOf(const std::exception& failure) {
    // The order of the rows matters: std::out_of_range is also a std::logic_error, but gets 2006
    // because its row stands before the one for 2010. A new row for a derived type must go above
    // its base.
    for (const auto& [isOne, code] : c_codes) {
        if (isOne(failure)) return code;
    }
    // Server errors without a row show their status, so 404 becomes "C0404".
    if (const auto* refusal = dynamic_cast<const net::ServerErrorException*>(&failure))
        return refusal->StatusCode();
    // Asked after the table, so network failures with a row keep their more exact code.
    if (IsAnyOf<net::NetworkException>(failure)) return 1005;
    return std::nullopt;
}

// The text for an invalid bundle path is tried first. Otherwise a negative result counts as no
// code found and becomes 2000.
int CodeInMessage(const std::string& message) {
    if (message.find(assets::c_invalidBundlePathText) != std::string::npos) return 4001;
    const int code = net::WebRequestExceptionHandler::GetErrorCode(message);
    return code < 0 ? ExceptionErrorCodeGetter::ClientDefaultErrorCode : code;
}

// From the messages of the failure and of those inside it.
int CodeInMessages(const std::exception& outermost) {
    constexpr int otherwise = ExceptionErrorCodeGetter::ClientDefaultErrorCode;
    const int code = CodeInMessage(outermost.what());
    const auto* ours = dynamic_cast<const Exception*>(&outermost);
    // 2000 stands for nothing found, so the search goes one level deeper. It ends at the first
    // message with another code, or where there is no inner failure.
    if (code != otherwise || !ours || !ours->Inner()) return code;
    try {
        std::rethrow_exception(ours->Inner());
    } catch (const std::exception& inner) {
        // Only the message of the inner failure counts, not its type: an inner TimeoutException
        // doesn't give 2020 by itself.
        return CodeInMessages(inner);
    } catch (...) {
        return otherwise;
    }
}

}  // namespace

std::string ExceptionErrorCodeGetter::CodeOf(net::APIErrorResultType type) {
    switch (type) {
        case net::APIErrorResultType::Timeout:
            return Shown(3002);
        case net::APIErrorResultType::NetworkUnreachable:
            return Shown(3001);
        // Every type but the two above shows C3000, including ones added later.
        default:
            return Shown(3000);
    }
}

std::string ExceptionErrorCodeGetter::CodeOf(const std::exception_ptr& exception) {
    // Rethrowing a null pointer is undefined, so it gets the default code first.
    if (!exception) return Shown(ClientDefaultErrorCode);
    try {
        std::rethrow_exception(exception);
    } catch (const services::InAppAdvertisingLoadException& failure) {
        // Handlers are tried in order, so this one must stand before the general one. The number
        // follows "C5" without padding: 3 gives "C53" and 12 gives "C512".
        return "C5" + std::to_string(failure.ErrorCode());
    } catch (const std::exception& failure) {
        const auto code = NumberOf(failure);
        return Shown(code ? *code : CodeInMessages(failure));
    } catch (...) {
        // Reached by thrown values that aren't a std::exception, which have neither a known type
        // nor a message to search.
        return Shown(ClientDefaultErrorCode);
    }
}

}  // namespace game::app
