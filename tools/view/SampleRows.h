#pragma once

namespace platform {
class SceneObject;
}

// Gives the lists below an object some empty rows, which the game would fill.
void FillLists(const platform::SceneObject& object);
