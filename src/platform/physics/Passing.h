#pragma once

namespace platform::Physics {

// Colliders on the layer pass through those on the others, and nobody is told.
// Queries find them all the same.
void SetPassing(int layer, int otherLayers);

}  // namespace platform::Physics
