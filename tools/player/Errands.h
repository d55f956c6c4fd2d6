#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/play/WorldMapVisit.h"

// What a player does on the map, and on the screens that it leads to. Each step is a tap, unless it says
// otherwise:
//   "Shop"                  by a name or what is read there
//   "Ship Bread > Buy"      what stands beside the other
//   "Name = Ada"            types
//   "?OK"                   only if it comes soon
//   "(back)" and others     what Errands::Do knows; some with a thing after them
struct Errand {
    const char* name;
    std::vector<std::string> steps;
    void (*change)(server::Player&) = nullptr;  // what is unlike the usual player
};
const std::vector<Errand>& AllErrands();
std::vector<Errand> ErrandsAndMoments();  // and what nobody does for the server's sake, but worth a look

// Those with these names, or all; a name that nobody has is refused.
std::vector<Errand> Named(const std::string& names, std::vector<Errand> errands);

// Says how each ended. False when one didn't get to its end.
bool RunEach(const std::vector<Errand>& errands, const std::function<std::string(const Errand&)>& run);

// A player who has come as far as the second water and can pay for everything. He knows when the game tells
// him of a failure, and goes no further then.
class Errands : public game::play::WorldMapVisit {
protected:
    Errands();

    void Prepare();                         // from the start of the program to its title
    server::Player Remembered() const;      // by the server
    bool SailFromTitle(bool isNew);         // to the map, with all as it was at first when he is new
    bool BeginAnew(const Errand& errand);   // from anywhere
    bool GoHome();                          // closes whatever lies over the map
    bool IsTold() const;                    // of a failure, with a way back to the title
    std::string AnswerFailure();            // its code
    std::string Run(const Errand& errand);  // "done", "told", or the step where he is stuck
    bool Comes(const std::function<bool()>& happens, float seconds);
    static std::string Texts();  // all that can be read

    int _starts = 0;                                       // that have led back to the title
    float _patience = 30;                                  // for the next thing to tap, in the game's seconds
    std::function<void(std::function<void()>)> _afterTap;  // gets the tap, to do it again

private:
    server::Player WellProvided(server::Player player) const;
    bool IsHome() const;
    bool AnswerQuestion();
    bool Take(const std::string& step);
    bool Do(const std::string& deed, const std::string& thing);
    bool Tap(const std::string& neighbour, const std::string& name, const std::string& text, float patience);
    bool Touch(const game::Vector3& place);
    bool StartAgain();
    bool SearchSea();
    bool MeetLurker(bool wanders);
    bool MeetCaptain(const std::string& captain, bool hasGift);
    bool ReachMap();
    bool Wish();
    bool Lift(const std::string& thing);
    bool EndBattle(bool isWon);
    bool AwaitVictory(const std::string& button);
    bool AwaitMeeting(const std::string& button);
    bool TapIcon();
    bool PlaceOnGround(const std::string& companion);

    std::string _id, _usualPlayer;
    std::string _start;  // of this errand
    int _placed = 0;
};
