/*
 * Defines the static type objects of the two components declared in the header.
 */
#include "ui/common/DebugGameScreen.h"

#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<CameraRange> s_cameraRange;
static const ComponentType<DebugGameScreen> s_debugGameScreen;

}  // namespace game::ui
