#pragma once

#include <exception>

#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace game::app {

// The game as a program: frames run between its construction and its end. Everything that it made ends with
// it.
class GameProgram {
public:
    GameProgram();  // throws when the settings lack something
    GameProgram(const GameProgram&) = delete;
    ~GameProgram();

    // What kept the game from starting; none while it runs.
    static const std::exception_ptr& Failure() { return s_failure; }
    static void Fail(std::exception_ptr failure);  // prints it and asks the program to end

private:
    static std::exception_ptr s_failure;
    platform::Ptr<platform::SceneObject> _project;  // holds what lasts through restarts
};

}  // namespace game::app
