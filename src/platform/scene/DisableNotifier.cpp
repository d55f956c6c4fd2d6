/*
 * Holds the static ComponentType object for DisableNotifier, made during static initialisation.
 */
#include "platform/scene/DisableNotifier.h"

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<DisableNotifier> s_disableNotifierType;

}  // namespace platform
