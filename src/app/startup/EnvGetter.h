#pragma once

#include "data/user/UserHolders.h"
#include "platform/task/Task.h"
#include "platform/web/Uri.h"

namespace game::app {

// Asks the lists of server environments which servers to use;
// each version of the program has lists of its own.
class EnvGetter {
public:
    using Answer = Task<std::optional<data::Env>>;  // none when the list has none

    static Answer SetConnectionMarketingEnv();  // the one of that name
    static Answer SetConnectionDevelopmentEnv();
    static Answer SetConnectionProductionEnv();
    static Answer SetConnectionStagingEnv();

    static std::string FolderOf(const std::string& version);

private:
    static Answer First(Uri host);
    static Task<std::vector<data::Env>> RequestInternal(Uri hostUri, std::string envData);
};

}  // namespace game::app
