#pragma once

// Draws over the shown scene where agents can walk and what bodies and queries meet. Unless the template
// brings a navigation mesh, there is one of all that stands on the stage.
void ShowOverlay();
