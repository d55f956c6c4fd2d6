/*
 * Builds the connection to the news host when the first request needs it and keeps it for later
 * ones. Request calls ServerApi each time, which sets the language header anew before the request
 * is made.
 */
#include "remote/home/InformationRequester.h"

#include "framework/localization/Localization.h"
#include "net/api/ApiRequestHeaders.h"
#include "net/api/ExternalHost.h"
#include "net/api/GameAPI.h"
#include "net/api/ResponseReaders.h"
#include "net/api/WebRequestErrors.h"

namespace game::remote {

net::ServerApi& InformationRequester::ServerApi() {
    if (!_serverApi) {
        _serverApi = New<net::ServerApi>();
        // The host information must be there before the first request, since it is used here
        // without a check.
        _serverApi->HostUri = net::ExternalHostHolder::ExternalHostInfo()->InformationHost->Host();
        _serverApi->RequestTimeout = 90;
        _serverApi->Logger = New<net::RZAPILogger>();
        _serverApi->HTTPRequestFactory = Ref<net::IHTTPRequestFactory>::Share(_httpRequestFactory);
        _serverApi->RequestAutoRetryProtocolFactory = New<net::RZRequestAutoRetryProtocolFactory>();
        _serverApi->DeserializerRegistry->Set(net::MimeTypes::Json, New<net::RZJsonSerializer>());
        _serverApi->ServerErrorDelegate = _serverErrorDelegate;
        _serverApi->TimeOutDelegate = _timeOutDelegate;
    }
    // Stays outside the block above, so that a language chosen after the first request reaches the
    // next one.
    const auto language =
        LocalizeUtility::GetValidFilenameSuffixFromLocaleCode(Localization::GetCurrentLocaleCode());
    _serverApi->AdditionalRequestHeaders.Set(net::ApiRequestHeaders::Language, language);
    return *_serverApi;
}

}  // namespace game::remote
