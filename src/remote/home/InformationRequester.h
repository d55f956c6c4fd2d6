#pragma once

#include "framework/Platform.h"
#include "net/api/APIRequest.h"
#include "net/http/ServerApi.h"
#include "platform/container/Inject.h"

namespace game::remote {

// Has a client report its failures to those who handle errors.
struct IServerApiErrorDelegation {
    virtual ~IServerApiErrorDelegation() = default;
    virtual void SetErrorDelegateToServerApi(net::ServerApi& serverApi) = 0;
};

}  // namespace game::remote
