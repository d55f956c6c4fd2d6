/*
 * Ends a subscription on cancellation through a copied handle, so the original may go.
 */
#include "platform/object/Event.h"

#include "platform/task/Cancellation.h"

namespace platform {

void Subscription::EndWith(const CancellationToken& token) const {
    token.Register([ended = *this]() mutable { ended.Dispose(); });
}

}  // namespace platform
