#pragma once

#include <string>

// Fights in the first dungeon on a phone's screen, and says what its frames take. With a number of fighters,
// so many stand on the field whom no blow fells; with none it comes as it is, to its end. On the graphics
// card only the game's own share counts: what it is told to draw is not drawn, as the processor would play
// it. The picture shows the last moment. False when it didn't get there.
bool MeasureFight(int fighters, bool isOnCard, const std::string& picture);

// Says how long a player waits from the start to the title, from there to the map, and to a fight.
bool MeasureWay();

// Draws what each skill looks like in a fight, whose name has this part: 24 pictures of its first two
// seconds.
bool FilmSkills(const std::string& folder, const std::string& part);
