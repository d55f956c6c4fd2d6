/*
 * Cuts a declaration at the commas outside parentheses and keeps the first word of each piece, as
 * a view into the given text.
 */
#include "platform/record/Names.h"

namespace platform {

std::vector<std::string_view> SplitNames(std::string_view declaration) {
    std::vector<std::string_view> names;
    int depth = 0;
    size_t start = 0;
    for (size_t i = 0; i <= declaration.size(); ++i) {
        // A comma is made up past the end, so that the last name is taken too.
        const char c = i < declaration.size() ? declaration[i] : ',';
        if (c == '(') ++depth;
        if (c == ')') --depth;
        if (c != ',' || depth > 0) continue;
        const auto first = declaration.find_first_not_of(" \t\n", start);
        if (first < i)
            names.push_back(declaration.substr(first, declaration.find_first_of(" =\t\n,", first) - first));
        start = i + 1;
    }
    return names;
}

}  // namespace platform
