/*
 * Runs a request's action and keeps its outcome in the request, and translates content types
 * between text, ContentType and MimeTypes. The translations go through MimeTypes as the middle
 * step.
 */
#include "net/api/APIRequest.h"

#include "net/http/HttpUtility.h"

namespace game::net {
namespace {

// Read in both directions, so each type and each MIME type may stand here once; the first match
// wins. Undefined is left out and comes back when nothing matches.
constexpr std::pair<ContentType, MimeTypes> c_mimeTypes[] = {
    {ContentType::HTML, MimeTypes::Html},       {ContentType::Json, MimeTypes::Json},
    {ContentType::MsgPack, MimeTypes::MsgPack}, {ContentType::Text, MimeTypes::Text},
    {ContentType::Octet, MimeTypes::Octet},
};

}  // namespace

APIRequest::APIRequest(int64_t id, APIRequestType type, std::string path, std::optional<APIPayload> payload,
                       std::optional<WebForm> param, APIRequestFlag flags,
                       Ref<IAPIResultStorage> resultStorage, platform::CancellationToken cancellationToken)
    : Id(id),
      Type(type),
      Path(std::move(path)),
      Payload(std::move(payload)),
      Param(std::move(param)),
      Flags(flags),
      ResultStorage(std::move(resultStorage)),
      CancellationToken(std::move(cancellationToken)) {}

Task<> APIRequest::CallRequest() {
    // A failed run sets _isAborted as well, so calling again returns here and the kept exception
    // survives.
    if (_isAborted) co_return;
    _exception = nullptr;
    // HasEnded stays false while this is set, even if OnAbort is called during the run. It is
    // cleared after the catch, so a failure ends the request too.
    _isCalling = true;
    try {
        co_await _requestAction();
    } catch (...) {
        _exception = std::current_exception();
        _isAborted = true;
    }
    _isCalling = false;
}

ContentType GameAPIHelper::ContentType_StringToType(std::string_view contentType) {
    const auto mimeType = MimeTypeUtility::ContentTypeToMimeType(contentType);
    for (const auto& [type, mime] : c_mimeTypes) {
        if (mime == mimeType) return type;
    }
    return ContentType::Undefined;
}

std::string GameAPIHelper::ContentType_TypeToString(ContentType type) {
    const auto mimeType = ToMimeType(type);
    return mimeType == MimeTypes::Undefined ? std::string()
                                            : MimeTypeUtility::MimeTypeToContentType(mimeType);
}

MimeTypes GameAPIHelper::ToMimeType(ContentType type) {
    for (const auto& [contentType, mime] : c_mimeTypes) {
        if (contentType == type) return mime;
    }
    return MimeTypes::Undefined;
}

}  // namespace game::net
