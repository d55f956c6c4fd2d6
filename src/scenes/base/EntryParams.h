#pragma once

namespace game::scenes {

// Why the world map is entered: for the title, or for the first lesson of a new player.
struct TitleEntryParam {};
struct TutorialWorldMapEntryParam {};

}  // namespace game::scenes
