#pragma once
#include <exception>
namespace platform {
struct Log {
    static void Exception(std::exception_ptr e);
};
void DeliverLogEntries();
}  // namespace platform
