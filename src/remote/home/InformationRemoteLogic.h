#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/home/NoticeModels.h"

namespace game::remote {

class InformationRequester;

// The news, from a host of their own. A time asks for the news as they are at that time.
class InformationRemoteLogic : public Object {
public:
    virtual Task<InformationListGetDefaultModel> InformationListGet(
        CancellationToken token, std::optional<DateTimeOffset> currentTime = {});
    // From the title no dialog tells of a missing network.
    virtual Task<InformationLastUpdateGetDefaultModel> InformationLastUpdateGet(
        CancellationToken token, std::optional<DateTimeOffset> currentTime, bool fromTitle);

private:
    Inject<InformationRequester> _informationRequester;
};

class InGameNoticeRemoteLogic : public Object {
public:
    virtual Task<InGameNoticeListGetDefaultModel> InGameNoticeListGet(CancellationToken token = {});
    virtual Task<> InGameNoticeReadPost(std::vector<std::string> postedIgnIds, CancellationToken token = {});
};

}  // namespace game::remote
