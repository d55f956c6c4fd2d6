#include "framework/Platform.h"
#include "platform/template/Template.h"
#include "world/map/EventSymbolController.h"
#include "world/map/LighthouseController.h"
#include "world/map/WarpPoint.h"
#include "world/map/WorldMapSettings.h"

// What scenes and areas name in their files.
namespace game::world {

static const ComponentType<EventSymbolController> s_eventSymbolControllerType;
static const ComponentType<LighthouseController> s_lighthouseControllerType;
static const ComponentType<WarpPoint> s_warpPointType;
static const ComponentType<WorldMapSettings> s_worldMapSettingsType;

}  // namespace game::world
