#pragma once

#include "net/api/APIRequest.h"

// How the request manager speaks with those who decide on errors, and with those who set headers.
namespace game::net {

ENUM(APIErrorResultType, Timeout, NetworkUnreachable, UserError);
ENUM(APIErrorOperation, Abort, Retry);
ENUM(MasterDataErrorOperation, Abort, Retry);

// Shows the dialog of an error and gives the player's answer.
struct IAPIErrorEvent {
    virtual ~IAPIErrorEvent() = default;
    virtual Task<APIErrorOperation> OnEnterAPIError(APIErrorResultType type, Ptr<APIRequest> request) = 0;
    virtual Task<APIErrorOperation> OnEnterAPIException(std::exception_ptr exception) = 0;
};

struct IMasterDataErrorEvent {
    virtual ~IMasterDataErrorEvent() = default;
    virtual Task<MasterDataErrorOperation> OnEnterMasterDataNetworkError(std::exception_ptr exception) = 0;
};

// Told of successes; asked for a decision on errors, which is made once for all that come meanwhile.
struct IAPIResultEvent {
    virtual ~IAPIResultEvent() = default;
    virtual Task<> OnAPISucceeded(Ptr<APIRequest> request) = 0;
    virtual Task<APIErrorOperation> OnAPIError(APIErrorResultType type, Ptr<APIRequest> request) = 0;
    virtual Task<APIErrorOperation> OnAPIException(std::exception_ptr exception) = 0;
};

struct IMasterDataResultEvent {
    virtual ~IMasterDataResultEvent() = default;
    virtual Task<MasterDataErrorOperation> OnMasterDataNetworkError(std::exception_ptr exception) = 0;
};

struct IApiHeaderSetter {
    virtual ~IApiHeaderSetter() = default;
    virtual void SetAdditionalRequestHeader(const std::string& key, const std::string& value) = 0;
    virtual void SetAdditionalRequestHeaders(const platform::Headers& headers) = 0;
};

// Headers that are asked for anew before each request.
struct IApiHeaderGetter {
    virtual ~IApiHeaderGetter() = default;
    virtual std::vector<std::string> AddKeySet() const = 0;
    virtual platform::Headers GetAdditionalRequestHeaders() = 0;
};

}  // namespace game::net
