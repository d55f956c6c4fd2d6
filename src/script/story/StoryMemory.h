#pragma once

#include <map>
#include <string>
#include <string_view>

namespace game::script {

// What a story remembers by name. Everything is a text.
class StoryMemory {
public:
    std::string Get(const std::string& name) const;  // empty for one that isn't set
    void Set(const std::string& name, std::string value) { _values[name] = std::move(value); }
    void Remove(const std::string& name) { _values.erase(name); }

    std::string Replace(std::string_view text) const;  // "${name}" by its value

private:
    std::map<std::string, std::string> _values;
};

// One comparison, which gives "True" or "False", or one sum of numbers; anything else is its own value.
// Throws FormatException where texts are compared by size.
std::string Calculate(std::string_view expression);

}  // namespace game::script
