/*
 * Raises the error for Partition's scans, so Sort.h needs no exception header.
 */
#include "platform/collection/Sort.h"

#include "platform/object/Exception.h"

namespace platform {

void ThrowInconsistentComparison() {
    throw InvalidOperationException("The comparison contradicts itself, so the items can't be sorted.");
}

}  // namespace platform
