/*
 * Stops input to the map and to the global menu together when blocking begins, and gives both back
 * when the last handle has been released.
 */
#include "screens/worldmap/WorldMapInputBlocker.h"

#include "ui/widgets/InteractionLocks.h"
#include "world/manager/WorldMapInputController.h"

namespace game::screens {

WorldMapInputBlocker::WorldMapInputBlocker()
    : _provider(std::make_shared<AutoReleaseProvider<>>(
          AutoValidationAdapter(this),
          [this] {
              _interruptions = AutoReleaseObjectBinder(
                  {GlobalMenuInputInterrupter->Interrupt(), WorldMapInputController->DisableInput()});
          },
          [this] { _interruptions.Dispose(); })) {}

}  // namespace game::screens
