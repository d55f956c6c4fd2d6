#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "script/story/StoryCommand.h"

namespace game::script {

// The steps of a story, read from a text:
//   // a remark          *label            #Ann   who speaks
//   Words that are said.[l]                [command option=value flag]   :[command] is waited for
//   [if exp="${a}==1"] ... [elsif exp=...] ... [else] ... [endif]
class Scenario {
public:
    // Commands that can't be understood are reported and left out; brackets, quotes and conditions without an
    // end throw FormatException.
    explicit Scenario(std::string_view text);

    size_t Size() const { return _commands.size(); }
    const Ref<ICommand>& At(size_t index) const { return _commands[index]; }
    int IndexOf(std::string_view label) const;  // the last one of that name; -1 without one
    std::vector<StoryAsset> Assets() const;
    std::vector<std::string> Sources() const;  // other scenarios that it goes to

private:
    std::vector<Ref<ICommand>> _commands;
    std::map<std::string, int, std::less<>> _labels;
};

}  // namespace game::script
