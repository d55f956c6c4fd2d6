#pragma once

namespace game::net {
class LocalFileManager;
}

namespace game::app {

// Every record that a feature keeps on this machine has its line here; one without is never stored.
void RegisterLocalRecords(net::LocalFileManager& localFileManager);

}  // namespace game::app
