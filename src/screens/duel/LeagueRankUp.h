#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventLeague;
struct EventLeague;
}  // namespace game::data

namespace game::screens {

class UILayoutLeagueRankUp;

// Tells that the player has come into another league, and goes by itself.
class LeagueRankUpViewController final : public CommonWindow {
public:
    struct Args {
        std::string BeforeEventLeagueId, AfterEventLeagueId;
    };
    explicit LeagueRankUpViewController(Args args) : _args(std::move(args)) {}

    static bool IsRankUp(const data::EventLeague& before, const data::EventLeague& after);

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Task<> Play();

    const Args _args;
    Inject<data::MstEventLeague> _mstEventLeagues;
    Ptr<UILayoutLeagueRankUp> _layout;
};

}  // namespace game::screens
