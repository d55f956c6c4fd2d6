#pragma once

#include "remote/home/PresentRemoteLogic.h"
#include "usecases/common/Grants.h"

namespace game::data {
class MstConst;
class UserPresentGroups;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::usecases {

// The present box, page by page.
class PresentUseCase final : public Object {
public:
    using Presents = std::vector<data::UserPresent>;
    struct Received {
        remote::PresentReceivePostDefaultModel Response;
        data::ExplorerGetEffectModel EffectModel;
    };

    bool IsLast() const { return _isLast; }
    Presents All() const;  // that have come so far

    // The box from its beginning. Whoever has seen as much of it already keeps his pages, but for what has
    // expired.
    Task<> RequestFirstPresentList(Ptr<remote::IPresentListHandler> handler, CancellationToken token);
    Task<Presents> RequestNextPresentList(CancellationToken token);  // empty after the last page
    // What was received leaves the box.
    Task<Received> RequestReceivePresent(std::vector<std::string> presentIds);
    Presents RequestReceivePresentAll() const;  // as many as may be taken at once

private:
    void Turn(const remote::PresentListPostDefaultModel& page);
    void Keep(Presents left);  // the next page follows one of them: the server has forgotten the others

    Inject<data::UserPresentGroups> _userPresentGroups;
    Inject<remote::PresentRemoteLogic> _presentRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    bool _isLast = false;
    std::string _lastPresentId;
};

}  // namespace game::usecases
