#include <cstdio>
#include "platform/log/Log.h"
#include "platform/object/Exception.h"
namespace platform {
void Log::Exception(std::exception_ptr e) { std::fprintf(stderr, "%s\n", MessageOf(e).c_str()); }
void DeliverLogEntries() {}
}  // namespace platform
