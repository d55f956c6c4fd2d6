#pragma once

// Ends the game by force at random moments, as often as told, on the machine of one player; a third of them
// in a fight and while content is loading. False when it then couldn't go on (after an error, or with a
// screen that takes no tap), or didn't know the player any more.
bool GoOnAfterKills(int kills, int seed);

// The game that is killed, at the latest together with the process that is to do it. It ends by itself only
// when something is wrong.
int PlayUntilKilled(int seed, int killer);
