#pragma once

#include <set>

#include "framework/async/Cancellation.h"
#include "world/events/EventTypes.h"

namespace game::world {

// Puts the texts of other scripts in the place of lines like
//   #include "Common/Doors"
//   #include_once("Common/Doors")
// Other lines that begin with "#" are left out.
class EventPreprocessor final : public CancellationObject {
public:
    static constexpr char PreprocessorHeaderKey = '#', LeftParenthesis = '(', DoubleQuotation = '"';
    static constexpr const char *Keyword_Include = "include", *Keyword_IncludeOnce = "include_once";

    EventPreprocessor(std::string name, Ptr<IEventPreprocessorExecutor> executor)
        : _name(std::move(name)), _executor(std::move(executor)) {}

    // What is included may include more, as deep as the limit.
    Task<std::string> Preprocess(std::string source, int parseLimit = 10);

private:
    struct Directive {
        std::string word, argument;
    };
    static Directive Parse(std::string_view line);
    Task<std::string> Included(Directive directive);

    std::string _name;
    Ptr<IEventPreprocessorExecutor> _executor;
    std::set<std::string> _onceHash;  // what was included until now
};

}  // namespace game::world
