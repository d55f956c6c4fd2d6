/*
 * Runs the content checks in a row and tells the outcome by lines and an exit code. The mistakes
 * of three checks are gathered in one list and printed before the search for what is never met
 * begins, so they are still told when that search throws a platform exception. It gives 0 when
 * nothing was found, 1 when anything was, and 2 when such an exception ended the run.
 */
#include <algorithm>
#include <cstdio>

#include "platform/file/Directory.h"
#include "platform/object/Exception.h"
#include "tools/QuietLog.h"
#include "tools/check/ContentCheck.h"
#include "tools/check/Distances.h"
#include "tools/check/NeverMet.h"
#include "tools/check/Spelling.h"

// Names every mistake of the tables and texts, and what nobody can ever meet: ./check
int main() {
    platform::Log::SetHandler(platform::New<QuietLog>(true));
    try {
        auto mistakes = content::FindMistakes(platform::Folders::Content());
        std::ranges::move(content::FindCollisions(platform::Folders::Content()),
                          std::back_inserter(mistakes));
        std::ranges::move(content::FindMisspelt(platform::Folders::Content()), std::back_inserter(mistakes));
        for (const auto& mistake : mistakes) std::printf("%s\n", mistake.c_str());
        // The dot makes the working folder the project, so the tool has to be started at its root.
        const auto unmet = content::FindNeverMet(".");
        for (const auto& what : unmet) std::printf("Nobody ever meets %s\n", what.c_str());
        return mistakes.empty() && unmet.empty() ? 0 : 1;
    } catch (const platform::Exception& error) {
        std::fprintf(stderr, "%s\n", error.Message().c_str());
        return 2;
    }
}
