#pragma once

#include <mutex>
#include <set>
#include <string>

#include "platform/record/Value.h"

// What the server has told the game of all that there is to meet: the parts of its answers that the client
// reads, and whoever and whatever stands in the tables. New rows and fields count by themselves.
class Meetings {
public:
    void Hear(const std::string& answer);  // on any thread
    void Print() const;

private:
    void Note(const platform::Value& value);

    mutable std::mutex _lock;
    std::set<std::string> _parts, _names;
};
