#pragma once

#include <functional>
#include <variant>

#include "framework/Platform.h"
#include "platform/file/Bytes.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"
#include "platform/web/Headers.h"
#include "platform/web/WebForm.h"

namespace game::net {

ENUM(HTTPMethods, Get, Post, Put, Patch, Delete, Head);

ENUM(MimeTypes, Undefined, Text, Html, Json, MsgPack, Octet);

// How one attempt to send a request stands.
ENUM(HTTPRequestStatusCodes, Initial, Processing, Success, Error, RequestError, Aborted, Timeout, Disposed);

// The statuses that a server may answer with. Three are the game's own: no answer within the time, "ask
// again", and a refusal that the body explains.
ENUM(HTTPStatusCodes, ConnectionTimeout = 0, Continue = 100, SwitchingProtocols = 101, Processing = 102,
     OK = 200, Created = 201, Accepted = 202, NonAuthoritativeInformation = 203, NoContent = 204,
     ResetContent = 205, PartialContent = 206, MultiStatus = 207, AlreadyReported = 208, ImUsed = 226,
     RetryableError = 298, ApplicationError = 299, MultipleChoices = 300, MovedPermanently = 301, Found = 302,
     SeeOther = 303, NotModified = 304, UseProxy = 305, SwitchProxy = 306, TemporaryRedirect = 307,
     PermanentRedirect = 308, BadRequest = 400, Unauthorized = 401, PaymentRequired = 402, Forbidden = 403,
     NotFound = 404, MethodNotAllowed = 405, NotAcceptable = 406, ProxyAuthenticationRequired = 407,
     RequestTimeout = 408, Conflict = 409, Gone = 410, LengthRequired = 411, PreconditionFailed = 412,
     PayloadTooLarge = 413, URITooLong = 414, UnsupportedMediaType = 415, RangeNotSatisfiable = 416,
     ExpectationFailed = 417, ImATeapot = 418, AuthenticationTimeout = 419, MisdirectedRequest = 421,
     UnprocessableEntity = 422, Locked = 423, FailedDependency = 424, UpgradeRequired = 426,
     PreconditionRequired = 428, TooManyRequests = 429, RequestHeaderFieldsTooLarge = 431,
     UnavailableForLegalReasons = 451, InternalServerError = 500, NotImplemented = 501, BadGateway = 502,
     ServiceUnavailable = 503, GatewayTimeout = 504, HTTPVersionNotSupported = 505,
     VariantAlsoNegotiates = 506, InsufficientStorage = 507, LoopDetected = 508, NotExtended = 510,
     NetworkAuthenticationRequired = 511);

struct Payload {
    MimeTypes ContentType = MimeTypes::Undefined;
    Bytes Data;
};

// What a request carries: nothing, bytes of a kind, or named fields.
using RequestContent = std::variant<std::monostate, Payload, WebForm>;

struct HTTPResponseData {
    HTTPResponseData(platform::Headers headers, int statusCode, Bytes data);

    int StatusCode;
    std::string StatusDescription;  // the status's name, or its number when it has none
    platform::Headers Headers;
    Bytes Data;

    std::string_view DataAsText() const { return TextOf(Data); }
};

struct HTTPProgressData {
    int64_t Downloaded = 0;
    int64_t Total = 0;
};
using ProgressReporter = std::function<void(const HTTPProgressData&)>;

// The body by which the server explains a refusal.
struct ServerErrorContent {
    int errorCode = 0;
    std::string message;
    std::string startAt;
    std::string endAt;
    FIELDS(ServerErrorContent, errorCode, message, startAt, endAt)
};

// The result of a request whose response body nobody wants.
struct HeadOK {
    bool operator==(const HeadOK&) const = default;
};

// The headers that every request has from here.
struct Header {
    static constexpr const char* UserAgent = "User-Agent";
    static constexpr const char* RequestId = "Unique-Request-Identifier";
    static constexpr const char* AccessToken = "Access-Token";
};

}  // namespace game::net
