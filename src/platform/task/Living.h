#pragma once

namespace platform {

// What is in memory at the moment, for programs that look whether anything stays.
int LivingObjects();
int LivingTasks();

}  // namespace platform
