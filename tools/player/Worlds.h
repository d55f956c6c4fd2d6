#pragma once

#include <functional>
#include <optional>

#include "tests/play/Visit.h"

namespace server {
struct Player;
}

// Players who have come some way already, each on a machine of his own.
class Worlds : public game::play::Visit {
protected:
    Worlds();

    // Before the program starts. Any number goes: they come again and again.
    void ChooseWorld(int number, const std::string& language);
    const char* WorldName() const;
    void SailThere();  // from the start of the program to its title

private:
    void ChangePlayer(const std::function<void(server::Player&)>& change);

    int _world = 0, _machines = 0;
    std::optional<test::Environment> _machine;
};
